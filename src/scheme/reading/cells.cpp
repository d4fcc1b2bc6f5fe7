/*
 * Turns the text of a cell into the type of its field, and says where a bad value stands. Fault
 * builds the error with its place; Refuse throws it, while Report and the two log methods only
 * write it. The readers of lists, vectors and colours report a fault and let the load go on, but a
 * bad optional bool throws.
 */
#include "scheme/reading/cells.h"

#include <algorithm>
#include <chrono>
#include <ctime>

#include "base/log.h"

namespace VoScheme {
namespace {

CellError Fault(const Cell& cell, std::string_view expected) {
    CellError error(expected, cell.text);
    // A cell without a place still gives an error, with just the expectation and the text.
    if (cell.place) cell.place->Name(error, cell.column);
    return error;
}

}  // namespace

void Cell::Refuse(std::string_view expected) const {
    throw Fault(*this, expected);
}

void Cell::Report(std::string_view expected) const {
    TRACE::LogError("{0}", Fault(*this, expected).what());
}

void Cell::LogError(std::string_view complaint) const {
    // Only the place is taken from this error, so its expectation stays empty.
    TRACE::LogError("{0}: {1}", Fault(*this, "").Where(), complaint);
}

void Cell::LogInfo(std::string_view remark) const {
    TRACE::LogInfo("{0}: {1}", Fault(*this, "").Where(), remark);
}

void ReadCell(const Cell& cell, std::string& field) {
    field = cell.text;
}

void ReadCell(const Cell& cell, std::optional<bool>& field) {
    // Cleared first, so that no old value is left if ExpectNumber throws.
    field.reset();
    if (cell.text != "NULL") field = ExpectNumber<bool>(cell.text);
}

void ReadCell(const Cell& cell, std::vector<std::string>& field) {
    const std::vector<std::string_view> parts = Split(cell.text, ';');
    field.assign(parts.begin(), parts.end());
}

void ReadCell(const Cell& cell, std::vector<uint32_t>& field) {
    if (!StrConvert::ToUIntArray(cell.text, field, ';')) cell.Report("whole numbers from 0, with ';' between them");
}

void ReadCell(const Cell& cell, std::vector<int32_t>& field) {
    if (!StrConvert::ToIntArray(cell.text, field, ';')) cell.Report("whole numbers with ';' between them");
}

void ReadCell(const Cell& cell, Vector3& field) {
    if (!StrConvert::ToVector3(cell.text, field)) cell.Report("three numbers x;y;z");
}

void ReadCell(const Cell& cell, std::vector<Vector3>& field) {
    if (!StrConvert::ToVector3List(cell.text, field, ';')) cell.Report("numbers x;y;z, three for each place");
}

void ReadCell(const Cell& cell, Color& field) {
    if (!StrConvert::ToColor(cell.text, field)) cell.Report("four numbers r;g;b;a");
}

void ReadCell(const Cell& cell, KyVector2& field) {
    if (!StrConvert::ToKyVector2(cell.text, field, ';')) cell.Report("two whole numbers x;z");
}

// Both bounds count as allowed. With AtLeast(1), a 0 is logged and becomes 1, while 1 passes
// silently.
int64_t Limited(const Cell& cell, int64_t number, Bounds bounds) {
    const int64_t nearest = std::clamp(number, bounds.least, bounds.most);
    if (nearest != number) cell.LogError(Format("{0} is beyond the limit, so it counts as {1}", number, nearest));
    return nearest;
}

// If it returns false, `seconds` is left as it was.
bool ToLocalSeconds(std::span<const int32_t> date, uint32_t& seconds) {
    constexpr int32_t least[] = {1970, 1, 1, 0, 0, 0};
    constexpr int32_t most[] = {2106, 12, 31, 23, 59, 59};
    if (date.size() != std::size(least)) return false;
    // Checked before the casts below, which would turn a negative month or day into a huge one.
    // February 31 still passes here and is caught by day.ok().
    for (size_t i = 0; i < date.size(); ++i)
        if (date[i] < least[i] || date[i] > most[i]) return false;

    namespace chrono = std::chrono;
    const chrono::year_month_day day{chrono::year(date[0]), chrono::month(static_cast<uint32_t>(date[1])),
                                     chrono::day(static_cast<uint32_t>(date[2]))};
    // The zone's offset is read at second 0 and used for all dates, which relies on a clock
    // without summer time.
    const std::time_t start = 0;
    std::tm zone{};
    if (!day.ok() || !localtime_r(&start, &zone)) return false;
    const int64_t days = chrono::sys_days(day).time_since_epoch().count();
    // `days` is 64 bits wide, so the sum can't overflow. At 8 hours east of UTC, 1970-01-02
    // 09:00:00 gives 33 hours or 118800 seconds, less 28800, so 90000.
    const int64_t sinceStart = ((days * 24 + date[3]) * 60 + date[4]) * 60 + date[5] - zone.tm_gmtoff;
    // East of UTC, the first hours of 1970 come out negative. The upper check is needed because 32
    // bits run out in February 2106, before the last year allowed above ends.
    if (sinceStart < 0 || sinceStart > UINT32_MAX) return false;
    seconds = static_cast<uint32_t>(sinceStart);
    return true;
}

}  // namespace VoScheme
