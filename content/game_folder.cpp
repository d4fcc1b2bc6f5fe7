/*
 * Gives out the paths that the build fixed through macros, and reads lists of ids from two tables
 * in the scheme bundle. The paths build on one another, from GameFolder through PackagedPrefix to
 * SchemeBundle, which IDsIn opens anew for each list.
 */
#include "game_folder.h"

#include <optional>

#include "base/text/csv.h"
#include "platform/bundle.h"

namespace {

// The ids in a table, but for the rows that have True in the column `withheld`.
std::vector<uint32_t> IDsIn(const std::string& table, std::optional<int32_t> withheld = {}) {
    VoBase::CSVReader rows;
    // A table that can't be read ends here in an exception from value(), not in an empty list.
    rows.Load(table, VoBase::Bundle::Open(SchemeBundle())->ReadText(table).value(), 0);
    std::vector<uint32_t> ids;
    for (int32_t row = 0; row < rows.mRowCount; ++row)
        if (!withheld || !rows.GetBool(row, *withheld)) ids.push_back(rows.GetUInt(row, 0));
    return ids;
}

}  // namespace

std::string GameFolder() {
    return GAME_FOLDER;
}
std::string PackagedPrefix() {
    return GameFolder() + "!assets/";
}
std::string SchemeBundle() {
    return PackagedPrefix() + "ddab/misc/scheme.ab";
}
std::string BuiltInBundle() {
    return BUILT_IN_BUNDLE;
}
std::string UpdateFolder() {
    return UPDATE_FOLDER;
}
std::vector<uint32_t> HeroIDs() {
    constexpr int32_t bInvalid = 24;
    return IDsIn("Role", bInvalid);
}
std::vector<uint32_t> PitchIDs() {
    return IDsIn("Scene");
}
std::string RecordedMatch() {
    return RECORDED_MATCH;
}
std::string KindRowFiles() {
    return KIND_ROW_FILES;
}
