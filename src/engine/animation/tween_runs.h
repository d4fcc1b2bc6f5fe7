#pragma once

#include <cstddef>
#include <deque>
#include <memory>
#include <optional>

#include "engine/animation/tween.h"
#include "engine/scene/listeners.h"

// What a Tween names. Whoever calls one of these holds a shared pointer to it, because its callbacks may end it.
namespace VoEngine {

// A delay, then some work, then its callbacks. Without work it is a pause or a call in a sequence.
class TweenRun {
public:
    virtual ~TweenRun() = default;

    bool IsOver() const { return m_isOver; }
    virtual bool HasLostTarget() const { return false; }

    // Returns the seconds that are left when it has ended. Endless seconds complete it, even if it is paused.
    float Advance(float seconds);
    void SetDelay(float seconds);
    void Kill() { End(false); }
    // Takes back what a tween without a duration did at once, because it is to wait after all.
    virtual void Postpone() {}

    Listeners<> mOnComplete;
    Listeners<> mOnKill;
    bool mIsPaused = false;
    bool mIsStep = false;

protected:
    // Returns the seconds that are left if the work is done.
    virtual std::optional<float> Work(float seconds) { return seconds; }
    virtual void KillSteps() {}

private:
    void End(bool isComplete);

    float m_delay = 0;
    bool m_hasBegun = false;
    bool m_isOver = false;
};

class ValueRun final : public TweenRun {
public:
    struct Property {
        TweenValue (*get)(Referable& target);
        void (*set)(Referable& target, const TweenValue& value);
        bool turnsTheShorterWay = false;
    };

    ValueRun(Referable& target, const Property& property, const TweenValue& end, float seconds);

    bool HasLostTarget() const override { return !m_target; }
    void Postpone() override;
    void SetStart(const TweenValue& value);
    void Reverse();

    Ease mEase = Ease::Out;
    int mRounds = 1;
    bool mIsBackAndForth = false;

private:
    std::optional<float> Work(float seconds) override;
    void Show(float share);

    Handle<Referable> m_target;
    Property m_property;
    std::optional<TweenValue> m_start;
    TweenValue m_end;
    float m_duration;
    double m_elapsed = 0;
    std::optional<TweenValue> m_overwritten;  // by a tween without a duration, when it was made
};

class SequenceRun final : public TweenRun {
public:
    void Append(const std::shared_ptr<TweenRun>& step);

private:
    std::optional<float> Work(float seconds) override;
    void KillSteps() override;

    std::deque<std::shared_ptr<TweenRun>> m_steps;  // those that have not ended
    int m_depth = 1;                                // of sequences inside each other
};

}  // namespace VoEngine
