/*
 * Starts and ends matches for scripts, answers their questions about the running match and the
 * last result, and fires events for them. Facts about the running match come from DungeonManager's
 * current match, positions from VoSceneView, and results from the record in MatchModule. The
 * helpers at the top decide what happens when something is missing: RunningMatch and CampOfObject
 * give null, which most callers turn into a default, while LastResult throws. A custom match is
 * built in a fixed order: the players, the local user's id, the match, then the call to the
 * script.
 */
#include <algorithm>
#include <utility>

#include "app/facade/custom_match.h"
#include "app/facade/modules.h"
#include "app/facade/util.h"
#include "base/events/match_records.h"
#include "base/events/view_records.h"
#include "match/manager.h"
#include "match/modes/replay.h"
#include "match/player_control.h"
#include "match/result/result_record.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "view/scene/scene_view.h"
#include "world/object/camp.h"
#include "world/object/registry.h"

namespace VoApp {

using VoView::VoSceneView;
using VoWorld::DungeonManager;
using VoWorld::PlayerControl;

namespace {

// Null between matches. The manager keeps the match, so ask again each time and don't store the
// pointer.
VoWorld::Dungeon* RunningMatch() {
    return DungeonManager::Instance().mCurDungeon.get();
}

// Null stands for three cases: no match, no object with that id, or an object without a camp
// component. Callers need only one test.
const VoWorld::ObjComCamp* CampOfObject(uint32_t id) {
    const VoWorld::Obj* object = RunningMatch() ? RunningMatch()->mObjManager->Get(id) : nullptr;
    return object ? object->mComCamp : nullptr;
}

// The hero in place 0 is the logged-in user's. Each of the others has his place as his user id.
Util::Player MakeCustomPlayer(const CustomDungeon::HeroData& data, uint32_t place) {
    auto player = std::make_shared<SMatchHero>();
    player->HeroInfo[HeroPubProp::ID] = data.nHeroID;
    player->HeroInfo[HeroPubProp::Level] = 1;
    player->nAIID = data.HeroAiID;
    // Set for the logged-in user as well, so his own slot decides which camp he plays in.
    player->nCamp = data.bIsTeam ? ObjCamp::Camp1 : ObjCamp::Camp2;
    // Returns before bAI and nProgress are set, so for the user these keep the values that
    // SMatchHero starts with. His hero isn't looked up in the role table here either.
    if (place == 0) {
        player->nUserID = LoginModule().mUserID;
        player->szName = LoginModule().mNickname;
        return player;
    }
    player->nUserID = place;
    // The other players are named after their heroes. A hero that isn't in the table throws, which
    // stops CreateLocalDungeon before it has touched the match manager.
    player->szName =
        Required(Loaded<VoScheme::SchemeRole>().Get(data.nHeroID), Format("hero {0}", data.nHeroID)).szName;
    player->bAI = true;
    player->nProgress = 100;
    return player;
}

// Throws while there is no result. A script that isn't sure can test GetCurCombatInfos first,
// which returns null instead.
const VoWorld::CombatRecord& LastResult() {
    return Required(MatchModule().mCurCombatRecord, "result of a match");
}

// The script that holds a player's result keeps the whole result alive.
Util::PlayerResult HoldResultOf(const VoWorld::PlayerCombatInfos* player) {
    // The pointer shares ownership of the record but points at the player inside it. So the player
    // must come from this very record, as it does when the caller got it through LastResult. Null
    // is handled apart, because otherwise the result would hold no player and still keep the
    // record alive.
    return player ? Util::PlayerResult(MatchModule().mCurCombatRecord, player) : nullptr;
}

}  // namespace

// ---- Making and ending matches

void Util::CreateDungeon(uint8_t nPlayModel, uint8_t nVersusType, uint32_t nGamePlayID, uint32_t nSceneID,
                         uint64_t nSeed) {
    DungeonManager::Instance().CreateDungeon(nPlayModel, nVersusType, nGamePlayID, nSceneID, nSeed);
}

void Util::CreateGuideDungeon() {
    DungeonManager::Instance().CreateDungeonGuide();
}

void Util::CreateGuideLocalDungeon() {
    DungeonManager::Instance().CreateDungeonGuideLocal();
}

void Util::CreateLocalDungeonWithHero(uint32_t nHeroID, uint32_t nHeadID, uint32_t nPlayModel, uint32_t nVersusType,
                                      const std::optional<std::vector<uint32_t>>& nProp,
                                      const std::optional<std::vector<uint32_t>>& nChips, bool bClone,
                                      const VoScheme::SScpGameSceneNode* sceneNode) {
    // A list that wasn't given is treated as an empty one.
    const std::vector<uint32_t> none;
    DungeonManager::Instance().CreateDungeonLocalWithHero(
        {nHeroID, nHeadID, nProp.value_or(none), nChips.value_or(none)}, static_cast<VoScheme::PlayModel>(nPlayModel),
        static_cast<VoWorld::VersusType>(nVersusType), bClone, sceneNode);
}

void Util::CreateLocalDungeon(const CustomDungeon& customDungeon) {
    std::vector<Player> players;
    // The place is the number of players so far, not the number of the slot. With the slots A,
    // empty, B, C the places are 0, 1 and 2, so B gets user id 1 and C gets 2. If the first slot
    // is empty, the next filled one becomes the user's.
    for (const auto& slot : customDungeon.HeroDataList)
        if (slot) players.push_back(MakeCustomPlayer(*slot, static_cast<uint32_t>(players.size())));
    // Has to come before the next line, which moves the list away. Without players there is no
    // front to read, so the local user's id stays as it was.
    if (!players.empty()) PlayerControl::Instance().SetLocalUserID(players.front()->nUserID, true, false, false);
    DungeonManager::Instance().CreateDungeonLocal(std::move(players), customDungeon.nDungeonID);
    // Not reached if an exception leaves one of the steps above, for example for an unknown hero.
    VoHelper::CallLuaFunc("OnCreateLocalDungeon");
}

void Util::SetAllPlayerReady() {
    DungeonManager::Instance().AllPlayerReady();
}

void Util::DungeonRelease() {
    DungeonManager::Instance().Release();
}

void Util::ExitReplay() {
    DungeonManager::Instance().ExitReplay();
}

void Util::SetReplayPlaySpeed(int32_t nSpeed) {
    // The cast gives null both for a match of another kind and when there is no match, so one test
    // covers both.
    if (auto* replay = dynamic_cast<VoWorld::DungeonReplay*>(RunningMatch())) replay->SetReplayScale(nSpeed);
}

void Util::SetDungeonGuideInfo(int32_t nIndex) {
    DungeonManager::Instance().SetDungeonGuideInfo(nIndex);
}

void Util::ResetDungeonGuideInfo() {
    DungeonManager::Instance().ResetDungeonGuideInfo();
}

void Util::AddGuideBuff(const std::string& szParam) {
    DungeonManager::Instance().AddGuideBuff(szParam);
}

void Util::DungeonGuidePause(bool bPause) {
    DungeonManager::Instance().DungeonGuidePause(bPause);
}

void Util::AddGuideSceneStaticObjects(uint32_t nID) {
    DungeonManager::Instance().AddGuideSceneStaticObjects(nID);
}

// ---- The running match

bool Util::IsInDungeon() {
    return RunningMatch() != nullptr;
}

VoWorld::DungeonStatusID Util::GetDungeonStatusID() {
    return RunningMatch() ? RunningMatch()->mCurStatus->mID() : VoWorld::DungeonStatusID::None;
}

uint32_t Util::GetDungeonSceneID() {
    return RunningMatch() ? RunningMatch()->mSceneScheme->nID : 0;
}

uint32_t Util::GetDungeonTickCount() {
    return RunningMatch() ? RunningMatch()->mTickCount : 0;
}

uint32_t Util::GetDungeonGamePlayID() {
    return RunningMatch() ? RunningMatch()->mGamePlayID : 0;
}

int32_t Util::GetScpSceneWinScore() {
    return RunningMatch() ? RunningMatch()->mDungeonScheme->nWinScore : 0;
}

bool Util::IsEnemy(uint32_t playID) {
    const VoWorld::ObjComCamp* camp = CampOfObject(playID);
    // Any camp other than the local player's counts as hostile. The object is tested first: an
    // unknown id gives false even if the user isn't in the match, and only an object with a camp
    // makes that throw. The user's camp comes from the list of match players, not from his object.
    return camp && camp->mCamp != Required(GetSelfMatchPlayer(), "local player in the match").nCamp;
}

uint32_t Util::GetObjCamp(uint32_t nObjID) {
    const VoWorld::ObjComCamp* camp = CampOfObject(nObjID);
    // 0 also stands for an object that doesn't exist or has no camp.
    return camp ? camp->mCamp : 0;
}

Vector3 Util::GetObjViewPos(uint32_t id) {
    // A script can't tell a missing view from one that stands at the origin, as both give zero.
    return VoSceneView::Instance().GetPosition(id, true).value_or(Vector3{});
}

Vector3 Util::GetBallPos(uint32_t ballID) {
    return VoSceneView::Instance().GetPosition(ballID, false).value_or(Vector3{});
}

bool Util::IsLocalClient(uint32_t id) {
    const VoView::ObjView* view = VoSceneView::Instance().GetObjView(id);
    return view && view->mIsLocalClient;
}

std::optional<std::vector<uint32_t>> Util::GetAllBallIDs() {
    const VoSceneView& scene = VoSceneView::Instance();
    // An empty list therefore means that the scene has an owner but no balls, which differs from
    // having no match at all.
    return scene.mOwner() ? std::optional(scene.GetAllBallIDs()) : std::nullopt;
}

bool Util::SkillIsCooldDown(SkillType nType) {
    return PlayerControl::Instance().IsCooldDown(nType);
}

int32_t Util::GetMaxHPWithPlayID(uint32_t nPlayID) {
    return PlayerControl::Instance().GetMaxHP(nPlayID);
}

int32_t Util::GerCurDungeonTime() {
    // This is the limit from the match's scheme, not the time played, so it doesn't change as the
    // match goes on.
    return RunningMatch() ? RunningMatch()->mDungeonScheme->nDungeonTime : -1;
}

std::vector<VoWorld::SFollowObjInfo> Util::GetFollowObjList() {
    // Throws without a match, unlike the questions above that fall back to a default; ask
    // IsInDungeon first.
    return Required(RunningMatch(), "match").mObjManager->GetFollowObjList();
}

// ---- The result of the last match

std::shared_ptr<VoWorld::CombatRecord> Util::GetCurCombatInfos() {
    return MatchModule().mCurCombatRecord;
}

uint32_t Util::GetMVPPlayerID() {
    return LastResult().nMVPPlayerID;
}

Util::PlayerResult Util::GetCombatMVPPlayer() {
    // Throws without a result, but gives null if the record has no player with the MVP's id.
    return HoldResultOf(LastResult().GetPlayerInfos(GetMVPPlayerID()));
}

Util::PlayerResult Util::GetPraisePlyerWithIndex(int32_t index) {
    const auto& players = LastResult().m_AllPlayerDungeonInfos;
    // Takes the first player whose nTopIndex equals the index; the order of the list doesn't
    // matter otherwise. With the values 3, 1, 2 and index 1 it finds the second player. The list
    // is a reference into the record, so the address taken below stays valid as long as the record
    // does.
    const auto found = std::ranges::find(players, index, &VoWorld::PlayerCombatInfos::nTopIndex);
    return HoldResultOf(found != players.end() ? &*found : nullptr);
}

bool Util::GetCurCombatLocalWin() {
    return LastResult().bWinTeam;
}

int32_t Util::GetCurCombatSelfScore() {
    return LastResult().nSelfScore;
}

int32_t Util::GetCurCombatEnemyScore() {
    return LastResult().nEnemyScore;
}

uint32_t Util::GetCombatUseTime() {
    return LastResult().nCombatUseTime;
}

// ---- Events on the client's bus

void Util::FireExecute(VoEventID nID, VoEventType nType, uint32_t nSrcID) {
    KyUtil::FireExecute(nID, nType, nSrcID);
}

void Util::FireEvent(uint16_t nEventID, uint8_t nSrcType, uint32_t nSrcID, std::shared_ptr<const IEventContext> context,
                     bool bFireAll) {
    EventEngine::Instance().FireExecute(static_cast<VoEventID>(nEventID), static_cast<VoEventType>(nSrcType), nSrcID,
                                        std::move(context), bFireAll);
}

void Util::ShowWaypoint(bool bShow, int32_t nUserID) {
    SWaypointContext waypoint;
    waypoint.bShow = bShow;
    // For a negative id nTargetID keeps the value the context starts with. 0 is passed on like any
    // other id.
    if (nUserID >= 0) waypoint.nTargetID = nUserID;
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::WayPoint, 0, waypoint);
}

void Util::BroadcastCombatEmojiWithAI(uint32_t userID, uint32_t emojiID) {
    SBroadcastContext face;
    face.nUserID = userID;
    face.nData1 = emojiID;
    // For this event the type is a BroadcastOptionType cast to fit the parameter, so a listener
    // must compare it with that enum. The source id is 0; the user who shows the face is named in
    // the context only.
    EventEngine::Instance().FireExecute(VoEventID::Broadcast, static_cast<VoEventType>(BroadcastOptionType::Face), 0,
                                        face);
}

}  // namespace VoApp
