#pragma once

#include <string>
#include <vector>

#include "engine/scene/object.h"

// The items of a KyChatScrollView, and their pools.

namespace VoUI {

using namespace VoEngine;

// One template of items. Settings: mItemPrefab (its object's name is the template's), mPadding (the gap after each
// item), mInitCreateCount, mStartPosOffset (where its items stand across the list).
struct ItemPrefabConfData {
    void Declare(Settings& settings);

    Handle<SceneObject> mItemPrefab;
    float mPadding = 0;
    int32_t mInitCreateCount = 0;
    float mStartPosOffset = 0;
};

// Stands on each item. The list adds it to a template that lacks it.
class KyChatViewItem final : public Component {
public:
    SceneObject* Find(std::string_view szPath) const { return Object().Find(szPath); }

    int32_t ItemIndex = -1;
    int32_t ItemId = -1;  // another one each time it is handed out
    Handle<Component> ParentListView;
    bool IsInitHandlerCalled = false;  // for whoever fills it
    std::string ItemPrefabName;
    float Padding = 0;
    float StartPosOffset = 0;
    float DistanceWithViewPortSnapCenter = 0;
    uint32_t ItemCreatedCheckFrameCount = 0;  // the list's pass in which it came
};

// The free items of one template. One that comes back stays active until ClearTmpRecycledItem, so that it need not be
// hidden and shown if it is wanted again in the same frame.
class KyChatItemPool {
public:
    KyChatItemPool(const ItemPrefabConfData& data, SceneObject& parent);  // hides the template

    KyChatViewItem& GetItem();
    void RecycleItem(KyChatViewItem& item) { mTmpPooledItemList.emplace_back(item); }
    void ClearTmpRecycledItem();
    void Rebuild();  // replaces the free items by new copies of the template

    const std::string& Name() const { return mPrefabName; }

private:
    static inline int32_t mCurItemIdCount = 0;

    KyChatViewItem& CreateItem() const;

    ItemPrefabConfData m_data;
    std::string mPrefabName;
    Handle<SceneObject> mItemParent;
    std::vector<Handle<KyChatViewItem>> mTmpPooledItemList;
    std::vector<Handle<KyChatViewItem>> mPooledItemList;
};

}  // namespace VoUI
