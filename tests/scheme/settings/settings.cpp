// The tables of settings: client, global, server addresses and texts.

#include "base/settings.h"

#include <gmock/gmock.h>

#include <regex>

#include "base/script_bridge.h"
#include "game_folder.h"
#include "platform/files.h"
#include "scheme/loaded_tables.h"
#include "scheme/lobby/item_info.h"
#include "scheme/settings/client.h"
#include "scheme/settings/client_url.h"
#include "scheme/settings/global.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;
using testing::IsEmpty;

// The tests build on the packaged text, so the ids they expect, such as 60003 or 12001, have to
// change along with the game's data.
std::string GameText(const std::string& name) {
    return Bundle::Open(SchemeBundle())->ReadText(name).value();
}

// The game's own text with the first piece changed that matches a pattern.
std::string Changed(const std::string& text, const std::string& from, const std::string& to) {
    // A pattern that matches nothing throws, since the test would otherwise run on unchanged text
    // and might pass without testing anything. Both arguments follow regex rules: special
    // characters in the pattern need escaping, and "$" has a meaning in the replacement.
    const std::regex pattern(from);
    if (!std::regex_search(text, pattern)) throw std::invalid_argument(from);
    return std::regex_replace(text, pattern, to, std::regex_constants::format_first_only);
}

// The edits add a list of buffs, take the role effect from one box and set that of another to -1.
// The floats 13.5, -12.5 and 0.25 have exact binary forms, so comparing them with equality is
// sound.
TEST(Client, EachAttributeLandsInItsField) {
    LoadedTables tables;
    std::string text = GameText("Client");
    text = Changed(text, R"(<BuffIDs )", R"(<BuffIDs Aced="7;8" )");
    text = Changed(text, R"( OnRoleFXID="60071")", "");
    text = Changed(text, R"( OnRoleFXID="60073")", R"( OnRoleFXID="-1")");
    text = Changed(text, R"(<CameraFollow offset="[^"]*")", R"(<CameraFollow offset="0;13.5;-12.5")");
    text = Changed(text, R"( duration="[^"]*")", R"( duration="0.25")");
    ASSERT_TRUE(tables.LoadXML(SchemeID::Client, text)) << tables.Failure();
    const SScpClient& client = Scp<SchemeClient>().mScpClient;
    EXPECT_EQ(client.BallFX[FXBallType::Hold].nEID, 60003u);
    EXPECT_EQ(client.BallFX[FXBallType::Portal].nEID, 0u);
    EXPECT_EQ(client.RoleFX[FXRoleType::NormalGoldHuan].nID, 60034u);
    EXPECT_EQ(client.RoleFX[FXRoleType::SparkleHuan].nEID, 60036u);
    EXPECT_EQ(client.shakeContext.fDuration, 0.25f);
    EXPECT_EQ(client.mCameraOffset, (Vector3{0, 13.5f, -12.5f}));
    EXPECT_THAT(client.statisticsBuffs[EStatisticsType::Aced], ElementsAre(7, 8));
    EXPECT_THAT(client.statisticsBuffs[EStatisticsType::Dead], IsEmpty());
    EXPECT_EQ(client.nCombatBoxOnGoalFXDic.at(12001), 60070u);
    // Box 12001 lost the attribute but keeps its entry, with 0. For 12002, -1 becomes the largest
    // unsigned number.
    EXPECT_EQ(client.nCombatBoxOnRoleFXDic.at(12001), 0u);
    EXPECT_EQ(client.nCombatBoxOnRoleFXDic.at(12002), UINT32_MAX);
    EXPECT_TRUE(client.bDeathFollowBall);
}

// The packaged SDK element is renamed out of the way first, so the one added before the end of the
// root is the one that is read. The password keeps its leading zero because it stays text. The
// second load has no SDK and must clear what the first one left.
TEST(Client, MayLeaveOutTheSDK) {
    LoadedTables tables;
    const std::string text = Changed(GameText("Client"), "<SDK ", "<Unknown ");
    const std::string sdk = R"(<SDK VoicePassword="012345" TicketHosts="a;b" CrashAndroidID="c" CrashIosID="d"/>)";
    ASSERT_TRUE(tables.LoadXML(SchemeID::Client, Changed(text, "</root>", sdk + "</root>"))) << tables.Failure();
    EXPECT_THAT(Scp<SchemeClient>().mScpSDK, testing::FieldsAre("012345", "a;b", "c", "d"));
    ASSERT_TRUE(tables.LoadXML(SchemeID::Client, text)) << tables.Failure();
    EXPECT_THAT(Scp<SchemeClient>().mScpSDK, testing::FieldsAre("", "", "", ""));
}

// In turn: a missing attribute, a missing element, a number that isn't one, a renamed element and
// a box id used twice. Elements are reported with their path, so a maintainer can find them in the
// long text.
TEST(Client, NamesWhatIsWrong) {
    LoadedTables tables;
    const std::string text = GameText("Client");
    struct {
        const char* from;
        const char* to;
        const char* named;
    } cases[] = {
        {R"(followSpeed="[^"]*")", "", "followSpeed"},
        {R"(<BulletTimeCD value="\d+"/>)", "", "GlobalConfig/BulletTimeCD"},
        {R"(clear="\d+")", R"(clear="soon")", "clear"},
        {"<AudioResID", "<Audio", "MainSceneAudio/AudioResID"},
        {R"(ItemID="12002")", R"(ItemID="12001")", "no earlier box"},
    };
    // The tables can be shared because each load replaces the failure of the one before.
    for (const auto& c : cases) {
        EXPECT_FALSE(tables.LoadXML(SchemeID::Client, Changed(text, c.from, c.to))) << c.to;
        EXPECT_THAT(tables.Failure(), HasSubstr(c.named)) << c.to;
    }
}

// 0 is raised to 1 and 2000000000 lowered to 1000000. Renaming the attribute of LockStepMaxScale
// leaves it without a value, which counts as 1 and doesn't fail.
TEST(Client, LimitsWhatAMatchCantBear) {
    LoadedTables tables;
    std::string text = GameText("Client");
    text = Changed(text, R"(<ShootBallAngleDivide value="\d+"/>)", R"(<ShootBallAngleDivide value="0"/>)");
    text = Changed(text, R"(<MoveSpeed min="\d+"/>)", R"(<MoveSpeed min="2000000000"/>)");
    text = Changed(text, "<LockStepMaxScale value", "<LockStepMaxScale was");
    ASSERT_TRUE(tables.LoadXML(SchemeID::Client, text)) << tables.Failure();
    const SScpClient& client = Scp<SchemeClient>().mScpClient;
    EXPECT_EQ(client.nShootBallAngleDivide, 1);
    EXPECT_EQ(client.nMoveSpeedMin, 1'000'000);
    EXPECT_EQ(client.nLockStepMaxScale, 1);
}

TEST(Global, ReadsModesWithTheirPitches) {
    LoadedTables tables;
    std::string text = Changed(GameText("Global"), R"(chooseHeroTime="\d+")", R"(chooseHeroTime="15999")");
    text = Changed(text, R"(<Many than="\d+" discount="\d+")", R"(<Many than="10" discount="90")");
    ASSERT_TRUE(tables.LoadXML(SchemeID::Global, text)) << tables.Failure();
    const SchemeGlobal& global = Scp<SchemeGlobal>();
    // The text counts in thousandths and the field in whole units: 15999 is cut to 15, not rounded
    // to 16.
    EXPECT_EQ(global.GetSScpMatchNodeWithID(1)->nChooseTime, 15u);
    EXPECT_EQ(global.GetSScpMatchNodeWithID(-1), nullptr);
    const auto scenes = global.GetLocalDungeonSceneNodes();
    // Matches a node by play and scene together, since either number alone may occur in several
    // nodes.
    const auto plays = [](uint32_t nGamePlayID, uint32_t nSceneID) {
        return AllOf(Field(&SScpGameSceneNode::nGamePlayID, nGamePlayID),
                     Field(&SScpGameSceneNode::nSceneID, nSceneID));
    };
    EXPECT_THAT(scenes, Contains(plays(1, 1)).Times(1)) << "that of the duel is for online matches";
    EXPECT_THAT(scenes, Contains(plays(3, 2)));
    EXPECT_THAT(global.mScpGlobal.nGoldBoxTypes, ElementsAre(1, 2));
    EXPECT_EQ(global.mScpGlobal.mChipDiscounts.at(1).discount, 90u);
}

// The persistent folder and GlobalConfig are shared by the whole program, so the fixture points
// the folder at a temporary one and puts both back afterwards. The destructor's body runs before
// the members go, so the old path is restored while the temporary folder object still exists.
class ClientURL : public testing::Test {
protected:
    ClientURL() : before(PersistentFolder()) { SetPersistentFolder(folder.path); }
    ~ClientURL() override {
        SetPersistentFolder(before);
        GlobalConfig::Instance().Release();
    }

    const SScpClientURL& LoadWith(const std::string& ownFile) {
        WriteFileAside(folder.path + "/ClientURL.xml", ownFile);
        EXPECT_TRUE(tables.LoadXML(SchemeID::ClientURL,
                                   "<root><Notice>http://a/n</Notice><ServerList>http://a/s</ServerList>"
                                   "<DDAB android='http://a/b'/></root>"));
        return Scp<SchemeClientURL>().mClientURL;
    }

    TempFolder folder;
    std::string before;
    LoadedTables tables;
};

// Notice is there but empty, which is allowed and differs from leaving it out.
constexpr const char* ownAddresses =
    "<root><Notice></Notice><ServerList>https://b/s</ServerList><DDAB android='http://b/b'/></root>";

TEST_F(ClientURL, OwnFileGoesBeforeThePackagedText) {
    EXPECT_EQ(LoadWith(ownAddresses).ToString(), "szNoticeURL: szServerListURL:https://b/s szDDABURL:http://b/b");
    GlobalConfig::Instance().ReadClientURLFile = false;
    EXPECT_EQ(LoadWith(ownAddresses).szServerListURL, "http://a/s");
}

// An unclosed element, an empty file, missing elements and an address that isn't a web address
// each discard the own file, so the packaged address is used.
TEST_F(ClientURL, ABadOwnFileDoesntCount) {
    for (const char* text : {"<root><Notice>", "", "<root><Notice>http://b/n</Notice></root>",
                             "<root><Notice/><ServerList/><DDAB android='file:///etc'/></root>"})
        EXPECT_EQ(LoadWith(text).szDDABURL, "http://a/b") << text;
}

// The client settings are loaded first because their current column decides which language is
// kept. With the key as column 0, 2 picks "de".
TEST(Language, KeepsTheColumnOfTheClientSettings) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadXML(SchemeID::Client, Changed(GameText("Client"), R"(current="\d+")", R"(current="2")")));
    const auto load = [](const std::string& rows) {
        return SchemeManager::Instance().LoadText(SchemeID::Language, "language", "k,en,de\n\n\na,b,c\n" + rows,
                                                  KySchemeType::CSV, 0);
    };
    // The quotes around "Moment, bitte" protect the comma and are removed. The cell with "A" oder
    // "B" also begins and ends with a quote, but those belong to two separate words and stay.
    ASSERT_TRUE(load("yes,Yes,Ja\nwait,Wait,\"Moment, bitte\"\nquoted,,\"A\" oder \"B\"\ngems,You have {0} gems,\n"))
        << tables.Failure();
    EXPECT_EQ(KyUtil::GetLocalString("yes"), "Ja");
    EXPECT_EQ(KyUtil::GetLocalString("wait"), "Moment, bitte");
    EXPECT_EQ(KyUtil::GetLocalString("quoted"), R"("A" oder "B")") << "these don't enclose the whole cell";
    // An untranslated text comes back empty and doesn't fall back to the English column.
    EXPECT_EQ(KyUtil::GetLocalString("gems"), "") << "it isn't translated yet";
    EXPECT_EQ(KyUtil::GetLocalString("no"), "");

    // The key was taken by the earlier load, so keys have to be unique across loads and not just
    // within one text.
    EXPECT_FALSE(load("yes,Yes,Ja\n")) << "a repeated key";
    EXPECT_THAT(tables.Failure(), HasSubstr("language, line 5, column 1"));
    SchemeManager::Instance().Release();
    EXPECT_EQ(KyUtil::GetLocalString("yes"), "");
}

// "|" separates items and ";" an id from its count. 5;1 and 7;2 are complete; 9 has no count and
// is left out, and the log shows the whole text so that the wrong cell can be found. An empty text
// simply gives no items.
TEST(ItemInfo, ReadsPairsAndLeavesOutHalfOnes) {
    LogCapture log;
    const auto items = SchemeUtil::GetItemArrByList("5;1|7;2|9");
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[1].nID, 7u);
    EXPECT_EQ(items[1].nCount, 2u);
    EXPECT_THAT(SchemeUtil::GetItemArrByList(""), IsEmpty());
    EXPECT_THAT(log.Text(), HasSubstr("解析错误错误，错误配置字符串==5;1|7;2|9"));
}

}  // namespace
}  // namespace VoScheme
