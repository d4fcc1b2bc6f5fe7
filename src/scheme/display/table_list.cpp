/*
 * Lists the display tables, so that code which knows nothing of their classes can create them. An
 * entry ties a SchemeID and a name to the NewTable function of a class; Language and ResLoad also
 * carry versionMode. A new display table needs its entry here as well as its class. The id is
 * written in both places, so the two must be changed together.
 */
#include "scheme/table_list.h"

#include "scheme/display/appearance.h"
#include "scheme/display/audio.h"
#include "scheme/display/cameras.h"
#include "scheme/display/combat_tips.h"
#include "scheme/display/language.h"
#include "scheme/display/resources.h"

namespace VoScheme {

// The tables of what the player sees and hears: id, name, class.
std::span<const TableKind> DisplayTables() {
    // The array is static because the returned span doesn't own its elements: it points at this
    // array, which must outlive the call.
    static constexpr TableKind tables[] = {
        {SchemeID::Language, "Language", NewTable<SchemeLanguage>, TableKind::versionMode},
        {SchemeID::ResLoad, "ResLoad", NewTable<SchemeResLoad>, TableKind::versionMode},
        {SchemeID::CameraPath, "CameraPath", NewTable<SchemeCameraPath>},
        {SchemeID::CombatTips, "CombatTips", NewTable<SchemeCombatTips>},
        {SchemeID::CameraFXEffect, "CameraFXEffect", NewTable<SchemeCameraFXEffect>},
        {SchemeID::HeroResInfo, "HeroResInfo", NewTable<SchemeHeroResInfo>},
        {SchemeID::Audio, "Audio", NewTable<SchemeAudio>},
        {SchemeID::HeroSkin, "HeroSkin", NewTable<SchemeHeroSkin>},
        {SchemeID::HeroMVPInfo, "HeroMVPInfo", NewTable<SchemeHeroMVPInfo>},
        {SchemeID::SkinResInfo, "SkinResInfo", NewTable<SchemeSkinResInfo>},
        {SchemeID::TipsAudio, "TipsAudio", NewTable<SchemeTipsAudio>},
        {SchemeID::PreLoadRes, "PreLoadRes", NewTable<SchemePreLoadRes>},
        {SchemeID::HeroModelUITreePoint, "HeroModelUITreePoint", NewTable<SchemeHeroModelUITreePoint>},
    };
    return tables;
}

}  // namespace VoScheme
