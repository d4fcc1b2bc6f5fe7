/*
 * Runs coroutines over several frames. StartCoroutine runs a task up to its first wait, and each
 * Update then asks the predicate in the task's promise and resumes the task if it is met. An
 * awaited task has no entry in m_routines: the predicate of the task that waits runs it. A stopped
 * or finished entry just loses its frame, and Update erases it after its loop, so indices stay
 * valid meanwhile.
 */
#include "base/tasks.h"

#include <algorithm>
#include <exception>

#include "base/log.h"

namespace VoBase {

void Task::ResumeIfReady(std::coroutine_handle<promise_type> frame) {
    const promise_type& promise = frame.promise();
    if (!promise.isReady || promise.isReady(promise.wait)) frame.resume();
}

bool Task::RunAwaited() {
    try {
        ResumeIfReady(m_frame);
    } catch (const std::exception&) {
        // This may run inside the waiting task's predicate, so the exception is kept until
        // await_resume can throw it where that task can catch it.
        m_failure = std::current_exception();
    }
    return m_failure || m_frame.done();
}

KyCoroutineManager& KyCoroutineManager::Instance() {
    static KyCoroutineManager manager;
    return manager;
}

bool KyCoroutineManager::Create() {
    m_isCreated = true;
    return true;
}

void KyCoroutineManager::Release() {
    StopAllCoroutines();
    m_isCreated = false;
}

uint32_t KyCoroutineManager::StartCoroutine(KyCoroutineID nID, Task routine) {
    if (!m_isCreated || nID < KyCoroutineID::Start || nID >= KyCoroutineID::Max) {
        TRACE::LogError("KyCoroutineManager::StartCoroutine no such channel, id={0}", static_cast<int32_t>(nID));
        return 0;
    }
    const uint32_t id = ++m_lastID;
    m_routines.push_back({id, nID, std::move(routine)});
    GoOn(m_routines.size() - 1);
    return id;
}

void KyCoroutineManager::StopCoroutine(KyCoroutineID nID, uint32_t nRoutine) {
    for (size_t i = 0; i < m_routines.size(); ++i) {
        if (m_routines[i].channel == nID && m_routines[i].id == nRoutine) Stop(i);
    }
}

void KyCoroutineManager::StopAllCoroutines(KyCoroutineID nID) {
    for (size_t i = 0; i < m_routines.size(); ++i) {
        if (m_routines[i].channel == nID) Stop(i);
    }
}

void KyCoroutineManager::StopAllCoroutines() {
    // The size is read in each round, so tasks that a stopped one's destructors start are stopped
    // too.
    for (size_t i = 0; i < m_routines.size(); ++i)
        Stop(i);
}

bool KyCoroutineManager::IsRunning(uint32_t nRoutine) const {
    const auto found = std::ranges::find(m_routines, nRoutine, &Routine::id);
    return found != m_routines.end() && found->task.m_frame && !found->isStopped;
}

void KyCoroutineManager::Update() {
    // Tasks started from here on have had their turn in this frame.
    const size_t count = m_routines.size();
    for (size_t i = 0; i < count; ++i)
        GoOn(i);
    std::erase_if(m_routines, [](const Routine& routine) { return !routine.task.m_frame; });
}

// The task may start others, which moves the routines in memory, and it may be stopped while it runs.
void KyCoroutineManager::GoOn(size_t index) {
    const auto frame = m_routines[index].task.m_frame;
    if (!frame) return;
    m_routines[index].isRunning = true;
    try {
        Task::ResumeIfReady(frame);
    } catch (const std::exception& e) {
        TRACE::LogError("KyCoroutineManager::Update Exception={0}", e.what());
        m_routines[index].isStopped = true;
    }
    m_routines[index].isRunning = false;
    // The frame still exists here, because Stop only marks a task while isRunning is set.
    if (m_routines[index].isStopped || frame.done()) Stop(index);
}

void KyCoroutineManager::Stop(size_t index) {
    Routine& routine = m_routines[index];
    // A coroutine may be destroyed only while it is suspended, so a running one is marked, and
    // GoOn destroys it after its next suspension.
    if (routine.isRunning) {
        routine.isStopped = true;
    } else {
        // The destructors of the task's local variables may start and stop tasks, so the task is moved out of
        // m_routines before it is destroyed.
        const Task ending = std::move(routine.task);
    }
}

}  // namespace VoBase
