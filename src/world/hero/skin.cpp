/*
 * Finds the effects and sounds that belong to the owner's skin and to his shooting item. Create
 * resolves those of the item once and keeps them, while GetFXID and HasFX search the skin's table
 * at each call. Which effect comes out depends on whether the owner is on the local player's side
 * and on the quality setting.
 */
#include "world/hero/skin.h"

#include "base/log.h"
#include "base/settings.h"
#include "scheme/display/appearance.h"
#include "scheme/lobby/items.h"
#include "scheme/settings/client.h"
#include "world/match_world.h"
#include "world/object/camp.h"

namespace VoWorld {

bool ObjComSkin::Create(const SObjComSkinInit& init) {
    m_skinScp = init.skinScp;
    const auto& effects = Match().Scp<SchemeSkinResInfo>();
    m_nShootFXResID = effects.GetSceneSkillFXResID(init.nShootFXItemID, false);
    // The effect in nValue3 is resolved like the one for the shot, but the sound in nValue2 is
    // taken as it stands.
    if (const SScpItem* item = Match().Scp<SchemeItem>().Get(init.nShootFXItemID)) {
        m_nInDoorFxResID = effects.GetSceneSkillFXResID(item->nValue3, false);
        m_nInDoorAudioID = item->nValue2;
    }
    return true;
}

// The return value is the item's own effect in every case. Only viewFXID may be replaced, by the
// effect for the local player's reward item.
uint32_t ObjComSkin::GetInDoorFXID(uint32_t& viewFXID, uint32_t& audioID) const {
    viewFXID = m_nInDoorFxResID;
    audioID = m_nInDoorAudioID;
    const MatchWorld& match = Match();
    const LocalPlayer& player = match.mLocal;
    const TeamType team = mOwner->mComCamp->mTeam;
    if (player.m_nItemID == 0 || player.m_nScore == 0 || team == TeamType::None ||
        !player.IsSameCampWithLocal(mOwner->mComCamp->mCamp))
        return m_nInDoorFxResID;
    // The reward belongs to one goal: with a score of 2 in the statistics, only an m_nScore of 3
    // goes on.
    if (player.m_nScore != match.mStatisticsCenter->mScore[static_cast<size_t>(team)] + 1u) return m_nInDoorFxResID;

    const auto& rewardEffects = Match().mClientScheme->nCombatBoxOnGoalFXDic;
    const auto found = rewardEffects.find(player.m_nItemID);
    // An item without an entry gives 0, which is logged and left in viewFXID.
    viewFXID = found == rewardEffects.end() ? 0 : found->second;
    if (viewFXID == 0) TRACE::LogError("战斗获得宝箱的特效没有配置，请到Client.xml中配置CombatBoxFX的ItemID");
    return m_nInDoorFxResID;
}

uint32_t ObjComSkin::GetFXID(uint32_t nFXInfoID, bool isSameCamp) const {
    if (nFXInfoID == 0) return 0;
    const SScpSkinResInfo* row = Match().Scp<SchemeSkinResInfo>().Get(m_skinScp->nHeroID, m_skinScp->nID, nFXInfoID);
    if (!row) {
        TRACE::LogError("ObjComSkin::GetFXID 获取皮肤对应的技能特效配置出错 HeroID:{0} SkinID:{1} FXInfoID:{2}",
                        m_skinScp->nHeroID, m_skinScp->nID, nFXInfoID);
        return 0;
    }
    const uint32_t good = isSameCamp ? row->nFXID : row->nEFXID;
    const uint32_t low = isSameCamp ? row->nLowFXID : row->nLowEFXID;
    // Low quality falls back to the good effect if the row has no low one: 10 and 0 give 10, but
    // 10 and 7 give 7.
    return GlobalConfig::Instance().FXQualityGood || low == 0 ? good : low;
}

uint32_t ObjComSkin::GetFXID(uint32_t nFXInfoID) const {
    const ObjComCamp* camp = mOwner->mComCamp;
    return camp ? GetFXID(nFXInfoID, Match().mLocal.IsSameCampWithLocal(camp->mCamp)) : 0;
}

// Unlike GetFXID, this logs nothing if the row is missing, so it can be asked about an effect that
// a skin may lack.
bool ObjComSkin::HasFX(uint32_t nFXInfoID) const {
    if (nFXInfoID == 0) return false;
    const SScpSkinResInfo* row = Match().Scp<SchemeSkinResInfo>().Get(m_skinScp->nHeroID, m_skinScp->nID, nFXInfoID);
    return row && row->nFXID != 0;
}

}  // namespace VoWorld
