/*
 * Makes tweens, changes them while they are alive, and advances them at each update. A making
 * function wraps its target and property in a ValueRun through RunOn, or makes a SequenceRun, and
 * the private constructor puts the run in the list of TheTweens, which owns it. A Tween holds only
 * a weak pointer, so changes go through IfAlive, which skips a run that has ended or is of another
 * kind. Update drives the list, except for steps, which their sequence advances.
 */
#include "engine/animation/tween.h"

#include <limits>

#include "engine/animation/tween_runs.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas/canvas.h"

namespace VoEngine {

namespace {

// `get` and `set` are members of the target, or functions that take it first.
template <auto get, auto set, class Target, class Value>
std::shared_ptr<TweenRun> RunOn(Target& target, const Value& to, float seconds, bool turnsTheShorterWay = false) {
    // The lambdas capture nothing, since get and set are template arguments, so they convert to
    // the plain function pointers of Property. The casts hold because the run is made with a
    // Target as its target.
    const ValueRun::Property property{
        [](Referable& self) -> TweenValue { return std::invoke(get, static_cast<Target&>(self)); },
        [](Referable& self, const TweenValue& value) {
            std::invoke(set, static_cast<Target&>(self), value.As<Value>());
        },
        turnsTheShorterWay};
    return std::make_shared<ValueRun>(target, property, to, seconds);
}

float WorldZOf(const SceneObject& object) {
    return object.Position().z;
}

void SetWorldZOf(SceneObject& object, float z) {
    // x and y are read anew at each write, so whatever else moves the object in them is kept.
    object.SetPosition(XYZ(XY(object.Position()), z));
}

float AlphaOfGraphic(const Graphic& graphic) {
    return graphic.GetColor().a;
}

// std::invoke on a pointer to a data member can read it but takes no value to assign, hence this
// setter.
void SetAlphaOfGroup(CanvasGroup& group, float alpha) {
    group.mAlpha = alpha;
}

}  // namespace

// ---- Making

Tween::Tween(const std::shared_ptr<TweenRun>& run) : m_run(run) {
    // Without this entry the run would end with the caller's shared pointer, as m_run does not
    // keep it alive.
    TheTweens().m_runs.push_back(run);
}

Tween Tween::Scale(SceneObject& object, const Vector3& to, float seconds) {
    return Tween(RunOn<&SceneObject::LocalScale, &SceneObject::SetLocalScale>(object, to, seconds));
}

Tween Tween::LocalPosition(SceneObject& object, const Vector3& to, float seconds) {
    return Tween(RunOn<&SceneObject::LocalPosition, &SceneObject::SetLocalPosition>(object, to, seconds));
}

Tween Tween::WorldZ(SceneObject& object, float to, float seconds) {
    return Tween(RunOn<WorldZOf, SetWorldZOf>(object, to, seconds));
}

Tween Tween::Euler(SceneObject& object, const Vector3& to, float seconds) {
    return Tween(RunOn<&SceneObject::Euler, &SceneObject::SetEuler>(object, to, seconds, true));
}

Tween Tween::LocalEuler(SceneObject& object, const Vector3& to, float seconds) {
    return Tween(RunOn<&SceneObject::LocalEuler, &SceneObject::SetLocalEuler>(object, to, seconds));
}

Tween Tween::AnchoredPosition(Rectangle& rectangle, const Vector2& to, float seconds) {
    return Tween(RunOn<&Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition>(rectangle, to, seconds));
}

Tween Tween::ColorOf(Graphic& graphic, const Color& to, float seconds) {
    return Tween(RunOn<&Graphic::GetColor, &Graphic::SetColor>(graphic, to, seconds));
}

Tween Tween::Alpha(Graphic& graphic, float to, float seconds) {
    return Tween(RunOn<AlphaOfGraphic, &Graphic::SetAlpha>(graphic, to, seconds));
}

Tween Tween::Alpha(CanvasGroup& group, float to, float seconds) {
    return Tween(RunOn<&CanvasGroup::mAlpha, SetAlphaOfGroup>(group, to, seconds));
}

Tween Tween::Sequence() {
    return Tween(std::make_shared<SequenceRun>());
}

// ---- Changing

template <class Run, class Change>
Tween Tween::IfAlive(const Change& change) const {
    Tween self = *this;  // a callback may end whoever holds this one
    // The locked pointer keeps the run alive throughout the change, and the cast gives null for
    // another kind, which is why SetEase on a sequence or Append on a value tween does nothing.
    const std::shared_ptr<Run> run = std::dynamic_pointer_cast<Run>(m_run.lock());
    if (run && !run->IsOver()) change(*run);
    return self;
}

bool Tween::IsAlive() const {
    const std::shared_ptr<TweenRun> run = m_run.lock();
    // A run whose target is gone counts as dead here even before its next Advance ends it.
    return run && !run->IsOver() && !run->HasLostTarget();
}

Tween Tween::SetDelay(float seconds) const {
    return IfAlive<TweenRun>([&](TweenRun& run) { run.SetDelay(seconds); });
}

Tween Tween::SetEase(Ease ease) const {
    return IfAlive<ValueRun>([&](ValueRun& run) { run.mEase = ease; });
}

Tween Tween::SetStart(const TweenValue& value) const {
    return IfAlive<ValueRun>([&](ValueRun& run) { run.SetStart(value); });
}

Tween Tween::From() const {
    return IfAlive<ValueRun>([](ValueRun& run) { run.Reverse(); });
}

Tween Tween::SetRounds(int count, bool isBackAndForth) const {
    return IfAlive<ValueRun>([&](ValueRun& run) {
        run.mRounds = count;
        run.mIsBackAndForth = isBackAndForth;
    });
}

Tween Tween::OnComplete(Callback callback) const {
    return IfAlive<TweenRun>([&](TweenRun& run) {
        run.mOnComplete.Clear();
        if (callback) run.mOnComplete.Add(std::move(callback));
    });
}

Tween Tween::OnComplete(Referable& owner, Callback callback) const {
    return IfAlive<TweenRun>([&](TweenRun& run) {
        run.mOnComplete.Clear();
        if (callback) run.mOnComplete.Add(owner, std::move(callback));
    });
}

Tween Tween::OnKill(Callback callback) const {
    return IfAlive<TweenRun>([&](TweenRun& run) {
        run.mOnKill.Clear();
        if (callback) run.mOnKill.Add(std::move(callback));
    });
}

Tween Tween::Append(const Tween& step) const {
    return IfAlive<SequenceRun>([&](SequenceRun& sequence) {
        if (const std::shared_ptr<TweenRun> run = step.m_run.lock()) sequence.Append(run);
    });
}

Tween Tween::AppendCallback(Callback callback) const {
    return IfAlive<SequenceRun>([&](SequenceRun& sequence) {
        // A run with neither delay nor work completes as soon as its turn comes and passes all its
        // seconds on.
        const auto call = std::make_shared<TweenRun>();
        if (callback) call->mOnComplete.Add(std::move(callback));
        sequence.Append(call);
    });
}

Tween Tween::AppendPause(float seconds) const {
    return IfAlive<SequenceRun>([&](SequenceRun& sequence) {
        // The delay is the whole pause: advanced by 2.5 seconds, a pause of 2 hands 0.5 to the
        // next step.
        const auto pause = std::make_shared<TweenRun>();
        pause->SetDelay(seconds);
        sequence.Append(pause);
    });
}

void Tween::Pause() const {
    IfAlive<TweenRun>([](TweenRun& run) { run.mIsPaused = true; });
}

void Tween::Resume() const {
    IfAlive<TweenRun>([](TweenRun& run) { run.mIsPaused = false; });
}

void Tween::Kill() const {
    IfAlive<TweenRun>([](TweenRun& run) { run.Kill(); });
}

void Tween::Complete() const {
    // Infinity outlasts the delay and even an endless tween, and Advance lets it through a pause.
    IfAlive<TweenRun>([](TweenRun& run) { run.Advance(std::numeric_limits<float>::infinity()); });
}

// ---- Running

// By index, because callbacks make more tweens. Those have their first turn in the next update.
void Tweens::Update() {
    // The count is taken once, so new tweens wait, and compared with the present size, since a
    // callback may call Clear and empty the list.
    for (size_t index = 0, count = m_runs.size(); index < std::min(count, m_runs.size()); ++index) {
        // A copy, because a callback can make the vector reallocate or clear it while this run is
        // still at work.
        const std::shared_ptr<TweenRun> run = m_runs[index];
        if (!run->mIsStep) run->Advance(FrameTime::deltaTime);
    }
    std::erase_if(m_runs, [](const std::shared_ptr<TweenRun>& run) { return run->IsOver() || run->mIsStep; });
}

void Tweens::Clear() {
    // The list is emptied before the runs are destroyed, so a destructor among what their
    // callbacks captured finds no half-cleared list.
    std::exchange(m_runs, {});
}

}  // namespace VoEngine
