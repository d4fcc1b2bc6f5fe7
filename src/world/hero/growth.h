#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "world/hero/chips.h"

namespace VoWorld {

// How heroes grow during a match; without these settings nobody grows. The pitch's scene brings them, as its component
// <CombatPropGrow> (view/pitch/growth_settings.h). `./play FILE.cr` shows nothing, but opens the scene for them. The
// soak and the digests are built without the engine and can't do so; therefore no pitch of the game has any.
struct CombatPropGrow {
    struct SPropInfo {
        ObjChipProp PropType{};
        int32_t Value = 0;
        bool MilPercent = false;  // Value is in thousandths of the property's base value
    };
    struct SPropInfoList {
        std::vector<SPropInfo> list;
    };

    static inline std::shared_ptr<const CombatPropGrow> Instance;  // of the scene that is open

    int32_t MaxLevel = 0;
    uint32_t Interval = 0;                // milliseconds between two gains of AddExp
    int32_t AddExp = 0;                   // experience that a hero gains just by time
    std::vector<int32_t> UpgradeExp;      // by level: a hero with more experience than this goes up
    std::vector<SPropInfoList> PropList;  // what each level brings, from level 1 on
    int32_t AddExpByKill = 0;
    int32_t AddExpByScore = 0;
    int32_t AddExpByPass = 0;
    int32_t AddExpByGrab = 0;
    int32_t AddExpByHoldDoor = 0;
    int32_t AddExpByAssist = 0;
    int32_t AddExpByPickupItem = 0;
};

// A hero's level in this match. He gains experience with time and for his deeds, and each level changes his properties.
// Heroes have it only where there is a CombatPropGrow.
class ObjComPropGrow : public ObjComOf<ObjComType::PropGrow, NoRecord, ObjComBonuses>, public IEventSink {
public:
    bool Create();
    void Update(uint32_t nDeltaTime) override;
    void OnDelete() override { m_subscriptions.Clear(); }
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nCurLevel, m_nCurExp, m_nIntervalPass); }

private:
    void CheckCanUpgrade();
    void AddPropWithLevel(int32_t nLevel);

    std::shared_ptr<const CombatPropGrow> m_settings;
    int32_t m_nCurLevel = 0;
    int32_t m_nCurExp = 0;  // toward the next level
    uint32_t m_nIntervalPass = 0;
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
