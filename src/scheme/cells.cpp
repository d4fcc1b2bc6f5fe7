/*
 * Turns the text of one table cell into a field, with a ReadCell overload for each field type. The
 * overloads for number lists, vectors and colors hand the text to StrConvert and, if it can't be
 * converted, log the expected form through Cell::Report and return, so the caller isn't told of
 * the failure.
 */
#include "scheme/cells.h"

#include "base/log.h"

namespace VoScheme {

void Cell::Report(std::string_view expected) const {
    // The CellError serves for its message here: it is logged, not thrown. Without a place, the
    // message lacks the position of the cell.
    CellError error(expected, text);
    if (place) place->Name(error, column);
    TRACE::LogError("{0}", error.what());
}

void ReadCell(const Cell& cell, std::string& field) {
    field = cell.text;
}

void ReadCell(const Cell& cell, std::optional<bool>& field) {
    field.reset();
    // NULL leaves the field without a value, which is not the same as false.
    if (cell.text != "NULL") field = ExpectNumber<bool>(cell.text);
}

void ReadCell(const Cell& cell, std::vector<std::string>& field) {
    field.clear();
    ForEachPart(cell.text, ';', [&field](std::string_view part) {
        field.emplace_back(part);
        return true;
    });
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

}  // namespace VoScheme
