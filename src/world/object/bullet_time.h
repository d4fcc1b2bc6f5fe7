#pragma once

#include "world/object/obj.h"

namespace VoWorld {

// Slows one object down: its components get each tick's time divided by m_nTimeScale. MatchWorld::StartBulletTime is
// something else, which slows the whole match.
class ObjComBulletTime : public ObjComOf<ObjComType::BulletTime> {
public:
    bool Create();
    void Reset() override;

    void EnterBulletTime(int32_t nTimeScale);
    void ExitBulletTime();
    uint32_t GetBulletTime(uint32_t nDeltaTime) const {
        return m_bBulletTime ? nDeltaTime / static_cast<uint32_t>(m_nTimeScale) : nDeltaTime;
    }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nBulletCount, m_bBulletTime, m_nTimeScale); }

    int32_t m_nBulletCount = 0;  // how many slow-downs are on
    bool m_bBulletTime = false;
    int32_t m_nTimeScale = 1;
};

}  // namespace VoWorld
