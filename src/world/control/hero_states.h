#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "base/game/object_types.h"
#include "base/game/skill_types.h"
#include "base/math/state_digest.h"
#include "base/math/vector.h"
#include "world/skill/aim.h"
#include "world/types.h"

namespace VoWorld {

struct SObjComAIInit;

// Decides what an object does, tick by tick or on the player's input.
class AIExecutor : public StateHolder {
public:
    virtual ~AIExecutor() = default;

    virtual bool Create(Obj& owner, const SObjComAIInit& /*init*/) {
        mOwner = &owner;
        return true;
    }
    virtual void Update(ObjComAI& /*ai*/, uint32_t /*nDeltaTime*/) {}
    virtual void Reset() {}
    // The player's input. dir is about 1000 long, or (0, 0) when he stops.
    virtual void Move(ObjComAI& /*ai*/, bool /*bStop*/, KyVector2 /*dir*/) {}
    virtual void UseSkill(ObjComAI& /*ai*/, SkillType /*type*/, const SkillAim& /*aim*/, bool /*bStart*/) {}
    virtual void OnDelete() {}

    Obj* mOwner = nullptr;
};

// Logs an unknown type, and returns null for it.
std::unique_ptr<AIExecutor> NewExecutor(ObjAIType type);

enum class AIStateID : int32_t {
    None = 0,
    Idle = 1,
    Death = 2,
    BallControl = 3,
    DogControl = 4,
    DogDefault = 5,
    DogFree = 6,
    DogFreeControl = 7,
    DogDeath = 8,
    Max,
};

// One state of a hero or follower. It decides what the player's input does.
class AIState : public StateHolder {
public:
    virtual ~AIState() = default;

    virtual AIStateID mID() const { return AIStateID::None; }
    virtual AIStateID Update(Obj&, ObjComAI&, uint32_t /*nDeltaTime*/) { return mID(); }  // returns the next state
    virtual void OnExit(Obj&, ObjComAI&) {}
    virtual void OnEnter(Obj&, ObjComAI&) {}
    virtual bool mCanMove() const { return false; }
    virtual bool mCanUseSkill() const { return false; }
    virtual void Move(Obj& obj, ObjComAI& ai, bool bStop, KyVector2 dir);
    virtual void UseSkill(Obj& obj, ObjComAI& ai, SkillType type, const SkillAim& aim, bool bStart);
    void AddInheritedTo(StateDigest& state) const override { ADD_FIELDS(state, mID()); }
};

// The normal state of a living hero, whether he stands, walks or casts.
class AIStateIdle : public AIState {
public:
    AIStateID mID() const override { return AIStateID::Idle; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    bool mCanMove() const override { return true; }
    bool mCanUseSkill() const override { return true; }

    // Lets the hero take a ball in reach, and heals him while he is out of combat.
    static void CheckPickUpBall(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime);
    void AddTo(StateDigest&) const override {}
};

// The hero is dead. The stick steers his followers.
class AIStateDeath : public AIState {
public:
    AIStateID mID() const override { return AIStateID::Death; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    bool mCanMove() const override { return true; }
    void Move(Obj& obj, ObjComAI& ai, bool bStop, KyVector2 dir) override;
    void AddTo(StateDigest&) const override {}
};

// The stick steers a ball from a distance, and the hero stands still.
class AIStateBallControl : public AIState {
public:
    AIStateID mID() const override { return AIStateID::BallControl; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    void OnEnter(Obj& obj, ObjComAI& ai) override;
    void Move(Obj& obj, ObjComAI& ai, bool bStop, KyVector2 dir) override;
    void AddTo(StateDigest&) const override {}
};

// The stick and the shoot button go to the hero's followers. He can't use his attack or his ultimate.
class AIStateDogControl : public Extends<AIStateIdle> {
public:
    AIStateID mID() const override { return AIStateID::DogControl; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    void OnEnter(Obj& obj, ObjComAI& ai) override;
    void OnExit(Obj& obj, ObjComAI& ai) override;
    void Move(Obj& obj, ObjComAI& ai, bool bStop, KyVector2 dir) override;
    void UseSkill(Obj& obj, ObjComAI& ai, SkillType type, const SkillAim& aim, bool bStart) override;
    void AddTo(StateDigest&) const override {}
};

// Runs the states of a hero or follower.
class AIExecutorState : public AIExecutor {
public:
    bool Create(Obj& owner, const SObjComAIInit& init) override;
    void Update(ObjComAI& ai, uint32_t nDeltaTime) override;
    void Reset() override;
    void Move(ObjComAI& ai, bool bStop, KyVector2 dir) override;
    void UseSkill(ObjComAI& ai, SkillType type, const SkillAim& aim, bool bStart) override;
    void AddTo(StateDigest& state) const override;

protected:
    virtual AIStateID FirstState() const { return AIStateID::Idle; }
    void AddState(std::unique_ptr<AIState> state);
    void Enter(ObjComAI& ai, AIStateID state);

    std::array<std::unique_ptr<AIState>, static_cast<size_t>(AIStateID::Max)> m_StateList;
    AIState* m_CurState = nullptr;  // null until the first tick after creation or Reset
};

}  // namespace VoWorld
