/*
 * Drives the real client and match manager over a fake network, with the test writing the servers'
 * messages as bytes. Reach makes a match and walks it through the statuses in order, with LeadTo
 * sending what the next status needs; service frames then let the client act on it. ServerFrame
 * defines one fixed match, so a live game, a rejoin and a replay can be compared tick by tick
 * through TraceInto. The client, the login and the manager are singletons shared by the tests, so
 * state left in them outlives a fixture.
 */
#pragma once

#include <gmock/gmock.h>

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "match/manager.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "platform/files.h"
#include "support/match_bench.h"
#include "support/match_services.h"
#include "support/net/bytes.h"
#include "support/temp_folder.h"

namespace VoWorld {

// Takes the first operand by value, so a caller that moves its buffer in, as ServerFrames does,
// appends without copying it again.
inline Bytes operator+(Bytes first, const Bytes& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// The video server's entry for the match of OnlineClient, which Bob has won 3 : 1.
inline std::string ListedMatch(const std::string& id = "0807060504030201", const std::string& saveTime = "40000000",
                               const std::string& likesAndViews = "") {
    // Numbers are little-endian: 905f0100 is a time of 90000, and ea030000 is user 1002. The
    // scores stand in camp order, 1 and then 3.
    return "09000000 " + id + " 01 01 01000000 01000000 40000000 10000000" +  // version, id, rules, scene, lengths
           " 0100 0300 905f0100 ea030000 02000000 " + saveTime + " " +        // score, time, best player, winner
           likesAndViews + " ffff 02" +
           // Each player: id, name, icon, ignored, rank, camp, AI, AI id, local, hero words, chips, statistics.
           " e9030000 03 'Ann 05000000 ffffffff 06000000 01000000 00 00000000 00"
           " 01000000 00000000 01000000 00000000*15 00000000*30 0000"
           " ea030000 03 'Bob 07000000 ffffffff 08000000 02000000 00 00000000 01"
           " 02000000 00000000 01000000 ba0b0000 00000000*14 00000000*30 0200 0800 03000000 0100 0c000000";
}

// The client of Ann, user 1001, who is logged in and plays against Bob, user 1002. The fixture does the share of the
// scripts, and the tests that of the servers.
class OnlineClient : public testing::Test, public IEventSink {
protected:
    // The order matters: Reach takes these one after another and stops at its goal.
    static constexpr std::array allStatuses{DungeonStatusID::None,       DungeonStatusID::LoginBattle,
                                            DungeonStatusID::ChooseHero, DungeonStatusID::LoadScene,
                                            DungeonStatusID::Combat_LS,  DungeonStatusID::CombatEnd};

    OnlineClient() {
        SetPersistentFolder(folder.path);
        ClientLogin::Instance().OnLoginDone(1001, "Ann");
        network.Open(NetClientID::Base);
        events.Listen(EventEngine::Instance());
        m_scripts.Add(EventEngine::Instance(), this, VoEventID::Clients, VoEventType::WaitStartLoad);
        // Stands in for the two script functions that pass a server's message on to the match.
        // Without them the combat would not start and the lobby's end would not reach it.
        services.mOnScript = [this](std::string_view function) {
            if (function == "Execute_Clt_B_CombatReady") manager.AllPlayerReady();
            if (function == "Execute_Clt_G_CombatEnd") Fire(VoEventID::Combat, VoEventType::CombatReleaseFromServer);
        };
    }
    // The folder setting and the login are global, so both are reset before the temporary folder
    // goes away.
    ~OnlineClient() override {
        SetPersistentFolder(".");
        ClientLogin::Instance().Release();
    }

    // The fixture subscribes to one event, WaitStartLoad, so there is no need to look at which one
    // came.
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override {
        services.StartLoad();
        return true;
    }
    static void Fire(VoEventID group, VoEventType type) { EventEngine::Instance().FireExecute(group, type); }

    void FromBattle(MSGID id, const Bytes& body = {}) { network.Receive(NetClientID::Combat, id, body); }
    void FromLobby(MSGID id, const Bytes& body = {}) { network.Receive(NetClientID::Base, id, body); }
    void Frames(int count = 3) {
        for (int i = 0; i < count; ++i)
            services.Frame();
    }
    // Needs a match: the pointer is not checked, so a test that expects a release looks at
    // mCurDungeon itself.
    Dungeon& Current() const { return *manager.mCurDungeon; }
    DungeonStatusID Status() const { return Current().mCurStatus->mID(); }

    // Side 1 becomes user 1001 with hero 1 in camp 1, and side 2 user 1002 with hero 2 in camp 2.
    void SetPlayers() {
        std::vector<std::shared_ptr<SMatchHero>> players;
        for (const uint32_t side : {1, 2})
            players.push_back(std::make_shared<SMatchHero>(
                SMatchHero{.nUserID = 1000 + side, .HeroInfo = {side, 0, 1}, .nCamp = side, .nBoxRandom = 2}));
        client.SetHeroList(std::move(players));
    }

    // Makes a new match, and leads it to that status as the servers would.
    void Reach(DungeonStatusID goal, uint32_t nFrameLength = 64) {
        // Drops the match of an earlier call, so a test can call Reach repeatedly. CreateDungeon
        // refuses while another match exists.
        manager.Release();
        Frames();
        client.OnMatchSuccess("7f", "25", "battle.example", 7001);
        client.SetLS(nFrameLength, 16, false);
        ASSERT_TRUE(manager.CreateDungeon(1, 1, 1, 1, 1));
        for (const DungeonStatusID status : allStatuses) {
            LeadTo(status);
            ASSERT_EQ(Status(), status);
            if (status == goal) return;
        }
    }

    // Takes one step and expects the match to be in a status from which it can follow. None needs
    // no message, as a new match starts there.
    void LeadTo(DungeonStatusID status) {
        switch (status) {
            case DungeonStatusID::LoginBattle:
                Frames();
                network.Accept(NetClientID::Combat);
                return Frames();
            case DungeonStatusID::ChooseHero:
                FromBattle(MSGID::Clt_B_Login, Hex("0000 0400 'room"));
                SetPlayers();
                FromBattle(MSGID::Clt_B_StartChooseHero, Hex("1e000000 00000000"));
                return Frames();
            case DungeonStatusID::LoadScene:
                FromBattle(MSGID::Clt_B_StartLoad);
                return Frames(100);
            case DungeonStatusID::Combat_LS:
                FromBattle(MSGID::Clt_B_CombatReady);
                return Frames();
            case DungeonStatusID::CombatEnd:
                // Sends frame 1 with the input that lets camp 2 win. It fits a match that has not
                // played a frame yet, as in Reach.
                FromBattle(MSGID::Clt_B_KeyFrame, Hex("01 01000000 01 05 02000000"));
                Frames();
                FromLobby(MSGID::Clt_G_CombatEnd);
                return Frames();
            default:
                return;
        }
    }

    // The match has this many frames: both players run about and attack, then the server lets Bob win.
    static constexpr uint32_t frameCount = 400;
    // A frame is its id, the number of inputs and the inputs, so an empty one has five bytes.
    // Frame 250 carries the win instead of the moves. In other multiples of ten both players turn,
    // with z = 600 in frame 20 and -600 in frame 30.
    static Bytes ServerFrame(uint32_t id) {
        if (id == 250) return Body(id) + Hex("01 05 02000000");
        if (id % 10 != 0) return Body(id) + Hex("00");
        const int32_t z = id % 20 == 0 ? 600 : -600;
        return Body(id) + Hex("03 01 e9030000") + Body(800, z) + Hex("01 ea030000") + Body(-800, z) +
               Hex("03 ea030000 00 00000000*4");
    }
    // Joins the bare frames; the caller puts the count or the length in front, as its message
    // needs.
    static Bytes ServerFrames(uint32_t first, uint32_t last) {
        Bytes frames;
        for (uint32_t id = first; id <= last; ++id)
            frames = std::move(frames) + ServerFrame(id);
        return frames;
    }
    // Four service frames follow each server frame, as 64 / 16 ticks are due, so the match keeps
    // pace with the server.
    void PlayLive(uint32_t first = 1, uint32_t last = frameCount) {
        for (uint32_t id = first; id <= last; ++id) {
            FromBattle(MSGID::Clt_B_KeyFrame, Hex("01") + ServerFrame(id));
            Frames(4);
        }
    }
    // Binds to the current match, so it has to be called again after each Reach. The vector must
    // outlive the ticks of that match.
    void TraceInto(std::vector<uint64_t>& sums) {
        Current().mTickWatcher = [&sums, &match = Current()] { sums.push_back(match.StateSum()); };
    }

    TempFolder folder;
    // Must stand before network, which refers to a member of it.
    MatchServices services{{"Dungeon nID=1 nCelebrateDelayTime=1000 nCelebrateTime=3500 nWinTime=3000"}};
    EventLog events;
    FakeNetwork& network = services.mNetwork;
    ClientMatch& client = ClientMatch::Instance();
    DungeonManager& manager = DungeonManager::Instance();

private:
    // Declared last and so destroyed first, ahead of the services that OnEventExecute uses.
    Subscriptions m_scripts;
};

}  // namespace VoWorld
