/*
 * Switches the player's control between the caster and his first living follower. The DogControl
 * flag on the caster is the state: Execute sends the dog out while it is unset and clears it on
 * the next cast.
 */
#include "world/skill/steps/free_dog.h"

#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/hero/followers.h"
#include "world/object/property.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

void SendDogOut(Obj& dog, const ObjComSkill& com) {
    const Obj& caster = *com.mOwner;
    dog.mComProp->AddFlag(ObjFlagID::DogControl);
    dog.mComBase->SetPosition(caster.mComBase->mPosition);
    dog.mComAI->UseSkill(com.mCast.mType, com.mInputAim, true);
    const Obj* ball = HeldBall(caster);
    // A dog that already has a ball keeps it, and the caster's ball stays where it is.
    if (ball && !dog.mComProp->HasFlag(ObjFlagID::HaveBall)) ball->mComBall->PickUp(dog);
    caster.mComProp->AddFlag(ObjFlagID::DogControl);
}

}  // namespace

SkillComResult SkillComFreeDog::Execute(ObjComSkill& com, const SkillInput& /*input*/) const {
    const Obj& caster = *com.mOwner;
    auto dogs = LivingFollowers(caster);
    if (caster.mComProp->HasFlag(ObjFlagID::DogControl)) {
        caster.mComProp->DelFlag(ObjFlagID::DogControl);
        // Clears all living followers, since the first one may no longer be the dog that was sent.
        for (const Obj* dog : dogs)
            dog->mComProp->DelFlag(ObjFlagID::DogControl);
        return SkillComResult::OK;
    }
    if (!dogs.empty()) SendDogOut(*dogs.front(), com);
    constexpr uint32_t longerThanAnyCooldown = 9'999'999;
    // This also runs when no follower lives; the flag then stays unset, so the next cast tries
    // again.
    com.ReduceCD(com.mCast.mType, longerThanAnyCooldown);
    return SkillComResult::OK;
}

}  // namespace VoWorld
