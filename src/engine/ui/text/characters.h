#pragma once

#include <string>
#include <string_view>

// What texts need to know of Unicode.
namespace VoEngine {

// Replaces the contents of `characters`. Bytes that are not UTF-8 become replacement marks.
void DecodeText(std::string_view text, std::u32string& characters);
inline std::u32string DecodedText(std::string_view text) {
    std::u32string characters;
    DecodeText(text, characters);
    return characters;
}
std::string EncodeText(std::u32string_view characters);

constexpr bool IsControlCharacter(char32_t character) {
    return character < U' ' || (character >= 0x7f && character < 0xa0);
}
constexpr bool IsBlank(char32_t character) {
    return character == U' ' || character == U'\u3000';
}
// Of ASCII only.
constexpr bool IsLetterOrDigit(char32_t character) {
    return (character >= U'0' && character <= U'9') || (character >= U'A' && character <= U'Z') ||
           (character >= U'a' && character <= U'z');
}

// A Hebrew or Arabic letter; the digits of both run from left to right.
constexpr bool IsRightToLeft(char32_t character) {
    const auto isBetween = [character](char32_t first, char32_t last) {
        return character >= first && character <= last;
    };
    const bool isDigit = isBetween(U'\u0660', U'\u0669') || isBetween(U'\u06f0', U'\u06f9');
    return !isDigit &&
           (isBetween(U'\u0590', U'\u08ff') || isBetween(U'\ufb1d', U'\ufdff') || isBetween(U'\ufe70', U'\ufefe'));
}

// An accent or the like, which a reader takes as a part of the character before it.
bool JoinsPrevious(char32_t character);
// Whether a line may end between the two: after a blank or a hyphen, and between Chinese, Japanese or Korean characters
// unless that parts a punctuation mark from its word.
bool MayBreakBetween(char32_t before, char32_t after);

}  // namespace VoEngine
