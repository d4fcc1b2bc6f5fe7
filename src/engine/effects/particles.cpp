/*
 * Simulates short-lived particles on the CPU and draws them together as one mesh of squares. After
 * each frame the living ones are advanced and the expired ones removed; then the clock m_time
 * decides how many new ones Send creates, with DrawStart choosing where each begins and which way
 * it flies. Complete rebuilds the mesh from whatever is alive, so drawing doesn't change the
 * simulation. Positions and velocities are in the world or in the object's space depending on
 * m_isInWorld, and each step that reads them must make the same distinction.
 */
#include "engine/effects/particles.h"

#include "engine/assets/settings.h"

namespace VoEngine {

namespace {

float DrawFrom(const Vector2& range) {
    return Chance::Between(range.x, range.y);
}

// The largest axis counts, so squares stay square under an uneven scale, and the absolute value
// keeps sizes positive when the object is mirrored.
float WidestScale(const SceneObject& object) {
    const Vector3 scale = object.Scale();
    return std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}

}  // namespace

void Particles::Declare(Settings& settings) {
    Renderer::Declare(settings);
    settings.Add("delay", m_delay, Within{0, 3600});
    settings.Add("duration", m_duration, Within{0.01, 3600});
    settings.Add("loops", m_loops);
    settings.Add("burst", m_burst, Within{0, particleLimit});
    settings.Add("rate", m_rate, Within{0, 10000});
    // This counts the full limit with four vertices for each particle, whatever burst and rate
    // are, and only on reading, not when Declare runs for a copy.
    if (settings.IsReading()) AssetSource::CountMemory(particleLimit * (sizeof(Particle) + 4 * sizeof(Vertex)));
    settings.Add("emitter", m_emitter);
    settings.Add("radius", m_radius);
    settings.Add("spread", m_spread, Within{-180, 180});
    settings.Add("box", m_box);
    settings.Add("inWorld", m_isInWorld);
    settings.Add("life", m_life);
    // AddSquare divides by a particle's life, so both ends of the range must be above 0.
    settings.Expect(m_life.x > 0 && m_life.y > 0, "life", "seconds above 0");
    settings.Add("speed", m_speed);
    settings.Add("gravity", m_gravity);
    settings.Add("drag", m_drag, Within{0, 1000});
    settings.Add("size", m_size);
    settings.Add("sizes", m_sizes);
    settings.Add("angle", m_angle);
    settings.Add("spin", m_spin);
    settings.Add("color", mStartColor);
    settings.Add("secondColor", m_secondColor);
    settings.Add("followsColor", m_followsColor);
    settings.Add("colors", m_colors);
    settings.Add("facing", m_facing);
    settings.Add("stretch", m_stretch);
}

// The first particles are sent after the frame, so that whoever enables the effect can still place and colour it.
void Particles::OnEnable() {
    Renderer::OnEnable();
    m_particles.clear();
    m_time = -m_delay;
    m_hasBurst = false;
    m_owed = 0;
    m_lastPosition.reset();
}

void Particles::OnAfterFrame() {
    const float seconds = FrameTime::deltaTime;
    // The old particles move before new ones are sent, because Send already takes the new ones
    // through their part of this frame.
    for (Particle& particle : m_particles)
        Advance(particle, seconds);
    std::erase_if(m_particles, [](const Particle& particle) { return particle.age >= particle.life; });

    const float before = std::exchange(m_time, m_time + seconds);
    // This is the part of the frame in which the rate applies. With a duration of 1, a frame from
    // 0.95 to 1.05 gives 0.05, or 0.1 if it loops. Once the duration is over the result is
    // negative, and is raised to 0 below.
    const float sending = (m_loops ? m_time : std::min(m_time, m_duration)) - std::max(before, 0.f);
    if (m_loops && m_time >= m_duration) {
        // The remainder is kept, so rounds don't drift, and it is never negative, so the delay
        // isn't repeated.
        m_time = std::fmod(m_time, m_duration);
        m_hasBurst = false;
    }
    if (m_time >= 0 && !std::exchange(m_hasBurst, true)) Send(static_cast<float>(m_burst), 0);
    // At a rate of 10 and frames of 0.25 s, 2.5 are owed: 2 are sent and 0.5 stays, so the next
    // frame sends 3.
    m_owed += m_rate * std::max(sending, 0.f);
    Send(std::floor(m_owed), seconds);
    m_owed -= std::floor(m_owed);
    m_lastPosition = Object().Position();
}

// They are spread over the last seconds, and over the way that the object went in them: a fast bullet leaves no clumps.
void Particles::Send(float count, float seconds) {
    const SceneObject& object = Object();
    const Vector3 wayBack = m_lastPosition.value_or(object.Position()) - object.Position();
    for (int number = 0; static_cast<float>(number) < count && m_particles.size() < particleLimit; ++number) {
        // Four particles in a frame get the shares 0, 0.25, 0.5 and 0.75: the first starts now at
        // the object, the others earlier and further back. A burst passes 0 seconds, so all its
        // shares are 0.
        const float share = seconds > 0 ? static_cast<float>(number) / count : 0;
        const Ray start = DrawStart();
        Particle particle{
            .position = start.origin,
            .velocity = start.direction * DrawFrom(m_speed),
            .age = 0,
            .life = DrawFrom(m_life),
            .size = DrawFrom(m_size) * mSizeFactor,
            .angle = DrawFrom(m_angle),
            .spin = DrawFrom(m_spin),
            .color = Lerp(mStartColor, m_secondColor.value_or(mStartColor), Chance::Between(0, 1)),
        };
        if (m_isInWorld) {
            particle.position = object.ToWorld(particle.position) + wayBack * share;
            particle.velocity = TransformDirection(object.LocalToWorld(), particle.velocity);
        }
        Advance(particle, seconds * share);
        m_particles.push_back(particle);
    }
}

Ray Particles::DrawStart() const {
    const Quaternion heading = FromEuler({0, Chance::Between(0, 360), 0});
    const Vector3 outward = heading * Axis3::forward;
    const auto tilted = [&](float degrees) { return heading * (FromEuler({degrees, 0, 0}) * Axis3::up); };
    // With the root, a disc is filled evenly.
    const float off = std::sqrt(Chance::Between(0, 1));
    switch (m_emitter) {
        case Emitter::Cone:
            // The tilt grows with the distance from the middle: the centre flies straight up, the
            // rim leans by the full spread.
            return {outward * (m_radius * off), tilted(m_spread * off)};
        case Emitter::Ring:
            return {outward * m_radius, tilted(90 - m_spread)};
        case Emitter::Box: {
            const Vector2 half{-0.5f, 0.5f};
            return {Scaled(m_box, {DrawFrom(half), DrawFrom(half), DrawFrom(half)}), tilted(m_spread * off)};
        }
        default:
            const Vector3 point = Chance::InUnitBall();
            // The direction comes from the point before the radius scales it, so particles fly
            // apart even with a radius of 0.
            return {point * m_radius, Normalized(point)};
    }
}

void Particles::Advance(Particle& particle, float seconds) const {
    if (m_gravity != 0) {
        const Vector3 down =
            m_isInWorld ? Axis3::up * -WidestScale(Object()) : Inverse(Object().Rotation()) * -Axis3::up;
        particle.velocity += down * (m_gravity * seconds);
    }
    // Dividing can't reverse the velocity, however long the frame: with a drag of 10 and 0.5 s it
    // falls to a sixth, where multiplying by 1 - 5 would turn it round.
    particle.velocity = particle.velocity / (1 + m_drag * seconds);
    particle.position += particle.velocity * seconds;
    particle.angle += particle.spin * seconds;
    particle.age += seconds;
}

void Particles::Complete(const View& view, Draw draw, DrawList& draws) {
    if (m_particles.empty()) return;
    m_mesh.Clear();
    const float scale = WidestScale(Object());
    for (const Particle& particle : m_particles)
        AddSquare(particle, view, scale);
    // The bounds come from the finished mesh, so it has to be built before this test.
    if (!view.Sees(m_mesh.Bounds())) return;
    draw.mesh = &m_mesh;
    draw.distance = view.DistanceTo(m_mesh.Bounds().center);
    draws.push_back(draw);
}

void Particles::AddSquare(const Particle& particle, const View& view, float scale) {
    const float share = particle.age / particle.life;
    const float half = particle.size * Along(m_sizes, share, 1.f) * scale / 2;
    // Following the start colour replaces the particle's own blend, so secondColor then has no
    // effect.
    const Color own = m_followsColor ? mStartColor : particle.color;
    const Pixel color = Pixel::Of(own * Along(m_colors, share, Color{1, 1, 1, 1}));
    const Vector3 center = m_isInWorld ? particle.position : Object().ToWorld(particle.position);

    const bool isFlat = m_facing == ParticleFacing::Up;
    const Vector3 x = isFlat ? Object().Right() : view.right;
    const Vector3 y = isFlat ? Object().Forward() : view.up;
    // The square's upward direction in terms of x and y: an angle of 0 gives y, 90 gives x.
    Vector2 top{std::sin(Radians(particle.angle)), std::cos(Radians(particle.angle))};
    float halfLength = half;
    if (m_facing == ParticleFacing::Flight) {
        const Vector3 velocity =
            m_isInWorld ? particle.velocity : TransformDirection(Object().LocalToWorld(), particle.velocity);
        const Vector2 seen{Dot(velocity, x), Dot(velocity, y)};
        // A particle that flies straight along the line of sight shows no direction, and keeps the
        // one from its angle.
        if (seen != Vector2{}) top = Normalized(seen);
        // Half is added at each end: a seen speed of 10 with a stretch of 0.05 makes the square
        // 0.5 longer in all.
        halfLength += Length(seen) * m_stretch / 2;
    }
    const Vector3 up = (x * top.x + y * top.y) * halfLength;
    const Vector3 right = (x * top.y - y * top.x) * half;
    m_mesh.AddQuad({center - right - up, {0, 0}, color}, {center - right + up, {0, 1}, color},
                   {center + right + up, {1, 1}, color}, {center + right - up, {1, 0}, color});
}

}  // namespace VoEngine
