/*
 * Builds the views of pitch objects and bullets from the records of their logic components.
 * FindViewRecipe looks a type up in the table of kinds, and the recipe found there casts the
 * record to its own type and runs a Create function. That function makes a view from a base record
 * and adds the component for its kind; many first stop if there is no model or the creator has no
 * view. Base records take places in logic units and flight records in world units, so a muzzle is
 * multiplied for the first and used as it is for the second.
 */
#include "view/bullet/arcing.h"
#include "view/bullet/border_wall.h"
#include "view/bullet/explosions.h"
#include "view/bullet/flying.h"
#include "view/bullet/maze.h"
#include "view/bullet/mirroring.h"
#include "view/bullet/tethered.h"
#include "view/bullet/trap.h"
#include "view/bullet/zones.h"
#include "view/object/audio.h"
#include "view/pitch/scene_objects.h"
#include "view/scene/recipes.h"
#include "world/bullet/area/aura.h"
#include "world/bullet/area/ball_explosion.h"
#include "world/bullet/area/explosion.h"
#include "world/bullet/area/following_explosion.h"
#include "world/bullet/area/joker_trap.h"
#include "world/bullet/area/lock_in_range.h"
#include "world/bullet/area/thrown_explosion.h"
#include "world/bullet/area/water_area.h"
#include "world/bullet/bullet.h"
#include "world/bullet/flying/ball_shooter.h"
#include "world/bullet/flying/collider.h"
#include "world/bullet/flying/ejector.h"
#include "world/bullet/flying/penetrating.h"
#include "world/bullet/flying/rebounding.h"
#include "world/bullet/flying/roll_back.h"
#include "world/bullet/flying/tracking.h"
#include "world/bullet/music/music_area.h"
#include "world/bullet/music/music_box.h"
#include "world/bullet/music/music_crazy.h"
#include "world/bullet/tethered/hook.h"
#include "world/bullet/tethered/hp_swap.h"
#include "world/bullet/tethered/yoyo.h"
#include "world/bullet/wall/electric_border.h"
#include "world/bullet/wall/maze.h"
#include "world/bullet/wall/moving_block.h"
#include "world/bullet/wall/water_wall.h"
#include "world/match_world.h"
#include "world/object/obj.h"
#include "world/scene/keeper.h"
#include "world/scene/portals.h"
#include "world/skill/steps/range.h"

namespace VoView {

namespace {

// Pairs a logic component's type with the function that builds its view. The type must be the one
// whose record the function expects, which Recipe ensures by taking both from the same Com.
struct RecipeKind {
    ObjComType type;
    ViewRecipe recipe;
};

// Objects with the logic component Com get their view from `recipe`, which takes Com's record.
template <class Com, auto recipe>
constexpr RecipeKind Recipe() {
    // The cast is unchecked, so a recipe may only be called with the record of the type under
    // which it was found. The Create function is a template argument and not a capture, which lets
    // the lambda become a plain function pointer.
    return {Com::Type, [](const ViewMaker& make, const SObjComBulletInit& init) {
                recipe(make, static_cast<const typename Com::Init&>(init));
            }};
}

// Where a bullet leaves its creator's model, in world units.
Vector3 MuzzleOf(const ObjViewComBase& creator, uint8_t nMountPoint) {
    // The mount point comes as a byte in the bullet's record. The result has to be multiplied
    // before it goes into a base record, which is in logic units.
    return creator.MountPosition(static_cast<MountPoint>(nMountPoint));
}

// The flight from the muzzle to the point above `target` that is as high.
SObjViewComBulletFlightInit LevelFlight(const SObjComBulletInit& init, const Vector3& muzzle, KyVector2 target,
                                        int32_t nSpeed) {
    // Only the target's place on the ground is used, and the height is the muzzle's: from a muzzle
    // at height 1.2 the bullet flies to a point at height 1.2, and so neither climbs nor sinks.
    return {SObjViewComBulletInit::Of(init), G::JV2V(target) + Axis3::up * muzzle.y, G::Int2Float(nSpeed)};
}

// The view of a tethered bullet or a zone, which ends with ViewEnd. Nothing reads its radius, which stays in logic
// units.
ObjView& HeightlessView(const ViewMaker& make, const SObjComBulletInit& init, const Vector3& point) {
    // The record is first filled as for other bullets, then its radius and height are overwritten,
    // so the order matters. `point` must be in logic units already.
    SObjViewComBaseInit base = make.Placed(init, point, true);
    base.fRadius = static_cast<float>(init.nRadius);
    base.fHeight = 0;
    return make.View(base);
}

// ---- Things on the pitch

void CreateSceneKeeper(const ViewMaker& make, const SObjComSceneKeeperInit& init) {
    // Without a model no view is made at all, and so no component that would listen for the hit.
    if (make.CheckIsEmpty(init.nResID)) return;
    make.View(make.Standing(init.nResID, true)).AddCom<ObjViewComSceneKeeper>(init.nHitResID);
}

void CreateScenePortalCircle(const ViewMaker& make, const SObjComScenePortalCircleInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    // The converted radius serves as the height too, since the record needs both and the logic
    // record's radius is the source of each.
    const float radius = G::Int2Float(init.nRadius);
    ObjView& view = make.View({.nResID = init.nResID,
                               .pos = make.Ground(init.pos1),
                               .dir = ViewMaker::Flat(make.dir),
                               .fRadius = radius,
                               .fHeight = radius,
                               .bSetViewEnd = true});
    // The view itself stands at pos1, and the component loads the same model once more for pos2.
    // Both places pass through Ground, and the component converts its own to world units.
    view.AddCom<ObjViewComScenePortalCircle>(init.nResID, make.Ground(init.pos2));
}

void CreateWall(const ViewMaker& make, const SObjComWallInit& init) {
    make.View(make.Standing(init.nResID, false)).AddCom<ObjViewComWall>(SObjViewComBulletInit::Of(init));
}

void CreateMoveWallBlock(const ViewMaker& make, const SObjComMoveWallBlockInit& init) {
    make.View(make.Standing(init.nResID, true)).AddCom<ObjViewComBulletMoveWallBlock>();
}

void CreateMazeMap(const ViewMaker& make, const SObjComBulletMazeMapInit& init) {
    // The maze's component is needed even without a model, so an empty resource gives a bare view
    // here instead of ending the recipe. The centre stays in logic units for the component, and
    // goes through Ground only for the model's place.
    const KyVector2 centre = make.obj.mComBase->mPosition;
    ObjView& view = make.CheckIsEmpty(init.nResID)
                        ? make.View()
                        : make.View({.nResID = init.nResID, .pos = make.Ground(centre), .bSetViewEnd = true});
    view.AddCom<ObjViewComBulletMazeMap>(SObjViewComMazeMapInit{init.nMapID, centre});
}

// ---- Bullets that fly

void CreateBulletTrack(const ViewMaker& make, const SObjComBulletTrackInit& init) {
    const ObjViewComBase* creator = make.scene.GetBase(init.nCreatorID);
    // A missing creator is no reason to give up here: the flight then starts from the logic
    // object's own position. Both branches give world units, so the lines below needn't know which
    // one was taken.
    const Vector3 muzzle = creator ? MuzzleOf(*creator, init.nMountPoint) : G::JV2V(make.obj.mComBase->mPosition);
    ObjView& view = make.View(make.Placed(init, muzzle * G::UNIT, false));
    view.AddCom<ObjViewComBulletTrack>(LevelFlight(init, muzzle, init.targetPos, init.nSpeed), init.nTargetID);
}

// The shared part of the recipes for bullets that fly straight to a fixed point. The caller has
// already made sure that the creator has a view; Com is the view component, and must accept a
// flight record alone.
template <class Com>
void AddStraightFlight(const ViewMaker& make, const SObjComStraightBulletInit& init, const ObjViewComBase& creator) {
    const Vector3 muzzle = MuzzleOf(creator, init.nMountPoint);
    ObjView& view = make.View(make.Placed(init, muzzle * G::UNIT, false));
    view.AddCom<Com>(LevelFlight(init, muzzle, init.targetPos, init.nSpeed));
}

void CreateBulletCollider(const ViewMaker& make, const SObjComStraightBulletInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    if (const ObjViewComBase* creator = make.RequireCreator(init.nCreatorID, "CreateBulletCollider"))
        AddStraightFlight<ObjViewComBulletCollider>(make, init, *creator);
}

// Unlike the collider's recipe, this one doesn't stop at an empty resource, and needs only the
// creator's view.
void CreateBulletPenetrate(const ViewMaker& make, const SObjComBulletPenetrateInit& init) {
    if (const ObjViewComBase* creator = make.RequireCreator(init.nCreatorID, "CreateBulletPenetrate"))
        AddStraightFlight<ObjViewComBulletPenetrate>(make, init, *creator);
}

void CreateBulletRollBack(const ViewMaker& make, const SObjComBulletRollBackInit& init) {
    const ObjViewComBase* creator = make.RequireCreator(init.nCreatorID, "CreateBulletRollBack");
    if (!creator) return;
    const Vector3 muzzle = MuzzleOf(*creator, init.nMountPoint);
    ObjView& view = make.View(make.Placed(init, muzzle * G::UNIT, false));
    // Of these recipes only this one adds a second component, for audio, and it does so before the
    // bullet's own component, which receives the ID nKeepAudioID.
    view.AddCom<ObjViewComAudio>();
    view.AddCom<ObjViewComBulletRollBack>(LevelFlight(init, muzzle, init.targetPos, init.nSpeed),
                                          init.param->nKeepAudioID);
}

void CreateBulletRebound(const ViewMaker& make, const SObjComBulletReboundInit& init) {
    const ObjViewComBase* creator = make.RequireCreator(init.nCreatorID, "CreateBulletRebound");
    if (!creator) return;
    SObjViewComBaseInit base = make.Placed(init, MuzzleOf(*creator, init.nMountPoint) * G::UNIT, true);
    // Only the height is cleared, and the radius stays as Placed has set it, which is why
    // HeightlessView isn't used here. The component gets no target or speed from this recipe.
    base.fHeight = 0;
    make.View(base).AddCom<ObjViewComBulletRebound>(SObjViewComBulletInit::Of(init));
}

void CreateBulletParabola(const ViewMaker& make, const SObjComBulletTargetPointAOEInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    // The flight starts at the object's own place on the ground and not at a muzzle, so no
    // creator's view is required. The target is taken from the match's floor, and the range goes
    // into the bullet's record as its view range, still in logic units.
    const SObjViewComBulletFlightInit flight{SObjViewComBulletInit::Of(init, init.param->nRange),
                                             make.scene.Match().OnFloor(init.targetPos),
                                             G::Int2Float(init.param->nSpeed)};
    ObjView& view = make.View(make.Placed(init, make.Ground(make.pos), true));
    view.AddCom<ObjViewComBulletParabola>(SObjViewComBulletParabolaInit{flight, G::Int2Float(init.param->nHeight),
                                                                        init.nExplodeResID, init.nExplodeAudioID});
}

void CreateBulletWaterArea(const ViewMaker& make, const SObjComBulletWaterAreaInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    // The bullet's part is filled by hand because its view range comes from the skill's range
    // record, as nCircle2Range. The fields not named here keep their defaults.
    const SObjViewComBulletFlightInit flight{{.nCreatorID = init.nCreatorID, .nViewRange = init.range->nCircle2Range},
                                             make.scene.Match().OnFloor(init.targetPos),
                                             G::Int2Float(init.param->nMoveSpeed)};
    ObjView& view = make.View(make.Placed(init, make.Ground(make.pos), true));
    view.AddCom<ObjViewComBulletWaterArea>(SObjViewComBulletWaterAreaInit{flight, init.nFXID, init.param->nAudioID});
}

// ---- Traps and explosions

void CreateJokerTrap(const ViewMaker& make, const SObjComBulletJokerTrapInit& init) {
    // The creator's view is only required to exist, and nothing is read from it: the trap is
    // placed at the object's own position.
    if (!make.RequireCreator(init.nCreatorID, "CreateJokerTrap")) return;
    ObjView& view = make.View(make.Placed(init, make.Ground(make.pos), false));
    view.AddCom<ObjViewComJokerTrap>(SObjViewComBulletJokerTrapInit{
        SObjViewComBulletInit::Of(init), init.param->nChangeFXWaitTime, init.param->nChangeFXID});
}

void CreateBulletAOE(const ViewMaker& make, const SObjComBulletAOEInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    ObjView& view = make.View(make.Placed(init, make.Ground(make.pos), false));
    // The radius of the explosion is passed as the view range, which stays in logic units.
    view.AddCom<ObjViewComBulletAOE>(SObjViewComBulletInit::Of(init, init.nRadius));
}

void CreateBulletFollowAOE(const ViewMaker& make, const SObjComBulletFollowAOEInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    ObjView& view = make.View(make.Placed(init, make.Ground(make.pos), true));
    // The view begins at the object's own place, and the ID to follow goes to the component. The
    // explosion's resource and sound travel along in the same record, apart from the resource of
    // the bullet's own model.
    view.AddCom<ObjViewComBulletFollowAOE>(SObjViewComBulletFollowAOEInit{
        SObjViewComBulletInit::Of(init, init.param->nRange), init.nFollowID, init.nExplodeResID, init.nExplodeAudioID});
}

void CreateBulletFollowBall(const ViewMaker& make, const SObjComBulletFollowBallInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    // Neither a place nor a size is given, so they keep the record's defaults. What the bullet is
    // to follow is known only to the component, by nFollowID.
    ObjView& view = make.View({.nResID = init.nResID, .dir = ViewMaker::Flat(make.dir), .bSetViewEnd = true});
    view.AddCom<ObjViewComBulletFollowBall>(SObjViewComBulletFollowAOEInit{
        SObjViewComBulletInit::Of(init), init.nFollowID, init.nExplodeResID, init.nExplodeAudioID});
}

// ---- Bullets on a line

void CreateBulletHook(const ViewMaker& make, const SObjComBulletHookInit& init) {
    const ObjViewComBase* creator = make.RequireCreator(init.nCreatorID, "CreateBulletHook");
    if (!creator) return;
    // The mount point is fixed for a hook and doesn't come from the record, as it does for the
    // other bullets that start at a muzzle.
    const Vector3 muzzle = creator->MountPosition(MountPoint::Weapon_1);
    const SkillComParam_BulletHook& param = *init.param;
    // Speed and time are both converted before they are multiplied, so that the product is in
    // world units: a converted speed of 20 and a time of 0.5 reach 10 units.
    const float reach = G::Int2Float(param.nForwardSpeed) * G::Int2Float(param.nTime);
    SObjViewComBulletHookInit hook{SObjViewComBulletInit::Of(init)};
    hook.nOffset = G::Int2Float(param.nOffset);
    // The reach counts from the creator's position and not from the muzzle, and only the height is
    // the muzzle's. With the creator at (2, 0, 1), a muzzle height of 1.5, a converted direction
    // of (1, 0, 0) and a reach of 10, the target is (12, 1.5, 1).
    hook.targetPos = Flattened(creator->mPosition()) + Axis3::up * muzzle.y + G::JV2V(make.dir) * reach;
    hook.fForwardSpeed = G::Int2Float(param.nForwardSpeed);
    hook.fMissBackSpeed = G::Int2Float(param.nMissBackSpeed);
    hook.fHitBackSpeed = G::Int2Float(param.nHitBackSpeed);
    hook.nLineResID = init.nLineResID;
    HeightlessView(make, init, muzzle * G::UNIT).AddCom<ObjViewComBulletHook>(hook);
}

void CreateBulletYoyo(const ViewMaker& make, const SObjComBulletYoyoInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    const ObjViewComBase* creator = make.RequireCreator(init.nCreatorID, "CreateBulletYoyo");
    if (!creator) return;
    ObjView& view = HeightlessView(make, init, MuzzleOf(*creator, init.nMountPoint) * G::UNIT);
    // Of the common bullet record only the creator is set, and the rest keeps its defaults. Both
    // speeds are converted here, so the component receives them in world units. The initializers
    // go by position, so they must follow the order of the record's fields.
    view.AddCom<ObjViewComBulletYoyo>(SObjViewComBulletYoyoInit{{.nCreatorID = init.nCreatorID},
                                                                G::Int2Float(init.param->nForwardSpeed),
                                                                G::Int2Float(init.param->nBackSpeed),
                                                                init.nBallID,
                                                                init.nLineResID,
                                                                init.nDelayFXID});
}

void CreateBulletHPSwap(const ViewMaker& make, const SObjComBulletHPSwapInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    const ObjViewComBase* creator = make.RequireCreator(init.nCreatorID, "CreateBulletHPSwap");
    if (!creator) return;
    ObjView& view = HeightlessView(make, init, MuzzleOf(*creator, init.nMountPoint) * G::UNIT);
    // No speed or target place is passed, only the IDs of the creator and the target and the
    // resource of the line. The muzzle just gives the view its first place.
    view.AddCom<ObjViewComBulletHPSwap>(
        SObjViewComBulletHPSwapInit{{.nCreatorID = init.nCreatorID}, init.nTargetID, init.nLineResID});
}

void CreateBulletLockInRange(const ViewMaker& make, const SObjComBulletLockInRangeInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    ObjView& view = make.View(make.Placed(init, make.Ground(make.pos), true));
    // The creator's ID is passed on without a check that it has a view, so the component can't
    // take that view for granted.
    view.AddCom<ObjViewComBulletLockInRange>(SObjViewComBulletLockInRangeInit{
        {.nCreatorID = init.nCreatorID}, init.nLineFXID, init.nRingFXID, init.nGroundFXID});
}

// ---- Zones

// Null if there is nothing to see, or if the creator has no view.
ObjView* ZoneView(const ViewMaker& make, const SObjComBulletInit& init, std::string_view szRecipe) {
    // The model is checked first, so a zone with nothing to show never asks for its creator.
    // szRecipe only tells RequireCreator which recipe is asking.
    if (make.CheckIsEmpty(init.nResID) || !make.RequireCreator(init.nCreatorID, szRecipe)) return nullptr;
    return &HeightlessView(make, init, ViewMaker::Flat(make.pos));
}

void CreateBulletAura(const ViewMaker& make, const SObjComBulletAuraInit& init) {
    // The zone's recipes all rest on this null check: no view means that there is nothing to add a
    // component to, and the recipe ends without a trace.
    if (ObjView* view = ZoneView(make, init, "CreateBulletAura"))
        view->AddCom<ObjViewComBulletAura>(SObjViewComBulletInit::Of(init), init.zone.bFollowCreator);
}

void CreateBulletMusicArea(const ViewMaker& make, const SObjComBulletMusicAreaInit& init) {
    // The view range comes from the skill's parameters here, while the two music zones below take
    // the radius in the bullet's record. All of them stay in logic units.
    if (ObjView* view = ZoneView(make, init, "CreateBulletMusicArea"))
        view->AddCom<ObjViewComBulletMusicArea>(SObjViewComBulletInit::Of(init, init.param->nRange),
                                                init.bFollowCreator);
}

void CreateBulletMusicCrazy(const ViewMaker& make, const SObjComBulletMusicCrazyInit& init) {
    if (ObjView* view = ZoneView(make, init, "CreateBulletMusicCrazy"))
        view->AddCom<ObjViewComBulletMusicCrazy>(SObjViewComBulletInit::Of(init, init.nRadius), init.bFollowCreator);
}

void CreateBulletMusicBox(const ViewMaker& make, const SObjComBulletMusicBoxInit& init) {
    // This zone gets no flag for following its creator, but an effect ID, nDestroyFXID.
    if (ObjView* view = ZoneView(make, init, "CreateBulletMusicBox"))
        view->AddCom<ObjViewComBulletMusicBox>(SObjViewComBulletInit::Of(init, init.nRadius), init.nDestroyFXID);
}

void CreateBulletWaterWall(const ViewMaker& make, const SObjComBulletWaterWallInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    ObjView& view = make.View(make.Placed(init, make.Ground(make.pos), true));
    // The middle radius is worked out by the skill's parameters and converted to world units here,
    // unlike the view ranges above.
    view.AddCom<ObjViewComBulletWaterWall>(SObjViewComBulletInit{.nCreatorID = init.nCreatorID},
                                           G::Int2Float(init.param->nMiddleR()));
}

// Every kind whose BulletForm says OfItsKind.
constexpr RecipeKind kinds[] = {
    Recipe<ObjComSceneKeeper, CreateSceneKeeper>(),
    Recipe<ObjComScenePortalCircle, CreateScenePortalCircle>(),
    Recipe<ObjComWall, CreateWall>(),
    Recipe<ObjComBulletMoveWallBlock, CreateMoveWallBlock>(),
    Recipe<ObjComMazeMap, CreateMazeMap>(),
    Recipe<ObjComBulletTrack, CreateBulletTrack>(),
    Recipe<ObjComBulletShoot, CreateBulletTrack>(),
    Recipe<ObjComBulletEjector, CreateBulletTrack>(),
    Recipe<ObjComBulletCollider, CreateBulletCollider>(),
    Recipe<ObjComBulletPenetrate, CreateBulletPenetrate>(),
    Recipe<ObjComBulletRollBack, CreateBulletRollBack>(),
    Recipe<ObjComBulletRebound, CreateBulletRebound>(),
    Recipe<ObjComBulletTargetPointAOE, CreateBulletParabola>(),
    Recipe<ObjComBulletWaterArea, CreateBulletWaterArea>(),
    Recipe<ObjComBulletJokerTrap, CreateJokerTrap>(),
    Recipe<ObjComBulletAOE, CreateBulletAOE>(),
    Recipe<ObjComBulletFollowAOE, CreateBulletFollowAOE>(),
    Recipe<ObjComBulletFollowBall, CreateBulletFollowBall>(),
    Recipe<ObjComBulletHook, CreateBulletHook>(),
    Recipe<ObjComBulletYoyo, CreateBulletYoyo>(),
    Recipe<ObjComBulletHPSwap, CreateBulletHPSwap>(),
    Recipe<ObjComBulletLockInRange, CreateBulletLockInRange>(),
    Recipe<ObjComBulletAura, CreateBulletAura>(),
    Recipe<ObjComBulletMusicArea, CreateBulletMusicArea>(),
    Recipe<ObjComBulletMusicCrazy, CreateBulletMusicCrazy>(),
    Recipe<ObjComBulletMusicBox, CreateBulletMusicBox>(),
    Recipe<ObjComBulletWaterWall, CreateBulletWaterWall>(),
};

}  // namespace

// Gives null for a type that has no row in the table, so the caller must check before it calls the
// result. A new kind needs a row there, and one Create function may serve several:
// CreateBulletTrack has three rows.
ViewRecipe FindViewRecipe(ObjComType comType) {
    // The first row that matches wins, so a second row for the same type would never be reached.
    for (const RecipeKind& kind : kinds)
        if (kind.type == comType) return kind.recipe;
    return nullptr;
}

}  // namespace VoView
