/*
 * Deals skills, ultimates and passive skills to six heroes at a time, and plays such deals with
 * random inputs. DealAllKinds loads the tables, shuffles the skills into kits, and writes each
 * group of six kits as table rows and a match description. PlayDeal starts that as a replay
 * without frames, then writes the frames while it runs: each goes into the returned record and
 * into the match's own list before it is played. Seeded generators make every choice, so the order
 * of the draws is part of the result, and one draw more or less changes what follows.
 */
#include "support/dealt_match.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "base/text/format.h"
#include "match/manager.h"
#include "match/modes/replay.h"
#include "scheme/display/appearance.h"
#include "scheme/play/buffs.h"
#include "scheme/play/passive_skills.h"
#include "scheme/play/passive_types.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "support/game_tables.h"
#include "support/kind_rows.h"
#include "support/match_bench.h"
#include "support/match_services.h"
#include "support/recorded_match.h"
#include "world/object/camp.h"
#include "world/object/obj.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

constexpr uint32_t dealtHeroes = 6;
constexpr uint32_t dealtFrameTime = 64;
// This makes 40000 / 64 = 625 frames, with nothing left over.
constexpr uint32_t dealtFrames = 40000 / dealtFrameTime;

// Dealing

bool IsKindRow(uint32_t nID) {
    return nID >= 90000 && nID < 100000;
}

// std::shuffle differs between libraries.
template <class Card>
void ShuffleCards(std::vector<Card>& cards, MT19937& chance) {
    // Goes from the back: each round swaps a random card of the first count into the last of those
    // places, which is then settled. Lists of one card or none stay as they are and draw nothing.
    for (size_t count = cards.size(); count > 1; --count) {
        const int32_t drawn = chance.Range(0, static_cast<int32_t>(count) - 1);
        std::swap(cards[count - 1], cards[static_cast<size_t>(drawn)]);
    }
}

bool HasStep(const SScpSkill& skill, SkillComType type) {
    return std::ranges::count(skill.mOrderList, static_cast<uint32_t>(type)) > 0;
}

// A music box swaps the skill in that slot, and a hero who steers his dog has no ultimate to call it back with.
bool MustBeActorSkill(const SScpSkill* skill) {
    return skill->GetParam(SkillComType::MusicBox) || HasStep(*skill, SkillComType::FreeDog) ||
           HasStep(*skill, SkillComType::ThrowDog);
}

// What one hero is dealt.
struct DealtKit {
    bool NeedsDog() const;

    const SScpSkill* skill;
    const SScpSkill* ultimate;
    const SScpPassiveSkillLevel* passive;
};

// Only the skill is searched for dog steps, not the ultimate, because DealKits puts the skills
// with such steps at the front, where the skill slot is filled from.
bool DealtKit::NeedsDog() const {
    if (HasStep(*skill, SkillComType::FreeDog) || HasStep(*skill, SkillComType::ThrowDog)) return true;
    for (const uint32_t nID : passive->nSkillID)
        for (const auto& action : Scp<SchemePassiveSkill>().Get(nID)->mAction)
            if (action->nType == static_cast<int32_t>(PassiveSkillActionType::DogDmg)) return true;
    return false;
}

// The skills to deal, shuffled. Some come twice, so that every hero of the last match gets two.
std::vector<const SScpSkill*> SkillCards(MT19937& chance) {
    std::vector<const SScpSkill*> cards;
    for (const SScpSkill& skill : Scp<SchemeSkill>().m_DataList)
        if (IsKindRow(skill.nID)) cards.push_back(&skill);
    // Each matching row adds a card, so a skill that several rows name is in the pack several
    // times.
    for (const SScpSkillLevel& level : Scp<SchemeSkillLevel>().m_DataList)
        if (level.nSkillType == SkillType::ActorSkill || level.nSkillType == SkillType::Ultimate)
            cards.push_back(Scp<SchemeSkill>().Get(level.nSkillID));
    ShuffleCards(cards, chance);
    // Fills up to a multiple of 12, two slots for each of six heroes: 50 cards become 60 by
    // repeating the first ten. With fewer than 12 to begin with, index runs on into the cards just
    // added, which repeats them again. An empty pack stays empty.
    for (size_t index = 0; cards.size() % (size_t{2} * dealtHeroes) != 0; ++index)
        cards.push_back(cards[index]);
    return cards;
}

std::vector<DealtKit> DealKits(MT19937& chance) {
    std::vector<const SScpSkill*> skills = SkillCards(chance);
    // Skills that fit only the skill slot move to the front half, which fills that slot. This
    // works while they are no more than half of the cards. The partition is stable, so both groups
    // stay in their shuffled order.
    std::ranges::stable_partition(skills, MustBeActorSkill);
    std::vector<const SScpPassiveSkillLevel*> passives;
    for (const SScpPassiveSkillLevel& passive : Scp<SchemePassiveSkillLevel>().m_DataList)
        passives.push_back(&passive);
    ShuffleCards(passives, chance);

    std::vector<DealtKit> kits;
    const size_t count = skills.size() / 2;
    // Of 60 cards, kit 0 gets cards 0 and 30, and kit 29 gets cards 29 and 59. Passives start
    // again from the first when they run out, so 20 of them for 30 kits means that ten are dealt
    // twice.
    for (size_t index = 0; index < count; ++index)
        kits.push_back({skills[index], skills[count + index], passives[index % passives.size()]});
    // Without this second shuffle, the skills moved to the front would crowd into the first deals.
    ShuffleCards(kits, chance);
    return kits;
}

// Any hero may be dealt any skill, so his skin gets the effects that it lacks. They all look like the plain hit.
void LendEffects(std::vector<std::string>& rows) {
    for (uint32_t nHeroID = 1; nHeroID <= dealtHeroes; ++nHeroID) {
        const uint32_t nSkinID = nHeroID * 100;
        for (const uint32_t nInfoID : {2, 12, 13, 14, 22, 23, 24}) {
            // An effect that the skin already has is kept. The new row's number joins skin and
            // effect: hero 3 with effect 12 gets 300 * 100 + 12 = 30012, which stays unique while
            // effect numbers are below 100.
            if (Scp<SchemeSkinResInfo>().Get(nHeroID, nSkinID, nInfoID)) continue;
            rows.push_back(Format("SkinResInfo nID={0} nHeroID={1} nSkinID={2} nInfoID={3} nFXID=60120 nEFXID=60120",
                                  nSkinID * 100 + nInfoID, nHeroID, nSkinID, nInfoID));
        }
    }
}

// The rows that all deals share. The pauses are short, so that most of the time is play. Every buff tells the view when
// it comes and goes, which is all that can be seen of one that is over within a tick.
std::vector<std::string> SharedDealRows() {
    std::vector<std::string> rows = KindRows();
    rows.emplace_back("Dungeon nID=3 nPreviewTime=500 nStartCD=500 nCelebrateTime=500 nDeathTime=3000");
    for (const SScpBuff& buff : Scp<SchemeBuff>().m_DataList)
        if (IsKindRow(buff.nID)) rows.push_back(Format("Buff nID={0} bShowTime=True", buff.nID));
    for (const SScpScene& pitch : Scp<SchemeScene>().GetAll()) {
        // The reference points into rows, so nothing may be added to rows until this pitch is
        // done.
        std::string& row = rows.emplace_back(Format("Scene nID={0} nSkill=", pitch.nID));
        // Going through the table once, instead of joining two lists, names each skill a single
        // time even if it meets both conditions.
        for (const SScpSceneSkill& skill : Scp<SchemeSceneSkill>().m_DataList)
            if (IsKindRow(skill.nID) || std::ranges::count(pitch.nSkill, skill.nID) > 0)
                row += Format("{0};", skill.nID);
        // Drops the last semicolon. It counts on at least one skill having been added, or the
        // equals sign would go instead.
        row.pop_back();
    }
    LendEffects(rows);
    return rows;
}

// Gives one hero his kit by writing rows, since a match description names heroes but not their
// skills. The user number is also the hero's number, and his skin is that number times 100, as in
// LendEffects.
void Seat(Deal& deal, uint32_t nUserID, const DealtKit& kit) {
    const auto give = [&deal, nUserID](SkillType slot, uint32_t nSkillID) {
        // Each hero has a block of a thousand level numbers, with a hundred for each slot, so slot
        // values must stay below 10 to keep out of the next hero's block.
        const uint32_t nFirstLevelID = nUserID * 1000 + static_cast<uint32_t>(slot) * 100;
        deal.rows.push_back(Format("SkillLevel nID={0} nSkillID={1}", nFirstLevelID, nSkillID));
    };
    give(SkillType::ActorSkill, kit.skill->nID);
    give(SkillType::Ultimate, kit.ultimate->nID);
    give(SkillType::Passive, kit.passive->nID);
    deal.rows.push_back(Format("Role nID={0} nMaxEnergy=100", nUserID));  // so that the game's ultimates come soon
    if (kit.NeedsDog()) {
        deal.rows.push_back(Format("Role nID={0} nFollowID=101 nFollowComType=12", nUserID));
        deal.rows.push_back(Format("HeroSkin nID={0} nFollowSkinID=10100", nUserID * 100));
    }
    // The camps alternate by seat. TakeDealtHeroes in computer_match.cpp relies on this when it
    // cuts a deal down to smaller teams.
    const uint32_t nCamp = nUserID % 2 == 1 ? ObjCamp::Camp1 : ObjCamp::Camp2;
    deal.match.heros.push_back(RecordedPlayer(nUserID, "Dealt", nUserID, nCamp));
}

// Playing

// A player who goes for the ball, the goal or an enemy, and presses any button at any time.
class ChancePlayer {
public:
    // The position is read once, here, so an object serves for one input and a new one is made for
    // the next. It only refers to the match, the hero and the generator, which must outlive it.
    ChancePlayer(const Dungeon& match, const Obj& hero, MT19937& chance)
        : m_match(match), m_hero(hero), m_chance(chance), m_here(hero.mComBase->mPosition) {}

    LSOpData Input() {
        // Of the 20 numbers, 2 to 7 walk to the ball or goal and 8 and 9 to an enemy. A 1 from a
        // hero who isn't casting counts as a walk to the ball or goal, and a 10 or 11 without the
        // ball as a skill aimed at an enemy.
        const int32_t action = m_chance.Range(0, 19);
        if (action == 0) return LSOpDataUserStopMove{m_hero.mID};
        if (action == 1 && IsCasting(m_hero))
            return LSOpDataUserStopSkill{m_hero.mID, static_cast<uint8_t>(m_hero.mComSkill->mCast.mType)};
        if (action < 10) return Walk(action < 8 ? BallOrGoal() : NearestEnemy());
        if (action < 12 && HasBall()) return Cast(SkillType::Shoot, BallOrGoal());
        const KyVector2 place = action < 17 ? NearestEnemy() : action < 19 ? m_here : Anywhere();
        // The place and the skill are drawn in separate statements, because C++ leaves the order
        // of a call's arguments open, and the draws must come in the same order everywhere.
        const uint8_t nSkillType = AnySkill();
        return Cast(nSkillType, place);
    }

private:
    LSOpData Walk(KyVector2 place) const {
        const KyVector2 dir = G::GetDir(m_here, place);
        return LSOpDataUserMove{m_hero.mID, dir.x, dir.z};
    }
    // A skill that is aimed at the hero's own place aims by itself.
    LSOpData Cast(uint8_t nSkillType, KyVector2 place) const {
        const KyVector2 dir = G::GetDir(m_here, place);
        // The value between the two parts of the direction is the distance to the place, not a
        // height.
        return LSOpDataUserSkill{m_hero.mID, nSkillType, dir.x, G::Distance(m_here, place), dir.z};
    }

    uint8_t AnySkill() { return static_cast<uint8_t>(m_chance.Range(SkillType::Attack, SkillType::Ultimate)); }
    bool HasBall() const { return m_hero.mComProp->HasFlag(ObjFlagID::HaveBall); }
    KyVector2 BallOrGoal() const {
        if (HasBall()) return m_match.mGroundManager->GetGoal(m_hero.mComCamp->mCamp, m_here, true)->mPosition;
        // With no ball to be found, the hero's own place is returned.
        const Obj* ball = m_match.mObjManager->mBall(m_here, true);
        return ball ? ball->mComBase->mPosition : m_here;
    }
    KyVector2 NearestEnemy() const {
        std::vector<Obj*> enemies = m_match.Heroes();
        std::erase_if(enemies, [this](const Obj* hero) { return !hero->IsEnemy(m_hero); });
        const auto distance = [this](const Obj* enemy) { return G::Distance(m_here, enemy->mComBase->mPosition); };
        // There must be an enemy on the pitch, because the minimum of an empty list is undefined.
        return std::ranges::min(enemies, {}, distance)->mComBase->mPosition;
    }
    KyVector2 Anywhere() {
        const SScpScene& pitch = *m_match.mSceneScheme;
        const int32_t x = m_chance.Range(pitch.nLeftX, pitch.nRightX);
        const int32_t z = m_chance.Range(pitch.nDownZ, pitch.nUpZ);
        return {x, z};
    }

    const Dungeon& m_match;
    const Obj& m_hero;
    MT19937& m_chance;
    KyVector2 m_here;
};

}  // namespace

std::vector<Deal> DealAllKinds(uint64_t nSeed) {
    // The kits point into these tables, so the tables must outlive them. The deals themselves hold
    // only text and numbers, and stay valid after the tables are gone.
    const GameTables tables(KindRows());
    MT19937 chance;
    chance.Seed(nSeed);
    const std::vector<DealtKit> kits = DealKits(chance);
    const std::vector<std::string> sharedRows = SharedDealRows();
    const auto& pitches = Scp<SchemeScene>().GetAll();

    // The division is exact, because SkillCards filled the pack to a multiple of 12 and each kit
    // took two cards.
    std::vector<Deal> deals(kits.size() / dealtHeroes);
    for (size_t index = 0; index < deals.size(); ++index) {
        Deal& deal = deals[index];
        deal.rows = sharedRows;
        // Deals 3, 7, 11 and so on are played with three balls.
        if (index % 4 == 3) deal.rows.emplace_back("Dungeon nID=3 nBallCount=3");
        deal.match = {.nPlayModel = PlayModel::Quick,
                      .nVersusType = VersusType::_3VS3,
                      .nGamePlayID = 3,
                      .nSceneID = pitches[index % pitches.size()].nID,
                      .nFrameLength = dealtFrameTime,
                      .nTickLength = 16};
        for (uint32_t seat = 0; seat < dealtHeroes; ++seat)
            Seat(deal, seat + 1, kits[index * dealtHeroes + seat]);
        // With its own seed, a deal can be played alone and still get the same inputs, whichever
        // deals were played before it.
        deal.nInputSeed = static_cast<uint64_t>(chance.Int63());
    }
    return deals;
}

std::string PlayDeal(const Deal& deal, const std::function<void(Dungeon& match)>& onCreated) {
    DungeonManager& manager = DungeonManager::Instance();
    std::string record;
    deal.match.GetString(record);
    manager.CreateDungeonReplay(record + "0\n");  // an empty frame, because a record without frames is refused
    auto* match = dynamic_cast<DungeonReplay*>(manager.mCurDungeon.get());
    // Removes the placeholder frame, so that the list holds only the frames made below, numbered
    // from 1. The record never contained it, as it was added to a temporary copy.
    if (match) match->mLSFrameList.clear();
    if (match && onCreated) onCreated(*match);
    MatchServices::StartLoad();
    if (!match || !MatchServices::Reaches(DungeonStatusID::Combat_Replay))
        throw std::invalid_argument("the deal makes no match");

    MT19937 chance;
    chance.Seed(deal.nInputSeed);
    for (uint32_t nID = 1; nID <= dealtFrames && match->mCurStatus->mID() == DungeonStatusID::Combat_Replay; ++nID) {
        LockStepServerFrame frame{nID, {}};
        // Each hero acts in about one frame of three, and may have no input or one, never more.
        for (const Obj* hero : match->Heroes())
            if (chance.Range(0, 2) == 0) frame.mDataList.push_back(ChancePlayer(*match, *hero, chance).Input());
        // The frame must be written to the record before it is moved into the match's list, which
        // leaves it without its data.
        frame.GetString(record);
        match->mLSFrameList.push_back(std::move(frame));
        MatchServices::Frame(dealtFrameTime / 1000.0);
    }
    // The watcher may have been set in onCreated and belong to the caller, so it is taken off
    // before the match is released.
    EventEngine::Instance().mWatcher = nullptr;
    manager.Release();
    MatchServices::Frame(0);
    return record;
}

}  // namespace VoWorld
