/*
 * Turns a skill's loop step into a series of pulses around the buff's owner. Start stores the
 * owner's camp and sets the speed change; after that OnLoop adds up the time of each tick and
 * calls Pulse whenever an interval is full. Pulse puts the enemies it finds into the cast's target
 * list, pulls those that are far enough away and strikes each of them. The result of OnLoop tells
 * the skill whether to go on waiting.
 */
#include "world/buff/effects/moving/tornado.h"

#include "base/math/geometry.h"
#include "scheme/play/limits.h"
#include "world/buff/effects/moving/slides.h"
#include "world/hero/damage.h"
#include "world/object/camp.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/give_buffs.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

bool SBuffTornadoInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "speed", nSpeedPer, Limits::percentChange) &&
           ReadKey(Params, "slip", nSpeedSlip, Limits::speed);
}

bool BuffTornado::Start() {
    m_nCamp = Owner().mComCamp->mCamp;
    HoldPercent(ObjPropID::MoveSpeed, Param().nSpeedPer);
    ShowFX(BuffFXType::Keep);
    PlayAudio(BuffAudioType::Start);
    PlayAudio(BuffAudioType::Keep);
    return true;
}

SkillComResult BuffTornado::OnLoop(ObjComSkill& skill, const SkillInput& input) {
    // A buff that was ended before its first update never starts, so the step must not wait for that.
    if (!HasStarted()) return bInvalid ? SkillComResult::OK : SkillComResult::Wait;
    const auto* range = ExpectParam<SkillComParam_Range>(skill);
    if (!range) return SkillComResult::Error;
    const int32_t nInterval = mScp->nExeInterval;
    // Time left over is kept for the next tick: with an interval of 200, a tick of 500 gives two
    // pulses and leaves 100. The test for a positive interval comes first, as an interval of 0
    // would never use up the time.
    for (m_nExePass += input.nDeltaTime; nInterval > 0 && m_nExePass >= nInterval; m_nExePass -= nInterval)
        Pulse(skill, range->nNormalRange);
    m_nLoopTime += input.nDeltaTime;
    return m_nLoopTime < mScp->nTimeLength ? SkillComResult::Wait : SkillComResult::OK;
}

void BuffTornado::Pulse(ObjComSkill& skill, int32_t nRange) const {
    skill.mCast.mTargetList = FindAround(nRange, SkillScanTargetType::Enemy, m_nCamp);
    for (Obj* enemy : skill.mCast.mTargetList) {
        if (Param().nSpeedSlip > 0) Pull(*enemy);
        StrikeWithSkill(*enemy, skill, KyVector2::zero, KyVector2::zero);
        ShowHit(*enemy);
    }
}

void BuffTornado::Pull(Obj& enemy) const {
    constexpr int32_t nearEnough = 200;
    const ObjComBase& own = *Owner().mComBase;
    const ObjComBase& other = *enemy.mComBase;
    // Measured from edge to edge: centres 1000 apart with radii of 150 and 250 leave 600, which is
    // also the length of the slide. Overlapping objects give a negative gap and are not pulled.
    const int32_t gap = Low32(int64_t{G::Distance(own.mPosition, other.mPosition)} - own.mRadius - other.mRadius);
    if (gap <= nearEnough) return;
    BuffSlip::Push(enemy, Owner().mID, {.nSpeed = Param().nSpeedSlip, .nLength = gap},
                   G::GetDir(other.mPosition, own.mPosition));
}

}  // namespace VoWorld
