#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "base/events/event_catalogue.h"
#include "base/math/keys.h"
#include "base/math/state_digest.h"
#include "base/update_center.h"

namespace VoBase {

// What an event carries: a plain record derived from EventRecord. As<Record>() tells whether it is of that kind.
class IEventContext {
public:
    std::string_view mContextInfo() const { return *m_label; }

protected:
    explicit IEventContext(const std::string_view* label) : m_label(label) {}

private:
    template <class Record>
    friend const Record* As(const IEventContext* context);

    const std::string_view* m_label;
};

// The name of a type without its namespaces.
template <class T>
constexpr std::string_view TypeName() {
    std::string_view name = __PRETTY_FUNCTION__;
    name.remove_prefix(name.rfind("T = ") + 4);
    name = name.substr(0, name.find_first_of(";]"));
    return name.substr(name.rfind(':') + 1);
}

template <class Record>
inline constexpr std::string_view recordLabel = TypeName<Record>();

// struct SNoteContext : EventRecord<SNoteContext> { int32_t nNote = 0; };
template <class Record>
struct EventRecord : IEventContext {
    EventRecord() : IEventContext(&recordLabel<Record>) {}
};

// The record of this kind, or null when there is none or it is of another kind.
template <class Record>
const Record* As(const IEventContext* context) {
    return context && context->m_label == &recordLabel<Record> ? static_cast<const Record*>(context) : nullptr;
}

class IEventSink {
public:
    virtual ~IEventSink() = default;

    // Returning false ends the subscription. `context` is valid only during the call.
    virtual bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                                const IEventContext* context) = 0;
};

struct EventKey {
    VoEventID nEventID{};
    VoEventType nSrcType{};
    uint32_t nSrcID = 0;

    uint64_t mValue() const { return GetValue(nEventID, nSrcType, nSrcID); }
    static uint64_t GetValue(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID) {
        return BaseUtil::MAKE_LONG_KEY(
            nSrcID, BaseUtil::MAKE_UINT32_KEY(static_cast<uint16_t>(nEventID), static_cast<uint8_t>(nSrcType)));
    }
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, nEventID, nSrcType, nSrcID); }
};

struct FireInfo {
    EventKey key;
    std::shared_ptr<const IEventContext> context;
};

// Queues events and hands them out when it is stepped, never inside FireExecute. A sink may subscribe, unsubscribe and
// die while it is called, and so may the others.
class EventBus {
public:
    EventBus(const EventBus&) = delete;
    EventBus& operator=(const EventBus&) = delete;

    bool Subscribe(IEventSink* sink, VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID);
    bool Unsubscribe(IEventSink* sink, VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID);

    // With bFireAll, sinks that subscribed with source 0 also receive an event that has another source.
    bool FireExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID = 0,
                     std::shared_ptr<const IEventContext> context = nullptr, bool bFireAll = true);
    template <std::derived_from<IEventContext> Record>
    bool FireExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID, Record record, bool bFireAll = true) {
        return FireExecute(nEventID, nSrcType, nSrcID, std::make_shared<const Record>(std::move(record)), bFireAll);
    }

    // Drops all subscriptions and queued events.
    void Release();
    std::span<const FireInfo> Waiting() const { return std::span(m_FireList).subspan(m_taken); }  // the oldest first

    size_t SubscriptionCount() const;  // for tests that look for leaks

    // mWatcher is called once for every event as it is fired, even one without subscribers. Tests and tools set it.
    std::function<void(const FireInfo&)> mWatcher;

protected:
    EventBus(const char* name, size_t maxCalls) : m_name(name), m_maxCalls(maxCalls) {}
    ~EventBus() = default;

    // Hands out events until none is left or the sinks have been called maxCalls times. True when some are left.
    bool Dispatch();

private:
    friend class Subscriptions;

    using Sinks = std::vector<IEventSink*>;  // in the order of subscription

    virtual void OnFired() {}
    size_t Call(const Sinks& sinks, const FireInfo& event);
    void Remove(IEventSink* sink, uint64_t key, Sinks& sinks);

    const char* m_name;
    size_t m_maxCalls;
    std::unordered_map<uint64_t, Sinks> m_SubList;  // by event key
    std::vector<FireInfo> m_FireList;
    size_t m_taken = 0;  // how many events at the front of m_FireList are handed out

    // The key of the sinks that are being called, last one first, and how many of them have not been called yet.
    uint64_t m_walkedKey = 0;
    size_t m_toCall = 0;

    // m_self is destroyed with the bus, so a subscription can tell whether its bus still exists.
    std::shared_ptr<EventBus> m_self{this, [](EventBus*) {}};
};

// The bus of the whole client. It is in the update list while it has events, and hands out all of them.
class EventEngine final : public EventBus, public IKyUpdate {
public:
    static EventEngine& Instance();

    bool Update() override;

private:
    EventEngine();
    void OnFired() override;
};

// The bus of one match, stepped once per tick. A step takes no further event once it has called ten sinks, which
// spreads a burst of events over the next ticks. So even a sink that does nothing changes the match, and every client
// must have the same ones. Code that only shows something or makes a sound listens to EventEngine instead.
class LSEventEngine final : public EventBus {
public:
    static constexpr size_t MAX_DISPATCH_COUNT = 10;

    LSEventEngine() : EventBus("LSEventEngine", MAX_DISPATCH_COUNT) {}

    // True when events are left for the next tick.
    bool Update() { return Dispatch(); }
};

// Holds the subscriptions of its owner and ends them when it is destroyed. The bus may be destroyed first.
class Subscriptions {
public:
    Subscriptions() = default;
    ~Subscriptions() { Clear(); }
    Subscriptions(const Subscriptions&) = delete;
    Subscriptions& operator=(const Subscriptions&) = delete;

    bool Add(EventBus& bus, IEventSink* sink, VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID = 0);
    void Clear();

private:
    struct Entry {
        std::weak_ptr<EventBus> bus;
        IEventSink* sink;
        EventKey key;
    };
    std::vector<Entry> m_entries;
};

}  // namespace VoBase
