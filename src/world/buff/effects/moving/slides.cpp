/*
 * Slides a hero along a line, tick by tick, until he has covered a length or something stops him.
 * A flight is the same movement, with an arc for the view and perhaps a blast on landing. The
 * values come from the row's parameters or from Push, and SetParam adds the aim. The first update
 * starts the buff, and Modify must settle length, direction and speed there before the first move.
 * BuffPickFly hooks into this order by overriding Modify, Start and End.
 */
#include "world/buff/effects/moving/slides.h"

#include <algorithm>

#include "base/log.h"
#include "base/math/geometry.h"
#include "scheme/play/limits.h"
#include "world/buff/buff_holder.h"
#include "world/control/ai_component.h"
#include "world/control/hero_actions.h"
#include "world/hero/damage.h"
#include "world/object/movement.h"
#include "world/skill/scan.h"

namespace VoWorld {

namespace {

// Negative lengths are let through because 0 or less selects the aimed point.
constexpr Bounds slideLength{-Limits::longestPitch, Limits::longestPitch};

}  // namespace

// Slip

bool SBuffSlipInit::Init(const Dictionary& Params) {
    // These two keys are optional, so their results are ignored, while a failure in the chain
    // below rejects the row.
    ReadKey(Params, "reverse", mSlide.bReverse);
    ReadKey(Params, "hitBuff", mSlide.nHitBuff);
    return ReadKey(Params, "speed", mSlide.nSpeed, Limits::speed) && mSlide.nSpeed > 0 &&
           ReadKey(Params, "length", mSlide.nLength, slideLength) && ReadKey(Params, "static", mSlide.bStatic) &&
           ReadKey(Params, "hit", mSlide.bHit);
}

const SScpBuff BuffSlip::plainRow{.nType = BuffType::Slip};

void BuffSlip::Push(Obj& target, uint32_t nCreatorID, const SSlide& slide, KyVector2 dir, const SScpBuff& row) {
    AddUnlisted<BuffSlip>(target, row, nCreatorID, [&](BuffSlip& buff) {
        // The slide must be set before SetParam, which reads bReverse from it.
        buff.m_slide = slide;
        buff.SetParam(dir, KyVector2::zero);
    });
}

bool BuffSlip::Init() {
    // The plain row of Push has no parameters, so the cast gives null and the slide that Push has
    // set stays. The record of a flight derives from SBuffSlipInit and passes the cast too.
    if (const auto* param = dynamic_cast<const SBuffSlipInit*>(mScp->mParam.get())) m_slide = param->mSlide;
    return true;
}

void BuffSlip::SetParam(KyVector2 dir, KyVector2 pos) {
    m_Dir = m_slide.bReverse ? dir.back() : dir;
    m_Pos = pos;
}

bool BuffSlip::OnBuffAdd(const Buff& buff) {
    // The newcomer is let in, and this slide gives way to it.
    if (buff.mType() == mType()) bInvalid = true;
    return true;
}

bool BuffSlip::OnUpdate(uint32_t nDeltaTime) {
    if (!IsRunning()) {
        Begin();
        ShowFX(BuffFXType::Start);
        ShowFX(BuffFXType::Keep);
        PlayAudio(BuffAudioType::Keep);
        PlayAudio(BuffAudioType::Start);
    }
    bool isStopped = false;
    const int32_t length = Owner().mComMove->Slip(m_Dir, nDeltaTime, m_slide.nSpeed, isStopped);
    // A tick of a very slow slide is rounded down to no length. It counts as 1, or the owner would be held for ever.
    if (nDeltaTime > 0) m_nMoveDis += std::max(length, 1);
    // With a length of 500 and 200 covered per tick, the slide ends after the third tick, at 600.
    if (!isStopped && m_nMoveDis < m_slide.nLength) return true;
    if (isStopped && m_slide.nHitBuff != 0) mOwner->AddNew(m_slide.nHitBuff, mCreatorID);
    // The slide ended by itself, so End plays no sound, and a flight may blast.
    Finish(true);
    ShowFX(BuffFXType::End);
    return false;
}

bool BuffSlip::Start() {
    // Modify is virtual, so a flight has its real speed from here on.
    Modify();
    if (m_slide.bStatic) HoldFlag(ObjFlagID::SkillForbidden);
    if (!m_slide.bHit) HoldFlag(ObjFlagID::NoRolePush);
    HoldFlag(ObjFlagID::MoveForbidden);
    return true;
}

// Unlike other buffs, a slide plays its end sound only when it is cut short.
void BuffSlip::End(bool bSelf) {
    if (!bSelf) PlayAudio(BuffAudioType::End);
}

void BuffSlip::Modify() {
    int32_t& nLength = m_slide.nLength;
    const KyVector2 position = Owner().mComBase->mPosition;
    if (nLength > 0) {
        // A length of 3000 at 120 percent becomes 3600. At 0 percent it becomes 0, and the slide
        // ends with its first tick.
        nLength = PercentOf(nLength, OwnerProp().Get(ObjPropID::SlipLengthPercent));
    } else if (m_Pos.x <= 0 || m_Pos.z <= 0) {
        // There is no usable aimed point, so he slides one unit length in the direction he was
        // given.
        nLength = G::UNIT;
        TRACE::LogWarning("BuffSlip::SetParam Set Default Value .......");
    } else if (m_Pos == position) {
        // He already stands on the aimed point, which yields no direction, so he is moved one unit
        // length backwards.
        nLength = G::UNIT;
        m_Dir = m_Dir.back();
    } else {
        nLength = G::Distance(position, m_Pos);
        m_Dir = G::GetDir(position, m_Pos);
    }
}

// PickFly

bool SBuffPickFlyInit::Init(const Dictionary& Params) {
    // There is no key for this in a flight. bHit isn't read either and keeps its default, false.
    mSlide.bStatic = true;
    ReadKey(Params, "damage", nDamage);
    ReadKey(Params, "drange", nDamageRange, Limits::distance);
    ReadKey(Params, "reverse", mSlide.bReverse);
    ReadKey(Params, "view", nViewType, ObjStaticViewType::None, ObjStaticViewType::Weak);
    // Modify divides by this value, so it needs the limits for divisors.
    return ReadKey(Params, "speed", mSlide.nSpeed, Limits::divisor) &&
           ReadKey(Params, "length", mSlide.nLength, slideLength) && ReadKey(Params, "flyhight", nFlyHight);
}

void BuffPickFly::Modify() {
    BuffSlip::Modify();
    // Until this point nSpeed holds the flight time, and afterwards a real speed, so this must run
    // only once per flight. The length has to be settled first. A length of 3000 in 600
    // milliseconds gives 5000; 200 in 500 milliseconds would give 400 and is raised to 1000.
    const int32_t nFlightTime = m_slide.nSpeed;
    const int64_t speed = int64_t{m_slide.nLength} * 1000 / nFlightTime;
    m_slide.nSpeed = Low32(std::clamp<int64_t>(speed, G::UNIT, Limits::speed.most));
}

bool BuffPickFly::Start() {
    // This settles length and speed, which ShowArc needs.
    BuffSlip::Start();
    ShowArc();
    ShowHelpless(true);
    return true;
}

void BuffPickFly::End(bool bSelf) {
    BuffSlip::End(bSelf);
    ShowRunning();
    if (bSelf && Param().nDamage > 0) Blast();
}

// A flight whose length was scaled to nothing takes no time, and so has no arc.
void BuffPickFly::ShowArc() const {
    if (m_slide.nLength <= 0) return;
    const float length = static_cast<float>(m_slide.nLength) * 0.001f;
    // Half of the flight goes up. A length of 3000 at speed 5000 lasts 0.6 seconds, so he rises
    // for 0.3. With a height of 2, g is 4 / 0.09, about 44.4, and the starting speed about 13.3.
    const float riseTime = length / (static_cast<float>(m_slide.nSpeed) * 0.001f) * 0.5f;
    const float g = 2 * static_cast<float>(Param().nFlyHight) / (riseTime * riseTime);
    FireView(VoEventType::YFly, ObjCommandYFly{.speed = riseTime * g, .g = g});
}

void BuffPickFly::ShowHelpless(bool bStart) const {
    const ObjStaticViewType nType = Param().nViewType;
    if (nType == ObjStaticViewType::None) return;
    FireView(VoEventType::Static,
             bStart ? ObjCommandStatic{.bStart = true, .nType = nType, .fTime = -1} : ObjCommandStatic{});
}

// A hero who is thrown against a wall beside him lands within the same tick and runs on, but his view has stopped.
void BuffPickFly::ShowRunning() const {
    if (Owner().mComAI->mActionManager.GetAction<AIActionMove>())
        Owner().mComMove->SendMoveCommand(OwnerProp().Get(ObjPropID::MoveSpeed), OCMoveType::Move);
}

void BuffPickFly::Blast() const {
    const Obj* creator = Creator();
    if (!creator) return;
    // The scan is the owner's, so it finds the creator's enemies either as his team or as his enemies.
    const auto targetType =
        Owner().IsEnemy(*creator) ? SkillScanTargetType::TeammateWithSelf : SkillScanTargetType::Enemy;
    const SkillScan scan = SkillScan::CreateCircleScan(static_cast<uint32_t>(Param().nDamageRange), targetType);
    // The damage is worked out once, from the creator's state at the landing, and is the same for
    // every target.
    const int32_t damage = creator->mComProp->GetRealDamage(Param().nDamage);
    for (Obj* target : ScanFromOwner(scan))
        BuffSkillDamage::Hit(*target, {.nCreatorID = mCreatorID, .nDamage = damage});
}

}  // namespace VoWorld
