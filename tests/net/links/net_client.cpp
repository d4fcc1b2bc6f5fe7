/*
 * Follows links from connecting through the handshake, heartbeats and round-trip times to closing
 * and reconnecting. The first two tests talk to a real socket; the others use the fixture's fake
 * network, whose Open brings a link all the way up, while Connected and ShakeHands take single
 * steps for tests that look in between. Time moves only when a test turns the clock, mostly
 * through Frame, which then dispatches and updates. Results are read from the bytes on the wire,
 * the events fired and the script calls.
 */
#include <gmock/gmock.h>

#include "net/loopback_peer.h"
#include "net/online_client.h"
#include "net/wire/key_exchange.h"
#include "support/net/wait.h"
#include "support/temp_folder.h"

using namespace VoNet;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct NetClientTest : OnlineClientTest {
    using enum NetClientIDs::Value;
    using enum VoEventType;

    // Connects a link to a real socket.
    void Connect(NetClientID id, bool bTcp, const LoopbackPeer& peer) {
        manager.mConnectionFactory = nullptr;
        NetClient& link = *manager.CreateNetClient(id, bTcp);
        link.SetIP("127.0.0.1", peer.mPort);
        link.Connect();
        // The status is OK as soon as the connection is up. The handshake is still open then, and
        // IsHandshakeDone tells when it has ended.
        ASSERT_TRUE(FramesUntil([&] { return link.mStatus() == NetStatus::OK; }));
    }
    bool FramesUntil(const std::function<bool()>& condition) {
        // These frames turn the clock by 0, so no resend or heartbeat falls due merely because the
        // test waits.
        return Eventually([&] {
            Frame();
            return condition();
        });
    }
};

}  // namespace

TEST_F(NetClientTest, AgreesOnAKeyWithARealServerBeforeItSendsAnythingElse) {
    LoopbackPeer server(true);
    server.Listen();
    Connect(Base, true, server);
    server.Accept();
    // The link accepts the message and holds it back until the key is agreed, so the handshake is
    // the first thing the server reads.
    EXPECT_TRUE(SendBody(Base, MSGID::Clt_G_Login, Hex("61 62 63")));

    // The length is plain. 01 02 02 00 and the public key follow under the default key.
    EXPECT_EQ(server.Read(6), Hex("0c 00  4b 55 39 c6"));
    uint64_t clientKey = 0;
    std::memcpy(&clientKey, server.Read(8).data(), 8);
    // Undoes the default key for these eight bytes. The answer below is made with the same
    // constant: 25 is 0x19, and 0x19 ^ 0x9e gives its 0x87.
    clientKey ^= 0xf4d3ba3b'dfdd129e;

    // The server's private key is 2, so it answers 02 01 02 00 and 25.
    server.Write(Hex("0c 00  48 56 39 c6  87 12 dd df 3b ba d3 f4"));
    LinkCipher cipher;
    cipher.SetKey(DH64::Secret(2, clientKey));
    ASSERT_TRUE(FramesUntil([this] { return manager.GetNetClient(Base)->IsHandshakeDone(); }));
    Frame();
    // The message that waited goes out ahead of the first heartbeat. Apply works in place and
    // serves both to encrypt and to decrypt, and the length in front stays plain.
    for (Bytes expected : {Hex("01 03 04 00  61 62 63"), Hex("01 02 03 00  00 10 a5 d4 e8 00 00 00")}) {
        cipher.Apply(expected);
        EXPECT_EQ(server.Read(2), (Bytes{static_cast<uint8_t>(expected.size()), 0}));
        EXPECT_EQ(server.Read(expected.size()), expected);
    }

    Bytes logout = Hex("02 01 3c 00  02 09");
    cipher.Apply(logout);
    server.Write(Hex("06 00"));
    server.Write(logout);
    EXPECT_TRUE(FramesUntil([this] { return !calls.empty(); }));
    EXPECT_THAT(calls, ElementsAre("OnClt_A_Logout"));
}

TEST_F(NetClientTest, SendsALostHandshakeAgainOverUdp) {
    LoopbackPeer server(false);
    Connect(Combat, false, server);
    const Bytes handshake = Hex("00  00 00 00 00  01 0a 0a 00  00 00 00 00 00 00 00 00");
    EXPECT_EQ(server.Read(), handshake);
    Frame(601);
    EXPECT_EQ(server.Read(), handshake);

    server.Write(Hex("00  00 00 00 00  0a 01 0a 00  00 00 00 00 00 00 00 00"));
    EXPECT_TRUE(FramesUntil([this] { return manager.GetNetClient(Combat)->IsHandshakeDone(); }));
    // The message header takes 4 bytes and the datagram's own 5: 8183 + 4 + 5 = 8192 is the limit.
    EXPECT_TRUE(SendBody(Combat, MSGID::Clt_B_Praise, Bytes(8183)));
    EXPECT_FALSE(SendBody(Combat, MSGID::Clt_B_Praise, Bytes(8184)));
}

TEST_F(NetClientTest, SendsNothingUntilItIsUpAndTellsEachStep) {
    manager.SendMsg(Combat, MSGID::Clt_B_Praise, {});
    manager.CreateNetClient(Combat, true)->Connect();
    // Before the connection is up a message is refused and not kept, so the wire below holds the
    // handshake alone.
    EXPECT_FALSE(SendBody(Combat, MSGID::Clt_B_Praise));
    network.Accept(Combat);
    manager.ReleaseNetClient(Combat);
    EXPECT_THAT(network[Combat].wire, ElementsAre(Hex("01 0a 0a 00  00 00 00 00 00 00 00 00")));
    EXPECT_THAT(events, ElementsAre(Fired{NetConnecting, Combat}, Fired{NetConnected, Combat},
                                    Fired{NetHandshakeDone, Combat}, Fired{NetClose, Combat}));
    EXPECT_EQ(std::ranges::count(EventEngine::Instance().Waiting(), 0, [](auto& event) { return event.key.nSrcID; }), 3)
        << "all but the handshake also go to those who listen to every link";
    EXPECT_EQ(manager.GetNetClient(Combat), nullptr);
}

TEST_F(NetClientTest, RefusesAMessageThatIsTooLongOrNone) {
    network.Open(Base);
    network.Open(Combat);
    // With the 4 bytes of header the limits are 32768 bytes on Base and 65535 on Combat.
    EXPECT_TRUE(SendBody(Base, MSGID::Clt_G_Login, Bytes(32764)));
    EXPECT_FALSE(SendBody(Base, MSGID::Clt_G_Login, Bytes(32765)));
    EXPECT_TRUE(SendBody(Combat, MSGID::Clt_B_Praise, Bytes(65531)));
    EXPECT_FALSE(SendBody(Combat, MSGID::Clt_B_Praise, Bytes(65532)));
    EXPECT_FALSE(SendBody(Base, MSGID{82}));
    EXPECT_THAT(network.mSent, SizeIs(2));
}

TEST_F(NetClientTest, KeepsWaitingWhenTheServersKeyIsUnsafeAndDropsWhatWaitedAtTheClose) {
    LogCapture log;
    manager.CreateNetClient(Base, true)->Connect();
    network.Connected(Base);
    SendBody(Base, MSGID::Clt_G_Login);
    // Neither key may end the handshake. The login message keeps waiting and no heartbeat starts,
    // so the wire still holds one message after 5 seconds.
    for (const uint64_t key : {0, 1})
        network.Receive(Base, MSGID::Clt_A_Handshake, Body(key));
    Frame(5000);
    EXPECT_FALSE(manager.GetNetClient(Base)->IsHandshakeDone());
    EXPECT_THAT(network[Base].wire, SizeIs(1));
    EXPECT_THAT(log.Text(), HasSubstr("DH64 zero public key"));

    // Copied, since opening the link again starts a new wire. That wire must hold one handshake
    // with a new key, and not the login message that waited before.
    const Bytes firstHandshake = network[Base].wire[0];
    network.Open(Base);
    EXPECT_THAT(network[Base].wire, ElementsAre(testing::Ne(firstHandshake)));
}

TEST_F(NetClientTest, SendsAHeartbeatAfterTheHandshakeAndThenEveryFiveSeconds) {
    NetClient& link = *manager.CreateNetClient(Combat, true);
    link.Connect();
    network.Connected(Combat);
    Frame();
    EXPECT_THAT(network[Combat].wire, SizeIs(1));
    network.ShakeHands(Combat);
    Frame();
    EXPECT_EQ(network[Combat].wire.back(), Hex("01 0a 0b 00  00 10 a5 d4 e8 00 00 00"));
    EXPECT_FALSE(link.mHeartbeatRecv);
    // The answer repeats the time that was sent and adds the server's own, 10 27, which is 10000.
    // No time has passed, so that is the server's clock now.
    network.ReceiveBytes(Combat, Hex("0a 01 0b 00  00 10 a5 d4 e8 00 00 00  10 27 00 00 00 00 00 00"));
    EXPECT_TRUE(link.mHeartbeatRecv);
    EXPECT_EQ(manager.GetCurServerMillTime(Combat), 10000);

    Frame(4999);
    EXPECT_THAT(network[Combat].wire, SizeIs(2));
    Frame(1);
    EXPECT_THAT(network[Combat].wire, SizeIs(3));
    // In 32 bits this step would count as 0 and no heartbeat would be due. One is sent, not one
    // for each interval missed.
    Frame(uint64_t{1} << 32);
    EXPECT_THAT(network[Combat].wire, SizeIs(4)) << "after 50 days too";
}

TEST_F(NetClientTest, MeasuresTheRoundTripAndTheServersClock) {
    network.Open(Base);
    Frame(300);
    EXPECT_EQ(manager.mRTT[Base], 0) << "the handshake was answered at once";
    const uint64_t sent = Clock::Utc();
    network.mClock.Turn(80);
    // The answer took 80 ms, half of which is added to the server's time: 7000 + 40, and 1000 more
    // for the next frame, gives 8040.
    network.Receive(Base, MSGID::Clt_A_Heartbeat, Body(sent, uint64_t{7000}));
    Frame(1000);
    EXPECT_EQ(manager.mRTT[Base], 80);
    EXPECT_EQ(manager.GetCurServerMillTime(Base), 8040);
    EXPECT_EQ(manager.GetCurServerTime(Base), 8);

    // 5080 ms have passed since the first heartbeat, so this frame sends another. It stays
    // unanswered, and 3000 ms later its waiting time replaces the measured 80.
    Frame(4000);
    EXPECT_EQ(manager.mRTT[Base], 80);
    Frame(3000);
    EXPECT_EQ(manager.mRTT[Base], 3000) << "the answer is overdue";

    // Now lies 1 ms before the time of sending. An unsigned difference would wrap to a huge value,
    // so the result has to be 0.
    network.mClock.mUtc = sent - 1;
    network.Receive(Base, MSGID::Clt_A_Heartbeat, Body(sent, uint64_t{7000}));
    EXPECT_EQ(manager.mRTT[Base], 0) << "the clock was set back";
}

TEST_F(NetClientTest, RefusesOnlyTheGatedMessagesWhileTheRoundTripIsBad) {
    network.Open(Login);
    network.Open(Combat);
    manager.mRTT[Login] = 250;
    EXPECT_TRUE(SendBody(Login, MSGID::Clt_L_Login));
    // 250 still counts as good and 251 as bad. Even then Clt_L_Register passes on Login, and so
    // does Clt_L_Login on Combat.
    manager.mRTT[Login] = manager.mRTT[Combat] = 251;
    EXPECT_TRUE(SendBody(Login, MSGID::Clt_L_Register));
    EXPECT_TRUE(SendBody(Combat, MSGID::Clt_L_Login));
    EXPECT_THAT(calls, IsEmpty());

    // The script releases all links while SendMsg is still running, which the call has to survive.
    onScript = [this] { manager.Release(); };
    manager.SendMsg(Login, MSGID::Clt_L_Login, {});
    EXPECT_THAT(calls, ElementsAre("OnNetBad"));
    EXPECT_THAT(network.mSent, SizeIs(3));
}

TEST_F(NetClientTest, ClosesTheOtherLinkOfAMatchWhenOneFails) {
    // The events stand in the order they fire. A failing Combat takes Base down with it, and a
    // failing Base closes Combat and then reports its own error a second time. Login stands alone.
    const std::pair<NetClientID, std::vector<Fired>> cases[] = {
        {Login, {{NetClose, Login}, {NetError, Login}}},
        {Combat, {{NetClose, Combat}, {NetError, Combat}, {NetClose, Base}}},
        {Base, {{NetClose, Base}, {NetError, Base}, {NetClose, Combat}, {NetError, Base}}},
    };
    for (const auto& [failing, expected] : cases) {
        for (const NetClientID link : {Login, Base, Combat})
            network.Open(link);
        events.clear();
        network.Fail(failing);
        EXPECT_EQ(events, expected) << failing;
        EXPECT_EQ(manager.GetNetClient(failing)->mStatus(),
                  failing == Base ? NetStatus::Reconnecting : NetStatus::None);
    }
}

TEST_F(NetClientTest, IgnoresALateErrorOfItsEarlierConnection) {
    std::shared_ptr<IVoConnection> earlier;
    // The old factory is copied into the capture before the new one is assigned, so the wrapper
    // calls the original and not itself.
    manager.mConnectionFactory = [&, make = manager.mConnectionFactory](NetClientID id, bool bTcp) {
        std::shared_ptr<IVoConnection> connection = make(id, bTcp);
        if (!earlier) earlier = connection;
        return connection;
    };
    network.Open(Base);
    network.Open(Base);
    VoNetCenter::Instance().Push({.connection = earlier, .type = NetInfoType::Error, .error = NetErrorCode::Recv});
    Frame();
    EXPECT_EQ(manager.GetNetClient(Base)->mStatus(), NetStatus::OK);
}

// The server logs a user out who has logged in elsewhere, and ends his battle link first.
TEST_F(NetClientTest, StillHandlesTheMessagesThatHadComeWhenItWasClosed) {
    // The failing Combat closes Base too, yet a logout that reaches Base afterwards must still get
    // to the scripts.
    network.Open(Combat);
    network.Open(Base);
    network.Fail(Combat);
    TakeEvents();
    network.Receive(Base, MSGID::Clt_A_Logout, Body(uint8_t{2}, uint8_t{0}));
    EXPECT_THAT(TakeCalls(), ElementsAre("OnClt_A_Logout"));
    network.Fail(Base);
    EXPECT_THAT(events, IsEmpty()) << "it was closed already";

    network.Open(Combat);
    manager.CreateNetClient(Base, true)->Connect();
    network.Connected(Base);
    network.Fail(Combat);
    TakeEvents();
    network.ShakeHands(Base);
    EXPECT_THAT(events, IsEmpty()) << "the handshake begins nothing any more";
}

TEST_F(NetClientTest, ClosesAllLinksWhenTheScriptsAskToReconnect) {
    // With no links yet, this request must not linger: it would close the links opened next, and
    // the second request would find nothing to close.
    manager.OnReconnect();
    for (const NetClientID link : {Login, Base, Combat})
        network.Open(link);
    Frame();
    Frame(300);
    events.clear();
    manager.OnReconnect();
    Frame(300);
    EXPECT_THAT(events, ElementsAre(Fired{NetClose, Login}, Fired{NetClose, Base}, Fired{NetClose, Combat},
                                    Fired{NetError, Base}));
    EXPECT_THAT(manager.mRTT, ElementsAre(0, 0, 0));
    EXPECT_EQ(manager.GetNetClient(Base)->mStatus(), NetStatus::Reconnecting);
    EXPECT_FALSE(manager.GetNetClient(Login)->Connect()) << "it has no connection until it is created again";
}
