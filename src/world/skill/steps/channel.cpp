#include "world/skill/steps/channel.h"

namespace VoWorld {

bool SkillComParam_Channel::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "UnBreak", bUnbreak);
    ReadKey(DicParam, "StopView", bStopView);
    return ReadKey(DicParam, "time", nChannelTime);
}

}  // namespace VoWorld
