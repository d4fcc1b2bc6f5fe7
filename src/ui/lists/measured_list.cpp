#include "ui/lists/measured_list.h"

#include "engine/assets/settings.h"
#include "engine/scene/scene.h"
#include "engine/ui/layout/containers.h"

namespace VoUI {

void KyScrollDynamic::Declare(Settings& settings) {
    RecycledList::Declare(settings);
    settings.Add("Spacing", Spacing);
}

void KyScrollDynamic::RefreshCells(int32_t dataCount, bool bReset) {
    if (!IsRunning() || IsPutOff([=, this] { RefreshCells(dataCount, bReset); })) return;
    MakeContent();
    const bool restsAtEnd = mVelocity == Vector2{} && ViewBounds().min.y - ContentBounds().min.y < 1;
    if (bReset) ClearCells();
    m_TotalCount = m_RealCount = dataCount;
    const int32_t start = m_StartIndex;
    const float length = mContent->Size()[direction];
    PullStartBack();
    RefreshShownCells();
    // With fewer rows, earlier ones come in at the start. While they fill the view, the end stays where it is.
    if (m_StartIndex < start) {
        // The layout measures a list that has just been enabled. That must not drop the last rows before the move.
        m_isChangingCells = true;
        TheLayout().Update();
        m_isChangingCells = false;
        if (mContent && mContent->Size()[direction] >= Viewport().Size()[direction])
            ShiftContent(ScrollWay() * (mContent->Size()[direction] - length));
    }
    // A vertical list that rests at its end, or isn't full yet, goes on to its last row at the end of the frame. Any
    // other gets its first rows now, and so stays there.
    if (bReset && !restsAtEnd) MoveByHand({});
}

void KyScrollDynamic::ClearCells() {
    if (IsPutOff([this] { ClearCells(); })) return;
    m_TotalCount = m_RealCount = m_StartIndex = m_EndIndex = 0;
    if (!mContent) return;
    PoolCellsFrom(0);
    // The next rows must not come where the last ones stood, and spring from there.
    StopMovement();
    TheLayout().Update();
    Measure();
    ShiftContent(WayBack({}));
}

void KyScrollDynamic::MakeContent() {
    if (mContent) return;
    SceneObject& content = TheScene().Create("Content", &Object());
    mContent = content.Add<Rectangle>();
    const Vector2 anchor = direction == Vertical ? Vector2{0.5f, 1} : Vector2{0, 0.5f};
    mContent->SetAnchors(anchor, anchor);
    mContent->SetPivot(anchor);
    mContent->SetSize(GetRectangle().Size());
    content.Add<TouchArea>();
    ContentFitter& fitter = content.Add<ContentFitter>();
    (direction == Vertical ? fitter.mHeight : fitter.mWidth) = Fit::Preferred;
    LineLayout& line = content.Add<LineLayout>();
    line.mAxis = direction;
    line.mSpacing = Spacing;
    line.mExpands[Horizontal] = line.mExpands[Vertical] = true;
}

bool KyScrollDynamic::UpdateItems(const Rect& view, const Rect& content) {
    if (direction == Horizontal) {
        const float beyondStart = view.min.x - content.min.x, beyondEnd = content.Max().x - view.Max().x;
        // One cell a call. A side that has nothing to change leaves the turn to the other.
        const bool needsStart = beyondStart < 0 || NeedsEarlierRows(view, content);
        return (needsStart ? NewItemAtStart() : beyondStart > tmpSize && DeleteItemAtStart()) ||
               (mContent && (beyondEnd < 0 ? NewItemAtEnd() : beyondEnd > tmpSize && DeleteItemAtEnd()));
    }
    const float beyondStart = content.Max().y - view.Max().y, beyondEnd = view.min.y - content.min.y;
    const bool needsStart = beyondStart < 1 || NeedsEarlierRows(view, content);
    const bool hasEndChanged = beyondEnd < 1 ? NewItemAtEnd() : beyondEnd > tmpSize && DeleteItemAtEnd();
    if (!mContent) return false;
    const bool hasStartChanged = needsStart ? NewItemAtStart() : beyondStart > tmpSize && DeleteItemAtStart();
    return hasEndChanged || hasStartChanged;
}

float KyScrollDynamic::GetSize(const SceneObject& cell) const {
    return cell.GetRectangle() ? std::max(cell.GetRectangle()->Size()[direction], 0.f) : 0;
}

std::optional<float> KyScrollDynamic::AddCell(int32_t itemIdx, int siblingIndex) {
    Handle<SceneObject> cell = m_ItemPool.Get();
    if (!cell && !ItemPrefab) return std::nullopt;
    if (!cell) cell = TheScene().Instantiate(*ItemPrefab, &Cells());
    cell->SetParent(&Cells(), Keep::Local);
    cell->SetSiblingIndex(siblingIndex);
    cell->SetActive(true);
    RefreshItem(*cell, itemIdx);
    if (!cell || !mContent) return std::nullopt;
    TheLayout().Update();
    const float size = GetSize(*cell);
    // A cell that has just come must not count as spare.
    if (size + Spacing + 1 > tmpSize) tmpSize = std::max(size * 1.1f, size + Spacing + 1);
    return size;
}

bool KyScrollDynamic::NewItemAtEnd() {
    if (m_EndIndex >= IndexLimit() || !AddCell(m_EndIndex, INT32_MAX)) return false;
    ++m_EndIndex;
    // A list without an end would run on for ever.
    const bool isAtRest = !IsDragging() && !m_isMovedByHand && mVelocity == Vector2{} && m_RealCount >= 0;
    if (direction == Vertical && isAtRest && mContent->Size().y >= Viewport().Size().y) ShowEnd();
    return true;
}

// The list would run on to its last row, so its cells take the last rows at once.
void KyScrollDynamic::ShowEnd() {
    if (m_EndIndex < IndexLimit()) {
        m_StartIndex = IndexLimit();
        PullStartBack();
        RefreshShownCells();
        if (!mContent) return;
        TheLayout().Update();
    }
    mContent->PlaceAgainst(Edge::Bottom, 0, mContent->Size().y);
}

bool KyScrollDynamic::DeleteItemAtEnd() {
    if (m_StartIndex <= 0 || Cells().ChildCount() == 0) return false;
    PoolCellsFrom(Cells().ChildCount() - 1);
    --m_EndIndex;
    return true;
}

bool KyScrollDynamic::NewItemAtStart() {
    const std::optional<float> size =
        m_StartIndex > 0 && m_RealCount != 0 ? AddCell(m_StartIndex - 1, 0) : std::nullopt;
    if (!size) return false;
    --m_StartIndex;
    ShiftContent(ScrollWay() * (*size + Spacing));
    return true;
}

bool KyScrollDynamic::DeleteItemAtStart() {
    if (m_EndIndex >= IndexLimit() || Cells().ChildCount() == 0) return false;
    const float size = GetSize(*Cells().Child(0));
    m_ItemPool.Add(*Cells().Child(0));
    ++m_StartIndex;
    ShiftContent(ScrollWay() * -(size + Spacing));
    return true;
}

bool KyScrollDynamic::MayRunOn() {
    constexpr float slowestRun = 10;
    if (Length(mVelocity) < slowestRun) StopMovement();
    return RecycledList::MayRunOn();
}

}  // namespace VoUI
