#include "match/modes/record_file.h"

#include <gmock/gmock.h>

#include "base/packet.h"
#include "match/match_client.h"
#include "match/player_control.h"
#include "platform/files.h"
#include "support/temp_folder.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

SCRHero Hero(uint32_t nUserID, std::string szName, bool bLocal) {
    SCRHero hero{.nUserID = nUserID, .nHeroID = 3, .szName = std::move(szName), .nHeadID = 4, .nCamp = 1};
    hero.bAI = !bLocal;
    hero.nAIID = 5;
    hero.bLocal = bLocal;
    hero.HeroInfo.resize(HeroPubProp::Max);
    hero.HeroInfo[HeroPubProp::ID] = 3;
    return hero;
}

SCRDungeon TwoPlayers() {
    SCRDungeon dungeon{
        PlayModel::Quick, VersusType::_1VS1, 1, 2, 66, 16, {Hero(7, "Ann", false), Hero(8, "Bob", true)}};
    dungeon.heros[1].ChipInfo = {11, 12};
    return dungeon;
}

std::string Text(const SCRDungeon& dungeon, const std::string& frames = "") {
    std::string text;
    dungeon.GetString(text);
    return text + frames;
}

constexpr const char* twoPlayers =
    "1:1:1:2:66:16:[7-3-Ann-4-1-True-5-False-3;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0-0]"
    "[8-3-Bob-4-1-False-5-True-3;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0-11;12]\n";

class RecordFile : public testing::Test {
protected:
    ~RecordFile() override {
        ClientMatch::Instance().Release();
        ClientLogin::Instance() = {};
        SetPersistentFolder(".");
    }
    const std::vector<std::shared_ptr<SMatchHero>>& Players() { return ClientMatch::Instance().mMatchPlayers.heros; }
};

TEST_F(RecordFile, SaysAllThatAMatchNeeds) {
    EXPECT_EQ(Text(TwoPlayers()), twoPlayers);
    const auto init = GetDungeonReplayInit(std::string(twoPlayers) + "5\n\n6:[1|7|0|-1000][4|8|2]:later\n9");
    ASSERT_TRUE(init);
    EXPECT_EQ(init->nPlayModel, PlayModel::Quick);
    EXPECT_EQ(init->nSceneID, 2u);
    EXPECT_EQ(init->nSeed, 2u);
    std::string frames;
    for (const LockStepServerFrame& frame : init->frameList)
        frame.GetString(frames);
    EXPECT_EQ(frames, "5\n6:[1|7|0|-1000][4|8|2]\n") << "the last line was cut off";

    EXPECT_EQ(ClientMatch::Instance().mServerFPS, 66u);
    EXPECT_EQ(PlayerControl::Instance().mLocalID, 8u);
    EXPECT_FALSE(PlayerControl::Instance().m_bCanControl);
    ASSERT_EQ(Players().size(), 2u);
    EXPECT_EQ(Players()[0]->nHeroID(), 3u);
    EXPECT_EQ(Players()[0]->nProgress, 100);
    EXPECT_THAT(Players()[0]->ChipAry, ElementsAre(0));
    EXPECT_EQ(Players()[1]->nProgress, 0);
    EXPECT_THAT(Players()[1]->ChipAry, ElementsAre(11, 12));
}

TEST_F(RecordFile, KeepsNamesApartFromTheRest) {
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
        EXPECT_EQ(init->frameList.size(), 1u) << name;
        EXPECT_EQ(Players().size(), 2u) << name;
        EXPECT_EQ(Players()[0]->szName, expected);
    }
}

TEST_F(RecordFile, ChangesNothingWhenAnyLineIsWrong) {
    ASSERT_TRUE(GetDungeonReplayInit(twoPlayers));
    const std::string good = twoPlayers;
    const auto with = [&good](const std::string& from, const std::string& to) {
        return std::string(good).replace(good.find(from), from.size(), to);
    };
    for (const std::string& broken : {
             std::string(),
             std::string("1:1:1:1:50:16:\n1\n"),
             with("1:1:1:2", "256:1:1:2"),
             with(":66", ":x"),
             with("True", "Yes"),
             with("-11;12", ""),
             with("3;0;", ""),
             with("\n", "\r\n"),
             good + "x\n",
             good + "1:[6|7]\n",
             good + "1\n2:[1|7|0]\n3\n",
         }) {
        LogCapture log;
        EXPECT_FALSE(GetDungeonReplayInit(broken)) << broken;
        EXPECT_THAT(log.Text(), HasSubstr("can't be read"));
        EXPECT_EQ(ClientMatch::Instance().mServerFPS, 66u);
        EXPECT_EQ(Players().size(), 2u);
    }
}

TEST_F(RecordFile, IsWrittenFromWhatTheServerSends) {
    TempFolder folder;
    SetPersistentFolder(folder.path);
    ClientLogin::Instance().mUserID = 7;
    PacketOut packet;
    packet.Write<uint32_t>(1);
    packet.Write<uint8_t>(0);
    packet.Write<uint32_t>(2);
    packet.Write<uint8_t>(2);
    packet.Write<uint8_t>(2);
    packet.Write<uint32_t>(8);
    packet.Write<uint8_t>(5);
    packet.Write<uint32_t>(1);

    EXPECT_TRUE(SaveCombatRecord(18446744073709551615u, TwoPlayers(), packet.mBuffer));
    const std::string path = folder.path + "/18446744073709551615.cr";
    const std::string text = ReadWholeFile(path).value_or("");
    EXPECT_TRUE(text.ends_with("]\n1\n2:[2|8][5|1]\n")) << text;
    ASSERT_TRUE(GetDungeonReplayInit(text));
    EXPECT_EQ(PlayerControl::Instance().mLocalID, 7u) << "who is logged in watches from his own side";

    for (const size_t cut : {1, 5, 10}) {
        const auto part = std::span(packet.mBuffer).first(packet.mBuffer.size() - cut);
        EXPECT_FALSE(SaveCombatRecord(18446744073709551615u, {}, part)) << cut;
    }
    packet.Write<uint32_t>(3);
    packet.Write<uint8_t>(1);
    packet.Write<uint8_t>(6);
    LogCapture log;
    EXPECT_FALSE(SaveCombatRecord(18446744073709551615u, {}, packet.mBuffer));
    EXPECT_THAT(log.Text(), HasSubstr("LockStepMgr::SaveCombatVideo Data Type Error, nOpType=6"));
    EXPECT_EQ(ReadWholeFile(path), text) << "the old file stays";
}

}  // namespace
}  // namespace VoWorld
