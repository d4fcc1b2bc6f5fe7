/*
 * Names the settings tables and how to create each; Client and ClientURL are marked for version
 * mode, while Global keeps the default of false.
 */
#include "scheme/table_list.h"

#include "scheme/settings/client.h"
#include "scheme/settings/client_url.h"
#include "scheme/settings/global.h"

namespace VoScheme {

// The tables of settings: id, name, class.
std::span<const TableKind> SettingsTables() {
    // Static, because the returned span points into this array.
    static constexpr TableKind tables[] = {
        {SchemeID::Client, "Client", NewTable<SchemeClient>, TableKind::versionMode},
        {SchemeID::Global, "Global", NewTable<SchemeGlobal>},
        {SchemeID::ClientURL, "ClientURL", NewTable<SchemeClientURL>, TableKind::versionMode},
    };
    return tables;
}

}  // namespace VoScheme
