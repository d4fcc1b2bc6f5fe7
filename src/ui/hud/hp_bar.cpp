/*
 * Builds a row of segments from a template and lets the width of a mask glide to a given share.
 * SetValue stores the target, and each OnUpdate moves m_CurValue a step towards it and resizes the
 * mask. With mbLerpWithTime the speed comes from the distance and the time, so it is fitted again
 * when either is set.
 */
#include "ui/hud/hp_bar.h"

#include <stdexcept>

#include "base/log.h"
#include "engine/animation/tween.h"
#include "engine/assets/settings.h"
#include "engine/scene/scene.h"
#include "ui/widgets/atlas_image.h"

namespace VoUI {

namespace {

constexpr const char* segmentPartEndings[] = {"", "bg", "hit"};

void CheckSegmentCount(int32_t count) {
    if (count < 0 || count > HPBar::segmentLimit)
        throw std::out_of_range(Format("a bar has 0 to {0} segments, not {1}", HPBar::segmentLimit, count));
}

void DressSegmentPart(SceneObject* part, std::string name, const std::string& sprite) {
    if (!part) return;
    part->SetName(std::move(name));
    if (auto* image = part->Get<KyImage>()) image->SetSprite(sprite);
}

}  // namespace

void HPBar::Init(int32_t count) {
    CheckSegmentCount(count);
    nFillCount = count;
    SceneObject* row = Object().Find("HPBarList/HpBars");
    // Without the row or the template no segment is made, but the count and the share are still
    // set.
    for (int32_t index = 0; index < count && row && m_segment; ++index)
        AddSegment(*row, index);
    ResetValue(1);
}

void HPBar::AddSegment(SceneObject& row, int32_t index) {
    SceneObject& segment = TheScene().Instantiate(*m_segment, &row);
    segment.SetActive(true);
    segment.SetName(std::to_string(index));
    DressSegmentPart(segment.Find("Icon"), segment.Name(), sprite);
    // The names make up the path that HitImage builds, such as "HPBarList/HpBars/3/3hit" for
    // segment 3.
    DressSegmentPart(segment.Find("Hit"), segment.Name() + "hit", "xuge_bai");
    // GetHit takes an alpha of 0 to mean that no flash is running, so the image has to start out
    // transparent.
    if (Image* hit = HitImage(index)) hit->SetColor({1, 1, 1, 0});
}

Image* HPBar::HitImage(int32_t index) const {
    return Object().GetAt<Image>(Format("HPBarList/HpBars/{0}/{0}hit", index));
}

void HPBar::SetValue(float value) {
    mNewValue = Clamp01(value);
    if (mbLerpWithTime) FitSpeedToTime();
}

void HPBar::ResetValue(float value) {
    mNewValue = m_CurValue = Clamp01(value);
}

void HPBar::SetLerpTime(float time) {
    m_CurLerpTime += time;
    FitSpeedToTime();
}

void HPBar::ResetLerpTimer() {
    m_CurLerpTime = m_TimeLerpSpeed = 0;
}

void HPBar::FitSpeedToTime() {
    // Going from 1 to 0.4 in 0.3 seconds takes a speed of 2 shares a second.
    m_TimeLerpSpeed = m_CurLerpTime > 0 ? std::abs(mNewValue - m_CurValue) / m_CurLerpTime : 0;
}

void HPBar::OnUpdate() {
    constexpr float nearlyThere = 0.95f;
    const float target = Clamp01(mNewValue);
    // Also keeps the division below from dividing by zero.
    if (m_CurValue == target) return;
    const float rate = mbLerpWithTime ? m_TimeLerpSpeed : mLerpSpeed;
    // The part of the remaining way that this frame covers. With 0.5 to go, a rate of 2 and a
    // frame of 0.02 seconds it is 0.08, a step of 0.04. The step does not depend on the distance,
    // so the glide is even.
    const float share = FrameTime::deltaTime * rate / std::abs(target - m_CurValue);
    const bool jumps = mbLerpWithTime && m_CurLerpTime <= 0;
    m_CurValue = jumps || share > nearlyThere ? target : Lerp(m_CurValue, target, share);
    if (auto* mask = Object().GetAt<Rectangle>("HPBarList")) mask->SetSizeDelta({fullSize.x * m_CurValue, fullSize.y});
}

void HPBar::GetHit() {
    const Image* first = HitImage(0);
    // The first segment answers for all, since they flash together.
    if (!first || first->GetColor().a != 0) return;
    for (int32_t index = 0; index < nFillCount; ++index)
        if (Image* hit = HitImage(index))
            Tween::Alpha(*hit, 1, mHitTime).OnComplete(*hit, [hit] { Tween::Alpha(*hit, 0, mHitTime); });
}

void HPBar::SetFillCount(int32_t count) {
    count = std::min(count, AllNum);
    TRACE::LogError("SetFillCount {0}", count);
    for (int32_t index = 0; index < AllNum; ++index)
        for (const char* ending : segmentPartEndings)
            if (SceneObject* part = Object().Find(std::to_string(index) + ending)) part->SetActive(index < count);
}

void HPBar::Reorder(int32_t count) {
    CheckSegmentCount(count);
    // Zero passes the check above, but would be a divisor below.
    if (count == 0) return;
    const int32_t oneFillAngle = 360 / count;
    const int32_t middle = count / 2;
    // The sign sets the direction of the row. Four segments give 90 degrees, so the cosine is that
    // of 0 and the step is `range`. Without mbIsMasterView it is that of 180, and the row is
    // mirrored.
    const float step = range * std::cos(Radians(static_cast<float>(oneFillAngle - 90 + (mbIsMasterView ? 0 : 180))));
    for (int32_t index = 0; index < count; ++index)
        for (const char* ending : segmentPartEndings)
            if (SceneObject* part = Object().Find(std::to_string(index) + ending))
                part->SetLocalPosition({step * static_cast<float>(index - middle), 0, 0});
}

void HPBar::Declare(Settings& settings) {
    settings.Add("segment", m_segment);
    settings.Add("range", range);
    settings.Add("AllNum", AllNum, Within{0, segmentLimit});
}

}  // namespace VoUI
