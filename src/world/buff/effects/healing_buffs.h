#pragma once

#include <set>

#include "world/buff/buff.h"

namespace VoWorld {

struct SBuffCureInit : BuffParam {
    bool Init(const Dictionary& Params) override { return ReadKey(Params, "hp", nHp); }

    int32_t nHp = 0;
};

// Heals its owner by "hp" hit points at each execution, scaled by his property BeCurePercent.
class BuffCure final : public BuffWith<SBuffCureInit> {
public:
    // Gives target a cure of nHp that is in no table. The row is of the type Cure, and must last as long as the match.
    static void Give(Obj& target, uint32_t nCreatorID, int32_t nHp, const SScpBuff& row);

private:
    bool Init() override;
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nHp); }

    int32_t m_nHp = 0;
};

struct SBuffDmgToHPInit : BuffParam {
    bool Init(const Dictionary& Params) override { return ReadKey(Params, "percent", nPercent); }

    int32_t nPercent = 0;
};

// Refuses every hit of a skill or bullet, and heals its owner by "percent" percent of the damage instead. Damage from
// buffs still gets through. The groups of other buffs have no effect on it.
class BuffDmgToHP final : public BuffWith<SBuffDmgToHPInit> {
    bool OnBuffAdd(const Buff& buff) override;
    void AddTo(StateDigest&) const override {}
};

// A halo reaches the heroes of "targetType" (a SkillScanTargetType) within "range" logic units of its owner's edge. It
// reaches the buff's creator only with the type TeammateWithSelf.
struct SBuffHaloInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nRange = 0;
    SkillScanTargetType nTargetType = SkillScanTargetType::All;
};

struct SBuffHPRecoverHaloInit : SBuffHaloInit {
    bool Init(const Dictionary& Params) override {
        return ReadKey(Params, "HPRecover", nHP) && SBuffHaloInit::Init(Params);
    }

    int32_t nHP = 0;
};

// At each execution while its owner holds a ball, heals all in the halo by "HPRecover" hit points, scaled by each one's
// property BeCurePercent.
class BuffHPRecoverHalo final : public BuffWith<SBuffHPRecoverHaloInit> {
    bool Start() override;
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nCamp); }

    uint32_t m_nCamp = 0;
};

struct SBuffEnergyRecoverHaloInit : SBuffHaloInit {
    bool Init(const Dictionary& Params) override {
        return ReadKey(Params, "value", nValue) && SBuffHaloInit::Init(Params);
    }

    int32_t nValue = 0;
};

// Whoever is in the halo at its start or at an execution gains "value" more energy a second. He gets that once, and
// keeps it outside the halo too, until the buff ends or he dies.
class BuffEnergyRecoverHalo final : public BuffWith<SBuffEnergyRecoverHaloInit> {
    bool Start() override;
    void OnExecute(uint32_t /*nDeltaTime*/) override { RaiseNewcomers(); }
    void RaiseNewcomers();
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nCamp, m_ChangeObjIDs); }

    uint32_t m_nCamp = 0;
    std::set<uint32_t> m_ChangeObjIDs;  // all who got the bonus
};

// Fills its owner's energy when it starts. It has no keys, and its timing only says for how long it is shown.
class BuffEnergyOverflow final : public Buff {
    bool Start() override;
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
