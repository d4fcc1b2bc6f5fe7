#pragma once

#include <deque>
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

    // Returns the cells of those columns that the text has. The result is valid until the next call.
    std::span<const Cell> operator[](Cols cols);
    void Name(CellError& error, int32_t column) const override { mReader.Place(error, mRow, column); }

    const CSVReader& mReader;
    int32_t mRow = 0;
    int32_t mColumn = 0;  // the one that is being read

private:
    std::vector<Cell> mCells;
};

// What a CSV table does whatever its rows are. Keep as much as possible here and out of the templates below: they are
// compiled once for each table, in the lists of tables.
class CSVTable : public IScheme {
public:
    bool Load(const std::string& szName, const std::string& szContent, KySchemeType nType,
              int32_t extendParam) override;
    bool OnCSVLoad(const CSVReader& reader, int32_t tag) override;

protected:
    // A table returns false here to skip a row. It is called before any cell of that row is read.
    virtual bool IsWanted(const CSVReader&, [[maybe_unused]] int32_t row) const { return true; }
    // Called after the last row has been read.
    virtual void Finish() {}

private:
    // Table provides these for its type of row.
    virtual const std::vector<AnyColumn>& RowColumns() const = 0;
    virtual size_t RowCount() const = 0;
    virtual void SetRowCount(size_t count) = 0;
    virtual void* RowAt(size_t index) = 0;
    virtual void AddRowAt(size_t index) = 0;
};

// Finds a position in a list by a key. It cannot be walked, because its order is not that of the file.
class RowIndex {
public:
    RowIndex();
    ~RowIndex();

    // Enters the position unless the key has one already. Returns the position that the key has afterwards.
    size_t Add(uint64_t key, size_t position);
    // Null for an unknown key.
    const size_t* Find(uint64_t key) const;

private:
    std::unordered_map<uint64_t, size_t> m_positions;
};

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
// The rows of a second text follow those of the first. Rows keep their place in memory, so look-ups of any kind hold
// pointers to them.
template <SchemeID id, class Row>
class Table : public CSVTable {
public:
    static constexpr SchemeID ID = id;

    // Not inlined, or each class derived from this one would get its own copies of the code that frees the rows.
    [[gnu::noinline]] ~Table() override = default;

    std::deque<Row> m_DataList;

protected:
    // Enters a new row into the look-ups. Throws a CellError for a row that the table can't take. At this point
    // m_DataList also holds empty rows for the lines that are still to be read.
    virtual void AddRow(Row&) {}

    size_t m_newIndex = 0;  // the place in m_DataList of the row that AddRow is called with

private:
    const std::vector<AnyColumn>& RowColumns() const final { return Row::columns; }
    size_t RowCount() const final { return m_DataList.size(); }
    void SetRowCount(size_t count) final { m_DataList.resize(count); }
    void* RowAt(size_t index) final { return &m_DataList[index]; }
    void AddRowAt(size_t index) final {
        m_newIndex = index;
        AddRow(m_DataList[index]);
    }
};

// A table whose ids may repeat. Get searches in the order of the file and returns the first match.
template <SchemeID id, class Row>
class TableInOrder : public Table<id, Row> {
public:
    const Row* Get(uint32_t nID) const {
        for (const Row& row : this->m_DataList)
            if (row.nID == nID) return &row;
        return nullptr;
    }
};

template <class Key>
[[noreturn]] void RefuseRepeatedKey(Key key) {
    throw CellError("a key that no earlier row has", Format("{0}", key));
}

// A table whose rows have unique keys. `keyOf` is a field, or a function of the row for a key of several fields.
template <SchemeID id, class Row, auto keyOf>
class TableByKey : public Table<id, Row> {
public:
    using Key = std::remove_cvref_t<std::invoke_result_t<decltype(keyOf), const Row&>>;

    const Row* Get(Key key) const {
        const size_t* index = m_Index.Find(static_cast<uint64_t>(key));
        return index ? &this->m_DataList[*index] : nullptr;
    }

protected:
    void AddRow(Row& row) override {
        const Key key = std::invoke(keyOf, row);
        const size_t index = this->m_newIndex;
        if (m_Index.Add(static_cast<uint64_t>(key), index) != index) RefuseRepeatedKey(key);
    }

private:
    RowIndex m_Index;
};

// The usual table: rows by their id.
template <SchemeID id, class Row>
using TableByID = TableByKey<id, Row, &Row::nID>;

[[noreturn]] void RefuseIndex(SchemeID id, uint32_t nID, size_t index);

// Row i has the id i. As ids count from 0 in each text, a second one takes the place of the first.
template <SchemeID id, class Row>
class TableByIndex : public Table<id, Row> {
public:
    bool OnCSVLoad(const CSVReader& reader, int32_t tag) override {
        this->m_DataList.clear();
        return Table<id, Row>::OnCSVLoad(reader, tag);
    }
    const Row* Get(uint32_t nID) const { return nID < this->m_DataList.size() ? &this->m_DataList[nID] : nullptr; }

protected:
    void AddRow(Row& row) override {
        if (row.nID != this->m_newIndex) RefuseIndex(id, row.nID, this->m_newIndex);
    }
};

// A second look-up beside the rows: all rows with the same key, in the order of the file.
template <class Key, class Row>
class Groups {
public:
    void Add(Key key, const Row& row) {
        const size_t index = m_Index.Add(static_cast<uint64_t>(key), m_Groups.size());
        if (index == m_Groups.size()) m_Groups.emplace_back();
        m_Groups[index].push_back(&row);
    }
    // Empty if there is no such row.
    const std::vector<const Row*>& Get(Key key) const {
        static const std::vector<const Row*> none;
        const size_t* index = m_Index.Find(static_cast<uint64_t>(key));
        return index ? m_Groups[*index] : none;
    }

private:
    RowIndex m_Index;
    std::vector<std::vector<const Row*>> m_Groups;
};

}  // namespace VoScheme
