/*
 * Holds the object that components hang on, and its base component with position, facing and
 * radius. Create sets the object's identity, Enlist then enters each component into a slot and, if
 * it wants ticks, into the update list, and Update, Reset and OnDelete pass on to those lists.
 * Update first shortens the tick if the object is slowed. What the view must know leaves through
 * FireView, which names the object by its ID.
 */
#include "world/object/obj.h"

#include "base/events/view_commands.h"
#include "base/log.h"
#include "base/text/enum_name.h"
#include "base/text/format.h"
#include "world/match_world.h"
#include "world/object/bullet_time.h"
#include "world/object/camp.h"
#include "world/object/property.h"

namespace VoWorld {

namespace {

// Quarter turns are computed exactly, so that a facing along an axis has no rounding error.
KyVector2 DirectionOfYaw(int32_t thousandths) {
    constexpr int32_t quarter = 90 * G::UNIT;
    // The yaw is split into whole quarters and a rest from 0 up to 90 degrees. For -30000, the
    // division gives 0 and -30000, which the correction below makes -1 quarter and 60000.
    int32_t quarters = thousandths / quarter;
    int32_t rest = thousandths % quarter;
    if (rest < 0) {
        rest += quarter;
        --quarters;
    }
    const float radians = G::Int2Float(rest) * G::RADIANS_PER_DEGREE;
    float x = Sin(radians);
    float z = Cos(radians);
    // The mask maps negative quarters too: -1 becomes 3. Each pass turns by 90 degrees, so 60
    // degrees at (0.866, 0.5) ends after three passes at (-0.5, 0.866), which is -30 degrees.
    for (quarters &= 3; quarters > 0; --quarters) {
        const float turned = -x;
        x = z;
        z = turned;
    }
    return {CeilToInt(x * G::UNIT), CeilToInt(z * G::UNIT)};
}

}  // namespace

std::string SVerifyDataInfo::ToString() const {
    return Format("{0}-{1}-{2},{3}-{4},{5}-{6}-{7}-{8}", nID, EnumName(nType), nType, pos.x, pos.z, dir.x, dir.z, nHP,
                  bAlive);
}

bool Obj::Create(const SObjInit& init) {
    mID = init.nID;
    mType = init.nType;
    mOwnerDungeon = init.ownerDungeon;
    mDontDestroy = init.bDontDestroy;
    mCreateID = init.nCreateID;
    mIsFollowObj = init.bFollow;
    // This must be known before the components are created, because ObjComCamp::Create reads it.
    mIsLocalClient = Match().mLocal.mLocalID == mID;
    if (mIsLocalClient) Match().mLocal.mControlObj = this;
    return true;
}

bool Obj::Enlist(ObjCom& com, ObjComType slot, bool isCreated) {
    if (!isCreated) {
        TRACE::LogError("Obj::AddCom Com Create return false, type={0}", EnumName(com.mType()));
        return false;
    }
    // The slot is passed in, since a variant goes into the slot of its base kind. A component that
    // failed to create never gets here, so it receives no Update or Reset.
    mComList[static_cast<size_t>(slot)] = &com;
    // mNeedUpdate is asked only once, so a later change of its answer has no effect.
    if (com.mNeedUpdate()) m_ComUpdateList.push_back(&com);
    return true;
}

void Obj::Update(uint32_t nDeltaTime) {
    // The time is fixed before the loop, so a slow-down that starts during it counts from the next
    // tick. At a scale of 2, 33 ms become 16.
    if (m_bulletTime) nDeltaTime = m_bulletTime->GetBulletTime(nDeltaTime);
    // The loop goes by index, because a component may add another one.
    for (size_t i = 0; i < m_ComUpdateList.size(); ++i)
        m_ComUpdateList[i]->Update(nDeltaTime);
}

// Runs in slot order, not in order of creation; slots of kinds that the object lacks are null.
void Obj::Reset() {
    for (ObjCom* com : mComList)
        if (com) com->Reset();
}

void Obj::OnDelete() {
    for (ObjCom* com : mComList)
        if (com) com->OnDelete();
}

bool Obj::IsEnemy(const Obj& other) const {
    return mComCamp->IsEnemy(other);
}

bool Obj::IsOfLocalPlayer() const {
    // Only the direct parent is looked at, not a parent's parent.
    return mIsLocalClient || (mIsFollowObj && mParentObj && mParentObj->mIsLocalClient);
}

SVerifyDataInfo Obj::GetVInfo() const {
    SVerifyDataInfo info{.nID = mID, .nType = mType, .pos = mComBase->mPosition, .dir = mComBase->mDirection};
    // Other types keep the defaults of nHP and bAlive, so mComProp is not touched for them.
    if (mType == ObjType::Role) {
        info.nHP = mComProp->Get(ObjPropID::HP);
        info.bAlive = mComProp->IsAlive();
    }
    return info;
}

void Obj::FireView(VoEventType type, std::shared_ptr<const IEventContext> record, bool bFireAll) const {
    EventEngine::Instance().FireExecute(VoEventID::ObjView, type, mID, std::move(record), bFireAll);
}

bool ObjComBase::Create(const SObjComBaseInit& init) {
    mPosition = init.pos;
    mDirection = init.dir;
    mRadius = init.nRadius;
    return true;
}

void ObjComBase::SetPosition(KyVector2 pos) {
    SetPosition(pos, mDirection);
}

void ObjComBase::SetPosition(KyVector2 pos, KyVector2 dir) {
    mPosition = pos;
    mDirection = dir;
    // Both fields are set first, so the view gets one event with the new position and facing
    // together. Code that writes mPosition directly has to call UpdatePosition itself if the view
    // should follow at once.
    UpdatePosition();
}

void ObjComBase::SetPosition(KyVector2 pos, int32_t rotaAngle) {
    SetPosition(pos, DirectionOfYaw(rotaAngle));
}

void ObjComBase::UpdatePosition() {
    ObjCommandPosition command;
    command.mPos = Match().OnFloor(mPosition);
    command.mDir = G::JV2V(mDirection);
    mOwner->FireView(VoEventType::ObjSetPos, command);
}

int32_t ObjComBase::mAngle() const {
    // The angle is counted from the z axis towards x, as in DirectionOfYaw. A facing of (-1000, 0)
    // gives -90 degrees, which is reported as 270, in thousandths.
    const float degrees = Atan2(G::Int2Float(mDirection.x), G::Int2Float(mDirection.z)) / G::RADIANS_PER_DEGREE;
    return CeilToInt((degrees < 0 ? degrees + 360 : degrees) * G::UNIT);
}

void Obj::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mID, mType, mInvalid, mParentObj, mCreateID, mDontDestroy, mIsFollowObj);
    // Local-only components are left out, so nothing they hold can change the digest.
    for (const auto& com : m_owned)
        if (!com->IsLocalOnly()) state.AddNamed([&com] { return EnumName(com->mType()); }, *com);
}

}  // namespace VoWorld
