#pragma once

#include "world/buff/buff.h"
#include "world/bullet/creator.h"

namespace VoWorld {

struct SBuffDamageReduceCDInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    SkillType nReduceType = SkillType::Attack;
    SkillDamageType nDamageType = SkillDamageType::Attack;
    uint32_t nReduceTime = 0;
};

// Waits for its owner to land a hit of the SkillDamageType "dtype". That takes "rtime" milliseconds off the cooldown of
// his skill of the SkillType "type", and ends the buff.
class BuffDamageReduceCD final : public BuffWith<SBuffDamageReduceCDInit>, public IEventSink {
    bool Start() override;
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffVertigoShieldInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nBulletSpeed = 0;
    int32_t nBulletRadius = 0;
    uint32_t nBulletResID = 0;
    uint32_t nBulletEResID = 0;
    SkillComParam_BulletBuff mBulletBuff;
};

// Refuses every hit of a skill or bullet, and answers each with a tracking bullet that gives the attacker the buff
// "buff". The bullet has the speed "bspeed" and the radius "bradius"; the owner's side sees it as the resource "bid",
// the other side as "beid". The groups of other buffs have no effect on the shield.
class BuffVertigoShield final : public BuffWith<SBuffVertigoShieldInit> {
    bool OnBuffAdd(const Buff& buff) override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffDmgMaxAddBuffInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    uint32_t nMaxDamage = 0;
    std::vector<uint32_t> nBuffIDs;
};

// A mark that counts the hit points that its creator takes off its owner. Once they reach "damage", the owner gets the
// "buffs" (ids joined by -) and the mark ends. The groups of other buffs have no effect on it.
class BuffDmgMaxAddBuff final : public BuffWith<SBuffDmgMaxAddBuffInit>, public IEventSink {
    bool Start() override;
    bool OnBuffAdd(const Buff& /*buff*/) override { return true; }
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_CurDamage); }

    int64_t m_CurDamage = 0;
};

struct SBuffSuicideInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nRange = 0;
    std::vector<uint32_t> buffIDs;
};

// At each execution it gives the "buffIDs" (joined by -) to the owner's enemies within "range" logic units of his edge,
// and then kills him, with nobody as the killer. Both keys may be left out.
class BuffSuicide final : public BuffWith<SBuffSuicideInit> {
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
