#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <utility>
#include <vector>

namespace VoUI {

// Knows where each item of a long list begins, from the sizes that were measured and a default for all others. The
// items stand in groups of 100. A new size changes the total at once, but the starts of later groups only when they are
// asked for, so the work doesn't grow with the list.
class KyChatItemPosMgr {
public:
    explicit KyChatItemPosMgr(float itemDefaultSize = 0) : mItemDefaultSize(itemDefaultSize) {}

    // Items of the last group keep their sizes when the count shrinks and grows again.
    void SetItemMaxCount(int32_t maxCount);
    void SetItemSize(int32_t itemIndex, float size);  // throws for an index beyond the groups
    double GetItemPos(int32_t itemIndex);
    // The item that covers that position, and its start. Beyond the end: item 0, at 0.
    std::pair<int32_t, double> GetItemIndexAndPosAtGivenPos(double pos);
    double TotalSize() const { return mTotalSize; }

private:
    static constexpr int32_t mItemMaxCountPerGroup = 100;

    struct KyChatItemSizeGroup {
        double SizeOfFirst(int32_t count) const;
        double End() const { return mGroupStartPos + mGroupSize; }

        std::array<float, mItemMaxCountPerGroup> mItemSizeArray{};
        int32_t mItemCount = 0;
        double mGroupSize = 0;
        double mGroupStartPos = 0;
    };

    void UpdateNextGroup();

    std::vector<KyChatItemSizeGroup> mItemSizeGroupList;
    size_t mDirtyBeginIndex = 0;  // the first group whose start is out of date
    double mTotalSize = 0;
    float mItemDefaultSize;
};

}  // namespace VoUI
