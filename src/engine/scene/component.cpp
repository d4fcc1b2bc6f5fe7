/*
 * Moves a component through its life: waking, running, stopping and ending. The flags decide which
 * hook is due, and they change before the hook is called, so a hook that switches or destroys its
 * own component finds them up to date. RunOrStop compares what should run with what does, and may
 * be called whenever one of its conditions may have changed.
 */
#include "engine/scene/component.h"

#include "base/log.h"
#include "engine/scene/object.h"
#include "engine/scene/scene.h"

namespace VoEngine {

void Component::SetEnabled(bool isEnabled) {
    if (m_isEnabled == isEnabled) return;
    m_isEnabled = isEnabled;
    m_object->MarkTreeChanged();
    RunOrStop();
}

// Only marks and queues the component; a second call finds it gone and does nothing.
void Component::Destroy() {
    if (m_isEnding || IsGone()) return;
    SetGone(true);
    m_object->OwnScene().m_doomedComponents.push_back(this);
}

void Component::DestroyNow() {
    if (m_isEnding) return;
    Scene& scene = m_object->OwnScene();
    // Set before the hooks: it makes RunOrStop stop the component, and turns a DestroyNow from
    // inside a hook into a no-op.
    m_isEnding = true;
    // Handles work again while OnDisable and OnDestroy run.
    SetGone(false);
    RunOrStop();
    Finish();
    SetGone(true);
    scene.m_graveyard.push_back(m_object->TakeOut(*this));
}

void Component::StartRoutine(std::string name, Task task) {
    if (!m_object->IsActiveInHierarchy() || m_isEnding) {
        TRACE::LogError("Component::StartRoutine {0} can't start on the inactive object {1}", name, m_object->Path());
        return;
    }
    KyCoroutineManager& routines = m_object->OwnScene().m_routines;
    std::erase_if(m_routines, [&](const auto& routine) { return !routines.IsRunning(routine.second); });
    // The task is noted before it runs, because its first piece may already stop it.
    m_routines.emplace_back(std::move(name), routines.NextID());
    routines.StartCoroutine(KyCoroutineID::Start, std::move(task));
}

// Stops each routine of that name, as names may repeat. The entries stay until the next
// StartRoutine clears out what has ended.
void Component::StopRoutine(std::string_view name) {
    for (size_t index = 0; index < m_routines.size(); ++index) {
        if (m_routines[index].first == name)
            m_object->OwnScene().m_routines.StopCoroutine(KyCoroutineID::Start, m_routines[index].second);
    }
}

void Component::StopRoutines() {
    // The list is taken out first, so the loop doesn't depend on m_routines while routines end.
    for (const auto& routine : std::exchange(m_routines, {}))
        m_object->OwnScene().m_routines.StopCoroutine(KyCoroutineID::Start, routine.second);
}

void Component::LogFailure(std::string_view hook, const std::exception& error) const {
    TRACE::LogError("Component::{0} Exception={1} (on {2})", hook, error.what(), m_object->Path());
}

void Component::Wake() {
    if (m_isAwake || m_isEnding || IsGone() || !m_object->IsActiveInHierarchy()) return;
    m_isAwake = true;
    Call("OnWake", &Component::OnWake);
}

void Component::RunOrStop() {
    const bool shouldRun = m_isAwake && m_isEnabled && !m_isEnding && m_object->IsActiveInHierarchy();
    if (shouldRun == m_isRunning) return;
    m_isRunning = shouldRun;
    // An earlier hook of the same switch may already have listed what runs in this tree.
    m_object->MarkTreeChanged();
    if (shouldRun) {
        // Joins before the hook, so that an OnEnable that disables the component again also takes
        // it off the rosters.
        JoinSteps();
        Call("OnEnable", &Component::OnEnable);
    } else {
        for (auto& place : m_places)
            place.Leave();
        Call("OnDisable", &Component::OnDisable);
    }
}

// A component that has not started yet only waits for that. The scene calls this again when it has.
void Component::JoinSteps() {
    if (m_steps == 0) return;
    Scene& scene = m_object->OwnScene();
    if (!m_hasStarted) {
        m_places[Start].Join(scene.RosterOf(Start, FrameOrder()), *this);
        return;
    }
    for (const Step step : {Fixed, Frame, AfterFrame, DrawOverlay})
        if (m_steps >> step & 1) m_places[step].Join(scene.RosterOf(step, FrameOrder()), *this);
}

void Component::Finish() {
    StopRoutines();
    // Clearing the flag here keeps OnDestroy to one call, and to components that woke.
    if (std::exchange(m_isAwake, false)) Call("OnDestroy", &Component::OnDestroy);
}

}  // namespace VoEngine
