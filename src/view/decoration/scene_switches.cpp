/*
 * Switches parts of a scene on and off: lights whenever an event asks for it, and costly effects
 * and materials once at the start.
 */
#include "view/decoration/scene_switches.h"

#include "base/events/scene_records.h"
#include "base/settings.h"
#include "engine/assets/settings.h"

namespace VoView {

void KyLightingMono::Declare(Settings& settings) {
    settings.Add("IntensityMultiplier_Show", IntensityMultiplier_Show);
    settings.Add("IntensityMultiplier_Hide", IntensityMultiplier_Hide);
}

void KyLightingMono::OnStart() {
    // The subscription lasts until OnDestroy, not until the object is hidden, so that a hidden
    // light can still be told to show again.
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::SceneView, VoEventType::SceneLighting);
}

bool KyLightingMono::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    if (const auto* lighting = As<SSceneLightingContext>(context)) Object().SetActive(lighting->bEnable);
    return true;
}

// ---- KySceneConfig

void KySceneConfig::Declare(Settings& settings) {
    settings.Add("mMesh", mMesh);
    settings.Add("mLowMaterial", mLowMaterial);
    // OnStart uses one index for both lists and relies on this check.
    settings.Expect(mLowMaterial.size() >= mMesh.size(), "mLowMaterial", "a material for each renderer of mMesh");
    settings.Add("mFXClose", mFXClose);
}

void KySceneConfig::OnStart() {
    // The quality is read only here, so a later change does not affect a scene that has already
    // started.
    if (GlobalConfig::Instance().FXQualityGood) return;
    for (const Handle<SceneObject>& effect : mFXClose)
        if (effect) effect->SetActive(false);
    for (size_t index = 0; index < mMesh.size(); ++index)
        if (mMesh[index]) mMesh[index]->SetMaterial(mLowMaterial[index]);
}

}  // namespace VoView
