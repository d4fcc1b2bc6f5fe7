#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "net/links/net_client.h"

namespace VoApp {

// The links may have died while the client was in the background. When it is back, this probe sends a heartbeat on the
// base and combat links, and waits for 101 frames. If one of them stays silent, it calls the script function
// "OnApplicationPause", which reconnects.
class KyReconnect final : public VoEngine::Component {
public:
    static void Check();   // starts a probe on an object of its own, unless one is running
    bool SendHeartbeat();  // false if there is no answer to wait for

private:
    void OnFrame() override;

    static inline VoEngine::Handle<VoEngine::SceneObject> m_ReconnectObj;

    bool m_bUpdate = false;
    double m_fTimeWait = 0;
    std::vector<VoNet::NetClientID> m_silentLinks;  // those that have not answered the probe yet
};

}  // namespace VoApp
