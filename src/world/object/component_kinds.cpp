/*
 * Turns a component type into a constant record that says how to make such a component and where
 * an object keeps it. FindComponentKind searches one table, whose rows are built by the small
 * helper templates above it. A row's create function makes an empty component on the heap, and its
 * cache function, if present, writes the typed pointer into a field of the object. A variant
 * shares both the slot and the field of the kind it stands in for, so code that reads the base's
 * field works with either.
 */
#include "world/object/component_kinds.h"

#include "world/ball/ball.h"
#include "world/ball/decoy.h"
#include "world/ball/effects.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/flying/tracking.h"
#include "world/bullet/wall/block.h"
#include "world/bullet/wall/circle.h"
#include "world/bullet/wall/electric_border.h"
#include "world/bullet/wall/maze.h"
#include "world/bullet/wall/moving_block.h"
#include "world/bullet/wall/square.h"
#include "world/control/ai_component.h"
#include "world/hero/chips.h"
#include "world/hero/followers.h"
#include "world/hero/growth.h"
#include "world/hero/pickup_range.h"
#include "world/hero/skin.h"
#include "world/hero/statistics.h"
#include "world/hero/tips.h"
#include "world/kind_list.h"
#include "world/object/bullet_time.h"
#include "world/object/camp.h"
#include "world/object/movement.h"
#include "world/object/obj.h"
#include "world/object/property.h"
#include "world/passive/passive_holder.h"
#include "world/pitch/area_list.h"
#include "world/pitch/goal.h"
#include "world/pitch/goalie.h"
#include "world/pitch/path_finding.h"
#include "world/scene/buff_zones.h"
#include "world/scene/keeper.h"
#include "world/scene/portals.h"
#include "world/scene/props.h"
#include "world/scene/waypoint.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// A kind whose component objects also keep in a field: Cached<ObjComBase, &Obj::mComBase>.
template <class Com, auto field>
constexpr ComponentKind Cached(ObjComType type, ObjComType storedUnder) {
    // Neither lambda captures anything, so both turn into plain function pointers and the row can
    // be constexpr. The cast back to Com is unchecked, so cache must be given a component that the
    // same row's create has made. The field may point to a base of Com: ObjComFakeBall goes into
    // mComBall, and a dog's ObjComDogMove into mComMove.
    return {type, storedUnder, []() -> std::unique_ptr<ObjCom> { return std::make_unique<Com>(); },
            [](Obj& owner, ObjCom* com) { owner.*field = static_cast<Com*>(com); }};
}
template <class Com, auto field>
constexpr ComponentKind Cached(ObjComType type) {
    // A kind that is no variant fills the slot of its own number.
    return Cached<Com, field>(type, type);
}
template <class Com>
constexpr ComponentKind Kind(ObjComType type, ObjComType storedUnder) {
    // With no field to fill, cache is null and a caller has to test it before the call. Such a
    // component is reached through GetCom, as ObjComBulletTime is.
    return {type, storedUnder, []() -> std::unique_ptr<ObjCom> { return std::make_unique<Com>(); }, nullptr};
}
template <class Com>
constexpr ComponentKind Kind(ObjComType type) {
    // The type serves as its own slot here too; Follow_Dog needs the longer form, because it is
    // stored under Follow.
    return Kind<Com>(type, type);
}

// A kind that others derive from.
constexpr ComponentKind NoComponent(ObjComType type) {
    // The row exists, so a lookup of this type succeeds, but create is null and no component can
    // be made from it. That differs from an unknown number, for which the lookup itself returns
    // null.
    return {type, type, nullptr, nullptr};
}

using enum ObjComType;

// Every kind of component, by number. A variant names the kind that it is stored under as well.
constexpr ComponentKind kinds[] = {
    Cached<ObjComBase, &Obj::mComBase>(Base),
    Cached<ObjComAI, &Obj::mComAI>(AI),
    Cached<ObjComMove, &Obj::mComMove>(Move),
    Cached<ObjComSkill, &Obj::mComSkill>(Skill),
    Cached<ObjComCamp, &Obj::mComCamp>(Camp),
    Cached<ObjComProp, &Obj::mComProp>(Prop),
    Cached<ObjComBuff, &Obj::mComBuff>(Buff),
    Cached<ObjComBall, &Obj::mComBall>(Ball),
    Kind<ObjComGoalie>(Goalie),
    Kind<ObjComCollision>(Collision),
    Kind<ObjComFollow>(Follow),
    Kind<ObjComFollow_Dog>(Follow_Dog, Follow),
    Cached<ObjComBuffFollow, &Obj::mComBuff>(BuffFollow, Buff),
    Kind<ObjComBulletTime>(BulletTime),
    Kind<ObjComPathFinder>(PathFinder),
    Cached<ObjComSkin, &Obj::mComSkin>(Skin),
    Kind<ObjComPassiveSkill>(PassiveSkill),
    Kind<ObjComGuideDungeonTip>(GuideDungeonTip),
    Kind<ObjComEpigraph>(Epigraph),
    Cached<ObjComDogMove, &Obj::mComMove>(DogMove, Move),
    Kind<ObjComBallEffect>(BallEffect),
    Kind<ObjComPropGrow>(PropGrow),
    Kind<ObjComPickupRange>(PickupRange),
    Cached<ObjComSceneEpigraph, &Obj::mSceneEpigraph>(SceneEpigraph),
    NoComponent(Bullet),
    Kind<ObjComBulletTrack>(BulletTrack),
    Kind<ObjComWall>(Wall),
    NoComponent(BulletStatic),
    Cached<ObjComFakeBall, &Obj::mComBall>(FakeBall, Ball),
    Kind<ObjComWallBlock>(WallBlock),
    Kind<ObjComStatistics>(Statistics),
    Kind<ObjComMazeMap>(BulletMazeMap),
    Kind<ObjComWallSquare>(WallSquare),
    Kind<ObjComWallCircle>(WallCircle),
    Kind<ObjComSceneBuffCircle>(SceneBuffCircle),
    Kind<ObjComSceneBuffRect>(SceneBuffRect),
    Kind<ObjComScenePortalCircle>(ScenePortalCircle),
    Kind<ObjComScenePortalRect>(ScenePortalRect),
    Kind<ObjComGoal>(Goal),
    Kind<ObjComFlag>(Flag),
    Kind<ObjComSceneProp>(SceneProp),
    Kind<ObjComSceneWaypoint>(SceneWaypoint),
    Kind<ObjComSceneKeeper>(SceneKeeper),
    Kind<ObjComBulletMoveWallBlock>(MoveWallBlock),
};

}  // namespace

// The table is handed over as a template argument, so it must keep static storage; a local table
// would not compile here.
const ComponentKind* FindComponentKind(ObjComType type) {
    return FindKind<kinds>(type);
}

}  // namespace VoWorld
