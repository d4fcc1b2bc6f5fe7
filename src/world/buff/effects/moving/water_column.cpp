/*
 * Fires a beam along the owner's facing for as long as a skill's loop step runs and his water
 * lasts. OnLoopStart takes the beam's size and numbers from two blocks of the skill, and OnLoop
 * then counts time, pays for each pulse and decides whether the step goes on. A pulse sorts the
 * roles it finds by camp into enemies to hurt and mates to heal, with amounts that Grown derives
 * from the total time so far.
 */
#include "world/buff/effects/moving/water_column.h"

#include "base/math/geometry.h"
#include "scheme/play/limits.h"
#include "world/buff/effects/healing_buffs.h"
#include "world/buff/effects/moving/slides.h"
#include "world/hero/damage.h"
#include "world/object/camp.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

// The results of ReadKey are not looked at, so a missing key doesn't refuse the block. The two
// buff rows are built once, after their effect ids have been read, and serve every later hit and
// cure.
bool SkillComParam_WaterColumn::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "costWater", nCostWater);
    ReadKey(DicParam, "intervale", nInterval);
    ReadKey(DicParam, "maxDamage", nMaxDamage);
    ReadKey(DicParam, "minDamage", nMinDamage);
    ReadKey(DicParam, "maxCure", nMaxCure);
    ReadKey(DicParam, "minCure", nMinCure);
    ReadKey(DicParam, "damageFX", nDamageFXID);
    ReadKey(DicParam, "cureFX", nCureFXID);
    ReadKey(DicParam, "maxTime", nMaxTime);
    ReadKey(DicParam, "moveSpeed", nMoveSpeed, Limits::percentChange);

    mDamageRow = BuffSkillDamage::plainRow;
    mDamageRow.nSkinFXID[BuffFXType::Start] = nDamageFXID;
    mCureRow.nType = BuffType::Cure;
    mCureRow.nExeType = BuffExeType::Flash;
    mCureRow.nSkinFXID[BuffFXType::Start] = nCureFXID;
    return true;
}

// m_beam stays null unless the skill has both blocks, and OnLoop answers that with Error. Begin
// comes last because Start reads m_beam without a test.
void BuffWaterColumn::OnLoopStart(ObjComSkill& skill, const SkillInput& /*input*/) {
    const auto* range = ExpectParam<SkillComParam_Range>(skill);
    if (range) m_beam = ExpectParam<SkillComParam_WaterColumn>(skill);
    if (!range || !m_beam) return;
    m_nWidth = range->nRectWidth;
    m_nMaxLength = range->nNormalRange;
    m_nPassTime = m_beam->nInterval;  // so the first pulse comes at once
    Begin();
}

bool BuffWaterColumn::Start() {
    m_nCamp = Owner().mComCamp->mCamp;
    PlayAudio(BuffAudioType::Start);
    PlayAudio(BuffAudioType::Keep);
    ShowFX(BuffFXType::Keep);
    HoldFlag(ObjFlagID::CantRotate);
    if (m_beam->nMoveSpeed != 0) HoldPercent(ObjPropID::MoveSpeed, m_beam->nMoveSpeed);
    return true;
}

void BuffWaterColumn::End(bool /*bSelf*/) {
    StopKeepAudio();
    PlayAudio(BuffAudioType::End);
}

SkillComResult BuffWaterColumn::OnLoop(ObjComSkill& skill, const SkillInput& input) {
    if (!m_beam) return SkillComResult::Error;
    if (bInvalid) return SkillComResult::OK;
    m_nPassTime += input.nDeltaTime;
    m_nTotalPassTime += input.nDeltaTime;
    if (m_nPassTime < m_beam->nInterval) return SkillComResult::Wait;
    // The remainder is dropped, so a tick gives one pulse at most, however long it is. With an
    // interval of 200 and ticks of 150, a pulse comes at every second tick.
    m_nPassTime = 0;
    skill.mCast.mTargetList.clear();
    const int32_t water = OwnerProp().Get(ObjPropID::CurWater);
    if (water < m_beam->nCostWater) return SkillComResult::OK;
    Pulse(skill);
    OwnerProp().Add(ObjPropID::CurWater, -m_beam->nCostWater);
    // Compares the water from before the payment. At a cost of 10, a stock of 25 pays for two
    // pulses and the third try ends the step, while a stock of exactly 10 pays for one and ends it
    // at once.
    return water > m_beam->nCostWater ? SkillComResult::Wait : SkillComResult::OK;
}

void BuffWaterColumn::Pulse(ObjComSkill& skill) const {
    const KyVector2 facing = Owner().mComBase->mDirection;
    skill.mCast.mTargetList =
        ScanFromOwner(SkillScan::CreateRoleAndBallRectScan(facing, m_nMaxLength, m_nWidth, SkillScanTargetType::All));
    for (Obj* target : skill.mCast.mTargetList) {
        if (target->mType != ObjType::Role || !target->mComBuff) continue;
        if (target->mComCamp->IsEnemy(m_nCamp))
            HitEnemy(*target);
        else
            HealMate(*target);
    }
}

void BuffWaterColumn::HitEnemy(Obj& enemy) const {
    const int32_t damage = Grown(m_beam->nMinDamage, m_beam->nMaxDamage);
    if (damage > 0) BuffSkillDamage::Hit(enemy, {.nCreatorID = mCreatorID, .nDamage = damage}, m_beam->mDamageRow);
    // The push doesn't depend on the damage, so it also happens when the damage is 0.
    if (!enemy.mComProp->HasFlag(ObjFlagID::InWaterArea)) return;
    constexpr int32_t pushSpeed = 20'000;
    const KyVector2 from = Owner().mComBase->mPosition;
    const KyVector2 to = enemy.mComBase->mPosition;
    // The push covers what is left of the beam: at a length of 3000, an enemy 1000 away is pushed
    // by 2000.
    const SSlide push{.nSpeed = pushSpeed, .nLength = m_nMaxLength - G::Distance(from, to), .bHit = true};
    BuffSlip::Push(enemy, mCreatorID, push, G::GetDir(from, to));
}

void BuffWaterColumn::HealMate(Obj& mate) const {
    const int32_t cure = Grown(m_beam->nMinCure, m_beam->nMaxCure);
    if (cure > 0) BuffCure::Give(mate, mCreatorID, cure, m_beam->mCureRow);
}

int32_t BuffWaterColumn::Grown(int32_t least, int32_t most) const {
    // Grows in a straight line: from 100 to 300 over 2000 milliseconds, it gives 150 after 500.
    // This test also catches a maxTime of 0, which the division below couldn't take. The product
    // is formed in 64 bits so that it doesn't overflow.
    if (m_nTotalPassTime >= m_beam->nMaxTime) return most;
    return Low32(least + (int64_t{most} - least) * m_nTotalPassTime / m_beam->nMaxTime);
}

}  // namespace VoWorld
