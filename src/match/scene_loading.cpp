/*
 * Sets up a local match in one pass through Enter, from the heroes' skins to the objects on the
 * pitch, and fires the ready event before it names the next status.
 */
#include "match/scene_loading.h"

#include "match/dungeon.h"
#include "match/match_client.h"
#include "scheme/roles.h"
#include "scheme/scenes.h"

namespace VoWorld {

void DungeonStatusLoadScene_Local::Enter() {
    // This comes before CreateRoles, so the default skins are in place when the roles are made. A
    // hero whose role isn't in the table keeps skin 0.
    for (const auto& hero : ClientMatch::Instance().mMatchPlayers.heros) {
        const SScpRole* role = Scp<SchemeRole>().Get(hero->nHeroID());
        if (role && hero->nSkinID() == 0) hero->HeroInfo[HeroPubProp::Skin] = role->nDefaultSkinItemID;
    }
    const SScpScene& scene = *m_Owner.mSceneScheme;
    m_Owner.CreateRoles(m_Owner.mPlayModel);
    for (uint32_t i = 0; i < m_Owner.mDungeonScheme->nBallCount; ++i)
        m_Owner.CreateBall({0, 0}, {G::UNIT, 0}, ObjComType::Ball, scene.nBallResID);
    m_Owner.CreateGoal();
    m_Owner.CreateGoalie();
    for (size_t i = 0; i < scene.nSceneObjects.size(); ++i)
        m_Owner.CreateStaticObjects(i);
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatReadyFromBattleServer, 0, nullptr, true);
    m_Owner.mNextStatusID = m_nCombatStatusID;
}

}  // namespace VoWorld
