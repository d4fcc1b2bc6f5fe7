#include "ui/lists/recycled_list.h"

#include "base/log.h"
#include "engine/assets/settings.h"
#include "engine/scene/scene.h"

namespace VoUI {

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

void RecycledList::SetNormalizedPosition(Axis axis, float value) {
    TheLayout().Update();
    const auto lengths = PassedAndHidden(axis);
    const float way = lengths ? value * lengths->second - lengths->first : 0;
    if (std::abs(way) <= 0.01f) return;
    Vector2 position = mContent->AnchoredPosition();
    position[axis] += axis == Horizontal ? -way : way;
    mVelocity[axis] = 0;
    MoveTo(position);
}

// Unlike a plain control's, this wheel can move an elastic list past its end.
void RecycledList::OnWheel(const PointerEvent& event) {
    if (!IsActive()) return;
    Measure();
    Vector2 move;
    move[direction] = (std::abs(event.wheel.x) > std::abs(event.wheel.y) ? event.wheel.x : -event.wheel.y) * mWheelStep;
    if (mEnds == ScrollEnds::Clamped) move += WayBack(move);
    MoveTo(mContent->AnchoredPosition() + move);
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
    if (mContent && !m_isChangingCells) {
        const Box content = mContent->BoundsIn(Viewport().Object());
        m_isChangingCells = true;
        const bool hasChanged = UpdateItems(Viewport().LocalRect(), {XY(content.Min()), XY(content.Size())});
        m_isChangingCells = false;
        if (hasChanged) TheLayout().Update();
    }
    ScrollControl::Measure();
}

float RecycledList::ShareThatExists() const {
    return m_RealCount < 1 ? 1 : static_cast<float>(m_EndIndex - m_StartIndex) / static_cast<float>(m_TotalCount);
}

}  // namespace VoUI
