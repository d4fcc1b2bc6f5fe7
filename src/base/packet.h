#pragma once

#include <bit>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <span>
#include <type_traits>
#include <vector>

namespace VoBase {

static_assert(std::endian::native == std::endian::little, "messages are little-endian");

// Reads the fields of a message. A read past the end of the message returns false, and so does every read after it.
class PacketIn {
public:
    explicit PacketIn(std::span<const uint8_t> data) : m_Data(data) {}

    template <std::integral T>
    bool Read(T& value) {
        static_assert(!std::is_same_v<T, bool>, "a byte may hold more than true and false");
        if (sizeof(T) > m_Data.size()) {
            m_Data = {};
            return false;
        }
        std::memcpy(&value, m_Data.data(), sizeof(T));
        m_Data = m_Data.subspan(sizeof(T));
        return true;
    }
    bool IsReadDone() const { return m_Data.empty(); }

private:
    std::span<const uint8_t> m_Data;  // what is still to be read
};

// Writes the fields of a message.
class PacketOut {
public:
    template <std::integral T>
    void Write(T value) {
        const size_t end = mBuffer.size();
        mBuffer.resize(end + sizeof(T));
        std::memcpy(&mBuffer[end], &value, sizeof(T));
    }

    std::vector<uint8_t> mBuffer;
};

}  // namespace VoBase
