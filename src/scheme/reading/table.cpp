/*
 * Loads the rows of any CSV table through untyped columns and row pointers, so that this code
 * exists once for all row types. OnCSVLoad makes room for the whole text, lets each column read
 * its cells into the next free row, and then enters that row into the look-ups. RowCells remembers
 * the row and column at work, which lets a CellError be given its place in the text.
 */
#include "scheme/reading/table.h"

#include <algorithm>

#include "base/log.h"

namespace VoScheme {

std::span<const Cell> RowCells::operator[](Cols cols) {
    mCells.clear();
    mColumn = cols.first;
    // From(3) ends at INT32_MAX; with 10 columns this makes it 9. If the first column is missing,
    // the span is empty.
    const int32_t last = std::min(cols.last, mReader.mColCount - 1);
    for (int32_t column = cols.first; column <= last; ++column)
        mCells.push_back({mReader.GetString(mRow, column), this, column});
    return mCells;
}

bool XMLTable::Load(const std::string& szName, const std::string& szContent, KySchemeType, int32_t) {
    return SchemeEngine::Instance().LoadXML(szName, szContent, *this, 0);
}

bool CSVTable::Load(const std::string& szName, const std::string& szContent, KySchemeType, int32_t) {
    return SchemeEngine::Instance().LoadCSV(szName, szContent, *this, 0);
}

bool CSVTable::OnCSVLoad(const CSVReader& reader, int32_t) {
    const std::vector<AnyColumn>& columns = RowColumns();
    // The fields of missing columns keep their defaults, so a text written before they were added still loads.
    for (const AnyColumn& column : columns)
        if (column.mCols.first >= reader.mColCount)
            TRACE::LogWarning("{0} has {1} columns: column {2} is missing", reader.m_szFilename, reader.mColCount,
                              column.mCols.first);

    size_t rowsRead = RowCount();
    // With 5 rows held and 10 lines of which 2 are skipped, the list grows to 15, rows 5 to 12 are
    // filled, and the end trims it to 13.
    SetRowCount(rowsRead + static_cast<size_t>(reader.mRowCount));
    RowCells cells(reader);
    try {
        for (; cells.mRow < reader.mRowCount; ++cells.mRow) {
            if (!IsWanted(reader, cells.mRow)) continue;
            for (const AnyColumn& column : columns)
                if (const auto found = cells[column.mCols]; !found.empty()) column.mRead(found, RowAt(rowsRead));
            cells.mColumn = columns.front().mCols.first;  // an error from AddRow names the first column, the id
            AddRowAt(rowsRead++);
        }
    } catch (CellError& error) {
        SetRowCount(rowsRead);
        cells.Name(error, cells.mColumn);
        throw;
    }
    SetRowCount(rowsRead);
    Finish();
    return true;
}

RowIndex::RowIndex() = default;
RowIndex::~RowIndex() = default;

size_t RowIndex::Add(uint64_t key, size_t position) {
    // Add(7, 0) returns 0, and a later Add(7, 3) returns 0 again. TableByKey recognises a repeated
    // key by that difference.
    return m_positions.emplace(key, position).first->second;
}

const size_t* RowIndex::Find(uint64_t key) const {
    const auto found = m_positions.find(key);
    return found == m_positions.end() ? nullptr : &found->second;
}

void RefuseIndex(SchemeID id, uint32_t nID, size_t index) {
    TRACE::LogError("Scheme{0}::OnCSVLoad, id Error, not equal i, nID={1}, i={2}", TableName(id), nID, index);
    throw CellError(Format("the id {0}: ids count from 0 without a gap", index), Format("{0}", nID));
}

}  // namespace VoScheme
