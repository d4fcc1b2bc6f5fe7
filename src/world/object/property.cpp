/*
 * Keeps the numbers and counted flags of an object on the pitch, and tells the views, the scripts
 * and other components when some of them change. Create fills a table of properties from a hero's
 * row; without a row the table stays empty and the flags are what is left to use. A change goes
 * through Add, AddPercent or AddMilPercent, which store it apart from the base, and OnAffixChange
 * then works out the current value anew. OnDeath drops flags and changes together and raises a
 * counter, by which whoever holds a change can see that there is nothing left to undo.
 */
#include "world/object/property.h"

#include <algorithm>

#include "base/events/scene_records.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "base/text/enum_name.h"
#include "base/text/format.h"
#include "scheme/play/roles.h"
#include "scheme/settings/client.h"
#include "world/object/movement.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

namespace {

void FireMusicBoxChange(const Obj& owner, bool bEnable) {
    SSceneLightingContext context;
    context.bEnable = bEnable;
    owner.FireView(VoEventType::MusicBoxChange, context);
}

}  // namespace

// The bounds passed end one before Max, because Max is the size of the property table and not an
// entry in it.
bool ReadProp(const Dictionary& Params, std::string_view key, ObjPropID& nPropID) {
    return ReadKey(Params, key, nPropID, ObjPropID::MaxHP, Before(ObjPropID::Max));
}

// nPropID must be known before this call, since it decides whether speedBounds apply. For a
// property that isn't one of the speeds listed here, speedBounds are ignored.
bool ReadPropChange(const Dictionary& Params, std::string_view key, int32_t& nChange, ObjPropID nPropID,
                    Bounds speedBounds) {
    using enum ObjPropID;
    const bool isSpeed = nPropID == MoveSpeed || nPropID == ShootSpeed || nPropID == ShootDoorSpeed ||
                         nPropID == ShootreBoundSpeed || nPropID == BallControlSpeed;
    return isSpeed ? ReadKey(Params, key, nChange, speedBounds) : ReadKey(Params, key, nChange);
}

// Both percentages refer to number alone and not to the flat amount. With number 400, a flat 20,
// 10 percent and 5 thousandths, thousandths is 105, the share is 400 * 105 / 1000 = 42 and the
// result is 462. The product is taken in 64 bits, so that a large number with a large percentage
// doesn't overflow before the clamp.
int32_t SPropInfo::Apply(int32_t number) const {
    const int64_t thousandths = Clamp32(m_nAffix_MilPercent + int64_t{m_nAffix_Percent} * 10);
    return std::max(0, Clamp32(int64_t{number} + m_nAffix + number * thousandths / 1000));
}

std::string SPropInfo::ToString() const {
    // The two percentages are joined in thousandths and shown in percent: 10 percent and 5
    // thousandths appear as 10.5.
    return Format("初始:{0}  真实:{1}  附加:{2}  附加百分比:{3}", m_nBase, m_nCur, m_nAffix,
                  static_cast<float>(m_nAffix_MilPercent + m_nAffix_Percent * 10) * 0.1f);
}

bool ObjComProp::Create(const SObjComPropInit& init) {
    m_bHavePropList = init.roleScp != nullptr;
    // Without a row all entries keep the kind None, so Find returns null for every id, and
    // m_UltimateSkillInfo stays null as well.
    if (!m_bHavePropList) return true;

    FillPropList(*init.roleScp, init.nHP);
    m_nSpeedMin = Match().mClientScheme->nMoveSpeedMin;
    m_UltimateSkillInfo = std::make_shared<SSkillCD>();
    m_UltimateSkillInfo->nSkillType = SkillType::Ultimate;
    // The energy plays the part of the time passed, so the maximum energy is the length of this
    // cooldown.
    m_UltimateSkillInfo->nCoolTime = init.roleScp->nMaxEnergy;
    return true;
}

// Every property of a hero: what it starts from (a field of his row, nHP or a fixed number), and its kind if that isn't
// General.
void ObjComProp::FillPropList(const SScpRole& row, uint32_t nHP) {
    using enum ObjPropID;
    using Kind = SPropInfoKind;
    // Replaces the whole entry, so the affixes start at 0. An id that isn't added below keeps the
    // kind None and counts as missing.
    const auto add = [this](ObjPropID nID, int64_t base, Kind kind = Kind::General) {
        const int32_t value = Low32(base);
        At(nID) = {.m_nCur = value, .m_nBase = value, .mKind = kind};
    };
    add(MaxHP, nHP);
    add(Damage, row.nDamage);
    add(ShootSpeed, row.nShootSpeed, Kind::ShootSpeed);
    add(ShootA, row.nShootA);
    add(MoveSpeed, row.nSpeed, Kind::MoveSpeed);
    add(MaxEnergy, row.nMaxEnergy);
    add(EnergyRecover, 0);
    add(BallControlSpeed, 0);
    add(BallControlRange, 0);
    add(ShootForce, 0);
    add(HPRecover, row.nHPRecover);
    add(HP, nHP, Kind::HP);
    add(Energy, 0, Kind::Energy);
    add(OffWarTime, 0, Kind::Value);
    add(OffWarRecoverTime, 0, Kind::Value);
    add(HitWallTime, 0, Kind::Value);
    add(BallID, 0, Kind::Value);
    add(HoldBallTime, 0, Kind::Value);
    add(BallControlID, 0, Kind::Value);
    add(FollowRange, row.nFollowRange);
    add(StealthTime, 0, Kind::Value);
    add(PickupOffset, row.nPickUpOffset);
    add(RescueRange, row.nRescueRange);
    add(RescuePercent, row.nRescuePercent);
    add(ShootreBoundSpeed, 0);
    add(ShootDoorRange, row.nShootDoorRange);
    add(LastPassBallTime, 0, Kind::Value);
    add(LastShootTime, 0, Kind::Value);
    // A base of 100 makes the property a percentage that starts out neutral.
    add(StaticBuffTimePercent, 100);
    add(SlipLengthPercent, 100);
    add(AffixDamage, 0, Kind::Affix);
    add(PickupScenePropRange, 0);
    add(RobRange, row.nRobRange);
    add(RobInterval, row.nRobInterval);
    add(InterceptRange, row.nInterceptRange);
    add(InterceptInterval, row.nInterceptInterval);
    add(PickupRange, row.nPickupRange);
    add(PickupInterval, row.nPickupInterval);
    add(HoldSpeedSub, row.nHoldSpeedSub);
    add(HoldSpeedSubInterval, row.nHoldSpeedSubInterval);
    add(HoldSpeedSubMax, row.nHoldSpeedSubMax);
    add(HoldInvincible, row.nHoldInvincible);
    add(PassInvincible, row.nPassInvincible);
    add(ShootInvincibleEnemy, row.nShootInvincibleEnemy);
    add(ShootInvincibleTeam, row.nShootInvincibleTeam);
    add(PickupAbsoluteRangeEnemy, row.nPickupAbsoluteRangeEnemy);
    add(AffixDeathTime, 0, Kind::Affix);
    add(AffixSkillCD, 0, Kind::AffixSkillCD);
    add(ShootDoorSpeed, 0, Kind::Affix);
    add(HoldInvincible_SubSpeed, 100);
    add(BeCurePercent, 100);
    add(KillForceHMin, row.nKillForceHMin);
    add(KillForceHMax, row.nKillForceHMax);
    add(KillForceVMin, row.nKillForceVMin);
    add(KillForceVMax, row.nKillForceVMax);
    add(MaxWater, 0, Kind::Value);
    add(CurWater, 0, Kind::Water);
    add(PickupAngle, row.nPickupAngle);
    add(PickupSmallR, row.nPickupSmallR);
    add(PickupAbsoluteRangeTeam, row.nPickupAbsoluteRangeTeam);
    add(MoveSpeedIndex, 0, Kind::Value);
}

// The two counters at the top rise by the elapsed milliseconds until they are set anew or OnDeath
// puts them back to 0. They go on while the object is dead, as they come before the check for
// that.
void ObjComProp::Update(uint32_t nDeltaTime) {
    const auto time = static_cast<int32_t>(nDeltaTime);
    At(ObjPropID::LastPassBallTime).m_nCur += time;
    At(ObjPropID::LastShootTime).m_nCur += time;
    m_HPRecoverInterval += nDeltaTime;
    if (m_HPRecoverInterval < 1000 || IsDead()) return;
    // Takes off one second instead of clearing, so that the rest counts towards the next one:
    // after 31 steps of 33 ms the interval is 1023 and 23 stay. The second is used up at full HP
    // too, so no healing is saved for later.
    m_HPRecoverInterval -= 1000;
    const int32_t recover = Get(ObjPropID::HPRecover);
    if (recover > 0 && Get(ObjPropID::HP) < Get(ObjPropID::MaxHP)) OnHPRecover(recover);
}

// The hooks are removed here and not in OnDeath, because they outlast a death but not a restart of
// play.
void ObjComProp::Reset() {
    RemoveDamageEvents();
    OnDeath();
}

// Clears all flags and puts every property back to its base value, except HP and Energy.
void ObjComProp::OnDeath() {
    // Whoever remembers a change compares this count with an earlier one. Without the step it
    // would subtract a change that is no longer there.
    ++m_nResetCount;
    m_FlagList.fill(0);
    // The counters are 0 already and DelFlag leaves them so; the call is there to tell the UI that
    // the ball is gone.
    SetHaveBallFlag(false);
    for (SPropInfo& prop : m_PropList) {
        if (prop.mKind == SPropInfoKind::HP || prop.mKind == SPropInfoKind::Energy) continue;
        // Keeps only the base and the kind; the affixes not named here become 0.
        prop = {.m_nCur = prop.m_nBase, .m_nBase = prop.m_nBase, .mKind = prop.mKind};
        if (prop.mKind == SPropInfoKind::ShootSpeed) UpdateShootRange();
    }
    // Filling the list with 0 bypasses DelFlag, which would have fired this event for NoMusicBox.
    FireMusicBoxChange(*mOwner, true);
}

// HP and Energy give a constant 0 because OnDeath skips them. EnergyRecover can also lose its
// changes in SetEnergyRecover, so both counts are summed, and either event alters the result.
uint32_t ObjComProp::ResetCount(ObjPropID nID) const {
    if (nID == ObjPropID::HP || nID == ObjPropID::Energy) return 0;
    return nID == ObjPropID::EnergyRecover ? m_nResetCount + m_nEnergyRecoverCount : m_nResetCount;
}

// Lets the callers go on with 0 when an object lacks the property, and leaves a warning with the
// operation and the id.
int32_t ObjComProp::Missing(const char* operation, ObjPropID nID) const {
    TRACE::LogWarning("ObjComProp::{0} Function is NULL, id={1}", operation, EnumName(nID));
    return 0;
}

void ObjComProp::Set(ObjPropID nID, int32_t value) {
    if (KindOf(nID) == SPropInfoKind::Value)
        At(nID).m_nCur = value;
    else
        Missing("Set", nID);
}

// Returns num as it was asked for, even if a limit cut it short: 100 added to 950 of 1000 HP gives
// 1000 and still returns 100. For a missing property it returns 0.
int32_t ObjComProp::Add(ObjPropID nID, int32_t num) {
    if (!Find(nID)) return Missing("Set", nID);
    SPropInfo& prop = At(nID);
    // The inner max keeps the upper bound from falling below the lower one, which std::clamp
    // doesn't allow. The sum is made in 64 bits, so a huge num ends at a limit instead of wrapping
    // round.
    const auto addUpTo = [&prop, num](int32_t max) {
        prop.m_nCur = Low32(std::clamp<int64_t>(int64_t{prop.m_nCur} + num, 0, std::max(max, 0)));
    };
    switch (prop.mKind) {
        case SPropInfoKind::Value:
            prop.m_nCur = num;
            break;
        case SPropInfoKind::HP:
            addUpTo(Get(ObjPropID::MaxHP));
            break;
        case SPropInfoKind::Water:
            addUpTo(Get(ObjPropID::MaxWater));
            break;
        case SPropInfoKind::Energy:
            // A follower shares the energy of his parent: the change, its limit and the news of it
            // all belong to the parent's component.
            if (mOwner->mIsFollowObj && mOwner->mParentObj) return mOwner->mParentObj->mComProp->Add(nID, num);
            addUpTo(Get(ObjPropID::MaxEnergy));
            OnEnergyChange();
            break;
        default:
            // Only the sum of the flat changes is stored, so they can be undone in any order.
            prop.m_nAffix += num;
            OnAffixChange(prop);
            if (prop.mKind == SPropInfoKind::ShootSpeed) UpdateShootRange();
    }
    return num;
}

// Percentages add up and don't compound: 10 and then 20 on a base of 400 give 520, not 528.
int32_t ObjComProp::AddPercent(ObjPropID nID, int32_t nPercent) {
    if (!Find(nID)) return Missing("SetPercent", nID);
    At(nID).m_nAffix_Percent += nPercent;
    OnAffixChange(At(nID));
    return nPercent;
}

int32_t ObjComProp::AddMilPercent(ObjPropID nID, int32_t nMilPercent) {
    if (!Find(nID)) return Missing("SetMilPercent", nID);
    At(nID).m_nAffix_MilPercent += nMilPercent;
    OnAffixChange(At(nID));
    return nMilPercent;
}

// Must follow each change of an affix, or m_nCur goes stale. The kinds Affix and AffixSkillCD
// leave m_nCur alone, since their affixes act on a number that is passed in later.
void ObjComProp::OnAffixChange(SPropInfo& prop) {
    if (prop.mKind == SPropInfoKind::Affix) return;
    if (prop.mKind == SPropInfoKind::AffixSkillCD) {
        if (mOwner->mComSkill) mOwner->mComSkill->mCooldown.UpdateSkillCD();
        return;
    }
    // Starts from the base each time and not from the last value, so rounding errors don't pile
    // up.
    prop.m_nCur = prop.Apply(prop.m_nBase);
    if (prop.mKind != SPropInfoKind::MoveSpeed) return;
    // The floor raises the result only and leaves the affixes as they are. When a strong slowdown
    // is taken back, the speed therefore returns to what the other changes give.
    prop.m_nCur = std::max(prop.m_nCur, m_nSpeedMin);
    if (mOwner->mComMove) mOwner->mComMove->SendMoveCommand(prop.m_nCur, OCMoveType::Update);
}

// The range of the shoot skill is the distance that a shot covers until it stops.
void ObjComProp::UpdateShootRange() {
    // Speed squared over twice the slowing: 3000 and 1500 give 9000000 / 3000 = 3000. Without a
    // range entry, or with no slowing to divide by, nothing is changed.
    auto& range = mSkillRangeInfo[SkillType::Shoot];
    const int64_t speed = Get(ObjPropID::ShootSpeed);
    const int64_t slowing = Get(ObjPropID::ShootA);
    if (!range || slowing == 0) return;
    range->nNormalRange = Low32(speed * speed / (2 * slowing));
    // The new value has overwritten whatever AddSkillRange had added, and the count lets its
    // holder notice.
    ++m_nRangeResetCount[SkillType::Shoot];
}

std::string ObjComProp::GetPropDesc(ObjPropID nID) const {
    const SPropInfo* prop = Find(nID);
    return prop ? prop->ToString() : std::string();
}

// A missing property leaves number as it is and logs nothing, unlike Get, so the GetReal functions
// also work on an object without properties.
int32_t ObjComProp::Affixed(ObjPropID nID, int32_t number) const {
    const SPropInfo* prop = Find(nID);
    return prop ? prop->Apply(number) : number;
}

uint32_t ObjComProp::GetRealSkillCD(uint32_t nCoolTime) const {
    return static_cast<uint32_t>(Affixed(ObjPropID::AffixSkillCD, static_cast<int32_t>(nCoolTime)));
}

// Compares the final speed with the base, so flat changes and the minimum speed count too: 500 on
// a base of 400 gives 25. It is negative for a slowed hero.
int32_t ObjComProp::GetMoveSpeedAddPercent() const {
    const SPropInfo* speed = Find(ObjPropID::MoveSpeed);
    return speed && speed->m_nBase != 0 ? (speed->m_nCur - speed->m_nBase) * 100 / speed->m_nBase : 0;
}

int32_t ObjComProp::mShootTime() const {
    const int32_t slowing = Get(ObjPropID::ShootA);
    return slowing != 0 ? Get(ObjPropID::ShootSpeed) / slowing : 0;
}

void ObjComProp::AddFlag(ObjFlagID nFlag) {
    ++m_FlagList[static_cast<uint8_t>(nFlag)];
    if (nFlag == ObjFlagID::NoMusicBox) FireMusicBoxChange(*mOwner, false);
}

// The count stops at 0. A DelFlag too many would otherwise cancel a later AddFlag.
void ObjComProp::DelFlag(ObjFlagID nFlag) {
    int32_t& count = m_FlagList[static_cast<uint8_t>(nFlag)];
    if (count > 0) --count;
    if (nFlag == ObjFlagID::NoMusicBox) FireMusicBoxChange(*mOwner, true);
}

// A decoy is held with HaveBall and IsFakeBall together, so letting go takes one count off both.
// For a real ball the second step finds 0 and does nothing.
void ObjComProp::SetHaveBallFlag(bool bSet) {
    if (bSet) {
        AddFlag(ObjFlagID::HaveBall);
    } else {
        DelFlag(ObjFlagID::HaveBall);
        DelFlag(ObjFlagID::IsFakeBall);
    }
    if (mOwner->IsOfLocalPlayer()) VoHelper::FreshUI({"HoldBoll", bSet});
}

namespace {

// The flag that forbids skills of that type, or 0 if there is none.
ObjFlagID ForbiddingFlag(SkillType type) {
    switch (type) {
        case SkillType::Attack:
            return ObjFlagID::AttackForbidden;
        case SkillType::ActorSkill:
            return ObjFlagID::ActorSkillForbidden;
        case SkillType::Ultimate:
            return ObjFlagID::UltimateForbidden;
        case SkillType::Shoot:
            return ObjFlagID::ShootForbidden;
        case SkillType::Max:
            return ObjFlagID::SkillForbidden;
        default:
            return ObjFlagID{};
    }
}

}  // namespace

// The scripts are told even for a type that has no flag of its own.
void ObjComProp::SetSkillFlag(SkillType type, bool bSet) {
    const ObjFlagID flag = ForbiddingFlag(type);
    if (flag != ObjFlagID{}) {
        if (bSet)
            AddFlag(flag);
        else
            DelFlag(flag);
    }
    ShowSkillFlag(type, bSet);
}

void ObjComProp::ShowSkillFlag(SkillType type, bool bSet) const {
    if (mOwner->mIsLocalClient) VoHelper::FreshUI({"SetSkillFlag", std::vector<int32_t>{type, bSet}});
}

// SkillForbidden covers every type, including those without a flag of their own.
bool ObjComProp::CheckeSkillFlag(SkillType type) const {
    const ObjFlagID flag = ForbiddingFlag(type);
    return HasFlag(ObjFlagID::SkillForbidden) || (flag != ObjFlagID{} && HasFlag(flag));
}

// The division rounds down, so 1 of 1000 HP gives 0. A result of 0 doesn't mean that the object is
// dead.
int32_t ObjComProp::GetHPPercent() const {
    const int32_t most = Get(ObjPropID::MaxHP);
    return most > 0 ? Low32(int64_t{Get(ObjPropID::HP)} * 100 / most) : 0;
}

// Raising the count tells holders of earlier changes that these went with the old entry.
void ObjComProp::SetEnergyRecover(uint32_t nValue) {
    const auto value = static_cast<int32_t>(nValue);
    ++m_nEnergyRecoverCount;
    At(ObjPropID::EnergyRecover) = {.m_nCur = value, .m_nBase = value, .mKind = SPropInfoKind::General};
}

// Adds one portion; Update doesn't call it, so the caller sets the pace. A follower's own rate
// fills his parent's energy.
void ObjComProp::EnergyRecover() {
    Add(ObjPropID::Energy, Get(ObjPropID::EnergyRecover));
}

void ObjComProp::ClearEnergy() {
    Add(ObjPropID::Energy, -Get(ObjPropID::MaxEnergy));
    if (mOwner->mIsLocalClient) {
        m_UltimateSkillInfo->nTimePass = 0;
        VoHelper::FreshUI({"SkillCD", m_UltimateSkillInfo});
    }
    mOwner->FireView(VoEventType::EnergyClear);
}

// Runs only when Energy itself changes, so a new MaxEnergy reaches the display with the next
// change of Energy. EnergyFull fires again on each change that leaves the energy full, not just on
// the first.
void ObjComProp::OnEnergyChange() {
    if (IsEnergyFull()) mOwner->FireView(VoEventType::EnergyFull);
    if (!mOwner->mIsLocalClient) return;
    m_UltimateSkillInfo->nTimePass = static_cast<uint32_t>(Get(ObjPropID::Energy));
    m_UltimateSkillInfo->nCoolTime = static_cast<uint32_t>(Get(ObjPropID::MaxEnergy));
    VoHelper::FreshUI({"SkillCD", m_UltimateSkillInfo});
}

// The sum is capped at 3000 ms: 2900 and another 200 give 3000.
void ObjComProp::AddHitWallTime(uint32_t nTime) {
    Set(ObjPropID::HitWallTime, Low32(std::min<int64_t>(int64_t{Get(ObjPropID::HitWallTime)} + nTime, 3000)));
}

void ObjComProp::ClearHitWallTime() {
    Set(ObjPropID::HitWallTime, 0);
}

void ObjComProp::ResetOffWarTime() {
    Set(ObjPropID::OffWarTime, 0);
    Set(ObjPropID::OffWarRecoverTime, 0);
}

void ObjComProp::SetOffWarTime(int32_t nTime) {
    Set(ObjPropID::OffWarTime, nTime);
    // A full second is credited in advance, so once nTime reaches the threshold the next check of
    // a hurt object succeeds without another second of waiting.
    Set(ObjPropID::OffWarRecoverTime, 1000);
}

// With steps of 100 and nTimeCheck 5000, starting from ResetOffWarTime, the 50th call reaches the
// threshold and already counts towards the second timer. The 59th call returns true, and then
// every tenth. At full HP both timers stand still and keep their values.
bool ObjComProp::OnOffWarTimeCheck(int32_t nTime, int32_t nTimeCheck) {
    if (Get(ObjPropID::HP) >= Get(ObjPropID::MaxHP)) return false;
    Set(ObjPropID::OffWarTime, Get(ObjPropID::OffWarTime) + nTime);
    if (Get(ObjPropID::OffWarTime) < nTimeCheck) return false;
    Set(ObjPropID::OffWarRecoverTime, Get(ObjPropID::OffWarRecoverTime) + nTime);
    if (Get(ObjPropID::OffWarRecoverTime) < 1000) return false;
    Set(ObjPropID::OffWarRecoverTime, Get(ObjPropID::OffWarRecoverTime) - 1000);
    return true;
}

void ObjComProp::SetSkillRangeInfo(SkillType type, const SkillComParam_Range& param) {
    mSkillRangeInfo[type] = {
        .nRangeType = param.nRangeType,
        .nNormalRange = param.nNormalRange,
        .nAIRange = param.nAIRange,
        .nTargetType = param.nTargetType,
        .nSectorAngle = param.nSectorAngle,
        .nRectWidth = param.nRectWidth,
        .nCircle2Range = param.nCircle2Range,
        .nScanRange = param.nScanRange,
        .nDirType = param.nDirType,
    };
    ++m_nRangeResetCount[type];
    // For a shot the range from the table gives way to the one computed from speed and slowing.
    // This has to come after the entry is filled, as UpdateShootRange does nothing without one.
    if (type == SkillType::Shoot) UpdateShootRange();
}

// A result of 0 tells the caller that nothing was added, because the type is out of bounds or has
// no range yet. The addition lasts until the range is set anew.
int32_t ObjComProp::AddSkillRange(SkillType type, int32_t range) {
    if (type < 0 || type >= SkillType::Max || !mSkillRangeInfo[type]) return 0;
    mSkillRangeInfo[type]->nNormalRange += range;
    return range;
}

void ObjComProp::AddFollow(uint32_t nID) {
    m_FollowIDList.push_back(nID);
}

// Removes one entry and keeps the order of the rest; an unknown id is ignored.
void ObjComProp::RemoveFollow(uint32_t nID) {
    const auto place = std::find(m_FollowIDList.begin(), m_FollowIDList.end(), nID);
    if (place != m_FollowIDList.end()) m_FollowIDList.erase(place);
}

// m_UltimateSkillInfo is left out: it is kept up for the local player only.
void ObjComProp::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_bHavePropList);
    for (size_t id = 0; id < m_PropList.size(); ++id) {
        if (m_PropList[id].mKind == SPropInfoKind::None) continue;
        state.AddNamed([id] { return EnumName(static_cast<ObjPropID>(id)); }, m_PropList[id]);
    }
    // Few of the flags are ever set, so only those are added.
    for (size_t id = 0; id < m_FlagList.size(); ++id) {
        if (m_FlagList[id] == 0) continue;
        // The number of the flag goes in with its count, so that equal counts of two different
        // flags don't look the same.
        state.AddNamed([id] { return EnumName(static_cast<ObjFlagID>(id)); }, std::pair(id, m_FlagList[id]));
    }
    // The hooks are pointers, which differ from one process to another, so only how many there are
    // is added.
    ADD_FIELDS(state, mSkillRangeInfo, m_FollowIDList, mDamageEvents.size(), m_HPRecoverInterval, m_nSpeedMin,
               m_nResetCount, m_nEnergyRecoverCount, m_nRangeResetCount);
}

}  // namespace VoWorld
