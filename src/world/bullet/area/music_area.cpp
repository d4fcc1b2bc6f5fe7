/*
 * Bounces enemy balls off a circle by rewriting the movement step that would take them into it.
 * Init and SetPosition place the circle, and OnObjCheck examines a step, loads the entering ball
 * with buffs and changes the step's position and direction in place. It returns true only if the
 * ball bounced.
 */
#include "world/bullet/area/music_area.h"

#include "base/events/event.h"
#include "base/events/scene_records.h"
#include "base/math/geometry.h"
#include "world/ball/effects.h"
#include "world/object/camp.h"

namespace VoWorld {

void CollisionMusicArea::Init(KyVector2 mCenterPos, int32_t nRadius, uint32_t nCamp, GroundManager* ground,
                              uint32_t nSerialNumber) {
    Create(ground, nSerialNumber);
    m_nRadius = nRadius;
    m_nCamp = nCamp;
    // This comes last because the reach is worked out from m_nRadius.
    SetPosition(mCenterPos);
}

void CollisionMusicArea::SetPosition(KyVector2 pos) {
    m_Position = pos;
    SetReach(pos, m_nRadius);
}

bool CollisionMusicArea::OnObjCheck(MoveStep& step) {
    if (step.obj.mType != ObjType::Ball || !step.obj.mComCamp->IsEnemy(m_nCamp)) return false;
    // Only a ball that enters the circle with this step bounces.
    const int32_t toCenter = step.nRadius + m_nRadius;
    const int64_t squared = int64_t{toCenter} * toCenter;
    // With a ball of 300 and a circle of 2000, the limit is 2300. A step from 2400 to 2200
    // bounces; one from 2200 to 2100 began inside and passes.
    if (G::SqrMagnitude(m_Position, step.position) > squared || G::SqrMagnitude(m_Position, step.prePos) < squared)
        return false;

    step.obj.GetCom<ObjComBallEffect>()->AddEffect(nCreatorID, m_nCamp, nBallBuffIDs, {}, 0);
    const KyVector2 outward = G::GetDir(m_Position, step.position);
    // The ball goes back to the rim, losing the depth it gained in this step.
    step.position = m_Position + outward * toCenter;
    step.dir = MathUtil::reflect(step.dir, outward);
    if (nBallHitFX != 0) {
        const SSceneFXContext effect{.nFXID = nBallHitFX, .pos = G::JV2V(step.position), .dir = G::JV2V(step.dir)};
        EventEngine::Instance().FireExecute(VoEventID::SceneView, VoEventType::AddFX, 0, effect);
    }
    return true;
}

void CollisionMusicArea::AddTo(StateDigest& state) const {
    // nBallHitFX stays out, as it only feeds a view event.
    ADD_FIELDS(state, nCreatorID, nBallBuffIDs, m_Position, m_nRadius, m_nCamp);
}

}  // namespace VoWorld
