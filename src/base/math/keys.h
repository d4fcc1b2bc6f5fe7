/*
 * Packs the first number into the high half of an integer twice as wide and the second into the
 * low half, so different pairs give different keys and the order of the arguments matters. Sorted
 * keys go by the first number, then by the second.
 */
#pragma once

#include <cstdint>

namespace VoBase {

// Two small numbers packed into one key, and back.
namespace BaseUtil {

constexpr uint64_t MAKE_LONG_KEY(uint32_t k1, uint32_t k2) {
    // k1 is widened before the shift, because shifting a 32-bit value by 32 is undefined.
    return uint64_t{k1} << 32 | k2;
}
constexpr uint32_t FIRST_KEY(uint64_t k) {
    return static_cast<uint32_t>(k >> 32);
}
constexpr uint32_t SECOND_KEY(uint64_t k) {
    return static_cast<uint32_t>(k);
}
constexpr uint32_t MAKE_UINT32_KEY(uint16_t k1, uint16_t k2) {
    return uint32_t{k1} << 16 | k2;
}
constexpr uint16_t FIRST_UINT32_KEY(uint32_t k) {
    return static_cast<uint16_t>(k >> 16);
}
constexpr uint16_t SECOND_UINT32_KEY(uint32_t k) {
    return static_cast<uint16_t>(k);
}
constexpr uint16_t MAKE_UINT16_KEY(uint8_t k1, uint8_t k2) {
    return static_cast<uint16_t>(k1 << 8 | k2);
}
constexpr uint8_t FIRST_UINT16_KEY(uint16_t k) {
    return static_cast<uint8_t>(k >> 8);
}
constexpr uint8_t SECOND_UINT16_KEY(uint16_t k) {
    return static_cast<uint8_t>(k);
}

}  // namespace BaseUtil

namespace G {

using namespace BaseUtil;

}  // namespace G

}  // namespace VoBase
