#include "world/rules.h"

#include "world/skill/conditions.h"
#include "world/skill/kinds.h"

namespace VoWorld {

void RegisterRules() {
    RegisterSkillKinds();
    RegisterSkillConditions();
}

}  // namespace VoWorld
