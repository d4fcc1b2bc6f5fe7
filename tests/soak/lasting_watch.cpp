/*
 * Finds balls and heroes that stay too long in a state that should pass. StateOfBall and
 * StateOfRole judge a single moment and name the state with its time limit. FindFault compares
 * that with what it remembered for the object's id, and reports the state once it outlasts the
 * limit. The memory lives in the LastingWatch, so one match needs the same watch from tick to
 * tick.
 */
#include "soak/lasting_watch.h"

#include <algorithm>
#include <optional>

#include "base/text/enum_name.h"
#include "base/text/format.h"
#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/hero/followers.h"

namespace VoWorld {

namespace {

struct PassingState {
    uint32_t nLongest = 0;  // milliseconds
    const char* szWhat = "";
    std::optional<ObjFlagID> flag;
};

// No hero at all is fine. Otherwise his property must hold this ball's id.
bool IsNamedBy(const Obj* hero, ObjPropID nProp, const Obj& ball) {
    return !hero || static_cast<uint32_t>(hero->mComProp->Get(nProp)) == ball.mID;
}

// The match's bus hands out only so much in a tick, so after a flood of events a death may wait for seconds.
bool IsDeathUntold(const Obj& hero) {
    return std::ranges::any_of(hero.Events().Waiting(), [&hero](const FireInfo& event) {
        const EventKey& key = event.key;
        return key.nEventID == VoEventID::Obj && key.nSrcType == VoEventType::ObjDeath && key.nSrcID == hero.mID;
    });
}

std::optional<PassingState> StateOfBall(const Obj& ball) {
    const ObjComBall& com = *ball.mComBall;
    // The first state found hides the later ones. While the holder's death event still waits, his
    // disagreement with the ball is let pass.
    if (!IsNamedBy(com.mHolder, ObjPropID::BallID, ball) && !IsDeathUntold(*com.mHolder))
        return {{1000, "has a holder who doesn't have it"}};
    if (!IsNamedBy(com.mController, ObjPropID::BallControlID, ball))
        return {{1000, "has a controller who doesn't steer it"}};
    if (ball.mComProp->HasFlag(ObjFlagID::CantPickUp)) return {{20000, "can't be picked up"}};
    return {};
}

std::optional<PassingState> StateOfRole(const Obj& role) {
    using enum ObjFlagID;
    const ObjComProp& prop = *role.mComProp;
    const Obj* held = HeldBall(role);
    // Flag and ball must agree both ways: a flag without a ball is as wrong as a ball without the
    // flag.
    if (prop.HasFlag(HaveBall) != (held && held->mComBall->mHolder == &role))
        return {{1000, "disagrees with a ball on whether he holds it"}};
    const Obj* steered = role.Objects().Get(static_cast<uint32_t>(prop.Get(ObjPropID::BallControlID)));
    if (prop.HasFlag(BallControl) != (steered && steered->mComBall->mController == &role))
        return {{1000, "disagrees with a ball on whether he steers it"}};
    // Death is checked before the flags, so a dead hero's flags aren't looked at.
    if (prop.IsDead()) return {{60000, "is dead"}};
    const auto isSteered = [](const Obj* dog) { return dog->mComProp->HasFlag(DogControl); };
    // One steered dog among his followers is enough.
    if (!role.mIsFollowObj && prop.HasFlag(DogControl) && std::ranges::none_of(Followers(role), isSteered))
        return {{1000, "steers a dog that isn't steered"}};
    // A dog's states raise such flags too.
    if (role.mIsFollowObj || !role.mComBuff->m_BuffList.empty() || IsCasting(role)) return {};
    // All these flags share one limit, so when one gives way to another the clock runs on, and the
    // text names the first flag in this list that is set.
    for (const ObjFlagID flag :
         {MoveForbidden, SkillForbidden, Invisible, CanNotBeLocked, NoRolePush, CantHoldBall, Stealth, CantRotate,
          ReverseAction, Static, BallDonotRob, BeBlind, Invincible, IgnoreWall})
        if (prop.HasFlag(flag)) return {{10000, "has no buff or cast behind the flag ", flag}};
    return {};
}

}  // namespace

std::string LastingWatch::FindFault(const MatchWorld& match) {
    for (const Obj* obj : *match.mObjManager) {
        if (obj->mType != ObjType::Ball && obj->mType != ObjType::Role) continue;
        const auto state = obj->mType == ObjType::Ball ? StateOfBall(*obj) : StateOfRole(*obj);
        auto& [nLongest, nStartTime] = m_states[obj->mID];
        // Must compare before the next line overwrites the old limit. A new limit restarts the
        // clock, and so does having no state.
        if (!state || state->nLongest != nLongest) nStartTime = match.nCurTime;
        nLongest = state ? state->nLongest : 0;
        // Without a state both sides are 0, so nothing is reported. With a limit of 1000 and a
        // start at 5000, time 6000 still passes and the next tick is a fault.
        if (match.nCurTime - nStartTime > nLongest)
            return Format("for {0} s object {1} {2}{3}", nLongest / 1000, obj->mID, state->szWhat,
                          state->flag ? EnumName(*state->flag) : "");
    }
    return {};
}

}  // namespace VoWorld
