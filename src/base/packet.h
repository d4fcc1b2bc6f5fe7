#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace VoBase {

static_assert(std::endian::native == std::endian::little, "messages are little-endian");

// Reads the fields of a message. A field that reaches beyond its end is false, and so is every field after it.
class PacketIn {
public:
    explicit PacketIn(std::span<const uint8_t> data) : m_Data(data) {}

    template <class T>
    requires std::is_arithmetic_v<T>
    bool Read(T& value) {
        const auto bytes = Take(sizeof(T));
        if (bytes.empty()) return false;
        if constexpr (std::is_same_v<T, bool>)
            value = bytes[0] != 0;
        else
            std::memcpy(&value, bytes.data(), sizeof(T));
        return true;
    }
    bool ReadU8String(std::string& text) { return ReadCounted<uint8_t>(text); }
    bool ReadU16String(std::string& text) { return ReadCounted<uint16_t>(text); }
    bool ReadU16Buffer(std::vector<uint8_t>& buff) { return ReadCounted<uint16_t>(buff); }

    bool IsReadDone() const { return m_Data.empty(); }
    bool IsBroken() const { return m_bBroken; }

private:
    std::span<const uint8_t> Take(size_t count) {
        if (count > m_Data.size()) {
            m_bBroken = true;
            m_Data = {};
            return {};
        }
        const auto taken = m_Data.first(count);
        m_Data = m_Data.subspan(count);
        return taken;
    }
    template <class Count, class Bytes>
    bool ReadCounted(Bytes& value) {
        Count count = 0;
        if (!Read(count)) return false;
        const auto bytes = Take(count);
        value.assign(bytes.begin(), bytes.end());
        return !m_bBroken;
    }

    std::span<const uint8_t> m_Data;  // what is still to be read
    bool m_bBroken = false;
};

// Writes the fields of a message.
class PacketOut {
public:
    void Clear() { mBuffer.clear(); }

    template <class T>
    requires std::is_arithmetic_v<T>
    void Write(T value) {
        uint8_t bytes[sizeof(T)];
        std::memcpy(bytes, &value, sizeof(T));
        mBuffer.insert(mBuffer.end(), bytes, bytes + sizeof(T));
    }
    // Longer texts are cut.
    void WriteU8String(std::string_view text) { WriteCounted<uint8_t>(text); }
    void WriteU16String(std::string_view text) { WriteCounted<uint16_t>(text); }
    void WriteBuffer(std::span<const uint8_t> data) { mBuffer.insert(mBuffer.end(), data.begin(), data.end()); }

    std::vector<uint8_t> mBuffer;

private:
    template <class Count>
    void WriteCounted(std::string_view text) {
        text = text.substr(0, static_cast<Count>(-1));
        Write(static_cast<Count>(text.size()));
        mBuffer.insert(mBuffer.end(), text.begin(), text.end());
    }
};

}  // namespace VoBase
