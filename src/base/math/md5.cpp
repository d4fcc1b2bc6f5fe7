/*
 * Computes MD5 digests. ComputeHash sends the message, then padding, then the message length
 * through Update, which cuts this stream into blocks of 64 bytes and has Transform mix each one
 * into state. state, count and buffer carry over from one Update to the next, so Initialize must
 * run before each new message; the constructor and the end of ComputeHash see to that.
 */
#include "base/math/md5.h"

#include <algorithm>
#include <bit>

namespace VoBase {

namespace {

// One row for each round of 16 steps; the four amounts in a row repeat within the round.
constexpr int shifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
// The integer parts of 2^32 * |sin i|, for i from 1 to 64.
constexpr uint32_t sines[64] = {
    0xD76AA478, 0xE8C7B756, 0x242070DB, 0xC1BDCEEE, 0xF57C0FAF, 0x4787C62A, 0xA8304613, 0xFD469501,
    0x698098D8, 0x8B44F7AF, 0xFFFF5BB1, 0x895CD7BE, 0x6B901122, 0xFD987193, 0xA679438E, 0x49B40821,
    0xF61E2562, 0xC040B340, 0x265E5A51, 0xE9B6C7AA, 0xD62F105D, 0x02441453, 0xD8A1E681, 0xE7D3FBC8,
    0x21E1CDE6, 0xC33707D6, 0xF4D50D87, 0x455A14ED, 0xA9E3E905, 0xFCEFA3F8, 0x676F02D9, 0x8D2A4C8A,
    0xFFFA3942, 0x8771F681, 0x6D9D6122, 0xFDE5380C, 0xA4BEEA44, 0x4BDECFA9, 0xF6BB4B60, 0xBEBFBC70,
    0x289B7EC6, 0xEAA127FA, 0xD4EF3085, 0x04881D05, 0xD9D4D039, 0xE6DB99E5, 0x1FA27CF8, 0xC4AC5665,
    0xF4292244, 0x432AFF97, 0xAB9423A7, 0xFC93A039, 0x655B59C3, 0x8F0CCC92, 0xFFEFF47D, 0x85845DD1,
    0x6FA87E4F, 0xFE2CE6E0, 0xA3014314, 0x4E0811A1, 0xF7537E82, 0xBD3AF235, 0x2AD7D2BB, 0xEB86D391,
};

}  // namespace

// buffer can keep its old bytes, because a count of 0 marks it as empty.
void MD5::Initialize() {
    state = {0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476};
    count = 0;
}

void MD5::Update(std::span<const uint8_t> bytes) {
    // The bytes still waiting in buffer, which must be worked out before count grows.
    size_t pending = count / 8 % buffer.size();
    count += uint64_t{bytes.size()} * 8;
    while (!bytes.empty()) {
        // Whole blocks are read straight from the input, but only when no earlier bytes wait in
        // buffer, or the order would break.
        if (pending == 0 && bytes.size() >= buffer.size()) {
            Transform(bytes.data());
            bytes = bytes.subspan(buffer.size());
            continue;
        }
        const size_t taken = std::min(bytes.size(), buffer.size() - pending);
        std::copy_n(bytes.begin(), taken, buffer.begin() + pending);
        bytes = bytes.subspan(taken);
        pending = (pending + taken) % buffer.size();
        if (pending == 0) Transform(buffer.data());
    }
}

void MD5::Transform(const uint8_t* block) {
    uint32_t words[16];
    for (size_t i = 0; i < 16; ++i) {
        const uint8_t* bytes = block + i * 4;
        // Lowest byte first, put together by shifts so that the machine's own byte order has no
        // effect.
        words[i] = bytes[0] | uint32_t{bytes[1]} << 8 | uint32_t{bytes[2]} << 16 | uint32_t{bytes[3]} << 24;
    }
    auto [a, b, c, d] = state;
    for (int i = 0; i < 64; ++i) {
        uint32_t mixed = 0;
        int word = 0;
        // Each round uses all 16 words once, in an order of its own: step 17 takes word (5 * 17 +
        // 1) % 16 = 6.
        switch (i / 16) {
            case 0:
                mixed = (b & c) | (~b & d);
                word = i;
                break;
            case 1:
                mixed = (b & d) | (c & ~d);
                word = (5 * i + 1) % 16;
                break;
            case 2:
                mixed = b ^ c ^ d;
                word = (3 * i + 5) % 16;
                break;
            default:
                mixed = c ^ (b | ~d);
                word = 7 * i % 16;
                break;
        }
        const uint32_t turned = std::rotl(a + mixed + words[word] + sines[i], shifts[i / 16][i % 4]);
        a = d;
        d = c;
        c = b;
        b += turned;
    }
    state = {state[0] + a, state[1] + b, state[2] + c, state[3] + d};
}

std::array<uint8_t, 16> MD5::ComputeHash(std::span<const uint8_t> message) {
    Update(message);

    static constexpr std::array<uint8_t, 64> PADDING{0x80};
    // The length is saved before the padding goes in, because Update adds the padding to count as
    // well.
    std::array<uint8_t, 8> length;
    for (int i = 0; i < 8; ++i)
        length[i] = static_cast<uint8_t>(count >> (8 * i));
    const size_t pending = count / 8 % 64;
    // Fills up to byte 56 of a block, leaving 8 for the length. With 3 bytes pending it adds 53;
    // with 60 pending the length no longer fits, so it adds 60 and runs into the next block. At
    // least the 0x80 is added.
    Update(std::span(PADDING).first(pending < 56 ? 56 - pending : 120 - pending));
    Update(length);

    for (int i = 0; i < 16; ++i)
        HashValue[i] = static_cast<uint8_t>(state[i / 4] >> (i % 4 * 8));
    Initialize();
    return HashValue;
}

std::string MD5::GetMd5String(std::string_view source) {
    static constexpr char digits[] = "0123456789abcdef";
    MD5 md5;
    std::string text;
    for (const uint8_t byte : md5.ComputeHash({reinterpret_cast<const uint8_t*>(source.data()), source.size()})) {
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

}  // namespace VoBase
