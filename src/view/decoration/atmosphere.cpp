/*
 * Finds the atmosphere object and its shadow projector once, and keeps them for the setters.
 */
#include "view/decoration/atmosphere.h"

#include "base/log.h"
#include "engine/scene/scene.h"

namespace VoView {

VoAtmosphere& VoAtmosphere::Instance() {
    static VoAtmosphere atmosphere;
    return atmosphere;
}

bool VoAtmosphere::Init() {
    SceneObject* atmosphere = TheScene().Find("Atmosphere");
    // Both steps may give null, and one test below covers the two cases.
    m_SP = atmosphere ? atmosphere->GetAt<ShadowProjector>("Shadow") : nullptr;
    if (!atmosphere || !m_SP) {
        TRACE::LogError("VoAtmosphere::Init the scene has no Atmosphere/Shadow with a ShadowProjector");
        return false;
    }
    atmosphere->KeepAcrossScenes();
    return true;
}

}  // namespace VoView
