/*
 * Lends out copies of one template and takes them back in two stages. A returned item first waits
 * in mTmpPooledItemList, still active, and ClearTmpRecycledItem then hides it and moves it to
 * mPooledItemList. GetItem draws on the first list before the second, and copies the template when
 * both are empty.
 */
#include "ui/lists/chat_items.h"

#include "engine/assets/settings.h"
#include "engine/scene/scene.h"

namespace VoUI {

void ItemPrefabConfData::Declare(Settings& settings) {
    settings.Add("mItemPrefab", mItemPrefab);
    settings.Add("mPadding", mPadding);
    settings.Add("mInitCreateCount", mInitCreateCount, Within{0, 1000});
    settings.Add("mStartPosOffset", mStartPosOffset);
}

KyChatItemPool::KyChatItemPool(const ItemPrefabConfData& data, SceneObject& parent)
    : m_data(data), mPrefabName(data.mItemPrefab->Name()), mItemParent(parent) {
    data.mItemPrefab->SetActive(false);
    Rebuild();
}

KyChatViewItem& KyChatItemPool::CreateItem() const {
    auto& item = TheScene().Instantiate(*m_data.mItemPrefab, mItemParent.Get()).GetOrAdd<KyChatViewItem>();
    item.ItemPrefabName = mPrefabName;
    item.StartPosOffset = m_data.mStartPosOffset;
    return item;
}

KyChatViewItem& KyChatItemPool::GetItem() {
    // A destroyed item leaves a null handle behind, which must go before back() is dereferenced
    // below.
    std::erase(mTmpPooledItemList, nullptr);
    std::erase(mPooledItemList, nullptr);
    auto& free = mTmpPooledItemList.empty() ? mPooledItemList : mTmpPooledItemList;
    KyChatViewItem& item = free.empty() ? CreateItem() : *free.back();
    if (!free.empty()) free.pop_back();
    item.Object().SetActive(true);
    item.Padding = m_data.mPadding;
    // The counter is static, so pools of different templates don't give out the same number
    // either.
    item.ItemId = ++mCurItemIdCount;
    return item;
}

void KyChatItemPool::ClearTmpRecycledItem() {
    for (const Handle<KyChatViewItem>& item : mTmpPooledItemList) {
        if (item) item->Object().SetActive(false);
        mPooledItemList.push_back(item);
    }
    mTmpPooledItemList.clear();
}

void KyChatItemPool::Rebuild() {
    // Moves the items that are still active over too, so that the loop below destroys both kinds.
    ClearTmpRecycledItem();
    for (const Handle<KyChatViewItem>& item : std::exchange(mPooledItemList, {}))
        if (item) item->Object().DestroyNow();
    for (int32_t count = 0; count < m_data.mInitCreateCount; ++count)
        mPooledItemList.emplace_back(CreateItem());
}

}  // namespace VoUI
