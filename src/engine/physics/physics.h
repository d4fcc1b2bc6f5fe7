#pragma once

#include <optional>

#include "engine/scene/math.h"
#include "engine/scene/roster.h"

namespace VoEngine {

class Body;
class Collider;

struct RayHit {
    SceneObject* object;  // the collider's
    float distance;
};

// The little physics that a picture needs: rays meet colliders, and bodies hop. No rule of a match depends on it.
class Physics {
public:
    // The nearest running collider, however far. A ray doesn't meet a collider in which it begins.
    std::optional<RayHit> CastRay(const Ray& ray);

    void MoveBodies();  // by the frame's scaled time

    Vector3 mGravity{0, -9.8f, 0};

private:
    friend Body;
    friend Collider;

    Roster<Collider> m_colliders;
    Roster<Body> m_bodies;  // those that are in motion
};

Physics& ThePhysics();  // the running Engine's

}  // namespace VoEngine
