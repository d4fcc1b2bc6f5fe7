#pragma once

#include <cstdint>

namespace VoBase {

// The group of an event.
enum class VoEventID : uint16_t {
    Net = 1,
    Scp = 2,
    Resource = 3,
    Combat = 4,
    Obj = 5,
    ObjView = 6,
    SceneView = 7,
    Clients = 8,
    Camera = 9,
    Broadcast = 10,
    Login = 11,
    Guide = 12,
};

// The event within its group; the numbers start again in each group. The comment after an event names the record that
// it carries. Scripts know an event by its line in app/lua/bindings/enumerations.cpp.
enum class VoEventType : uint8_t {
    // Net: the source is the link's NetClientID.
    NetConnecting = 1,
    NetConnected = 2,
    NetHandshakeDone = 3,
    NetClose = 4,
    NetError = 5,

    // Scp
    ScpLoadDone = 1,
    LuaLoadDone = 2,
    VersionLoadDone = 3,
    PerformanceTestDone = 4,
    AILoadDone = 5,  // the source is the behaviour tree's id
    LuaLoadError = 6,

    // Resource: the source is the resource's id.
    ResLoadDone = 1,  // SResourceLoadContext or none
    UILoginLoadDone = 2,
    UILoadDone = 3,  // SUILoadDoneContext
    ResLoadError = 4,

    // Combat
    CombatReadyFromBattleServer = 1,
    CombatPreview = 2,
    CombatReady = 3,
    CombatStartCD = 4,  // SCombatReadyContext
    CombatPlaying = 5,
    CombatCelebrate = 6,  // SBallShotContext
    CombatEnd = 7,        // SCombatWinContext
    CombatWin = 8,        // SCombatWinContext
    CombatTimeOver = 9,
    CombatNormalTimeOver = 10,
    CombatOverPreview = 11,
    CombatMVP = 12,
    CombatMVPSlow = 13,
    CombatRelease = 14,
    StatisticsEvent = 15,  // SStatisticsEventArgsContext
    CombatReleaseFromServer = 16,
    DungeonRelease = 17,
    CombatPause = 18,  // SCombatPauseContext
    CombatClose = 19,  // SCombatCloseContext
    CombatReconnection = 20,

    // Obj: the source is the object concerned.
    ObjSkillDamage = 1,     // SObjSkillDamageContext
    ObjHPChange = 2,        // SObjHPChangeContext
    BallShot = 3,           // SBallShotContext
    BallHitBorder = 4,      // SObjHitBorder
    ObjHitBorder = 5,       // SObjHitBorder
    ObjDeath = 6,           // ObjCommandDeath
    ObjPickUpBall = 7,      // SPickUpBallContext
    ObjGrabBall = 8,        // SGrabBallContext
    CollisionCreate = 9,    // SCollisionContext
    CollisionRelease = 10,  // SCollisionContext
    ObjRevive = 11,
    ObjDoSkill = 12,  // SObjDoSkillContext
    ObjUnStealth = 13,
    SkillChannelDone = 14,
    AIPathGridChange = 15,
    ObjPickUpSceneProp = 16,  // SObjPickUpScenePropContext
    ObjCure = 17,             // SBuffCureContext
    ObjMusicBoxFlagChange = 18,
    ObjDogStatusChange = 19,

    // ObjView: the source is the object whose view is to act.
    ObjResLoadDone = 1,
    PlayAnim = 2,    // ObjCommandAnim
    ObjMove = 3,     // ObjCommandMove; SBallShotContext from source 0
    BallMove = 4,    // ObjCommandBallMove
    BallFollow = 5,  // ObjCommandBallFollow
    ObjSkill = 6,    // ObjCommandSkill
    ObjFX = 7,       // ObjCommandBallIdle, ObjCommandFX
    ObjAudio = 8,    // ObjCommandAudio or none
    BallKeep = 9,    // ObjCommandBallKeep
    ObjSetPos = 10,  // ObjCommandPosition
    OnBallHolderInPenalty = 11,
    OnBallHolderOutPenalty = 12,
    Death = 13,       // ObjCommandDeath
    HPChange = 14,    // SObjHPChangeContext
    GoalieMove = 15,  // ObjCommandGoalieMove
    YFly = 16,        // ObjCommandYFly
    Static = 17,      // ObjCommandStatic
    ViewEffect = 18,  // ObjCommandViewEffect
    BallBorn = 19,    // ObjCommandBallBorn
    HoldBall = 20,    // SHoldBallContext
    OnHit = 21,       // SBulletHookHitViewContext, SObjViewOnHitContext or none
    ViewEnd = 22,
    BallReflect = 23,                  // SBallReflectContext
    BallControl = 24,                  // ObjCommandBallControl
    SetAnims = 25,                     // ObjCommandSetAnim
    ObjBorn = 26,                      // ObjCommandViewBorn
    Weak = 27,                         // ObjCommandWeak
    SetAnimSpeed = 28,                 // ObjCommandSetAnimSpeed
    BulletTime = 29,                   // ObjCommandBulletTime
    BallChangeAffixAcceleration = 30,  // ObjCommandBallAccelerationAffix
    OnAddBuff = 31,                    // SObjViewOnAddBuffContext
    BulletTimeStart = 32,
    BulletTimeEnd = 33,
    RoleRevive = 34,         // SReviveContext
    RoleReviveExecute = 35,  // SRoleReviveExecuteContext
    EnergyFull = 36,
    EnergyClear = 37,
    BallWithAnim = 38,  // ObjCommandBallWithAnim
    BulletCooldown = 39,
    ObjTeleport = 40,
    GoalieWeak = 41,         // ObjCommandGoalieWeak
    ActionAnim = 42,         // ObjCommandViewActionAnim
    RoleReviveDone = 43,     // SRoleReviveDoneContext
    WayPoint = 44,           // SWaypointContext
    BulletYoyoBack = 45,     // SBulletYoyoBackContext
    BallRobBallCD = 46,      // SObjCommandBallRobBallCDContext
    PlayerReviveCD = 47,     // SObjCommandPlayerReviveCDContext
    PickupRange = 48,        // SPickupRangeContext
    MusicBoxChange = 49,     // SSceneLightingContext
    BulletLockInRange = 50,  // SBulletLockInRangeContext
    GrowEffect = 51,         // SGrowEffectContext

    // SceneView
    SceneLoadDone = 1,
    BallShotFX = 2,  // SSceneViewBallShotFXContext
    WillGoal = 3,
    GoalFail = 4,
    SceneLighting = 5,  // SSceneLightingContext
    AddFX = 6,          // SSceneFXContext
    BallIdle = 7,
    RoleLevelUp = 8,

    // Clients
    LoginDone = 1,
    MatchSuccess = 2,
    StartChooseHero = 3,  // SMatchStartChooseHeroContext
    BattleLoginDone = 4,
    LoadProgressUpdate = 5,
    ReadyUpdate = 6,
    MatchDone = 7,
    WaitStartLoad = 8,
    StartLoad = 9,
    Connect2LoginDone = 10,
    RefreshBuddyList = 11,
    RefreshBuddyApplyList = 12,
    BuddySearchDone = 13,

    // Camera
    CameraMVPDone = 1,
    CameraShake = 2,         // SCameraShakeContext
    CameraEffect = 3,        // SCameraEffectContext
    SkillCloseUp = 4,        // SCameraSkillCloseUpContext
    CameraFollowBall = 5,    // SCameraFollowBallContext
    DragScreen = 6,          // SDragScreenContext
    SwitchCameraFollow = 7,  // SSwitchCameraFollowContext
    JumpCombatMVP = 8,
    CameraFollowShooter = 9,  // SCameraFollowBallContext
    SwitchDragScreen = 10,    // SSwitchDragScreenContext

    // Login
    Login_RegisterSuccess = 1,
    Login_RegisterError = 2,
    Login_LoginSuccess = 3,
    Login_LoginError = 4,
    Login_NewActor = 5,
    Login_NewActorError = 6,
    Login_Login3rdError = 7,
    Login_Login3rdNotRight = 8,
    Login_Notice = 9,
    Login_NoticeError = 10,
    Login_ServerList = 11,
    Login_ServerListError = 12,

    // Guide
    GuideFinish = 1,
    GuideMoveToWaypoint = 2,
    GuideUseSkill = 3,
    GuideCelebrate = 4,
    GuideBallKeep = 5,
};

// Cast to VoEventType, these are the events of the group Broadcast. All carry SBroadcastContext.
enum class BroadcastOptionType : uint8_t {
    None = 0,
    Face = 1,
    CombatInstruct = 2,
    Emoji = 3,
};

}  // namespace VoBase
