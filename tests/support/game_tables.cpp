#include "support/game_tables.h"

#include <algorithm>
#include <stdexcept>

#include "game_folder.h"
#include "platform/bundle.h"
#include "scheme/manager.h"
#include "world/rules.h"

namespace VoScheme {

namespace {

using Line = std::vector<std::string>;

Line Parts(std::string_view text, char separator) {
    const std::vector<std::string_view> parts = Split(text, separator);
    return {parts.begin(), parts.end()};
}

// Needs at least one part, as the separator after the last part is taken off again.
std::string Join(const Line& parts, char separator) {
    std::string text;
    for (const std::string& part : parts)
        text += part + separator;
    text.pop_back();
    return text;
}

// Types uint32,string,bool give the row 0,,False.
std::string NewRow(Line types) {
    for (std::string& type : types)
        type = type == "bool" ? "False" : type == "string" || type.ends_with("[]") || type == "vector3" ? "" : "0";
    return Join(types, ',');
}

void Change(Line& lines, const std::string& row) {
    const Line words = Parts(row, ' ');
    const Line names = Parts(lines.at(1), ',');
    // Without an equals sign, npos + 1 is 0 and id is the whole word; the loop below then rejects
    // it.
    const std::string id = words.at(1).substr(words[1].find('=') + 1);
    auto line = std::find_if(lines.begin() + 4, lines.end(),
                             [&id](const std::string& each) { return each.substr(0, each.find(',')) == id; });
    // line is at the end here, so a new row goes last. The loop below also fills in its id.
    if (line == lines.end()) line = lines.insert(line, NewRow(Parts(lines.at(3), ',')));
    Line cells = Parts(*line, ',');
    for (size_t i = 1; i < words.size(); ++i) {
        const size_t equals = words[i].find('=');
        const auto name = std::find(names.begin(), names.end(), words[i].substr(0, equals));
        if (equals == std::string::npos || name == names.end())
            throw std::invalid_argument("\"" + row + "\": no column for " + words[i]);
        cells.at(static_cast<size_t>(name - names.begin())) = words[i].substr(equals + 1);
    }
    *line = Join(cells, ',');
}

}  // namespace

void ChangeRow(std::string& table, const std::string& row) {
    Line lines = Parts(table, '\n');
    // A final newline can leave an empty last line, and a new row would land behind it.
    lines.erase(std::remove(lines.begin() + 4, lines.end(), ""), lines.end());
    Change(lines, row);
    table = Join(lines, '\n');
}

GameTables::GameTables(const std::vector<std::string>& rows) {
    VoWorld::RegisterRules();
    SchemeManager& manager = SchemeManager::Instance();
    manager.CreateTables(false);
    auto bundle = Bundle::Open(SchemeBundle());
    SchemeLoad manifest(false);
    manifest.Load("Load", bundle->ReadText("Load").value(), KySchemeType::XML, 0);
    size_t used = 0;
    for (const SchemeLoadInfo& table : manifest.m_SchemeLoadInfo) {
        std::string text = bundle->ReadText(table.szName).value();
        for (const std::string& row : rows) {
            // The space keeps a row for SceneObjects away from the table Scene.
            if (!row.starts_with(table.szName + " ")) continue;
            ChangeRow(text, row);
            ++used;
        }
        if (!manager.LoadText(table.nSchemeID, table.szName, text, table.nSchemeType, 0))
            throw std::invalid_argument(manager.mFailure);
    }
    manager.SetBundle(std::move(bundle));
    // A misspelled table name would otherwise change nothing and go unnoticed.
    if (used != rows.size()) throw std::invalid_argument("a row names no table of the game");
}

GameTables::~GameTables() {
    SchemeManager::Instance().Release();
}

}  // namespace VoScheme
