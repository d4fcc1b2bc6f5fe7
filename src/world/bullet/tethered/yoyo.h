#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/creator.h"
#include "world/bullet/tethered/tether.h"

namespace VoWorld {

// A yo-yo flies at "fspeed" to the first target of the cast, which must be a ball, and takes it even from its holder.
// An enemy who held or steered the ball gets "enemyBuffIDs"; without one the caster gets "selfBuffIDs". It waits for
// "delay" milliseconds and brings the ball back at "bspeed" to where it was thrown, and the caster has it wherever he
// stands by then. The cast lasts that long (see tether.h), so neither speed may be 0. It fails if the caster holds a
// ball or may not hold one, at the start or later. "fid" is the effect of the line, and "delayFid" that of the wait.
struct SkillComParam_BulletYoyo : SkillParamOf<SkillComType::BulletYoyo> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nForwardSpeed = 0;
    int32_t nBackSpeed = 0;
    uint32_t nFXInfoID = 0;
    uint32_t nRange = 0;  // "range" has no effect: the skill's range block finds the ball
    uint32_t nDelay = 0;
    uint32_t nDelayFXID = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nSelfBuffIDs;
};

struct SObjComBulletYoyoInit : SObjComBulletInit {
    const SkillComParam_BulletYoyo* param = nullptr;  // its settings
    uint32_t nBallID = 0;
    uint32_t nLineResID = 0;
    uint32_t nDelayFXID = 0;
};

// It moves only in OnLoop, that is, with its caster's tick.
class ObjComBulletYoyo : public ObjComOf<ObjComType::BulletYoyo, SObjComBulletYoyoInit, ObjComTetheredBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};
    enum class EMoveType : int32_t { None = 0, Forward = 1, Delay = 2, Back = 3 };

    static SkillComResult CreateBullet(const SkillComParam_BulletYoyo& param, const BulletCreator& creator);
    bool Create(const SObjComBulletYoyoInit& init);
    SkillComResult OnLoop(ObjComSkill& skill, const SkillInput& input) override;
    void AddTo(StateDigest& state) const override;

private:
    bool MoveTo(KyVector2 goal, int32_t nSpeed, uint32_t nDeltaTime);  // true when it has arrived
    void TakeBall(Obj& caster, Obj& ball);
    void SetMoveType(EMoveType type);

    const SkillComParam_BulletYoyo* m_Param = nullptr;
    uint32_t m_nBallID = 0;
    EMoveType m_MoveType = EMoveType::None;
    uint32_t m_nCurTime = 0;   // how long it has waited
    KyVector2 m_BasePosition;  // where it was thrown
};

}  // namespace VoWorld
