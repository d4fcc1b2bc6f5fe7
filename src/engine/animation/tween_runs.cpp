/*
 * Does the timed work behind a Tween. Advance uses up the delay, hands the remaining seconds to
 * Work, and ends the run once Work reports that it is done. A ValueRun writes an eased value to
 * its target; a SequenceRun passes the seconds that one step leaves to the next, so none are lost
 * between them. Every ending goes through End, which makes the callbacks.
 */
#include "engine/animation/tween_runs.h"

#include <cmath>
#include <stdexcept>

namespace VoEngine {

namespace {

constexpr int sequenceDepthLimit = 16;
// The limit also makes an infinite delay or duration finite, so that the infinite seconds of
// Complete exceed it.
constexpr float longestTween = 1e6f;  // seconds

}  // namespace

float TweenRun::Advance(float seconds) {
    if (HasLostTarget()) Kill();
    if (m_isOver) return seconds;
    if (mIsPaused && std::isfinite(seconds)) return 0;
    if (seconds < m_delay) {
        m_delay -= seconds;
        return 0;
    }
    m_hasBegun = true;
    const std::optional<float> left = Work(seconds - std::exchange(m_delay, 0.f));
    if (left) End(true);
    return left.value_or(0);
}

void TweenRun::SetDelay(float seconds) {
    if (m_hasBegun) return;
    m_delay = Clamp(seconds, 0.f, longestTween);
    if (m_delay > 0) Postpone();
}

void TweenRun::End(bool isComplete) {
    // Marked as over before any callback, so one that kills or completes this run again comes back
    // at once.
    if (std::exchange(m_isOver, true)) return;
    KillSteps();
    if (isComplete) mOnComplete();
    mOnKill();
}

ValueRun::ValueRun(Referable& target, const Property& property, const TweenValue& end, float seconds)
    : m_target(target), m_property(property), m_end(end), m_duration(Clamp(seconds, 0.f, longestTween)) {
    if (m_duration > 0 || !m_target) return;
    m_overwritten = m_property.get(target);
    m_property.set(target, end);
}

void ValueRun::Postpone() {
    const std::optional<TweenValue> before = std::exchange(m_overwritten, {});
    if (before && m_target) m_property.set(*m_target, *before);
}

void ValueRun::SetStart(const TweenValue& value) {
    m_start = value;
    if (m_target && m_duration > 0 && m_elapsed == 0 && !mIsStep) Show(0);
}

void ValueRun::Reverse() {
    // The present value must be the one before an immediate write, or start and end would be the
    // same.
    Postpone();
    if (!m_target) return;
    SetStart(std::exchange(m_end, m_property.get(*m_target)));
}

std::optional<float> ValueRun::Work(float seconds) {
    if (m_overwritten) return seconds;
    if (!m_start) m_start = m_property.get(*m_target);
    const bool isEndless = mRounds == Tween::forever && m_duration > 0 && std::isfinite(seconds);
    const int rounds = std::max(mRounds, 1);
    m_elapsed += seconds;
    // With a duration of 0.5, two rounds and 1.2 seconds elapsed, 0.2 are left for the next step.
    const double left = m_elapsed - double{m_duration} * rounds;
    if (left >= 0 && !isEndless) {
        Show(mIsBackAndForth && rounds % 2 == 0 ? 0 : 1);
        return static_cast<float>(left);
    }
    // Going back and forth, 3 seconds of a duration of 2 give 1.5, which folds to 0.5 on the way
    // back.
    const auto share = static_cast<float>(std::fmod(m_elapsed / m_duration, mIsBackAndForth ? 2 : 1));
    Show(Eased(mEase, share > 1 ? 2 - share : share));
    return std::nullopt;
}

void ValueRun::Show(float share) {
    TweenValue value = m_end;
    // A share of 1 skips the loop and writes m_end exactly. By the shorter way, from 350 to 10,
    // the difference of -340 becomes 20.
    for (size_t index = 0; share != 1 && index < value.numbers.size(); ++index) {
        const float start = m_start->numbers[index];
        const float way = m_end.numbers[index] - start;
        value.numbers[index] = start + (m_property.turnsTheShorterWay ? std::remainder(way, 360.f) : way) * share;
    }
    m_property.set(*m_target, value);
}

// A sequence that is a step takes no more steps, so none can come to hold itself.
void SequenceRun::Append(const std::shared_ptr<TweenRun>& step) {
    if (mIsStep || step->mIsStep || step.get() == this) return;
    if (const auto* inner = dynamic_cast<SequenceRun*>(step.get())) {
        if (inner->m_depth >= sequenceDepthLimit) throw std::invalid_argument("too many sequences inside each other");
        m_depth = std::max(m_depth, inner->m_depth + 1);
    }
    step->mIsStep = true;
    m_steps.push_back(step);
    step->Postpone();
}

// Steps that a callback appends wait for the next update, or a callback that appends itself would never let go.
std::optional<float> SequenceRun::Work(float seconds) {
    for (size_t count = m_steps.size(); count > 0 && !m_steps.empty(); --count) {
        if (mIsPaused && std::isfinite(seconds)) return std::nullopt;
        const std::shared_ptr<TweenRun> step = m_steps.front();
        // A step that has already ended is merely skipped, but a live one without its target ends
        // the whole sequence.
        if (!step->IsOver() && step->HasLostTarget()) Kill();
        seconds = step->Advance(seconds);
        if (IsOver() || !step->IsOver()) return std::nullopt;
        // A callback of the step may have emptied or advanced the queue, so only this very step is
        // removed.
        if (!m_steps.empty() && m_steps.front() == step) m_steps.pop_front();
    }
    return m_steps.empty() ? std::optional(seconds) : std::nullopt;
}

void SequenceRun::KillSteps() {
    for (const std::shared_ptr<TweenRun>& step : std::exchange(m_steps, {}))
        step->Kill();
}

}  // namespace VoEngine
