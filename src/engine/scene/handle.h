#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <utility>

#include "engine/types.h"

namespace VoEngine {

// Something that a Handle can name: an object, a component or an asset.
class Referable {
public:
    Referable() = default;
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;
    virtual ~Referable();

    bool IsGone() const { return m_isGone; }

protected:
    void SetGone(bool isGone) { m_isGone = isGone; }

private:
    template <class T>
    friend class Handle;

    // Handles point here and not at their target, so that they can outlive it. The target counts as a user too.
    struct Anchor {
        Referable* target;
        uint32_t users;
    };
    Anchor* TakeAnchor();
    static void DropAnchor(Anchor* anchor);
    [[noreturn]] static void ThrowGone();

    Anchor* m_anchor = nullptr;  // made for the first handle
    bool m_isGone = false;
};

// Names an object, component or asset without owning it, and reads as empty once that is destroyed:
//
//     Handle<SceneObject> m_ball = scene.Find("Ball");
//     if (m_ball) m_ball->SetActive(false);
//
// Keep a handle for longer than a frame; a plain pointer or reference is good until the frame ends. Using an empty
// handle throws, which the frame's edge or the script host catches and logs. Main thread only.
template <class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* target) : m_anchor(target ? static_cast<Referable*>(target)->TakeAnchor() : nullptr) {}
    Handle(T& target) : Handle(&target) {}
    template <class Derived>
        requires(!std::same_as<Derived, T> && std::derived_from<Derived, T>)
    Handle(const Handle<Derived>& other) : Handle(other.Get()) {}

    Handle(const Handle& other) : m_anchor(other.m_anchor) {
        if (m_anchor) ++m_anchor->users;
    }
    Handle(Handle&& other) noexcept : m_anchor(std::exchange(other.m_anchor, nullptr)) {}
    Handle& operator=(Handle other) noexcept {
        std::swap(m_anchor, other.m_anchor);
        return *this;
    }
    ~Handle() {
        if (m_anchor) Referable::DropAnchor(m_anchor);
    }

    T* Get() const { return static_cast<T*>(Target()); }  // null if the handle is empty
    explicit operator bool() const { return Target() != nullptr; }
    T& operator*() const {
        if (!*this) Referable::ThrowGone();
        return *Get();
    }
    T* operator->() const { return &**this; }

    friend bool operator==(const Handle& a, const Handle& b) { return a.Target() == b.Target(); }
    friend bool operator==(const Handle& a, const T* b) { return a.Get() == b; }

private:
    Referable* Target() const {
        return m_anchor && m_anchor->target && !m_anchor->target->m_isGone ? m_anchor->target : nullptr;
    }

    Referable::Anchor* m_anchor = nullptr;
};

}  // namespace VoEngine
