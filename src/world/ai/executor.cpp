/*
 * Binds a unit to a shared tree and drives it from the root. Create must succeed before Update,
 * since it sets the root and gives each node id its slot in m_NodeList. The nodes then read and
 * write those slots while the tree runs.
 */
#include "world/ai/executor.h"

#include <algorithm>

#include "base/log.h"
#include "world/ai/store.h"
#include "world/control/ai_component.h"

namespace VoWorld {

bool AIExecutorBT::Create(Obj& owner, const SObjComAIInit& init) {
    const BTTree* tree = BTCenter::Instance().GetBT(init.nAIID);
    // A tree that is still growing would get node ids beyond the list that is sized below.
    if (!tree || !tree->isWhole) {
        TRACE::LogError("AIExecutorBT::Create the behaviour tree {0} is not loaded", init.nAIID);
        return false;
    }
    m_nAIID = init.nAIID;
    m_BTNode = tree->RootNode;
    m_NodeList.resize(tree->nNodeCount);
    return AIExecutor::Create(owner, init);
}

void AIExecutorBT::Update(ObjComAI& ai, uint32_t nDeltaTime) {
    mAIActionCD += nDeltaTime;
    if (!ai.Match().mSettings.UseAI) return;
    m_BTNode->Update(*this, nDeltaTime);
    // These step after the tree, so its conditions see the times without this tick; mAIActionCD
    // already includes it.
    for (uint32_t& time : mSkillUseTime)
        time += nDeltaTime;
}

void AIExecutorBT::Reset() {
    // Filled, not cleared: the nodes go on indexing the list by their ids.
    std::ranges::fill(m_NodeList, SBTNodeDataIndex{});
    mSkillUseTime = {};
    mAIActionCD = 0;
    mCurAIFlagID = 0;
}

void AIExecutorBT::OnDelete() {
    if (m_nAIID != 0) BTCenter::Instance().RemoveBT(m_nAIID);
}

void AIExecutorBT::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nAIID, mCurAIFlagID, mAIActionCD, mSkillUseTime);
    // Most nodes stand at their start, so only the others are added.
    for (size_t nNodeID = 0; nNodeID < m_NodeList.size(); ++nNodeID) {
        const auto [nUpdateIndex, nResult] = m_NodeList[nNodeID];
        if (nUpdateIndex != 0) ADD_FIELDS(state, nNodeID, nUpdateIndex, nResult);
    }
}

}  // namespace VoWorld
