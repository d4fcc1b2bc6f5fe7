#include "engine/physics/body.h"

#include <cmath>

#include "engine/assets/settings.h"
#include "engine/physics/colliders.h"
#include "engine/physics/physics.h"

namespace VoEngine {

namespace {

constexpr Within bodyMass{0.001, 1e6};
constexpr float fastestBody = 1000;      // units a second
constexpr float slowestRebound = 0.3f;   // a body that would rebound more slowly stays down
constexpr float slidingFriction = 14;    // the speed that a body on the floor loses in a second
constexpr float tippingSeconds = 0.45f;  // from standing to lying

}  // namespace

void Body::Declare(Settings& settings) {
    settings.Add("mass", mMass, bodyMass);
    settings.Add("kinematic", m_isKinematic);
    settings.Add("lyingHeight", m_lyingHeight);
}

void Body::AddForce(const Vector3& force) {
    const float mass = std::max(static_cast<float>(bodyMass.least), mMass);
    const Vector3 velocity = m_velocity + force * (FrameTime::fixedDeltaTime / mass);
    if (m_isKinematic || !IsRunning() || !IsFinite(velocity)) return;
    m_velocity = ClampLength(velocity, fastestBody);
    if (!m_place.IsTaken()) SetInMotion(Object().LocalPosition().y);
}

void Body::SetKinematic(bool isKinematic) {
    if (std::exchange(m_isKinematic, isKinematic) == isKinematic) return;
    Halt();
    if (const std::optional<Fall> fall = std::exchange(m_fall, {})) {
        Object().SetLocalPosition(fall->standingPosition);
        Object().SetLocalRotation(fall->standingRotation);
    } else if (!isKinematic && m_lyingHeight && IsRunning()) {
        m_fall = Fall{Object().LocalPosition(), Object().LocalRotation()};
        SetInMotion(*m_lyingHeight);
    }
}

void Body::SetInMotion(float floor) {
    m_floor = floor;
    m_place.Join(ThePhysics().m_bodies, *this);
}

// A body that is stopped in the air is put down, or its next hop would take that height for the floor.
void Body::Halt() {
    if (!m_place.IsTaken()) return;
    m_place.Leave();
    m_velocity = {};
    const Vector3& position = Object().LocalPosition();
    Object().SetLocalPosition({position.x, m_floor, position.z});
}

// Each frame follows the parabola exactly, so a hop is smooth and equally high at any frame rate.
void Body::Move(const Vector3& gravity, float seconds) {
    const SceneObject* parent = Object().Parent();
    const Matrix toLocal = parent ? parent->WorldToLocal() : Matrix(1);
    const bool isTipping = TipOver(TransformDirection(toLocal, m_velocity), seconds);
    const Vector3 way = (m_velocity + gravity * (seconds / 2)) * seconds;
    Vector3 position = Object().LocalPosition() + TransformDirection(toLocal, way);
    m_velocity += gravity * seconds;
    if (position.y <= m_floor) {
        MeetFloor(gravity.y, (m_floor - position.y) * (parent ? parent->Scale().y : 1), seconds);
        position.y = m_floor;
    }
    Object().SetLocalPosition(position);
    if (position.y == m_floor && m_velocity == Vector3{} && !isTipping) Halt();
}

// The speed that the body gained on its way below the floor doesn't count for the rebound.
void Body::MeetFloor(float gravity, float depth, float seconds) {
    const float impact = std::sqrt(std::max(0.f, m_velocity.y * m_velocity.y + 2 * gravity * depth));
    const Collider* collider = Object().Get<Collider>();
    const float rebound = collider ? impact * Clamp01(collider->mBounciness) : 0;
    const Vector3 slide{m_velocity.x, 0, m_velocity.z};
    m_velocity = ClampLength(slide, std::max(0.f, Length(slide) - slidingFriction * seconds));
    if (rebound >= slowestRebound) m_velocity.y = rebound;
}

// Returns whether it has further to tip.
bool Body::TipOver(const Vector3& localVelocity, float seconds) {
    if (!m_fall) return false;
    if (m_fall->axis == Vector3{}) m_fall->axis = Normalized(Cross(Axis3::up, localVelocity));
    if (m_fall->axis == Vector3{}) m_fall->axis = -Axis3::right;
    m_fall->seconds += seconds;
    const float share = Clamp01(m_fall->seconds / tippingSeconds);
    // A trunk that was leaning has more or less than a right angle to go.
    const float angle = Angle(m_fall->standingRotation * Axis3::up, Cross(m_fall->axis, Axis3::up));
    Object().SetLocalRotation(AroundAxis(m_fall->axis, angle * share) * m_fall->standingRotation);
    return share < 1;
}

}  // namespace VoEngine
