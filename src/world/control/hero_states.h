#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "base/game/object_types.h"
#include "base/game/skill_types.h"
#include "base/math/vector.h"
#include "world/types.h"

namespace VoWorld {

struct SObjComAIInit;

// Decides what an object does, tick by tick or at the player's input. This one does nothing.
class AIExecutor {
public:
    virtual ~AIExecutor() = default;

    virtual bool Create(Obj& owner, const SObjComAIInit& /*init*/) {
        mOwner = &owner;
        return true;
    }
    virtual void Update(ObjComAI& /*ai*/, uint32_t /*nDeltaTime*/) {}
    virtual void Reset() {}
    // The player's input. dir: the direction as x and z. data: the aim as x and z, its distance as y, for how long the
    // button was held as w.
    virtual void Move(ObjComAI& /*ai*/, bool /*bStop*/, const Vector3& /*dir*/) {}
    virtual void UseSkill(ObjComAI& /*ai*/, SkillType /*type*/, const Vector4& /*data*/, bool /*bStart*/) {}
    virtual void OnDelete() {}

    Obj* mOwner = nullptr;
};

// Never null: a kind without an executor of its own gets the one that does nothing.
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
    Max = 9,
};

// How a hero or follower behaves for the time being, and what it makes of input.
class AIState {
public:
    virtual ~AIState() = default;

    virtual AIStateID mID() const { return AIStateID::None; }
    virtual AIStateID Update(Obj&, ObjComAI&, uint32_t /*nDeltaTime*/) { return mID(); }  // the state from now on
    virtual void OnExit(Obj&, ObjComAI&) {}
    virtual void OnEnter(Obj&, ObjComAI&) {}
    virtual bool mCanMove() const { return false; }
    virtual bool mCanUseSkill() const { return false; }
    virtual void Move(Obj& obj, ObjComAI& ai, bool bStop, const Vector3& dir);
    virtual void UseSkill(Obj& obj, ObjComAI& ai, SkillType type, const Vector4& data, bool bStart);
};

// In play.
class AIStateIdle : public AIState {
public:
    AIStateID mID() const override { return AIStateID::Idle; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    bool mCanMove() const override { return true; }
    bool mCanUseSkill() const override { return true; }

    // Takes a ball in reach, and recovers out of combat.
    static void CheckPickUpBall(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime);
};

// Dead. His followers take the stick.
class AIStateDeath : public AIState {
public:
    AIStateID mID() const override { return AIStateID::Death; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    bool mCanMove() const override { return true; }
    void Move(Obj& obj, ObjComAI& ai, bool bStop, const Vector3& dir) override;
};

// Steers a ball from a distance.
class AIStateBallControl : public AIState {
public:
    AIStateID mID() const override { return AIStateID::BallControl; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    void OnEnter(Obj& obj, ObjComAI& ai) override;
    void Move(Obj& obj, ObjComAI& ai, bool bStop, const Vector3& dir) override;
};

// Steers his followers.
class AIStateDogControl : public AIStateIdle {
public:
    AIStateID mID() const override { return AIStateID::DogControl; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    void OnEnter(Obj& obj, ObjComAI& ai) override;
    void OnExit(Obj& obj, ObjComAI& ai) override;
    void Move(Obj& obj, ObjComAI& ai, bool bStop, const Vector3& dir) override;
    void UseSkill(Obj& obj, ObjComAI& ai, SkillType type, const Vector4& data, bool bStart) override;
};

// Runs the states of a hero or follower.
class AIExecutorState : public AIExecutor {
public:
    bool Create(Obj& owner, const SObjComAIInit& init) override;
    void Update(ObjComAI& ai, uint32_t nDeltaTime) override;
    void Reset() override { m_CurState = nullptr; }
    void Move(ObjComAI& ai, bool bStop, const Vector3& dir) override;
    void UseSkill(ObjComAI& ai, SkillType type, const Vector4& data, bool bStart) override;

protected:
    void Enter(ObjComAI& ai, AIStateID state);

    std::array<std::unique_ptr<AIState>, static_cast<size_t>(AIStateID::Max)> m_StateList;
    AIState* m_CurState = nullptr;  // none before the first tick
};

}  // namespace VoWorld
