/*
 * Text and number helpers for callers of Util; they keep no state, and only SortUintAry changes
 * its argument.
 */
#include <algorithm>
#include <stdexcept>

#include "app/facade/util.h"
#include "base/math/md5.h"
#include "engine/ui/text/characters.h"

namespace VoApp {

std::string Util::GetMd5Lower(const std::string& str) {
    return MD5::GetMd5String(str);
}

std::string Util::StrReplace(const std::string& txt, const std::string& find,
                             const std::optional<std::string>& replace) {
    // An empty text is found at every position without moving `start` on, so the loop below would
    // never end.
    if (find.empty()) throw std::invalid_argument("the text to be replaced is empty");
    std::string result;
    size_t start = 0;
    for (size_t found = txt.find(find); found != txt.npos; found = txt.find(find, start)) {
        result.append(txt, start, found - start).append(replace.value_or(""));
        // The search goes on behind the match in the original text, so replacements aren't
        // searched again: "aaa" with "aa" replaced by "b" gives "ba".
        start = found + find.size();
    }
    return result.append(txt, start);
}

int32_t Util::StringCompare(const std::optional<std::string>& sz1, const std::optional<std::string>& sz2) {
    // A missing text counts as equal to anything.
    if (!sz1 || !sz2) return 0;
    const std::weak_ordering order = VoEngine::CompareWords(*sz1, *sz2);
    return order < 0 ? -1 : order > 0;
}

// Letters pass as well as digits, so "12a" is accepted; empty text is not.
bool Util::IsNatural_Number(const std::string& str) {
    return !str.empty() && std::ranges::all_of(str, [](unsigned char byte) { return VoEngine::IsLetterOrDigit(byte); });
}

// A script's comparison may contradict itself. std::sort would then run out of the list; a heap never does.
void Util::SortUintAry(std::vector<uint32_t>& ary, const SortUInt& sort) {
    // A negative result puts `a` first, so a script returning a - b turns 5, 2, 9 into 2, 5, 9.
    const auto isBefore = [&sort](uint32_t a, uint32_t b) { return sort(a, b) < 0; };
    std::ranges::make_heap(ary, isBefore);
    std::ranges::sort_heap(ary, isBefore);
}

}  // namespace VoApp
