#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// The caster fires one of these toward each target of the cast, and none without a target. It flies for "time"
// milliseconds and bounces off the border and walls. It starts at "speed", and each bounce adds "speedA", up to
// "maxSpeed". It strikes an enemy each time he comes within "radius". These five keys must be there. With "deleteDeath"
// it ends when the caster dies.
struct SkillComParam_BulletRebound : SkillParamOf<SkillComType::BulletRebound> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nSpeed = 0;
    int32_t nMaxSpeed = 0;
    int32_t nSpeedA = 0;
    int32_t nTimeLength = 0;
    int32_t nRadius = 0;
    bool bDeleteDeath = false;
};

struct SObjComBulletReboundInit : SObjComBulletInit {
    const SkillComParam_BulletRebound* param = nullptr;  // its settings
};

class ObjComBulletRebound : public ObjComOf<ObjComType::BulletRebound, SObjComBulletReboundInit, ObjComBullet> {
public:
    static constexpr BulletForm form{ObjType::CollisionBullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletRebound& param, const BulletCreator& creator);
    bool Create(const SObjComBulletReboundInit& init);
    void OnDelete() override { mOwner->FireView(VoEventType::ViewEnd, nullptr, true); }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nSpeed, m_nPassTime, m_DamageList); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    void Fly(uint32_t nDeltaTime);  // fills m_TmpList
    void MeetEnemies(KyVector2 point);
    void StrikeNewContacts();

    const SkillComParam_BulletRebound* m_Param = nullptr;
    int32_t m_nSpeed = 0;
    uint32_t m_nPassTime = 0;
    std::vector<Obj*> m_DamageList;  // the enemies that it touched in the tick before
    std::vector<Obj*> m_TmpList;     // those that it touches in this tick
    std::vector<Obj*> m_ScanList;    // kept to reuse its memory
};

}  // namespace VoWorld
