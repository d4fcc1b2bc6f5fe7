#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace VoApp {

// The thread that does the file work of the version check, so that the loading screen keeps moving. It does its jobs in
// order, and all of them before the destructor returns.
class VersionWorker {
public:
    ~VersionWorker();

    void Push(std::function<void()> job);  // it must not throw
    void WaitUntilIdle();

private:
    void Run();

    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<std::function<void()>> m_jobs;  // a job stays here while it runs
    bool m_bThreadContinue = true;
    std::thread m_thread{[this] { Run(); }};
};

}  // namespace VoApp
