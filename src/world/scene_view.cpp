/*
 * Numbers visual effects from one counter, which all matches in the process share.
 */
#include "world/scene_view.h"

namespace VoWorld {

namespace {

constexpr uint32_t firstViewSerial = 500001;
constexpr uint32_t lastViewSerial = 999998;
uint32_t nextViewSerial = firstViewSerial;

}  // namespace

uint32_t NextViewSerial() {
    // Checked before drawing, so 999998 is still given out.
    if (nextViewSerial > lastViewSerial) RestartViewSerials();
    return nextViewSerial++;
}

void RestartViewSerials() {
    nextViewSerial = firstViewSerial;
}

}  // namespace VoWorld
