/*
 * Plays a recorded match and keeps a sum of its state for each tick, so that two runs can be
 * compared. PlayRecord creates the match as a replay, or for a client with a user ID as a network
 * match that is fed the recorded frames in piles, and then runs frames until combat ends or the
 * ticks stop. FirstDifference plays the record as another client to find the first tick that
 * deviates, and plays the expected run again to name the field. The runs share the global
 * managers, so they must follow one another.
 */
#include "support/recorded_match.h"

#include <memory>
#include <stdexcept>
#include <utility>

#include "base/text/format.h"
#include "match/manager.h"
#include "match/modes/record_file.h"
#include "match/online/match_client.h"
#include "match/online/network_match.h"
#include "match/phases/scene_loading.h"
#include "match/player_control.h"
#include "support/match_services.h"
#include "support/state_fields.h"

namespace VoWorld {

namespace {

// A network match as one of its players has it, but without a link: it starts by itself, and LockStepMgr is handed the
// frames.
class OwnMatch : public Dungeon {
public:
    OwnMatch() : Dungeon(DungeonCombatType::Normal) {
        AddStatus<DungeonStatusLoadScene_Local>(DungeonStatusID::Combat_LS);
        AddStatus<DungeonStatusCombat_LS>();
    }
};

std::deque<LockStepServerFrame> CreateOwnMatch(const std::string& record, uint32_t nUserID) {
    const SDungeonReplayInit init = GetDungeonReplayInit(record).value();
    PlayerControl::Instance().SetLocalUserID(nUserID, true, false, false);
    LockStepMgr::Instance().ClearServerFrame();
    auto match = std::make_unique<OwnMatch>();
    // A match that can't be created is not installed, and PlayRecord then finds no current match
    // and throws.
    if (match->Create(init)) DungeonManager::Instance().mCurDungeon = std::move(match);
    return init.frameList;
}

// The same client, which also calls watch after each tick.
MatchClient Watched(MatchClient client, const std::function<void(const Dungeon&)>& watch) {
    // The earlier callback is copied into the new one before it is replaced, and runs first.
    client.afterTick = [first = client.afterTick, watch](Dungeon& match) {
        if (first) first(match);
        watch(match);
    };
    return client;
}

}  // namespace

SCRHero RecordedPlayer(uint32_t nUserID, const char* szName, uint32_t nHeroID, uint32_t nCamp) {
    SCRHero player{.nUserID = nUserID, .nHeroID = nHeroID, .szName = szName, .nHeadID = 1, .nCamp = nCamp};
    // The player with user ID 1 counts as the local one in the record, whichever client plays it
    // later.
    player.bLocal = nUserID == 1;
    player.HeroInfo.resize(HeroPubProp::Max);
    player.HeroInfo[HeroPubProp::ID] = nHeroID;
    player.HeroInfo[HeroPubProp::Level] = 1;
    return player;
}

MatchTrace PlayRecord(const std::string& record, const MatchClient& client) {
    DungeonManager& manager = DungeonManager::Instance();
    // Stays empty for a replay, so the loop below then hands nothing over.
    std::deque<LockStepServerFrame> frames;  // the frames that the battle server has still to send
    if (client.nUserID == 0)
        manager.CreateDungeonReplay(record);
    else
        frames = CreateOwnMatch(record, client.nUserID);
    if (!manager.mCurDungeon) throw std::invalid_argument("this is no record of a match");
    Dungeon& match = *manager.mCurDungeon;

    MatchTrace trace{record, client};
    uint32_t tick = 0;
    bool isOver = false;
    match.mTickWatcher = [&] {
        // Ticks after the end of combat leave no sum, even if the match still runs some.
        if (isOver) return;
        ++tick;
        if (client.afterTick) client.afterTick(match);
        // The sum of tick n lands at index n - 1, where FirstDifference looks it up.
        trace.sums.push_back(match.StateSum());
    };
    EventEngine::Instance().mWatcher = [&isOver](const FireInfo& event) {
        isOver = isOver || (event.key.nEventID == VoEventID::Combat && event.key.nSrcType == VoEventType::CombatEnd);
    };
    MatchServices::StartLoad();
    while (match.mCurStatus->mID() <= DungeonStatusID::LoadScene)
        MatchServices::Frame(client.fFrameTime);

    // The time in seconds that a pile of frames covers. With nPiled 5 and a frame length of 50 it
    // is 0.25; at a fFrameTime of 0.125, every second turn hands over up to five frames and brings
    // `waited` back to 0.
    const double pile = client.nPiled * ClientMatch::Instance().mFrameLength / 1000.0;
    double waited = 0;
    // Counts the turns in a row without a tick, and gives up after 1000 of them, so a match whose
    // frames run out before combat ends doesn't hang the test.
    for (uint32_t idle = 0, last = 0; !isOver && idle < 1000; idle = tick == last ? idle + 1 : 0) {
        last = tick;
        waited += client.fFrameTime;
        for (uint32_t i = 0; waited >= pile && i < client.nPiled && !frames.empty(); ++i) {
            LockStepMgr::Instance().AddNetServerFrame(std::move(frames.front()));
            frames.pop_front();
        }
        // Subtracting instead of clearing keeps the excess for the next pile.
        if (waited >= pile) waited -= pile;
        MatchServices::Frame(client.fFrameTime);
    }
    // The watcher refers to the local isOver, so it must not outlive this call.
    EventEngine::Instance().mWatcher = nullptr;
    manager.Release();
    MatchServices::Frame(0);
    return trace;
}

std::string FirstDifference(const MatchTrace& expected, const MatchClient& client,
                            const std::function<void()>& beforeReplay) {
    uint32_t tick = 0;  // the first that differs
    StateFields actualFields;
    const auto compare = [&](const Dungeon& match) {
        // A tick of 0 means that nothing has differed yet. Later differences are ignored because
        // they may merely follow from the first, and ticks beyond the expected run have no sum to
        // compare with.
        if (tick != 0 || match.mTickCount > expected.sums.size()) return;
        if (match.StateSum() == expected.sums[match.mTickCount - 1]) return;
        tick = match.mTickCount;
        actualFields = match.ListState();
    };
    const MatchTrace actual = PlayRecord(expected.record, Watched(client, compare));
    // Where both runs have a tick, they agree. A run that is shorter or longer is still a
    // difference, such as "900 ticks against 880".
    if (tick == 0) {
        if (actual.sums.size() == expected.sums.size()) return {};
        return Format("{0} ticks against {1}", expected.sums.size(), actual.sums.size());
    }

    if (beforeReplay) beforeReplay();
    // A sum tells that the state differs but not where, so the expected run is played again and
    // its fields are listed at that tick.
    StateFields expectedFields;
    const auto list = [&](const Dungeon& match) {
        if (match.mTickCount == tick) expectedFields = match.ListState();
    };
    const MatchTrace again = PlayRecord(expected.record, Watched(expected.client, list));
    // If this run misses the tick or has another sum there, its fields aren't those of the
    // expected trace, and comparing them could name the wrong one.
    if (again.sums.size() < tick || again.sums[tick - 1] != expected.sums[tick - 1])
        return Format("tick {0}, in a field that can't be named: the expected run doesn't repeat itself either", tick);
    return Format("tick {0}, {1}", tick, FirstDifference(expectedFields, actualFields));
}

}  // namespace VoWorld
