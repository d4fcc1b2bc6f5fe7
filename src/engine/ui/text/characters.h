#pragma once

#include <compare>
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

// An accent or the like, which a reader takes as a part of the character before it.
bool JoinsPrevious(char32_t character);
// The order of a dictionary: marks, digits, letters. Accents and capitals count only between words that are the same
// without them. It needs no locale, which a machine may lack.
std::weak_ordering CompareWords(std::string_view a, std::string_view b);
// Whether a line may end between the two: after a blank or a hyphen, and between Chinese, Japanese or Korean characters
// unless that parts a punctuation mark from its word.
bool MayBreakBetween(char32_t before, char32_t after);

}  // namespace VoEngine
