#pragma once

#include <cstdint>
#include <vector>

#include "world/ball/ball.h"

namespace VoWorld {

// Buffs that a ball carries until the next hero takes it and gets them.
class BallEffect {
public:
    void Init(Obj& owner, uint32_t nCreatorID, uint32_t nCamp, std::vector<uint32_t> nEnemyBuffs,
              std::vector<uint32_t> nTeamBuffs, uint32_t nFXID);
    void BallPickUp(const Obj& obj);
    void OnEnd();
    void AddTo(StateDigest& state) const;

    Obj* mOwner = nullptr;  // the ball

private:
    void OnStart();

    uint32_t m_nCreatorID = 0;
    uint32_t m_nCamp = 0;
    std::vector<uint32_t> m_nEnemyBuffs;  // given if that hero is an enemy of m_nCamp
    std::vector<uint32_t> m_nTeamBuffs;   // given if he isn't
    uint32_t m_nFXID = 0;                 // shown on the ball meanwhile; 0: nothing
    uint32_t m_mCurSerialNumber = 0;      // the serial number of that visual effect
};

// Holds the BallEffects of a ball. They are lost if the ball comes to rest before somebody takes it.
class ObjComBallEffect : public ObjComOf<ObjComType::BallEffect> {
public:
    void Reset() override;

    void AddEffect(uint32_t nCreatorID, uint32_t nCamp, std::vector<uint32_t> nEnemyBuffs,
                   std::vector<uint32_t> nTeamBuffs, uint32_t nFXID);
    void BallPickUp(const Obj& obj);
    void BallIdle() { Reset(); }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_BallEffectList); }

private:
    std::vector<BallEffect> m_BallEffectList;  // in the order of adding
};

}  // namespace VoWorld
