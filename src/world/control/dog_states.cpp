/*
 * Decides in each tick whether a dog trails, is steered, runs back or is dead. Every Update
 * returns the id of the state to be in, its own to stay. The living states test for death first,
 * so a dead dog is neither steered nor sent after a ball. Each OnEnter reports the new status to
 * ObjComFollow_Dog, and the steered state also moves the local player's controls and camera, which
 * its OnExit must undo.
 */
#include "world/control/dog_states.h"

#include <memory>

#include "base/events/camera_records.h"
#include "base/script_bridge.h"
#include "base/settings.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/hero/followers.h"

namespace VoWorld {

namespace {

constexpr ObjFlagID flagsOfTrailingDog[] = {ObjFlagID::NoRolePush, ObjFlagID::CantHoldBall, ObjFlagID::IgnoreWall,
                                            ObjFlagID::Invisible};

void SetDogStatus(const Obj& dog, EDogStatus status) {
    if (auto* follow = dog.GetCom<ObjComFollow_Dog>()) follow->ChangeState(status);
}

// Moves the local player's controls and camera to his dog, or back to his hero. No rule reads what this changes.
void SwitchControls(Obj& dog, bool isSteered) {
    LocalPlayer& local = dog.Match().mLocal;
    const Obj* hero = dog.mParentObj;
    // Only the client whose own player has this hero switches, and a replay leaves the view alone.
    if (!hero || !hero->mIsLocalClient || local.IsReplay) return;
    local.mControlTmpObj = isSteered ? &dog : nullptr;
    SSwitchCameraFollowContext camera;
    camera.nID = isSteered ? dog.mID : hero->mID;
    camera.bFollow = GlobalConfig::Instance().IsFollowPlayer;  // the camera stores this as the choice
    EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::SwitchCameraFollow, 0, camera);
    VoHelper::FreshUI({"HoldBoll", false});
}

bool HasReachedHero(const ObjComBase& dog, const ObjComBase& hero) {
    // The sum is made in 64 bits so that its square doesn't overflow, and comparing squares saves
    // a root. With radii of 400 and 600 the centres must be less than 1000 + G::UNIT apart.
    const int64_t reach = int64_t{dog.mRadius} + hero.mRadius + G::UNIT;
    return G::SqrMagnitude(dog.mPosition, hero.mPosition) < reach * reach;
}

void HandOverBall(const Obj& dog, Obj& hero) {
    // A hero who already has a ball gets no second one.
    if (!dog.mComProp->HasFlag(ObjFlagID::HaveBall) || hero.mComProp->HasFlag(ObjFlagID::HaveBall)) return;
    if (const Obj* ball = HeldBall(dog)) ball->mComBall->PickUp(hero);
}

}  // namespace

// These four states cover every id that the Update methods below return. A new id needs its state
// added here too.
bool AIExecutorState_Dog::Create(Obj& owner, const SObjComAIInit& init) {
    AddState(std::make_unique<AIStateDogDefault>());
    AddState(std::make_unique<AIStateDogFree>());
    AddState(std::make_unique<AIStateDogFreeControl>());
    AddState(std::make_unique<AIStateDogDeath>());
    return AIExecutorState::Create(owner, init);
}

void AIExecutorState_Dog::Reset() {
    // A restart doesn't call OnExit by itself, so without this the controls and the camera would
    // stay on the dog. It has to run while m_CurState is still the steered state.
    if (m_CurState && m_CurState->mID() == AIStateID::DogFreeControl) m_CurState->OnExit(*mOwner, *mOwner->mComAI);
    AIExecutorState::Reset();
}

// Trailing

void AIStateDogDefault::OnEnter(Obj& obj, ObjComAI& /*ai*/) {
    m_held.Forget();  // a restart of play ends this state without OnExit, and clears the flags itself
    for (const ObjFlagID flag : flagsOfTrailingDog)
        m_held.Flag(obj, flag);
    SetDogStatus(obj, EDogStatus::Default);
}

void AIStateDogDefault::OnExit(Obj& /*obj*/, ObjComAI& /*ai*/) {
    // Until these flags are given back, the dog can't take a ball, so this has to happen before it
    // is steered.
    m_held.GiveBack();
}

AIStateID AIStateDogDefault::Update(Obj& obj, ObjComAI& /*ai*/, uint32_t /*nDeltaTime*/) {
    if (obj.mComProp->IsDead()) return AIStateID::DogDeath;
    return obj.mComProp->HasFlag(ObjFlagID::DogControl) ? AIStateID::DogFreeControl : mID();
}

// Steered

void AIStateDogFreeControl::OnEnter(Obj& obj, ObjComAI& /*ai*/) {
    SetDogStatus(obj, EDogStatus::FreeControl);
    SwitchControls(obj, true);
}

void AIStateDogFreeControl::OnExit(Obj& obj, ObjComAI& /*ai*/) {
    SwitchControls(obj, false);
}

AIStateID AIStateDogFreeControl::Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) {
    if (obj.mComProp->IsDead()) return AIStateID::DogDeath;
    if (!obj.mComProp->HasFlag(ObjFlagID::DogControl)) return AIStateID::DogFree;
    // This is reached only while the dog is alive and steered, so it takes no ball in the tick in
    // which it changes state.
    CheckPickUpBall(obj, ai, nDeltaTime);
    return mID();
}

// Running back

void AIStateDogFree::OnEnter(Obj& obj, ObjComAI& /*ai*/) {
    SetDogStatus(obj, EDogStatus::Free);
}

AIStateID AIStateDogFree::Update(Obj& obj, ObjComAI& ai, uint32_t nDeltaTime) {
    if (obj.mComProp->IsDead()) return AIStateID::DogDeath;
    Obj* hero = obj.mParentObj;
    if (!hero) return mID();  // nobody could steer it
    // This comes before the distance test, so the dog never hands its ball to a dead hero.
    if (obj.mComProp->HasFlag(ObjFlagID::DogControl) || hero->mComProp->IsDead()) return AIStateID::DogFreeControl;
    if (!HasReachedHero(*obj.mComBase, *hero->mComBase)) {
        CheckPickUpBall(obj, ai, nDeltaTime);
        return mID();
    }
    // The ball has to go first, because entering DogDefault sets CantHoldBall on the dog.
    HandOverBall(obj, *hero);
    return AIStateID::DogDefault;
}

// Dead

void AIStateDogDeath::OnEnter(Obj& obj, ObjComAI& /*ai*/) {
    SetDogStatus(obj, EDogStatus::Death);
    if (obj.mParentObj) obj.mParentObj->mComProp->DelFlag(ObjFlagID::DogControl);
}

AIStateID AIStateDogDeath::Update(Obj& obj, ObjComAI& /*ai*/, uint32_t /*nDeltaTime*/) {
    // A revived dog starts by trailing, whatever it did before it died. If it has DogControl by
    // then, the next Update of DogDefault has it steered.
    return obj.mComProp->HasFlag(ObjFlagID::Dead) ? mID() : AIStateID::DogDefault;
}

}  // namespace VoWorld
