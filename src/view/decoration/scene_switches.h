#pragma once

#include <memory>
#include <vector>

#include "base/events/event.h"
#include "engine/render/drawable.h"

namespace VoView {

using namespace VoEngine;

// On a light or a group of lights: from its start on, (SceneView, SceneLighting) shows and hides its object. The
// settings IntensityMultiplier_Show and IntensityMultiplier_Hide are only carried along.
class KyLightingMono final : public Component, public IEventSink {
public:
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) override;
    void Declare(Settings& settings) override;

    float IntensityMultiplier_Show = 0;
    float IntensityMultiplier_Hide = 0;

private:
    void OnStart() override;
    void OnDestroy() override { m_subscriptions.Clear(); }

    Subscriptions m_subscriptions;
};

// Makes its scene cheaper to draw if the quality of effects is low when it starts: it hides the objects of mFXClose,
// and gives each renderer of mMesh the material at the same place in mLowMaterial.
class KySceneConfig final : public Component {
public:
    void Declare(Settings& settings) override;

private:
    void OnStart() override;

    std::vector<Handle<Renderer>> mMesh;
    std::vector<std::shared_ptr<Material>> mLowMaterial;
    std::vector<Handle<SceneObject>> mFXClose;
};

}  // namespace VoView
