/*
 * Gives the shared numbering of sides, skills, buffs, statistics and conditions, and the records
 * that describe the players of a match. Enumerations wrapped in a struct keep their names scoped
 * yet convert to integers, so they can index arrays directly; the "enum class" ones need a cast.
 * Two of the wrapped ones size arrays in SMatchHero through their Max value. SMatchPlayers owns
 * the heroes jointly with whoever has asked for one by user id.
 */
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// Numbers and records that several parts of the game speak about.

namespace VoBase {

// Sides are masks, so that an enemy test is one "and".
struct ObjCamp {
    // Each side needs a bit of its own, or the test breaks: Camp1 & Camp2 is 1 & 2, which is 0,
    // while Camp1 & CampNone is 1. A further side would take 16, not 5.
    enum : uint32_t {
        Camp1 = 1,
        Camp2 = 2,
        Camp3 = 4,
        Camp4 = 8,
        CampNone = 0x7fffffff,  // shares a bit with every side
    };
};

// These index arrays and tables, so they turn into plain numbers by themselves.
struct TeamTypes {
    // None is -1 and so must be ruled out before the value is used as an index. Max is the number
    // of real sides. These are not camp masks: Home is 0, whereas Camp1 is 1.
    enum Value : int32_t {
        None = -1,
        Home = 0,
        Away = 1,
        Max = 2,
    };
};
using TeamType = TeamTypes::Value;

struct SkillTypes {
    enum Value : int32_t {
        Attack = 0,
        ActorSkill = 1,
        Ultimate = 2,
        Shoot = 3,
        Passive = 4,
        // Sizes SMatchHero::nSkillID, so a type added before it must raise it too.
        Max = 5,
    };
};
using SkillType = SkillTypes::Value;

struct EStatisticsTypes {
    // Values below Max are dense enough for a table of 40 entries, though 19 has no name. The
    // values after Max lie far outside such a table, so check the range before using one as an
    // index.
    enum Value : int32_t {
        KillNum = 0,
        killMulti = 1,
        killContinuity = 2,
        PassBallNomal = 3,
        PassBallPrecise = 4,
        PassBallMaster = 5,
        GrabBall = 6,
        HoldDoor = 7,
        Score = 8,
        KillAssist = 9,
        ScoreAssist = 10,
        Revenge = 11,
        StopKillContinuity = 12,
        Aced = 13,
        Dead = 14,
        OutputDmg = 15,
        InputDmg = 16,
        ShootDoor = 17,
        Rescue = 18,
        GoalFail = 20,
        KillContinuityMax = 21,
        TripleKill = 22,
        DoSkill1 = 23,
        DoSkill2 = 24,
        HeroID = 25,
        DragShoot = 26,
        ClickShoot = 27,
        DragPass = 28,
        ClickPass = 29,
        ShootBeGrab = 30,
        ShootBeKeeper = 31,
        PassFail = 32,
        PassSuccess = 33,
        PassSelf = 34,
        KeepBallCount = 35,
        KeepBallSec = 36,
        DoSkill0 = 37,
        DoubleKill = 38,
        LastShoot = 39,
        Max = 40,
        Ready = 100,
        GO = 101,
        NotAI = 102,
        // The tips run without a gap, so tip n is 199 + n: tip 1 is 200 and tip 20 is 219.
        GuideDungeonTip1 = 200,
        GuideDungeonTip2 = 201,
        GuideDungeonTip3 = 202,
        GuideDungeonTip4 = 203,
        GuideDungeonTip5 = 204,
        GuideDungeonTip6 = 205,
        GuideDungeonTip7 = 206,
        GuideDungeonTip8 = 207,
        GuideDungeonTip9 = 208,
        GuideDungeonTip10 = 209,
        GuideDungeonTip11 = 210,
        GuideDungeonTip12 = 211,
        GuideDungeonTip13 = 212,
        GuideDungeonTip14 = 213,
        GuideDungeonTip15 = 214,
        GuideDungeonTip16 = 215,
        GuideDungeonTip17 = 216,
        GuideDungeonTip18 = 217,
        GuideDungeonTip19 = 218,
        GuideDungeonTip20 = 219,
        Win = 10000,
    };
};
using EStatisticsType = EStatisticsTypes::Value;

// The words of SMatchHero::HeroInfo.
struct HeroPubProps {
    // The positions are a fixed layout: changing a number makes the accessors of SMatchHero read
    // another word. Max is the length of that array, so it must stay one above the last index.
    enum Value : int32_t {
        ID = 0,
        Exp = 1,
        Level = 2,
        Skin = 3,
        HeroSkillCom_0 = 4,
        HeroSkillCom_1 = 5,
        HeroSkillCom_2 = 6,
        MVPShow = 7,
        StartShow = 8,
        ShootFX = 9,
        Emoji_0 = 10,
        Emoji_1 = 11,
        Emoji_2 = 12,
        Emoji_3 = 13,
        CptveLevel = 14,
        CptveScore = 15,
        CptveCount = 16,
        CptveWinCount = 17,
        Max = 18,
    };
};
using HeroPubProp = HeroPubProps::Value;

struct ESkinAnimTypes {
    // The numbers match their order from 0 to 8, so a table of Max entries has one place for each
    // occasion.
    enum Value : int32_t {
        Idle = 0,
        Goal = 1,
        Defeat = 2,
        Win = 3,
        OverWin = 4,
        OverFail = 5,
        Show = 6,
        Ready = 7,
        MVP = 8,
        Max = 9,
    };
};
using ESkinAnimType = ESkinAnimTypes::Value;

// The links to the servers.
struct NetClientIDs {
    // The underlying type is unsigned, so there is no -1 here to stand for "no link".
    enum Value : uint32_t {
        Login = 0,
        Base = 1,
        Combat = 2,
        Max = 3,
    };
};
using NetClientID = NetClientIDs::Value;

// Who decides for an object.
struct ObjAITypes {
    enum Value : int32_t {
        None = 0,
        State = 1,
        BT = 2,
        State_Dog = 3,
        Max = 4,
    };
};
using ObjAIType = ObjAITypes::Value;

enum class SkillDamageType : int32_t {
    Attack = 0,
    Skill = 1,
    Charge = 2,
    MoveCharge = 3,
    HPConvertDamage = 4,
};

// The kinds run from 0 to 13 without a gap, which lets Max serve as a table size.
enum class SkillRangeType : int32_t {
    None = 0,
    Single = 1,
    Circle = 2,
    Sector = 3,
    Rect = 4,
    Circle2 = 5,
    Arrow = 6,
    LineWall = 7,
    RandomSector = 8,
    Circle_Arrow = 9,
    ParabolaShoot = 10,
    Rect2 = 11,
    Ring = 12,
    SectorRing = 13,
    Max = 14,
};

// Zero means All, not None, so a zeroed field selects everything. "No target" has to be written as
// -1 explicitly.
enum class SkillScanTargetType : int32_t {
    None = -1,
    All = 0,
    Enemy = 1,
    Teammate = 2,
    TeammateWithSelf = 3,
    AllBall = 4,
    Ball = 5,
    FakeBall = 6,
};

enum class SkillLineWallDirType : int32_t {
    None = 0,
    Horizontal = 1,
    Vertical = 2,
};

// Counting starts at 1, so a zero matches none of these conditions.
enum class SkillConditionType : int32_t {
    SelfKeepBall = 1,
    TeamKeepBall = 2,
    EnemyKeepBall = 3,
    NoneKeepBall = 4,
    SkillRangeTargetCheck = 5,
    HPPercent = 6,
    DogStateCheck = 7,
    DogDeathCheck = 8,
    MoveSpeedCheck = 9,
};

// The building blocks of a skill: logic first, then what the view shows.
enum class SkillComType : int32_t {
    // The numbers have gaps, such as 13, 20 and 51, so a loop over the range meets values without
    // a name.
    Base = 0,
    Channel = 1,
    Range = 2,
    Damage = 3,
    Buff = 4,
    Shoot = 5,
    Bullet = 6,
    BulletDamage = 7,
    BulletBuff = 8,
    BulletTrack = 9,
    Slip = 10,
    Wall = 11,
    BulletRollBack = 12,
    JokerTrap = 14,
    JokerBall = 15,
    WallBlock = 16,
    Loop = 17,
    BulletAOE = 18,
    Backstab = 19,
    Cutting = 21,
    BulletCollider = 23,
    Shoot2 = 24,
    BulletShoot = 25,
    BulletEjector = 26,
    MazeMap = 27,
    FollowTarget = 28,
    BulletHook = 29,
    BulletAura = 30,
    UnStealth = 32,
    ReverseShoot = 33,
    BulletFollowAOE = 34,
    BulletTargetPointAOE = 35,
    WallSquare = 36,
    BulletFollowBall = 37,
    BulletTime = 38,
    WallCircle = 39,
    BulletRebound = 40,
    SceneObjCreator = 41,
    BulletYoyo = 42,
    BulletConveyorBelt = 43,
    RandomDirSlip = 44,
    BulletPenetrate = 45,
    ReviveTeam = 46,
    BulletHPSwap = 47,
    MusicArea = 48,
    MusicBox = 49,
    MusicCrazy = 50,
    WaterArea = 53,
    WaterWall = 54,
    WaterColumn = 55,
    BulletLockInRange = 56,
    Baseball = 57,
    Cowboy = 58,
    BulletRectArea = 59,
    FreeDog = 60,
    ThrowDog = 61,
    // Divides the two groups: a logic block is below 62, and a view block lies between ViewStart
    // and Max. ThrowDog, 61, is logic, and FX, 1002, is view. A new logic block must stay below
    // this bound, which has to grow with it.
    LogicMax = 62,
    ViewStart = 1000,
    Anim = 1001,
    FX = 1002,
    Audio = 1003,
    Shake = 1004,
    Hit = 1005,
    BulletHit = 1006,
    AnimSpeed = 1008,
    BulletExplode = 1009,
    AnimMoveSpeed = 1010,
    Max = 1011,
    // Lies beyond Max, so a range check against Max rejects it and it needs handling of its own.
    OnConjure = 10007,
};

// Stored in 16 bits and numbered without gaps from 0 to 60, so Max is also the count of types.
enum class BuffType : uint16_t {
    Base = 0,
    Static = 1,
    Speed = 2,
    SpeedComplex = 3,
    SkillDamage = 4,
    SpecifyDamage = 5,
    RoleRevive = 6,
    Slip = 7,
    PickFly = 8,
    DamageReduceCD = 9,
    BallKeep = 10,
    VertigoShield = 11,
    PropPercent = 12,
    BallControl = 13,
    DestroyerTransform = 14,
    Teleport = 15,
    Stealth = 16,
    SlipEnemyScan = 17,
    SlipEnemyScanNearest = 18,
    Cutting = 19,
    SlipEnemyDrag = 20,
    Tornado = 21,
    DmgToHP = 22,
    HPRecoverHalo = 23,
    ChargeShoot = 24,
    ChangeSkill = 25,
    ShooterHalo = 26,
    ReverseAction = 27,
    DmgMaxAddBuff = 28,
    SilenceSkill = 29,
    Summon = 30,
    TransferToGoal = 31,
    Cure = 32,
    BlindScreen = 33,
    ShootSpeed = 34,
    BulletTime = 35,
    AddBuffToTargets = 36,
    AttackWithSkill = 37,
    CameraEffectFX = 38,
    RobBall = 39,
    DropBall = 40,
    ChannelUnbreak = 41,
    SendEmoji = 42,
    ChangeProp = 43,
    SwitchPos = 44,
    EnergyOverflow = 45,
    BallDonotRob = 46,
    EnergyRecoverHalo = 47,
    SetPropFlag = 48,
    SkillCDSpeed = 49,
    LostHPToDmg = 50,
    LostHPPercent = 51,
    SkillNormalRange = 52,
    SkillCD = 53,
    WaterColumn = 54,
    EffectDamage = 55,
    DotDamage = 56,
    ResetSkillCount = 57,
    PassBallToCreator = 58,
    KeeperDropBall = 59,
    Suicide = 60,
    Max = 61,
};

enum class BuffExeType : uint8_t {
    Base = 0,
    Flash = 1,
    Times = 2,
    Keep = 3,
};

// A buff's effects; one further stands the one that enemies see.
struct BuffFXTypes {
    // The steps of two leave room for the enemy's variant at the next index: Keep is 2 for the own
    // side and 3 for enemies. Keep2 therefore uses 6 and 7, which makes Max 8 rather than 4.
    enum Value : int32_t {
        Start = 0,
        Keep = 2,
        End = 4,
        Keep2 = 6,
        Max = 8,
    };
};
using BuffFXType = BuffFXTypes::Value;

// What a buff that is there does when another of its group comes: nothing, end, refuse it.
enum class BuffRelation : int32_t {
    // The value describes the buff already present, not the newcomer: Delete ends the old one,
    // while Invalid keeps it and turns the new one away.
    Defalt = 0,
    Delete = 1,
    Invalid = 2,
};

enum class PassiveSkillEventType : int32_t {
    PickUpSceneProp = 1,
    Killer = 2,
    Damager = 3,
    Cure = 4,
    BeCure = 5,
    PickUpBall = 6,
    UseSkill = 7,
    Death = 8,
    DogStatusChange = 9,
};

// Similar names have other numbers in the other condition lists: HPPercent is 8 here, 6 in
// SkillConditionType and 7 in GuideDungeonTipConditionType. A number makes sense only together
// with its own list.
enum class PassiveSkillConditionType : int32_t {
    MoveDirWithDoor = 1,
    DisWithSceneSide = 2,
    MoveLength = 3,
    NobodyInMyRange = 4,
    KeepBall = 5,
    IsMoving = 6,
    DisWithSceneCenter = 7,
    HPPercent = 8,
    IsWeak = 9,
    IsStealth = 10,
    MoveSpeedAddPercent = 11,
    IsAtHalfScene = 12,
    HaveMineLightWall = 13,
    HaveMusicBox = 14,
};

// ChangeProp is 3 here but 43 in BuffType, so an action number can't be used as a buff type.
enum class PassiveSkillActionType : int32_t {
    AddBuff = 1,
    ChangeMoveSpeed = 2,
    ChangeProp = 3,
    ChangePropPercent = 4,
    SkillCDSpeed = 5,
    AddSlowArea = 6,
    SetAnim = 7,
    AddEmoji = 8,
    MoveSpeedWithLength = 9,
    SkillCoolDown = 10,
    Water = 11,
    DoSkill = 12,
    AddBuffToSameDirTarget = 13,
    DogDmg = 14,
    AddBuffToDogWhenDie = 15,
    DogChangeStatus = 16,
};

// The first three values agree with SkillConditionType, but from 4 on they part: EnemyInRange
// here, NoneKeepBall there.
enum class GuideDungeonTipConditionType : int32_t {
    SelfKeepBall = 1,
    TeamKeepBall = 2,
    EnemyKeepBall = 3,
    EnemyInRange = 4,
    OutRangeDoor = 5,
    DisKeeper = 6,
    HPPercent = 7,
    NearlyEnemyDoor = 8,
    NearlySelfDoor = 9,
    Death = 10,
    HoldInvincible = 11,
};

// The range of one skill type, as the player's display shows it and skills and AI use it.
struct SSkillRangeInfo {
    // The defaults describe no range at all, with every length at 0. The target type still starts
    // as All, so test nRangeType, not nTargetType, to see whether a range was set.
    SkillRangeType nRangeType = SkillRangeType::None;
    int32_t nNormalRange = 0;
    int32_t nAIRange = 0;
    SkillScanTargetType nTargetType = SkillScanTargetType::All;
    int32_t nSectorAngle = 0;
    int32_t nRectWidth = 0;
    int32_t nCircle2Range = 0;
    int32_t nScanRange = 0;
    SkillLineWallDirType nDirType = SkillLineWallDirType::None;
    int32_t nShootMaxAmplitude = 0;
    int32_t nShootMaxAmplitudeTime = 0;
};

// One player of a match.
struct SMatchHero {
    uint32_t nUserID = 0;  // also the id of the hero's object
    // Starts as all zeros, so nHeroID() and nSkinID() return 0 until it is filled.
    std::array<uint32_t, HeroPubProp::Max> HeroInfo{};
    std::string szName;
    uint32_t nHeadID = 0;
    uint32_t nHeadDec = 0;
    uint32_t nCamp = 0;
    uint8_t nProgress = 0;  // of loading, in percent
    bool bIsReady = false;
    bool bAI = false;
    uint32_t nAIID = 0;
    uint8_t nBoxRandom = 0;
    uint32_t nMedalLevel = 0;
    std::vector<uint32_t> ChipAry;
    // Indexed by SkillType: the id for Ultimate is nSkillID[2].
    std::array<uint32_t, SkillType::Max> nSkillID{};
    // Kept apart from the Level word of HeroInfo, so a change to one leaves the other as it was.
    int32_t nRoleLevel = 0;  // in this match

    // Reads a word by its position: if HeroInfo begins with 7, 0, 5, 12, this gives 7 and
    // nSkinID() gives 12.
    uint32_t nHeroID() const { return HeroInfo[HeroPubProp::ID]; }
    uint32_t nSkinID() const { return HeroInfo[HeroPubProp::Skin]; }
};

// Shared with the events that name a player, which may be heard after the match.
struct SMatchPlayers {
    // Null for who doesn't play.
    std::shared_ptr<SMatchHero> Get(uint32_t nUserID) const {
        // Searches from the front, so the first entry wins if an id occurs twice. Every entry is
        // dereferenced, so the list must not hold a null pointer.
        for (const auto& hero : heros)
            if (hero->nUserID == nUserID) return hero;
        // Also the result for an empty list, so callers must test the pointer before using it.
        return nullptr;
    }

    // Get() hands out a further shared owner, so clearing this list doesn't destroy a hero that
    // someone still holds. Such a holder shares the same object, and sees later changes to it.
    std::vector<std::shared_ptr<SMatchHero>> heros;
};

}  // namespace VoBase
