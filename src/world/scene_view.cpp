#include "world/scene_view.h"

namespace VoWorld {

uint32_t NextViewSerial() {
    static uint32_t last = 500000;
    if (++last >= 999999) last = 500001;
    return last;
}

}  // namespace VoWorld
