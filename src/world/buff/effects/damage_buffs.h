#pragma once

#include "world/buff/buff.h"
#include "world/object/property.h"

namespace VoWorld {

struct SBuffSpecifyDamageInit : BuffParam {
    bool Init(const Dictionary& Params) override { return ReadKey(Params, "damage", nDamage); }

    int32_t nDamage = 0;
};

// Deals "damage" at each execution, plus the creator's bonus.
class BuffSpecifyDamage final : public BuffWith<SBuffSpecifyDamageInit> {
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffDotDamageInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nMinDamage = 0;
    int32_t nMaxDamage = 0;
    uint32_t nAddInterval = 0;
    int32_t nAddDamage = 0;
};

// Deals damage at each execution. It starts at "minDamage" and grows by "addDamage" after each "interval" milliseconds,
// up to "maxDamage".
class BuffDotDamage final : public BuffWith<SBuffDotDamageInit> {
public:
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nDamage, m_nPassTime); }

private:
    bool Init() override;
    bool OnUpdate(uint32_t nDeltaTime) override;
    void OnExecute(uint32_t nDeltaTime) override;

    int32_t m_nDamage = 0;
    uint32_t m_nPassTime = 0;
};

struct SBuffEffectDamageInit : BuffParam {
    bool Init(const Dictionary& Params) override {
        ReadKey(Params, "percent", nPercent);
        return true;
    }

    int32_t nPercent = 0;
};
using SBuffLostHPPercentInit = SBuffEffectDamageInit;
using SBuffLostHPToDmgInit = SBuffEffectDamageInit;

// Changes all damage that its owner takes by "percent" percent, but never to less than 1.
class BuffEffectDamage final : public BuffWith<SBuffEffectDamageInit>, public DamageEvent {
public:
    int32_t OnDamage(int32_t nBaseDamage, int32_t& nResultDamage, uint32_t nSrcID) override;
    void AddTo(StateDigest&) const override {}

private:
    bool Start() override;
};

// At each execution it takes "percent" percent of all the hit points that its owner can have.
class BuffLostHPPercent final : public BuffWith<SBuffLostHPPercentInit> {
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

// At each execution it takes "percent" percent of the hit points that its owner has lost, with the creator's bonus.
class BuffLostHPToDmg final : public BuffWith<SBuffLostHPToDmgInit> {
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
