#pragma once

#include <functional>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/text/csv.h"
#include "base/text/table_text.h"
#include "scheme/reading/columns.h"

namespace VoScheme {

// A table of the configuration. It is filled once; from then on everyone shares its rows, and nobody changes them.
class IScheme : public ISchemeLoadSink {
public:
    bool OnCSVLoad(const CSVReader&, int32_t) override { return true; }
    bool OnXMLLoad(const VoXMLReader&, int32_t) override { return true; }
    // False, or a CellError, ends the load of all tables.
    virtual bool Load(const std::string& szName, const std::string& szContent, KySchemeType nType,
                      int32_t extendParam) = 0;
    virtual void Release() {}
};

// A table whose text consists of elements.
class XMLTable : public IScheme {
public:
    bool Load(const std::string& szName, const std::string& szContent, KySchemeType nType,
              int32_t extendParam) override;
};

// The cells of a data row, for the columns of any table.
class RowCells final : public ICellPlace {
public:
    explicit RowCells(const CSVReader& reader) : mReader(reader) {}

    // Those of the columns that the text has. Good until the next call.
    std::span<const Cell> operator[](Cols cols);
    void Name(CellError& error, int32_t column) const override { mReader.Place(error, mRow, column); }

    const CSVReader& mReader;
    int32_t mRow = 0;
    int32_t mColumn = 0;  // the one that is being read

private:
    std::vector<Cell> mCells;
};

// What a CSV table does whatever its rows are.
class CSVTable : public IScheme {
public:
    bool Load(const std::string& szName, const std::string& szContent, KySchemeType nType,
              int32_t extendParam) override;
    bool OnCSVLoad(const CSVReader& reader, int32_t tag) override;

protected:
    virtual void Begin(const CSVReader& reader) = 0;
    virtual void ReadRow(RowCells& cells) = 0;
    // For tables that leave out some rows, before anything else of the row is read.
    virtual bool IsWanted(const CSVReader&, [[maybe_unused]] int32_t row) const { return true; }
    // After the last row.
    virtual void Finish() {}

    // Before the first row. Warns of columns that the text lacks: their fields keep their defaults, as with texts from
    // before they were added.
    static void CheckColumn(const CSVReader& reader, int32_t column);
};

// Where rows are, by a number. It is never walked: its order isn't that of the file.
using RowIndex = std::unordered_map<uint64_t, size_t>;

// A CSV table: its rows, in the order of the file. A table is its row record, which describes its columns in the static
// member `columns` (see columns.h), and its look-ups:
//
//     struct SScpTipsAudio {
//         uint32_t nID = 0;
//         uint32_t nResID = 0;
//         static const Columns<SScpTipsAudio> columns;
//     };
//     class SchemeTipsAudio : public TableByID<SchemeID::TipsAudio, SScpTipsAudio> {};
//
// Rows keep their place in memory, so look-ups of any kind hold pointers to them.
template <SchemeID id, class Row>
class Table : public CSVTable {
public:
    static constexpr SchemeID ID = id;

    std::vector<Row> m_DataList;

protected:
    // Enters a new row into the look-ups. Throws a CellError for a row that the table can't take.
    virtual void AddRow(Row&) {}

private:
    void Begin(const CSVReader& reader) final {
        if (!m_DataList.empty()) throw CellError("a table that the manifest lists once", reader.m_szFilename);
        for (const Column<Row>& described : Row::columns)
            CheckColumn(reader, described.mCols.first);
        m_DataList.reserve(reader.mRowCount);
    }
    void ReadRow(RowCells& cells) final {
        Row row;
        for (const Column<Row>& described : Row::columns)
            if (auto found = cells[described.mCols]; !found.empty()) described.Read(found, row);
        cells.mColumn = Row::columns.front().mCols.first;
        m_DataList.push_back(std::move(row));
        AddRow(m_DataList.back());
    }
};

// Rows in the order of the file, of which the first with an id counts.
template <SchemeID id, class Row>
class TableInOrder : public Table<id, Row> {
public:
    const Row* Get(uint32_t nID) const {
        for (const Row& row : this->m_DataList)
            if (row.nID == nID) return &row;
        return nullptr;
    }
};

// Rows by a key that is theirs alone. `keyOf` is a field, or a function of the row for a key of several fields.
template <SchemeID id, class Row, auto keyOf>
class TableByKey : public Table<id, Row> {
public:
    using Key = std::remove_cvref_t<std::invoke_result_t<decltype(keyOf), const Row&>>;

    const Row* Get(Key key) const {
        auto found = m_Index.find(static_cast<uint64_t>(key));
        return found == m_Index.end() ? nullptr : &this->m_DataList[found->second];
    }

protected:
    void AddRow(Row& row) override {
        const Key key = std::invoke(keyOf, row);
        if (!m_Index.emplace(static_cast<uint64_t>(key), this->m_DataList.size() - 1).second)
            throw CellError("a key that no earlier row has", Format("{0}", key));
    }

private:
    RowIndex m_Index;
};

// The usual table: rows by their id.
template <SchemeID id, class Row>
using TableByID = TableByKey<id, Row, &Row::nID>;

[[noreturn]] void RefuseIndex(SchemeID id, uint32_t nID, size_t index);

// Row i has the id i.
template <SchemeID id, class Row>
class TableByIndex : public Table<id, Row> {
public:
    const Row* Get(uint32_t nID) const { return nID < this->m_DataList.size() ? &this->m_DataList[nID] : nullptr; }

protected:
    void AddRow(Row& row) override {
        const size_t index = this->m_DataList.size() - 1;
        if (row.nID != index) RefuseIndex(id, row.nID, index);
    }
};

// A second look-up beside the rows: all rows with the same key, in the order of the file.
template <class Key, class Row>
class Groups {
public:
    void Add(Key key, const Row& row) {
        const auto [found, isNew] = m_Index.emplace(static_cast<uint64_t>(key), m_Groups.size());
        if (isNew) m_Groups.emplace_back();
        m_Groups[found->second].push_back(&row);
    }
    // Empty if there is no such row.
    const std::vector<const Row*>& Get(Key key) const {
        static const std::vector<const Row*> none;
        auto found = m_Index.find(static_cast<uint64_t>(key));
        return found == m_Index.end() ? none : m_Groups[found->second];
    }

private:
    RowIndex m_Index;
    std::vector<std::vector<const Row*>> m_Groups;
};

}  // namespace VoScheme
