/*
 * Applies temporary changes to objects and keeps one list of entries from which they can be taken
 * back. Each taking method changes the target through its components and records what the way back
 * needs, together with the target's reset count. GiveBack walks the list in the order of taking
 * and lets Undo reverse each entry. A reset count that has moved on since then means that the
 * target has dropped the change by itself, and most kinds of entry are then skipped. Entries point
 * to their targets, so a target has to exist until its entry is given back or forgotten.
 */
#include "world/object/holdings.h"

#include <utility>

#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

// Each call adds its own entry, so two calls with the same flag lead to two DelFlag calls later.
void Holdings::Flag(Obj& target, ObjFlagID nFlag) {
    target.mComProp->AddFlag(nFlag);
    Append(What::Flag, target, static_cast<int32_t>(nFlag));
}

void Holdings::SkillFlag(Obj& target, SkillType type) {
    target.mComProp->SetSkillFlag(type, true);
    Append(What::SkillFlag, target, type);
}

void Holdings::Amount(Obj& target, ObjPropID nID, int32_t nAmount) {
    ObjComProp& prop = *target.mComProp;
    // A property of kind Value is overwritten by Add, so its old value must be read before the
    // change. If it goes from 5 to 8 and then to 9, the second call finds the first entry and
    // leaves its 5 alone, and GiveBack sets 5 again.
    if (prop.KindOf(nID) == SPropInfoKind::Value)
        EntryFor(What::OldValue, target, nID, prop.Get(nID));
    else
        EntryFor(What::Amount, target, nID, 0).nValue += nAmount;
    prop.Add(nID, nAmount);
}

void Holdings::Percent(Obj& target, ObjPropID nID, int32_t nPercent) {
    // Amounts add up in the shared entry: -30 and then -10 leave -40, which is undone by one
    // AddPercent of 40.
    EntryFor(What::Percent, target, nID, 0).nValue += nPercent;
    target.mComProp->AddPercent(nID, nPercent);
}

void Holdings::CooldownSpeed(Obj& target, SkillType type, int32_t nPercent) {
    target.mComSkill->mCooldown.SetAffixCooldownSpeed(type, nPercent);
    Append(What::CooldownSpeed, target, type, nPercent);
}

void Holdings::SkillRange(Obj& target, SkillType type, int32_t nRange) {
    // The entry stores what AddSkillRange returns, not nRange, and that is the amount taken off
    // later.
    Append(What::SkillRange, target, type, target.mComProp->AddSkillRange(type, nRange));
}

void Holdings::Skills(Obj& target, std::span<const uint32_t> nSkillIDs) {
    target.mComSkill->ResetSkillIDs(false, nSkillIDs);
    Append(What::Skills, target, 0).nSkillIDs = nSkillIDs;
}

void Holdings::Hook(Obj& target, DamageEvent& hook) {
    target.mComProp->AddDamageEvent(&hook);
    Append(What::Hook, target, 0).hook = &hook;
}

// A target without a buff holder, or an AddNew that yields no buff, leaves no entry, so there is
// nothing to end later.
void Holdings::FurtherBuff(Obj& target, uint32_t nBuffID, uint32_t nCreatorID) {
    if (!target.mComBuff) return;
    if (const auto buff = target.mComBuff->AddNew(nBuffID, nCreatorID))
        Append(What::Buff, target, static_cast<int32_t>(buff->mSerialNumber));
}

// Properties and skill ranges are counted by their own ID, everything else by the target as a
// whole. Append, EntryFor and Undo must all ask here, or the counts they compare would not match.
uint32_t Holdings::ResetCount(What what, const Obj& target, int32_t nID) {
    if (what == What::SkillRange) return target.mComProp->RangeResetCount(static_cast<SkillType>(nID));
    const bool isProperty = what == What::Amount || what == What::OldValue || what == What::Percent;
    return isProperty ? target.mComProp->ResetCount(static_cast<ObjPropID>(nID)) : target.mComProp->ResetCount();
}

Holdings::Entry& Holdings::Append(What what, Obj& target, int32_t nID, int32_t nValue) {
    return m_entries.emplace_back(Entry{what, &target, nID, nValue, ResetCount(what, target, nID)});
}

// Repeated changes of one property share an entry, so the list stays short however long its holder lasts.
Holdings::Entry& Holdings::EntryFor(What what, Obj& target, ObjPropID nID, int32_t nFirstValue) {
    const auto id = static_cast<int32_t>(nID);
    // An entry from before a reset is not reused, because its sum or old value belongs to a state
    // that is gone. The next change starts a new entry.
    const uint32_t nResetCount = ResetCount(what, target, id);
    for (Entry& entry : m_entries)
        if (entry.what == what && entry.target == &target && entry.nID == id && entry.nResetCount == nResetCount)
            return entry;
    return Append(what, target, id, nFirstValue);
}

void Holdings::GiveBack() {
    if (m_entries.empty()) return;
    // Undoing may run code that comes back to this object. With the list moved out first, a nested
    // GiveBack finds nothing to do, and a new entry can't disturb the loop.
    std::vector<Entry> entries = std::exchange(m_entries, {});
    for (const Entry& entry : entries)
        Undo(entry);
    // A passive skill takes and gives back all through a match, so the list's memory is kept.
    entries.clear();
    // Entries taken during the undoing stay for the next GiveBack; the old memory is then dropped
    // instead.
    if (m_entries.empty()) m_entries = std::move(entries);
}

void Holdings::Undo(const Entry& entry) {
    ObjComProp& prop = *entry.target->mComProp;
    const auto nPropID = static_cast<ObjPropID>(entry.nID);
    const auto skillType = static_cast<SkillType>(entry.nID);
    // If an amount of 50 was added at count 2 and the count is now 3, the 50 has gone already, and
    // subtracting it would leave the property 50 too low.
    const bool wasReset = entry.nResetCount != ResetCount(entry.what, *entry.target, entry.nID);
    switch (entry.what) {
        case What::Flag:
            if (!wasReset) prop.DelFlag(static_cast<ObjFlagID>(entry.nID));
            break;
        case What::SkillFlag:
            // A reset clears the flag, but doesn't tell the scripts, which have greyed the skill's button.
            if (wasReset)
                prop.ShowSkillFlag(skillType, false);
            else
                prop.SetSkillFlag(skillType, false);
            break;
        case What::Amount:
            if (!wasReset) prop.Add(nPropID, -entry.nValue);
            break;
        case What::OldValue:
            if (!wasReset) prop.Set(nPropID, entry.nValue);
            break;
        case What::Percent:
            if (!wasReset) prop.AddPercent(nPropID, -entry.nValue);
            break;
        case What::CooldownSpeed:
            if (!wasReset) entry.target->mComSkill->mCooldown.SetAffixCooldownSpeed(skillType, -entry.nValue);
            break;
        case What::SkillRange:
            if (!wasReset) prop.AddSkillRange(skillType, -entry.nValue);
            break;
        // Skills, hooks and further buffs are given back whatever the reset count says.
        case What::Skills:
            entry.target->mComSkill->ResetSkillIDs(true, entry.nSkillIDs);
            break;
        case What::Hook:
            prop.RemoveDamageEvent(entry.hook);
            break;
        case What::Buff:
            entry.target->mComBuff->RemoveBuff(static_cast<uint32_t>(entry.nID));
            break;
    }
}

}  // namespace VoWorld
