/*
 * Keeps the set of screen names that were requested and leaves the real work to UIAssetsManager.
 * LoadUI looks up the row of a resource id, notes the name and has a node created; OnUILoadDone
 * passes a finished node to mCallback under a guard. The loader's own OnUIAssetsLoadDone turns it
 * into an event. A name stays in the set until it is unloaded, removed or cleared, or CreateUINode
 * refuses it.
 */
#include "ui/loading/screen_loader.h"

#include "base/guarded_call.h"
#include "base/log.h"
#include "media/resource/path_finder.h"

namespace VoUI {

using VoMedia::VoResPathFinder;

UILoadManager& UILoadManager::Instance() {
    static UILoadManager manager;
    return manager;
}

bool UILoadManager::LoadUI(const std::string& sUIName, uint32_t resID) {
    if (m_LoadList.contains(sUIName)) {
        TRACE::LogError("UILoadManager::LoadUI Repeat Load UI with UI Name = {0}", sUIName);
        return false;
    }
    const auto row = VoResPathFinder::Instance().GetPathInfo(resID);
    if (!row) {
        TRACE::LogError("UILoadManager::LoadUI not find resload info with resid = {0}", resID);
        return false;
    }
    // The callback may come inside CreateUINode, and may unload the screen.
    m_LoadList.insert(sUIName);
    if (UIAssetsManager::Instance().CreateUINode(row, false)) return true;
    // The name was noted before the node existed, so a refusal takes it out again; otherwise a
    // later LoadUI of this screen would count as a repeat.
    RemoveLoadUI(sUIName);
    TRACE::LogError("UILoadManager::LoadUI Create UI Node Error with UI Name = {0}", sUIName);
    return false;
}

void UILoadManager::UnloadUI(const std::string& sUIName) {
    RemoveLoadUI(sUIName);
    UIAssetsManager& assets = UIAssetsManager::Instance();
    // The name of an atlas must not close that under its users.
    if (std::dynamic_pointer_cast<UINode>(assets.GetAssetsNode(sUIName))) assets.ReleaseAssetsNode(sUIName, true);
}

// Each known id takes one reference that nothing here gives back. An unknown id is logged and
// doesn't stop the rest.
void UILoadManager::DontDestroyOnLoad(const std::vector<uint32_t>& nResID) {
    for (const uint32_t id : nResID) {
        if (const auto row = VoResPathFinder::Instance().GetPathInfo(id))
            UIAssetsManager::Instance().CreateAssetsNode(row, false)->AddRef();
        else
            TRACE::LogError("UIAssetsNode::LoadUI not find resload info with resid = {0}", id);
    }
}

// Other screens may wait for the same bundle, so what the callback throws ends here.
void UILoadManager::OnUILoadDone(const std::string& uiName, UINode& uiNode) const {
    if (mCallback) GuardedCall("UILoadManager", "OnUILoadDone", [&] { mCallback->OnUIAssetsLoadDone(uiName, uiNode); });
}

void UILoadManager::OnUIAssetsLoadDone(const std::string& /*uiName*/, UINode& uiNode) {
    EventEngine::Instance().FireExecute(VoEventID::Resource, VoEventType::UILoadDone, 0, uiNode.mLoadDoneContext());
}

void UILoadManager::Release() {
    m_LoadList.clear();
    mCallback = nullptr;
}

}  // namespace VoUI
