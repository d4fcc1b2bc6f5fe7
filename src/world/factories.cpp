// The functions of MatchWorld that make an object together with its view. object/registry_recipes.cpp says which
// components each object has.

#include "base/log.h"
#include "scheme/display/appearance.h"
#include "scheme/play/ai.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "world/bullet/bullet.h"
#include "world/bullet/flying/joker_ball.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/obj.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/scene_view.h"

namespace VoWorld {

namespace {

// Both ball factories go through here, so the failure is logged in one place. The radius comes
// from the dungeon's settings, not from the caller. A failed creation still returns null, so each
// caller has to test the result before using it.
Obj* NewBall(const MatchWorld& match, KyVector2 pos, KyVector2 dir, ObjComType nType) {
    Obj* ball = match.mObjManager->CreateBall(match.mDungeonScheme->nBallRadius, pos, dir, nType);
    if (!ball) TRACE::LogError("DungeonLS::CreateBall Ball Create Error");
    return ball;
}

// The radius in world units, as the view wants it.
float RadiusOf(const Obj& ball) {
    // mRadius is an integer in thousandths of a world unit, so 250 becomes 0.25. The cast has to
    // come before the division, or integer division would drop the fraction.
    return static_cast<float>(ball.mComBase->mRadius) / 1000;
}

}  // namespace

// The object manager builds the bullet from form.nType and addCom, while comType is only handed to
// the view, and only if the form doesn't ask for the simple one.
Obj* MatchWorld::CreateBullet(ObjComType comType, const BulletForm& form, const AddComTo& addCom, KyVector2 pos,
                              KyVector2 dir, const SObjComBulletInit& init, bool bDontDestroy) {
    Obj* bullet = mObjManager->CreateCommonBullet(pos, dir, init, addCom, form.nType, bDontDestroy);
    // A match can run without a scene view. The bullet then exists with its components only, and
    // the caller can't tell the difference from the result.
    if (!bullet || !mSceneView) return bullet;
    if (form.view == BulletView::Simple)
        mSceneView->CreateSimpleObj(*bullet, init.nResID);
    else
        mSceneView->CreateBullet(*bullet, comType, pos, dir, init);
    return bullet;
}

Obj* MatchWorld::CreateBall(KyVector2 pos, KyVector2 dir, ObjComType nType, uint32_t nResID) {
    Obj* ball = NewBall(*this, pos, dir, nType);
    if (ball && mSceneView) mSceneView->CreateBall(*ball, RadiusOf(*ball), nResID);
    return ball;
}

Obj* MatchWorld::CreateJokerBall(KyVector2 pos, KyVector2 dir, ObjComType nType, uint32_t nResID,
                                 const SObjComBulletJokerBallInit& init) {
    Obj* ball = NewBall(*this, pos, dir, nType);
    if (!ball) return nullptr;
    ball->AddCom<ObjComBulletJokerBall>(init);
    if (mSceneView) mSceneView->CreateJokerBall(*ball, RadiusOf(*ball), nResID, init);
    return ball;
}

Obj* MatchWorld::CreateFollow(uint32_t nRoleID, Obj& parent, ObjComType comType, uint32_t nSkinItemID,
                              uint32_t nShootFXItemID, std::span<const uint32_t> skillID,
                              std::span<const uint32_t> chipAry, std::span<const uint32_t> skinChip, uint32_t hp) {
    // Both settings rows are looked up before anything is created, so an unknown role or skin
    // leaves no half-made follower behind.
    const SScpRole* role = Scp<SchemeRole>().Get(nRoleID);
    if (!role) {
        TRACE::LogError("Dungeon::CreateFollow Scheme Not Found, Hero ID={0}", nRoleID);
        return nullptr;
    }
    const SScpHeroSkin* skin = Scp<SchemeHeroSkin>().Get(nSkinItemID);
    if (!skin) {
        TRACE::LogError("Dungeon::CreateFollow HeroSkin Scheme Not Found, Skin ID={0}", nSkinItemID);
        return nullptr;
    }
    uint32_t nAIID = 0;
    // An empty list has to skip the draw, because its upper bound would be -1; nAIID then stays 0.
    // With three entries the bounds are 0 and 2.
    if (!role->nAIID.empty()) {
        const int32_t index = mMT.Range(0, static_cast<int32_t>(role->nAIID.size()) - 1);
        nAIID = role->nAIID[static_cast<size_t>(index)];
        Scp<SchemeAI>().LoadAI(nAIID, /*atOnce=*/true);
    }
    Obj* follower =
        mObjManager->CreateFollow(*role, parent, comType, nAIID, *skin, nShootFXItemID, skillID, chipAry, skinChip, hp);
    if (!follower) {
        TRACE::LogError("Dungeon::CreateFollow Obj Create Error, Hero ID={0}", nRoleID);
        return nullptr;
    }
    // The view gets its camp from the parent, not from the follower.
    if (mSceneView) mSceneView->CreateRole(*follower, parent.mComCamp->mCamp, *role, *skin, true);
    return follower;
}

// Each goalie gets a line that runs in front of the goal's mouth and reaches beyond its posts.
void MatchWorld::CreateGoalie() {
    const int32_t ahead = mSceneScheme->nGoaliePosOffset;
    const int32_t beyond = mSceneScheme->nGoalieMoveOffset;
    for (const auto& goal : mGroundManager->mGoals) {
        const KyVector2 dir = G::GetDir(goal->mDoorLeftPoint, goal->mDoorRightPoint);
        // dir points from the left post to the right one, so back() lengthens the line past the
        // left post and dir itself past the right. Both ends get the same shift to the left of
        // dir, which keeps the line parallel to the mouth. Swapping the posts would put it on the
        // other side of the goal.
        const KyVector2 start = goal->mDoorLeftPoint + dir.left() * ahead + dir.back() * beyond;
        const KyVector2 end = goal->mDoorRightPoint + dir.left() * ahead + dir * beyond;
        Obj* goalie = mObjManager->CreateGoalie(start, end, goal->nCamp);
        if (goalie && mSceneView) mSceneView->CreateSimpleObj(*goalie, mSceneScheme->nGoalieResID);
    }
}

}  // namespace VoWorld
