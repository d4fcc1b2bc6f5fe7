/*
 * Checks the tables that describe where a match is played: pitches, the objects on them, match
 * rules, mazes and slow motion after goals. Pitch, Wall and Rules each build a row that loads as
 * it stands, so a test spells out just the cells it is about. Three outcomes are told apart: a
 * value is taken, it is corrected or dropped with a line in the log, or the load is refused with a
 * message. The log is captured before the load, since that is when the lines are written.
 */
#include "scheme/play/scenes.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::Pair;

// Cells given by the caller win, because insert leaves a key alone that is already in the map. So
// Pitch({{19, "1;0;2;"}}) keeps its odd cell and gets defaults for the others.
std::string Pitch(std::map<int, std::string> cells) {
    cells.insert({{0, "1"}, {5, "20000"}, {7, "10000"}});
    for (int places : {19, 20, 21, 22, 27, 28, 29, 36, 48, 49})
        cells.insert({places, "1;0;2"});
    // These two hold groups of places, so they need brackets even around a single place.
    for (int ends : {23, 24})
        cells.insert({ends, "[1;0;2]"});
    return RowWith(52, cells);
}

// Cell 23 has two groups: one of two places and an empty one, which must not vanish, as it keeps
// its position in the list. It makes the count of 2 in the logged message, next to a count of 1;
// the mismatch is logged and the pitch still loads.
TEST(Pitches, KeepTheirEndPlacesInGroups) {
    LogCapture log;
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Scene, Pitch({{23, "[1;0;2;3;0;4][]"}})));
    const SScpScene* pitch = Scp<SchemeScene>().Get(1);
    ASSERT_TRUE(pitch);
    EXPECT_THAT(pitch->camp1EndPos, ElementsAre(ElementsAre(Vector3{1, 0, 2}, Vector3{3, 0, 4}), IsEmpty()));
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("szCameraConfig= nIndex =13"));
    EXPECT_THAT(text, HasSubstr("我方坐标数组 count=1 相机数组 count=2敌方方坐标数组count=1相机数组 count=1"));
}

// Object 1 gives 0,0 as its facing and gets the default direction. Object 2 gives 0,5, which is
// stretched to 0,1000. "left" has no colon, so it is logged and dropped while the parameters
// before it stay.
TEST(Pitches, ThingsOnThemFaceADirectionAndKeepTheirOwnSettings) {
    LogCapture log;
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::SceneObjects,
                                "1,7,5,6,0,0,0,0,,,0,0,camp:1;open:0-1-1-1;left,0,0,0\n"
                                "2,7,0,0,0,0,0,5,3;4,,0,0,,0,0,0\n"));
    const SScpSceneObjects* goal = Scp<SchemeSceneObjects>().Get(1);
    ASSERT_TRUE(goal);
    EXPECT_EQ(goal->mPos, (KyVector2{5, 6}));
    EXPECT_EQ(goal->mDir, (KyVector2{1000, 0})) << "where nothing is said";
    EXPECT_THAT(goal->paramDic, ElementsAre(Pair("camp", "1"), Pair("open", "0-1-1-1")));
    EXPECT_THAT(
        log.Text(),
        HasSubstr(
            "SceneObjects, line 5, column 13 \"\": SchemeSceneObjects::ParseCom Config Error, config=[left] , id=1"));
    EXPECT_EQ(Scp<SchemeSceneObjects>().Get(2)->mDir, (KyVector2{0, 1000}));
}

// The facing fills columns 7 and 8 and the parameters are column 13, the numbers that the messages
// name.
std::string Wall(const std::string& facing, const std::string& parameters = "") {
    return "1,2,0,0,0,0," + facing + ",,,0,0," + parameters + ",0,0,0\n";
}

// None of these is a reason to refuse a wall: a slanted facing, a facing of any length, or speed
// and length without a direction.
TEST(Pitches, WallsMayBeSlantedAndMayHaveNoDirectionToMoveIn) {
    for (const std::string& wall :
         {Wall("707,-707"), Wall("3,4", "moveDirX:-707;moveDirZ:707"), Wall("0,0", "moveSpeed:500;moveLength:900")}) {
        LoadedTables tables;
        EXPECT_TRUE(tables.LoadRows(SchemeID::SceneObjects, wall)) << tables.Failure();
    }
}

// The trailing separator makes a fourth, empty piece, so the cell can't be split into threes. The
// list stays empty and the load goes on, unlike a cell in threes with a wrong number in it, which
// is refused.
TEST(Pitches, PlacesThatAreNotInThreesAreOnlyLogged) {
    LogCapture log;
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Scene, Pitch({{19, "1;0;2;"}})));
    EXPECT_THAT(Scp<SchemeScene>().Get(1)->camp1PosList, IsEmpty());
    EXPECT_THAT(log.Text(), HasSubstr("Scene, line 5, column 20"));
}

std::string Rules(const std::string& id, const std::string& winningScore, const std::string& balls = "1") {
    return RowWith(23, {{0, id}, {15, ""}, {17, winningScore}, {21, balls}});
}

// An id has to be smaller than the number of rows, so three rows allow 0 to 2. The second row with
// id 0 replaces the first, and id 1, which no row has, gives null.
TEST(MatchRules, TheLaterRowOfAnIdHolds) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Dungeon, Rules("0", "3") + Rules("2", "4") + Rules("0", "5")));
    EXPECT_EQ(Scp<SchemeDungeon>().Get(0)->nWinScore, 5);
    EXPECT_EQ(Scp<SchemeDungeon>().Get(1), nullptr);
    EXPECT_EQ(Scp<SchemeDungeon>().Get(2)->nWinScore, 4);
    EXPECT_EQ(Scp<SchemeDungeon>().Get(3), nullptr);
}

TEST(Pitches, ASceneWithoutAMatchNeedsNoBounds) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Scene, RowWith(52, {{0, "9"}, {3, "0"}, {5, "0"}})));
    ASSERT_TRUE(tables.LoadRows(SchemeID::Dungeon, Rules("0", "3", "0"))) << "a match in the making has no ball yet";
}

// Limits work both ways: 0 is raised to 1 and 2000000000 is lowered to 10000 or 1000, depending on
// the field.
TEST(Pitches, WhatAMatchCantBearIsLimited) {
    LogCapture log;
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::MazeMap, "1,0,0,0,0,\n"));
    EXPECT_EQ(Scp<SchemeMazeMap>().Get(1)->nCount, 1);
    EXPECT_EQ(Scp<SchemeMazeMap>().Get(1)->nSide, 1);
    ASSERT_TRUE(tables.LoadRows(SchemeID::Dungeon, RowWith(23, {{2, "2000000000"}, {21, "1"}})));
    EXPECT_EQ(Scp<SchemeDungeon>().Get(0)->nBallRadius, 10000);
    ASSERT_TRUE(tables.LoadRows(SchemeID::GoalFXBulletTime, "1,0,300,2000000000,700\n"));
    EXPECT_EQ(Scp<SchemeGoalFXBulletTime>().Get(1)->nMinTimeScale, 1000);
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("MazeMap, line 5, column 2 \"\": 0 is beyond the limit, so it counts as 1"));
    EXPECT_THAT(text, HasSubstr("Dungeon, line 5, column 3 \"\": 2000000000 is beyond the limit"));
}

// A direction is scaled to a length of 1000 and rounded: 1,1 gives 707,707, and 1,-2 has the
// length 2.236, which gives 447,-894. For 5000000,0 the square is 25000000000000, too much for 32
// bits. The movement 1000,1000 stays as written although it is about 1414 long.
TEST(Pitches, DirectionsAreMadeAboutThousandLong) {
    const struct {
        std::string wall;
        KyVector2 facing;
        std::map<std::string, std::string, std::less<>> movement;
    } cases[] = {
        {Wall("1,1"), {707, 707}, {}},
        {Wall("1,-2"), {447, -894}, {}},
        {Wall("5000000,0"), {1000, 0}, {}},
        {Wall("1,0", "moveDirX:1000;moveDirZ:1000"), {1000, 0}, {{"moveDirX", "1000"}, {"moveDirZ", "1000"}}},
        {Wall("1,0", "moveSpeed:2000000000;moveLength:9;moveDirX:1;moveDirZ:-1"),
         {1000, 0},
         {{"moveSpeed", "1000000"}, {"moveLength", "9"}, {"moveDirX", "707"}, {"moveDirZ", "-707"}}},
    };
    LogCapture log;
    for (const auto& c : cases) {
        LoadedTables tables;
        ASSERT_TRUE(tables.LoadRows(SchemeID::SceneObjects, c.wall)) << tables.Failure();
        EXPECT_EQ(Scp<SchemeSceneObjects>().Get(1)->mDir, c.facing) << c.wall;
        EXPECT_EQ(Scp<SchemeSceneObjects>().Get(1)->paramDic, c.movement) << c.wall;
    }
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("column 13 \"\": the direction 1,-1 isn't about 1000 long, so it counts as 707,-707"));
    // Facings are scaled silently, whereas a changed movement is logged under column 13.
    EXPECT_THAT(text, Not(HasSubstr("column 7 \"\": the direction"))) << "a facing may be a point at any distance";
}

// Two rows of rules allow the ids 0 and 1, so 2 is refused. A maze with two cells a side needs
// four digits, and "01x1" has a letter among them. Scenes refuse a repeated id, although match
// rules accept one. The "O" is a letter and not a zero.
TEST(Pitches, WhatNoMatchCanReadIsRefused) {
    const struct {
        SchemeID table;
        std::string rows;
        const char* reason;
    } cases[] = {
        {SchemeID::Scene, Pitch({}) + Pitch({}), "a key that no earlier row has"},
        {SchemeID::Dungeon, Rules("0", "3") + Rules("2", "3"), "an id from 0 to 1"},
        {SchemeID::MazeMap, "1,2,500,0,0,01x1\n", "one digit for each cell"},
        {SchemeID::SceneObjects, "1,7,0,0,0,0,0,0,,,0,0,camp:1;camp:2,0,0,0\n", "each parameter once"},
        {SchemeID::Scene, Pitch({{21, "1;0;2;3;O;4"}}), "column 22 \"\", expected a number, found \"O\""},
        {SchemeID::Scene, Pitch({{24, "[1;0;2][1;0;x]"}}), "column 25 \"\", expected a number, found \"x\""},
        {SchemeID::Scene, Pitch({{36, "1;;2"}}), "column 37"},
    };
    for (const auto& c : cases) {
        LoadedTables tables;
        EXPECT_FALSE(tables.LoadRows(c.table, c.rows)) << c.rows;
        EXPECT_THAT(tables.Failure(), HasSubstr(c.reason));
    }
}

}  // namespace
}  // namespace VoScheme
