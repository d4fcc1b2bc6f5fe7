// The sticks and the lists.

#include "app/lua/bindings/bindings.h"
#include "engine/scene/object.h"
#include "ui/hud/move_stick.h"
#include "ui/lists/grid_list.h"

namespace VoApp {

void BindWidgets(Lua::Binder& binder) {
    using namespace VoUI;
    binder.Class<KyMoveScrollCircle, Component>("KyMoveScrollCircle")
        .Add("OnResetMoveData", &KyMoveScrollCircle::OnResetMoveData)
        .Add("DragCallback", &KyMoveScrollCircle::DragCallback)
        .Add("DragEndCallback", &KyMoveScrollCircle::DragEndCallback);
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
}

}  // namespace VoApp
