/*
 * Reads the tables for scenes, the objects and skills in them, mazes, match rules and match modes.
 * The parsers at the top turn compound cells into places, directions and parameters, and the
 * columns lists attach them to fields. They answer bad input in two ways: some is logged and the
 * load goes on, and some throws because the rest of the cell can't be relied on. AddRow then sees
 * the finished row, to compare its lists with each other or to enter it in an index.
 */
#include "scheme/play/scenes.h"

#include <cstdlib>

#include "base/log.h"
#include "scheme/play/limits.h"

namespace VoScheme {
namespace {

// Reads "x;y;z;x;y;z". A part that is no number throws a CellError, because the places after it would be lost. A count
// that is no multiple of three is only logged, and gives no places.
bool ReadPlaces(std::string_view text, std::vector<Vector3>& places) {
    // Six parts give two places, and "1;2;3;x;5;6" throws at the x. With four parts the check is
    // skipped, and the conversion below reports the failure through its result. An empty text
    // can't throw, whether Split returns no part or one empty part.
    const std::vector<std::string_view> parts = Split(text, ';');
    if (parts.size() % 3 == 0)
        for (const std::string_view part : parts)
            ExpectNumber<float>(part);
    return StrConvert::ToVector3List(text, places, ';');
}

// A false result is reported without giving up the row, so the list may be empty afterwards.
// SchemeScene::AddRow logs that for the lists that a scene needs.
void Places(const Cell& cell, std::vector<Vector3>& field) {
    if (!ReadPlaces(cell.text, field)) cell.Report("numbers x;y;z, three for each place");
}

void EndPlaces(const Cell& cell, std::vector<std::vector<Vector3>>& field) {
    field = SchemeScene::ParseCameraPos(cell.text);
}

// The same distance to both sides of the origin, for directions that are written as a point.
constexpr Bounds coordinate{-Limits::longestPitch, Limits::longestPitch};

// The rules multiply by a direction without scaling it first: a wall whose facing is too long speeds up each ball that
// it throws back.
bool IsUnitLong(const KyVector2& dir) {
    // The distance is widened to a signed 64-bit number before the subtraction, so a vector that
    // is too short gives a negative difference and doesn't wrap round. One per cent is allowed
    // because whole-number components can seldom hit the length exactly: for a unit of 1000,
    // lengths from 990 to 1010 pass.
    return std::abs(int64_t{G::Distance(KyVector2::zero, dir)} - G::UNIT) <= G::UNIT / 100;
}

// Two columns hold a point in the direction, at any distance; (0, 0) faces along x. G::GetDir divides by a whole-number
// distance, so it makes the facing too long for a slanted point near the origin, such as (1, 1).
void Direction(std::span<const Cell> cells, KyVector2& field) {
    // The span may hold only one cell, and z then keeps its initial value.
    KyVector2 point;
    Bounded(coordinate)(cells[0], point.x);
    if (cells.size() > 1) Bounded(coordinate)(cells[1], point.z);
    field = G::GetDir(KyVector2::zero, point);
    // For (1, 1) the distance 1.41 counts as 1, which gives a facing of (1000, 1000), about 1414
    // long, so it is replaced. A facing within the one per cent stays exactly as G::GetDir made
    // it.
    if (!IsUnitLong(field)) field = field.normalized();
}

// A wall moves if it has a speed and a length. Without a direction it stands still all the same.
void LimitWallMovement(const Cell& cell, Dictionary& params) {
    int32_t speed = 0;
    KyVector2 dir;
    // A wall that lacks either key doesn't move, so its parameters are left untouched.
    if (!params.contains("moveLength") || !ReadKey(params, "moveSpeed", speed, Limits::speedChange)) return;
    // The dictionary holds text, so the number that was read within its limits is written back for
    // whoever reads the parameter later.
    params["moveSpeed"] = std::to_string(speed);
    ReadKey(params, "moveDirX", dir.x, coordinate);
    ReadKey(params, "moveDirZ", dir.z, coordinate);
    // Zero has no length to scale, so this must come before the call to normalized. The speed has
    // already been written back by now.
    if (dir == KyVector2::zero) return;
    if (!IsUnitLong(dir)) {
        // The log entry needs the direction as it stood in the file, so it is copied before dir
        // changes. For example, (3000, 4000) is 5000 long and becomes about (600, 800).
        const KyVector2 written = dir;
        dir = dir.normalized();
        cell.LogError(Format("the direction {0},{1} isn't about 1000 long, so it counts as {2},{3}", written.x,
                             written.z, dir.x, dir.z));
    }
    params["moveDirX"] = std::to_string(dir.x);
    params["moveDirZ"] = std::to_string(dir.z);
}

// Reads "key:value;key:value" into the row's dictionary. An entry without a colon is logged and
// dropped while the others still count, but a repeated key refuses the cell, since nothing says
// which of the two values is meant.
void ObjectParams(const Cell& cell, SScpSceneObjects& row) {
    if (cell.text.empty()) return;
    for (const std::string_view entry : Split(cell.text, ';')) {
        const auto pair = SplitPair(entry, ':');
        if (!pair)
            cell.LogError(Format("SchemeSceneObjects::ParseCom Config Error, config=[{0}] , id={1}", entry, row.nID));
        else if (!row.paramDic.emplace(*pair).second)
            cell.Refuse("each parameter once");
    }
    // This waits until all entries are in, because the movement keys may come in any order. It
    // also needs nType, so column 1 must be read before column 12.
    if (row.nType == SScpSceneObjects::WallBlock) LimitWallMovement(cell, row.paramDic);
}

// The maze stays text because a number would lose leading zeros and overflow on a long row of
// digits. The check comes before the assignment, so the field never receives another character. An
// empty text passes.
void Digits(const Cell& cell, std::string& field) {
    if (cell.text.find_first_not_of("0123456789") != cell.text.npos) cell.Refuse("one digit for each cell of the maze");
    field = cell.text;
}

}  // namespace

// The lists for the two camps come in pairs of columns with the same parser. In columns 23 and 24
// the places are grouped, and each group needs one entry in column 25 or 26, which AddRow compares
// by count.
const Columns<SScpScene> SScpScene::columns = {
    {0, &SScpScene::nID},
    {1, &SScpScene::szDesc},
    {2, &SScpScene::nResID},
    {3, &SScpScene::nFloorY},
    {4, &SScpScene::nLeftX},
    {5, &SScpScene::nRightX, Between(0, Limits::longestPitch)},  // 0 for a scene that no match is played in
    {6, &SScpScene::nDownZ},
    {7, &SScpScene::nUpZ, Between(0, Limits::longestPitch)},
    {8, &SScpScene::nGoalWidth},
    {9, &SScpScene::nGoalUpZ},
    {10, &SScpScene::nGoalDownZ},
    {11, &SScpScene::nPenaltyRadius},
    {12, &SScpScene::nGoalieWidth},
    {13, &SScpScene::nGoalieLength},
    {14, &SScpScene::nGoaliePosOffset},
    {15, &SScpScene::nGoalieMoveOffset},
    {16, &SScpScene::nGoalieResID},
    {17, &SScpScene::nBallResID},
    {18, &SScpScene::nPreviewID},
    {19, &SScpScene::camp1PosList, Places},
    {20, &SScpScene::camp2PosList, Places},
    {21, &SScpScene::camp1ReadyPos, Places},
    {22, &SScpScene::camp2ReadyPos, Places},
    {23, &SScpScene::camp1EndPos, EndPlaces},
    {24, &SScpScene::camp2EndPos, EndPlaces},
    {25, &SScpScene::camp1EndPreviewID},
    {26, &SScpScene::camp2EndPreviewID},
    {27, &SScpScene::ballCenterPos},
    {28, &SScpScene::camp1BallPos},
    {29, &SScpScene::camp2BallPos},
    {30, &SScpScene::nBGMResID},
    {31, &SScpScene::nGMResID},
    {32, &SScpScene::nSceneObjects},
    {33, &SScpScene::nGoals},
    {34, &SScpScene::nSkill},
    {35, &SScpScene::szIconName},
    {36, &SScpScene::ballPosList, Places},
    {37, &SScpScene::nPatrolLength},
    {38, &SScpScene::nPatrolSpeed, Bounded(Limits::speed)},
    {39, &SScpScene::nBackGroundImageID},
    {40, &SScpScene::szPlayBookImageName},
    {41, &SScpScene::szSceneTitle},
    {42, &SScpScene::szSceneDesc},
    {43, &SScpScene::szGamePlayIcon},
    {44, &SScpScene::szGamePlayTitle},
    {45, &SScpScene::szGamePlayDesc},
    {46, &SScpScene::nLoopBGMRestID},
    {47, &SScpScene::nGoalieDizzTime},
    {48, &SScpScene::camp1RevivePos},
    {49, &SScpScene::camp2RevivePos},
    {50, &SScpScene::szUnLockTitle},
    {51, &SScpScene::szUnLockDesc},
};

// Both checks only log, and the row is added in either case, so code that uses a scene can still
// meet empty or unequal lists. The second check counts groups of end places and not single places:
// two groups with one preview id are reported.
void SchemeScene::AddRow(SScpScene& row) {
    if (row.camp1PosList.empty() || row.camp2PosList.empty() || row.camp1ReadyPos.empty() ||
        row.camp2ReadyPos.empty() || row.camp1EndPos.empty() || row.camp2EndPos.empty())
        TRACE::LogError("SchemeScene::OnCSVLoad 角色预览位置信息不完整，id={0}", row.nID);
    if (row.camp1EndPreviewID.size() != row.camp1EndPos.size() ||
        row.camp2EndPreviewID.size() != row.camp2EndPos.size())
        TRACE::LogError(
            "角色坐标数组和对应相机数组不匹配我方坐标数组 count={0} 相机数组 count={1}敌方方坐标数组count={2}相机数组 "
            "count={3} ",
            row.camp1EndPreviewID.size(), row.camp1EndPos.size(), row.camp2EndPreviewID.size(), row.camp2EndPos.size());
    TableByKey::AddRow(row);
}

// A group that gives no places is logged but stays in the result as an empty list, so the groups
// after it keep their index and still match their preview ids. A part that is no number throws out
// of here, through ReadPlaces.
std::vector<std::vector<Vector3>> SchemeScene::ParseCameraPos(std::string_view szCameraPos) {
    std::vector<std::vector<Vector3>> groups;
    size_t searchedFrom = 0;
    for (std::string_view group : Blocks(szCameraPos)) {
        ReadPlaces(group, groups.emplace_back());
        if (groups.back().empty())
            TRACE::LogError("SchemeScene::OnCSVLoad 角色预览位置信息不完整，szCameraConfig={0} nIndex ={1}", group,
                            searchedFrom);
        // The subtraction works only because each group is a view into szCameraPos and not a copy.
        // A group of 11 characters at offset 1 gives 13, just past the character that follows it.
        // The log thus shows where the search for a group began, not where its text starts.
        searchedFrom = group.data() + group.size() + 1 - szCameraPos.data();
    }
    return groups;
}

// Columns 2 and 3 each fill one half of mPos, while 6 and 7 go to Direction together, because a
// facing can't be worked out from one coordinate. ObjectParams gets the whole row, as it needs the
// type and the id besides the dictionary.
const Columns<SScpSceneObjects> SScpSceneObjects::columns = {
    {0, &SScpSceneObjects::nID},
    {1, &SScpSceneObjects::nType},
    {2, Inside(&SScpSceneObjects::mPos, &KyVector2::x)},
    {3, Inside(&SScpSceneObjects::mPos, &KyVector2::z)},
    {4, &SScpSceneObjects::nLength},
    {5, &SScpSceneObjects::nWidth},
    {{6, 7}, &SScpSceneObjects::mDir, Direction},
    {8, &SScpSceneObjects::nHomeBuff},
    {9, &SScpSceneObjects::nAwayBuff},
    {10, &SScpSceneObjects::nBallSpeed, Bounded(Limits::speedChange)},
    {11, &SScpSceneObjects::nResID},
    {12, ObjectParams},
    {13, &SScpSceneObjects::nDuration},
    {14, &SScpSceneObjects::nDelay},
    {15, &SScpSceneObjects::nAudioID},
};

const Columns<SScpSceneSkill> SScpSceneSkill::columns = {
    {0, &SScpSceneSkill::nID},
    {2, &SScpSceneSkill::nExeInterval},
    {3, &SScpSceneSkill::nCamp},
    {4, &SScpSceneSkill::szComList},
    {5, &SScpSceneSkill::mSkillParamList, ParseBlocks<SkillComParam>},
    {6, &SScpSceneSkill::nExcuteStart},
    {7, &SScpSceneSkill::bReset},
    {8, &SScpSceneSkill::nCombatTime},
    {9, &SScpSceneSkill::nPlayingTime},
    {10, &SScpSceneSkill::bLastScore},
    {11, &SScpSceneSkill::nMaxTimes},
};

// The ranges for nCount and nSide start at 1, so 0 is outside them.
const Columns<SScpMazeMap> SScpMazeMap::columns = {
    {0, &SScpMazeMap::nID},
    {1, &SScpMazeMap::nCount, Between(1, 1000)},
    {2, &SScpMazeMap::nSide, Between(1, Limits::longestPitch)},
    {3, &SScpMazeMap::nFxID},
    {4, &SScpMazeMap::nEFxID},
    {5, &SScpMazeMap::nMapInfo, Digits},
};

const Columns<SScpDungeon> SScpDungeon::columns = {
    {0, &SScpDungeon::nID},
    {1, &SScpDungeon::szCN},
    {2, &SScpDungeon::nBallRadius, Bounded(Limits::bodyRadius)},
    {3, &SScpDungeon::nReadyTime},
    {4, &SScpDungeon::nPreviewTime},
    {5, &SScpDungeon::nDungeonTime},
    {6, &SScpDungeon::nWinTime},
    {7, &SScpDungeon::nStartCD},
    {8, &SScpDungeon::nCelebrateTime},
    {9, &SScpDungeon::nCelebrateDelayTime},
    {10, &SScpDungeon::nDeathTime},
    {11, &SScpDungeon::nReviveBuffID},
    {12, &SScpDungeon::nBallDropSpeed, Bounded(Limits::speed)},
    {13, &SScpDungeon::nBallDropA, Bounded(Limits::speed)},
    {14, &SScpDungeon::nGoalieSpeed, Bounded(Limits::speed)},
    {15, &SScpDungeon::nGoalieBuffID, Numbers<';'>{}},
    {16, &SScpDungeon::nGoalScore},
    {17, &SScpDungeon::nWinScore},
    {18, &SScpDungeon::nKeepBuff},
    {19, &SScpDungeon::nOffWarTime},
    {20, &SScpDungeon::nOffWarBuff},
    {21, &SScpDungeon::nBallCount, Between(0, 255)},  // a match counts them in a byte
    {22, &SScpDungeon::nHPRecoverPercent},
};

// The index must grow before the base class reads the rows, because AddRow checks ids against its
// size. It grows by the rows of each load: 3 rows and then 2 more allow the ids 0 to 4. Slots that
// no row fills stay null.
bool SchemeDungeon::OnCSVLoad(const CSVReader& reader, int32_t tag) {
    m_Index.resize(m_Index.size() + static_cast<size_t>(reader.mRowCount));
    return Table::OnCSVLoad(reader, tag);
}

// The id is used directly as a position, so the ids have to be dense: with 3 rows, 0 to 2 fit and
// 3 throws. If two rows share an id, the later one takes the slot.
void SchemeDungeon::AddRow(SScpDungeon& row) {
    if (row.nID >= m_Index.size())
        throw CellError(Format("an id from 0 to {0}, the number of rows less one", m_Index.size() - 1),
                        Format("{0}", row.nID));
    m_Index[row.nID] = &row;
}

// Only the time scale is held to limits here; the other columns are taken as written.
const Columns<SScpGoalFXBulletTime> SScpGoalFXBulletTime::columns = {
    {0, &SScpGoalFXBulletTime::nID},         {1, &SScpGoalFXBulletTime::nWaitTime},
    {2, &SScpGoalFXBulletTime::nStartSpeed}, {3, &SScpGoalFXBulletTime::nMinTimeScale, Bounded(Limits::timeScale)},
    {4, &SScpGoalFXBulletTime::nDuration},
};

const Columns<SScpIndividualMatch> SScpIndividualMatch::columns = {
    {0, &SScpIndividualMatch::nID},        {1, &SScpIndividualMatch::nRuleID},   {2, &SScpIndividualMatch::szMatchName},
    {3, &SScpIndividualMatch::nStartHour}, {4, &SScpIndividualMatch::nStartMin}, {5, &SScpIndividualMatch::nEndHour},
    {6, &SScpIndividualMatch::nEndMin},
};

const Columns<SScpCustomModel> SScpCustomModel::columns = {
    {0, &SScpCustomModel::nID},         {1, &SScpCustomModel::szTitle},    {2, &SScpCustomModel::nIcon},
    {3, &SScpCustomModel::nVersusType}, {4, &SScpCustomModel::nModelID},   {5, &SScpCustomModel::bAIModel},
    {6, &SScpCustomModel::nActorLevel}, {7, &SScpCustomModel::nHeroCount},
};

}  // namespace VoScheme
