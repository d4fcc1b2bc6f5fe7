/*
 * Fires a tip's event for the hero when every condition of its table row holds. The component
 * builds its tips from the table once and then hands them the time of each tick. A tip asks its
 * conditions only after its interval is over.
 */
#include "world/hero/tips.h"

#include <algorithm>
#include <utility>

#include "base/events/match_records.h"
#include "base/log.h"
#include "scheme/play/guide.h"
#include "world/object/property.h"

namespace VoWorld {

// After false the tip is half filled and has no owner, so it must be dropped, as the component's
// Create does.
bool GuideDungeonTip::Init(const SScpGuideDungeonTip& scp, const Obj& owner) {
    for (const auto& param : scp.szCondition) {
        auto condition = GuideDungeonTipCondition::Create(param->nType, owner, *param);
        if (!condition) {
            TRACE::LogError("GuideDungeonTip::Create 创建触发条件失败，被动技能ID为:{0}", scp.nID);
            return false;
        }
        m_ConditionList.push_back(std::move(condition));
    }
    m_nInterval = scp.nInterval;
    m_nPassTime = scp.nInterval;  // so that it may fire in the first tick
    m_EStatisticsType = scp.szAction;
    mOwner = &owner;
    return true;
}

void GuideDungeonTip::Update(uint32_t nDeltaTime) {
    m_nPassTime += nDeltaTime;
    // The time goes on while conditions fail, so an overdue tip fires in the first tick in which
    // they hold.
    if (m_nPassTime < m_nInterval || !CheckCondition()) return;
    m_nPassTime = 0;
    SStatisticsEventArgsContext tip;
    tip.mType = m_EStatisticsType;
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::StatisticsEvent, mOwner->mID, tip);
}

// A row without conditions passes, and so fires once per interval while the hero lives or not.
bool GuideDungeonTip::CheckCondition() const {
    const bool isAlive = mOwner->mComProp->IsAlive();
    return std::ranges::all_of(m_ConditionList, [isAlive](const auto& condition) {
        return (isAlive || condition->RunningDeath()) && condition->Check();
    });
}

bool ObjComGuideDungeonTip::Create() {
    for (const SScpGuideDungeonTip& row : Match().Scp<SchemeGuideDungeonTip>().Get())
        if (GuideDungeonTip tip; tip.Init(row, *mOwner)) m_GuideDungeonTipList.push_back(std::move(tip));
    return true;
}

void ObjComGuideDungeonTip::Update(uint32_t nDeltaTime) {
    for (GuideDungeonTip& tip : m_GuideDungeonTipList)
        tip.Update(nDeltaTime);
}

}  // namespace VoWorld
