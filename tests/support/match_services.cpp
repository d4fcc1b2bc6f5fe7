/*
 * Runs a real match through DungeonManager while this object stands in for scripts, view and
 * resource loader. The calls it gets become lines of text in mCalls, which Has and Count search by
 * their beginning. Requests to load are answered at once by events, so that loading can go on
 * without real resources. Frame moves the clock and the game forward, and throws if the tick check
 * has found a senseless state.
 */
#include "support/match_services.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <utility>

#include "base/settings.h"
#include "base/text/format.h"
#include "match/lock_step/lock_step.h"
#include "match/online/match_client.h"
#include "platform/frame_time.h"
#include "scheme/display/appearance.h"
#include "scheme/play/roles.h"
#include "support/sense_watch.h"
#include "world/bullet/flying/joker_ball.h"
#include "world/object/obj.h"

namespace VoWorld {

namespace {

// The first senseless tick since the last Frame. It can't be thrown from the tick itself, because UpdateCenter would
// catch and log it.
std::string nonsense;

// Keeps the first finding, as later ticks may only show what followed from it.
void CheckSense(const Dungeon& match) {
    if (nonsense.empty()) nonsense = FindNonsense(match, match.mTickCount);
}

// Takes the result of get_if, which is null when the argument holds another type; then nothing is
// added.
template <class Number>
void AppendNumbers(std::string& call, const std::vector<Number>* numbers) {
    if (!numbers) return;
    for (const Number number : *numbers)
        call += ' ' + std::to_string(number);
}

}  // namespace

// The tables are loaded before the body runs, so the match client starts with them in place.
MatchServices::MatchServices(const std::vector<std::string>& rows) : m_tables(rows) {
    VoHelper::Init(this, nullptr, nullptr);
    DungeonManager::Instance().mSceneView = this;
    DungeonManager::Instance().mResources = this;
    DungeonManager::Instance().mTickCheck = CheckSense;
    ClientMatch::Instance().Init();
    ClientLogin::Instance().mUserID = 100;
}

MatchServices::~MatchServices() {
    // A test that ran its ticks without Frame has not been told yet, and a destructor can't throw.
    if (!nonsense.empty()) {
        // Ending the process is what is left to make the test run fail here.
        std::fprintf(stderr, "%s\n", nonsense.c_str());
        std::abort();
    }
    // Undoes HaltComputerHeroes, whose switch is global and would carry over to the next test.
    GlobalConfig::Instance().UseAI = true;
    // The calls below may still reach the view and the scripts, while the things that the test's
    // callbacks refer to may already be gone.
    mOnScript = nullptr;
    mOnView = nullptr;
    EventEngine::Instance().mWatcher = nullptr;  // left behind when SenselessMatch was thrown
    DungeonManager::Instance().mTickCheck = nullptr;
    DungeonManager::Instance().Release();
    NetClientManager::Instance().Release();
    UpdateCenter::Instance().Update();  // frees the match
    // Taken away only after the update that frees the match, so that the match has its view and
    // resources to the end.
    DungeonManager::Instance().mSceneView = nullptr;
    DungeonManager::Instance().mResources = nullptr;
    ClientMatch::Instance().Release();
    LockStepMgr::Instance().Release();
    EventEngine::Instance().Release();
    VoHelper::Init(nullptr, nullptr, nullptr);
}

Dungeon* MatchServices::Practice(VersusType nVersusType, uint32_t nSceneID, uint32_t nHeroID) {
    const SScpGameSceneNode node{.nGamePlayID = static_cast<uint32_t>(nVersusType), .nSceneID = nSceneID};
    SLocalHero player{.nHeroID = nHeroID, .nHeadID = 1};
    // nProp begins with the property Exp, so a property's place is its number less that of Exp.
    player.nProp.resize(HeroPubProp::Max - HeroPubProp::Exp);
    player.nProp[HeroPubProp::Level - HeroPubProp::Exp] = 1;
    DungeonManager::Instance().CreateDungeonLocalWithHero(player, PlayModel::Local, nVersusType, true, &node);
    // The manager still owns the match, so the pointer is good only as long as the manager keeps
    // it.
    return DungeonManager::Instance().mCurDungeon.get();
}

void MatchServices::HaltComputerHeroes() {
    GlobalConfig::Instance().UseAI = false;
}

void MatchServices::StartLoad() {
    EventEngine::Instance().FireExecute(VoEventID::Clients, VoEventType::StartLoad);
}

void MatchServices::Frame(double seconds) {
    // A test that sets mTurnFrame takes over the whole frame, the clock included; only the check
    // for nonsense remains.
    if (mTurnFrame) {
        mTurnFrame(seconds);
    } else {
        FrameTime::unscaledDeltaTime = seconds;
        FrameTime::realtimeSinceStartup += seconds;
        UpdateCenter::Instance().Update();
    }
    // Emptied before the throw, so that the destructor doesn't report the same tick again and
    // abort.
    if (!nonsense.empty()) throw SenselessMatch(std::exchange(nonsense, {}));
}

bool MatchServices::Reaches(DungeonStatusID id) {
    // A reference to the manager's pointer, so the loop notices when the match ends or is
    // replaced. If the status is already reached, no frame is run; after 1000 frames it gives up.
    const auto& match = DungeonManager::Instance().mCurDungeon;
    for (int i = 0; i < 1000 && match && match->mCurStatus->mID() != id; ++i)
        Frame();
    return match && match->mCurStatus->mID() == id;
}

void MatchServices::KickOff() {
    StartLoad();
    const auto& match = DungeonManager::Instance().mCurDungeon;
    // Stops once the match's clock has left 0. It doesn't tell when 10000 frames were not enough
    // or the match is gone, so a test must check that itself.
    for (int i = 0; i < 10000 && match && match->nCurTime == 0; ++i)
        Frame();
}

bool MatchServices::Has(const std::string& call) const {
    return Count(call) > 0;
}
// Compares beginnings only: "Load" also counts "LoadScene 5", and "Load 1" also counts "Load 12".
size_t MatchServices::Count(const std::string& call) const {
    return static_cast<size_t>(
        std::ranges::count_if(mCalls, [&call](const std::string& each) { return each.starts_with(call); }));
}

ScriptValue MatchServices::CallLuaFunc(std::string_view funcName, std::span<const ScriptValue> args) {
    std::string& call = mCalls.emplace_back(funcName);
    for (const ScriptValue& arg : args) {
        if (const auto* number = std::get_if<int64_t>(&arg)) call += ' ' + std::to_string(*number);
        // FreshUI passes its name along as the first argument. Leaving it out here gives "Score 3"
        // and not "Score Score 3".
        if (const auto* text = std::get_if<std::string>(&arg); text && *text != funcName) call += ' ' + *text;
        AppendNumbers(call, std::get_if<std::vector<int32_t>>(&arg));
        AppendNumbers(call, std::get_if<std::vector<uint32_t>>(&arg));
    }
    // The entry is complete by now, so the callback can find it in mCalls. It may add entries
    // itself, so call must not be used after this. The answer is looked up later, so the callback
    // can still set it.
    if (mOnScript) mOnScript(funcName);
    const auto answer = mAnswers.find(funcName);
    return answer == mAnswers.end() ? ScriptValue() : answer->second;
}
void MatchServices::FreshUI(std::span<const ScriptValue> args) {
    CallLuaFunc(std::get<std::string>(args[0]), args);
}

bool MatchServices::Load(uint32_t nResID) {
    mCalls.push_back(Format("Load {0}", nResID));
    // A broken resource shows only in the event, as the return value is true in both cases.
    const VoEventType answer = mBroken.contains(nResID) ? VoEventType::ResLoadError : VoEventType::ResLoadDone;
    EventEngine::Instance().FireExecute(VoEventID::Resource, answer, nResID, nullptr, false);
    return true;
}
void MatchServices::LoadScene(uint32_t nResID) {
    if (mBroken.contains(nResID)) {
        // Load fires the error for it, so mCalls gets a "Load" entry and none for LoadScene.
        Load(nResID);
        return;
    }
    mCalls.push_back(Format("LoadScene {0}", nResID));
    EventEngine::Instance().FireExecute(VoEventID::SceneView, VoEventType::SceneLoadDone);
}

// A view fires ObjResLoadDone for its model and for each material, even if they fail to load.
void MatchServices::TellShown(uint32_t nSrcID) {
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ObjResLoadDone, nSrcID);
}
void MatchServices::ViewCalled(const std::string& call) {
    mCalls.push_back(call);
    if (mOnView) mOnView();
}
// Records the call before it reports the model as loaded, so whoever reacts to that event finds
// the entry.
void MatchServices::Created(const Obj& obj, const std::string& call) {
    ViewCalled(call);
    TellShown(obj.mID);
}
void MatchServices::CreateRole(Obj& obj, uint32_t camp, const SScpRole& scp, const SScpHeroSkin& skinScp,
                               bool bFollow) {
    // Materials 5, 0 and 6 give two reports with source 0, and then Created sends the one for the
    // model with the object's id.
    for (const uint32_t nResID : skinScp.nMaterialID)
        if (nResID != 0) TellShown(0);
    Created(obj, Format("{0} {1} {2} {3}", bFollow ? "CreateFollow" : "CreateRole", camp, scp.nID, skinScp.nID));
}
void MatchServices::CreateBall(Obj& ball, float fRadius, uint32_t nResID) {
    Created(ball, Format("CreateBall {0} {1}", fRadius, nResID));
}
void MatchServices::CreateJokerBall(Obj& ball, float fRadius, uint32_t nResID, const SObjComBulletJokerBallInit&) {
    Created(ball, Format("CreateJokerBall {0} {1}", fRadius, nResID));
}
void MatchServices::CreateSimpleObj(Obj& obj, uint32_t nResID) {
    Created(obj, Format("CreateSimpleObj {0}", nResID));
}
void MatchServices::CreateBullet(Obj& obj, ObjComType comType, KyVector2 pos, KyVector2 dir, const SObjComBulletInit&) {
    Created(obj, Format("CreateBullet {0} {1} {2}", comType, pos.ToString(), dir.ToString()));
}
// These entries begin with "View", so Count can tell them from the creation of objects.
void MatchServices::ResetWithId(uint32_t nID) {
    ViewCalled(Format("View ResetWithId {0}", nID));
}
void MatchServices::SetPosition(uint32_t nID, Vector3 position) {
    ViewCalled(Format("View SetPosition {0} {1} {2} {3}", nID, position.x, position.y, position.z));
}
void MatchServices::SetVisible(uint32_t nID, bool bVisible) {
    ViewCalled(Format("View SetVisible {0} {1}", nID, bVisible));
}
void MatchServices::ResetLook(uint32_t nID) {
    ViewCalled(Format("View ResetLook {0}", nID));
}

}  // namespace VoWorld
