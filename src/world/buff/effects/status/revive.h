#pragma once

#include <string>
#include <vector>

#include "world/buff/buff.h"

namespace VoWorld {

struct SBuffRoleReviveInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nHPRecover = 0;
    int32_t nSpeedDiscrease = 0;
    std::string sRescueKey;
};

// The recovery of a hero who is down. "SpeedDiscrease" percent are added to his speed, so a negative number slows him,
// and each execution gives him "HPRecover" percent of his MaxHP (1 or more). Every living team-mate who has him within
// RescueRange makes that RescuePercent percent more, and is credited with one rescue. While somebody helps, the Keep2
// effect is shown and the buff bar reads the text "RescueKey". All three keys are required, and the row's timing should
// be Times.
//
// When his HP are full or the row's time is up, he is revived: he loses the flags Weak and SkillForbidden, which
// something else must have set, and ObjRevive is fired. If he dies or play restarts first, he is not.
class BuffRoleRevive final : public BuffWith<SBuffRoleReviveInit>, public IEventSink {
public:
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) override;
    void AddTo(StateDigest& state) const override;

private:
    bool Start() override;
    void OnExecute(uint32_t nDeltaTime) override;
    void Undo() override { UpdateRevive(100, false, false); }
    void End(bool bSelf) override;

    int32_t GatherHelp();
    int32_t TimeToRecover(int32_t nPercent) const;
    void ShowRescueFX(bool bShow);
    void UpdateRevive(int32_t percent, bool start, bool enter) const;

    std::vector<uint32_t> m_RescueIDs;  // the team-mates who have been credited
    int32_t m_nWantTime = 0;            // the milliseconds that he would still need without help
    bool m_bShowRescueFX = false;
    bool m_bPlayFX = false;  // whether the end effect and sound have been played
};

}  // namespace VoWorld
