/*
 * Drives both ends of a protocol that numbers its datagrams, repeats the lost ones and delivers in
 * order. Times are passed in as plain numbers, so nothing here waits. The sender is watched
 * through the numbers of the datagrams it emits, the receiver through what it delivers, and at the
 * end both run over a path that loses, doubles and reorders.
 */
#include "net/wire/udp_window.h"

#include <gmock/gmock.h>

#include <numeric>

#include "support/net/bytes.h"
#include "support/net/lossy_udp.h"

using namespace VoBase;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Twelve messages were sent at time 0.
struct UdpWindowTest : testing::Test {
    UdpWindowTest() {
        for (int i = 0; i < 12; ++i)
            sender.Send(Hex("aa"), 0);
    }
    // Empties the list as it returns it, so each expectation sees just what went out since the one
    // before.
    std::vector<int> TakeSent() { return std::exchange(sent, {}); }

    std::vector<int> sent;  // the numbers
    // The second byte of a datagram is enough to tell its number here, since the numbers stay
    // below 256. `sent` is declared first because the callback writes into it.
    UdpSender sender{[this](const Bytes& datagram) { sent.push_back(datagram.at(1)); }};
};

}  // namespace

TEST_F(UdpWindowTest, KeepsTenInFlight) {
    EXPECT_THAT(TakeSent(), ElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 8, 9));
    sender.OnAck(0, 0);
    EXPECT_THAT(TakeSent(), ElementsAre(10));
    // 0 is acknowledged already, 12 is one past the last message, and the largest number is far
    // outside. None of them may move the window.
    for (const uint32_t unknown : {0u, 12u, UINT32_MAX})
        sender.OnAck(unknown, 0);
    EXPECT_THAT(TakeSent(), IsEmpty());
    EXPECT_FALSE(sender.HasRoom());
    // The acknowledgement of 1 lets 11 out, and the last round acknowledges 11 itself. So the late
    // Update finds nothing to repeat, and 11 appears once.
    for (uint32_t id = 1; id < 12; ++id)
        sender.OnAck(id, 0);
    EXPECT_TRUE(sender.HasRoom());
    sender.Update(10000);
    EXPECT_THAT(TakeSent(), ElementsAre(11));
}

TEST_F(UdpWindowTest, ResendsThoseInFrontOfAGapAtOnceAndAllAfterTheirTime) {
    TakeSent();
    // 3 arrived while 0, 1 and 2 had not, so these go out again without waiting. Nothing new
    // follows, since 0 still holds the window's start.
    sender.OnAck(3, 100);
    EXPECT_THAT(TakeSent(), ElementsAre(0, 1, 2));
    sender.OnAck(0, 200);
    EXPECT_THAT(TakeSent(), ElementsAre(10));
    // A message is due again when more than 600 has passed since it last went out, so at 600 those
    // sent at 0 still rest.
    sender.Update(600);
    EXPECT_THAT(TakeSent(), IsEmpty());
    sender.Update(601);
    EXPECT_THAT(TakeSent(), ElementsAre(3, 4, 5, 6, 7, 8, 9));
    // 1 and 2 last went out at 100, so they are due at 701, while 10, sent at 200, isn't.
    sender.Update(701);
    EXPECT_THAT(TakeSent(), ElementsAre(1, 2));
}

TEST_F(UdpWindowTest, SendsNothingBeyondTheWindowForAnAckOfWhatWasNeverSent) {
    TakeSent();
    // 11 still waits behind the window. The ten in flight are repeated as if there were a gap, but
    // 10 and 11 must stay back.
    sender.OnAck(11, 0);
    EXPECT_THAT(TakeSent(), ElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 8, 9));
}

TEST(UdpReceiver, DeliversOnceAndInOrderWhatFitsItsRing) {
    UdpReceiver receiver;
    Bytes delivered;
    const auto receive = [&](uint32_t nID, uint8_t content) {
        receiver.OnData({UDPDataType::Data, nID, {&content, 1}},
                        [&](const Bytes& message) { delivered.push_back(message.at(0)); });
    };
    // The content 99 marks a datagram that must never be delivered. With 0 still missing, the ring
    // of ten holds 0 to 9, so 9 is kept for later and 10 is dropped.
    receive(1, 1);
    receive(1, 99);
    receive(9, 9);
    receive(10, 99);
    EXPECT_THAT(delivered, IsEmpty());
    receive(0, 0);
    receive(0, 99);
    receive(UINT32_MAX, 99);
    EXPECT_THAT(delivered, ElementsAre(0, 1));
    // Coming backwards, 8 to 3 only fill the ring. 2 closes the gap and releases everything up to
    // the 9 that was kept from the start.
    for (uint8_t id = 8; id >= 2; --id)
        receive(id, id);
    EXPECT_THAT(delivered, ElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 8, 9));
}

TEST(UdpWindow, CarriesEverythingThroughLossDoublingAndReordering) {
    Bytes sent(256);
    std::iota(sent.begin(), sent.end(), 0);
    for (uint32_t seed = 0; seed < 10; ++seed) {
        LossyUdp path({.lostPercent = 20, .doubledPercent = 20, .jitter = 100, .seed = seed});
        Bytes delivered;
        path.mOnDelivered = [&](const Bytes& message) { delivered.push_back(message.at(0)); };
        // Each message is one byte with its own value from 0 to 255, so comparing the lists shows
        // a loss, a repetition or a swap alike.
        for (const uint8_t& message : sent)
            path.Send({&message, 1});
        while (path.mNow < 60000)
            path.Step();
        EXPECT_EQ(delivered, sent) << seed;
    }
}
