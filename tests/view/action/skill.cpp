#include "view/action/skill.h"

#include <gmock/gmock.h>

#include "engine/render/drawable.h"
#include "scheme/play/skills.h"
#include "support/engine/near.h"
#include "support/view/actor_stage.h"

namespace {

using namespace VoView;

struct SkillAction : ActorTest {
    enum : uint32_t { full = 9000, spin, plain };

    SkillAction()
        : ActorTest({
              "Skill nID=9000 bCanMove=True nCloseUpID=1 nCoolTime=500 mSkillParamList=[type:1001;anim:Attack]"
              "[type:1002;tag:fx_hit;fid:1][type:1002;tag:fx_hit;fid:1][type:1002;tag:fx_other;fid:1]"
              "[type:1003;tag:a_cast;id:900][type:1005;fid:3;aid:900][type:1004;amount:3;target:True;local:True]"
              "[type:1008;flag:speed_up;speed:0.1][type:1010;speed:0.5]",
              "Skill nID=9001 bCanMove=True nEnemyRota=3 mSkillParamList=[type:1001;anim:Spin;loop:True]",
              "Skill nID=9002 mSkillParamList=[type:1001;anim:Spin][type:1001;anim:Attack][type:10007;audio:900]",
              "SkinResInfo nID=10001 nFXID=69001 nEFXID=69000",
              "SkinResInfo nID=10003 nFXID=69001 nEFXID=69000",
          }) {
        Put(hero, {10000, 10000});
    }
    static ObjCommandSkill Cast(uint32_t nSkillID, uint8_t nAnimIndex = 0, SkillType type = SkillType::Attack) {
        return {.mSkillType = type, .mScp = Scp<SchemeSkill>().Get(nSkillID), .mAttackAnimIndex = nAnimIndex};
    }
    void Skill(const ObjCommandSkill& command) { Order(hero, VoEventType::ObjSkill, command); }
    void Target(const ObjView& caster, const ObjView& target) {
        Order(caster, VoEventType::ObjSkill,
              ObjCommandSkill{.mType = OCSType::TargetList, .nTargetList = {target.mID, 7}});
    }
    bool IsCasting() const { return hero.mActionManager.GetAction(ViewActionID::Skill); }

    ObjView& hero = HeroView();
    ObjView& enemy = EnemyView();
    Animator& animator = AnimatorOf(hero);
};

TEST_F(SkillAction, ACastFitsIntoItsCooldownAndIsFramedByTheCloseUp) {
    const auto lastCloseUp = [this] {
        return events.Last<SCameraSkillCloseUpContext>(VoEventID::Camera, VoEventType::SkillCloseUp);
    };
    Order(enemy, VoEventType::ObjSkill, Cast(full));
    EXPECT_FALSE(lastCloseUp());
    Skill(Cast(full));
    ASSERT_TRUE(lastCloseUp());
    EXPECT_TRUE(lastCloseUp()->bStart && lastCloseUp()->nRoleID == hero.mID && lastCloseUp()->nScpID == 1);
    Run(0.4);
    EXPECT_EQ(Playing(hero), "Attack");
    EXPECT_EQ(animator.GetFloat("MoveSpeed"), 0.5f);
    Run(0.2);
    EXPECT_EQ(Playing(hero), "Idle");
    EXPECT_EQ(animator.GetFloat("MoveSpeed"), 1);
    EXPECT_FALSE(lastCloseUp()->bStart);

    Skill(Cast(full, 0, SkillType::Ultimate));
    Run(0.8);
    EXPECT_EQ(Playing(hero), "Attack");
}

TEST_F(SkillAction, TheIndexChoosesTheAnimationAndARunEndsACastThatForbidsIt) {
    Hears();
    Send(hero, VoEventType::ObjSkill, Cast(plain, 2));
    EXPECT_TRUE(Hears());
    EXPECT_FALSE(IsCasting());
    Skill(Cast(plain, 1));
    EXPECT_EQ(Playing(hero), "Attack");
    for (const char* value : {"fx_cast", "a_cast", "shake", "hit", "speed_up"})
        Reach(hero, std::string("Attack:") + value);
    for (const std::string missing : {"[FX]", "[Audio]", "[shake]"})
        EXPECT_THAT(log.Text(), testing::HasSubstr(missing + " Params == null || Params.Count <= 0, Value="));
    Order(hero, VoEventType::ObjMove, ObjCommandMove{.mSpeed = 4});
    EXPECT_EQ(Playing(hero), "Run");
    EXPECT_FALSE(IsCasting());
}

TEST_F(SkillAction, ALoopRunsUntilItIsStoppedUnlessItIsChained) {
    const ObjCommandSkill end{.mType = OCSType::End};
    Skill(Cast(spin));
    Run(1);
    EXPECT_EQ(Playing(hero), "Spin");
    Skill(end);
    EXPECT_EQ(Playing(hero), "Idle");

    Send(hero, VoEventType::ObjSkill, Cast(spin));
    Skill(end);
    Settle();
    EXPECT_EQ(Playing(hero), "Idle");

    Skill(Cast(spin));
    Skill({.mType = OCSType::Anim, .mNextAnim = "Attack"});
    Skill(end);
    EXPECT_EQ(Playing(hero), "Attack");
    Order(hero, VoEventType::ObjMove, ObjCommandMove{.mType = OCMoveType::SlipStatic});
    EXPECT_EQ(Playing(hero), "Idle");
}

TEST_F(SkillAction, ACastThatWasCutShortIsNotShownAgain) {
    Skill(Cast(full));
    Order(hero, VoEventType::Static, ObjCommandStatic{.bStart = true, .nType = ObjStaticViewType::Dizzy});
    EXPECT_EQ(Playing(hero), "Dizzy");
    Order(hero, VoEventType::Static, ObjCommandStatic{});
    EXPECT_EQ(Playing(hero), "Idle");

    const ObjCommandSkill next{.mType = OCSType::Anim, .mNextAnim = "Attack"};
    for (const bool isWithinAFrame : {false, true}) {
        isWithinAFrame ? Send(hero, VoEventType::ObjSkill, Cast(plain)) : Skill(Cast(plain));
        Skill(next);
        EXPECT_EQ(Playing(hero), "Attack");
        Run(1.1);
        EXPECT_EQ(Playing(hero), "Idle");
        EXPECT_FALSE(animator.GetBool("Attack") || animator.GetBool("Spin"));
    }
}

TEST_F(SkillAction, HeTurnsToHisAimAndKeepsFacingALockedEnemyOnTheRun) {
    Client().fRoleRotaSpeed = 60;
    Skill(Cast(spin));
    Skill({.mType = OCSType::Rota, .mSkillDir = {1, 0, 0.01f}});
    EXPECT_NEAR(hero.mViewComBase->mAngle(), 90, 0.01);
    Skill({.mType = OCSType::Rota, .mSkillDir = {0, 0, -1}});
    const float angle = hero.mViewComBase->mAngle();
    Frames(10);
    EXPECT_NEAR(hero.mViewComBase->mAngle() - angle, 40, 0.01);
    Skill({.mType = OCSType::End});
    EXPECT_NEAR(hero.mViewComBase->mAngle(), 180, 0.01);

    Put(enemy, {5000, 10000});
    Skill(Cast(spin));
    Target(hero, enemy);
    Order(hero, VoEventType::ObjMove, ObjCommandMove{.mSpeed = 4});
    Run(0.5);
    for (int frame = 0; frame < 4; ++frame, Frames())
        EXPECT_NEAR(hero.mViewComBase->mAngle(), 270, 0.01);
}

TEST_F(SkillAction, TheAnimationsEventsStartWhatTheRowLists) {
    const auto shakes = [this] { return events.Count(VoEventID::Camera, VoEventType::CameraShake); };
    const auto slowCast = [this](ObjView& caster) {
        Order(caster, VoEventType::ObjSkill, Cast(full));
        Reach(caster, "Attack:speed_up");
        Frames(2);
        EXPECT_FLOAT_EQ(AnimatorOf(caster).mSpeed, 0.1f);
    };
    slowCast(hero);
    Reach(hero, "Attack:shake");
    Target(hero, enemy);
    Hears();
    Reach(hero, "Attack:fx_hit");
    Reach(hero, "Attack:Shake");
    EXPECT_FALSE(Hears());
    EXPECT_EQ(Shown("Flame"), 2u);
    EXPECT_EQ(Shown("Spark") + shakes(), 0u);
    Reach(hero, "Attack:shake");
    EXPECT_EQ(shakes(), 1u);
    Reach(hero, "Attack:a_cast");
    EXPECT_TRUE(Hears());

    Reach(hero, "Attack:hit");
    Frames(6);
    EXPECT_EQ(Shown("Spark"), 1u);
    EXPECT_GT(enemy.mViewComBase->mInnerObject()->Get<Renderer>()->SharedMaterial()->GetColor("_FlashColor").r, 0);
    Reach(hero, "Attack:hit");
    EXPECT_TRUE(Hears());

    // Another player's hit is seen but neither heard nor felt.
    slowCast(enemy);
    Target(enemy, hero);
    Reach(enemy, "Attack:hit");
    Reach(enemy, "Attack:shake");
    EXPECT_FALSE(Hears());
    EXPECT_EQ(Shown("Flame"), 3u);
    EXPECT_EQ(shakes(), 1u);
}

TEST_F(SkillAction, SetBallPutsTheBallThatHeHoldsIntoHisHand) {
    Skill(Cast(spin));
    for (const bool holdsIt : {false, true}) {
        Hero().mComProp->Set(ObjPropID::BallID, holdsIt ? static_cast<int32_t>(BallView().mID) : 0);
        Reach(hero, "Spin:SetBall");
        Frames(3);
        EXPECT_EQ(Distance(BallView().mViewComBase->mPosition(), Vector3{10, 1.5f, 10}) < 1e-3, holdsIt);
    }
    Hero().mComProp->Set(ObjPropID::BallID, 0);
}

}  // namespace
