#include "engine/ui/text/characters.h"

#include <hb.h>
#include <utf8.h>

#include <algorithm>
#include <iterator>
#include <utility>

namespace VoEngine {

namespace {

bool IsEastAsian(char32_t c) {
    return (c >= 0x2e80 && c < 0xa000) || (c >= 0xac00 && c < 0xd7b0) || (c >= 0xf900 && c < 0xfb00) ||
           (c >= 0xff00 && c < 0xfff0) || (c >= 0x20000 && c < 0x40000);
}

// Adds the plain letter, and behind it its accents. й stays whole: in every language that has it, it is a letter of its
// own, between и and к.
void AddWithAccentsApart(char32_t character, std::u32string& letters) {
    hb_codepoint_t letter = 0, accent = 0;
    if (character == U'ß') {
        letters += U"ss";
    } else if (character != U'й' && character != U'Й' &&
               hb_unicode_decompose(hb_unicode_funcs_get_default(), character, &letter, &accent)) {
        AddWithAccentsApart(letter, letters);
        if (accent != 0) letters += static_cast<char32_t>(accent);
    } else {
        letters += character;
    }
}

std::u32string WithAccentsApart(std::string_view word) {
    std::u32string letters;
    for (const char32_t character : DecodedText(word))
        AddWithAccentsApart(character, letters);
    return letters;
}

// The marks of some of Unicode's combining classes are letters to a dictionary: 9 takes an Indian consonant's vowel
// away, and those from 84 on are vowels of Telugu, Thai, Lao and Tibetan.
bool IsAccent(char32_t character) {
    constexpr int letters[] = {0, 9, 84, 91, 103, 118, 129, 130, 132};
    return std::ranges::count(letters, hb_unicode_combining_class(hb_unicode_funcs_get_default(), character)) == 0;
}

std::u32string WithoutAccents(std::u32string letters) {
    std::erase_if(letters, IsAccent);
    return letters;
}

// The same for a capital and its small letter, which comes 32 places later in the Latin, Greek and Cyrillic alphabets.
std::pair<bool, char32_t> PlaceInDictionary(char32_t character) {
    const auto isBetween = [character](char32_t first, char32_t last) {
        return first <= character && character <= last;
    };
    if (isBetween(U'A', U'Z') || isBetween(U'À', U'Þ') || isBetween(U'Α', U'Ω') || isBetween(U'А', U'Я'))
        character += 32;
    return {character >= 0x80 || IsLetterOrDigit(character), character};
}

std::weak_ordering CompareLetters(const std::u32string& a, const std::u32string& b) {
    return std::lexicographical_compare_three_way(a.begin(), a.end(), b.begin(), b.end(), [](char32_t c, char32_t d) {
        return PlaceInDictionary(c) <=> PlaceInDictionary(d);
    });
}

}  // namespace

void DecodeText(std::string_view text, std::u32string& characters) {
    characters.clear();
    while (!text.empty()) {
        const std::string_view sound = text.substr(0, utf8::find_invalid(text.begin(), text.end()) - text.begin());
        utf8::unchecked::utf8to32(sound.begin(), sound.end(), std::back_inserter(characters));
        if (sound.size() == text.size()) break;
        characters += U'\ufffd';
        text.remove_prefix(sound.size() + 1);
    }
}

std::string EncodeText(std::u32string_view characters) {
    std::string text;
    utf8::unchecked::utf32to8(characters.begin(), characters.end(), std::back_inserter(text));
    return text;
}

bool JoinsPrevious(char32_t character) {
    const hb_unicode_general_category_t kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), character);
    return kind == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || kind == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK ||
           kind == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK;
}

std::weak_ordering CompareWords(std::string_view a, std::string_view b) {
    const std::u32string first = WithAccentsApart(a), second = WithAccentsApart(b);
    if (const auto order = CompareLetters(WithoutAccents(first), WithoutAccents(second)); order != 0) return order;
    if (const auto order = CompareLetters(first, second); order != 0) return order;
    return second <=> first;  // small letters have higher numbers than capitals, and come first
}

bool MayBreakBetween(char32_t before, char32_t after) {
    constexpr std::u32string_view neverFirst =
        U",.!?:;)]}%…’”、。，．！？：；）］｝」』】》〉〕・ー々～ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    constexpr std::u32string_view neverLast = U"([{‘“（［｛「『【《〈〔";
    if (IsBlank(after) || JoinsPrevious(after)) return false;
    if (IsBlank(before)) return true;
    if (neverFirst.find(after) != neverFirst.npos || neverLast.find(before) != neverLast.npos) return false;
    // Before a digit, a hyphen is a minus sign.
    return IsEastAsian(before) || IsEastAsian(after) || (before == U'-' && after > U'9');
}

}  // namespace VoEngine
