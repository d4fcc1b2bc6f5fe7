/*
 * Keeps one weak pointer for each id, so a message is found only while its registration lives.
 */
#include "net/messages/pool.h"

namespace VoNet {

MessagePool& MessagePool::Instance() {
    static MessagePool pool;
    return pool;
}

std::shared_ptr<IMessage> MessagePool::Get(MSGID nID) const {
    return nID < MSGID::Max ? m_MessagePool[static_cast<size_t>(nID)].lock() : nullptr;
}

std::shared_ptr<IMessage> MessagePool::Add(std::shared_ptr<IMessage> message) {
    // A later message with the same id takes the slot.
    m_MessagePool.at(static_cast<size_t>(message->mID)) = message;
    return message;
}

}  // namespace VoNet
