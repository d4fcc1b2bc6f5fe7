/*
 * Tests the queue of VoNetCenter with records pushed in by hand, and TCP and UDP connections
 * against a real socket on loopback. A connection's news waits in that queue until Dispatch calls
 * the owner's handlers on the test's own thread, so a test must dispatch before it looks at the
 * lists. The peer's reads block that same thread, so whatever a read waits for has to be sent
 * without a Dispatch.
 */
#include <gmock/gmock.h>

#include <functional>

#include "net/connections/tcp_connection.h"
#include "net/connections/udp_connection.h"
#include "net/loopback_peer.h"
#include "platform/clock.h"
#include "support/net/wait.h"
#include "support/temp_folder.h"

using namespace VoBase;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Owns a connection, and writes down what it tells.
struct ConnectionOwner : IVoConnEvent {
    explicit ConnectionOwner(bool isTcp) {
        if (isTcp)
            connection = std::make_shared<VoTcpConnection>();
        else
            connection = std::make_shared<VoUdpConnection>();
        connection->Create(*this);
    }

    void OnConnected() override { ++connects; }
    void OnRecv(Bytes data) override {
        messages.push_back(std::move(data));
        // The message is stored first, so a handler already counts the one it is called for, and
        // one that throws does not lose it.
        if (onMessage) onMessage();
    }
    void OnError(NetErrorCode error) override { errors.push_back(error); }

    static bool Hears(const std::function<bool()>& condition) {
        return Eventually([&] {
            VoNetCenter::Instance().Dispatch();
            return condition();
        });
    }
    bool HearsError() const {
        return Hears([this] { return !errors.empty(); });
    }
    void Push(uint8_t message) const { VoNetCenter::Instance().Push({connection, NetInfoType::Data, {message}}); }

    std::shared_ptr<IVoConnection> connection;
    int connects = 0;
    std::vector<Bytes> messages;
    std::vector<NetErrorCode> errors;
    std::function<void()> onMessage;
};

// ConnectionOwner is a base and the peer a member, so the connection is made before the peer and
// outlives it.
template <bool isTcp>
struct ConnectedTest : testing::Test, ConnectionOwner {
    ConnectedTest() : ConnectionOwner(isTcp) {
        if (isTcp) peer.Listen();
        EXPECT_TRUE(connection->Connect("127.0.0.1", peer.mPort));
        EXPECT_TRUE(connection->Connect("127.0.0.1", peer.mPort)) << "makes no second socket";
        if (isTcp) peer.Accept();
        EXPECT_TRUE(Hears([this] { return connects > 0; }));
    }
    ~ConnectedTest() override { EXPECT_EQ(connects, 1); }

    TurnedClock clock;
    LoopbackPeer peer{isTcp};
};
using TcpConnectionTest = ConnectedTest<true>;
using UdpConnectionTest = ConnectedTest<false>;

}  // namespace

TEST(VoNetCenter, HandsOverInOrderAndDropsWhatAReleasedConnectionLeft) {
    ConnectionOwner first(true), second(false), released(true);
    std::vector<size_t> firstsAtEachSecond;
    second.onMessage = [&] {
        firstsAtEachSecond.push_back(first.messages.size());
        if (second.messages.size() == 1) second.Push(5);
    };
    // The queue holds 1, 2, 3, 4. On 3, second sees one message at first and pushes 5, which lands
    // behind 4, so on 5 it sees two. Close still lets the waiting 4 through, while Release drops
    // 2.
    first.Push(1);
    released.Push(2);
    second.Push(3);
    first.Push(4);
    first.connection->Close();
    released.connection->Release();
    VoNetCenter::Instance().Dispatch();
    EXPECT_THAT(firstsAtEachSecond, ElementsAre(1, 2));
    EXPECT_THAT(second.messages, ElementsAre(Bytes{3}, Bytes{5}));
    EXPECT_THAT(released.messages, IsEmpty());
}

TEST(VoNetCenter, KeepsTheLaterRecordsWhenAHandlerThrows) {
    ConnectionOwner owner(true);
    owner.onMessage = [] { throw std::runtime_error("failed"); };
    owner.Push(1);
    owner.Push(2);
    // The exception leaves Dispatch at message 1, which is stored by then. Record 2 must stay
    // queued for the next call, and 1 must not come twice.
    EXPECT_THROW(VoNetCenter::Instance().Dispatch(), std::runtime_error);
    owner.onMessage = nullptr;
    VoNetCenter::Instance().Dispatch();
    EXPECT_THAT(owner.messages, ElementsAre(Bytes{1}, Bytes{2}));
}

TEST(VoNetCenter, ReturnsWhileRecordsKeepComing) {
    ConnectionOwner owner(true);
    // Each message pushes the next, so a Dispatch that ran until the queue was empty would reach
    // 100000. The bound makes the test fail then, and not hang.
    owner.onMessage = [&] {
        if (owner.messages.size() < 100000) owner.Push(1);
    };
    owner.Push(1);
    VoNetCenter::Instance().Dispatch();
    EXPECT_LT(owner.messages.size(), 100000);
}

TEST(SocketConnection, ReportsOneErrorWhenItCannotConnect) {
    const LoopbackPeer refusing(true);
    const std::string noName(300, 'x');  // too long for any name server to be asked
    const struct {
        bool isTcp;
        std::string ip;
        int32_t port;
        bool starts;
    } cases[] = {
        {true, "127.0.0.1", refusing.mPort, true},
        {true, noName, 1, true},
        {false, noName, 1, true},
        {true, "127.0.0.1", 0, false},
        {false, "127.0.0.1", 65537, false},
        {true, "", 1, false},
    };
    for (const auto& [isTcp, ip, port, starts] : cases) {
        SCOPED_TRACE(ip + ":" + std::to_string(port));
        ConnectionOwner owner(isTcp);
        // Ports 0 and 65537 are out of range and make Connect return false, yet their error comes
        // through the queue like that of a connect that fails later.
        EXPECT_EQ(owner.connection->Connect(ip, port), starts);
        EXPECT_TRUE(owner.HearsError());
        EXPECT_THAT(owner.errors, ElementsAre(NetErrorCode::Connect));
        EXPECT_EQ(owner.connects, 0);
    }
}

TEST(SocketConnection, CanBeReleasedAtAnyMoment) {
    const LoopbackPeer peer(true);
    peer.Listen();
    for (int i = 0; i < 100; ++i) {
        ConnectionOwner owner(i % 2 == 0);
        owner.connection->Connect("127.0.0.1", peer.mPort);
        for (int send = 0; send < i; ++send)
            owner.connection->SendData(Hex("01"));
        owner.connection->Release();
        VoNetCenter::Instance().Dispatch();
        EXPECT_EQ(owner.connects + owner.errors.size(), 0);
    }
}

TEST_F(TcpConnectionTest, CarriesFramesAndEndsWithOneErrorWhenTheServerHangsUp) {
    EXPECT_TRUE(connection->SendData(Hex("aa bb cc")));
    // A frame is a 16-bit length, low byte first, and then the body, so 65535 is the longest body.
    EXPECT_FALSE(connection->SendData(Bytes(65536)));
    EXPECT_EQ(peer.Read(5), Hex("03 00 aa bb cc"));

    // The length of the second frame is split: 02 comes here, 00 with the next write. The third
    // frame announces 5 bytes but brings only 31 before the hang-up, so it is not handed over.
    peer.Write(Hex("01 00 11  02"));
    EXPECT_TRUE(Hears([this] { return !messages.empty(); }));
    peer.Write(Hex("00 21 22  05 00 31"));
    peer.HangUp();
    EXPECT_TRUE(HearsError());
    EXPECT_EQ(peer.Read(1), Bytes());
    VoNetCenter::Instance().Dispatch();
    EXPECT_THAT(messages, ElementsAre(Hex("11"), Hex("21 22")));
    EXPECT_THAT(errors, ElementsAre(NetErrorCode::Recv));
    EXPECT_FALSE(connection->SendData(Hex("aa")));
}

TEST_F(TcpConnectionTest, ClosesAtAFrameThatIsTooLong) {
    // ff 3f is 16383, one more than the length that the flood test below sends. The length alone
    // decides, since only one byte of the body follows.
    peer.Write(Hex("ff 3f 00"));
    EXPECT_EQ(peer.Read(1), Bytes());
    EXPECT_TRUE(HearsError());
    EXPECT_THAT(errors, ElementsAre(NetErrorCode::Recv));
}

TEST_F(TcpConnectionTest, KeepsTheOrderWhenTheServerReadsLate) {
    constexpr uint8_t count = 200;  // more than the system buffers
    // All frames, about 13 MB, are given before the peer reads on this same thread, so SendData
    // must keep what the system does not take and return.
    for (uint8_t i = 0; i < count; ++i)
        connection->SendData(Bytes(65535, i));
    for (uint8_t i = 0; i < count; ++i) {
        ASSERT_EQ(peer.Read(2), Hex("ff ff"));
        ASSERT_TRUE(peer.Read(65535) == Bytes(65535, i)) << i;
    }
}

TEST_F(TcpConnectionTest, StillSendsWhatWasGivenBeforeItsRelease) {
    for (uint8_t i = 1; i <= 3; ++i)
        connection->SendData({&i, 1});
    connection->Release();
    // This read waits for 65536 bytes or the end of the stream, so it also shows that the
    // connection closes after its last frame.
    EXPECT_EQ(peer.Read(), Hex("01 00 01  01 00 02  01 00 03"));
}

TEST_F(TcpConnectionTest, ClosesBeforeAFloodFillsTheMemory) {
    Bytes frame(16384);
    frame[0] = 0xfe;
    frame[1] = 0x3f;
    size_t written = 0;
    // The length fe 3f is 16382, which fills the frame exactly with its own two bytes. Nothing is
    // dispatched in this loop, so received bytes pile up until the connection closes and Write
    // fails. The factor 4 ends the loop if that never happens.
    while (written < 4 * VoNetCenter::MAX_WAITING_BYTES && peer.Write(frame))
        written += frame.size();
    ASSERT_LT(written, 4 * VoNetCenter::MAX_WAITING_BYTES);
    onMessage = [this] { messages.clear(); };
    EXPECT_TRUE(HearsError());
    EXPECT_FALSE(VoNetCenter::Instance().IsFlooded());
}

TEST_F(UdpConnectionTest, NumbersAndResendsWhatItSends) {
    // Type and number take five bytes: 8187 + 5 = 8192 still fits, 8188 does not.
    EXPECT_FALSE(connection->SendData(Bytes(8188)));
    connection->SendData(Hex("aa"));
    connection->SendData(Hex("bb cc"));
    EXPECT_EQ(peer.Read(), Hex("00  00 00 00 00  aa"));
    EXPECT_EQ(peer.Read(), Hex("00  01 00 00 00  bb cc"));

    // Any type but 0 acknowledges. The message behind it shows when the acknowledgement has been handed over.
    peer.Write(Hex("07  00 00 00 00"));
    peer.Write(Hex("00  00 00 00 00  11"));
    EXPECT_EQ(peer.Read(), Hex("01  00 00 00 00"));
    EXPECT_TRUE(Hears([this] { return !messages.empty(); }));
    clock.Turn(601);
    connection->Update();
    EXPECT_EQ(peer.Read(), Hex("00  01 00 00 00  bb cc"));
}

TEST_F(UdpConnectionTest, AcknowledgesEveryDatagramWithoutTheMainThread) {
    LogCapture log;
    connection->SendData({});
    peer.Read();
    peer.Write({});
    peer.Write(Hex("00 00 00 00"));
    // Number 1 has to wait for 0, 0x01020304 is far ahead of its turn, and the second 1 is a
    // repeat. All are acknowledged, but 0, 1 and 2 are handed over once each and in order.
    for (const std::string number : {"01 00 00 00", "04 03 02 01", "00 00 00 00", "01 00 00 00", "02 00 00 00"}) {
        peer.Write(Hex("00 " + number + " " + number.substr(0, 2)));
        EXPECT_EQ(peer.Read(), Hex("01 " + number));
    }
    EXPECT_TRUE(Hears([this] { return messages.size() >= 3; }));
    EXPECT_THAT(messages, ElementsAre(Bytes{0}, Bytes{1}, Bytes{2}));
    EXPECT_THAT(log.Text(), HasSubstr("VoUdpConnection::OnReceiveData length Error, nRecvData=4"));
}

TEST_F(UdpConnectionTest, ReportsADatagramThatIsTooLongInPlaceOfCuttingIt) {
    connection->SendData({});
    peer.Read();
    peer.Write(Bytes(8192));
    peer.Write(Bytes(8193));
    EXPECT_TRUE(HearsError());
    EXPECT_THAT(messages, ElementsAre(Bytes(8187)));
    EXPECT_THAT(errors, ElementsAre(NetErrorCode::Recv));
}

TEST_F(UdpConnectionTest, ReportsThatTheServerIsGone) {
    // A socket that is bound to another peer refuses this client's datagrams, and keeps its port from other tests.
    ConnectionOwner other(false);
    // This datagram must be the first that the peer reads, because Read ties the peer's socket to
    // the sender.
    other.connection->Connect("127.0.0.1", peer.mPort);
    other.connection->SendData({});
    peer.Read();

    connection->SendData({});
    EXPECT_TRUE(HearsError());
    EXPECT_THAT(errors, ElementsAre(NetErrorCode::Recv));
}
