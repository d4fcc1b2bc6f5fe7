/*
 * Turns the match's requests for a picture into views. A Create function makes sure through IsFree
 * that the object's id has no view yet, then builds a base record and adds components to the new
 * view. Roles are put together here in full, both kinds of ball share one helper, and bullets go
 * to a recipe function that FindViewRecipe picks by component type. Recipes work through the
 * ViewMaker helpers, which read the logic object and register the view in the scene.
 */
#include "view/scene/recipes.h"

#include "base/log.h"
#include "base/resource_kinds.h"
#include "scheme/display/appearance.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "view/ball/ball.h"
#include "view/bullet/explosions.h"
#include "view/object/audio.h"
#include "view/object/camp.h"
#include "view/object/skin.h"
#include "view/pitch/waypoint.h"
#include "world/bullet/bullet.h"
#include "world/bullet/flying/joker_ball.h"
#include "world/match_world.h"
#include "world/object/obj.h"
#include "world/object/property.h"

namespace VoView {

// This is more than a question: each call with an empty id fires the event, so a recipe should ask
// only once per object.
bool ViewMaker::CheckIsEmpty(uint32_t nResID) const {
    if (!G::IsEmptyResID(nResID)) return false;
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ObjResLoadDone, obj.mID);
    return true;
}

const ObjViewComBase* ViewMaker::RequireCreator(uint32_t nCreatorID, std::string_view szRecipe) const {
    const ObjViewComBase* creator = scene.GetBase(nCreatorID);
    if (!creator) TRACE::LogWarning("ObjView {0} creator == null, creator id={1}", szRecipe, nCreatorID);
    return creator;
}

Vector3 ViewMaker::Ground(KyVector2 point) const {
    // With nFloorY at 200, the point (300, 500) becomes (300, 200, 500).
    return Flat(point) + Axis3::up * static_cast<float>(scene.Match().mSceneScheme->nFloorY);
}

Vector3 ViewMaker::Flat(KyVector2 point) {
    return {static_cast<float>(point.x), 0, static_cast<float>(point.z)};
}

SObjViewComBaseInit ViewMaker::Standing(uint32_t nResID, bool bSetViewEnd) const {
    return {.nResID = nResID,
            .pos = Ground(obj.mComBase->mPosition),
            .dir = Flat(obj.mComBase->mDirection),
            .bSetViewEnd = bSetViewEnd};
}

// The facing comes from this maker's own dir and not from the object's mDirection as in Standing,
// so the maker must have been given one, as CreateBullet does. The radius goes through
// G::Int2Float, while the point is passed on as it came.
SObjViewComBaseInit ViewMaker::Placed(const SObjComBulletInit& init, const Vector3& point, bool bSetViewEnd) const {
    const float radius = G::Int2Float(init.nRadius);
    return {.nResID = init.nResID,
            .pos = point,
            .dir = Flat(dir),
            .fRadius = radius,
            .fHeight = radius,
            .bSetViewEnd = bSetViewEnd};
}

ObjView& ViewMaker::View() const {
    // AddView doesn't look for an existing view, so the caller must have asked IsFree before.
    // Fields not named here keep their defaults, which is why CreateRole calls AddView itself.
    return scene.AddView({.nID = obj.mID, .nType = obj.mType, .bDontDestroy = obj.mDontDestroy});
}

ObjView& ViewMaker::View(const SObjViewComBaseInit& base) const {
    ObjView& view = View();
    view.AddCom<ObjViewComBase>(base);
    return view;
}

// ---- The recipes that the match calls by name

namespace {

ObjView& MakeBallView(const ViewMaker& make, float fRadius, uint32_t nResID) {
    SObjViewComBaseInit base = make.Standing(nResID, false);
    base.fRadius = fRadius;
    // A ball is as high as its diameter: a radius of 0.5 gives a height of 1.
    base.fHeight = 2 * fRadius;
    ObjView& view = make.View(base);
    view.AddCom<ObjViewComBall>();
    return view;
}

}  // namespace

void VoSceneView::CreateRole(Obj& obj, uint32_t camp, const SScpRole& scp, const SScpHeroSkin& skinScp, bool bFollow) {
    if (!IsFree(obj)) return;
    ObjView& view = AddView({.nID = obj.mID,
                             .nType = obj.mType,
                             .bDontDestroy = obj.mDontDestroy,
                             .bIsLocalClient = obj.mIsLocalClient,
                             .bFollow = bFollow,
                             .nCreateID = obj.mCreateID});
    SObjViewComBaseInit base = ViewMaker{*this, obj}.Standing(skinScp.nModelID, false);
    // The cast comes before the division to keep fractions; in whole numbers, half a unit would
    // become 0.
    base.fRadius = static_cast<float>(scp.nRadius) / G::UNIT;
    base.fHeight = scp.fHeight;
    base.fAnimSpeed = scp.nAnimSpeed;
    view.AddCom<ObjViewComSkin>(skinScp);
    view.AddCom<ObjViewComBase>(base);
    view.AddCom<ObjViewComCamp>(camp);
    view.AddCom<ObjViewComAudio>();
    if (!obj.mIsLocalClient) return;
    const auto& shot = obj.mComProp->mSkillRangeInfo[SkillType::Shoot];
    // A role without a range record for Shoot still gets the component, with a range of 0.
    view.AddCom<ObjViewComWaypoint>(shot ? G::Int2Float(shot->nNormalRange) : 0);
}

void VoSceneView::CreateBall(Obj& ball, float fRadius, uint32_t nResID) {
    // Joker balls don't enter m_ballIDs, so GetAllBallIDs leaves them out.
    if (IsFree(ball)) m_ballIDs.push_back(MakeBallView({*this, ball}, fRadius, nResID).mID);
}

void VoSceneView::CreateJokerBall(Obj& ball, float fRadius, uint32_t nResID, const SObjComBulletJokerBallInit& init) {
    if (!IsFree(ball)) return;
    MakeBallView({*this, ball}, fRadius, nResID)
        .AddCom<ObjViewComBulletJokerBall>(SObjViewComBulletInit::Of(init, init.param->nRange));
}

void VoSceneView::CreateSimpleObj(Obj& obj, uint32_t nResID) {
    const ViewMaker make{*this, obj};
    // The order of the two tests matters: an object that has a view already fires no
    // ObjResLoadDone for a second request.
    if (IsFree(obj) && !make.CheckIsEmpty(nResID)) make.View(make.Standing(nResID, true));
}

void VoSceneView::CreateBullet(Obj& obj, ObjComType comType, KyVector2 pos, KyVector2 dir,
                               const SObjComBulletInit& init) {
    const ViewRecipe recipe = FindViewRecipe(comType);
    if (!recipe) return TRACE::LogError("VoSceneView::CreateBullet no recipe, type={0}", static_cast<int32_t>(comType));
    // Any local team other than Home gets the away direction. dir is a copy, so the caller's value
    // stays as it was.
    if (init.viewDir) dir = Match().mLocal.mLocalTeam == TeamType::Home ? init.viewDir->home : init.viewDir->away;
    if (IsFree(obj)) recipe({*this, obj, pos, dir}, init);
}

}  // namespace VoView
