#pragma once

#include <atomic>
#include <cstdint>
#include <utility>

namespace VoBase {

// Hands elements from one thread to another without a lock. Several producers must share a lock around Push.
template <class T>
class NoneLockQueue {
public:
    NoneLockQueue() : m_pHead(new Node), m_pTail(m_pHead) {}
    NoneLockQueue(const NoneLockQueue&) = delete;
    NoneLockQueue& operator=(const NoneLockQueue&) = delete;
    ~NoneLockQueue() {
        while (m_pHead)
            delete std::exchange(m_pHead, m_pHead->next.load(std::memory_order_relaxed));
    }

    void Push(T data) {
        Node* node = new Node{std::move(data)};
        m_nPushCount.fetch_add(1, std::memory_order_relaxed);
        // Publishes the node: whoever sees the link sees the data.
        m_pTail->next.store(node, std::memory_order_release);
        m_pTail = node;
    }

    bool Pop(T& data) {
        Node* first = m_pHead->next.load(std::memory_order_acquire);
        if (!first) {
            data = T{};
            return false;
        }
        data = std::exchange(first->data, T{});
        delete std::exchange(m_pHead, first);
        m_nPopCount.fetch_add(1, std::memory_order_relaxed);
        return true;
    }

    // The count is only approximate while other threads push or pop.
    uint64_t mCount() const {
        uint64_t popped = m_nPopCount.load(std::memory_order_relaxed);
        return m_nPushCount.load(std::memory_order_relaxed) - popped;
    }

    int32_t mID = 0;

private:
    struct Node {
        T data{};
        std::atomic<Node*> next = nullptr;
    };

    Node* m_pHead;  // an emptied node; the first element is the one behind it
    Node* m_pTail;
    std::atomic<uint64_t> m_nPushCount = 0;
    std::atomic<uint64_t> m_nPopCount = 0;
};

}  // namespace VoBase
