#include <algorithm>
#include <compare>
#include <stdexcept>
#include <utility>

#include "app/facade/util.h"
#include "base/math/md5.h"
#include "engine/ui/text/characters.h"

namespace VoApp {

namespace {

// The bytes of UTF-8 sort like the characters that they stand for, so only ASCII needs a place of its own.
std::pair<int, unsigned char> PlaceInDictionary(unsigned char byte) {
    if (byte >= 'A' && byte <= 'Z') byte += 'a' - 'A';
    const bool isMark = byte < 0x80 && !VoEngine::IsLetterOrDigit(byte);
    return {isMark ? 0 : 1, byte};
}

}  // namespace

std::string Util::GetMd5Lower(const std::string& str) {
    return MD5::GetMd5String(str);
}

std::string Util::StrReplace(const std::string& txt, const std::string& find,
                             const std::optional<std::string>& replace) {
    if (find.empty()) throw std::invalid_argument("the text to be replaced is empty");
    std::string result;
    size_t start = 0;
    for (size_t found = txt.find(find); found != txt.npos; found = txt.find(find, start)) {
        result.append(txt, start, found - start).append(replace.value_or(""));
        start = found + find.size();
    }
    return result.append(txt, start);
}

int32_t Util::StringCompare(const std::optional<std::string>& sz1, const std::optional<std::string>& sz2) {
    if (!sz1 || !sz2 || sz1 == sz2) return 0;
    const std::strong_ordering order = std::lexicographical_compare_three_way(
        sz1->begin(), sz1->end(), sz2->begin(), sz2->end(),
        [](unsigned char a, unsigned char b) { return PlaceInDictionary(a) <=> PlaceInDictionary(b); });
    // Small letters have higher numbers than capitals.
    const bool isBefore = std::is_eq(order) ? *sz1 > *sz2 : std::is_lt(order);
    return isBefore ? -1 : 1;
}

bool Util::IsNatural_Number(const std::string& str) {
    return !str.empty() && std::ranges::all_of(str, [](unsigned char byte) { return VoEngine::IsLetterOrDigit(byte); });
}

// A script's comparison may contradict itself. std::sort would then run out of the list; a heap never does.
void Util::SortUintAry(std::vector<uint32_t>& ary, const SortUInt& sort) {
    const auto isBefore = [&sort](uint32_t a, uint32_t b) { return sort(a, b) < 0; };
    std::ranges::make_heap(ary, isBefore);
    std::ranges::sort_heap(ary, isBefore);
}

}  // namespace VoApp
