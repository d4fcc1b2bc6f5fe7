#include "scheme/reading/table.h"

#include <algorithm>

#include "base/log.h"

namespace VoScheme {

std::span<const Cell> RowCells::operator[](Cols cols) {
    mCells.clear();
    mColumn = cols.first;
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
    Begin(reader);
    RowCells cells(reader);
    try {
        for (; cells.mRow < reader.mRowCount; ++cells.mRow)
            if (IsWanted(reader, cells.mRow)) ReadRow(cells);
    } catch (CellError& error) {
        cells.Name(error, cells.mColumn);
        throw;
    }
    Finish();
    return true;
}

void CSVTable::CheckColumn(const CSVReader& reader, int32_t column) {
    if (column >= reader.mColCount)
        TRACE::LogWarning("{0} has {1} columns: column {2} is missing", reader.m_szFilename, reader.mColCount, column);
}

void RefuseIndex(SchemeID id, uint32_t nID, size_t index) {
    TRACE::LogError("Scheme{0}::OnCSVLoad, id Error, not equal i, nID={1}, i={2}", TableName(id), nID, index);
    throw CellError(Format("the id {0}: ids count from 0 without a gap", index), Format("{0}", nID));
}

}  // namespace VoScheme
