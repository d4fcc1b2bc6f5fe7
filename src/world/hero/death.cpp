/*
 * Runs a death from the fall to the revival. Enter strips the owner of his buffs, flags him as
 * dead and fixes the length of the wait; LS_Update counts it down; Exit takes the flags off,
 * refills the hit points and puts him back on the pitch. Enter and Exit go through the same list
 * flagsOfDead, so a flag added there is also removed. LS_Update leaves its outcome in m_bRevive,
 * which decides in Exit whether the buffs for a revival are given.
 */
#include "world/hero/death.h"

#include "base/events/camera_records.h"
#include "base/events/view_commands.h"
#include "base/events/view_records.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "world/buff/buff_holder.h"
#include "world/control/ai_component.h"
#include "world/hero/followers.h"
#include "world/object/camp.h"

namespace VoWorld {

namespace {

constexpr ObjFlagID flagsOfDead[] = {ObjFlagID::Dead, ObjFlagID::Weak, ObjFlagID::NoRolePush,
                                     ObjFlagID::SkillForbidden};

// False for a hero and for a follower without a parent, so neither is kept waiting by it.
bool IsParentDead(const Obj& owner) {
    return owner.mIsFollowObj && owner.mParentObj && owner.mParentObj->mComProp->IsDead();
}

void FireDragScreen(bool bStart) {
    EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::SwitchDragScreen, 0,
                                        SSwitchDragScreenContext{.bStart = bStart});
}

}  // namespace

void AIActionDeath::Enter() {
    ObjComProp& prop = *mOwner->mComProp;
    mOwner->mComBuff->Reset();
    prop.OnDeath();
    for (const ObjFlagID flag : flagsOfDead)
        prop.AddFlag(flag);
    MatchWorld& match = Match();
    match.mStatisticsCenter->ObjDeath(*mOwner, true);
    for (const ObjComType type :
         {ObjComType::Epigraph, ObjComType::PropGrow, ObjComType::Move, ObjComType::Skill, ObjComType::PassiveSkill})
        if (ObjCom* com = mOwner->GetCom(type)) com->Reset();
    // Set once, after the resets above. A property that changes later doesn't alter a wait that
    // has begun.
    m_nWaitTime = static_cast<uint32_t>(prop.GetRealDeathTime(static_cast<int32_t>(match.mDungeonScheme->nDeathTime)));

    const auto command = DeathCommand(true);
    mOwner->FireView(VoEventType::Death, command, true);
    Events().FireExecute(VoEventID::Obj, VoEventType::ObjDeath, mOwner->mID, command);

    bool hasLivingFollower = false;
    for (const Obj* follower : LivingFollowers(*mOwner)) {
        // Exit takes the flag away once, so one that the hero was already steering must not get it a second time.
        if (!follower->mComProp->HasFlag(ObjFlagID::DogControl)) follower->mComProp->AddFlag(ObjFlagID::DogControl);
        hasLivingFollower = true;
    }
    // The player has nobody left to steer, so he may drag the camera around.
    const bool isLastOfPlayer =
        mOwner->mIsLocalClient ? !hasLivingFollower : mOwner->IsOfLocalPlayer() && IsParentDead(*mOwner);
    // With a hero and one dog, this is reached by whichever of the two falls second.
    if (isLastOfPlayer) FireDragScreen(true);
}

std::shared_ptr<const ObjCommandDeath> AIActionDeath::DeathCommand(bool bStart) const {
    auto command = std::make_shared<ObjCommandDeath>();
    command->bStart = bStart;
    command->nKillerID = m_nKillerID;
    command->nDeadID = mOwner->mID;
    command->bRole = !mOwner->mIsFollowObj;
    return command;
}

bool AIActionDeath::OnActionAdd(const AIAction& /*action*/) {
    return false;
}

bool AIActionDeath::LS_Update(uint32_t nDeltaTime) {
    m_nWaitPass += nDeltaTime;
    // Reaching the time is enough: a wait of 5000 in steps of 100 is over at the 50th update.
    // Below this test m_nWaitPass is smaller than m_nWaitTime, so the unsigned subtraction can't
    // wrap.
    if (m_nWaitPass >= m_nWaitTime) {
        // A follower whose hero is still dead gets true back and stays in the action. The question
        // is asked again at each update, without a countdown for the view.
        m_bRevive = !IsParentDead(*mOwner);
        return !m_bRevive;
    }
    mOwner->FireView(VoEventType::PlayerReviveCD,
                     SObjCommandPlayerReviveCDContext{.nPlayerReviveCD = m_nWaitTime - m_nWaitPass}, true);
    return true;
}

void AIActionDeath::Exit() {
    ObjComProp& prop = *mOwner->mComProp;
    // A hero who was killed in the last tick before a goal revives without having fallen.
    if (mHasCallEnter) {
        for (const ObjFlagID flag : flagsOfDead)
            prop.DelFlag(flag);
        for (const Obj* follower : LivingFollowers(*mOwner))
            follower->mComProp->DelFlag(ObjFlagID::DogControl);
    }
    prop.OnHPRecoverPercent(100);
    mOwner->mComAI->mUseAI = true;
    Match().mStatisticsCenter->ObjDeath(*mOwner, false);
    // ObjRevive is fired when the flags are off and the hit points are refilled, but before
    // SetPosition moves him.
    Events().FireExecute(VoEventID::Obj, VoEventType::ObjRevive, mOwner->mID);
    if (m_bRevive) {
        for (const uint32_t nBuffID : Match().mClientScheme->nDeathReviveBuffs)
            mOwner->mComBuff->AddNew(nBuffID, 0);
    }
    mOwner->mComBase->SetPosition(RevivePosition());
    mOwner->FireView(VoEventType::Death, DeathCommand(false), true);
    // A follower who waited the full time needn't send this, because his hero had to live first
    // and has sent it from his own Exit.
    if (mOwner->mIsLocalClient) FireDragScreen(false);
}

// A follower comes back right behind his hero.
KyVector2 AIActionDeath::RevivePosition() const {
    if (mOwner->mIsFollowObj && mOwner->mParentObj) {
        const ObjComBase& parent = *mOwner->mParentObj->mComBase;
        // With radii of 400 and 200 the follower's centre is 600 behind the hero's, so their
        // circles just touch.
        return parent.mPosition - parent.mDirection * (parent.mRadius + mOwner->mComBase->mRadius);
    }
    const SScpScene& scene = *Match().mSceneScheme;
    const Vector3& pos = mOwner->mComCamp->mTeam == TeamType::Home ? scene.camp1RevivePos : scene.camp2RevivePos;
    // The height y is dropped. Rounding goes up, so 1.2 becomes 2 and -1.2 becomes -1.
    return {CeilToInt(pos.x), CeilToInt(pos.z)};
}

void AIActionDeath::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nWaitTime, m_nWaitPass, m_nKillerID, m_bRevive);
}

}  // namespace VoWorld
