/*
 * Finds where the items of a long list begin, and which item covers a position, by adding up sizes
 * in groups of 100. Size changes go straight into the group sums and the total, and lower
 * mDirtyBeginIndex. The two lookups first bring stale groups up to date in order, because each
 * start builds on the group before it.
 */
#include "ui/lists/chat_positions.h"

#include <algorithm>
#include <numeric>

namespace VoUI {

double KyChatItemPosMgr::KyChatItemSizeGroup::SizeOfFirst(int32_t count) const {
    return std::accumulate(mItemSizeArray.begin(), mItemSizeArray.begin() + count, 0.0);
}

void KyChatItemPosMgr::SetItemMaxCount(int32_t maxCount) {
    KyChatItemSizeGroup unmeasured;
    unmeasured.mItemSizeArray.fill(mItemDefaultSize);
    // Rounds up, so 250 items give 3 groups, of 100, 100 and 50. The sum is 64 bits wide because
    // adding 99 could overflow near the largest count.
    mItemSizeGroupList.resize((int64_t{maxCount} + mItemMaxCountPerGroup - 1) / mItemMaxCountPerGroup, unmeasured);
    mDirtyBeginIndex = 0;
    mTotalSize = 0;
    for (KyChatItemSizeGroup& group : mItemSizeGroupList) {
        const int32_t count = std::min(maxCount, mItemMaxCountPerGroup);
        if (std::exchange(group.mItemCount, count) != count) group.mGroupSize = group.SizeOfFirst(count);
        mTotalSize += group.mGroupSize;
        maxCount -= count;
    }
}

void KyChatItemPosMgr::SetItemSize(int32_t itemIndex, float size) {
    const auto groupIndex = static_cast<size_t>(itemIndex / mItemMaxCountPerGroup);
    KyChatItemSizeGroup& group = mItemSizeGroupList.at(groupIndex);
    const double growth =
        double{size} - std::exchange(group.mItemSizeArray.at(itemIndex % mItemMaxCountPerGroup), size);
    if (growth == 0) return;
    group.mGroupSize += growth;
    mTotalSize += growth;
    // A group's own start doesn't depend on its sizes: item 250 lies in group 2, so only groups
    // from 3 on go stale.
    mDirtyBeginIndex = std::min(mDirtyBeginIndex, groupIndex + 1);
}

void KyChatItemPosMgr::UpdateNextGroup() {
    const size_t index = mDirtyBeginIndex++;
    mItemSizeGroupList[index].mGroupStartPos = index == 0 ? 0 : mItemSizeGroupList[index - 1].End();
}

double KyChatItemPosMgr::GetItemPos(int32_t itemIndex) {
    const auto groupIndex = static_cast<size_t>(itemIndex / mItemMaxCountPerGroup);
    const KyChatItemSizeGroup& group = mItemSizeGroupList.at(groupIndex);
    while (mDirtyBeginIndex <= groupIndex)
        UpdateNextGroup();
    return group.mGroupStartPos + group.SizeOfFirst(itemIndex % mItemMaxCountPerGroup);
}

std::pair<int32_t, double> KyChatItemPosMgr::GetItemIndexAndPosAtGivenPos(double pos) {
    if (mItemSizeGroupList.empty() || pos < 0 || pos > mTotalSize) return {0, 0};
    while (mDirtyBeginIndex < mItemSizeGroupList.size())
        UpdateNextGroup();
    // A position that rounding puts behind the last group or slot belongs to that.
    const auto group = std::ranges::lower_bound(mItemSizeGroupList.begin(), mItemSizeGroupList.end() - 1, pos, {},
                                                &KyChatItemSizeGroup::End);
    int32_t slot = 0;
    double start = group->mGroupStartPos;
    // With sizes of 10, position 25 passes slots 0 and 1 and gives slot 2 at 20. Exactly 20 stays
    // with slot 1, as the comparison is strict.
    for (; slot + 1 < group->mItemCount && start + group->mItemSizeArray[slot] < pos; ++slot)
        start += group->mItemSizeArray[slot];
    return {static_cast<int32_t>(group - mItemSizeGroupList.begin()) * mItemMaxCountPerGroup + slot, start};
}

}  // namespace VoUI
