// The controls of a match, and what its screen shows.

#include "app/lua/bindings/bindings.h"
#include "ui/hud/attack_button.h"
#include "ui/hud/hp_bar.h"
#include "ui/hud/move_stick.h"
#include "ui/hud/range_display.h"
#include "ui/hud/screen_touches.h"
#include "ui/hud/skill_stick.h"
#include "ui/widgets/atlas_icons.h"
#include "ui/widgets/content_fitting.h"

namespace VoApp {

namespace {

using namespace VoUI;

// Each control passes Component as a second template argument, which declares it as the base
// class. The entries then list only what the control adds to it.
void BindMatchControls(Lua::Binder& binder) {
    binder.Class<KyMoveScrollCircle, Component>("KyMoveScrollCircle")
        .Add("OnResetMoveData", &KyMoveScrollCircle::OnResetMoveData)
        .Add("DragCallback", &KyMoveScrollCircle::DragCallback)
        .Add("DragEndCallback", &KyMoveScrollCircle::DragEndCallback);
    // Keys must match letter for letter: the drag entries end in Callback, the click entries in
    // CallBack, and activeDetection starts in lower case.
    binder.Class<KySkillScrollCircle, Component>("KySkillScrollCircle")
        .Add("SetCancelBtn", &KySkillScrollCircle::SetCancelBtn)
        .Add("activeDetection", &KySkillScrollCircle::activeDetection)
        .Add("DragBeginCallback", &KySkillScrollCircle::DragBeginCallback)
        .Add("DragCallback", &KySkillScrollCircle::DragCallback)
        .Add("DragEndCallback", &KySkillScrollCircle::DragEndCallback)
        .Add("LongPressCallback", &KySkillScrollCircle::LongPressCallback)
        .Add("CancelCallback", &KySkillScrollCircle::CancelCallback)
        .Add("OnClickBeginCallBack", &KySkillScrollCircle::OnClickBeginCallBack)
        .Add("OnClickEndCallBack", &KySkillScrollCircle::OnClickEndCallBack)
        .Add("mSkillRangeType", &KySkillScrollCircle::mSkillRangeType);
    // The touch entries are named after a sequence of begin, touching and end, but nothing here
    // enforces that order on a script that calls them itself.
    binder.Class<KyAttackScrollCircle, Component>("KyAttackScrollCircle")
        .Add("Get", &KyAttackScrollCircle::Get)
        .Add("activeDetection", &KyAttackScrollCircle::activeDetection)
        .Add("OnTouchBegin", &KyAttackScrollCircle::OnTouchBegin)
        .Add("OnTouchEnd", &KyAttackScrollCircle::OnTouchEnd)
        .Add("OnTouching", &KyAttackScrollCircle::OnTouching);
    // onClick and onDoubleClick begin in lower case, unlike the On entries of the controls above.
    binder.Class<SceneTouchEvent, Component>("SceneTouchEvent")
        .Add("Get", &SceneTouchEvent::Get)
        .Add("onClick", &SceneTouchEvent::onClick)
        .Add("onDoubleClick", &SceneTouchEvent::onDoubleClick);
}

void BindMatchDisplays(Lua::Binder& binder) {
    // Can be reached in two ways, through Instance or through the constructor. An object that a
    // script constructs is not the one that Instance returns, so a colour set on it doesn't carry
    // over to the shared one. It is also the only class of this file that names no Component base.
    binder.Class<AlertManager>("AlertManager")
        .Constructor<>()
        .Service<&AlertManager::Instance>("Instance")
        .Add("Init", &AlertManager::Init)
        .Add("Release", &AlertManager::Release)
        .Add("SetColor", &AlertManager::SetColor)
        .Add("HideAlert", &AlertManager::HideAlert)
        .Add("ShowFollowRange", &AlertManager::ShowFollowRange)
        .Add("ShowAlert", &AlertManager::ShowAlert)
        .Add("mSkillIconRange", &AlertManager::mSkillIconRange);
    // Reorder goes through a lambda because a member pointer carries no default argument and can't
    // choose between overloads. Reorder(3) passes 3 on, and a call without a count runs the C++
    // form without arguments. A count of 0 still counts as given, because the test asks whether
    // the optional holds a value, not whether that value is zero.
    binder.Class<HPBar, Component>("HPBar")
        .Add("Init", &HPBar::Init)
        .Add("ResetLerpTimer", &HPBar::ResetLerpTimer)
        .Add("SetLerpTime", &HPBar::SetLerpTime)
        .Add("GetHit", &HPBar::GetHit)
        .Add("ResetValue", &HPBar::ResetValue)
        .Add("SetValue", &HPBar::SetValue)
        .Add("OnUpdate", &HPBar::OnUpdate)
        .Add("SetFillCount", &HPBar::SetFillCount)
        .Add("Reorder", [](HPBar& bar, std::optional<int32_t> count) { count ? bar.Reorder(*count) : bar.Reorder(); })
        .Add("sprite", &HPBar::sprite)
        .Add("mbIsMasterView", &HPBar::mbIsMasterView)
        .Add("mLerpSpeed", &HPBar::mLerpSpeed)
        .Add("mbLerpWithTime", &HPBar::mbLerpWithTime)
        .Add("mNewValue", &HPBar::mNewValue)
        .Add("m_FHeroHeight", &HPBar::m_FHeroHeight);
    // An icon can be set by ID, by row or through SetIconWith, each under its own name, so a
    // script picks the form by name and not by the type of its argument.
    binder.Class<KyItemIconMono, Component>("KyItemIconMono")
        .Add("SetItemWithID", &KyItemIconMono::SetItemWithID)
        .Add("SetItemWithScp", &KyItemIconMono::SetItemWithScp)
        .Add("SetIconWith", &KyItemIconMono::SetIconWith)
        .Add("OnRelease", &KyItemIconMono::OnRelease);
    binder.Class<KySpriteAnimation, Component>("KySpriteAnimation")
        .Add("SetEmoji", &KySpriteAnimation::SetEmoji)
        .Add("OnEventExecute", &KySpriteAnimation::OnEventExecute);
    binder.Class<KyContentSizeFitterHelp, Component>("KyContentSizeFitterHelp")
        .Add("OnRefresh", &KyContentSizeFitterHelp::OnRefresh);
}

}  // namespace

// The only entry point from outside, since both helpers are local to this source. A new group of
// controls needs its call here.
void BindHud(Lua::Binder& binder) {
    BindMatchControls(binder);
    BindMatchDisplays(binder);
}

}  // namespace VoApp
