/*
 * Runs behaviour trees on a hero and checks what they do, tick by tick. Trees are written as
 * nested strings of sequences, actions and conditions, and GiveTree hands one to a hero. Play then
 * ticks the match and turns the emotes into a string that is compared with the expected one. Other
 * tests drive an AIExecutorBT directly, to look at its digest and at when it can be created, or
 * check how trees share the store. The last test builds a single leaf without a match.
 */
#include "world/ai/executor.h"

#include <gmock/gmock.h>

#include <string>

#include "support/tree_bench.h"
#include "world/ai/leaves.h"
#include "world/ai/store.h"

namespace VoWorld {
namespace {

// The trees of these tests show what they do by sending emotes.
struct RunningTree : ::testing::Test, TreeBench {
    static constexpr BTNodeType SequenceAll = BTNodeType::SequenceAll;
    static constexpr BTNodeType SequenceFailure = BTNodeType::SequenceFailure;
    static constexpr BTNodeType SequenceSuccess = BTNodeType::SequenceSuccess;

    static std::string Face(int nFaceID, const std::string& conditions = "", int nDuration = 0) {
        return Action(BTActionFlagID::A_SendFace, Format("face='{0}' duration='{1}'", nFaceID, nDuration), conditions);
    }
    // One character for each tick: the emote, or a dot.
    std::string Play(int ticks) {
        // The emotes are cleared before each tick, so a dot means that this tick sent none. With
        // two heroes under a tree, one tick can add two characters.
        std::string played;
        for (; ticks > 0; --ticks) {
            mFaces.clear();
            Tick();
            played += mFaces.empty() ? "." : mFaces;
        }
        return played;
    }

    // Fails for as long as the hero lives. It has to be declared before the next field, which is
    // built from it.
    const std::string never = Condition(BTConditionFlagID::C_IsDeath, "tomeet='true'");
    const std::string fails = Face(0, never);
    Obj& hero = Hero(camp1, centre);
};

TEST_F(RunningTree, TakesOneStepInATick) {
    const std::string always = Condition(BTConditionFlagID::C_IsDeath, "tomeet='false'");
    const std::string idle = Action(BTActionFlagID::A_Idle, "");
    // The 9 shows that the sequence before it has failed.
    const auto orElse = [](const std::string& sequence) { return Sequence(SequenceSuccess, sequence + Face(9)); };
    // Each tick runs one leaf, and a leaf that fails uses up its tick too. In "12.12." the third
    // tick is the failing leaf, and the fourth starts over. An empty SequenceAll succeeds, so no 9
    // follows, while an empty SequenceFailure fails.
    const struct {
        const char* name;
        std::string tree;
        // A lasting emote is sent again once its time is over. In "1..2...2" the two leaves
        // alternate, so the second has every other tick. At 50 a tick it finds its 150 gone at the
        // fourth tick and starts anew. Two ticks before the end only 100 have gone, then the first
        // leaf finds 150 of its 200, and the second is served again at the eighth.
        std::string played;
    } cases[] = {
        {"all, of which one succeeds", orElse(Sequence(SequenceAll, Face(1) + Face(2) + fails)), "12.12."},
        {"all fail", orElse(Sequence(SequenceAll, fails + fails)), "..9..9"},
        {"all of none", orElse(Sequence(SequenceAll, "")), "...."},
        {"up to a failure", orElse(Sequence(SequenceFailure, Face(1) + fails + Face(2))), "1.91.9"},
        {"no failure", orElse(Sequence(SequenceFailure, Face(1) + Face(2))), "1212"},
        {"no failure among none", orElse(Sequence(SequenceFailure, "")), ".9.9"},
        {"up to a success", orElse(Sequence(SequenceSuccess, fails + Face(1) + Face(2))), ".1.1"},
        {"no success", orElse(Sequence(SequenceSuccess, fails + fails)), "..9..9"},
        {"a condition of a sequence fails", orElse(Sequence(SequenceAll, Face(1) + always + never)), ".9.9"},
        {"an action lasts", Sequence(SequenceAll, Face(1, always, 150)), "1..1..1"},
        {"the same flag shares the time", Sequence(SequenceAll, Face(1, "", 200) + Face(2, "", 150)), "1..2...2"},
        {"another flag ends it", Sequence(SequenceAll, Face(1, "", 1000) + idle), "1.1.1"},
        {"an unknown condition fails", orElse(Face(1, Condition(BTConditionFlagID(29), ""))), ".9.9"},
        {"an unknown action fails", orElse(Action(BTActionFlagID(5), "")), ".9.9"},
        {"a condition that can't be read fails",
         orElse(Face(1, Condition(BTConditionFlagID::C_SkillPreCheck, "skillType='5'"))), ".9.9"},
        {"a refused condition fails", orElse(Face(1, Condition(BTConditionFlagID::C_BulletDisWithMe, ""))), ".9.9"},
        {"a refused action is left out", Sequence(SequenceAll, Action(BTActionFlagID::A_EscapeBullet, "") + Face(1)),
         "111"},
    };
    for (const auto& c : cases) {
        GiveTree(hero, c.tree);
        // The expected string also sets how many ticks are played, one for each character.
        EXPECT_EQ(Play(static_cast<int>(c.played.size())), c.played) << c.name;
    }
}

// A failing condition of the sequence or switched-off AI stops the emotes but doesn't move the
// place in the sequence. That is why 2 follows the four silent ticks, and 1 comes back after
// Reset.
TEST_F(RunningTree, KeepsItsPlaceUntilPlayRestarts) {
    const std::string canMove = Condition(BTConditionFlagID::C_CanMove, "tomeet='true'");
    GiveTree(hero, Sequence(SequenceAll, canMove + Face(1) + Face(2) + Face(3)));
    EXPECT_EQ(Play(1), "1");
    hero.mComProp->AddFlag(ObjFlagID::MoveForbidden);
    EXPECT_EQ(Play(2), "..");
    hero.mComProp->DelFlag(ObjFlagID::MoveForbidden);
    mSettings.UseAI = false;
    EXPECT_EQ(Play(2), "..");
    mSettings.UseAI = true;
    EXPECT_EQ(Play(1), "2");
    hero.mComAI->Reset();
    EXPECT_EQ(Play(1), "1");
}

TEST_F(RunningTree, AsksNoConditionAfterOneThatFailed) {
    const std::string chance = Condition(BTConditionFlagID::C_Probability, "probability='1000'");
    // The copy starts in the same state as the match's generator, so it can foretell what a single
    // draw leaves behind.
    MT19937 expected = mMT;
    GiveTree(hero, Sequence(SequenceAll, Face(1, chance + never + chance)));
    Tick();
    expected.Range(0, 1000);
    // The next numbers agree if the tree drew just once. Asking the second chance, after the
    // condition that failed, would have drawn again.
    EXPECT_EQ(mMT.UInt64(), expected.UInt64());
}

TEST_F(RunningTree, IsInTheDigest) {
    BeginTree(Sequence(SequenceAll, fails + fails));
    Scp<SchemeAI>().LoadAI(nTreeID, true);
    AIExecutorBT executor;
    ASSERT_TRUE(executor.Create(hero, {.nAIID = nTreeID}));
    const auto sum = [&executor] {
        StateDigest state;
        state.AddValue(executor);
        return state.Sum();
    };
    const uint64_t atStart = sum();
    // With two leaves that both fail, one update moves the place to the second leaf and changes
    // the sum. The next update wraps around to the start, so the first sum has to return.
    executor.Update(*hero.mComAI, 0);
    EXPECT_NE(sum(), atStart);
    executor.Update(*hero.mComAI, 0);
    EXPECT_EQ(sum(), atStart);
}

TEST_F(RunningTree, MustBeWhole) {
    AIExecutorBT executor;
    EXPECT_FALSE(executor.Create(hero, {.nAIID = nTreeID}));
    BeginTree(Sequence(SequenceAll, Face(1, never)));
    EXPECT_FALSE(executor.Create(hero, {.nAIID = nTreeID}));
    Scp<SchemeAI>().LoadAI(nTreeID, true);
    EXPECT_TRUE(executor.Create(hero, {.nAIID = nTreeID}));
    // The sequence, its action and the action's condition each count as a node.
    EXPECT_EQ(BTCenter::Instance().GetBT(nTreeID)->nNodeCount, 3);
}

TEST_F(RunningTree, OutlivesItsPlaceInTheStore) {
    Obj& other = Hero(camp2, {1000, 1000});
    GiveTree(other, Sequence(SequenceAll, Face(1)));
    GiveTree(hero, Sequence(SequenceAll, Face(2)));
    // Both trees were stored under the same ID, one after the other. The first hero still runs the
    // tree he was given, so both emotes come in one tick.
    EXPECT_EQ(Play(1), "21") << "it was replaced";
    other.mInvalid = true;
    Tick(2);
    // When the other hero goes, the entry of that ID goes with him, although the newer tree is
    // still running. The remaining hero must not depend on looking it up again.
    EXPECT_EQ(BTCenter::Instance().GetBT(nTreeID), nullptr);
    EXPECT_EQ(Play(1), "2");
}

TEST_F(RunningTree, TakesOverFromAnIdlePlayerAndHandsBack) {
    Goals();
    const Obj& ball = Ball({18000, 16000});
    hero.mComAI->m_nAIID = 1;
    EXPECT_TRUE(TickUntil([this] { return hero.mComAI->GetAITrust(); }, 1000));
    EXPECT_TRUE(TickUntil([&] { return ball.mComCamp->mCamp == camp1; }, 100)) << "the game's tree fetches the ball";
    // Input from the player has to win over the tree. After 20 ticks he still faces left, so the
    // tree no longer steers him.
    Walk(hero, left);
    Tick(20);
    EXPECT_EQ(hero.mComBase->mDirection, left);
}

TEST(BulletFlagsOfALeaf, SkipWhatIsNoNumber) {
    SBTNodeActionEscapeBulletInit init;
    init.szFlag = "3;7;x;12";
    const auto node = AIFactoryCenter::NewBTNode(BTNodeType::Action, BTActionFlagID::A_EscapeBullet);
    ASSERT_TRUE(node->Create(init));
    const auto& leaf = dynamic_cast<const BTNodeActionEscapeBullet&>(*node);
    EXPECT_THAT(leaf.flags, testing::ElementsAre(3, 7, 12));
    EXPECT_EQ(leaf.nRange, INT32_MAX);
    // Create looks at the type of the record it is given and refuses a plain action record for
    // this leaf.
    EXPECT_FALSE(node->Create(SBTNodeActionInit())) << "the record of another kind";
}

}  // namespace
}  // namespace VoWorld
