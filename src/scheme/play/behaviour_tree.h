/*
 * Defines the node types, the action and condition numbers, the settings records and the
 * interfaces through which a behaviour tree passes from its text into the store. ReadTree gives a
 * flat list with parents ahead of their children. A loader then calls CreateRootNode with the
 * first entry, AddNode for each later one with the node made for its parent, and Finish at the
 * end. The type and flag of a node together decide which record it carries, so code that casts an
 * SBTNodeInit back must follow the same choice as the readers.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/game/skill_types.h"
#include "scheme/reading/attributes.h"

namespace VoScheme {

// The numbers are those of the type attribute in the tree texts, so changing one changes the
// meaning of existing trees.
enum class BTNodeType : uint8_t {
    // Refused in a text; it is only the value of a node that hasn't been read yet.
    Base = 0,
    SequenceAll = 1,
    SequenceFailure = 2,
    SequenceSuccess = 3,
    // For this type and Action the flag selects the record, each from its own list of numbers. The
    // types 1 to 3 carry a plain SBTNodeInit.
    Conditions = 4,
    Action = 5,
    // Must stay last, as ReadType takes it as the first number that is too high.
    Max,
};

// The actions that a leaf of a tree can perform.
struct BTActionFlagIDs {
    // An unscoped enum in a struct: the names need their prefix, yet they compare directly with
    // the raw uint16_t flag in a switch. The values are written in the tree texts and have to stay
    // as they are.
    enum Value : uint16_t {
        // No action. The plain record of an unreadable node keeps this flag, so no real action may
        // take the number 0.
        Base = 0,
        A_MoveToNearestTeammate = 1,
        A_PassForward = 2,
        A_PassToTargetWithRebound = 3,
        A_EscapeBullet = 4,
        // 5 is unused, as are 21 to 25, 31 to 39, 42 to 47 and 52 to 99. A node with such a flag
        // is logged when it is read.
        A_Idle = 6,
        A_MoveToTargetDefense = 7,
        A_MoveToTargetOffset = 8,
        A_MoveBehindBall = 9,
        A_PassBallForwardOfTarget = 10,
        A_MoveToTargetEscape = 11,
        A_AttackMove = 12,
        A_DefenseMove = 13,
        A_StopSkill = 14,
        A_Skill = 15,
        A_SkillToTargetGuess = 16,
        A_SkillToDoor = 17,
        A_PassBallForwardByPercent = 18,
        A_PassBallToFreeTarget = 19,
        A_PassBallToFrontTarget = 20,
        A_MoveToFakeBall = 26,
        A_MoveToBall = 27,
        A_MoveToEnemyDoor = 28,
        A_ShootDoor = 29,
        A_PassBall = 30,
        A_MoveToNearestEnemy = 40,
        A_MoveToSelfDoor = 41,
        A_MoveToCreator = 48,
        A_MoveToBallInRangeCreator = 49,
        A_PassBallToCreator = 50,
        A_MoveToCreatorTarget = 51,
        A_MoveToTarget = 100,
        A_PassBallToTarget = 101,
        A_SkillToTarget = 102,
        A_SendFace = 103,
        A_RandomMoveToDoor = 104,
        A_MoveToNearestSceneProp = 105,
        // Follows the highest number, now 106, and bounds the search for a flag's name. A new
        // action with a higher number must stand before it.
        Max,
    };
};
using BTActionFlagID = BTActionFlagIDs::Value;

// The conditions that a leaf of a tree can check.
struct BTConditionFlagIDs {
    // A separate numbering from the actions: flag 1 is C_HPPercent in a condition and
    // A_MoveToNearestTeammate in an action. The gaps are 29, 40 and 41.
    enum Value : uint16_t {
        Base = 0,
        C_HPPercent = 1,
        C_CanMove = 2,
        C_EnemyInRange = 3,
        C_RealPlayerInMyTeam = 4,
        C_CompareSurviveInMyTeam = 5,
        C_CompareBallMoveSpeed = 6,
        C_BallInRange = 7,
        C_BallInPickupRange = 8,
        C_DoorInEnemyRange = 9,
        C_Probability = 10,
        C_CanSkill = 11,
        C_EnemyOnShootWay = 12,
        C_SkillPreCheck = 13,
        C_CompareEnemyGoalieZ = 14,
        C_CompareBallDisEnemyEndLine = 15,
        C_IsMoving = 16,
        C_IsSkillRunning = 17,
        C_InEnemyPenalty = 18,
        C_InSelfPenalty = 19,
        C_ExistEnemyFakeBall = 20,
        C_CompareFakeBallDisWithMe = 21,
        C_IsWeak = 22,
        C_SelfHoldBall = 23,
        C_FriendHoldBall = 24,
        C_EnemyHoldBall = 25,
        C_NoOneHoldBall = 26,
        C_BulletDisWithMe = 27,
        C_BulletDirWithMe = 28,
        C_CompareBallDirAngleToEnemyEndLine = 30,
        C_DoorInMyRange = 31,
        C_EnemyInMySkillRange = 32,
        C_FriendInMySkillRange = 33,
        C_IsDeath = 34,
        C_InEnemyAttackRange = 35,
        C_IsNearestBall = 36,
        C_EnemyCountInRange = 37,
        C_InHolderShootRange = 38,
        C_SkillInterval = 39,
        C_OutOfRangeCreator = 42,
        C_BehindCreator = 43,
        C_BallInRangeCreator = 44,
        C_InPickUpRangeCreator = 45,
        // This one and the next read a skill record, although they are about a target.
        C_TargetInRangeCreator = 46,
        C_TargetInSkillRange = 47,
        // First of the run up to C_TargetHoldBallTime that ConditionReader recognises by its
        // limits. Numbers in that run belong to conditions with the target record.
        C_TargetIsLastHolder = 48,
        C_TargetInRangeHaveEnemy = 49,
        C_TargetInRangeHaveTeammate = 50,
        C_TargetNearestWithMeInMyTeam = 51,
        C_TargetHPPercent = 52,
        C_TargetHoldBall = 53,
        C_TargetOutOfMyRange = 54,
        C_TargetXDistance = 55,
        C_TargetSelfDoorAngle = 56,
        C_TargetEnemyDoorAngle = 57,
        C_TargetHoldBallTime = 58,
        // The numbers 59 to 63 lie between the two target runs and don't get the target record.
        C_DogIsAttack = 59,
        C_SelfIsDizzy = 60,
        C_SelfHighestZ = 61,
        C_SelfStealthTime = 62,
        C_SelfLowestZInMyTeam = 63,
        // Starts the second target run, which ends with C_TargetDirToMeAngleX.
        C_TargetZ = 64,
        C_TargetDisSelfEndLine = 65,
        C_TargetIsAI = 66,
        C_TargetDisMyDoor = 67,
        C_TargetIsWeak = 68,
        C_TargetAndBallDisWithMe = 69,
        C_TargetDisEnemyEndLine = 70,
        C_TargetIsControlBall = 71,
        C_TargetNearestWithMe = 72,
        C_TargetIsHoldFakeBall = 73,
        C_TargetLastShootTime = 74,
        C_TargetLastPassBallTime = 75,
        C_TargetBeBlind = 76,
        C_TargetBeReverse = 77,
        C_TargetIsSlip = 78,
        C_TargetDirAngleWithMe = 79,
        C_TargetDirToMeAngleZ = 80,
        C_TargetDirToMeAngleX = 81,
        C_LastHolderIsEnemy = 82,
        C_CombatTime = 83,
        C_CombatTime2 = 84,
        C_CombatSelfScore = 85,
        C_CombatEnemyScore = 86,
        C_CombatScoreSub = 87,
        C_DisWithBall = 88,
        C_GoalieMoveDir = 89,
        // This one and the next are outside both runs, so ConditionReader names them one by one.
        C_TargetIsStealth = 90,
        C_TargetDisEnemyDoor = 91,
        C_IsNearestSceneProp = 92,
        C_IsNearestScenePropInBothTeams = 93,
        Max,
    };
};
using BTConditionFlagID = BTConditionFlagIDs::Value;

// The settings of one node of a tree. Each derived record names its base class in `Base`, and lists the fields that it
// adds in `attributes`.
struct SBTNodeInit {
    // Records are held and destroyed through a pointer to this base. Without a virtual destructor,
    // members such as the `szFlag` strings would not be released properly.
    virtual ~SBTNodeInit() = default;

    uint16_t nID = 0;  // set by IBTCenter::AddNode
    // Has a meaning only together with the node's type. It is 0 for the root and for a node that
    // could not be read.
    uint16_t nFlagID = 0;
};

// `Base` must be declared anew in every derived record. Without it the name would be inherited:
// SBTNodeActionSkillInit would then see SBTNodeInit as its base, and duration and tomeet would be
// skipped.
struct SBTNodeActionInit : SBTNodeInit {
    using Base = SBTNodeInit;
    uint32_t nDuration = 0;  // milliseconds until the action is given again
    // Filled from the attribute tomeet.
    bool bReverseDir = false;
    static const Attributes<SBTNodeActionInit> attributes;
};

// For the actions 14, 15 and 51.
struct SBTNodeActionSkillInit : SBTNodeActionInit {
    using Base = SBTNodeActionInit;
    SkillType nSkillType{};
    static const Attributes<SBTNodeActionSkillInit> attributes;
};

// Used as it is for the actions 3, 100 and 101, and as the base of the other records that select a
// target. A field added here is read for all of those too.
struct SBTNodeActionWithTargetInit : SBTNodeActionInit {
    using Base = SBTNodeActionInit;
    bool bFindKeepBall = false;
    int32_t nIndex = 0;
    bool bFindEnemy = false;
    static const Attributes<SBTNodeActionWithTargetInit> attributes;
};

struct SBTNodeActionSkillToTargetInit : SBTNodeActionWithTargetInit {
    using Base = SBTNodeActionWithTargetInit;
    SkillType nSkillType{};
    static const Attributes<SBTNodeActionSkillToTargetInit> attributes;
};

// For the actions 7 and 10, which need one more number besides the target.
struct SBTNodeActionWithTargetCompareInit : SBTNodeActionWithTargetInit {
    using Base = SBTNodeActionWithTargetInit;
    int32_t nValue = 0;
    static const Attributes<SBTNodeActionWithTargetCompareInit> attributes;
};

struct SBTNodeActionSkillToTargetGuessInit : SBTNodeActionWithTargetCompareInit {
    using Base = SBTNodeActionWithTargetCompareInit;
    int32_t nRange = 0;
    // May stay at its zero value, because this record accepts an empty skill.
    SkillType nSkillType{};
    static const Attributes<SBTNodeActionSkillToTargetGuessInit> attributes;
};

// For action 18 alone; both numbers come on top of the target fields.
struct SBTNodeActionPassBallForwardByPercentInit : SBTNodeActionWithTargetInit {
    using Base = SBTNodeActionWithTargetInit;
    int32_t nPercent = 0;
    int32_t nRange = 0;
    static const Attributes<SBTNodeActionPassBallForwardByPercentInit> attributes;
};

struct SBTNodeActionPassBallToFreeTargetInit : SBTNodeActionWithTargetInit {
    using Base = SBTNodeActionWithTargetInit;
    // Filled from the attribute value, while `nPassRange` comes from range.
    int32_t nFreeRange = 0;
    int32_t nPassRange = 0;
    static const Attributes<SBTNodeActionPassBallToFreeTargetInit> attributes;
};

struct SBTNodeActionPassBallToFrontTargetInit : SBTNodeActionWithTargetInit {
    using Base = SBTNodeActionWithTargetInit;
    // Filled from the attribute value, like `nFreeRange` in the record above.
    int32_t nDis = 0;
    int32_t nPassRange = 0;
    static const Attributes<SBTNodeActionPassBallToFrontTargetInit> attributes;
};

struct SBTNodeActionMoveOffsetInit : SBTNodeActionWithTargetInit {
    using Base = SBTNodeActionWithTargetInit;
    int32_t nOffsetX = 0;
    int32_t nOffsetY = 0;
    static const Attributes<SBTNodeActionMoveOffsetInit> attributes;
};

struct SBTNodeMoveToTargetEscapeInit : SBTNodeActionWithTargetInit {
    using Base = SBTNodeActionWithTargetInit;
    bool bVertical = false;
    static const Attributes<SBTNodeMoveToTargetEscapeInit> attributes;
};

// Shared by attack and defence moves, the actions 12 and 13, so a change here touches both.
struct SBTNodeActionAttackMoveInit : SBTNodeActionWithTargetInit {
    using Base = SBTNodeActionWithTargetInit;
    int32_t nPercent = 0;
    static const Attributes<SBTNodeActionAttackMoveInit> attributes;
};

// Derives from the plain action, so `bFindEnemy` is its own field and not the one of
// SBTNodeActionWithTargetInit.
struct SBTNodeActionSkillToDoorInit : SBTNodeActionInit {
    using Base = SBTNodeActionInit;
    SkillType nSkillType{};
    bool bFindEnemy = false;
    static const Attributes<SBTNodeActionSkillToDoorInit> attributes;
};

struct SBTNodeActionSendFaceInit : SBTNodeActionInit {
    using Base = SBTNodeActionInit;
    int32_t nFaceID = 0;
    static const Attributes<SBTNodeActionSendFaceInit> attributes;
};

struct SBTNodeActionRandomMoveToDoorInit : SBTNodeActionInit {
    using Base = SBTNodeActionInit;
    bool bEnemy = false;
    // Reading doesn't compare this with `nMax`, so the code that uses the two can't take their
    // order for granted. The same holds for the shoot record below.
    int32_t nMin = 0;
    int32_t nMax = 0;
    static const Attributes<SBTNodeActionRandomMoveToDoorInit> attributes;
};

struct SBTNodeActionShootInit : SBTNodeActionInit {
    using Base = SBTNodeActionInit;
    int32_t nMin = 0;
    int32_t nMax = 0;
    static const Attributes<SBTNodeActionShootInit> attributes;
};

struct SBTNodeActionEscapeBulletInit : SBTNodeActionInit {
    using Base = SBTNodeActionInit;
    std::string szFlag;
    bool bFindEnemy = false;
    int32_t nRange = 0;
    bool bVertical = false;
    static const Attributes<SBTNodeActionEscapeBulletInit> attributes;
};

// The base of all condition records, and the whole record for conditions without further settings,
// such as C_CanMove.
struct SBTNodeConditionsInit : SBTNodeInit {
    using Base = SBTNodeInit;
    bool bToMeet = false;  // the condition is met when its check gives this result
    static const Attributes<SBTNodeConditionsInit> attributes;
};

// For the conditions 13, 32, 33, 46 and 47.
struct SBTNodeConditionsSkillInit : SBTNodeConditionsInit {
    using Base = SBTNodeConditionsInit;
    SkillType nSkillType{};
    static const Attributes<SBTNodeConditionsSkillInit> attributes;
};

// Takes its skill from the base record, so the skill number is checked in the same way before the
// interval is read.
struct SBTNodeConditionsSkillIntervalInit : SBTNodeConditionsSkillInit {
    using Base = SBTNodeConditionsSkillInit;
    uint32_t nInterval = 0;
    static const Attributes<SBTNodeConditionsSkillIntervalInit> attributes;
};

struct SBTNodeConditionsPercentInit : SBTNodeConditionsInit {
    using Base = SBTNodeConditionsInit;
    int32_t nPercent = 0;
    static const Attributes<SBTNodeConditionsPercentInit> attributes;
};

// For the conditions 3, 7, 92 and 93.
struct SBTNodeConditionsRangeInit : SBTNodeConditionsInit {
    using Base = SBTNodeConditionsInit;
    int32_t nRange = 0;
    static const Attributes<SBTNodeConditionsRangeInit> attributes;
};

struct SBTNodeConditionsProbabilityInit : SBTNodeConditionsInit {
    using Base = SBTNodeConditionsInit;
    int32_t nProbability = 0;
    static const Attributes<SBTNodeConditionsProbabilityInit> attributes;
};

// Holds the same three target fields as SBTNodeActionWithTargetInit, but the two are unrelated
// types, so a change to the selection of a target has to be made in both.
struct SBTNodeConditionsTargetCheckInit : SBTNodeConditionsInit {
    using Base = SBTNodeConditionsInit;
    bool bFindKeepBall = false;
    int32_t nIndex = 0;
    bool bFindEnemy = false;
    int32_t nValue = 0;
    static const Attributes<SBTNodeConditionsTargetCheckInit> attributes;
};

// For condition 37, which uses `nValue` of the base next to its own range.
struct SBTNodeConditionsEnemyCountInRangeInit : SBTNodeConditionsTargetCheckInit {
    using Base = SBTNodeConditionsTargetCheckInit;
    int32_t nRange = 0;
    static const Attributes<SBTNodeConditionsEnemyCountInRangeInit> attributes;
};

// One record for eleven conditions, among them distances, speeds, scores and times, so the unit of
// `nValue` depends on the flag.
struct SBTNodeConditionsCompareInit : SBTNodeConditionsInit {
    using Base = SBTNodeConditionsInit;
    int32_t nValue = 0;
    static const Attributes<SBTNodeConditionsCompareInit> attributes;
};

struct SBTNodeConditionsCombatTime2Init : SBTNodeConditionsInit {
    using Base = SBTNodeConditionsInit;
    // Filled from the attribute percent.
    int32_t nMod = 0;
    int32_t nValue = 0;
    static const Attributes<SBTNodeConditionsCombatTime2Init> attributes;
};

struct SBTNodeConditionsStealthTimeInit : SBTNodeConditionsInit {
    using Base = SBTNodeConditionsInit;
    int32_t nTime = 0;
    static const Attributes<SBTNodeConditionsStealthTimeInit> attributes;
};

struct SBTNodeConditionsBulletCheckInit : SBTNodeConditionsInit {
    using Base = SBTNodeConditionsInit;
    std::string szFlag;
    bool bFindEnemy = false;
    int32_t nRange = 0;
    // Filled from the attribute value. Both bullet conditions, 27 and 28, carry the range and the
    // angle.
    int32_t nAngle = 0;
    static const Attributes<SBTNodeConditionsBulletCheckInit> attributes;
};

// A whole tree as its text describes it. Nodes stand level by level, and those of one parent side by side.
struct SBTNodeText {
    // Never Base in a tree that ReadTree returns.
    BTNodeType nType = BTNodeType::Base;
    // Never null after ReadTree, not even for an unreadable node. As the sole owner it makes the
    // node movable but not copyable.
    std::unique_ptr<SBTNodeInit> init;
    // Index in the same list, lower than the node's own except for the root, where both are 0.
    size_t parent = 0;
};
using SBTTreeText = std::vector<SBTNodeText>;

// A node that can't be read is logged, and stands there as a leaf that always fails. Throws a CellError for a text that
// isn't a tree.
SBTTreeText ReadTree(const VoXMLReader& reader);

// A node in the store of trees; only the AI knows what is in it.
class IBTNode {
public:
    // Nodes are handed out as shared_ptr<IBTNode>, so a store can derive its own node type and
    // still have it destroyed through this base.
    virtual ~IBTNode() = default;
};

// The store of behaviour trees. It holds one tree for each AI id, which all heroes with that id share. The AI
// implements this interface.
class IBTCenter {
public:
    // Called when the AI table loads, before any tree is added.
    virtual void Create() = 0;
    virtual bool HasBT(uint32_t nAIID) const = 0;
    // Begins a tree, replacing any other with this id. The returned root keeps the whole tree alive.
    virtual std::shared_ptr<IBTNode> CreateRootNode(uint32_t nAIID, BTNodeType nType) = 0;
    // Numbers the node and adds it to its parent. Null for an action that it can't use, which is left out with all
    // below it.
    virtual IBTNode* AddNode(IBTNode& parent, uint32_t nAIID, BTNodeType nType, SBTNodeInit& init) = 0;
    // Called after the last node of a tree has been added. Nobody may run the tree before.
    virtual void Finish(uint32_t /*nAIID*/) {}

protected:
    // Protected and not virtual: whoever holds an IBTCenter pointer can use the store but can't
    // delete it, so its lifetime stays with the implementing class.
    ~IBTCenter() = default;
};

}  // namespace VoScheme
