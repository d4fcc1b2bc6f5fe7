/*
 * Starts play on the first tick and passes on its end: CombatWin from the match's own engine
 * becomes CombatReleaseFromServer on the global one, which makes the Dungeon move to CombatEnd.
 */
#include "match/combat_states.h"

#include "match/dungeon.h"
#include "world/registry.h"

namespace VoWorld {

CombatStateManager::CombatStateManager(DungeonStatusCombat& owner) : m_Owner(owner) {
    m_Subscriptions.Add(*owner.m_Owner.mEventEngine, this, VoEventID::Combat, VoEventType::CombatWin);
}

void CombatStateManager::Update(uint32_t) {
    // Only the first tick gets past this, so CombatPlaying is fired once.
    if (m_bPlaying) return;
    m_bPlaying = true;
    Dungeon& match = m_Owner.m_Owner;
    match.mObjManager->mUpdateType = ObjUpdateType::All;
    match.mEventEngine->FireExecute(VoEventID::Combat, VoEventType::CombatPlaying, 0, nullptr, false);
}

void CombatStateManager::Release() {
    m_Subscriptions.Clear();
}

bool CombatStateManager::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatReleaseFromServer, 0, nullptr, false);
    return true;
}

}  // namespace VoWorld
