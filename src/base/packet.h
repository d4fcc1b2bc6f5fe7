#pragma once

// The fields of a message, all little-endian. A field's type says how it travels:
//
//     integers, enums, float, double   as many bytes as the type has
//     bool                             one byte; any but 0 is true
//     U8String, U16String              the number of bytes as u8 or u16, then UTF-8; a longer text is cut at that byte
//     std::array                       its elements, without a count

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <cstring>
#include <limits>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace VoBase {

static_assert(std::endian::native == std::endian::little, "messages are little-endian");

template <class T>
concept PacketNumber = std::is_arithmetic_v<T> || std::is_enum_v<T>;

template <class Count>
struct CountedString : std::string {
    using std::string::string;
    using std::string::operator=;
};
using U8String = CountedString<uint8_t>;
using U16String = CountedString<uint16_t>;

// Reads the fields of a message, whose bytes it neither owns nor copies. A read past the end of the message returns
// false, and so does every read after it.
class PacketIn {
public:
    explicit PacketIn(std::span<const uint8_t> data) : m_Data(data) {}

    template <class... Fields>
    bool Read(Fields&... fields) {
        return (ReadField(fields) && ...);
    }
    bool ReadU8String(std::string& text) { return ReadString<uint8_t>(text); }
    bool ReadU16String(std::string& text) { return ReadString<uint16_t>(text); }
    // Reads a u16 count and points `bytes` at that many bytes of the message.
    bool ReadU16Buffer(std::span<const uint8_t>& bytes) { return ReadCounted<uint16_t>(bytes); }

    bool IsReadDone() const { return m_Data.empty(); }
    std::span<const uint8_t> Rest() const { return m_Data; }

private:
    bool Take(size_t count, std::span<const uint8_t>& bytes) {
        if (count > m_Data.size()) {
            m_Data = {};
            return false;
        }
        bytes = m_Data.first(count);
        m_Data = m_Data.subspan(count);
        return true;
    }
    template <class Count>
    bool ReadCounted(std::span<const uint8_t>& bytes) {
        Count count = 0;
        return ReadField(count) && Take(count, bytes);
    }
    template <class Count>
    bool ReadString(std::string& text) {
        std::span<const uint8_t> bytes;
        if (!ReadCounted<Count>(bytes)) return false;
        text.assign(bytes.begin(), bytes.end());
        return true;
    }

    template <PacketNumber T>
    bool ReadField(T& value) {
        std::span<const uint8_t> bytes;
        if (!Take(sizeof(T), bytes)) return false;
        if constexpr (std::is_same_v<T, bool>)
            value = bytes[0] != 0;
        else
            std::memcpy(&value, bytes.data(), sizeof(T));
        return true;
    }
    template <class Count>
    bool ReadField(CountedString<Count>& text) {
        return ReadString<Count>(text);
    }
    template <class T, size_t size>
    bool ReadField(std::array<T, size>& values) {
        return std::ranges::all_of(values, [this](T& value) { return ReadField(value); });
    }

    std::span<const uint8_t> m_Data;  // what is still to be read
};

// Writes the fields of a message. Clear keeps the memory for the next one.
class PacketOut {
public:
    template <class... Fields>
    void Write(const Fields&... fields) {
        (WriteField(fields), ...);
    }
    void WriteU8String(std::string_view text) { WriteString<uint8_t>(text); }
    void WriteU16String(std::string_view text) { WriteString<uint16_t>(text); }
    void WriteBuffer(std::span<const uint8_t> bytes) { Append(bytes.data(), bytes.size()); }  // without a count

    void Clear() { mBuffer.clear(); }
    size_t mSize() const { return mBuffer.size(); }

    std::vector<uint8_t> mBuffer;  // exactly what was written

private:
    void Append(const void* bytes, size_t count) {
        if (count == 0) return;
        const size_t end = mBuffer.size();
        mBuffer.resize(end + count);
        std::memcpy(&mBuffer[end], bytes, count);
    }
    template <class Count>
    void WriteString(std::string_view text) {
        const auto count = static_cast<Count>(std::min<size_t>(text.size(), std::numeric_limits<Count>::max()));
        WriteField(count);
        Append(text.data(), count);
    }

    template <PacketNumber T>
    void WriteField(T value) {
        Append(&value, sizeof(T));
    }
    template <class Count>
    void WriteField(const CountedString<Count>& text) {
        WriteString<Count>(text);
    }
    template <class T, size_t size>
    void WriteField(const std::array<T, size>& values) {
        for (const T& value : values)
            WriteField(value);
    }
};

}  // namespace VoBase
