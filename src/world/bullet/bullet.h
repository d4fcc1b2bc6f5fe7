#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "base/game/object_types.h"
#include "base/game/skill_types.h"
#include "world/object/obj.h"
#include "world/skill/scan.h"

namespace VoWorld {

struct SkillComParam_BulletBuff;

enum class BulletView {
    Simple,     // the resource nResID, which moves only when the bullet calls SetPosition or UpdatePosition
    OfItsKind,  // the view has a recipe for this kind, which reads the whole record
};

// What the match must know of a kind to make an object of it. Every kind states both in its constant `form`.
struct BulletForm {
    constexpr BulletForm(ObjType nType, BulletView view) : nType(nType), view(view) {}

    ObjType nType;  // Bullet, or CollisionBullet for one that walls stop
    BulletView view;
};

// The facing of an object that looks the same way up to both teams, although they see the pitch from opposite sides.
// The rules use `home` on every client, and the view picks the one for its player.
struct SDirByTeam {
    KyVector2 home{0, -G::UNIT};
    KyVector2 away{0, G::UNIT};
};

// The common record of bullets, walls and scene objects.
struct SObjComBulletInit {
    virtual ~SObjComBulletInit() = default;

    uint32_t nCreatorID = 0;
    SkillDamageType nDamageType = SkillDamageType::Attack;
    int32_t nCreatorDamage = 0;
    int32_t nCreatorEnergy = 0;
    uint32_t nCamp = 0;                                      // of the creator
    std::vector<const SkillComParam_BulletBuff*> buffParam;  // the buffs that the bullet hands out
    uint32_t nResID = 0;
    uint8_t nMountPoint = 0;  // where it leaves the creator's body, for the view
    int32_t nRadius = 0;
    bool bHit = false;
    uint32_t nHitResID = 0;
    uint32_t nAudioID = 0;
    uint32_t nFlag = 0;  // a tag that the AI searches for; 0: none
    SkillType nDamageSkillType = SkillType::Attack;
    uint32_t nSkillCoolTime = 0;
    std::optional<SDirByTeam> viewDir;  // if it is set, the view shows this facing instead of the object's
};

// The base of what skills fire: it flies, lies in wait or stands in the way, and strikes whom it meets. Each kind says
// in InnerUpdate what one tick of its life brings.
//
// A kind stands whole in one file, as flying/rebounding.h does: the settings that it reads from the skill, its record,
// and its class, whose static CreateBullet fires it. One line in kinds.cpp makes it known to skills.
//
// The record and the class point to the settings, which last as long as the match. Beside them the record holds what
// the cast computes, and the class the state of this one bullet. A setting is copied only where the record serves
// several kinds, as in flying/straight_flight.h, or bullets that no skill fires, as in flying/tracking.h.
class ObjComBullet : public ObjCom {
public:
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComBulletInit& init);
    void Update(uint32_t nDeltaTime) final;

    uint32_t nCamp() const { return m_nCamp; }
    void AddTo(StateDigest& state) const override;

protected:
    virtual bool InnerUpdate(uint32_t /*nDeltaTime*/) { return true; }  // false ends the object
    // Gives the target the bullet's damage and buffs. Buffs that push do so away from the creator or, if he is gone,
    // away from ownerBase.
    virtual void Execute(Obj* target, const ObjComBase& ownerBase);
    void Strike(Obj& target);                 // Execute, and then FireOnHit
    void FireOnHit(const Obj& target) const;  // lets the bullet's view show a hit on target
    Obj* Creator() const;                     // null if the bullet has no creator or he has left the match
    // Turns the bullet toward targetPos and moves it for one tick, at most to that point. Returns true if less than a
    // whole move was left. It fires no event for the view.
    bool FlyTo(KyVector2 targetPos, int32_t nSpeed, uint32_t nDeltaTime);

    // Appends what scan finds around pos, the nearest first, as seen by the bullet's creator and camp. radius widens
    // the range of the scan.
    void ScanAt(KyVector2 pos, uint32_t radius, SkillScan scan, std::vector<Obj*>& targetList) const;
    // Appends the enemies that the bullet would hit at pos, the nearest first. To cover the whole move of a tick, call
    // it from GoInSteps.
    void FindEnemies(KyVector2 pos, int32_t maxCount, std::vector<Obj*>& targetList) const;

    uint32_t m_nCreatorID = 0;
    uint32_t m_nCamp = 0;
    SkillDamageType m_nDamageType = SkillDamageType::Attack;
    int32_t m_nDamage = 0;
    int32_t m_nEnergy = 0;
    SkillType m_nDamageSkillType = SkillType::Attack;
    uint32_t m_nSkillCoolTime = 0;
    std::vector<const SkillComParam_BulletBuff*> m_BuffParam;
    int32_t m_nMoveLength = 0;  // how far it has flown, for buffs whose duration depends on that

private:
    void BulletDamage(Obj& target) const;
    void BulletBuff(Obj& target, const ObjComBase& ownerBase) const;
};

// A tag on bullets that the AI searches for.
class ObjComFlag : public ObjComOf<ObjComType::Flag, SObjComBulletInit> {
public:
    bool Create(const SObjComBulletInit& init);
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, nFlag, nCamp); }

    uint32_t nFlag = 0;
    uint32_t nCamp = 0;
};

}  // namespace VoWorld
