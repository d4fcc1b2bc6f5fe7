/*
 * Keeps one choice in the settings store as 1 or 0, and mirrors it in GlobalConfig.
 */
#include "app/startup/effect_quality.h"

#include "base/settings.h"
#include "platform/settings_store.h"

namespace VoApp::EffectQuality {

using namespace VoBase;

constexpr auto storedKey = "GameFXQualityGood";

bool Load() {
    // A missing key reads as 1 and gives true; a stored 0 gives false.
    const bool isGood = SettingsStore::Instance().GetInt(storedKey, 1) > 0;
    GlobalConfig::Instance().FXQualityGood = isGood;
    return isGood;
}

void Store(bool isGood) {
    GlobalConfig::Instance().FXQualityGood = isGood;
    SettingsStore::Instance().SetInt(storedKey, isGood ? 1 : 0);
}

}  // namespace VoApp::EffectQuality
