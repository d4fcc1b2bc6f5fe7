#pragma once

#include <string>
#include <vector>

#include "world/buff/buff.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SBuffSlipEnemyScanInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nRange = 0;
};

// A buff that rides on its owner's dash, which makes it from the step's key "buff", and ends with the dash. From its
// first update on, it meets the enemies whose edge comes within "range" (required) of the owner's centre. To strike an
// enemy is to give him the damage and the target buffs of the skill. The row's timing is not used.
class DashBuff : public BuffWith<SBuffSlipEnemyScanInit>, public ISkillSlipHandler {
public:
    SkillComResult OnSlip(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) final;
    bool OnSlipEnd(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) override;
    void OnSlipStop(ObjComSkill& /*skill*/) final { bInvalid = true; }
    void OnSlipInterrupt(ObjComSkill& /*skill*/) final { bInvalid = true; }
    void AddTo(StateDigest& state) const final { ADD_FIELDS(state, m_nCamp, m_TmpList); }

protected:
    // Is called after each short step of the dash, with the owner's new position. OK ends the dash.
    virtual SkillComResult MeetEnemies(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) = 0;
    void End(bool /*bSelf*/) override { PlayAudio(BuffAudioType::End); }

    void FindEnemies(KyVector2 pos, std::vector<Obj*>& found, int32_t maxCount = 0) const;
    bool Catch(const Obj& enemy);  // returns false if this dash has met him before

    std::vector<uint32_t> m_TmpList;  // the ids of the enemies met, in the order of catching

private:
    bool Init() override { return true; }
    bool OnUpdate(uint32_t /*nDeltaTime*/) override { return Begin(); }
    bool Start() override;

    uint32_t m_nCamp = 0;
};

// Drags the enemies along for the rest of the dash, and they can't cast meanwhile. They are struck when the dash
// reaches its end, and not at all if it is broken off.
class BuffSlipEnemyDrag final : public DashBuff {
public:
    bool OnSlipEnd(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) override;

private:
    SkillComResult MeetEnemies(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) override;
    void End(bool bSelf) override;

    std::vector<Obj*> m_TargetList;  // kept to reuse its memory
};

// Strikes each enemy once. The owner gets the skill's buffs for the caster after every short step of the dash, once for
// each enemy who is then in range.
class BuffSlipEnemyScan final : public DashBuff {
    SkillComResult MeetEnemies(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) override;
};

struct SBuffSlipEnemyScanNearestInit : SBuffSlipEnemyScanInit {
    bool Init(const Dictionary& Params) override;

    std::string szAnim;
};

// Ends the dash at the first enemy and strikes him. The owner then gets the skill's buffs for the caster, and plays the
// animation that the optional key "anim" names.
class BuffSlipEnemyScanNearest final : public DashBuff {
public:
    using ParamRecord = SBuffSlipEnemyScanNearestInit;

    bool OnSlipEnd(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) override;

private:
    SkillComResult MeetEnemies(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) override;
};

}  // namespace VoWorld
