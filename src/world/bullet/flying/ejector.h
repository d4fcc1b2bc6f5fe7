#pragma once

#include <cstdint>

#include "world/bullet/flying/tracking.h"

namespace VoWorld {

struct SkillComParam_BulletAura;

// An ejector flies at "speed" to the aimed point and leaves a round aura there, which is shown as the effect "fid".
// "bType" names the block of the skill that describes the aura, and must be 30. Of that block (area/aura.h) only
// "range", "buff", "targetype", "life" and "followCreator" count. The skill's range must be of a type that aims at a
// point. The ejector itself strikes nobody.
struct SkillComParam_BulletEjector : SkillParamOf<SkillComType::BulletEjector> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nSpeed = 0;
    uint32_t nFXInfoID = 0;
};

struct SObjComBulletEjectorInit : SObjComBulletTrackInit {
    const SkillComParam_BulletAura* aura = nullptr;  // the settings of the aura that it leaves behind
    uint32_t nAuraResID = 0;
};

class ObjComBulletEjector : public ObjComOf<ObjComType::BulletEjector, SObjComBulletEjectorInit, ObjComBulletTrack> {
public:
    static SkillComResult CreateBullet(const SkillComParam_BulletEjector& param, const BulletCreator& creator);
    bool Create(const SObjComBulletEjectorInit& init);
    void AddTo(StateDigest&) const override {}  // its fields are a block of a row and an effect

protected:
    void Execute(Obj* target, const ObjComBase& ownerBase) override;

private:
    const SkillComParam_BulletAura* m_Aura = nullptr;
    uint32_t m_nAuraResID = 0;
};

}  // namespace VoWorld
