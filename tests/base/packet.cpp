/*
 * Checks the binary message format by writing one field of every supported kind, comparing the
 * bytes and reading them back. Numbers are stored lowest byte first, and strings follow a count of
 * their bytes. Reading is checked for messages cut off at any length, and writing for strings
 * longer than their count can express.
 */
#include "base/packet.h"

#include <gmock/gmock.h>

#include <tuple>

#include "support/net/bytes.h"

using namespace VoBase;

namespace {

using EveryField = std::tuple<uint8_t, int8_t, uint16_t, int16_t, uint32_t, int32_t, uint64_t, int64_t, float, double,
                              bool, U8String, U16String, U8String, std::array<uint16_t, 2>>;

const EveryField everyField{1,    -2,   0x304, -2,   0x5060708, -2,     0x102030405060708, -2, 1.5f,
                            -2.0, true, "é",   "ab", "",        {9, 10}};
// 0x304 becomes 04 03. The text "é" has a count of 2, since it takes two bytes; the array at the
// end has no count before it.
const Bytes everyFieldsBytes =
    Hex("01  fe  04 03  fe ff  08 07 06 05  fe ff ff ff  08 07 06 05 04 03 02 01  fe ff ff ff ff ff ff ff "
        "00 00 c0 3f  00 00 00 00 00 00 00 c0  01  02 c3 a9  02 00 61 62  00  09 00 0a 00");

// Unpacks the tuple into one Read call, so fields are read in the order they were written.
bool ReadEveryField(PacketIn& packet, EveryField& fields) {
    return std::apply([&packet](auto&... field) { return packet.Read(field...); }, fields);
}

}  // namespace

TEST(Packet, WritesAndReadsEveryKindOfField) {
    PacketOut out;
    out.Write(uint32_t{7});
    // Cleared bytes must not show up in front of the fields that follow.
    out.Clear();
    std::apply([&out](const auto&... field) { out.Write(field...); }, everyField);
    EXPECT_EQ(out.mBuffer, everyFieldsBytes);

    PacketIn in(everyFieldsBytes);
    EveryField fields;
    EXPECT_TRUE(ReadEveryField(in, fields));
    EXPECT_EQ(fields, everyField);
    EXPECT_TRUE(in.IsReadDone());
}

TEST(Packet, StopsReadingAtTheEndOfItsMessage) {
    for (size_t size = 0; size < everyFieldsBytes.size(); ++size) {
        PacketIn in({everyFieldsBytes.data(), size});
        EveryField fields;
        EXPECT_FALSE(ReadEveryField(in, fields)) << size;
        // A failed read makes later ones fail too: with three bytes, the 16-bit field finds one
        // byte left, and that byte can't be read afterwards either.
        EXPECT_FALSE(in.Read(std::get<uint8_t>(fields))) << size;
    }
}

TEST(Packet, ReadsAnyByteButZeroAsTrueAndBuffersInPlace) {
    const Bytes bytes = Hex("02  02 00 aa bb  00 00  02 00 cc");
    PacketIn in(bytes);
    bool flag = false;
    std::span<const uint8_t> buffer;
    EXPECT_TRUE(in.Read(flag) && flag);
    EXPECT_TRUE(in.ReadU16Buffer(buffer));
    EXPECT_EQ(Bytes(buffer.begin(), buffer.end()), Hex("aa bb"));
    EXPECT_TRUE(in.ReadU16Buffer(buffer) && buffer.empty());
    // The count promises two bytes, but one is left.
    EXPECT_FALSE(in.ReadU16Buffer(buffer));
}

TEST(Packet, CutsATextThatItsCountCannotHold) {
    PacketOut out;
    out.WriteU8String(std::string(254, 'a') + "é");
    EXPECT_EQ(out.mSize(), 256);
    EXPECT_EQ(out.mBuffer.front(), 255);
    // The text has 256 bytes and the count ends at 255, so the cut falls inside the last character
    // and leaves its first byte.
    EXPECT_EQ(out.mBuffer.back(), 0xc3);

    out.Clear();
    out.WriteU16String(std::string(70000, 'a'));
    std::string text;
    EXPECT_TRUE(PacketIn(out.mBuffer).ReadU16String(text));
    EXPECT_EQ(text.size(), 65535);
    // Two bytes of count and the 65535 bytes that it can express.
    EXPECT_EQ(out.mSize(), 65537);
}
