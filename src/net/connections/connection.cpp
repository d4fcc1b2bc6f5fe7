#include "net/connections/connection.h"

#include <utility>

namespace VoBase {

bool IVoConnection::Create(IVoConnEvent& handler) {
    m_pEventHandler = &handler;
    return true;
}

void IVoConnection::Release() {
    m_pEventHandler = nullptr;
    Close();
}

VoNetCenter& VoNetCenter::Instance() {
    // The centre is never destroyed, because a socket's thread may still push while the program exits.
    static VoNetCenter& center = *new VoNetCenter;
    return center;
}

void VoNetCenter::Push(NetInfo info) {
    const std::lock_guard lock(m_LogObj);
    m_waitingBytes += sizeof(info) + info.data.size();
    m_Queue.Push(std::move(info));
}

void VoNetCenter::Dispatch() {
    NetInfo info;
    for (uint64_t left = m_Queue.mCount() + MAX_LATE_RECORDS; left > 0 && m_Queue.Pop(info); --left) {
        m_waitingBytes -= sizeof(info) + info.data.size();
        // A late record of a released connection is dropped: its owner may have a new connection by now.
        const std::shared_ptr<IVoConnection> connection = info.connection.lock();
        IVoConnEvent* handler = connection ? connection->m_pEventHandler : nullptr;
        if (!handler) continue;
        switch (info.type) {
            case NetInfoType::Error:
                handler->OnError(info.error);
                break;
            case NetInfoType::Connected:
                handler->OnConnected();
                break;
            case NetInfoType::Data:
                handler->OnRecv(std::move(info.data));
                break;
            case NetInfoType::Ack:
                connection->OnAck(info.nAck);
                break;
        }
    }
}

}  // namespace VoBase
