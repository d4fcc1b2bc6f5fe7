/*
 * Tests which messages the client reads itself and which go to the scripts, and how the pool looks
 * after the message objects it decodes into. Bytes are fed into links that are already open, and
 * the effects are read from the recorded script calls, events, round-trip times and log. The last
 * two tests feed cut and random messages, which must neither take effect by halves nor bring a
 * link down.
 */
#include "net/messages/pool.h"

#include <gmock/gmock.h>

#include <map>
#include <random>
#include <set>

#include "net/messages/login_messages.h"
#include "net/online_client.h"
#include "support/temp_folder.h"

using namespace VoNet;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct MessagePoolTest : OnlineClientTest {
    using enum NetClientIDs::Value;

    MessagePoolTest() {
        for (const NetClientID link : {Login, Base, Combat})
            network.Open(link);
        events.clear();
    }
};

struct SeatsMessage final : Message<SeatsMessage, MSGID::Clt_W_MatchCount> {
    // The order here is the order on the wire: seats as two bytes, low byte first, then name as a
    // length byte and its text. onExecute is left out and so never travels.
    auto Fields() { return std::tie(seats, name); }
    void Execute(NetClient& client) override { onExecute(client); }

    uint16_t seats = 0;
    U8String name;
    std::function<void(NetClient&)> onExecute;
};

}  // namespace

TEST_F(MessagePoolTest, KnowsEachIdsServerItsGateAndWhoReadsIt) {
    const std::map<uint8_t, std::vector<uint8_t>> idsByServer = {
        {2, {2, 3, 60}},
        {3, {4, 5, 31, 52, 53, 54, 55, 56, 58, 59, 66, 74, 77, 80, 85}},
        {5, {6,  9,  23, 24, 25, 32, 33, 34, 35, 36, 37, 38, 39,  40,  41,  42,  43,  44,  45,  46,  47,  57,  67, 72,
             76, 78, 79, 81, 83, 86, 94, 95, 96, 97, 98, 99, 100, 101, 102, 103, 104, 105, 106, 107, 108, 109, 110}},
        {7, {27, 28, 29, 30, 50, 51, 73}},
        {10, {7, 8, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 26, 61, 62, 63, 64, 65, 68, 75, 84}},
        {11, {48, 49, 69, 70, 71, 111}},
        {13, {87, 88, 89, 90, 91, 92, 93}},
    };
    const std::set<int> readByClient = {2,  3,  8,  10, 11, 12, 14, 16, 17, 18, 19, 20, 21, 22, 24, 26, 28,
                                        50, 60, 61, 64, 65, 67, 68, 74, 75, 87, 88, 89, 90, 91, 92, 93};
    const std::set<int> gated = {6, 27, 50, 54, 70, 77, 87, 88};

    for (const auto& [server, ids] : idsByServer) {
        for (const uint8_t id : ids) {
            SCOPED_TRACE(int{id});
            // The second byte of the header follows from the id and not from the link, so one link
            // can serve for all ids. Combat's wire shows the bytes plain.
            SendBody(Combat, MSGID{id}, Hex("aa"));
            EXPECT_EQ(network[Combat].wire.back(), (Bytes{1, server, id, 0, 0xaa}));
            EXPECT_EQ(IsWeakNet(MSGID{id}), gated.contains(id));
            network.Receive(Combat, MSGID{id});
            EXPECT_EQ(TakeCalls().empty(), readByClient.contains(id));
        }
    }
}

TEST_F(MessagePoolTest, HandsAScriptExactlyTheBytesOfItsMessage) {
    // The long message goes first, so that anything left of it would show in the arguments of the
    // short one.
    network.Receive(Base, MSGID::Clt_Cht_ShareCombatVideo, Bytes(100, 7));
    network.ReceiveBytes(Base, Hex("03 01 04 00  00 ff"));
    EXPECT_THAT(calls, ElementsAre("Execute_Clt_Cht_ShareCombatVideo", "Execute_Clt_G_Login"));
    // Scripts get the header along with the body. The explicit size 6 is needed because the text
    // contains zero bytes.
    EXPECT_THAT(lastArgs, ElementsAre(ScriptValue(std::string("\3\1\4\0\0\xff", 6))));
}

TEST_F(MessagePoolTest, LogsAnIdWithoutAMessageAndOneThatOnlyClientsSend) {
    LogCapture log;
    network.Receive(Login, MSGID::Clt_L_Login3rd);
    // The id is the last two bytes, low byte first: f4 01 is 500. The first byte is the sender,
    // logged by its name where it has one, as 3 is Game and 200 stays a number.
    network.ReceiveBytes(Base, Hex("03 01 f4 01"));
    network.ReceiveBytes(Combat, Hex("c8 01 01 04"));
    network.ReceiveBytes(Combat, Hex("0a 01 ff ff"));
    EXPECT_THAT(calls, IsEmpty());
    EXPECT_THAT(log.Text(), AllOf(HasSubstr("NetClientRC4::OnRecv msg can't found, EndPoint=Game, id=500"),
                                  HasSubstr("NetClient::OnRecv msg can't found, EndPoint=200, id=Max"),
                                  HasSubstr("NetClient::OnRecv msg can't found, EndPoint=Battle, id=65535"),
                                  HasSubstr("Nobody waits for Clt_L_Login3rd, which a server has sent")));
}

TEST_F(MessagePoolTest, HoldsARegisteredMessageAsLongAsItsOwner) {
    MessageRegistration owner = MessagePool::Instance().Register<SeatsMessage>();
    manager.Send<SeatsMessage>(Base, uint16_t{0x102}, "ab");
    // 0x102 becomes 02 01, and the text \"ab\" becomes its length 02 and 61 62.
    EXPECT_THAT(network.Bodies(SeatsMessage::ID), ElementsAre(Hex("02 01  02 61 62")));

    SeatsMessage& message = *MessagePool::Instance().Get<SeatsMessage>();
    std::vector<std::string> received;
    message.onExecute = [&](NetClient& client) {
        // Ends the registration and the links from inside the handler. The line that formats the
        // text then still reads both the client and the message, so both must stay alive until the
        // handler returns.
        owner.clear();
        manager.Release();
        received.push_back(Format("{0} {1} {2}", client.mID(), message.seats, message.name.c_str()));
    };
    network.Receive(Base, SeatsMessage::ID, Hex("03 00  01 63"));
    EXPECT_THAT(received, ElementsAre("1 3 c")) << "the message and the link outlive their handler";
    EXPECT_EQ(MessagePool::Instance().Get(SeatsMessage::ID), nullptr);
}

TEST_F(MessagePoolTest, TellsTheScriptsOfALogoutByItsTypeAlone) {
    network.ReceiveBytes(Base, Hex("02 01 3c 00  01 09"));
    EXPECT_THAT(calls, IsEmpty());
    // The type is read as unsigned, so ff arrives as 255 and not as -1. The byte after it is not
    // passed on.
    network.ReceiveBytes(Base, Hex("02 01 3c 00  ff 09"));
    EXPECT_THAT(calls, ElementsAre("OnClt_A_Logout"));
    EXPECT_THAT(lastArgs, ElementsAre(ScriptValue(int64_t{255})));
}

TEST_F(MessagePoolTest, DoesNotActOnAMessageThatIsCut) {
    const std::pair<NetClientID, Bytes> messages[] = {
        {Base, Hex("02 01 02 00  19 00 00 00 00 00 00 00")},
        {Base, Hex("02 01 03 00  01 00 00 00 00 00 00 00  02 00 00 00 00 00 00 00")},
        {Base, Hex("02 01 3c 00  02 09")},
        {Combat, Hex("0a 01 0a 00  19 00 00 00 00 00 00 00")},
        {Combat, Hex("0a 01 0b 00  01 00 00 00 00 00 00 00  02 00 00 00 00 00 00 00")},
    };
    for (const auto& [link, whole] : messages) {
        for (size_t size = 0; size <= whole.size(); ++size) {
            // Each length starts on a fresh link, because a whole handshake changes the key and a
            // whole heartbeat changes the round trip.
            network.Open(link);
            events.clear();
            network.Receive(link, MSGID::Clt_L_SmsCode, Bytes(50, 3));  // nothing of it may fill the gap
            network.ReceiveBytes(link, Bytes(whole.begin(), whole.begin() + static_cast<ptrdiff_t>(size)));
            // TakeCalls stands first, so it runs in each round and leaves no calls for the next.
            // The heartbeat shows in mRTT alone, since it answers a time long past.
            const bool hasActed = !TakeCalls().empty() || !events.empty() || manager.mRTT[link] != 0;
            EXPECT_EQ(hasActed, size == whole.size()) << "id " << int{whole[2]} << ", size " << size;
        }
    }
}

TEST_F(MessagePoolTest, StaysUpThroughSpoiltMessages) {
    constexpr uint8_t decodedHere[] = {2, 3, 10, 11, 28, 50, 60};
    constexpr uint8_t extremes[] = {0, 1, 0x7f, 0x80, 0xff};
    // The fixed seed gives the same messages in each run, so a failure can be repeated.
    std::mt19937 chance(1);
    for (int i = 0; i < 20000; ++i) {
        Bytes message(chance() % 28);
        for (uint8_t& byte : message)
            byte = chance() % 2 ? extremes[chance() % std::size(extremes)] : static_cast<uint8_t>(chance());
        // Three of four messages that are long enough get a plausible id: for odd i one that the
        // client decodes, otherwise one below 128. The rest stay random, header included.
        if (message.size() >= 4 && i % 4 != 0) {
            message[2] = i % 2 ? decodedHere[chance() % std::size(decodedHere)] : static_cast<uint8_t>(chance() % 128);
            message[3] = 0;
        }
        const auto link = static_cast<NetClientID>(chance() % Max);
        network.ReceiveBytes(link, message);
        Frame(16);
        ASSERT_EQ(manager.GetNetClient(link)->mStatus(), NetStatus::OK);
        // A further handshake has changed the client's key, and all later messages would be noise to it.
        if (std::ranges::count(TakeEvents(), Fired{VoEventType::NetHandshakeDone, link})) {
            network.Open(link);
            events.clear();
        }
    }
    // Shows that the noise really gets as far as the handlers, and is not all turned away at the
    // header.
    EXPECT_THAT(calls, testing::Contains("OnClt_A_Logout").Times(testing::Gt(100)));
}
