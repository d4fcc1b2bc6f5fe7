#include "engine/ui/text/characters.h"

#include <hb.h>
#include <utf8.h>

#include <iterator>

namespace VoEngine {

namespace {

bool IsEastAsian(char32_t c) {
    return (c >= 0x2e80 && c < 0xa000) || (c >= 0xac00 && c < 0xd7b0) || (c >= 0xf900 && c < 0xfb00) ||
           (c >= 0xff00 && c < 0xfff0) || (c >= 0x20000 && c < 0x40000);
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
