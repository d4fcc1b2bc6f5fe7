/*
 * Makes, adds, runs and ends the actions of one object. NewAction builds one from the manager's
 * pool, AddAction lets the running ones object to it, and Update takes each through Enter,
 * LS_Update and Exit. The flags mHasCallEnter and mNeedExit carry an action's progress from one
 * tick to the next.
 */
#include "world/control/actions.h"

#include "world/ball/ball_actions.h"
#include "world/control/hero_actions.h"
#include "world/control/skill_action.h"
#include "world/hero/death.h"
#include "world/kind_list.h"

namespace VoWorld {

namespace {

struct ActionKind {
    AIActionID type;
    std::shared_ptr<AIAction> (*create)(std::pmr::memory_resource& memory);
};

// The object and its reference count share one block from the pool. No shared_ptr to an action may
// outlive its manager, and as the pool is unsynchronized, actions must not be made or released on
// several threads at once.
template <class Action>
std::shared_ptr<AIAction> Allocate(std::pmr::memory_resource& memory) {
    return std::allocate_shared<Action>(std::pmr::polymorphic_allocator<Action>(&memory));
}

// Every kind of action, by number.
constexpr ActionKind actionKinds[] = {
    {AIActionID::Idle, Allocate<AIActionIdle>},
    {AIActionID::Move, Allocate<AIActionMove>},
    {AIActionID::Skill, Allocate<AIActionSkill>},
    {AIActionID::Death, Allocate<AIActionDeath>},
    {AIActionID::Weak, Allocate<AIActionWeak>},
    {AIActionID::BallMove, Allocate<AIActionBallMove>},
    {AIActionID::BallKeep, Allocate<AIActionBallKeep>},
    {AIActionID::BallIdle, Allocate<AIActionBallIdle>},
    {AIActionID::BallControl, Allocate<AIActionBallControl>},
    {AIActionID::BallFollowObj, Allocate<AIActionBallFollowObj>},
};

}  // namespace

std::shared_ptr<AIAction> AIActionManager::NewAction(AIActionID nID) {
    const ActionKind* kind = FindKind<actionKinds>(nID);
    if (!kind) return nullptr;
    std::shared_ptr<AIAction> action = kind->create(m_memory);
    action->mOwner = mOwner;
    return action;
}

// Actions that are already leaving have no say. A refusal drops the new action, but those asked
// before it may have set mNeedExit and still leave. OnActionAdd must not add or remove actions,
// since that would break this loop.
void AIActionManager::AddAction(std::shared_ptr<AIAction> action) {
    for (const auto& running : m_ActionList)
        if (!running->mNeedExit && !running->OnActionAdd(*action)) return;
    m_ActionList.push_back(std::move(action));
}

void AIActionManager::ClearAction(AIActionID nID) {
    for (const auto& action : m_ActionList)
        if (action->mID == nID) action->mNeedExit = true;
}

void AIActionManager::StopAction(AIAction& action) {
    if (action.mHasCallEnter) action.Exit();
    // The list may hold the last reference, so the caller must not use the action afterwards.
    std::erase_if(m_ActionList, [&action](const auto& listed) { return listed.get() == &action; });
}

void AIActionManager::Reset() {
    // The loop goes by index, because Exit may add further actions.
    for (size_t index = 0; index < m_ActionList.size(); ++index)
        m_ActionList[index]->Exit();
    m_ActionList.clear();
}

void AIActionManager::Update(uint32_t nDeltaTime) {
    size_t count = m_ActionList.size();  // actions added during this loop wait for the next tick
    for (size_t index = 0; index < count;) {
        AIAction& action = *m_ActionList[index];
        // This test comes before mNeedExit, so an action that is cleared before its first tick
        // still gets Enter now and Exit in the next one.
        if (!action.mHasCallEnter) {
            action.Enter();
            action.mHasCallEnter = true;
            ++index;
        } else if (action.mNeedExit || !action.LS_Update(nDeltaTime)) {
            action.Exit();
            m_ActionList.erase(m_ActionList.begin() + static_cast<ptrdiff_t>(index));
            // With three actions, one added meanwhile sits at index 3. When one of the three
            // leaves, it slides to index 2 and count falls to 2, so the loop still doesn't reach
            // it.
            --count;
        } else {
            ++index;
        }
    }
}

}  // namespace VoWorld
