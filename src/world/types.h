#pragma once

#include <cstdint>
#include <functional>

// What every header of the world model may name without including it.

namespace VoBase {
class LSEventEngine;
}  // namespace VoBase

namespace VoScheme {
enum class PlayModel : uint32_t;
struct SScpBuff;
struct SScpClient;
struct SScpDungeon;
struct SScpHeroSkin;
struct SScpRole;
struct SScpScene;
struct SScpSceneSkill;
struct SScpSkill;
class SkillComParam;
}  // namespace VoScheme

namespace VoWorld {

using namespace VoBase;
using namespace VoScheme;

class Buff;
class Collision;
class CollisionGoal;
class CollisionGoalie;
class CollisionWaterWall;
class GroundManager;
class IScoring;
class ISceneView;
class MatchWorld;
class Obj;
class ObjCom;
class ObjComAI;
class ObjComBall;
class ObjComBase;
class ObjComBuff;
class ObjComBulletTime;
class ObjComCamp;
class ObjComMove;
class ObjComProp;
class ObjComSceneEpigraph;
class ObjComSkill;
class ObjComSkin;
class ObjManager;
class SceneSkillManager;
struct BulletForm;
struct MoveStep;
struct SObjComBulletInit;
struct SObjComBulletJokerBallInit;
struct SObjInit;
struct SkillComParam_Range;
struct SkillScan;

// Gives a new object the component that makes it what it is.
using AddComTo = std::function<void(Obj&)>;

}  // namespace VoWorld
