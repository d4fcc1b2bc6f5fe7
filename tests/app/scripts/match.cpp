// The scripts and screens of a match, played as a person would.

#include <gmock/gmock.h>

#include "app/facade/util.h"
#include "base/settings.h"
#include "engine/animation/animator.h"
#include "engine/render/camera.h"
#include "engine/scene/rectangle.h"
#include "engine/sound/mixer.h"
#include "game_folder.h"
#include "match/manager.h"
#include "platform/files.h"
#include "support/app/played_match.h"
#include "support/engine/ears.h"
#include "support/engine/player_input.h"
#include "support/local_text.h"
#include "view/object/base.h"
#include "view/object/obj_view.h"
#include "view/scene/scene_view.h"
#include "world/control/ai_component.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace {

using namespace VoEngine;
using VoWorld::DungeonManager;
using VoWorld::PlayerControl;

struct MatchScripts : testing::Test {
    // An error that a script only logs fails the test here as well. GoogleTest calls this before
    // it destroys the fixture, so game still exists.
    void TearDown() override { EXPECT_EQ(game.Errors(), ""); }

    // A share is a place on the control, {0.5, 0.5} being its middle and {1.5, 0.5} a point beyond
    // its right edge. The control is awaited for each event, so it must still be shown when the
    // finger is lifted. The frame at the end lets the game handle one event before the next comes.
    void Touch(SDL_EventType type, int finger, const std::string& control, Vector2 share = {0.5f, 0.5f}) {
        PlayerInput::Finger(type, finger, PlayerInput::PointOn(game.AwaitShown("UIHud/Controls/" + control), share));
        game.Frames();
    }
    // The key stays down while Await checks the condition. The last frame lets the game notice the
    // release before the caller reads a position or presses another key.
    void HoldUntil(SDL_Scancode key, const std::function<bool()>& isReached) {
        PlayerInput::PressKey(key);
        game.Await(SDL_GetScancodeName(key), isReached);
        PlayerInput::ReleaseKey(key);
        game.Frames();
    }
    // The match keeps positions in units of its own. JV2V turns them into those of HeroPosition
    // and BallPosition, so that they can be compared.
    static VoBase::Vector3 GoaliePosition() {
        const VoWorld::ObjManager& objects = *DungeonManager::Instance().mCurDungeon->mObjManager;
        return VoBase::G::JV2V(objects.GetGoalie(VoBase::TeamType::Away, /*bEnemy=*/false)->mComBase->mPosition);
    }
    // The loudest sample of that time.
    int Listen(double seconds) {
        int peak = 0;
        // Each frame of the game is followed by just as much sound as it lasts, which keeps the
        // two in step. A rest shorter than a frame still runs a whole one, and zero seconds run
        // none and give 0.
        for (; seconds > 0; seconds -= WholeClient::frameLength) {
            game.Frames();
            peak = std::max(peak, SoundPeak(TheMixer().Record(WholeClient::frameLength)));
        }
        return peak;
    }
    // What a script makes of the tables and the match.
    double Number(const std::string& expression) { return std::stod(game.Lua(expression)); }
    static bool HasBall() { return PlayerControl::Instance().HoldBoll(); }
    // Adds a whole bar on top of what the hero has, so the present value needn't be known. It
    // needs a hero under control, so call it after the kick-off.
    static void FillEnergy() {
        VoWorld::ObjComProp& hero = *PlayerControl::Instance().mLocal().mControlObj->mComProp;
        hero.Add(VoWorld::ObjPropID::Energy, hero.Get(VoWorld::ObjPropID::MaxEnergy));
    }

    PlayedMatch game;
};

struct MatchScriptsOnASide : MatchScripts, testing::WithParamInterface<bool> {};
// Runs each TEST_P twice, with false for the home side and true for the away side.
INSTANTIATE_TEST_SUITE_P(HomeAndAway, MatchScriptsOnASide, testing::Bool());

// On both sides the enemy stands to the right on the screen.
TEST_P(MatchScriptsOnASide, AFingerOnTheSkillStickEndsInAHitThatIsSeenAndHeard) {
    constexpr uint32_t iris = 2;
    // Without music, the peaks that Listen finds come from the other sounds alone.
    VoApp::Util::SetMusiceAudioVolume(0);
    TheMixer().Record(0);
    game.MakePractice(iris, GetParam());
    game.KickOff();
    // The table counts in milliseconds, Listen and the text on the button in seconds.
    const double cooldown = Number("ScpUtil.GetSkillScp(ScpUtil.GetRoleData(hero).nActorSkillID).nCoolTime / 1000");
    EXPECT_EQ(game.TextAt("UIHud/Bars/1/Name"), LocalText("hero_2_name"));
    Touch(SDL_FINGERDOWN, 0, "Move/Area/Stick");
    Touch(SDL_FINGERMOTION, 0, "Move/Area/Stick", {0.8f, 0.5f});
    // The distance is taken without its sign, so it doesn't matter from which side he comes to x =
    // 18.
    game.Await("the run", [] { return std::abs(PlayedMatch::HeroPosition().x - 18) < 2; });
    Touch(SDL_FINGERUP, 0, "Move/Area/Stick");
    EXPECT_NE(game.TextAt("UIHud/Controls/Skills/Skill/Wait"), "");
    // The skill isn't ready at the start, as the text above shows, so its first cooldown has to
    // pass before a shot.
    Listen(cooldown);
    // This peak without a hit is the yardstick: the hit must be louder by more than 1000.
    const int quiet = Listen(0.5);
    // The reference stays with the live bar, whose width is read again after each shot, while
    // fullHealth keeps the width before the first one.
    const Rectangle& health = *game.AwaitShown("UIHud/Bars/1/HPBarList").GetRectangle();
    const float fullHealth = health.Size().x;

    // The finger first drags to the left and only then to the place where it is lifted. So the
    // last direction must decide the shot, and a finger that is lifted on Cancel must call it off
    // although it has aimed before.
    const auto shoot = [this](const std::string& control, Vector2 share) {
        Touch(SDL_FINGERDOWN, 1, "Skills/Skill");
        Touch(SDL_FINGERMOTION, 1, "Skills/Skill", {0.2f, 0.5f});
        Touch(SDL_FINGERMOTION, 1, control, share);
        Touch(SDL_FINGERUP, 1, control, share);
    };

    shoot("Skills/Skill", {0.5f, 1.5f});  // past the enemy
    game.Run(0.5);
    // Half a second has passed, and what is left is rounded up.
    EXPECT_NEAR(std::stod(game.TextAt("UIHud/Controls/Skills/Skill/Wait")), cooldown, 0.6);
    // The cooldown of the first shot has to be over, or its waiting time would still be shown and
    // look like that of a shot that wasn't cancelled.
    Listen(cooldown);
    shoot("Cancel", {0.5f, 0.5f});
    Listen(0.5);
    EXPECT_EQ(game.TextAt("UIHud/Controls/Skills/Skill/Wait"), "");
    // Neither the shot that missed nor the one that was cancelled may have cost health.
    EXPECT_EQ(health.Size().x, fullHealth);

    shoot("Skills/Skill", {1.5f, 0.5f});
    EXPECT_GT(Listen(2), quiet + 1000);
    const VoWorld::Obj& enemy = *DungeonManager::Instance().mCurDungeon->mObjManager->Get(1);
    EXPECT_LT(enemy.mComProp->GetHPPercent(), 95);
    // The bar shrinks in proportion: with 80 percent of the health left, it must be 0.8 times as
    // wide as before, give or take one percent.
    EXPECT_NEAR(health.Size().x / fullHealth * 100, enemy.mComProp->GetHPPercent(), 1);

    const Picture picture = game.Photograph(GetParam() ? "hit_away" : "hit_home");
    const auto redAt = [&](float share) {
        const Vector2 point = PlayerInput::PointOn(game.AwaitShown("UIHud/Bars/1"), {share, 0.5f});
        return picture.At(static_cast<int>(point.x), static_cast<int>(point.y)).r;
    };
    // The left end still shows health. The point at 97 percent must have lost its red, because
    // less than 95 percent of the health is left.
    EXPECT_GT(redAt(0.08f), 200);
    EXPECT_LT(redAt(0.97f), 80);
}

TEST_F(MatchScripts, TheTutorialIsPlayedToItsEndByKeys) {
    VoBase::GlobalConfig::Instance().UseAI = true;
    // The whole line is compared, with the title, the step and the total of 6, so that a step
    // counts only when the screen names it.
    const auto isAt = [this](int step) {
        return game.TextAt("UIHud/Lesson/Step") == LocalText("match_step", LocalText("guide_4_title"), step, 6);
    };
    // The text of the step changes before its banner comes. Waiting for the moment without a
    // banner keeps the one of the step before from being taken for the new one.
    const auto awaitStep = [&](int step) {
        game.Await(Format("step {0}", step), [&] { return isAt(step); });
        game.Await("the pause", [this] { return !game.Shown("UIHud/Banner"); });
        game.AwaitShown("UIHud/Banner");
    };
    const auto hero = PlayedMatch::HeroPosition;
    // Used for steps 4 and 6. He goes down first and then to the right, so both shots leave from
    // the same corner, below z = 6 and beyond x = 31.
    const auto scoreBelowTheFence = [&] {
        HoldUntil(SDL_SCANCODE_S, [&] { return hero().z < 6; });
        HoldUntil(SDL_SCANCODE_D, [&] { return hero().x > 31; });
        game.Press("Space");
    };
    game.Do("Util.CreateGuideDungeon()");
    game.KickOff();
    HoldUntil(SDL_SCANCODE_RIGHT, [&] { return isAt(2); });
    awaitStep(2);
    HoldUntil(SDL_SCANCODE_W, [&] { return hero().z > 17; });
    HoldUntil(SDL_SCANCODE_D, [&] { return hero().x > 22.8; });
    HoldUntil(SDL_SCANCODE_S, HasBall);
    awaitStep(3);
    EXPECT_EQ(game.TextAt("UIHud/Lesson/Text"), LocalText("guide_43_text", "E"));
    game.Press("E");
    awaitStep(4);
    scoreBelowTheFence();
    awaitStep(5);
    const uint32_t heroID = PlayerControl::Instance().mLocalID;
    const VoView::ObjView& view = *VoView::VoSceneView::Instance().GetObjView(heroID);
    EXPECT_EQ(view.mViewComBase->mInnerObject()->Get<Animator>()->CurrentState()->name, "Idle");  // he cheers no longer
    game.Press("J");
    awaitStep(6);
    // The ball moves, so the direction is worked out anew in each frame. Its height is left out
    // before normalising: a way of (3, 2, 4) becomes (0.6, 0, 0.8), a full step along the ground.
    // After 900 frames without the ball the loop gives up.
    for (int frame = 0; frame < 900 && !HasBall(); ++frame) {
        const Vector3 way = PlayedMatch::BallPosition() - hero();
        PlayerControl::Instance().Move(Normalized(Vector3{way.x, 0, way.z}));
        game.Frames();
    }
    scoreBelowTheFence();
    game.Await("the end", [this] { return game.TimesOver() == 1; });
    EXPECT_FALSE(game.Shown("UIHud") || VoApp::Util::IsInDungeon());
}

TEST_F(MatchScripts, AMatchEndsWithTheBestPlayerAndTheResult) {
    TheMixer().Record(0);
    game.MakePractice(1);
    game.RunMatch();
    const std::string goals = game.Lua("Util.GetScpSceneWinScore()");
    const auto countdown = std::lround(Number("ScpUtil.GetDungeonInfo(Util.GetDungeonGamePlayID()).nStartCD / 1000"));
    // Each goal leads to a new countdown, so the whole course from the banner to the score is
    // played once for each goal that a win takes.
    for (int score = 1; score <= std::stoi(goals); ++score) {
        // With an nStartCD of 3000, countdown is 3 and the banner must read 3, 2, 1 and then the
        // text of tip_go, which stands for 0.
        for (auto left = countdown; left >= 0; --left) {
            const std::string text = left > 0 ? std::to_string(left) : LocalText("tip_go");
            game.Await(text, [&] { return game.TextAt("UIHud/Banner/Text") == text; }, 30);
        }
        HoldUntil(SDL_SCANCODE_D, HasBall);
        HoldUntil(SDL_SCANCODE_S, [] { return PlayedMatch::HeroPosition().z < 8.5; });
        HoldUntil(SDL_SCANCODE_D, [] { return PlayedMatch::HeroPosition().x > 31; });
        // The hero shoots from below z = 8.5, so a goalie beyond z = 12 leaves the near side of
        // the goal open. An earlier shot could be held, and the score would not rise.
        game.Await("the goalie at the far post", [] { return GoaliePosition().z > 12; });
        game.Press("Space");
        game.AwaitShown("UIHud/LowBanner");
        EXPECT_EQ(game.TextAt("UIHud/LowBanner/Detail"), "Ada");
        EXPECT_EQ(game.TextAt("UIHud/Score/Ours/Goals"), std::to_string(score));
    }
    Listen(3);  // until the goal is no longer heard
    // This is the condition of an Await, yet it moves the game on itself: each check plays and
    // hears another half second. One half second without music fails the test, even if the path is
    // shown in the end.
    const auto hearsMusicUntil = [this](const std::string& path) {
        EXPECT_GT(Listen(0.5), 1000) << "the music pauses before " << path;
        return game.Shown(path);
    };
    game.Await("the way out", [&] { return hearsMusicUntil("UIHud/Skip"); }, 8);
    EXPECT_FALSE(game.Shown("UIHud/Best"));
    game.Await("the best player", [&] { return hearsMusicUntil("UIHud/Best"); }, 20);
    EXPECT_EQ(game.TextAt("UIHud/Best/Plate/Name"), "Ada");
    game.Press("Return");
    game.Await(
        "the result",
        [this] {
            // The two must be opposites at each check: in the match without the result, or out of
            // it with the result. Both at once or neither fails.
            EXPECT_NE(VoApp::Util::IsInDungeon(), game.Shown("UIMatchResult") != nullptr) << "the pitch is never bare";
            return game.Shown("UIMatchResult");
        },
        1);
    EXPECT_EQ(game.TextAt("UIMatchResult/Verdict"), LocalText("match_won"));
    // The hero has scored each goal himself, so the goals in his row equal the score that wins.
    EXPECT_EQ(game.TextAt(Format("UIMatchResult/Table/{0}/Goals", PlayerControl::Instance().mLocalID)), goals);
    Listen(5);  // until all but music has ended
    EXPECT_GT(Listen(0.5), 1000) << "there is no music";
    game.Press("Escape");
    EXPECT_EQ(game.TimesOver(), 1);
    EXPECT_FALSE(game.Shown("UIMatchResult"));
}

TEST_F(MatchScripts, TheHeroesWaitWhileTheMenuOfAPracticeMatchIsOpen) {
    game.MakePractice(5);
    game.KickOff();
    // The first tenth of a second lets the last key take effect and isn't measured. The result is
    // the change of x in the half second after it, negative when he runs to the left.
    const auto run = [this] {
        game.Run(0.1);
        const float before = PlayedMatch::HeroPosition().x;
        game.Run(0.5);
        return PlayedMatch::HeroPosition().x - before;
    };
    PlayerInput::PressKey(SDL_SCANCODE_A);
    EXPECT_LT(run(), -1);
    game.Press("Escape");
    EXPECT_EQ(run(), 0);
    // The clock of the match must stand still too, or cooldowns and the time left would go on
    // behind the menu.
    const uint32_t time = DungeonManager::Instance().mCurDungeon->nCurTime;
    game.Run(0.5);
    EXPECT_EQ(DungeonManager::Instance().mCurDungeon->nCurTime, time);
    // These strikes are asked for while the menu is open. They must be dropped, not kept until it
    // closes, which the check of the attack below shows.
    for (int i = 0; i < 3; ++i)
        game.Press("J");
    game.Press("Escape");
    EXPECT_LT(run(), -1);
    // IsCooldDown is true when the skill has cooled down and is ready, and false once it has been
    // cast.
    EXPECT_TRUE(PlayerControl::Instance().IsCooldDown(VoBase::SkillType::Attack)) << "he strikes late";
    PlayerInput::ReleaseKey(SDL_SCANCODE_A);
}

TEST_F(MatchScripts, AHeldKeyRunsTheHeroOnceHisDogIsCalledBack) {
    constexpr uint32_t rufus = 5;
    game.MakePractice(rufus);
    game.KickOff();
    const PlayerControl& control = PlayerControl::Instance();
    game.Await("the skill", [&] { return control.IsCooldDown(VoBase::SkillType::ActorSkill); }, 30);
    game.Press("K");
    // mControlTmpObj is set while the player steers the dog, and null again once he is back with
    // the hero.
    game.Await("the dog", [&] { return control.mLocal().mControlTmpObj; });
    // The key goes down while the dog is steered and stays down through the change. No new press
    // tells the hero to run, so he has to pick up the key that is already held.
    PlayerInput::PressKey(SDL_SCANCODE_A);
    game.Run(0.2);
    game.Press("K");
    game.Await("the hero", [&] { return !control.mLocal().mControlTmpObj; }, 0.2);
    const float before = PlayedMatch::HeroPosition().x;
    game.Run(0.6);
    EXPECT_LT(PlayedMatch::HeroPosition().x, before - 1);
    PlayerInput::ReleaseKey(SDL_SCANCODE_A);
}

TEST_F(MatchScripts, AFingerThatIsLiftedWhileTheStickIsHiddenSteersNoMore) {
    game.MakePractice(2);
    game.KickOff();
    // The point is worked out while the stick can be seen. Touch would not do for lifting the
    // finger, as it waits for the control to be shown and the menu hides it.
    const Vector2 edge = PlayerInput::PointOn(game.AwaitShown("UIHud/Controls/Move/Area/Stick"), {0.95f, 0.5f});
    const float atKickOff = PlayedMatch::HeroPosition().x;
    PlayerInput::Finger(SDL_FINGERDOWN, 0, edge);
    game.Run(0.5);
    game.Press("Escape");
    PlayerInput::Finger(SDL_FINGERUP, 0, edge);
    game.Press("Escape");
    game.AwaitShown("UIHud/Controls");
    game.Run(0.2);
    const float before = PlayedMatch::HeroPosition().x;
    // The finger must have steered him before the menu opened, or his standing still afterwards
    // would prove nothing.
    EXPECT_GT(before, atKickOff + 1);
    game.Run(0.5);
    EXPECT_EQ(PlayedMatch::HeroPosition().x, before);
}

TEST_F(MatchScripts, AHeroStandsWhenHisPlayerComesBackToHim) {
    VoBase::GlobalConfig::Instance().UseAI = true;
    game.MakePractice(1);
    game.KickOff();
    VoWorld::ObjComAI& ai = *PlayerControl::Instance().mLocal().mControlObj->mComAI;
    // Hands the hero over to the AI until he walks by himself. The strike with J takes him back,
    // and within a tenth of a second both the trust in the AI and the walk must have ended.
    ai.OnUseAI(true);
    game.Await("a walk", [&ai] { return ai.mIsMoving(); });
    game.Press("J");
    game.Run(0.1);
    EXPECT_FALSE(ai.GetAITrust() || ai.mIsMoving());
}

TEST_F(MatchScripts, AKeyThatIsTappedWithinOneFrameCounts) {
    game.MakePractice(5);
    game.KickOff();
    const float before = PlayedMatch::HeroPosition().x;
    // The key is up again before a frame runs, so whoever asks only for the state of the key in
    // that frame would miss it. The press itself has to count.
    PlayerInput::PressKey(SDL_SCANCODE_A);
    PlayerInput::ReleaseKey(SDL_SCANCODE_A);
    // Five long frames of 0.1 seconds make half a second in all, and the tap falls before the
    // first of them.
    for (int frame = 0; frame < 5; ++frame)
        game.client->GetEngine().Frame(0.1);
    const float after = PlayedMatch::HeroPosition().x;
    EXPECT_LT(after, before - 0.1f);
    // A tap is worth a short step: from here on he must not move at all.
    game.Run(0.5);
    EXPECT_EQ(PlayedMatch::HeroPosition().x, after);
}

TEST_F(MatchScripts, KeysThatArePressedAtOnceAllCount) {
    constexpr uint32_t mila = 4;
    game.MakePractice(mila);
    game.KickOff();
    FillEnergy();
    const PlayerControl& control = PlayerControl::Instance();
    game.Await("the skill", [&] { return control.IsCooldDown(VoBase::SkillType::ActorSkill); }, 30);
    // The three keys go down and up before a frame runs, so three casts are asked for at once. One
    // that starts must not swallow the others, and 0.6 seconds have to be enough for all of them.
    for (const SDL_Scancode key : {SDL_SCANCODE_K, SDL_SCANCODE_J, SDL_SCANCODE_L}) {
        PlayerInput::PressKey(key);
        PlayerInput::ReleaseKey(key);
    }
    game.Run(0.6);
    for (const auto skill : {VoBase::SkillType::ActorSkill, VoBase::SkillType::Attack, VoBase::SkillType::Ultimate})
        EXPECT_FALSE(control.IsCooldDown(skill)) << "it was not cast: " << skill;
}

TEST_F(MatchScripts, AHeldAttackStrikesAgainAsSoonAsItCan) {
    game.MakePractice(1);
    game.KickOff();
    const PlayerControl& control = PlayerControl::Instance();
    const auto isReady = [&] { return control.IsCooldDown(VoBase::SkillType::Attack); };
    game.Await("the attack", isReady);
    PlayerInput::PressKey(SDL_SCANCODE_J);
    // The key is held through both rounds. Taking 60,000 off the cooldown after the first strike
    // makes the second possible, and it must follow within 0.4 seconds without a new press.
    for (const char* strike : {"a strike", "the next strike"}) {
        game.Await(strike, [&] { return !isReady(); }, 0.4);
        game.Await("its end", [&] { return !control.IsUseingSkill(VoBase::SkillType::Attack); });
        control.mLocal().mControlObj->mComSkill->ReduceCD(VoBase::SkillType::Attack, 60'000);
    }
    PlayerInput::ReleaseKey(SDL_SCANCODE_J);
}

TEST_F(MatchScripts, AShotFliesWhereThePlayerSteersThoughHisHeroHasNotTurnedYet) {
    game.MakePractice(1);
    game.KickOff();
    HoldUntil(SDL_SCANCODE_D, HasBall);
    const Vector3 before = PlayedMatch::HeroPosition();
    // Both keys come before the next frame, while he still faces right from his run with D. The
    // ball has to go up the pitch, by more than 3 in z and less than 1 in x.
    PlayerInput::PressKey(SDL_SCANCODE_W);
    PlayerInput::PressKey(SDL_SCANCODE_SPACE);
    PlayerInput::ReleaseKey(SDL_SCANCODE_SPACE);
    game.Run(0.4);
    PlayerInput::ReleaseKey(SDL_SCANCODE_W);
    const Vector3 way = PlayedMatch::BallPosition() - before;
    EXPECT_GT(way.z, 3);
    EXPECT_LT(std::abs(way.x), 1);
}

TEST_F(MatchScripts, ATapNearTheGoalShootsAtItThoughThePlayerHasJustTurned) {
    game.MakePractice(1);
    game.KickOff();
    HoldUntil(SDL_SCANCODE_D, HasBall);
    const Vector3 before = GoaliePosition() - Vector3{6, 0, 0};
    // Puts him 6 to the left of the goalie and turns him to the right, towards the goal. A
    // direction is a vector of length 1000 here.
    PlayerControl::Instance().mLocal().mControlObj->mComBase->SetPosition(VoBase::G::V2JV(before), {1000, 0});
    // W steers up the pitch and E follows before a frame runs. The ball must still go to the
    // right, by more than 3, instead of where W points.
    for (const SDL_Scancode key : {SDL_SCANCODE_W, SDL_SCANCODE_E}) {
        PlayerInput::PressKey(key);
        PlayerInput::ReleaseKey(key);
    }
    game.Run(0.4);
    EXPECT_GT(PlayedMatch::BallPosition().x, before.x + 3);
}

// His strike has turned him to the enemy, but his player steered elsewhere just before.
TEST_F(MatchScripts, ASkillFliesAtItsTargetThoughTheHeroFacesItAlready) {
    constexpr uint32_t iris = 2;
    game.MakePractice(iris);
    game.KickOff();
    const VoWorld::Obj& hero = *PlayerControl::Instance().mLocal().mControlObj;
    const VoWorld::Obj& enemy = *DungeonManager::Instance().mCurDungeon->mObjManager->Get(1);
    hero.mComSkill->ReduceCD(VoWorld::SkillType::ActorSkill, 60'000);
    hero.mComBase->SetPosition(enemy.mComBase->mPosition - VoBase::KyVector2{3000, 0}, {1000, 0});
    // W steers him away, J turns him to the enemy on his right, and K must then fly at that enemy
    // and not along the older W.
    for (const char* key : {"W", "J", "K"}) {
        game.Press(key);
        game.Run(0.1);
    }
    EXPECT_FALSE(PlayerControl::Instance().IsCooldDown(VoBase::SkillType::ActorSkill));
    // For a direction of length 1000, an x above 900 means that he looks at most about 26 degrees
    // away from the enemy.
    EXPECT_GT(hero.mComBase->mDirection.x, 900);
}

TEST_F(MatchScripts, ASkillThatIsAskedForTooEarlyFollows) {
    constexpr uint32_t rufus = 5;
    game.MakePractice(rufus);
    game.KickOff();
    FillEnergy();
    const VoWorld::Obj& hero = *PlayerControl::Instance().mLocal().mControlObj;
    // K goes down before its skill is ready and stays down. The cooldown is cut a frame later,
    // when L asks for the dash as well, so the skill has to follow once the dash has begun.
    PlayerInput::PressKey(SDL_SCANCODE_K);
    game.Frames();
    hero.mComSkill->ReduceCD(VoWorld::SkillType::ActorSkill, 60'000);
    game.Press("L");
    game.Await("the dash", [] { return PlayerControl::Instance().IsUseingSkill(VoWorld::SkillType::Ultimate); });
    PlayerInput::ReleaseKey(SDL_SCANCODE_K);
    // The hero was looked up before the cast, so another object under control means that the dog
    // is out.
    game.Await("the dog", [&hero] { return PlayerControl::Instance().mControlled() != &hero; });
}

TEST_F(MatchScripts, AFingerThatRestsThroughAStunStillCasts) {
    game.MakePractice(1);
    game.KickOff();
    const PlayerControl& control = PlayerControl::Instance();
    const auto isReady = [&] { return control.IsCooldDown(VoBase::SkillType::ActorSkill); };
    game.Await("the skill", isReady, 30);
    Touch(SDL_FINGERDOWN, 0, "Skills/Skill");
    // The flag is set and cleared again while the finger rests on the button. In neither state may
    // the skill be cast: that is left to lifting the finger.
    for (const bool isStunned : {true, false}) {
        control.mLocal().mControlObj->mComProp->SetSkillFlag(VoBase::SkillType::ActorSkill, isStunned);
        game.Frames(3);
        EXPECT_TRUE(isReady());
    }
    Touch(SDL_FINGERUP, 0, "Skills/Skill");
    game.Run(0.2);
    EXPECT_FALSE(isReady());
}

TEST_F(MatchScripts, APlayerWhoIsKnockedOutIsToldWhenHeIsBack) {
    VoBase::GlobalConfig::Instance().UseAI = true;
    game.MakePractice(2);
    game.KickOff();
    const std::string bar = Format("UIHud/Bars/{0}", PlayerControl::Instance().mLocalID);
    const float fullHealth = game.AwaitShown(bar + "/HPBarList").GetRectangle()->Size().x;
    VoWorld::ObjComProp& health = *PlayerControl::Instance().mLocal().mControlObj->mComProp;
    // Leaves him exactly 1 point: with 100 he gets 1 - 100 = -99. The next hit then knocks him
    // out.
    health.Add(VoWorld::ObjPropID::HP, 1 - health.Get(VoWorld::ObjPropID::HP));
    HoldUntil(SDL_SCANCODE_D, [this] { return game.Shown("UIHud/KnockedOut/Veil"); });
    const double wait = Number("ScpUtil.GetDungeonInfo(Util.GetDungeonGamePlayID()).nDeathTime / 1000");
    const auto textAfter = [wait](double seconds) {
        return LocalText("match_back_in", std::lround(std::ceil(wait - seconds)));
    };
    game.Run(0.3);
    // The exact moment of the knockout isn't known, so two times are allowed. With a wait of 5.3
    // seconds, 5.1 are left after 0.2 and read 6, while 4.9 are left after 0.4 and read 5.
    EXPECT_THAT(game.TextAt("UIHud/KnockedOut/Time"), testing::AnyOf(textAfter(0.2), textAfter(0.4)));
    EXPECT_FALSE(game.Shown(bar));
    game.AwaitShown(bar, 30);
    game.Run(1);
    EXPECT_FALSE(game.Shown("UIHud/KnockedOut"));
    EXPECT_GT(game.AwaitShown(bar + "/HPBarList").GetRectangle()->Size().x, fullHealth * 0.75f);

    health.OnDamage(INT32_MAX, 0);  // he falls once play goes on: the enemy may just have scored
    // Frames of 0.01 seconds, ten seconds in all at most, stop the test in the first one that
    // shows the screen. Its time may then be empty or the whole wait, but nothing left over from
    // the first knockout.
    for (int frame = 0; frame < 1000 && !game.Shown("UIHud/KnockedOut"); ++frame)
        game.client->GetEngine().Frame(0.01);
    EXPECT_TRUE(game.Shown("UIHud/KnockedOut"));
    EXPECT_THAT(game.TextAt("UIHud/KnockedOut/Time"), testing::AnyOf("", textAfter(0)));
}

TEST_F(MatchScripts, AWholeTeamThatIsKnockedOutIsHeardOnce) {
    game.MakePractice(2);
    game.KickOff();
    // Puts a table in front of Util that counts how often each sound is asked for and passes
    // everything else on to the real one. Util and mostTimes are global, so the scripts of the
    // game find the one and the check below the other.
    game.Do(R"(local times = {}
               mostTimes = 0
               local function play(id)
                   times[id] = (times[id] or 0) + 1
                   mostTimes = math.max(mostTimes, times[id])
               end
               Util = setmetatable({TipsAudioPlay = play}, {__index = Util}))");
    DungeonManager::Instance().mCurDungeon->mObjManager->Get(1)->mComProp->OnDamage(INT32_MAX, 0);
    game.Run(0.5);
    // This is the highest count of a single sound, so different sounds may follow each other. A 0
    // would fail too, as the knockout must be heard.
    EXPECT_EQ(game.Lua("mostTimes"), "1");
}

TEST_F(MatchScripts, AStoppedMatchMakesRoomForTheNextAtAnyMoment) {
    // The match is stopped after ever more frames, at once to begin with, so that the stop meets
    // different stages of its start.
    for (const int frames : {0, 2, 8, 30, 150}) {
        game.MakePractice(5);
        game.RunMatch();
        game.Frames(frames);
        game.Do("Match.Stop()");
    }
    game.MakePractice(5);
    game.KickOff();
    // Matches that were stopped don't count as over. Only the one that is released below does.
    EXPECT_EQ(game.TimesOver(), 0);
    game.Do("Util.DungeonRelease()");  // as when the server ends it
    game.Frames(2);
    EXPECT_EQ(game.TimesOver(), 1);
    EXPECT_FALSE(game.Shown("UIHud") || game.Shown("UIMatchLoading"));
}

TEST_F(MatchScripts, AReplayHasASpeedAndCanBeLeftWhileItIsPaused) {
    DungeonManager::Instance().CreateDungeonReplay(ReadWholeFile(RecordedMatch()).value());
    game.KickOff();
    EXPECT_FALSE(game.Shown("UIHud/Controls"));
    // The pause, speed 0, comes last on purpose: the menu is then opened and the replay left while
    // it stands still.
    for (const int speed : {4, 1, 0}) {
        game.Click(Format("UIHud/Replay/Buttons/{0}", speed));
        game.Frames(2);
        const uint32_t before = DungeonManager::Instance().mCurDungeon->nCurTime;
        game.Run(0.5);
        // The clock counts milliseconds: half a second makes 2000 at speed 4, 500 at speed 1 and 0
        // in the pause, each within 70.
        EXPECT_NEAR(DungeonManager::Instance().mCurDungeon->nCurTime - before, speed * 500, 70);
    }
    game.Press("Escape");
    game.Run(0.5);
    game.Click("UIHud/Menu/Message/Btn/Leave");
    game.Frames(2);
    EXPECT_EQ(game.TimesOver(), 1);
    // The time scale belongs to the whole engine, so a pause that outlived the replay would hold
    // up the screens after it.
    EXPECT_EQ(FrameTime::timeScale, 1);
}

TEST_F(MatchScripts, AReplayShowsOnlyWhatBefallsThePlayerWhomItFollows) {
    DungeonManager::Instance().CreateDungeonReplay(ReadWholeFile(RecordedMatch()).value());
    game.KickOff();
    const PlayerControl& control = PlayerControl::Instance();
    const auto followNext = [&] {
        game.Click("UIHud/Replay/Buttons/Camera");
        game.Run(0.5);
    };
    // The veil, the text and the object at the camera have to come and go together. Their
    // agreement is checked on each call, whatever the caller expects of the result.
    const auto isTold = [&] {
        const bool hasVeil = game.Shown("UIHud/KnockedOut/Veil");
        EXPECT_EQ(game.Shown("UIHud/KnockedOut") != nullptr, hasVeil);
        EXPECT_EQ(game.Shown("UICamera/knocked_out") != nullptr, hasVeil);
        return hasVeil;
    };
    const auto isInView = [&] {
        const Vector3 way = VoApp::Util::GetObjViewPos(control.nCameraFollowID) - Camera::Main()->Object().Position();
        return std::abs(way.x) < 1;
    };
    // From here on the camera follows somebody else, while what happens next befalls the local
    // player.
    followNext();
    FillEnergy();
    control.mLocal().mControlObj->mComAI->UseSkill(VoBase::SkillType::Ultimate, {}, true);
    game.Run(0.3);
    // The energy is spent, so the ultimate was really cast, and the camera must have stayed where
    // it was.
    EXPECT_FALSE(control.IsEnergyFull());
    EXPECT_TRUE(isInView());
    control.mLocal().mControlObj->mComProp->OnDamage(INT32_MAX, 0);
    game.Run(0.5);
    EXPECT_TRUE(control.IsDeath());
    EXPECT_FALSE(isTold());
    EXPECT_TRUE(isInView());
    // Goes on from one to the next until the local player's turn comes, so the number of players
    // doesn't matter.
    while (control.nCameraFollowID != control.mLocalID)
        followNext();
    EXPECT_TRUE(isTold());
    followNext();
    EXPECT_FALSE(isTold());
    EXPECT_TRUE(isInView());
}

}  // namespace
