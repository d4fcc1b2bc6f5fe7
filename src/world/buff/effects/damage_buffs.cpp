/*
 * Holds the buffs that hurt their owner, and one that changes the damage he takes. Most work out
 * an amount in OnExecute and pass it to the owner's OnDamage under the creator's id, while
 * BuffEffectDamage is hooked in and called with damage from elsewhere.
 */
#include "world/buff/effects/damage_buffs.h"

#include <algorithm>

#include "world/hero/damage.h"

namespace VoWorld {

namespace {

int32_t WithBonus(int32_t damage, const Obj* creator) {
    // Without a creator the damage stays as it is.
    return creator ? creator->mComProp->GetRealDamage(damage) : damage;
}

}  // namespace

void BuffSpecifyDamage::OnExecute(uint32_t /*nDeltaTime*/) {
    OwnerProp().OnDamage(WithBonus(Param().nDamage, Creator()), mCreatorID);
    ShowHit(Owner());
}

bool SBuffDotDamageInit::Init(const Dictionary& Params) {
    ReadKey(Params, "minDamage", nMinDamage);
    ReadKey(Params, "maxDamage", nMaxDamage);
    ReadKey(Params, "interval", nAddInterval);
    ReadKey(Params, "addDamage", nAddDamage);
    return true;
}

bool BuffDotDamage::Init() {
    m_nDamage = Param().nMinDamage;
    return Buff::Init();
}

bool BuffDotDamage::OnUpdate(uint32_t nDeltaTime) {
    if (!Buff::OnUpdate(nDeltaTime)) return false;
    const auto& param = Param();
    m_nPassTime += nDeltaTime;
    if (m_nPassTime > param.nAddInterval) {
        m_nPassTime = 0;
        // With a minimum of 10, 15 more each time and a maximum of 30, the damage goes 10, 25, 30.
        // The sum is made in 64 bits so that it cannot overflow.
        m_nDamage = std::min(param.nMaxDamage, Clamp32(int64_t{m_nDamage} + param.nAddDamage));
    }
    return true;
}

void BuffDotDamage::OnExecute(uint32_t /*nDeltaTime*/) {
    OwnerProp().OnDamage(m_nDamage, mCreatorID);
    ShowHit(Owner());
}

bool BuffEffectDamage::Start() {
    m_held.Hook(Owner(), *this);
    return true;
}

int32_t BuffEffectDamage::OnDamage(int32_t /*nBaseDamage*/, int32_t& nResultDamage, uint32_t /*nSrcID*/) {
    // The percentage is taken of the result so far, not of nBaseDamage: 200 with -25 percent
    // becomes 150. A result of 0 is raised to 1 as well.
    nResultDamage = std::max(1, Clamp32(int64_t{nResultDamage} + PercentOf(nResultDamage, Param().nPercent)));
    return nResultDamage;
}

void BuffLostHPPercent::OnExecute(uint32_t /*nDeltaTime*/) {
    const int32_t all = OwnerProp().Get(ObjPropID::MaxHP);
    OwnerProp().OnDamage(PercentOf(all, Param().nPercent), mCreatorID);
}

void BuffLostHPToDmg::OnExecute(uint32_t /*nDeltaTime*/) {
    // With 400 of 1000 hit points left and 50 percent, 600 are lost and the damage is 300 before
    // the bonus.
    const int32_t lost = OwnerProp().Get(ObjPropID::MaxHP) - OwnerProp().Get(ObjPropID::HP);
    OwnerProp().OnDamage(WithBonus(PercentOf(lost, Param().nPercent), Creator()), mCreatorID);
}

}  // namespace VoWorld
