#include <algorithm>

#include "scheme/audio.h"
#include "scheme/buffs.h"
#include "scheme/client.h"
#include "scheme/language.h"
#include "scheme/lobby.h"
#include "scheme/manager.h"
#include "scheme/passive_skills.h"
#include "scheme/roles.h"
#include "scheme/skills.h"

namespace VoScheme {
namespace {

template <class T>
std::unique_ptr<IScheme> New() {
    return std::make_unique<T>();
}

constexpr bool versionMode = true;

// All tables: id, name, class. The version check needs a few of them before the rest can load.
constexpr TableKind tables[] = {
    {SchemeID::Role, "Role", New<SchemeRole>},
    {SchemeID::Skill, "Skill", New<SchemeSkill>},
    {SchemeID::Buff, "Buff", New<SchemeBuff>},
    {SchemeID::Client, "Client", New<SchemeClient>, versionMode},
    {SchemeID::Language, "Language", New<SchemeLanguage>, versionMode},
    {SchemeID::Audio, "Audio", New<SchemeAudio>},
    {SchemeID::SkillCloseUp, "SkillCloseUp", New<SchemeSkillCloseUp>},
    {SchemeID::DummyName, "DummyName", New<SchemeDummyName>},
    {SchemeID::PassiveSkill, "PassiveSkill", New<SchemePassiveSkill>},
    {SchemeID::SkillLevel, "SkillLevel", New<SchemeSkillLevel>},
    {SchemeID::SkillUnLock, "SkillUnLock", New<SchemeSkillUnLock>},
    {SchemeID::PassiveSkillLevel, "PassiveSkillLevel", New<SchemePassiveSkillLevel>},
    {SchemeID::HeroSkillLevel, "HeroSkillLevel", New<SchemeHeroSkillLevel>},
};

const TableKind* Find(SchemeID nID) {
    auto found = std::find_if(std::begin(tables), std::end(tables), [nID](auto& kind) { return kind.nID == nID; });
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

}  // namespace VoScheme
