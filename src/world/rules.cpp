#include "world/rules.h"

#include "world/skill/kinds.h"

namespace VoWorld {

void RegisterRules() {
    RegisterSkillKinds();
}

}  // namespace VoWorld
