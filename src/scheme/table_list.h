#pragma once

#include <memory>
#include <span>

#include "scheme/reading/table.h"

// Each subject folder lists its tables in its own table_list.cpp, one line for each. A list makes the compiler generate
// the code of all its tables, so a single list of all of them would be by far the slowest file to build.
namespace VoScheme {

// One line of a list of tables.
struct TableKind {
    static constexpr bool versionMode = true;

    SchemeID nID;
    const char* szName;
    std::unique_ptr<IScheme> (*create)();
    bool isInVersionMode = false;  // the version check needs this table before the others can load
};

template <class T>
std::unique_ptr<IScheme> NewTable() {
    return std::unique_ptr<IScheme>(new T);
}

std::span<const TableKind> SettingsTables();
std::span<const TableKind> DisplayTables();
std::span<const TableKind> PlayTables();
std::span<const TableKind> LobbyTables();

// All four lists together.
std::span<const TableKind> TableKinds();
bool IsInVersionMode(SchemeID nID);
const IScheme& EmptyTable(SchemeID nID);

}  // namespace VoScheme
