/*
 * Brings a shown item to rest at the viewport's snap point. UpdateSnapMove drives it: it finds the
 * nearest item, drops the snap while CanSnap refuses, lets UpdateCurSnapData choose or keep a
 * target, and then scrolls by one damped step. mCurSnapData carries the target, the status and the
 * way covered from one call to the next.
 */
#include "ui/lists/chat_list.h"

namespace VoUI {

// How far the content has to move along its axis. Pivots count from the bottom or the left.
float KyChatScrollView::WayToSnap(const KyChatViewItem& item) const {
    // With a viewport of 400, an item of 100 at NearEdge 120 and both pivots 0.5, the way is 200 -
    // 120 - 50 = 30, times m_sign.
    const auto fromStart = [this](const Vector2& pivot) { return m_sign > 0 ? pivot[m_axis] : 1 - pivot[m_axis]; };
    return m_sign *
           (fromStart(mViewPortSnapPivot) * ViewPortSize() - NearEdge(item) - fromStart(mItemSnapPivot) * SizeOf(item));
}

void KyChatScrollView::UpdateAllShownItemSnapData() {
    if (!mItemSnapEnable) return;
    for (const Handle<KyChatViewItem>& item : mItemList)
        item->DistanceWithViewPortSnapCenter = WayToSnap(*item);
}

void KyChatScrollView::FindNearestItem() {
    // The list must not be empty here, which UpdateSnapMove checks first.
    KyChatViewItem& nearest =
        **std::ranges::min_element(mItemList, {}, [this](const auto& item) { return std::abs(WayToSnap(*item)); });
    if (std::exchange(mCurSnapNearestItemIndex, nearest.ItemIndex) == nearest.ItemIndex) return;
    if (const auto tell = mOnSnapNearestChanged) tell(*this, nearest);
}

bool KyChatScrollView::CanSnap() const {
    constexpr float nearlyStill = 2, slightOvershoot = 3;
    const float speed = std::abs(mScrollRect->mVelocity[m_axis]), hidden = ContentSize() - ViewPortSize();
    const bool isWithinEnds = Scrolled() >= -slightOvershoot && Scrolled() <= hidden + slightOvershoot;
    return !mIsDragging && hidden > 0 && speed <= mSnapVecThreshold && (speed < nearlyStill || isWithinEnds);
}

void KyChatScrollView::UpdateCurSnapData() {
    using enum SnapStatus;
    SnapData& snap = mCurSnapData;
    const bool isNearest = snap.mSnapTargetIndex == mCurSnapNearestItemIndex;
    if (snap.mSnapStatus == SnapMoveFinish && isNearest) return;
    if (snap.mSnapStatus == SnapMoving && (isNearest || snap.mIsForceSnapTo)) return;
    // A target already set is kept. A finished or unforced move whose target is no longer the
    // nearest starts over with the nearest item.
    if (snap.mSnapStatus != TargetHasSet) snap = {TargetHasSet, mCurSnapNearestItemIndex};
    const KyChatViewItem* target = GetShownItemByItemIndex(snap.mSnapTargetIndex);
    if (!target) return ClearSnapData();
    UpdateAllShownItemSnapData();
    snap.mTargetSnapVal = target->DistanceWithViewPortSnapCenter;
    snap.mSnapStatus = SnapMoving;
}

void KyChatScrollView::UpdateSnapMove(bool immediate) {
    if (!mItemSnapEnable || mItemList.empty()) return;
    FindNearestItem();
    if (!CanSnap()) return ClearSnapData();
    UpdateCurSnapData();
    SnapData& snap = mCurSnapData;
    if (snap.mSnapStatus != SnapStatus::SnapMoving) return;
    mScrollRect->StopMovement();

    const float before = snap.mCurSnapVal;
    snap.mCurSnapVal = SmoothDamp(before, snap.mTargetSnapVal, mSmoothDumpVel, mSmoothDumpRate, FrameTime::deltaTime);
    const bool arrives = immediate || std::abs(snap.mTargetSnapVal - snap.mCurSnapVal) < mSnapFinishThreshold;
    // mCurSnapVal is the way covered so far, so only its growth is scrolled: going from 12 to 18
    // of 30 moves 6, and arriving from 12 moves the remaining 18.
    const float move = (arrives ? snap.mTargetSnapVal : snap.mCurSnapVal) - before;
    ScrollBy(Clamp(Scrolled() - m_sign * move, 0.f, ContentSize() - ViewPortSize()) - Scrolled());
    if (!arrives) return;
    // Set before the callback, so that a snap started there isn't overwritten.
    snap.mSnapStatus = SnapStatus::SnapMoveFinish;
    KyChatViewItem* nearest = GetShownItemByItemIndex(mCurSnapNearestItemIndex);
    if (const auto tell = mOnSnapItemFinished; tell && nearest) tell(*this, *nearest);
}

}  // namespace VoUI
