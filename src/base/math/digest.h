#pragma once

#include <cstdint>

namespace VoBase {

// A running sum over integers, the same on every machine. Two runs that should agree are compared by it, tick by tick.
class Digest {
public:
    constexpr void Add(int64_t value) {
        // This step is reversible, so two digests that differ keep differing while the same values are added to both.
        m_value = (m_value ^ static_cast<uint64_t>(value)) * 0x9E3779B97F4A7C15;
        m_value ^= m_value >> 32;
    }
    constexpr uint64_t Value() const { return m_value; }

private:
    uint64_t m_value = 0x243F6A8885A308D3;
};

}  // namespace VoBase
