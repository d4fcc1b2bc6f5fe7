/*
 * Checks the loading of behaviour trees in two layers. The AITrees tests write XML files, load the
 * index and call LoadAI, then run frames until the event for a tree arrives; TreeNotes takes the
 * place of the tree store and records each node it is asked for. The TreeText tests skip the
 * manager and pass XML straight to ReadTree, to see which settings a node gets from its flag and
 * what is logged when one can't be read.
 */
#include "scheme/play/ai.h"

#include <gmock/gmock.h>

#include <map>

#include "platform/files.h"
#include "scheme/bundle_load.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::Pair;

// Writes down what the trees are made of.
struct TreeNotes : IBTCenter {
    // The parent is kept as its flag, not as a pointer, so a test that looks at it needs flags
    // that differ within the tree.
    struct Node : IBTNode {
        uint16_t flag = 0;
        uint16_t parent = 0;
        BTNodeType type{};
    };

    void Create() override { trees.clear(); }
    // True as soon as the root is made, even while the rest of the tree is still to come.
    bool HasBT(uint32_t nAIID) const override { return trees.contains(nAIID); }
    std::shared_ptr<IBTNode> CreateRootNode(uint32_t nAIID, BTNodeType nType) override {
        // Creates the entry if there is none and drops the nodes of an earlier load, so a repeated
        // load doesn't add to the old tree.
        trees[nAIID].clear();
        return Add(nAIID, nType, 0, 0);
    }
    IBTNode* AddNode(IBTNode& parent, uint32_t nAIID, BTNodeType nType, SBTNodeInit& init) override {
        // The cast holds because the nodes this store hands out are all made by Add. The raw
        // pointer stays owned by trees.
        return Add(nAIID, nType, init.nFlagID, static_cast<Node&>(parent).flag).get();
    }
    std::shared_ptr<Node> Add(uint32_t nAIID, BTNodeType type, uint16_t flag, uint16_t parent) {
        auto node = std::make_shared<Node>();
        node->flag = flag;
        node->parent = parent;
        node->type = type;
        return trees[nAIID].emplace_back(node);
    }
    // Lists the flags in the order the nodes were made, which is how a test sees the order of
    // loading. A tree that was never begun makes at() throw.
    std::vector<uint16_t> Flags(uint32_t nAIID) const {
        std::vector<uint16_t> flags;
        for (const auto& node : trees.at(nAIID))
            flags.push_back(node->flag);
        return flags;
    }

    // The nodes sit behind shared pointers, so a parent handed out earlier stays valid when its
    // vector grows.
    std::map<uint32_t, std::vector<std::shared_ptr<Node>>> trees;
};

// The index names trees that lie in a folder of the test.
class AITrees : public BundleLoad, IEventSink {
protected:
    // The bundle path and the store are set before a test loads the index. Events are subscribed
    // for trees 1 and 2 alone, so done can't hold another id. The index also lists a third tree
    // whose file is never written.
    AITrees() {
        paths.mBundle = folder.path;
        manager.mBTCenter = &store;
        for (uint32_t id = 1; id <= 2; ++id)
            EventEngine::Instance().Subscribe(this, VoEventID::Scp, VoEventType::AILoadDone, id);
        Put("Load.xml", R"(<root><table id="9" name="AI" suffix="1" client="1"/></root>)");
        Put("AI.csv", "a,b\n\n\na,b\n1,One\n2,Two\n3,Missing\n");
    }
    ~AITrees() override {
        // Release runs while the store still exists. The pointer is cleared next, since the store
        // goes away with the fixture.
        manager.Release();
        manager.mBTCenter = nullptr;
    }

    void Put(const std::string& file, const std::string& text) { WriteFileAside(folder.path + "/" + file, text); }
    const SchemeAI& LoadIndex() {
        Load();
        return Scp<SchemeAI>();
    }
    // A frame: the trees go on, then the events are handed out.
    std::vector<uint32_t> Frame() {
        // Cleared first, so the result holds just the trees that ended in this frame.
        done.clear();
        UpdateCenter::Instance().Update();
        EventEngine::Instance().Update();
        return done;
    }
    bool OnEventExecute(VoEventID, VoEventType, uint32_t nSrcID, const IEventContext*) override {
        done.push_back(nSrcID);
        return true;
    }

    TempFolder folder;
    TreeNotes store;
    std::vector<uint32_t> done;
};

// The root has type 3 and no flag, so it shows up with flag 0 in the notes.
std::string Tree(const std::string& nodes) {
    return R"(<root><r name="r" type="3">)" + nodes + "</r></root>";
}

TEST_F(AITrees, NodesComeLevelByLevel) {
    Put("One.xml", Tree(R"(<a type="2" flag="1"><e type="4" flag="4"/><f type="5" flag="6"/></a>
                           <b type="5" flag="2"/><k type="1" flag="3"><g type="5" flag="27"/></k>)"));
    ASSERT_TRUE(LoadIndex().LoadAI(1));
    EXPECT_THAT(Frame(), ElementsAre(1));
    // The root comes first, then its three children, then theirs. Going depth first would give 0,
    // 1, 4, 6, 2, 3, 27.
    EXPECT_THAT(store.Flags(1), ElementsAre(0, 1, 2, 3, 4, 6, 27));
    // Index 5 is the node with flag 6, whose parent has flag 1.
    EXPECT_EQ(store.trees[1][5]->parent, 1);
    EXPECT_EQ(store.trees[1][4]->type, BTNodeType::Conditions);
}

TEST_F(AITrees, LargeTreesTakeSeveralFramesAndEachTellsItsOwnEnd) {
    // The root and 24 pairs make 49 nodes, too many for one or two frames.
    std::string nodes;
    for (int i = 0; i < 24; ++i)
        nodes += R"(<n type="2" flag="0"><x type="5" flag="6"/></n>)";
    Put("One.xml", Tree(nodes));
    Put("Two.xml", Tree(""));
    const SchemeAI& ai = LoadIndex();
    ASSERT_TRUE(ai.LoadAI(1));
    ASSERT_TRUE(ai.LoadAI(1)) << "asked for again, it is still the same load";
    ASSERT_TRUE(ai.LoadAI(2));
    EXPECT_THAT(Frame(), IsEmpty());
    EXPECT_THAT(Frame(), IsEmpty());
    // Tree 1 was asked for twice but ends once. Tree 2 is a lone root, yet its end isn't told
    // before that of tree 1.
    EXPECT_THAT(Frame(), ElementsAre(1, 2));
    EXPECT_EQ(store.trees[1].size(), 49u);
    ASSERT_TRUE(ai.LoadAI(1));
    EXPECT_THAT(Frame(), ElementsAre(1)) << "a tree that is there is done at once";
}

TEST_F(AITrees, CanBeFinishedAtOnce) {
    std::string nodes;
    for (int i = 0; i < 24; ++i)
        nodes += R"(<n type="2" flag="0"><x type="5" flag="6"/></n>)";
    Put("One.xml", Tree(nodes));
    const SchemeAI& ai = LoadIndex();
    ASSERT_TRUE(ai.LoadAI(1));
    // The second argument finishes the load already under way within the call, so the nodes are
    // complete before a frame has run. The event still waits for the next frame and comes once for
    // both calls.
    ASSERT_TRUE(ai.LoadAI(1, true));
    EXPECT_EQ(store.trees[1].size(), 49u);
    EXPECT_THAT(Frame(), ElementsAre(1));
    EXPECT_THAT(Frame(), IsEmpty());
}

TEST_F(AITrees, RefusesAtOnce) {
    // Each pass wraps the text so far, which nests 70 nodes below the root, deeper than a tree may
    // be.
    std::string deep;
    for (int i = 0; i < 70; ++i)
        deep = R"(<n type="2" flag="0">)" + deep + "</n>";
    Put("One.xml", Tree(deep));
    Put("Two.xml", "<root/>");
    const SchemeAI& ai = LoadIndex();
    // 0 and 4 aren't in the index, 1 is too deep, 2 has no root node and 3 has no file. HasBT
    // shows that a refused tree leaves no half-made entry behind.
    for (uint32_t id : {0, 1, 2, 3, 4}) {
        EXPECT_FALSE(ai.LoadAI(id)) << id;
        EXPECT_FALSE(store.HasBT(id)) << id;
    }
    EXPECT_THAT(Frame(), IsEmpty());
    EXPECT_TRUE(manager.mIsWhole) << "the tables stay as they are";
}

// Looks at the last node read. The cast is a check too: if the flag led to another type of
// settings, it throws and the test fails.
template <class Init>
const Init& NodeOf(const SBTTreeText& tree) {
    return dynamic_cast<const Init&>(*tree.back().init);
}

SBTTreeText Read(const std::string& node) {
    VoXMLReader reader;
    reader.Load("tree", Tree(node), 0);
    return ReadTree(reader);
}

// The same attribute can fill different fields: tomeet sets bToMeet for condition 47 but
// bReverseDir for action 29, and range is nRange for condition 37 but nPassRange for action 20. An
// attribute left out, such as min, gives 0.
TEST(TreeText, TheFlagDecidesWhatANodeReads) {
    auto tree = Read(R"(<c type="4" flag="47" skillType="2" tomeet="true"/>)");
    EXPECT_EQ(NodeOf<SBTNodeConditionsSkillInit>(tree).nSkillType, SkillType::Ultimate);
    EXPECT_TRUE(NodeOf<SBTNodeConditionsSkillInit>(tree).bToMeet);

    tree = Read(R"(<c type="4" flag="37" range="900" index="2" enemy="true" value="3"/>)");
    EXPECT_EQ(NodeOf<SBTNodeConditionsEnemyCountInRangeInit>(tree).nRange, 900);
    EXPECT_EQ(NodeOf<SBTNodeConditionsEnemyCountInRangeInit>(tree).nIndex, 2);
    EXPECT_EQ(NodeOf<SBTNodeConditionsEnemyCountInRangeInit>(tree).nValue, 3);

    tree = Read(R"(<a type="5" flag="29" max="70" duration="500" tomeet="true"/>)");
    EXPECT_EQ(NodeOf<SBTNodeActionShootInit>(tree).nMin, 0);
    EXPECT_EQ(NodeOf<SBTNodeActionShootInit>(tree).nMax, 70);
    EXPECT_EQ(NodeOf<SBTNodeActionShootInit>(tree).nDuration, 500u);
    EXPECT_TRUE(NodeOf<SBTNodeActionShootInit>(tree).bReverseDir);

    tree = Read(R"(<a type="5" flag="20" keepball="true" value="4" range="5"/>)");
    EXPECT_TRUE(NodeOf<SBTNodeActionPassBallToFrontTargetInit>(tree).bFindKeepBall);
    EXPECT_EQ(NodeOf<SBTNodeActionPassBallToFrontTargetInit>(tree).nDis, 4);
    EXPECT_EQ(NodeOf<SBTNodeActionPassBallToFrontTargetInit>(tree).nPassRange, 5);
}

TEST(TreeText, AnUnknownFlagIsNamed) {
    LogCapture log;
    // Max is itself the first number past the conditions, so it tests the upper edge, while 93 is
    // still known.
    const std::string unknown = std::to_string(BTConditionFlagID::Max);
    Read(R"(<c type="4" flag="93"/><c type="4" flag=")" + unknown + R"("/>
            <a type="5" flag="5"/>)");
    const std::string text = log.Text();
    EXPECT_THAT(text, Not(HasSubstr("found \"93\"")));
    EXPECT_THAT(text, HasSubstr("line 1, attribute \"flag\", expected the number of a condition, found \"" + unknown));
    EXPECT_THAT(text, HasSubstr("tree, line 2, attribute \"flag\", expected the number of an action, found \"5\""));
}

TEST(TreeText, ANodeThatCantBeReadIsNamedAndFailsAlone) {
    LogCapture log;
    const SBTTreeText tree = Read(R"(<a type="5" flag="15" skillType="5"/>
            <c type="4" flag="13"><below type="5" flag="6"/></c>
            <b type="6" flag="1"/>
            <s type="2"/>
            <a type="5" flag="6"/>)");
    std::vector<std::pair<BTNodeType, uint16_t>> nodes;
    for (const SBTNodeText& node : tree)
        nodes.emplace_back(node.nType, node.init->nFlagID);
    using enum BTNodeType;
    // The root and its five children all keep their places. Those that failed carry flag 0, and an
    // unknown type or a missing flag turns the node into an action. The child below the failed
    // condition is gone, so flag 6 appears once, for the last node, which its neighbours' faults
    // don't touch.
    EXPECT_THAT(nodes, ElementsAre(Pair(SequenceSuccess, 0), Pair(Action, 0), Pair(Conditions, 0), Pair(Action, 0),
                                   Pair(Action, 0), Pair(Action, 6)));
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("tree, line 1, attribute \"skillType\", expected a skill from 0 to 4, found \"5\""));
    for (const char* place :
         {"line 2, attribute \"skillType\"", "line 3, attribute \"type\"", "line 4, attribute \"flag\""})
        EXPECT_THAT(text, HasSubstr(place));
}

}  // namespace
}  // namespace VoScheme
