#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/events/event.h"
#include "base/math/state_digest.h"
#include "world/object/obj.h"

namespace VoScheme {
struct SScpChipProp;
}

namespace VoWorld {

enum class ObjPropID : int32_t;

// What a chip or a level can change.
enum class ObjChipProp : uint32_t {
    MoveSpeed = 1,
    MaxHP = 2,
    MaxEnergy = 3,
    KeepBallMoveSpeed = 4,     // only with the ball
    NotKeepBallMoveSpeed = 5,  // only without it
    HPRecover = 6,
    EnergyRecover = 7,
    ShootDoorSpeed = 8,
    ReviveSpeed = 9,
    SkillCD = 10,
    Damage = 11,
    RobRange = 12,
    RobInterval = 13,
    InterceptRange = 14,
    InterceptInterval = 15,
    PickupRange = 16,
    PickupInterval = 17,
    HoldSpeedSub = 18,
    HoldSpeedSubMax = 19,
    HoldInvincible = 20,
    PassInvincible = 21,
    ShootInvincibleEnemy = 22,
    ShootInvincibleTeam = 23,
    PickupAbsoluteRangeEnemy = 24,
    PickupAbsoluteRangeTeam = 25,
};

// One change that a chip ("epigraph") or a level makes to one of a hero's properties.
class EpigraphProp : public StateHolder {
public:
    // Null for a number that is no ObjChipProp.
    static std::unique_ptr<EpigraphProp> Create(Obj& owner, const SScpChipProp& scp);

    EpigraphProp(Obj& owner, ObjPropID nObjPropID, const SScpChipProp& scp);
    virtual ~EpigraphProp() = default;
    EpigraphProp(const EpigraphProp&) = delete;
    EpigraphProp& operator=(const EpigraphProp&) = delete;

    virtual void OnExecute() { Add(m_nValue); }  // applies the change; called again after each reset
    virtual void Update(uint32_t /*nDeltaTime*/) {}
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, nObjPropID, m_nValue, m_bPercent); }

protected:
    void Add(int32_t nValue);

    Obj& mOwner;
    const ObjPropID nObjPropID;
    const int32_t m_nValue;
    const bool m_bPercent;  // m_nValue is in thousandths of the property's base value
};

// The changes that a hero has from one source. Resetting ObjComProp takes all changes back, so Reset applies them
// again.
class ObjComBonuses : public ObjCom {
public:
    bool mNeedUpdate() const override { return true; }
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_PropList); }

protected:
    EpigraphProp* Add(const SScpChipProp& scp);  // null if the row names no ObjChipProp
    void AddAndExecute(const SScpChipProp& scp);

    std::vector<std::unique_ptr<EpigraphProp>> m_PropList;
};

struct SObjComEpigraphInit {
    std::vector<uint32_t> nEpigraphID;
};

// The chips that a hero and his skin wear. They take effect with the first Reset, not on creation.
class ObjComEpigraph : public ObjComOf<ObjComType::Epigraph, SObjComEpigraphInit, ObjComBonuses> {
public:
    bool Create(const SObjComEpigraphInit& init);
    void AddTo(StateDigest&) const override {}
};

// The chips that a hero has picked up on the pitch since he was last knocked out.
class ObjComSceneEpigraph : public ObjComOf<ObjComType::SceneEpigraph, NoRecord, ObjComBonuses>, public IEventSink {
public:
    bool mNeedUpdate() const override { return false; }  // so chips that depend on having the ball never count here
    bool Create();
    void OnDelete() override { m_subscriptions.Clear(); }
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    void AddChip(uint32_t nChipID);
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nCurLevel); }

private:
    int32_t m_nCurLevel = 0;  // how many chips
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
