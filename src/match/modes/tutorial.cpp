/*
 * Runs the tutorial as a local match with its own loading and combat statuses. The players come
 * from the guide table, and the index of the current step is kept here. Choosing or repeating a
 * step ends in StartOver of the Ready phase, which exists for this purpose only during combat.
 */
#include "match/modes/tutorial.h"

#include <span>
#include <utility>

#include "base/log.h"
#include "base/text/convert.h"
#include "match/phases/combat_end.h"
#include "match/phases/scene_loading.h"
#include "match/phases/tutorial_states.h"
#include "match/player_control.h"
#include "scheme/play/guide.h"
#include "scheme/play/scenes.h"
#include "world/buff/buff_holder.h"
#include "world/object/registry.h"

namespace VoWorld {

DungeonGuide::DungeonGuide() : DungeonLocal(DungeonCombatType::Guide) {
    AddStatus<DungeonStatusLoadScene_Guide>();
    AddStatus<DungeonStatusCombat_Guide>();
    AddStatus<DungeonStatusCombatEnd>();
}

// The heroes get no behaviour tree here, because each step gives them its own.
std::vector<std::shared_ptr<SMatchHero>> DungeonGuide::MakeGuideMatchHero() {
    std::vector<std::shared_ptr<SMatchHero>> heroes;
    for (const SGuideDungeonHeroInfo& info : VoScheme::Scp<SchemeGuideDungeon>().Get().mPlayers) {
        // The local player gets the id of the login from MakeHero, so the id is taken from the
        // finished hero and not from the table entry.
        heroes.push_back(MakeHero(info, info.nUserID));
        if (info.bLocal) PlayerControl::Instance().SetLocalUserID(heroes.back()->nUserID, true, true, false);
    }
    return heroes;
}

void DungeonGuide::SetDungeonGuideInfo(int32_t nIndex) {
    nDungeonGuideIndex = nIndex;
    ResetDungeonGuideInfo();
}

void DungeonGuide::ResetDungeonGuideInfo() {
    // Before combat the index is only stored. The test also protects the cast below, which is
    // right only for a combat status.
    if (!IsInCombat()) return;
    const CombatStateManager& phases = *static_cast<DungeonStatusCombat*>(mCurStatus)->mCombatStateManager;
    phases.Get<CombatGuide_Ready>(ECombatStateType::Ready)->StartOver();
}

void DungeonGuide::AddGuideBuff(std::string_view szParam) {
    if (!IsInCombat()) return;
    std::vector<uint32_t> numbers;
    StrConvert::ToUIntArray(szParam, numbers, ';');
    // "0;11;12" gives the player's hero the buffs 11 and 12. A target alone, such as "5", is
    // refused.
    if (numbers.size() < 2) {
        TRACE::LogError("DungeonGuide::AddGuideBuff 添加buff失败，参数格式错误，当前参数为：{0}", szParam);
        return;
    }
    const uint32_t nTargetID = numbers[0] == 0 ? mLocal.mLocalID : numbers[0];
    const Obj* target = mObjManager->Get(nTargetID);
    if (!target) {
        TRACE::LogError("DungeonGuide::AddGuideBuff 添加buff失败，没有找到对应的玩家，玩家ID为：{0}", nTargetID);
        return;
    }
    if (!target->mComBuff) return;
    // An unknown buff is logged and the ones after it are still added.
    for (const uint32_t nBuffID : std::span(numbers).subspan(1)) {
        if (auto buff = target->mComBuff->New(nBuffID, nTargetID))
            target->mComBuff->Add(std::move(buff));
        else
            TRACE::LogError("DungeonGuide::AddGuideBuff 添加buff失败，没有找到对应的Buff配置，Buff ID为：{0}", nBuffID);
    }
}

// The loading waits for the view of one goalie for each goal.
void DungeonGuide::CreateGoalie() {
    // No goalie is made, so the event that his view would cause is fired once for each goal.
    for (size_t i = 0; i < mSceneScheme->nGoals.size(); ++i)
        EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ObjResLoadDone);
}

}  // namespace VoWorld
