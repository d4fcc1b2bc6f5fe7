#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "base/game/skill_types.h"
#include "world/ai/nodes.h"
#include "world/control/hero_states.h"

namespace VoWorld {

// Runs a behaviour tree for one unit, once in each tick, and keeps all that differs between the units that share the
// tree. Times are in milliseconds. The player's input does nothing here.
class AIExecutorBT final : public AIExecutor {
public:
    bool Create(Obj& owner, const SObjComAIInit& init) override;  // refuses a tree that is missing or still loading
    void Update(ObjComAI& ai, uint32_t nDeltaTime) override;
    void Reset() override;
    void OnDelete() override;
    void AddTo(StateDigest& state) const override;

    SBTNodeDataIndex& GetNodeData(uint16_t nNodeID) { return m_NodeList[nNodeID]; }
    // An empty list for a leaf to scan into. The next call empties it again.
    std::vector<Obj*>& ScratchList() {
        m_ObjList.clear();
        return m_ObjList;
    }

    uint16_t mCurAIFlagID = 0;                             // the action that was given last; 0: none
    uint32_t mAIActionCD = 0;                              // the time since then
    std::array<uint32_t, SkillType::Max> mSkillUseTime{};  // the time since the tree last started each skill

private:
    uint32_t m_nAIID = 0;
    std::shared_ptr<const BTNode> m_BTNode;    // the root, which keeps the tree alive when the store drops it
    std::vector<SBTNodeDataIndex> m_NodeList;  // by node id
    std::vector<Obj*> m_ObjList;
};

}  // namespace VoWorld
