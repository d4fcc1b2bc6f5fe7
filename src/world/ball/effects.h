#pragma once

#include <cstdint>
#include <vector>

#include "world/ball/ball.h"

namespace VoWorld {

// Buffs that wait on a ball for who catches it next.
class BallEffect {
public:
    void Init(Obj& owner, uint32_t nCreatorID, uint32_t nCamp, std::vector<uint32_t> nEnemyBuffs,
              std::vector<uint32_t> nTeamBuffs, uint32_t nFXID);
    void BallPickUp(const Obj& obj);
    void OnEnd();

    Obj* mOwner = nullptr;  // the ball

private:
    void OnStart();

    uint32_t m_nCreatorID = 0;
    uint32_t m_nCamp = 0;
    std::vector<uint32_t> m_nEnemyBuffs;  // for the enemies of that camp
    std::vector<uint32_t> m_nTeamBuffs;   // for everyone else
    uint32_t m_nFXID = 0;                 // shown on the ball meanwhile; 0: nothing
    uint32_t m_mCurSerialNumber = 0;      // of that effect
};

// The effects that a ball is loaded with.
class ObjComBallEffect : public ObjComOf<ObjComType::BallEffect> {
public:
    void Reset() override;

    void AddEffect(uint32_t nCreatorID, uint32_t nCamp, std::vector<uint32_t> nEnemyBuffs,
                   std::vector<uint32_t> nTeamBuffs, uint32_t nFXID);
    void BallPickUp(const Obj& obj);
    void BallIdle() { Reset(); }

private:
    std::vector<BallEffect> m_BallEffectList;  // in the order of adding
};

}  // namespace VoWorld
