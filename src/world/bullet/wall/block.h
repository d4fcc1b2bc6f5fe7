#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/creator.h"
#include "world/scene/timed_shape.h"

namespace VoWorld {

// A straight wall at the aimed point, "width" across the direction of the cast and "height" along it. It stops heroes
// and balls of both sides for "time" milliseconds, or with "destroy" until a ball hits it. The enemies who stand where
// it appears get "enemyBuffIDs". "ballAfficSpeed" is handed to its shape, where no rule reads it.
struct SkillComParam_WallBlock : SkillParamOf<SkillComType::WallBlock> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nWidth = 0;
    int32_t nHeight = 0;
    int32_t nTime = 0;
    bool bDestroy = false;
    int32_t nBallAffixSpeed = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
};

struct SObjComWallBlockInit : SObjComBulletInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
    int32_t nTimeLength = 0;
    bool bDestroyWhenBallHit = false;
    bool bDestroyWhenRoleHit = false;  // counts only together with nEnemyHitBuffIDs
    bool bOnlyEffectRole = false;
    int32_t nBallAffixSpeed = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nEnemyHitBuffIDs;
    bool bOnlyEffectEnemy = false;
};

// A rectangular wall. It may give buffs to the enemies who stand where it appears and to heroes who run into it, and it
// may break when a ball or a hero hits it.
class ObjComWallBlock : public ObjComOf<ObjComType::WallBlock, SObjComWallBlockInit, ObjComTimedShape> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    static SkillComResult CreateBullet(const SkillComParam_WallBlock& param, const BulletCreator& creator);
    bool Create(const SObjComWallBlockInit& init);
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nEnemyHitBuffIDs, m_bDestroyWhenRoleHit); }

private:
    void HitWhoStandsThere(const SObjComWallBlockInit& init);
    void OnRoleHitCallback(Obj& obj, KyVector2 dir);

    std::vector<uint32_t> m_nEnemyHitBuffIDs;
    bool m_bDestroyWhenRoleHit = false;
};

}  // namespace VoWorld
