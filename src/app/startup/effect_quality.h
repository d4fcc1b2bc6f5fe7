#pragma once

// Whether this device shows the good effects, as the player or the performance test has chosen. The choice is stored,
// and is true until one is made. Both functions also put it into GlobalConfig::FXQualityGood, where the game reads it.
namespace VoApp::EffectQuality {

bool Load();
void Store(bool isGood);

}  // namespace VoApp::EffectQuality
