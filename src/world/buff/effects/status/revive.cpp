/*
 * Brings a downed hero back step by step. Each execution counts the help of nearby team-mates,
 * heals him by a share that grows with it and shortens the expected time. The heal comes back as
 * an ObjHPChange event, which updates the displays or, at full HP, marks the buff as over. End
 * then does the actual reviving, so it is shared by full HP and by time running out.
 */
#include "world/buff/effects/status/revive.h"

#include <algorithm>
#include <utility>

#include "base/events/object_records.h"
#include "base/events/view_records.h"
#include "scheme/play/limits.h"
#include "world/hero/statistics.h"
#include "world/match_world.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"

namespace VoWorld {

namespace {

// Both radii are added, so the range is measured between the edges of the two. A RescueRange of
// 1000 and radii of 300 each allow 1600 between the centres.
bool CanRescue(const Obj& mate, const Obj& hero) {
    const int64_t reach =
        int64_t{mate.mComProp->Get(ObjPropID::RescueRange)} + hero.mComBase->mRadius + mate.mComBase->mRadius;
    return G::IsWithin(hero.mComBase->mPosition, mate.mComBase->mPosition, reach);
}

}  // namespace

bool SBuffRoleReviveInit::Init(const Dictionary& Params) {
    // TimeToRecover divides by this number, so it must not be 0.
    return ReadKey(Params, "HPRecover", nHPRecover, Limits::divisor) &&
           ReadKey(Params, "SpeedDiscrease", nSpeedDiscrease, Limits::percentChange) &&
           ReadKey(Params, "RescueKey", sRescueKey);
}

bool BuffRoleRevive::Start() {
    HoldPercent(ObjPropID::MoveSpeed, Param().nSpeedDiscrease);
    // This must precede UpdateRevive, which sends the time to the views. With "HPRecover" 5 and an
    // interval of 500 ms, 100 percent takes 20 executions, or 10000 ms.
    m_nWantTime = TimeToRecover(100);
    UpdateRevive(0, true, true);
    Listen(this, VoEventID::Obj, VoEventType::ObjHPChange, Owner().mID);
    return true;
}

void BuffRoleRevive::OnExecute(uint32_t nDeltaTime) {
    const int32_t help = GatherHelp();
    // Switched before the heal because UpdateRevive chooses the buff bar's text by
    // m_bShowRescueFX.
    ShowRescueFX(help > 0);
    // With "HPRecover" 5 and two helpers of 100 percent each, help is 200 and he regains 5 + 10 =
    // 15 percent. At an interval of 500 ms that takes 1500 ms off the time wanted.
    const int32_t percent = Clamp32(int64_t{Param().nHPRecover} + PercentOf(Param().nHPRecover, help));
    OwnerProp().OnHPRecoverPercent(percent);
    m_nWantTime -= TimeToRecover(percent);
    FireView(VoEventType::RoleReviveExecute, SRoleReviveExecuteContext{.nDeltaTime = nDeltaTime});
}

// Credits the team-mates who help now, and returns the sum of their RescuePercent.
int32_t BuffRoleRevive::GatherHelp() {
    // The scan covers everybody because the range belongs to each mate, not to the owner;
    // CanRescue does the real selection.
    constexpr uint32_t wholePitch = 9'999'999;
    int32_t help = 0;
    for (const Obj* mate : ScanFromOwner(SkillScan::CreateCircleScan(wholePitch, SkillScanTargetType::Teammate))) {
        if (!CanRescue(*mate, Owner())) continue;
        help += mate->mComProp->Get(ObjPropID::RescuePercent);
        // Help counts at every execution, but the credit is given once per mate for the life of
        // this buff.
        if (std::ranges::count(m_RescueIDs, mate->mID) > 0) continue;
        mate->GetCom<ObjComStatistics>()->OnRescue();
        m_RescueIDs.push_back(mate->mID);
    }
    return help;
}

// The milliseconds in which he regains nPercent without help; 0 unless the timing is Times.
int32_t BuffRoleRevive::TimeToRecover(int32_t nPercent) const {
    if (ExeType() != BuffExeType::Times) return 0;
    const float executions = static_cast<float>(nPercent) / static_cast<float>(Param().nHPRecover);
    return CeilToInt(static_cast<float>(mScp->nExeInterval) * executions);
}

bool BuffRoleRevive::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* change = As<SObjHPChangeContext>(context);
    // Damage doesn't move the displays; the next heal brings them up to date.
    if (!change || change->bIsDamage) return true;
    if (change->nCurHP < change->nMaxHp) {
        // The division rounds down, so 999 of 1000 HP shows as 99 and never as complete. The
        // product is taken in 64 bits so that high HP can't overflow it.
        UpdateRevive(Low32(int64_t{change->nCurHP} * 100 / change->nMaxHp), true, false);
        return true;
    }
    bInvalid = true;
    // Another heal may be reported before the buff is gone, and must not play the end effect and
    // sound again.
    if (std::exchange(m_bPlayFX, true)) return true;
    ShowFX(BuffFXType::End);
    PlayAudio(BuffAudioType::End);
    return true;
}

void BuffRoleRevive::End(bool /*bSelf*/) {
    Obj& hero = Owner();
    // The flags go before ObjRevive is fired, so its listeners find him without them.
    OwnerProp().DelFlag(ObjFlagID::Weak);
    OwnerProp().DelFlag(ObjFlagID::SkillForbidden);
    Match().mStatisticsCenter->ObjDeath(hero, false);
    hero.Events().FireExecute(VoEventID::Obj, VoEventType::ObjRevive, hero.mID);
    ShowRescueFX(false);
    hero.FireView(VoEventType::RoleReviveDone, SRoleReviveDoneContext{.nUserID = hero.mID}, true);
}

void BuffRoleRevive::ShowRescueFX(bool bShow) {
    // Acts only on a change; otherwise each execution would show or clear the effect anew.
    if (std::exchange(m_bShowRescueFX, bShow) == bShow) return;
    if (bShow)
        ShowFX(BuffFXType::Keep2);
    else
        ClearFX(BuffFXType::Keep2);
}

// Tells the views and the buff bar that he has that percent of his HP. They show what is missing.
void BuffRoleRevive::UpdateRevive(int32_t percent, bool start, bool enter) const {
    // At 30 percent both displays get 70. The time fields therefore carry a percentage here, which
    // bUsePercent tells the buff bar.
    const int32_t missing = 100 - percent;
    const SReviveContext progress{.bStart = start,
                                  .fTime = static_cast<float>(missing),
                                  .nID = Owner().mID,
                                  .nWantTime = start ? m_nWantTime : 0,
                                  .bEnter = enter};
    Owner().FireView(VoEventType::RoleRevive, progress, true);
    FireView(VoEventType::OnAddBuff,
             SObjViewOnAddBuffContext{.bEnd = !start,
                                      .bShowBuffName = true,
                                      .sBuffNameKey = m_bShowRescueFX ? Param().sRescueKey : mScp->sBuffNameKey,
                                      .bShowTime = true,
                                      .nTimeLength = missing,
                                      .nPriority = mScp->nPriority,
                                      .nSerialNumber = mSerialNumber,
                                      .bUsePercent = true});
}

void BuffRoleRevive::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_RescueIDs, m_nWantTime, m_bShowRescueFX, m_bPlayFX);
}

}  // namespace VoWorld
