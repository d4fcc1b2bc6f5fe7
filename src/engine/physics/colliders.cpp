#include "engine/physics/colliders.h"

#include <cmath>
#include <limits>

#include "engine/assets/settings.h"
#include "engine/physics/physics.h"

namespace VoEngine {

namespace {

constexpr Within colliderExtent{0, 1e6};

// Goes by the line's nearest point, which stays exact for a small ball that is far away.
std::optional<float> EntryIntoBall(const Vector3& from, const Vector3& along, float radius) {
    const float pace = Dot(along, along);
    if (pace == 0) return std::nullopt;
    const float toNearest = -Dot(from, along) / pace;
    const Vector3 nearest = from + along * toNearest;
    const float room = radius * radius - Dot(nearest, nearest);
    return room >= 0 ? std::optional(toNearest - std::sqrt(room / pace)) : std::nullopt;
}

}  // namespace

// The direction keeps the length that the object's scale gives it, so that t is a distance in the world.
std::optional<float> Collider::Meet(const Ray& ray) const {
    const Matrix toLocal = Object().WorldToLocal();
    const std::optional<float> distance =
        Entry(TransformPoint(toLocal, ray.origin) - mCenter, TransformDirection(toLocal, ray.direction));
    return distance >= 0 ? distance : std::nullopt;
}

void Collider::Declare(Settings& settings) {
    settings.Add("center", mCenter);
    settings.Add("bounciness", mBounciness, Within{0, 1});
}

void Collider::OnEnable() {
    m_place.Join(ThePhysics().m_colliders, *this);
}

void SphereCollider::Declare(Settings& settings) {
    Collider::Declare(settings);
    settings.Add("radius", mRadius, colliderExtent);
}

std::optional<float> SphereCollider::Entry(const Vector3& from, const Vector3& along) const {
    return EntryIntoBall(from, along, mRadius);
}

void CapsuleCollider::Declare(Settings& settings) {
    Collider::Declare(settings);
    settings.Add("radius", mRadius, colliderExtent);
    settings.Add("height", mHeight, colliderExtent);
}

// The line first enters an endless tube. If that is above or below the straight part, only the round end on that side
// can be where it enters the capsule.
std::optional<float> CapsuleCollider::Entry(const Vector3& from, const Vector3& along) const {
    const float reach = std::max(mHeight / 2 - mRadius, 0.f);
    const std::optional<float> tube = EntryIntoBall({from.x, 0, from.z}, {along.x, 0, along.z}, mRadius);
    const float height = tube ? from.y + along.y * *tube : -along.y;
    if (tube && std::abs(height) <= reach) return tube;
    return EntryIntoBall(from - Axis3::up * std::copysign(reach, height), along, mRadius);
}

void BoxCollider::Declare(Settings& settings) {
    Collider::Declare(settings);
    settings.Add("size", mSize);
}

std::optional<float> BoxCollider::Entry(const Vector3& from, const Vector3& along) const {
    float entry = -std::numeric_limits<float>::infinity();
    float exit = std::numeric_limits<float>::infinity();
    for (const auto axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        const float half = std::abs(mSize.*axis) / 2;
        if (along.*axis == 0) {
            if (std::abs(from.*axis) > half) return std::nullopt;
            continue;
        }
        const float nearSide = -std::copysign(half, along.*axis);
        entry = std::max(entry, (nearSide - from.*axis) / along.*axis);
        exit = std::min(exit, (-nearSide - from.*axis) / along.*axis);
    }
    return entry <= exit ? std::optional(entry) : std::nullopt;
}

void PolygonCollider::Declare(Settings& settings) {
    settings.Add("points", mPoints);
}

}  // namespace VoEngine
