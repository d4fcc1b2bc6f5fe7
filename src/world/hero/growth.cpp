/*
 * Turns time and deeds into experience, and experience into levels that change a hero's
 * properties. CombatPropGrow::Instance must be set before Create, which keeps it and applies level
 * 1. Update and OnEventExecute both add to m_nCurExp and then call CheckCanUpgrade, which buys
 * levels one by one through AddPropWithLevel.
 */
#include "world/hero/growth.h"

#include <algorithm>

#include "base/events/match_records.h"
#include "base/events/object_records.h"
#include "base/log.h"
#include "scheme/play/chips.h"
#include "world/match_world.h"

namespace VoWorld {

namespace {

int32_t ExpFor(const CombatPropGrow& settings, EStatisticsType type) {
    switch (type) {
        case EStatisticsType::KillNum:
            return settings.AddExpByKill;
        case EStatisticsType::PassBallMaster:
            return settings.AddExpByPass;
        case EStatisticsType::GrabBall:
            return settings.AddExpByGrab;
        case EStatisticsType::HoldDoor:
            return settings.AddExpByHoldDoor;
        case EStatisticsType::Score:
            return settings.AddExpByScore;
        case EStatisticsType::KillAssist:
        case EStatisticsType::ScoreAssist:
            return settings.AddExpByAssist;
        default:
            return 0;
    }
}

}  // namespace

bool ObjComPropGrow::Create() {
    m_settings = CombatPropGrow::Instance;
    // A negative MaxLevel would become a huge size_t, so it is raised to 0 first.
    const auto nMaxLevel = static_cast<size_t>(std::max(m_settings->MaxLevel, 0));
    // Lists that are too short are only logged. CheckCanUpgrade and AddPropWithLevel test the
    // sizes themselves before they read an entry.
    if (m_settings->UpgradeExp.size() < nMaxLevel)
        TRACE::LogError("战斗成长数值配置有问题，最高等级:{0}和每级需要的经验:{1}配置异常", nMaxLevel,
                        m_settings->UpgradeExp.size());
    if (m_settings->PropList.size() < nMaxLevel)
        TRACE::LogError("战斗成长数值配置有问题，最高等级:{0}和每级属性:{1}配置异常", nMaxLevel,
                        m_settings->PropList.size());
    AddPropWithLevel(1);
    LSEventEngine& events = Events();
    // This subscription names the owner as its source, but the next one names nobody. That is why
    // OnEventExecute compares the ID of a pick-up itself.
    m_subscriptions.Add(events, this, VoEventID::Combat, VoEventType::StatisticsEvent, mOwner->mID);
    m_subscriptions.Add(events, this, VoEventID::Obj, VoEventType::ObjPickUpSceneProp);
    return true;
}

void ObjComPropGrow::Update(uint32_t nDeltaTime) {
    m_nIntervalPass += nDeltaTime;
    if (m_nIntervalPass >= m_settings->Interval) {
        // The rest is carried over: with an Interval of 1000 and steps of 66, the 16th update
        // reaches 1056 and leaves 56.
        m_nIntervalPass -= m_settings->Interval;
        m_nCurExp += m_settings->AddExp;
        CheckCanUpgrade();
    }
    ObjComBonuses::Update(nDeltaTime);
}

bool ObjComPropGrow::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    int32_t nExp = 0;
    if (const auto* event = As<SStatisticsEventArgsContext>(context)) nExp = ExpFor(*m_settings, event->mType);
    const auto* pickUp = As<SObjPickUpScenePropContext>(context);
    if (pickUp && pickUp->nID == mOwner->mID) nExp = m_settings->AddExpByPickupItem;
    if (nExp > 0) {
        m_nCurExp += nExp;
        CheckCanUpgrade();
    }
    return true;
}

void ObjComPropGrow::CheckCanUpgrade() {
    while (m_nCurLevel < m_settings->MaxLevel && static_cast<size_t>(m_nCurLevel) < m_settings->UpgradeExp.size()) {
        // The index is the present level, so going from 1 to 2 costs UpgradeExp[1].
        const int32_t nNeeded = m_settings->UpgradeExp[static_cast<size_t>(m_nCurLevel)];
        // Exactly the needed amount isn't enough. With 250 experience at level 1 and costs of 100
        // and then 120, the loop leaves 150 at level 2 and 30 at level 3.
        if (m_nCurExp <= nNeeded) return;
        m_nCurExp -= nNeeded;
        AddPropWithLevel(m_nCurLevel + 1);
        EventEngine::Instance().FireExecute(VoEventID::SceneView, VoEventType::RoleLevelUp, mOwner->mID);
    }
}

void ObjComPropGrow::AddPropWithLevel(int32_t nLevel) {
    m_nCurLevel = nLevel;
    const auto place = static_cast<size_t>(nLevel - 1);
    // Level 1 is at place 0. A level without an entry still counts, but brings no properties. What
    // earlier levels brought isn't taken back here.
    if (place < m_settings->PropList.size())
        for (const CombatPropGrow::SPropInfo& info : m_settings->PropList[place].list)
            AddAndExecute({.nObjPropID = static_cast<uint32_t>(info.PropType),
                           .bPercent = info.MilPercent,
                           .nChipValue = info.Value});
    if (const auto player = Match().mMatchPlayers.Get(mOwner->mID)) player->nRoleLevel = nLevel;
}

}  // namespace VoWorld
