/*
 * Lists the tables of the lobby, so that they can be created without their classes being known
 * elsewhere. SchemeManager::CreateTables goes through entries of this kind, calls their create
 * function and keeps the result in the slot of the id.
 */
#include "scheme/table_list.h"

#include "scheme/lobby/activities.h"
#include "scheme/lobby/items.h"
#include "scheme/lobby/levels.h"
#include "scheme/lobby/profile.h"
#include "scheme/lobby/ranked.h"
#include "scheme/lobby/shops.h"

namespace VoScheme {

// The tables of the lobby: id, name, class.
std::span<const TableKind> LobbyTables() {
    // Static, because the returned span refers to this array and would dangle if the array ended
    // with the call. The id and the class of an entry must belong together: SchemeManager::Get
    // casts what it finds in the slot to the class asked for, without a check.
    static constexpr TableKind tables[] = {
        {SchemeID::DummyName, "DummyName", NewTable<SchemeDummyName>},
        {SchemeID::HeadIcon, "HeadIcon", NewTable<SchemeHeadIcon>},
        {SchemeID::Item, "Item", NewTable<SchemeItem>},
        {SchemeID::Level, "Level", NewTable<SchemeLevel>},
        {SchemeID::Shop, "Shop", NewTable<SchemeShop>},
        {SchemeID::EmojiIcon, "EmojiIcon", NewTable<SchemeEmojiIcon>},
        {SchemeID::Activity, "Activity", NewTable<SchemeActivity>},
        {SchemeID::Task, "Task", NewTable<SchemeTask>},
        {SchemeID::CptveLevel, "CptveLevel", NewTable<SchemeCptveLevel>},
        {SchemeID::PushNotification, "PushNotification", NewTable<SchemePushNotification>},
        {SchemeID::Consume, "Consume", NewTable<SchemeConsume>},
        {SchemeID::ItemClip, "ItemClip", NewTable<SchemeItemClip>},
        {SchemeID::Box, "Box", NewTable<SchemeBox>},
        {SchemeID::Rank, "Rank", NewTable<SchemeRank>},
        {SchemeID::CptveSeason, "CptveSeason", NewTable<SchemeCptveSeason>},
        {SchemeID::ItemBroadcast, "ItemBroadcast", NewTable<SchemeItemBroadcast>},
        {SchemeID::Store, "Store", NewTable<SchemeStore>},
        {SchemeID::HeroLevelPrize, "HeroLevelPrize", NewTable<SchemeHeroLevelPrize>},
        {SchemeID::HeroCptveLevel, "HeroCptveLevel", NewTable<SchemeHeroCptveLevel>},
        {SchemeID::CptvePrize, "CptvePrize", NewTable<SchemeCptvePrize>},
        {SchemeID::SignIn, "SignIn", NewTable<SchemeSignIn>},
        {SchemeID::Championship, "Championship", NewTable<SchemeChampionship>},
    };
    // The span takes its length from the array, so a new entry needs no count.
    return tables;
}

}  // namespace VoScheme
