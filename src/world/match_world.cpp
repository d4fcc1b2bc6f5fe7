/*
 * Hands out serial numbers, keeps the match's tables and adds up its state, so that two runs can
 * be compared.
 */
#include "world/match_world.h"

#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/scene/skills/scene_skill.h"

namespace VoWorld {

// Defined here because the unique_ptr members need the complete types, which this source includes.
MatchWorld::MatchWorld() = default;
MatchWorld::~MatchWorld() = default;

void MatchWorld::TakeTables() {
    m_tables = SchemeManager::Instance().Tables();
    // Points into m_tables, so those must be taken first.
    mClientScheme = &Scp<SchemeClient>().mScpClient;
}

uint32_t MatchWorld::DrawSerialNumber() {
    do {
        // 499999 is followed by 100000. The loop then goes on past numbers in use, and it may run
        // before there is an object manager.
        if (++m_SerialNumber >= 500000) m_SerialNumber = 100000;
    } while ((mObjManager && mObjManager->IsUsed(m_SerialNumber)) || mMatchPlayers.Get(m_SerialNumber));
    return m_SerialNumber;
}

// Needs mSceneScheme, which gives the height.
Vector3 MatchWorld::OnFloor(KyVector2 place) const {
    Vector3 position = G::JV2V(place);
    position.y = G::Int2Float(mSceneScheme->nFloorY);
    return position;
}

void MatchWorld::AddInheritedTo(StateDigest& state) const {
    // The objects come first, because most differences begin in them.
    if (mObjManager) state.AddValue(*mObjManager);
    ADD_FIELDS(state, nCurTime, m_SerialNumber, mMT, mGroundManager, mSceneSkillManager);
    if (mStatisticsCenter) state.Add("mStatisticsCenter", *mStatisticsCenter);
    if (!mEventEngine) return;
    // Only the keys of waiting events count, because their records also hold what the local player is shown.
    for (const FireInfo& event : mEventEngine->Waiting())
        state.Add("waiting event", event.key);
}

uint64_t MatchWorld::StateSum() const {
    StateDigest state;
    state.AddValue(*this);
    return state.Sum();
}

// Walks the same fields as StateSum, so a difference in the sum can be traced to a field.
StateFields MatchWorld::ListState() const {
    StateFields fields;
    StateDigest(fields).AddValue(*this);
    return fields;
}

}  // namespace VoWorld
