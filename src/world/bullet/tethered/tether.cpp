#include "world/bullet/tethered/tether.h"

#include <memory>
#include <utility>

#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool ObjComTetheredBullet::Create(const SObjComBulletInit& init) {
    ObjComBullet::Create(init);
    // This pointer owns nothing, because a component lasts as long as its match.
    const std::shared_ptr<ISkillLoopHandler> handler(std::shared_ptr<void>(), this);
    if (const Obj* caster = Creator()) caster->mComSkill->SetLoopHandler(handler);
    return true;
}

void ObjComTetheredBullet::OnDelete() {
    ClearCaptureObjFlag(true);
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
}

bool ObjComTetheredBullet::InnerUpdate(uint32_t /*nDeltaTime*/) {
    const Obj* caster = Creator();
    return caster && caster->mComSkill->mCast.mSkillLoopHandler.get() == this &&
           caster->mComAI->mActionManager.HasAction(AIActionID::Skill);
}

void ObjComTetheredBullet::OnCastEnd() {
    mOwner->mInvalid = true;
    ClearCaptureObjFlag(true);
}

void ObjComTetheredBullet::Capture(Obj& target) {
    m_CaptureObj = &target;
    if (target.mComBall) {
        m_held.Flag(target, ObjFlagID::CantPickUp);
        target.mComBall->BallFollow(*mOwner);
    } else {
        m_held.Flag(target, ObjFlagID::MoveForbidden);
        m_held.Flag(target, ObjFlagID::SkillForbidden);
    }
}

void ObjComTetheredBullet::ClearCaptureObjFlag(bool bEnd) {
    const Obj* caught = std::exchange(m_CaptureObj, nullptr);
    m_held.GiveBack();
    // Another skill may have handed the ball to a hero meanwhile. Making it idle would leave him holding it from afar.
    if (caught && caught->mComBall && !caught->mComBall->mHolder) caught->mComBall->BallStopFollow(bEnd);
}

}  // namespace VoWorld
