/*
 * Holds the skills of a hero or follower and the state of his cast. Assigning or swapping skill
 * ids fills each slot's row, cooldown and range, which casting by slot and aiming then read. A
 * cast begins by replacing mCast outright; its steps change it tick by tick, and it stays in place
 * after the cast has ended. Update runs cooldowns and energy whether or not a cast is on.
 * GetSkillUIDir holds a target between calls and asks FindAim for a new aim when it has none.
 */
#include "world/skill/skill_component.h"

#include <algorithm>

#include "base/events/view_commands.h"
#include "base/log.h"
#include "base/math/geometry.h"
#include "base/script_bridge.h"
#include "scheme/play/skills.h"
#include "scheme/settings/client.h"
#include "world/control/ai_component.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/skill/service.h"
#include "world/skill/steps/channel.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

namespace {

// The object that the hero looks at most directly.
Obj* NearestToFacing(const std::vector<Obj*>& targets, const ObjComBase& base) {
    // The result of min_element is dereferenced, so the list must not be empty; FindAim checks
    // that first. On equal angles the earlier entry wins.
    return *std::ranges::min_element(targets, {}, [&base](const Obj* target) {
        return G::Angle(G::GetDir(base.mPosition, target->mComBase->mPosition), base.mDirection);
    });
}

// For how long a pass travels, in whole seconds.
int32_t PassTime(const Obj& passer, const Obj& receiver) {
    // Uses the rule for even braking: the starting speed is the root of 2 * slowing * distance,
    // and the time is that speed divided by the slowing. With slowing 2 and distance 100, the
    // speed is 20 and the time 10. The division drops fractions. A slowing of 0 would divide by
    // zero, so it gives time 0, and MeetingPoint then returns the receiver's present position.
    const int64_t slowing = passer.mComProp->Get(ObjPropID::ShootA);
    if (slowing == 0) return 0;
    const int64_t distance = G::Distance(passer.mComBase->mPosition, receiver.mComBase->mPosition);
    return Low32(CeilToInt(Sqrt(static_cast<float>(2 * slowing * distance))) / slowing);
}

}  // namespace

KyVector2 MeetingPoint(const Obj& passer, const Obj& receiver, int32_t time) {
    const KyVector2 from = passer.mComBase->mPosition;
    const ObjComBase& base = *receiver.mComBase;
    // A receiver who faces more than 89 degrees away from the passer gets the full lead, any other
    // half of it. A lead of 6000 moves the point by 6 times his direction in the first case and by
    // 3 times in the second.
    const bool runsAway = G::Angle(base.mDirection, G::GetDir(base.mPosition, from)) > 89;
    const int32_t lead =
        receiver.mComProp->Get(ObjPropID::MoveSpeed) * time * passer.Match().mClientScheme->nShootOffset;
    return base.mPosition + base.mDirection * (lead / (runsAway ? 1000 : 2000));
}

bool ObjComSkill::Create(const SObjComSkillInit& init) {
    nShootDoorID = init.nShootDoorID;
    return SetSkillIDs(init.nSkillIDs);
}

bool ObjComSkill::SetSkillIDs(std::span<const uint32_t> ids) {
    // A list shorter than mSkillIDs leaves the remaining ids as they were, and extra entries are
    // ignored. If an id is unknown, the method stops there: the slots before it are already
    // filled, and the icons are not refreshed.
    std::copy_n(ids.begin(), std::min(ids.size(), mSkillIDs.size()), mSkillIDs.begin());
    for (int32_t number = 0; number < SkillType::Max; ++number) {
        const auto type = static_cast<SkillType>(number);
        if (mSkillIDs[type] == 0) continue;
        const SScpSkill* scp = Match().Scp<SchemeSkill>().Get(mSkillIDs[type]);
        if (!scp) {
            TRACE::LogError("SkillData::Create Skil Scp Is NULL, id={0}", mSkillIDs[type]);
            return false;
        }
        mScps[type] = scp;
        // For the ultimate, nCoolTime sets the energy recovery instead of starting a cooldown
        // here.
        if (type == SkillType::Ultimate)
            mOwner->mComProp->SetEnergyRecover(scp->nCoolTime);
        else if (scp->nCoolTime != 0)
            mCooldown.InitCD(*scp, type);
        UpdateRange(type);
    }
    FreshSkillIcon();
    return true;
}

void ObjComSkill::ResetSkillIDs(bool bReset, std::span<const uint32_t> nNewIDs) {
    for (size_t number = 0; number < std::min<size_t>(SkillType::Max, nNewIDs.size()); ++number) {
        const auto type = static_cast<SkillType>(number);
        // A zero in nNewIDs leaves that slot alone, both when replacing and when restoring.
        if (nNewIDs[type] == 0) continue;
        // The same list serves both directions: it names the skill to put in, or on a reset the
        // one to take out. This works because mSkillIDs is never written here and so still holds
        // his own skills.
        const uint32_t from = bReset ? nNewIDs[type] : mSkillIDs[type];
        const uint32_t to = bReset ? mSkillIDs[type] : nNewIDs[type];
        const SScpSkill* scp = Match().Scp<SchemeSkill>().Get(to);
        // On a reset, `to` is 0 where he has no skill of his own. That is no error: the slot
        // becomes null again, and the cooldown and range are skipped.
        if (!scp && to != 0) {
            TRACE::LogError("SkillData::ResetSkillIDs Skil Scp Is NULL, id={0}", to);
            continue;
        }
        mScps[type] = scp;
        // The count belongs to the old skill and might lie beyond the new one's animations.
        m_nAnimIndex[type] = 0;
        if (!scp) continue;
        // The time already passed on the old skill's cooldown is carried over to the new one,
        // whose own nCoolTime applies. Only without such an entry does the cooldown begin afresh.
        if (const SSkillCD* cd = mCooldown.GetCD(from))
            mCooldown.SetCD(scp->nID, scp->nCoolTime, cd->nTimePass, type);
        else
            mCooldown.InitCD(*scp, type);
        UpdateRange(type);
    }
    FreshSkillIcon();
}

void ObjComSkill::UpdateRange(SkillType type) {
    // The slot must hold a skill here. One without a range block leaves the previous range in
    // place.
    const auto* range = mScps[type]->GetParam<SkillComParam_Range>();
    if (!range) return;
    // The old range must be saved before the next line overwrites it. Only the first replacement
    // during a cast saves one, so a second swap can't put the replacement's range in place of the
    // cast's own.
    if (type == mCast.mType && !mCast.mKeptRange) mCast.mKeptRange = mOwner->mComProp->mSkillRangeInfo[type];
    mOwner->mComProp->SetSkillRangeInfo(type, *range);
}

// The scripts get one row for each SkillType, and may keep it beyond the match.
void ObjComSkill::FreshSkillIcon() const {
    if (!mOwner->mIsLocalClient) return;
    std::vector<ScriptRecord> rows;
    // Each pointer shares ownership of the whole tables while pointing at one row, so a row that a
    // script keeps holds the tables in memory. An empty slot adds a null row, which keeps the
    // positions in line with SkillType.
    for (const SScpSkill* scp : mScps)
        rows.emplace_back(std::shared_ptr<const SScpSkill>(Match().Tables(), scp));
    VoHelper::FreshUI({"SkillIcon", std::move(rows)});
}

bool ObjComSkill::OnSkillStart(SkillType type) {
    return SkillStart(mScps[type], type);
}

// Casts a skill that need not be in any slot; type says under which slot it counts. An unknown id
// leaves the previous cast untouched, whereas an empty slot in the other overload replaces it with
// a cast without a row.
bool ObjComSkill::OnSkillStart(uint32_t nSkillID, SkillType type) {
    const SScpSkill* scp = Match().Scp<SchemeSkill>().Get(nSkillID);
    return scp && SkillStart(scp, type);
}

bool ObjComSkill::SkillStart(const SScpSkill* scp, SkillType type) {
    m_Target = nullptr;
    // Members not named here return to their defaults, which drops the handlers, targets, step and
    // kept range of the last cast. Stealth is read now because the cast ends it.
    mCast = {.mScp = scp, .mType = type, .mIsFromStealth = mOwner->mComProp->HasFlag(ObjFlagID::Stealth)};
    return scp != nullptr;
}

SSkillRangeInfo ObjComSkill::mCurRangeInfo() const {
    // A kept range goes before the live one, which by then belongs to another skill. With neither,
    // all fields have their defaults.
    const auto& range = mCast.mKeptRange ? mCast.mKeptRange : mOwner->mComProp->mSkillRangeInfo[mCast.mType];
    return range.value_or(SSkillRangeInfo{});
}

bool ObjComSkill::AdvanceChannel(uint32_t nTimePass) {
    mCast.mChannelTime += nTimePass;
    const auto* channel = mCast.mScp->GetParam<SkillComParam_Channel>();
    // A skill without a channel block is done at once. With a channel of 500 and ticks of 200, the
    // third call returns true, at 600.
    return !channel || mCast.mChannelTime >= channel->nChannelTime;
}

bool ObjComSkill::FinishStep() {
    // Adding 1 on the left avoids size() - 1, which would wrap around for an empty list. After the
    // last step mStep stays where it is, so Skill::OnStop still finds that step.
    if (mCast.mStep + 1 >= mCast.mScp->mOrderList.size()) return true;
    ++mCast.mStep;
    return false;
}

uint8_t ObjComSkill::NextAnimIndex(SkillType nType, uint8_t nMaxCount) {
    const uint8_t index = m_nAnimIndex[nType];
    // With nMaxCount 3 the calls return 0, 1, 2, 0 and so on; with 0 or 1 the index goes back to 0
    // each time.
    m_nAnimIndex[nType] = index + 1 < nMaxCount ? index + 1 : 0;
    mCurAnimIndex = index;
    return index;
}

bool ObjComSkill::SetSlipHandler(std::shared_ptr<ISkillSlipHandler> handler) {
    if (mCast.mSkillSlipHandler) {
        TRACE::LogError("ObjComSkill:SetSlipHandler mSkillSlipHandler != null");
        return false;
    }
    mCast.mSkillSlipHandler = std::move(handler);
    return true;
}

bool ObjComSkill::SetLoopHandler(std::shared_ptr<ISkillLoopHandler> handler) {
    if (mCast.mSkillLoopHandler) {
        TRACE::LogError("ObjComSkill:SetLoopHandler mSkillLoopHandler != null");
        return false;
    }
    mCast.mSkillLoopHandler = std::move(handler);
    return true;
}

bool ObjComSkill::mCanMove() const {
    // mCast outlives its cast, so a row in it doesn't prove that he is casting; the skill action
    // must be present too.
    const bool isCasting = mCast.mScp && mOwner->mComAI->mActionManager.HasAction(AIActionID::Skill);
    return !isCasting || mCast.mScp->bCanMove;
}

void ObjComSkill::FireTargets(std::span<Obj* const> targets) const {
    ObjCommandSkill command;
    command.mType = OCSType::TargetList;
    for (const Obj* target : targets)
        command.nTargetList.push_back(target->mID);
    mOwner->FireView(VoEventType::ObjSkill, command);
}

void ObjComSkill::FireDirection(KyVector2 dir) const {
    ObjCommandSkill command;
    command.mType = OCSType::Rota;
    command.mSkillDir = G::JV2V(dir);
    mOwner->FireView(VoEventType::ObjSkill, command);
}

void ObjComSkill::Update(uint32_t nDeltaTime) {
    mCooldown.Update(nDeltaTime);
    m_nEnergyTime += nDeltaTime;
    if (m_nEnergyTime >= 1000) {
        // The count restarts from 0 and does not carry the excess: with ticks of 300, energy comes
        // every fourth tick, at 1200.
        m_nEnergyTime = 0;
        mOwner->mComProp->EnergyRecover();
    }
    mOwner->mComProp->AddHitWallTime(nDeltaTime);
}

// The skills, mCast and the energy count stay as they are.
void ObjComSkill::Reset() {
    m_nAnimIndex = {};
    mMoveLength = 0;
    mCooldown.Reset();
}

void ObjComSkill::ReduceCD(SkillType nType, uint32_t nTime) {
    if (mScps[nType]) mCooldown.ReduceCD(mScps[nType]->nID, nTime);
}

bool ObjComSkill::SkillConditionCheck(SkillType type, std::string& msgKey) const {
    // An empty slot has no conditions and passes. Otherwise the first condition that fails decides
    // msgKey, which is left unchanged on success.
    if (!mScps[type]) return true;
    for (const auto& condition : mScps[type]->mSkillConditionParamList) {
        if (condition->Check(*mOwner, type)) continue;
        msgKey = condition->mMsgKey;
        return false;
    }
    return true;
}

SkillAim ObjComSkill::GetSkillUIDir(SkillType type, bool bStart) {
    const SSkillRangeInfo range = mOwner->mComProp->mSkillRangeInfo[type].value_or(SSkillRangeInfo{});
    const ObjComBase& base = *mOwner->mComBase;
    // CanKeepTarget dereferences m_Target, hence the null test before it.
    if (bStart || (m_Target && !CanKeepTarget(range.nNormalRange))) m_Target = nullptr;

    std::optional<KyVector2> aim;
    if (!m_Target) aim = FindAim(type, range);
    // Covers both a kept target and one that FindAim has just set. A goal point leaves m_Target
    // null, so the search runs again on the next call.
    if (m_Target) {
        const bool isPassAhead = type == SkillType::Shoot && m_Target->mComAI->mIsMoving();
        aim = isPassAhead ? MeetingPoint(*mOwner, *m_Target, PassTime(*mOwner, *m_Target))
                          : m_Target->mComBase->mPosition;
    }
    // Without an aim he keeps his facing, at the full normal range.
    if (!aim) return {base.mDirection, range.nNormalRange};
    return {G::GetDir(base.mPosition, *aim), G::Distance(base.mPosition, *aim)};
}

bool ObjComSkill::CanKeepTarget(int32_t range) const {
    if (m_Target->mComProp->HasFlag(ObjFlagID::Dead)) return false;
    const ObjComBase& target = *m_Target->mComBase;
    // The target's radius counts in its favour: with range 1000 and radius 50 it is kept up to
    // 1050.
    return G::IsWithin(mOwner->mComBase->mPosition, target.mPosition, int64_t{target.mRadius} + range);
}

// Returns a point to shoot at if the enemy's goal is in range of a shot. Otherwise it returns nothing, and sets
// m_Target if it finds one.
std::optional<KyVector2> ObjComSkill::FindAim(SkillType type, const SSkillRangeInfo& range) {
    const bool isPlain = range.nRangeType < SkillRangeType::Sector ||
                         (range.nRangeType == SkillRangeType::Circle2 && range.nScanRange != 0);
    // Such skills don't pick a target, so GetSkillUIDir falls back on his facing.
    if (isPlain || range.nTargetType == SkillScanTargetType::None) return std::nullopt;
    m_TargetList.clear();
    Objects().GetNearestObj(*mOwner, range.nNormalRange, range.nTargetType, m_TargetList, 0);
    if (type == SkillType::Shoot) {
        // The goal is tried before any receiver, so a shot in range of it never becomes a pass.
        if (const auto goal = AimAtGoal(range.nNormalRange)) return goal;
        if (!m_TargetList.empty()) m_Target = NearestToFacing(m_TargetList, *mOwner->mComBase);
        return std::nullopt;
    }
    if (m_TargetList.empty()) return std::nullopt;
    m_Target = m_TargetList.front();
    if (type == SkillType::Attack) {
        // An attack prefers the first target with the ball over the front of the list.
        const auto holder = std::ranges::find_if(
            m_TargetList, [](const Obj* target) { return target->mComProp->HasFlag(ObjFlagID::HaveBall); });
        if (holder != m_TargetList.end()) m_Target = *holder;
    }
    return std::nullopt;
}

// Returns the point to aim at for a shot at goal, or nothing when the goal is out of range.
std::optional<KyVector2> ObjComSkill::AimAtGoal(int32_t range) const {
    const ObjComBase& base = *mOwner->mComBase;
    const CollisionGoal* goal = Pitch().GetGoal(mOwner->mComCamp->mCamp, base.mPosition, true);
    if (!goal) return std::nullopt;
    const KyLineseg mouth{goal->mShootLeftPoint, goal->mShootRightPoint};
    const KyVector2 nearest = MathUtil::nearestPOnLine(mouth.s, mouth.e, base.mPosition);
    if (!G::IsWithin(base.mPosition, nearest, range)) return std::nullopt;
    const KyVector2 ahead = base.mPosition + base.mDirection * range;
    // If his facing already crosses the mouth within range, the shot keeps that direction;
    // otherwise it turns to the nearest point of the mouth. Either way the point returned is
    // projected by the full range and need not lie on the mouth.
    if (MathUtil::CheckLinesegIntersect({base.mPosition, ahead}, mouth)) return ahead;
    return base.mPosition + G::GetDir(base.mPosition, nearest) * range;
}

Vector3 ObjComSkill::GetRandomSectorSkillDir(SkillType skillType, const Vector3& skillDir, bool bUI) const {
    const auto* range = mScps[skillType] ? mScps[skillType]->GetParam<SkillComParam_Range>() : nullptr;
    if (!range) return {};
    // Despite its name, nSectorAngle is used below as a sideways distance at the point ahead, not
    // as an angle. If that point is 1000 away, a shift of 100 turns the aim by about 6 degrees.
    const int32_t widest = range->nSectorAngle;
    if (widest <= 0) return skillDir;

    int32_t aside = 0;
    if (bUI)
        aside = ClientChance().Range(-widest, widest - 1);
    else
        aside = Match().mMT.Range(-widest, widest);
    const KyVector2 dir{CeilToInt(skillDir.x * G::UNIT), CeilToInt(skillDir.z * G::UNIT)};
    const KyVector2 from = mOwner->mComBase->mPosition;
    const KyVector2 ahead = from + dir * Match().mClientScheme->nShootBallBaseLength;

    // The turn is rounded up to hundredths, and recorded matches rely on it.
    const auto rounded = [](float part) { return static_cast<float>(CeilToInt(part * 100)) / 100; };
    const Quaternion look = Quaternion::LookRotation(static_cast<float>(dir.x), static_cast<float>(dir.z));
    // Rounding goes upward for either sign: 0.7071 becomes 0.71, and -0.7071 becomes -0.70.
    const Quaternion turn{rounded(look.x), rounded(look.y), rounded(look.z), rounded(look.w)};
    const Vector3 right = turn * Vector3{1, 0, 0};
    const auto shifted = [aside](int32_t place, float side) {
        return CeilToInt(static_cast<float>(place) + side * static_cast<float>(aside));
    };
    return G::JV2V(G::GetDir(from, {shifted(ahead.x, right.x), shifted(ahead.z, right.z)}));
}

void SkillCast::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mScp, mType, mIsFromStealth, mTargetList, mStep, mStartedType, mChannelTime, mIsChannelDone,
               mSlipLength, mChargePower, mIsAskedToEnd);
    if (mKeptRange) state.Add("mKeptRange", *mKeptRange);
    // A handler is a buff, which may have left its owner's list by now.
    const auto addHandler = [&state](std::string_view name, const auto* handler) {
        state.Add(name, handler != nullptr);
        // The cast yields null for a missing handler and for one that is no StateHolder; then only
        // its presence is recorded.
        if (const auto* holder = dynamic_cast<const StateHolder*>(handler)) state.Add(name, *holder);
    };
    addHandler("mSkillSlipHandler", mSkillSlipHandler.get());
    addHandler("mSkillLoopHandler", mSkillLoopHandler.get());
}

// m_Target and m_TargetList are left out: they serve the aim of the local player.
void ObjComSkill::AddTo(StateDigest& state) const {
    // The private counters belong here because they decide later animations and energy gains.
    ADD_FIELDS(state, mScps, mSkillIDs, nShootDoorID, mCooldown, mCast, mInputAim, mCurAnimIndex, mSlipMaxLength,
               mMoveLength, mElectricityWallID, m_nAnimIndex, m_nEnergyTime);
}

}  // namespace VoWorld
