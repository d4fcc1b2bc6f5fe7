#include "match/phases/statuses.h"

#include "match/dungeon.h"
#include "match/manager.h"
#include "match/phases/combat_states.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/scene/skills/scene_skill.h"

namespace VoWorld {

DungeonStatusCombat::DungeonStatusCombat(Dungeon& owner) : DungeonStatus(owner) {}
DungeonStatusCombat::~DungeonStatusCombat() = default;

bool DungeonStatusCombat::CanEnter() {
    return m_Owner.OnCombatEnter();
}

void DungeonStatusCombat::Enter() {
    mCombatStateManager = std::make_unique<CombatStateManager>(*this);
}

// mCombatStateManager is not freed here, because the match may have been ended from inside one of its states.
void DungeonStatusCombat::Exit() {
    m_Owner.OnCombatExit();
    mCombatStateManager->Release();
}

// Events fired in one tick are delivered at the start of the next, before anything moves.
bool DungeonStatusCombat::LSUpdate(uint32_t nDeltaTime) {
    if (m_Owner.IsReleased()) return false;  // executing the frame's inputs may have ended the match
    const uint32_t nScaledTime = m_Owner.BulletTimeUpdate(nDeltaTime);
    m_Owner.mEventEngine->Update();
    m_Owner.mObjManager->Update(nScaledTime);
    m_Owner.mGroundManager->Update(nScaledTime);
    if (m_Owner.IsReleased()) return false;
    mCombatStateManager->Update(nScaledTime);
    m_Owner.mSceneSkillManager->Update(nScaledTime);
    m_Owner.mBulletTimeCD += nDeltaTime;
    ++m_Owner.mTickCount;
    if (m_Owner.mTickWatcher) m_Owner.mTickWatcher();
    if (const auto& check = DungeonManager::Instance().mTickCheck) check(m_Owner);
    return !m_Owner.IsReleased();
}

}  // namespace VoWorld
