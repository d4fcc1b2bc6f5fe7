/*
 * Runs the sequences of a tree for whichever unit the context belongs to. The nodes are const
 * here, so progress is written to the context's slot for mID. Conditions are asked again on every
 * Update, even while a child is Running.
 */
#include "world/ai/nodes.h"

#include "world/ai/executor.h"

namespace VoWorld {

bool BTNode::Create(const SBTNodeInit& init) {
    mID = init.nID;
    mFlagID = init.nFlagID;
    return true;
}

bool BTNode::CheckConditions(AIExecutorBT& context, uint32_t nDeltaTime) const {
    for (const auto& condition : m_Conditions)
        if (condition->Update(context, nDeltaTime) != BTResult::Success) return false;
    return true;
}

BTResult BTNode::UpdateWhile(BTResult goOn, AIExecutorBT& context, uint32_t nDeltaTime) const {
    if (!CheckConditions(context, nDeltaTime) || m_Children.empty()) return BTResult::Failure;
    SBTNodeDataIndex& data = context.GetNodeData(mID);
    const BTResult result = m_Children[data.nUpdateIndex]->Update(context, nDeltaTime);
    if (result == BTResult::Running) return result;
    // With three children and goOn Success, two successes answer Running; the third brings the
    // index to 3, so the slot is cleared and Success returned.
    if (result == goOn && ++data.nUpdateIndex < m_Children.size()) return BTResult::Running;
    data = {};
    return result;
}

BTResult BTNodeSequenceAll::Update(AIExecutorBT& context, uint32_t nDeltaTime) const {
    if (!CheckConditions(context, nDeltaTime)) return BTResult::Failure;
    // Having no children counts as success here, but as failure in UpdateWhile.
    if (m_Children.empty()) return BTResult::Success;
    SBTNodeDataIndex& data = context.GetNodeData(mID);
    const BTResult ofChild = m_Children[data.nUpdateIndex]->Update(context, nDeltaTime);
    if (ofChild == BTResult::Running) return ofChild;
    if (ofChild == BTResult::Success) data.nResult = ofChild;
    if (++data.nUpdateIndex < m_Children.size()) return BTResult::Running;
    // Copied first, because data refers to the slot that the next line clears.
    const BTResult result = data.nResult;
    data = {};
    return result;
}

}  // namespace VoWorld
