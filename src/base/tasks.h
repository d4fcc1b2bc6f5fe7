#pragma once

#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <exception>
#include <utility>
#include <vector>

namespace VoBase {

// The channels of the task host.
enum class KyCoroutineID : int32_t {
    Start = 1,
    UI1 = 2,
    UI2 = 3,
    UI3 = 4,
    Resource1 = 5,
    Resource2 = 6,
    Resource3 = 7,
    Resource4 = 8,
    Max,
};

// Work that goes on over several frames: a function that returns Task and waits with
//     co_await NextFrame{};
//     co_await Until{[&] { return request.IsDone(); }};
//     co_await AnotherTask();
// A task keeps its arguments alive, but not the captures of the lambda that it is written in: pass those as arguments.
class Task {
public:
    struct promise_type {
        bool (*isReady)(void* wait) = nullptr;  // asked once per frame; null: go on in the next one
        void* wait = nullptr;

        Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { throw; }
    };

    Task(Task&& other) noexcept : m_frame(std::exchange(other.m_frame, nullptr)) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(m_frame, other.m_frame);
        return *this;
    }
    ~Task() {
        if (m_frame) m_frame.destroy();
    }

    // An awaited task runs as a part of the one that waits: it starts at once, is stopped with it, and throws into it.
    bool await_ready() { return RunAwaited(); }
    void await_suspend(std::coroutine_handle<promise_type> waiting) {
        waiting.promise().wait = this;
        waiting.promise().isReady = [](void* wait) { return static_cast<Task*>(wait)->RunAwaited(); };
    }
    void await_resume() {
        if (m_failure) std::rethrow_exception(m_failure);
    }

private:
    friend class KyCoroutineManager;

    static void ResumeIfReady(std::coroutine_handle<promise_type> frame);
    bool RunAwaited();  // true once the task has ended

    explicit Task(std::coroutine_handle<promise_type> frame) : m_frame(frame) {}

    std::coroutine_handle<promise_type> m_frame;
    std::exception_ptr m_failure;  // of an awaited task
};

struct NextFrame {
    bool await_ready() { return false; }
    void await_suspend(std::coroutine_handle<Task::promise_type> task) { task.promise().isReady = nullptr; }
    void await_resume() {}
};

// Suspends the task until the predicate is true. The task is not suspended if it is true already.
template <class Predicate>
class Until {
public:
    explicit Until(Predicate isReady) : m_isReady(std::move(isReady)) {}

    bool await_ready() { return m_isReady(); }
    void await_suspend(std::coroutine_handle<Task::promise_type> task) {
        task.promise().wait = this;
        task.promise().isReady = [](void* wait) -> bool { return static_cast<Until*>(wait)->m_isReady(); };
    }
    void await_resume() {}

private:
    Predicate m_isReady;
};

// The task host. A task may start and stop others, and stop itself.
class KyCoroutineManager {
public:
    static KyCoroutineManager& Instance();

    bool Create();
    void Release();  // ends every task

    // Runs the task up to its first wait. Returns its number for StopCoroutine, or 0, with an error in the log, when
    // the host isn't created or there is no such channel.
    uint32_t StartCoroutine(KyCoroutineID nID, Task routine);
    void StopCoroutine(KyCoroutineID nID, uint32_t nRoutine);
    void StopAllCoroutines(KyCoroutineID nID);
    void StopAllCoroutines();
    bool IsRunning(uint32_t nRoutine) const;          // it has neither ended nor been stopped
    uint32_t NextID() const { return m_lastID + 1; }  // the number that the next task will get

    // Call this once per frame. It resumes every task that has nothing left to wait for.
    void Update();

private:
    struct Routine {
        uint32_t id = 0;
        KyCoroutineID channel{};
        Task task;
        bool isRunning = false;
        bool isStopped = false;
    };

    void GoOn(size_t index);
    void Stop(size_t index);

    bool m_isCreated = false;
    std::vector<Routine> m_routines;  // in starting order; finished ones are erased at the end of a frame
    uint32_t m_lastID = 0;
};

}  // namespace VoBase
