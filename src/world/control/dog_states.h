#pragma once

#include <cstdint>

#include "world/control/hero_states.h"
#include "world/object/holdings.h"

// The states of a dog. It trails its hero until it gets the flag DogControl, from a skill of his or from his death.
// Then his player steers it. When the flag goes it runs back, hands over the ball if it has one, and trails again.
//
// The states only tell ObjComFollow_Dog what the dog is doing. That component does the trailing and the running back.

namespace VoWorld {

// The dog trails its hero. It passes through walls and heroes, can't be hit, and takes no ball.
class AIStateDogDefault final : public Extends<AIStateIdle> {
public:
    AIStateID mID() const override { return AIStateID::DogDefault; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    void OnEnter(Obj& obj, ObjComAI& ai) override;
    void OnExit(Obj& obj, ObjComAI& ai) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_held); }

private:
    Holdings m_held;
};

// The dog runs back to its hero, and takes a ball on the way.
class AIStateDogFree final : public Extends<AIStateIdle> {
public:
    AIStateID mID() const override { return AIStateID::DogFree; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    void OnEnter(Obj& obj, ObjComAI& ai) override;
    bool mCanUseSkill() const override { return false; }
    void AddTo(StateDigest&) const override {}
};

// The hero's player steers the dog, and on his own client the camera and the controls follow it.
class AIStateDogFreeControl final : public Extends<AIStateIdle> {
public:
    AIStateID mID() const override { return AIStateID::DogFreeControl; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    void OnEnter(Obj& obj, ObjComAI& ai) override;
    void OnExit(Obj& obj, ObjComAI& ai) override;
    void AddTo(StateDigest&) const override {}
};

// The dog is dead, and its hero no longer steers it.
class AIStateDogDeath final : public Extends<AIStateDeath> {
public:
    AIStateID mID() const override { return AIStateID::DogDeath; }
    AIStateID Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) override;
    void OnEnter(Obj& obj, ObjComAI& ai) override;
    bool mCanMove() const override { return false; }
    void AddTo(StateDigest&) const override {}
};

// Runs the states of a dog.
class AIExecutorState_Dog final : public Extends<AIExecutorState> {
public:
    bool Create(Obj& owner, const SObjComAIInit& init) override;
    void Reset() override;
    void AddTo(StateDigest&) const override {}

private:
    AIStateID FirstState() const override { return AIStateID::DogDefault; }
};

}  // namespace VoWorld
