/*
 * Silences skills, shifts their cooldowns, empties their stored casts or changes their range. What
 * has to last as long as the buff goes through m_held, whereas single changes are direct calls to
 * the owner's skill component.
 */
#include "world/buff/effects/skills/skill_buffs.h"

#include "scheme/play/limits.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

bool ReadSkillSlot(const Dictionary& Params, std::string_view key, SkillType& type) {
    return ReadKey(Params, key, type, SkillType::Attack, SkillType::Passive);
}

}  // namespace

// SilenceSkill

bool SBuffSilenceSkillInit::Init(const Dictionary& Params) {
    // The upper bound is Max, unlike in ReadSkillSlot, because here that value stands for all
    // skills.
    return ReadKey(Params, "skillType", nSkillType, SkillType::Attack, SkillType::Max);
}

bool BuffSilenceSkill::Start() {
    m_held.SkillFlag(Owner(), Param().nSkillType);
    return true;
}

bool BuffSilenceSkill::OnBuffAdd(const Buff& buff) {
    const auto* other = dynamic_cast<const BuffSilenceSkill*>(&buff);
    // The older buff gives way and the new one is let in. Silences of different types, such as
    // attack and shot, stay side by side.
    if (other && other->Param().nSkillType == Param().nSkillType) bInvalid = true;
    return true;
}

// SkillCD

bool SBuffSkillCDInit::Init(const Dictionary& Params) {
    // The result is ignored, so a row without the key acts on the attack.
    ReadSkillSlot(Params, "skilltype", nSkillType);
    ReadKey(Params, "time", nTime);
    return true;
}

void BuffSkillCD::OnExecute(uint32_t /*nDeltaTime*/) {
    Owner().mComSkill->ReduceCD(Param().nSkillType, Param().nTime);
}

// SkillCDSpeed

bool SBuffSkillCDSpeedInit::Init(const Dictionary& Params) {
    return ReadSkillSlot(Params, "skillType", skillType) && ReadKey(Params, "speed", nSpeed);
}

bool BuffSkillCDSpeed::Start() {
    m_held.CooldownSpeed(Owner(), Param().skillType, Param().nSpeed);
    return true;
}

// ResetSkillCount

bool SBuffResetSkillCountInit::Init(const Dictionary& Params) {
    ReadSkillSlot(Params, "skilltype", nSkillType);
    return true;
}

bool BuffResetSkillCount::Start() {
    Owner().mComSkill->ResetSkillCount(Param().nSkillType);
    return true;
}

// SkillNormalRange

bool SBuffSkillNormalRangeInit::Init(const Dictionary& Params) {
    ReadSkillSlot(Params, "skilltype", nSkillType);
    // A negative range is allowed and shortens the skill's reach.
    ReadKey(Params, "range", nRange, {-Limits::longestPitch, Limits::longestPitch});
    return true;
}

bool BuffSkillNormalRange::Start() {
    m_held.SkillRange(Owner(), Param().nSkillType, Param().nRange);
    return true;
}

}  // namespace VoWorld
