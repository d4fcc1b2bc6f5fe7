/*
 * Joins the four subject lists into one and answers questions about a table by searching it for
 * the id.
 */
#include "scheme/table_list.h"

#include <vector>

#include "base/text/enum_name.h"
#include "scheme/manager.h"

namespace VoScheme {
namespace {

const TableKind* FindTableKind(SchemeID nID) {
    for (const TableKind& kind : TableKinds())
        if (kind.nID == nID) return &kind;
    return nullptr;
}

}  // namespace

std::span<const TableKind> TableKinds() {
    // Built on the first call and unchanged afterwards, so returned spans and pointers to its
    // entries stay valid.
    static const std::vector<TableKind> all = [] {
        std::vector<TableKind> kinds;
        for (const auto list : {SettingsTables(), DisplayTables(), PlayTables(), LobbyTables()})
            kinds.insert(kinds.end(), list.begin(), list.end());
        return kinds;
    }();
    return all;
}

std::string TableName(SchemeID nID) {
    const TableKind* kind = FindTableKind(nID);
    // An id in none of the lists still gets a readable name, from its enumerator.
    return kind ? kind->szName : EnumName(nID);
}

bool IsInVersionMode(SchemeID nID) {
    const TableKind* kind = FindTableKind(nID);
    return kind && kind->isInVersionMode;
}

const IScheme& EmptyTable(SchemeID nID) {
    // Each empty table is created on first request and then kept for later callers. The id must be
    // in one of the lists.
    static SchemeList empty;
    auto& table = empty[static_cast<size_t>(nID)];
    if (!table) table = FindTableKind(nID)->create();
    return *table;
}

}  // namespace VoScheme
