#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "scheme/play/behaviour_tree.h"
#include "world/ai/nodes.h"

namespace VoWorld {

struct BTTree {
    uint16_t nNodeCount = 0;  // conditions included
    std::shared_ptr<BTNode> RootNode;
    bool isWhole = false;  // false while SchemeAI is still adding nodes
};

// The behaviour trees that are loaded, one for each AI id. SchemeAI builds them here, and each AIExecutorBT takes its
// own from here. A tree that is removed or replaced lives on as long as somebody runs it.
class BTCenter final : public IBTCenter {
public:
    static BTCenter& Instance();

    const BTTree* GetBT(uint32_t nID) const;  // null if there is none
    void RemoveBT(uint32_t nAIID) { m_trees.erase(nAIID); }

    // Forgets all trees, since new tables may have other texts for the same ids.
    void Create() override { m_trees.clear(); }
    bool HasBT(uint32_t nAIID) const override { return m_trees.contains(nAIID); }
    std::shared_ptr<IBTNode> CreateRootNode(uint32_t nAIID, BTNodeType nType) override;
    IBTNode* AddNode(IBTNode& parent, uint32_t nAIID, BTNodeType nType, SBTNodeInit& init) override;
    void Finish(uint32_t nAIID) override { m_trees.at(nAIID).isWhole = true; }

private:
    std::map<uint32_t, BTTree> m_trees;
};

namespace AIFactoryCenter {

// Makes a node of that type and, for a leaf, flag. A leaf whose flag is in no list is logged, and always fails.
std::unique_ptr<BTNode> NewBTNode(BTNodeType nType, uint16_t nFlagID);

}  // namespace AIFactoryCenter

}  // namespace VoWorld
