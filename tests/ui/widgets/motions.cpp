/*
 * Runs the shake and the flying coins over simulated time and compares the positions on the way
 * with those expected at that moment.
 */
#include "ui/widgets/motions.h"

#include "engine/scene/rectangle.h"
#include "support/ui/widget_bench.h"

namespace {

using namespace VoUI;
using Motions = WidgetBench;

TEST_F(Motions, AShakeStaysNearAndEndsAtRest) {
    SceneObject& object = Make(R"(<Rectangle anchor="1" position="-50 -60"/><KyUIShake Amount="5"/>)");
    const Vector3 rest = object.LocalPosition();
    int jumps = 0;
    for (int frame = 0; frame < 60; ++frame) {
        const Vector3 before = object.LocalPosition();
        stage.Frames();
        jumps += object.LocalPosition() != before;
        ASSERT_LE(Distance(object.LocalPosition(), rest), 5);
        ASSERT_EQ(object.LocalPosition().z, 0);
    }
    // The shake holds each place for several frames: 60 frames bring about nine jumps, not sixty.
    EXPECT_NEAR(jumps, 9, 1);

    // It stays in its corner when the screen grows.
    TheGraphics().SetScreenSize(1600, 800);
    stage.Run(0.3);
    // The rest place has to be kept relative to the anchor. A remembered local position would pull
    // the object out of its corner after the resize.
    EXPECT_LE(Distance(object.GetRectangle()->AnchoredPosition(), Vector2{-50, -60}), 5);
    object.Get<KyUIShake>()->SetEnabled(false);
    EXPECT_LT(Distance(object.GetRectangle()->AnchoredPosition(), Vector2{-50, -60}), 0.001f);
}

TEST_F(Motions, CoinsSpreadWaitAndFlyToTheObjectOrElseThePlace) {
    for (const bool hasObject : {true, false}) {
        // The arrays have one entry for two coins, so the second coin has to get by without
        // settings.
        SceneObject& effect = stage.Make(R"(<Object>
            <FxGoldFly mRoot="Coins" mRotationArr="0" mTimeArr="1.6" mFirstPosArr="Mark"/>
            <Object name="Coins"><Object name="Coin"/><Object name="WithoutSettings"/></Object>
            <Object name="Mark" position="10 0 0"/><Object name="Purse" position="10 40 0"/></Object>)");
        effect.Get<FxGoldFly>()->mTargetPos = {10, -40, 0};
        effect.Get<FxGoldFly>()->SetTargetObj(hasObject ? effect.Find("Purse") : nullptr);
        const SceneObject& coin = *effect.Find("Coins/Coin");
        stage.Run(0.6);
        EXPECT_LT(Distance(coin.Position(), Vector3{10, 0, 0}), 1.1f);
        stage.Run(0.48);
        // After 1.08 s the coin is halfway from the mark at y 0 to the target at 40 or -40.
        // Without a target object mTargetPos decides.
        EXPECT_NEAR(coin.Position().y, hasObject ? 20 : -20, 2);
        stage.Run(0.6);
        // By now 1.68 s have passed, more than the 1.6 s of the coin.
        EXPECT_FALSE(coin.IsActive());
    }
}

}  // namespace
