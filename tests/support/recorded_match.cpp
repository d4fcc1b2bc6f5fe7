#include "support/recorded_match.h"

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <utility>

#include "base/text/format.h"
#include "match/manager.h"
#include "match/match_client.h"
#include "match/modes/record_file.h"
#include "match/phases/scene_loading.h"
#include "match/player_control.h"
#include "support/match_services.h"
#include "world/object/registry.h"

namespace VoWorld {

namespace {

// A network match as one of its players has it: the frames come through LockStepMgr.
class OwnMatch : public Dungeon {
public:
    OwnMatch() : Dungeon(DungeonCombatType::Normal) {
        AddStatus<DungeonStatusLoadScene_Local>(DungeonStatusID::Combat_LS);
        AddStatus<Combat>();
    }

private:
    struct Combat : DungeonStatusCombat {
        using DungeonStatusCombat::DungeonStatusCombat;
        DungeonStatusID mID() const override { return DungeonStatusID::Combat_LS; }
        void Enter() override {
            DungeonStatusCombat::Enter();
            LockStepMgr::Instance().SetNetUpdate(this);
        }
        void Exit() override {
            LockStepMgr::Instance().SetNetUpdate(nullptr);
            DungeonStatusCombat::Exit();
        }
        void Update() override { LockStepMgr::Instance().NetUpdate(false); }
    };
};

std::deque<LockStepServerFrame> CreateOwnMatch(const std::string& record, uint32_t nUserID) {
    const SDungeonReplayInit init = GetDungeonReplayInit(record).value();
    PlayerControl::Instance().SetLocalUserID(nUserID, true, false, false);
    LockStepMgr::Instance().ClearServerFrame();
    auto match = std::make_unique<OwnMatch>();
    if (match->Create(init)) DungeonManager::Instance().mCurDungeon = std::move(match);
    return init.frameList;
}

void Trace(const Dungeon& match, uint32_t nTick, MatchTrace& trace) {
    for (const Obj* obj : *match.mObjManager)
        trace.push_back({nTick, obj->GetVInfo(), obj->StateDigest()});
    trace.push_back({.nTick = nTick, .nDigest = match.StateDigest()});
}

}  // namespace

std::string TracedObj::ToString() const {
    return Format("tick {0}, {1}: {2}", nTick, info.nID == 0 ? "match" : info.ToString(), nDigest);
}

std::string FirstDifference(const MatchTrace& one, const MatchTrace& other) {
    const auto [left, right] = std::ranges::mismatch(one, other);
    if (left == one.end() && right == other.end()) return {};
    const std::string end = "the end";
    return (left == one.end() ? end : left->ToString()) + "; " + (right == other.end() ? end : right->ToString());
}

MatchTrace PlayRecord(const std::string& record, const MatchClient& client) {
    DungeonManager& manager = DungeonManager::Instance();
    std::deque<LockStepServerFrame> frames;  // the frames that the battle server has still to send
    if (client.nUserID == 0)
        manager.CreateDungeonReplay(record);
    else
        frames = CreateOwnMatch(record, client.nUserID);
    if (!manager.mCurDungeon) throw std::invalid_argument("this is no record of a match");
    Dungeon& match = *manager.mCurDungeon;

    MatchTrace trace;
    uint32_t tick = 0;
    bool isOver = false;
    match.mTickWatcher = [&] {
        if (!isOver) Trace(match, ++tick, trace);
    };
    EventEngine::Instance().mWatcher = [&isOver](const FireInfo& event) {
        isOver = isOver || (event.key.nEventID == VoEventID::Combat && event.key.nSrcType == VoEventType::CombatEnd);
    };
    MatchServices::StartLoad();
    while (match.mCurStatus->mID() <= DungeonStatusID::LoadScene)
        MatchServices::Frame(client.fFrameTime);

    const double pile = client.nPiled * ClientMatch::Instance().mServerFPS / 1000.0;
    double waited = 0;
    for (uint32_t idle = 0, last = 0; !isOver && idle < 1000; idle = tick == last ? idle + 1 : 0) {
        last = tick;
        waited += client.fFrameTime;
        for (uint32_t i = 0; waited >= pile && i < client.nPiled && !frames.empty(); ++i) {
            LockStepMgr::Instance().AddNetServerFrame(std::move(frames.front()));
            frames.pop_front();
        }
        if (waited >= pile) waited -= pile;
        MatchServices::Frame(client.fFrameTime);
    }
    EventEngine::Instance().mWatcher = nullptr;
    manager.Release();
    MatchServices::Frame(0);
    return trace;
}

}  // namespace VoWorld
