#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/game/object_types.h"
#include "base/game/skill_types.h"
#include "world/object/obj.h"

namespace VoWorld {

// The common record of bullets, walls and scene objects.
struct SObjComBulletInit : SObjComInit {
    uint32_t nCreatorID = 0;
    SkillDamageType nDamageType = SkillDamageType::Attack;
    int32_t nCreatorDamage = 0;
    int32_t nCreatorEnergy = 0;
    uint32_t nCamp = 0;                                           // of the creator
    std::vector<std::shared_ptr<const SkillComParam>> buffParam;  // the buffs that the bullet hands out
    uint32_t nResID = 0;
    int32_t nRadius = 0;
    bool bHit = false;
    uint32_t nHitResID = 0;
    uint32_t nAudioID = 0;
    uint32_t nFlag = 0;  // a tag that the AI searches for; 0: none
    SkillType nDamageSkillType = SkillType::Attack;
    uint32_t nSkillCoolTime = 0;
};

// What skills fire, and whatever else does something on the pitch for a while: flies, lies in wait or stands in the
// way. Each kind says in InnerUpdate what one tick of its life brings.
class ObjComBullet : public ObjCom {
public:
    ObjComType mType() const override { return ObjComType::Bullet; }
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComInit* ci) override;
    void Update(uint32_t nDeltaTime) final;

    uint32_t nCamp() const { return m_nCamp; }

protected:
    virtual bool InnerUpdate(uint32_t /*nDeltaTime*/) { return true; }  // false ends the object
    // Strikes the target with damage and buffs. They push it away from the creator, or, when he is gone, from
    // ownerBase.
    virtual void Execute(Obj* target, const ObjComBase& ownerBase);

    // Whom a bullet that passes there hits, the nearest first. To look all along the way of a tick, use GoInSteps.
    void FindEnemies(KyVector2 pos, int32_t maxCount, std::vector<Obj*>& targetList) const;

    uint32_t m_nCreatorID = 0;
    uint32_t m_nCamp = 0;
    SkillDamageType m_nDamageType = SkillDamageType::Attack;
    int32_t m_nDamage = 0;
    int32_t m_nEnergy = 0;
    SkillType m_nDamageSkillType = SkillType::Attack;
    uint32_t m_nSkillCoolTime = 0;
    std::vector<std::shared_ptr<const SkillComParam>> m_BuffParam;
    int32_t m_nMoveLength = 0;  // of a kind whose buffs last by how far it flew

private:
    void BulletDamage(Obj& target) const;
    void BulletBuff(Obj& target, const ObjComBase& ownerBase) const;
};

// A tag on bullets that the AI searches for.
class ObjComFlag : public ObjCom {
public:
    ObjComType mType() const override { return ObjComType::Flag; }
    bool Create(const SObjComInit* ci) override;

    uint32_t nFlag = 0;
    uint32_t nCamp = 0;
};

}  // namespace VoWorld
