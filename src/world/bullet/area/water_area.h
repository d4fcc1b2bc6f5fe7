#pragma once

#include <cstdint>

#include "world/bullet/area/area_bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// A water area flies to the aimed point at "moveSpeed". As it lands it gives "selfBuff2" to its caster, "teamBuff2" to
// his team-mates and "enemyBuff2" to his enemies, if they are near. It then stays for "duration" milliseconds as a
// round zone, in which they have "selfBuff", "teamBuff" and "enemyBuff". Its radius is the "range2" of the skill's
// range block. "fid" is an effect of the caster's skin and "audioID" a sound, both for the landing.
struct SkillComParam_WaterArea : SkillParamOf<SkillComType::WaterArea> {
    bool Init(const Dictionary& DicParam) override;

    SBuffsBySide zoneBuffs;
    SBuffsBySide landingBuffs;
    int32_t nDuration = 0;
    uint32_t nFXID = 0;
    int32_t nMoveSpeed = 0;
    uint32_t nAudioID = 0;
};

struct SObjComBulletWaterAreaInit : SObjComBulletInit {
    const SkillComParam_WaterArea* param = nullptr;  // its settings
    const SkillComParam_Range* range = nullptr;      // the skill's
    uint32_t nFXID = 0;
    KyVector2 targetPos;
};

class ObjComBulletWaterArea
    : public ObjComOf<ObjComType::BulletWaterArea, SObjComBulletWaterAreaInit, ObjComAreaBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_WaterArea& param, const BulletCreator& creator);
    bool Create(const SObjComBulletWaterAreaInit& init);
    void OnDelete() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_targetPos, m_nTimePass, m_Status); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    enum class EStatus : uint8_t { Move, Delay };

    void CreateWaterArea();

    const SkillComParam_WaterArea* m_Param = nullptr;
    const SkillComParam_Range* m_Range = nullptr;
    KyVector2 m_targetPos;
    int64_t m_nTimePass = 0;  // since it landed
    EStatus m_Status = EStatus::Move;
};

}  // namespace VoWorld
