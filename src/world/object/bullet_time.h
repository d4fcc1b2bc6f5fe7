#pragma once

#include "world/object/obj.h"

namespace VoWorld {

// Slows an object down: its components get a part of the time only.
class ObjComBulletTime : public ObjComOf<ObjComType::BulletTime> {
public:
    bool Create();
    void Reset() override;

    void EnterBulletTime(int32_t nTimeScale);
    void ExitBulletTime();
    uint32_t GetBulletTime(uint32_t nDeltaTime) const {
        return m_bBulletTime ? nDeltaTime / static_cast<uint32_t>(m_nTimeScale) : nDeltaTime;
    }

    int32_t m_nBulletCount = 0;  // bullet times that are on; an exit after a reset takes it below 0
    bool m_bBulletTime = false;
    int32_t m_nTimeScale = 1;
};

}  // namespace VoWorld
