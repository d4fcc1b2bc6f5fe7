#pragma once

// The screen "UILoading", which is up during the version check: a bar, a line of text, the version, a message box, a
// button that repairs the client by deleting all downloads, and one that leads to the app's store page. Apart from Show
// and Hide, its functions do nothing while it is not up.

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/object.h"
#include "ui/loading/screen_loader.h"

namespace VoApp {

class IVersionUIMsgBox;
class VersionStatus;
class VersionUI;

class IVersionUICallback {
public:
    virtual void OnVersionUIShow(VersionUI& ui) = 0;

protected:
    ~IVersionUICallback() = default;
};

class VersionUI final : public VoUI::IUILoadCallback {
public:
    ~VersionUI() override;

    void Show();  // mCallback is told some frames later, when the screen is up
    void Hide();
    bool IsUp() const { return m_bShow && m_UIObj; }

    void ShowMsgBox(const IVersionUIMsgBox& box);
    void HideMseBox();

    void SetLoadingTextID(const std::string& key) { SetLoadingText(TextOf(key)); }
    void SetLoadingText(const std::string& text) { SetTextAt("ProgressBar/Text", text); }
    void SetVersionText(const std::string& text) { SetTextAt("Version", text); }
    std::string TextOf(const std::string& key) const;  // in the player's language

    // Sets where the bar is to go, from 0 to 1. UpdateProgress moves it there within a quarter of a second, and
    // tells the state when it is full.
    void SetProgress(float target);
    void UpdateProgress(VersionStatus& status);

    void CheckShowDownloadBtn();  // shows it if the platform's operator has a store page
    void DownloadApp() const;
    void OnClean();  // the first click only warns

    IVersionUICallback* mCallback = nullptr;
    // An update has been installed since Show, so Hide has to open the shared bundles anew.
    bool mAreBundlesStale = false;

private:
    void OnUIAssetsLoadDone(const std::string& uiName, VoUI::UINode& node) override;

    void InitMsgBoxObj();
    void PinSharedBundles();
    std::string StorePage() const;  // empty if there is none

    VoEngine::SceneObject* Part(std::string_view path) const;  // null if there is none
    void SetTextAt(std::string_view path, const std::string& text) const;
    void SetActiveAt(std::string_view path, bool isActive) const;
    void OnClickAt(std::string_view path, std::function<void(VersionUI&)> handler) const;

    VoEngine::Handle<VoEngine::SceneObject> m_UIRoot;
    VoEngine::Handle<VoEngine::SceneObject> m_UIObj;
    std::vector<std::string> m_pinnedNames;
    std::map<std::string, std::string> m_AppURL;     // store pages, by the id of the operator
    std::map<std::string, std::string> m_keptTexts;  // those that may be needed while there is no language table
    const IVersionUIMsgBox* m_MsgBox = nullptr;
    bool m_bShow = false;
    int32_t m_nCleanCount = 0;
    bool m_bProgressUpdate = false;
    float m_fTargetProgress = 0;
};

}  // namespace VoApp
