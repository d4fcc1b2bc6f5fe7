#include <algorithm>

#include "scheme/display/appearance.h"
#include "scheme/display/audio.h"
#include "scheme/display/cameras.h"
#include "scheme/display/combat_tips.h"
#include "scheme/display/language.h"
#include "scheme/display/resources.h"
#include "scheme/lobby/activities.h"
#include "scheme/lobby/items.h"
#include "scheme/lobby/levels.h"
#include "scheme/lobby/profile.h"
#include "scheme/lobby/ranked.h"
#include "scheme/lobby/shops.h"
#include "scheme/manager.h"
#include "scheme/play/ai.h"
#include "scheme/play/buffs.h"
#include "scheme/play/chips.h"
#include "scheme/play/guide.h"
#include "scheme/play/match_results.h"
#include "scheme/play/passive_skills.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "scheme/settings/client.h"
#include "scheme/settings/client_url.h"
#include "scheme/settings/global.h"

namespace VoScheme {
namespace {

template <class T>
std::unique_ptr<IScheme> New() {
    return std::unique_ptr<IScheme>(new T);
}

constexpr bool versionMode = true;

// All tables: id, name, class. The version check needs a few of them before the rest can load.
constexpr TableKind tables[] = {
    {SchemeID::Client, "Client", New<SchemeClient>, versionMode},
    {SchemeID::Global, "Global", New<SchemeGlobal>},
    {SchemeID::Language, "Language", New<SchemeLanguage>, versionMode},
    {SchemeID::ResLoad, "ResLoad", New<SchemeResLoad>, versionMode},
    {SchemeID::Dungeon, "Dungeon", New<SchemeDungeon>},
    {SchemeID::AI, "AI", New<SchemeAI>},
    {SchemeID::Role, "Role", New<SchemeRole>},
    {SchemeID::Skill, "Skill", New<SchemeSkill>},
    {SchemeID::Buff, "Buff", New<SchemeBuff>},
    {SchemeID::CameraPath, "CameraPath", New<SchemeCameraPath>},
    {SchemeID::Scene, "Scene", New<SchemeScene>},
    {SchemeID::CombatTips, "CombatTips", New<SchemeCombatTips>},
    {SchemeID::CameraFXEffect, "CameraFXEffect", New<SchemeCameraFXEffect>},
    {SchemeID::HeroResInfo, "HeroResInfo", New<SchemeHeroResInfo>},
    {SchemeID::Praise, "Praise", New<SchemePraise>},
    {SchemeID::Audio, "Audio", New<SchemeAudio>},
    {SchemeID::SkillCloseUp, "SkillCloseUp", New<SchemeSkillCloseUp>},
    {SchemeID::MazeMap, "MazeMap", New<SchemeMazeMap>},
    {SchemeID::DummyName, "DummyName", New<SchemeDummyName>},
    {SchemeID::HeadIcon, "HeadIcon", New<SchemeHeadIcon>},
    {SchemeID::SceneObjects, "SceneObjects", New<SchemeSceneObjects>},
    {SchemeID::Guide, "Guide", New<SchemeGuide>},
    {SchemeID::GuideSteps, "GuideSteps", New<SchemeGuideSteps>},
    {SchemeID::GuideDungeon, "GuideDungeon", New<SchemeGuideDungeon>},
    {SchemeID::SceneSkill, "SceneSkill", New<SchemeSceneSkill>},
    {SchemeID::Item, "Item", New<SchemeItem>},
    {SchemeID::HeroSkin, "HeroSkin", New<SchemeHeroSkin>},
    {SchemeID::HeroMVPInfo, "HeroMVPInfo", New<SchemeHeroMVPInfo>},
    {SchemeID::Level, "Level", New<SchemeLevel>},
    {SchemeID::SkinResInfo, "SkinResInfo", New<SchemeSkinResInfo>},
    {SchemeID::Shop, "Shop", New<SchemeShop>},
    {SchemeID::EmojiIcon, "EmojiIcon", New<SchemeEmojiIcon>},
    {SchemeID::StatisticsEvent, "StatisticsEvent", New<SchemeStatisticsEvent>},
    {SchemeID::Activity, "Activity", New<SchemeActivity>},
    {SchemeID::Task, "Task", New<SchemeTask>},
    {SchemeID::CombatCalculate, "CombatCalculate", New<SchemeCombatCalculate>},
    {SchemeID::TipsAudio, "TipsAudio", New<SchemeTipsAudio>},
    {SchemeID::PassiveSkill, "PassiveSkill", New<SchemePassiveSkill>},
    {SchemeID::ClientURL, "ClientURL", New<SchemeClientURL>, versionMode},
    {SchemeID::CptveLevel, "CptveLevel", New<SchemeCptveLevel>},
    {SchemeID::GuideDungeonTip, "GuideDungeonTip", New<SchemeGuideDungeonTip>},
    {SchemeID::ChipSlot, "ChipSlot", New<SchemeChipSlot>},
    {SchemeID::ChipProp, "ChipProp", New<SchemeChipProp>},
    {SchemeID::PushNotification, "PushNotification", New<SchemePushNotification>},
    {SchemeID::Consume, "Consume", New<SchemeConsume>},
    {SchemeID::ItemClip, "ItemClip", New<SchemeItemClip>},
    {SchemeID::ChipDropWeight, "ChipDropWeight", New<SchemeChipDropWeight>},
    {SchemeID::Box, "Box", New<SchemeBox>},
    {SchemeID::Rank, "Rank", New<SchemeRank>},
    {SchemeID::PreLoadRes, "PreLoadRes", New<SchemePreLoadRes>},
    {SchemeID::CptveSeason, "CptveSeason", New<SchemeCptveSeason>},
    {SchemeID::GoalFXBulletTime, "GoalFXBulletTime", New<SchemeGoalFXBulletTime>},
    {SchemeID::HeroChipInfo, "HeroChipInfo", New<SchemeHeroChipInfo>},
    {SchemeID::ItemBroadcast, "ItemBroadcast", New<SchemeItemBroadcast>},
    {SchemeID::SkillLevel, "SkillLevel", New<SchemeSkillLevel>},
    {SchemeID::SkillUnLock, "SkillUnLock", New<SchemeSkillUnLock>},
    {SchemeID::PassiveSkillLevel, "PassiveSkillLevel", New<SchemePassiveSkillLevel>},
    {SchemeID::HeroModelUITreePoint, "HeroModelUITreePoint", New<SchemeHeroModelUITreePoint>},
    {SchemeID::CombatBox, "CombatBox", New<SchemeCombatBox>},
    {SchemeID::Store, "Store", New<SchemeStore>},
    {SchemeID::IndividualMatch, "IndividualMatch", New<SchemeIndividualMatch>},
    {SchemeID::HeroLevelPrize, "HeroLevelPrize", New<SchemeHeroLevelPrize>},
    {SchemeID::HeroSkillLevel, "HeroSkillLevel", New<SchemeHeroSkillLevel>},
    {SchemeID::HeroCptveLevel, "HeroCptveLevel", New<SchemeHeroCptveLevel>},
    {SchemeID::CptvePrize, "CptvePrize", New<SchemeCptvePrize>},
    {SchemeID::SignIn, "SignIn", New<SchemeSignIn>},
    {SchemeID::Championship, "Championship", New<SchemeChampionship>},
    {SchemeID::CustomModel, "CustomModel", New<SchemeCustomModel>},
};

const TableKind* Find(SchemeID nID) {
    const auto* found = std::ranges::find(tables, nID, &TableKind::nID);
    return found == std::end(tables) ? nullptr : found;
}

}  // namespace

std::span<const TableKind> TableKinds() {
    return tables;
}

std::string TableName(SchemeID nID) {
    const TableKind* kind = Find(nID);
    return kind ? kind->szName : std::to_string(static_cast<uint32_t>(nID));
}

bool IsInVersionMode(SchemeID nID) {
    const TableKind* kind = Find(nID);
    return kind && kind->isInVersionMode;
}

const IScheme& EmptyTable(SchemeID nID) {
    static SchemeList empty;
    auto& table = empty[static_cast<size_t>(nID)];
    if (!table) table = Find(nID)->create();
    return *table;
}

}  // namespace VoScheme
