#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace VoBase {

// The MD5 message digest. It compares match states and texts; it protects nothing.
class MD5 {
public:
    static constexpr int32_t HashSizeValue = 128;

    std::array<uint8_t, 16> HashValue{};  // the last digest

    MD5() { Initialize(); }
    static MD5 Create() { return {}; }
    void Initialize();

    // The digest of the whole message; the object is ready for the next one.
    std::array<uint8_t, 16> ComputeHash(std::span<const uint8_t> message);

    static std::string GetMd5String(std::string_view source);  // 32 lower-case hexadecimal digits

private:
    void Update(std::span<const uint8_t> bytes);
    void Transform(const uint8_t* block);

    std::array<uint32_t, 4> state{};
    uint64_t count = 0;  // bits so far
    std::array<uint8_t, 64> buffer{};
};

}  // namespace VoBase
