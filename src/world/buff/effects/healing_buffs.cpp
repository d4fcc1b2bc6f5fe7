/*
 * Restores hit points or energy: to the owner himself, to those a halo finds around him, or in
 * exchange for a hit that is refused. The halos store their owner's camp when they start and scan
 * with that stored camp afterwards.
 */
#include "world/buff/effects/healing_buffs.h"

#include "base/script_bridge.h"
#include "scheme/play/limits.h"
#include "world/buff/buff_holder.h"
#include "world/hero/damage.h"
#include "world/object/camp.h"

namespace VoWorld {

void BuffCure::Give(Obj& target, uint32_t nCreatorID, int32_t nHp, const SScpBuff& row) {
    AddUnlisted<BuffCure>(target, row, nCreatorID, [nHp](BuffCure& cure) { cure.m_nHp = nHp; });
}

bool BuffCure::Init() {
    // A row without parameters leaves m_nHp alone, so the amount that Give has set is not lost
    // here.
    if (mScp->mParam) m_nHp = Param().nHp;
    return Buff::Init();
}

void BuffCure::OnExecute(uint32_t /*nDeltaTime*/) {
    Heal(Owner(), m_nHp, mCreatorID);
}

bool BuffDmgToHP::OnBuffAdd(const Buff& buff) {
    const auto* hit = dynamic_cast<const BuffSkillDamage*>(&buff);
    if (!hit) return true;
    // With 200 damage and 50 percent, 100 goes to OnHPRecover.
    OwnerProp().OnHPRecover(PercentOf(hit->mHit.nDamage, Param().nPercent));
    return false;
}

bool SBuffHaloInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "range", nRange, Limits::distance) &&
           ReadKey(Params, "targetType", nTargetType, SkillScanTargetType::None, SkillScanTargetType::FakeBall);
}

bool BuffHPRecoverHalo::Start() {
    m_nCamp = Owner().mComCamp->mCamp;
    return true;
}

void BuffHPRecoverHalo::OnExecute(uint32_t /*nDeltaTime*/) {
    if (!OwnerProp().HasFlag(ObjFlagID::HaveBall)) return;
    const auto& param = Param();
    for (Obj* target : FindAround(param.nRange, param.nTargetType, m_nCamp))
        Heal(*target, param.nHP, mCreatorID);
}

bool BuffEnergyRecoverHalo::Start() {
    m_nCamp = Owner().mComCamp->mCamp;
    RaiseNewcomers();
    return true;
}

void BuffEnergyRecoverHalo::RaiseNewcomers() {
    const auto& param = Param();
    // The insertion succeeds only for an id that is not in the set yet, so someone found again at
    // a later execution doesn't get the bonus twice.
    for (Obj* target : FindAround(param.nRange, param.nTargetType, m_nCamp))
        if (m_ChangeObjIDs.insert(target->mID).second) m_held.Amount(*target, ObjPropID::EnergyRecover, param.nValue);
}

bool BuffEnergyOverflow::Start() {
    if (Owner().mIsLocalClient) VoHelper::FreshUI({"EnergyOverflow"});
    ObjComProp& prop = OwnerProp();
    // Adds only what is missing: 30 of 100 gains 70.
    prop.Add(ObjPropID::Energy, prop.Get(ObjPropID::MaxEnergy) - prop.Get(ObjPropID::Energy));
    return true;
}

}  // namespace VoWorld
