#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/area/area_bullet.h"
#include "world/bullet/creator.h"
#include "world/pitch/walls.h"

namespace VoWorld {

// A water wall is a pair of arcs that stop enemies and all balls for "duration" milliseconds. Each is a part of the
// ring between "smallR" and "bigR", and opens by "angle" thousandths of a degree. They begin at the caster and move
// apart at "moveSpeed", until they stand to his left and right. With "follow" they go along with him, with "isRotate"
// they then turn by "rotateSpeed" thousandths of a degree in each tick, and with "delWhenDie" they end when he dies.
//
// Once they stand, the caster's side has "teamBuff" inside the ring. When their time is up they give "selfBuff2",
// "teamBuff2" and "enemyBuff2" to the heroes within "bigR". With "canHitFlyBullet" they end the bullets that walls can
// stop, whoever fired them. Once both arcs together have stopped "maxHitFlyBullet", each arc breaks as soon as it has
// stopped the last of them or a further one.
struct SkillComParam_WaterWall : SkillParamOf<SkillComType::WaterWall> {
    bool Init(const Dictionary& DicParam) override;
    int32_t nMiddleR() const { return nSmallR + (nBigR - nSmallR) / 2; }

    int32_t nMoveSpeed = 0;
    int32_t nSmallR = 0;
    int32_t nBigR = 0;
    int32_t nAngle = 0;
    int32_t nDuration = 0;
    bool bRotate = false;
    int32_t nRotateSpeed = 0;
    bool bFollowCreator = false;
    std::vector<uint32_t> nTeamBuff;
    SBuffsBySide endBuffs;
    bool bHitFlyBullet = false;
    int32_t nMaxFlyBullet = 0;
    bool bDelWhenDie = false;
};

struct SObjComBulletWaterWallInit : SObjComBulletInit {
    const SkillComParam_WaterWall* param = nullptr;  // its settings
    bool bGivesBuffs = false;                        // only one arc of a pair does, so that nobody gets them twice
    KyVector2 mCenterPos;
    KyVector2 mOffsetDir;
};

// One of the two arcs. The object stands at the centre of its ring and faces the middle of the arc.
class ObjComBulletWaterWall
    : public ObjComOf<ObjComType::BulletWaterWall, SObjComBulletWaterWallInit, ObjComAreaBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_WaterWall& param, const BulletCreator& creator);
    bool Create(const SObjComBulletWaterWallInit& init);
    void OnDelete() override;
    void AddTo(StateDigest& state) const override;

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    enum class EStatus : uint8_t { Move, Delay };

    static void Raise(MatchWorld& match, SObjComBulletWaterWallInit& init, KyVector2 offsetDir);
    void Move(uint32_t nDeltaTime);
    void MoveArc();
    void CreateBuffCollision();
    void HitFlyBulletCallback(uint32_t nID);

    const SkillComParam_WaterWall* m_Param = nullptr;
    bool m_bGivesBuffs = false;
    KyVector2 m_CenterPos;
    KyVector2 m_OffsetDir;
    uint32_t m_nPassTime = 0;
    int32_t m_nCurMoveLength = 0;  // how far it still has to go
    const Obj* m_followed = nullptr;
    EStatus m_Status = EStatus::Move;
    CollisionWaterWall* m_CollisionWaterWall = nullptr;
    CollisionInAndOut* m_InAndOutCls = nullptr;  // the zone inside the ring, once there is one
};

}  // namespace VoWorld
