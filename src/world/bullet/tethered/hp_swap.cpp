/*
 * Ties a hero to the caster for a while, then exchanges their percentages of hit points.
 * CreateBullet accepts only a hero as target and fires from the caster. The caster's skill then
 * drives the bullet: OnLoop catches the target on its first call and counts time on later ones,
 * and OnLoopEnd does the swap. The target is kept by ID and looked up on each call, because he may
 * be gone by then.
 */
#include "world/bullet/tethered/hp_swap.h"

#include "world/buff/buff_holder.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_BulletHPSwap::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "delay", nDelay);
    ReadKey(DicParam, "swapPos", bSwapPos);
    ReadKey(DicParam, "lineFX", nLineFXID);
    ReadKey(DicParam, "selfBuffID", nSelfBuffID);
    ReadKey(DicParam, "teamBuffID", nTeamBuffID);
    ReadKey(DicParam, "enemyBuffID", nEnemyBuffID);
    return true;
}

SkillComResult ObjComBulletHPSwap::CreateBullet(const SkillComParam_BulletHPSwap& param, const BulletCreator& creator) {
    const Obj* target = creator.FirstTarget();
    if (!target || target->mType != ObjType::Role) return SkillComResult::Error;
    SObjComBulletHPSwapInit init;
    creator.BulletInit(init);
    init.param = &param;
    init.nTargetID = target->mID;
    init.nLineResID = creator.FXID(param.nLineFXID);
    creator.FireFromCaster<ObjComBulletHPSwap>(creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletHPSwap::Create(const SObjComBulletHPSwapInit& init) {
    m_Param = init.param;
    m_nTargetID = init.nTargetID;
    return ObjComTetheredBullet::Create(init);
}

SkillComResult ObjComBulletHPSwap::OnLoop(ObjComSkill& /*skill*/, const SkillInput& input) {
    Obj* target = Objects().Get(m_nTargetID);
    // The first call adds no time. With a delay of 100 and ticks of 50, the second call counts 50,
    // and the third reaches 100 and returns OK.
    if (!m_bStart) {
        m_bStart = true;
        if (target) Capture(*target);
        return SkillComResult::Wait;
    }
    if (!target || target->mComProp->IsDead()) return SkillComResult::Error;
    m_nPassTime += input.nDeltaTime;
    return m_nPassTime < m_Param->nDelay ? SkillComResult::Wait : SkillComResult::OK;
}

void ObjComBulletHPSwap::OnLoopEnd(ObjComSkill& skill, const SkillInput& /*input*/) {
    // This override replaces the base's OnLoopEnd, so it must call OnCastEnd itself, even without
    // a target, or the catch would stay held.
    if (Obj* target = Objects().Get(m_nTargetID)) Swap(*skill.mOwner, *target);
    OnCastEnd();
}

void ObjComBulletHPSwap::Swap(Obj& caster, Obj& target) const {
    // Both percentages are read before either hero changes, or the second would read a value
    // already swapped.
    const int32_t casterPercent = caster.mComProp->GetHPPercent();
    const int32_t targetPercent = target.mComProp->GetHPPercent();
    SetHPPercent(target, casterPercent);
    SetHPPercent(caster, targetPercent);

    if (m_Param->nSelfBuffID != 0) caster.mComBuff->AddNew(m_Param->nSelfBuffID, m_nCreatorID);
    const uint32_t nTargetBuffID = caster.IsEnemy(target) ? m_Param->nEnemyBuffID : m_Param->nTeamBuffID;
    if (nTargetBuffID != 0) target.mComBuff->AddNew(nTargetBuffID, m_nCreatorID);

    if (!m_Param->bSwapPos) return;
    const KyVector2 casterPos = caster.mComBase->mPosition;
    caster.mComBase->SetPosition(target.mComBase->mPosition);
    target.mComBase->SetPosition(casterPos);
}

void ObjComBulletHPSwap::SetHPPercent(const Obj& hero, int32_t nPercent) const {
    ObjComProp& prop = *hero.mComProp;
    // With MaxHP 2000, HP 1600 and 30 percent, the goal is 600 and the excess of 1000 is dealt as
    // damage. With HP 600 and 80 percent, the excess is -1000 and he is healed by 1000. At 0
    // nothing happens.
    const int32_t excess = prop.Get(ObjPropID::HP) - PercentOf(prop.Get(ObjPropID::MaxHP), nPercent);
    if (excess > 0) prop.OnDamage(excess, m_nCreatorID);
    if (excess < 0) prop.OnHPRecover(-excess);
}

}  // namespace VoWorld
