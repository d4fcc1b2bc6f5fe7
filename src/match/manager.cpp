/*
 * Makes the current match, passes calls on to it and ends it. Each way of making one first refuses
 * if mCurDungeon is set, and ends in Start, which runs Create and keeps the match only on success.
 * On the way, network and local matches also set up shared state, such as the hero list in
 * ClientMatch or the local user in PlayerControl. Release and ExitReplay both go through End,
 * which releases the match and hands it to UpdateCenter. Pausing and the steering of the tutorial
 * reach the match by a direct call or through its event engine.
 */
#include "match/manager.h"

#include <algorithm>
#include <utility>

#include "base/events/match_records.h"
#include "base/log.h"
#include "base/math/random.h"
#include "base/script_bridge.h"
#include "match/modes/local_match.h"
#include "match/modes/record_file.h"
#include "match/modes/replay.h"
#include "match/modes/tutorial.h"
#include "match/online/match_client.h"
#include "match/online/network_match.h"
#include "match/player_control.h"
#include "net/links/manager.h"
#include "scheme/play/guide.h"
#include "scheme/play/roles.h"
#include "world/scene/scene_objects_creator.h"

namespace VoWorld {

namespace {

// Picks random AI heroes for all places of a match but the player's.
std::vector<std::shared_ptr<SMatchHero>> DrawHeroes(const SLocalHero& player, uint32_t nTeamSize, bool bClone) {
    // The pool leaves out the player's own role and must still hold one role for each other place,
    // even when bClone makes the draw unnecessary. A team size of 3 needs 2 * 3 - 1 = 5 roles. An
    // empty result means failure.
    std::vector<const SScpRole*> roles = Scp<SchemeRole>().GetAll(false);
    std::erase_if(roles, [&player](const SScpRole* role) { return role->nID == player.nHeroID; });
    const uint32_t count = 2 * nTeamSize - 1;
    if (roles.size() < count) {
        TRACE::LogError("DungeonManager::CreateDungeonLocalWitHero {0} roles for {1} heroes", roles.size(), count);
        return {};
    }
    // Shuffles in one pass: the entry at i changes places with one from 0 to i, itself included.
    // The loop below takes the first count entries, so none is drawn twice.
    for (size_t i = 0; i < roles.size(); ++i)
        std::swap(roles[i], roles[ClientChance().UInt64() % (i + 1)]);
    std::vector<std::shared_ptr<SMatchHero>> heroes;
    for (uint32_t i = 1; i <= count; ++i) {
        const SScpRole& role = bClone ? *Scp<SchemeRole>().Get(player.nHeroID) : *roles[i - 1];
        auto hero = std::make_shared<SMatchHero>();
        hero->HeroInfo[HeroPubProp::ID] = role.nID;
        hero->HeroInfo[HeroPubProp::Level] = 1;
        // AI heroes have no login, so their place in the list, from 1 to count, serves as their
        // user id.
        hero->nUserID = i;
        hero->szName = role.szName;
        hero->bAI = true;
        hero->nProgress = 100;
        hero->nHeadID = 1;
        // The player takes a place in Camp1, so one AI hero fewer goes there: with a team size of
        // 3, heroes 1 and 2 join Camp1, and 3, 4 and 5 join Camp2.
        hero->nCamp = i < nTeamSize ? ObjCamp::Camp1 : ObjCamp::Camp2;
        heroes.push_back(std::move(hero));
    }
    return heroes;
}

}  // namespace

DungeonManager& DungeonManager::Instance() {
    static DungeonManager manager;
    return manager;
}

// Returns true, and logs which caller was refused, when a match exists. Callers ask before they
// touch shared state, or a refused call would disturb the running match.
bool DungeonManager::HasMatch(const char* szCaller) const {
    if (mCurDungeon) TRACE::LogError("DungeonManager::{0} 创建了重复的战斗！！！！", szCaller);
    return mCurDungeon != nullptr;
}

// Takes ownership of the match. mCurDungeon is set only after Create has succeeded, so code that
// runs inside Create can't find the new match there.
bool DungeonManager::Start(std::unique_ptr<Dungeon> match, const SDungeonInit& init) {
    if (match->Create(init)) {
        mCurDungeon = std::move(match);
        return true;
    }
    // A match whose Create failed still gets its Release before it is destroyed at the return, and
    // mCurDungeon stays null.
    match->Release();
    return false;
}

Dungeon* DungeonManager::CreateDungeon(uint8_t nPlayModel, uint8_t nVersusType, uint32_t nGamePlayID, uint32_t nSceneID,
                                       uint64_t nSeed) {
    if (HasMatch("CreateDungeon")) return nullptr;
    PlayerControl::Instance().SetLocalUserID(ClientLogin::Instance().mUserID, true, false, false);
    const SDungeonInit init{static_cast<PlayModel>(nPlayModel), static_cast<VersusType>(nVersusType), nGamePlayID,
                            nSceneID, nSeed};
    // The cast above accepts any number, so an unknown play model is caught here, before a match
    // is made. Quick and Custom themselves are allowed.
    if (init.nPlayModel < PlayModel::Quick || init.nPlayModel > PlayModel::Custom) {
        TRACE::LogError("DungeonManager::CreateDungeon Type Unkown, Dungeon Type={0}, Match Type={1}", nPlayModel,
                        nVersusType);
        return nullptr;
    }
    Start(std::make_unique<DungeonLS>(), init);
    // HasMatch has shown that there was no match before, so this is the new one, or null if Start
    // failed. The manager keeps ownership.
    return mCurDungeon.get();
}

void DungeonManager::CreateDungeonReplay(std::string_view szCR, std::string* failure) {
    if (HasMatch("CreateDungeonReplay")) return;
    std::optional<SDungeonReplayInit> init = GetDungeonReplayInit(szCR, failure);
    // The test for init comes first, because without it there are no frames to move. The frames go
    // to the match's constructor, while Create gets only the SDungeonInit.
    if (!init || !Start(std::make_unique<DungeonReplay>(std::move(init->frameList)), *init)) {
        TRACE::LogError("DungeonManager::CreateDungeonReplay Create return false ...");
        return;
    }
    // Fired in this order, and only once Start has stored the match, so a handler that looks in
    // mCurDungeon finds it.
    for (const auto type : {VoEventType::MatchDone, VoEventType::MatchSuccess, VoEventType::WaitStartLoad})
        EventEngine::Instance().FireExecute(VoEventID::Clients, type);
}

// Sets the fixed lengths of frame and tick and turns mNetTcp off, since ClientMatch may still hold
// the values of an earlier network match.
bool DungeonManager::BeginLocal(const char* szCaller) const {
    if (HasMatch(szCaller)) return false;
    ClientMatch::Instance().SetLS(FRAME_LENGTH, TICK_LENGTH, false);
    return true;
}

// The heroes go into ClientMatch before Start, so they are in place while Create runs. The seed is
// replaced by the scene's id, whatever init held, so matches on one scene start from the same
// seed. DrawHeroes uses ClientChance and doesn't depend on it.
void DungeonManager::StartLocal(std::vector<std::shared_ptr<SMatchHero>> heroes, SDungeonInit init) {
    ClientMatch::Instance().SetHeroList(std::move(heroes));
    init.nSeed = init.nSceneID;
    if (!Start(std::make_unique<DungeonLocal>(), init))
        TRACE::LogError("DungeonManager::CreateDungeonLocal Create return false ...");
}

// StartLocal can't be used here, as it makes a DungeonLocal and not a DungeonGuide. The order is
// the same, heroes before Start, and nSceneID is given twice because it is the seed as well. The
// script function is called only when the match is stored.
void DungeonManager::CreateDungeonGuide() {
    if (!BeginLocal("CreateDungeonGuide")) return;
    ClientMatch::Instance().SetHeroList(DungeonGuide::MakeGuideMatchHero());
    const SScpGuideDungeon& scheme = Scp<SchemeGuideDungeon>().Get();
    const SDungeonInit init{static_cast<PlayModel>(scheme.nPlayModel), static_cast<VersusType>(scheme.nVersusType),
                            scheme.nDungeonID, scheme.nSceneID, scheme.nSceneID};
    if (Start(std::make_unique<DungeonGuide>(), init))
        VoHelper::CallLuaFunc("CreateDungeonGuideDone");
    else
        TRACE::LogError("DungeonManager::CreateDungeonGuide Create return false ...");
}

// No seed is named, because StartLocal sets it. MakeGuideLocalMatchHero also sets the local user
// in PlayerControl, which CreateDungeonLocal does itself.
void DungeonManager::CreateDungeonGuideLocal() {
    if (!BeginLocal("CreateDungeonGuideLocal")) return;
    const SchemeGuideDungeon& scheme = Scp<SchemeGuideDungeon>();
    StartLocal(DungeonLocal::MakeGuideLocalMatchHero(), {.nPlayModel = static_cast<PlayModel>(scheme.nPlayModel),
                                                         .nVersusType = static_cast<VersusType>(scheme.nVersusType),
                                                         .nGamePlayID = scheme.m_nGuideLocalDungeonID,
                                                         .nSceneID = scheme.m_nGuideLocalSceneID});
}

void DungeonManager::CreateDungeonLocal(std::vector<std::shared_ptr<SMatchHero>> matchHeroList, uint32_t sceneID) {
    if (!BeginLocal("CreateDungeonLocal")) return;
    // Three against three takes six heroes. A shorter list is refused before the local user or the
    // hero list is changed; a longer one passes.
    if (matchHeroList.size() < 6) {
        TRACE::LogError("ungeonManager::CreateDungeon 设置数据长度不对 ...");
        return;
    }
    PlayerControl::Instance().SetLocalUserID(ClientLogin::Instance().mUserID, true, false, false);
    StartLocal(std::move(matchHeroList), {.nPlayModel = PlayModel::Competitive,
                                          .nVersusType = VersusType::_3VS3,
                                          .nGamePlayID = 3,
                                          .nSceneID = sceneID});
}

void DungeonManager::CreateDungeonLocalWithHero(const SLocalHero& player, PlayModel nPlayModel, VersusType nVersusType,
                                                bool bClone, const SScpGameSceneNode* sceneNode) {
    if (!BeginLocal("CreateDungeonLocalWitHero")) return;
    // The copy_n below reads propCount values, so a shorter list would be read past its end. An
    // empty list skips the copy, and surplus values are ignored. The role must exist too, because
    // DrawHeroes dereferences it when bClone is set.
    const size_t propCount = HeroPubProp::Max - HeroPubProp::Exp;
    const bool isWhole = player.nProp.empty() || player.nProp.size() >= propCount;
    const bool isVersus = nVersusType > VersusType::None && nVersusType < VersusType::Max;
    if (!sceneNode || !isWhole || !isVersus || !Scp<SchemeRole>().Get(player.nHeroID)) {
        TRACE::LogError("DungeonManager::CreateDungeonLocalWitHero Hero ID={0}, Prop Count={1}, Versus Type={2}, {3}",
                        player.nHeroID, player.nProp.size(), nVersusType, sceneNode ? "Scene" : "No Scene");
        return;
    }
    // The number behind the versus type is used directly as the size of a team.
    const auto nTeamSize = static_cast<uint32_t>(nVersusType);
    std::vector<std::shared_ptr<SMatchHero>> heroes = DrawHeroes(player, nTeamSize, bClone);
    // DrawHeroes has already logged the reason. A successful draw is not empty, since even a team
    // of one has an opponent.
    if (heroes.empty()) return;

    const ClientLogin& login = ClientLogin::Instance();
    auto local = std::make_shared<SMatchHero>();
    local->HeroInfo[HeroPubProp::ID] = player.nHeroID;
    local->HeroInfo[HeroPubProp::Level] = 1;
    if (!player.nProp.empty()) std::copy_n(player.nProp.begin(), propCount, &local->HeroInfo[HeroPubProp::Exp]);
    local->nUserID = login.mUserID;
    local->szName = login.mNickname;
    local->nHeadID = player.nHeadID;
    local->nCamp = ObjCamp::Camp1;
    local->ChipAry = player.nChipIDs;
    // Fills the place that DrawHeroes left open in Camp1: with a team size of 3 the list now holds
    // six heroes, three in each camp.
    heroes.insert(heroes.begin(), std::move(local));

    PlayerControl::Instance().SetLocalUserID(login.mUserID, true, false, false);
    StartLocal(std::move(heroes), {.nPlayModel = nPlayModel,
                                   .nVersusType = nVersusType,
                                   .nGamePlayID = sceneNode->nGamePlayID,
                                   .nSceneID = sceneNode->nSceneID});
}

// A script that is called while the match is being released may ask to end it a second time.
bool DungeonManager::CanEnd() const {
    return mCurDungeon && !mCurDungeon->IsReleased();
}

// The match stays in mCurDungeon during its Release, because the scripts and views that it calls look there.
void DungeonManager::End() {
    mCurDungeon->Release();
    // The end may come from inside the match's own tick, so destroying the match here would free
    // an object whose method is still running. UpdateCenter takes it over instead.
    UpdateCenter::Instance().Retire(std::move(mCurDungeon));
}

// A second call during the match's Release returns at CanEnd, so it doesn't repeat the steps
// below. DungeonRelease is fired last, when End is through.
void DungeonManager::Release() {
    if (!CanEnd()) return;
    End();
    NetClientManager::Instance().ReleaseNetClient(NetClientID::Combat);
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::DungeonRelease);
}

// CombatRelease is fired while the match is still unreleased and in mCurDungeon, DungeonRelease
// only after End. Handlers that need the match belong to the first.
void DungeonManager::ExitReplay() {
    if (!CanEnd()) return;
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatRelease);
    End();
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::DungeonRelease);
}

// Frames that still wait in LockStepMgr are dropped before the event, so whatever its handlers
// start begins with an empty queue.
void DungeonManager::AllPlayerReady() {
    LockStepMgr::Instance().ClearServerFrame();
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatReadyFromBattleServer);
}

// The flag is kept even when there is no match, so it is already right when one is made later.
void DungeonManager::OnPause(bool bPause) {
    mIsPaused = bPause;
    if (mCurDungeon) mCurDungeon->OnPause(bPause);
}

void DungeonManager::SetDungeonGuideInfo(int32_t nIndex) {
    // The cast gives null both when there is no match and when it is of another type, so one test
    // covers both. The next two methods rely on the same.
    if (auto* tutorial = dynamic_cast<DungeonGuide*>(mCurDungeon.get())) tutorial->SetDungeonGuideInfo(nIndex);
}

void DungeonManager::ResetDungeonGuideInfo() {
    if (auto* tutorial = dynamic_cast<DungeonGuide*>(mCurDungeon.get())) tutorial->ResetDungeonGuideInfo();
}

void DungeonManager::AddGuideBuff(std::string_view szParam) {
    if (auto* tutorial = dynamic_cast<DungeonGuide*>(mCurDungeon.get())) tutorial->AddGuideBuff(szParam);
}

// Unlike OnPause, this leaves mIsPaused alone and uses the match's own event engine, not the
// global one. It isn't tied to the tutorial: DungeonStatusCombat_Local subscribes to this event
// too.
void DungeonManager::DungeonGuidePause(bool bPause) {
    if (!mCurDungeon) return;
    SCombatPauseContext context;
    context.bPause = bPause;
    mCurDungeon->mEventEngine->FireExecute(VoEventID::Combat, VoEventType::CombatPause, 0, context);
}

// Needs a match but not the tutorial: the objects are created for whichever match is current.
void DungeonManager::AddGuideSceneStaticObjects(uint32_t nID) {
    if (mCurDungeon) SceneObjectsCreator::Create(nID, *mCurDungeon, false);
}

}  // namespace VoWorld
