/*
 * Gives out the cells of a CSV row by column range and reports missing columns and ids out of
 * sequence.
 */
#include "scheme/table.h"

#include <algorithm>

#include "base/log.h"

namespace VoScheme {

// The span shows mCells, which the next call refills, so use it before asking again. cols.last is
// included but cut to the table's width: columns 2 to 5 of a four-column table give 2 and 3.
std::span<const Cell> RowCells::operator[](Cols cols) {
    mCells.clear();
    const int32_t last = std::min(cols.last, mReader.mColCount - 1);
    for (int32_t column = cols.first; column <= last; ++column)
        mCells.push_back({mReader.GetString(mRow, column), this, column});
    return mCells;
}

void WarnOfMissingColumn(const CSVReader& reader, int32_t column) {
    TRACE::LogWarning("{0} has {1} columns: column {2} is missing", reader.m_szFilename, reader.mColCount, column);
}

void RefuseIndex(SchemeID id, uint32_t nID, size_t index) {
    TRACE::LogError("Scheme{0}::OnCSVLoad, id Error, not equal i, nID={1}, i={2}", TableName(id), nID, index);
    throw CellError(Format("the id {0}: ids count from 0 without a gap", index), Format("{0}", nID));
}

}  // namespace VoScheme
