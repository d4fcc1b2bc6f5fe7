/*
 * Gives a renderer one of four materials, chosen by whether the given team equals mTeamType and
 * whether the quality of effects is low.
 */
#include "view/decoration/side_colours.h"

#include "base/settings.h"
#include "engine/assets/settings.h"
#include "engine/render/mesh_renderer.h"

namespace VoView {

void SceneIdentification::Declare(Settings& settings) {
    settings.Add("mDefaultMaterial", mDefaultMaterial);
    settings.Add("mEnemyMaterials", mEnemyMaterials);
    settings.Add("mLowDefaultMaterial", mLowDefaultMaterial);
    settings.Add("mLowEnemyMaterials", mLowEnemyMaterials);
    settings.Add("mTeamType", mTeamType);
}

void SceneIdentification::ShowMaterial(TeamType type) {
    auto* renderer = Object().Get<MeshRenderer>();
    if (!renderer || !renderer->SharedMaterial()) return;
    const bool isOwnSide = type == mTeamType;
    // The low materials count only as a pair. If just one is set, both sides keep the normal ones,
    // so that they still match in quality.
    if (!GlobalConfig::Instance().FXQualityGood && mLowDefaultMaterial && mLowEnemyMaterials)
        renderer->SetMaterial(isOwnSide ? mLowDefaultMaterial : mLowEnemyMaterials);
    else
        renderer->SetMaterial(isOwnSide ? mDefaultMaterial : mEnemyMaterials);
}

}  // namespace VoView
