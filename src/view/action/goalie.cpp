/*
 * Shows a goalie who runs or has been struck. The run takes its speed from the logic in each frame
 * and goes on until it is told to end; the struck state passes from one animation to the next by
 * the animation's own end event.
 */
#include "view/action/goalie.h"

#include "view/action/following.h"
#include "view/object/base.h"
#include "world/pitch/goalie.h"

namespace VoView {

void ViewActionGoalieMove::Enter() {
    mOwner.mViewComBase->SetPosition(m_Pos);
    if (mOwner.mViewComAnim) mOwner.mViewComAnim->PlayAnim(ObjAnimType::Run);
}

bool ViewActionGoalieMove::Update(float fDeltaTime) {
    const VoWorld::Obj* obj = mOwner.LogicObj();
    if (const auto* goalie = obj ? obj->GetCom<VoWorld::ObjComGoalie>() : nullptr)
        CatchUp(mOwner, static_cast<float>(goalie->mSpeed) * 0.001f * fDeltaTime);
    return true;
}

void ViewActionGoalieMove::Exit() {
    if (mOwner.mViewComAnim) mOwner.mViewComAnim->StopAnim(ObjAnimType::Run);
}

void ViewActionGoalieWeak::Enter() {
    if (mOwner.mViewComAnim) mOwner.mViewComAnim->PlayAnim(*this, ObjAnimType::Weak);
}

void ViewActionGoalieWeak::OnAnimationEnd(std::string_view animName, std::string_view /*value*/) {
    if (animName == "Weak") mOwner.mViewComAnim->PlayAnim(*this, ObjAnimType::Dizzy);
}

void ViewActionGoalieWeak::Exit() {
    if (!mOwner.mViewComAnim) return;
    // Exit may come during either animation, so both are stopped.
    mOwner.mViewComAnim->StopAnim(ObjAnimType::Weak);
    mOwner.mViewComAnim->StopAnim(ObjAnimType::Dizzy);
}

}  // namespace VoView
