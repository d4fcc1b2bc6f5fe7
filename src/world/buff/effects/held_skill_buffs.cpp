/*
 * Keeps a held skill on one enemy, either cutting him at intervals or charging a shot towards him.
 * The work is done in OnLoop, which receives the skill and the time passed, and answers whether
 * the cast goes on waiting, is done or has failed. Both classes remember their enemy in
 * m_TargetObj, and test him with IsHeldTargetLost before they turn the owner to him. What they
 * find is also written to the skill's cast, as the target list and the charge power.
 */
#include "world/buff/effects/held_skill_buffs.h"

#include <algorithm>

#include "scheme/play/limits.h"
#include "world/hero/damage.h"
#include "world/object/camp.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/give_buffs.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

namespace {

// The range counts from edge to edge, so both radii are added to it. The sum is made in 64 bits so
// that a large range can't overflow.
bool IsHeldTargetLost(const Obj& owner, const Obj& target, int32_t nRange) {
    const ObjComBase& own = *owner.mComBase;
    const ObjComBase& other = *target.mComBase;
    return target.mInvalid || target.mComProp->IsDead() ||
           !G::IsWithin(own.mPosition, other.mPosition, int64_t{nRange} + own.mRadius + other.mRadius);
}

void FaceHeldTarget(const Obj& owner, const Obj& target) {
    owner.mComBase->mDirection = G::GetDir(owner.mComBase->mPosition, target.mComBase->mPosition);
}

}  // namespace

// Cutting

bool SBuffCuttingInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "speed", nSpeedPer, Limits::percentChange) && ReadKey(Params, "damage", nDamageStep) &&
           ReadKey(Params, "damagemax", nDamageMax) && ReadKey(Params, "energy", nEnergy);
}

void SBuffCuttingInit::CheckTiming(const SScpBuff& row) const {
    // Cut divides by the interval, so a row must keep it within the limits for divisors.
    ExpectWithin(row.nExeInterval, Limits::divisor, "nExeInterval");
}

bool BuffCutting::Init() {
    m_nTimePass = mScp->nExeInterval;  // so the first hit comes at once
    return true;
}

bool BuffCutting::OnUpdate(uint32_t /*nDeltaTime*/) {
    // The row's timing doesn't end or execute anything here. OnLoop counts the time between hits
    // itself.
    return Begin();
}

bool BuffCutting::Start() {
    m_nCamp = Owner().mComCamp->mCamp;
    HoldPercent(ObjPropID::MoveSpeed, Param().nSpeedPer);
    PlayAudio(BuffAudioType::Start);
    PlayAudio(BuffAudioType::Keep);
    ShowFX(BuffFXType::Keep);
    return true;
}

void BuffCutting::End(bool /*bSelf*/) {
    StopKeepAudio();
    PlayAudio(BuffAudioType::End);
}

SkillComResult BuffCutting::OnLoop(ObjComSkill& skill, const SkillInput& input) {
    // Start sets m_nCamp, and a scan before that would use camp 0.
    if (!HasStarted()) return SkillComResult::Wait;
    const auto* range = ExpectParam<SkillComParam_Range>(skill);
    if (!range) return SkillComResult::Error;
    ChooseTarget(skill, range->nNormalRange);
    if (!m_TargetObj) return SkillComResult::Wait;
    FaceHeldTarget(Owner(), *m_TargetObj);
    m_nTimePass += input.nDeltaTime;
    m_nTargetTime += static_cast<int32_t>(input.nDeltaTime);
    // The time must exceed the interval, and what is left over is dropped. With an interval of 100
    // and ticks of 30, a hit comes on the fourth tick, at 120, and the next count begins at 0.
    if (m_nTimePass > mScp->nExeInterval) {
        m_nTimePass = 0;
        Cut(skill);
    }
    return SkillComResult::Wait;
}

void BuffCutting::ChooseTarget(ObjComSkill& skill, int32_t nRange) {
    if (m_TargetObj) {
        if (!IsHeldTargetLost(Owner(), *m_TargetObj, nRange)) return;
        // Losing the target also resets his time, so the damage grows from the start again. The
        // next enemy is looked for in the same call, but he is hit only after a full interval,
        // unlike the very first one.
        m_TargetObj = nullptr;
        m_nTargetTime = 0;
        m_nTimePass = 0;
        skill.FireTargets({});
    }
    skill.mCast.mTargetList = FindAround(nRange, SkillScanTargetType::Enemy, m_nCamp, 1);
    if (skill.mCast.mTargetList.empty()) return;
    m_TargetObj = skill.mCast.mTargetList.front();
    skill.FireTargets(skill.mCast.mTargetList);
}

void BuffCutting::Cut(ObjComSkill& skill) const {
    const auto& param = Param();
    int32_t damage = param.nDamageStep;
    if (param.nDamageStep < param.nDamageMax) {
        // With a step of 10, a maximum of 50 and an interval of 200, 600 milliseconds on one enemy
        // give 30, and 1200 give 60, which is cut to 50. A result that rounds down to 0 gives
        // neither damage nor buffs.
        const int32_t grown = Clamp32(int64_t{m_nTargetTime} * param.nDamageStep / mScp->nExeInterval);
        if (grown <= 0) return;
        damage = std::min(grown, param.nDamageMax);
    }
    BuffSkillDamage::Hit(*m_TargetObj, {.nCreatorID = Owner().mID,
                                        .nDamageType = SkillDamageType::Skill,
                                        .nDamage = damage,
                                        .nEnergy = param.nEnergy});
    SkillComBuff::AddBuff(*m_TargetObj, skill, SkillComType::Buff, KyVector2::zero, KyVector2::zero);
    ShowSkillHit(*m_TargetObj, skill);
}

// ChargeShoot

bool SBuffChargeShootInit::Init(const Dictionary& Params) {
    // OnLoop divides by this time, hence the limits for divisors.
    return ReadKey(Params, "maxTime", nMaxTime, Limits::divisor);
}

SkillComResult BuffChargeShoot::OnLoop(ObjComSkill& skill, const SkillInput& input) {
    const int64_t nMaxTime = Param().nMaxTime;
    // The time stops at the maximum, so holding on for longer adds no power. With a maximum of
    // 2000, 500 milliseconds give a power of 250.
    m_nPassTime = std::min(m_nPassTime + input.nDeltaTime, nMaxTime);
    skill.mCast.mChargePower = Low32(m_nPassTime * G::UNIT / nMaxTime);
    // The owner turns before the end of the charge is tested, so the shot leaves in the direction
    // of this very tick.
    RotateToTarget(skill);
    if (!input.bChargeEnd) return SkillComResult::Wait;
    Owner().FireView(VoEventType::SetAnimSpeed, ObjCommandSetAnimSpeed{.speed = 1}, true);
    return SkillComResult::OK;
}

void BuffChargeShoot::RotateToTarget(ObjComSkill& skill) {
    const auto* range = skill.mCast.mScp->GetParam<SkillComParam_Range>();
    // Without a block Range the skill still charges, but the owner isn't turned.
    if (!range) return;
    const Obj& owner = Owner();
    if (m_TargetObj && IsHeldTargetLost(owner, *m_TargetObj, range->nNormalRange)) m_TargetObj = nullptr;
    SkillScan scan =
        SkillScan::CreateCircleScan(static_cast<uint32_t>(range->nNormalRange), range->nTargetType, range->nCount);
    scan.InitWithObj(owner);
    // The cast's list is scanned anew each time, even while the old target is kept, so its first
    // entry may be someone other than m_TargetObj.
    skill.mCast.mTargetList.clear();
    owner.Objects().Scan(scan, skill.mCast.mTargetList);
    if (!m_TargetObj && !skill.mCast.mTargetList.empty()) m_TargetObj = skill.mCast.mTargetList.front();
    if (!m_TargetObj) return;
    FaceHeldTarget(owner, *m_TargetObj);
    skill.FireDirection(owner.mComBase->mDirection);
}

}  // namespace VoWorld
