// Whatever is altered in a match alters its sum, and the difference is named by its field.

#include <gmock/gmock.h>

#include "match/dungeon.h"
#include "match/phases/combat_states.h"
#include "match/result/scoring.h"
#include "scheme/play/skills.h"
#include "support/match_bench.h"
#include "support/match_services.h"
#include "support/state_fields.h"
#include "world/ball/ball.h"
#include "world/ball/ball_actions.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/wall/electric_border.h"
#include "world/control/ai_component.h"
#include "world/control/hero_actions.h"
#include "world/hero/statistics.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

// A kind without an AddTo of its own can't be made, even when its base has one.
struct SilentBullet : ObjComOf<ObjComType::BulletHook, SObjComBulletInit, ObjComBullet> {};
struct SilentVariant : ObjComVariant<ObjComType::FakeBall, ObjComBall> {};
struct SilentBuff : BuffWith<BuffParam> {};
struct SilentAction : AIActionOf<AIActionID::Idle> {};
// Checked by the compiler: if a base let its kinds inherit an AddTo, the build would stop here,
// before a kind could leave its own fields out of the sum.
static_assert(std::is_abstract_v<SilentBullet> && std::is_abstract_v<SilentVariant> && std::is_abstract_v<SilentBuff> &&
              std::is_abstract_v<SilentAction>);

// All cases run on one match, one after the other, and nothing is undone. As FirstDifference stops
// at the first field that differs, each step may touch no field that is listed before the one it
// names.
TEST(StateDigest, NamesTheFieldThatWasAltered) {
    // Declared before the services, and so destroyed after them: the wall is built from a pointer
    // to these settings.
    const SkillComParam_Wall settings;
    SObjComWallInit wall;
    wall.param = &settings;
    // The length is fixed here because a case below expects the text "4500 against 77".
    MatchServices services{{"Buff nID=101 nTimeLength=4500"}};
    Dungeon& match = *services.Practice(VersusType::_1VS1);
    services.KickOff();
    Obj& hero = *match.FindHero(100);
    Obj& ball = *match.mObjManager->mBallList[0];
    const std::shared_ptr<Buff> armour = hero.mComBuff->AddNew(101, hero.mID);
    // The hero may already carry buffs of his own, so the place of the new one is looked up right
    // after it was added at the end.
    const size_t armourIndex = hero.mComBuff->m_BuffList.size() - 1;
    // Emptying the list first makes the new action number 0, the index that the expected names
    // use. The ball gets the same treatment.
    hero.mComAI->mActionManager.Reset();
    const auto walk = hero.mComAI->mActionManager.NewAction<AIActionMove>();
    hero.mComAI->mActionManager.AddAction(walk);
    ball.mComAI->mActionManager.Reset();
    const auto flight = ball.mComAI->mActionManager.NewAction<AIActionBallMove>();
    ball.mComAI->mActionManager.AddAction(flight);
    Obj& border = *match.CreateBullet<ObjComWall>({}, right, wall);  // it still waits to join
    // The cast holds only while the match is in its combat status, which it has entered with
    // KickOff.
    CombatStateManager& phases = *static_cast<DungeonStatusCombat*>(match.mCurStatus)->mCombatStateManager;
    SkillCooldown& cooldown = hero.mComSkill->mCooldown;

    const std::string ofHero = "object 100 (Role), ";
    const std::string ofBall = Format("object {0} (Ball), ", ball.mID);
    // Each pair is the text that must appear and the step that causes it. Where the values depend
    // on the course of the match, the text ends before them. The case of m_fForce sets -0 where 0
    // was: the two compare as equal, but their bits differ, and both sum and list must notice. The
    // random generator is seeded twice with mti put back to 7, so that the second time the
    // difference lies in its numbers and not in the index.
    const std::pair<std::string, std::function<void()>> cases[] = {
        {ofHero + "Skill.mCooldown.m_CDList[0].nTimePass: ",
         [&] { cooldown.ReduceCD(hero.mComSkill->mSkillIDs[SkillType::Attack], 1); }},
        {ofHero + "Prop.AffixDamage.m_nAffix_Percent: 0 against 10",
         [&] { hero.mComProp->AddPercent(ObjPropID::AffixDamage, 10); }},
        {Format("{0}Buff.m_BuffList[{1}].m_nTimeLength: 4500 against 77", ofHero, armourIndex),
         [&] { armour->SetTimeLength(77); }},
        {ofHero + "AI.mActionManager.m_ActionList[0].m_MoveDir.z: 0 against 1000", [&] { walk->m_MoveDir = up; }},
        {ofHero + "AI.mActionManager.m_ActionList[0].mNeedExit: 0 against 1", [&] { walk->mNeedExit = true; }},
        {ofBall + "AI.mActionManager.m_ActionList[0].m_fForce: 0 (bits 00000000) against -0 (bits 80000000)",
         [&] { flight->SetMoveDir(false, {}, -0.0f, {}); }},
        {ofHero + "Statistics.m_StatisticsList[", [&] { hero.GetCom<ObjComStatistics>()->AddHoldBallTime(1000); }},
        {ofBall + "Ball.m_NormalAcceleration: 0 against -5", [&] { ball.mComBall->SetSpeed(0, -5); }},
        {ofBall + "Ball.mController: none against 100", [&] { ball.mComBall->mController = &hero; }},
        {Format("object {0} (Bullet), Wall.m_nDamage: 0 against 3", border.mID),
         [&] { border.GetCom<ObjComWall>()->AddDamage(3); }},
        {"mUpdateType: 1 against 2", [&] { match.mObjManager->mUpdateType = ObjUpdateType::Ball; }},
        {"mGroundManager.m_CollisionList[0].mInvalid: 0 against 1",
         [&] { match.mGroundManager->mWall->mInvalid = true; }},
        {"mGroundManager.mGrid[1].m_blockerSum: ",
         [&] { match.mGroundManager->mGrid[1].SetWalkableAt({3, 4}, false); }},
        {"m_SerialNumber: ", [&] { match.DrawSerialNumber(); }},
        {"mMT.mti: ", [&] { match.mMT.Seed(1), match.mMT.mti = 7; }},
        {"mMT.mt[1]: ", [&] { match.mMT.Seed(2), match.mMT.mti = 7; }},
        {"mStatisticsCenter.mScore[1]: 0 against 1", [&] { ++match.Statistics().mScore[TeamType::Away]; }},
        {"m_nBTTimeScale: 0 against 50", [&] { match.m_nBTTimeScale = 50; }},
        {"phase.m_NextStateType: ", [&] { phases.ChangeState(ECombatStateType::StartCD); }},
        {"phase.Ready.m_nDungeonReadyTime: ",
         [&] { phases.Get<CombatStateReady>(ECombatStateType::Ready)->Update(1); }},
        {"against waiting event.nEventID: ",
         [&] { match.mEventEngine->FireExecute(VoEventID::Combat, VoEventType::CombatTimeOver); }},
    };
    for (const auto& [named, alter] : cases) {
        // Both are taken before the change. The sum says that something differs and the list says
        // what, so a field that was in only one of them would fail one of the two checks.
        const uint64_t sum = match.StateSum();
        const StateFields fields = match.ListState();
        alter();
        EXPECT_NE(match.StateSum(), sum) << named;
        EXPECT_THAT(FirstDifference(fields, match.ListState()), testing::HasSubstr(named));
    }
}

}  // namespace
}  // namespace VoWorld
