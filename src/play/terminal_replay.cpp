/*
 * Plays a recorded match without a window, as fast as the machine can, and prints its goals, its
 * winner and a digest of its states. PlayInTerminal opens the log around PlayFile, which sets up
 * the engine, loads the tables, makes the match from the record and steps it to its end. Time
 * moves only by what Frame adds to it, and Frame also drives the loading. A watcher on the match's
 * events fills a Story, which supplies the scorers and the result.
 */
#include "play/terminal_replay.h"

#include <algorithm>
#include <chrono>
#include <cinttypes>
#include <cstdio>
#include <optional>
#include <string>

#include "app/kinds.h"
#include "base/events/match_records.h"
#include "base/log.h"
#include "base/math/digest.h"
#include "engine/assets/assets.h"
#include "engine/engine.h"
#include "game_folder.h"
#include "match/manager.h"
#include "match/modes/replay.h"
#include "match/online/match_client.h"
#include "match/result/scoring.h"
#include "media/resource/path_finder.h"
#include "media/resource/scene_loader.h"
#include "platform/files.h"
#include "platform/frame_time.h"
#include "world/rules.h"

using namespace VoWorld;

namespace {

// The time is set before the updates, so that they see that of the new frame. A length of 0 gives
// them a turn while the clock stands still.
void Frame(double seconds) {
    FrameTime::unscaledDeltaTime = seconds;
    FrameTime::realtimeSinceStartup += seconds;
    VoEngine::TheAssets().Update();
    KyCoroutineManager::Instance().Update();
    UpdateCenter::Instance().Update();
}

bool LoadTables() {
    SetApplicationDataPath(GameFolder());
    VoMedia::VoResPathFinder::Instance().Init();
    RegisterRules();
    KyCoroutineManager::Instance().Create();
    SchemeManager& tables = SchemeManager::Instance();
    tables.Create();
    // Loading advances through the updates in Frame, and ends with either whole tables or a
    // failure text.
    while (!tables.mIsWhole && tables.mFailure.empty())
        Frame(0);
    if (!tables.mIsWhole) std::fprintf(stderr, "The game's tables can't be loaded: %s\n", tables.mFailure.c_str());
    return tables.mIsWhole;
}

// What is collected during a match, to be printed.
struct Story {
    SBallShotContext lastGoal;
    std::optional<SCombatWinContext> result;
    Digest digest;  // sums up the state after every server frame
};

void Listen(Dungeon& match, Story& story) {
    // The watcher holds a reference to the story, which must therefore outlive the last event. It
    // keeps copies of the contexts, and a later one replaces an earlier one.
    match.mEventEngine->mWatcher = [&story](const FireInfo& event) {
        if (const auto* goal = As<SBallShotContext>(event.context.get())) story.lastGoal = *goal;
        if (const auto* result = As<SCombatWinContext>(event.context.get())) story.result = *result;
    };
}

void TellPlayers(const char* szSide, uint32_t nCamp) {
    std::string names;
    for (const auto& player : ClientMatch::Instance().mMatchPlayers.heros)
        if (player->nCamp == nCamp) names += (names.empty() ? "" : ", ") + player->szName;
    std::printf("%s: %s\n", szSide, names.c_str());
}

void TellGoal(const Dungeon& match, const SBallShotContext& goal) {
    const auto scorer = ClientMatch::Instance().GetMatchHero(goal.nShoterID);
    const auto& score = match.Statistics().mScore;
    // The match's time is in milliseconds: 125000 gives 125 seconds, printed as 2:05.
    const uint32_t seconds = match.nCurTime / 1000;
    std::printf("%2u:%02u  %2d : %-2d %s\n", seconds / 60, seconds % 60, score[TeamType::Home], score[TeamType::Away],
                scorer ? scorer->szName.c_str() : "");
}

void Play(DungeonReplay& match, Story& story) {
    EventEngine::Instance().FireExecute(VoEventID::Clients, VoEventType::StartLoad);
    auto score = match.Statistics().mScore;
    // A record can run out of frames before the match ends. The loop stops then too, and
    // story.result may still be empty.
    while (match.mCurStatus->mID() != DungeonStatusID::CombatEnd && !match.mLSFrameList.empty()) {
        Frame(ClientMatch::Instance().mFrameLength / 1000.0);
        story.digest.Add(static_cast<int64_t>(match.StateSum()));
        // A goal is told when the score has changed, with the last shot context that the watcher
        // got.
        if (score == match.Statistics().mScore) continue;
        score = match.Statistics().mScore;
        TellGoal(match, story.lastGoal);
    }
}

bool PlayFile(const std::string& path) {
    const std::optional<std::string> record = ReadWholeFile(path);
    if (!record) {
        std::fprintf(stderr, "%s can't be read.\n", path.c_str());
        return false;
    }
    // The match needs no picture, but heroes may grow as the pitch's scene says.
    const VoEngine::Engine engine;
    VoApp::AddAllComponentKinds();
    VoEngine::TheAssets().OpenBuiltIn(BuiltInBundle());
    const VoMedia::UnseenResources resources;
    if (!LoadTables()) return false;
    DungeonManager& manager = DungeonManager::Instance();
    std::string failure = "its match can't be made";
    manager.CreateDungeonReplay(*record, &failure);
    if (!manager.mCurDungeon) {
        std::fprintf(stderr, "%s is no recorded match of this game: %s.\n", path.c_str(), failure.c_str());
        return false;
    }

    // The cast is unchecked: it relies on CreateDungeonReplay making a DungeonReplay the current
    // match.
    auto& match = static_cast<DungeonReplay&>(*manager.mCurDungeon);
    Story story;
    Listen(match, story);
    TellPlayers("Home", ObjCamp::Camp1);
    TellPlayers("Away", ObjCamp::Camp2);
    const auto start = std::chrono::steady_clock::now();
    Play(match, story);
    const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
    // Taken before ExitReplay, because `match` belongs to the manager and must not be relied on
    // afterwards.
    const uint32_t ticks = match.mTickCount;
    manager.ExitReplay();
    Frame(0);
    if (!story.result) {
        std::fprintf(stderr, "%s is no whole match: line %td: the record ends before the match is decided.\n",
                     path.c_str(), std::ranges::count(*record, '\n'));
        return false;
    }
    std::printf("%s wins.\n", story.result->mWinTeam == TeamType::Home ? "Home" : "Away");
    // For instance, 9000 ticks of 20 ms are 180 s of play; if they took 0.5 s, that is 360 times
    // faster.
    const double played = ticks * ClientMatch::Instance().mTickLength / 1000.0;
    std::printf("%u ticks, digest %016" PRIx64 ", %.0f times faster than real time\n", ticks, story.digest.Value(),
                played / took.count());
    return true;
}

}  // namespace

bool PlayInTerminal(const std::string& path) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);  // keeps the story and the complaints in order when both go to one file
    TRACE::Init(PersistentFolder());
    // If this throws, the Release below is skipped, and the handler in main closes the log
    // instead.
    const bool isPlayed = PlayFile(path);
    TRACE::Release();
    return isPlayed;
}
