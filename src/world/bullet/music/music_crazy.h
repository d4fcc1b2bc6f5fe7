#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/creator.h"
#include "world/bullet/music/tune.h"
#include "world/object/holdings.h"

namespace VoWorld {

// A music frenzy is a tune (tune.h) that lasts for "duration" milliseconds and draws the real balls within "range" to
// its centre. A loose ball moves at "ballSpeed", and nobody can take it on the way; if the frenzy rides on its caster,
// he gets the ball when it arrives. An enemy who holds a ball is pulled at "roleSpeed" and gets "enemyBuff2" in every
// tick, or, once the ball is within a metre of the centre, only "enemyBuff". While a ball is at the centre, the balls
// after it in the match's list aren't drawn.
struct SkillComParam_MusicCrazy : SkillParamOf<SkillComType::MusicCrazy> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nRange = 0;
    uint32_t nDuration = 0;
    int32_t nRoleSpeed = 0;
    int32_t nBallSpeed = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nEnemyBuffIDs2;
};

struct SObjComBulletMusicCrazyInit : SObjComBulletInit {
    const SkillComParam_MusicCrazy* param = nullptr;  // its settings
    bool bFollowCreator = false;
};

class ObjComBulletMusicCrazy
    : public ObjComOf<ObjComType::BulletMusicCrazy, SObjComBulletMusicCrazyInit, ObjComBulletTune> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_MusicCrazy& param, const BulletCreator& creator);
    bool Create(const SObjComBulletMusicCrazyInit& init);
    void OnDelete() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_balls); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    struct DrawnBall {
        void AddTo(StateDigest& state) const { ADD_FIELDS(state, ball, held); }

        const Obj* ball = nullptr;
        Holdings held;
    };

    bool Draw(Obj& ball, uint32_t nDeltaTime);
    void PullHolder(Obj& holder, uint32_t nDeltaTime) const;
    void PullBall(Obj& ball, int32_t distance, uint32_t nDeltaTime);
    bool Holds(const Obj& ball) const;
    void LetGo(const Obj& ball);

    const SkillComParam_MusicCrazy* m_Param = nullptr;
    std::vector<DrawnBall> m_balls;  // the loose balls that it keeps from being taken
};

}  // namespace VoWorld
