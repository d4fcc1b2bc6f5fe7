#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "base/guarded_call.h"
#include "engine/scene/handle.h"

namespace VoEngine {

// The callbacks of one event of a control, called in the order of adding. One that throws is logged, and the next is
// called. They may add and clear listeners; that counts from the next call on.
template <class... Args>
class Listeners {
public:
    using Callback = std::function<void(Args...)>;

    // The callback stays until Clear, or for as long as the control does.
    void Add(Callback callback) { Append({std::move(callback), {}, false}); }
    // The callback also ends with its owner, so it may capture him.
    void Add(Referable& owner, Callback callback) { Append({std::move(callback), owner, true}); }
    void Clear() { m_entries.reset(); }

    void operator()(Args... args) const {
        const std::shared_ptr<const Entries> entries = m_entries;
        if (!entries) return;
        for (const Entry& entry : *entries)
            if (!entry.HasEnded()) GuardedCall("Listeners", "Call", [&] { entry.callback(args...); });
    }

private:
    struct Entry {
        bool HasEnded() const { return hasOwner && !owner; }

        Callback callback;
        Handle<Referable> owner;
        bool hasOwner;
    };
    using Entries = std::vector<Entry>;

    // The list is replaced and never changed, because a call may be walking it.
    void Append(Entry entry) {
        Entries entries = m_entries ? *m_entries : Entries{};
        std::erase_if(entries, [](const Entry& old) { return old.HasEnded(); });
        entries.push_back(std::move(entry));
        m_entries = std::make_shared<const Entries>(std::move(entries));
    }

    std::shared_ptr<const Entries> m_entries;
};

}  // namespace VoEngine
