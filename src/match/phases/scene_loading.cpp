/*
 * Loads a match stage by stage, driven by events. Start begins a stage, which ends in Finish, and
 * Finish reports it and starts the next one until Max is reached. Resource stages work through
 * m_loadIDs one at a time, view stages count down m_awaitedViews, and behaviour trees come one by
 * one with a pause in between. RoleRes must run before AI and PreResLoad, because it fills the
 * lists of trees and effects that they use. Subscriptions are cleared between stages, so a late
 * event can't advance the wrong one.
 */
#include "match/phases/scene_loading.h"

#include <algorithm>
#include <utility>

#include "base/log.h"
#include "base/resource_kinds.h"
#include "base/settings.h"
#include "match/dungeon.h"
#include "match/manager.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "match/resources.h"
#include "platform/frame_time.h"
#include "scheme/display/appearance.h"
#include "scheme/lobby/items.h"
#include "scheme/play/ai.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "world/hero/skin.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/scene/scene_objects_creator.h"
#include "world/scene/skills/scene_skill.h"

namespace VoWorld {

namespace {

// Both pauses are in seconds. treePause follows a behaviour tree that has finished loading, and
// guidePause holds the tutorial's loading screen once all is loaded.
constexpr double treePause = 0.2;
constexpr double guidePause = 2;

void AddOnce(std::vector<uint32_t>& list, uint32_t nResID) {
    if (!G::IsEmptyResID(nResID) && std::ranges::find(list, nResID) == list.end()) list.push_back(nResID);
}

void AddEffects(std::vector<uint32_t>& list, const SScpSkinResInfo& info) {
    const bool isGood = GlobalConfig::Instance().FXQualityGood;
    // The low-quality effect is taken only if the setting asks for it and there is one. With nFXID
    // 50 and nLowFXID 0, 50 is loaded at either quality.
    AddOnce(list, isGood || info.nLowFXID == 0 ? info.nFXID : info.nLowFXID);
    AddOnce(list, isGood || info.nLowEFXID == 0 ? info.nEFXID : info.nLowEFXID);
}

// The name under which a stage logs an unknown resource.
const char* LoaderName(DungeonLoadProgress stage) {
    if (stage == DungeonLoadProgress::SceneSkillRes) return "OnLoadSceneSkillRes";
    return stage == DungeonLoadProgress::PreResLoad ? "OnPreResLoad" : "OnObjResLoad";
}

// Steps by number, so a new stage must keep the numbering dense. After PreResLoad, 18, comes Max,
// 19, for which Start has nothing to do and IsLoading turns false.
DungeonLoadProgress Next(DungeonLoadProgress stage) {
    return static_cast<DungeonLoadProgress>(static_cast<uint8_t>(stage) + 1);
}

}  // namespace

void DungeonStatusLoadScene::Enter() {
    Start(DungeonLoadProgress::Scene);
}

void DungeonStatusLoadScene::Exit() {
    m_subscriptions.Clear();
}

void DungeonStatusLoadScene::Start(DungeonLoadProgress stage) {
    m_nCurProgress = stage;
    // The time reported for the first behaviour tree includes that of the stage RoleRes.
    if (stage != DungeonLoadProgress::AI) m_fTimeStart = FrameTime::realtimeSinceStartup;
    const SScpScene& scene = *m_Owner.mSceneScheme;
    switch (stage) {
        case DungeonLoadProgress::Scene:
            return LoadScene();
        case DungeonLoadProgress::BGMusic:
            return Load({scene.nBGMResID});
        case DungeonLoadProgress::RoleRes:
            GetPreLoadResIDs();
            return Load(m_ObjResLoadIDs);
        case DungeonLoadProgress::AI:
            return LoadNextTree();
        case DungeonLoadProgress::Role:
            m_Owner.CreateRoles(m_Owner.mPlayModel);
            return AwaitViews(RoleViews());
        case DungeonLoadProgress::Ball:
            for (uint32_t i = 0; i < m_Owner.mDungeonScheme->nBallCount; ++i)
                m_Owner.CreateBall({0, 0}, {G::UNIT, 0}, ObjComType::Ball, scene.nBallResID);
            return AwaitViews(m_Owner.mObjManager->mBallList.size());
        case DungeonLoadProgress::Goal:
            return AwaitViews(m_Owner.CreateGoal());
        case DungeonLoadProgress::Goalie:
            m_Owner.CreateGoalie();
            return AwaitViews(m_Owner.mGroundManager->mGoals.size());
        case DungeonLoadProgress::StaticObjs:
            return CreateNextStaticObject();
        case DungeonLoadProgress::SceneSkillRes:
            return Load(GetSceneSkillResIDs());
        case DungeonLoadProgress::PreResLoad:
            return Load(m_FXLoadResIDs);
        default:
            return;
    }
}

void DungeonStatusLoadScene::Report() {
    SetProgress(m_nCurProgress, FrameTime::realtimeSinceStartup - m_fTimeStart);
}

void DungeonStatusLoadScene::Finish() {
    // Clearing first keeps out further events of the finished stage. The report may lead to the
    // status being left, so the next stage starts only if this status is still the current one.
    m_subscriptions.Clear();
    Report();
    if (!IsLeft()) Start(Next(m_nCurProgress));
}

bool DungeonStatusLoadScene::IsLeft() const {
    return m_Owner.mCurStatus != this;
}

void DungeonStatusLoadScene::SetProgress(DungeonLoadProgress progress, double fCost) {
    ClientMatch::Instance().SendProgress(progress, fCost);
}

bool DungeonStatusLoadScene::OnEventExecute(VoEventID nEventID, VoEventType, uint32_t, const IEventContext*) {
    if (nEventID == VoEventID::Scp) {
        // The tree is loaded. The timer restarts here and serves both the pause and the time
        // reported for the next tree, which thus includes the pause.
        m_bLoadingAI = true;
        m_fTimeStart = FrameTime::realtimeSinceStartup;
    } else if (nEventID != VoEventID::ObjView) {
        LoadNext();  // the last resource has loaded, or has failed to
    } else {
        --m_awaitedViews;
        if (m_nCurProgress == DungeonLoadProgress::Role)
            TRACE::LogWarning("DungeonStatusLoadScene::OnEventExecute Role Load Done ... Count={0}", m_awaitedViews);
        CheckViews();
    }
    return true;
}

void DungeonStatusLoadScene::Update() {
    if (!m_bLoadingAI || FrameTime::realtimeSinceStartup - m_fTimeStart <= treePause) return;
    m_bLoadingAI = false;
    LoadNextTree();
}

void DungeonStatusLoadScene::LoadScene() {
    IResources* resources = DungeonManager::Instance().mResources;
    if (!resources) return Finish();
    const uint32_t nResID = m_Owner.mSceneScheme->nResID;
    // Scene is the first stage, so m_loadIDs is still empty, and either event leads through
    // LoadNext straight to Finish.
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::SceneView, VoEventType::SceneLoadDone);
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Resource, VoEventType::ResLoadError, nResID);
    resources->LoadScene(nResID);
}

void DungeonStatusLoadScene::Load(const std::vector<uint32_t>& resIDs) {
    m_loadIDs.assign(resIDs.begin(), resIDs.end());
    std::erase_if(m_loadIDs, G::IsEmptyResID);
    LoadNext();
}

void DungeonStatusLoadScene::LoadNext() {
    // The last resource's two subscriptions go first, so that its other event can't move the queue
    // on again.
    m_subscriptions.Clear();
    IResources* resources = DungeonManager::Instance().mResources;
    if (!resources) m_loadIDs.clear();
    while (!m_loadIDs.empty()) {
        const uint32_t nResID = m_loadIDs.front();
        m_loadIDs.pop_front();
        if (resources->IsKnown(nResID)) {
            m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Resource, VoEventType::ResLoadDone, nResID);
            m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Resource, VoEventType::ResLoadError, nResID);
            resources->Load(nResID);
            return;
        }
        TRACE::LogError("{0} 预加载资源时没有找到对应的资源配置，资源ID为:{1}", LoaderName(m_nCurProgress), nResID);
    }
    Finish();
}

// The progress of a behaviour tree is reported when it begins to load, not when it is done.
void DungeonStatusLoadScene::LoadNextTree() {
    while (!m_AIID.empty()) {
        const uint32_t nAIID = m_AIID.front();
        m_AIID.pop_front();
        // The first tree moves AI, 4, to AI1, 5, and the sixth arrives at AI6, 10. A seventh or
        // later tree is reported as AI6 again, so that it doesn't run into AIDone.
        m_nCurProgress = std::min(Next(m_nCurProgress), DungeonLoadProgress::AI6);
        m_subscriptions.Clear();
        m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Scp, VoEventType::AILoadDone, nAIID);
        const bool isComing = m_Owner.Scp<SchemeAI>().LoadAI(nAIID);
        Report();
        // A tree that isn't coming fires no event, so the loop goes on to the next one at once.
        if (isComing || IsLeft()) return;
    }
    m_nCurProgress = DungeonLoadProgress::AIDone;
    Finish();
}

// A view fires ObjResLoadDone even if it has nothing to show, but one that threw may not.
void DungeonStatusLoadScene::AwaitViews(size_t count, uint32_t nSrcID) {
    m_subscriptions.Clear();
    // Without a working view no events are expected, so a count of 0 lets CheckViews end the wait
    // at once.
    m_awaitedViews = m_Owner.HasWorkingView() ? count : 0;
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::ObjView, VoEventType::ObjResLoadDone, nSrcID);
    CheckViews();
}

void DungeonStatusLoadScene::CheckViews() {
    if (m_awaitedViews > 0) return;
    // StaticObjs awaits one object at a time, so a count of 0 here means only that the latest
    // object is done.
    if (m_nCurProgress == DungeonLoadProgress::StaticObjs)
        CreateNextStaticObject();
    else
        Finish();
}

void DungeonStatusLoadScene::CreateNextStaticObject() {
    const std::vector<uint32_t>& objects = m_Owner.mSceneScheme->nSceneObjects;
    if (m_staticObjects == objects.size()) return Finish();
    const uint32_t nResID = SceneObjectsCreator::GetResID(objects[m_staticObjects], m_Owner);
    // The index moves on whether or not an object is made. One that is made and has a resource is
    // waited for by its own ID; otherwise the next is created at once, by recursion.
    const Obj* made = m_Owner.CreateStaticObjects(m_staticObjects++);
    if (made && nResID != 0)
        AwaitViews(1, made->mID);
    else
        CreateNextStaticObject();
}

// Collects what has to be loaded for the heroes. It also gives a behaviour tree and a skin to players who have none.
void DungeonStatusLoadScene::GetPreLoadResIDs() {
    // An unknown hero, or a skin item that isn't found, ends the whole loop: the players after him
    // add nothing, and loading goes on with what was gathered so far.
    for (const auto& player : ClientMatch::Instance().mMatchPlayers.heros) {
        const SScpRole* role = m_Owner.Scp<SchemeRole>().Get(player->nHeroID());
        if (!role) {
            TRACE::LogError("DungeonStatusLoadScene::GetPreLoadResIDs Scheme Not Found, Hero ID={0}",
                            player->nHeroID());
            return;
        }
        if (player->nAIID == 0 && !role->nAIID.empty()) {
            // One draw from the match's generator for each player without a tree whose role has
            // some to offer, so the order of the players decides who gets which. With three trees,
            // Range is asked for 0 to 2.
            const int32_t index = m_Owner.mMT.Range(0, static_cast<int32_t>(role->nAIID.size()) - 1);
            player->nAIID = role->nAIID[static_cast<size_t>(index)];
        }
        if (player->nAIID != 0 && std::ranges::find(m_AIID, player->nAIID) == m_AIID.end())
            m_AIID.push_back(player->nAIID);
        // A player's skin is stored as the ID of an item, and the item then names the skin itself.
        // The default has to be set before the look-up below.
        if (player->nSkinID() == 0) player->HeroInfo[HeroPubProp::Skin] = role->nDefaultSkinItemID;
        const SScpItem* item = m_Owner.Scp<SchemeItem>().Get(player->nSkinID());
        if (!item) {
            TRACE::LogError("DungeonStatusLoadScene::GetPreLoadResIDs Item Scheme Not Found, Item ID={0}",
                            player->nSkinID());
            return;
        }
        GetPreLoadResIDWithHero(role->nID, item->nSkinID(), role->nFollowID);
    }
}

void DungeonStatusLoadScene::GetPreLoadResIDWithHero(uint32_t nHeroID, uint32_t nSkinID, uint32_t nFollowID) {
    const SScpHeroSkin* skin = m_Owner.Scp<SchemeHeroSkin>().Get(nSkinID);
    if (!skin) {
        TRACE::LogError("DungeonStatusLoadScene::GetPreLoadResIDs HeroSkin Scheme Not Found, Skin ID={0}", nSkinID);
        return;
    }
    // The follower wears the skin that goes with his hero's. Passing 0 as his own follower ends
    // the recursion after one level.
    if (nFollowID != 0) GetPreLoadResIDWithHero(nFollowID, skin->nFollowSkinID, 0);
    AddOnce(m_ObjResLoadIDs, skin->nModelID);
    for (const uint32_t nResID : skin->nMaterialID)
        AddOnce(m_ObjResLoadIDs, nResID);
    for (const uint32_t nInfoID : m_Owner.Scp<SchemePreLoadRes>().Get(nHeroID, nSkinID)) {
        if (const SScpSkinResInfo* info = m_Owner.Scp<SchemeSkinResInfo>().Get(nHeroID, nSkinID, nInfoID))
            AddEffects(m_FXLoadResIDs, *info);
        else
            TRACE::LogError("DungeonStatusLoadScene::GetPreLoadResIDs 没有找到对应的配置，配置ID为{0}", nInfoID);
    }
}

std::vector<uint32_t> DungeonStatusLoadScene::GetSceneSkillResIDs() const {
    std::vector<uint32_t> resIDs;
    for (const uint32_t nResID : m_Owner.mSceneSkillManager->GetResIDs())
        AddOnce(resIDs, nResID);
    return resIDs;
}

// A hero or follower fires ObjResLoadDone once for its model and once for each material.
size_t DungeonStatusLoadScene::RoleViews() const {
    size_t count = 0;
    for (const Obj* obj : *m_Owner.mObjManager) {
        if (obj->mType != ObjType::Role) continue;
        const std::vector<uint32_t>& materials = obj->mComSkin->m_skinScp->nMaterialID;
        // Materials with ID 0 are not waited for. A hero with the materials 7, 0 and 9 counts as 1
        // + 3 - 1 = 3.
        count += 1 + materials.size() - static_cast<size_t>(std::ranges::count(materials, 0u));
    }
    return count;
}

void DungeonStatusLoadScene_Local::SetProgress(DungeonLoadProgress progress, double) {
    // LoadPercent rounds down: Scene gives 1 * 100 / 18 = 5 percent, and PreResLoad gives 100.
    ClientMatch::Instance().UpdateProgress(PlayerControl::Instance().mLocalID, LoadPercent(progress));
    EventEngine::Instance().FireExecute(VoEventID::Clients, VoEventType::LoadProgressUpdate);
    if (progress == DungeonLoadProgress::PreResLoad) OnLoaded();
}

void DungeonStatusLoadScene_Local::StartCombat() {
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatReadyFromBattleServer);
    m_Owner.mNextStatusID = m_combatStatusID;
}

void DungeonStatusLoadScene_Guide::Update() {
    DungeonStatusLoadScene_Local::Update();
    if (!bWait) return;
    // Unscaled time keeps the pause at two real seconds, whatever the game's speed. bWait is
    // cleared before StartCombat, so the combat is started once.
    nTime += FrameTime::unscaledDeltaTime;
    if (nTime <= guidePause) return;
    bWait = false;
    StartCombat();
}

}  // namespace VoWorld
