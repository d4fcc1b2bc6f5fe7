/*
 * Holds the fallback for messages that have no handler, and passes script messages on as bytes.
 */
#include "net/messages/message.h"

#include "base/log.h"
#include "base/script_bridge.h"

namespace VoNet {

void IMessage::Execute(NetClient&) {
    TRACE::LogWarning("Nobody waits for {0}, which a server has sent", MsgName(mID));
}

void ILuaMessage::LuaExecute(std::span<const uint8_t> data) {
    // The explicit length keeps zero bytes from ending the string.
    VoHelper::CallLuaFunc(m_function, {std::string(reinterpret_cast<const char*>(data.data()), data.size())});
}

}  // namespace VoNet
