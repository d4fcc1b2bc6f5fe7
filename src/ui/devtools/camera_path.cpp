/*
 * Keeps a camera path as balls in the scene and derives the rest from them. Adding or deleting a
 * point changes the balls and the list together; Update then reads the balls' positions into the
 * curve and redraws the line. ResetProgress has to run after the points change and before
 * GetProgressAt or GetFieldOfViewAndSpeed is used, since both work from the progress it stores.
 */
#include "ui/devtools/camera_path.h"

#include "base/text/format.h"
#include "engine/assets/assets.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "platform/console.h"

namespace VoUI {

namespace {

SceneObject& MakeToolObject(const char* name, SceneObject& parent) {
    const auto original = TheAssets().LoadBuiltIn<Template>(name);
    if (!original) throw std::runtime_error(Format("there is no built-in template {0}", name));
    return TheScene().Instantiate(*original, &parent);
}

}  // namespace

std::string CameraCallbackInfo::ToString() const {
    if (funcName.empty()) Console::Write(ConsoleType::Error, "函数名不能为空");
    // Without arguments the last separator is left out too, as in "0.5;SceneFX". An empty name is
    // only reported, and the text is still built.
    return Format("{0};{1}", fTime, funcName) + (args.empty() ? "" : ";" + args);
}

CameraPathData::CameraPathData(const std::string& name, SceneObject& parent)
    : m_MainObj(MakeToolObject("Tools/PathLine", parent)) {
    m_MainObj->SetName(name);
    m_MainObj->SetPosition({});
    AddPointAt(0);
    // The second call finds a point at index 0 and copies it, which gives the two points that
    // DelPointAt never goes below.
    AddPointAt(0);
}

void CameraPathData::AddPointAt(size_t index, Vector3 position, float speed, int32_t field) {
    if (Length(position) < 1e-5f && index < points.size()) {
        position = points[index].ball->Position();
        speed = points[index].speed;
        field = points[index].fieldOfView;
    }
    SceneObject& ball = MakeToolObject("Tools/Marker", *m_MainObj);
    // Positions are read in world space but set in local space, so the two agree only while
    // m_MainObj stays at the origin, unturned and unscaled.
    ball.SetLocalPosition(position);
    // An index past the end appends. Otherwise the new point goes before the one at that index:
    // with three points, index 1 moves the old p1 to p2.
    points.insert(points.begin() + static_cast<ptrdiff_t>(std::min(index, points.size())), {ball, speed, field});
    Rename();
}

bool CameraPathData::DelPointAt(size_t index) {
    if (points.size() < 3) {
        Console::Write(ConsoleType::Error, "不能删除，请至少保留2个点");
        return false;
    }
    points.at(index).ball->DestroyNow();
    points.erase(points.begin() + static_cast<ptrdiff_t>(index));
    Rename();
    return true;
}

void CameraPathData::Clean() {
    // Unlike DelPointAt this may leave no points at all, so the caller has to add new ones before
    // the path is used again.
    for (const Point& point : std::exchange(points, {}))
        point.ball->DestroyNow();
    m_ProgressList.clear();
}

void CameraPathData::Rename() const {
    for (int index = 0; const Point& point : points) {
        point.ball->SetName(Format("p{0}", index));
        point.ball->SetSiblingIndex(index++);
    }
}

std::vector<Vector3> CameraPathData::Positions() const {
    std::vector<Vector3> positions;
    for (const Point& point : points)
        positions.push_back(point.ball->Position());
    return positions;
}

void CameraPathData::Update() {
    constexpr int pieces = 100;
    mBezierPath.Init(Positions());
    Line& line = *m_MainObj->Get<Line>();
    // 100 pieces have 101 ends, so the line reaches both 0 and 1.
    line.SetPointCount(pieces + 1);
    for (int index = 0; index <= pieces; ++index)
        line.SetPoint(index, mBezierPath.Get(static_cast<float>(index) / pieces));
}

void CameraPathData::SetActive(bool isActive) const {
    if (m_MainObj) m_MainObj->SetActive(isActive);
}

void CameraPathData::ResetProgress() {
    // The progress is measured on the curve, which must first follow balls that have been moved.
    Update();
    m_ProgressList.clear();
    for (const Vector3& position : Positions())
        m_ProgressList.push_back(mBezierPath.GetNearestProgress(position));
}

CameraPathData::Pace CameraPathData::GetFieldOfViewAndSpeed(float t) const {
    const size_t count = std::min(m_ProgressList.size(), points.size());
    const auto paceAt = [this](size_t index) {
        return Pace{static_cast<float>(points[index].fieldOfView), points[index].speed};
    };
    for (size_t next = 1; next < count; ++next) {
        // Finds the first point that lies beyond t and blends from the one before it. With
        // progress 0, 0.4 and 1, t = 0.55 lies between the last two with a share of 0.15 / 0.6 =
        // 0.25, so fields of view of 60 and 80 give 65. At t = 1 no point lies beyond, and the
        // last one's values count.
        if (m_ProgressList[next] <= t) continue;
        const float share = (t - m_ProgressList[next - 1]) / (m_ProgressList[next] - m_ProgressList[next - 1]);
        const Pace from = paceAt(next - 1), to = paceAt(next);
        return {Lerp(from.fieldOfView, to.fieldOfView, share), Lerp(from.speed, to.speed, share)};
    }
    return count > 0 ? paceAt(count - 1) : Pace{};
}

}  // namespace VoUI
