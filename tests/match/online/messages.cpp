// The bytes of every message that concerns a match, and what a server can do with them.

#include <functional>

#include "base/events/match_records.h"
#include "base/math/random.h"
#include "match/online/online_client.h"
#include "match/phases/scene_loading.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// A message from a server, and what the scripts notice of it.
struct Incoming {
    int id;
    // Bytes in hex with the lowest first, and text after an apostrophe. In ea030000 5e the first
    // four bytes are 0x3ea = 1002, and the last is 94.
    std::string body;
    std::string effect;  // calls of the scripts, then events by the numbers of group and type, each with its values
};

// A body must be whole and have no spare byte at its end, because the cut-off test expects each
// shorter version to do nothing. The order matters too, since the messages are delivered to one
// client one after another and their effects add up.
const std::vector<Incoming>& AllIncoming() {
    static const std::vector<Incoming> messages{
        {8, "ea030000 5e", "MatchPlayers; event 8 5; "},
        {12, "0000 0400 'hall", "event 8 4; "},
        {12, "0300", "OnEnterMainUI; "},
        {14, "1e000000 78563412", "event 8 3 30 305419896; "},
        {16, "", ""},
        {17, "", ""},
        {18, "00", ""},
        {18,
         "02 01000000 00 02000000 04 01 e9030000 58020000 e0fcffff 02 e9030000 04 ea030000 01"
         " 03 ea030000 01 f4010000 d0070000 06ffffff 2c010000",
         ""},
        {19, "", ""},
        {20, "", ""},
        {21, "", "event 8 8; "},
        {22, "0100", ""},
        {24, "03 01", "MatchCount 1 3; "},
        {26, "ea030000 02 07000000", "event 10 2 1002 7; "},
        {26, "ea030000 c8 07000000", "event 10 200 1002 7; "},
        {61, "0100", ""},
        {64, "", ""},
        {65, "", ""},
        {67, "", ""},
        {68, "0000", "event 4 20; "},
        {68, "0f00 03000000 00 04000000 01 02 e9030000", "event 4 20; "},
        {74, "0201", "event 4 19 258; "},
        {75, "00", "OnPraiseAction; "},
        {75, "02 e9030000 02 feffffff ff", "OnPraiseAction 1001 2 4294967294 255; "},
        {87, "0100 05", "GetCombatRecordList; "},
        {87, "0000 01 " + ListedMatch(), "GetCombatRecordList; "},
        {88, "0401", "PushCombatDataError 260; "},
        {88, "0000 01 0807060504030201 05000000 0500 01000000 00", "PushCombatDataEnd; "},
        {89, "0000 01 " + ListedMatch("0900000000000080", "40000000", "02000000 03000000"), "GetPublicVideoList; "},
        {90, "0401", "PushPublicVideoDataError 260; "},
        {90, "0000 01 0900000000000080 05000000 0500 01000000 00", "PushPublicVideoDataEnd; "},
        {91, "", "PublicVideoNewMessge; "},
        {92, "0000 01 0900000000000080 05000000 06000000", "PublicVideoLikeOK 9223372036854775817; "},
        {92, "0700 00", "PublicVideoLikeError 7; "},
        {93, "01 ffff " + ListedMatch() + " 05000000", ""},
        {93, "00 ffff 0500 01000000 00", ""},
    };
    return messages;
}

class MatchMessages : public OnlineClient {
protected:
    // Delivers a message on its own link, which is opened again if an earlier message has closed it.
    void Deliver(int id, const Bytes& body) {
        // The link follows from the number of the message, so a test needs to give only the number
        // and the body.
        const NetClientID link =
            DestinationOf(static_cast<MSGID>(id)) == MSG_EP::Battle ? NetClientID::Combat : NetClientID::Base;
        if (!network[link].isOpen) network.Open(link);
        // Emptied after the link is opened, so that Effect doesn't report what the opening itself
        // caused.
        services.mCalls.clear();
        events.mEvents.clear();
        // Incoming messages start with 0a 01 and outgoing ones with 01 0a. The number follows in
        // two bytes, then the body.
        network.ReceiveBytes(link, Hex("0a 01") + Body(static_cast<uint16_t>(id)) + body);
    }

    // The calls of the scripts and the events since the last Deliver, without those of the links.
    std::string Effect() const {
        // The calls come first and then the events, so the text doesn't show how the two were
        // interleaved.
        std::string effect;
        for (const std::string& call : services.mCalls)
            effect += call + "; ";
        for (const FireInfo& event : events.mEvents) {
            // Opening or closing a link fires events of this group, which would otherwise mix with
            // the effect of the message.
            if (event.key.nEventID == VoEventID::Net) continue;
            effect += Format("event {0} {1}", event.key.nEventID, event.key.nSrcType);
            if (const auto* choice = As<SMatchStartChooseHeroContext>(event.context.get()))
                effect += Format(" {0} {1}", choice->nTimeLength, choice->nStartTime);
            if (const auto* broadcast = As<SBroadcastContext>(event.context.get()))
                effect += Format(" {0} {1}", broadcast->nUserID, broadcast->nData1);
            if (const auto* close = As<SCombatCloseContext>(event.context.get()))
                effect += Format(" {0}", close->nColoseType);
            effect += "; ";
        }
        return effect;
    }

    // Makes 0 to 3 random faults, so some bodies stay whole. Of eight faults, one inserts 1 to 20
    // equal bytes, one shortens the body and six overwrite a byte.
    static void Spoil(Bytes& body, MT19937& chance) {
        // The count must not be 0, as it is a divisor. That is why an empty body gets only
        // insertions, and why the place of an insertion is drawn from size + 1.
        const auto below = [&chance](size_t count) { return static_cast<size_t>(chance.UInt64() % count); };
        for (size_t faults = below(4); faults > 0; --faults) {
            // Picks evenly among 0, 0xff, a number below 8 and any byte. Extreme and small values
            // thus come up far more often than they would by pure chance, which suits counts and
            // kinds.
            const auto byte = static_cast<uint8_t>(std::array<size_t, 4>{0, 0xff, below(8), below(256)}[below(4)]);
            const size_t fault = body.empty() ? 0 : below(8);
            if (fault == 0)
                body.insert(body.begin() + static_cast<ptrdiff_t>(below(body.size() + 1)), below(20) + 1, byte);
            else if (fault == 1)
                body.resize(below(body.size()));
            else
                body[below(body.size())] = byte;
        }
    }
};

TEST_F(MatchMessages, AreSentByteForByte) {
    Reach(DungeonStatusID::Combat_LS);
    PlayLive(1, 160);
    PlayerControl& player = PlayerControl::Instance();
    // Fractions are sent as thousandths in four bytes: 0.5 becomes 500, or f4010000, and -0.25
    // becomes -250, or 06ffffff. The rest is cut off, not rounded, so 1.2509 gives 1250, or
    // e2040000. A move leaves out y, but a skill sends it.
    const std::pair<std::function<void()>, const char*> toBattle[] = {
        {[&] { client.SendProgress(DungeonLoadProgress::SceneSkillRes, 1.2509); }, "0800 5e 11 e2040000"},
        {[&] { player.Move({0.5F, 0, -0.25F}); }, "1000 f4010000 06ffffff"},
        {[&] { player.StopMove(); }, "1100"},
        {[&] { player.Skill(SkillType::Attack, {0.5F, 2, -0.25F}, 0.25F); },
         "1300 00 f4010000 d0070000 06ffffff fa000000"},
        {[&] { player.StopSkill(SkillType::Ultimate); }, "1400 02"},
        {[&] { player.BroadcastCombatEmoji(7); }, "1a00 e9030000 01 07000000"},
        {[&] { player.BroadcastCombatInstruct(8); }, "1a00 e9030000 02 08000000"},
        {[&] { client.BroadcastFace(3, 9); }, "1a00 03000000 01 09000000"},
        {[&] { client.OnSendDataVerify(258, "abc"); }, "3d00 02010000 0300 'abc"},
        {[&] { client.GetPraiseList(); }, "4b00"},
    };
    // A reference, so that it also shows the packets sent later in the test.
    const std::vector<Bytes>& wire = network[NetClientID::Combat].wire;
    EXPECT_THAT(wire, testing::Contains(Hex("01 0a 4100"))) << "the kick-off";
    for (const auto& [send, bytes] : toBattle) {
        send();
        EXPECT_EQ(wire.back(), Hex("01 0a") + Hex(bytes)) << bytes;
    }

    // The eight bytes all differ and the highest bit is set, so a wrong byte order or a loss of
    // the upper half would show.
    constexpr uint64_t id = 0x8102030405060708;
    const std::tuple<std::function<void()>, int, Bytes> toLobby[] = {
        {[&] { FromLobby(MSGID::Clt_W_InCombat); }, 67, Body(uint64_t{std::stoull(client.mClientPublicKey())})},
        {[&] { client.GetCombatRecordList(); }, 87, {}},
        {[&] { client.GetCombatDatas(id); }, 88, Hex("0807060504030281")},
        {[&] { client.GetPublicVideoList(); }, 89, {}},
        {[&] { client.GetPublicVideoDatas(id); }, 90, Hex("0807060504030281")},
        {[&] { client.PushPublicVideoLik(id); }, 92, Hex("0807060504030281")},
        {[&] { client.SendGMCombatVideo(id); }, 93, Hex("0807060504030281")},
    };
    for (const auto& [send, number, body] : toLobby) {
        send();
        const SentMessage& sent = network.mSent.back();
        EXPECT_EQ(std::tuple(sent.link, static_cast<int>(sent.id), sent.body),
                  std::tuple(NetClientID::Base, number, body));
    }
}

TEST_F(MatchMessages, AreReadByteForByte) {
    Reach(DungeonStatusID::Combat_LS);
    LogCapture log;
    for (const Incoming& message : AllIncoming()) {
        Deliver(message.id, Hex(message.body));
        EXPECT_EQ(Effect(), message.effect) << message.id << ": " << message.body;
    }
    EXPECT_THAT(log.Text(), testing::Not(HasSubstr("::OnRecv"))) << "none is unknown or unreadable";
    EXPECT_EQ(client.GetMatchHero(1002)->nProgress, 94);
    EXPECT_EQ(client.mIMRoomID, "hall") << "a failed login leaves it";
    // The messages bring server frames 1 and 2 under number 18, and 3 and 4 under number 68. At 4
    // ticks each that makes 16, and the other rendered frames add none, as the match has to wait
    // for the server.
    Frames(30);
    EXPECT_EQ(Current().mTickCount, 16u);
}

TEST_F(MatchMessages, DoNothingWhenTheyAreCutOff) {
    Reach(DungeonStatusID::Combat_LS);
    for (const Incoming& message : AllIncoming()) {
        // Takes one byte off at a time until the empty body has been delivered as well. Messages
        // that have no body to begin with are skipped.
        for (Bytes body = Hex(message.body); !body.empty();) {
            body.pop_back();
            Deliver(message.id, body);
            ASSERT_EQ(Effect(), "") << message.id << " with " << body.size() << " bytes of " << message.body;
            // A battle frame that can't be read must close the link, because the match can't go on
            // with a frame missing. Deliver opens it again for the next try.
            const bool hasFrames = message.id == 18 || message.id == 68;
            ASSERT_FALSE(hasFrames && network[NetClientID::Combat].isOpen) << message.body;
        }
    }
    EXPECT_THAT(client.GetCombatVideoAry(), IsEmpty());
    EXPECT_EQ(client.mIMRoomID, "room");
    EXPECT_FALSE(client.mGMCombatVideo);
}

TEST_F(MatchMessages, BreakNothingWhenTheyAreSpoilt) {
    std::vector<Incoming> messages = AllIncoming();
    messages.push_back({13, "", ""});  // the scripts start the combat
    messages.push_back({55, "", ""});  // and end it
    MT19937 chance;
    // A fixed seed repeats the same faults in each run, so a failure can be reproduced. An added
    // message or a changed draw shifts everything after it.
    chance.Seed(11);
    manager.mTickCheck = nullptr;  // a spoilt input may hold a short direction, which the rules take as it is
    LogCapture log;
    // Ten rounds for each status and for the two extra stages.
    for (size_t round = 0; round < 10 * (allStatuses.size() + 2); ++round) {
        // After the statuses come a match in which the ball rolls, and no match at all.
        const size_t stage = round % (allStatuses.size() + 2);
        // Spoilt messages of the round before may have closed the link to the lobby, which the
        // next match needs.
        network.Open(NetClientID::Base);
        Reach(stage < allStatuses.size() ? allStatuses[stage] : DungeonStatusID::Combat_LS);
        if (stage == allStatuses.size()) PlayLive(1, 150);
        if (stage > allStatuses.size()) manager.Release();
        for (uint32_t i = 1; i <= 150; ++i) {
            const Incoming& message = messages[chance.UInt64() % messages.size()];
            Bytes body = Hex(message.body);
            Spoil(body, chance);
            Deliver(message.id, body);
            Bytes frame = ServerFrame(1000 + i * 10);
            // The first four bytes are the number of the frame. They are left out here and added
            // again below, so that faults strike the inputs and not the number.
            Bytes inputs(frame.begin() + 4, frame.end());
            Spoil(inputs, chance);
            Deliver(18, Hex("01") + Body(1000 + i * 10) + inputs);
            services.Frame(0.064);
        }
    }
    EXPECT_THAT(log.Text(), testing::Not(HasSubstr("Exception")));

    // After all the faults, the same client must still be able to take a match through to its end.
    network.Open(NetClientID::Base);
    Reach(DungeonStatusID::CombatEnd);
}

TEST_F(MatchMessages, NeedASoundKeyOfTheBattleServer) {
    client.OnMatchSuccess("old", "25", "battle.example", 7001);
    const uint64_t secret = client.mBattleLoginKey;
    // These are no number, a negative one, the values 0 and 1, and 2 to the power of 64, which is
    // one more than 64 bits can hold. std::stoull alone would accept -5 and wrap it around, and
    // would throw std::out_of_range for the last.
    for (const char* key : {"", "x", "-5", "0", "1", "18446744073709551616"})
        EXPECT_THROW(client.OnMatchSuccess("new", key, "other.example", 1), std::invalid_argument) << key;
    // A refused key must leave the earlier login as it was, so the key has to be checked before
    // any field is changed.
    EXPECT_EQ(client.mBattleLoginKey, secret);
    EXPECT_EQ(client.mBattleAgentIP, "battle.example");
}

TEST_F(MatchMessages, CarryANewKeyAfterALogout) {
    const uint64_t before = client.mIntClientPublicKey();
    client.Clean();
    FromLobby(MSGID::Clt_W_InCombat);
    EXPECT_NE(client.mIntClientPublicKey(), before);
    EXPECT_THAT(network.Bodies(MSGID::Clt_W_InCombat), ElementsAre(Body(client.mIntClientPublicKey())));
}

TEST_F(OnlineClient, ChangesEveryEntryOfAPlayer) {
    SetPlayers();
    auto& players = client.mMatchPlayers.heros;
    // A separate copy, not a second pointer to the same hero. Player 1001 now has two entries, and
    // an update that stops at the first match would miss the last one.
    players.push_back(std::make_shared<SMatchHero>(*players[0]));
    services.mCalls.clear();
    client.UpdateHero(1001, std::vector<uint32_t>(19, 4));
    // With 17 words the update is refused and the entry of 1002 stays unchanged, while 19 words
    // are enough.
    client.UpdateHero(1002, std::vector<uint32_t>(17, 4));
    client.SetPlayerReady(1001);
    client.SetPlayerReady(77);
    std::string state;
    for (const auto& player : players)
        state += Format("{0} {1} {2}; ", player->nHeroID(), player->HeroInfo.back(), player->bIsReady);
    EXPECT_EQ(state, "4 4 True; 2 0 False; 4 4 True; ");
    // The three calls come from the update of 1001 and from both SetPlayerReady calls. The scripts
    // are told even for player 77, who has no entry.
    EXPECT_EQ(services.Count("MatchPlayers"), 3u) << "all but the one with too few words";
}

}  // namespace
}  // namespace VoWorld
