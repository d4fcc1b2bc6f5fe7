#pragma once

#include <gtest/gtest.h>

#include <atomic>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <thread>

#include "app/version/version_scheme.h"
#include "base/text/format.h"
#include "engine/render/graphics.h"
#include "engine/ui/text/text.h"
#include "game_folder.h"
#include "match/manager.h"
#include "net/links/manager.h"
#include "packer/update_folder.h"
#include "platform/bundle.h"
#include "support/app/whole_client.h"
#include "support/game_tables.h"

// The next version of the game, in which the first goal ends a match of one a side. The servers offer it.
struct GoldenGoalUpdate {
    explicit GoldenGoalUpdate(StandIn::Settings& servers) {
        VoApp::VersionScheme game;
        game.LoadXML(VoBase::Bundle::Open(PackagedPrefix() + "ddab/version.ab")->ReadText("version").value());
        const uint32_t next = game.mVersion + 1;
        version = VoBase::Format("{0}.{1}.{2}", next / 1'000'000, next / 1000 % 1000, next % 1000);

        const TempFolder packaged;
        std::filesystem::copy(PackagedPrefix(), packaged.path, std::filesystem::copy_options::recursive);
        VoBase::Bundle::Contents tables;
        const auto bundle = VoBase::Bundle::Open(SchemeBundle());
        for (const std::string& path : bundle->Paths())
            tables[path] = *bundle->ReadText(path);
        VoScheme::ChangeRow(tables["Dungeon.csv"], "Dungeon nID=1 nWinScore=3 nGoalScore=3;3;3;3;3");
        VoBase::WriteFileAside(packaged.path + "/ddab/misc/scheme.ab", VoBase::Bundle::Pack(tables));
        VoApp::PackVersion(version, packaged.path, folder.path);
        servers.updateFolder = folder.path;
    }

    std::string version;
    TempFolder folder;
};

// The servers' clock follows the client's frames, so a match takes only as long as it needs to be computed. No time
// limit of theirs runs out.
struct WholeGame : testing::Test {
    void LogIn() {
        client.emplace(WholeClient::Setup{.servers = servers});
        VoEngine::TheGraphics().SetScreenSize(640, 360);
        client->LogIn("Ada");
        client->AwaitShown("UILobby");
    }
    // Frames take next to no time, so the client would lose patience with servers whose thread has had no turn.
    void TurnClocks() {
        serverTime = linkClock.mTick = static_cast<uint64_t>(VoBase::FrameTime::realtimeSinceStartup * 1000);
        while (serverTime > timeSeen + 250)
            std::this_thread::yield();
    }
    void Await(const std::string& what, const std::function<bool()>& isReached) {
        const auto turnAndAsk = [&] {
            TurnClocks();
            return isReached();
        };
        client->Await(what, turnAndAsk, 3000);
    }
    void AwaitShown(const std::string& path) {
        Await(path, [&] { return client->Shown(path); });
    }
    // Gives a dialog the time to open.
    void Click(const std::string& path) {
        AwaitShown(path);
        client->Run(0.3);
        client->Click(path);
    }
    void SearchDuel() {
        Click("UILobby/Menu/Online");
        Click("UILobby/Setup/Message/Size/1");
        Click("UILobby/Setup/Message/Btn/Start");
    }
    void FindDuel() {
        SearchDuel();
        AwaitShown("UIHeroChoice");
    }
    void EnterDuel() {
        FindDuel();
        Click("UIHeroChoice/Ready");
    }
    void AwaitTick(uint32_t tick) {
        Await("a tick of the match", [tick] { return Match() && Match()->mTickCount >= tick; });
    }
    // Returns what the result says about the match.
    std::string WatchToTheEnd() {
        AwaitShown("UIMatchResult");
        const std::string result = client->TextAt("UIMatchResult/Ours/Goals") + ":" +
                                   client->TextAt("UIMatchResult/Theirs/Goals") + " after " +
                                   client->Lua("Util.GetCombatUseTime()");
        Click("UIMatchResult/Continue");
        AwaitShown("UILobby");
        return result;
    }
    std::string ChatLines() const {
        std::string lines;
        for (const VoEngine::Text* line : client->Shown("UILobby/Chat/Lines/View")->GetAllBelow<VoEngine::Text>())
            lines += line->GetText() + "\n";
        return lines;
    }
    static bool HasBaseLink() {
        return VoNet::NetClientManager::Instance().GetNetClient(VoBase::NetClientID::Base)->IsHandshakeDone();
    }
    static VoWorld::Dungeon* Match() { return VoWorld::DungeonManager::Instance().mCurDungeon.get(); }

    static constexpr uint32_t never = 1'000'000'000;
    StandIn::Settings servers{.searchTime = 1000,
                              .chooseTime = never,
                              .loadTime = never,
                              .silenceTime = never,
                              .rejoinTime = never,
                              .clock = [this] { return timeSeen = serverTime.load(); }};
    std::atomic<uint64_t> serverTime = 0;
    std::atomic<uint64_t> timeSeen = 0;  // by the servers
    VoBase::TurnedClock linkClock;       // its time of day stands still, so no round trip counts as bad
    std::optional<WholeClient> client;
};
