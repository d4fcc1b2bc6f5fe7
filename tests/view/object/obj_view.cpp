/*
 * Checks the life of a view and its parts: stepping, resetting and releasing them, placing the
 * base, and loading, replacing and giving back its model. Parts and actions that write into a
 * shared diary make the order of calls visible, while the dummy stage supplies small models and
 * carries events to views by their ID. Loading takes time, so a test lets the stage settle before
 * it looks at a model it has asked for. Several tests guard the pool: a view must give back what
 * it uses, unchanged, and nothing that another view has taken since.
 */
#include "view/object/obj_view.h"

#include <gmock/gmock.h>

#include "base/events/view_commands.h"
#include "base/text/enum_name.h"
#include "engine/effects/particles.h"
#include "support/engine/near.h"
#include "support/match_bench.h"
#include "support/view/dummy_stage.h"
#include "view/object/knock_up.h"
#include "view/object/skin_loader.h"

namespace {

using namespace VoView;
using testing::ElementsAre;
using testing::IsEmpty;
using Diary = std::vector<std::string>;

// Writes down what is done to it.
template <ObjViewComType type>
struct DiaryCom final : ObjViewCom {
    static constexpr ObjViewComType mType = type;
    DiaryCom(ObjView& owner, Diary& diary) : ObjViewCom(owner), diary(diary) {}
    // Notes whether the owner still has its base at this moment; a part that is released after the
    // base would show up in the diary under the other wording.
    ~DiaryCom() override { Note(mOwner.mViewComBase ? "release" : "release without a base"); }
    void Reset() override { Note("reset"); }
    // Whole milliseconds, so that a step of 0.025 reads "update 25" and no float has to be
    // compared as text.
    void Update(float deltaTime) override { Note("update " + std::to_string(std::lround(deltaTime * 1000))); }
    // Differs from type to type, so the range a model is sized by depends on which part was asked.
    std::optional<int32_t> ViewRange() const override { return static_cast<int32_t>(type) * 100; }
    void Note(const std::string& what) { diary.push_back(EnumName(type) + " " + what); }
    Diary& diary;
};

struct DiaryAction final : ViewAction {
    DiaryAction(ObjView& owner, Diary& diary) : ViewAction(owner, ViewActionID::Weak), diary(diary) {}
    // Freeing and exiting are noted apart, because an action can be freed without having been
    // exited.
    ~DiaryAction() override { diary.emplace_back("action freed"); }
    void Enter() override { diary.emplace_back("action enter"); }
    void Exit() override { diary.emplace_back("action exit"); }
    Diary& diary;
};

struct ObjectView : testing::Test {
    ObjectView() {
        const std::string ring = "<Object><Particles/><BulletViewRangeMono/></Object>";
        stage.AddObject(49100, "Ring", ring);
        stage.AddObject(69100, "SpellRing", ring);
        stage.Load();
    }

    // Declared before the stage and so destroyed after it: parts still alive when the stage goes
    // write their release in here.
    Diary diary;
    DummyStage stage;
};

TEST_F(ObjectView, StepsResetsAndReleasesItsPartsInTheirOrders) {
    ObjView& view = stage.AddView(7001, {.nResID = DummyStage::crate});
    view.AddCom<DiaryCom<ObjViewComType::BulletAura>>(diary);
    view.AddCom<DiaryCom<ObjViewComType::Wall>>(diary);
    view.mActionManager.AddAction<DiaryAction>(diary);
    // A factor of 4 divides the step: 0.1 s becomes 0.025 s, hence the 25 below. The factor 0
    // further down leaves the step whole at 100 instead of dividing by zero.
    view.SetBulletTime(true, 4);
    view.Update(0.1f);
    EXPECT_THAT(std::exchange(diary, {}), ElementsAre("action enter", "BulletAura update 25", "Wall update 25"));
    view.SetBulletTime(true, 0);
    view.Update(0.1f);
    EXPECT_THAT(std::exchange(diary, {}), ElementsAre("BulletAura update 100", "Wall update 100"));
    // A reset runs backwards through the parts, the last one added first, while updates and
    // releases run in the order of adding. The running action is ended before any part is reset.
    view.Reset();
    EXPECT_THAT(std::exchange(diary, {}), ElementsAre("action exit", "action freed", "Wall reset", "BulletAura reset"));

    view.mActionManager.AddAction<DiaryAction>(diary);
    // An invalid view is dropped during the next frame. Its action is then freed without an exit,
    // unlike in a reset.
    view.mInvalid = true;
    stage.Frames();
    EXPECT_THAT(diary, ElementsAre("action freed", "BulletAura release", "Wall release"));
}

TEST_F(ObjectView, BeginsAtWholeLogicUnitsAndTurnsAsItIsTold) {
    // Places come in thousandths and are cut to whole units towards zero: 999.9 becomes 999 and
    // then 0.999, and -6789.7 becomes -6.789, not -6.790. The direction along x is an angle of 90,
    // so turning by 30 gives 120.
    ObjViewComBase& base = *stage.AddView(7001, {.pos = {999.9f, 0, -6789.7f}, .dir = {1000, 0, 0}}).mViewComBase;
    EXPECT_FLOAT_EQ(base.mPosition().x, 0.999f);
    EXPECT_FLOAT_EQ(base.mPosition().z, -6.789f);
    base.TurnBy(30);
    EXPECT_NEAR(base.mAngle(), 120, 0.01);
    base.SetDirection({});
    EXPECT_THAT(base.mDirection(), IsAbout(Axis3::forward));

    // Just the position is filled in, yet the view also turns, from forward to right: a command
    // without a direction is not neutral.
    ObjCommandPosition place;
    place.mPos = {1, 2, 3};
    stage.Tell(7001, VoEventType::ObjSetPos, place);
    EXPECT_THAT(base.mPosition(), IsAbout(place.mPos));
    EXPECT_THAT(base.mDirection(), IsAbout(Axis3::right));
    EXPECT_THAT(base.MountPosition(MountPoint::Body), IsAbout(place.mPos));
    // A mount point that the view does not have falls back to the view's own position.
    EXPECT_THAT(base.MountPosition(static_cast<MountPoint>(200)), IsAbout(place.mPos));
}

TEST_F(ObjectView, ANewModelTakesThePlaceOfTheOldOneAndOfOneThatIsLoading) {
    ObjView& view = stage.AddView(7001, {.nResID = DummyStage::figure});
    ObjViewComBase& base = *view.mViewComBase;
    EXPECT_THAT(base.MountPosition(MountPoint::Weapon_1), IsAbout(Vector3{0, 2, 0}));
    // The second change comes while the first model is still loading. The flame must neither
    // replace the crate when it arrives nor stay in use.
    base.ChangeRes(DummyStage::flame);
    base.ChangeRes(DummyStage::crate);
    stage.Settle();
    EXPECT_EQ(base.mInnerObject()->Name(), "Crate");
    EXPECT_EQ(base.mMainObject()->ChildCount(), 1);
    // What came from the figure, its weapon mount, its identification and its effects part, must
    // not outlive it.
    EXPECT_FALSE(base.Mount(MountPoint::Weapon_1) || view.mIdf() || view.mViewComFX);
    EXPECT_THAT(stage.InstancesInUse("Flame"), IsEmpty());
    EXPECT_EQ(stage.InstancesInUse("Figure").size(), 2u);
}

TEST_F(ObjectView, AModelThatHasEndedByItselfIsNotTakenFromItsNextUser) {
    ObjView& first = stage.AddView(7001, {.nResID = DummyStage::spark});
    stage.Run(0.5);
    const ObjView& second = stage.AddView(7002, {.nResID = DummyStage::spark});
    EXPECT_FALSE(first.mViewComBase->mInnerObject());
    // The first view's spark has ended by itself and gone back. Ending that view now must not give
    // back a second time the instance that the other view may have been handed.
    first.mInvalid = true;
    stage.Frames();
    EXPECT_TRUE(second.mViewComBase->mInnerObject());
}

TEST_F(ObjectView, OnlyASpellsModelShowsTheRangeOfItsLastBullet) {
    for (const auto& [nResID, size] : {std::pair(49100u, 1.0f), {69100u, 3.0f}}) {
        ObjView& view = stage.sceneView.AddView({.nID = nResID});
        view.AddCom<ObjViewComBase>(SObjViewComBaseInit{.nResID = nResID});
        // The parts are added before the stage settles, so their ranges can be asked for when the
        // model arrives. Both models have the same markup; the resource ID alone decides between
        // size 1 and 3.
        view.AddCom<DiaryCom<ObjViewComType::BulletAOE>>(diary);
        view.AddCom<DiaryCom<ObjViewComType::Wall>>(diary);
        stage.Settle();
        EXPECT_FLOAT_EQ(view.mViewComBase->mInnerObject()->GetBelow<Particles>()->mSizeFactor, size);
    }
}

TEST_F(ObjectView, AKnockUpThrowsOnlyHeroesAndEndsOnTheGround) {
    ObjView& hero = stage.AddView(7001, {.nResID = DummyStage::crate, .pos = {0, 500, 0}}, ObjType::Role);
    const ObjView& bullet = stage.AddView(7002, {.nResID = DummyStage::crate});
    SceneObject& model = *hero.mViewComBase->mInnerObject();
    // With speed 5 and g 10 the rise is 5 * 5 / (2 * 10) = 1.25, which from a height of 0.5 gives
    // a top of 1.75. The flight takes 2 * 5 / 10 = 1 second, so 1.1 is enough to see it end.
    ObjCommandYFly fly;
    fly.speed = 5;
    fly.g = 10;
    stage.Tell(7002, VoEventType::YFly, fly);
    EXPECT_FALSE(bullet.mViewComBase->mInnerObject()->Get<YFlyMono>());

    stage.Tell(7001, VoEventType::YFly, fly);
    float top = 0;
    stage.RunUntil(
        [&] {
            top = std::max(top, model.Position().y);
            return !model.Get<YFlyMono>();
        },
        1.1);
    EXPECT_NEAR(top, 1.75, 1e-3);
    EXPECT_FLOAT_EQ(model.Position().y, 0.5f);

    // Without gravity the model would never come down, so no flight may be left running.
    hero.mViewComBase->YFly(5, 0);
    stage.Frames(2);
    EXPECT_FALSE(model.Get<YFlyMono>());

    hero.mViewComBase->YFly(5, 10);
    stage.Frames(2);
    hero.mInvalid = true;
    stage.Frames();
    EXPECT_FALSE(model.Get<YFlyMono>()) << "it would fly on for its next user";
}

TEST_F(ObjectView, ASkinWaitsForItsModelAndItsCallbackMayDestroyItsLoader) {
    const ObjView& view = stage.AddView(7001, {.nResID = DummyStage::figure});
    const Renderer& renderer = *view.mViewComBase->mInnerObject()->Get<Renderer>();
    HeroSkinLoader early;
    // The callback tells that the skin has loaded, not that it is worn. With no model known yet
    // the loader keeps the skin and puts it on once it is given one.
    early.StartLoadSkin(DummyStage::cloth, 0, [&] { diary.emplace_back("came"); });
    stage.Settle();
    EXPECT_THAT(diary, ElementsAre("came"));
    EXPECT_NE(renderer.SharedMaterial()->Name(), "Cloth");
    early.SetObjIdentification(view.mIdf());
    EXPECT_EQ(renderer.SharedMaterial()->Name(), "Cloth");

    EventLog events;
    events.Listen(EventEngine::Instance());
    for (const uint32_t nResID : {DummyStage::cloth, DummyStage::unknown}) {
        auto loader = std::make_unique<HeroSkinLoader>();
        // The callback destroys the loader that is calling it, so the loader may not touch its own
        // members afterwards. An unknown resource must call back too, or its owner would wait for
        // ever.
        loader->StartLoadSkin(nResID, 0, [&] { loader.reset(); });
        stage.Settle();
        EXPECT_FALSE(loader);
    }
    // The failed load is answered as well, and a loader without a model answers with the source ID
    // 0.
    const auto answers = events.Find(VoEventID::ObjView, VoEventType::ObjResLoadDone);
    ASSERT_EQ(answers.size(), 2u);
    EXPECT_EQ(answers[0]->key.nSrcID, 0u);
}

}  // namespace
