/*
 * Runs a match without a server. AddFrame queues the player's inputs, OnMakeFrame packs them into
 * a frame, and the combat phase executes that frame at once from its Update, where a server would
 * otherwise supply it. The hero makers below prepare the player list before such a match is made.
 */
#include "match/modes/local_match.h"

#include <utility>

#include "base/events/match_records.h"
#include "match/online/match_client.h"
#include "match/phases/combat_end.h"
#include "match/phases/scene_loading.h"
#include "match/player_control.h"
#include "platform/frame_time.h"
#include "scheme/play/guide.h"
#include "world/object/registry.h"

namespace VoWorld {

DungeonLocal::DungeonLocal() : Dungeon(DungeonCombatType::Local) {
    AddStatus<DungeonStatusLoadScene_Local>(DungeonStatusID::Combat_Local);
    AddStatus<DungeonStatusCombat_Local>();
    AddStatus<DungeonStatusCombatEnd>();
}

// Replacement looks at the type and not at the user. If a move and a skill wait and a StopMove
// arrives, the move is dropped and the queue becomes skill, StopMove.
void DungeonLocal::AddFrame(const LSOpData& data) {
    std::erase_if(m_OpDataList, [&data](const LSOpData& waiting) { return NeedReplace(waiting, mType(data)); });
    m_OpDataList.push_back(data);
}

// Without inputs no frame is made and no number is used up, so the ids count only frames with
// inputs. The exchange leaves an empty queue for the next frame.
void DungeonLocal::OnMakeFrame() {
    if (m_OpDataList.empty()) return;
    mLSFrameList.push_back({m_nFrameID++, std::exchange(m_OpDataList, {})});
}

// The nUserID passed in is used only for AI heroes; the local player gets the id and name of the
// login.
std::shared_ptr<SMatchHero> DungeonLocal::MakeHero(const SGuideDungeonHeroInfo& info, uint32_t nUserID) {
    auto hero = std::make_shared<SMatchHero>();
    hero->HeroInfo[HeroPubProp::ID] = info.nHeroID;
    hero->HeroInfo[HeroPubProp::Level] = 1;
    hero->nHeadID = 1;
    hero->nCamp = info.nCamp;
    if (info.bLocal) {
        hero->nUserID = ClientLogin::Instance().mUserID;
        hero->szName = ClientLogin::Instance().mNickname;
    } else {
        hero->nUserID = nUserID;
        hero->szName = info.szHeroName;
        hero->bAI = true;
        hero->nProgress = 100;
    }
    return hero;
}

std::vector<std::shared_ptr<SMatchHero>> DungeonLocal::MakeGuideLocalMatchHero() {
    std::vector<std::shared_ptr<SMatchHero>> heroes;
    for (const SGuideDungeonHeroInfo& info : VoScheme::Scp<SchemeGuideDungeon>().m_GuideLocalHeroes) {
        // Ids follow the place in the list, and the local player uses up a place too: if the
        // second entry is local, the AI heroes get 1, 3, 4 and so on.
        auto hero = MakeHero(info, static_cast<uint32_t>(heroes.size()) + 1);
        hero->nAIID = info.nAIID;
        // Whatever camp the scheme names besides Camp1 is treated as Camp2, so there are just two
        // sides.
        if (hero->nCamp != ObjCamp::Camp1) hero->nCamp = ObjCamp::Camp2;
        if (info.bLocal) PlayerControl::Instance().SetLocalUserID(hero->nUserID, true, false, true);
        heroes.push_back(std::move(hero));
    }
    return heroes;
}

void DungeonStatusCombat_Local::Enter() {
    DungeonStatusCombat::Enter();
    m_clock.Start();
    m_subscriptions.Add(*m_Owner.mEventEngine, this, VoEventID::Combat, VoEventType::CombatPause);
}

void DungeonStatusCombat_Local::Exit() {
    // Unsubscribes before the base class leaves the phase, the reverse of Enter, so no pause event
    // reaches a phase that is half closed.
    m_subscriptions.Clear();
    DungeonStatusCombat::Exit();
}

void DungeonStatusCombat_Local::Update() {
    // The cast is unchecked, so this phase may only be added to a DungeonLocal or a class derived
    // from it.
    auto& match = static_cast<DungeonLocal&>(m_Owner);
    m_clock.Add(LockStepMgr::Instance().SetPace(1));
    // The exchange stands first so that the flag is cleared in any case; after a true WasHalted it
    // would be skipped and cap a later update as well. Cap must come between Add and Run to act on
    // the time just added.
    if (std::exchange(m_wasPaused, false) || FrameTime::WasHalted()) m_clock.Cap();
    // Makes a frame and executes it in the same call, so queued inputs don't wait for another one.
    // True is returned even when there was no frame, since a local match has no server to wait
    // for.
    m_clock.Run(0, *this, [&match] {
        match.OnMakeFrame();
        ExecuteNextFrame(match.mLSFrameList, match);
        return true;
    });
}

void DungeonStatusCombat_Local::OnPause(bool bPause) {
    // Only the return matters: the next Update caps the time that has piled up meanwhile.
    if (!bPause) m_wasPaused = true;
}

bool DungeonStatusCombat_Local::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* pause = As<SCombatPauseContext>(context);
    // Only the choice of objects to update changes. Update doesn't look at it, so the clock runs
    // on and inputs are still executed during the pause. A context of another kind changes
    // nothing.
    if (pause) m_Owner.mObjManager->mUpdateType = pause->bPause ? ObjUpdateType::Ball : ObjUpdateType::All;
    return true;
}

}  // namespace VoWorld
