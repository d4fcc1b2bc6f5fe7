// The small components that screens are built from.

#include "app/lua/bindings/bindings.h"
#include "ui/controls/drop_downs.h"
#include "ui/controls/switch.h"
#include "ui/controls/tab_buttons.h"
#include "ui/devtools/debug_overlays.h"
#include "ui/pictures/effects_on_screens.h"
#include "ui/pictures/picture_queue.h"
#include "ui/text/rolling_number.h"
#include "ui/widgets/motions.h"

namespace VoApp {

namespace {

using namespace VoUI;

void BindChoices(Lua::Binder& binder) {
    binder.Enum<SelectType, 0, 2>("SelectType");
    binder.Class<KyTabButton, Component>("KyTabButton")
        .Add("OnSelect", &KyTabButton::OnSelect)
        .Add("m_Select", &KyTabButton::m_Select);
    // Bound with no members of its own, like KyTabButtonText below. NearestBoundClass prefers the
    // type with more generations, so such a button is boxed as its own class; without this line it
    // would count as a KyTabButton.
    binder.Class<KyTabButtonImage, KyTabButton>("KyTabButtonImage");
    binder.Class<KyTabButtonText, KyTabButton>("KyTabButtonText");
    binder.Class<KyOnOffBtn, Component>("KyOnOffBtn")
        .Add("Init", &KyOnOffBtn::Init)
        .Add("m_SliderLeftPos", &KyOnOffBtn::m_SliderLeftPos)
        .Add("m_SliderRigthPos", &KyOnOffBtn::m_SliderRigthPos)
        .Add("m_OnTextColor", &KyOnOffBtn::m_OnTextColor)
        .Add("m_OffTextColor", &KyOnOffBtn::m_OffTextColor);
    // The base is DropDown, whereas KyDropDownControl below is bound as a plain Component. The two
    // share SetOptions and SetDropDownOptionDatas by name only, and the control is bound without
    // OnCancel or onValueChange.
    binder.Class<KyDropDown, DropDown>("KyDropDown")
        .Add("OnCancel", &KyDropDown::OnCancel)
        .Add("SetOptions", &KyDropDown::SetOptions)
        .Add("SetDropDownOptionDatas", &KyDropDown::SetDropDownOptionDatas)
        .Add("mOnCancel", &KyDropDown::mOnCancel)
        .Add("onValueChange", &KyDropDown::onValueChange)
        .Add("setItem", &KyDropDown::setItem);
    binder.Class<KyDropDownControl, Component>("KyDropDownControl")
        .Add("SetOptions", &KyDropDownControl::SetOptions)
        .Add("SetDropDownOptionDatas", &KyDropDownControl::SetDropDownOptionDatas)
        .Add("SetValueChangerCallback", &KyDropDownControl::SetValueChangerCallback);
}

}  // namespace

void BindWidgets(Lua::Binder& binder) {
    BindChoices(binder);
    binder.Class<KyControlInEditorMono, Component>("KyControlInEditorMono")
        .Add("OnResetMoveData", &KyControlInEditorMono::OnResetMoveData)
        .Add("DragCallback", &KyControlInEditorMono::DragCallback)
        .Add("DragEndCallback", &KyControlInEditorMono::DragEndCallback);
    // color has only a setter, so scripts can write it but not read it back, and rawImage is the
    // reverse. resID is read directly, but an assignment goes through SetResID, so whatever has to
    // happen when the id changes belongs there.
    binder.Class<KyRawImageLoadMono, Component>("KyRawImageLoadMono")
        .Add("LoadDoneCallback", &KyRawImageLoadMono::LoadDoneCallback)
        .WriteOnly("color", &KyRawImageLoadMono::SetColor)
        .Property("rawImage", &KyRawImageLoadMono::rawImage)
        .Property("resID", &KyRawImageLoadMono::resID, &KyRawImageLoadMono::SetResID);
    // Assigning to number calls RollTo, so number = 50 in a script runs RollTo(50), while reading
    // it gives the member number. SetNumber and Change are entries of their own and are not what
    // the assignment calls.
    binder.Class<KyJumpingNumberTextMono, Component>("KyJumpingNumberTextMono")
        .Add("Change", &KyJumpingNumberTextMono::Change)
        .Add("SetNumber", &KyJumpingNumberTextMono::SetNumber)
        .Add("duration", &KyJumpingNumberTextMono::duration)
        .Add("rollingDuration", &KyJumpingNumberTextMono::rollingDuration)
        .Add("numberHeight", &KyJumpingNumberTextMono::numberHeight)
        .Add("OnComplete", &KyJumpingNumberTextMono::OnComplete)
        .Property("number", &KyJumpingNumberTextMono::number, &KyJumpingNumberTextMono::RollTo);
    binder.Class<KyUIShake, Component>("KyUIShake")
        .Add("Amount", &KyUIShake::Amount)
        .Add("Interval", &KyUIShake::Interval);
    // Scripts see the target as MTargetObj, with a capital M, though the C++ name is mTargetObj.
    // Lua names are case-sensitive, so the string has to stay as the scripts write it.
    binder.Class<FxGoldFly, Component>("FxGoldFly")
        .Add("SetTargetObj", &FxGoldFly::SetTargetObj)
        .Add("MTargetObj", &FxGoldFly::mTargetObj);
    binder.Class<KyUIDepthMono, Component>("KyUIDepthMono").Add("UpdateDepth", &KyUIDepthMono::UpdateDepth);
}

}  // namespace VoApp
