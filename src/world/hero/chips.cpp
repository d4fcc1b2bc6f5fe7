/*
 * Turns rows of chip settings into changes to a hero's properties and keeps those changes in
 * force. A row's property number picks an entry in a table, which names the property and the class
 * to build, and the component owns the built object in its list. ObjComEpigraph only fills its
 * list on creation and leaves applying to Reset, while ObjComSceneEpigraph applies a chip as soon
 * as it is added and drops its list when the owner dies. Changes that depend on the ball are made
 * in Update, not in OnExecute.
 */
#include "world/hero/chips.h"

#include "scheme/play/chips.h"
#include "scheme/settings/client.h"
#include "world/kind_list.h"
#include "world/match_world.h"
#include "world/object/property.h"

namespace VoWorld {

namespace {

// Raises the maximum of hit points, and heals the hero so that he keeps the same percentage of it.
class EpigraphProp_MaxHP final : public Extends<EpigraphProp> {
public:
    using Extends::Extends;

    void OnExecute() override {
        ObjComProp& prop = *mOwner.mComProp;
        // The percentage has to be read before the base class raises the maximum, since afterwards
        // the same hit points would give a smaller share.
        const int64_t percent = prop.GetHPPercent();
        EpigraphProp::OnExecute();
        // With 500 of 1000 hit points and a chip of +200, the share is 50 percent of 1200, so 600,
        // and the hero is healed by 100.
        const int64_t share = percent * prop.Get(ObjPropID::MaxHP) / 100;
        const int64_t missing = share - prop.Get(ObjPropID::HP);
        // If the maximum went down, nothing is missing and the hit points aren't lowered here.
        if (missing > 0) prop.OnHPRecover(Low32(missing));
    }
    void AddTo(StateDigest&) const override {}
};

template <bool bWithBall>
class EpigraphProp_BallMoveSpeed final : public Extends<EpigraphProp> {
public:
    using Extends::Extends;

    // Runs after a reset has already taken the change back, so it only clears the flag. The next
    // Update adds the value again if the condition holds.
    void OnExecute() override { bExecute = false; }
    void Update(uint32_t) override {
        const ObjComProp& prop = *mOwner.mComProp;
        const bool isDue = prop.HasFlag(ObjFlagID::HaveBall) == bWithBall;
        // Only a switch of the condition gets past this line; otherwise the value would be added
        // on each update. With a value of 50, gaining the ball adds 50 once for the KeepBall kind
        // and losing it adds -50. A dead hero keeps the state he had.
        if (prop.IsDead() || isDue == bExecute) return;
        bExecute = isDue;
        Add(isDue ? m_nValue : -m_nValue);
    }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, bExecute); }

private:
    bool bExecute = false;  // whether the change is in force now
};
using EpigraphProp_KeepBallMoveSpeed = EpigraphProp_BallMoveSpeed<true>;
using EpigraphProp_NotKeepBallMoveSpeed = EpigraphProp_BallMoveSpeed<false>;

// create is a plain function pointer, which lets the whole table be a compile-time constant. The
// lambda in Chip captures nothing and so converts to it.
struct EpigraphKind {
    ObjChipProp type;
    ObjPropID nObjPropID;
    std::unique_ptr<EpigraphProp> (*create)(Obj& owner, ObjPropID nObjPropID, const SScpChipProp& scp);
};

template <class Prop = EpigraphProp>
constexpr EpigraphKind Chip(ObjChipProp type, ObjPropID nObjPropID) {
    return {type, nObjPropID, [](Obj& owner, ObjPropID id, const SScpChipProp& scp) -> std::unique_ptr<EpigraphProp> {
                return std::make_unique<Prop>(owner, id, scp);
            }};
}

// Several chip types may lead to one property: MoveSpeed has three entries, which differ in the
// class that decides when the value counts.
constexpr EpigraphKind chipKinds[] = {
    Chip(ObjChipProp::MoveSpeed, ObjPropID::MoveSpeed),
    Chip<EpigraphProp_MaxHP>(ObjChipProp::MaxHP, ObjPropID::MaxHP),
    Chip(ObjChipProp::MaxEnergy, ObjPropID::MaxEnergy),
    Chip<EpigraphProp_KeepBallMoveSpeed>(ObjChipProp::KeepBallMoveSpeed, ObjPropID::MoveSpeed),
    Chip<EpigraphProp_NotKeepBallMoveSpeed>(ObjChipProp::NotKeepBallMoveSpeed, ObjPropID::MoveSpeed),
    Chip(ObjChipProp::HPRecover, ObjPropID::HPRecover),
    Chip(ObjChipProp::EnergyRecover, ObjPropID::EnergyRecover),
    Chip(ObjChipProp::ShootDoorSpeed, ObjPropID::ShootDoorSpeed),
    Chip(ObjChipProp::ReviveSpeed, ObjPropID::AffixDeathTime),
    Chip(ObjChipProp::SkillCD, ObjPropID::AffixSkillCD),
    Chip(ObjChipProp::Damage, ObjPropID::AffixDamage),
    Chip(ObjChipProp::RobRange, ObjPropID::RobRange),
    Chip(ObjChipProp::RobInterval, ObjPropID::RobInterval),
    Chip(ObjChipProp::InterceptRange, ObjPropID::InterceptRange),
    Chip(ObjChipProp::InterceptInterval, ObjPropID::InterceptInterval),
    Chip(ObjChipProp::PickupRange, ObjPropID::PickupRange),
    Chip(ObjChipProp::PickupInterval, ObjPropID::PickupInterval),
    Chip(ObjChipProp::HoldSpeedSub, ObjPropID::HoldSpeedSub),
    Chip(ObjChipProp::HoldSpeedSubMax, ObjPropID::HoldSpeedSubMax),
    Chip(ObjChipProp::HoldInvincible, ObjPropID::HoldInvincible),
    Chip(ObjChipProp::PassInvincible, ObjPropID::PassInvincible),
    Chip(ObjChipProp::ShootInvincibleEnemy, ObjPropID::ShootInvincibleEnemy),
    Chip(ObjChipProp::ShootInvincibleTeam, ObjPropID::ShootInvincibleTeam),
    Chip(ObjChipProp::PickupAbsoluteRangeEnemy, ObjPropID::PickupAbsoluteRangeEnemy),
    Chip(ObjChipProp::PickupAbsoluteRangeTeam, ObjPropID::PickupAbsoluteRangeTeam),
};

}  // namespace

std::unique_ptr<EpigraphProp> EpigraphProp::Create(Obj& owner, const SScpChipProp& scp) {
    // The cast doesn't check the number, so the lookup has to cope with values that have no entry.
    const EpigraphKind* kind = FindKind<chipKinds>(static_cast<ObjChipProp>(scp.nObjPropID));
    return kind ? kind->create(owner, kind->nObjPropID, scp) : nullptr;
}

EpigraphProp::EpigraphProp(Obj& owner, ObjPropID nObjPropID, const SScpChipProp& scp)
    : mOwner(owner), nObjPropID(nObjPropID), m_nValue(scp.nChipValue), m_bPercent(scp.bPercent) {}

// EpigraphProp_BallMoveSpeed relies on a negative value undoing the same positive one here.
void EpigraphProp::Add(int32_t nValue) {
    ObjComProp& prop = *mOwner.mComProp;
    if (m_bPercent)
        prop.AddMilPercent(nObjPropID, nValue);
    else
        prop.Add(nObjPropID, nValue);
}

// The components that hold the changes

EpigraphProp* ObjComBonuses::Add(const SScpChipProp& scp) {
    std::unique_ptr<EpigraphProp> prop = EpigraphProp::Create(*mOwner, scp);
    // The list owns the object. The returned pointer stays good when the vector grows, because
    // only the unique_ptr moves, but it ends when the list is cleared.
    return prop ? m_PropList.emplace_back(std::move(prop)).get() : nullptr;
}

void ObjComBonuses::AddAndExecute(const SScpChipProp& scp) {
    if (EpigraphProp* prop = Add(scp)) prop->OnExecute();
}

void ObjComBonuses::Update(uint32_t nDeltaTime) {
    for (const auto& prop : m_PropList)
        prop->Update(nDeltaTime);
}

// Without a reset of the properties in between, a second call would count a plain change twice, so
// +50 would become +100.
void ObjComBonuses::Reset() {
    for (const auto& prop : m_PropList)
        prop->OnExecute();
}

bool ObjComEpigraph::Create(const SObjComEpigraphInit& init) {
    for (const uint32_t nChipID : init.nEpigraphID) {
        // A 0 stands for no chip. Any other ID may have several rows, and each becomes its own
        // change.
        if (nChipID == 0) continue;
        for (const SScpChipProp* scp : Match().Scp<SchemeChipProp>().GetChipPropsWithKey(nChipID))
            Add(*scp);
    }
    return true;
}

bool ObjComSceneEpigraph::Create() {
    m_subscriptions.Add(Events(), this, VoEventID::Obj, VoEventType::ObjDeath, mOwner->mID);
    return true;
}

bool ObjComSceneEpigraph::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    // This drops the objects without subtracting their values; a later Reset then finds nothing to
    // apply again.
    m_PropList.clear();
    m_nCurLevel = 0;
    return true;
}

void ObjComSceneEpigraph::AddChip(uint32_t nChipID) {
    // At the limit a further chip is ignored entirely. With a limit of 5, the sixth neither counts
    // nor changes a property.
    if (m_nCurLevel >= Match().mClientScheme->nMaxCombatGrowLevel) return;
    ++m_nCurLevel;
    for (const SScpChipProp* scp : Match().Scp<SchemeChipProp>().GetChipPropsWithKey(nChipID))
        AddAndExecute(*scp);
}

}  // namespace VoWorld
