/*
 * Drives the audio functions through script text, as Util offers them, and checks the values that
 * they report and the objects that they leave in the scene.
 */
#include "app/facade/facade_bench.h"
#include "support/media/game_stage.h"

namespace {

TEST(AudioFacade, SetsTheVolumesOfMusicAndSoundsApart) {
    GameStage stage;
    FacadeBench scripts;
    scripts.Run("Util.SetMusiceAudioVolume(0.25) Util.SetSoundEnabled(0)");
    scripts.Expect({
        {"Util.GetMusiceAudioVolume()", "0.25"},
        {"Util.GetMusiceEnabled()", "true"},
        {"Util.GetSoundAudioVolume()", "0"},
        {"Util.GetSoundEnabled()", "false"},
    });
}

TEST(AudioFacade, CleaningTheGuideAlsoEndsTheSoundsOfTheScene) {
    GameStage stage;
    FacadeBench scripts;
    scripts.Run(
        "function Play() return Util.ScenePlay(22, {x = 0, y = 0, z = 0}, {x = 0, y = 0, z = 0, w = 1}, false) end");
    // While this is set, ScenePlay must return 0 and not a positive number.
    scripts.Run("Util.IsCurReconnection = true");
    scripts.Expect({{"Play()", "0"}});
    scripts.Run("Util.IsCurReconnection = false");
    scripts.Expect({{"Play() > 0", "true"}});
    // Without this check the last one would also pass if no player had ever been made.
    ASSERT_TRUE(stage.scene.Find("SceneAudioPlayer"));

    scripts.Run("Util.GuideClean()");
    EXPECT_FALSE(stage.scene.Find("SceneAudioPlayer"));
}

}  // namespace
