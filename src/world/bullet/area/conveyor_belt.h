#pragma once

#include <cstdint>
#include <vector>

#include "scheme/play/skill_ranges.h"
#include "world/bullet/area/area_bullet.h"
#include "world/bullet/creator.h"
#include "world/object/holdings.h"

namespace VoWorld {

// A conveyor belt is a strip that lies at the aimed point for "duration" milliseconds, across the direction of the
// cast. It runs from left to right as seen along that direction, and the other way for the away team. The skill's range
// block gives its length ("range2", which must be above 0) and its "width". Its model lies along x. It acts on the
// heroes that "targetype" selects:
//
// - It carries a hero who stands, or walks straight across it, at a speed that grows from "minMoveSpeed" at its start
//   to "maxMoveSpeed" at its end.
// - With "addSpeedForTeam" or "addSpeedForEnemy", a hero who faces along it walks faster, by "minSpeed" percent at its
//   start up to "maxSpeed" at its end. With "subSpeedForTeam" or "subSpeedForEnemy", one who faces against it walks
//   slower, most of all at its start.
// - In every tick it gives "enemyBuffIDs" to enemies who face against it, and "teamBuffIDs" to the caster's side.
//
// It carries resting balls at "ballSpeed", if that is above 0. "duration" and the heroes' four speeds must be there.
struct SkillComParam_ConveyorBelt : SkillParamOf<SkillComType::BulletConveyorBelt> {
    bool Init(const Dictionary& DicParam) override;
    const char* FindLack(const SkillParams& skill) const override;

    int32_t nDuration = 0;
    int32_t nMinSpeed = 0;
    int32_t nMaxSpeed = 0;
    int32_t nMinMoveSpeed = 0;
    int32_t nMaxMoveSpeed = 0;
    int32_t nBallMoveSpeed = 0;
    SkillScanTargetType nTargetType = SkillScanTargetType::All;
    bool bAddSpeedForTeam = false;
    bool bSubSpeedForTeam = false;
    bool bAddSpeedForEnemy = false;
    bool bSubSpeedForEnemy = false;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nTeamBuffIDs;
};

struct SObjComBulletConveyorBeltInit : SObjComBulletInit {
    const SkillComParam_ConveyorBelt* param = nullptr;  // its settings
    const SkillComParam_Range* range = nullptr;         // the skill's
};

class ObjComBulletConveyorBelt
    : public ObjComOf<ObjComType::BulletConveyorBelt, SObjComBulletConveyorBeltInit, ObjComAreaBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    static SkillComResult CreateBullet(const SkillComParam_ConveyorBelt& param, const BulletCreator& creator);
    bool Create(const SObjComBulletConveyorBeltInit& init);
    void OnDelete() override;
    void AddTo(StateDigest& state) const override;

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    struct Rider {
        void AddTo(StateDigest& state) const { ADD_FIELDS(state, nID, hasLeft, speedChange); }

        uint32_t nID = 0;
        bool hasLeft = false;  // the belt's next update drops him
        Holdings speedChange;
    };

    void ObjEnterOrExit(uint32_t nID, bool bEnter);
    void DropLeavers();
    void ActOn(Obj& hero, Holdings& speedChange, uint32_t nDeltaTime) const;
    int32_t SpeedChange(bool isEnemy, int64_t facing, int32_t fromStart) const;
    int32_t Between(int32_t least, int32_t most, int32_t way) const;
    void CarryBalls(uint32_t nDeltaTime) const;
    void ResetObjSpeed();

    const SkillComParam_ConveyorBelt* m_Param = nullptr;
    std::vector<Rider> m_TargetList;  // in the order of coming
    std::vector<uint32_t> m_nBallList;
    uint32_t m_LifeTimer = 0;
    KyVector2 m_StartPos;
    KyVector2 m_EndPos;
    KyVector2 m_Dir;
    int32_t m_nWidth = 0;  // from m_StartPos to m_EndPos
};

}  // namespace VoWorld
