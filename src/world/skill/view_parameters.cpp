/*
 * Fills the settings of the view's blocks from their dictionaries. An Init that needs a key
 * returns what ReadKey says of it, and the others return true whatever the dictionary holds, so a
 * mistake in an optional key isn't reported by the result.
 */
#include "world/skill/view_parameters.h"

namespace VoWorld {

bool SkillComParam_Anim::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "mount", nMount);
    ReadKey(DicParam, "loop", bLoop);
    // Read last because its result alone decides: a block without "mount" or "loop" is still
    // accepted.
    return ReadKey(DicParam, "anim", szAnim);
}

bool SkillComParam_FX::Init(const Dictionary& DicParam) {
    // The && stops at the first failure, so without "tag" the "fid" isn't even read.
    return ReadKey(DicParam, "tag", szTag) && ReadKey(DicParam, "fid", nFXInfoID);
}

bool SkillComParam_Audio::Init(const Dictionary& DicParam) {
    return ReadKey(DicParam, "tag", szTag) && ReadKey(DicParam, "id", nResID);
}

bool SkillComParam_Shake::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "amount", fAmount);
    ReadKey(DicParam, "duration", fDuration);
    ReadKey(DicParam, "interval", fInterval);
    ReadKey(DicParam, "target", bNeedTarget);
    ReadKey(DicParam, "local", bLocal);
    return true;
}

bool SkillComParam_Hit::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "fid", nFXInfoID);
    ReadKey(DicParam, "aid", nAudioResID);
    return true;
}

bool SkillComParam_AnimSpeed::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "speed", fSpeed);
    ReadKey(DicParam, "flag", szFlag);
    return true;
}

bool SkillComParam_AnimMoveSpeed::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "speed", fSpeed);
    return true;
}

bool SkillComParam_OnConjure::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "audio", nAudioID);
    return true;
}

}  // namespace VoWorld
