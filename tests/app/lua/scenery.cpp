/*
 * Loads a scene through Lua, lets five frames pass, then moves and hides the shadow by script
 * while the C++ side checks the object in the scene.
 */
#include <gmock/gmock.h>

#include "support/app/script_bench.h"
#include "support/media/game_stage.h"

namespace {

TEST(SceneryBindings, ScriptsLoadASceneAndMoveTheShadows) {
    GameStage stage;
    stage.AddResource(59001, "Hall.scene", R"(<Scene><Object name="Atmosphere"><Object name="Shadow">
        <Projector/><ShadowProjector _projector="." ShadowSize="8" Position="0, 1, 2" Rotation="0, 0, 0"/>
    </Object></Object></Scene>)");
    ScriptBench scripts;
    scripts.Run("VoWorld.VoSceneLoader.Instance:LoadScene(59001)");
    stage.Frames(5);
    scripts.Run("air = VoAtmosphere.Instance air:Init() air.mRealLightOpen = true air.mMainPosition = true");
    const VoEngine::SceneObject& shadow = *stage.scene.Find("Atmosphere/Shadow");
    EXPECT_EQ(shadow.Position().x, 1);
    scripts.Run("air.mPosition = 2 air.mShadowOpen = false");
    EXPECT_TRUE(shadow.Position().x == 2 && !shadow.IsActive());
    // Poses count from 0: Position lists three, so 2 is the last and 3 must raise a script error.
    EXPECT_THAT(scripts.ErrorOf("air.mPosition = 3"), testing::HasSubstr("no pose 3"));
}

}  // namespace
