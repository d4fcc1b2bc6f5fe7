// The game's own figures against what the tables and the views ask of them.

#include <gmock/gmock.h>

#include <cmath>
#include <list>
#include <map>
#include <set>

#include "base/text/format.h"
#include "engine/animation/animator.h"
#include "engine/render/graphics.h"
#include "match/player_control.h"
#include "scheme/display/appearance.h"
#include "scheme/manager.h"
#include "scheme/play/roles.h"
#include "scheme/play/skills.h"
#include "support/view/view_stage.h"
#include "view/effect/mount_point.h"
#include "view/object/animation_events.h"
#include "view/object/model_look.h"
#include "world/skill/view_parameters.h"

namespace {

using namespace VoScheme;
using namespace VoView;

// Loads the real models by resource id and keeps them for the length of a test, with helpers that
// compare their animation events with the tables and measure colours in photographs.
struct Figures : testing::Test {
    SceneObject& Place(uint32_t nResID, const Vector3& position = {}, float facing = 0) {
        // A list does not move its elements when it grows, so held stays valid, and the kept
        // instances hold the models that Place has handed out.
        VoMedia::HeldInstance& held = models.emplace_back();
        held.Load(nResID);
        stage.Await(held);
        // Stops with the id of the missing model instead of going on with a null pointer.
        if (!held.Get()) throw std::runtime_error("there is no model " + std::to_string(nResID));
        held.Get()->SetPosition(position);
        held.Get()->SetEuler({0, facing, 0});
        held.Get()->SetActive(true);
        return *held.Get();
    }
    // Both texts are pasted into the markup as attributes: cameraPlace on the object that carries
    // the camera, lens on the camera itself.
    Camera& MakePitch(const std::string& cameraPlace, const std::string& lens) {
        return *stage
                    .Make(R"(<Object>
            <Object rotation="60 35 0"><Light/></Object>
            <Object><MeshRenderer><Material shader="Shaders/Lit"/></MeshRenderer>
                <Shape form="Plane" size="200" color="#4fb04f"/></Object>
            <Object )" + cameraPlace +
                          R"(><Camera main="true" antiAliasing="true" )" + lens + "/></Object></Object>")
                    .GetBelow<Camera>();
    }

    // The events of a state, each as its call, a blank and its text.
    static std::set<std::string> EventsOf(const SceneObject& model, const std::string& state) {
        const Controller& controller = *model.Get<Animator>()->GetController();
        const std::optional<size_t> index = controller.FindState(state);
        // Reports model and state by name, so a failure can be traced to one figure.
        if (!index) throw std::runtime_error(model.Name() + " has no state " + state);
        std::set<std::string> events;
        for (const ClipEvent& event : controller.States()[*index].events)
            events.insert(event.call + " " + event.text);
        return events;
    }
    // For state Run with tag hit it asks for "OnStart Run", "OnEnd Run" and "OnRunning Run:hit".
    // Further events in the clip are allowed.
    static void ExpectMove(const SceneObject& model, const std::string& state, const std::vector<std::string>& tags) {
        std::set<std::string> needed{"OnStart " + state, "OnEnd " + state};
        for (const std::string& tag : tags)
            needed.insert(Format("OnRunning {0}:{1}", state, tag));
        EXPECT_THAT(EventsOf(model, state), testing::IsSupersetOf(needed)) << model.Name();
    }
    static std::vector<std::string> TagsOf(const AnimEvents& events) {
        std::vector<std::string> tags;
        std::ranges::transform(events, std::back_inserter(tags), &SAnimFXAudioInfo::szTag);
        return tags;
    }
    // Gathers the tags of the skill's effects and sounds, and "hit" if it strikes, then expects
    // them in each move of the skill: if the clip did not call a tag, its effect would wait in
    // vain.
    static void ExpectSkill(const SceneObject& model, const SScpSkill& skill) {
        std::vector<std::string> tags;
        for (const auto* effect : skill.GetAllParam<VoWorld::SkillComParam_FX>())
            tags.push_back(effect->szTag);
        for (const auto* sound : skill.GetAllParam<VoWorld::SkillComParam_Audio>())
            tags.push_back(sound->szTag);
        if (skill.GetParam<VoWorld::SkillComParam_Hit>()) tags.emplace_back("hit");
        for (const auto* move : skill.GetAllParam<VoWorld::SkillComParam_Anim>())
            ExpectMove(model, move->szAnim, tags);
    }

    // How many more pixels around a point of the world are strong blue than strong red.
    static int BlueLead(const Picture& picture, const Camera& camera, const Vector3& point) {
        const Vector3 middle = camera.WorldToScreen(point);
        int lead = 0;
        for (int y = -45; y < 45; ++y) {
            for (int x = -45; x < 45; ++x) {
                const Pixel& pixel = picture.At(static_cast<int>(middle.x) + x, static_cast<int>(middle.y) + y);
                lead += (pixel.b > pixel.r + 100 && pixel.b > pixel.g + 60) -
                        (pixel.r > pixel.g + 100 && pixel.r > pixel.b + 60);
            }
        }
        return lead;
    }

    // Declared before the models, so they are destroyed first, while the stage still exists.
    GameStage stage;
    std::list<VoMedia::HeldInstance> models;
};

TEST_F(Figures, EachSkinHasTheMountsMovesAndEventsThatTheTablesName) {
    for (const SScpHeroSkin& skin : Scp<SchemeHeroSkin>().m_DataList) {
        SCOPED_TRACE(skin.szDesc);
        SceneObject& model = Place(skin.nModelID);
        // Asserts rather than expects, because the checks below use these components.
        ASSERT_TRUE(model.Get<ObjIdentification>() && model.Get<Animator>() && model.Get<AnimationEventController>());
        EXPECT_EQ(model.GetAllBelow<Renderer>().size(), 1u);
        // The mount for a follower must be there exactly when the skin has one.
        EXPECT_EQ(model.Find("Follow_Position") != nullptr, skin.nFollowSkinID != 0);
        std::set<MountPoint> mounts;
        for (const KyMountPoint* mount : model.GetAllBelow<KyMountPoint>())
            mounts.insert(mount->mMountPoint);
        using enum MountPoint;
        EXPECT_THAT(mounts, testing::IsSupersetOf({Foot, Head, Body, Death, Ball}));

        for (const char* state : {"Idle", "ReadyPose", "Run", "Dizzy", "Weak", "Run_Weak"})
            ExpectMove(model, state, {});
        // The same type indexes the moves and their effects; an empty name means that the skin has
        // no such move.
        for (size_t type = 0; type < skin.szAnims.size(); ++type)
            if (!skin.szAnims[type].empty()) ExpectMove(model, skin.szAnims[type], TagsOf(skin.animFXs[type]));
        for (const SScpHeroMVPInfo& show : Scp<SchemeHeroMVPInfo>().m_DataList) {
            if (show.nHeroID != skin.nHeroID) continue;
            ExpectMove(model, show.sAnimationName, TagsOf(show.animFXs));
            // A show without a camera needs no event that tells when the camera is done.
            if (show.nCameraResID == 0) continue;
            EXPECT_THAT(EventsOf(model, show.sAnimationName),
                        testing::Contains(testing::AnyOf("OnMVP MVP", "OnReady Ready")));
        }
        const SScpRole& role = *Scp<SchemeRole>().Get(skin.nHeroID);
        // An id of 0 means that the role has no skill in that place.
        for (const uint32_t id : {role.nAttackID, role.nActorSkillID, role.nUltimateID, role.nShootID})
            if (id != 0) ExpectSkill(model, *Scp<SchemeSkill>().Get(id));
    }
}

TEST_F(Figures, EachShowCameraKeepsTheHeroInThePicture) {
    Camera& camera = MakePitch("", R"(fieldOfView="32")");
    // The animator sits on the camera's own object, so the loaded path moves the camera.
    Animator& flight = camera.Object().Add<Animator>();
    for (const SScpHeroMVPInfo& show : Scp<SchemeHeroMVPInfo>().m_DataList) {
        if (show.nCameraResID == 0) continue;
        VoMedia::HeldAsset<Controller> path;
        path.Load(show.nCameraResID);
        stage.Await(path);
        flight.SetController(path.Get());
        flight.Play("MVP");
        // The skin shown is the hero's number times 100, so hero 1 appears in skin 100.
        SceneObject& hero = Place(Scp<SchemeHeroSkin>().Get(show.nHeroID * 100)->nModelID);
        hero.Get<Animator>()->Play(show.sAnimationName);
        // Eleven steps of 0.2 seconds follow the first 2.2 seconds of the flight, and the face is
        // checked after each.
        for (int step = 0; step < 11; ++step) {
            stage.Run(0.2);
            const Vector3 face = camera.WorldToScreen(hero.FindByPathOrName("Eyes")->Position());
            // The eyes must stay between 490 and 790 across and between 200 and 700 in height.
            EXPECT_NEAR(face.x, 640, 150) << show.nID;
            EXPECT_NEAR(face.y, 450, 250) << show.nID;
        }
        // Clears the place for the next hero, who would otherwise stand inside this one.
        models.clear();
    }
}

TEST_F(Figures, TheMatchCameraTellsEachSkinsSideByColour) {
    Camera& camera = MakePitch(R"(position="0 14 -11" rotation="52 0 0")", R"(fieldOfView="40")");
    std::map<SceneObject*, bool> areEnemies;
    const auto& skins = Scp<SchemeHeroSkin>().m_DataList;
    // Spreads the columns from -8 to 6. Eight skins make four columns with gaps of 14 / 3; the sum
    // holds from three skins on, where the divisor is at least 1.
    const float gap = 14 / std::ceil(static_cast<float>(skins.size()) / 2 - 1);
    for (int index = 0; const SScpHeroSkin& skin : skins) {
        for (const bool isEnemy : {false, true}) {
            // Own figures fill rows 0 and 1, enemies 2 and 3. Skin 3 stands in column 1, in row 1
            // as a friend and in row 3 as an enemy.
            const int row = index % 2 + 2 * isEnemy;
            const int column = index / 2;
            const Vector3 place{static_cast<float>(column) * gap - 8, 0, static_cast<float>(row) * 2.9f - 4.5f};
            SceneObject& model = Place(skin.nModelID, place, isEnemy ? 250 : 140);
            if (isEnemy) model.Get<ObjIdentification>()->ShowAsEnemy();
            model.Get<ObjIdentification>()->ChangeShader(RoleShaderType::Combat);
            if (isEnemy) model.Get<Animator>()->Play("Run");
            // The model's address serves as the key, which works because the list keeps each model
            // until the test ends.
            areEnemies[&model] = isEnemy;
        }
        ++index;
    }
    // The ball and the three models after it are placed to the right of the figures for the
    // picture and are not measured.
    Place(40001, {8, 0, -4.5f});
    for (const int index : {0, 1, 2})
        Place(40010 + index, {8.3f, 0, static_cast<float>(index) * 2.9f - 1.6f}, 240);
    stage.Run(0.3);
    const Picture picture = Stage::Photograph("figures_in_a_match");
    // Measures one unit above the feet. The sign is turned for an enemy, so each figure needs a
    // lead of more than 150 pixels in its own side's colour.
    for (const auto& [model, isEnemy] : areEnemies)
        EXPECT_GT(BlueLead(picture, camera, model->Position() + Axis3::up) * (isEnemy ? -1 : 1), 150) << model->Name();

    // Takes a second picture from a flat, orthographic view; no expectation is tied to it.
    camera.Object().SetLocalPosition({0.3f, 19, -20});
    camera.Object().SetLocalEuler({42, 0, 0});
    camera.mLens = {.isOrthographic = true, .size = 5.4f};
    Stage::Photograph("figures_in_line");
}

TEST_F(Figures, TheBallShowsThroughAHeroWhoHidesIt) {
    const Camera& camera = MakePitch(R"(position="0 14 -11" rotation="52 0 0")", R"(fieldOfView="40")");
    Place(40100);
    const Picture without = Stage::Photograph("figures_without_ball");
    // The ball lies 0.9 behind the hero as seen from the camera, and it is the one thing that
    // differs between the two pictures.
    const SceneObject& ball = Place(40001, {0, 0, 0.9f});
    const Picture with = Stage::Photograph("figures_before_ball");
    const Vector3 spot = camera.WorldToScreen(ball.Position() + Vector3{0, 0.36f, 0});
    const auto redAt = [&](const Picture& picture) {
        int sum = 0;
        for (int x = -12; x <= 12; ++x)
            sum += picture.At(static_cast<int>(spot.x) + x, static_cast<int>(spot.y) - 8).r;
        // The mean of 25 pixels in a row, from -12 to 12, so one odd pixel cannot decide the
        // result.
        return sum / 25;
    };
    // The ball has to shine through visibly, by more than 25, but below 150, so that it does not
    // look as if it lay in front of him.
    EXPECT_THAT(redAt(with) - redAt(without), testing::AllOf(testing::Gt(25), testing::Lt(150)));
}

TEST(FiguresInAMatch, TheEnemyWearsRedAndARunPlaysAsItWasMade) {
    ViewStage stage;
    stage.KickOff();
    const auto shirtOf = [](const ObjView& view) {
        // Takes the first pixel of the texture as the colour of the shirt, which avoids light and
        // shade.
        return view.mIdf()->Object().Get<Renderer>()->SharedMaterial()->MainTexture()->Pixels().At(0, 0);
    };
    EXPECT_GT(shirtOf(stage.HeroView()).b, shirtOf(stage.HeroView()).r);
    EXPECT_GT(shirtOf(stage.EnemyView()).r, shirtOf(stage.EnemyView()).b);

    const Animator& moves = *stage.HeroView().mIdf()->Object().Get<Animator>();
    EXPECT_EQ(moves.CurrentState()->name, "Idle");
    PlayerControl::Instance().Move({0, 0, 1});
    // Waits for the state itself, for at most 1 second, since the order to move takes some frames
    // to reach the view.
    stage.RunUntil([&] { return moves.CurrentState()->name == "Run"; }, 1);
    // A speed near 1 means that the run clip fits the hero's real pace, so his feet do not seem to
    // slide.
    EXPECT_NEAR(moves.mSpeed, 1, 0.2);
}

}  // namespace
