/*
 * Guards the one message body that the scripts share against use before Init, and sends its bytes
 * over the chosen link.
 */
#include "app/facade/net_util.h"

#include <stdexcept>

#include "net/links/manager.h"

namespace VoApp {

VoBase::PacketOut& NetUtil::Body() {
    if (!m_PacketOut) throw std::logic_error("NetUtil::Init has not been called");
    return *m_PacketOut;
}

void NetUtil::Send(VoBase::NetClientID link, VoNet::MSGID nID) {
    VoNet::NetClientManager::Instance().SendMsg(link, nID, Body().mBuffer);
}

}  // namespace VoApp
