#pragma once

#include <cstdint>

namespace VoBase {

enum class KyResType : int32_t {
    Audio = 0,
    Materials = 1,
    Misc = 2,
    Model = 3,
    Scene = 4,
    SpellFX = 5,
    Texture = 6,
    UI = 7,
    UIFX = 8,
    CameraAnimation = 9,
    Emoji = 10,
    HeroSkinIcon = 11,
    HeroSkillIcon = 12,
    Max,
};

namespace G {

// Resource ids are grouped by kind, both ends included.
inline constexpr uint32_t MIN_AUDIO_ID = 10000, MAX_AUDIO_ID = 19999;
inline constexpr uint32_t MIN_MATERIALS_ID = 20000, MAX_MATERIALS_ID = 29999;
inline constexpr uint32_t MIN_MISC_ID = 30000, MAX_MISC_ID = 39999;
inline constexpr uint32_t MIN_MODEL_ID = 40000, MAX_MODEL_ID = 49999;
inline constexpr uint32_t MIN_SCENE_ID = 50000, MAX_SCENE_ID = 59999;
inline constexpr uint32_t MIN_FX_SPELL_ID = 60000, MAX_FX_SPELL_ID = 69999;
inline constexpr uint32_t MIN_TEXTURE_ID = 70000, MAX_TEXTURE_ID = 79999;
inline constexpr uint32_t MIN_UI_ID = 80000, MAX_UI_ID = 89999;
inline constexpr uint32_t MIN_FX_UI_ID = 90000, MAX_FX_UI_ID = 99999;
inline constexpr uint32_t MIN_CAMERA_ID = 100000, MAX_CAMERA_ID = 109999;
inline constexpr uint32_t MIN_EMOJI_ID = 110000, MAX_EMOJI_ID = 119999;
inline constexpr uint32_t MIN_HEROSKINICON_ID = 120000, MAX_HEROSKINICON_ID = 129999;
inline constexpr uint32_t MIN_HEROSKILLICON_ID = 130000, MAX_HEROSKILLICON_ID = 139999;

// These ids stand for effects that show nothing, so they aren't loaded.
constexpr bool IsEmptyResID(uint32_t nResID) {
    return nResID == 0 || nResID == 60329 || nResID == 60410;
}

KyResType ResTypeOf(uint32_t nResID);                                 // Max for an id outside all ranges
void GET_RES_ID_RANGE(KyResType type, uint32_t& min, uint32_t& max);  // 0 and 0 for an unknown kind
const char* GET_RES_PATH_EXTEND(KyResType type);                      // null for an unknown kind

}  // namespace G

}  // namespace VoBase
