/*
 * Flies the camera along the curves of a path row, frame by frame. Init prepares the row, OnStart
 * puts the camera at progress 0 and sets the state to Run, and Update then hands each frame to Fly
 * or Hold. Fly advances m_CurMoveTime at the rate that UpdateCameraInfo stored in m_CurMoveSpeed
 * when it last placed the camera. On arrival Hold reuses the same clock as a countdown, after
 * which Init and OnStart run again for the next row.
 */
#include "view/camera/preview.h"

#include <algorithm>
#include <string_view>

#include "base/log.h"
#include "base/text/convert.h"
#include "engine/scene/object.h"
#include "scheme/manager.h"
#include "view/camera/figures.h"

namespace VoView {

using namespace VoScheme;

namespace {

// Reads a cell like "1;1;2", which has a number for each point of the path. Throws a CellError.
template <class T>
std::vector<T> ReadPerPoint(std::string_view text, size_t pointCount, Bounds bounds, std::string_view column) {
    // An empty cell gives no numbers, which passes the check at the end only if the path has no
    // points either.
    std::vector<T> numbers;
    if (!text.empty()) {
        for (const std::string_view part : Split(text, ';')) {
            const auto number = static_cast<double>(numbers.emplace_back(ExpectNumber<T>(part, column)));
            // The condition is written as a negation so that NaN, which fails both comparisons, is
            // refused as well.
            if (!(number >= static_cast<double>(bounds.least) && number <= static_cast<double>(bounds.most)))
                throw CellError(Format("a number from {0} to {1}", bounds.least, bounds.most), part, column);
        }
    }
    // Surplus numbers are accepted: ReadWaypoints reads just as many as there are points.
    if (numbers.size() < pointCount) throw CellError("a number for each point of movePath", text, column);
    return numbers;
}

}  // namespace

bool CameraPreview::Init(uint32_t pathId, const Vector3& basePoint, Camera& camera) {
    // Clearing the state and the camera first makes each failure below leave the object idle, even
    // if an earlier path was running.
    m_EStateType = EStateType::None;
    m_Camera = nullptr;
    const SScpCameraPath* row = Scp<SchemeCameraPath>().Get(pathId);
    if (!row) {
        TRACE::LogError("CameraPreview::Init  not find camera path scheme with path id = {0}", pathId);
        return false;
    }
    m_PathData = *row;
    m_MoveBezierPath.Init(row->movePath);
    m_LookAtBezierPath.Init(row->lookAtPath);
    try {
        // Needs m_MoveBezierPath to be ready, since each waypoint gets its progress from that
        // curve.
        ReadWaypoints();
    } catch (const CellError& error) {
        TRACE::LogError("CameraPreview::Init the camera path {0} is wrong: {1}", pathId, error.what());
        return false;
    }
    m_Callbacks = ReadPreviewCallbacks(row->callback);
    m_BasePoint = basePoint;
    m_Camera = camera;
    return true;
}

void CameraPreview::ReadWaypoints() {
    const std::vector<Vector3>& points = m_PathData.movePath;
    const auto speeds = ReadPerPoint<float>(m_PathData.pointSpeed, points.size(), {0, 1000}, "pointSpeed");
    const auto fields = ReadPerPoint<int32_t>(m_PathData.fieldOfView, points.size(), {1, 179}, "fieldOfView");
    m_waypoints.clear();
    for (size_t i = 0; i < points.size(); ++i)
        m_waypoints.push_back(
            {m_MoveBezierPath.GetNearestProgress(points[i]), static_cast<float>(fields[i]), speeds[i]});
}

void CameraPreview::OnStart() {
    if (!m_Camera) return;
    m_CurMoveTime = 0;
    // This also sets m_CurMoveSpeed, which the first Fly reads before it places the camera.
    UpdateCameraInfo(0);
    m_EStateType = EStateType::Run;
    SwitchSceneLighting(true);
    ChangeFiguresShader(RoleShaderType::View);
}

void CameraPreview::OnEnd() {
    m_EStateType = EStateType::None;
    SwitchSceneLighting(false);
}

void CameraPreview::Update() {
    if (!m_Camera) return;
    if (m_EStateType == EStateType::Run)
        Fly();
    else if (m_EStateType == EStateType::Hold)
        Hold();
}

void CameraPreview::Fly() {
    constexpr float slowest = 0.05f;  // a speed of 0 would hold the camera for ever
    // The speed scales time, not distance: at speed 2 a frame of 0.02 s adds 40 ms, so a moveTime
    // of 2000 passes in one second.
    m_CurMoveTime += std::max(m_CurMoveSpeed, slowest) * FrameTime::deltaTime * 1000;
    const bool hasArrived = m_CurMoveTime >= m_PathData.moveTime;
    // With a moveTime of 0 the camera has arrived in the first frame, and the division is not
    // reached.
    const float progress = hasArrived ? 1 : static_cast<float>(m_CurMoveTime / m_PathData.moveTime);
    if (!m_Callbacks.empty() && progress >= m_Callbacks.front().t) RunNextCallback();
    UpdateCameraInfo(progress);
    if (!hasArrived) return;

    // Entries whose t is above 1 get their turn here too.
    while (!m_Callbacks.empty())
        RunNextCallback();
    // From here on the clock runs down in Hold; it no longer measures the flight.
    m_CurMoveTime = m_PathData.waitTime;
    m_EStateType = m_PathData.nextID != 0 ? EStateType::Hold : EStateType::None;
}

void CameraPreview::Hold() {
    m_CurMoveTime -= FrameTime::deltaTime * 1000;
    // If Init fails it has already emptied m_Camera and left the state at None, so the load is not
    // tried again in the next frame.
    if (m_CurMoveTime <= 0 && Init(m_PathData.nextID, m_BasePoint, *m_Camera)) OnStart();
}

void CameraPreview::RunNextCallback() {
    // The entry is removed only after it has run, because the callback reads its strings in place.
    OnPreviewCallback(m_Callbacks.front().args);
    m_Callbacks.pop_front();
}

void CameraPreview::UpdateCameraInfo(float v) {
    m_Camera->Object().SetPosition(m_MoveBezierPath.Get(v) + m_BasePoint);
    m_Camera->Object().LookAt(m_LookAtBezierPath.Get(v) + m_BasePoint);
    const Waypoint here = GetFieldOfViewAndSpeed(v);
    m_Camera->mLens.fieldOfView = here.fieldOfView;
    m_CurMoveSpeed = here.speed;
}

// Blends between the two waypoints around t. With fields of view 60 at progress 0 and 40 at 0.5, t
// = 0.125 gives a share of 0.25 and so 55. Before the first and after the last waypoint, that
// waypoint's values hold.
CameraPreview::Waypoint CameraPreview::GetFieldOfViewAndSpeed(float t) const {
    if (m_waypoints.empty()) return {t, 60, 1};
    const auto next = std::ranges::find_if(m_waypoints, [t](const Waypoint& point) { return point.progress > t; });
    if (next == m_waypoints.end()) return m_waypoints.back();
    if (next == m_waypoints.begin()) return *next;
    const Waypoint& last = *(next - 1);
    // The divisor is above 0: next is the first waypoint beyond t, so last lies at or before t.
    const float share = (t - last.progress) / (next->progress - last.progress);
    return {t, Lerp(last.fieldOfView, next->fieldOfView, share), Lerp(last.speed, next->speed, share)};
}

}  // namespace VoView
