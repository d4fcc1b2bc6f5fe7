/*
 * Seeds and renews the table of 312 words from which MT19937 draws. Both kinds of seeding leave
 * mti at N, so the next UInt64 calls Regenerate, which replaces the whole table and starts again
 * at word 0. Range builds on these draws, and AddTo puts the position and two words into a digest.
 */
#include "base/math/random.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace VoBase {

namespace {

constexpr uint32_t M = 156;
constexpr uint64_t MATRIX_A = 0xB5026F5AA96619E9;
constexpr uint64_t UPPER_MASK = 0xFFFFFFFF80000000;
constexpr uint64_t LOWER_MASK = 0x7FFFFFFF;

}  // namespace

void MT19937::Seed(uint64_t seed) {
    mt[0] = seed;
    for (uint32_t i = 1; i < N; ++i)
        mt[i] = 6364136223846793005 * (mt[i - 1] ^ (mt[i - 1] >> 62)) + i;
    mti = N;
}

void MT19937::Seed(std::span<const uint64_t> init_key) {
    Seed(19650218);
    if (init_key.empty()) return;

    uint32_t i = 1;
    const auto step = [&] {
        if (++i < N) return;
        // Each step reads the word before its own, so the last word is copied to the front before
        // i returns to 1.
        mt[0] = mt[N - 1];
        i = 1;
    };
    size_t key = 0;
    for (size_t k = std::max<size_t>(N, init_key.size()); k > 0; --k) {
        mt[i] = (mt[i] ^ ((mt[i - 1] ^ (mt[i - 1] >> 62)) * 3935559000370003845)) + init_key[key] + key;
        step();
        if (++key == init_key.size()) key = 0;
    }
    for (uint32_t k = N - 1; k > 0; --k) {
        mt[i] = (mt[i] ^ ((mt[i - 1] ^ (mt[i - 1] >> 62)) * 2862933555777941757)) - i;
        step();
    }
    // The set top bit ensures that the table is not all zeros, a state that the generator could
    // never leave.
    mt[0] = uint64_t{1} << 63;
}

void MT19937::Regenerate() {
    // Only a generator that was never seeded has mti above N.
    if (mti > N) Seed(5489);
    const auto twist = [this](uint32_t i, uint32_t next, uint32_t middle) {
        const uint64_t x = (mt[i] & UPPER_MASK) | (mt[next] & LOWER_MASK);
        mt[i] = mt[middle] ^ (x >> 1) ^ (x & 1 ? MATRIX_A : 0);
    };
    uint32_t i = 0;
    for (; i < N - M; ++i)
        twist(i, i + 1, i + M);
    // From here the middle word wraps round to the front of the table, which this call has already
    // renewed.
    for (; i < N - 1; ++i)
        twist(i, i + 1, i + M - N);
    twist(N - 1, 0, M - 1);
    mti = 0;
}

int32_t MT19937::Range(int32_t min, int32_t max) {
    if (min >= max) return max;
    const auto count = static_cast<int32_t>(int64_t{max} - min + 1);
    const auto offset = static_cast<int64_t>(std::floor(count * Real1()));
    // Real1 can return exactly 1: for 1 to 6 the offset is then 6, and the sum of 7 is cut to max.
    return static_cast<int32_t>(std::min<int64_t>(min + offset, max));
}

MT19937& ClientChance() {
    static MT19937 chance = [] {
        MT19937 seeded;
        seeded.Seed(std::random_device()());
        return seeded;
    }();
    return chance;
}

// The words of mt only ever change all together, so two of them stand for the rest.
void MT19937::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mti, mt[1], mt[N - 1]);
}

}  // namespace VoBase
