#pragma once

#include <cstdint>
#include <memory>
#include <memory_resource>
#include <vector>

#include "base/math/state_digest.h"
#include "world/object/obj.h"

namespace VoWorld {

enum class AIActionID : int32_t {
    Base = 0,
    Idle = 1,
    Move = 2,
    Skill = 3,
    Death = 4,
    Weak = 5,
    BallMove = 6,
    BallKeep = 7,
    BallIdle = 8,
    BallControl = 9,
    BallFollowObj = 10,
    Max,
};

// One thing that an object does for a while: it walks, casts a skill or is dead; a ball flies or is carried.
class AIAction : public PartOfObj, public StateHolder {
public:
    virtual ~AIAction() = default;

    virtual void Enter() {}
    // AIActionManager::Reset calls this even if Enter never ran: take back what Enter does only if mHasCallEnter.
    virtual void Exit() {}
    // Called before another action is added. Returning false refuses it. This action may make room by setting
    // mNeedExit.
    virtual bool OnActionAdd(const AIAction& /*action*/) { return true; }
    virtual bool LS_Update(uint32_t /*nDeltaTime*/) { return true; }  // false ends the action
    void AddInheritedTo(StateDigest& state) const override { ADD_FIELDS(state, mID, mHasCallEnter, mNeedExit); }

    const AIActionID mID;
    bool mHasCallEnter = false;
    bool mNeedExit = false;  // leaves with the next tick

protected:
    explicit AIAction(AIActionID nID) : mID(nID) {}
};

template <AIActionID id>
class AIActionOf : public AIAction {
public:
    static constexpr AIActionID ID = id;

protected:
    AIActionOf() : AIAction(id) {}
};

// The actions that an object is running. To make the object do something, make an action, fill it in and add it:
//
//     auto death = manager.NewAction<AIActionDeath>();
//     death->SetKillerID(killer);
//     manager.AddAction(std::move(death));
//
// Each running action may refuse the new one, or end to make room for it (OnActionAdd). The next Update calls the new
// action's Enter, and only the Update after that calls its LS_Update.
class AIActionManager {
public:
    AIActionManager() = default;
    AIActionManager(const AIActionManager&) = delete;
    AIActionManager& operator=(const AIActionManager&) = delete;

    std::shared_ptr<AIAction> NewAction(AIActionID nID);  // null for a number without an action
    template <class Action>
    std::shared_ptr<Action> NewAction() {
        return std::static_pointer_cast<Action>(NewAction(Action::ID));
    }
    void AddAction(std::shared_ptr<AIAction> action);

    // Returns the first action of that kind, even one that is about to end, or null.
    AIAction* GetAction(AIActionID nID) const {
        for (const auto& action : m_ActionList)
            if (action->mID == nID) return action.get();
        return nullptr;
    }
    template <class Action>
    Action* GetAction() const {
        return static_cast<Action*>(GetAction(Action::ID));
    }
    bool HasAction(AIActionID nID) const { return GetAction(nID) != nullptr; }

    void ClearAction(AIActionID nID);   // ends the actions of that kind with the next Update
    void StopAction(AIAction& action);  // ends the action at once
    void Reset();                       // exits all actions at once, entered or not
    void Update(uint32_t nDeltaTime);
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, m_ActionList); }

    Obj* mOwner = nullptr;

private:
    // Actions come and go all the time, so their memory is pooled. The pool is declared first, to outlive them.
    std::pmr::unsynchronized_pool_resource m_memory;
    std::vector<std::shared_ptr<AIAction>> m_ActionList;  // in the order of adding
};

}  // namespace VoWorld
