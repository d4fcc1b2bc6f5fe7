#pragma once

#include <concepts>
#include <functional>
#include <initializer_list>
#include <span>
#include <utility>
#include <vector>

#include "scheme/reading/cells.h"

namespace VoScheme {

// Which columns fill a field, counted from 0: one, or several from the first to the last.
struct Cols {
    Cols(int32_t column) : first(column), last(column) {}
    Cols(int32_t first, int32_t last) : first(first), last(last) {}

    int32_t first;
    int32_t last;
};

// Every column from this one to the end of the table.
inline Cols From(int32_t first) {
    return {first, INT32_MAX};
}

// A field inside a field: Inside(&Row::mPos, &KyVector2::x), Inside(&Row::nFXID, 2).
template <class First, class... More>
auto Inside(First first, More... more) {
    return [first, more...](auto& row) -> auto& {
        if constexpr (std::is_member_pointer_v<First>) {
            if constexpr (sizeof...(more) == 0)
                return row.*first;
            else
                return Inside(more...)(row.*first);
        } else {
            if constexpr (sizeof...(more) == 0)
                return row[static_cast<size_t>(first)];
            else
                return Inside(more...)(row[static_cast<size_t>(first)]);
        }
    };
}

template <class Parser, class Row>
concept RowParser = std::invocable<Parser, const Cell&, Row&>;
template <class Where, class Row>
concept FieldPath = !std::is_member_pointer_v<Where> && std::invocable<Where, Row&>;

// Reads a column or attribute that names no parser.
struct ReadDefault {
    template <class Field>
    auto operator()(const Cell& cell, Field& field) const -> decltype(ReadCell(cell, field)) {
        return ReadCell(cell, field);
    }
};

// A column of any table. The row is passed without its type, so that the loops over columns are compiled once and not
// once for each table.
struct AnyColumn {
    using Read = std::function<void(std::span<const Cell> cells, void* row)>;

    AnyColumn(Cols cols, Read read)
        : mCols(cols), mRead([read = std::move(read)](std::span<const Cell> cells, void* row) {
              const KeyFaults faults([&cells](std::string_view fault) { cells.front().LogError(fault); });
              read(cells, row);
          }) {}

    Cols mCols;
    Read mRead;
};

// One line of a table's description: column, field, kind of cell.
//
//     {0, &SScpAudio::nID}                          read by the type of the field
//     {4, &SScpDungeon::nDeathTime, AtLeast(1)}     read by a named parser: (const Cell&, Field&)
//     {{7, 15}, &SScpCptveSeason::szAwards}         one value per column, into an array or a vector
//     {{6, 7}, &SScpSceneObjects::mDir, Direction}  several columns, one value: (std::span<const Cell>, Field&)
//     {13, [](const Cell& cell, SScpAudio& row) {}} a cell that fills several fields
//
// A parser throws a CellError (Cell::Refuse) for what the table can't do without, and reports (Cell::Report) the rest.
template <class Row>
class Column : public AnyColumn {
public:
    template <class Field>
    Column(Cols cols, Field Row::* field) : Column(cols, field, ReadDefault{}) {}

    template <RowParser<Row> Parser>
    Column(Cols cols, Parser parser)
        : AnyColumn{cols, [parser](std::span<const Cell> cells, void* row) {
                        for (const Cell& cell : cells)
                            parser(cell, *static_cast<Row*>(row));
                    }} {}

    template <FieldPath<Row> Where>
    Column(Cols cols, Where where) : Column(cols, where, ReadDefault{}) {}

    template <class Where, class Parser>
    Column(Cols cols, Where where, Parser parser)
        : AnyColumn{cols, [=](std::span<const Cell> cells, void* row) {
                        auto& field = std::invoke(where, *static_cast<Row*>(row));
                        if constexpr (std::invocable<Parser, std::span<const Cell>, decltype(field)>) {
                            parser(cells, field);
                        } else {
                            if constexpr (std::invocable<Parser, const Cell&, decltype(field)>)
                                if (cols.first == cols.last) return parser(cells[0], field);
                            if constexpr (requires { parser(cells[0], field[0]); }) {
                                if constexpr (requires { field.resize(cells.size()); }) field.resize(cells.size());
                                for (size_t i = 0; i < cells.size() && i < field.size(); ++i)
                                    parser(cells[i], field[i]);
                            }
                        }
                    }} {}
};

// The description of a table. It accepts only columns that fill a Row.
template <class Row>
struct Columns : std::vector<AnyColumn> {
    Columns(std::initializer_list<Column<Row>> columns) {
        for (const AnyColumn& column : columns)
            push_back(column);
    }
};

}  // namespace VoScheme
