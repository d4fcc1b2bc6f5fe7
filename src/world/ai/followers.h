#pragma once

#include "world/match_world.h"
#include "world/obj.h"
#include "world/property.h"
#include "world/registry.h"

namespace VoWorld {

// Calls visit with each follower of a hero that lives.
template <class Visit>
void ForLivingFollowers(const Obj& hero, Visit visit) {
    for (const uint32_t nID : hero.mComProp->GetFollows()) {
        Obj* follower = hero.mOwnerDungeon->mObjManager->Get(nID);
        if (follower && follower->mComProp->IsAlive()) visit(*follower);
    }
}

}  // namespace VoWorld
