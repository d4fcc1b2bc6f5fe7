/*
 * Ties the number of each step to the class that carries it out, so that SceneSkill can build its
 * steps from the plain numbers in a row.
 */
#include "world/scene/skills/kinds.h"

#include "base/log.h"
#include "scheme/play/skills.h"
#include "world/kind_list.h"
#include "world/scene/skills/bullets.h"
#include "world/scene/skills/steps.h"

namespace VoWorld {

namespace {

struct SceneSkillKind {
    SkillComType type;
    std::unique_ptr<SceneSkillCom> (*create)(SceneSkill& sceneSkill);
};

template <class Com>
constexpr SceneSkillKind Step(SkillComType type) {
    // The lambda captures nothing and so converts to a plain function pointer, which lets the list
    // be constexpr. Com needs a constructor that takes the skill.
    return {type, [](SceneSkill& skill) -> std::unique_ptr<SceneSkillCom> { return std::make_unique<Com>(skill); }};
}

// Every kind of step that a scene skill may have, by number.
constexpr SceneSkillKind kinds[] = {
    Step<SceneSkillComRange>(SkillComType::Range),
    Step<SceneSkillComDamage>(SkillComType::Damage),
    Step<SceneSkillComBuff>(SkillComType::Buff),
    Step<SceneSkillComBullet>(SkillComType::Bullet),
    Step<SceneSkillComObjCreator>(SkillComType::SceneObjCreator),
};

}  // namespace

bool IsSceneSkillStep(SkillComType type) {
    return FindKind<kinds>(type) != nullptr;
}

// A null result makes SceneSkill::Init reject the whole skill, not just this step.
std::unique_ptr<SceneSkillCom> NewSceneSkillCom(SkillComType type, SceneSkill& sceneSkill) {
    if (const SceneSkillKind* kind = FindKind<kinds>(type)) return kind->create(sceneSkill);
    TRACE::LogError("这种场景技能还没有实现 skilltype = {0}", SkillComName(type));
    return nullptr;
}

}  // namespace VoWorld
