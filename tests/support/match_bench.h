#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/events/event.h"
#include "base/events/view_commands.h"
#include "base/script_bridge.h"
#include "scheme/settings/client.h"
#include "support/game_tables.h"
#include "support/print.h"
#include "world/bullet/bullet.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/obj.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

constexpr uint32_t camp1 = ObjCamp::Camp1;
constexpr uint32_t camp2 = ObjCamp::Camp2;
constexpr KyVector2 centre{18000, 11000};  // the centre of the default pitch
constexpr KyVector2 left{-1000, 0};
constexpr KyVector2 right{1000, 0};
constexpr KyVector2 up{0, 1000};
constexpr KyVector2 down{0, -1000};

int32_t LostHP(const Obj& hero);
bool IsCasting(const Obj& hero);
std::vector<uint32_t> BuffsOf(const Obj& obj);  // the ids of their rows, in the order of adding

// A bullet that lies where it was put and does nothing.
struct InertBullet : ObjComOf<ObjComType::Bullet, SObjComBulletInit, ObjComBullet> {
    void AddTo(StateDigest&) const override {}

    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};
};

// Keeps every event that is fired on a bus after Listen, in order.
class EventLog {
public:
    EventLog() = default;
    ~EventLog() {
        if (m_bus) m_bus->mWatcher = nullptr;
    }
    EventLog(const EventLog&) = delete;
    EventLog& operator=(const EventLog&) = delete;

    void Listen(EventBus& bus);
    size_t Count(VoEventID nEventID, VoEventType nSrcType, const Obj* source = nullptr) const {
        return Find(nEventID, nSrcType, source).size();
    }
    // The record of the last such event; null if there was none.
    template <class Record>
    const Record* Last(VoEventID nEventID, VoEventType nSrcType, const Obj* source = nullptr) const {
        const auto found = Find(nEventID, nSrcType, source);
        return found.empty() ? nullptr : As<Record>(found.back()->context.get());
    }
    std::vector<const FireInfo*> Find(VoEventID nEventID, VoEventType nSrcType, const Obj* source = nullptr) const;

    std::deque<FireInfo> mEvents;

private:
    EventBus* m_bus = nullptr;
};

// A match in a few lines: the tables and a pitch, what a test puts on it, and what comes of it. The tables are the
// game's. Only a hero, his dog, the ball, the pitch and the goals to win are the bench's own, so that whoever tunes the
// game sees no test of a rule fail.
//
//     MatchBench match({.rows = {"Role nID=1 nSpeed=6000"}});
//     Obj& bruno = match.Hero(1, {8000, 11000});
//     Obj& ball = match.Ball({12000, 11000});
//     match.Walk(bruno, right);
//     EXPECT_TRUE(match.TickUntil([&] { return ball.mComBall->mHolder == &bruno; }));
//     match.Cast(bruno, SkillType::Shoot, right);
//     match.Tick(5);
//     EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::BallMove, &ball), 1);
//
// Camp 1 plays from the left (low x) to the right.
struct MatchBenchSetup {
    std::vector<std::string> rows;  // see GameTables
    uint32_t nSceneID = 1;          // 36000 by 22000, without anything on it
    uint32_t nGamePlayID = 1;
    uint64_t nSeed = 1;
    uint32_t nLocalID = 0;     // the user id of the local player; 0: nobody
    bool hasGameRows = false;  // true: nothing is the bench's own, for tests of the game's heroes and pitches
};

class MatchBench : public MatchWorld {
public:
    static constexpr uint32_t tickTime = 50;

    explicit MatchBench(const MatchBenchSetup& setup = {});
    ~MatchBench() override;

    // Heroes get the user ids 1, 2, 3 and so on as they are made. Each faces the enemy's goal. The role 1
    // has no passive skill to disturb a test, unless the rows give it one.
    Obj& Hero(uint32_t camp, KyVector2 pos, uint32_t nRoleID = 1);
    Obj& Follower(Obj& hero, ObjComType comType = ObjComType::Follow_Dog, uint32_t nRoleID = 101);
    Obj& Ball(KyVector2 pos, uint32_t camp = ObjCamp::CampNone);  // camp: that of its last holder
    Obj& FakeBall(KyVector2 pos);
    void Goals();        // makes the pitch's goals, one at each end
    void SceneSkills();  // starts the pitch's scene skills
    void Restart();      // resets objects and scene skills, as a match does before each kick-off

    void Tick(int count = 1);  // throws SenselessMatch: see sense_watch.h
    // Ticks until isReached returns true. Returns false when limit ticks were not enough.
    bool TickUntil(const std::function<bool()>& isReached, int limit = 600);
    void Step();  // a tick without digest and check for sense, for measurements

    // These give input for the next tick. At runs an input before a later tick, so that mDigests[tick] is the first
    // digest to show it.
    void Walk(Obj& hero, KyVector2 dir);
    void Stop(Obj& hero);
    void Cast(Obj& hero, SkillType type, KyVector2 dir = {}, int32_t distance = 0);  // without dir, the skill aims
    void At(size_t tick, std::function<void()> input) { m_inputs.emplace(tick, std::move(input)); }

    // The client's settings, which a test may change as it likes.
    SScpClient& Client();

    EventLog mViews;                                                          // fired on the global bus
    EventLog mEvents;                                                         // fired on the match's bus
    std::vector<std::pair<std::string, std::vector<ScriptValue>>> mFreshUI;   // the calls of FreshUI
    std::vector<std::pair<std::string, std::vector<ScriptValue>>> mLuaCalls;  // the calls of CallLuaFunc
    std::map<uint32_t, std::map<std::string, bool>> mAnimParameters;          // by object and name
    std::vector<uint64_t> mDigests;                                           // one digest after each tick
    std::vector<PickUpBallInfo> mPickUps;                                     // the calls of DoPickUpLogic
    int mBulletTimes = 0;                                                     // the calls of StartBulletTime

    void StartBulletTime(uint32_t, uint32_t, uint32_t, uint32_t) override { ++mBulletTimes; }
    void AddTo(StateDigest&) const override {}

private:
    struct Scripts;
    struct Scoring;
    struct Picture;

    template <class Action>
    void Input(Action input);

    GameTables m_gameTables;
    std::unique_ptr<Scripts> m_scripts;
    std::unique_ptr<Scoring> m_scoring;
    std::unique_ptr<Picture> m_picture;
    uint32_t m_lastUserID = 0;
    std::multimap<size_t, std::function<void()>> m_inputs;  // by tick
};

}  // namespace VoWorld
