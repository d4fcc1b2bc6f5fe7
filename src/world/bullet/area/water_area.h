#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/area/area_bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// A water area flies to the aimed point at "moveSpeed". As it lands it gives "selfBuff2" to its caster, "teamBuff2" to
// his team-mates and "enemyBuff2" to his enemies, if they are near. It then stays for "duration" milliseconds as a
// round zone, in which they have "selfBuff", "teamBuff" and "enemyBuff". Its radius is the "range2" of the skill's
// range block. "fid" is an effect of the caster's skin and "audioID" a sound, both for the landing.
struct SkillComParam_WaterArea : SkillParamOf<SkillComType::WaterArea> {
    bool Init(const Dictionary& DicParam) override;

    std::vector<uint32_t> teamBuffIDs;
    std::vector<uint32_t> enemyBuffIDs;
    std::vector<uint32_t> selfBuffIDs;
    int32_t nDuration = 0;
    uint32_t nFXID = 0;
    int32_t nMoveSpeed = 0;
    uint32_t nAudioID = 0;
    std::vector<uint32_t> teamBuffIDs2;
    std::vector<uint32_t> enemyBuffIDs2;
    std::vector<uint32_t> selfBuffIDs2;
};

struct SObjComBulletWaterAreaInit : SObjComBulletInit {
    std::vector<uint32_t> teamBuffIDs;
    std::vector<uint32_t> enemyBuffIDs;
    std::vector<uint32_t> selfBuffIDs;
    std::vector<uint32_t> teamBuffIDs2;
    std::vector<uint32_t> enemyBuffIDs2;
    std::vector<uint32_t> selfBuffIDs2;
    int32_t nRange = 0;
    int32_t nDuration = 0;
    uint32_t nFXID = 0;
    KyVector2 targetPos;
    int32_t nMoveSpeed = 0;
    uint32_t nAudioID2 = 0;
};

class ObjComBulletWaterArea
    : public ObjComOf<ObjComType::BulletWaterArea, SObjComBulletWaterAreaInit, ObjComAreaBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_WaterArea& param, const BulletCreator& creator);
    bool Create(const SObjComBulletWaterAreaInit& init);
    void OnDelete() override;
    void AddTo(StateDigest& state) const override;

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    enum class EStatus : uint8_t { Move, Delay };

    void CreateWaterArea();

    SBuffsBySide m_zoneBuffs;
    SBuffsBySide m_landingBuffs;
    int32_t m_nRange = 0;
    int32_t m_nDuration = 0;
    KyVector2 m_targetPos;
    int32_t m_nMoveSpeed = 0;
    int64_t m_nTimePass = 0;  // since it landed
    EStatus m_Status = EStatus::Move;
};

}  // namespace VoWorld
