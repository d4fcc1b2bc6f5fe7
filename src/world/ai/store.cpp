#include "world/ai/store.h"

#include "base/log.h"
#include "world/ai/actions/kinds.h"
#include "world/ai/conditions/kinds.h"

namespace VoWorld {

namespace {

// Stands for a leaf whose flag is unknown, and for a condition that lacks a setting. Leaving a condition out instead
// would let its action run at any time.
class BTNodeFailing final : public BTNode {
public:
    explicit BTNodeFailing(BTNodeType nType) : m_nType(nType) {}

    BTNodeType mType() const override { return m_nType; }
    BTResult Update(AIExecutorBT&, uint32_t) const override { return BTResult::Failure; }

private:
    BTNodeType m_nType;
};

}  // namespace

std::unique_ptr<BTNode> AIFactoryCenter::NewBTNode(BTNodeType nType, uint16_t nFlagID) {
    if (nType == BTNodeType::SequenceAll) return std::make_unique<BTNodeSequenceAll>();
    if (nType == BTNodeType::SequenceFailure) return std::make_unique<BTNodeSequenceFailure>();
    if (nType == BTNodeType::SequenceSuccess) return std::make_unique<BTNodeSequenceSuccess>();
    auto leaf = nType == BTNodeType::Action ? NewActionNode(static_cast<BTActionFlagID>(nFlagID))
                                            : NewConditionNode(static_cast<BTConditionFlagID>(nFlagID));
    if (leaf) return leaf;
    TRACE::LogError("AINodeData::NewNodeData nFlagID={0}", nFlagID);
    return std::make_unique<BTNodeFailing>(nType);
}

BTCenter& BTCenter::Instance() {
    // The store is never destroyed, because a match that is destroyed at exit still removes its trees.
    static BTCenter& center = *new BTCenter;
    return center;
}

const BTTree* BTCenter::GetBT(uint32_t nID) const {
    const auto found = m_trees.find(nID);
    return found == m_trees.end() ? nullptr : &found->second;
}

std::shared_ptr<IBTNode> BTCenter::CreateRootNode(uint32_t nAIID, BTNodeType nType) {
    std::shared_ptr<BTNode> root = AIFactoryCenter::NewBTNode(nType, 0);
    m_trees[nAIID] = {.nNodeCount = 1, .RootNode = root};
    return root;
}

IBTNode* BTCenter::AddNode(IBTNode& parent, uint32_t nAIID, BTNodeType nType, SBTNodeInit& init) {
    BTTree& tree = m_trees.at(nAIID);
    std::unique_ptr<BTNode> node = AIFactoryCenter::NewBTNode(nType, init.nFlagID);
    init.nID = tree.nNodeCount++;
    if (!node->Create(init)) {
        if (nType != BTNodeType::Conditions) return nullptr;
        node = std::make_unique<BTNodeFailing>(nType);
        node->Create(init);
    }
    BTNode* added = node.get();
    auto& above = static_cast<BTNode&>(parent);
    if (node->mType() == BTNodeType::Conditions)
        above.AddCondition(std::move(node));
    else
        above.AddChild(std::move(node));
    return added;
}

}  // namespace VoWorld
