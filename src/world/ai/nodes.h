#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "scheme/play/behaviour_tree.h"
#include "world/types.h"

// The nodes of a behaviour tree. They never change once the tree is loaded, and all units with the same AI id share
// them; where each unit stands in the tree is kept by its AIExecutorBT. The leaves are in leaves.h.
//
// The surprise: a sequence runs one child in a tick, so a tick follows one path from the root to a leaf, and the tenth
// child has its turn nine ticks after the first at the earliest. A sequence whose conditions fail keeps its place, and
// goes on from there when they hold again.

namespace VoWorld {

class AIExecutorBT;

enum class BTResult : uint8_t {
    None = 0,
    Success = 1,
    Failure = 2,
    Running = 3,
};

// Where one unit stands in a sequence.
struct SBTNodeDataIndex {
    uint16_t nUpdateIndex = 0;             // the child whose turn it is
    BTResult nResult = BTResult::Failure;  // for BTNodeSequenceAll: Success once a child has succeeded
};

class BTNode : public IBTNode {
public:
    virtual BTNodeType mType() const = 0;
    virtual bool Create(const SBTNodeInit& init);  // false refuses the node
    virtual BTResult Update(AIExecutorBT& context, uint32_t nDeltaTime) const = 0;

    void AddChild(std::unique_ptr<BTNode> node) { m_Children.push_back(std::move(node)); }
    void AddCondition(std::unique_ptr<BTNode> node) { m_Conditions.push_back(std::move(node)); }

    uint16_t mID = 0;      // the root has 0, and the others count up level by level
    uint16_t mFlagID = 0;  // which action or condition a leaf is

protected:
    // Asks the conditions in their order, up to the first that fails. Some draw random numbers, so no answer may be
    // cached and no condition asked out of turn.
    bool CheckConditions(AIExecutorBT& context, uint32_t nDeltaTime) const;
    // Runs the child whose turn it is. If that answers goOn, the next child has its turn in the next tick; any other
    // answer ends the sequence.
    BTResult UpdateWhile(BTResult goOn, AIExecutorBT& context, uint32_t nDeltaTime) const;

    std::vector<std::unique_ptr<BTNode>> m_Children;
    std::vector<std::unique_ptr<BTNode>> m_Conditions;
};

// Runs every child, and succeeds if one of them did.
class BTNodeSequenceAll final : public BTNode {
public:
    BTNodeType mType() const override { return BTNodeType::SequenceAll; }
    BTResult Update(AIExecutorBT& context, uint32_t nDeltaTime) const override;
};

// Runs its children up to the first that fails.
class BTNodeSequenceFailure final : public BTNode {
public:
    BTNodeType mType() const override { return BTNodeType::SequenceFailure; }
    BTResult Update(AIExecutorBT& context, uint32_t nDeltaTime) const override {
        return UpdateWhile(BTResult::Success, context, nDeltaTime);
    }
};

// Runs its children up to the first that succeeds.
class BTNodeSequenceSuccess final : public BTNode {
public:
    BTNodeType mType() const override { return BTNodeType::SequenceSuccess; }
    BTResult Update(AIExecutorBT& context, uint32_t nDeltaTime) const override {
        return UpdateWhile(BTResult::Failure, context, nDeltaTime);
    }
};

}  // namespace VoWorld
