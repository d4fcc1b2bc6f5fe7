#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/creator.h"
#include "world/bullet/music/tune.h"
#include "world/pitch/shapes.h"

namespace VoWorld {

// A music area is a tune (tune.h): a circle of the radius "range" that lasts for "duration" milliseconds. As it
// appears, the enemies inside get "enemyBuffIDs" and slide outward by "length". From then on the enemy's balls bounce
// off its rim, showing the effect "ballHitFX" of the caster's skin, and the enemy who next takes such a ball gets
// "ballBuffIDs".
struct SkillComParam_MusicArea : SkillParamOf<SkillComType::MusicArea> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nRange = 0;
    int32_t nDuration = 0;
    uint32_t nLength = 0;
    std::vector<uint32_t> nBallBuffIDs;
    uint32_t nBallHitFX = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
};

// A circle that enemy balls bounce off. It loads each with buffs for the enemy who takes it next.
class CollisionMusicArea : public Collision {
public:
    void Init(KyVector2 mCenterPos, int32_t nRadius, uint32_t nCamp, GroundManager* ground, uint32_t nSerialNumber);
    void SetPosition(KyVector2 pos);
    bool OnObjCheck(MoveStep& step) override;
    void AddTo(StateDigest& state) const override;

    uint32_t nCreatorID = 0;
    uint32_t nBallHitFX = 0;  // shown where a ball hits it; 0: nothing
    std::vector<uint32_t> nBallBuffIDs;

private:
    KyVector2 m_Position;
    int32_t m_nRadius = 0;
    uint32_t m_nCamp = 0;
};

struct SObjComBulletMusicAreaInit : SObjComBulletInit {
    const SkillComParam_MusicArea* param = nullptr;  // its settings
    bool bFollowCreator = false;
    uint32_t nBallHitFX = 0;
};

class ObjComBulletMusicArea
    : public ObjComOf<ObjComType::BulletMusicArea, SObjComBulletMusicAreaInit, ObjComBulletTune> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_MusicArea& param, const BulletCreator& creator);
    bool Create(const SObjComBulletMusicAreaInit& init);
    void AddTo(StateDigest&) const override {}

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    void OnHitRole(const SkillComParam_MusicArea& param);

    CollisionMusicArea* m_CollisionMusicArea = nullptr;
};

}  // namespace VoWorld
