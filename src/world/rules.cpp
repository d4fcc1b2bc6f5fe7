/*
 * Fills the registries with one call per kind of record, then gives SchemeManager the address of
 * the BTCenter singleton, so that both use one store.
 */
#include "world/rules.h"

#include "scheme/manager.h"
#include "world/ai/store.h"
#include "world/buff/kinds.h"
#include "world/bullet/kinds.h"
#include "world/passive/kinds.h"
#include "world/skill/conditions.h"
#include "world/skill/kinds.h"

namespace VoWorld {

void RegisterRules() {
    RegisterBuffKinds();
    RegisterSkillKinds();
    RegisterBulletKinds();
    RegisterSkillConditions();
    RegisterPassiveSkillKinds();
    SchemeManager::Instance().mBTCenter = &BTCenter::Instance();
}

}  // namespace VoWorld
