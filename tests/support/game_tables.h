#pragma once

#include <string>
#include <vector>

namespace VoScheme {

// The game's own tables for one test, with rows of the test's own. A row names its table, then cells by the names in
// the table's title: "Buff nID=900 nType=2 nTimeLength=1500". The first cell tells which row: a new one, or one of the
// game's that is changed. Cells that aren't named stay as they are; in a new row they are 0, False or empty.
class GameTables {
public:
    explicit GameTables(const std::vector<std::string>& rows = {});
    ~GameTables();
    GameTables(const GameTables&) = delete;
    GameTables& operator=(const GameTables&) = delete;
};

}  // namespace VoScheme
