#include "support/match_services.h"

#include <algorithm>

#include "base/format.h"
#include "match/lock_step.h"
#include "match/match_client.h"
#include "platform/frame_time.h"
#include "scheme/appearance.h"
#include "scheme/roles.h"
#include "world/creation_records.h"
#include "world/obj.h"

namespace VoWorld {

MatchServices::MatchServices(const std::vector<std::string>& rows) : m_Tables(rows) {
    VoHelper::mLua = this;
    DungeonManager::Instance().mSceneView = this;
    ClientMatch::Instance().mBattleLink = this;
    ClientLogin::Instance().mUserID = 100;
}

MatchServices::~MatchServices() {
    mOnScript = nullptr;
    DungeonManager::Instance().Release();
    UpdateCenter::Instance().Update();  // frees the match
    DungeonManager::Instance().mSceneView = nullptr;
    ClientMatch::Instance().Release();
    LockStepMgr::Instance().Release();
    EventEngine::Instance().Release();
    VoHelper::mLua = nullptr;
}

Dungeon* MatchServices::Practice(VersusType nVersusType, uint32_t nSceneID) {
    const SScpGameSceneNode node{.nGamePlayID = static_cast<uint32_t>(nVersusType), .nSceneID = nSceneID};
    SLocalHero player{.nHeroID = 1, .nHeadID = 1};
    player.nProp.resize(HeroPubProp::Max - HeroPubProp::Exp);
    player.nProp[HeroPubProp::Level - HeroPubProp::Exp] = 1;
    DungeonManager::Instance().CreateDungeonLocalWitHero(player, PlayModel::Local, nVersusType, true, &node);
    return DungeonManager::Instance().mCurDungeon.get();
}

void MatchServices::StartLoad() {
    EventEngine::Instance().FireExecute(VoEventID::Clients, VoEventType::StartLoad, 0, nullptr, true);
}

void MatchServices::Frame(double seconds) {
    FrameTime::unscaledDeltaTime = seconds;
    FrameTime::realtimeSinceStartup += seconds;
    UpdateCenter::Instance().Update();
}

bool MatchServices::Has(const std::string& call) const {
    return Count(call) > 0;
}
size_t MatchServices::Count(const std::string& call) const {
    return static_cast<size_t>(std::count_if(mCalls.begin(), mCalls.end(),
                                             [&call](const std::string& each) { return each.starts_with(call); }));
}

ScriptValue MatchServices::CallLuaFunc(std::string_view funcName, std::span<const ScriptValue>) {
    mCalls.emplace_back(funcName);
    if (mOnScript) mOnScript(funcName);
    return {};
}
void MatchServices::FreshUI(std::span<const ScriptValue> args) {
    CallLuaFunc(std::get<std::string>(args[0]), args);
}

void MatchServices::SendMsg(MSGID id, std::span<const uint8_t> body) {
    mCalls.push_back(Format("SendMsg {0} {1}", id, body.size()));
}

void MatchServices::Created(const Obj& obj, const std::string& call) {
    mCalls.push_back(call);
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ObjResLoadDone, obj.mID, nullptr, true);
}
void MatchServices::CreateRole(Obj& obj, uint32_t camp, const SScpRole& scp, const SScpHeroSkin& skinScp,
                               bool bFollow) {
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
void MatchServices::ResetWithId(uint32_t nID) {
    mCalls.push_back(Format("View ResetWithId {0}", nID));
}

}  // namespace VoWorld
