/*
 * Runs a hero as a state machine: ticks and the player's input both go to the current state.
 * AIExecutorState owns the states in a list indexed by state ID, and m_CurState points into it. A
 * state's Update returns the ID of the next state; if it differs, OnExit runs on the old state and
 * OnEnter on the new one within the same tick. Input doesn't switch states itself: it starts,
 * steers or stops actions in the object's action manager, or is passed on to a ball or to the
 * followers. NewExecutor picks the executor for an object by its type.
 */
#include "world/control/hero_states.h"

#include "base/events/view_commands.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "base/text/enum_name.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "world/ai/executor.h"
#include "world/ball/ball_actions.h"
#include "world/buff/buff_holder.h"
#include "world/control/ai_component.h"
#include "world/control/dog_states.h"
#include "world/control/hero_actions.h"
#include "world/control/skill_action.h"
#include "world/hero/followers.h"
#include "world/kind_list.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// The base class already ignores ticks and input, so an object with this executor does nothing of
// its own accord and adds nothing to the digest.
class AIExecutorIdle final : public AIExecutor {
    void AddTo(StateDigest&) const override {}
};

struct ExecutorKind {
    ObjAIType type;
    std::unique_ptr<AIExecutor> (*create)();
};

// Gives each row of the table below a plain function pointer of one signature, whatever executor
// it makes.
template <class Executor>
std::unique_ptr<AIExecutor> New() {
    return std::make_unique<Executor>();
}

// Every kind of executor, by number.
constexpr ExecutorKind executorKinds[] = {
    {ObjAIType::None, New<AIExecutorIdle>},
    {ObjAIType::State, New<AIExecutorState>},
    {ObjAIType::BT, New<AIExecutorBT>},
    {ObjAIType::State_Dog, New<AIExecutorState_Dog>},
};

void ResetStick(const Obj& obj) {
    if (obj.mIsLocalClient) VoHelper::FreshUI({"ResetMoveData"});
}

// Each follower's own AI component receives the same stick input, so what a follower does with it
// is settled there. With no living follower the input is lost.
void SteerFollowers(const Obj& hero, bool bStop, KyVector2 dir) {
    for (const Obj* follower : LivingFollowers(hero))
        follower->mComAI->Move(bStop, dir);
}

}  // namespace

std::unique_ptr<AIExecutor> NewExecutor(ObjAIType type) {
    const ExecutorKind* kind = FindKind<executorKinds>(type);
    if (kind) return kind->create();
    TRACE::LogError("NewExecutor there is no executor of type {0}", type);
    return nullptr;
}

// The states of a hero

bool AIExecutorState::Create(Obj& owner, const SObjComAIInit& init) {
    AddState(std::make_unique<AIStateIdle>());
    AddState(std::make_unique<AIStateDeath>());
    AddState(std::make_unique<AIStateBallControl>());
    AddState(std::make_unique<AIStateDogControl>());
    return AIExecutor::Create(owner, init);
}

// The slot comes from the state's own ID, so the order of the AddState calls is free, and a second
// state with the same ID would replace the first. The ID is read before the move, which leaves the
// parameter null.
void AIExecutorState::AddState(std::unique_ptr<AIState> state) {
    const auto index = static_cast<size_t>(state->mID());
    m_StateList[index] = std::move(state);
}

// A state may only return the ID of a state that was added: an empty slot would make m_CurState
// null, and Enter dereferences it at once. A new state gets its first Update on the next tick. For
// example, when an idle hero dies, AIStateIdle::Update and AIStateDeath::OnEnter run in this tick
// and AIStateDeath::Update in the next.
void AIExecutorState::Update(ObjComAI& ai, uint32_t nDeltaTime) {
    if (!m_CurState) Enter(ai, FirstState());
    const AIStateID next = m_CurState->Update(*mOwner, ai, nDeltaTime);
    if (next == m_CurState->mID()) return;
    m_CurState->OnExit(*mOwner, ai);
    Enter(ai, next);
}

void AIExecutorState::Reset() {
    // The flags are cleared anyway, but only OnExit tells the scripts to light the buttons that OnEnter has greyed.
    if (m_CurState && m_CurState->mID() == AIStateID::DogControl) m_CurState->OnExit(*mOwner, *mOwner->mComAI);
    // The next Update enters FirstState again; until then Move and UseSkill drop the input.
    m_CurState = nullptr;
}

void AIExecutorState::Enter(ObjComAI& ai, AIStateID state) {
    m_CurState = m_StateList[static_cast<size_t>(state)].get();
    m_CurState->OnEnter(*mOwner, ai);
}

void AIExecutorState::Move(ObjComAI& ai, bool bStop, KyVector2 dir) {
    if (m_CurState) m_CurState->Move(*mOwner, ai, bStop, dir);
}

void AIExecutorState::UseSkill(ObjComAI& ai, SkillType type, const SkillAim& aim, bool bStart) {
    if (m_CurState) m_CurState->UseSkill(*mOwner, ai, type, aim, bStart);
}

// Input in general

void AIState::Move(Obj& obj, ObjComAI& ai, bool bStop, KyVector2 dir) {
    if (!mCanMove()) return;
    // A stop is let through even while MoveForbidden is set, so that a running move can still end.
    // The flag only keeps a new walk from starting.
    if (bStop) {
        if (auto* running = ai.mActionManager.GetAction<AIActionMove>()) running->SetMoveData(true, dir);
        return;
    }
    if (!obj.mComProp->HasFlag(ObjFlagID::MoveForbidden)) AIActionMove::Walk(ai.mActionManager, dir);
}

// A press has to pass the state, the scheme of the button, the skill flag, a running cast, the
// cooldown, the ball and the energy, in this order, before a new action is built. A release needs
// only the first two and a running cast.
void AIState::UseSkill(Obj& obj, ObjComAI& ai, SkillType type, const SkillAim& aim, bool bStart) {
    if (!mCanUseSkill()) return;
    ObjComSkill& skills = *obj.mComSkill;
    const SScpSkill* scp = skills.mScps[type];
    if (!scp) {
        TRACE::Log("AIState::UseSkill Scp is null, Skill Type={0}", EnumName(type));
        return;
    }
    // Stored ahead of the checks below, so presses and releases that start nothing still update
    // it.
    skills.mInputAim = aim;
    AIActionManager& actions = ai.mActionManager;
    auto* running = actions.GetAction<AIActionSkill>();
    if (!bStart) {
        if (running) running->SetData(false, type, aim, true);
        return;
    }
    const ObjComProp& prop = *obj.mComProp;
    if (prop.CheckeSkillFlag(type)) return;
    if (running) {
        // With Attack running, a press of Ultimate is dropped, while another press of Attack aims
        // the cast anew if its cast type is Press and nEnemyRota is 0. With Shoot running, a
        // second Shoot is treated the same way, but Attack falls through to the cancelling below.
        if (type == SkillType::Shoot || running->mSkillType != SkillType::Shoot) {
            if (type == running->mSkillType && scp->nCastType == SkillCastType::Press && scp->nEnemyRota == 0)
                running->ChangeSkillDir(aim.dir);
            return;
        }
        // Any other skill cancels a shot that is still being cast, so the view is told that the hero keeps the ball.
        EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::BallKeep,
                                            static_cast<uint32_t>(prop.Get(ObjPropID::BallID)),
                                            ObjCommandBallKeep{.mHolerID = obj.mID, .bStart = true}, false);
        actions.StopAction(*running);
    }
    if (!skills.mCooldown.IsReady(scp->nID)) return;
    if (scp->bIsBallSkill && !prop.HasFlag(ObjFlagID::HaveBall)) return;
    if (scp->bIsEnergy && !prop.IsEnergyFull()) return;
    auto skill = actions.NewAction<AIActionSkill>();
    // SetData has already begun the cast and its cooldown when the action is added. If it fails,
    // the unique_ptr discards the action here.
    if (skill->SetData(true, type, aim, true)) actions.AddAction(std::move(skill));
}

// Idle

AIStateID AIStateIdle::Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) {
    const ObjComProp& prop = *obj.mComProp;
    // Death comes first, then ball control, so a hero with both control flags goes to BallControl.
    // The pickup check runs only on ticks in which he stays idle.
    if (prop.IsDead()) return AIStateID::Death;
    if (prop.HasFlag(ObjFlagID::BallControl)) return AIStateID::BallControl;
    if (prop.HasFlag(ObjFlagID::DogControl)) return AIStateID::DogControl;
    CheckPickUpBall(obj, ai, nDeltaTime);
    return mID();
}

void AIStateIdle::CheckPickUpBall(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) {
    obj.Objects().BallPickupCheck(obj, *obj.mComBase, *obj.mComProp, ai.m_bCanRob, ai.m_bCanIntercept, ai.m_bCanPickup);
    const SScpDungeon& rules = *obj.Match().mDungeonScheme;
    // The time out of combat is advanced on each call, even if the dungeon sets no buff for it.
    const bool isToHeal =
        obj.mComProp->OnOffWarTimeCheck(static_cast<int32_t>(nDeltaTime), static_cast<int32_t>(rules.nOffWarTime));
    if (!isToHeal || rules.nOffWarBuff == 0) return;
    obj.mComBuff->AddNew(rules.nOffWarBuff, 0);
}

// Death

AIStateID AIStateDeath::Update(Obj& obj, ObjComAI& /*ai*/, uint32_t /*nDeltaTime*/) {
    return obj.mComProp->HasFlag(ObjFlagID::Dead) ? mID() : AIStateID::Idle;
}

// Replaces the walking of AIState::Move, so a dead hero's stick never starts a move of his own.
// His skill buttons do nothing, since mCanUseSkill keeps the false of AIState.
void AIStateDeath::Move(Obj& obj, ObjComAI& /*ai*/, bool bStop, KyVector2 dir) {
    SteerFollowers(obj, bStop, dir);
}

// Ball control

void AIStateBallControl::OnEnter(Obj& obj, ObjComAI& ai) {
    // A walk begun in Idle would otherwise carry on, because this state's Move no longer reaches
    // the hero's own move action.
    ai.mActionManager.ClearAction(AIActionID::Move);
    ResetStick(obj);
}

AIStateID AIStateBallControl::Update(Obj& obj, ObjComAI& /*ai*/, uint32_t /*nDeltaTime*/) {
    ObjComProp& prop = *obj.mComProp;
    if (prop.IsDead()) return AIStateID::Death;
    if (prop.HasFlag(ObjFlagID::BallControl)) {
        // Steering a ball counts as combat: the time that CheckPickUpBall checks starts over on
        // each tick.
        prop.ResetOffWarTime();
        return mID();
    }
    // Reached when the flag is gone and the hero lives; a death leaves above without RaiseLoop.
    obj.mComSkill->RaiseLoop();
    return AIStateID::Idle;
}

void AIStateBallControl::Move(Obj& obj, ObjComAI& /*ai*/, bool bStop, KyVector2 dir) {
    // The ball is looked up by ID on each input, as it may no longer exist. A ball without a
    // running AIActionBallControl ignores the stick.
    const int32_t nBallID = obj.mComProp->Get(ObjPropID::BallControlID);
    const Obj* ball = obj.Objects().Get(static_cast<uint32_t>(nBallID));
    if (!ball) {
        TRACE::LogWarning("AIStateBallControl::Move Ball == null");
        return;
    }
    if (auto* control = ball->mComAI->mActionManager.GetAction<AIActionBallControl>()) control->SetMoveDir(bStop, dir);
}

// Dog control

void AIStateDogControl::OnEnter(Obj& obj, ObjComAI& ai) {
    ai.mActionManager.ClearAction(AIActionID::Move);
    ResetStick(obj);
    // These flags make AIState::UseSkill refuse a new cast, and AIActionSkill::LS_Update
    // interrupts one of either type that is already running. OnExit has to clear the same two.
    obj.mComProp->SetSkillFlag(SkillType::Attack, true);
    obj.mComProp->SetSkillFlag(SkillType::Ultimate, true);
}

void AIStateDogControl::OnExit(Obj& obj, ObjComAI& /*ai*/) {
    obj.mComProp->SetSkillFlag(SkillType::Attack, false);
    obj.mComProp->SetSkillFlag(SkillType::Ultimate, false);
}

AIStateID AIStateDogControl::Update(Obj& obj, ObjComAI& /*ai*/, uint32_t /*nDeltaTime*/) {
    if (obj.mComProp->IsDead()) return AIStateID::Death;
    return obj.mComProp->HasFlag(ObjFlagID::DogControl) ? mID() : AIStateID::Idle;
}

void AIStateDogControl::Move(Obj& obj, ObjComAI& /*ai*/, bool bStop, KyVector2 dir) {
    SteerFollowers(obj, bStop, dir);
}

// Both the press and the release of Shoot go to the followers, so the hero starts no shot himself.
// Other buttons take the common path, where the flags from OnEnter stop Attack and Ultimate.
void AIStateDogControl::UseSkill(Obj& obj, ObjComAI& ai, SkillType type, const SkillAim& aim, bool bStart) {
    if (type != SkillType::Shoot) {
        AIState::UseSkill(obj, ai, type, aim, bStart);
        return;
    }
    for (const Obj* follower : LivingFollowers(obj))
        follower->mComAI->UseSkill(type, aim, bStart);
    ResetStick(obj);
}

void AIExecutorState::AddTo(StateDigest& state) const {
    // The ID stands in for the pointer, whose address would say nothing about the state. None
    // marks the time before the first state is entered.
    state.Add("m_CurState", m_CurState ? m_CurState->mID() : AIStateID::None);
    ADD_FIELDS(state, m_StateList);
}

}  // namespace VoWorld
