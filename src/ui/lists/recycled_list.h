#pragma once

#include <deque>
#include <functional>

#include "engine/scene/object.h"
#include "engine/ui/controls/scroll_control.h"

namespace VoUI {

using namespace VoEngine;

using EDirection = Axis;
using OnRefreshItemDelegate = std::function<void(SceneObject& cell, int32_t index)>;

// Calls it, if it is set, with the cell and the row that the cell is named for.
void TellOfCell(OnRefreshItemDelegate callback, SceneObject& cell);

// The cells that a list doesn't show, the oldest first.
struct ItemPool {
    SceneObject* Get();  // null if there is none
    void Add(SceneObject& obj);

    std::deque<Handle<SceneObject>> m_objList;
    Handle<SceneObject> m_ts;  // their parent
};

// The base of lists that show any number of rows with only as many cells as cover the view. It scrolls along
// `direction`, and asks the list to add or drop cells whenever it measures. Positions and scroll bars go by the rows,
// and not by the cells that exist: 0 is the first row, at the left or at the top, so a template says that its vertical
// ScrollBar is `reversed`.
//
// Settings: those of ScrollControl, and ItemPrefab (an inactive object to copy), direction, speedPower.
class RecycledList : public ScrollControl {
public:
    bool IsActive() const { return IsRunning() && mContent; }
    void OnRefresh();                    // fills the cells again
    void Rebuild() { OnAfterLayout(); }  // measures now, as it does after a layout

    float NormalizedPosition(Axis axis) override;
    void SetNormalizedPosition(Axis axis, float value) override;
    void OnWheel(const PointerEvent& event) override;
    void Declare(Settings& settings) override;

    Handle<SceneObject> ItemPrefab;
    EDirection direction = Horizontal;
    float speedPower = 1;                 // multiplies the speed of a fling
    OnRefreshItemDelegate OnRefreshItem;  // fills a cell

protected:
    void OnWake() override;
    void OnFrame() override;
    void Measure() override;
    float FlingFactor() const override { return speedPower; }
    std::pair<float, float> PartThatExists() const override;
    bool MayRunOn() override { return mVelocity != Vector2{}; }

    // Adds or drops at most a line of cells on each side, and tells whether it did. Both are in the viewport's space.
    virtual bool UpdateItems(const Rect& view, const Rect& content) = 0;
    // After a quick drag past the end, or a refresh in the middle of one, the last rows alone may not cover the view.
    bool NeedsEarlierRows(const Rect& view, const Rect& content) const {
        return m_EndIndex >= IndexLimit() && content.size[direction] < view.size[direction];
    }

    // While a script fills a cell, what it asks of the list is kept for the next frame. True if this call is.
    bool IsPutOff(std::function<void()> call);
    void PullStartBack();
    void RefreshShownCells();
    void PoolCellsFrom(int first);
    void RefreshItem(SceneObject& ts, int32_t index) const;
    SceneObject& Cells() const { return mContent->Object(); }
    void MoveByHand(const Vector2& way);
    int32_t IndexLimit() const { return m_RealCount < 0 ? INT32_MAX : m_TotalCount; }
    // Moves the content after cells have come or gone at its start, so that the others stay where they are.
    virtual void MakeUpFor(const Vector2& way) { ShiftContent(way); }
    // The way that the content goes when later rows come into view.
    Vector2 ScrollWay() const { return direction == Vertical ? Vector2{0, 1} : Vector2{-1, 0}; }

    std::vector<std::function<void()>> m_putOff;
    ItemPool m_ItemPool;
    int32_t m_TotalCount = 0;  // the limit of the indexes
    int32_t m_RealCount = 0;   // the rows that the scripts have
    int32_t m_StartIndex = 0;
    int32_t m_EndIndex = 0;
    int32_t m_ContentConstraintCount = 1;  // the cells of a line
    bool m_isChangingCells = false;        // a script's callback may be running
    bool m_isMovedByHand = false;          // by a scroll bar, the wheel or a script

private:
    bool ChangeCells();
    bool SkipRows(const Rect& view, const Rect& content);
    // How far the view's start lies behind the first row, and how far it can lie, if all rows were like those shown.
    std::optional<std::pair<float, float>> PassedAndHidden(Axis axis);
};

}  // namespace VoUI
