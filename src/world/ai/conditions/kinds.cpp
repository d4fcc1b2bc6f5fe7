#include "world/ai/conditions/kinds.h"

#include "world/ai/leaves.h"
#include "world/kind_list.h"

namespace VoWorld {

namespace {

template <auto check>
class ConditionLeaf;

// The leaf that asks `check`. Its class is the one that `check` takes.
template <class Node, class Context, bool (*check)(Context&, const Node&)>
class ConditionLeaf<check> final : public Node {
    BTResult Update(AIExecutorBT& context, uint32_t /*nDeltaTime*/) const override {
        return check(context, *this) ? BTResult::Success : BTResult::Failure;
    }
};

template <auto check>
constexpr BTLeafKind<BTConditionFlagID> Kind(BTConditionFlagID flag) {
    return {flag, []() -> std::unique_ptr<BTNode> { return std::make_unique<ConditionLeaf<check>>(); }};
}

bool AIND_C_DogIsAttack(AIExecutorBT& /*context*/, const BTNodeConditions& /*node*/) {
    return false;
}

using enum BTConditionFlagID;

// Every condition, by number.
constexpr BTLeafKind<BTConditionFlagID> conditions[] = {
    Kind<AIND_C_DogIsAttack>(C_DogIsAttack),
};

}  // namespace

std::unique_ptr<BTNode> NewConditionNode(BTConditionFlagID nFlagID) {
    const auto* kind = FindKind<conditions>(nFlagID);
    return kind ? kind->create() : nullptr;
}

}  // namespace VoWorld
