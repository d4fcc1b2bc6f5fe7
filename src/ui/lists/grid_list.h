#pragma once

#include <optional>

#include "ui/lists/recycled_list.h"

namespace VoUI {

// A recycled list of cells of one size, in a line or, with IsGrid, in as many lines as fit across it. Each cell is
// named by the number of the row that it shows. It can come to rest with a cell in its centre, and repeat its rows
// endlessly. What a script asks of it from inside OnRefreshItem is done in the next frame.
//
// Settings: those of RecycledList, and IsGrid, padding, ItemSize, Spacing, IsCenterOnChild, IsItemLoop.
class KyScrollView final : public RecycledList {
public:
    // Shows dataCount rows; with bReset from the first. A negative count has no end.
    void RefreshCells(int32_t dataCount, bool bReset);
    void ClearCells();
    void OnRefreshTotal(int32_t total);  // fills the cells again for another count, and without moving

    // These move in 1 / speed seconds. OnCenterIndex counts the cells that are shown, and not the rows.
    void OnCenter(SceneObject& ts, float speed);
    void OnCenterIndex(int32_t index, float speed);
    void TopIndex(int32_t nIndex, float fMoveSpeed);

    void OnDragBegin(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;
    void Declare(Settings& settings) override;

    bool IsGrid = false;
    Vector4 padding;
    Vector2 ItemSize{100, 100};
    Vector2 Spacing;
    OnRefreshItemDelegate OnCenterItem;
    std::function<void()> OnGetMoreData;  // once for each refresh or drag, when the last tenth is reached
    bool IsCenterOnChild = false;
    bool IsItemLoop = false;

private:
    enum class Move { None, ToCenter, ToIndex };

    void OnFrame() override;
    void OnAfterFrame() override;
    bool MayRunOn() override;
    bool UpdateItems(const Rect& view, const Rect& content) override;

    void MakeContent();
    void SetTotalCount(int32_t count);
    void StopCentering();
    SceneObject* InstantiateNextItem(int32_t itemIdx);
    float LineExtent() const { return ItemSize[direction] + Spacing[direction]; }
    bool NewItemAtEnd();
    bool NewItemAtStart();
    bool DeleteItemAtEnd();
    bool DeleteItemAtStart();
    void ShiftByLines(float lines) { MakeUpFor(ScrollWay() * (LineExtent() * lines)); }
    void MakeUpFor(const Vector2& way) override;
    Vector2 CenteringPosition(const SceneObject& cell) const;
    void CenterOnChild(float speed);

    bool m_bNeedRequestMoreData = false;  // OnGetMoreData has been called

    Move m_move = Move::None;
    float m_fCurTime = 0;  // from 0 to 1
    float m_fMoveSpeed = 1;
    Vector2 m_From;
    Vector2 m_To;
    Handle<SceneObject> m_CenterTs;
    float m_fMoveToIndexFrom = 0;
    float m_fMoveToIndexTo = 0;
    Handle<SceneObject> m_heldBackCell;  // to centre on when the move to a row has ended
    float m_heldBackSpeed = 1;
};

}  // namespace VoUI
