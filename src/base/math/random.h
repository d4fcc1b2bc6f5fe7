#pragma once

#include <array>
#include <cstdint>
#include <span>

#include "base/math/state_digest.h"

namespace VoBase {

// The published 64-bit Mersenne Twister. All chance in a match comes from the one that the match owns, drawn in the
// same order on every client.
class MT19937 {
public:
    static constexpr uint32_t N = 312;

    std::array<uint64_t, N> mt{};
    uint32_t mti = N + 1;  // the next word; N + 1 before the first seed

    void Seed(uint64_t seed);
    void Seed(std::span<const uint64_t> init_key);

    uint64_t UInt64() {
        if (mti >= N) Regenerate();
        uint64_t y = mt[mti++];
        y ^= (y >> 29) & 0x5555555555555555;
        y ^= (y << 17) & 0x71D67FFFEDA60000;
        y ^= (y << 37) & 0xFFF7EEE000000000;
        return y ^ (y >> 43);
    }
    int64_t Int63() { return static_cast<int64_t>(UInt64() >> 1); }
    double Real1() { return static_cast<double>(UInt64() >> 11) * (1.0 / 9007199254740991.0); }          // [0, 1]
    double Real2() { return static_cast<double>(UInt64() >> 11) * (1.0 / 9007199254740992.0); }          // [0, 1)
    double Real3() { return (static_cast<double>(UInt64() >> 12) + 0.5) * (1.0 / 4503599627370496.0); }  // (0, 1)

    // From min to max, both included. min >= max gives max and draws nothing.
    int32_t Range(int32_t min, int32_t max);
    void AddTo(StateDigest& state) const;

private:
    void Regenerate();
};

// The generator for what only this client's player sees and hears. The rules must never draw from it.
MT19937& ClientChance();

}  // namespace VoBase
