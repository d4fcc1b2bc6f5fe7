/*
 * Turns the XML text of a behaviour tree into a flat list of nodes, each with a settings record of
 * the type that its flag calls for. ReadTree walks the elements level by level and hands each one
 * below the root to ReadNode, which reads the type and the flag, picks a reader through
 * ActionReader or ConditionReader, and lets it fill the record. The attribute tables further down
 * tell those readers which attribute goes into which field. An error in one node costs that node
 * and what is below it, while a missing root, a bad root type or an oversized tree rejects the
 * whole text.
 */
#include "scheme/play/behaviour_tree.h"

#include <limits>

#include "base/log.h"
#include "base/text/enum_name.h"

namespace VoScheme {
namespace {

// The root counts as level 1, so a node on level 64 is still accepted and a child below it is
// refused.
constexpr size_t depthLimit = 64;  // trees are run recursively, so depth costs stack
// 65535 nodes with the root included, because a node's number, `nID`, has 16 bits.
constexpr size_t nodeLimit = std::numeric_limits<uint16_t>::max();

// The range is checked before the cast, so the field gets no value outside the enum: Max - 1 is
// the last number accepted, and Max itself is refused.
void ReadSkillType(const Cell& cell, SkillType& field) {
    const auto number = ExpectNumber<uint16_t>(cell.text);
    if (number >= SkillType::Max) cell.Refuse(Format("a skill from 0 to {0}", SkillType::Max - 1));
    field = static_cast<SkillType>(number);
}

// An empty text leaves the field at its default, the zero value of SkillType. Text that is present
// is checked as strictly as elsewhere.
void ReadOptionalSkillType(const Cell& cell, SkillType& field) {
    if (!cell.text.empty()) ReadSkillType(cell, field);
}

// Reads the attributes of the record's base classes first, then its own.
template <class Init>
void ReadInto(const VoXMLReader& reader, pugi::xml_node element, Init& init) {
    // The recursion climbs through `Base` and ends at SBTNodeInit, which has no attribute table.
    // For SBTNodeActionSkillToTargetInit it reads duration and tomeet first, then index, enemy and
    // keepball, and skillType last.
    if constexpr (!std::is_same_v<Init, SBTNodeInit>) {
        ReadInto<typename Init::Base>(reader, element, init);
        ReadAttributes(reader, element, init);
    }
}

// Each instance makes one concrete record but has the same signature, so that the functions below
// can return any of them as a ReadInit pointer.
template <class Init>
std::unique_ptr<SBTNodeInit> Read(const VoXMLReader& reader, pugi::xml_node element) {
    auto init = std::make_unique<Init>();
    ReadInto(reader, element, *init);
    return init;
}

using ReadInit = std::unique_ptr<SBTNodeInit> (*)(const VoXMLReader&, pugi::xml_node);

// Maps an action flag to the reader of its record. An action that isn't listed, or a number that
// is no action at all, gets the plain record with only duration and tomeet. A new action with
// settings of its own therefore needs a case here, or its other attributes never reach a field.
ReadInit ActionReader(uint16_t flag) {
    using ID = BTActionFlagID;
    switch (flag) {
        case ID::A_StopSkill:
        case ID::A_Skill:
        case ID::A_MoveToCreatorTarget:
            return Read<SBTNodeActionSkillInit>;
        case ID::A_PassToTargetWithRebound:
        case ID::A_MoveToTarget:
        case ID::A_PassBallToTarget:
            return Read<SBTNodeActionWithTargetInit>;
        case ID::A_EscapeBullet:
            return Read<SBTNodeActionEscapeBulletInit>;
        case ID::A_MoveToTargetDefense:
        case ID::A_PassBallForwardOfTarget:
            return Read<SBTNodeActionWithTargetCompareInit>;
        case ID::A_MoveToTargetOffset:
            return Read<SBTNodeActionMoveOffsetInit>;
        case ID::A_MoveToTargetEscape:
            return Read<SBTNodeMoveToTargetEscapeInit>;
        case ID::A_AttackMove:
        case ID::A_DefenseMove:
            return Read<SBTNodeActionAttackMoveInit>;
        case ID::A_SkillToTargetGuess:
            return Read<SBTNodeActionSkillToTargetGuessInit>;
        case ID::A_SkillToDoor:
            return Read<SBTNodeActionSkillToDoorInit>;
        case ID::A_PassBallForwardByPercent:
            return Read<SBTNodeActionPassBallForwardByPercentInit>;
        case ID::A_PassBallToFreeTarget:
            return Read<SBTNodeActionPassBallToFreeTargetInit>;
        case ID::A_PassBallToFrontTarget:
            return Read<SBTNodeActionPassBallToFrontTargetInit>;
        case ID::A_ShootDoor:
            return Read<SBTNodeActionShootInit>;
        case ID::A_SkillToTarget:
            return Read<SBTNodeActionSkillToTargetInit>;
        case ID::A_SendFace:
            return Read<SBTNodeActionSendFaceInit>;
        case ID::A_RandomMoveToDoor:
            return Read<SBTNodeActionRandomMoveToDoorInit>;
        default:
            return Read<SBTNodeActionInit>;
    }
}

// Works like ActionReader, but its default also sorts by number, since the conditions about a
// target lie mostly in two unbroken runs.
ReadInit ConditionReader(uint16_t flag) {
    using ID = BTConditionFlagID;
    switch (flag) {
        case ID::C_SkillPreCheck:
        case ID::C_EnemyInMySkillRange:
        case ID::C_FriendInMySkillRange:
        case ID::C_TargetInRangeCreator:
        case ID::C_TargetInSkillRange:
            return Read<SBTNodeConditionsSkillInit>;
        case ID::C_HPPercent:
            return Read<SBTNodeConditionsPercentInit>;
        case ID::C_EnemyInRange:
        case ID::C_BallInRange:
        case ID::C_IsNearestSceneProp:
        case ID::C_IsNearestScenePropInBothTeams:
            return Read<SBTNodeConditionsRangeInit>;
        case ID::C_CompareSurviveInMyTeam:
        case ID::C_CompareBallMoveSpeed:
        case ID::C_CompareEnemyGoalieZ:
        case ID::C_CompareBallDisEnemyEndLine:
        case ID::C_CompareFakeBallDisWithMe:
        case ID::C_CompareBallDirAngleToEnemyEndLine:
        case ID::C_CombatTime:
        case ID::C_CombatSelfScore:
        case ID::C_CombatEnemyScore:
        case ID::C_CombatScoreSub:
        case ID::C_DisWithBall:
            return Read<SBTNodeConditionsCompareInit>;
        case ID::C_Probability:
            return Read<SBTNodeConditionsProbabilityInit>;
        case ID::C_EnemyCountInRange:
            return Read<SBTNodeConditionsEnemyCountInRangeInit>;
        case ID::C_SkillInterval:
            return Read<SBTNodeConditionsSkillIntervalInit>;
        case ID::C_SelfStealthTime:
            return Read<SBTNodeConditionsStealthTimeInit>;
        case ID::C_CombatTime2:
            return Read<SBTNodeConditionsCombatTime2Init>;
        case ID::C_BulletDisWithMe:
        case ID::C_BulletDirWithMe:
            return Read<SBTNodeConditionsBulletCheckInit>;
        default:
            // The runs are 48 to 58 and 64 to 81, with 90 and 91 added singly. So 57 gets the
            // target record, while 59 and 82 get the plain one. A new condition numbered inside a
            // run gets the target record without any change here. Flags with a case above, such as
            // 46 and 62, don't come this far.
            const bool isAboutTarget = (flag >= ID::C_TargetIsLastHolder && flag <= ID::C_TargetHoldBallTime) ||
                                       (flag >= ID::C_TargetZ && flag <= ID::C_TargetDirToMeAngleX) ||
                                       flag == ID::C_TargetIsStealth || flag == ID::C_TargetDisEnemyDoor;
            return isAboutTarget ? Read<SBTNodeConditionsTargetCheckInit> : Read<SBTNodeConditionsInit>;
    }
}

// Accepts 1 to 5 and refuses 0 and anything from Max up. The range in the message is written by
// hand, so a new node type has to change it too.
BTNodeType ReadType(const VoXMLReader& reader, pugi::xml_node element) {
    const uint8_t type = reader.GetByte(element, "type");
    if (type <= static_cast<uint8_t>(BTNodeType::Base) || type >= static_cast<uint8_t>(BTNodeType::Max))
        reader.Refuse(element, "type", "a node type from 1 to 5", Format("{0}", type));
    return static_cast<BTNodeType>(type);
}

// Logs a flag that is in no list. Its leaf always fails.
template <class Flag, Flag last>
void ExpectKnown(const VoXMLReader& reader, pugi::xml_node element, uint16_t flag, std::string_view expected) {
    const std::string number = std::to_string(flag);
    // EnumName gives back the bare number for a value without a name, so a difference means that
    // the flag is known. Action 6 has a name and returns here; action 5 is a gap in the enum,
    // comes out as "5" and is logged.
    if (EnumName<1, last - 1>(static_cast<Flag>(flag)) != number) return;
    // The error is built for its message and its place in the text, and isn't thrown. The node
    // keeps its unknown flag and reading goes on.
    CellError error(expected, number);
    reader.Place(error, element, "flag");
    TRACE::LogError("{0}", error.what());
}

void ReadNode(const VoXMLReader& reader, pugi::xml_node element, SBTNodeText& node) {
    // The type is stored before anything else can fail, because ReadTree looks at it when it
    // replaces a node that could not be read.
    node.nType = ReadType(reader, element);
    const uint16_t flag = reader.GetUShort(element, "flag");
    // The three sequence types keep this reader, which takes no attributes from the element.
    ReadInit read = Read<SBTNodeInit>;
    if (node.nType == BTNodeType::Action) {
        ExpectKnown<BTActionFlagID, BTActionFlagID::Max>(reader, element, flag, "the number of an action");
        read = ActionReader(flag);
    } else if (node.nType == BTNodeType::Conditions) {
        ExpectKnown<BTConditionFlagID, BTConditionFlagID::Max>(reader, element, flag, "the number of a condition");
        read = ConditionReader(flag);
    }
    node.init = read(reader, element);
    // The flag is in no attribute table, so it has to be copied into the record after the reader
    // has created it.
    node.init->nFlagID = flag;
}

}  // namespace

// The attribute tomeet has two meanings: here it sets the reverse direction of an action, and for
// a condition it sets `bToMeet`.
const Attributes<SBTNodeActionInit> SBTNodeActionInit::attributes = {
    {"", "duration", &SBTNodeActionInit::nDuration},
    {"", "tomeet", &SBTNodeActionInit::bReverseDir},
};
const Attributes<SBTNodeActionSkillInit> SBTNodeActionSkillInit::attributes = {
    {"", "skillType", &SBTNodeActionSkillInit::nSkillType, ReadSkillType},
};
const Attributes<SBTNodeActionWithTargetInit> SBTNodeActionWithTargetInit::attributes = {
    {"", "index", &SBTNodeActionWithTargetInit::nIndex},
    {"", "enemy", &SBTNodeActionWithTargetInit::bFindEnemy},
    {"", "keepball", &SBTNodeActionWithTargetInit::bFindKeepBall},
};
const Attributes<SBTNodeActionSkillToTargetInit> SBTNodeActionSkillToTargetInit::attributes = {
    {"", "skillType", &SBTNodeActionSkillToTargetInit::nSkillType, ReadSkillType},
};
const Attributes<SBTNodeActionWithTargetCompareInit> SBTNodeActionWithTargetCompareInit::attributes = {
    {"", "value", &SBTNodeActionWithTargetCompareInit::nValue},
};
// The one table whose skill may be left empty; the other skillType entries refuse a text that is
// no skill number.
const Attributes<SBTNodeActionSkillToTargetGuessInit> SBTNodeActionSkillToTargetGuessInit::attributes = {
    {"", "range", &SBTNodeActionSkillToTargetGuessInit::nRange},
    {"", "skillType", &SBTNodeActionSkillToTargetGuessInit::nSkillType, ReadOptionalSkillType},
};
const Attributes<SBTNodeActionPassBallForwardByPercentInit> SBTNodeActionPassBallForwardByPercentInit::attributes = {
    {"", "percent", &SBTNodeActionPassBallForwardByPercentInit::nPercent},
    {"", "range", &SBTNodeActionPassBallForwardByPercentInit::nRange},
};
// The attribute names are general and the fields are specific: here value is the free range and
// range the pass range. In the next table value is a distance instead.
const Attributes<SBTNodeActionPassBallToFreeTargetInit> SBTNodeActionPassBallToFreeTargetInit::attributes = {
    {"", "value", &SBTNodeActionPassBallToFreeTargetInit::nFreeRange},
    {"", "range", &SBTNodeActionPassBallToFreeTargetInit::nPassRange},
};
const Attributes<SBTNodeActionPassBallToFrontTargetInit> SBTNodeActionPassBallToFrontTargetInit::attributes = {
    {"", "value", &SBTNodeActionPassBallToFrontTargetInit::nDis},
    {"", "range", &SBTNodeActionPassBallToFrontTargetInit::nPassRange},
};
const Attributes<SBTNodeActionMoveOffsetInit> SBTNodeActionMoveOffsetInit::attributes = {
    {"", "offsetX", &SBTNodeActionMoveOffsetInit::nOffsetX},
    {"", "offsetY", &SBTNodeActionMoveOffsetInit::nOffsetY},
};
const Attributes<SBTNodeMoveToTargetEscapeInit> SBTNodeMoveToTargetEscapeInit::attributes = {
    {"", "vertical", &SBTNodeMoveToTargetEscapeInit::bVertical},
};
const Attributes<SBTNodeActionAttackMoveInit> SBTNodeActionAttackMoveInit::attributes = {
    {"", "percent", &SBTNodeActionAttackMoveInit::nPercent},
};
const Attributes<SBTNodeActionSkillToDoorInit> SBTNodeActionSkillToDoorInit::attributes = {
    {"", "enemy", &SBTNodeActionSkillToDoorInit::bFindEnemy},
    {"", "skillType", &SBTNodeActionSkillToDoorInit::nSkillType, ReadSkillType},
};
const Attributes<SBTNodeActionSendFaceInit> SBTNodeActionSendFaceInit::attributes = {
    {"", "face", &SBTNodeActionSendFaceInit::nFaceID},
};
const Attributes<SBTNodeActionRandomMoveToDoorInit> SBTNodeActionRandomMoveToDoorInit::attributes = {
    {"", "enemy", &SBTNodeActionRandomMoveToDoorInit::bEnemy},
    {"", "min", &SBTNodeActionRandomMoveToDoorInit::nMin},
    {"", "max", &SBTNodeActionRandomMoveToDoorInit::nMax},
};
const Attributes<SBTNodeActionShootInit> SBTNodeActionShootInit::attributes = {
    {"", "min", &SBTNodeActionShootInit::nMin},
    {"", "max", &SBTNodeActionShootInit::nMax},
};
// This record doesn't derive from the one with a target, so it has to list enemy itself, and it
// takes no index or keepball.
const Attributes<SBTNodeActionEscapeBulletInit> SBTNodeActionEscapeBulletInit::attributes = {
    {"", "bulletFlag", &SBTNodeActionEscapeBulletInit::szFlag},
    {"", "vertical", &SBTNodeActionEscapeBulletInit::bVertical},
    {"", "enemy", &SBTNodeActionEscapeBulletInit::bFindEnemy},
    {"", "range", &SBTNodeActionEscapeBulletInit::nRange},
};

const Attributes<SBTNodeConditionsInit> SBTNodeConditionsInit::attributes = {
    {"", "tomeet", &SBTNodeConditionsInit::bToMeet},
};
const Attributes<SBTNodeConditionsSkillInit> SBTNodeConditionsSkillInit::attributes = {
    {"", "skillType", &SBTNodeConditionsSkillInit::nSkillType, ReadSkillType},
};
const Attributes<SBTNodeConditionsSkillIntervalInit> SBTNodeConditionsSkillIntervalInit::attributes = {
    {"", "interval", &SBTNodeConditionsSkillIntervalInit::nInterval},
};
const Attributes<SBTNodeConditionsPercentInit> SBTNodeConditionsPercentInit::attributes = {
    {"", "percent", &SBTNodeConditionsPercentInit::nPercent},
};
const Attributes<SBTNodeConditionsRangeInit> SBTNodeConditionsRangeInit::attributes = {
    {"", "range", &SBTNodeConditionsRangeInit::nRange},
};
const Attributes<SBTNodeConditionsProbabilityInit> SBTNodeConditionsProbabilityInit::attributes = {
    {"", "probability", &SBTNodeConditionsProbabilityInit::nProbability},
};
const Attributes<SBTNodeConditionsTargetCheckInit> SBTNodeConditionsTargetCheckInit::attributes = {
    {"", "index", &SBTNodeConditionsTargetCheckInit::nIndex},
    {"", "enemy", &SBTNodeConditionsTargetCheckInit::bFindEnemy},
    {"", "keepball", &SBTNodeConditionsTargetCheckInit::bFindKeepBall},
    {"", "value", &SBTNodeConditionsTargetCheckInit::nValue},
};
// The attribute value comes from the target record, so only range is added here.
const Attributes<SBTNodeConditionsEnemyCountInRangeInit> SBTNodeConditionsEnemyCountInRangeInit::attributes = {
    {"", "range", &SBTNodeConditionsEnemyCountInRangeInit::nRange},
};
const Attributes<SBTNodeConditionsCompareInit> SBTNodeConditionsCompareInit::attributes = {
    {"", "value", &SBTNodeConditionsCompareInit::nValue},
};
// The attribute percent fills `nMod` here, not a percentage field as in the other records that
// read it.
const Attributes<SBTNodeConditionsCombatTime2Init> SBTNodeConditionsCombatTime2Init::attributes = {
    {"", "percent", &SBTNodeConditionsCombatTime2Init::nMod},
    {"", "value", &SBTNodeConditionsCombatTime2Init::nValue},
};
const Attributes<SBTNodeConditionsStealthTimeInit> SBTNodeConditionsStealthTimeInit::attributes = {
    {"", "time", &SBTNodeConditionsStealthTimeInit::nTime},
};
// The attribute value is the angle in this record, and range is kept apart from it.
const Attributes<SBTNodeConditionsBulletCheckInit> SBTNodeConditionsBulletCheckInit::attributes = {
    {"", "bulletFlag", &SBTNodeConditionsBulletCheckInit::szFlag},
    {"", "enemy", &SBTNodeConditionsBulletCheckInit::bFindEnemy},
    {"", "range", &SBTNodeConditionsBulletCheckInit::nRange},
    {"", "value", &SBTNodeConditionsBulletCheckInit::nAngle},
};

// Walks the elements breadth first. With children A and B below the root and C below A, the result
// is root 0, A 1, B 2 and C 3, where C has parent 1. A parent thus always stands before its
// children, so the nodes can be added to a store in this order.
SBTTreeText ReadTree(const VoXMLReader& reader) {
    struct Found {
        pugi::xml_node element;
        size_t depth;
    };
    // The tree is the first child of the document's root element; siblings after it are not read.
    const pugi::xml_node root = reader.mRootNode.first_child();
    if (!root) throw CellError("a tree in the element \"root\"", "");
    SBTTreeText tree;
    // The root gets a plain record with flag 0, and its own flag isn't read. Its parent index 0
    // points at itself, so code that links nodes to parents must start at index 1. ReadType isn't
    // guarded here, so a bad root type ends the whole reading.
    tree.push_back({ReadType(reader, root), std::make_unique<SBTNodeInit>(), 0});
    // Serves as the queue of the walk, but nothing is taken out: entry i is the element of node i
    // in `tree`, so the loop index is also the parent index.
    std::vector<Found> found = {{root, 1}};
    for (size_t parent = 0; parent < found.size(); ++parent) {
        // A copy, because the push_back below can move the vector's storage and would leave a
        // reference dangling.
        const Found from = found[parent];
        for (pugi::xml_node element : from.element.children()) {
            // Stands outside the try, so that a tree over a limit is refused as a whole and not
            // cut off at the limit.
            if (from.depth == depthLimit || found.size() == nodeLimit)
                reader.Refuse(element, nullptr, Format("at most {0} levels and {1} nodes", depthLimit, nodeLimit),
                              "more");
            // Starts as an action, so that a node whose type can't be read is already a leaf type.
            SBTNodeText node{.nType = BTNodeType::Action, .parent = parent};
            try {
                ReadNode(reader, element, node);
            } catch (const CellError& error) {
                TRACE::LogError("{0}", error.what());
                // A sequence that failed after its type was read turns into an action as well,
                // since it must stand as a leaf. A condition stays a condition.
                if (node.nType != BTNodeType::Conditions) node.nType = BTNodeType::Action;
                // Replaces whatever was read so far, so that no half-filled record is left in the
                // tree.
                node.init = std::make_unique<SBTNodeInit>();  // no leaf has its flag, 0
                // An empty handle has no children, so the walk skips all that stood below the
                // failed node. The loop goes on undisturbed, as `element` is a copy.
                element = {};
            }
            // A failed node is added to both lists too. If one list missed it, the indexes would
            // drift apart and later nodes would get the wrong parent.
            tree.push_back(std::move(node));
            found.push_back({element, from.depth + 1});
        }
    }
    return tree;
}

}  // namespace VoScheme
