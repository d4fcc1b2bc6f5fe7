/*
 * Applies changes to a hero's properties and cooldowns. The base PassiveSkillActionWhile calls
 * Change only while m_held is empty, so what Change records there both marks the change as made
 * and lets it be taken back.
 */
#include "world/passive/actions/property_actions.h"

#include "scheme/play/limits.h"

namespace VoWorld {

// ChangeMoveSpeed

bool PassiveSkillParam_ChangeMoveSpeed::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "speed", nSpeedPercent, Limits::percentChange);
    return true;
}

// ChangeProp

bool PassiveSkillParam_ChangeProp::Init(const Dictionary& DicParam) {
    // Must come before the value, because nPropID is passed along when that is read.
    ReadProp(DicParam, "propID", nPropID);
    ReadPropChange(DicParam, "value", nValue, nPropID, Limits::speedChange);
    if (!ReadKey(DicParam, "once", bOnce)) bOnce = true;
    return true;
}

void PassiveSkillAction_ChangeProp::OnExecute(uint32_t nDeltaTime, bool bStop) {
    ObjComProp& prop = *mOwner->mComProp;
    // Checked before the change, so that a hero who already had no hit points isn't given one:
    // from 5, a change of -5 ends at 1, but a hero who was at 0 stays there.
    const bool hadHP = prop.Get(ObjPropID::HP) > 0;
    PassiveSkillActionWhile::OnExecute(nDeltaTime, bStop);
    // Only damage kills, so a hero whose last hit point went this way would play on without any.
    if (hadHP && prop.Get(ObjPropID::HP) == 0) prop.Add(ObjPropID::HP, 1);
}

void PassiveSkillAction_ChangeProp::Change() {
    // The direct Add leaves m_held empty, which is why it repeats on each run and is never taken
    // back.
    if (Param().bOnce)
        m_held.Amount(*mOwner, Param().nPropID, Param().nValue);
    else
        mOwner->mComProp->Add(Param().nPropID, Param().nValue);
}

// ChangePropPercent

bool PassiveSkillParam_ChangePropPercent::Init(const Dictionary& DicParam) {
    ReadProp(DicParam, "propID", nPropID);
    ReadPropChange(DicParam, "percent", nPercent, nPropID, Limits::percentChange);
    return true;
}

// SkillCDSpeed

bool PassiveSkillParam_SkillCDSpeed::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "percent", nPercent);
    return true;
}

void PassiveSkillAction_SkillCDSpeed::Change() {
    m_held.CooldownSpeed(*mOwner, SkillType::Attack, Param().nPercent);
    m_held.CooldownSpeed(*mOwner, SkillType::ActorSkill, Param().nPercent);
    m_held.Percent(*mOwner, ObjPropID::EnergyRecover, Param().nPercent);
}

}  // namespace VoWorld
