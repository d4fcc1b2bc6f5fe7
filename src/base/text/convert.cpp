/*
 * Turns the text of table cells into numbers, lists, vectors and dictionaries, and converts Base64
 * both ways. The list readers cut a text with Split and pass the parts through ToNumber. Failures
 * take one of three ways: ExpectNumber and ExpectWithin throw a CellError, the StrConvert
 * functions log and return false, and Limited takes the nearest allowed number and reports it.
 * That report goes to a shared log function, which a KeyFaults object replaces while it lives.
 * Split and SplitPair return views into the caller's text, which must outlive them.
 */
#include "base/text/convert.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <limits>
#include <type_traits>
#include <utility>

#include "base/log.h"
#include "base/math/vector.h"

namespace VoBase {

namespace {

constexpr std::string_view base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string_view WithoutBlanks(std::string_view text) {
    constexpr const char* blanks = " \t\n\v\f\r";
    size_t first = text.find_first_not_of(blanks);
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

bool IsWord(std::string_view text, std::string_view word) {
    // Setting bit 0x20 makes an ASCII capital small, 'T' (0x54) to 't' (0x74), so word must be
    // given in small letters.
    return std::ranges::equal(text, word, [](char a, char b) { return (a | 0x20) == b; });
}

// Removes the commas that follow a digit before the decimal point.
std::string WithoutThousands(std::string_view text) {
    // Commas behind the point or exponent stay and make the number invalid later. "1,234.5"
    // becomes "1234.5", while ",5" and "1.5,2" keep their comma and are refused.
    size_t end = std::min(text.find_first_of(".eE"), text.size());
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != ',' || i >= end || result.empty() || !IsDigit(result.back())) result += text[i];
    }
    return result;
}

template <class T>
std::optional<T> ToPlainNumber(std::string_view text) {
    const bool isNegative = text.starts_with('-');
    std::string_view digits = text.substr(isNegative || text.starts_with('+'));
    // from_chars would also take "inf" and "nan" for a float, and a second sign as in "+-5", so
    // the first character after the sign must be a digit, or a point for floats.
    if (digits.empty() || !(IsDigit(digits[0]) || (std::is_floating_point_v<T> && digits[0] == '.')))
        return std::nullopt;
    // Signed types are parsed with their minus, as the least value has no positive counterpart:
    // -128 fits int8_t but 128 doesn't.
    if (isNegative && std::is_signed_v<T>) digits = text;

    T value{};
    const char* end = digits.data() + digits.size();
    auto [next, error] = std::from_chars(digits.data(), end, value);
    // A number out of T's range sets error, such as 300 for uint8_t, and text left over, as in
    // "12a", leaves next before end.
    if (error != std::errc() || next != end) return std::nullopt;
    // The minus was cut off for unsigned types, so "-0" reads as 0 and "-5" is refused.
    if (isNegative && std::is_unsigned_v<T> && value != 0) return std::nullopt;
    return value;
}

// Stops at the first part that isn't a number; it and those behind it stay 0.
template <class T>
bool ReadNumbers(const std::string_view* parts, size_t count, T* values) {
    for (size_t i = 0; i < count; ++i) {
        auto value = ToNumber<T>(parts[i]);
        if (!value) return false;
        values[i] = *value;
    }
    return true;
}

bool Fail(std::string_view pattern, std::string_view str) {
    TRACE::LogError(pattern, str);
    return false;
}

template <class T>
bool ToArray(std::string_view str, std::vector<T>& array, char split) {
    array.clear();
    // Split would make one empty part of an empty text, and that is no number, so the empty list
    // is answered here.
    if (str.empty()) return true;
    auto parts = Split(str, split);
    // The new elements are 0, so "3;x;7" leaves 3, 0, 0 and answers false.
    array.resize(parts.size());
    return ReadNumbers(parts.data(), parts.size(), array.data()) ||
           Fail("ConvertUtil::StrConvert ToIntArray 字符串格式不正确，格式必须为 1;2;3 str = {0}", str);
}

KeyFaults::Log& LogOfKeyFaults() {
    static KeyFaults::Log log;
    return log;
}

[[noreturn]] void RefuseNumber(std::string_view expected, std::string_view found, std::string_view key) {
    throw CellError(key.empty() ? std::string(expected) : Format("{0} for \"{1}\"", expected, key), found);
}

}  // namespace

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    while (true) {
        // A text with n separators gives n + 1 parts: "3;5;" gives "3", "5" and an empty one.
        const size_t end = text.find(separator);
        parts.push_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::optional<std::pair<std::string_view, std::string_view>> SplitPair(std::string_view text, char separator) {
    const size_t middle = text.find(separator);
    if (middle == text.npos || text.find(separator, middle + 1) != text.npos) return std::nullopt;
    return std::pair(text.substr(0, middle), text.substr(middle + 1));
}

CellError::CellError(std::string_view expected, std::string_view found, std::string_view column)
    : mExpected(expected), m_found(found), m_column(column) {
    Describe();
}

// The first caller to name a part wins, so an inner handler's place survives when outer ones add
// theirs. A change to mExpected shows in what() only after Place has rebuilt the text.
void CellError::Place(std::string_view table, std::string_view row, std::string_view column) {
    if (m_table.empty()) m_table = table;
    if (m_row.empty()) m_row = row;
    if (m_column.empty()) m_column = column;
    Describe();
}

std::string CellError::Where() const {
    std::string where;
    for (const std::string& place : {m_table, m_row, m_column}) {
        if (!place.empty()) where += (where.empty() ? "" : ", ") + place;
    }
    return where;
}

void CellError::Describe() {
    m_text = Where();
    if (!m_text.empty()) m_text += ", ";
    m_text += Format("expected {0}, found \"{1}\"", mExpected, m_found);
}

template <class T>
std::optional<T> ToNumber(std::string_view text) {
    text = WithoutBlanks(text);
    if constexpr (std::is_same_v<T, bool>) {
        if (IsWord(text, "true")) return true;
        if (IsWord(text, "false")) return false;
        return std::nullopt;
    } else if (std::is_floating_point_v<T> && text.find(',') != text.npos) {
        return ToPlainNumber<T>(WithoutThousands(text));
    } else {
        // Whole numbers keep their commas, so "1,000" is refused for int32_t.
        return ToPlainNumber<T>(text);
    }
}

template <class T>
T ExpectNumber(std::string_view text, std::string_view key) {
    if (auto value = ToNumber<T>(text)) return *value;
    if constexpr (std::is_same_v<T, bool>)
        RefuseNumber("True or False", text, key);
    else if constexpr (std::is_floating_point_v<T>)
        RefuseNumber("a number", text, key);
    else
        RefuseNumber(
            Format("a whole number from {0} to {1}", std::numeric_limits<T>::min(), std::numeric_limits<T>::max()),
            text, key);
}

void ExpectWithin(int64_t number, Bounds bounds, std::string_view key) {
    if (number < bounds.least || number > bounds.most)
        RefuseNumber(Format("a number from {0} to {1}", bounds.least, bounds.most), std::to_string(number), key);
}

// Takes the log function's place and keeps the former one for the destructor to put back, so
// nested objects must end in the reverse order of their creation.
KeyFaults::KeyFaults(Log log) : m_outer(std::exchange(LogOfKeyFaults(), std::move(log))) {}

KeyFaults::~KeyFaults() {
    LogOfKeyFaults() = std::move(m_outer);
}

void ReportLimited(std::string_view key, int64_t number, int64_t counted) {
    const std::string fault = Format("{0}:{1} is beyond the limit, so it counts as {2}", key, number, counted);
    if (const KeyFaults::Log& log = LogOfKeyFaults())
        log(fault);
    else
        TRACE::LogError("{0}", fault);
}

int64_t Limited(std::string_view key, int64_t number, Bounds bounds) {
    // std::clamp needs least to be no greater than most. With bounds 0 to 100, 120 is logged and
    // counts as 100.
    const int64_t nearest = std::clamp(number, bounds.least, bounds.most);
    if (nearest != number) ReportLimited(key, number, nearest);
    return nearest;
}

// The bodies of these templates are in this file alone, so each type that other files use needs a
// line here, or the program doesn't link.
#define CLIENT_NUMBER(T)                                  \
    template std::optional<T> ToNumber(std::string_view); \
    template T ExpectNumber(std::string_view, std::string_view);
CLIENT_NUMBER(bool)
CLIENT_NUMBER(int8_t)
CLIENT_NUMBER(uint8_t)
CLIENT_NUMBER(int16_t)
CLIENT_NUMBER(uint16_t)
CLIENT_NUMBER(int32_t)
CLIENT_NUMBER(uint32_t)
CLIENT_NUMBER(int64_t)
CLIENT_NUMBER(uint64_t)
CLIENT_NUMBER(float)
CLIENT_NUMBER(double)
#undef CLIENT_NUMBER

bool DicConvert::ToString(const Dictionary& dic, std::string_view key, std::string& value) {
    return ReadKey(dic, key, value);
}

bool DicConvert::ToInt32(const Dictionary& dic, std::string_view key, int32_t& value) {
    return ReadKey(dic, key, value);
}

bool DicConvert::ToUInt32(const Dictionary& dic, std::string_view key, uint32_t& value) {
    return ReadKey(dic, key, value);
}

bool DicConvert::ToByte(const Dictionary& dic, std::string_view key, uint8_t& value) {
    return ReadKey(dic, key, value);
}

bool DicConvert::ToBool(const Dictionary& dic, std::string_view key, bool& value) {
    return ReadKey(dic, key, value);
}

bool DicConvert::ToFloat(const Dictionary& dic, std::string_view key, float& value) {
    return ReadKey(dic, key, value);
}

bool StrConvert::ToIntArray(std::string_view str, std::vector<int32_t>& array, char split) {
    return ToArray(str, array, split);
}

bool StrConvert::ToUIntArray(std::string_view str, std::vector<uint32_t>& array, char split) {
    return ToArray(str, array, split);
}

bool StrConvert::ToVector3List(std::string_view str, std::vector<Vector3>& list, char split) {
    list.clear();
    if (str.empty()) return true;
    auto parts = Split(str, split);
    if (parts.size() % 3 != 0)
        return Fail("ConvertUtil::StrConvert ToVector3List 字符串格式不正确，格式必须为 x1;y1;z1;x2;y2;z2  str = {0}",
                    str);
    for (size_t i = 0; i < parts.size(); i += 3) {
        std::array<float, 3> v{};
        if (!ReadNumbers(&parts[i], v.size(), v.data()))
            return Fail("ConvertUtil::StrConvert ToVector3List 字符串格式不正确，必须为数组  str = {0}", str);
        // A vector is added only when its three parts are read, so "1;2;3;4;x;6" fails with the
        // first one in the list.
        list.push_back({v[0], v[1], v[2]});
    }
    return true;
}

bool StrConvert::ToKyVectorList(std::string_view str, std::vector<KyVector2>& list, char split) {
    list.clear();
    if (str.empty()) return true;
    auto parts = Split(str, split);
    if (parts.size() % 2 != 0)
        return Fail("ConvertUtil::StrConvert ToKyVectorList 字符串格式不正确，格式必须为 x1;y1;x2;y2  str = {0}", str);
    for (size_t i = 0; i < parts.size(); i += 2) {
        std::array<int32_t, 2> v{};
        if (!ReadNumbers(&parts[i], v.size(), v.data()))
            return Fail("ConvertUtil::StrConvert ToVector3List 字符串格式不正确，必须为数组  str = {0}", str);
        list.push_back({v[0], v[1]});
    }
    return true;
}

bool StrConvert::ToVector3(std::string_view str, Vector3& v) {
    v = {0, 0, 0};
    if (str.empty()) return true;
    auto parts = Split(str, ';');
    if (parts.size() % 3 != 0)
        return Fail("ConvertUtil::StrConvert ToVector3 字符串格式不正确，格式必须为 x1;y1;z1  str= {0}", str);
    std::array<float, 3> values{};
    // Split returns at least one part, so a multiple of three means three or more, and these reads
    // stay within parts.
    const bool isRead = ReadNumbers(parts.data(), values.size(), values.data());
    v = {values[0], values[1], values[2]};
    return isRead || Fail("ConvertUtil::StrConvert ToVector3 字符串格式不正确，必须为数组  str = {0}", str);
}

bool StrConvert::ToColor(std::string_view str, Color& color) {
    color = {1, 1, 1, 1};
    if (str.empty()) return true;
    auto parts = Split(str, ';');
    std::array<float, 4> values{};
    if (parts.size() != values.size()) TRACE::LogError("ConvertUtil::ToColor 节点个数不够!! str =" + std::string(str));
    // More than four parts are logged, but the first four are still used; with fewer the color
    // stays at its default.
    if (parts.size() < values.size()) return false;
    if (!ReadNumbers(parts.data(), values.size(), values.data()))
        return Fail("ConvertUtil::StrConvert ToColor 字符串格式不正确，必须为数组  str = {0}", str);
    // Scales 0 to 255 down to 0 to 1, so 51 becomes 0.2. This comes after the check, so a wrong
    // part leaves the default color.
    color = {values[0] / 255, values[1] / 255, values[2] / 255, values[3] / 255};
    return true;
}

bool StrConvert::ToKyVector2(std::string_view str, KyVector2& v, char split) {
    v = {0, 0};
    if (str.empty()) return true;
    auto parts = Split(str, split);
    std::array<int32_t, 2> values{};
    if (parts.size() != values.size())
        return Fail("ConvertUtil::StrConvert ToKyVector2 字符串格式不正确，格式必须为 x;z  str= {0}", str);
    if (!ReadNumbers(parts.data(), values.size(), values.data()))
        return Fail("ConvertUtil::StrConvert ToKyVector2 字符串格式不正确，必须为数字  str = {0}", str);
    v = {values[0], values[1]};
    return true;
}

bool StrConvert::ToDictionary(std::string_view str, Dictionary& dic) {
    dic.clear();
    for (const std::string_view entry : Split(str, ';')) {
        const auto pair = SplitPair(entry, ':');
        // An empty text or a ';' at the end gives an entry without ':', which fails here. So does
        // a repeated key, and its first value stays.
        if (!pair || !dic.emplace(*pair).second) return Fail("ConvertUtil::ToDic Config Error, str=[{0}]", entry);
    }
    return true;
}

std::string StringUtil::ToBase64String(std::string_view str) {
    std::string out;
    out.reserve((str.size() + 2) / 3 * 4);
    for (size_t i = 0; i < str.size(); i += 3) {
        // Three bytes make a group of 24 bits, which is cut into four digits of 6 bits; bytes
        // beyond the end count as 0. One byte fills two digits and two bytes fill three, and '='
        // takes the rest: "M" (77) gives 19 and 16, so "TQ==".
        uint32_t group = 0;
        for (size_t k = 0; k < 3; ++k)
            group = group << 8 | (i + k < str.size() ? static_cast<uint8_t>(str[i + k]) : 0);
        for (size_t k = 0; k < 4; ++k)
            out += i + k <= str.size() ? base64Digits[group >> (18 - 6 * k) & 63] : '=';
    }
    return out;
}

std::string StringUtil::Base64ToCommonString(std::string_view str) {
    std::string text(str);
    std::erase_if(text, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    size_t padding = text.ends_with("==") ? 2 : text.ends_with('=');
    std::string out;
    uint32_t bits = 0;
    bool isValid = text.size() % 4 == 0;
    for (size_t i = 0; isValid && i < text.size() - padding; ++i) {
        size_t digit = base64Digits.find(text[i]);
        isValid = digit != base64Digits.npos;
        // Bits shifted out at the top belong to finished bytes. For "TQ==", 19 and 16 give 1232,
        // and with i at 1 the shift is 4, so 1232 >> 4 = 77, which is "M".
        bits = bits << 6 | static_cast<uint32_t>(digit & 63);
        // Each digit behind the first of its group completes a byte.
        if (i % 4 != 0) out += static_cast<char>(bits >> (6 - 2 * (i % 4)));
    }
    // A wrong text also answers with an empty string, so the log alone tells it from an empty
    // text, which is valid.
    if (isValid) return out;
    TRACE::LogError("StringUtil::Base64ToCommonString: not a Base64 text");
    return {};
}

}  // namespace VoBase
