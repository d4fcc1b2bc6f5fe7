#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/area/area_bullet.h"
#include "world/bullet/creator.h"
#include "world/object/holdings.h"

namespace VoWorld {

// This bullet flies to the aimed point at "flySpeed" and catches the enemies there. They get "buffIDs" and can neither
// walk nor cast, and each takes "subSkillCD" milliseconds off the cooldown of the caster's skill. The bullet then
// trails its caster at "dragSpeed". A captive who is more than two metres from it is pulled back at that speed, and
// takes "dragDmg" in each such tick. It ends "duration" milliseconds after the cast, when the caster dies, or when it
// holds nobody.
//
// The skill's range block gives the radius of the catch ("range2"), the most captives ("count") and how far the caster
// may go before the bullet follows ("range"). "lineFXID", "ringFXID" and "groundFXID" are effects of the caster's skin.
struct SkillComParam_BulletLockInRange : SkillParamOf<SkillComType::BulletLockInRange> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nFlySpeed = 0;
    int32_t nDragSpeed = 0;
    int32_t nDragDamage = 0;
    uint32_t nSubSkillCD = 0;
    std::vector<uint32_t> nBuffIDs;
    uint32_t nDuration = 0;
    uint32_t nLineFXID = 0;
    uint32_t nRingFXID = 0;
    uint32_t nGroundFXID = 0;
};

struct SObjComBulletLockInRangeInit : SObjComBulletInit {
    const SkillComParam_BulletLockInRange* param = nullptr;  // its settings
    const SkillComParam_Range* range = nullptr;              // the skill's
    uint32_t nLineFXID = 0;
    uint32_t nRingFXID = 0;
    uint32_t nGroundFXID = 0;
    KyVector2 mTargetPos;
};

class ObjComBulletLockInRange
    : public ObjComOf<ObjComType::BulletLockInRange, SObjComBulletLockInRangeInit, ObjComAreaBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletLockInRange& param, const BulletCreator& creator);
    bool Create(const SObjComBulletLockInRangeInit& init);
    void OnDelete() override;
    void AddTo(StateDigest& state) const override;

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    enum class EMoveType : uint8_t { Forward = 1, Delay = 2, Drag = 3 };
    struct Captive {
        void AddTo(StateDigest& state) const { ADD_FIELDS(state, nID, held); }

        uint32_t nID = 0;
        Holdings held;
    };

    void Catch(Obj& creator);
    void Trail(const Obj& creator, uint32_t nDeltaTime);
    void DragObj(uint32_t nDeltaTime);
    void PullBack(Obj& captive, uint32_t nDeltaTime) const;

    const SkillComParam_BulletLockInRange* m_Param = nullptr;
    const SkillComParam_Range* m_Range = nullptr;
    KyVector2 m_TargetPos;
    uint32_t m_nPassTime = 0;
    EMoveType m_MoveType = EMoveType::Forward;
    std::vector<Captive> m_DragObjList;
};

}  // namespace VoWorld
