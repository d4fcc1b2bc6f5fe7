#pragma once

#include <memory>

#include "base/game/camps.h"
#include "engine/render/drawable.h"

namespace VoView {

using namespace VoEngine;

// Beside the MeshRenderer of a part of the pitch that belongs to one side, somewhere below "Scene". When the match is
// ready it gets the material that says whether that side is the local player's.
//
// Settings: mTeamType (Home or Away), mDefaultMaterial (his own side), mEnemyMaterials; and mLowDefaultMaterial and
// mLowEnemyMaterials, which take their place at a low quality of effects if both are set.
class SceneIdentification final : public Component {
public:
    void ShowMaterial(TeamType type);  // the local player's team

    void Declare(Settings& settings) override;

private:
    std::shared_ptr<Material> mDefaultMaterial;
    std::shared_ptr<Material> mEnemyMaterials;
    std::shared_ptr<Material> mLowDefaultMaterial;
    std::shared_ptr<Material> mLowEnemyMaterials;
    TeamType mTeamType = TeamType::Home;
};

}  // namespace VoView
