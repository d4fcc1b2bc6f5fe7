/*
 * Runs the time after the combat as a chain of timed phases: Delay, EndPreview, MVP, MVPSlow and
 * at last None. Update turns real frame time into fixed ticks, and Step compares the time spent in
 * the phase with its limit and starts the next one. An event from the camera can cut MVP short,
 * and a jump request ends the chain once Delay is over. StartPreview leaves work for the following
 * frame in m_losers and m_nPreviewID, which the next Update, or StartMVP before it, uses up.
 */
#include "match/phases/combat_end.h"

#include <algorithm>
#include <utility>

#include "base/events/view_commands.h"
#include "base/log.h"
#include "base/math/random.h"
#include "base/script_bridge.h"
#include "match/dungeon.h"
#include "match/manager.h"
#include "match/player_control.h"
#include "match/result/scoring.h"
#include "platform/frame_time.h"
#include "scheme/play/scenes.h"
#include "world/hero/followers.h"
#include "world/object/camp.h"
#include "world/object/registry.h"
#include "world/scene_view.h"

namespace VoWorld {

namespace {

// Phase lengths in milliseconds. If nothing is skipped, CombatRelease comes after about 2500 +
// 3000 + 10000 + 2000 = 17500.
constexpr uint32_t delayTime = 2500;
constexpr uint32_t previewTime = 3000;
constexpr uint32_t mvpTime = 10000;
constexpr uint32_t mvpSlowTime = 2000;
constexpr int32_t followerDistance = 1100;  // from a winner, whom his dog must not hide

void AnnounceEnding(VoEventType type) {
    EventEngine::Instance().FireExecute(VoEventID::Combat, type);
}

void PlayWinPose(const Obj& obj) {
    obj.FireView(VoEventType::ActionAnim,
                 ObjCommandViewActionAnim{.animType = ObjAnimType::WinPose, .skinAnimType = ESkinAnimType::Win});
}

}  // namespace

void DungeonStatusCombatEnd::Enter() {
    m_clock.Start();
    PlayerControl::Instance().bShowRoleLine = false;
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Camera, VoEventType::JumpCombatMVP);
    ISceneView* view = m_Owner.mSceneView;
    // What follows changes just the picture, so a match without a view needs none of it.
    if (!view) return;
    for (const Obj* hero : m_Owner.Heroes()) {
        view->ResetLook(hero->mID);
        for (const Obj* follower : Followers(*hero))
            view->ResetLook(follower->mID);
    }
    for (const Obj* ball : m_Owner.mObjManager->mBallList)
        view->SetVisible(ball->mID, false);
}

void DungeonStatusCombatEnd::Exit() {
    m_subscriptions.Clear();
}

// A jump is merely noted here and acted on in Step, so one that comes during Delay waits for the
// end of that phase. The other event is CameraMVPDone, which counts in MVP alone: if the time
// limit has already started MVPSlow, a late one doesn't start it again.
bool DungeonStatusCombatEnd::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext*) {
    if (nSrcType == VoEventType::JumpCombatMVP)
        m_bJump = true;
    else if (m_Type == EndStatusType::MVP)
        StartMVPSlow();
    return true;
}

// These phases run in real time, even while the picture is slowed down.
void DungeonStatusCombatEnd::Update() {
    // This and the camera call come before the ticks, because a tick may run StartPreview, whose
    // losers and camera must wait for the next frame.
    HideLosers();
    if (const uint32_t nPreviewID = std::exchange(m_nPreviewID, 0))
        VoHelper::CallLuaFunc("OnChangeCameraToPreview", {int64_t{nPreviewID}, Vector3{}});
    // The clock counts in thousandths of a tick's milliseconds. If a tick were 50 long, step would
    // be 50000; 120000 collected would give two ticks and leave 20000 for the next frame.
    const int64_t step = int64_t{m_clock.mTickLength} * 1000;
    m_clock.Add(FrameTime::unscaledDeltaTime);
    // A tick can fire CombatRelease, whose listeners may change the match's status, so this is
    // checked again before each further tick.
    for (; m_clock.m_nUpdateTimePass >= step && m_Owner.mCurStatus == this; m_clock.m_nUpdateTimePass -= step)
        Step(m_clock.mTickLength);
}

void DungeonStatusCombatEnd::Step(uint32_t nDeltaTime) {
    // None is below Delay, so a jump can't release the match a second time.
    if (m_bJump && m_Type > EndStatusType::Delay) return Release();
    m_nCurTime += nDeltaTime;
    switch (m_Type) {
        case EndStatusType::Delay:
            if (m_nCurTime < delayTime) return;
            if (m_Owner.mDungeonCombatType != DungeonCombatType::Replay) return StartPreview();
            // The setting that StartPreview makes, which a replay doesn't reach.
            m_Owner.mObjManager->mUpdateType = ObjUpdateType::None;
            DungeonManager::Instance().Release();
            return Release();
        case EndStatusType::EndPreview:
            if (m_nCurTime >= previewTime) StartMVP();
            return;
        case EndStatusType::MVP:
            if (m_nCurTime >= mvpTime) StartMVPSlow();
            return;
        case EndStatusType::MVPSlow:
            if (m_nCurTime >= mvpSlowTime) Release();
            return;
        case EndStatusType::None:
            return;
    }
}

// The time restarts from 0, so what a tick ran over the limit isn't carried on: with ticks of 66,
// Delay ends at 2508 and the next phase doesn't get the 8.
void DungeonStatusCombatEnd::StartPhase(EndStatusType type) {
    m_Type = type;
    m_nCurTime = 0;
}

// Each client picks for itself at which of the pitch's places the winners pose.
void DungeonStatusCombatEnd::StartPreview() {
    m_Owner.mObjManager->mUpdateType = ObjUpdateType::None;
    const auto& score = m_Owner.Statistics().mScore;
    // Away must have strictly more goals; at 2 to 2 the Home side poses.
    const TeamType winner = score[TeamType::Away] > score[TeamType::Home] ? TeamType::Away : TeamType::Home;
    const SScpScene& scene = *m_Owner.mSceneScheme;
    const auto& groups = winner == TeamType::Away ? scene.camp2EndPos : scene.camp1EndPos;
    const auto& cameras = winner == TeamType::Away ? scene.camp2EndPreviewID : scene.camp1EndPreviewID;
    // The index picks both the places and the camera: with 4 groups, a draw of 10 gives group 2
    // and cameras[2]. The test for empty avoids a division by zero, and a group without a camera
    // leaves m_nPreviewID as it is.
    const size_t group = groups.empty() ? 0 : ClientChance().UInt64() % groups.size();
    Pose(winner, groups.empty() ? std::vector<Vector3>() : groups[group]);
    AnnounceEnding(VoEventType::CombatOverPreview);
    StartPhase(EndStatusType::EndPreview);
    if (group < cameras.size()) m_nPreviewID = cameras[group];
}

void DungeonStatusCombatEnd::Pose(TeamType winner, const std::vector<Vector3>& places) {
    const std::vector<Obj*> heroes = m_Owner.Heroes();
    const auto hasWon = [winner](const Obj* hero) { return hero->mComCamp->mTeam == winner; };
    // All or nothing: 3 winners with 2 places means that nobody is moved or hidden. Past this
    // check each winner has a place, so the iterator below can't run off the end.
    if (std::ranges::count_if(heroes, hasWon) > std::ssize(places)) {
        TRACE::LogError("CombatStateEnd::OnEnter 阵营结算站位配置出错，Scene配置ID = {0}", m_Owner.mSceneScheme->nID);
        return;
    }
    auto place = places.begin();
    ISceneView* view = m_Owner.mSceneView;
    for (Obj* hero : heroes) {
        hero->Reset();
        if (hasWon(hero)) {
            if (view) view->ResetWithId(hero->mID);
            PlayWinPose(*hero);
            for (const Obj* follower : Followers(*hero))
                PlayWinPose(*follower);
            // The scene's x and z are the ground position and y is the height. Each is rounded up,
            // so 10.2 becomes 11 and -10.2 becomes -10.
            hero->mComBase->SetPosition({CeilToInt(place->x), CeilToInt(place->z)}, CeilToInt(place->y));
            ++place;
            // Read after SetPosition, so that the followers go beside the hero's new place, on his
            // left and facing as he does.
            const ObjComBase& base = *hero->mComBase;
            for (const Obj* follower : Followers(*hero))
                follower->mComBase->SetPosition(base.mPosition - base.mDirection.right() * followerDistance,
                                                base.mDirection);
        } else {
            m_losers.push_back(hero);
        }
    }
}

void DungeonStatusCombatEnd::HideLosers() {
    ISceneView* view = m_Owner.mSceneView;
    // The exchange empties m_losers before the loop, so a second call in the same frame finds
    // nothing, and the list is dropped even without a view.
    for (const Obj* hero : std::exchange(m_losers, {})) {
        if (!view) return;
        view->ResetWithId(hero->mID);
        view->SetVisible(hero->mID, false);
        for (const Obj* follower : Followers(*hero))
            view->SetVisible(follower->mID, false);
    }
}

void DungeonStatusCombatEnd::StartMVP() {
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Camera, VoEventType::CameraMVPDone);
    AnnounceEnding(VoEventType::CombatMVP);
    StartPhase(EndStatusType::MVP);
    // After a halt of the client, both phases can begin in one frame.
    HideLosers();
    // Otherwise the next Update would switch to the preview camera after the MVP camera has taken
    // over.
    m_nPreviewID = 0;
    VoHelper::CallLuaFunc("OnChangeCameraToMVP");
}

void DungeonStatusCombatEnd::StartMVPSlow() {
    // The phase changes before anyone is told, so a CameraMVPDone fired in response finds MVPSlow
    // and is ignored.
    StartPhase(EndStatusType::MVPSlow);
    AnnounceEnding(VoEventType::CombatMVPSlow);
    VoHelper::CallLuaFunc("OnCombatMVPSlow");
}

void DungeonStatusCombatEnd::Release() {
    AnnounceEnding(VoEventType::CombatRelease);
    // In None, Step does nothing more, so CombatRelease isn't repeated while the match waits to be
    // left.
    m_Type = EndStatusType::None;
}

}  // namespace VoWorld
