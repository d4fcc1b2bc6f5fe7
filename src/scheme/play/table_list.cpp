/*
 * Supplies the fixed list from which the tables of play can be created. Each entry ties an id and
 * a name to NewTable for one class, so whoever walks the list needs none of the headers included
 * here. Calling PlayTables neither creates nor reads a table. To add one, declare its class in a
 * header, include that here and add an entry.
 */
#include "scheme/table_list.h"

#include "scheme/play/ai.h"
#include "scheme/play/buffs.h"
#include "scheme/play/chips.h"
#include "scheme/play/guide.h"
#include "scheme/play/match_results.h"
#include "scheme/play/passive_skills.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"

namespace VoScheme {

// The tables of the rules of play: id, name, class.
std::span<const TableKind> PlayTables() {
    // The array must be static, because the caller gets a view of it and not a copy. Being
    // constexpr, it is complete before any code runs, so even static initializers may call this.
    // In each entry the id must be the one that the class passes to its base: SchemeScene derives
    // from TableByID with SchemeID::Scene, so it stands beside that id.
    static constexpr TableKind tables[] = {
        {SchemeID::Dungeon, "Dungeon", NewTable<SchemeDungeon>},
        {SchemeID::AI, "AI", NewTable<SchemeAI>},
        {SchemeID::Role, "Role", NewTable<SchemeRole>},
        {SchemeID::Skill, "Skill", NewTable<SchemeSkill>},
        {SchemeID::Buff, "Buff", NewTable<SchemeBuff>},
        {SchemeID::Scene, "Scene", NewTable<SchemeScene>},
        {SchemeID::Praise, "Praise", NewTable<SchemePraise>},
        {SchemeID::SkillCloseUp, "SkillCloseUp", NewTable<SchemeSkillCloseUp>},
        {SchemeID::MazeMap, "MazeMap", NewTable<SchemeMazeMap>},
        {SchemeID::SceneObjects, "SceneObjects", NewTable<SchemeSceneObjects>},
        {SchemeID::Guide, "Guide", NewTable<SchemeGuide>},
        {SchemeID::GuideSteps, "GuideSteps", NewTable<SchemeGuideSteps>},
        {SchemeID::GuideDungeon, "GuideDungeon", NewTable<SchemeGuideDungeon>},
        {SchemeID::SceneSkill, "SceneSkill", NewTable<SchemeSceneSkill>},
        {SchemeID::StatisticsEvent, "StatisticsEvent", NewTable<SchemeStatisticsEvent>},
        {SchemeID::CombatCalculate, "CombatCalculate", NewTable<SchemeCombatCalculate>},
        {SchemeID::PassiveSkill, "PassiveSkill", NewTable<SchemePassiveSkill>},
        {SchemeID::GuideDungeonTip, "GuideDungeonTip", NewTable<SchemeGuideDungeonTip>},
        {SchemeID::ChipSlot, "ChipSlot", NewTable<SchemeChipSlot>},
        {SchemeID::ChipProp, "ChipProp", NewTable<SchemeChipProp>},
        {SchemeID::ChipDropWeight, "ChipDropWeight", NewTable<SchemeChipDropWeight>},
        {SchemeID::GoalFXBulletTime, "GoalFXBulletTime", NewTable<SchemeGoalFXBulletTime>},
        {SchemeID::HeroChipInfo, "HeroChipInfo", NewTable<SchemeHeroChipInfo>},
        {SchemeID::SkillLevel, "SkillLevel", NewTable<SchemeSkillLevel>},
        {SchemeID::SkillUnLock, "SkillUnLock", NewTable<SchemeSkillUnLock>},
        {SchemeID::PassiveSkillLevel, "PassiveSkillLevel", NewTable<SchemePassiveSkillLevel>},
        {SchemeID::CombatBox, "CombatBox", NewTable<SchemeCombatBox>},
        {SchemeID::IndividualMatch, "IndividualMatch", NewTable<SchemeIndividualMatch>},
        {SchemeID::HeroSkillLevel, "HeroSkillLevel", NewTable<SchemeHeroSkillLevel>},
        {SchemeID::CustomModel, "CustomModel", NewTable<SchemeCustomModel>},
    };
    // The span takes its length from the array, 30 at present, so a new entry needs no count
    // changed.
    return tables;
}

}  // namespace VoScheme
