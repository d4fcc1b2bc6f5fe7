/*
 * Sets up a match without the game's own flow around it: the loaded tables, a pitch, an object
 * manager, and simple scripts, scoring and view that record calls or do nothing. A test places
 * heroes, balls and goals, gives input and calls Tick. A tick runs the inputs due for it, lets
 * Step advance the world, stores a digest and throws if the state makes no sense. The number of
 * digests serves as the tick counter, for At and for Input as well.
 */
#include "support/match_bench.h"

#include <stdexcept>

#include "scheme/display/appearance.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "support/sense_watch.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/flying/joker_ball.h"
#include "world/control/ai_component.h"
#include "world/scene/scene_objects_creator.h"
#include "world/scene/skills/scene_skill.h"
#include "world/scene_view.h"

namespace VoWorld {

namespace {

// Turns a missing row into a message such as "the tables have no hero 7" instead of a null
// pointer. The reference points into the loaded table.
template <class Row>
const Row& Found(const Row* row, const char* what, uint32_t nID) {
    if (!row) throw std::invalid_argument(std::string("the tables have no ") + what + " " + std::to_string(nID));
    return *row;
}

// The ids must stand in the order of SkillType, which is the index into this array.
std::array<uint32_t, SkillType::Max> SkillsOf(const SScpRole& role) {
    return {role.nAttackID, role.nActorSkillID, role.nUltimateID, role.nShootID, role.nPassiveSkillID};
}

// These stand in for the game's first hero, his dog, the first pitch with its goals and crates, and the rules of one a
// side.
const std::vector<std::string> ownRows = {
    "Role nID=1 nHP=4200 nHPRecover=45 nMaxEnergy=1000 nDamage=260 nSpeed=4450 nRadius=550 nPickUpOffset=150 "
    "nShootSpeed=13500 nShootA=6500",
    "Role nID=101 nHP=1400 nHPRecover=25 nDamage=120 nSpeed=5900 nRadius=300",
    "Dungeon nID=1 nBallRadius=350 nWinScore=3",
    "Scene nID=1 nLeftX=0 nRightX=36000 nDownZ=0 nUpZ=22000 nGoalDownZ=8000 nGoalUpZ=14000 nPenaltyRadius=9000 "
    "camp1RevivePos=4000;0;11000 camp2RevivePos=32000;0;11000",
    "SceneObjects nID=1001 mPos.x=-2500 mPos.z=11000 nLength=6000 nWidth=1000",
    "SceneObjects nID=1002 mPos.x=38500 mPos.z=11000 nLength=6000 nWidth=1000",
    "SceneObjects nID=1011 mPos.x=18000 mPos.z=3500",
    "SceneObjects nID=1012 mPos.x=18000 mPos.z=18500",
};

// Rows are applied in order and a later one wins, so the test's rows come last: its nSpeed=6000
// for role 1 replaces the bench's 4450. The row that takes away the passive skill comes first and
// applies to the game's own rows too.
std::vector<std::string> BenchRows(const MatchBenchSetup& setup) {
    std::vector<std::string> rows{"Role nID=1 nPassiveSkillID=0"};
    if (!setup.hasGameRows) rows.insert(rows.end(), ownRows.begin(), ownRows.end());
    rows.insert(rows.end(), setup.rows.begin(), setup.rows.end());
    return rows;
}

}  // namespace

int32_t LostHP(const Obj& hero) {
    return hero.mComProp->Get(ObjPropID::MaxHP) - hero.mComProp->Get(ObjPropID::HP);
}

bool IsCasting(const Obj& hero) {
    return hero.mComAI->mActionManager.HasAction(AIActionID::Skill);
}

std::vector<uint32_t> BuffsOf(const Obj& obj) {
    std::vector<uint32_t> ids;
    for (const auto& buff : obj.mComBuff->m_BuffList)
        ids.push_back(buff->mScp->nID);
    return ids;
}

// A bus has room for one watcher, so this replaces the one before, and whoever sets mWatcher next
// ends the log. Call it once for a log, since the destructor clears only the last bus.
void EventLog::Listen(EventBus& bus) {
    m_bus = &bus;
    bus.mWatcher = [this](const FireInfo& event) { mEvents.push_back(event); };
}

// The pointers stay good while more events arrive, because push_back on a deque doesn't move its
// elements. They end with the log or when mEvents is cleared. Without a source, events from
// anywhere match.
std::vector<const FireInfo*> EventLog::Find(VoEventID nEventID, VoEventType nSrcType, const Obj* source) const {
    std::vector<const FireInfo*> found;
    for (const FireInfo& event : mEvents) {
        const bool isFromThere = !source || source->mID == event.key.nSrcID;
        if (isFromThere && event.key.nEventID == nEventID && event.key.nSrcType == nSrcType) found.push_back(&event);
    }
    return found;
}

struct MatchBench::Scripts : ILuaHelper {
    explicit Scripts(MatchBench& bench) : mBench(bench) {}
    ScriptValue CallLuaFunc(std::string_view funcName, std::span<const ScriptValue> args) override {
        // The span doesn't own its values, so they are copied for the test to read later.
        mBench.mLuaCalls.emplace_back(funcName, std::vector(args.begin(), args.end()));
        return {};
    }
    void FreshUI(std::span<const ScriptValue> args) override {
        // The first argument must be a string, the name of the call; only the others are stored as
        // its arguments.
        mBench.mFreshUI.emplace_back(std::get<std::string>(args[0]), std::vector(args.begin() + 1, args.end()));
    }
    MatchBench& mBench;
};

struct MatchBench::Scoring : IScoring {
    explicit Scoring(MatchBench& bench) : mBench(bench) {}
    int32_t NextGoalScore() const override { return 1; }
    void DoPickUpLogic(const PickUpBallInfo& info) override { mBench.mPickUps.push_back(info); }
    // So mPickUps holds the pick-ups since the last clearing, not those of the whole match.
    void ClearHolderInfo() override { mBench.mPickUps.clear(); }
    void ObjDeath(Obj&, bool) override {}
    void AddTo(StateDigest&) const override {}
    MatchBench& mBench;
};

// A view that shows nothing. The rules send some effects only when the match has a view.
struct MatchBench::Picture : ISceneView {
    explicit Picture(MatchBench& bench) : mBench(bench) {}
    void CreateRole(Obj&, uint32_t, const SScpRole&, const SScpHeroSkin&, bool) override {}
    void CreateBall(Obj&, float, uint32_t) override {}
    void CreateJokerBall(Obj&, float, uint32_t, const SObjComBulletJokerBallInit&) override {}
    void CreateSimpleObj(Obj&, uint32_t) override {}
    void CreateBullet(Obj&, ObjComType, KyVector2, KyVector2, const SObjComBulletInit&) override {}
    void Start(MatchWorld&) override {}
    void End() override {}
    void Reset() override {}
    void ResetWithId(uint32_t) override {}
    void SetPosition(uint32_t, Vector3) override {}
    std::optional<Vector3> GetPosition(uint32_t, bool) const override { return std::nullopt; }
    void SetVisible(uint32_t, bool) override {}
    void ResetLook(uint32_t) override {}
    void ResetCameraFX() override {}
    void ReleaseCameraFX() override {}
    void PlayAudioAtScenePoint(uint32_t, Vector3) override {}
    void SetAnimParameter(uint32_t nID, const std::string& szName, bool bValue) override {
        mBench.mAnimParameters[nID][szName] = bValue;
    }
    MatchBench& mBench;
};

// m_gameTables is the first of the private members, so the tables are loaded before the body looks
// up rows in them. The match gets plain pointers to the scripts, scoring and view, which the bench
// owns.
MatchBench::MatchBench(const MatchBenchSetup& setup)
    : m_gameTables(BenchRows(setup)),
      m_scripts(std::make_unique<Scripts>(*this)),
      m_scoring(std::make_unique<Scoring>(*this)),
      m_picture(std::make_unique<Picture>(*this)) {
    VoHelper::Init(m_scripts.get(), nullptr, nullptr);
    TakeTables();
    mSceneScheme = &Found(Scp<SchemeScene>().Get(setup.nSceneID), "pitch", setup.nSceneID);
    mDungeonScheme = &Found(Scp<SchemeDungeon>().Get(setup.nGamePlayID), "rules", setup.nGamePlayID);
    mLocal.mLocalID = setup.nLocalID;
    mStatisticsCenter = m_scoring.get();
    mSceneView = m_picture.get();
    mEventEngine = std::make_unique<LSEventEngine>();
    mGroundManager = std::make_unique<GroundManager>();
    // Needs mSceneScheme, which is therefore looked up further above.
    mGroundManager->Create(this, *mSceneScheme);
    m_SerialNumber = 100000;
    mObjManager = std::make_unique<ObjManager>();
    mObjManager->Create(this);
    mObjManager->mUpdateType = ObjUpdateType::All;
    mMT.Seed(setup.nSeed);
    // The logs start last, so events fired while the bench was being built are not in them.
    mEvents.Listen(*mEventEngine);
    mViews.Listen(EventEngine::Instance());
}

// The objects are released here because the base class that holds their manager is destroyed after
// the bench's members. By then the view, the scoring and the tables would be gone.
MatchBench::~MatchBench() {
    mObjManager->Release();
    EventEngine::Instance().Release();
    // m_scripts is freed right after this, so VoHelper must not keep its address.
    VoHelper::Init(nullptr, nullptr, nullptr);
}

Obj& MatchBench::Hero(uint32_t camp, KyVector2 pos, uint32_t nRoleID) {
    const SScpRole& role = Found(Scp<SchemeRole>().Get(nRoleID), "hero", nRoleID);
    // A role's first skin has the role's id times 100: 100 for role 1, 10100 for role 101. A role
    // added by a test needs such a skin row as well.
    const SScpHeroSkin& skin = Found(Scp<SchemeHeroSkin>().Get(nRoleID * 100), "skin", nRoleID * 100);
    auto player = std::make_shared<SMatchHero>();
    // Counts up before use, so the first hero gets 1, and 0 stays free for nobody.
    player->nUserID = ++m_lastUserID;
    player->nCamp = camp;
    player->HeroInfo[HeroPubProp::ID] = nRoleID;
    mMatchPlayers.heros.push_back(player);
    Obj* hero = mObjManager->CreateRole(player->nUserID, camp, role, false, skin, player->HeroInfo, SkillsOf(role), 0,
                                        {}, skin.nChipIDs, role.nHP);
    hero->mComBase->mPosition = pos;
    // Camp 1 looks towards higher x, the other camp towards lower x.
    hero->mComBase->mDirection = {camp == ObjCamp::Camp1 ? G::UNIT : -G::UNIT, 0};
    return *hero;
}

Obj& MatchBench::Follower(Obj& hero, ObjComType comType, uint32_t nRoleID) {
    const SScpRole& role = Found(Scp<SchemeRole>().Get(nRoleID), "follower", nRoleID);
    const SScpHeroSkin& skin = Found(Scp<SchemeHeroSkin>().Get(nRoleID * 100), "skin", nRoleID * 100);
    return *mObjManager->CreateFollow(role, hero, comType, 0, skin, 0, SkillsOf(role), {}, {}, role.nHP);
}

Obj& MatchBench::Ball(KyVector2 pos, uint32_t camp) {
    Obj& ball = *mObjManager->CreateBall(mDungeonScheme->nBallRadius, pos, {G::UNIT, 0}, ObjComType::Ball);
    ball.mComCamp->SetCamp(camp);
    return ball;
}

Obj& MatchBench::FakeBall(KyVector2 pos) {
    return *mObjManager->CreateBall(mDungeonScheme->nBallRadius, pos, {G::UNIT, 0}, ObjComType::FakeBall);
}

void MatchBench::Goals() {
    for (const uint32_t nID : mSceneScheme->nGoals)
        SceneObjectsCreator::Create(nID, *this, true);
}

void MatchBench::SceneSkills() {
    mSceneSkillManager = std::make_unique<SceneSkillManager>();
    mSceneSkillManager->Init(*this);
}

void MatchBench::Restart() {
    mObjManager->Reset();
    // There is no manager unless the test has called SceneSkills.
    if (mSceneSkillManager) mSceneSkillManager->Reset();
}

void MatchBench::Tick(int count) {
    for (; count > 0; --count) {
        // The number of digests is the index of the next one. After three ticks the inputs stored
        // under 3 run, and their effect shows first in mDigests[3]. Input for a tick that is
        // already done doesn't run.
        const auto [first, last] = m_inputs.equal_range(mDigests.size());
        for (auto input = first; input != last; ++input)
            input->second();
        Step();
        mDigests.push_back(StateSum());
        // The digest is stored first, so the reported tick counts from 1 and the digest of a
        // senseless tick can still be compared.
        const std::string nonsense = FindNonsense(*this, static_cast<uint32_t>(mDigests.size()));
        if (!nonsense.empty()) throw SenselessMatch(nonsense);
    }
}

// The objects are updated before nCurTime moves on and the scene skills after it, so within one
// tick the latter see a time 50 higher. Changing the order changes the digests. Called directly,
// it runs no stored input.
void MatchBench::Step() {
    mEventEngine->Update();
    mObjManager->Update(tickTime);
    mGroundManager->Update(tickTime);
    nCurTime += tickTime;
    if (mSceneSkillManager) mSceneSkillManager->Update(tickTime);
    EventEngine::Instance().Update();
}

// Asks before the first tick and after each one: a limit of 2 means up to two ticks and three
// questions. The limit must not be negative, as only 0 ends the loop.
bool MatchBench::TickUntil(const std::function<bool()>& isReached, int limit) {
    for (; !isReached(); --limit) {
        if (limit == 0) return false;
        Tick();
    }
    return true;
}

// A hero ignores input before his first tick, so input given that early is held back by one tick.
template <class Action>
void MatchBench::Input(Action input) {
    // Inputs held back this way keep their order, as a multimap adds equal keys at the end. Ticks
    // made by Step alone leave mDigests empty, so input is still held back after them.
    if (mDigests.empty())
        At(1, input);
    else
        input();
}

void MatchBench::Walk(Obj& hero, KyVector2 dir) {
    // The input may run later and holds the hero by reference, so he must still exist then.
    Input([&hero, dir] { hero.mComAI->Move(false, dir); });
}

void MatchBench::Stop(Obj& hero) {
    Input([&hero] { hero.mComAI->Move(true, {}); });
}

void MatchBench::Cast(Obj& hero, SkillType type, KyVector2 dir, int32_t distance) {
    Input([&hero, type, dir, distance] { hero.mComAI->UseSkill(type, {dir, distance}, true); });
}

// This is the loaded table's own record, not a copy, so a change reaches whatever reads the same
// table.
SScpClient& MatchBench::Client() {
    return const_cast<SScpClient&>(Scp<SchemeClient>().mScpClient);
}

}  // namespace VoWorld
