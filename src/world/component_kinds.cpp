#include "world/component_kinds.h"

#include <array>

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
constexpr ComponentKind Cached(ObjComType type, const char* name, ObjComType storedUnder) {
    return {type, name, storedUnder, []() -> std::unique_ptr<ObjCom> { return std::make_unique<Com>(); },
            [](Obj& owner, ObjCom* com) { owner.*field = static_cast<Com*>(com); }};
}
template <class Com, auto field>
constexpr ComponentKind Cached(ObjComType type, const char* name) {
    return Cached<Com, field>(type, name, type);
}
template <class Com>
constexpr ComponentKind Kind(ObjComType type, const char* name, ObjComType storedUnder) {
    return {type, name, storedUnder, []() -> std::unique_ptr<ObjCom> { return std::make_unique<Com>(); }, nullptr};
}
template <class Com>
constexpr ComponentKind Kind(ObjComType type, const char* name) {
    return Kind<Com>(type, name, type);
}

// A kind that others derive from.
constexpr ComponentKind NoComponent(ObjComType type, const char* name) {
    return {type, name, type, nullptr, nullptr};
}

using enum ObjComType;

// Every kind of component, by number. A variant names the kind that it is stored under as well.
constexpr ComponentKind kinds[] = {
    Cached<ObjComBase, &Obj::mComBase>(Base, "Base"),
    Cached<ObjComAI, &Obj::mComAI>(AI, "AI"),
    Cached<ObjComMove, &Obj::mComMove>(Move, "Move"),
    Cached<ObjComSkill, &Obj::mComSkill>(Skill, "Skill"),
    Cached<ObjComCamp, &Obj::mComCamp>(Camp, "Camp"),
    Cached<ObjComProp, &Obj::mComProp>(Prop, "Prop"),
    Cached<ObjComBuff, &Obj::mComBuff>(Buff, "Buff"),
    Cached<ObjComBall, &Obj::mComBall>(Ball, "Ball"),
    Kind<ObjComGoalie>(Goalie, "Goalie"),
    Kind<ObjComCollision>(Collision, "Collision"),
    Kind<ObjComFollow>(Follow, "Follow"),
    Kind<ObjComFollow_Dog>(Follow_Dog, "Follow_Dog", Follow),
    Cached<ObjComBuffFollow, &Obj::mComBuff>(BuffFollow, "BuffFollow", Buff),
    Kind<ObjComBulletTime>(BulletTime, "BulletTime"),
    Kind<ObjComPathFinder>(PathFinder, "PathFinder"),
    Cached<ObjComSkin, &Obj::mComSkin>(Skin, "Skin"),
    Kind<ObjComPassiveSkill>(PassiveSkill, "PassiveSkill"),
    Kind<ObjComGuideDungeonTip>(GuideDungeonTip, "GuideDungeonTip"),
    Kind<ObjComEpigraph>(Epigraph, "Epigraph"),
    Cached<ObjComDogMove, &Obj::mComMove>(DogMove, "DogMove", Move),
    Kind<ObjComBallEffect>(BallEffect, "BallEffect"),
    Kind<ObjComPropGrow>(PropGrow, "PropGrow"),
    Kind<ObjComPickupRange>(PickupRange, "PickupRange"),
    Cached<ObjComSceneEpigraph, &Obj::mSceneEpigraph>(SceneEpigraph, "SceneEpigraph"),
    NoComponent(Bullet, "Bullet"),
    Kind<ObjComBulletTrack>(BulletTrack, "BulletTrack"),
    Kind<ObjComWall>(Wall, "Wall"),
    NoComponent(BulletStatic, "BulletStatic"),
    Cached<ObjComFakeBall, &Obj::mComBall>(FakeBall, "FakeBall", Ball),
    Kind<ObjComWallBlock>(WallBlock, "WallBlock"),
    Kind<ObjComStatistics>(Statistics, "Statistics"),
    Kind<ObjComMazeMap>(BulletMazeMap, "BulletMazeMap"),
    Kind<ObjComWallSquare>(WallSquare, "WallSquare"),
    Kind<ObjComWallCircle>(WallCircle, "WallCircle"),
    Kind<ObjComSceneBuffCircle>(SceneBuffCircle, "SceneBuffCircle"),
    Kind<ObjComSceneBuffRect>(SceneBuffRect, "SceneBuffRect"),
    Kind<ObjComScenePortalCircle>(ScenePortalCircle, "ScenePortalCircle"),
    Kind<ObjComScenePortalRect>(ScenePortalRect, "ScenePortalRect"),
    Kind<ObjComGoal>(Goal, "Goal"),
    Kind<ObjComFlag>(Flag, "Flag"),
    Kind<ObjComSceneProp>(SceneProp, "SceneProp"),
    Kind<ObjComSceneWaypoint>(SceneWaypoint, "SceneWaypoint"),
    Kind<ObjComSceneKeeper>(SceneKeeper, "SceneKeeper"),
    Kind<ObjComBulletMoveWallBlock>(MoveWallBlock, "MoveWallBlock"),
};

constexpr auto ByNumber() {
    std::array<const ComponentKind*, static_cast<size_t>(Max)> found{};
    for (const ComponentKind& kind : kinds)
        found[static_cast<size_t>(kind.type)] = &kind;
    return found;
}
constexpr auto kindsByNumber = ByNumber();

}  // namespace

const ComponentKind* FindComponentKind(ObjComType type) {
    const auto number = static_cast<size_t>(type);
    return number < kindsByNumber.size() ? kindsByNumber[number] : nullptr;
}

}  // namespace VoWorld
