#pragma once

#include <optional>

#include "engine/scene/component.h"
#include "engine/scene/math.h"

namespace VoEngine {

class Physics;

// Lies where it was put until a force moves it. It then flies under gravity, bounces at the height at which it lay,
// by the bounciness of the Collider on its object, and slides to a halt. That height is relative to the parent, so the
// parent can carry a hopping ball about. A kinematic body takes no forces and doesn't move.
//
// A figure needs only one body, on its trunk, to fall like a doll: <Body kinematic="true" lyingHeight="0.25"/>. When
// it stops being kinematic, it tips over along its flight, or else backwards, and comes to lie at that height. When it
// becomes kinematic again, it stands where it stood.
//
// Settings: mass, kinematic, lyingHeight.
class Body final : public Component {
public:
    // Acts once, for the length of a fixed step: the velocity grows by force / mass * FrameTime::fixedDeltaTime.
    void AddForce(const Vector3& force);

    bool IsMoving() const { return m_place.IsTaken(); }

    void SetKinematic(bool isKinematic);

    void Declare(Settings& settings) override;

    float mMass = 1;

private:
    friend Physics;

    struct Fall {
        Vector3 standingPosition;
        Quaternion standingRotation;
        Vector3 axis;  // in the parent's space; zero until the first move
        float seconds = 0;
    };

    void OnDisable() override { Halt(); }
    void SetInMotion(float floor);
    void Halt();
    void Move(const Vector3& gravity, float seconds);
    void MeetFloor(float gravity, float depth, float seconds);
    bool TipOver(const Vector3& localVelocity, float seconds);

    bool m_isKinematic = false;
    std::optional<float> m_lyingHeight;

    Vector3 m_velocity;  // in the world
    float m_floor = 0;   // a local height
    std::optional<Fall> m_fall;
    Roster<Body>::Place m_place;
};

}  // namespace VoEngine
