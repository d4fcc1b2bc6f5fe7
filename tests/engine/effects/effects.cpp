/*
 * Checks particles, lines and trails in two ways: by counting live particles at set times, and by
 * photographing a scene and reading the colours at known places. The counting test makes a new
 * stage for each case and runs it by the clock. The picture test moves a ball frame by frame, with
 * a trail and particles as its child, and turns world places into pixels through the main camera.
 */
#include <gmock/gmock.h>

#include "engine/effects/lines.h"
#include "engine/effects/particles.h"
#include "engine/render/camera.h"
#include "support/engine/near.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;
using testing::Not;

TEST(Particles, ComeAndGoByTheirSettings) {
    struct Case {
        std::string settings;
        std::vector<size_t> counts;  // after 0.25, 0.75, 1.25 and 1.75 s
    };
    // Without loops the rate runs for one second, so 10.5 a second ends at 10 particles; with
    // loops it goes on to 13 after 1.25 s and 18 after 1.75 s, the fractions dropped. The last
    // case would have 2500 after 0.25 s but stops at the limit of 2000.
    const Case cases[] = {
        {R"(burst="5")", {5, 5, 0, 0}},
        {R"(burst="5" delay="0.5")", {0, 5, 5, 0}},
        {R"(burst="5" life="0.5" loops="true")", {5, 0, 5, 0}},
        {R"(rate="10.5" life="9")", {2, 7, 10, 10}},
        {R"(rate="10.5" life="9" loops="true")", {2, 7, 13, 18}},
        {R"(rate="10000" life="9")", {2000, 2000, 2000, 2000}},
    };
    for (const auto& [settings, counts] : cases) {
        Stage stage;
        SceneObject& object = stage.Make("<Object><Particles " + settings + "/></Object>");
        // The second round is that of an effect which comes from a pool again.
        for (int round = 0; round < 2; ++round) {
            for (size_t index = 0; index < counts.size(); ++index) {
                stage.Run(index == 0 ? 0.25 : 0.5);
                EXPECT_EQ(object.Get<Particles>()->Count(), counts[index]) << settings;
            }
            // Switching off and on must drop the old particles and start the clock again, because
            // the second round expects the same counts from 0.25 s on.
            object.SetActive(false);
            object.SetActive(true);
        }
    }
}

TEST(Effects, ShowWhereTheyAre) {
    Stage stage;
    stage.OpenYard();
    stage.assets.files["Plain.material"] = R"(<Material shader="Shaders/Unlit"/>)";
    stage.Make(R"(<Object>
        <Object position="-5 0 -2.5">
            <Particles material="Materials/Glow" loops="true" rate="120" emitter="Cone" radius="0.35" spread="8"
                       life="0.5 0.9" speed="1.5 2.5" size="0.7 1.1" sizes="0.7, 1, 0.2"
                       colors="#ffb03000, #ff7020c0, #c0201060, #40000000"/>
        </Object>
        <Object position="5 0.6 -2.5">
            <Particles material="Materials/Glow" delay="0.8" burst="60" facing="Flight" life="0.3 0.6" speed="4 9"
                       gravity="9" drag="2" size="0.16" stretch="0.12" color="#ffe070" secondColor="#ff6030"/>
        </Object>
        <Object><Line material="Plain" flat="true" widths="0.3" colors="$away" points="-2 0.03 -4, 0 0.03 -4.6, 2 0.03 -4"/></Object>
    </Object>)");
    SceneObject& ball = *stage.scene.Find("Ball");
    SceneObject& tail = stage.Make(R"(<Object>
        <Trail material="Plain" seconds="0.5" widths="0.55, 0" colors="#ffffff, #ffffff, #40c0ff00"/>
        <Particles material="Materials/Glow" inWorld="true" loops="true" rate="90" radius="0.4" life="0.6" size="0.25"
                   sizes="1, 0" color="#80d0ff"/>
    </Object>)",
                                   &ball);
    const auto flightAt = [](float seconds) {
        return Vector3{-6 + 8 * seconds, 0.4f + 2.5f * std::sin(2.6f * seconds), 2};
    };
    // The ball has to move a little in each frame, as the trail can follow the curve only through
    // places where the ball has been.
    for (int frame = 1; frame <= 60; ++frame) {
        ball.SetPosition(flightAt(static_cast<float>(frame) / 60));
        stage.Frames();
    }
    const auto at = [](const Picture& picture, const Vector3& place) {
        const Vector3 point = Camera::Main()->WorldToScreen(place);
        return picture.At(ToInt(point.x), ToInt(point.y));
    };

    const Picture picture = stage.Photograph("effects");
    EXPECT_GT(at(picture, {-5, 0.5f, -2.5f}).r, 230);
    // This is the middle of the second piece of the line, halfway between (0, -4.6) and (2, -4) on
    // the ground.
    EXPECT_THAT(at(picture, {1, 0.03f, -4.3f}), Looks(0xff4238));
    // The flight ends at 1 s and the trail lasts 0.5 s. The place passed at 0.85 s is therefore
    // still covered, in the white part, while the one passed at 0.25 s has long been left by the
    // trail.
    EXPECT_THAT(at(picture, flightAt(0.85f)), Looks(0xffffff));
    EXPECT_LT(at(picture, flightAt(0.25f)).r, 150);

    // The same place without trail and particles must not be white, which shows that the white
    // came from them and not from the yard behind.
    tail.Get<Trail>()->Clear();
    tail.Get<Particles>()->SetEnabled(false);
    EXPECT_THAT(at(stage.Photograph("effects_without_the_trail"), flightAt(0.85f)), Not(Looks(0xffffff)));
}

}  // namespace
