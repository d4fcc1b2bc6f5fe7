#pragma once

#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/math.h"

namespace VoEngine {

// A shape that rays meet while it runs. It is given in its object's own space, so it turns and scales with the object.
// Colliders don't meet each other. Settings: center, bounciness.
class Collider : public Component {
public:
    std::optional<float> Meet(const Ray& ray) const;  // how far along the ray it enters the shape

    void Declare(Settings& settings) override;

    Vector3 mCenter;
    float mBounciness = 0;  // the share of its speed with which the Body on this object rebounds

private:
    // The least t for which from + along * t is in the shape, whose centre is at 0. It is negative for a shape that
    // the line entered before `from`.
    virtual std::optional<float> Entry(const Vector3& from, const Vector3& along) const = 0;

    void OnEnable() override;
    void OnDisable() override { m_place.Leave(); }

    Roster<Collider>::Place m_place;
};

// Settings: radius.
class SphereCollider final : public Collider {
public:
    void Declare(Settings& settings) override;

    float mRadius = 0.5f;

private:
    std::optional<float> Entry(const Vector3& from, const Vector3& along) const override;
};

// Stands along y. Its height includes both round ends; if that is too low for them, it is a sphere.
// Settings: radius, height.
class CapsuleCollider final : public Collider {
public:
    void Declare(Settings& settings) override;

    float mRadius = 0.5f;
    float mHeight = 1;

private:
    std::optional<float> Entry(const Vector3& from, const Vector3& along) const override;
};

// Settings: size.
class BoxCollider final : public Collider {
public:
    void Declare(Settings& settings) override;

    Vector3 mSize{1, 1, 1};

private:
    std::optional<float> Entry(const Vector3& from, const Vector3& along) const override;
};

// An outline on a screen, kept for other components to read. Rays don't meet it. Settings: points.
class PolygonCollider final : public Component {
public:
    void Declare(Settings& settings) override;

    std::vector<Vector2> mPoints;
};

}  // namespace VoEngine
