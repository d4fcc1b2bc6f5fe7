/*
 * Moves instances to the texture cameras' layer for as long as they are on such a stage, and notes
 * each part's layer so that it can be restored on return to the pool.
 */
#include "view/hero/stage_layer.h"

#include <utility>
#include <vector>

#include "engine/engine.h"
#include "media/resource/res_reset.h"
#include "view/effect/mount_point.h"

namespace VoView {

namespace {

// Gives an instance its own layers back, or it would be invisible in the next match.
class BorrowedLayers final : public Component, public VoMedia::IVoResReset {
public:
    void MoveTo(int layer) {
        // The layers must be noted before the next line overwrites them.
        Object().Walk(Inactive::Include, [&](SceneObject& part) { m_before.emplace_back(part, part.Layer()); });
        Object().SetLayerOfTree(layer);
    }
    void ResReset() override {
        // Taking the list out leaves it empty for the next use of the pooled instance; parts
        // destroyed since then are skipped.
        for (const auto& [part, layer] : std::exchange(m_before, {}))
            if (part) part->SetLayer(layer);
    }

private:
    std::vector<std::pair<Handle<SceneObject>, int>> m_before;
};

}  // namespace

int StageLayer() {
    return Engine::Instance().LayerNamed("CamerTexture");
}

void ShowOnStage(SceneObject& instance, SceneObject& parent) {
    if (parent.Layer() == StageLayer()) instance.GetOrAdd<BorrowedLayers>().MoveTo(parent.Layer());
    ShowAt(instance, parent);
}

}  // namespace VoView
