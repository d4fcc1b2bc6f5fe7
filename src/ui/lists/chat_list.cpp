/*
 * Keeps a run of consecutive items around the view of a ScrollControl and lays them end to end.
 * InitListView must come first: it fixes the axis, makes the pools and listens to the scrolling.
 * After that, frames and scroll moves run UpdateListView, which repeats UpdateStep until nothing
 * is left to drop or add. New items come from the script through AskFor, and Relayout then places
 * them and sizes the content. While the script builds an item, a new count or a move waits in
 * m_putOff for the next OnFrame, because mItemList must not change under the caller.
 */
#include "ui/lists/chat_list.h"

#include "base/guarded_call.h"
#include "engine/assets/settings.h"

namespace VoUI {

namespace {

// Indexes into m_distances and m_refused.
constexpr int startSide = 0, endSide = 1;

// Moves the pivot on one axis, and leaves the rectangle where it is.
void MovePivot(Rectangle& rectangle, Axis axis, float share) {
    Vector2 pivot = rectangle.Pivot(), position = rectangle.AnchoredPosition();
    // The position follows the pivot by its share of the size: with a height of 200, going from
    // 0.5 to 1 adds 0.5 * 200 = 100.
    position[axis] += (share - std::exchange(pivot[axis], share)) * rectangle.SizeDelta()[axis];
    rectangle.SetPivot(pivot);
    rectangle.SetAnchoredPosition(position);
}

void AnchorAt(Rectangle& rectangle, Axis axis, float share) {
    Vector2 min = rectangle.AnchorMin(), max = rectangle.AnchorMax();
    min[axis] = max[axis] = share;
    rectangle.SetAnchors(min, max);
    MovePivot(rectangle, axis, share);
}

}  // namespace

void KyChatScrollView::Declare(Settings& settings) {
    settings.Add("mArrangeType", mArrangeType);
    settings.AddList("Prefab", mItemPrefabDataList);
    settings.Add("mItemDefaultWithPaddingSize", mItemDefaultWithPaddingSize, Within{0, 100'000});
    settings.Add("mDistanceForRecycle0", m_distances.recycle[startSide]);
    settings.Add("mDistanceForNew0", m_distances.add[startSide]);
    settings.Add("mDistanceForRecycle1", m_distances.recycle[endSide]);
    settings.Add("mDistanceForNew1", m_distances.add[endSide]);
    settings.Add("mSupportScrollBar", mSupportScrollBar);
    settings.Add("mItemSnapEnable", mItemSnapEnable);
    settings.Add("mViewPortSnapPivot", mViewPortSnapPivot);
    settings.Add("mItemSnapPivot", mItemSnapPivot);
    settings.Add("mSmoothDumpRate", mSmoothDumpRate);
    settings.Add("mSnapFinishThreshold", mSnapFinishThreshold);
    settings.Add("mSnapVecThreshold", mSnapVecThreshold);
}

// ---- Setting it up

void KyChatScrollView::InitListView(int32_t itemTotalCount, GetItemWithIndexDelegate onGetItemByIndex) {
    if (mScrollRect) return TRACE::LogError("KyChatScrollView.InitListView method can be called only once.");
    ScrollControl* scroll = Object().Get<ScrollControl>();
    if (!scroll || !scroll->mContent)
        return TRACE::LogError("KyChatScrollView failed to initialise: it found no ScrollControl with a content");
    // With recycle at 100 and add at 200, an item that begins 150 beyond the view would be
    // dropped, and then wanted again because the one before it ends within 200. That would repeat
    // in each pass.
    for (const int side : {startSide, endSide})
        if (m_distances.recycle[side] <= m_distances.add[side])
            TRACE::LogError("mDistanceForRecycle{0} should be bigger than mDistanceForNew{0}", side);
    for (const Axis axis : {Horizontal, Vertical})
        if (scroll->Bar(axis) && scroll->VisibilityOfBar(axis) == BarVisibility::AutoHideAndExpandViewport)
            TRACE::LogError("KyChatScrollView can't use AutoHideAndExpandViewport for its {0} scroll bar",
                            EnumName(axis));
    // Set after the check for a ScrollControl, so a call that failed there can be repeated.
    mScrollRect = scroll;
    // In one frame of a slow phone, a fling can pass all items that wait beyond the view.
    scroll->mOnMoved.Add(*this, [this](const Vector2&) {
        if (!HasContent()) return;
        UpdateListView(m_distances);
        HideRecycled();
    });
    mItemPosMgr = KyChatItemPosMgr(mItemDefaultWithPaddingSize);
    // Arrange goes before InitItemPool, which anchors the templates by m_axis and m_sign. The
    // callback must be in place before SetListItemCount, which asks for the first items.
    Arrange();
    InitItemPool();
    mOnGetItemByIndex = std::move(onGetItemByIndex);
    ResetListView();
    SetListItemCount(itemTotalCount, true);
}

// Puts the origins of the viewport and the content at the list's start.
void KyChatScrollView::Arrange() {
    using enum ListItemArrangeType;
    m_axis = mArrangeType <= BottomToTop ? Vertical : Horizontal;
    // Local coordinates grow upwards and to the right, so these two arrangements run against them.
    // From top to bottom, an item 300 from the start stands at y = -300.
    m_sign = mArrangeType == TopToBottom || mArrangeType == RightToLeft ? -1 : 1;
    for (const Axis axis : {Horizontal, Vertical})
        mScrollRect->mScrolls[axis] = axis == m_axis;
    MovePivot(mScrollRect->Viewport(), m_axis, m_sign < 0 ? 1 : 0);
    AnchorAt(*mScrollRect->mContent, m_axis, m_sign < 0 ? 1 : 0);
}

void KyChatScrollView::InitItemPool() {
    for (const ItemPrefabConfData& data : mItemPrefabDataList) {
        SceneObject* prefab = data.mItemPrefab.Get();
        if (!prefab) {
            TRACE::LogError("A item prefab is null ");
        } else if (PoolNamed(prefab->Name())) {
            TRACE::LogError("A item prefab with name {0} has existed!", prefab->Name());
        } else if (!prefab->GetRectangle()) {
            TRACE::LogError("Rectangle component is not found in the prefab {0}", prefab->Name());
        } else {
            // The template is changed before its pool is made, since the pool's constructor
            // already copies it. With the pivot at the list's start, an item's position is also
            // its near edge.
            AnchorAt(*prefab->GetRectangle(), m_axis, m_sign < 0 ? 1 : 0);
            prefab->GetOrAdd<KyChatViewItem>();
            mItemPoolList.emplace_back(data, mScrollRect->mContent->Object());
        }
    }
}

KyChatItemPool* KyChatScrollView::PoolNamed(const std::string& name) {
    const auto found = std::ranges::find(mItemPoolList, name, &KyChatItemPool::Name);
    return found == mItemPoolList.end() ? nullptr : &*found;
}

void KyChatScrollView::ResetListView() {
    ScrollBy(-Scrolled());
}

bool KyChatScrollView::IsPutOff(std::function<void()> call) {
    // The call is kept whole and runs from OnFrame, in the order of asking. The caller must return
    // at once when this gives true.
    if (m_isAsking) m_putOff.push_back(std::move(call));
    return m_isAsking;
}

// ---- The count and the place

void KyChatScrollView::SetListItemCount(int32_t itemCount, bool resetPos) {
    if (!mScrollRect) throw std::logic_error("InitListView must come first");
    if (itemCount > countLimit) throw std::out_of_range(Format("a list has at most {0} items", countLimit));
    // An unchanged count does nothing, even with resetPos.
    if (IsPutOff([=, this] { SetListItemCount(itemCount, resetPos); }) || itemCount == mItemTotalCount) return;
    if (!IsIntact()) RecycleAll();
    ClearSnapData();
    mItemTotalCount = itemCount;
    mSupportScrollBar &= itemCount >= 0;
    mItemPosMgr.SetItemMaxCount(mSupportScrollBar ? itemCount : 0);
    // An index that was refused under the old count, such as the one just behind the end, may
    // exist now.
    m_refused[startSide] = m_refused[endSide] = std::nullopt;
    if (itemCount == 0) {
        RecycleAll();
        return Relayout();
    }
    if (resetPos || mItemList.empty()) return MovePanelToItemIndex(0, 0);

    constexpr float nearlyAtEnd = 10;
    const KyChatViewItem& last = *mItemList.back();
    // An item that is longer than the view counts as seen to its end once it fills the view.
    const float end = std::min(FarEdge(last), NearEdge(last) + ViewPortSize());
    // With a view of 500, ten items and the last ending at 505, a count of 11 gives 9 + 2 == 11
    // and 505 <= 510, so the list moves on to item 10. Two items added at once don't move it.
    const bool followsEnd = last.ItemIndex + 2 == itemCount && end <= ViewPortSize() + nearlyAtEnd;
    // The second case is a list that has shrunk below what is shown: it goes to its new last item.
    if (followsEnd || (itemCount > 0 && last.ItemIndex >= itemCount)) return MovePanelToItemIndex(itemCount - 1, 0);
    Relayout();
}

void KyChatScrollView::SetSupportScrollBar(bool supports) {
    if (IsPutOff([=, this] { SetSupportScrollBar(supports); })) return;
    mSupportScrollBar = supports && mItemTotalCount >= 0;
    if (!HasContent() || !IsIntact()) return;
    mItemPosMgr.SetItemMaxCount(mSupportScrollBar ? mItemTotalCount : 0);
    // RecordSize stores nothing while the flag is off, so the sizes of the shown items are entered
    // now.
    for (const Handle<KyChatViewItem>& item : mItemList)
        RecordSize(*item);
    Relayout();
}

void KyChatScrollView::MovePanelToItemIndex(int32_t itemIndex, float offset) {
    if (IsPutOff([=, this] { MovePanelToItemIndex(itemIndex, offset); })) return;
    // The glide and the snapping end even if the index turns out to be invalid.
    mScrollRect->StopMovement();
    ClearSnapData();
    if (itemIndex < 0 || mItemTotalCount == 0) return;
    const float view = ViewPortSize();
    // The item is put offset beyond the present start of the view. Relayout then takes it to its
    // true position and scrolls by the same length, so it keeps that place on the screen.
    if (ShowAlone(mItemTotalCount > 0 ? std::min(itemIndex, mItemTotalCount - 1) : itemIndex,
                  std::max(Scrolled(), 0.f) + Clamp(offset, 0.f, view))) {
        // A whole view of items on either side lets AdjustPanelPos see whether a gap is really an
        // end of the list, and leaves items to fill it.
        UpdateListView({{view + 100, view + 100}, {view, view}});
        AdjustPanelPos();
    }
    HideRecycled();
}

// Leaves no gap at the start, nor at the end of a list that is longer than the view.
void KyChatScrollView::AdjustPanelPos() {
    if (mItemList.empty() || !IsIntact()) return;
    // With a view of 500 and the last item ending at 420, endGap is 80. Scrolling back by 80
    // brings that end to 500.
    const float startGap = NearEdge(*mItemList.front()), endGap = ViewPortSize() - FarEdge(*mItemList.back());
    if (ViewPortSize() >= ContentSize() || startGap > 0)
        ScrollBy(startGap);
    else if (endGap > 0)
        ScrollBy(-endGap);
}

void KyChatScrollView::ScrollBy(float length) const {
    Vector2 way;
    // Scrolled() is -m_sign times the content's position, so this sign makes a positive length
    // increase it.
    way[m_axis] = -m_sign * length;
    mScrollRect->ShiftContent(way);
}

void KyChatScrollView::Place(KyChatViewItem& item, float position) const {
    // The offset goes on both axes and is then overwritten along the list, which leaves it on the
    // cross axis.
    Vector2 place{item.StartPosOffset, item.StartPosOffset};
    place[m_axis] = m_sign * position;
    item.Object().SetLocalPosition(XYZ(place));
}

// Puts the items where the sizes before them say, and moves the content so that the first stays in its place on the
// screen. Then it sizes the content.
void KyChatScrollView::Relayout() {
    const bool hasStart = mSupportScrollBar && !mItemList.empty();
    // Without mSupportScrollBar the first shown item always lies at 0. The sum is a double,
    // because a float would lose fractions of a unit in a very long list.
    double position = hasStart ? mItemPosMgr.GetItemPos(mItemList.front()->ItemIndex) : 0;
    // If the first item goes from 100 to 0, the content scrolls by -100 and nothing jumps. This
    // must come before the loop, which overwrites the old position.
    if (!mItemList.empty()) ScrollBy(static_cast<float>(position) - PositionOf(*mItemList.front()));
    for (const Handle<KyChatViewItem>& item : mItemList) {
        Place(*item, static_cast<float>(position));
        position += SizeOf(*item) + item->Padding;
    }
    // A padding follows each item, so the one behind the last is taken off again.
    const double size = mSupportScrollBar ? mItemPosMgr.TotalSize() - mLastItemPadding
                                          : position - (mItemList.empty() ? 0 : mItemList.back()->Padding);
    mScrollRect->mContent->SetSize(m_axis, static_cast<float>(std::max(size, 0.0)));
}

// ---- Items come and go

KyChatViewItem* KyChatScrollView::NewListViewItem(const std::string& itemPrefabName) {
    KyChatItemPool* pool = PoolNamed(itemPrefabName);
    if (!pool) return nullptr;
    KyChatViewItem& item = pool->GetItem();
    item.Object().SetParent(&mScrollRect->mContent->Object(), Keep::Local);
    item.Object().SetLocalScale({1, 1, 1});
    item.Object().SetLocalRotation({});
    item.Object().SetLocalPosition({});
    // Marks the item as fresh; AskFor takes no other.
    item.ItemIndex = -1;
    item.ParentListView = this;
    m_handedOut = item;
    return &item;
}

// False if a script has destroyed the list, its content or an item that is shown.
bool KyChatScrollView::IsIntact() const {
    return HasContent() && std::ranges::count(mItemList, nullptr) == 0;
}

KyChatViewItem* KyChatScrollView::AskFor(int32_t index) {
    // An index outside the count is refused without calling the script. A negative count has no
    // upper end.
    if (index < 0 || (mItemTotalCount >= 0 && index >= mItemTotalCount) || !mOnGetItemByIndex) return nullptr;
    Handle<KyChatViewItem> item;
    m_handedOut = nullptr;
    m_isAsking = true;
    GuardedCall("KyChatScrollView", "GetItemByIndex", [&] { item = mOnGetItemByIndex(index); });
    m_isAsking = false;
    // A script that fails after it has taken an item would otherwise leave one more in view with each try.
    if (!item) Recycle(m_handedOut);
    // Only an item that has just come from NewListViewItem will do.
    if (!item || !HasContent() || item->ParentListView != this || item->ItemIndex != -1) return nullptr;
    item->ItemIndex = index;
    item->ItemCreatedCheckFrameCount = mListUpdateCheckFrameCount;
    // The size is read here, so the script must have given the item its final size before it
    // returns.
    RecordSize(*item);
    return item.Get();
}

void KyChatScrollView::RecordSize(const KyChatViewItem& item) {
    if (!mSupportScrollBar) return;
    mItemPosMgr.SetItemSize(item.ItemIndex, SizeOf(item) + item.Padding);
    // Keeps the padding of the highest index measured, which Relayout leaves off the content's
    // end.
    if (item.ItemIndex < mLastItemIndex) return;
    mLastItemIndex = item.ItemIndex;
    mLastItemPadding = item.Padding;
}

bool KyChatScrollView::ShowAlone(int32_t index, float position) {
    // Goes first, so that the script can get the same items back while they are still active.
    RecycleAll();
    KyChatViewItem* item = AskFor(index);
    if (!item) return false;
    mItemList.emplace_back(item);
    Place(*item, position);
    Relayout();
    return true;
}

bool KyChatScrollView::ShowNext(int side) {
    const int32_t index = side == endSide ? mItemList.back()->ItemIndex + 1 : mItemList.front()->ItemIndex - 1;
    // Keeps the script from being asked in every frame for an item it has already refused.
    // SetListItemCount clears this when the count changes.
    if (m_refused[side] == index) return false;
    KyChatViewItem* item = AskFor(index);
    // Checked before mItemList is used again, since the script may have destroyed a shown item or
    // the content.
    if (!IsIntact()) {
        Recycle(item);
        return false;
    }
    if (!item) {
        m_refused[side] = index;
        return false;
    }
    // Relayout takes its bearings from the first item, so a new one needs its place beforehand.
    // With the old first at 300, a size of 80 and a padding of 20, it goes to 200, and the old
    // first stays put on the screen. At the end Relayout alone is enough.
    if (side == startSide) Place(*item, PositionOf(*mItemList.front()) - SizeOf(*item) - item->Padding);
    mItemList.emplace(side == startSide ? mItemList.begin() : mItemList.end(), item);
    Relayout();
    return true;
}

void KyChatScrollView::Recycle(const Handle<KyChatViewItem>& item) {
    if (KyChatItemPool* pool = item ? PoolNamed(item->ItemPrefabName) : nullptr) pool->RecycleItem(*item);
}

void KyChatScrollView::RecycleAll() {
    // The list is emptied before its items go back. Recycle passes over those that were destroyed.
    for (const Handle<KyChatViewItem>& item : std::exchange(mItemList, {}))
        Recycle(item);
}

void KyChatScrollView::HideRecycled() {
    for (KyChatItemPool& pool : mItemPoolList)
        pool.ClearTmpRecycledItem();
}

void KyChatScrollView::OnFrame() {
    if (!HasContent()) return;
    // The list begins anew if a script has destroyed an item.
    if (!IsIntact()) RecycleAll();
    // The queue is taken out first, so a call that is put off meanwhile waits for the next frame.
    // Each call may run the script, hence the check before the next.
    for (const std::function<void()>& call : std::exchange(m_putOff, {}))
        if (HasContent()) call();
    // Snapping moves the content, so it comes before the items are fitted to the view.
    if (IsIntact()) UpdateSnapMove(false);
    UpdateListView(m_distances);
    HideRecycled();
}

void KyChatScrollView::UpdateListView(float distanceForRecycle0, float distanceForRecycle1, float distanceForNew0,
                                      float distanceForNew1) {
    // UpdateStep would change mItemList while AskFor waits for the script.
    if (m_isAsking || !HasContent()) return;
    UpdateListView({{distanceForRecycle0, distanceForRecycle1}, {distanceForNew0, distanceForNew1}});
}

void KyChatScrollView::UpdateListView(const Distances& distances) {
    constexpr int stepLimit = 9999;
    // The new number marks the items made in this pass. UpdateStep doesn't drop these, so dropping
    // and adding can't chase each other without end.
    ++mListUpdateCheckFrameCount;
    for (int step = 1; step < stepLimit; ++step)
        if (!UpdateStep(distances)) return;
    TRACE::LogError("UpdateListView {0} while loop {1} times! something is wrong!",
                    m_axis == Vertical ? "Vertical" : " Horizontal", stepLimit);
}

// Drops or adds one item, and tells whether it did.
bool KyChatScrollView::UpdateStep(const Distances& distances) {
    if (mItemTotalCount == 0 || !IsIntact()) return false;
    if (mItemList.empty()) {
        const float scrolled = std::max(Scrolled(), 0.f);
        if (!mSupportScrollBar) return ShowAlone(0, scrolled);
        // After a long jump the old items are dropped one by one until none is left. The list then
        // goes on here with the item at the scrolled position, without building those in between.
        const auto [index, position] =
            mItemPosMgr.GetItemIndexAndPosAtGivenPos(std::min<double>(scrolled, mItemPosMgr.TotalSize()));
        return ShowAlone(index, static_cast<float>(position));
    }

    const KyChatViewItem &first = *mItemList.front(), &last = *mItemList.back();
    const auto mayGo = [this](const KyChatViewItem& item) {
        return !mIsDragging && item.ItemCreatedCheckFrameCount != mListUpdateCheckFrameCount;
    };
    // Measured from the edge nearest to the view, so an item that is longer than the view stays
    // while it covers it. With a limit of 300, a first item that ended 310 before the view goes.
    const bool dropsFirst = mayGo(first) && -FarEdge(first) > distances.recycle[startSide];
    if (dropsFirst || (mayGo(last) && NearEdge(last) - ViewPortSize() > distances.recycle[endSide])) {
        const auto dropped = dropsFirst ? mItemList.begin() : mItemList.end() - 1;
        Recycle(*dropped);
        mItemList.erase(dropped);
        // Positions count from the first shown item here, so they shift with each drop. With
        // mSupportScrollBar they come from mItemPosMgr and still hold.
        if (!mSupportScrollBar) Relayout();
        return true;
    }
    // IsIntact comes between the two because the failed ShowNext may have run a script that
    // destroyed the first item.
    return (FarEdge(last) - ViewPortSize() < distances.add[endSide] && ShowNext(endSide)) ||
           (IsIntact() && -NearEdge(first) < distances.add[startSide] && ShowNext(startSide));
}

// ---- The items that are shown

KyChatViewItem* KyChatScrollView::GetShownItemByItemIndex(int32_t itemIndex) const {
    if (mItemList.empty() || itemIndex < mItemList.front()->ItemIndex || itemIndex > mItemList.back()->ItemIndex)
        return nullptr;
    // The shown indexes have no gaps: if the first is 12, item 15 is at place 3.
    return mItemList[itemIndex - mItemList.front()->ItemIndex].Get();
}

Vector3 KyChatScrollView::GetItemCornerPosInViewPort(const KyChatViewItem& item, ItemCornerEnum corner) const {
    return mScrollRect->Viewport().Object().ToLocal(
        item.Object().GetRectangle()->WorldCorners().at(static_cast<size_t>(corner)));
}

void KyChatScrollView::RefreshAllShownItem() {
    if (!mItemList.empty()) RefreshAllShownItemWithFirstIndex(mItemList.front()->ItemIndex);
}

void KyChatScrollView::RefreshAllShownItemWithFirstIndex(int32_t firstItemIndex) {
    if (mItemList.empty()) return;
    const size_t count = mItemList.size();
    // The script is asked again for an index it refused before, as its data may have changed.
    m_refused[endSide].reset();
    // The old first item's position is read before ShowAlone recycles it. The rebuilding stops at
    // the former number of items, or earlier if the script gives none.
    for (bool goesOn = ShowAlone(firstItemIndex, PositionOf(*mItemList.front())); goesOn && mItemList.size() < count;)
        goesOn = ShowNext(endSide);
    HideRecycled();
}

void KyChatScrollView::RefreshAllShownItemWithFirstIndexAndPos(int32_t firstItemIndex, const Vector3& pos) {
    // Takes a local position, of which only the part along the list counts.
    if (ShowAlone(firstItemIndex, m_sign * XY(pos)[m_axis])) UpdateListView(m_distances);
    HideRecycled();
}

void KyChatScrollView::RefreshItemByItemIndex(int32_t itemIndex) {
    const KyChatViewItem* old = GetShownItemByItemIndex(itemIndex);
    if (!old) return;
    const int32_t firstIndex = mItemList.front()->ItemIndex;
    // Read before the item is recycled, since the script may get the same one back with its
    // position reset to zero.
    const float position = PositionOf(*old), firstPosition = PositionOf(*mItemList.front());
    Handle<KyChatViewItem>& place = mItemList[itemIndex - firstIndex];
    Recycle(std::exchange(place, nullptr));
    // The slot stays null while the script works. The reference holds because moves and new counts
    // are put off until later.
    place = AskFor(itemIndex);
    if (!place)
        return RefreshAllShownItemWithFirstIndexAndPos(firstIndex,
                                                       XYZ({m_sign * firstPosition, m_sign * firstPosition}));
    // Needed if this is the first item, from whose position Relayout starts.
    Place(*place, position);
    Relayout();
    HideRecycled();
}

void KyChatScrollView::OnItemSizeChanged(int32_t itemIndex) {
    const KyChatViewItem* item = GetShownItemByItemIndex(itemIndex);
    if (!item) return;
    // Comes before Relayout, which takes the start and the total length from the recorded sizes.
    // The first shown item keeps its place, and those after the changed one move.
    RecordSize(*item);
    Relayout();
}

void KyChatScrollView::OnItemPrefabChanged(const std::string& prefabName) {
    KyChatItemPool* pool = PoolNamed(prefabName);
    if (!pool) return;
    if (mItemList.empty()) return pool->Rebuild();
    const int32_t firstIndex = mItemList.front()->ItemIndex;
    const Vector3 firstPlace = mItemList.front()->Object().LocalPosition();
    // Puts the shown items among the free ones, so that Rebuild replaces them too. That is why the
    // first item's index and place are read above.
    RecycleAll();
    pool->Rebuild();
    RefreshAllShownItemWithFirstIndexAndPos(firstIndex, firstPlace);
}

// ---- Drags, which the ScrollControl gets too

void KyChatScrollView::OnDragBegin(const PointerEvent& event) {
    if (event.button != PointerButton::Left) return;
    // While this is set, UpdateStep adds items but drops none.
    mIsDragging = true;
    ClearSnapData();
    // A copy is called, so the script may replace or clear the callback from inside it.
    if (const auto tell = mOnBeginDragAction) tell();
}

void KyChatScrollView::OnDrag(const PointerEvent& event) {
    if (const auto tell = mOnDraggingAction; tell && event.button == PointerButton::Left) tell();
}

void KyChatScrollView::OnDragEnd(const PointerEvent& event) {
    if (event.button != PointerButton::Left) return;
    mIsDragging = false;
    if (const auto tell = mOnEndDragAction) tell();
}

}  // namespace VoUI
