#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/log.h"
#include "world/ai/executor.h"
#include "world/ai/nodes.h"

// The leaves of a behaviour tree. A leaf has the fields of the record that it was made from (behaviour_tree.h), and
// leaves its work to the function of its flag, which keeps nothing between calls:
//
//     bool AIND_C_HPPercent(AIExecutorBT& context, const BTNodeConditionsPercent& node);
//     void AIND_A_Skill(AIExecutorBT& context, const BTNodeActionSkill& node);
//
// conditions/kinds.cpp and actions/kinds.cpp list these functions by flag.

namespace VoWorld {

template <class Init>
class BTLeaf : public BTNode, public Init {
public:
    bool Create(const SBTNodeInit& init) override {
        const auto* record = dynamic_cast<const Init*>(&init);
        if (!record) {
            TRACE::LogError("BTLeaf::Create behaviour_tree.cpp reads nFlagID={0} into another record", init.nFlagID);
            return false;
        }
        static_cast<Init&>(*this) = *record;
        return BTNode::Create(init);
    }
};

template <class Init>
class BTNodeActionWith : public BTLeaf<Init> {
public:
    BTNodeType mType() const override { return BTNodeType::Action; }
    // A reversed action runs, shoots or aims the other way: its directions are multiplied by one of these.
    int32_t nDirSign() const { return this->bReverseDir ? -1 : 1; }
    int32_t nDirSign_1000() const { return nDirSign() * G::UNIT; }
};

template <class Init>
class BTNodeConditionsWith : public BTLeaf<Init> {
public:
    BTNodeType mType() const override { return BTNodeType::Conditions; }
};

using BTNodeAction = BTNodeActionWith<SBTNodeActionInit>;
using BTNodeActionSkill = BTNodeActionWith<SBTNodeActionSkillInit>;
using BTNodeActionWithTarget = BTNodeActionWith<SBTNodeActionWithTargetInit>;
using BTNodeActionSkillWithTarget = BTNodeActionWith<SBTNodeActionSkillToTargetInit>;
using BTNodeActionWithTargetCompare = BTNodeActionWith<SBTNodeActionWithTargetCompareInit>;
using BTNodeActionSkillToTargetGuess = BTNodeActionWith<SBTNodeActionSkillToTargetGuessInit>;
using BTNodeActionPassBallForwardByPercent = BTNodeActionWith<SBTNodeActionPassBallForwardByPercentInit>;
using BTNodeActionPassBallToFreeTarget = BTNodeActionWith<SBTNodeActionPassBallToFreeTargetInit>;
using BTNodeActionPassBallToFrontTarget = BTNodeActionWith<SBTNodeActionPassBallToFrontTargetInit>;
using BTNodeActionMoveOffset = BTNodeActionWith<SBTNodeActionMoveOffsetInit>;
using BTNodeMoveToTargetEscape = BTNodeActionWith<SBTNodeMoveToTargetEscapeInit>;
using BTNodeActionAttackMove = BTNodeActionWith<SBTNodeActionAttackMoveInit>;
using BTNodeActionSkillToDoor = BTNodeActionWith<SBTNodeActionSkillToDoorInit>;
using BTNodeActionSendFace = BTNodeActionWith<SBTNodeActionSendFaceInit>;
using BTNodeActionRandomMoveToDoor = BTNodeActionWith<SBTNodeActionRandomMoveToDoorInit>;
using BTNodeActionShoot = BTNodeActionWith<SBTNodeActionShootInit>;

using BTNodeConditions = BTNodeConditionsWith<SBTNodeConditionsInit>;
using BTNodeConditionsPercent = BTNodeConditionsWith<SBTNodeConditionsPercentInit>;
using BTNodeConditionsRange = BTNodeConditionsWith<SBTNodeConditionsRangeInit>;
using BTNodeConditionsSkill = BTNodeConditionsWith<SBTNodeConditionsSkillInit>;
using BTNodeConditionsSkillInterval = BTNodeConditionsWith<SBTNodeConditionsSkillIntervalInit>;
using BTNodeConditionsProbability = BTNodeConditionsWith<SBTNodeConditionsProbabilityInit>;
using BTNodeConditionsTargetCheck = BTNodeConditionsWith<SBTNodeConditionsTargetCheckInit>;
using BTNodeConditionsEnemyCountInRange = BTNodeConditionsWith<SBTNodeConditionsEnemyCountInRangeInit>;
using BTNodeConditionsStealthTime = BTNodeConditionsWith<SBTNodeConditionsStealthTimeInit>;
using BTNodeConditionsCompare = BTNodeConditionsWith<SBTNodeConditionsCompareInit>;
using BTNodeConditionsCombatTime2 = BTNodeConditionsWith<SBTNodeConditionsCombatTime2Init>;

// These two look for bullets that carry one of the tags "bulletFlag" (a;b), and are refused without any. The bullets
// are of the unit's side or, with "enemy", of the other, and lie within "range"; 0 or less is unlimited.
class BTNodeActionEscapeBullet : public BTNodeActionWith<SBTNodeActionEscapeBulletInit> {
public:
    bool Create(const SBTNodeInit& init) override;

    std::vector<uint32_t> flags;
};
class BTNodeConditionsBulletCheck : public BTNodeConditionsWith<SBTNodeConditionsBulletCheckInit> {
public:
    bool Create(const SBTNodeInit& init) override;

    std::vector<uint32_t> flags;
};

// The hero that a leaf names: with "keepball" the holder of the nearest ball; else the team-mate or, with "enemy", the
// enemy number "index", counted from 1; and without any of these the unit itself. Null if there is none, or if he is
// dead.
namespace BTNodeActionGetTarget {
Obj* GetTarget(const AIExecutorBT& context, const SBTNodeActionWithTargetInit& param);
}
namespace BTNodeConditionGetTarget {
Obj* GetTargetObj(const AIExecutorBT& context, const SBTNodeConditionsTargetCheckInit& param);
}

// One line of a list of kinds.
template <class Flag>
struct BTLeafKind {
    Flag type;
    std::unique_ptr<BTNode> (*create)();
};

}  // namespace VoWorld
