#include "view/action/moving.h"

#include <algorithm>

#include "scheme/settings/client.h"
#include "view/action/following.h"
#include "view/action/skill.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/hero/followers.h"
#include "world/object/obj.h"

namespace VoView {

namespace {

constexpr float runnerUsualLag = 1;      // the object moves in ticks, so the view is always a little behind
constexpr float runnerHurryTime = 0.1f;  // in this time about two thirds of any further lag are made up
// A wall throws back whoever runs against it, by up to a tenth of a world unit in every other tick. A view that went
// along would shake, so it leaves the last bit of the way.
constexpr float runnerSlack = 0.08f;

float WayToGo(const ObjView& view) {
    return std::max(LagBehindObject(view) - runnerSlack, 0.f);
}

// The hero at whose heel this dog is; null if it is elsewhere, or no dog. When a wall throws him back it runs to and
// fro behind him and turns round each time, so its view faces as he does.
const Obj* HeroAhead(const Obj& obj) {
    constexpr int32_t nearEnough = 150;  // in logic units
    const auto* dog = obj.GetCom<VoWorld::ObjComFollow_Dog>();
    if (!dog || dog->mDogStatus != VoWorld::EDogStatus::Default) return nullptr;
    return G::IsWithin(obj.mComBase->mPosition, dog->mFollowPos, nearEnough) ? obj.mParentObj : nullptr;
}

}  // namespace

// ---- Move

void ViewActionMove::SetMoveData(float speed) {
    m_fSpeed = speed;
    const float paceAsMade = mOwner.mViewComBase->mAnimSpeed;
    if (mOwner.mViewComAnim) mOwner.mViewComAnim->SetSpeed(paceAsMade > 0 ? speed / paceAsMade : 1);
}

void ViewActionMove::Enter() {
    SetMoveData(m_fSpeed);
    if (mOwner.mViewComAnim) mOwner.mViewComAnim->PlayAnim(ObjAnimType::Run);
}

bool ViewActionMove::Update(float fDeltaTime) {
    const float way = WayToGo(mOwner);
    const float excess = std::max(way - runnerUsualLag, 0.f);
    CatchUp(mOwner, std::min(way, m_fSpeed * fDeltaTime + excess * std::min(fDeltaTime / runnerHurryTime, 1.f)));
    const Obj* obj = mOwner.LogicObj();
    const auto* skill = mOwner.mActionManager.GetAction<ViewActionSkill>();
    if (!obj || (skill && skill->TurnsWhileRunning())) return true;
    const Obj* hero = HeroAhead(*obj);
    const Vector3 direction = G::JV2V((hero ? hero : obj)->mComBase->mDirection);
    if (Angle(mOwner.mViewComBase->mDirection(), direction) > 0.01f)
        TurnToward(mOwner, direction, mOwner.mOwnerSceneView.Client().fRoleRotaSpeed * fDeltaTime);
    return true;
}

void ViewActionMove::Exit() {
    // Whoever lags behind, as after a long frame, would stand far from his place until he runs again.
    CatchUp(mOwner, WayToGo(mOwner));
    if (const Obj* obj = mOwner.LogicObj(); obj && !HeroAhead(*obj)) FaceAsObject(mOwner);
    if (mOwner.mViewComAnim) mOwner.mViewComAnim->StopAnim(ObjAnimType::Run);
}

bool ViewActionMove::OnActionAdd(const ViewAction& action) {
    using enum ViewActionID;
    if (action.mID == Death || action.mID == Slip || action.mID == Static) mNeedExit = true;
    return true;
}

// ---- Slip

void ViewActionSlip::SetSlipData(float speed, bool bStatic) {
    m_fSpeed = speed;
    mStatic = bStatic;
    m_bNeedStop = false;
}

bool ViewActionSlip::Update(float fDeltaTime) {
    CatchUp(mOwner, m_fSpeed * fDeltaTime);
    FaceAsObject(mOwner);
    return !m_bNeedStop;
}

void ViewActionSlip::Exit() {
    SnapToObject(mOwner);
    ResetMoveData(mOwner);
}

bool ViewActionSlip::OnActionAdd(const ViewAction& action) {
    if (action.mID == ViewActionID::Death) mNeedExit = true;
    return mNeedExit || m_bNeedStop || action.mID == ViewActionID::Static;
}

// ---- Static

ObjAnimType ViewActionStatic::AnimType() const {
    if (m_nViewType == ObjStaticViewType::Dizzy) return ObjAnimType::Dizzy;
    return m_nViewType == ObjStaticViewType::Weak ? ObjAnimType::Weak : ObjAnimType::None;
}

void ViewActionStatic::Enter() {
    if (mOwner.mViewComAnim && AnimType() != ObjAnimType::None) mOwner.mViewComAnim->PlayAnim(AnimType());
}

bool ViewActionStatic::Update(float fDeltaTime) {
    m_fTimePass += fDeltaTime;
    return m_fTime <= 0 || m_fTimePass < m_fTime;
}

void ViewActionStatic::Exit() {
    if (mOwner.mViewComAnim && AnimType() != ObjAnimType::None) mOwner.mViewComAnim->StopAnim(AnimType());
    ResetMoveData(mOwner);
}

bool ViewActionStatic::OnActionAdd(const ViewAction& action) {
    using enum ViewActionID;
    if (action.mID == Death || action.mID == Static || action.mID == Move) mNeedExit = true;
    return mNeedExit || action.mID == Slip;
}

}  // namespace VoView
