#pragma once

#include "base/game/statistics_types.h"
#include "scheme/play/skill_ranges.h"
#include "scheme/reading/component_string.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// A hero of the tutorial or of the practice match. Which fields are filled depends on the element that it is read from.
struct SGuideDungeonHeroInfo {
    uint32_t nUserID = 0;
    uint32_t nHeroID = 0;
    std::string szHeroName;
    Vector3 pos;  // y is the angle that it faces
    uint32_t nCamp = 0;
    std::vector<uint32_t> nBornBuffID;
    bool bHoldBall = false;
    uint32_t nAIID = 0;
    bool bLocal = false;  // the player's own
};

// One step of the tutorial.
struct SGuideDungeonInfo {
    Vector3 ballPos;
    std::vector<uint32_t> nSceneObjID;
    std::vector<SGuideDungeonHeroInfo> heroInfo;

    const SGuideDungeonHeroInfo* Get(uint32_t nHeroID) const;
};

struct SScpGuideDungeon {
    uint32_t nSceneID = 0;
    uint32_t nDungeonID = 0;
    std::vector<SGuideDungeonHeroInfo> mPlayers;
    std::vector<SGuideDungeonInfo> dungeonInfo;
    int32_t nGold = 0;
    int32_t nHeroExp = 0;
    int32_t nActorExp = 0;
    int32_t nPlayModel = 0;
    int32_t nVersusType = 0;
};

// The tutorial match, played in steps, and the practice match against the machine.
class SchemeGuideDungeon : public XMLTable {
public:
    static constexpr SchemeID ID = SchemeID::GuideDungeon;

    bool OnXMLLoad(const VoXMLReader& reader, int32_t tag) override;

    const SScpGuideDungeon& Get() const { return m_Data; }
    // These getters return the tutorial's value if bGuide is true, and otherwise that of the practice match.
    int32_t GetGold(bool bGuide) const { return bGuide ? m_Data.nGold : m_nGold; }
    int32_t GetHeroExp(bool bGuide) const { return bGuide ? m_Data.nHeroExp : m_nHeroExp; }
    int32_t GetActorExp(bool bGuide) const { return bGuide ? m_Data.nActorExp : m_nActorExp; }

    SScpGuideDungeon m_Data;
    uint32_t m_nGuideLocalSceneID = 0;
    uint32_t m_nGuideLocalDungeonID = 0;
    int32_t m_nGold = 0;
    int32_t m_nHeroExp = 0;
    int32_t m_nActorExp = 0;
    int32_t nPlayModel = 0;
    int32_t nVersusType = 0;
    std::vector<SGuideDungeonHeroInfo> m_GuideLocalHeroes;
};

// What must hold for a tip of the practice match. "The hero" is the one of the local player. Distances are in logic
// units, and a missing key is 0 or False.
struct GuideDungeonTipParam {
    virtual ~GuideDungeonTipParam() = default;
    virtual bool Init(const Dictionary&) { return true; }

    static ParamFamily<GuideDungeonTipParam>& Family();

    int32_t nType = 0;  // a GuideDungeonTipConditionType
};

struct GuideDungeonTipParam_KeepBall : GuideDungeonTipParam {
    bool Init(const Dictionary& DicParam) override;

    bool bKeep = false;
};
// With "keep" the hero holds a ball, and without it he holds none.
struct GuideDungeonTipParam_SelfKeepBall : GuideDungeonTipParam_KeepBall {};
// With "keep" a team-mate holds the ball, and without it an enemy does.
struct GuideDungeonTipParam_TeamKeepBall : GuideDungeonTipParam_KeepBall {};
// With "keep" an enemy holds the ball, and without it no enemy does.
struct GuideDungeonTipParam_EnemyKeepBall : GuideDungeonTipParam_KeepBall {};

// With "exist" somebody is within "range" of the hero, and without it nobody is. "targetType" says who counts: 0 all
// others, 1 enemies, 2 team-mates.
struct GuideDungeonTipParam_TargetInRange : GuideDungeonTipParam {
    bool Init(const Dictionary& DicParam) override;

    SkillScanTargetType nTargetType = SkillScanTargetType::All;
    uint32_t nRange = 0;
    bool bExist = false;
};

// With "inRange" the hero's shot reaches the other side's goal, and without it it doesn't.
struct GuideDungeonTipParam_OutRangeDoor : GuideDungeonTipParam {
    bool Init(const Dictionary& DicParam) override;

    bool bInRange = false;
};

// Somebody else holds the ball, and is farther away than "range" with "great", or no farther without it.
struct GuideDungeonTipParam_DisKeeper : GuideDungeonTipParam {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nRange = 0;
    bool bGreat = false;
};

// With "great" the hero has more than "percent" percent of his hit points, and without it at most that.
struct GuideDungeonTipParam_HPPercent : GuideDungeonTipParam {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nPercent = 0;
    bool bGreat = false;
};

struct GuideDungeonTipParam_NearlyDoor : GuideDungeonTipParam {
    bool Init(const Dictionary& DicParam) override;

    bool bNearly = false;
};
// With "nearly" the hero is the nearest of all players to that goal, and without it the farthest from it.
struct GuideDungeonTipParam_NearlyEnemyDoor : GuideDungeonTipParam_NearlyDoor {};
struct GuideDungeonTipParam_NearlySelfDoor : GuideDungeonTipParam_NearlyDoor {};

// With "death" the hero is dead, and without it he lives.
struct GuideDungeonTipParam_Death : GuideDungeonTipParam {
    bool Init(const Dictionary& DicParam) override;

    bool bDeath = false;
};

// The hero holds a ball, and can't be robbed for more than "time" milliseconds with "great", or no longer than that
// without it.
struct GuideDungeonTipParam_HoldInvincible : GuideDungeonTipParam {
    bool Init(const Dictionary& DicParam) override;

    int32_t nTime = 0;
    bool bGreat = false;
};

enum class GuideDungeonTipConditionType : int32_t {
    SelfKeepBall = 1,
    TeamKeepBall = 2,
    EnemyKeepBall = 3,
    TargetInRange = 4,
    OutRangeDoor = 5,
    DisKeeper = 6,
    HPPercent = 7,
    NearlyEnemyDoor = 8,
    NearlySelfDoor = 9,
    Death = 10,
    HoldInvincible = 11,
};

// A tip of the practice match. When its conditions hold, it fires the statistics event szAction, which makes the combat
// tips for that event appear.
struct SScpGuideDungeonTip {
    uint32_t nID = 0;
    ParamList<GuideDungeonTipParam> szCondition;  // all must hold; an empty list always holds
    uint32_t nInterval = 0;                       // the least time between two of its events
    EStatisticsType szAction{};

    static const Columns<SScpGuideDungeonTip> columns;
};

class SchemeGuideDungeonTip : public Table<SchemeID::GuideDungeonTip, SScpGuideDungeonTip> {
public:
    const std::deque<SScpGuideDungeonTip>& Get() const { return m_DataList; }
};

// A tutorial on the screens, and its steps. The scripts play them.
struct SScpGuide {
    uint32_t nID = 0;
    uint32_t nPreID = 0;
    std::string szCheckFun;
    std::vector<uint32_t> nSteps;

    static const Columns<SScpGuide> columns;
};

class SchemeGuide : public Table<SchemeID::Guide, SScpGuide> {
public:
    const std::deque<SScpGuide>& GetAll() const { return m_DataList; }
};

struct SScpGuideSteps {
    uint32_t nID = 0;
    int32_t nTriggerType = 0;
    std::string szTriggerParam;
    std::string szCheckFun;
    int32_t nEffectType = 0;
    std::string szEffectParam;
    std::string szHandAtUI;
    std::string szUIActive;
    std::string szTitle;
    std::string szDesc;
    float nDescFadeOutTime = 0;
    bool bTimeOverDoNext = false;
    bool bJump = false;
    std::string szTargetEvent;
    int32_t nClickTime = 0;
    uint32_t nAudioID = 0;
    bool bShowClickFX = false;
    bool bShowClickDesc = false;
    std::string szClickDescPos;
    bool bSendFinish = false;
    uint32_t nJumpToGuideID = 0;
    uint32_t nJumpToGuideStepID = 0;
    bool bShowClickMaskOnEnd = false;
    bool bCombatReConnect = false;
    bool bDungeonExitFinish = false;

    static const Columns<SScpGuideSteps> columns;
};

class SchemeGuideSteps : public TableByID<SchemeID::GuideSteps, SScpGuideSteps> {};

}  // namespace VoScheme
