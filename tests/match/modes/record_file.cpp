/*
 * Checks the text form of a recorded match: a first line with the match and its players, then a
 * line for each frame. TwoPlayers builds the sample and Text writes it; GetDungeonReplayInit reads
 * it back, returns the frames and fills ClientMatch and PlayerControl. SaveCombatRecord makes the
 * same text from a server packet and stores it. A bad record must change neither the loaded
 * players nor an existing file, and the tests look for that in the shared singletons.
 */
#include "match/modes/record_file.h"

#include <gmock/gmock.h>

#include "base/packet.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "platform/files.h"
#include "support/game_tables.h"
#include "support/temp_folder.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

SCRHero Hero(uint32_t nUserID, std::string szName, bool bLocal) {
    SCRHero hero{.nUserID = nUserID, .nHeroID = 3, .szName = std::move(szName), .nHeadID = 4, .nCamp = 1};
    // A player here is either local or run by the computer, so the two flags in the text are
    // opposites.
    hero.bAI = !bLocal;
    hero.nAIID = 5;
    hero.bLocal = bLocal;
    // The reader insists on the full number of properties, so a shorter list would be refused.
    hero.HeroInfo.resize(HeroPubProp::Max);
    hero.HeroInfo[HeroPubProp::ID] = 3;
    return hero;
}

SCRDungeon TwoPlayers() {
    SCRDungeon dungeon{
        PlayModel::Quick, VersusType::_1VS1, 1, 2, 66, 16, {Hero(7, "Ann", false), Hero(8, "Bob", true)}};
    // Only the second player gets chips; the first shows how an empty list is written.
    dungeon.heros[1].ChipInfo = {11, 12};
    return dungeon;
}

std::string Text(const SCRDungeon& dungeon, const std::string& frames = "") {
    std::string text;
    dungeon.GetString(text);
    return text + frames;
}

// After the play model, versus type, game play, scene and the two lengths comes a bracket for each
// player: user, hero, name, head, camp, AI flag, AI id, local flag, properties and chips. An empty
// chip list is written as 0.
constexpr const char* twoPlayers =
    "1:1:1:2:66:16:[7-3-Ann-4-1-True-5-False-3;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0-0]"
    "[8-3-Bob-4-1-False-5-True-3;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0-11;12]\n";

class RecordFile : public testing::Test {
protected:
    // Reading a record fills singletons, which would otherwise carry players, login and folder
    // into the next test.
    ~RecordFile() override {
        ClientMatch::Instance().Release();
        ClientLogin::Instance().Release();
        SetPersistentFolder(".");
    }
    const std::vector<std::shared_ptr<SMatchHero>>& Players() { return ClientMatch::Instance().mMatchPlayers.heros; }

    // Hero, skin, scene and game play ids are looked up in the game's tables, so these must be
    // there before anything is read.
    const GameTables tables;
};

TEST_F(RecordFile, SaysAllThatAMatchNeeds) {
    EXPECT_EQ(Text(TwoPlayers()), twoPlayers);
    // Covers what the reader forgives: an empty line, text after the inputs, and a last line
    // without a line break. The 9 is dropped, since a number cut short can't be told from a whole
    // one.
    const auto init = GetDungeonReplayInit(std::string(twoPlayers) + "5\n\n6:[1|7|0|-1000][4|8|2]:later\n9");
    ASSERT_TRUE(init);
    EXPECT_EQ(init->nPlayModel, PlayModel::Quick);
    EXPECT_EQ(init->nSceneID, 2u);
    EXPECT_EQ(init->nSeed, 2u);
    std::string frames;
    for (const LockStepServerFrame& frame : init->frameList)
        frame.GetString(frames);
    EXPECT_EQ(frames, "5\n6:[1|7|0|-1000][4|8|2]\n") << "the last line was cut off";

    EXPECT_EQ(ClientMatch::Instance().mFrameLength, 66u);
    EXPECT_EQ(PlayerControl::Instance().mLocalID, 8u);
    // A replay is watched, so the local player gets no control.
    EXPECT_FALSE(PlayerControl::Instance().m_bCanControl);
    ASSERT_EQ(Players().size(), 2u);
    EXPECT_EQ(Players()[0]->nHeroID(), 3u);
    EXPECT_EQ(Players()[0]->nProgress, 100);
    // The 0 that stands for an empty list is read back as one chip 0, not as no chips.
    EXPECT_THAT(Players()[0]->ChipAry, ElementsAre(0));
    EXPECT_EQ(Players()[1]->nProgress, 0);
    EXPECT_THAT(Players()[1]->ChipAry, ElementsAre(11, 12));
}

TEST_F(RecordFile, IsWatchedFromTheSideOfTheLastLocalPlayer) {
    // With both local the second wins, which gives 8; with none the first is taken, which gives 7.
    for (const bool bLocal : {true, false}) {
        SCRDungeon dungeon = TwoPlayers();
        dungeon.heros[0].bLocal = dungeon.heros[1].bLocal = bLocal;
        ASSERT_TRUE(GetDungeonReplayInit(Text(dungeon, "1\n")));
        EXPECT_EQ(PlayerControl::Instance().mLocalID, bLocal ? 8u : 7u) << "or of the first, when nobody is local";
    }
}

TEST_F(RecordFile, KeepsNamesApartFromTheRest) {
    // Colons, closing brackets and line breaks in a name are replaced when it is written, as they
    // would end the name's surroundings too early. The third name imitates the end of a player and
    // a frame with a win. Dashes stay, although they also separate fields.
    for (const auto& [name, expected] : {
             std::pair{"Jean-Luc", "Jean-Luc"},
             std::pair{"A:B]C", "A：B］C"},
             std::pair{"x-0-0]:\n7:[5|2]", "x-0-0］： 7：[5|2］"},
             std::pair{"", ""},
         }) {
        SCRDungeon dungeon = TwoPlayers();
        dungeon.heros[0].szName = name;
        const auto init = GetDungeonReplayInit(Text(dungeon, "1\n"));
        ASSERT_TRUE(init) << name;
        // One frame and two players prove that no part of the name was read as either.
        EXPECT_EQ(init->frameList.size(), 1u) << name;
        EXPECT_EQ(Players().size(), 2u) << name;
        EXPECT_EQ(Players()[0]->szName, expected);
    }
}

TEST_F(RecordFile, ChangesNothingWhenAnyLineIsWrong) {
    const std::string good = twoPlayers;
    // A good record first, so that there are 66 ms and two players which a bad one could
    // overwrite.
    ASSERT_TRUE(GetDungeonReplayInit(good + "1\n"));
    const auto with = [&good](const std::string& from, const std::string& to) {
        // Replaces the first match alone, so "True" hits the AI flag of player 1, while "True-3;"
        // first occurs at player 2. If `from` is not in the text, replace throws, and a stale case
        // can't pass unnoticed.
        return std::string(good).replace(good.find(from), from.size(), to);
    };
    // The expected text names the line and, where it applies, the player or input, because that is
    // all a user has to find the mistake.
    const std::pair<std::string, const char*> cases[] = {
        {"", "line 1: expected a number from 0 to 255 for the play model"},
        {"1:1:1:1:50:16:\n1\n", "line 1: there are no players"},
        {with("1:1:1:2", "256:1:1:2"), "play model"},
        {with("1:1:1:2", "1:1:77:2"), "no game play 77"},
        {with("1:1:1:2", "1:1:1:77"), "no scene 77"},
        {with(":66", ":x"), "frame length"},
        {with(":66", ":1001"), "line 1: a frame of 1001 ms is longer than a second"},
        {with("True", "Yes"), "player 1: expected True or False for the AI flag"},
        {with("-11;12", ""), "player 2: the chip list is missing"},
        {with("3;0;", ""), "16 numbers, not 18"},
        {with("[8-", "[0-"), "player 2: the user id is 0"},
        {with("[8-", "[7-"), "player 2: an earlier player has the user id 7"},
        {with("Bob-4-1", "Bob-4-3"), "player 2: the camp is 3"},
        {with("True-3;", "True-77;"), "line 1: player 2: the game has no hero 77"},
        {with("True-3;", "True-101;"), "no skin 0 for hero 101"},  // a follower
        {with("3;0;0;0", "3;0;0;77"), "player 1: the game has no skin 77"},
        {with("\n", "\r\n"), "line 1: player 3"},
        {good + "1", "line 2: there are no frames"},  // the only one was cut off
        {good + "x\n", "line 2: expected a number"},
        {good + "1:[6|7]\n", "line 2: input 1"},
        {good + "1\n2:[2|7][1|7|0]\n3\n", "line 3: input 2"},
    };
    for (const auto& [broken, reason] : cases) {
        LogCapture log;
        std::string failure;
        EXPECT_FALSE(GetDungeonReplayInit(broken, &failure)) << broken;
        EXPECT_THAT(failure, HasSubstr(reason));
        EXPECT_THAT(log.Text(), HasSubstr(reason));
        // Even a record whose first line is good and whose third is bad must leave this as it was,
        // so nothing may be stored before all lines are read.
        EXPECT_EQ(ClientMatch::Instance().mFrameLength, 66u);
        EXPECT_EQ(Players().size(), 2u);
    }
}

TEST_F(RecordFile, IsWrittenFromWhatTheServerSends) {
    TempFolder folder;
    SetPersistentFolder(folder.path);
    ClientLogin::Instance().mUserID = 7;
    // Frame 1 without inputs, then frame 2 with two: user 8 stops, and a win for 1. A frame is its
    // id in 4 bytes, a count in 1 byte, then the inputs, each led by its type.
    PacketOut packet;
    packet.Write<uint32_t>(1);
    packet.Write<uint8_t>(0);
    packet.Write<uint32_t>(2);
    packet.Write<uint8_t>(2);
    packet.Write<uint8_t>(2);
    packet.Write<uint32_t>(8);
    packet.Write<uint8_t>(5);
    packet.Write<uint32_t>(1);

    // The largest 64-bit id, which shows that the file name is made from an unsigned number.
    EXPECT_TRUE(SaveCombatRecord(18446744073709551615u, TwoPlayers(), packet.mBuffer, "Save"));
    const std::string path = folder.path + "/18446744073709551615.cr";
    const std::string text = ReadWholeFile(path).value_or("");
    EXPECT_TRUE(text.ends_with("]\n1\n2:[2|8][5|1]\n")) << text;
    ASSERT_TRUE(GetDungeonReplayInit(text));
    // The record marks player 8 as local, but the logged-in user 7 is among the players and goes
    // first.
    EXPECT_EQ(PlayerControl::Instance().mLocalID, 7u) << "who is logged in watches from his own side";

    // The packet has 20 bytes. Cutting 1 breaks the win, 5 removes it whole and 10 removes both
    // inputs, so frame 2 always holds fewer than the 2 it announces.
    for (const size_t cut : {1, 5, 10}) {
        const auto part = std::span(packet.mBuffer).first(packet.mBuffer.size() - cut);
        EXPECT_FALSE(SaveCombatRecord(18446744073709551615u, {}, part, "Save")) << cut;
    }
    packet.Write<uint32_t>(3);
    packet.Write<uint8_t>(1);
    // Type 6 is unknown. The two good frames before it don't save the record: it is refused as a
    // whole.
    packet.Write<uint8_t>(6);
    LogCapture log;
    EXPECT_FALSE(SaveCombatRecord(18446744073709551615u, {}, packet.mBuffer, "Save"));
    EXPECT_THAT(log.Text(), HasSubstr("Save Data Type Error, nOpType=6"));
    // Covers all the failed calls above. They passed an empty dungeon, so a file written by one of
    // them would differ from its first line on.
    EXPECT_EQ(ReadWholeFile(path), text) << "the old file stays";
}

}  // namespace
}  // namespace VoWorld
