/*
 * Turns a row of points into a band of triangles and queues it for drawing if the view sees it.
 * Line brings its stored points into the world at each draw, while Trail records its object's
 * position after each frame and drops what is too old. Both end in AddRibbon, which rebuilds the
 * component's single mesh. The queued draw points to that mesh, so a second call would overwrite
 * what the first one queued.
 */
#include "engine/effects/lines.h"

#include "engine/assets/settings.h"

namespace VoEngine {

void Ribbon::Declare(Settings& settings) {
    Renderer::Declare(settings);
    settings.Add("widths", mWidths);
    settings.Add("colors", mColors);
    settings.Add("flat", m_isFlat);
    settings.Add("tileLength", m_tileLength, Within{0, 1e6});
}

void Ribbon::AddRibbon(std::span<const Vector3> points, const View& view, Draw draw, DrawList& draws) {
    float length = 0;
    for (size_t index = 1; index < points.size(); ++index)
        length += Distance(points[index - 1], points[index]);
    // Fewer than two points, or points that all coincide, give length 0 and end here, so the code
    // below can divide by length.
    if (!std::isnormal(length)) return;

    m_mesh.Clear();
    float gone = 0;
    Vector3 across;
    for (size_t index = 0; index < points.size(); ++index) {
        const Vector3& point = points[index];
        const Vector3 before = point - points[index > 0 ? index - 1 : 0];
        const Vector3 after = points[std::min(index + 1, points.size() - 1)] - point;
        const Vector3 facing = m_isFlat ? Axis3::up : -view.forward;
        // Where points coincide, the band keeps its direction.
        if (const Vector3 side = Cross(Normalized(before) + Normalized(after), facing); Length(side) > 1e-4f)
            across = Normalized(side);
        gone += Length(before);
        const Vector3 half = across * (Along(mWidths, gone / length, 1.f) / 2);
        const Pixel color = Pixel::Of(Along(mColors, gone / length, Color{1, 1, 1, 1}));
        // For points at 0, 1 and 4 on a straight line, u is 0, 0.25 and 1; with a tileLength of 2
        // it is 0, 0.5 and 2.
        const float u = gone / (m_tileLength > 0 ? m_tileLength : length);
        m_mesh.mVertices.insert(m_mesh.mVertices.end(), {{point - half, {u, 0}, color}, {point + half, {u, 1}, color}});
        const auto first = static_cast<uint32_t>(2 * index);
        if (index > 0)
            m_mesh.mIndices.insert(m_mesh.mIndices.end(),
                                   {first - 2, first - 1, first + 1, first + 1, first, first - 2});
    }
    draw.mesh = &m_mesh;
    draw.distance = view.DistanceTo(m_mesh.Bounds().center);
    if (view.Sees(m_mesh.Bounds())) draws.push_back(draw);
}

// ---- Line

void Line::SetPointCount(int count) {
    m_points.resize(Clamp(count, 0, pointLimit));
}

const Vector3& Line::Point(int index) const {
    return m_points.at(index);
}

void Line::SetPoint(int index, const Vector3& point) {
    m_points.at(index) = point;
}

void Line::Declare(Settings& settings) {
    Ribbon::Declare(settings);
    settings.Add("points", m_points);
    settings.Add("inWorld", mIsInWorld);
}

void Line::Complete(const View& view, Draw draw, DrawList& draws) {
    m_worldPoints.clear();
    for (const Vector3& point : m_points)
        m_worldPoints.push_back(mIsInWorld ? point : Object().ToWorld(point));
    AddRibbon(m_worldPoints, view, draw, draws);
}

// ---- Trail

void Trail::Clear() {
    m_points.clear();
    m_times.clear();
}

void Trail::Declare(Settings& settings) {
    Ribbon::Declare(settings);
    settings.Add("seconds", m_seconds, Within{0.01, 30});
}

void Trail::OnEnable() {
    Ribbon::OnEnable();
    Clear();
}

void Trail::OnAfterFrame() {
    // Very short frames, and those of a paused game, move the first point and add none.
    if (m_times.size() < 2 || m_times[0] - m_times[1] >= 0.01) {
        // With frames 4 ms apart, the front moves from 4 to 8 to 12 ms after the first point, and
        // the next frame adds one at 16.
        m_points.emplace(m_points.begin());
        m_times.emplace(m_times.begin());
    }
    m_points.front() = Object().Position();
    m_times.front() = FrameTime::time;

    const double oldest = FrameTime::time - m_seconds;
    // One point at or before `oldest` stays, since the step below needs it to find the place
    // between two points.
    while (m_times.size() > 1 && m_times[m_times.size() - 2] <= oldest) {
        m_points.pop_back();
        m_times.pop_back();
    }
    // The end slides along the last stretch, so that it doesn't jump from point to point.
    if (const size_t last = m_times.size() - 1; m_times[last] < oldest) {
        // The front's time is now, which is later than `oldest`, so `last` is at least 1 here.
        // With `oldest` at 9.7 between times 9.69 and 9.71, share is 0.5.
        const auto share = static_cast<float>((oldest - m_times[last]) / (m_times[last - 1] - m_times[last]));
        m_points[last] = Lerp(m_points[last], m_points[last - 1], share);
        m_times[last] = oldest;
    }
}

void Trail::Complete(const View& view, Draw draw, DrawList& draws) {
    AddRibbon(m_points, view, draw, draws);
}

}  // namespace VoEngine
