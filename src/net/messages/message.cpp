#include "net/messages/message.h"

#include "base/script_bridge.h"

namespace VoNet {

void ILuaMessage::LuaExecute(std::span<const uint8_t> data) {
    VoHelper::CallLuaFunc(m_function, {std::string(reinterpret_cast<const char*>(data.data()), data.size())});
}

}  // namespace VoNet
