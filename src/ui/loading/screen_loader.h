#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "ui/loading/bundle_nodes.h"

namespace VoUI {

class IUILoadCallback {
public:
    virtual ~IUILoadCallback() = default;
    // The screen is uiNode.mLoadDoneContext()->uiObj: a root, far out of sight, for the receiver to put below a canvas.
    virtual void OnUIAssetsLoadDone(const std::string& uiName, UINode& uiNode) = 0;
};

// Opens and closes screens. A screen is the template that has the name of its resource row, and goes by that name here.
// It reaches mCallback some frames after LoadUI, or inside that call if it was open before and its dependencies are
// still loaded. As its own callback the loader fires (Resource, UILoadDone). A load that fails is only logged.
class UILoadManager final : public IUILoadCallback {
public:
    static UILoadManager& Instance();

    // False if the name is requested already, even if that load has failed, or if resID is no screen's.
    bool LoadUI(const std::string& sUIName, uint32_t resID);
    void UnloadUI(const std::string& sUIName);
    void RemoveLoadUI(const std::string& sUIName) { m_LoadList.erase(sUIName); }  // forgets only the request
    // Loads these bundles, and keeps them for the rest of the run.
    void DontDestroyOnLoad(const std::vector<uint32_t>& nResID);

    void OnUILoadDone(const std::string& uiName, UINode& uiNode) const;
    void OnUIAssetsLoadDone(const std::string& uiName, UINode& uiNode) override;

    IUILoadCallback* mCallback = nullptr;

private:
    friend UIAssetsManager;

    UILoadManager() = default;
    void Release();

    std::set<std::string> m_LoadList;
};

}  // namespace VoUI
