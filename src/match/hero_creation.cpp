/*
 * Turns the players of a match into heroes on the field, and finds those heroes again later.
 * CreateRoles walks through the players and has CreateRole look up the schemes, fill gaps in the
 * player's data, make the object, show it and add a follower if the role has one. The object is
 * made under the user's id, and this is what lets FindHero and Heroes get from a player to his
 * hero.
 */
#include <algorithm>
#include <utility>

#include "base/log.h"
#include "match/dungeon.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "scheme/display/appearance.h"
#include "scheme/lobby/items.h"
#include "scheme/lobby/levels.h"
#include "scheme/play/roles.h"
#include "world/object/obj.h"
#include "world/object/registry.h"
#include "world/scene_view.h"

namespace VoWorld {

namespace {

// Level 0 or 1 has the role's own HP. From level 2 on the row for this role and level decides, and
// without such a row the role's own HP counts again.
uint32_t HPAt(const MatchWorld& match, const SScpRole& role, uint32_t nLevel) {
    if (nLevel < 2) return role.nHP;
    const SScpHeroLevelPrize* prize =
        match.Scp<SchemeHeroLevelPrize>().Get(static_cast<uint16_t>(role.nID), static_cast<uint16_t>(nLevel));
    return prize ? prize->nMaxHP : role.nHP;
}

const SScpRole* FindRole(const MatchWorld& match, uint32_t nHeroID) {
    const SScpRole* role = match.Scp<SchemeRole>().Get(nHeroID);
    if (!role) TRACE::LogError("Dungeon::CreateRoles Scheme Not Found, Hero ID={0}", nHeroID);
    return role;
}

// Takes two steps, from the item to its skin id and from there to the skin. Either may fail, and
// the log then names the id that was not found.
const SScpHeroSkin* FindSkin(const MatchWorld& match, uint32_t nItemID) {
    const SScpItem* item = match.Scp<SchemeItem>().Get(nItemID);
    if (!item) {
        TRACE::LogError("Dungeon::CreateRoles Item Scheme Not Found, Item ID={0}", nItemID);
        return nullptr;
    }
    const SScpHeroSkin* skin = match.Scp<SchemeHeroSkin>().Get(item->nSkinID());
    if (!skin) TRACE::LogError("Dungeon::CreateRoles HeroSkin Scheme Not Found, Skin ID={0}", item->nSkinID());
    return skin;
}

// The role is a parameter of its own because a follower gets its skills from the same hero's data
// but from another role.
std::array<uint32_t, SkillType::Max> SkillIDsIn(const MatchWorld& match, const SMatchHero& hero, const SScpRole& role) {
    return SkillIDsOf(match.Scp<SchemeSkillLevel>(), match.Scp<SchemeHeroSkillLevel>(), hero, role);
}

// 0 stands for nothing chosen, so a value that the player has set stays.
void SetDefault(uint32_t& value, uint32_t nDefault) {
    if (value == 0) value = nDefault;
}

}  // namespace

void Dungeon::CreateRoles(PlayModel nPlayModel) {
    size_t local = 0;
    std::vector<uint32_t> ids;
    mMatchPlayers = ClientMatch::Instance().mMatchPlayers;
    for (const auto& hero : mMatchPlayers.heros) {
        // Taken before the push, so the size is this hero's index: 2 for the third one. If no hero
        // is the local player's, the index stays 0 and the camera gets the first.
        if (hero->nUserID == mLocal.mLocalID) local = ids.size();
        ids.push_back(hero->nUserID);
        if (nPlayModel == PlayModel::Interesting) {
            uint32_t& level = hero->HeroInfo[HeroPubProp::Level];
            // Has to come before CreateRole, which reads level and chips. With a maximum of 10,
            // level 14 becomes 10 and level 6 stays.
            level = std::min(level, Scp<SchemeGlobal>().mScpGlobal.nChampionshipHeroMaxLevel);
            hero->ChipAry.clear();
        }
        // The first hero that fails ends the whole creation: those after him aren't made, and the
        // camera isn't told whom to follow.
        if (!CreateRole(*hero)) return;
    }
    if (!ids.empty()) PlayerControl::Instance().SetCameraFollowInfo(local, std::move(ids));
}

bool Dungeon::CreateRole(SMatchHero& hero) {
    const SScpRole* role = FindRole(*this, hero.nHeroID());
    if (!role) return false;
    hero.nSkillID = SkillIDsIn(*this, hero, *role);
    // The defaults must be in HeroInfo before the object is made from it; the follower takes its
    // ShootFX from there too.
    SetDefault(hero.HeroInfo[HeroPubProp::MVPShow], role->nDefaultMVPItemID);
    SetDefault(hero.HeroInfo[HeroPubProp::StartShow], role->nDefaultStartShow);
    SetDefault(hero.HeroInfo[HeroPubProp::ShootFX], role->nDefaultShootFX);
    const SScpHeroSkin* skin = FindSkin(*this, hero.nSkinID());
    if (!skin) return false;

    const uint32_t level = hero.HeroInfo[HeroPubProp::Level];
    Obj* obj = mObjManager->CreateRole(hero.nUserID, hero.nCamp, *role, hero.bAI, *skin, hero.HeroInfo, hero.nSkillID,
                                       hero.nAIID, hero.ChipAry, skin->nChipIDs, HPAt(*this, *role, level));
    if (!obj) {
        TRACE::LogError("Dungeon::CreateRoles Obj Create Error, User ID={0}, Hero ID={1}", hero.nUserID,
                        hero.nHeroID());
        return false;
    }
    // The object exists whether or not there is a view to show it.
    if (mSceneView) mSceneView->CreateRole(*obj, hero.nCamp, *role, *skin, false);

    if (role->nFollowID == 0) return true;
    const SScpRole* follower = FindRole(*this, role->nFollowID);
    // The hero himself is already made and shown at this point, but the false still stops
    // CreateRoles.
    if (!follower) return false;
    CreateFollow(follower->nID, *obj, static_cast<ObjComType>(role->nFollowComType), skin->nFollowSkinID,
                 hero.HeroInfo[HeroPubProp::ShootFX], SkillIDsIn(*this, hero, *follower), hero.ChipAry, skin->nChipIDs,
                 HPAt(*this, *follower, level));
    return true;
}

// A follower is of type Role as well, so only mIsFollowObj tells it from a hero.
Obj* Dungeon::FindHero(uint32_t nUserID) const {
    Obj* obj = mObjManager->Get(nUserID);
    return obj && obj->mType == ObjType::Role && !obj->mIsFollowObj ? obj : nullptr;
}

// Players without a hero are left out, so an index into the result need not be the player's index.
std::vector<Obj*> Dungeon::Heroes() const {
    std::vector<Obj*> heroes;
    for (const auto& player : ClientMatch::Instance().mMatchPlayers.heros)
        if (Obj* hero = FindHero(player->nUserID)) heroes.push_back(hero);
    return heroes;
}

}  // namespace VoWorld
