// How long the game's tables take to load: all of them, and each alone.

#include <benchmark/benchmark.h>

#include "game_folder.h"
#include "scheme/display/res_path_finder.h"
#include "scheme/manager.h"

namespace VoScheme {
namespace {

// Accepts any path it is given and finds none, so that the tables can load without a real store of
// paths.
struct AnyPath final : IResPathFinder {
    std::optional<std::string> GetPath(uint32_t) const override { return {}; }
    bool SetPath(const SScpResLoad&) override { return true; }
};

struct TableText {
    SchemeLoadInfo info;
    std::string text;
};

// Reads the manifest and then the text of each table it lists, in the manifest's order. This
// happens once, on the first call; later calls get the same list.
const std::vector<TableText>& Texts() {
    static const std::vector<TableText> texts = [] {
        auto bundle = Bundle::Open(SchemeBundle());
        SchemeLoad manifest(false);
        // The manifest is itself a table in the bundle, and its rows name the others.
        manifest.Load("Load", bundle->ReadText("Load").value(), KySchemeType::XML, 0);
        std::vector<TableText> found;
        for (const SchemeLoadInfo& info : manifest.m_SchemeLoadInfo)
            found.push_back({info, bundle->ReadText(info.szName).value()});
        return found;
    }();
    return texts;
}

// Makes the manager's tables anew and fills them in the manifest's order, stopping at the first
// that fails. The path finder is static because the manager still holds its address after the
// return.
bool LoadAll() {
    static AnyPath paths;
    SchemeManager& manager = SchemeManager::Instance();
    manager.mResPathFinder = &paths;
    manager.CreateTables(false);
    for (const auto& [info, text] : Texts())
        if (!manager.LoadText(info.nSchemeID, info.szName, text, info.nSchemeType, 0)) return false;
    return true;
}

void AllTables(benchmark::State& state) {
    for (auto _ : state)
        // NOLINTNEXTLINE(readability-redundant-string-cstr): on Debian 12 the library takes no std::string.
        if (!LoadAll()) return state.SkipWithError(SchemeManager::Instance().mFailure.c_str());
    // One round loads every text, so the bytes processed are this sum times the rounds.
    size_t bytes = 0;
    for (const TableText& table : Texts())
        bytes += table.text.size();
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * bytes));
}
BENCHMARK(AllTables)->Unit(benchmark::kMicrosecond);

void OneTable(benchmark::State& state) {
    // The argument is a position in TableKinds, not a table's ID; the ID found there then picks
    // the text from the manifest.
    const TableKind& kind = TableKinds()[static_cast<size_t>(state.range(0))];
    state.SetLabel(kind.szName);
    // Loads everything once, untimed, since a table may need others to be there.
    if (!LoadAll()) return state.SkipWithError("the tables it needs don't load");
    for (const auto& [info, text] : Texts()) {
        if (info.nSchemeID != kind.nID) continue;
        // Each round fills a new table, so its making is timed too, and the manager's own tables
        // stay as they are.
        for (auto _ : state)
            kind.create()->Load(info.szName, text, info.nSchemeType, 0);
        state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
        return;
    }
    // Reached only if no manifest entry has this kind's ID.
    state.SkipWithError("not in the manifest");
}
// The last argument is size - 1, so a kind added to TableKinds is measured without a change here.
BENCHMARK(OneTable)->Unit(benchmark::kMicrosecond)->DenseRange(0, static_cast<int64_t>(TableKinds().size()) - 1);

}  // namespace
}  // namespace VoScheme
