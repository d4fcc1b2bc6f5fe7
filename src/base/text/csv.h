#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace VoBase {

class CellError;

// What the first lines of a table text hold; the rows follow.
enum class CSVTitleType : int { CNName = 0, CodeName = 1, ColInfo = 2, DataType = 3, Max };

// A table text, split once; a cell is converted when it is asked for. A cell that doesn't convert throws a CellError
// that names its place. A cell outside the table logs a warning and reads 0, false or the empty text.
class CSVReader {
public:
    static constexpr char FILE_SPLIT = '\n';
    static constexpr char LINE_SPLIT = ',';

    CSVReader() = default;
    CSVReader(const CSVReader&) = delete;
    CSVReader& operator=(const CSVReader&) = delete;

    bool Load(std::string szFilename, std::string text, int32_t tag);
    bool LoadFromFile(const std::string& filename, int32_t tag);

    int32_t GetInt(int32_t nRow, int32_t nCol) const { return Get<int32_t>(nRow, nCol, "GetInt"); }
    uint32_t GetUInt(int32_t nRow, int32_t nCol) const { return Get<uint32_t>(nRow, nCol, "GetUint"); }
    uint8_t GetByte(int32_t nRow, int32_t nCol) const { return Get<uint8_t>(nRow, nCol, "GetByte"); }
    int8_t GetSByte(int32_t nRow, int32_t nCol) const { return Get<int8_t>(nRow, nCol, "GetSByte"); }
    int16_t GetShort(int32_t nRow, int32_t nCol) const { return Get<int16_t>(nRow, nCol, "GetShort"); }
    uint16_t GetUShort(int32_t nRow, int32_t nCol) const { return Get<uint16_t>(nRow, nCol, "GetUShort"); }
    int64_t GetLong(int32_t nRow, int32_t nCol) const { return Get<int64_t>(nRow, nCol, "GetLong"); }
    uint64_t GetULong(int32_t nRow, int32_t nCol) const { return Get<uint64_t>(nRow, nCol, "GetULong"); }
    float GetFloat(int32_t nRow, int32_t nCol) const { return Get<float>(nRow, nCol, "GetFloat"); }
    bool GetBool(int32_t nRow, int32_t nCol) const { return Get<bool>(nRow, nCol, "GetBool"); }
    // The result points into the reader's text. Copy it if it must outlive the reader.
    std::string_view GetString(int32_t nRow, int32_t nCol) const;

    // Adds the table, line and column to an error about a cell. Callers that parse the result of GetString themselves
    // use this.
    void Place(CellError& error, int32_t nRow, int32_t nCol) const;

    std::string m_szFilename;
    int32_t m_nTag = 0;
    int32_t mRowCount = 0;
    int32_t mColCount = 0;

private:
    template <class T>
    T Get(int32_t nRow, int32_t nCol, const char* getter) const;
    const std::string_view* Cell(int32_t nRow, int32_t nCol, const char* getter) const;
    bool AddRow(std::string_view line, size_t lineIndex, bool isQuoted);

    std::string m_szText;
    std::vector<std::string_view> m_DataList;  // the cells, row after row
    std::vector<size_t> m_lineNumbers;         // of the rows, from 1
    std::vector<std::string_view> m_columnNames;
};

}  // namespace VoBase
