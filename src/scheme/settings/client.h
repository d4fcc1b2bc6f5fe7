#pragma once

#include <array>
#include <map>

#include "base/events/camera_records.h"
#include "base/game/statistics_types.h"
#include "scheme/reading/attributes.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// An effect as the viewer's own side sees it, and as the other side does. 0: none.
struct SFXID {
    uint32_t nID = 0;
    uint32_t nEID = 0;
};

struct FXBallTypes {
    enum Value : int32_t {
        Idle = 0,
        Hold = 1,
        HoldFoot = 2,
        Shoot = 3,
        InShoot = 4,
        BeHit = 5,
        DoorHit = 6,
        DoorIn = 7,
        Pickup = 8,
        Born = 9,
        ShowBig = 10,
        ShowSmall = 11,
        HitWall = 12,
        Portal = 13,
        Max,
    };
};
using FXBallType = FXBallTypes::Value;

struct FXRoleTypes {
    enum Value : int32_t {
        Death = 0,
        Huan = 1,  // the ring under a hero
        SparkleHuan = 2,
        NormalGoldHuan = 3,
        Line = 4,
        Born = 5,
        Weak = 6,
        Max,
    };
};
using FXRoleType = FXRoleTypes::Value;

struct FXDogFootTypes {
    enum Value : int32_t { Self = 0, Team = 1, Enemy = 2, Max };
};
using FXDogFootType = FXDogFootTypes::Value;

struct BallAudioTypes {
    enum Value : int32_t { Reflect = 0, Max };
};
using BallAudioType = BallAudioTypes::Value;

struct SysAudioResTypes {
    enum Value : int32_t { HeroDeath = 0, GoalBall = 1, WillGoal = 2, GoalFail = 3, MAX };
};
using SysAudioResType = SysAudioResTypes::Value;

// The tuning values of the client. Times are milliseconds, lengths logic units and angles thousandths of a degree,
// unless a field says otherwise.
struct SScpClient {
    int32_t nLanguage = 0;  // the column of the language table that is shown

    std::array<SFXID, FXBallType::Max> BallFX;
    std::array<SFXID, FXRoleType::Max> RoleFX;
    std::array<uint32_t, BallAudioType::Max> BallAudioResID{};
    std::array<uint32_t, SysAudioResType::MAX> AudioResID{};
    std::array<uint32_t, FXDogFootType::Max> DogFootFXID{};

    uint32_t nBallIdleClearTime = 0;  // until a loose ball forgets who held it
    uint32_t nBallIdleResetTime = 0;  // until it goes back to the centre

    Vector3 mCameraOffset;
    Vector3 mCameraRotation;
    int32_t mCameraFieldOfView = 0;
    float mCameraFollowSpeed = 0;
    float mCameraMinDistance = 0;
    float mCameraMaxDistance = 0;
    float mCameraMoveLength = 0;
    SCameraShakeContext shakeContext;  // where an event names no shake of its own

    uint32_t mkillMultiTime = 0;  // kills within this time count as one series
    uint32_t mScoreAssistTime = 0;
    uint32_t mKillAssistTime = 0;
    int32_t mRevengeKillNum = 0;
    int32_t mStopKillContinuityNum = 0;

    float mImpendingPrecent = 0;  // the screen warns when HP falls to this share
    uint32_t mCameraEffectImpendingDeath = 0;
    uint32_t mCameraEffectDeath = 0;

    uint32_t nBuff_ChannelUnbreak = 0;
    uint32_t nSendEmojiCD = 0;
    std::vector<uint32_t> aHeroKillBuffs;  // buffs that a hero gets for a kill, and so on
    std::vector<uint32_t> aHoldDoorBuffs;
    std::vector<uint32_t> aGrabBallBuffs;
    std::vector<uint32_t> aKillAstBuffs;
    std::array<std::vector<uint32_t>, EStatisticsType::Max> statisticsBuffs;
    std::vector<uint32_t> nDeathReviveBuffs;

    std::vector<uint32_t> nSkillRangeResID;
    uint32_t nUpdateChatDataInterval = 0;
    std::vector<uint32_t> nMainUIRoleID;
    uint32_t nShowBallResID = 0;
    int32_t nMoveSpeedMin = 0;
    uint32_t nBGMResID = 0;
    uint32_t nLoopBGMResID = 0;
    uint32_t nLoginResID = 0;
    uint32_t nLoginLoopBGMResID = 0;
    uint32_t nAITrustTime = 0;  // after this time without input, the AI plays for the player
    float fPerformanceTestAndroidScore = 0;
    float fPerformanceTestIosScore = 0;
    int32_t NetRttGood = 0;
    int32_t NetRttBad = 0;
    float fSendMoveInterval = 0;  // seconds

    std::map<uint32_t, uint32_t> nCombatBoxOnGoalFXDic;  // item to the effect of its goals
    std::map<uint32_t, uint32_t> nCombatBoxOnRoleFXDic;  // item to the effect on the hero who scored

    float fRoleRotaSpeed = 0;
    int32_t nObjHitBorderInterval = 0;
    float fObjBornClipSpeed = 0;
    float fCameraFollowCenter = 0;
    float fBallMass = 0;
    float fBallBounciness = 0;
    float fBallRotaX = 0;
    int32_t nShootBallBaseLength = 0;
    float fComBatBgmPitch = 0;
    float fBgmVolume = 0;
    uint32_t nBulletTimeCD = 0;
    float fAnimCrossFade = 0;
    int32_t nSavaCombatRecordCount = 0;
    float fDribblingSpeed = 0;
    float fDribblingSpeedA = 0;
    float fDribblingForce = 0;
    uint32_t nStopGoalieSpeed = 0;
    uint32_t nBallPickUpByTeammateTime = 0;
    int32_t nShootBallDisPercent = 0;  // thousandths of the distance
    int32_t nShootBallMaxAngle = 0;
    int32_t nShootBallMaxAngle2 = 0;
    int32_t nShootBallAngleDivide = 0;
    float fDragCameraAgility = 0;
    float fDragCameraSpeed = 0;
    bool bDeathFollowBall = false;
    int32_t nLockStepMaxScale = 0;  // the highest speed-up with which a match catches up
    float fRockerSpeedPercent = 0;
    int32_t nDeathHideModelTime = 0;
    int32_t nInterceptBallAngle = 0;
    int32_t nShowPickupRange = 0;
    int32_t nMaxCombatGrowLevel = 0;
    int32_t nShootOffset = 0;
    int32_t nMaxFriendCount = 0;

    static const Attributes<SScpClient> attributes;
};

// What the libraries of the platform need to know. A table without the element SDK leaves all of it empty.
struct SScpSDK {
    std::string szVoicePassword;   // six digits, the same for all users
    std::string szTicketHosts;     // the web hosts that may get a login ticket, joined by ";"
    std::string szCrashAndroidID;  // the crash reporter's application ids, of ten hexadecimal digits
    std::string szCrashIosID;

    static const Attributes<SScpSDK> attributes;
};

class SchemeClient : public XMLTable {
public:
    static constexpr SchemeID ID = SchemeID::Client;

    bool OnXMLLoad(const VoXMLReader& reader, int32_t tag) override;

    SScpClient mScpClient;
    SScpSDK mScpSDK;
};

}  // namespace VoScheme
