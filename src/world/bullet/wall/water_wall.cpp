/*
 * Raises two arcs, whose centres start on either side of the caster, slide to a common centre and
 * stay there, turning if asked. CreateBullet makes both through Raise, but only the first hands
 * out buffs, so they are given once. On each update the owner moves first, then the arc copies its
 * place, and then the registry is told. Once the arc arrives, a buff zone may be laid at the
 * centre. The arcs of one caster share a count of stopped bullets, kept in the registry.
 */
#include "world/bullet/wall/water_wall.h"

#include <algorithm>
#include <memory>

#include "scheme/play/limits.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_WaterWall::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "moveSpeed", nMoveSpeed, Limits::speed);
    ReadKey(DicParam, "smallR", nSmallR, Limits::distance);
    ReadKey(DicParam, "bigR", nBigR, Limits::distance);
    ReadKey(DicParam, "angle", nAngle);
    ReadKey(DicParam, "duration", nDuration);
    ReadKey(DicParam, "isRotate", bRotate);
    ReadKey(DicParam, "rotateSpeed", nRotateSpeed);
    ReadKey(DicParam, "follow", bFollowCreator);
    ReadKey(DicParam, "teamBuff", nTeamBuff);
    ReadKey(DicParam, "teamBuff2", endBuffs.team);
    ReadKey(DicParam, "enemyBuff2", endBuffs.enemy);
    ReadKey(DicParam, "selfBuff2", endBuffs.self);
    ReadKey(DicParam, "canHitFlyBullet", bHitFlyBullet);
    ReadKey(DicParam, "maxHitFlyBullet", nMaxFlyBullet);
    ReadKey(DicParam, "delWhenDie", bDelWhenDie);
    return true;
}

SkillComResult ObjComBulletWaterWall::CreateBullet(const SkillComParam_WaterWall& param, const BulletCreator& creator) {
    const ObjComBase& caster = creator.Caster();
    SObjComBulletWaterWallInit init;
    creator.BulletInit(init);
    // Only the address is kept, and the wall reads through it on each update, so the parameters
    // must outlive both arcs.
    init.param = &param;
    init.mCenterPos = caster.mPosition;
    init.bGivesBuffs = true;
    Raise(creator.com.Match(), init, caster.mDirection.right());
    init.bGivesBuffs = false;
    Raise(creator.com.Match(), init, caster.mDirection.left());
    return SkillComResult::OK;
}

// Makes one arc. The centre of its ring begins to one side of the caster, so that the arc itself runs through him.
void ObjComBulletWaterWall::Raise(MatchWorld& match, SObjComBulletWaterWallInit& init, KyVector2 offsetDir) {
    init.mOffsetDir = offsetDir;
    const KyVector2 pos = init.mCenterPos + offsetDir * init.param->nMiddleR();
    match.CreateBullet<ObjComBulletWaterWall>(pos, offsetDir.back(), init);
}

bool ObjComBulletWaterWall::Create(const SObjComBulletWaterWallInit& init) {
    ObjComBullet::Create(init);
    m_Param = init.param;
    m_bGivesBuffs = init.bGivesBuffs;
    m_CenterPos = init.mCenterPos;
    m_OffsetDir = init.mOffsetDir;
    m_nCurMoveLength = m_Param->nMiddleR();
    if (m_Param->bFollowCreator) m_followed = Creator();

    const auto arc = std::make_shared<CollisionWaterWall>();
    m_CollisionWaterWall = arc.get();
    // The arc needs its place and direction before PutShape puts it to use.
    MoveArc();
    const uint32_t nSerialNumber = Match().DrawSerialNumber();
    arc->Init(m_Param->nSmallR, m_Param->nBigR, m_Param->nAngle, &Pitch(), m_nCamp, nSerialNumber);
    if (m_Param->bHitFlyBullet) arc->HitFlyBulletCallback = [this](uint32_t nID) { HitFlyBulletCallback(nID); };
    PutShape(arc);
    // Each new cast starts the caster's count of stopped bullets afresh.
    Objects().mBulletLists.stoppedByWaterWalls.erase(m_nCreatorID);
    return true;
}

bool ObjComBulletWaterWall::InnerUpdate(uint32_t nDeltaTime) {
    const ObjComBase& base = *mOwner->mComBase;
    m_nPassTime += nDeltaTime;
    // The limit itself still belongs to the wall: with a duration of 1000 and updates of 100, it
    // stands at 1000 and ends at 1100. Only this way out gives the end buffs; the caster's death
    // or too many bullets do not.
    if (m_nPassTime > static_cast<uint32_t>(m_Param->nDuration)) {
        if (m_bGivesBuffs) GiveBySide(m_Param->endBuffs, base.mPosition, m_Param->nBigR);
        return false;
    }
    if (m_Param->bDelWhenDie) {
        const Obj* creator = Creator();
        if (!creator || creator->mComProp->IsDead()) return false;
    }
    Move(nDeltaTime);
    MoveArc();
    Objects().OnWaterWallMove(*m_CollisionWaterWall);
    if (m_InAndOutCls) m_InAndOutCls->SetPosition(base.mPosition);
    return true;
}

void ObjComBulletWaterWall::Move(uint32_t nDeltaTime) {
    ObjComBase& base = *mOwner->mComBase;
    // Worked out anew on each update, so that a followed caster carries the sliding arc along;
    // otherwise the place of the cast stays the centre.
    const KyVector2 anchor = m_followed ? m_followed->mComBase->mPosition : m_CenterPos;
    if (m_Status == EStatus::Move) {
        // Held at 0 so that the arc does not overshoot the centre: from 500 at 200 per update it
        // runs 300, 100, 0.
        m_nCurMoveLength = Low32(std::max<int64_t>(0, m_nCurMoveLength - WayLength(m_Param->nMoveSpeed, nDeltaTime)));
        if (m_nCurMoveLength == 0) {
            // The zone is made where the owner stood before this step; InnerUpdate sets it on the
            // centre later in the same update.
            CreateBuffCollision();
            m_Status = EStatus::Delay;
        }
        base.SetPosition(anchor + m_OffsetDir * m_nCurMoveLength);
    } else if (m_Param->bRotate) {
        // The speed is added whole on each update, whatever nDeltaTime is.
        base.SetPosition(anchor, base.mAngle() + m_Param->nRotateSpeed);
    } else {
        base.SetPosition(anchor);
    }
}

void ObjComBulletWaterWall::MoveArc() {
    m_CollisionWaterWall->mCenterPos = mOwner->mComBase->mPosition;
    m_CollisionWaterWall->mDirection = mOwner->mComBase->mDirection;
}

void ObjComBulletWaterWall::CreateBuffCollision() {
    // Both arcs end on the same centre, so the one that gives buffs lays the zone for both.
    if (!m_bGivesBuffs || m_Param->nTeamBuff.empty()) return;
    const auto zone = std::make_shared<BulletBuffCollisionInAndOut_Circle>();
    zone->nRadius = m_Param->nSmallR;
    zone->mScanType = SkillScanTargetType::TeammateWithSelf;
    zone->mBuffEffectIDs = m_Param->nTeamBuff;
    m_InAndOutCls = zone.get();
    PutZone(zone, mOwner->mComBase->mPosition, mOwner->mComBase->mDirection);
}

void ObjComBulletWaterWall::HitFlyBulletCallback(uint32_t nID) {
    // A bullet that has ended stays in the arc until it is removed, and must not be counted again meanwhile.
    Obj* bullet = Objects().Get(nID);
    if (!bullet || bullet->mInvalid) return;
    bullet->mInvalid = true;
    // With a limit of 3, the arc that stops the third bullet ends. The count stays, so the other
    // arc ends at its next one.
    if (++Objects().mBulletLists.stoppedByWaterWalls[m_nCreatorID] >= m_Param->nMaxFlyBullet) mOwner->mInvalid = true;
}

void ObjComBulletWaterWall::OnDelete() {
    // Fired here and not in InnerUpdate, so that the view ends whichever way the wall did.
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
    EndShapes();
}

void ObjComBulletWaterWall::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_bGivesBuffs, m_CenterPos, m_OffsetDir, m_nPassTime, m_nCurMoveLength, m_followed, m_Status);
}

}  // namespace VoWorld
