#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <string_view>

#include "scheme/manager.h"

namespace VoScheme {

// A row with these cells by their column, and 0 in all others.
inline std::string RowWith(int columns, const std::map<int, std::string>& cells) {
    std::string row;
    for (int column = 0; column < columns; ++column) {
        auto found = cells.find(column);
        row += (column ? "," : "") + (found == cells.end() ? "0" : found->second);
    }
    return row + '\n';
}

// A row that the table of heroes takes, with some cells of its own.
inline std::string HeroRow(std::map<int, std::string> cells) {
    cells.insert({{1, ""}, {10, ""}, {24, "False"}, {26, ""}, {42, ""}, {47, ""}, {51, ""}});
    cells.insert({{75, ""}, {76, "0;0;0:0;180;0"}});
    return RowWith(86, cells);
}

// Tables filled from a few lines of text.
class LoadedTables {
public:
    LoadedTables() { SchemeManager::Instance().CreateTables(false); }
    ~LoadedTables() { SchemeManager::Instance().Release(); }

    // The data rows of a CSV table, without the title lines: the first row tells the number of columns. False if the
    // table refuses them; mFailure says why.
    static bool LoadRows(SchemeID id, std::string_view rows) {
        const std::string_view first = rows.substr(0, rows.find('\n'));
        std::string titles(std::count(first.begin(), first.end(), ','), ',');
        const std::string name = TableName(id);
        return SchemeManager::Instance().LoadText(
            id, name, titles + '\n' + titles + '\n' + titles + '\n' + titles + '\n' + std::string(rows),
            KySchemeType::CSV, 0);
    }
    static bool LoadXML(SchemeID id, const std::string& text) {
        return SchemeManager::Instance().LoadText(id, TableName(id), text, KySchemeType::XML, 0);
    }
    static const std::string& Failure() { return SchemeManager::Instance().mFailure; }
};

}  // namespace VoScheme
