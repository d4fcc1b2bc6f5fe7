/*
 * Turns the number of a component kind into what is needed to make it and attach it to an object.
 * The table is built from small constexpr templates, and FindComponentKind looks a number up in
 * it. Each entry that can be made has a factory for an empty component; some also have a function
 * that writes the component into a typed field of the owner. A variant takes the place and the
 * field of another kind, so code that reads mComMove also works with ObjComDogMove.
 */
#include "world/component_kinds.h"

#include "world/ai_component.h"
#include "world/area_list.h"
#include "world/ball.h"
#include "world/ball_effects.h"
#include "world/buff_holder.h"
#include "world/bullet_time.h"
#include "world/camp.h"
#include "world/chips.h"
#include "world/following.h"
#include "world/goal.h"
#include "world/goalie.h"
#include "world/growth.h"
#include "world/kind_list.h"
#include "world/maze.h"
#include "world/movement.h"
#include "world/obj.h"
#include "world/path_finding.h"
#include "world/pickup_range.h"
#include "world/property.h"
#include "world/scene_objects.h"
#include "world/skill/tracking_bullet.h"
#include "world/skill_component.h"
#include "world/skin.h"
#include "world/statistics.h"
#include "world/wall_components.h"

namespace VoWorld {

namespace {

// A kind whose component objects also keep in a field: Cached<ObjComBase, &Obj::mComBase>.
template <class Com, auto field>
constexpr ComponentKind Cached(ObjComType type, ObjComType storedUnder) {
    // The field is a template argument, so neither lambda captures anything and both convert to
    // plain function pointers. The static_cast isn't checked: com must come from the same entry's
    // factory. A null com sets the field to null.
    return {type, storedUnder, []() -> std::unique_ptr<ObjCom> { return std::make_unique<Com>(); },
            [](Obj& owner, ObjCom* com) { owner.*field = static_cast<Com*>(com); }};
}
template <class Com, auto field>
constexpr ComponentKind Cached(ObjComType type) {
    // Cached<ObjComMove, &Obj::mComMove>(Move) is stored under Move itself, while DogMove uses the
    // longer form to go under Move too.
    return Cached<Com, field>(type, type);
}
template <class Com>
constexpr ComponentKind Kind(ObjComType type, ObjComType storedUnder) {
    // The cache function is null here, so whoever attaches a component has to test it before
    // calling it.
    return {type, storedUnder, []() -> std::unique_ptr<ObjCom> { return std::make_unique<Com>(); }, nullptr};
}
template <class Com>
constexpr ComponentKind Kind(ObjComType type) {
    return Kind<Com>(type, type);
}

// A kind that others derive from.
constexpr ComponentKind NoComponent(ObjComType type) {
    // Such a number has an entry, but nothing can be made from it. Bullet and BulletStatic are
    // listed this way, so create has to be tested before it is called.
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

const ComponentKind* FindComponentKind(ObjComType type) {
    // The entry belongs to the constant table, so callers must not free it.
    return FindKind<kinds>(type);
}

}  // namespace VoWorld
