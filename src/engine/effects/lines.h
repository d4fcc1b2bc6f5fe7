#pragma once

#include <span>
#include <vector>

#include "engine/render/drawable.h"

namespace VoEngine {

// A band through points. It turns its face to the camera, or with flat="true" upward. "widths" and "colors" are spread
// evenly from its first point to its last. Its texture's width runs along it: once, or once for each tileLength.
// Settings: those of Renderer, and widths, colors, flat, tileLength.
class Ribbon : public Renderer {
public:
    void Declare(Settings& settings) override;

    std::vector<float> mWidths;  // in world units; none: 1
    std::vector<Color> mColors;  // none: white

protected:
    void AddRibbon(std::span<const Vector3> points, const View& view, Draw draw, DrawList& draws);  // in the world

private:
    bool m_isFlat = false;
    float m_tileLength = 0;
    Mesh m_mesh;
};

// Settings: those of Ribbon, and points, inWorld.
class Line final : public Ribbon {
public:
    static constexpr int pointLimit = 10000;

    int PointCount() const { return static_cast<int>(m_points.size()); }
    void SetPointCount(int count);          // clamped; new points are at the origin
    const Vector3& Point(int index) const;  // these two throw for an index out of range
    void SetPoint(int index, const Vector3& point);

    void Declare(Settings& settings) override;

    bool mIsInWorld = true;  // false: the points are in the object's own space

private:
    void Complete(const View& view, Draw draw, DrawList& draws) override;

    std::vector<Vector3> m_points;
    std::vector<Vector3> m_worldPoints;
};

// The way that its object has gone in the last `seconds` of scaled time; its first point is the object. It is cleared
// when it is enabled. Settings: those of Ribbon, and seconds.
class Trail final : public Ribbon {
public:
    void Clear();
    void Declare(Settings& settings) override;

private:
    void OnEnable() override;
    void OnAfterFrame() override;
    void Complete(const View& view, Draw draw, DrawList& draws) override;

    float m_seconds = 0.3f;
    std::vector<Vector3> m_points;  // the newest first
    std::vector<double> m_times;    // when the object was there
};

}  // namespace VoEngine
