#pragma once

#include <concepts>
#include <cstdint>
#include <exception>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace VoBase {

struct Color;
struct KyVector2;
struct Vector3;

// The error for a cell or attribute that doesn't hold what its table needs. Callers that know the table, line or column
// catch it, add them with Place and throw it again.
class CellError : public std::exception {
public:
    CellError(std::string_view expected, std::string_view found, std::string_view column = {});

    // Sets those parts of the place that are not set yet.
    void Place(std::string_view table, std::string_view row, std::string_view column);
    // The table, line and column, as far as they are known, with commas between them.
    std::string Where() const;
    const char* what() const noexcept override { return m_text.c_str(); }

    std::string mExpected;

private:
    void Describe();

    std::string m_found;
    std::string m_table;
    std::string m_row;
    std::string m_column;
    std::string m_text;
};

// Reads a decimal number, or the word True or False for bool. Returns nothing for any other text, and for a number that
// T can't hold. Surrounding blanks are ignored, and floats may group their thousands with commas. The result does not
// depend on the locale.
template <class T>
std::optional<T> ToNumber(std::string_view text);

// Like ToNumber, but throws a CellError for a wrong text. The error names `key`, if there is one.
template <class T>
T ExpectNumber(std::string_view text, std::string_view key = {});

// The least and the most that a whole number may be. Both ends are allowed.
struct Bounds {
    int64_t least;
    int64_t most;
};

// Throws a CellError for a number outside its bounds. The error names `key`, if there is one.
void ExpectWithin(int64_t number, Bounds bounds, std::string_view key = {});

// The parts between two separators. An empty text is one empty part.
std::vector<std::string_view> Split(std::string_view text, char separator);

// Both sides of a text like "key:value"; nothing if it has no separator, or several.
std::optional<std::pair<std::string_view, std::string_view>> SplitPair(std::string_view text, char separator);

using Dictionary = std::map<std::string, std::string, std::less<>>;

// The compact lists inside table cells: "3;5;7", "x;y;z", "r;g;b;a", "key:value;key:value". A wrong text is logged and
// answers false; what was read before the fault stays in the result.
namespace StrConvert {

bool ToIntArray(std::string_view str, std::vector<int32_t>& array, char split);
bool ToUIntArray(std::string_view str, std::vector<uint32_t>& array, char split);
bool ToVector3List(std::string_view str, std::vector<Vector3>& list, char split);
bool ToKyVectorList(std::string_view str, std::vector<KyVector2>& list, char split);
bool ToVector3(std::string_view str, Vector3& v);
bool ToColor(std::string_view str, Color& color);
bool ToKyVector2(std::string_view str, KyVector2& v, char split);
bool ToDictionary(std::string_view str, Dictionary& dic);

}  // namespace StrConvert

// Reads a key by the type of the field, and answers whether it is there. Without it the field is 0, false or empty. Ids
// of a list are joined by "-". A text that doesn't convert throws a CellError.
template <class T>
bool ReadKey(const Dictionary& values, std::string_view key, T& field) {
    field = T{};
    const auto found = values.find(key);
    if (found == values.end()) return false;
    if constexpr (std::is_same_v<T, std::string>)
        field = found->second;
    else if constexpr (std::is_same_v<T, std::vector<uint32_t>>)
        StrConvert::ToUIntArray(found->second, field, '-');
    else if constexpr (std::is_enum_v<T>)
        field = static_cast<T>(ExpectNumber<std::underlying_type_t<T>>(found->second, key));
    else
        field = ExpectNumber<T>(found->second, key);
    return true;
}

// Says how ReadKey logs a number beyond its limits, for as long as this object exists. The reader of a table's column
// makes one, so that the log names the table, line and column of the key.
class KeyFaults {
public:
    using Log = std::function<void(std::string_view fault)>;
    explicit KeyFaults(Log log);
    ~KeyFaults();
    KeyFaults(const KeyFaults&) = delete;
    KeyFaults& operator=(const KeyFaults&) = delete;

private:
    Log m_outer;
};

// Logs that the number of a key counts as another one.
void ReportLimited(std::string_view key, int64_t number, int64_t counted);
// Returns the number within the bounds that is nearest to `number`, and logs it if that is another one.
int64_t Limited(std::string_view key, int64_t number, Bounds bounds);

// Reads a whole number like ReadKey above, and takes the nearest one within the bounds. A missing key still reads as 0.
//
//     ReadKey(DicParam, "speed", nSpeed, Limits::speed);
template <std::integral T>
bool ReadKey(const Dictionary& values, std::string_view key, T& field, Bounds bounds) {
    if (!ReadKey(values, key, field)) return false;
    field = static_cast<T>(Limited(key, field, bounds));
    return true;
}

template <class T>
constexpr bool StandsForNothing(T kind) {
    if constexpr (requires { T::None; })
        return kind == T::None;
    else if constexpr (requires { T::Base; })
        return kind == T::Base;
    else
        return false;
}

// The last number of an enumeration: Before(SkillRangeType::Max).
template <class T>
constexpr T Before(T max) {
    return static_cast<T>(static_cast<int64_t>(max) - 1);
}

// Reads an enumerator by its number, which must be one from `first` to `last`. Any other counts as `first` if that is
// the None or Base of its kind, and otherwise throws a CellError.
//
//     ReadKey(Params, "type", nType, SkillType::Attack, SkillType::Passive);
template <class T>
    requires std::is_enum_v<T>
bool ReadKey(const Dictionary& values, std::string_view key, T& field, T first, T last) {
    if (!ReadKey(values, key, field)) return false;
    const auto number = static_cast<int64_t>(field);
    const Bounds bounds{static_cast<int64_t>(first), static_cast<int64_t>(last)};
    if (!StandsForNothing(first)) {
        ExpectWithin(number, bounds, key);
    } else if (number < bounds.least || number > bounds.most) {
        ReportLimited(key, number, bounds.least);
        field = first;
    }
    return true;
}

// These functions call ReadKey, one for each type.
namespace DicConvert {

bool ToString(const Dictionary& dic, std::string_view key, std::string& value);
bool ToInt32(const Dictionary& dic, std::string_view key, int32_t& value);
bool ToUInt32(const Dictionary& dic, std::string_view key, uint32_t& value);
bool ToByte(const Dictionary& dic, std::string_view key, uint8_t& value);
bool ToBool(const Dictionary& dic, std::string_view key, bool& value);
bool ToFloat(const Dictionary& dic, std::string_view key, float& value);

}  // namespace DicConvert

namespace StringUtil {

std::string ToBase64String(std::string_view str);
std::string Base64ToCommonString(std::string_view str);

}  // namespace StringUtil

}  // namespace VoBase
