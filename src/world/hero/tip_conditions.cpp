/*
 * Tests whether a hero's situation, such as who holds the ball or how much health he has, is what
 * a tip's settings ask for. Create looks the number up in tipConditionKinds, and the entry's
 * function builds the matching struct. TipConditionWith gives that struct its hero and its typed
 * settings, and Check compares the two afresh at each call. Most settings have a flag that turns
 * the question round, so one kind serves for both answers. A new kind needs a struct and an entry
 * at its place in the order of the numbers.
 */
#include "world/hero/tip_conditions.h"

#include <vector>

#include "scheme/play/guide.h"
#include "world/ball/ball.h"
#include "world/kind_list.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/skill/scan.h"

namespace VoWorld {

namespace {

// Holds what the kinds share. The cast to Record is unchecked, so the number and the record must
// belong together. The record is kept by reference and the hero by pointer, so both must outlive
// the condition.
template <class Record>
class TipConditionWith : public GuideDungeonTipCondition {
public:
    TipConditionWith(const Obj& owner, const GuideDungeonTipParam& param) : m_param(static_cast<const Record&>(param)) {
        mOwner = &owner;
    }

protected:
    // Who holds the ball, unless it is the hero himself. Of several balls, the one nearest to (0, 0) counts.
    const Obj* OtherHolder() const {
        const Obj* ball = mOwner->Objects().mBall({0, 0}, false);
        const Obj* holder = ball ? ball->mComBall->mHolder : nullptr;
        // Null stands for three cases: there is no ball, nobody holds it, or the hero does.
        // Callers can't tell them apart.
        return holder == mOwner ? nullptr : holder;
    }

    const Record& m_param;
};

// The ball

struct GuideDungeonTipCondition_SelfKeepBall final : TipConditionWith<GuideDungeonTipParam_KeepBall> {
    using TipConditionWith::TipConditionWith;
    bool Check() const override { return mOwner->mComProp->HasFlag(ObjFlagID::HaveBall) == m_param.bKeep; }
};

struct GuideDungeonTipCondition_TeamKeepBall final : TipConditionWith<GuideDungeonTipParam_KeepBall> {
    using TipConditionWith::TipConditionWith;
    // Needs another holder, whatever bKeep says. With bKeep true a team-mate must have the ball,
    // with false an enemy. A loose ball or the hero's own fails both.
    bool Check() const override {
        const Obj* holder = OtherHolder();
        return holder && mOwner->IsEnemy(*holder) != m_param.bKeep;
    }
};

struct GuideDungeonTipCondition_EnemyKeepBall final : TipConditionWith<GuideDungeonTipParam_KeepBall> {
    using TipConditionWith::TipConditionWith;
    // Unlike TeamKeepBall, this takes a missing holder as an answer: with bKeep false it holds for
    // a loose ball, for the hero's own and for a team-mate's.
    bool Check() const override {
        const Obj* holder = OtherHolder();
        return (holder && mOwner->IsEnemy(*holder)) == m_param.bKeep;
    }
};

struct GuideDungeonTipCondition_DisKeeper final : TipConditionWith<GuideDungeonTipParam_DisKeeper> {
    using TipConditionWith::TipConditionWith;
    // The holder may be of either side. With a nRange of 500, bGreat true asks that he be outside
    // 500 and false that he be within. Without another holder both fail.
    bool Check() const override {
        const Obj* holder = OtherHolder();
        if (!holder) return false;
        return G::IsWithin(mOwner->mComBase->mPosition, holder->mComBase->mPosition, m_param.nRange) != m_param.bGreat;
    }
};

struct GuideDungeonTipCondition_HoldInvincible final : TipConditionWith<GuideDungeonTipParam_HoldInvincible> {
    using TipConditionWith::TipConditionWith;
    bool RunningDeath() const override { return true; }
    bool Check() const override {
        // The flag is tested first, and the ball may still be null. Without a ball the condition
        // fails for either value of bGreat.
        const Obj* ball = mOwner->mComProp->HasFlag(ObjFlagID::HaveBall) ? HeldBall(*mOwner) : nullptr;
        // An equal time is not greater: with a nTime of 1000, a value of 1000 satisfies bGreat
        // false, and 1001 satisfies bGreat true.
        return ball && (int64_t{ball->mComBall->mHoldInvincibleTime()} > m_param.nTime) == m_param.bGreat;
    }
};

// The hero

struct GuideDungeonTipCondition_HPPercent final : TipConditionWith<GuideDungeonTipParam_HPPercent> {
    using TipConditionWith::TipConditionWith;
    // Exactly nPercent counts as not greater. At 30 percent and a nPercent of 30, only bGreat
    // false holds. Both sides are widened, so that a signed and an unsigned number compare by
    // value.
    bool Check() const override {
        return (int64_t{mOwner->mComProp->GetHPPercent()} > int64_t{m_param.nPercent}) == m_param.bGreat;
    }
};

struct GuideDungeonTipCondition_Death final : TipConditionWith<GuideDungeonTipParam_Death> {
    using TipConditionWith::TipConditionWith;
    // Without this, GuideDungeonTip::CheckCondition would fail the condition whenever the hero is
    // dead, and bDeath true could never hold.
    bool RunningDeath() const override { return true; }
    bool Check() const override { return mOwner->mComProp->IsDead() == m_param.bDeath; }
};

// His place

struct GuideDungeonTipCondition_TargetInRange final : TipConditionWith<GuideDungeonTipParam_TargetInRange> {
    using TipConditionWith::TipConditionWith;
    bool Check() const override {
        SkillScan scan = SkillScan::CreateCircleScan(m_param.nRange, m_param.nTargetType);
        scan.InitWithObj(*mOwner);
        // Emptied first, so that no find of an earlier check counts. clear keeps the capacity.
        m_found.clear();
        mOwner->Objects().Scan(scan, m_found);
        // With bExist true one find is enough, and with false there must be none.
        return m_found.empty() != m_param.bExist;
    }

    mutable std::vector<Obj*> m_found;  // kept to reuse its memory
};

struct GuideDungeonTipCondition_OutRangeDoor final : TipConditionWith<GuideDungeonTipParam_OutRangeDoor> {
    using TipConditionWith::TipConditionWith;
    bool Check() const override {
        const CollisionGoal* goal = mOwner->Pitch().GetGoal(mOwner->mComCamp->mCamp, {0, 0}, true);
        const auto& shot = mOwner->mComProp->mSkillRangeInfo[SkillType::Shoot];
        // Without a goal or a range for the shot there is nothing to measure, so the tip stays
        // silent even if bInRange is false.
        if (!goal || !shot) return false;
        // Squares are compared, which saves the root, and they need 64 bits: a range of 50000
        // gives 2500000000, too much for int32_t. A hero exactly at the range counts as outside.
        const int64_t range = shot->nNormalRange;
        return (G::SqrMagnitude(goal->mPosition, mOwner->mComBase->mPosition) < range * range) == m_param.bInRange;
    }
};

// Whether no player stands nearer than the hero to the other side's end of the pitch or, without isForward, to his own.
bool IsOutermostPlayer(const Obj& hero, bool isForward) {
    // For the home side forward is towards larger x, for the other side towards smaller x. Two
    // falses also give right: the away side's own end lies there.
    const bool isRight = isForward == hero.mComCamp->IsHomeView();
    const int32_t ownX = hero.mComBase->mPosition.x;
    // Goes through both teams and the hero himself, who never beats his own x. Ties don't count
    // against him: if right is asked and he is at 300, a player at 300 is no obstacle, but one at
    // 301 is.
    for (const std::vector<uint32_t>& team : hero.Objects().mTeamPlayerID) {
        for (const uint32_t nID : team) {
            const Obj* player = hero.Objects().Get(nID);
            // A player's id may have no object at the moment, and then it is passed over.
            if (!player) continue;
            const int32_t x = player->mComBase->mPosition.x;
            if (isRight ? x > ownX : x < ownX) return false;
        }
    }
    return true;
}

struct GuideDungeonTipCondition_NearlyEnemyDoor final : TipConditionWith<GuideDungeonTipParam_NearlyDoor> {
    using TipConditionWith::TipConditionWith;
    // bNearly false is not the plain opposite but asks about his own end. A hero with players on
    // both sides of him fails either way.
    bool Check() const override { return IsOutermostPlayer(*mOwner, m_param.bNearly); }
};

struct GuideDungeonTipCondition_NearlySelfDoor final : TipConditionWith<GuideDungeonTipParam_NearlyDoor> {
    using TipConditionWith::TipConditionWith;
    // The mirror image: bNearly true asks about his own end, and false about the other side's.
    bool Check() const override { return IsOutermostPlayer(*mOwner, !m_param.bNearly); }
};

// FindKind reads the member type by this name. create is a plain function pointer, so the list can
// be built at compile time.
struct TipConditionKind {
    GuideDungeonTipConditionType type;
    std::unique_ptr<GuideDungeonTipCondition> (*create)(const Obj& owner, const GuideDungeonTipParam& param);
};

// Gives every kind a maker with the same signature, so that all fit into one list. The result is
// deleted through the base, which has a virtual destructor.
template <class Condition>
std::unique_ptr<GuideDungeonTipCondition> NewTipCondition(const Obj& owner, const GuideDungeonTipParam& param) {
    return std::make_unique<Condition>(owner, param);
}

// Every kind of condition, by number.
constexpr TipConditionKind tipConditionKinds[] = {
    {GuideDungeonTipConditionType::SelfKeepBall, NewTipCondition<GuideDungeonTipCondition_SelfKeepBall>},
    {GuideDungeonTipConditionType::TeamKeepBall, NewTipCondition<GuideDungeonTipCondition_TeamKeepBall>},
    {GuideDungeonTipConditionType::EnemyKeepBall, NewTipCondition<GuideDungeonTipCondition_EnemyKeepBall>},
    {GuideDungeonTipConditionType::TargetInRange, NewTipCondition<GuideDungeonTipCondition_TargetInRange>},
    {GuideDungeonTipConditionType::OutRangeDoor, NewTipCondition<GuideDungeonTipCondition_OutRangeDoor>},
    {GuideDungeonTipConditionType::DisKeeper, NewTipCondition<GuideDungeonTipCondition_DisKeeper>},
    {GuideDungeonTipConditionType::HPPercent, NewTipCondition<GuideDungeonTipCondition_HPPercent>},
    {GuideDungeonTipConditionType::NearlyEnemyDoor, NewTipCondition<GuideDungeonTipCondition_NearlyEnemyDoor>},
    {GuideDungeonTipConditionType::NearlySelfDoor, NewTipCondition<GuideDungeonTipCondition_NearlySelfDoor>},
    {GuideDungeonTipConditionType::Death, NewTipCondition<GuideDungeonTipCondition_Death>},
    {GuideDungeonTipConditionType::HoldInvincible, NewTipCondition<GuideDungeonTipCondition_HoldInvincible>},
};

}  // namespace

std::unique_ptr<GuideDungeonTipCondition> GuideDungeonTipCondition::Create(int32_t type, const Obj& owner,
                                                                           const GuideDungeonTipParam& param) {
    // Any number may be cast here, because one that isn't in the list just finds nothing.
    const TipConditionKind* kind = FindKind<tipConditionKinds>(static_cast<GuideDungeonTipConditionType>(type));
    return kind ? kind->create(owner, param) : nullptr;
}

}  // namespace VoWorld
