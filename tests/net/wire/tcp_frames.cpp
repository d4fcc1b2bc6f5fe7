/*
 * Puts messages into a byte stream, each behind a length of two bytes with the low byte first, and
 * takes them out again. A framer keeps an unfinished frame between calls of Receive, hands each
 * whole message to the callback and returns false for a frame it refuses.
 */
#include "net/wire/tcp_frames.h"

#include <gmock/gmock.h>

#include "support/net/bytes.h"

using namespace VoBase;
using testing::ElementsAre;

TEST(TcpFramer, PutsTheLengthInFront) {
    EXPECT_EQ(TcpFramer::Frame(Hex("aa bb cc")), Hex("03 00 aa bb cc"));
    // 65535 is the most that two bytes can tell, and with them the frame has 65537 bytes.
    EXPECT_EQ(TcpFramer::Frame(Bytes(65535)).size(), 65537);
    EXPECT_THROW(TcpFramer::Frame(Bytes(65536)), std::length_error);
}

TEST(TcpFramer, FindsTheSameMessagesInEverySplitOfAStream) {
    // The messages have 3, 0, 1 and 2 bytes. The last one looks like a length itself, and the lone
    // 05 begins a frame that never arrives, which is no failure.
    const Bytes stream = Hex("03 00 a1 a2 a3  00 00  01 00 b1  02 00 02 00  05");
    // Each bit of `cuts` says whether a receive ends behind that byte.
    for (uint32_t cuts = 0; cuts < 1u << (stream.size() - 1); ++cuts) {
        TcpFramer framer;
        std::vector<Bytes> messages;
        for (size_t begin = 0, end = 1; end <= stream.size(); ++end) {
            // The last byte ends a receive in any case. With 15 bytes there are 14 places to cut,
            // so 16384 splits. For cuts = 5 the receives hold 1, 2 and 12 bytes.
            if (end < stream.size() && !(cuts >> (end - 1) & 1)) continue;
            ASSERT_TRUE(framer.Receive(std::span(stream).subspan(begin, end - begin),
                                       [&](Bytes message) { messages.push_back(std::move(message)); }));
            begin = end;
        }
        ASSERT_EQ(messages, (std::vector<Bytes>{{0xa1, 0xa2, 0xa3}, {}, {0xb1}, {2, 0}})) << cuts;
    }
}

TEST(TcpFramer, DeliversWhatFitsAndRefusesALongerFrameAtItsStart) {
    Bytes stream = TcpFramer::Frame(Bytes(16382));
    // ff 3f is the length 16383, one more than the frame before it. Only one byte of its content
    // is there, so the refusal rests on the length alone.
    stream.insert(stream.end(), {0xff, 0x3f, 0});
    std::vector<size_t> sizes;
    EXPECT_FALSE(TcpFramer().Receive(stream, [&](const Bytes& message) { sizes.push_back(message.size()); }));
    EXPECT_THAT(sizes, ElementsAre(16382));
}
