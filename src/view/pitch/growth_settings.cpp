/*
 * Reads a scene's growth settings and publishes them as CombatPropGrow::Instance from OnWake to
 * OnDestroy. Declare binds each setting to a field, and OnWake copies the fields into a new shared
 * object, so they must be filled before it runs.
 */
#include "view/pitch/growth_settings.h"

#include "scheme/play/limits.h"

namespace VoView {

using VoWorld::CombatPropGrow;

void GrowthSettings::Change::Declare(Settings& settings) {
    constexpr Bounds bounds = VoScheme::Limits::speedChange;  // the same as for chips
    settings.Add("PropType", PropType);
    settings.Add("Value", Value, Within{static_cast<double>(bounds.least), static_cast<double>(bounds.most)});
    settings.Add("MilPercent", MilPercent);
}

void GrowthSettings::Declare(Settings& settings) {
    settings.Add("MaxLevel", m_values.MaxLevel);
    settings.Add("Interval", m_values.Interval);
    settings.Add("AddExp", m_values.AddExp);
    settings.Add("UpgradeExp", m_values.UpgradeExp);
    // The list goes into m_levels, whose entries can declare their own settings, and
    // m_values.PropList stays empty. OnWake relies on that when it appends to the copy.
    settings.AddList("PropList", m_levels);
    settings.Add("AddExpByKill", m_values.AddExpByKill);
    settings.Add("AddExpByScore", m_values.AddExpByScore);
    settings.Add("AddExpByPass", m_values.AddExpByPass);
    settings.Add("AddExpByGrab", m_values.AddExpByGrab);
    settings.Add("AddExpByHoldDoor", m_values.AddExpByHoldDoor);
    settings.Add("AddExpByAssist", m_values.AddExpByAssist);
    settings.Add("AddExpByPickupItem", m_values.AddExpByPickupItem);
}

void GrowthSettings::OnWake() {
    const auto settings = std::make_shared<CombatPropGrow>(m_values);
    // An empty level is added too, so that the later ones keep their places: the example in the
    // header gives two entries, the first without changes. Instance is set only after this loop,
    // when the list is complete.
    for (const Level& level : m_levels)
        settings->PropList.push_back({{level.list.begin(), level.list.end()}});
    CombatPropGrow::Instance = settings;
}

// The old scene goes before the next one wakes, and heroes who are still there keep their settings.
void GrowthSettings::OnDestroy() {
    CombatPropGrow::Instance = nullptr;
}

}  // namespace VoView
