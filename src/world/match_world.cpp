#include "world/match_world.h"

#include "world/pitch.h"
#include "world/registry.h"

namespace VoWorld {

MatchWorld::MatchWorld() = default;
MatchWorld::~MatchWorld() = default;

uint32_t MatchWorld::mCurSerialNumber() {
    do {
        if (++m_SerialNumber >= 500000) m_SerialNumber = 100000;
    } while (mObjManager && mObjManager->IsUsed(m_SerialNumber));
    return m_SerialNumber;
}

}  // namespace VoWorld
