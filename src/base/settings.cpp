#include "base/settings.h"

#include "base/log.h"
#include "platform/settings_store.h"

namespace VoBase {

namespace {

// RecastUnit and AIGridUnit are the step sizes of loops, which would never end with a step below 1.
void RefuseBelowOne(int32_t& value, int32_t standard, const char* name) {
    if (value >= 1) return;
    TRACE::LogError("GlobalConfig::Awake {0}={1} is refused, using {2}", name, value, standard);
    value = standard;
}

}  // namespace

GlobalConfig& GlobalConfig::Instance() {
    static GlobalConfig config;
    return config;
}

void GlobalConfig::Release() {
    *this = GlobalConfig();
}

void GlobalConfig::Awake() {
    RefuseBelowOne(RecastUnit, GlobalConfig().RecastUnit, "RecastUnit");
    RefuseBelowOne(AIGridUnit, GlobalConfig().AIGridUnit, "AIGridUnit");
    if (const auto stored = SettingsStore::Instance().Get("IsFollowPlayer")) IsFollowPlayer = *stored == "True";
}

}  // namespace VoBase
