#pragma once

#include <coroutine>
#include <memory>
#include <utility>

#include "base/tasks.h"
#include "engine/types.h"

namespace VoEngine {

// Something that was asked for "later". It is done in the next frame at the latest, also when it fails: then its
// result is null. Copies share the outcome. A task can wait for it:
//
//     const std::shared_ptr<AssetBundle> bundle = co_await AssetBundle::OpenLater(path);
template <class T>
class Request {
public:
    bool IsDone() const { return m_outcome->isDone; }
    const std::shared_ptr<T>& Result() const { return m_outcome->result; }  // null until it is done

    bool await_ready() const { return IsDone(); }
    void await_suspend(std::coroutine_handle<Task::promise_type> task) const {
        task.promise().wait = m_outcome.get();
        task.promise().isReady = [](void* wait) { return static_cast<Outcome*>(wait)->isDone; };
    }
    std::shared_ptr<T> await_resume() const { return Result(); }

private:
    friend class Assets;

    struct Outcome {
        bool isDone = false;
        std::shared_ptr<T> result;
    };

    Request() = default;

    std::shared_ptr<Outcome> m_outcome = std::make_shared<Outcome>();
};

}  // namespace VoEngine
