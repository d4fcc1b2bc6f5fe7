#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "scheme/play/skill_ranges.h"
#include "world/buff/buff_holder.h"
#include "world/pitch/area_list.h"
#include "world/pitch/shapes.h"

namespace VoWorld {

// What an area gave to one object.
struct SCollisionInAndOutInfo : SCollisionInfo {
    void Clear(Obj& obj) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, nBuffSerialNumber, nBallAffixAcceleration); }

    std::vector<uint32_t> nBuffSerialNumber;
    int32_t nBallAffixAcceleration = 0;
};

// An area that stops nobody. It gives something to an object that comes in, and takes it back when the object leaves.
// To make one, set the fields of its kind, call Init, and add it to the pitch. It ignores objects that are made later.
class CollisionInAndOut : public Collision, public ICollisionInAndOutHandler {
public:
    void Init(uint32_t createID, uint32_t createCamp, KyVector2 pos, KyVector2 dir, int32_t ballAffixAcceleration,
              bool bOnlyEnemyBall, GroundManager* mgr, uint32_t nSerialNumber);
    void SetPosition(KyVector2 pos);
    void Release() override;

    void CollisionTick(Obj& obj, SCollisionInfo& info, uint32_t nDeltaTime) override;
    std::unique_ptr<SCollisionInfo> CreateCollisionInfo(Obj& obj) override;
    void AddTo(StateDigest& state) const override;

    uint32_t mCreateID = 0;    // the object that made it
    uint32_t mCreateCamp = 0;  // that object's camp
    KyVector2 mPosition;
    KyVector2 mDir;
    int32_t nBallAffixAcceleration = 0;  // added to the acceleration of balls inside; 0: none

protected:
    virtual std::unique_ptr<ColliderCheck> CreateColliderCheck() const = 0;
    virtual void OnObjEnter(Obj& obj, SCollisionInAndOutInfo& info) = 0;
    virtual void OnObjExit(Obj& obj, SCollisionInAndOutInfo& info);

    void SpeedUp(Obj& ball, SCollisionInAndOutInfo& info) const;
    // complaint is the format of the error that is logged for an id that makes no buff.
    void GiveBuffs(Obj& role, SCollisionInAndOutInfo& info, const std::vector<uint32_t>& buffs,
                   const char* complaint = "CollisionInAndOut::OnObjEnter buff != null, Buff ID={0}") const;
    // Whether the hero is a target of that type, seen from mCreateCamp.
    bool IsMeant(const Obj& role, SkillScanTargetType type) const;

    bool m_bOnlyEnemyBall = false;  // only balls that an enemy of mCreateCamp held last, or nobody

private:
    void Announce(VoEventType type) const;

    std::unique_ptr<ColliderCheck> m_ColliderCheck;
};

template <class Area>
class CircleArea : public Extends<Area> {
public:
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, nRadius); }

    int32_t nRadius = 0;

protected:
    std::unique_ptr<ColliderCheck> CreateColliderCheck() const override {
        return std::make_unique<ColliderCheck_Circle>(nRadius);
    }
};

template <class Area>
class RectArea : public Extends<Area> {
public:
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, nWidth, nHeight); }

    int32_t nWidth = 0;   // across mDir
    int32_t nHeight = 0;  // along it

protected:
    std::unique_ptr<ColliderCheck> CreateColliderCheck() const override {
        return std::make_unique<ColliderCheck_Rect>(nWidth, nHeight, this->mDir);
    }
};

// Gives the same buffs to every hero that mScanType selects.
class BulletBuffCollisionInAndOut : public Extends<CollisionInAndOut> {
public:
    bool IsCollisionTarget(Obj& obj) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, mScanType, mBuffEffectIDs); }

    SkillScanTargetType mScanType = SkillScanTargetType::None;
    std::vector<uint32_t> mBuffEffectIDs;

protected:
    void OnObjEnter(Obj& obj, SCollisionInAndOutInfo& info) override;
};
using BulletBuffCollisionInAndOut_Circle = CircleArea<BulletBuffCollisionInAndOut>;
using BulletBuffCollisionInAndOut_Rect = RectArea<BulletBuffCollisionInAndOut>;

// Has buffs for its maker, for his team-mates and for his enemies.
class AreaCollisionInAndOut : public Extends<CollisionInAndOut> {
public:
    bool IsCollisionTarget(Obj& obj) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, buffs); }

    SBuffsBySide buffs;

protected:
    void OnObjEnter(Obj& obj, SCollisionInAndOutInfo& info) override;

private:
    const std::vector<uint32_t>& BuffsFor(const Obj& role) const;
};
using CircleAreaCollisionInAndOut = CircleArea<AreaCollisionInAndOut>;
using RectAreaCollisionInAndOut = RectArea<AreaCollisionInAndOut>;

// Has buffs for each team, and speeds balls up.
class SceneBuffCollisionInAndOut : public Extends<CollisionInAndOut> {
public:
    bool IsCollisionTarget(Obj& obj) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, nHomeBuff, nAwayBuff); }

    std::vector<uint32_t> nHomeBuff;
    std::vector<uint32_t> nAwayBuff;

protected:
    void OnObjEnter(Obj& obj, SCollisionInAndOutInfo& info) override;

private:
    const std::vector<uint32_t>& BuffsFor(const Obj& role) const;
};
using SceneBuffCollisionInAndOut_Circle = CircleArea<SceneBuffCollisionInAndOut>;
using SceneBuffCollisionInAndOut_Rect = RectArea<SceneBuffCollisionInAndOut>;

// Calls its callbacks when a ball that a dog could fetch comes in or leaves, and gives buffs to heroes.
class BulletDogAreaCollisionInAndOut : public Extends<CircleArea<CollisionInAndOut>> {
public:
    bool IsCollisionTarget(Obj& obj) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, mScanType, mBuffEffectIDs); }

    SkillScanTargetType mScanType = SkillScanTargetType::None;
    std::vector<uint32_t> mBuffEffectIDs;
    CallbackWithUInt BallEnterCallback;
    CallbackWithUInt BallExitCallback;

protected:
    void OnObjEnter(Obj& obj, SCollisionInAndOutInfo& info) override;
    void OnObjExit(Obj& obj, SCollisionInAndOutInfo& info) override;
};

// Calls its callbacks when a ball or a hero comes in or leaves. It moves nobody itself.
class BulletCollisionConveyorBelt : public Extends<RectArea<CollisionInAndOut>> {
public:
    bool IsCollisionTarget(Obj& obj) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, mScanType); }

    SkillScanTargetType mScanType = SkillScanTargetType::None;
    CallbackWithUInt ObjEnterCallback;
    CallbackWithUInt ObjExitCallback;

protected:
    void OnObjEnter(Obj& obj, SCollisionInAndOutInfo& info) override;
    void OnObjExit(Obj& obj, SCollisionInAndOutInfo& info) override;
};

}  // namespace VoWorld
