#include "world/buff/effects/damage_buffs.h"

#include <algorithm>

#include "base/events/object_records.h"
#include "world/buff/buff_holder.h"
#include "world/match_world.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

const SScpBuff hitRow{.nExeType = BuffExeType::Flash, .nType = BuffType::SkillDamage};

int32_t WithBonus(int32_t damage, const Obj* creator) {
    return creator ? creator->mComProp->GetRealDamage(damage) : damage;
}

void ShowHit(const Obj& target) {
    target.FireView(VoEventType::ViewEffect, ObjCommandViewEffect{.nEffect = ObjViewEffect::OnHit});
}

}  // namespace

void BuffSkillDamage::Hit(Obj& target, const SBuffSkillDamageInit& hit) {
    const uint32_t nSerialNumber = target.mOwnerDungeon->mCurSerialNumber();
    if (!target.mComBuff) return;
    auto buff = std::static_pointer_cast<BuffSkillDamage>(NewBuff(hitRow, hit.nCreatorID, nSerialNumber));
    buff->mHit = hit;
    target.mComBuff->Add(std::move(buff));
}

void BuffSkillDamage::OnExecute(uint32_t /*nDeltaTime*/) {
    if (OwnerProp().IsDead()) return;
    OwnerProp().OnDamage(mHit.nDamage, mCreatorID);
    if (const Obj* attacker = Creator()) {
        if (mHit.nEnergy > 0) attacker->mComProp->Set(ObjPropID::Energy, mHit.nEnergy);
        if (mHit.nSkillCDTime != 0) attacker->mComSkill->ReduceCD(mHit.nSkillType, mHit.nSkillCDTime);
    }
    Owner().mOwnerDungeon->mEventEngine->FireExecute(
        VoEventID::Obj, VoEventType::ObjSkillDamage, mCreatorID,
        SObjSkillDamageContext{
            .nKillerID = mCreatorID, .nOwnerID = Owner().mID, .nDamageType = mHit.nDamageType, .nDamage = mHit.nDamage},
        true);
    ShowHit(Owner());
}

void BuffSpecifyDamage::OnExecute(uint32_t /*nDeltaTime*/) {
    OwnerProp().OnDamage(WithBonus(Param<SBuffSpecifyDamageInit>().nDamage, Creator()), mCreatorID);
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
    m_nDamage = Param<SBuffDotDamageInit>().nMinDamage;
    return Buff::Init();
}

bool BuffDotDamage::Update(uint32_t nDeltaTime) {
    if (!Buff::Update(nDeltaTime)) return false;
    const auto& param = Param<SBuffDotDamageInit>();
    m_nPassTime += nDeltaTime;
    if (m_nPassTime > param.nAddInterval) {
        m_nPassTime = 0;
        m_nDamage = std::min(param.nMaxDamage, m_nDamage + param.nAddDamage);
    }
    return true;
}

void BuffDotDamage::OnExecute(uint32_t /*nDeltaTime*/) {
    OwnerProp().OnDamage(m_nDamage, mCreatorID);
    ShowHit(Owner());
}

bool BuffEffectDamage::Start() {
    Buff::Start();
    OwnerProp().AddDamageEvent(this);
    return true;
}

void BuffEffectDamage::End(bool bSelf) {
    Buff::End(bSelf);
    OwnerProp().RemoveDamageEvent(this);
}

void BuffEffectDamage::Release() {
    End(false);
    Buff::Release();
}

int32_t BuffEffectDamage::OnDamage(int32_t /*nBaseDamage*/, int32_t& nResultDamage, uint32_t /*nSrcID*/) {
    nResultDamage = std::max(1, nResultDamage + Param<SBuffEffectDamageInit>().nPercent * nResultDamage / 100);
    return nResultDamage;
}

void BuffLostHPPercent::OnExecute(uint32_t /*nDeltaTime*/) {
    const int32_t all = OwnerProp().Get(ObjPropID::MaxHP);
    OwnerProp().OnDamage(all * Param<SBuffLostHPPercentInit>().nPercent / 100, mCreatorID);
}

void BuffLostHPToDmg::OnExecute(uint32_t /*nDeltaTime*/) {
    const int32_t lost = OwnerProp().Get(ObjPropID::MaxHP) - OwnerProp().Get(ObjPropID::HP);
    OwnerProp().OnDamage(WithBonus(Param<SBuffLostHPToDmgInit>().nPercent * lost / 100, Creator()), mCreatorID);
}

}  // namespace VoWorld
