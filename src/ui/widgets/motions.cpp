/*
 * Moves objects by script-free animation: one component jitters its object around its place, the
 * other flies a group of icons to a target. The shake works per frame with offsets that it can
 * take back. The flight works in fixed steps from one shared clock, nTime, and each icon derives
 * its phase from that clock and its own time.
 */
#include "ui/widgets/motions.h"

#include "engine/assets/settings.h"

namespace VoUI {

void KyUIShake::Declare(Settings& settings) {
    settings.Add("Amount", Amount);
    settings.Add("Interval", Interval);
}

void KyUIShake::OnFrame() {
    curTime += FrameTime::deltaTime;
    if (curTime < Interval) return;
    curTime = 0;
    Shift(XYZ(XY(Chance::InUnitBall() * Amount)));
}

void KyUIShake::Shift(const Vector3& shift) {
    // Takes the last shift off before adding the new one, so shifts never pile up. An object at 6
    // with a last shift of 1 and a new one of -2 goes to 3. An empty shift puts it back.
    Object().SetLocalPosition(Object().LocalPosition() - std::exchange(m_shift, shift) + shift);
}

void FxGoldFly::Declare(Settings& settings) {
    settings.Add("mRoot", mRoot);
    settings.Require("mRoot");
    settings.Add("mTargetObj", mTargetObj);
    settings.Add("mRotationArr", mRotationArr);
    settings.Add("mTimeArr", mTimeArr);
    settings.Add("mFirstPosArr", mFirstPosArr);
}

// An icon without all three of its settings stays where it is.
void FxGoldFly::OnWake() {
    // The lists are matched by index, so the shortest one sets how many icons take part.
    const size_t count =
        std::min({mRoot->Children().size(), mRotationArr.size(), mTimeArr.size(), mFirstPosArr.size()});
    for (const auto& icon : mRoot->Children().first(count))
        m_icons.push_back({*icon, icon->Position()});
}

void FxGoldFly::OnFixedStep() {
    nTime += FrameTime::fixedDeltaTime;
    for (size_t index = 0; index < m_icons.size(); ++index) {
        Icon& icon = m_icons[index];
        if (!icon.object || !mFirstPosArr[index]) continue;
        icon.object->SetLocalEuler(icon.object->LocalEuler() + Vector3{0, mRotationArr[index] + 20, 0});
        Move(icon, mTimeArr[index], mFirstPosArr[index]->Position());
    }
}

void FxGoldFly::Move(Icon& icon, float time, const Vector3& mark) const {
    constexpr float flightSeconds = 0.8f;
    // With a time of 2, an icon spreads until 0.25, waits until 0.85, and arrives at about 1.65.
    // It is hidden only once nTime has passed 2.
    const float spreadEnd = time / 8, waitEnd = spreadEnd + 0.3f * time;
    const Vector3 target = mTargetObj ? mTargetObj->Position() : mTargetPos;
    if (nTime < spreadEnd)
        icon.object->SetPosition(Lerp(icon.from, mark, nTime / spreadEnd));
    else if (nTime < waitEnd)
        icon.from = mark;
    else if (Distance(icon.object->Position(), target) > 0.01f)
        icon.object->SetPosition(Lerp(icon.from, target, (nTime - waitEnd) / flightSeconds));
    else if (nTime > time)
        icon.object->SetActive(false);
}

}  // namespace VoUI
