/*
 * Finds the nearest collider on a ray and moves the bodies in motion, by walking the rosters that
 * colliders and bodies join and leave themselves.
 */
#include "engine/physics/physics.h"

#include "engine/physics/body.h"
#include "engine/physics/colliders.h"

namespace VoEngine {

std::optional<RayHit> Physics::CastRay(const Ray& ray) {
    std::optional<RayHit> nearest;
    m_colliders.ForEach([&](Collider& collider) {
        const std::optional<float> distance = collider.IsGone() ? std::nullopt : collider.Meet(ray);
        // At equal distances the collider met first in the roster stays.
        if (distance && (!nearest || *distance < nearest->distance)) nearest = RayHit{&collider.Object(), *distance};
    });
    return nearest;
}

void Physics::MoveBodies() {
    if (FrameTime::deltaTime > 0) m_bodies.ForEach([this](Body& body) { body.Move(mGravity, FrameTime::deltaTime); });
}

}  // namespace VoEngine
