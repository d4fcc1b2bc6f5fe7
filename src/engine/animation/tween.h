#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

#include "engine/animation/ease.h"
#include "engine/scene/handle.h"
#include "engine/scene/math.h"

namespace VoEngine {

class CanvasGroup;
class Graphic;
class TweenRun;

// A number, a vector or a colour.
struct TweenValue {
    TweenValue() = default;
    TweenValue(float number) : numbers{number} {}
    TweenValue(const Vector2& v) : numbers{v.x, v.y} {}
    TweenValue(const Vector3& v) : numbers{v.x, v.y, v.z} {}
    TweenValue(const Color& c) : numbers{c.r, c.g, c.b, c.a} {}

    template <class Value>
    Value As() const {
        Value value{};
        std::memcpy(static_cast<void*>(&value), numbers.data(), sizeof value);
        return value;
    }

    std::array<float, 4> numbers{};
};

// Names a change of one value over some seconds of scaled time, or a sequence of such:
//
//     Tween::Scale(Object(), small, 0.05f).OnComplete(*this, [this] { Tween::Scale(Object(), m_size, 0.05f); });
//     Tween::Sequence().Append(Tween::Alpha(*m_hint, 1, 0.2f)).AppendPause(2).Append(Tween::Alpha(*m_hint, 0, 0.5f));
//
// A tween runs by itself from the next update on, also on an inactive object, and ends with its target. It takes the
// value to start from when its delay is over or its turn has come. The ease is Out. A duration of 0 or less takes
// effect at once, and completes in the next update. Tweens of one value don't cancel each other: the newer one writes
// last. Once a tween has ended, all that is done with its Tween is harmless.
class Tween {
public:
    using Callback = std::function<void()>;
    static constexpr int forever = -1;

    static Tween Scale(SceneObject& object, const Vector3& to, float seconds);
    static Tween LocalPosition(SceneObject& object, const Vector3& to, float seconds);
    static Tween WorldZ(SceneObject& object, float to, float seconds);
    static Tween Euler(SceneObject& object, const Vector3& to, float seconds);       // each angle by its shorter way
    static Tween LocalEuler(SceneObject& object, const Vector3& to, float seconds);  // the whole way: 360 is a turn
    static Tween AnchoredPosition(Rectangle& rectangle, const Vector2& to, float seconds);
    static Tween ColorOf(Graphic& graphic, const Color& to, float seconds);
    static Tween Alpha(Graphic& graphic, float to, float seconds);
    static Tween Alpha(CanvasGroup& group, float to, float seconds);
    // Runs its steps one after the other. It is killed when it comes to one whose target is gone.
    static Tween Sequence();

    Tween() = default;

    bool IsAlive() const;  // it has neither completed nor been killed

    Tween SetDelay(float seconds) const;  // only before it has begun
    // These four do nothing to a sequence.
    Tween SetEase(Ease ease) const;
    Tween SetStart(const TweenValue& value) const;  // shown at once, unless it has begun or is a step
    Tween From() const;                             // jumps to its end value, and runs from there to the present one
    Tween SetRounds(int count, bool isBackAndForth) const;

    // Each replaces the one before. A callback with an owner is not called once he is gone, so it may capture him.
    Tween OnComplete(Callback callback) const;
    Tween OnComplete(Referable& owner, Callback callback) const;
    Tween OnKill(Callback callback) const;  // however it ends; after OnComplete

    // For a sequence that is not itself a step. A step runs only as part of its sequence, and of no second one.
    Tween Append(const Tween& step) const;
    Tween AppendCallback(Callback callback) const;
    Tween AppendPause(float seconds) const;

    void Pause() const;
    void Resume() const;
    void Kill() const;      // the value stays as it is
    void Complete() const;  // jumps to the end; a sequence makes all its calls

private:
    explicit Tween(const std::shared_ptr<TweenRun>& run);  // starts it
    template <class Run, class Change>
    Tween IfAlive(const Change& change) const;

    std::weak_ptr<TweenRun> m_run;
};

// Owns the tweens that run.
class Tweens {
public:
    void Update();
    // Drops all without a call, for when what their callbacks need is about to end.
    void Clear();

private:
    friend Tween;

    std::vector<std::shared_ptr<TweenRun>> m_runs;
};

Tweens& TheTweens();  // the running Engine's

}  // namespace VoEngine
