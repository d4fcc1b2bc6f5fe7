/*
 * Gives buffs to heroes and acceleration to balls while they are inside an area. Init announces
 * the area, and each ObjComAreas that hears of it asks IsCollisionTarget and, if the answer is
 * yes, keeps a record from CreateCollisionInfo. CollisionTick then compares the object's place
 * with the flag in that record and calls OnObjEnter or OnObjExit only on a change. What was given
 * is noted in the record, so that Clear can undo just that.
 */
#include "world/pitch/areas.h"

#include <utility>

#include "base/events/object_records.h"
#include "base/log.h"
#include "world/ball/ball.h"
#include "world/buff/buff.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

void SCollisionInAndOutInfo::Clear(Obj& obj) {
    // The amount is set to 0 as it is taken back, so a second Clear takes nothing more. A ball
    // that got none goes on to the loop, which finds no serial numbers.
    if (obj.mType == ObjType::Ball && nBallAffixAcceleration != 0) {
        obj.mComBall->DelAffixAcceleration(std::exchange(nBallAffixAcceleration, 0));
        return;
    }
    for (const uint32_t serialNumber : nBuffSerialNumber)
        obj.mComBuff->RemoveBuff(serialNumber);
    nBuffSerialNumber.clear();
}

// The order matters: CreateColliderCheck needs mDir for a rectangle, and SetPosition needs the
// check that it makes. Announce comes last, so that a listener finds the camp and the acceleration
// already set.
void CollisionInAndOut::Init(uint32_t createID, uint32_t createCamp, KyVector2 pos, KyVector2 dir,
                             int32_t ballAffixAcceleration, bool bOnlyEnemyBall, GroundManager* mgr,
                             uint32_t nSerialNumber) {
    Create(mgr, nSerialNumber);
    mCreateID = createID;
    mCreateCamp = createCamp;
    mDir = dir;
    nBallAffixAcceleration = ballAffixAcceleration;
    m_bOnlyEnemyBall = bOnlyEnemyBall;
    m_ColliderCheck = CreateColliderCheck();
    SetPosition(pos);
    Announce(VoEventType::CollisionCreate);
}

void CollisionInAndOut::SetPosition(KyVector2 pos) {
    mPosition = pos;
    m_ColliderCheck->mPosition = pos;
}

void CollisionInAndOut::Release() {
    // Nothing is taken back here. An ObjComAreas that hears this drops its record of the area, and
    // Forget calls Clear if the object is still inside.
    Announce(VoEventType::CollisionRelease);
}

void CollisionInAndOut::Announce(VoEventType type) const {
    SCollisionContext context;
    context.nID = mID;
    Events().FireExecute(VoEventID::Obj, type, 0, context);
}

void CollisionInAndOut::CollisionTick(Obj& obj, SCollisionInfo& info, uint32_t) {
    // A dead hero neither enters nor leaves. His record stays as it is, and the first test after
    // he is alive again settles the difference.
    if (obj.mType == ObjType::Role && obj.mComProp->IsDead()) return;
    const bool isInside = m_ColliderCheck->Check(obj.mComBase->mRadius, obj.mComBase->mPosition);
    if (isInside == info.bIsInCollision) return;
    info.bIsInCollision = isInside;
    // The cast relies on CreateCollisionInfo, so an override of that has to return this type or
    // one derived from it.
    auto& given = static_cast<SCollisionInAndOutInfo&>(info);
    if (isInside)
        OnObjEnter(obj, given);
    else
        OnObjExit(obj, given);
}

std::unique_ptr<SCollisionInfo> CollisionInAndOut::CreateCollisionInfo(Obj&) {
    auto info = std::make_unique<SCollisionInAndOutInfo>();
    info->nID = mID;
    return info;
}

void CollisionInAndOut::OnObjExit(Obj& obj, SCollisionInAndOutInfo& info) {
    info.Clear(obj);
}

void CollisionInAndOut::SpeedUp(Obj& ball, SCollisionInAndOutInfo& info) const {
    ball.mComBall->AddAffixAcceleration(nBallAffixAcceleration);
    // The record keeps the amount that was given, so Clear takes back the same one even if the
    // area's field changes meanwhile.
    info.nBallAffixAcceleration = nBallAffixAcceleration;
}

void CollisionInAndOut::GiveBuffs(Obj& role, SCollisionInAndOutInfo& info, const std::vector<uint32_t>& buffs,
                                  const char* complaint) const {
    // An id that makes no buff is logged and the rest still get their turn. Only buffs that Add
    // accepts are noted, so Clear leaves refused ones alone.
    for (const uint32_t nBuffID : buffs) {
        const std::shared_ptr<Buff> buff = role.mComBuff->New(nBuffID, mCreateID);
        if (!buff)
            TRACE::LogError(complaint, nBuffID);
        else if (role.mComBuff->Add(buff))
            info.nBuffSerialNumber.push_back(buff->mSerialNumber);
    }
}

bool CollisionInAndOut::IsMeant(const Obj& role, SkillScanTargetType type) const {
    switch (type) {
        case SkillScanTargetType::All:
            return true;
        case SkillScanTargetType::Enemy:
            return role.mComCamp->IsEnemy(mCreateCamp);
        case SkillScanTargetType::Teammate:
            return !role.mComCamp->IsEnemy(mCreateCamp);
        default:
            return false;
    }
}

bool BulletBuffCollisionInAndOut::IsCollisionTarget(Obj& obj) {
    if (obj.mType == ObjType::Role) {
        // IsMeant has no case for TeammateWithSelf and would answer false. Teammate can replace
        // it, because that case doesn't leave out the maker.
        const bool withSelf = mScanType == SkillScanTargetType::TeammateWithSelf;
        return IsMeant(obj, withSelf ? SkillScanTargetType::Teammate : mScanType);
    }
    if (obj.mType != ObjType::Ball || nBallAffixAcceleration == 0) return false;
    if (!m_bOnlyEnemyBall) return true;
    // A ball whose last holder isn't found counts too. ObjComAreas asks this once, when it hears
    // of the area, so a later change of holder doesn't alter its list.
    const Obj* lastHolder = obj.Objects().Get(obj.mComBall->mLastHolderID);
    return !lastHolder || lastHolder->mComCamp->IsEnemy(mCreateCamp);
}

void BulletBuffCollisionInAndOut::OnObjEnter(Obj& obj, SCollisionInAndOutInfo& info) {
    if (obj.mType == ObjType::Ball)
        SpeedUp(obj, info);
    else
        GiveBuffs(obj, info, mBuffEffectIDs);
}

const std::vector<uint32_t>& AreaCollisionInAndOut::BuffsFor(const Obj& role) const {
    if (role.mComCamp->IsEnemy(mCreateCamp)) return buffs.enemy;
    return role.mID == mCreateID ? buffs.self : buffs.team;
}

bool AreaCollisionInAndOut::IsCollisionTarget(Obj& obj) {
    return obj.mType == ObjType::Role && !BuffsFor(obj).empty();
}

void AreaCollisionInAndOut::OnObjEnter(Obj& obj, SCollisionInAndOutInfo& info) {
    GiveBuffs(obj, info, BuffsFor(obj), "WaterAreaCollisionInAndOut::OnObjEnter buff != null, Buff ID={0}");
}

const std::vector<uint32_t>& SceneBuffCollisionInAndOut::BuffsFor(const Obj& role) const {
    // The caller gets a reference, so the empty list for a hero of neither team has to outlive the
    // call.
    static const std::vector<uint32_t> none;
    if (role.mComCamp->mTeam == TeamType::Home) return nHomeBuff;
    return role.mComCamp->mTeam == TeamType::Away ? nAwayBuff : none;
}

bool SceneBuffCollisionInAndOut::IsCollisionTarget(Obj& obj) {
    if (obj.mType == ObjType::Ball) return nBallAffixAcceleration != 0;
    return obj.mType == ObjType::Role && !BuffsFor(obj).empty();
}

void SceneBuffCollisionInAndOut::OnObjEnter(Obj& obj, SCollisionInAndOutInfo& info) {
    if (obj.mType == ObjType::Ball)
        SpeedUp(obj, info);
    else
        GiveBuffs(obj, info, BuffsFor(obj));
}

bool BulletDogAreaCollisionInAndOut::IsCollisionTarget(Obj& obj) {
    if (obj.mType == ObjType::Role) return IsMeant(obj, mScanType);
    if (obj.mType != ObjType::Ball || obj.mComBall->mController) return false;
    const Obj* holder = obj.mComBall->mHolder;
    return !holder || holder->mID == mCreateID;
}

void BulletDogAreaCollisionInAndOut::OnObjEnter(Obj& obj, SCollisionInAndOutInfo& info) {
    // A ball gets the callback alone: nothing is noted for it, so Clear has nothing to take back.
    if (obj.mType != ObjType::Ball)
        GiveBuffs(obj, info, mBuffEffectIDs);
    else if (BallEnterCallback)
        BallEnterCallback(obj.mID);
}

void BulletDogAreaCollisionInAndOut::OnObjExit(Obj& obj, SCollisionInAndOutInfo& info) {
    // Forget calls Clear and not this method, so a ball that is inside when the area is released
    // causes no BallExitCallback.
    if (obj.mType == ObjType::Ball && BallExitCallback) BallExitCallback(obj.mID);
    CollisionInAndOut::OnObjExit(obj, info);
}

bool BulletCollisionConveyorBelt::IsCollisionTarget(Obj& obj) {
    return obj.mType == ObjType::Ball || (obj.mType == ObjType::Role && IsMeant(obj, mScanType));
}

void BulletCollisionConveyorBelt::OnObjEnter(Obj& obj, SCollisionInAndOutInfo&) {
    if (ObjEnterCallback) ObjEnterCallback(obj.mID);
}

void BulletCollisionConveyorBelt::OnObjExit(Obj& obj, SCollisionInAndOutInfo& info) {
    if (ObjExitCallback) ObjExitCallback(obj.mID);
    CollisionInAndOut::OnObjExit(obj, info);
}

void CollisionInAndOut::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mCreateID, mCreateCamp, mPosition, mDir, nBallAffixAcceleration, m_bOnlyEnemyBall,
               m_ColliderCheck);
}

}  // namespace VoWorld
