#pragma once

#include <vector>

#include "engine/render/drawable.h"

namespace VoEngine {

// Where particles begin, and where they fly.
enum class Emitter {
    Sphere,  // anywhere within `radius`, outward
    Cone,    // from a flat disc of `radius`, upward, at most `spread` degrees off
    Ring,    // from the rim of that disc, outward, and `spread` degrees up
    Box,     // anywhere in `box`, upward, at most `spread` degrees off
};
enum class ParticleFacing { Camera, Up, Flight };  // Flight: as Camera, but drawn out along the way by `stretch`

// Sends out small squares with its material's texture. It begins anew whenever it is enabled, and moves by scaled time.
// Its object's scale scales all of it.
//
//     <Particles material="Materials/Glow" burst="30" life="0.3 0.6" speed="3 6" size="0.4" gravity="9"
//                color="#ffd040" colors="#ffffff, #ff8040, #ff000000" sizes="1, 0.2"/>
//
// After `delay` it sends `burst` at once and then `rate` a second for `duration`; with loops="true" over and over. Two
// numbers are a range to draw from. "colors" and "sizes" are spread evenly over a particle's life, and multiply its
// own. With inWorld="true" particles stay behind when the object moves. With followsColor="true" a change of
// mStartColor also reaches those that are out already.
//
// Settings: those of Renderer, and delay, duration, loops, burst, rate, emitter, radius, spread, box, inWorld, life,
// speed, gravity, drag, size, sizes, angle, spin, color, secondColor, followsColor, colors, facing, stretch.
class Particles final : public Renderer {
public:
    static constexpr size_t particleLimit = 2000;

    size_t Count() const { return m_particles.size(); }
    void Declare(Settings& settings) override;

    // These two count for the particles that are sent from now on.
    Color mStartColor{1, 1, 1, 1};
    float mSizeFactor = 1;

private:
    struct Particle {
        Vector3 position;  // in the world, or in the object's own space
        Vector3 velocity;
        float age;
        float life;
        float size;
        float angle;
        float spin;
        Color color;
    };

    void OnEnable() override;
    void OnAfterFrame() override;
    void Complete(const View& view, Draw draw, DrawList& draws) override;
    void Send(float count, float seconds);
    Ray DrawStart() const;
    void Advance(Particle& particle, float seconds) const;
    void AddSquare(const Particle& particle, const View& view, float scale);

    float m_delay = 0;
    float m_duration = 1;
    bool m_loops = false;
    int32_t m_burst = 0;
    float m_rate = 0;
    Emitter m_emitter = Emitter::Sphere;
    float m_radius = 0;
    float m_spread = 0;
    Vector3 m_box{1, 1, 1};
    bool m_isInWorld = false;
    Vector2 m_life{1, 1};
    Vector2 m_speed;
    float m_gravity = 0;
    float m_drag = 0;  // the speed falls to a third in 1 / drag seconds
    Vector2 m_size{1, 1};
    std::vector<float> m_sizes;
    Vector2 m_angle;
    Vector2 m_spin;
    std::optional<Color> m_secondColor;  // each particle gets a blend of it and the start colour
    bool m_followsColor = false;
    std::vector<Color> m_colors;
    ParticleFacing m_facing = ParticleFacing::Camera;
    float m_stretch = 0.05f;  // seconds of flight

    float m_time = 0;  // in this round; negative during the delay
    bool m_hasBurst = false;
    float m_owed = 0;  // the fraction of a particle that the rate has not sent yet
    std::optional<Vector3> m_lastPosition;
    std::vector<Particle> m_particles;
    Mesh m_mesh;
};

}  // namespace VoEngine
