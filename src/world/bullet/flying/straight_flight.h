#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "world/bullet/flying/tracking.h"
#include "world/object/movement.h"

namespace VoWorld {

// The base of bullets that fly straight to a point, through walls, and look for enemies on the way. They aim at the end
// of the skill's range, toward the first target of the cast or else in its direction, and fly at "speed". They touch
// the enemies within "radius", and arrive when the point is within it. A bullet with a radius under 150 can step over
// the point and hover around it, so such a radius is logged as a warning.
struct SkillComParam_StraightBullet : SkillComParam_BulletTrack {
    bool Init(const Dictionary& DicParam) override;
};

struct SObjComStraightBulletInit : SObjComBulletInit {
    int32_t nSpeed = 0;
    KyVector2 targetPos;
};

class ObjComStraightBullet : public Extends<ObjComBullet> {
public:
    bool Create(const SObjComStraightBulletInit& init);
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_TargetPos, m_nSpeed, m_DamageList); }

protected:
    // What a bullet does after one short step of its flight.
    enum class AfterStep : uint8_t { FlyOn, StayHere, End };

    // Completes init and fires a bullet of the kind Com from where the caster stands.
    template <class Com>
    static SkillComResult Launch(const BulletCreator& creator, const SkillComParam_StraightBullet& param,
                                 typename Com::Init& init) {
        creator.BulletInit(init);
        init.nSpeed = param.nSpeed;
        init.nRadius = param.nRadius;
        init.targetPos = creator.PointAimedAt();
        creator.FireFromCaster<Com>(creator.Caster().mDirection, init);
        return SkillComResult::OK;
    }

    // Flies toward m_TargetPos for one tick, and calls visit(point, length of the step) after each short step. Returns
    // false if visit has ended the bullet, which then doesn't move in this tick.
    template <class Visit>
    bool Sweep(uint32_t nDeltaTime, Visit visit) {
        ObjComBase& base = *mOwner->mComBase;
        const KyVector2 dir = G::GetDir(base.mPosition, m_TargetPos);
        KyVector2 point = base.mPosition;
        int64_t wayLeft = WayLength(m_nSpeed, nDeltaTime);
        AfterStep next = AfterStep::FlyOn;
        GoInSteps(Match(), point, dir, wayLeft, [&](KyVector2 /*previous*/) {
            const int32_t length = Low32(std::min<int64_t>(wayLeft, Match().mSettings.RecastUnit));
            wayLeft -= length;
            next = visit(point, length);
            return next != AfterStep::FlyOn;
        });
        if (next == AfterStep::End) return false;
        base.mPosition = point;
        base.mDirection = dir;
        return true;
    }
    // Returns the enemies that the bullet touches at point and that are not in m_DamageList yet, the nearest first, and
    // adds them to it. The result is good until the next call.
    const std::vector<Obj*>& MeetEnemies(KyVector2 point, int32_t maxCount = 0);
    bool HasArrived(KyVector2 point) const;

    KyVector2 m_TargetPos;
    std::vector<uint32_t> m_DamageList;  // the ids of the enemies that it has met

private:
    int32_t m_nSpeed = 0;
    std::vector<Obj*> m_TargetList;  // kept to reuse its memory
};

}  // namespace VoWorld
