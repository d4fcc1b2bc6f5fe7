// The lists: in a grid, of measured cells, of a chat and on an arc.

#include "app/lua/bindings/bindings.h"
#include "ui/lists/arc_list.h"
#include "ui/lists/chat_list.h"
#include "ui/lists/grid_list.h"
#include "ui/lists/measured_list.h"

namespace VoApp {

// The using directive stands inside the function, so the names of VoUI don't spread to the rest of
// the namespace.
void BindLists(Lua::Binder& binder) {
    using namespace VoUI;
    // OnRefresh and OnRefreshItem are separate entries, as are OnCenter, OnCenterIndex and
    // OnCenterItem. A key that lacks its ending is still valid, so such a slip in a script reaches
    // a different member and raises no missing-key error.
    binder.Class<KyScrollView, Component>("KyScrollView")
        .Add("Rebuild", &KyScrollView::Rebuild)
        .Add("IsActive", &KyScrollView::IsActive)
        .Add("StopMovement", &KyScrollView::StopMovement)
        .Add("RefreshCells", &KyScrollView::RefreshCells)
        .Add("ClearCells", &KyScrollView::ClearCells)
        .Add("OnRefresh", &KyScrollView::OnRefresh)
        .Add("OnRefreshTotal", &KyScrollView::OnRefreshTotal)
        .Add("OnCenter", &KyScrollView::OnCenter)
        .Add("OnCenterIndex", &KyScrollView::OnCenterIndex)
        .Add("TopIndex", &KyScrollView::TopIndex)
        .Add("OnRefreshItem", &KyScrollView::OnRefreshItem)
        .Add("OnCenterItem", &KyScrollView::OnCenterItem)
        .Add("OnGetMoreData", &KyScrollView::OnGetMoreData)
        .Add("speedPower", &KyScrollView::speedPower)
        .Add("IsCenterOnChild", &KyScrollView::IsCenterOnChild)
        .Add("IsItemLoop", &KyScrollView::IsItemLoop);
    // Everything bound here also exists under the same key in KyScrollView, but not the reverse:
    // the centring entries, TopIndex, OnRefreshTotal, OnGetMoreData and IsItemLoop are absent. A
    // script that swaps one list for the other has to do without them.
    binder.Class<KyScrollDynamic, Component>("KyScrollDynamic")
        .Add("RefreshCells", &KyScrollDynamic::RefreshCells)
        .Add("ClearCells", &KyScrollDynamic::ClearCells)
        .Add("OnRefresh", &KyScrollDynamic::OnRefresh)
        .Add("OnRefreshItem", &KyScrollDynamic::OnRefreshItem)
        .Add("speedPower", &KyScrollDynamic::speedPower)
        .Add("Rebuild", &KyScrollDynamic::Rebuild)
        .Add("IsActive", &KyScrollDynamic::IsActive)
        .Add("StopMovement", &KyScrollDynamic::StopMovement);
    binder.Class<KyChatViewItem, Component>("KyChatViewItem").Add("Find", &KyChatViewItem::Find);
    // IsDraging is a Property and so is read like a field, without call brackets, whereas IsActive
    // of the lists above is bound with Add. The key has to keep this spelling.
    binder.Class<KyChatScrollView, Component>("KyChatScrollView")
        .Add("InitListView", &KyChatScrollView::InitListView)
        .Add("NewListViewItem", &KyChatScrollView::NewListViewItem)
        .Add("SetListItemCount", &KyChatScrollView::SetListItemCount)
        .Add("MovePanelToItemIndex", &KyChatScrollView::MovePanelToItemIndex)
        .Add("ResetListView", &KyChatScrollView::ResetListView)
        .Property("IsDraging", &KyChatScrollView::IsDraging);
    // Total can be assigned but not read back: the assignment goes to SetTotal and no getter is
    // given. A script that needs the number later has to keep its own copy.
    binder.Class<KyScrollRound, Component>("KyScrollRound")
        .Add("Radius", &KyScrollRound::Radius)
        .Add("Angle", &KyScrollRound::Angle)
        .Add("WideAngle", &KyScrollRound::WideAngle)
        .Add("itemPrefab", &KyScrollRound::itemPrefab)
        .Add("Speed", &KyScrollRound::Speed)
        .Add("InertiaSpeed", &KyScrollRound::InertiaSpeed)
        .Add("Deceleration", &KyScrollRound::Deceleration)
        .Add("OnRefreshItem", &KyScrollRound::OnRefreshItem)
        .Add("OnCenterItem", &KyScrollRound::OnCenterItem)
        .WriteOnly("Total", &KyScrollRound::SetTotal)
        .Add("OnRefresh", &KyScrollRound::OnRefresh)
        .Add("OnCenter", &KyScrollRound::OnCenter);
}

}  // namespace VoApp
