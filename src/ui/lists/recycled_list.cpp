#include "ui/lists/recycled_list.h"

#include "base/guarded_call.h"
#include "base/text/convert.h"
#include "engine/assets/settings.h"
#include "engine/scene/scene.h"

namespace VoUI {

// The callback is copied, because the script may replace it from inside.
void TellOfCell(OnRefreshItemDelegate callback, SceneObject& cell) {  // NOLINT(performance-unnecessary-value-param)
    if (callback) GuardedCall("List", "Callback", [&] { callback(cell, ToNumber<int32_t>(cell.Name()).value_or(0)); });
}

SceneObject* ItemPool::Get() {
    std::erase(m_objList, nullptr);
    if (m_objList.empty()) return nullptr;
    SceneObject* oldest = m_objList.front().Get();
    m_objList.pop_front();
    return oldest;
}

void ItemPool::Add(SceneObject& obj) {
    obj.SetActive(false);
    obj.SetParent(m_ts.Get(), Keep::Local);
    m_objList.emplace_back(obj);
}

void RecycledList::OnRefresh() {
    if (mContent && !IsPutOff([this] { OnRefresh(); })) RefreshShownCells();
}

// With fewer rows the start goes back, by whole lines, until the cells have rows to show.
void RecycledList::PullStartBack() {
    const int32_t lastStart = std::max(IndexLimit() - std::max(Cells().ChildCount(), 1), 0);
    if (m_StartIndex > lastStart) m_StartIndex = lastStart - lastStart % m_ContentConstraintCount;
}

bool RecycledList::IsPutOff(std::function<void()> call) {
    if (m_isChangingCells) m_putOff.push_back(std::move(call));
    return m_isChangingCells;
}

// Gives the cells the rows from m_StartIndex on. Those for which there is no row go to the pool.
void RecycledList::RefreshShownCells() {
    const int count = Clamp(IndexLimit() - m_StartIndex, 0, Cells().ChildCount());
    PoolCellsFrom(count);
    m_EndIndex = m_StartIndex + count;
    const bool wasChangingCells = std::exchange(m_isChangingCells, true);
    for (int index = 0; mContent && index < std::min(count, Cells().ChildCount()); ++index)
        RefreshItem(*Cells().Child(index), m_StartIndex + index);
    m_isChangingCells = wasChangingCells;
}

// By index, because the cells of a list that is being destroyed stay where they are.
void RecycledList::PoolCellsFrom(int first) {
    for (int index = Cells().ChildCount() - 1; index >= first; --index)
        if (SceneObject* cell = Cells().Child(index)) m_ItemPool.Add(*cell);
}

void RecycledList::RefreshItem(SceneObject& ts, int32_t index) const {
    ts.SetName(std::to_string(m_RealCount > 0 ? index % m_RealCount : index));
    TellOfCell(OnRefreshItem, ts);
}

void RecycledList::OnFrame() {
    for (const std::function<void()>& call : std::exchange(m_putOff, {}))
        call();
}

std::optional<std::pair<float, float>> RecycledList::PassedAndHidden(Axis axis) {
    Measure();
    if (m_RealCount < 1 || m_EndIndex <= m_StartIndex) return std::nullopt;
    const Rect& view = ViewBounds();
    const Rect& content = ContentBounds();
    const float extent = content.size[axis] / static_cast<float>(m_EndIndex - m_StartIndex);
    const float inContent = axis == Horizontal ? view.min.x - content.min.x : content.Max().y - view.Max().y;
    return std::pair(inContent + extent * static_cast<float>(m_StartIndex),
                     extent * static_cast<float>(m_TotalCount) - view.size[axis]);
}

float RecycledList::NormalizedPosition(Axis axis) {
    const auto lengths = PassedAndHidden(axis);
    if (!lengths) return 0.5f;
    const auto [passed, hidden] = *lengths;
    return hidden > 0 ? passed / hidden : passed > 0 ? 1 : 0;
}

// The lengths are guessed from the cells that are shown, so it is tried again with those that have come.
void RecycledList::SetNormalizedPosition(Axis axis, float value) {
    if (axis != direction) return;
    TheLayout().Update();
    for (int tries = 0; tries < 4; ++tries) {
        const auto lengths = PassedAndHidden(axis);
        const float length = lengths ? value * std::max(lengths->second, 0.f) - lengths->first : 0;
        if (std::abs(length) <= 0.01f) return;
        Vector2 way;
        way[axis] = axis == Horizontal ? -length : length;
        mVelocity[axis] = 0;
        MoveByHand(way);
    }
}

void RecycledList::MoveByHand(const Vector2& way) {
    if (!mContent) return;
    m_isMovedByHand = true;
    ShiftContent(way);
    Measure();
    m_isMovedByHand = false;
}

// Unlike a plain control's, this wheel can move an elastic list past its end.
void RecycledList::OnWheel(const PointerEvent& event) {
    if (!IsActive()) return;
    Measure();
    Vector2 move;
    move[direction] = (std::abs(event.wheel.x) > std::abs(event.wheel.y) ? event.wheel.x : -event.wheel.y) * mWheelStep;
    MoveByHand(move);
    if (mEnds == ScrollEnds::Clamped) MoveByHand(WayBack({}));
}

void RecycledList::Declare(Settings& settings) {
    ScrollControl::Declare(settings);
    settings.Add("ItemPrefab", ItemPrefab);
    settings.Add("direction", direction);
    settings.Add("speedPower", speedPower);
}

void RecycledList::OnWake() {
    ScrollControl::OnWake();
    if (!ItemPrefab) return TRACE::LogError("请先设置Item预制");
    m_ItemPool.m_ts = TheScene().Create("item_cache", &Object());
}

void RecycledList::Measure() {
    mScrolls[Horizontal] = direction == Horizontal;
    mScrolls[Vertical] = direction == Vertical;
    // A list that covers only a part of the view would take that for its end, and spring back. The limit is for cells
    // without a size.
    constexpr int mostChanges = 100;
    for (int changes = 0; changes < mostChanges && ChangeCells(); ++changes)
        TheLayout().Update();
    ScrollControl::Measure();
}

bool RecycledList::ChangeCells() {
    if (!mContent || m_isChangingCells) return false;
    const Box box = mContent->BoundsIn(Viewport().Object());
    const Rect view = Viewport().LocalRect(), content{XY(box.Min()), XY(box.Size())};
    m_isChangingCells = true;
    const bool hasChanged = SkipRows(view, content) || UpdateItems(view, content);
    m_isChangingCells = false;
    return hasChanged;
}

// Cells that have left the view all together take the rows that belong there. Those between are never filled.
bool RecycledList::SkipRows(const Rect& view, const Rect& content) {
    const int32_t lines = (m_EndIndex - m_StartIndex + m_ContentConstraintCount - 1) / m_ContentConstraintCount;
    const float passed = direction == Vertical ? content.Max().y - view.Max().y : view.min.x - content.min.x;
    const float length = content.size[direction];
    if (lines < 1 || length <= 0 || (passed < length && passed > -view.size[direction])) return false;

    const int32_t before = m_StartIndex;
    const double linesPassed = std::floor(passed / length * static_cast<float>(lines));
    const double wanted = before + linesPassed * m_ContentConstraintCount;
    m_StartIndex = static_cast<int32_t>(std::clamp<double>(wanted, 0, IndexLimit()));
    PullStartBack();
    if (m_StartIndex == before) return false;
    const int32_t skipped = (m_StartIndex - before) / m_ContentConstraintCount;
    MakeUpFor(ScrollWay() * (-length * static_cast<float>(skipped) / static_cast<float>(lines)));
    RefreshShownCells();
    return true;
}

std::pair<float, float> RecycledList::PartThatExists() const {
    if (m_RealCount < 1) return {0, 1};
    const auto count = static_cast<float>(m_TotalCount);
    return {static_cast<float>(m_StartIndex) / count, static_cast<float>(m_EndIndex) / count};
}

}  // namespace VoUI
