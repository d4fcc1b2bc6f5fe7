/*
 * Maps resource ids to kinds, and kinds to their id ranges and folders. One table answers all
 * three questions; its row index is the numeric value of the kind, so a lookup by kind is an index
 * and a lookup by id is a search whose position is the answer.
 */
#include "base/resource_kinds.h"

#include <algorithm>
#include <cstddef>
#include <cstdio>
#include <iterator>

namespace VoBase {

namespace G {

namespace {

struct ResKind {
    uint32_t min;
    uint32_t max;
    const char* folder;
};

// In the order of KyResType.
constexpr ResKind resKinds[] = {
    {MIN_AUDIO_ID, MAX_AUDIO_ID, "ddab/audio"},
    {MIN_MATERIALS_ID, MAX_MATERIALS_ID, "ddab/materials"},
    {MIN_MISC_ID, MAX_MISC_ID, "ddab/misc"},
    {MIN_MODEL_ID, MAX_MODEL_ID, "ddab/model"},
    {MIN_SCENE_ID, MAX_SCENE_ID, "ddab/scene"},
    {MIN_FX_SPELL_ID, MAX_FX_SPELL_ID, "ddab/spell_fx"},
    {MIN_TEXTURE_ID, MAX_TEXTURE_ID, "ddab/texture"},
    {MIN_UI_ID, MAX_UI_ID, "ddab/ui"},
    {MIN_FX_UI_ID, MAX_FX_UI_ID, "ddab/ui_fx"},
    {MIN_CAMERA_ID, MAX_CAMERA_ID, "ddab/camera"},
    {MIN_EMOJI_ID, MAX_EMOJI_ID, "ddab/emoji"},
    {MIN_HEROSKINICON_ID, MAX_HEROSKINICON_ID, "ddab/heroskinicon"},
    {MIN_HEROSKILLICON_ID, MAX_HEROSKILLICON_ID, "ddab/heroskillicon"},
};
// Catches a missing or extra row, but not two rows in the wrong order.
static_assert(std::size(resKinds) == static_cast<size_t>(KyResType::Max));

const ResKind* FindResKind(KyResType type) {
    // A negative kind becomes a huge unsigned index, so one comparison rejects it along with Max.
    const auto index = static_cast<uint32_t>(type);
    return index < std::size(resKinds) ? &resKinds[index] : nullptr;
}

}  // namespace

KyResType ResTypeOf(uint32_t nResID) {
    const auto hasID = [nResID](const ResKind& kind) { return nResID >= kind.min && nResID <= kind.max; };
    // Id 65000 matches the sixth row, index 5, which is SpellFX. Without a match the search ends
    // at index 13, which is Max.
    return static_cast<KyResType>(std::ranges::find_if(resKinds, hasID) - std::begin(resKinds));
}

void GET_RES_ID_RANGE(KyResType type, uint32_t& min, uint32_t& max) {
    const ResKind* kind = FindResKind(type);
    min = kind ? kind->min : 0;
    max = kind ? kind->max : 0;
}

const char* GET_RES_PATH_EXTEND(KyResType type) {
    const ResKind* kind = FindResKind(type);
    if (!kind) std::fputs("必须指定一个资源目录\n", stderr);
    return kind ? kind->folder : nullptr;
}

}  // namespace G

}  // namespace VoBase
