#pragma once

#include "scheme/play/skills.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// A pitch: its measures, what lies on it, and who stands where before and after play. In the places y is the angle that
// one faces, in thousandths of a degree: 0 faces up the z axis, 90000 along the x axis.
struct SScpScene {
    uint32_t nID = 0;
    std::string szDesc;
    uint32_t nResID = 0;
    int32_t nFloorY = 0;
    int32_t nLeftX = 0;
    int32_t nRightX = 0;  // the path grid spans x from 0 to nRightX
    int32_t nDownZ = 0;
    int32_t nUpZ = 0;  // the path grid spans z from 0 to nUpZ
    int32_t nGoalWidth = 0;
    int32_t nGoalUpZ = 0;
    int32_t nGoalDownZ = 0;
    int32_t nPenaltyRadius = 0;
    int32_t nGoalieWidth = 0;
    int32_t nGoalieLength = 0;
    int32_t nGoaliePosOffset = 0;
    int32_t nGoalieMoveOffset = 0;
    uint32_t nGoalieResID = 0;
    uint32_t nBallResID = 0;
    uint32_t nPreviewID = 0;  // camera of the preview
    std::vector<Vector3> camp1PosList;
    std::vector<Vector3> camp2PosList;
    std::vector<Vector3> camp1ReadyPos;
    std::vector<Vector3> camp2ReadyPos;
    std::vector<std::vector<Vector3>> camp1EndPos;  // one list per view of the end
    std::vector<std::vector<Vector3>> camp2EndPos;
    std::vector<uint32_t> camp1EndPreviewID;  // the camera of each of these views
    std::vector<uint32_t> camp2EndPreviewID;
    Vector3 ballCenterPos;
    Vector3 camp1BallPos;
    Vector3 camp2BallPos;
    uint32_t nBGMResID = 0;
    uint32_t nGMResID = 0;
    std::vector<uint32_t> nSceneObjects;
    std::vector<uint32_t> nGoals;
    std::vector<uint32_t> nSkill;
    std::string szIconName;
    std::vector<Vector3> ballPosList;
    uint32_t nPatrolLength = 0;
    uint32_t nPatrolSpeed = 0;
    uint32_t nBackGroundImageID = 0;
    std::string szPlayBookImageName;
    std::string szSceneTitle;
    std::string szSceneDesc;
    std::string szGamePlayIcon;
    std::string szGamePlayTitle;
    std::string szGamePlayDesc;
    uint32_t nLoopBGMRestID = 0;
    uint32_t nGoalieDizzTime = 0;
    Vector3 camp1RevivePos;
    Vector3 camp2RevivePos;
    std::string szUnLockTitle;
    std::string szUnLockDesc;

    static const Columns<SScpScene> columns;
};

class SchemeScene : public TableByID<SchemeID::Scene, SScpScene> {
public:
    // In the order of the file.
    const std::deque<SScpScene>& GetAll() const { return m_DataList; }
    // "[x;y;z;x;y;z][x;y;z]": one list of places per pair of brackets. A bad number throws a CellError.
    static std::vector<std::vector<Vector3>> ParseCameraPos(std::string_view szCameraPos);

protected:
    void AddRow(SScpScene& row) override;
};

// Something that lies on a pitch.
struct SScpSceneObjects {
    enum Type : uint32_t {
        WallCircle = 1,
        WallBlock = 2,
        BuffCircle = 3,
        BuffRect = 4,
        PortalCircle = 5,
        PortalRect = 6,
        Goal = 7,
        Prop = 8,
        Waypoint = 9,
        Keeper = 10,
        MazeMap = 11,
    };

    uint32_t nID = 0;
    uint32_t nType = 0;
    KyVector2 mPos;
    int32_t nLength = 0;
    int32_t nWidth = 0;
    KyVector2 mDir;
    std::vector<uint32_t> nHomeBuff;
    std::vector<uint32_t> nAwayBuff;
    int32_t nBallSpeed = 0;
    uint32_t nResID = 0;
    Dictionary paramDic;    // keys that depend on nType: see world/scene/scene_objects_creator.h
    int32_t nDuration = 0;  // 0 or less: for the whole match
    uint32_t nDelay = 0;
    uint32_t nAudioID = 0;

    static const Columns<SScpSceneObjects> columns;
};

class SchemeSceneObjects : public TableByID<SchemeID::SceneObjects, SScpSceneObjects> {};

// A skill that a pitch casts by itself at intervals.
struct SScpSceneSkill : SkillParams {
    uint32_t nID = 0;
    int32_t nExeInterval = 0;
    uint32_t nCamp = 0;
    std::vector<uint32_t> szComList;
    int32_t nExcuteStart = 0;
    bool bReset = false;
    uint32_t nCombatTime = 0;
    uint32_t nPlayingTime = 0;
    bool bLastScore = false;
    uint32_t nMaxTimes = 0;

    static const Columns<SScpSceneSkill> columns;
};

class SchemeSceneSkill : public TableByID<SchemeID::SceneSkill, SScpSceneSkill> {};

struct SScpMazeMap {
    uint32_t nID = 0;
    int32_t nCount = 0;  // cells per side
    int32_t nSide = 0;   // the side of one cell
    uint32_t nFxID = 0;
    uint32_t nEFxID = 0;
    std::string nMapInfo;  // one digit per cell, 0 where one can walk

    static const Columns<SScpMazeMap> columns;
};

class SchemeMazeMap : public TableByID<SchemeID::MazeMap, SScpMazeMap> {};

// The rules of a match. Times are milliseconds.
struct SScpDungeon {
    uint32_t nID = 0;
    std::string szCN;
    uint32_t nBallRadius = 0;
    int32_t nReadyTime = 0;
    int32_t nPreviewTime = 0;
    int32_t nDungeonTime = 0;
    int32_t nWinTime = 0;
    int32_t nStartCD = 0;
    int32_t nCelebrateTime = 0;
    int32_t nCelebrateDelayTime = 0;
    uint32_t nDeathTime = 0;
    uint32_t nReviveBuffID = 0;
    uint32_t nBallDropSpeed = 0;
    uint32_t nBallDropA = 0;
    uint32_t nGoalieSpeed = 0;
    std::vector<uint32_t> nGoalieBuffID;
    std::vector<int32_t> nGoalScore;
    uint16_t nWinScore = 0;
    uint32_t nKeepBuff = 0;
    uint32_t nOffWarTime = 0;
    uint32_t nOffWarBuff = 0;
    uint32_t nBallCount = 0;
    uint32_t nHPRecoverPercent = 0;

    static const Columns<SScpDungeon> columns;
};

// Ids count from 0. If several rows have the same id, the last one is used.
class SchemeDungeon : public Table<SchemeID::Dungeon, SScpDungeon> {
public:
    bool OnCSVLoad(const CSVReader& reader, int32_t tag) override;
    const SScpDungeon* Get(uint32_t nID) const { return nID < m_Index.size() ? m_Index[nID] : nullptr; }

protected:
    void AddRow(SScpDungeon& row) override;

private:
    std::vector<const SScpDungeon*> m_Index;
};

// The slow motion after a goal, by the id of the goal's effect.
struct SScpGoalFXBulletTime {
    uint32_t nID = 0;
    uint32_t nWaitTime = 0;
    uint32_t nStartSpeed = 0;
    uint32_t nMinTimeScale = 0;
    uint32_t nDuration = 0;

    static const Columns<SScpGoalFXBulletTime> columns;
};

class SchemeGoalFXBulletTime : public TableByID<SchemeID::GoalFXBulletTime, SScpGoalFXBulletTime> {};

// The hours at which a mode is open each day.
struct SScpIndividualMatch {
    uint32_t nID = 0;
    std::vector<uint32_t> nRuleID;
    std::string szMatchName;
    uint8_t nStartHour = 0;
    uint8_t nStartMin = 0;
    uint8_t nEndHour = 0;
    uint8_t nEndMin = 0;

    static const Columns<SScpIndividualMatch> columns;
};

class SchemeIndividualMatch : public TableByID<SchemeID::IndividualMatch, SScpIndividualMatch> {};

// A kind of match that players can set up themselves.
struct SScpCustomModel {
    uint32_t nID = 0;
    std::string szTitle;
    uint32_t nIcon = 0;
    uint32_t nVersusType = 0;
    std::vector<uint32_t> nModelID;
    bool bAIModel = false;
    uint32_t nActorLevel = 0;
    uint32_t nHeroCount = 0;

    static const Columns<SScpCustomModel> columns;
};

class SchemeCustomModel : public TableInOrder<SchemeID::CustomModel, SScpCustomModel> {
public:
    const std::deque<SScpCustomModel>& GetModelList() const { return m_DataList; }
};

}  // namespace VoScheme
