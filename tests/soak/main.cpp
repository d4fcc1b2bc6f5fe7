// The soak: many matches of computer heroes, to find faults and to tune by. The text in `usage` tells how to call it.

#include <fmt/core.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "base/text/convert.h"
#include "platform/files.h"
#include "soak/figures.h"
#include "soak/match_report.h"
#include "soak/path_plot.h"
#include "soak/person.h"
#include "support/temp_folder.h"

using namespace VoWorld;

namespace {

constexpr const char* usage =
    R"(./check soak N        plays N matches: every pitch and team size, with the game's own kits and with dealt ones
./check soak N own    plays only three a side with the game's own kits
./check soak N dealt  plays only with dealt kits
./check soak N person tells how often a person wins, and how long his matches last; soak/person.h says how he plays
./check soak seed S   plays the match of that seed alone, and draws its paths in build/soak.svg
./check soak person S does the same for a person's match
)";

constexpr rlim_t mostSecondsOfAMatch = 120;  // of the processor's time; a match that needs more hangs

// Plays one match in this process, and returns the exit code.
int PlayOne(uint32_t nSeed, bool withPerson, MatchReport& report,
            const std::function<void(const Dungeon&)>& afterTick = {}) {
    try {
        const ComputerMatch plan = withPerson ? Person::Plan(nSeed) : PlanComputerMatch(nSeed);
        fmt::print(stderr, "{}\n", plan.ToString());
        Person person(nSeed);
        PlayAndReport(plan, report, [&](const Dungeon& match) {
            if (withPerson) person.AfterTick(match);
            if (afterTick) afterTick(match);
        });
        return EXIT_SUCCESS;
    } catch (const std::exception& fault) {
        fmt::print(stderr, "{}\n", fault.what());
        return EXIT_FAILURE;
    }
}

int PlayAndPlot(uint32_t nSeed, bool withPerson) {
    MatchReport report;
    PathPlot plot;
    const int result = PlayOne(nSeed, withPerson, report, [&plot](const Dungeon& match) { plot.AfterTick(match); });
    WriteFileAside("build/soak.svg", plot.ToSVG());
    if (result == EXIT_SUCCESS) PrintFigures({report});
    return result;
}

// Plays each match in a process of its own, as many at a time as there are cores. A client plays one match at a time,
// and this way one that crashes or hangs is a fault like any other.
class Soak {
public:
    Soak(const std::vector<uint32_t>& seeds, bool withPerson) : m_seeds(seeds), m_withPerson(withPerson) {
        void* shared = mmap(nullptr, Bytes(), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        if (shared == MAP_FAILED) throw std::bad_alloc();
        m_reports = static_cast<MatchReport*>(shared);
    }
    ~Soak() { munmap(m_reports, Bytes()); }
    Soak(const Soak&) = delete;
    Soak& operator=(const Soak&) = delete;

    int Run() {
        for (size_t index = 0; index < m_seeds.size(); ++index) {
            if (m_running.size() >= std::max(std::thread::hardware_concurrency(), 1U)) AwaitOne();
            Start(index);
        }
        while (!m_running.empty())
            AwaitOne();

        std::vector<MatchReport> reports(m_reports, m_reports + m_seeds.size());
        std::erase_if(reports, [](const MatchReport& report) { return report.nPlayedTime == 0; });
        m_withPerson ? PrintPersonFigures(reports) : PrintFigures(reports);
        fmt::print("\n{} of {} matches had a fault.\n", m_faults, m_seeds.size());
        return m_faults == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
    }

private:
    size_t Bytes() const { return m_seeds.size() * sizeof(MatchReport); }
    std::string OutputPath(size_t index) const { return fmt::format("{}/{}.txt", m_folder.path, index); }

    void Start(size_t index) {
        std::fflush(stdout);
        const pid_t process = fork();
        if (process < 0) throw std::runtime_error("a process can't be started");
        if (process == 0) {
            const rlimit limit{mostSecondsOfAMatch, mostSecondsOfAMatch + 1};
            if (setrlimit(RLIMIT_CPU, &limit) != 0 || !std::freopen(OutputPath(index).c_str(), "w", stderr))
                std::abort();
            std::setvbuf(stderr, nullptr, _IONBF, 0);
            setenv("TMPDIR", m_folder.path.c_str(), 1);  // so that a crash leaves no log behind
            std::exit(PlayOne(m_seeds[index], m_withPerson, m_reports[index]));
        }
        m_running[process] = index;
    }

    void AwaitOne() {
        int status = 0;
        const size_t index = m_running.extract(wait(&status)).mapped();
        if (status != 0) PrintFault(index, status);
        DeleteFile(OutputPath(index));
    }

    // The log's own two lines, about its file and its end, are left out.
    void PrintFault(size_t index, int status) {
        ++m_faults;
        const std::string output = ReadWholeFile(OutputPath(index)).value_or("");
        for (const std::string_view line : Split(output, '\n'))
            if (!line.empty() && !line.ends_with("log.html") && line != "File Log Quit") fmt::print("{}\n", line);
        if (WIFSIGNALED(status)) fmt::print("{}\n", strsignal(WTERMSIG(status)));
        fmt::print("To play it again: ./check soak {} {}\n\n", m_withPerson ? "person" : "seed", m_seeds[index]);
    }

    std::vector<uint32_t> m_seeds;
    bool m_withPerson;
    MatchReport* m_reports = nullptr;   // by the index of the seed, in memory that all the processes share
    std::map<pid_t, size_t> m_running;  // the index of each process's seed
    size_t m_faults = 0;
    TempFolder m_folder;  // holds what the processes print
};

std::vector<uint32_t> FirstSeeds(uint32_t count, std::string_view kits) {
    std::vector<uint32_t> seeds;
    for (uint32_t nSeed = 1; seeds.size() < count; ++nSeed) {
        if (kits == "own" && !ComputerMatch::IsMainGame(nSeed)) continue;
        if (kits == "person" && ComputerMatch::IsDealt(nSeed)) continue;
        if (kits != "dealt" || ComputerMatch::IsDealt(nSeed)) seeds.push_back(nSeed);
    }
    return seeds;
}

}  // namespace

int main(int argc, char** argv) try {
    const std::string_view first = argc > 1 ? argv[1] : "";
    const std::string_view second = argc > 2 ? argv[2] : "";
    const bool isOne = first == "seed" || first == "person";
    const bool withPerson = first == "person" || second == "person";
    const uint32_t number = ToNumber<uint32_t>(isOne ? second : first).value_or(0);
    if (number > 0 && argc <= 3) {
        if (isOne) return PlayAndPlot(number, withPerson);
        if (second.empty() || second == "own" || second == "dealt" || withPerson)
            return Soak(FirstSeeds(number, second), withPerson).Run();
    }
    std::fputs(usage, stderr);
    return 2;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
