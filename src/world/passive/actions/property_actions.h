#pragma once

#include <cstdint>

#include "world/object/holdings.h"
#include "world/object/property.h"
#include "world/passive/passive_skill.h"

// The actions that change the hero's numbers. A "propID" is an ObjPropID.

namespace VoWorld {

// The base of actions that make a change when the conditions begin to hold, and take it back when they fail. With an
// event the conditions are checked only when it comes, so the change stays at least until the next one.
template <class Record>
class PassiveSkillActionWhile : public PassiveSkillActionWith<Record> {
public:
    using PassiveSkillActionWith<Record>::PassiveSkillActionWith;
    void OnExecute(uint32_t /*nDeltaTime*/, bool bStop) override {
        if (bStop)
            m_held.GiveBack();
        else if (m_held.IsEmpty())
            Change();
    }
    void Reset() override { m_held.Forget(); }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_held); }

protected:
    virtual void Change() = 0;  // makes the change through m_held

    Holdings m_held;
};

// Adds "speed" percent to the hero's speed.
struct PassiveSkillParam_ChangeMoveSpeed : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    int32_t nSpeedPercent = 0;
};

class PassiveSkillAction_ChangeMoveSpeed final : public PassiveSkillActionWhile<PassiveSkillParam_ChangeMoveSpeed> {
    using PassiveSkillActionWhile::PassiveSkillActionWhile;
    void Change() override { m_held.Percent(*mOwner, ObjPropID::MoveSpeed, Param().nSpeedPercent); }
};

// Adds "value" to the property "propID". If "once" is False, it adds the value each time the skill runs while the
// conditions hold, and never takes it back; "once" is True if it is missing. It never takes the last hit point.
struct PassiveSkillParam_ChangeProp : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    ObjPropID nPropID = ObjPropID::MaxHP;
    int32_t nValue = 0;
    bool bOnce = true;
};

class PassiveSkillAction_ChangeProp final : public PassiveSkillActionWhile<PassiveSkillParam_ChangeProp> {
    using PassiveSkillActionWhile::PassiveSkillActionWhile;
    void OnExecute(uint32_t nDeltaTime, bool bStop) override;
    void Change() override;
};

// Adds "percent" percent to the property "propID".
struct PassiveSkillParam_ChangePropPercent : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    ObjPropID nPropID = ObjPropID::MaxHP;
    int32_t nPercent = 0;
};

class PassiveSkillAction_ChangePropPercent final : public PassiveSkillActionWhile<PassiveSkillParam_ChangePropPercent> {
    using PassiveSkillActionWhile::PassiveSkillActionWhile;
    void Change() override { m_held.Percent(*mOwner, Param().nPropID, Param().nPercent); }
};

// Makes the hero's attack and his own skill cool down "percent" percent faster, and his energy come back as much
// faster.
struct PassiveSkillParam_SkillCDSpeed : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    int32_t nPercent = 0;
};

class PassiveSkillAction_SkillCDSpeed final : public PassiveSkillActionWhile<PassiveSkillParam_SkillCDSpeed> {
    using PassiveSkillActionWhile::PassiveSkillActionWhile;
    void Change() override;
};

}  // namespace VoWorld
