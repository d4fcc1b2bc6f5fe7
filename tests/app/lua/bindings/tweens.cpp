/*
 * Builds a tween sequence from a script and follows it through time to its completion callback.
 */
#include <gtest/gtest.h>

#include "support/app/script_bench.h"
#include "support/engine/stage.h"

namespace {

TEST(BoundTweens, AScriptBuildsASequence) {
    Stage stage;
    ScriptBench scripts;
    scripts.Run(R"(
        box = Scene.Create('Box')
        local grow = TweenUtil.SetStartValue(Tween.Scale(box, Vector3(3, 3, 3), 1):SetEase(Ease.Linear), Vector3())
        local steps = MotixUtil.Append(TweenUtil.AppendInterval(TweenUtil.GetMotixSeq(), 0.5), grow)
        TweenUtil.OnComplete(steps, function() isDone = true end))");
    stage.Run(1);
    // The interval takes 0.5 of this second, so growth from 0 to 3 is halfway, at 1.5. The
    // sequence ends at 1.5 seconds, within the next run.
    EXPECT_NEAR(stage.scene.Find("Box")->LocalScale().x, 1.5f, 0.1f);
    stage.Run(0.6);
    EXPECT_EQ(scripts.Text("isDone"), "true");
}

}  // namespace
