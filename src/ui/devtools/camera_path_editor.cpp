/*
 * Loads a camera flight from a row of a CSV table, lets it be edited and saved, and previews it
 * with the scene's camera. LoadScheme fills the two paths, one for where the camera is and one for
 * what it looks at, and creates an editor for the following path, which does the same in turn. A
 * preview is a small state machine driven by OnFrame: Preview flies the path, HoleOn waits at its
 * end, and then the next editor takes over. The last editor in the chain ends the preview and
 * wakes the earlier ones.
 */
#include "ui/devtools/camera_path_editor.h"

#include <fmt/format.h>

#include "base/text/convert.h"
#include "base/text/format.h"
#include "engine/assets/settings.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "engine/ui/overlay/overlay.h"
#include "platform/console.h"
#include "platform/files.h"

namespace VoUI {

namespace {

// Title lines are kept when the file is saved, but are neither searched nor replaced.
constexpr size_t pathTitleLines = 4;
// In order: path ID, move time, camera points, speeds, fields of view, points to look at, next ID,
// wait time, callbacks. ReadRow and RowText must agree on this.
constexpr size_t pathColumns = 9;

void ComplainOfPath(const std::string& text) {
    Console::Write(ConsoleType::Error, text);
}

// Without their line ends. Nothing, with a complaint, if the file can't be read.
std::optional<std::vector<std::string>> ReadPathLines() {
    const std::optional<std::string> text = ReadWholeFile(CameraPathEditorMono::FilePath());
    std::vector<std::string> lines;
    for (const std::string_view line : text ? Split(*text, '\n') : std::vector<std::string_view>())
        lines.emplace_back(line.substr(0, line.find('\r')));
    // A line break at the end of the file leaves an empty last piece. If it stayed, SaveScheme
    // would append a new row after a blank line.
    if (!lines.empty() && lines.back().empty()) lines.pop_back();
    if (lines.size() >= pathTitleLines) return lines;
    ComplainOfPath(CameraPathEditorMono::FilePath() + " is missing, or lacks its four title lines");
    return std::nullopt;
}

bool IsRowOfPath(std::string_view line, int32_t id) {
    // The whole first cell is compared as a number, so ID 1 doesn't match a row that starts with
    // "12,".
    return ToNumber<int32_t>(line.substr(0, line.find(','))) == id;
}

std::vector<float> PathNumbers(std::string_view cell) {
    std::vector<float> numbers;
    for (const std::string_view number : Split(cell, ';'))
        numbers.push_back(ExpectNumber<float>(number));
    return numbers;
}

std::vector<Vector3> PathPoints(std::string_view cell) {
    const std::vector<float> numbers = PathNumbers(cell);
    std::vector<Vector3> points;
    // Three numbers make a point, and one or two left over are dropped: seven numbers give two
    // points.
    for (size_t at = 0; at + 2 < numbers.size(); at += 3)
        points.push_back({numbers[at], numbers[at + 1], numbers[at + 2]});
    return points;
}

std::vector<CameraCallbackInfo> PathCallbacks(std::string_view cell) {
    std::vector<CameraCallbackInfo> callbacks;
    for (const std::string_view entry : Split(cell, '|')) {
        const std::vector<std::string_view> parts = Split(entry, ';');
        // An entry needs at least a time and a name, so an empty cell gives no callbacks.
        if (parts.size() < 2) continue;
        // Arguments are all that follows the second semicolon, with their own semicolons kept. In
        // "0.5;SceneFX;Lamps" they start at 3 + 7 + 2 = 12. "0.5;SceneFX" is only 11 long, and
        // without the limit substr would throw.
        const size_t argsStart = std::min(parts[0].size() + parts[1].size() + 2, entry.size());
        callbacks.push_back(
            {ExpectNumber<float>(parts[0]), std::string(parts[1]), std::string(entry.substr(argsStart))});
    }
    // Fly looks only at the front of the list, so the earliest must come first. Callbacks with
    // equal times keep the order of the row.
    std::ranges::stable_sort(callbacks, {}, &CameraCallbackInfo::fTime);
    return callbacks;
}

template <class Items, class TextOf>
std::string JoinedTexts(const Items& items, char separator, TextOf textOf) {
    std::string text;
    for (const auto& item : items)
        text += textOf(item) + separator;
    // Takes off the separator after the last item. An empty text has none, and pop_back on it
    // would be undefined.
    if (!text.empty()) text.pop_back();
    return text;
}

std::string PathPointsText(const CameraPathData& path) {
    return JoinedTexts(path.Positions(), ';',
                       [](const Vector3& p) { return fmt::format("{:.2f};{:.2f};{:.2f}", p.x, p.y, p.z); });
}

}  // namespace

std::string CameraPathEditorMono::FilePath() {
    return ApplicationDataPath() + "/Scp/Export/CameraPath.csv";
}

void CameraPathEditorMono::Declare(Settings& settings) {
    settings.Add("PathID", PathID);
}

void CameraPathEditorMono::OnStart() {
    const SceneObject* camera = TheScene().Find("Camera");
    m_Camera = camera ? camera->Get<Camera>() : nullptr;
    // Without a camera the paths are never made. IsEditing then stays false, and loading, saving
    // and previewing stop at their check of movePath.
    if (!m_Camera) return ComplainOfPath("当前场景没有相机，请添加一个相机，并且名字设为：Camera");
    // They stay when a pitch is opened around them.
    m_Camera->Object().KeepAcrossScenes();
    Object().KeepAcrossScenes();
    Object().SetPosition({});
    movePath.emplace("MovePath", Object());
    lookAtPath.emplace("LookAtPath", Object());
    // An editor created by MakeNextEditor has its PathID set there and reads its row here, which
    // creates the one after it. So the chain grows link by link.
    if (PathID > 0) LoadScheme();
}

void CameraPathEditorMono::DelCallbackAt(size_t index) {
    if (index < mCallbackList.size()) mCallbackList.erase(mCallbackList.begin() + static_cast<ptrdiff_t>(index));
}

// ---- The file

void CameraPathEditorMono::LoadScheme() {
    if (PathID <= 0) return ComplainOfPath("请先设置要加载的轨迹ID");
    const auto lines = movePath ? ReadPathLines() : std::nullopt;
    if (!lines) return;
    // The search runs backwards and stops before the titles, so the last row with the ID wins.
    // ReadPathLines guarantees the four lines that are subtracted here.
    const auto rowsEnd = lines->rend() - pathTitleLines;
    const auto row =
        std::find_if(lines->rbegin(), rowsEnd, [this](const std::string& line) { return IsRowOfPath(line, PathID); });
    if (row == rowsEnd) return ComplainOfPath(Format("没有找到对应的相机配置，ID为：{0}", PathID));
    try {
        ReadRow(Split(*row, ','));
    } catch (const CellError& error) {
        // The distance to rend is the line number counted from 1: the first row after the four
        // titles gives 5.
        return ComplainOfPath(Format("{0}, line {1}: {2}", FilePath(), lines->rend() - row, error.what()));
    }
    Object().SetName(Format("Path_{0}", PathID));
    Console::Write(ConsoleType::Log, "加载成功================================================");
    MakeNextEditor();
}

// It reads all before it changes anything.
void CameraPathEditorMono::ReadRow(std::span<const std::string_view> cells) {
    if (cells.size() < pathColumns) throw CellError("nine cells", std::to_string(cells.size()));
    const auto moveTime = ExpectNumber<int32_t>(cells[1]), waitTime = ExpectNumber<int32_t>(cells[7]);
    const auto nextID = ExpectNumber<uint32_t>(cells[6]);
    const std::vector<Vector3> way = PathPoints(cells[2]), lookAt = PathPoints(cells[5]);
    const std::vector<float> speeds = PathNumbers(cells[3]), fields = PathNumbers(cells[4]);
    // Two camera points are needed because the share below divides by their number less one.
    if (way.size() < 2 || lookAt.empty()) throw CellError("two points, and one to look at", cells[2]);
    // The last read that can fail. The new list is complete before it is assigned, so a bad cell
    // leaves the old one in place.
    mCallbackList = PathCallbacks(cells[8]);

    MoveTime = moveTime;
    WaitTime = waitTime;
    mNextID = nextID;
    movePath->Clean();
    lookAtPath->Clean();
    // The last of a list that is too short counts for the rest.
    const auto at = [](const auto& list, size_t index) { return list[std::min(index, list.size() - 1)]; };
    // The editor has as many points to look at as the camera has. If the row has another number, they are taken from
    // its curve, so that the camera turns as it does in the game.
    MutablePath gaze;
    // With three camera points and two to look at, the curve is read at 0, 0.5 and 1.
    gaze.Init(lookAt);
    for (size_t index = 0; index < way.size(); ++index) {
        const float passed = static_cast<float>(index) / static_cast<float>(way.size() - 1);
        // After Clean the index equals the number of points, so each point is appended as it is.
        // Even one at the origin isn't taken for a request to copy.
        movePath->AddPointAt(index, way[index], at(speeds, index), ToInt(at(fields, index)));
        lookAtPath->AddPointAt(index, lookAt.size() == way.size() ? lookAt[index] : gaze.Get(passed), 0, 0);
    }
}

std::optional<std::string> CameraPathEditorMono::RowText() const {
    // Arguments may hold a semicolon, since PathCallbacks takes everything after the name as one
    // text. In a name it would cut the name short on loading, and the other characters would end
    // the entry, the cell or the line.
    for (const CameraCallbackInfo& callback : mCallbackList)
        if (callback.funcName.find_first_of(";,|\r\n") != std::string::npos ||
            callback.args.find_first_of(",|\r\n") != std::string::npos)
            return std::nullopt;
    using Point = CameraPathData::Point;
    return Format(
        "{0},{1},{2},{3},{4},{5},{6},{7},{8}", PathID, MoveTime, PathPointsText(*movePath),
        JoinedTexts(movePath->points, ';', [](const Point& point) { return Format("{0}", point.speed); }),
        JoinedTexts(movePath->points, ';', [](const Point& point) { return std::to_string(point.fieldOfView); }),
        PathPointsText(*lookAtPath), mNextID, WaitTime,
        JoinedTexts(mCallbackList, '|', std::mem_fn(&CameraCallbackInfo::ToString)));
}

void CameraPathEditorMono::SaveScheme() const {
    if (PathID <= 0) return ComplainOfPath("请先设置要保存的轨迹ID");
    auto lines = movePath ? ReadPathLines() : std::nullopt;
    if (!lines) return;
    const std::optional<std::string> row = RowText();
    if (!row)
        return ComplainOfPath("A callback holds a separator or a line break, which would shift the table's columns");

    const auto isOwn = [this](const std::string& line) { return IsRowOfPath(line, PathID); };
    // A new ID first gets a row at the end. Then all rows with this ID receive the same text, so
    // duplicates can't disagree about which one counts.
    if (std::none_of(lines->begin() + pathTitleLines, lines->end(), isOwn)) lines->push_back(*row);
    std::replace_if(lines->begin() + pathTitleLines, lines->end(), isOwn, *row);
    std::string text;
    // ReadPathLines has removed the line ends, so the whole file is written with uniform ones.
    for (const std::string& line : *lines)
        text += line + "\r\n";
    if (!WriteFileAside(FilePath(), text)) return ComplainOfPath(FilePath() + " can't be written");
    Console::Write(ConsoleType::Log, "保存成功================================================");
}

// ---- The chain of paths

void CameraPathEditorMono::DropNextEditor() const {
    // The next editor's OnDestroy drops the one after it in the same way, so the rest of the chain
    // goes too.
    if (NextCameraPath) NextCameraPath->Object().Destroy();
}

// A chain that comes back to one of its paths ends there.
void CameraPathEditorMono::MakeNextEditor() {
    DropNextEditor();
    if (mNextID == 0) return;
    // The walk starts with this editor, so a path that names itself as next also ends the chain.
    // With 3 followed by 5 and 5 by 3, the editor of 5 meets 3 among those before it and creates
    // nothing. The comparison is between signed and unsigned numbers, where a plain == would turn
    // a negative ID into a large one.
    for (const CameraPathEditorMono* editor = this; editor; editor = editor->m_previous.Get())
        if (std::cmp_equal(editor->PathID, mNextID)) return;
    NextCameraPath = TheScene().Create(Format("Path_{0}", mNextID)).Add<CameraPathEditorMono>();
    NextCameraPath->PathID = static_cast<int32_t>(mNextID);
    NextCameraPath->m_previous = this;
}

void CameraPathEditorMono::ShowPaths(bool isShown) const {
    // OnEnable and OnDisable also come here in an editor that found no camera and so has no paths.
    if (!movePath) return;
    movePath->SetActive(isShown);
    lookAtPath->SetActive(isShown);
}

// ---- The camera

void CameraPathEditorMono::UpdateCameraInfo(float v) {
    // Both paths and the camera must exist. The curves are used as Update last left them, and the
    // pace as of the last ResetProgress. The position is set before LookAt, because the direction
    // depends on where the camera stands.
    m_Camera->Object().SetPosition(movePath->mBezierPath.Get(v));
    m_Camera->Object().LookAt(lookAtPath->mBezierPath.Get(v));
    const CameraPathData::Pace pace = movePath->GetFieldOfViewAndSpeed(v);
    m_Camera->mLens.fieldOfView = pace.fieldOfView;
    m_CurMoveSpeed = pace.speed;
}

void CameraPathEditorMono::ViewPoint(size_t index) {
    // This brings the curve of the camera up to date as well; the other path needs only its curve,
    // as the pace is taken from movePath alone.
    movePath->ResetProgress();
    lookAtPath->Update();
    UpdateCameraInfo(movePath->GetProgressAt(index));
}

void CameraPathEditorMono::OnPreview() {
    if (!movePath) return;
    // Fly removes callbacks as it passes them, so it works on a copy and the list to be saved
    // stays whole.
    m_CopyCallbackList = mCallbackList;
    m_CurMoveTime = 0;
    // Besides placing the camera, this stores the progress of the points for the flight and the
    // speed that the first frame moves with.
    ViewPoint(0);
    ShowPaths(false);
    m_CurStateType = EStateType::Preview;
}

void CameraPathEditorMono::OnFrame() {
    // A frame counts as one fixed step, whatever time has really passed. If the step were 20 ms, a
    // speed of 1.5 would move the flight on by 30.
    constexpr auto stepMilliseconds = static_cast<int32_t>(FrameTime::fixedDeltaTime * 1000);
    if (IsEditing()) {
        movePath->Update();
        lookAtPath->Update();
    } else if (m_CurStateType == EStateType::Preview) {
        // It always moves on, or a speed of 0 would hold the editor for ever.
        m_CurMoveTime += std::max(ToInt(stepMilliseconds * m_CurMoveSpeed), 1);
        Fly();
    } else if (m_CurStateType == EStateType::HoleOn) {
        // The wait counts from 0, since Fly resets the time when it enters this state.
        m_CurMoveTime += stepMilliseconds;
        if (m_CurMoveTime < WaitTime) return;
        // The state is reset before the editor hides itself, so that it is ready for editing when
        // EndPreview activates it again. Fly enters HoleOn only if there is a next editor, which
        // the last step relies on.
        m_CurStateType = EStateType::None;
        Object().SetActive(false);
        NextCameraPath->OnPreview();
    }
}

void CameraPathEditorMono::Fly() {
    // After 500 of 2000 milliseconds the share is 0.25. A MoveTime of 0 or less gives 1, so the
    // flight ends in its first frame instead of dividing by zero.
    const float share = MoveTime > 0 ? Clamp01(static_cast<float>(m_CurMoveTime) / static_cast<float>(MoveTime)) : 1;
    UpdateCameraInfo(share);
    // One callback at most is taken in a frame. One with a name other than "SceneFX" is removed
    // without effect.
    if (!m_CopyCallbackList.empty() && share >= m_CopyCallbackList.front().fTime) {
        if (m_CopyCallbackList.front().funcName == "SceneFX") ShowSceneFX(m_CopyCallbackList.front().args);
        m_CopyCallbackList.erase(m_CopyCallbackList.begin());
    }
    if (m_CurMoveTime < MoveTime) return;
    m_CurMoveTime = 0;
    if (NextCameraPath)
        m_CurStateType = EStateType::HoleOn;
    else
        EndPreview();
}

void CameraPathEditorMono::EndPreview() {
    m_CurStateType = EStateType::None;
    ShowPaths(true);
    // This runs in the last editor of the chain. Those before it deactivated themselves as they
    // handed over, and activating them shows their paths again through OnEnable.
    for (CameraPathEditorMono* editor = m_previous.Get(); editor; editor = editor->m_previous.Get())
        editor->Object().SetActive(true);
}

void CameraPathEditorMono::ShowSceneFX(const std::string& fxPath) {
    SceneObject* scene = TheScene().Find("Scene");
    // The effect is looked up below the object "Scene" and stays active after the preview. If
    // either can't be found, nothing happens.
    if (SceneObject* effect = scene && !fxPath.empty() ? scene->Find(fxPath) : nullptr) effect->SetActive(true);
}

void CameraPathEditorMono::OnOverlay(Overlay& overlay) {
    // Only the first editor of a chain has controls, and none are drawn during a preview.
    if (!IsEditing() || m_previous) return;
    const Vector2 screen = TheGraphics().ScreenSize();
    if (overlay.Button({{2, 2}, {100, 40}}, "加载相机数据")) LoadScheme();
    if (overlay.Button({{2, 60}, {100, 40}}, "保存相机数据")) SaveScheme();
    if (overlay.Button({{screen.x - 102, 2}, {100, 40}}, "预览相机")) OnPreview();
    const float share = overlay.Slider({{2, screen.y - 22}, {screen.x - 4, 20}}, f_Value, 0, 1);
    // The camera moves only when the slider does. Otherwise this would undo, frame after frame,
    // the view that ViewPoint has set.
    if (std::exchange(f_Value, share) != share) UpdateCameraInfo(share);
}

}  // namespace VoUI
