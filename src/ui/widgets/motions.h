#pragma once

#include <vector>

#include "engine/scene/object.h"

namespace VoUI {

using namespace VoEngine;

// While it runs, its object jumps every Interval seconds to a place at most Amount from where it would stand. Others
// may move the object meanwhile. Settings: Amount, Interval.
class KyUIShake final : public Component {
public:
    void Declare(Settings& settings) override;

    float Amount = 1;
    float Interval = 0.1f;

private:
    void OnFrame() override;
    void OnDisable() override { Shift({}); }
    void Shift(const Vector3& shift);

    Vector3 m_shift;  // of the last jump
    float curTime = 0;
};

// A reward: the children of mRoot spin, spread to their marks, wait, fly to the target and vanish. It plays when it is
// enabled. An icon with the time T spreads for T / 8, waits for 0.3 T, and flies for 0.8 seconds.
//
// Settings: mRoot, mTargetObj, and for each icon mRotationArr (degrees a step, on top of 20), mTimeArr, mFirstPosArr.
class FxGoldFly final : public Component {
public:
    void SetTargetObj(SceneObject* target) { mTargetObj = target; }

    void Declare(Settings& settings) override;

    Handle<SceneObject> mTargetObj;
    Vector3 mTargetPos;  // in the world; it counts while there is no mTargetObj

private:
    struct Icon {
        Handle<SceneObject> object;
        Vector3 from;
    };

    void OnWake() override;
    void OnEnable() override { nTime = 0; }
    void OnFixedStep() override;
    void Move(Icon& icon, float time, const Vector3& mark) const;

    Handle<SceneObject> mRoot;
    std::vector<float> mRotationArr;
    std::vector<float> mTimeArr;
    std::vector<Handle<SceneObject>> mFirstPosArr;
    std::vector<Icon> m_icons;
    float nTime = 0;
};

}  // namespace VoUI
