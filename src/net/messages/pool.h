#pragma once

#include <array>
#include <memory>
#include <vector>

#include "net/messages/message.h"

namespace VoNet {

// Owns messages that stand in the pool. They leave the pool when it is cleared or destroyed.
using MessageRegistration = std::vector<std::shared_ptr<IMessage>>;

// The one object of each message id. Senders fill it and received messages are read into it, so a field keeps the value
// that was last sent or received. A later room adds its own messages:
//
//     m_messages = MessagePool::Instance().Register<Clt_B_KeyFrame, Clt_B_StartLoad>();
class MessagePool {
public:
    static MessagePool& Instance();

    bool Create();  // adds the messages of kinds.cpp
    void Release() { m_Own.clear(); }

    template <class... Messages>
    [[nodiscard]] MessageRegistration Register() {
        return {Add(std::make_shared<Messages>())...};
    }

    // Null for an id without a message.
    std::shared_ptr<IMessage> Get(MSGID nID) const;
    template <class M>
    std::shared_ptr<M> Get() const {
        return std::dynamic_pointer_cast<M>(Get(M::ID));
    }

private:
    std::shared_ptr<IMessage> Add(std::shared_ptr<IMessage> message);

    std::array<std::weak_ptr<IMessage>, static_cast<size_t>(MSGID::Max)> m_MessagePool;
    MessageRegistration m_Own;
};

}  // namespace VoNet
