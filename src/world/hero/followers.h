#pragma once

#include <cstdint>
#include <ranges>

#include "base/math/vector.h"
#include "world/match_world.h"
#include "world/object/obj.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace VoWorld {

// The followers of a hero that are in the match, living or dead.
inline auto Followers(const Obj& hero) {
    const ObjManager& objects = hero.Objects();
    return hero.mComProp->GetFollows() | std::views::transform([&objects](uint32_t nID) { return objects.Get(nID); }) |
           std::views::filter([](const Obj* follower) { return follower != nullptr; });
}

inline auto LivingFollowers(const Obj& hero) {
    return Followers(hero) | std::views::filter([](const Obj* follower) { return follower->mComProp->IsAlive(); });
}

enum class EDogStatus : int32_t {
    Default = 0,      // behind its owner
    Free = 1,         // on the way to its owner
    FreeControl = 2,  // steered by its owner
    Death = 3,
    Max,
};

struct SObjComFollowInit {
    uint32_t nCreatorID = 0;
};

// Ties a follower to the hero who brought it.
class ObjComFollow : public ObjComOf<ObjComType::Follow, SObjComFollowInit> {
public:
    bool Create(const SObjComFollowInit& init);
    void OnDelete() override;

    void ReSetPosition(bool bView);  // puts it beside the hero with bView, and else behind him
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, nCreatorID); }

    uint32_t nCreatorID = 0;
};

// A follower that walks after its hero by itself, unless he steers it.
class ObjComFollow_Dog : public ObjComVariant<ObjComType::Follow_Dog, ObjComFollow> {
public:
    ObjComType mType() const override { return Slot; }  // unlike other variants, it reports the kind of its base
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComFollowInit& init);
    void Update(uint32_t nDeltaTime) override;

    void ChangeState(EDogStatus status);
    void AddTo(StateDigest& state) const override;

    EDogStatus mDogStatus = EDogStatus::Default;
    int32_t mFollowRange = 0;  // how far behind its owner it stays
    KyVector2 mFollowPos;      // the point that it walks to

private:
    KyVector2 m_MoveDir;
};

}  // namespace VoWorld
