#pragma once

#include <vector>

#include "world/buff/buff.h"

namespace VoWorld {

struct SBuffStealthInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nSpeed = 0;
    uint32_t nBuffID = 0;
    uint32_t nRange = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
};

// Hides its owner until its time is up, he casts a skill or he takes a ball (the event ObjUnStealth). Meanwhile he is
// "speed" percent faster and has the buff "buffID". When it ends, in whatever way, the enemies within "range" + 1000 of
// him get the buffs "enemyBuffID" (a-b-c); without a range nobody does. All keys may be missing.
class BuffStealth final : public BuffWith<SBuffStealthInit>, public IEventSink {
public:
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nFiredBefore); }

private:
    bool Start() override;
    void Undo() override;
    void ShowStealth(bool bAdd) const;
    void AmbushEnemies() const;

    // How many ObjUnStealth are still to come that were fired before the stealth began. They don't end it: the cast
    // that gives the stealth fires one, which may wait in the bus for several ticks.
    uint32_t m_nFiredBefore = 0;
};

}  // namespace VoWorld
