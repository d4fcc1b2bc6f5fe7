/*
 * Splits the text of a table into cells and converts them on request. Load keeps the text, takes
 * the columns from the title lines and lets AddRow append the cells of the lines below to one flat
 * list, row after row. The cells are views into m_szText, so they, and the views that GetString
 * returns, hold only until the next Load. Get finds a cell by row and column, and throws a
 * CellError that names the place when the text doesn't convert.
 */
#include "base/text/csv.h"

#include <algorithm>

#include "base/log.h"
#include "base/text/convert.h"
#include "base/text/format.h"
#include "platform/files.h"

namespace VoBase {

namespace {

constexpr auto titleLines = static_cast<size_t>(CSVTitleType::Max);

bool IsLanguageTable(std::string_view name) {
    constexpr std::string_view language = "language";
    return std::ranges::equal(name, language,
                              [](char a, char b) { return (a >= 'A' && a <= 'Z' ? a + ('a' - 'A') : a) == b; });
}

}  // namespace

bool CSVReader::Load(std::string szFilename, std::string text, int32_t tag) {
    m_szFilename = std::move(szFilename);
    m_szText = std::move(text);
    m_nTag = tag;
    m_DataList.clear();
    m_lineNumbers.clear();
    mRowCount = 0;
    mColCount = 0;

    // The text is in m_szText before it is split, as the views must point to the copy that stays.
    const std::vector<std::string_view> lines = Split(m_szText, FILE_SPLIT);
    if (lines.size() < titleLines) {
        TRACE::LogError("CSVReader::Load [{0}] has {1} lines, expected at least {2}", m_szFilename, lines.size(),
                        titleLines);
        return false;
    }
    mColCount = static_cast<int32_t>(Split(lines[static_cast<size_t>(CSVTitleType::DataType)], LINE_SPLIT).size());
    m_columnNames = Split(lines[static_cast<size_t>(CSVTitleType::CodeName)], LINE_SPLIT);
    m_columnNames.resize(static_cast<size_t>(mColCount));  // the line may be shorter than the rows
    const bool isQuoted = IsLanguageTable(m_szFilename);
    // Empty lines are skipped, but i counts them, so the line number of a later row still matches
    // the text. A bad line ends the load, with the rows before it still readable.
    for (size_t i = titleLines; i < lines.size(); ++i)
        if (!lines[i].empty() && !AddRow(lines[i], i, isQuoted)) return false;
    return true;
}

bool CSVReader::LoadFromFile(const std::string& filename, int32_t tag) {
    auto text = ReadWholeFile(filename);
    if (!text) {
        TRACE::LogError("CSVReader::Load File={0} not exist", filename);
        return false;
    }
    return Load(filename, std::move(*text), tag);
}

bool CSVReader::AddRow(std::string_view line, size_t lineIndex, bool isQuoted) {
    if (line.find('\r') != line.npos) {
        // Moves the remaining characters together inside m_szText. The change stays within this
        // line, so views of other lines stay valid.
        char* begin = m_szText.data() + (line.data() - m_szText.data());
        line = {begin, static_cast<size_t>(std::remove(begin, begin + line.size(), '\r') - begin)};
    }

    // With isQuoted, a comma separates cells only if an even number of quotes follows it on the line.
    const size_t first = m_DataList.size();
    // isInside means that an odd number of quotes follows. In 1,"a,b" the first comma has two
    // behind it and separates, the second has one and doesn't; the cell keeps its quotes.
    bool isInside = isQuoted && std::ranges::count(line, '"') % 2 != 0;
    const char* cell = line.data();
    const char* end = cell + line.size();
    for (const char* c = cell; c != end; ++c) {
        if (*c == LINE_SPLIT && !isInside) {
            m_DataList.emplace_back(cell, c - cell);
            cell = c + 1;
        } else if (*c == '"' && isQuoted) {
            isInside = !isInside;
        }
    }
    // The last cell has no separator behind it. It counts even when empty: "1,2," has three cells.
    m_DataList.emplace_back(cell, end - cell);

    const int32_t cellCount = static_cast<int32_t>(m_DataList.size() - first);
    if (cellCount == mColCount) {
        ++mRowCount;
        m_lineNumbers.push_back(lineIndex + 1);
        return true;
    }
    TRACE::LogError("CSVReader::Load [{0}] Column Count Error on line:{1}, Type Column Count:{2}, Cur Count:{3}",
                    m_szFilename, lineIndex + 1, mColCount, cellCount);
    for (size_t i = first; i < m_DataList.size(); ++i) {
        TRACE::LogError("以下是分割出来的字符串=================================================================");
        TRACE::LogError(m_DataList[i]);
    }
    // Cell computes positions from the column count, so the list must hold whole rows only.
    m_DataList.resize(first);
    return false;
}

const std::string_view* CSVReader::Cell(int32_t nRow, int32_t nCol, const char* getter) const {
    // With 4 columns, the cell at row 2 and column 1 is number 2 * 4 + 1 = 9.
    if (nRow >= 0 && nRow < mRowCount && nCol >= 0 && nCol < mColCount)
        return &m_DataList[static_cast<size_t>(nRow) * mColCount + nCol];
    TRACE::LogWarning("CSVReader::{5} [{0}] Out of Range, nRow={1}[{2}], nCol={3}[{4}]", m_szFilename, nRow, mRowCount,
                      nCol, mColCount, getter);
    return nullptr;
}

template <class T>
T CSVReader::Get(int32_t nRow, int32_t nCol, const char* getter) const {
    const std::string_view* cell = Cell(nRow, nCol, getter);
    // A cell outside the table reads as 0 or false, with a warning; a text that doesn't convert
    // throws.
    if (!cell) return T{};
    try {
        return ExpectNumber<T>(*cell);
    } catch (CellError& error) {
        Place(error, nRow, nCol);
        throw;
    }
}

template int32_t CSVReader::Get(int32_t, int32_t, const char*) const;
template uint32_t CSVReader::Get(int32_t, int32_t, const char*) const;
template uint8_t CSVReader::Get(int32_t, int32_t, const char*) const;
template int8_t CSVReader::Get(int32_t, int32_t, const char*) const;
template int16_t CSVReader::Get(int32_t, int32_t, const char*) const;
template uint16_t CSVReader::Get(int32_t, int32_t, const char*) const;
template int64_t CSVReader::Get(int32_t, int32_t, const char*) const;
template uint64_t CSVReader::Get(int32_t, int32_t, const char*) const;
template float CSVReader::Get(int32_t, int32_t, const char*) const;
template bool CSVReader::Get(int32_t, int32_t, const char*) const;

std::string_view CSVReader::GetString(int32_t nRow, int32_t nCol) const {
    const std::string_view* cell = Cell(nRow, nCol, "GetString");
    return cell ? *cell : std::string_view();
}

void CSVReader::Place(CellError& error, int32_t nRow, int32_t nCol) const {
    if (nRow < 0 || nRow >= mRowCount || nCol < 0 || nCol >= mColCount) return;
    std::string name(m_columnNames[nCol]);
    // The title lines don't pass through AddRow, so the last name may still end in '\r'.
    std::erase(name, '\r');
    error.Place(m_szFilename, Format("line {0}", m_lineNumbers[nRow]), Format("column {0} \"{1}\"", nCol + 1, name));
}

}  // namespace VoBase
