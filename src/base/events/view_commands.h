/*
 * Defines the orders by which the logic drives how an object looks, sounds and moves on screen.
 * Each order is a small record, and the enumerations above them choose a phase or variant within
 * one. Several records serve both to begin and to end something, told apart by a flag or phase.
 * The fields have defaults, so a sender sets just what differs, and a reader must know which
 * fields count for the chosen variant.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/events/event.h"
#include "base/game/skill_types.h"
#include "base/game/skin_anims.h"
#include "base/math/curves.h"
#include "base/math/vector.h"

namespace VoScheme {
// Declaring these two is enough here because the records hold only pointers to them. Code that
// reads through the pointers must include the full definitions.
struct SScpHeroMVPInfo;
struct SScpSkill;
}  // namespace VoScheme

// What the logic tells the view of an object, as payload of an ObjView event: places and directions in world units,
// speeds in world units per second, times in seconds.

namespace VoBase {

enum class OCMoveType : int32_t { Move = 0, SlipStatic = 1, Slip = 2, Update = 3, StopMove = 4, StopSlip = 5 };
enum class OCBallBeMoveType : int32_t { None = 0, Shoot = 1, HitWall = 2, Portal = 3 };
enum class BCType : int32_t { Start = 0, Move = 1, StopMove = 2, End = 3 };
enum class OCSType : int32_t { Start = 0, Rota = 1, TargetList = 2, Anim = 3, End = 4 };
enum class ObjStaticViewType : int32_t { None = 0, Dizzy = 1, Weak = 2 };
enum class ObjViewEffect : int32_t { Death = 0, Stealth = 1, RoleHide = 2, OnHit = 3 };
enum class OCFXType : int32_t { ConnectData = 0 };
// Order matters around StdMax: Run_Weak, 11, passes a "below StdMax" test and Skill, 13, fails it.
// A new kind with a standard animation therefore has to go before StdMax.
enum class ObjAnimType : int32_t {
    None = 0,
    Idle = 1,
    ReadyPose = 2,
    Ready = 3,
    Win = 4,
    Defeat = 5,
    MVP = 6,
    Run = 7,
    Dizzy = 8,
    WinPose = 9,
    Weak = 10,
    Run_Weak = 11,
    StdMax = 12,  // the values below StdMax have a standard animation
    Skill = 13,
};

// An animation can be given by kind or by name, and a record left at its defaults gives neither.
struct ObjCommandAnim : EventRecord<ObjCommandAnim> {
    ObjAnimType mType = ObjAnimType::None;
    std::string mAnim{};
    bool bStop = false;
    bool bResetAnim = false;
};

struct ObjCommandAudio : EventRecord<ObjCommandAudio> {
    uint32_t nResID = 0;
    bool bStop = false;
    bool bLoop = false;
    bool bFade = false;
};

struct ObjCommandBallAccelerationAffix : EventRecord<ObjCommandBallAccelerationAffix> {
    Vector3 pos{};
    float speed = 0;
    float mAcceleration = 0;
};

// It has no fields, since the type of the record is the whole message.
struct ObjCommandBallBorn : EventRecord<ObjCommandBallBorn> {};

// nType starts as Start, so a record for a later phase must set it explicitly.
struct ObjCommandBallControl : EventRecord<ObjCommandBallControl> {
    BCType nType = BCType::Start;
    uint32_t nControlID = 0;
    float fSpeed = 0;
    float fRange = 0;
    Vector3 mDir{};
};

// The same record begins and ends the following. bStart tells which, and is false unless set.
struct ObjCommandBallFollow : EventRecord<ObjCommandBallFollow> {
    uint32_t followTargetID = 0;
    bool bStart = false;
};

struct ObjCommandBallIdle : EventRecord<ObjCommandBallIdle> {
    bool bStart = false;
    bool bInGoal = false;
};

struct ObjCommandBallKeep : EventRecord<ObjCommandBallKeep> {
    uint32_t mHolerID = 0;
    bool bStart = false;
};

// mParabola is empty unless the shot is curved, so test it before reading the arc. mNormal has a
// meaning only after a bounce off a wall.
struct ObjCommandBallMove : EventRecord<ObjCommandBallMove> {
    Vector3 mDir{};
    Vector3 mPosition{};
    float mSpeed = 0;
    float mAcceleration = 0;
    Vector3 mNormal{};  // of the wall that it bounced off
    float fForce = 0;
    OCBallBeMoveType mBeMoveType = OCBallBeMoveType::None;
    std::optional<KyCircle> mParabola{};  // the arc of a curved shot
};

struct ObjCommandBallWithAnim : EventRecord<ObjCommandBallWithAnim> {
    uint32_t mHolerID = 0;
    bool bStart = false;
};

// The scale is a divisor of speed, not a factor: with 4, one second of game time takes four real
// seconds. The default of 0 is no usable scale, so a record that starts the effect must set it.
struct ObjCommandBulletTime : EventRecord<ObjCommandBulletTime> {
    bool bStart = false;
    int32_t nTimeScale = 0;  // time runs this many times slower
};

struct ObjCommandDeath : EventRecord<ObjCommandDeath> {
    bool bStart = false;
    uint32_t nKillerID = 0;
    uint32_t nDeadID = 0;
    bool bRole = false;  // false for a follower
};

// The objects that a line effect connects.
struct OCFXData {
    OCFXType mDataType = OCFXType::ConnectData;
    // These are object ids, held by value, so the record stays complete when the sender's own list
    // changes.
    std::vector<uint32_t> mConnectData{};
};

// mScale counts only if bIsSetScale is true, and mData is filled only for effects that connect
// objects. Both resource ids travel together, so that the view can pick one by the side of the
// local player.
struct ObjCommandFX : EventRecord<ObjCommandFX> {
    bool bIsCreate = false;
    uint32_t nSerialNumber = 0;
    uint32_t nResID = 0;   // seen on the local player's side
    uint32_t nEResID = 0;  // seen on the other side
    std::optional<OCFXData> mData{};
    bool bIsSetScale = false;
    Vector3 mScale{};
};

struct ObjCommandGoalieMove : EventRecord<ObjCommandGoalieMove> {
    Vector3 pos{};
    bool bStart = false;
};

struct ObjCommandGoalieWeak : EventRecord<ObjCommandGoalieWeak> {
    bool bStart = false;
};

// Speed and kind only; place and direction travel in ObjCommandPosition.
struct ObjCommandMove : EventRecord<ObjCommandMove> {
    float mSpeed = 0;
    OCMoveType mType = OCMoveType::Move;
};

struct ObjCommandPosition : EventRecord<ObjCommandPosition> {
    Vector3 mPos{};
    Vector3 mDir{};
};

struct ObjCommandSetAnim : EventRecord<ObjCommandSetAnim> {
    bool bReset = false;
    std::string szIdle{};
    std::string szDeath{};
    std::string szDizzy{};
    std::string szRun{};
};

struct ObjCommandSetAnimSpeed : EventRecord<ObjCommandSetAnimSpeed> {
    float speed = 0;
};

// mType tells which phase of the skill this is, and with it which of the other fields matter. mScp
// is borrowed, not owned: it may be null, and the row must outlive the record.
struct ObjCommandSkill : EventRecord<ObjCommandSkill> {
    OCSType mType = OCSType::Start;
    SkillType mSkillType = SkillType::Attack;
    Vector3 mSkillDir{};
    Vector3 mSkillPos{};
    const VoScheme::SScpSkill* mScp = nullptr;
    uint8_t mAttackAnimIndex = 0;
    std::vector<uint32_t> nTargetList{};
    std::string mNextAnim{};
};

// With fTime at 1.5 the state ends by itself after one and a half seconds. With 0, the default, it
// lasts until it is stopped.
struct ObjCommandStatic : EventRecord<ObjCommandStatic> {
    bool bStart = false;
    ObjStaticViewType nType = ObjStaticViewType::None;
    float fTime = 0;  // 0 or less: until it is stopped
};

// The two animation types number their values differently: Win is 4 in ObjAnimType but 3 in
// ESkinAnimType. Never cast one to the other. mvpInfo is borrowed and is null unless set.
struct ObjCommandViewActionAnim : EventRecord<ObjCommandViewActionAnim> {
    ObjAnimType animType = ObjAnimType::None;
    ESkinAnimType skinAnimType = ESkinAnimType::Idle;
    const VoScheme::SScpHeroMVPInfo* mvpInfo = nullptr;
};

struct ObjCommandViewBorn : EventRecord<ObjCommandViewBorn> {
    bool bStart = false;
    float fDelay = 0;
};

struct ObjCommandViewEffect : EventRecord<ObjCommandViewEffect> {
    ObjViewEffect nEffect = ObjViewEffect::Death;
    bool bAdd = false;
    uint32_t nHitResID = 0;
    uint32_t nPlayID = 0;
};

struct ObjCommandWeak : EventRecord<ObjCommandWeak> {
    bool bStart = false;
};

struct ObjCommandYFly : EventRecord<ObjCommandYFly> {
    float speed = 0;  // upward, at the start
    float g = 0;
};

}  // namespace VoBase
