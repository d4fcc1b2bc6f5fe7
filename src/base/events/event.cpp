/*
 * Queues fired events and later calls the sinks that subscribed to their keys. FireExecute appends
 * to m_FireList, Dispatch takes events from its front, and Call walks the sinks that m_SubList has
 * for the event's key. Sinks may change both containers while they are called, so Dispatch first
 * moves the event out of the queue, and Call shares its count with Remove. Subscriptions notes
 * what it added to a bus and takes it back in Clear.
 */
#include "base/events/event.h"

#include <algorithm>
#include <limits>

#include "base/log.h"

namespace VoBase {

bool EventBus::Subscribe(IEventSink* sink, VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID) {
    if (!sink) {
        TRACE::LogError("{0}::Subscribe null == sink, event id={1}, src type={2}, src id={3}", m_name,
                        static_cast<uint16_t>(nEventID), static_cast<uint8_t>(nSrcType), nSrcID);
        return false;
    }
    Sinks& sinks = m_SubList[EventKey::GetValue(nEventID, nSrcType, nSrcID)];
    if (std::ranges::find(sinks, sink) != sinks.end()) return false;
    // A walk in progress runs towards the front, so a sink added here during a call is not reached
    // by the current event, only by later ones.
    sinks.push_back(sink);
    return true;
}

bool EventBus::Unsubscribe(IEventSink* sink, VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID) {
    const auto list = m_SubList.find(EventKey::GetValue(nEventID, nSrcType, nSrcID));
    if (!sink || list == m_SubList.end()) return false;
    Remove(sink, list->first, list->second);
    if (list->second.empty()) m_SubList.erase(list);
    return true;
}

void EventBus::Remove(IEventSink* sink, uint64_t key, Sinks& sinks) {
    const auto place = std::ranges::find(sinks, sink);
    if (place == sinks.end()) return;
    // Say A, B and C are walked and C is being called, so m_toCall is 2. If C removes A, B moves
    // to index 0 and the count drops to 1, so B is next. If C removes itself, the count stays 2.
    if (key == m_walkedKey && static_cast<size_t>(place - sinks.begin()) < m_toCall) --m_toCall;
    sinks.erase(place);
}

bool EventBus::FireExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                           std::shared_ptr<const IEventContext> context, bool bFireAll) {
    if (mWatcher) mWatcher({{nEventID, nSrcType, nSrcID}, context});
    if (nSrcID != 0 && bFireAll) {
        // One event becomes two entries: from source 7, the sinks of source 7 are called first,
        // then those of source 0.
        m_FireList.push_back({{nEventID, nSrcType, nSrcID}, context});
        nSrcID = 0;
    }
    m_FireList.push_back({{nEventID, nSrcType, nSrcID}, std::move(context)});
    OnFired();
    return true;
}

bool EventBus::Dispatch() {
    size_t calls = 0;
    // The limit is checked between events, not within one: with a limit of 10 and 9 calls made, an
    // event with 5 sinks still goes to all five, which makes 14.
    while (m_taken < m_FireList.size() && calls < m_maxCalls) {
        const FireInfo event = std::move(m_FireList[m_taken++]);
        const auto list = m_SubList.find(event.key.mValue());
        if (list != m_SubList.end()) calls += Call(list->second, event);
    }
    // Finished events are erased only once they fill half of m_FireList, so that the others are seldom moved.
    if (m_taken * 2 >= m_FireList.size()) {
        m_FireList.erase(m_FireList.begin(), m_FireList.begin() + static_cast<ptrdiff_t>(m_taken));
        m_taken = 0;
    }
    return m_taken < m_FireList.size();
}

// The walk counts the sinks still to be called, and Remove keeps the count right, so it never looks past the list's
// end. The list itself may be gone once the count is 0.
size_t EventBus::Call(const Sinks& sinks, const FireInfo& event) {
    const EventKey& key = event.key;
    size_t calls = 0;
    m_walkedKey = key.mValue();
    m_toCall = sinks.size();
    while (m_toCall > 0) {
        IEventSink* sink = sinks[--m_toCall];
        ++calls;
        if (sink->OnEventExecute(key.nEventID, key.nSrcType, key.nSrcID, event.context.get())) continue;
        // The sink may have unsubscribed or died during the call, so the list is looked up again
        // and the pointer is only compared.
        const auto list = m_SubList.find(m_walkedKey);
        if (list != m_SubList.end()) Remove(sink, m_walkedKey, list->second);
    }
    return calls;
}

size_t EventBus::SubscriptionCount() const {
    size_t count = 0;
    for (const auto& [key, sinks] : m_SubList)
        count += sinks.size();
    return count;
}

void EventBus::Release() {
    m_SubList.clear();
    m_FireList.clear();
    m_taken = 0;
    m_toCall = 0;
}

EventEngine::EventEngine() : EventBus("EventEngine", std::numeric_limits<size_t>::max()) {}

EventEngine& EventEngine::Instance() {
    // The engine is never destroyed, because objects that are destroyed at exit may still unsubscribe.
    static EventEngine& engine = *new EventEngine;
    return engine;
}

void EventEngine::OnFired() {
    if (mKyU_ID == 0) UpdateCenter::Instance().Push(*this);
}

bool EventEngine::Update() {
    return Dispatch();
}

bool Subscriptions::Add(EventBus& bus, IEventSink* sink, VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID) {
    // A sink that was already subscribed isn't noted, so Clear leaves that earlier subscription
    // alone.
    if (!bus.Subscribe(sink, nEventID, nSrcType, nSrcID)) return false;
    m_entries.push_back({bus.m_self, sink, {nEventID, nSrcType, nSrcID}});
    return true;
}

void Subscriptions::Clear() {
    for (const Entry& entry : m_entries) {
        const std::shared_ptr<EventBus> bus = entry.bus.lock();
        if (bus) bus->Unsubscribe(entry.sink, entry.key.nEventID, entry.key.nSrcType, entry.key.nSrcID);
    }
    m_entries.clear();
}

}  // namespace VoBase
