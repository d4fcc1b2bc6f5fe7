/*
 * Runs queued jobs one at a time on a thread of its own: Push appends, Run takes from the front,
 * and m_mutex guards the queue and the stop flag.
 */
#include "app/version/worker.h"

#include <utility>

namespace VoApp {

VersionWorker::~VersionWorker() {
    {
        const std::lock_guard lock(m_mutex);
        m_bThreadContinue = false;
    }
    m_changed.notify_all();
    m_thread.join();
}

void VersionWorker::Push(std::function<void()> job) {
    const std::lock_guard lock(m_mutex);
    m_jobs.push_back(std::move(job));
    m_changed.notify_all();
}

void VersionWorker::WaitUntilIdle() {
    std::unique_lock lock(m_mutex);
    m_changed.wait(lock, [this] { return m_jobs.empty(); });
}

void VersionWorker::Run() {
    std::unique_lock lock(m_mutex);
    while (true) {
        m_changed.wait(lock, [this] { return !m_jobs.empty() || !m_bThreadContinue; });
        if (m_jobs.empty()) return;
        // The emptied slot stays in front until the job has returned, so WaitUntilIdle keeps
        // waiting, and would wait forever if a job called it.
        const std::function<void()> job = std::move(m_jobs.front());
        lock.unlock();
        job();
        lock.lock();
        m_jobs.pop_front();
        m_changed.notify_all();
    }
}

}  // namespace VoApp
