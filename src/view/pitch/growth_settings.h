#pragma once

#include <vector>

#include "engine/assets/settings.h"
#include "engine/scene/component.h"
#include "world/hero/growth.h"

namespace VoView {

using namespace VoEngine;

// Lets heroes grow during the matches that are played in its scene. Its settings are the fields of CombatPropGrow:
//
//     <CombatPropGrow MaxLevel="2" Interval="1000" AddExp="5" UpgradeExp="0, 100">
//         <PropList/>
//         <PropList><list PropType="MoveSpeed" Value="50" MilPercent="true"/></PropList>
//     </CombatPropGrow>
class GrowthSettings final : public Component {
public:
    void Declare(Settings& settings) override;

private:
    struct Change : VoWorld::CombatPropGrow::SPropInfo {
        void Declare(Settings& settings);
    };
    struct Level {
        void Declare(Settings& settings) { settings.AddList("list", list); }

        std::vector<Change> list;
    };

    void OnWake() override;
    void OnDestroy() override;

    VoWorld::CombatPropGrow m_values;  // all but its PropList
    std::vector<Level> m_levels;
};

}  // namespace VoView
