#pragma once

#include <string>
#include <vector>

namespace VoScheme {

// Loads the game's own tables for one test, with rows added or changed. Each of rows names a table, then cells by their
// column names: "Buff nID=900 nType=2 nTimeLength=1500". The first cell is the row's id; the row is added when the
// table doesn't have it. Cells that aren't named stay as they are; in a new row they are 0, False or empty.
class GameTables {
public:
    explicit GameTables(const std::vector<std::string>& rows = {});
    ~GameTables();
    GameTables(const GameTables&) = delete;
    GameTables& operator=(const GameTables&) = delete;
};

// Changes the text of a table by one such row.
void ChangeRow(std::string& table, const std::string& row);

}  // namespace VoScheme
