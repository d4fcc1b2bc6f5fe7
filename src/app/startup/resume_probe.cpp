#include "app/startup/resume_probe.h"

#include "base/log.h"
#include "base/script_bridge.h"
#include "engine/engine.h"
#include "engine/scene/scene.h"
#include "net/clients/login.h"
#include "net/links/manager.h"
#include "platform/clock.h"

namespace VoApp {

using namespace VoBase;
using VoNet::NetClientID;

namespace {

constexpr double resumeProbeWait = 2;

VoNet::NetClient* ProbedLink(NetClientID id) {
    return VoNet::NetClientManager::Instance().GetNetClient(id);
}

bool IsProbedLinkSilent(NetClientID id) {
    const VoNet::NetClient* link = ProbedLink(id);
    return link && !link->mHeartbeatRecv;
}

}  // namespace

void KyReconnect::Check() {
    if (m_ReconnectObj) {
        TRACE::LogWarning("KyReconnect::m_ReconnectObj != null");
        return;
    }
    VoEngine::SceneObject& object = VoEngine::TheScene().Create("KyReconnect");
    object.KeepAcrossScenes();
    m_ReconnectObj = &object;
    if (object.Add<KyReconnect>().SendHeartbeat()) return;
    TRACE::LogWarning("KyReconnect:: SendHeartbeat return false ...");
    object.Destroy();
}

bool KyReconnect::SendHeartbeat() {
    if (VoNet::ClientLogin::Instance().mUserID == 0) {
        TRACE::LogError("KyReconnect::SendHeartbeat client.mUserID <= 0");
        return false;
    }
    if (!ProbedLink(NetClientID::Base) && !ProbedLink(NetClientID::Combat)) {
        TRACE::LogError("KyReconnect::SendHeartbeat bSendHeartbeat is false ..., CallLuaFunc ...");
        VoHelper::CallLuaFunc("OnApplicationPause");
        return false;
    }
    for (const NetClientID id : {NetClientID::Base, NetClientID::Combat}) {
        if (VoNet::NetClient* link = ProbedLink(id)) {
            link->SendHeartbeat(Clock::Tick());
            m_silentLinks.push_back(id);
        }
    }
    m_bUpdate = true;
    m_fTimeWait = 0;
    return true;
}

void KyReconnect::OnFrame() {
    // This looks for answers in every frame, because at the end of the wait a link's next heartbeat may be under way.
    std::erase_if(m_silentLinks, [](NetClientID id) { return !IsProbedLinkSilent(id); });
    // While a match loads, the frames follow each other at once and leave a link no time to answer.
    if (!m_bUpdate || VoEngine::Engine::Instance().mIsLoading) return;
    m_fTimeWait += FrameTime::fixedDeltaTime;  // for each frame, however long it was
    if (m_fTimeWait < resumeProbeWait) return;
    if (!m_silentLinks.empty()) {
        const bool isBaseSilent = m_silentLinks.front() == NetClientID::Base;
        TRACE::Log("KyReconnect CallLuaFunc OnApplicationPause {0}", isBaseSilent ? "Base" : "Combat");
        VoHelper::CallLuaFunc("OnApplicationPause");
    }
    Object().Destroy();
}

}  // namespace VoApp
