/*
 * Gives a walking hero a bonus per distance tier and reports his progress to the UI. Each run
 * compares the distance walked with the tiers from the lowest up and turns them on or off as
 * needed. What a tier gave is kept in its m_held, which also tells whether the tier is on. The
 * parameters are accepted only if their lists are equally long, so one index serves for all of
 * them.
 */
#include "world/passive/actions/walk_tiers.h"

#include <algorithm>
#include <functional>
#include <string_view>

#include "base/script_bridge.h"
#include "scheme/play/limits.h"
#include "world/object/movement.h"
#include "world/passive/actions/animation.h"

namespace VoWorld {

namespace {

constexpr uint32_t tierReportPause = 200;

bool ReadTierNumbers(const Dictionary& DicParam, std::string_view key, std::vector<int32_t>& numbers, Bounds bounds) {
    std::string text;
    if (!ReadKey(DicParam, key, text) || !StrConvert::ToIntArray(text, numbers, '-')) return false;
    for (int32_t& number : numbers)
        number = static_cast<int32_t>(Limited(key, number, bounds));
    return true;
}

}  // namespace

bool PassiveSkillParam_MoveSpeedWithLength::Init(const Dictionary& DicParam) {
    if (!ReadTierNumbers(DicParam, "length", nLength, Limits::divisor)) return false;
    if (!ReadTierNumbers(DicParam, "speed", nSpeed, Limits::percentChange)) return false;
    const size_t count = nLength.size();
    szAnim.resize(count);
    if (std::string names; ReadKey(DicParam, "anim", names)) {
        const std::vector<std::string_view> parts = Split(names, '-');
        szAnim.assign(parts.begin(), parts.end());
    }
    if (!ReadKey(DicParam, "buff", nBuffID)) nBuffID.resize(count);
    ReadKey(DicParam, "show", bShowUI);
    // Equal neighbours fail as well, even if only the limiting made them equal. The strict rise
    // keeps the divisor in SendToUI above 0 for the tiers after the first.
    const bool rises = std::ranges::adjacent_find(nLength, std::greater_equal()) == nLength.end();
    return rises && nSpeed.size() == count && szAnim.size() == count && nBuffID.size() == count;
}

void PassiveSkillAction_MoveSpeedWithLength::OnExecute(uint32_t nDeltaTime, bool /*bStop*/) {
    const int32_t walked = mOwner->mComMove->nMoveTotalLength;
    for (size_t index = 0; index < m_LengthInfo.size(); ++index) {
        MoveLengthInfo& tier = m_LengthInfo[index];
        tier.m_nUIPassTime += nDeltaTime;
        const bool isReached = walked >= Param().nLength[index];
        if (isReached && !tier.IsOn()) {
            TurnOn(index);
            SendToUI(index, walked);
        } else if (!isReached && tier.IsOn()) {
            TurnOff(index);
            mOwner->mComProp->Set(ObjPropID::MoveSpeedIndex, 0);
            SendToUI(index, 0);
        }
        // Since the lengths rise, at most one tier meets this: with 100 and 300 and a walk of 200,
        // only the second.
        const bool isNext = !isReached && walked > MinLength(index);
        if (Param().bShowUI && isNext && tier.m_nUIPassTime > tierReportPause) SendToUI(index, walked);
    }
}

void PassiveSkillAction_MoveSpeedWithLength::TurnOn(size_t index) {
    const auto& param = Param();
    Holdings& held = m_LengthInfo[index].m_held;
    // The speeds are whole bonuses and the lower tiers stay on, so each tier adds only its
    // difference: 10 and 25 percent become 10 and 15.
    held.Percent(*mOwner, ObjPropID::MoveSpeed, param.nSpeed[index] - (index == 0 ? 0 : param.nSpeed[index - 1]));
    SetAnimParameter(*mOwner, param.szAnim[index], true);
    if (param.nBuffID[index] != 0) held.FurtherBuff(*mOwner, param.nBuffID[index], mOwner->mID);
    // Tiers turn on in rising order, so the highest one writes last.
    mOwner->mComProp->Set(ObjPropID::MoveSpeedIndex, static_cast<int32_t>(index) + 1);
}

void PassiveSkillAction_MoveSpeedWithLength::TurnOff(size_t index) {
    m_LengthInfo[index].m_held.GiveBack();
    SetAnimParameter(*mOwner, Param().szAnim[index], false);
}

void PassiveSkillAction_MoveSpeedWithLength::SendToUI(size_t index, int32_t nMoveTotalLength) {
    MoveLengthInfo& tier = m_LengthInfo[index];
    tier.m_nUIPassTime = 0;
    const int32_t nMinLength = MinLength(index);
    // With tiers at 100 and 300, a walk of 200 fills the second by (200 - 100) * 100 / 200 = 50. A
    // walk of 101 would give 0 and is raised to 1 below. Nothing caps the fill at 100 here.
    const int32_t fill =
        Clamp32((int64_t{nMoveTotalLength} - nMinLength) * 100 / (Param().nLength[index] - nMinLength));
    // The record is reused, so the tier's next report overwrites these values.
    SObjCommandHeroTravelDistance& report = *tier.m_report;
    report.nHeroTravelDistance = nMoveTotalLength > 0 ? std::max(fill, 1) : fill;
    report.nMaxLength = Param().nLength.back();
    report.nMoveTotalLength = nMoveTotalLength;
    report.nMinLength = nMinLength;
    report.nInfoLength = static_cast<int32_t>(m_LengthInfo.size());
    report.nID = static_cast<int32_t>(index) + 1;
    report.nOwnerID = mOwner->mID;
    VoHelper::FreshUI({"HeroTravelDistance", tier.m_report});
}

void PassiveSkillAction_MoveSpeedWithLength::Reset() {
    for (size_t index = 0; index < m_LengthInfo.size(); ++index) {
        if (m_LengthInfo[index].IsOn()) TurnOff(index);
        // Any time that passes then exceeds the pause, so the first progress report needn't wait.
        m_LengthInfo[index].m_nUIPassTime = tierReportPause;
    }
}

}  // namespace VoWorld
