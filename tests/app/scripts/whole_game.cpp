// The real client, its scripts and the stand-in, from the lobby on.

#include "support/app/whole_game.h"

#include <gmock/gmock.h>

#include "app/version/center.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas/image.h"
#include "engine/ui/controls/buttons.h"
#include "game_folder.h"
#include "net/links/manager.h"
#include "support/engine/player_input.h"
#include "support/local_text.h"

using namespace VoEngine;
using testing::HasSubstr;

namespace {

// Each stage builds on the one before: the replay needs the duel's record, and the last stage
// needs that record in the copied data folder.
TEST_F(WholeGame, APlayerUpdatesChatsPlaysOnlineWatchesItAgainAndQuits) {
    const GoldenGoalUpdate update(servers);
    LogIn();
    EXPECT_EQ(client->Lua("Application.version"), "v" + update.version);

    Click("UILobby/Chat/Input");
    // The angle brackets come back as ‹b› in the chat, so typed text cannot act as a tag there.
    client->Type("Who plays? <b>");
    client->Press("Return");
    PlayerInput::Type("I \u202E");  // a mark that would turn the rest around
    client->Type("do");
    Click("UILobby/Chat/Send");
    // One message goes out by Return and one by the button. Waiting for two line ends makes sure
    // that both have arrived before the text is checked.
    Await("the chat's lines", [&] { return std::ranges::count(ChatLines(), '\n') == 2; });
    EXPECT_THAT(ChatLines(), testing::AllOf(HasSubstr("Ada"), HasSubstr("Who plays? ‹b›"), HasSubstr("I do")));

    FindDuel();
    // Feeds the update straight into the client's own scripts, so the server's idea of the match
    // is not changed by it.
    const auto tellOfHero = [this](int hero) {
        client->Lua(Format("Util.UpdateMatchHero(1, require('lobby/Heroes').Words(ScpUtil.GetRoleData({0})))", hero));
    };
    const int hero = std::stoi(client->Lua("Util.GetMatchPlayer(1).nHeroID"));
    // Whichever hero the player has, at least one of these two differs from it, so the picture has
    // to change at least once.
    for (const int other : {1, 2}) {
        tellOfHero(other);
        // The picture may not be shown yet, or may have no sprite yet. Both count as "not yet" and
        // not as a failure.
        Await("the other's hero", [&] {
            const SceneObject* picture = client->Shown("UIHeroChoice/Teams/Theirs1/Hero/Picture");
            const auto sprite = picture ? picture->Get<Image>()->GetSprite() : nullptr;
            return sprite && sprite->Name() == Format("hero_{0}_enemy", other);
        });
    }
    tellOfHero(hero);  // as the server has it
    // Entry 6 of the wheel holds hero 2, as the card's name and later the match's own data
    // confirm.
    Click("UIHeroChoice/Wheel/Offset/Content/6/Hero");
    EXPECT_EQ(client->TextAt("UIHeroChoice/Card/Name"), LocalText("hero_2_name"));
    Click("UIHeroChoice/Ready");
    AwaitTick(1);
    EXPECT_EQ(client->Lua("Util.GetSelfMatchPlayer().nHeroID"), "2");
    const std::string result = WatchToTheEnd();
    EXPECT_THAT(result, testing::MatchesRegex("(0:3|3:0) after [0-9]+"));
    // Takes the first and third characters, so "3:0 after 1234" becomes "3 : 0". This works
    // because the pattern above admits one digit a side.
    const std::string score = VoBase::Format("{0} : {1}", result[0], result[2]);
    EXPECT_EQ(client->TextAt("UILobby/Card/Name"), LocalText("hero_2_name"));
    EXPECT_THAT(ChatLines(), HasSubstr("Who plays?"));

    Click("UILobby/OpenRecords");
    AwaitShown("UILobby/Records/Message/List/Content/0");
    EXPECT_EQ(client->TextAt("UILobby/Records/Message/List/Content/0/Score"), score);
    Click("UILobby/Records/Message/List/Content/0");
    // The whole text is compared, including the number behind the score, so a replay that ends
    // with the right score at another moment still fails.
    EXPECT_EQ(WatchToTheEnd(), result);

    TheInput().Take({.type = SDL_QUIT});
    client->Frames();
    EXPECT_EQ(client->Errors(), "");

    // New servers know nothing of the match, but the client has kept it.
    const TempFolder data;
    // The copy has to come first, because emplace destroys the old client, and its folder member
    // with it, before the new one is built.
    std::filesystem::copy(client->folder.path, data.path, std::filesystem::copy_options::recursive);
    client.emplace(WholeClient::Setup{.dataFolder = data.path});
    client->AwaitLoginScreen();
    client->Click("UILogin/Form/Play");
    client->AwaitShown("UILobby", 1);
    Click("UILobby/OpenRecords");
    AwaitShown("UILobby/Records/Message/List/Content/0");
    EXPECT_EQ(client->TextAt("UILobby/Records/Message/List/Content/0/Score"), score);
}

TEST_F(WholeGame, ARecordIsFetchedAnewIfItIsSpoiltAndRefusedByAnotherVersion) {
    const GoldenGoalUpdate update(servers);
    LogIn();
    EnterDuel();
    const std::string result = WatchToTheEnd();
    // Picks entry 0 of the list, which is the one duel played here.
    const auto choose = [this] {
        Click("UILobby/OpenRecords");
        Click("UILobby/Records/Message/List/Content/0");
    };
    choose();
    EXPECT_EQ(WatchToTheEnd(), result);
    const std::vector<std::string> files = ListFiles(client->folder.path, "*.cr").value();
    // The duel and its replay share one file. The check also guards files[0] below.
    ASSERT_EQ(files.size(), 1u);
    const std::string path = client->folder.path + "/" + files[0];
    const std::string record = ReadWholeFile(path).value();
    WriteFileAside(path, "spoilt");
    choose();
    EXPECT_EQ(WatchToTheEnd(), result);
    // Equal bytes show that the spoilt file was replaced by the fetched record and not merely
    // passed over.
    EXPECT_EQ(ReadWholeFile(path), record);

    // Where a record breaks off, the player is led back.
    WriteFileAside(path, record.substr(0, record.find("\n50") + 1));
    // The cut keeps the text up to and including the first line end that is followed by "50".
    // Enough is left for the match to start, so the HUD appears before the lobby returns.
    choose();
    AwaitShown("UIHud");
    AwaitShown("UILobby");

    // Raises the running client's version by one, so the record on disk, which is whole up to the
    // cut, now belongs to another version.
    ++VoApp::VersionCenter::Instance().mVersion;
    choose();
    AwaitShown("UIMessages/Box");
    EXPECT_EQ(client->TextAt("UIMessages/Box/Message/Text"), LocalText("ui_records_outdated"));
    // The refusal comes before a match is built, so there is none to clean up.
    EXPECT_FALSE(Match());
    client->Press("Escape");
    // Escape closes only the box on top and leaves the list of records open.
    EXPECT_TRUE(!client->Shown("UIMessages/Box") && client->Shown("UILobby/Records"));
}

TEST_F(WholeGame, ADroppedLinkIsToldAndTheMatchRejoined) {
    LogIn();
    EnterDuel();
    // The second round starts in the match that the first one rejoined, so a failed return in the
    // first spoils the second as well.
    for (const NetClientID link : {NetClientID::Combat, NetClientID::Base}) {
        AwaitTick(1500);
        // Remembers how far the match had come. With a loss at tick 1500, the client is still
        // catching up at 1000 and must be done by 1900.
        const uint32_t tick = Match()->mTickCount;
        // Taken before the fault is raised, since the fault itself adds one error. Anything beyond
        // that one fails the check at the end of the round.
        const size_t errors = TRACE::ErrorCount();
        // Raises the receive error in the client itself, so no real connection has to be broken.
        VoNet::NetClientManager::Instance().GetNetClient(link)->OnError(VoNet::NetErrorCode::Recv);
        AwaitShown("UILobby/Link");
        EXPECT_EQ(client->TextAt("UIMessages/Box/Message/Text"), LocalText("ui_link_match_lost"));
        EXPECT_FALSE(Match());

        // The kick-off that he sees is long past.
        AwaitTick(1000);
        // While the match catches up, the player may watch but gets no controls.
        EXPECT_TRUE(client->Shown("UIHud") && !client->Shown("UIHud/Controls"));
        EXPECT_EQ(client->Lua("Util.IsCurReconnection"), "true");
        AwaitTick(tick + 400);
        AwaitShown("UIHud/Controls");
        EXPECT_EQ(client->Lua("Util.IsCurReconnection"), "false");
        EXPECT_FALSE(client->Shown("UIMessages/Box") || client->Shown("UILobby"));
        EXPECT_EQ(TRACE::ErrorCount(), errors + 1) << client->Errors();  // the link's own
    }
}

TEST_F(WholeGame, PracticeIsPlayedAsItWasSetUpAndEndsWithALogout) {
    LogIn();
    Click("UILobby/Stage/Previous");
    for (const char* button :
         {"Menu/Practice", "Setup/Message/Size/2", "Setup/Message/Pitch/3", "Setup/Message/Btn/Start"})
        Click(std::string("UILobby/") + button);
    AwaitTick(1);
    // Size/2 leads to four players in the match, and Pitch/3 to scene 3.
    EXPECT_EQ(client->Lua("Util.GetMatchPlayerCount()"), "4");
    EXPECT_EQ(client->Lua("Util.GetDungeonSceneID()"), "3");
    // The one click on Previous led to the last of HeroIDs(), and practice must take over that
    // choice.
    EXPECT_EQ(client->Lua("Util.GetSelfMatchPlayer().nHeroID"), std::to_string(HeroIDs().back()));

    // This match needs no server.
    const VoWorld::Dungeon* match = Match();
    // A pause drops the base link. The "or true" gives the expression a value even if the function
    // returns nothing.
    client->Lua("OnApplicationPause() or true");
    EXPECT_FALSE(HasBaseLink());
    Await("the link", HasBaseLink);
    // The same pointer shows that the match went on through the loss and was not built anew.
    EXPECT_EQ(Match(), match);

    // Calls the script's handler for a logout directly, with the reason 2, which the box words as
    // a login elsewhere.
    client->Lua("OnClt_A_Logout(2) or true");
    AwaitShown("UILogin");
    EXPECT_EQ(client->TextAt("UIMessages/Box/Message/Text"), LocalText("ui_logged_in_elsewhere"));
    EXPECT_FALSE(Match() || client->Shown("UIHud"));
    client->Press("Return");  // too early to be meant for the box
    EXPECT_TRUE(client->Shown("UIMessages/Box"));
    // Half a second later the same key closes the box, so the earlier refusal was a matter of time
    // only.
    client->Run(0.5);
    client->Press("Return");
    EXPECT_FALSE(client->Shown("UIMessages/Box"));
    // The login loses patience, so its clock must not run far ahead of the servers.
    const auto canLogIn = [&] { return client->AwaitShown("UILogin/Form/Play").Get<Button>()->IsUsable(); };
    client->Await("the servers", canLogIn, 1);
    EXPECT_EQ(client->TextAt("UILogin/Status"), "") << "Return has logged in behind the box";
    Click("UILogin/Form/Play");
    client->AwaitShown("UILobby", 1);
    EXPECT_EQ(client->Errors(), "");
}

TEST_F(WholeGame, SettingsTakeEffect) {
    LogIn();
    Click("UILobby/OpenSettings");
    // The start value is not assumed. The switch only has to change it.
    const std::string effects = client->Lua("Util.FXQualityGood");
    for (const char* control : {"Music/Slider", "Sounds/Slider", "Effects/Touch", "FrameRate/Touch", "Btn/Log"})
        Click(std::string("UILobby/Settings/Message/") + control);
    // The click lands near the middle of the slider, hence about one half, with some room for
    // pixels.
    EXPECT_NEAR(std::stod(client->Lua("Util.GetMusiceAudioVolume()")), 0.5, 0.02);
    EXPECT_NEAR(std::stod(client->Lua("Util.GetSoundAudioVolume()")), 0.5, 0.02);
    EXPECT_NE(client->Lua("Util.FXQualityGood"), effects);
    EXPECT_EQ(client->client->GetEngine().mTargetFrameRate, 60);
    EXPECT_TRUE(TheScene().Find("ShowLog"));
    client->Frames();
    // Clicks by position on the screen, so moving that button breaks this step.
    PlayerInput::Click({550, 325});  // its button "Close"
    client->Frames(2);
    EXPECT_FALSE(TheScene().Find("ShowLog"));
    Click("UILobby/Settings/Message/Btn/Log");
    // Escape works from the top down: the first press closes the log and leaves the settings, the
    // second closes the settings.
    client->Press("Escape");
    EXPECT_TRUE(!TheScene().Find("ShowLog") && client->Shown("UILobby/Settings"));
    client->Press("Escape");
    EXPECT_FALSE(client->Shown("UILobby/Settings"));
    EXPECT_EQ(client->Errors(), "");
}

}  // namespace
