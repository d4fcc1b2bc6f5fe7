// A client for tests/standin/whole_matches.cpp: the real links and the real match, with this file in the place of the
// scripts and the player. It finds the servers by the ClientURL.xml in its folder, plays one match, and then replays
// the server's record of it. It ends early when its input is closed.
//
//     standin_player FOLDER NAME HERO VERSUS [dies | drops | cheats | returns]
//
// Whoever returns has a match that still runs, and waits to be invited back.
// It prints what happens as lines of a word and a number.

#include <poll.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <optional>
#include <random>
#include <stdexcept>
#include <string>

#include "base/math/digest.h"
#include "base/text/format.h"
#include "lossy_relay.h"
#include "match/online/battle_messages.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "match/result/scoring.h"
#include "platform/files.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client_url.h"
#include "support/match_services.h"
#include "world/object/obj.h"
#include "world/object/registry.h"

using namespace VoWorld;

namespace {

// Plays a match with no scripts and no human. main calls Step after each millisecond's wait
// without input, and Step moves the relay, the links, the coroutines and the match on in turn.
// Progress comes back along two paths: events reach OnEventExecute, and server messages reach
// CallLuaFunc as script calls, which passes them to OnMessage. Login, hero choice, match and
// record follow one another this way, one answer leading to the next request. The match and its
// replay both run under the watcher set by Watch, so the two digests they print can be compared.
constexpr uint32_t mishapTick = 700;  // well after the kick-off, and before the match can end
// whole_matches.cpp gives the server's resend clock the same factor of ten, so both ends send
// again at a like pace.
constexpr uint64_t linkSpeed = 10;    // how much faster than life the links send again and reconnect

// A draw would go on until the next goal, which may take long. There is none here: a goal counts two points, and Watch
// gives the home side one to begin with.
const std::vector<std::string> shortMatch{
    "Dungeon nID=3 nPreviewTime=1000 nStartCD=1000 nDungeonTime=15000 nWinScore=5 nGoalScore=2;2;2;2;2;2;2;2;2"};

// The flush matters because the output is a pipe: a line left in the buffer would reach the test
// late, and would be lost when the player kills itself.
void Tell(const char* word, uint64_t number = 1) {
    std::puts(Format("{0} {1}", word, number).c_str());
    std::fflush(stdout);
}

// Takes the fields in the order given, which has to be the order in the message. Nothing in this
// file catches the exception.
template <class... Fields>
void Read(PacketIn& body, Fields&... fields) {
    if (!body.Read(fields...)) throw std::runtime_error("a message is too short");
}

// Takes the 16-bit result off the front of the body, so it has to run before the other fields are
// read. Anything but 0 ends the attempt.
void ReadSuccess(PacketIn& body) {
    uint16_t result = 0;
    Read(body, result);
    if (result != 0) throw std::runtime_error("the server refuses");
}

U8String Short(const std::string& text) {
    return {text.begin(), text.end()};
}

class TestPlayer final : public MatchServices, public IEventSink {
public:
    // The hero's number also seeds the chance, so players with different heroes draw different
    // moves.
    TestPlayer(std::string name, uint32_t nHeroID, uint8_t nVersusType, std::string mishap)
        : MatchServices(shortMatch),
          m_name(std::move(name)),
          m_nHeroID(nHeroID),
          m_nVersusType(nVersusType),
          m_mishap(std::move(mishap)),
          m_chance(nHeroID) {
        m_links.mConnectionFactory = nullptr;
        mAnswers["LuaClientLogin_CombatGetBoxItemList"] = std::string("1");
        EventEngine& events = EventEngine::Instance();
        m_subscriptions.Add(events, this, VoEventID::Login, VoEventType::Login_ServerList);
        // Bound to the login link alone, which is why OnEventExecute can take any Net event for
        // that link's handshake.
        m_subscriptions.Add(events, this, VoEventID::Net, VoEventType::NetHandshakeDone, NetClientID::Login);
        m_subscriptions.Add(events, this, VoEventID::Clients, VoEventType::StartChooseHero);
        m_subscriptions.Add(events, this, VoEventID::Clients, VoEventType::WaitStartLoad);
        m_subscriptions.Add(events, this, VoEventID::Combat, VoEventType::CombatReconnection);
        m_subscriptions.Add(events, this, VoEventID::Combat, VoEventType::CombatRelease);
        // Ticks go on after the end, for as long as frames come.
        events.mWatcher = [this](const FireInfo& event) {
            // The digest is told at this very event, since later ticks still add to it and their
            // number depends on the frames that happen to follow.
            if (event.key.nEventID == VoEventID::Combat && event.key.nSrcType == VoEventType::CombatEnd) OnDecided();
        };
        // The manager has to exist before a coroutine can start. The server list asked for here
        // moves on with the Update calls in Step, and the Login_ServerList event then leads to the
        // first connection.
        KyCoroutineManager::Instance().Create();
        KyCoroutineManager::Instance().StartCoroutine(
            KyCoroutineID::Start, m_login.RequestServerListXML(Scp<SchemeClientURL>().mClientURL.szServerListURL));
    }
    ~TestPlayer() override { KyCoroutineManager::Instance().Release(); }

    // Returns false when all is done.
    bool Step(uint64_t milliseconds) {
        mNetwork.mClock.mTick += milliseconds * linkSpeed;  // mUtc stands still, so no round trip counts as bad
        // The relay goes first, so what has arrived from the server can be dispatched in the same
        // step. What the links send afterwards waits in the relay's socket for the next step.
        if (m_relay) m_relay->Update();
        m_links.Dispatch();
        KyCoroutineManager::Instance().Update();
        // The frame length is fixed, however much time has really passed. So the match isn't tied
        // to the pace of life.
        Frame(0.064);
        const Dungeon* match = m_matches.mCurDungeon.get();
        // A replay gets no moves from here. The comparison is with >= because several ticks may
        // pass in one step: if a move is due at tick 9 and the count is already 11, it is made at
        // 11, and the next is due at 19.
        if (match && !m_isReplay && match->mTickCount >= m_nextMove) Play(*match);
        return !m_isDone;
    }

private:
    template <class... Fields>
    void Send(NetClientID link, MSGID id, const Fields&... fields) {
        m_links.SendMsg(link, id, Body(fields...));
    }

    // Tells events apart by group first and by type only where the constructor subscribes to
    // several types of a group. A new subscription there needs its own branch here, or it falls
    // into one of the general ones.
    bool OnEventExecute(VoEventID group, VoEventType type, uint32_t, const IEventContext*) override {
        if (group == VoEventID::Login) {
            m_login.Connect2Agent(m_login.agentIP.at(0).szIP, m_login.agentIP[0].nPort);
        } else if (group == VoEventID::Net) {
            Send(NetClientID::Login, MSGID::Clt_L_Login, Short(m_name));
        } else if (group == VoEventID::Clients && type == VoEventType::StartChooseHero) {
            Send(NetClientID::Combat, MSGID::Clt_B_ChooseHero, true, decltype(SMatchHero::HeroInfo){m_nHeroID, 0, 1});
        } else if (group == VoEventID::Clients) {
            StartLoad();
        } else if (type == VoEventType::CombatReconnection) {
            Tell("rejoined");
        } else if (m_isReplay) {
            m_isDone = true;
        } else {
            // The rest of the way runs through CallLuaFunc: the record list leads to
            // GetCombatDatas, and the end of that data to Replay.
            LeaveMatch();
            m_client.GetCombatRecordList();
        }
        return true;
    }

    // Stands where the scripts would be called. An Execute_ function carries a whole message as
    // the bytes of its first argument. The other names matched here are cues for the next request.
    // Each call still goes on to MatchServices, which supplies the return value.
    ScriptValue CallLuaFunc(std::string_view function, std::span<const ScriptValue> args) override {
        if (function.starts_with("Execute_")) {
            const auto& text = std::get<std::string>(args[0]);
            const std::vector<uint8_t> message(text.begin(), text.end());
            PacketIn body(message);
            // Reading the header moves the body on to its first field, where the handlers expect
            // it. A message too short for a header is passed over.
            if (MessageHeader header; header.Read(body)) OnMessage(header.id, body);
        }
        if (function == "OnClt_G_Login") Send(NetClientID::Base, MSGID::Clt_G_Login, m_token);
        if (function == "OnClt_G_Relogin") Send(NetClientID::Base, MSGID::Clt_G_Relogin, m_token);
        if (function == "GetCombatRecordList") m_client.GetCombatDatas(RecordID());
        if (function == "PushCombatDataEnd") Replay();
        return MatchServices::CallLuaFunc(function, args);
    }

    // Messages with an id not listed here are ignored.
    void OnMessage(MSGID id, PacketIn& body) {
        using enum MSGID;
        if (id == Clt_L_LoginResult) OnLoginResult(body);
        // A returning player has a match running, so this login must not ask for a new one. A
        // relogin after a lost link never asks either.
        if (id == Clt_G_Login) OnGameLogin(body, m_mishap == "returns");
        if (id == Clt_G_Relogin) OnGameLogin(body, true);
        if (id == Clt_W_MatchSuccess) OnMatchSuccess(body);
        if (id == Clt_B_MatchList) OnMatchList(body);
        if (id == Clt_B_ChooseHero) OnChooseHero(body);
        if (id == Clt_B_CombatReady) {
            m_matches.AllPlayerReady();
            // TurnClock in whole_matches.cpp stands still while a player in the match has told no
            // tick, and Play tells none before tick 1. This 0 lets the clock take its first step,
            // to 0 + 1000.
            Tell("tick", 0);
        }
        if (id == Clt_G_CombatEnd)
            EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatReleaseFromServer);
    }

    void OnLoginResult(PacketIn& body) {
        U8String address;
        uint16_t port = 0;
        ReadSuccess(body);
        // The token is kept in a member because the game server wants it later, for the first
        // login and again for each relogin.
        Read(body, address, port, m_token);
        m_login.Connect2Game(address, port);
    }

    void OnGameLogin(PacketIn& body, bool isExpected) {
        uint32_t nUserID = 0;
        U8String name;
        ReadSuccess(body);
        Read(body, nUserID, name);
        m_login.OnLoginDone(nUserID, name);
        // The test uses this number to check that a returning player is the same user, and to find
        // the user's moves in the record.
        Tell("user", nUserID);
        // Without this return, a player with a match still running would ask for another instead
        // of waiting to be invited back.
        if (isExpected) return;
        Send(NetClientID::Base, MSGID::Clt_W_RequestMatch, uint8_t{1}, m_nVersusType, uint32_t{3}, uint32_t{1},
             uint32_t{0}, Short(m_client.mClientPublicKey()));
    }

    void OnMatchSuccess(PacketIn& body) {
        U8String battleKey, serverKey, address;
        uint16_t port = 0;
        uint32_t frameLength = 0, tickLength = 0, gamePlay = 0, scene = 0, seed = 0;
        bool isTcp = false;
        uint8_t model = 0, versus = 0;
        Read(body, battleKey, serverKey, address, port, frameLength, tickLength, isTcp, model, versus, gamePlay, scene,
             seed);
        if (!isTcp) {
            // Over UDP the client is sent to the relay instead of the server, and the relay learns
            // the server's true port before the variable is overwritten. When a dropped player is
            // invited back, emplace closes the old relay's socket and makes a new one. The seed is
            // drawn from m_chance, so it shifts the moves drawn after it.
            port = m_relay.emplace(port, m_chance()).mPort;
            address = m_relay->mAddress;
        }
        m_client.OnMatchSuccess(battleKey, serverKey, address, port);
        m_client.SetLS(frameLength, tickLength, isTcp);
        m_matches.CreateDungeon(model, versus, gamePlay, scene, seed);
        // Has to follow CreateDungeon, because Watch puts its watcher into the current match.
        Watch();
    }

    void OnMatchList(PacketIn& body) {
        uint8_t count = 0;
        Read(body, count);
        std::vector<std::shared_ptr<SMatchHero>> players(count);
        // The fields are read in the order they have in the message, so the reads can't be
        // rearranged. A count larger than the entries that follow ends in the exception from Read.
        for (auto& player : players) {
            player = std::make_shared<SMatchHero>();
            U8String name;
            Read(body, player->nUserID, name, player->nHeadID, player->nCamp, player->bAI, player->bIsReady,
                 player->nProgress, player->HeroInfo);
            player->szName = name;
        }
        m_client.SetHeroList(std::move(players));
    }

    void OnChooseHero(PacketIn& body) {
        uint32_t nUserID = 0;
        bool isFinal = false;
        decltype(SMatchHero::HeroInfo) words{};
        Read(body, nUserID, isFinal, words);
        // The hero is set before the player is marked ready. An answer that isn't final only
        // updates the choice.
        m_client.UpdateHero(nUserID, words);
        if (isFinal) m_client.SetPlayerReady(nUserID);
    }

    // Sums up the whole state after every tick of the current match.
    void Watch() {
        // The digest starts empty for each match created, including one rejoined and one replayed.
        // It can therefore only agree with the others' if the match is run through from its first
        // tick.
        m_digest = {};
        m_nextMove = 1;
        Dungeon& match = *m_matches.mCurDungeon;
        match.mTickWatcher = [this, &match] {
            // This comes before the sum, and in the match and the replay alike, so the digests
            // still agree. With goals at two points, the home side has 1, 3 or 5 and the away side
            // 0, 2 or 4, which can never be equal.
            if (match.mTickCount == 1) ++match.Statistics().mScore[TeamType::Home];
            m_digest.Add(static_cast<int64_t>(match.StateSum()));
            // Changed after the sum of tick 700 is taken, so the first sum to show it is that of
            // tick 701. Only this process sees the extra point, which is what puts it out of step.
            if (match.mTickCount == mishapTick && m_mishap == "cheats") ++match.Statistics().mScore[TeamType::Away];
        };
    }

    void OnDecided() { Tell(m_isReplay ? "replayed" : "played", m_digest.Value()); }

    // Tells the tick, then steers or brings on the mishap. If no tick is skipped, the moves fall
    // on ticks 1, 9 and so on to 697 and 705, so the mishap comes at 705, the first move at or
    // after mishapTick.
    void Play(const Dungeon& match) {
        m_nextMove = match.mTickCount + 8;
        Tell("tick", match.mTickCount);
        if (match.mTickCount < mishapTick || m_mishap.empty() || m_mishap == "returns") return Steer(match);
        // SIGKILL can't be caught, so no destructor runs and no farewell reaches the server.
        if (m_mishap == "dies") std::raise(SIGKILL);
        if (m_mishap == "drops") {
            // Cleared first, so that the links are lost just once and the player steers again
            // after rejoining. After Release, match must not be used any more.
            m_mishap.clear();
            m_matches.Release();
            m_links.OnReconnect();
        } else if (MessagePool::Instance().Get<Clt_B_CombatDataVerify>()->nResult != 0) {
            Tell("caught");
            LeaveMatch();
            m_isDone = true;
        }
    }

    // The home side runs for the ball and shoots. The away side presses what it likes.
    void Steer(const Dungeon& match) {
        PlayerControl& control = PlayerControl::Instance();
        const SScpScene& scene = *match.mSceneScheme;
        // Gives 0 to count - 1, so any(16) is 0 to 15. The count must be above zero.
        const auto any = [this](int32_t count) { return static_cast<int32_t>(m_chance() % count); };
        const KyVector2 here = match.FindHero(control.mLocalID)->mComBase->mPosition;
        const auto towards = [here](KyVector2 place) { return G::JV2V(G::GetDir(here, place)); };
        if (!control.IsMasterView()) {
            control.Move(towards({any(scene.nRightX), any(scene.nUpZ)}));
            // Draws above Shoot press nothing. A skill is let go at once, but only if the control
            // accepted it.
            const auto skill = static_cast<SkillType>(any(16));
            if (skill <= SkillType::Shoot && control.Skill(skill, {}, 0)) control.StopSkill(skill);
        } else if (!control.HoldBoll()) {
            control.Move(towards(match.mObjManager->mBallList[0]->mComBase->mPosition));
        } else {
            // Picks a spot on the goal line between the posts: with posts at 10 and 30, any(20)
            // gives 10 to 29.
            const KyVector2 goal{scene.nRightX, scene.nGoalDownZ + any(scene.nGoalUpZ - scene.nGoalDownZ)};
            Vector3 aim = towards(goal);
            control.Move(aim);
            // For the shot, y carries the distance to the goal. It is set after Move, which gets
            // the bare direction.
            aim.y = G::Int2Float(G::Distance(here, goal));
            if (G::Distance(here, goal) < 9000) control.Skill(SkillType::Shoot, aim, 0.1F);
        }
    }

    void LeaveMatch() {
        Send(NetClientID::Combat, MSGID::Clt_B_DungeonExit);
        m_matches.Release();
    }

    // Takes the first record in the list, and throws if the list is empty. So it may only be
    // called once the list has come.
    uint64_t RecordID() const { return m_client.GetCombatVideoAry().at(0)->nDungeonID; }

    void Replay() {
        // Set before the record starts, so that whatever the replay causes is treated as a replay:
        // no moves, the word "replayed", and an end at CombatRelease.
        m_isReplay = true;
        // The test builds the name of the record file from this number.
        Tell("record", RecordID());
        m_client.PlayCombatRecord(RecordID());
        Watch();
    }

    const std::string m_name;
    const uint32_t m_nHeroID;
    const uint8_t m_nVersusType;
    // Empty when nothing is to go wrong, or when the links have already been dropped.
    std::string m_mishap;
    std::mt19937 m_chance;

    NetClientManager& m_links = NetClientManager::Instance();
    ClientLogin& m_login = ClientLogin::Instance();
    ClientMatch& m_client = ClientMatch::Instance();
    DungeonManager& m_matches = DungeonManager::Instance();
    Subscriptions m_subscriptions;
    // Stays empty over TCP.
    std::optional<LossyRelay> m_relay;
    U8String m_token;
    Digest m_digest;
    uint32_t m_nextMove = 0;  // a tick
    bool m_isReplay = false;
    bool m_isDone = false;
};

}  // namespace

// Returns 0 when the player is done, 1 when the input ends the run early, and 2 when arguments are
// missing.
int main(int argc, char** argv) {
    if (argc < 5) return 2;
    SetPersistentFolder(argv[1]);
    TestPlayer player(argv[2], std::stoul(argv[3]), std::stoi(argv[4]), argc > 5 ? argv[5] : "");
    auto last = std::chrono::steady_clock::now();
    // A result of 0 means that a millisecond passed with nothing on the input. When the parent
    // closes its end or dies, poll reports the hang-up and the loop ends, so no player outlives
    // its test for long.
    for (pollfd input{.fd = STDIN_FILENO, .events = POLLIN}; poll(&input, 1, 1) == 0;) {
        const auto passed = std::chrono::floor<std::chrono::milliseconds>(std::chrono::steady_clock::now() - last);
        // Moves on by the whole milliseconds only. After 1.7 ms, Step gets 1 and the other 0.7
        // counts towards the next pass, where setting last to now would lose it.
        last += passed;
        if (!player.Step(passed.count())) return 0;
    }
    return 1;
}
