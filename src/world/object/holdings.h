#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "base/math/state_digest.h"
#include "world/object/property.h"
#include "world/types.h"

namespace VoWorld {

// What a buff, a passive skill or a bullet has put on objects for a while: flags, changes of properties and skills,
// damage hooks and further buffs. Each call makes the change at once and remembers it, and GiveBack undoes all of them:
//
//     m_held.Flag(target, ObjFlagID::MoveForbidden);
//     m_held.Percent(target, ObjPropID::MoveSpeed, -30);
//     ...
//     m_held.GiveBack();
//
// GiveBack may be called any number of times. It skips what the object's death or a restart of play has cleared
// already. The destructor gives nothing back, so the holder calls GiveBack on every way of ending; Buff does that for
// its kinds.
class Holdings {
public:
    void Flag(Obj& target, ObjFlagID nFlag);
    void SkillFlag(Obj& target, SkillType type);  // forbids skills of that type, as ObjComProp::SetSkillFlag does
    // These two work like ObjComProp::Add and AddPercent. Where Add sets the property, the old value is put back.
    void Amount(Obj& target, ObjPropID nID, int32_t nAmount);
    void Percent(Obj& target, ObjPropID nID, int32_t nPercent);
    void CooldownSpeed(Obj& target, SkillType type, int32_t nPercent);
    void SkillRange(Obj& target, SkillType type, int32_t nRange);
    // Replaces skills, as ObjComSkill::ResetSkillIDs does. nSkillIDs must last until GiveBack.
    void Skills(Obj& target, std::span<const uint32_t> nSkillIDs);
    void Hook(Obj& target, DamageEvent& hook);  // hook must last until GiveBack
    // Gives target a new buff, which GiveBack asks to end.
    void FurtherBuff(Obj& target, uint32_t nBuffID, uint32_t nCreatorID);

    void GiveBack();
    void Forget() { m_entries.clear(); }  // leaves the changes as they are
    bool IsEmpty() const { return m_entries.empty(); }
    void AddTo(StateDigest& state) const { state.AddValue(m_entries); }

private:
    enum class What : uint8_t {
        Flag,
        SkillFlag,
        Amount,
        OldValue,
        Percent,
        CooldownSpeed,
        SkillRange,
        Skills,
        Hook,
        Buff
    };
    struct Entry {
        void AddTo(StateDigest& state) const { ADD_FIELDS(state, what, target, nID, nValue, nResetCount, nSkillIDs); }

        What what;
        Obj* target;
        int32_t nID;  // a flag, a skill type, a property or a buff's serial number
        int32_t nValue;
        uint32_t nResetCount;  // the target's ObjComProp::ResetCount when the change was made
        DamageEvent* hook = nullptr;
        std::span<const uint32_t> nSkillIDs{};
    };

    static uint32_t ResetCount(What what, const Obj& target, int32_t nID);
    Entry& Append(What what, Obj& target, int32_t nID, int32_t nValue = 0);
    Entry& EntryFor(What what, Obj& target, ObjPropID nID, int32_t nFirstValue);
    static void Undo(const Entry& entry);

    std::vector<Entry> m_entries;  // in the order of taking
};

}  // namespace VoWorld
