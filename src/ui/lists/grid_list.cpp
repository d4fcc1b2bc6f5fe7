/*
 * Shows a long run of equal cells with few objects, by moving cells between the ends of the
 * content and m_ItemPool. UpdateItems adds or drops whole lines, and m_StartIndex and m_EndIndex
 * bound the rows that are shown. A change at the start pushes the other cells along, so
 * ShiftByLines moves the content back by as much. OnFrame plays the list's own moves, to a cell or
 * to a row, with m_move telling which one runs. A drag, the wheel or RefreshCells ends a centring
 * move first.
 */
#include "ui/lists/grid_list.h"

#include "engine/assets/settings.h"
#include "engine/scene/scene.h"
#include "engine/ui/layout/containers.h"

namespace VoUI {

namespace {

// The row count that a looping list pretends to have. It starts at half of it, 50000, with rows on
// both sides.
constexpr int32_t loopingCount = 100000;
constexpr float speedToCenterAt = 200;

}  // namespace

// ---- The rows

void KyScrollView::RefreshCells(int32_t dataCount, bool bReset) {
    if (!IsRunning() || IsPutOff([=, this] { RefreshCells(dataCount, bReset); })) return;
    m_putOff.clear();
    m_bNeedRequestMoreData = false;
    MakeContent();
    StopCentering();
    // StopCentering leaves a move to a row running, so it is ended here.
    m_move = Move::None;
    SetTotalCount(dataCount);
    PullStartBack();
    if (bReset) {
        m_StartIndex = IsItemLoop ? m_TotalCount / 2 : 0;
        StopMovement();
        ShiftContent(-mContent->AnchoredPosition());
    }
    RefreshShownCells();
    TheLayout().Update();
    Measure();
    // The speed is so high that m_fCurTime is clamped to 1 in the next frame that takes any time:
    // 0.016 s already gives about 34 million.
    if (IsCenterOnChild) CenterOnChild(2147483648.f);
}

void KyScrollView::ClearCells() {
    if (IsPutOff([this] { ClearCells(); })) return;
    m_putOff.clear();
    StopCentering();
    m_move = Move::None;
    m_StartIndex = m_EndIndex = 0;
    SetTotalCount(0);
    StopMovement();
    if (!mContent) return;
    RefreshShownCells();
    mContent->SetAnchoredPosition({});
}

void KyScrollView::OnRefreshTotal(int32_t total) {
    if (!mContent || IsPutOff([=, this] { OnRefreshTotal(total); })) return;
    SetTotalCount(total);
    if (m_StartIndex >= IndexLimit()) {
        if (IsRunning()) return RefreshCells(total, false);
        PullStartBack();
    }
    RefreshShownCells();
}

void KyScrollView::SetTotalCount(int32_t count) {
    m_RealCount = count;
    m_TotalCount = IsItemLoop && count != 0 ? loopingCount : count;
    // A looping list would end at index 0, so one that was empty begins far from it.
    if (IsItemLoop && m_EndIndex <= m_StartIndex) m_StartIndex = m_TotalCount / 2;
}

void KyScrollView::MakeContent() {
    if (mContent) return;
    SceneObject& content = TheScene().Create("Content", &Object());
    mContent = content.Add<Rectangle>();
    const Vector2 anchor = IsGrid ? Vector2{0, 1} : direction == Vertical ? Vector2{0.5f, 1} : Vector2{0, 0.5f};
    mContent->SetAnchors(anchor, anchor);
    mContent->SetPivot(anchor);
    content.Add<TouchArea>();
    ContentFitter& fitter = content.Add<ContentFitter>();
    fitter.mWidth = fitter.mHeight = Fit::Preferred;

    GridLayout& grid = content.Add<GridLayout>();
    grid.mPadding = padding;
    grid.mCellSize = ItemSize;
    grid.mSpacing = Spacing;
    grid.mAxis = direction == Vertical ? Horizontal : Vertical;
    // A view 350 wide with cells of 100 and spacing of 10 has room for 350 / 110, so 3 cells in a
    // line. At least 1 is needed, because NewItemAtEnd divides by the count.
    if (IsGrid)
        grid.mCount = Clamp(ToInt(GetRectangle().Size()[grid.mAxis] / (ItemSize + Spacing)[grid.mAxis]), 1, 1000);
    m_ContentConstraintCount = grid.mCount;
}

// ---- The cells

bool KyScrollView::UpdateItems(const Rect& view, const Rect& content) {
    // How far the content reaches beyond the view. A line is dropped only where it won't be needed again at once.
    const bool isVertical = direction == Vertical;
    const float beyondEnd = isVertical ? view.min.y - content.min.y : content.Max().x - view.Max().x;
    const float beyondStart = isVertical ? content.Max().y - view.Max().y : view.min.x - content.min.x;
    const float needed = isVertical ? 1 : 0;
    // For cells of 100 with spacing 10 this is 122. Dropping a line of 110 then still leaves more
    // than 12 beyond the view, above what needed asks for, so the line isn't added again at once.
    const float spare = std::max(100.f, LineExtent() * 1.1f + 1);
    const bool needsStart = beyondStart < needed || NeedsEarlierRows(view, content);
    const bool hasEndChanged = beyondEnd < needed ? NewItemAtEnd() : beyondEnd > spare && DeleteItemAtEnd();
    // Filling a cell can run a script, after which the content may be gone.
    if (!mContent) return false;
    const bool hasStartChanged = needsStart ? NewItemAtStart() : beyondStart > spare && DeleteItemAtStart();
    return hasEndChanged || hasStartChanged;
}

SceneObject* KyScrollView::InstantiateNextItem(int32_t itemIdx) {
    SceneObject* cell = m_ItemPool.Get();
    if (!mContent || (!cell && !ItemPrefab)) return nullptr;
    if (!cell) cell = &TheScene().Instantiate(*ItemPrefab, &Cells());
    cell->SetParent(&Cells(), Keep::Local);
    RefreshItem(*cell, itemIdx);
    cell->SetActive(true);
    return cell;
}

// It first completes the last line.
bool KyScrollView::NewItemAtEnd() {
    const int32_t before = m_EndIndex;
    // With 3 to a line, 7 cells need 2 more to complete the line, and 6 cells get a new line of 3,
    // unless the rows run out.
    for (int count = m_ContentConstraintCount - Cells().ChildCount() % m_ContentConstraintCount; count > 0; --count)
        if (m_EndIndex < IndexLimit() && InstantiateNextItem(m_EndIndex)) ++m_EndIndex;
    return m_EndIndex != before;
}

bool KyScrollView::DeleteItemAtEnd() {
    if (m_StartIndex < m_ContentConstraintCount || Cells().ChildCount() == 0) return false;
    const int inLastLine = (Cells().ChildCount() - 1) % m_ContentConstraintCount + 1;
    PoolCellsFrom(Cells().ChildCount() - inLastLine);
    m_EndIndex -= inLastLine;
    return true;
}

bool KyScrollView::NewItemAtStart() {
    // The prefab is checked first because the loop lowers m_StartIndex even where no cell comes.
    if (m_StartIndex < m_ContentConstraintCount || !ItemPrefab) return false;
    // Counts down, each cell going to the front: from start 6 come rows 5, 4 and 3, which then
    // stand as 3, 4, 5.
    for (int count = 0; count < m_ContentConstraintCount; ++count)
        if (SceneObject* cell = InstantiateNextItem(--m_StartIndex)) cell->MakeFirstSibling();
    ShiftByLines(1);
    return true;
}

bool KyScrollView::DeleteItemAtStart() {
    if (m_EndIndex >= IndexLimit() - 1 || Cells().ChildCount() == 0) return false;
    for (int count = 0; count < m_ContentConstraintCount && Cells().ChildCount() > 0; ++count, ++m_StartIndex)
        m_ItemPool.Add(*Cells().Child(0));
    ShiftByLines(-1);
    return true;
}

void KyScrollView::MakeUpFor(const Vector2& way) {
    ShiftContent(way);
    // A centring move under way keeps its aim, because both its ends shift with the cells.
    m_From += way;
    m_To += way;
}

// ---- Moving by itself

void KyScrollView::OnCenter(SceneObject& ts, float speed) {
    if (!mContent) return;
    // A move to a row isn't interrupted. OnFrame centres on this cell once that move has ended.
    if (m_move == Move::ToIndex) {
        m_heldBackCell = ts;
        m_heldBackSpeed = speed;
        return;
    }
    mEnds = ScrollEnds::Unrestricted;
    m_move = Move::ToCenter;
    m_From = mContent->AnchoredPosition();
    m_To = CenteringPosition(ts);
    m_fCurTime = 0;
    m_CenterTs = ts;
    m_fMoveSpeed = speed;
}

void KyScrollView::OnCenterIndex(int32_t index, float speed) {
    if (SceneObject* cell = mContent ? Cells().Child(index) : nullptr) OnCenter(*cell, speed);
}

void KyScrollView::TopIndex(int32_t nIndex, float fMoveSpeed) {
    if (m_RealCount < 1 || nIndex > m_RealCount || m_EndIndex <= m_StartIndex) return;
    StopCentering();
    TheLayout().Update();
    // A looping list has the row many times, and moves to the nearest.
    const float rounds =
        IsItemLoop ? std::round(static_cast<float>(m_StartIndex - nIndex) / static_cast<float>(m_RealCount)) : 0;
    // In a looping list of 10 rows with m_StartIndex 50007, row 3 takes 5000 rounds and becomes
    // row 50003, a position of 0.50003. Without looping, row 30 of 120 gives 0.25.
    m_fMoveToIndexTo =
        (static_cast<float>(nIndex) + rounds * static_cast<float>(m_RealCount)) / static_cast<float>(m_TotalCount);
    m_fMoveToIndexFrom = NormalizedPosition(direction);
    m_fCurTime = 0;
    m_fMoveSpeed = fMoveSpeed;
    m_move = Move::ToIndex;
}

Vector2 KyScrollView::CenteringPosition(const SceneObject& cell) const {
    const Vector2 half = GetRectangle().Size() / 2;
    Vector2 position = mContent->AnchoredPosition();
    // With a view 400 high and a cell at y -250, the content goes to -200 + 250 = 50, which puts
    // the cell 200 below the top, in the middle.
    position[direction] = (direction == Vertical ? -half.y : half.x) - XY(cell.LocalPosition())[direction];
    return position;
}

void KyScrollView::CenterOnChild(float speed) {
    if (!mContent || Cells().ChildCount() == 0) return;
    const auto wayTo = [this](const auto& cell) {
        return Distance(CenteringPosition(*cell), mContent->AnchoredPosition());
    };
    OnCenter(**std::ranges::min_element(Cells().Children(), {}, wayTo), speed);
}

void KyScrollView::StopCentering() {
    if (!IsItemLoop) mEnds = ScrollEnds::Elastic;
    if (m_move == Move::ToCenter) m_move = Move::None;
    m_heldBackCell = nullptr;
}

void KyScrollView::OnFrame() {
    RecycledList::OnFrame();
    if (m_move == Move::None || !mContent) return;
    m_fCurTime = Clamp01(m_fCurTime + static_cast<float>(FrameTime::unscaledDeltaTime) * m_fMoveSpeed);
    const bool isDone = m_fCurTime == 1;
    if (m_move == Move::ToIndex) {
        // Cleared before OnCenter, which would otherwise hold the cell back again.
        if (isDone) m_move = Move::None;
        SetNormalizedPosition(direction, Lerp(m_fMoveToIndexFrom, m_fMoveToIndexTo, m_fCurTime));
        // The cell may have gone to the pool on the way.
        if (isDone && m_heldBackCell && m_heldBackCell->IsActive()) OnCenter(*m_heldBackCell, m_heldBackSpeed);
        return;
    }
    // A list with ends goes only as far as they let it, or it would spring back and centre again for ever.
    const ScrollEnds ends = std::exchange(mEnds, IsItemLoop ? mEnds : ScrollEnds::Clamped);
    const Vector2 move = Lerp(m_From, m_To, m_fCurTime) - mContent->AnchoredPosition();
    // The content's edge is the list's end only when the last row on that side is shown. Before
    // that, more cells may still come, so the move isn't shortened.
    const bool hasAllRows = Dot(move, ScrollWay()) > 0 ? m_EndIndex >= IndexLimit() : m_StartIndex == 0;
    const Vector2 back = hasAllRows ? WayBack(move) : Vector2{};
    mEnds = ends;
    MoveTo(mContent->AnchoredPosition() + move + back);
    if (!isDone) return;
    // Comes before the callback, so a new centring started there isn't stopped.
    StopCentering();
    if (m_CenterTs) TellOfCell(OnCenterItem, *m_CenterTs);
}

void KyScrollView::OnAfterFrame() {
    RecycledList::OnAfterFrame();
    if (!mContent || m_bNeedRequestMoreData || !(NormalizedPosition(direction) > 0.9f)) return;
    // Set before the callback, so that a RefreshCells called there can clear it for the next
    // request.
    m_bNeedRequestMoreData = true;
    if (const std::function<void()> callback = OnGetMoreData) callback();
}

bool KyScrollView::MayRunOn() {
    if (!RecycledList::MayRunOn()) return false;
    if (!IsCenterOnChild || Length(mVelocity) >= speedToCenterAt) return true;
    StopMovement();
    // Speed 4 centres in a quarter of a second.
    CenterOnChild(4);
    return false;
}

void KyScrollView::OnDragBegin(const PointerEvent& event) {
    if (event.button != PointerButton::Left || !IsActive()) return;
    StopCentering();
    RecycledList::OnDragBegin(event);
    m_bNeedRequestMoreData = false;
}

void KyScrollView::OnWheel(const PointerEvent& event) {
    StopCentering();
    RecycledList::OnWheel(event);
}

void KyScrollView::Declare(Settings& settings) {
    RecycledList::Declare(settings);
    settings.Add("IsGrid", IsGrid);
    settings.Add("padding", padding);
    settings.Add("ItemSize", ItemSize);
    settings.Add("Spacing", Spacing);
    // MakeContent divides by this extent, and lines without extent would never fill the view.
    settings.Expect(std::min(ItemSize.x + Spacing.x, ItemSize.y + Spacing.y) >= 1, "ItemSize",
                    "cells of at least 1 unit");
    settings.Add("IsCenterOnChild", IsCenterOnChild);
    settings.Add("IsItemLoop", IsItemLoop);
}

}  // namespace VoUI
