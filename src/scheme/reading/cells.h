#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/math/vector.h"
#include "base/text/convert.h"
#include "base/text/format.h"
#include "scheme/ids.h"

namespace VoScheme {

// Names the table, row and column of a value.
class ICellPlace {
public:
    virtual void Name(CellError& error, int32_t column) const = 0;

protected:
    ~ICellPlace() = default;
};

// The text of one cell or attribute, and where it came from.
struct Cell {
    std::string_view text;
    const ICellPlace* place = nullptr;
    int32_t column = 0;
    bool isAttribute = false;

    // Throws a CellError that names the cell, which ends the load.
    [[noreturn]] void Refuse(std::string_view expected) const;
    // Logs the fault with its place, and the load goes on.
    void Report(std::string_view expected) const;
    // Logs an error in the caller's own words, after the cell's table, line and column. The load goes on.
    void LogError(std::string_view complaint) const;
    // Writes a remark after the cell's table, line and column, without counting as an error.
    void LogInfo(std::string_view remark) const;
};

// How a cell is read if its column names no parser: by the type of the field.
void ReadCell(const Cell& cell, std::string& field);
void ReadCell(const Cell& cell, std::optional<bool>& field);       // "NULL" for no value
void ReadCell(const Cell& cell, std::vector<std::string>& field);  // "a;b"; an empty cell is one empty text
void ReadCell(const Cell& cell, std::vector<uint32_t>& field);     // "1;2;3"; a bad part is logged, the rest is 0
void ReadCell(const Cell& cell, std::vector<int32_t>& field);      // the same
void ReadCell(const Cell& cell, Vector3& field);                   // "x;y;z"
void ReadCell(const Cell& cell, std::vector<Vector3>& field);      // "x;y;z;x;y;z"
void ReadCell(const Cell& cell, Color& field);                     // "r;g;b;a", each 0 to 255
void ReadCell(const Cell& cell, KyVector2& field);                 // "x;z"

template <class T>
concept Number = (std::is_arithmetic_v<T> && !std::is_same_v<T, char>) || std::is_enum_v<T>;

// An attribute that is missing or empty reads as 0 or false, except for floats and 16-bit numbers, where it is an
// error.
template <Number T>
void ReadCell(const Cell& cell, T& field) {
    constexpr bool isOptional = std::is_same_v<T, int32_t> || std::is_same_v<T, uint32_t> ||
                                std::is_same_v<T, uint8_t> || std::is_same_v<T, bool>;
    if (isOptional && cell.isAttribute && cell.text.empty()) {
        field = {};
        return;
    }
    try {
        if constexpr (std::is_enum_v<T>)
            field = static_cast<T>(ExpectNumber<std::underlying_type_t<T>>(cell.text));
        else
            field = ExpectNumber<T>(cell.text);
    } catch (const CellError& error) {
        cell.Refuse(error.mExpected);
    }
}

// Returns the number within the bounds that is nearest to `number`, and logs it if that is another one.
int64_t Limited(const Cell& cell, int64_t number, Bounds bounds);

// Takes the nearest number within the bounds. Use it for numbers that later serve as a divisor, an index or a loop's
// length.
inline auto Bounded(Bounds bounds) {
    return [bounds]<Number T>(const Cell& cell, T& field) {
        ReadCell(cell, field);
        field = static_cast<T>(Limited(cell, field, bounds));
    };
}

inline auto Between(int64_t least, int64_t most) {
    return Bounded({least, most});
}

inline auto AtLeast(int64_t least) {
    return Bounded({least, INT64_MAX});
}

// Refuses a number that is none of the enumerators from `first` to the one before `end`: the nearest one would be
// something else altogether.
template <class Kind>
auto Among(Kind first, Kind end) {
    const Bounds bounds{static_cast<int64_t>(first), static_cast<int64_t>(end) - 1};
    return [bounds](const Cell& cell, Kind& field) {
        ReadCell(cell, field);
        ExpectWithin(static_cast<int64_t>(field), bounds);
    };
}

// A list in which every part must be a number; an empty cell is an empty list.
template <char separator>
struct Numbers {
    template <class T>
    void operator()(const Cell& cell, std::vector<T>& field) const {
        field.clear();
        if (cell.text.empty()) return;
        for (const std::string_view part : Split(cell.text, separator))
            field.push_back(ExpectNumber<T>(part));
    }
};

// Year, month, day, hour, minute and second, as the device's clock shows them, in seconds since 1970. The clock is
// never put forward for the summer. False for a date that doesn't exist.
bool ToLocalSeconds(std::span<const int32_t> date, uint32_t& seconds);

}  // namespace VoScheme
