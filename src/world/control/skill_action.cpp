/*
 * Carries one cast of a skill from the button press to its end. SetData must succeed before the
 * action is added: it starts the cast in the skill component, settles the aim and the target
 * point, and charges cooldown and energy. Enter then locks movement if the skill demands it and
 * announces the cast, LS_Update hands the aim to Skill::Update, and Exit undoes the lock and
 * reports the end. The scheme and the step of the cast live in m_ComSkill->mCast, shared with the
 * skill code, while this action keeps what the player asked for.
 */
#include "world/control/skill_action.h"

#include <algorithm>

#include "base/events/object_records.h"
#include "base/events/view_commands.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "base/text/enum_name.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "world/ball/ball.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/pitch/pitch.h"
#include "world/skill/service.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"
#include "world/skill/view_parameters.h"

namespace VoWorld {

namespace {

// Both SetData and ChangeSkillDir go through here, so a press and a later change of aim are
// treated alike while ReverseAction is set.
KyVector2 SteeredDirection(const Obj& owner, KyVector2 dir) {
    return owner.mComProp->HasFlag(ObjFlagID::ReverseAction) ? dir.back() : dir;
}

}  // namespace

// The steps of a start depend on each other: StartSkill needs the type and aim stored before it,
// and SkillDataModify reads the scheme of the cast that StartSkill has begun. Cooldown and energy
// come last, so a failed start costs neither. A release uses only the type and ignores the new
// aim.
bool AIActionSkill::SetData(bool start, SkillType type, const SkillAim& aim, bool resetSkillCD) {
    if (!start) return Release(type);
    m_OPType = EOPType::Start;
    mSkillType = type;
    m_aim = aim;
    m_aim.dir = SteeredDirection(*mOwner, aim.dir);
    m_SkillPos = {};
    m_bDragSkill = m_aim.dir.x > 0 || m_aim.dir.z > 0;
    m_ComSkill = mOwner->mComSkill;
    if (!m_ComSkill) {
        TRACE::LogError("AIActionSkill::SetData Com Skill Is NULL .....");
        return false;
    }
    if (!StartSkill()) return false;
    SkillDataModify();
    const SScpSkill& skill = *m_ComSkill->mCast.mScp;
    // The ID is taken from the running cast, because a shot at goal was started with nShootDoorID
    // and not by its button.
    if (resetSkillCD) m_ComSkill->mCooldown.StartCD(skill.nID);
    if (skill.bIsEnergy) mOwner->mComProp->ClearEnergy();
    return true;
}

bool AIActionSkill::StartSkill() {
    // Decided once, at the press: ChangeSkillDir doesn't turn a pass into a shot at goal or back.
    m_bShootDoor = IsShotAtGoal();
    if (m_bShootDoor) {
        const uint32_t nSkillID = m_ComSkill->nShootDoorID;
        if (m_ComSkill->OnSkillStart(nSkillID, mSkillType)) return true;
        TRACE::LogError("AIActionSkill::SetData Com Skill Start return false ....SkillID = {0}", nSkillID);
        return false;
    }
    if (m_ComSkill->OnSkillStart(mSkillType)) return true;
    TRACE::LogError("AIActionSkill::SetData Com Skill Start return false ....");
    return false;
}

// Passing and shooting share one button. It is a shot at goal if the aimed path would enter an enemy's goal.
bool AIActionSkill::IsShotAtGoal() const {
    const ObjComProp& prop = *mOwner->mComProp;
    // With an nShootDoorID of 0 there is no separate skill for shots at goal, and the button's own
    // skill is cast.
    if (mSkillType != SkillType::Shoot || m_ComSkill->nShootDoorID == 0) return false;
    if (!prop.HasFlag(ObjFlagID::HaveBall) || prop.HasFlag(ObjFlagID::IsFakeBall)) return false;
    const Obj* ball = HeldBall(*mOwner);
    const auto& range = prop.mSkillRangeInfo[SkillType::Shoot];
    if (!ball || !range) return false;
    // SkillDataModify hasn't run yet, so a missing aim is still the zero vector and the distance
    // isn't capped. Without an aim the normal range is tested, and the hero's facing is passed
    // along below.
    const int32_t length = m_aim.dir == KyVector2::zero ? range->nNormalRange : m_aim.distance;
    const ObjComBase& base = *mOwner->mComBase;
    return Pitch().GoalRecast(length, m_aim.dir, base.mDirection, base.mPosition,
                              static_cast<int32_t>(ball->mComBase->mRadius), mOwner->mComCamp->mCamp,
                              range->nRangeType == SkillRangeType::ParabolaShoot);
}

bool AIActionSkill::Release(SkillType type) {
    if (type != mSkillType) {
        TRACE::LogError("AIActionSkill::SetData Type not equal, can't Stop Skill, Cur Type={0}, stop Type={1}",
                        EnumName(mSkillType), EnumName(type));
        return false;
    }
    // A release ends a Press cast: LS_Update stops before another step. A Charge cast goes on,
    // with bChargeEnd set in its input from then on. Other cast types don't react, yet the release
    // still counts as a success.
    const SkillCastType nCastType = m_ComSkill->mCast.mScp->nCastType;
    if (nCastType == SkillCastType::Press) m_OPType = EOPType::End;
    if (nCastType == SkillCastType::Charge) m_OPType = EOPType::ChargeEnd;
    return true;
}

void AIActionSkill::SkillDataModify() {
    const auto* param = m_ComSkill->mCast.mScp->GetParam<SkillComParam_Range>();
    // Without a range parameter the player's aim stays as it is, and there is no target point.
    if (!param) return;
    const ObjComBase& base = *mOwner->mComBase;
    const auto& range = mOwner->mComProp->mSkillRangeInfo[mSkillType];
    // The hero's radius is added to the range: nNormalRange 5000 and mRadius 400 give 5400. For
    // the types with a target point, an aimed distance of 8000 is then cut to 5400.
    const int32_t longest = Low32(int64_t{range ? range->nNormalRange : 0} + base.mRadius);
    m_ComSkill->mSlipMaxLength = longest;
    m_bDefaultDir = m_aim.dir == KyVector2::zero;
    if (m_bDefaultDir) {
        m_aim.dir = base.mDirection;
        m_aim.distance = longest;
    }

    using enum SkillRangeType;
    const SkillRangeType type = param->nRangeType;
    const bool isOnPitch = type == Circle2 || type == LineWall || type == Rect2;
    // The remaining range types get no target point; m_SkillPos stays as SetData cleared it.
    if (!isOnPitch && type != Circle_Arrow && type != ParabolaShoot) return;
    m_aim.distance = std::min(m_aim.distance, longest);
    // The direction is scaled by G::UNIT, so (G::UNIT, 0) with a distance of 3000 puts the point
    // 3000 further along x. This must come before the wall types replace the direction below.
    m_SkillPos = base.mPosition + KyVector2{Low32(int64_t{m_aim.dir.x} * m_aim.distance) / G::UNIT,
                                            Low32(int64_t{m_aim.dir.z} * m_aim.distance) / G::UNIT};
    if (!isOnPitch) return;
    const SScpScene& scene = *Match().mSceneScheme;
    // Each axis is limited by itself: with nRightX at 20000, a point at x 23000 moves to 20000 and
    // keeps its z. Direction and distance may then no longer lead exactly to the point.
    m_SkillPos.x = std::min(std::max(m_SkillPos.x, scene.nLeftX), scene.nRightX);
    m_SkillPos.z = std::min(std::max(m_SkillPos.z, scene.nDownZ), scene.nUpZ);
    if (type == Circle2) return;
    // Only LineWall and Rect2 get here. These two values of nDirType override the aim, which has
    // already placed the point; other values keep the aimed direction.
    if (param->nDirType == SkillLineWallDirType::Vertical) m_aim.dir = {G::UNIT, 0};
    if (param->nDirType == SkillLineWallDirType::Horizontal) m_aim.dir = {0, G::UNIT};
}

void AIActionSkill::ChangeSkillDir(KyVector2 dir) {
    m_aim.dir = SteeredDirection(*mOwner, dir);
    // Setting the position to its current value turns the hero on the spot. The target point and
    // the distance keep their values from the press.
    mOwner->mComBase->SetPosition(mOwner->mComBase->mPosition, m_aim.dir);
}

bool AIActionSkill::CheckIsSlip() const {
    const std::vector<uint32_t>& order = m_ComSkill->mCast.mScp->mOrderList;
    const size_t step = m_ComSkill->mCast.mStep;
    // The size is checked first to keep the index in range; a step beyond the list counts as no
    // dash.
    return step < order.size() && order[step] == static_cast<uint32_t>(SkillComType::Slip);
}

void AIActionSkill::Enter() {
    const SScpSkill& skill = *m_ComSkill->mCast.mScp;
    // Remembered so that Exit removes the flag only if this cast has set it. While it is set,
    // AIState::Move starts no walk.
    m_isMoveLocked = !skill.bCanMove;
    if (m_isMoveLocked) {
        mOwner->mComProp->AddFlag(ObjFlagID::MoveForbidden);
        ResetStick();
    }

    ObjCommandSkill command;
    command.mType = OCSType::Start;
    command.mSkillType = mSkillType;
    command.mSkillDir = G::JV2V(m_aim.dir);
    command.mSkillPos = Match().OnFloor(m_SkillPos);
    command.mScp = &skill;
    const auto animations = std::ranges::distance(skill.GetAllParam<SkillComParam_Anim>());
    // The count is narrowed to 8 bits, so a skill must have fewer than 256 animations.
    command.mAttackAnimIndex = m_ComSkill->NextAnimIndex(mSkillType, static_cast<uint8_t>(animations));
    mOwner->FireView(VoEventType::ObjSkill, command);
    EventEngine::Instance().FireExecute(VoEventID::Guide, VoEventType::GuideUseSkill);
    Events().FireExecute(
        VoEventID::Obj, VoEventType::ObjDoSkill, mOwner->mID,
        SObjDoSkillContext{.nType = mSkillType, .bStart = true, .bDrag = m_bDragSkill, .bShoot = m_bShootDoor});
    Events().FireExecute(VoEventID::Obj, VoEventType::ObjUnStealth, mOwner->mID, nullptr, false);
}

void AIActionSkill::Exit() {
    Skill::OnStop(*m_ComSkill);
    if (m_isMoveLocked) {
        mOwner->mComProp->DelFlag(ObjFlagID::MoveForbidden);
        ResetStick();
    }
    // The view hears of the end only if the cast was asked to end, while ObjDoSkill below goes out
    // after each cast, without the bStart that Enter sets.
    if (m_ComSkill->mCast.mIsAskedToEnd)
        mOwner->FireView(VoEventType::ObjSkill, ObjCommandSkill{.mType = OCSType::End, .mSkillType = mSkillType});
    Events().FireExecute(VoEventID::Obj, VoEventType::ObjDoSkill, mOwner->mID, SObjDoSkillContext{.nType = mSkillType});
}

void AIActionSkill::ResetStick() const {
    if (mOwner->IsOfLocalPlayer()) VoHelper::FreshUI({"ResetMoveData"});
}

bool AIActionSkill::OnActionAdd(const AIAction& action) {
    // A death makes the running cast exit; other actions leave it alone.
    if (action.mID == AIActionID::Death) mNeedExit = true;
    return true;
}

bool AIActionSkill::LS_Update(uint32_t nDeltaTime) {
    // A released Press cast takes no further step. A skill flag set in mid-cast, as
    // AIStateDogControl::OnEnter does for Attack and Ultimate, interrupts it instead.
    if (m_OPType == EOPType::End) return false;
    if (mOwner->mComProp->CheckeSkillFlag(mSkillType)) {
        Skill::OnInterrupt(*m_ComSkill);
        return false;
    }
    SkillInput input{.nDeltaTime = nDeltaTime,
                     .bDefaultDir = m_bDefaultDir,
                     .dir = m_aim.dir,
                     .pos = m_SkillPos,
                     .bChargeEnd = m_OPType == EOPType::ChargeEnd,
                     .heldTime = m_aim.heldTime};
    const bool goesOn = Skill::Update(*m_ComSkill, input);
    // Direction and target point are taken back from the input, so changes made to them during the
    // update last into the next tick and the digest.
    m_aim.dir = input.dir;
    m_SkillPos = input.pos;
    return goesOn;
}

void AIActionSkill::AddTo(StateDigest& state) const {
    // m_ComSkill is left out, being a pointer to the owner's component and no state of the cast.
    ADD_FIELDS(state, mSkillType, m_OPType, m_aim, m_SkillPos, m_bDefaultDir, m_bDragSkill, m_bShootDoor,
               m_isMoveLocked);
}

}  // namespace VoWorld
