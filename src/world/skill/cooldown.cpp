/*
 * Keeps one record per skill ID and counts the time that has passed, not the time that is left.
 * InitCD or SetCD creates the record, StartCD sets it back at a cast, Update and ReduceCD move it
 * on through CoolTime, and IsReady compares it with its limits. The records are shared pointers
 * because the view is handed the same record when its display is refreshed.
 */
#include "world/skill/cooldown.h"

#include <algorithm>

#include "base/log.h"
#include "base/script_bridge.h"
#include "scheme/play/skills.h"
#include "world/object/property.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// In milliseconds, the least time between two refreshes of a running cooldown. A cast refreshes
// the view at once.
constexpr uint32_t uiInterval = 100;

}  // namespace

SSkillCD* SkillCooldown::Find(uint32_t nSkillID) const {
    const auto found = std::ranges::find_if(m_CDList, [nSkillID](const auto& cd) { return cd->nSkillID == nSkillID; });
    return found == m_CDList.end() ? nullptr : found->get();
}

void SkillCooldown::InitCD(const SScpSkill& scp, SkillType skillType) {
    const SSkillCD* known = Find(scp.nID);
    if (!known) {
        SSkillCD& cd = Add(scp.nID, scp.nCoolTime, skillType);
        cd.nMaxCount = scp.nMaxCount;
        cd.nNextCoolTime = scp.nOverHeatingCoolTime;
        // The pause counts as over from the start, so it doesn't hold back the first cast.
        cd.nNextPassTime = scp.nOverHeatingCoolTime;
        if (scp.bDefaultCool && cd.nMaxCount > 0) cd.nCurCount = 1;
        // This copies the time that Add has already adjusted, since IsReady compares with that one
        // and not with the table's.
        if (scp.bDefaultCool && cd.nMaxCount == 0) cd.nTimePass = cd.nCoolTime;
        known = &cd;
    }
    TRACE::LogWarning("SkillCooldown::InitCD Skill ID={0}, nCoolTime={1}, TimePass={2}", scp.nID, scp.nCoolTime,
                      known->nTimePass);
}

void SkillCooldown::SetCD(uint32_t nSkillID, uint32_t nCoolTime, uint32_t nTimePass, SkillType nSkillType) {
    if (!Find(nSkillID)) Add(nSkillID, nCoolTime, nSkillType).nTimePass = nTimePass;
}

// Callers must have made sure with Find that the skill has no record yet. The reference stays good
// when the list grows, because the list holds only pointers.
SSkillCD& SkillCooldown::Add(uint32_t nSkillID, uint32_t nCoolTime, SkillType nSkillType) {
    SSkillCD& cd = *m_CDList.emplace_back(std::make_shared<SSkillCD>());
    cd.nSkillID = nSkillID;
    cd.nBaseCoolTime = nCoolTime;
    cd.nCoolTime = m_SkillCom.mOwner->mComProp->GetRealSkillCD(nCoolTime);
    cd.nSkillType = nSkillType;
    // A full interval makes the next CoolTime refresh the view without a wait.
    cd.nUIPassTime = uiInterval;
    return cd;
}

void SkillCooldown::StartCD(uint32_t nSkillID) {
    for (const auto& cd : m_CDList) {
        if (cd->nSkillID != nSkillID) continue;
        cd->nUIPassTime = 0;
        if (cd->nMaxCount > 0) {
            // nTimePass is left alone here, so a cast doesn't lose the progress towards the next
            // stored one.
            if (cd->nCurCount > 0) --cd->nCurCount;
            cd->nNextPassTime = 0;
        } else {
            cd->nTimePass = 0;
        }
        FreshUI(cd);
    }
}

void SkillCooldown::ReduceCD(uint32_t nSkillID, uint32_t nTime) {
    // The affix speed scales this too: at an affix of 50, an nTime of 1000 counts as 1500.
    for (const auto& cd : m_CDList)
        if (cd->nSkillID == nSkillID) CoolTime(cd, nTime);
}

bool SkillCooldown::IsReady(uint32_t nSkillID) const {
    const SSkillCD* cd = Find(nSkillID);
    if (!cd) return true;
    if (cd->nMaxCount > 0) return cd->nCurCount > 0 && cd->nNextPassTime >= cd->nNextCoolTime;
    return cd->nTimePass >= cd->nCoolTime;
}

void SkillCooldown::Update(uint32_t nDeltaTime) {
    for (const auto& cd : m_CDList)
        CoolTime(cd, nDeltaTime);
}

void SkillCooldown::CoolTime(const std::shared_ptr<SSkillCD>& cd, uint32_t time) {
    // An affix of -100 or less stops the cooldown but never turns it back. At an affix of 50, 33
    // ms count as 150 * 33 / 100 = 49, and the fraction is lost.
    const int64_t speed = std::max<int64_t>(0, 100 + int64_t{m_AffixCooldownSpeed[cd->nSkillType]});
    const auto step = static_cast<uint32_t>(speed * time / 100);
    cd->nUIPassTime += time;
    if (cd->nMaxCount > 0) {
        cd->nNextPassTime += step;
        FreshUIAtTimes(cd);
        // No cast is regained during the pause after a cast or while the store is full, so
        // nTimePass stands still.
        if (cd->nNextPassTime < cd->nNextCoolTime || cd->nCurCount >= cd->nMaxCount) return;
    }
    cd->nTimePass += step;
    if (cd->nMaxCount > 0 && cd->nTimePass >= cd->nCoolTime) {
        ++cd->nCurCount;
        // One call regains at most one cast and drops the surplus: 990 + 33 of 1000 goes to 0, not
        // to 23.
        cd->nTimePass = 0;
    }
    FreshUIAtTimes(cd);
}

void SkillCooldown::UpdateSkillCD() {
    for (const auto& cd : m_CDList) {
        // A cool time of 0 would divide by zero below.
        if (cd->nCoolTime == 0) continue;
        // The share must be taken before nCoolTime changes. With 3000 of 8000 passed it is 37
        // percent, so a new time of 6000 gives 2220.
        const uint64_t percent = uint64_t{cd->nTimePass} * 100 / cd->nCoolTime;
        cd->nCoolTime = m_SkillCom.mOwner->mComProp->GetRealSkillCD(cd->nBaseCoolTime);
        cd->nTimePass = static_cast<uint32_t>(percent * cd->nCoolTime / 100);
    }
}

void SkillCooldown::ResetSkillCount(SkillType skillType) {
    for (const auto& cd : m_CDList) {
        if (cd->nSkillType != skillType || cd->nMaxCount == 0) continue;
        cd->nCurCount = 0;
        FreshUI(cd);
    }
}

// Only the cooldown of a skill that is on one of the local player's buttons is shown.
bool SkillCooldown::IsShown(const SSkillCD& cd) const {
    const SScpSkill* shown = m_SkillCom.mScps[cd.nSkillType];
    return m_SkillCom.mOwner->mIsLocalClient && shown && shown->nID == cd.nSkillID;
}

void SkillCooldown::FreshUI(const std::shared_ptr<SSkillCD>& cd) const {
    if (IsShown(*cd)) VoHelper::FreshUI({"SkillCD", cd});
}

void SkillCooldown::FreshUIAtTimes(const std::shared_ptr<SSkillCD>& cd) const {
    // For a hidden cooldown nUIPassTime keeps growing, so it is refreshed at the first update
    // after it is shown.
    if (cd->nUIPassTime < uiInterval || !IsShown(*cd)) return;
    cd->nUIPassTime = 0;
    FreshUI(cd);
}

}  // namespace VoWorld
