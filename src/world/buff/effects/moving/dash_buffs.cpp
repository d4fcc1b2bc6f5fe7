/*
 * Lets a dash act on the enemies it meets. The dash calls OnSlip as it moves, which hands over to
 * the subclass's MeetEnemies once the buff has started. There FindEnemies scans around the new
 * position, and Catch records ids in m_TmpList, which tells old acquaintances from new ones. When
 * the dash is over, by whatever way, bInvalid is set to let the buff go.
 */
#include "world/buff/effects/moving/dash_buffs.h"

#include <algorithm>

#include "scheme/play/limits.h"
#include "world/buff/effects/moving/slides.h"
#include "world/hero/damage.h"
#include "world/object/camp.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/give_buffs.h"
#include "world/skill/steps/moving/dash.h"
#include "world/skill/view_parameters.h"

namespace VoWorld {

bool SBuffSlipEnemyScanInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "range", nRange, Limits::distance);
}

bool DashBuff::Start() {
    m_nCamp = Owner().mComCamp->mCamp;
    ShowFX(BuffFXType::Keep);
    PlayAudio(BuffAudioType::Keep);
    PlayAudio(BuffAudioType::Start);
    return true;
}

SkillComResult DashBuff::OnSlip(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) {
    return HasStarted() ? MeetEnemies(skill, pos, dir) : SkillComResult::Wait;
}

bool DashBuff::OnSlipEnd(ObjComSkill& /*skill*/, KyVector2 /*pos*/, KyVector2 /*dir*/) {
    bInvalid = true;
    // Tells whether the dash met anyone, which BuffSlipEnemyScanNearest needs for its animation.
    return !m_TmpList.empty();
}

void DashBuff::FindEnemies(KyVector2 pos, std::vector<Obj*>& found, int32_t maxCount) const {
    SkillScan scan =
        SkillScan::CreateCircleScan(static_cast<uint32_t>(Param().nRange), SkillScanTargetType::Enemy, maxCount);
    scan.nScanObjID = mCreatorID;
    scan.centerPos = pos;
    scan.camp = m_nCamp;
    // The scan stands at pos with a radius of 1 instead of the owner's own, so the range counts
    // from his centre and not from his edge.
    scan.radius = 1;
    // Callers pass lists that they reuse, so the enemies of the step before must go first.
    found.clear();
    Owner().Objects().Scan(scan, found);
}

bool DashBuff::Catch(const Obj& enemy) {
    if (std::ranges::count(m_TmpList, enemy.mID) > 0) return false;
    m_TmpList.push_back(enemy.mID);
    return true;
}

// SlipEnemyDrag

SkillComResult BuffSlipEnemyDrag::MeetEnemies(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) {
    FindEnemies(pos, m_TargetList);
    for (Obj* enemy : m_TargetList) {
        // An enemy stays in range while he is dragged along. Without this test he would get a new
        // slide at every step.
        if (!Catch(*enemy)) continue;
        const int32_t nSpeed = skill.mCast.mScp->GetParam<SkillComParam_Slip>()->nSpeed;
        // He is pushed only for what is left of the dash: with a maximum of 5000 and 2000 already
        // covered, his slide gets 3000.
        const int32_t nLength = skill.mSlipMaxLength - skill.mCast.mSlipLength;
        BuffSlip::Push(*enemy, Owner().mID, {.nSpeed = nSpeed, .nLength = nLength, .bStatic = true}, dir);
    }
    return SkillComResult::Wait;
}

bool BuffSlipEnemyDrag::OnSlipEnd(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) {
    // Ids are kept instead of pointers, because an enemy may have left the registry or died since
    // he was caught.
    for (const uint32_t nID : m_TmpList) {
        Obj* enemy = Owner().Objects().Get(nID);
        if (!enemy || enemy->mComProp->IsDead()) continue;
        StrikeWithSkill(*enemy, skill, dir, pos);
        ShowHit(*enemy);
    }
    return DashBuff::OnSlipEnd(skill, pos, dir);
}

void BuffSlipEnemyDrag::End(bool bSelf) {
    StopKeepAudio();
    DashBuff::End(bSelf);
}

// SlipEnemyScan

SkillComResult BuffSlipEnemyScan::MeetEnemies(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) {
    FindEnemies(pos, skill.mCast.mTargetList);
    for (Obj* enemy : skill.mCast.mTargetList) {
        if (Catch(*enemy)) {
            StrikeWithSkill(*enemy, skill, dir, pos);
            if (skill.mCast.mScp->GetParam<SkillComParam_Hit>())
                ShowSkillHit(*enemy, skill);
            else
                ShowHit(*enemy);
        }
        SkillComBuff::AddBuffForMySelf(skill, SkillComType::Buff, dir, pos);
    }
    return SkillComResult::Wait;
}

// SlipEnemyScanNearest

bool SBuffSlipEnemyScanNearestInit::Init(const Dictionary& Params) {
    // The result is ignored because the animation may be missing; only the range decides whether
    // the row is valid.
    ReadKey(Params, "anim", szAnim);
    return SBuffSlipEnemyScanInit::Init(Params);
}

SkillComResult BuffSlipEnemyScanNearest::MeetEnemies(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) {
    FindEnemies(pos, skill.mCast.mTargetList, 1);
    if (skill.mCast.mTargetList.empty()) return SkillComResult::Wait;
    Obj& enemy = *skill.mCast.mTargetList.front();
    // The answer doesn't matter here, but the entry does: it makes OnSlipEnd report a hit.
    Catch(enemy);
    StrikeWithSkill(enemy, skill, dir, pos);
    SkillComBuff::AddBuffForMySelf(skill, SkillComType::Buff, dir, pos);
    ShowHit(enemy);
    return SkillComResult::OK;
}

bool BuffSlipEnemyScanNearest::OnSlipEnd(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) {
    const bool hasHit = DashBuff::OnSlipEnd(skill, pos, dir);
    // Param is typed for the base record, so the animation is reached by a cast. The row must
    // therefore hold a ParamRecord, or the cast throws.
    const std::string& szAnim = dynamic_cast<const ParamRecord&>(Param()).szAnim;
    if (hasHit && !szAnim.empty())
        FireView(VoEventType::ObjSkill, ObjCommandSkill{.mType = OCSType::Anim, .mNextAnim = szAnim});
    return hasHit;
}

}  // namespace VoWorld
