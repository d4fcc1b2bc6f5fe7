#include "world/ai/actions/kinds.h"

#include "world/ai/leaves.h"
#include "world/kind_list.h"

namespace VoWorld {

namespace {

template <auto action>
class ActionLeaf;

// The leaf that gives `action`. Its class is the one that `action` takes. It succeeds whenever its conditions hold,
// whatever comes of the action. While its flag is the one that was given last, it waits nDuration before it gives it
// again.
template <class Node, class Context, void (*action)(Context&, const Node&)>
class ActionLeaf<action> final : public Node {
    BTResult Update(AIExecutorBT& context, uint32_t nDeltaTime) const override {
        if (!this->CheckConditions(context, nDeltaTime)) return BTResult::Failure;
        if (context.mCurAIFlagID == this->mFlagID && context.mAIActionCD < this->nDuration) return BTResult::Success;
        context.mCurAIFlagID = this->mFlagID;
        context.mAIActionCD = 0;
        action(context, *this);
        return BTResult::Success;
    }
};

template <auto action>
constexpr BTLeafKind<BTActionFlagID> Kind(BTActionFlagID flag) {
    return {flag, []() -> std::unique_ptr<BTNode> { return std::make_unique<ActionLeaf<action>>(); }};
}

// For the flags that trees may name, but that have no effect.
template <class Node>
void DoNothing(AIExecutorBT& /*context*/, const Node& /*node*/) {}

using enum BTActionFlagID;

// Every action, by number.
constexpr BTLeafKind<BTActionFlagID> actions[] = {
    Kind<DoNothing<BTNodeAction>>(A_MoveToCreator),
};

}  // namespace

std::unique_ptr<BTNode> NewActionNode(BTActionFlagID nFlagID) {
    const auto* kind = FindKind<actions>(nFlagID);
    return kind ? kind->create() : nullptr;
}

}  // namespace VoWorld
