#pragma once

#include <deque>
#include <functional>
#include <optional>

#include "engine/ui/controls/scroll_control.h"
#include "ui/lists/chat_items.h"
#include "ui/lists/chat_positions.h"

namespace VoUI {

enum class ListItemArrangeType { TopToBottom = 0, BottomToTop = 1, LeftToRight = 2, RightToLeft = 3 };
enum class ItemCornerEnum { LeftBottom = 0, LeftTop = 1, RightTop = 2, RightBottom = 3 };
enum class SnapStatus { NoTargetSet = 0, TargetHasSet = 1, SnapMoving = 2, SnapMoveFinish = 3 };

// A list of items of several templates and any sizes, as for a chat. It stands beside a ScrollControl, which does the
// scrolling, and keeps only the items near the view. A script builds each: it takes one from NewListViewItem, fills it,
// and gives it its final size. When one item is added while the end is in view, the list moves on to it.
//
// Lengths count along the list, from its start, whatever its arrangement. While the script builds an item, a new count
// or a move that it asks for is done in the next frame.
//
// Settings: mArrangeType, a <Prefab> for each ItemPrefabConfData, mItemDefaultWithPaddingSize, mSupportScrollBar,
// mDistanceForNew0 and mDistanceForRecycle0 (before the view; those with 1 behind it), and for snapping
// mItemSnapEnable, mViewPortSnapPivot, mItemSnapPivot, mSmoothDumpRate, mSnapFinishThreshold, mSnapVecThreshold.
class KyChatScrollView final : public Component, public IDragHandler {
public:
    using GetItemWithIndexDelegate = std::function<KyChatViewItem*(int32_t nIndex)>;  // null ends the list there
    using SnapCallback = std::function<void(KyChatScrollView& list, KyChatViewItem& item)>;

    static constexpr int32_t countLimit = 10'000'000;

    // A negative count has no end, and ends mSupportScrollBar for good. One beyond countLimit throws.
    void InitListView(int32_t itemTotalCount, GetItemWithIndexDelegate onGetItemByIndex);
    void SetListItemCount(int32_t itemCount, bool resetPos);
    KyChatViewItem* NewListViewItem(const std::string& itemPrefabName);  // null for an unknown name
    void MovePanelToItemIndex(int32_t itemIndex, float offset);          // as far as the list's ends allow
    void ResetListView();
    int32_t ItemTotalCount() const { return mItemTotalCount; }
    bool IsDraging() const { return mIsDragging; }
    // Whether the content is as long as all items together, or only as those that are shown.
    bool SupportScrollBar() const { return mSupportScrollBar; }
    void SetSupportScrollBar(bool supports);  // stays false while the count is negative

    // ---- The items that are shown, in the order of their indexes.

    const std::deque<Handle<KyChatViewItem>>& ShownItems() const { return mItemList; }
    KyChatViewItem* GetShownItemByItemIndex(int32_t itemIndex) const;  // null if it isn't shown
    Vector3 GetItemCornerPosInViewPort(const KyChatViewItem& item, ItemCornerEnum corner) const;
    float ViewPortSize() const { return mScrollRect->Viewport().Size()[m_axis]; }

    void RefreshAllShownItem();
    void RefreshAllShownItemWithFirstIndex(int32_t firstItemIndex);
    void RefreshAllShownItemWithFirstIndexAndPos(int32_t firstItemIndex, const Vector3& pos);
    void RefreshItemByItemIndex(int32_t itemIndex);
    void OnItemSizeChanged(int32_t itemIndex);
    void OnItemPrefabChanged(const std::string& prefabName);
    // Drops and adds items once, by these distances beyond the view's start (0) and end (1) in place of the settings.
    void UpdateListView(float distanceForRecycle0, float distanceForRecycle1, float distanceForNew0,
                        float distanceForNew1);

    // ---- Snapping (chat_snapping.cpp): a slow list glides until the nearest item's pivot lies on the viewport's.

    void SetSnapTargetItemIndex(int32_t itemIndex) { mCurSnapData = {SnapStatus::TargetHasSet, itemIndex, true}; }
    void FinishSnapImmediately() { UpdateSnapMove(true); }
    void ClearSnapData() { mCurSnapData = {}; }
    void UpdateAllShownItemSnapData();
    int32_t CurSnapNearestItemIndex() const { return mCurSnapNearestItemIndex; }

    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    void Declare(Settings& settings) override;

    ListItemArrangeType mArrangeType = ListItemArrangeType::TopToBottom;  // counts until InitListView
    bool mItemSnapEnable = false;
    std::function<void()> mOnBeginDragAction;
    std::function<void()> mOnDraggingAction;
    std::function<void()> mOnEndDragAction;
    SnapCallback mOnSnapNearestChanged;
    SnapCallback mOnSnapItemFinished;

private:
    // How far beyond the view's start (0) and end (1) items are dropped and added.
    struct Distances {
        float recycle[2];
        float add[2];
    };
    struct SnapData {
        SnapStatus mSnapStatus = SnapStatus::NoTargetSet;
        int32_t mSnapTargetIndex = 0;
        bool mIsForceSnapTo = false;
        float mTargetSnapVal = 0;
        float mCurSnapVal = 0;
    };

    void OnFrame() override;
    void OnDisable() override { mIsDragging = false; }

    void Arrange();
    void InitItemPool();
    KyChatItemPool* PoolNamed(const std::string& name);
    bool IsPutOff(std::function<void()> call);
    bool HasContent() const { return mScrollRect && mScrollRect->mContent; }
    bool IsIntact() const;

    KyChatViewItem* AskFor(int32_t index);
    void RecordSize(const KyChatViewItem& item);
    bool ShowAlone(int32_t index, float position);
    bool ShowNext(int side);
    void Recycle(const Handle<KyChatViewItem>& item);
    void RecycleAll();
    void HideRecycled();

    void UpdateListView(const Distances& distances);
    bool UpdateStep(const Distances& distances);
    void Relayout();
    void AdjustPanelPos();

    float Scrolled() const { return -m_sign * mScrollRect->mContent->AnchoredPosition()[m_axis]; }
    void ScrollBy(float length) const;
    float ContentSize() const { return mScrollRect->mContent->Size()[m_axis]; }
    float SizeOf(const KyChatViewItem& item) const { return item.Object().GetRectangle()->Size()[m_axis]; }
    float PositionOf(const KyChatViewItem& item) const { return m_sign * XY(item.Object().LocalPosition())[m_axis]; }
    void Place(KyChatViewItem& item, float position) const;
    // From the view's start.
    float NearEdge(const KyChatViewItem& item) const { return PositionOf(item) - Scrolled(); }
    float FarEdge(const KyChatViewItem& item) const { return NearEdge(item) + SizeOf(item); }

    void UpdateSnapMove(bool immediate);
    void FindNearestItem();
    float WayToSnap(const KyChatViewItem& item) const;
    bool CanSnap() const;
    void UpdateCurSnapData();

    std::vector<ItemPrefabConfData> mItemPrefabDataList;
    float mItemDefaultWithPaddingSize = 20;
    Distances m_distances{{300, 300}, {200, 200}};
    bool mSupportScrollBar = true;
    Vector2 mViewPortSnapPivot;
    Vector2 mItemSnapPivot;
    float mSmoothDumpRate = 0.3f;
    float mSnapFinishThreshold = 0.1f;
    float mSnapVecThreshold = 145;

    Handle<ScrollControl> mScrollRect;  // set by InitListView
    Axis m_axis = Vertical;
    float m_sign = -1;  // of the way along the axis in which the indexes grow
    GetItemWithIndexDelegate mOnGetItemByIndex;
    std::vector<KyChatItemPool> mItemPoolList;
    KyChatItemPosMgr mItemPosMgr;
    std::deque<Handle<KyChatViewItem>> mItemList;
    int32_t mItemTotalCount = 0;
    std::optional<int32_t> m_refused[2];  // the indexes before and behind the list, for which the script gave nothing
    int32_t mLastItemIndex = 0;           // the highest that was measured
    float mLastItemPadding = 0;
    uint32_t mListUpdateCheckFrameCount = 0;
    bool mIsDragging = false;
    bool m_isAsking = false;
    Handle<KyChatViewItem> m_handedOut;  // the last that NewListViewItem gave
    std::vector<std::function<void()>> m_putOff;

    SnapData mCurSnapData;
    int32_t mCurSnapNearestItemIndex = -1;
    float mSmoothDumpVel = 0;
};

}  // namespace VoUI
