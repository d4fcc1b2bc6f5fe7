// How much faster than life a match runs, and what its ticks spend their time on.

#include "support/recorded_match.h"

#include <benchmark/benchmark.h>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <sys/time.h>

#include <algorithm>
#include <array>
#include <csignal>
#include <cstdlib>
#include <map>
#include <memory>
#include <string>

#include "base/text/format.h"
#include "game_folder.h"
#include "match/manager.h"
#include "match/online/match_client.h"
#include "platform/files.h"
#include "support/computer_match.h"
#include "support/game_tables.h"
#include "support/match_services.h"

namespace VoWorld {
namespace {

// Looks a thousand times a second at who called whom.
class Sampler {
public:
    Sampler() {
        void* warmUp = nullptr;
        backtrace(&warmUp, 1);  // the first call loads a library, which a signal handler may not
        m_Count = 0;
        std::signal(SIGPROF, [](int) { Sample(); });
        Every(1000);
    }
    ~Sampler() {
        Every(0);
        std::signal(SIGPROF, SIG_IGN);
    }

    // The steps of the tick, and the components that take the most time of the objects' one, in percent. The
    // behaviour trees, with all that they call, are AIExecutorBT::Update.
    static std::string Shares() {
        std::map<std::string, int> parts;
        int all = 0;
        for (size_t i = 0; i < m_Count; ++i) {
            const std::string part = PartOf(m_Samples[i]);
            if (part.empty()) continue;
            ++parts[part];
            ++all;
        }
        std::vector<std::pair<int, std::string>> sorted;
        for (const auto& [part, count] : parts)
            sorted.emplace_back(count, part);
        std::ranges::sort(sorted, std::greater());
        std::string text;
        for (const auto& [count, part] : sorted)
            if (count * 100 >= all) text += Format("{0}% {1}  ", (count * 100 + all / 2) / all, part);
        return text;
    }

private:
    using Callers = std::array<void*, 48>;  // from the innermost out, ended by null

    static void Every(int microseconds) {
        const itimerval timer{{0, microseconds}, {0, microseconds}};
        setitimer(ITIMER_PROF, &timer, nullptr);
    }
    static void Sample() {
        if (m_Count < m_Samples.size()) backtrace(m_Samples[m_Count++].data(), std::tuple_size_v<Callers>);
    }

    static std::string NameOf(void* address) {
        Dl_info info{};
        if (!dladdr(address, &info) || !info.dli_sname) return {};
        const std::unique_ptr<char, decltype(&std::free)> name(
            abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr), std::free);
        if (!name) return {};
        std::string text = name.get();
        text.resize(std::min(text.size(), text.find('(')));
        return text.starts_with("VoWorld::") || text.starts_with("VoBase::") ? text.substr(text.find(':') + 2) : text;
    }
    // What the tick, or an object in it, has called. Empty outside of ticks.
    static std::string PartOf(const Callers& callers) {
        std::string inner;
        for (void* caller : callers) {
            std::string name = NameOf(caller);
            if (name == "AIExecutorBT::Update") return name;
            if (name == "DungeonStatusCombat::LSUpdate" || name == "Obj::Update") return inner.empty() ? name : inner;
            if (!name.empty()) inner = name;
        }
        return {};
    }

    static inline std::array<Callers, 20000> m_Samples{};
    static inline size_t m_Count = 0;
};

void RecordedThreeASide(benchmark::State& state) {
    const std::string record = ReadWholeFile(RecordedMatch()).value();
    {
        // The check for sense runs once beforehand, so that it isn't measured.
        const MatchServices services;
        PlayRecord(record);
    }
    const GameTables tables;
    DungeonManager& manager = DungeonManager::Instance();
    uint32_t ticks = 0;
    const Sampler sampler;
    for (auto _ : state) {
        manager.CreateDungeonReplay(record);
        const Dungeon& match = *manager.mCurDungeon;
        MatchServices::StartLoad();
        while (match.mCurStatus->mID() != DungeonStatusID::CombatEnd)
            MatchServices::Frame(0.064);
        ticks += match.mTickCount;
        manager.ExitReplay();
        MatchServices::Frame(0);
    }
    state.counters["times_real_time"] =
        benchmark::Counter(ticks * ClientMatch::Instance().mTickLength / 1000.0, benchmark::Counter::kIsRate);
    state.SetLabel(sampler.Shares());
}
BENCHMARK(RecordedThreeASide)->Unit(benchmark::kMillisecond)->MinTime(3);

// Six computer heroes with the game's own kits, on the pitch that the argument names. Making and loading the match is
// measured too.
void ComputerThreeASide(benchmark::State& state) {
    ComputerMatch plan = PlanComputerMatch(/*nSeed=*/0);
    plan.match.nSceneID = static_cast<uint32_t>(state.range(0));
    const GameTables tables;
    ClientMatch::Instance().Init();
    uint64_t ticks = 0;
    const Sampler sampler;
    for (auto _ : state) {
        ++plan.nSeed;
        uint32_t nTickCount = 0;
        PlayComputerMatch(plan, UINT32_MAX,
                          [&](Dungeon& match) { match.mTickWatcher = [&] { nTickCount = match.mTickCount; }; });
        ticks += nTickCount;
    }
    ClientMatch::Instance().Release();
    state.counters["times_real_time"] =
        benchmark::Counter(static_cast<double>(ticks * plan.match.nTickLength) / 1000, benchmark::Counter::kIsRate);
    state.SetLabel(sampler.Shares());
}
BENCHMARK(ComputerThreeASide)->DenseRange(1, 3)->Unit(benchmark::kMillisecond)->MinTime(2);

}  // namespace
}  // namespace VoWorld
