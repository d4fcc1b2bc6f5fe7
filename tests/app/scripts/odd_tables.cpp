// The real client with tables that are still in the making.

#include <gmock/gmock.h>

#include "scheme/manager.h"
#include "support/app/whole_game.h"
#include "support/local_text.h"

namespace {

using VoBase::Bundle;
using VoBase::Split;

// Adds a row in which only those cells hold something that must: 0, False, and no text or list.
void AddBareRow(const std::string& table, std::string& text) {
    // The key is the table's name without .csv and the column, counted from 0.
    const std::map<std::pair<std::string, size_t>, std::string> needed = {
        {{"Role", 76}, "0;0;0:0;0;0"}, {{"CombatTips", 6}, "1"},  {{"CombatTips", 7}, "NULL"},
        {{"CombatTips", 8}, "NULL"},   {{"CombatTips", 10}, "1"}, {{"HeroChipInfo", 4}, "0"},
    };
    const std::vector<std::string_view> lines = Split(text, '\n');
    uint32_t id = 0;
    // Rows start at the fifth line, after four of headings, the last of which names the types. The
    // new id is one above the highest key: 1, 2 and 7 give 8. A key that isn't a number counts as
    // 0.
    for (size_t line = 4; line < lines.size(); ++line) {
        const std::vector<std::string_view> cells = Split(lines[line], ',');
        const size_t key = table == "Activity" ? 1 : 0;
        if (cells.size() > key) id = std::max(id, VoBase::ToNumber<uint32_t>(cells[key]).value_or(0) + 1);
    }
    std::string row;
    for (const std::string_view type : Split(lines[3], ',')) {
        // The commas written so far give the column. This holds only while no cell in needed
        // contains a comma itself.
        const size_t column = static_cast<size_t>(std::ranges::count(row, ','));
        const auto cell = needed.find({table, column});
        if (cell != needed.end())
            row += cell->second;
        else if (type == "bool")
            row += "False";
        else if (type != "string" && type != "vector3" && !type.ends_with("[]"))
            row += std::to_string(column < 2 ? id : 0);  // some tables have their key in the second column
        row += ',';
    }
    // The comma after the last cell becomes the line break. The row is simply appended, so the
    // text must already end with one.
    row.back() = '\n';
    text += row;
}

// Every second text isn't translated yet.
void DropTranslations(std::string& text) {
    std::string shorter;
    bool isDropped = false;
    for (const std::string_view line : Split(text, '\n')) {
        isDropped = !isDropped;
        // A quoted text may contain commas, so the cut is made at the one before its opening
        // quote: a,"b, c" becomes a, and keeps its empty last cell.
        const size_t last = line.ends_with('"') ? line.rfind(",\"") : line.rfind(',');
        shorter += isDropped && last != line.npos ? line.substr(0, last + 1) : line;
        shorter += '\n';
    }
    text = shorter;
}

TEST_F(WholeGame, IsPlayedWithTablesInTheMaking) {
    const TempFolder copy;
    const std::string game = copy.path + "/game";
    std::filesystem::copy(GameFolder(), game, std::filesystem::copy_options::recursive);
    std::filesystem::copy(PackagedPrefix(), game + "!assets", std::filesystem::copy_options::recursive);
    Bundle::Contents tables;
    const auto bundle = Bundle::Open(SchemeBundle());
    for (const std::string& path : bundle->Paths()) {
        std::string& text = tables[path] = *bundle->ReadText(path);
        if (path == "language.csv")
            DropTranslations(text);
        else if (path.ends_with(".csv"))
            AddBareRow(path.substr(0, path.size() - 4), text);
    }
    std::string& tutorial = tables["GuideDungeon.xml"];
    // The 11 characters are the length of sceneID="1". If it isn't found, replace throws, so the
    // test can't go on with an unchanged tutorial.
    tutorial.replace(tutorial.find("sceneID=\"1\""), 11, "sceneID=\"4\"");  // the new row: a scene without a pitch
    // The changed tables go into the copy, so the real game folder stays as it is for other tests.
    VoBase::WriteFileAside(game + "!assets/ddab/misc/scheme.ab", Bundle::Pack(tables));

    client.emplace(WholeClient::Setup{.servers = servers, .game = game});
    client->LogIn("Ada");
    Click("UILobby/Stage/Previous");  // the new hero, who has no skills
    // The button must vanish for a hero without skills and come back for the next one, who has
    // them.
    EXPECT_FALSE(client->Shown("UILobby/Card/Skill"));
    Click("UILobby/Stage/Next");
    EXPECT_TRUE(client->Shown("UILobby/Card/Skill"));
    Click("UILobby/Menu/Tutorial");
    AwaitShown("UIMessages/Box");
    // A scene without a pitch must be refused with a message, after which the lobby still works
    // and a match can be played.
    EXPECT_EQ(client->TextAt("UIMessages/Box/Message/Text"), LocalText("ui_setup_refused"));
    Click("UIMessages/Box/Message/Btn/Close");
    Click("UILobby/Menu/Play");
    AwaitTick(200);
}

}  // namespace
