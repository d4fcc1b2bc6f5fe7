#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/canvas/image.h"

namespace VoUI {

using namespace VoEngine;

// A hero's health, as a row of segments below "HPBarList/HpBars". "HPBarList" is a mask, whose width is the share that
// is shown. That share glides to the one that was set, but only while the script calls OnUpdate. Shares are held
// between 0 and 1. A count outside 0 to segmentLimit throws.
//
// Settings: segment (the object to copy, with the children "Icon" and "Hit", each with a KyImage), range, AllNum.
class HPBar final : public Component {
public:
    static constexpr int32_t segmentLimit = 100;

    void Init(int32_t count);  // makes the segments, and fills the bar
    void SetValue(float value);
    void ResetValue(float value);  // without a glide; the mask follows only with the next one
    void SetLerpTime(float time);  // adds to the seconds that a glide takes with mbLerpWithTime
    void ResetLerpTimer();
    void GetHit();  // all segments flash, unless they do already
    void OnUpdate();

    // These are for a bar whose AllNum segments stand ready as its own children "0", "0bg", "0hit", "1" and so on.
    void SetFillCount(int32_t count);  // shows that many
    void Reorder(int32_t count);       // lines up that many, by `range`
    void Reorder() {}

    void Declare(Settings& settings) override;

    std::string sprite;  // of the icons that Init makes
    bool mbIsMasterView = false;
    float mLerpSpeed = 0;         // shares a second
    bool mbLerpWithTime = false;  // glides for the time of SetLerpTime instead, and jumps if there is none
    float m_FHeroHeight = 0;      // only kept for the scripts
    float mNewValue = 0;

private:
    static constexpr float mHitTime = 0.3f;  // for each half of a flash
    static constexpr Vector2 fullSize{160, 30};

    void AddSegment(SceneObject& row, int32_t index);
    Image* HitImage(int32_t index) const;
    void FitSpeedToTime();

    Handle<SceneObject> m_segment;
    float range = 0;
    int32_t AllNum = 0;
    int32_t nFillCount = 0;
    float m_CurLerpTime = 0;
    float m_TimeLerpSpeed = 0;
    float m_CurValue = 0;
};

}  // namespace VoUI
