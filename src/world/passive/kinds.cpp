/*
 * Links the type numbers of passive skills to the classes behind them. The templates turn a class
 * into an entry of plain function pointers, and three constant arrays hold these entries for
 * events, conditions and actions. RegisterPassiveSkillKinds walks the arrays and registers each
 * record type with its family, while NewPassiveSkillAction finds an action's entry by number and
 * builds the object. Only actions are built per hero; events and conditions are used as the
 * table's own records. A new kind needs an entry in its array.
 */
#include "world/passive/kinds.h"

#include "scheme/play/passive_types.h"
#include "world/kind_list.h"
#include "world/passive/actions/animation.h"
#include "world/passive/actions/buff_actions.h"
#include "world/passive/actions/dog_actions.h"
#include "world/passive/actions/property_actions.h"
#include "world/passive/actions/skill_actions.h"
#include "world/passive/actions/walk_tiers.h"
#include "world/passive/actions/water.h"
#include "world/passive/conditions.h"
#include "world/passive/events.h"

namespace VoWorld {

namespace {

// One entry of a list. Type is the enum of the family, so an event can't be put among the
// conditions by mistake.
template <class Type>
struct PassiveKind {
    Type type;
    void (*registerParam)(Type type);
    // Stays null for events and conditions. That does no harm, because only the list of actions is
    // searched for a kind to create.
    std::unique_ptr<PassiveSkillAction> (*create)(const PassiveSkillParam& param) = nullptr;  // for actions only
};

// The family is a function given as a template argument; calling it yields the registry that takes
// the record. Type comes last so that it can be deduced from the pointer field that this function
// is assigned to.
template <auto family, class Record, class Type>
void Register(Type type) {
    family().template Register<Record>(type);
}
template <class Class>
std::unique_ptr<PassiveSkillAction> Create(const PassiveSkillParam& param) {
    // The cast to a reference throws std::bad_cast if the record is of another type, so an action
    // never starts with foreign settings. The action keeps a reference to the record and doesn't
    // copy it, so the table must outlive the action.
    return std::make_unique<Class>(dynamic_cast<const typename Class::ParamRecord&>(param));
}

template <class Class>
constexpr PassiveKind<PassiveSkillEventType> Event(PassiveSkillEventType type) {
    // An event class is its own record: the object read from the table is the one that later
    // answers Key and Concerns.
    return {type, Register<PassiveSkillParam::Events, Class>};
}
template <class Class>
constexpr PassiveKind<PassiveSkillConditionType> Condition(PassiveSkillConditionType type) {
    // As with events, the class itself is registered, and its Check runs on the table's object.
    return {type, Register<PassiveSkillParam::Conditions, Class>};
}
template <class Class>
constexpr PassiveKind<PassiveSkillActionType> Action(PassiveSkillActionType type) {
    // Here two classes are involved. The table reads the ParamRecord, and Create makes the action
    // that uses it; for Water these are PassiveSkillParam_Water and PassiveSkillAction_Water.
    return {type, Register<PassiveSkillParam::Actions, typename Class::ParamRecord>, Create<Class>};
}

using enum PassiveSkillEventType;
using enum PassiveSkillConditionType;
using enum PassiveSkillActionType;

// Every kind of event, by number.
constexpr PassiveKind<PassiveSkillEventType> events[] = {
    Event<PassiveSkillEvent_PickUpSceneProp>(PickUpSceneProp),
    Event<PassiveSkillEvent_Killer>(Killer),
    Event<PassiveSkillEvent_Damager>(Damager),
    Event<PassiveSkillEvent_Cure>(Cure),
    Event<PassiveSkillEvent_BeCure>(BeCure),
    Event<PassiveSkillEvent_PickUpBall>(PickUpBall),
    Event<PassiveSkillEvent_UseSkill>(UseSkill),
    Event<PassiveSkillEvent_Death>(Death),
    Event<PassiveSkillEvent_DogStatusChange>(DogStatusChange),
};

// Every kind of condition, by number.
constexpr PassiveKind<PassiveSkillConditionType> conditions[] = {
    Condition<PassiveSkillCondition_MoveDirWithDoor>(MoveDirWithDoor),
    Condition<PassiveSkillCondition_DisWithSceneSide>(DisWithSceneSide),
    Condition<PassiveSkillCondition_MoveLength>(MoveLength),
    Condition<PassiveSkillCondition_NobodyInMyRange>(NobodyInMyRange),
    Condition<PassiveSkillCondition_KeepBall>(KeepBall),
    Condition<PassiveSkillCondition_IsMoving>(IsMoving),
    Condition<PassiveSkillCondition_DisWithSceneCenter>(DisWithSceneCenter),
    Condition<PassiveSkillCondition_HPPercent>(HPPercent),
    Condition<PassiveSkillCondition_IsWeak>(IsWeak),
    Condition<PassiveSkillCondition_IsStealth>(IsStealth),
    Condition<PassiveSkillCondition_MoveSpeedAddPercent>(MoveSpeedAddPercent),
    Condition<PassiveSkillCondition_IsAtHalfScene>(IsAtHalfScene),
    Condition<PassiveSkillCondition_HaveMineLightWall>(HaveMineLightWall),
    Condition<PassiveSkillCondition_HaveMusicBox>(HaveMusicBox),
};

// Every kind of action, by number.
constexpr PassiveKind<PassiveSkillActionType> actions[] = {
    Action<PassiveSkillAction_AddBuff>(AddBuff),
    Action<PassiveSkillAction_ChangeMoveSpeed>(ChangeMoveSpeed),
    Action<PassiveSkillAction_ChangeProp>(ChangeProp),
    Action<PassiveSkillAction_ChangePropPercent>(ChangePropPercent),
    Action<PassiveSkillAction_SkillCDSpeed>(SkillCDSpeed),
    Action<PassiveSkillAction_AddSlowArea>(AddSlowArea),
    Action<PassiveSkillAction_SetAnim>(SetAnim),
    Action<PassiveSkillAction_AddEmoji>(AddEmoji),
    Action<PassiveSkillAction_MoveSpeedWithLength>(MoveSpeedWithLength),
    Action<PassiveSkillAction_SkillCoolDown>(SkillCoolDown),
    Action<PassiveSkillAction_Water>(Water),
    Action<PassiveSkillAction_DoSkill>(DoSkill),
    Action<PassiveSkillAction_AddBuffToSameDirTarget>(AddBuffToSameDirTarget),
    Action<PassiveSkillAction_DogDmg>(DogDmg),
    Action<PassiveSkillAction_AddBuffToDogWhenDie>(AddBuffToDogWhenDie),
    Action<PassiveSkillAction_DogChangeStatus>(DogChangeStatus),
};

// The parameter is auto because the three arrays differ in both element type and length.
void RegisterAll(const auto& kinds) {
    for (const auto& kind : kinds)
        kind.registerParam(kind.type);
}

}  // namespace

std::unique_ptr<PassiveSkillAction> NewPassiveSkillAction(const PassiveSkillParam& param) {
    // The table holds the type as a bare number, so it may match no entry. The caller must handle
    // the null that follows, as PassiveSkill::Build does.
    const auto* kind = FindKind<actions>(static_cast<PassiveSkillActionType>(param.nType));
    return kind ? kind->create(param) : nullptr;
}

// Has to run before the table of passive skills is read, since reading depends on these
// registrations.
void RegisterPassiveSkillKinds() {
    RegisterAll(events);
    RegisterAll(conditions);
    RegisterAll(actions);
}

}  // namespace VoWorld
