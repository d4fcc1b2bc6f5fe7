// The game's own effects against what the views ask of them.

#include <gtest/gtest.h>

#include <list>

#include "base/log.h"
#include "base/text/format.h"
#include "engine/assets/bundle.h"
#include "engine/effects/particles.h"
#include "engine/render/camera.h"
#include "game_folder.h"
#include "match/player_control.h"
#include "scheme/play/skills.h"
#include "support/view/view_stage.h"
#include "view/effect/timed_effect.h"
#include "world/object/property.h"
#include "world/skill/skill_component.h"

namespace {

using namespace VoView;
using namespace VoWorld;

// A match whose camera looks at the local hero as the camera of play does.
struct GameEffects : testing::Test {
    // From 14 above, a view tilted down by 52 degrees comes to the hero's height after 14 / tan
    // 52, about 10.9, which fits the 11 the camera stands behind him. The camera is placed once
    // and does not follow him.
    void KickOff(uint32_t nHeroID) {
        stage.KickOff(VersusType::_1VS1, 1, nHeroID);
        SceneObject& camera = Camera::Main()->Object();
        camera.SetPosition(stage.HeroView().mViewComBase->mPosition() + Vector3{2, 14, -11});
        camera.SetEuler({52, 0, 0});
    }
    // An effect that failed to load throws with its id, which ends the test before a null object
    // is used.
    SceneObject& Show(uint32_t nResID) {
        VoMedia::HeldInstance& held = shown.emplace_back();
        held.Load(nResID);
        stage.Await(held);
        if (!held.Get()) throw std::runtime_error("there is no effect " + std::to_string(nResID));
        held.Get()->SetActive(true);
        return *held.Get();
    }
    // Adds up the particles alive in the effect and below it, as one effect may consist of several
    // systems.
    static size_t ParticlesOf(SceneObject& effect) {
        size_t count = 0;
        for (const Particles* particles : effect.GetAllBelow<Particles>())
            count += particles->Count();
        return count;
    }

    ViewStage stage;
    // A list keeps its elements in place as it grows, so the instances already shown are not
    // disturbed. Declared after the stage, it is emptied before the stage goes.
    std::list<VoMedia::HeldInstance> shown;
};

// Loads the effects of each owner straight from its bundle and runs them side by side in one
// scene. Each may have at most six renderers, and must have no particles left when its time is
// over, as they would vanish in mid-flight.
TEST_F(GameEffects, EachIsCheapAndOutlastsItsParticles) {
    struct Running {
        Handle<SceneObject> effect;
        std::string name;
    };
    std::vector<Running> all;
    for (const char* owner : {"common", "bruno", "iris", "otto", "mila", "rufus", "vera", "dog"}) {
        const auto bundle = AssetBundle::Open(Format("{0}ddab/spell_fx/fx_{1}.ab", PackagedPrefix(), owner));
        ASSERT_TRUE(bundle) << owner;
        for (const std::string& name : bundle->AssetNames()) {
            // The names of bases and parts begin with a capital.
            const auto effect = name[0] >= 'a' ? bundle->Load<Template>(name) : nullptr;
            const auto* life = effect ? effect->Root().Get<KyParticleMono>() : nullptr;
            if (!life) continue;
            SceneObject& copy = stage.scene.Instantiate(effect->Root());
            // The effect's own timer is switched off, so that it cannot end the copy before its
            // particles are counted. The loop below keeps the time instead.
            copy.Get<KyParticleMono>()->SetEnabled(false);
            // Inactive renderers count too, since an effect may turn them on later.
            EXPECT_LE(copy.GetAllBelow<Renderer>(Inactive::Include).size(), 6u) << name;
            // Effects without a set time have no end to check and are only held to the limit
            // above.
            if (life->mTimeLength > 0) all.push_back({copy, name});
        }
    }
    // Without this, bundles with no timed effects would pass with nothing checked.
    ASSERT_FALSE(all.empty());
    // The frame runs before the check, so an effect gets one frame more than its time. With a
    // length of 0.12 it is checked in the fourth round, at time 0.15, when four frames or 0.2 s
    // have run.
    for (float time = 0; !all.empty(); time += 0.05f) {
        stage.engine.Frame(0.05);
        // An effect leaves the list once it is checked, and the loop ends with the last one.
        std::erase_if(all, [&](const Running& each) {
            if (time < each.effect->Get<KyParticleMono>()->mTimeLength) return false;
            EXPECT_EQ(ParticlesOf(*each.effect), 0u) << each.name << " is cut off";
            return true;
        });
    }
}

TEST_F(GameEffects, EachSkillShowsSomethingAndLogsNoError) {
    // The error count is shared by the whole program, so only the difference says something about
    // this test.
    const size_t errorsBefore = TRACE::ErrorCount();
    for (const uint32_t nHeroID : HeroIDs()) {
        KickOff(nHeroID);
        Obj& hero = stage.Hero();
        const Obj& enemy = *stage.EnemyView().LogicObj();
        for (const SkillType type : {SkillType::Attack, SkillType::Ultimate, SkillType::ActorSkill}) {
            const std::string name = Format("skill_{0}", hero.mComSkill->GetSScpSkill(type)->nID);
            const int32_t distance = type == SkillType::Attack ? 1500 : 2800;
            enemy.mComBase->SetPosition(hero.mComBase->mPosition + KyVector2{distance, 0});
            // Takes the whole cooldown off and adds a full measure of energy, so that neither
            // keeps the skill from being used.
            hero.mComSkill->ReduceCD(type, hero.mComSkill->GetSScpSkill(type)->nCoolTime);
            hero.mComProp->Add(ObjPropID::Energy, hero.mComProp->Get(ObjPropID::MaxEnergy));
            // Others may end meanwhile.
            size_t shownBefore = stage.InstancesInUse().size();
            // Compares with the previous look, not with the start. If the count goes 5, 4, 5, the
            // last look returns true, although the count never rose above the first 5.
            const auto showsMore = [&] {
                const size_t now = stage.InstancesInUse().size();
                return std::exchange(shownBefore, now) < now;
            };
            PlayerControl::Instance().Skill(type, {1, 2.8f, 0}, 0);
            // RunUntil throws if nothing new shows within a second. Catching that here names the
            // skill and lets the others still be tried.
            EXPECT_NO_THROW(stage.RunUntil(showsMore, 1)) << name;
            // Lets the skill play on, so that errors from its later part are counted and less of
            // it runs into the next one.
            stage.Run(1.5);
        }
        stage.EndMatch();
    }
    EXPECT_EQ(TRACE::ErrorCount(), errorsBefore) << stage.log.Text();
}

TEST_F(GameEffects, ARingFadesAtOnceWithItsColour) {
    KickOff(1);
    SceneObject& ring = Show(60033);
    // Three units towards the camera, so the hero stands behind the ring and does not cover it.
    ring.SetPosition(stage.HeroView().mViewComBase->mPosition() + Vector3{0, 0, -3});
    const auto redness = [&](float alpha) {
        ring.Find("yuan")->Get<Particles>()->mStartColor.a = alpha;
        stage.Frames();
        // A point on the ring's rim, 0.86 to the right of its centre, as the middle may be empty.
        const Vector3 rim = Camera::Main()->WorldToScreen(ring.Position() + Vector3{0.86f, 0.07f, 0});
        const Pixel pixel = Stage::Photograph("ring").At(static_cast<int>(rim.x), static_cast<int>(rim.y));
        // Red minus green leaves out brightness: a grey or white pixel gives 0 however light it
        // is.
        return pixel.r - pixel.g;
    };
    // Measured first at full alpha, so the second call has to fade a ring that is already showing,
    // not just particles born later.
    const int full = redness(1);
    EXPECT_GT(full, 150);
    EXPECT_LT(redness(0), 50);
}

}  // namespace
