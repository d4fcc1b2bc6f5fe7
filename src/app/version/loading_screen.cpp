#include "app/version/loading_screen.h"

#include <utility>

#include "app/sdk/login_module.h"
#include "app/version/center.h"
#include "app/version/message_boxes.h"
#include "engine/machine.h"
#include "engine/scene/scene.h"
#include "engine/ui/controls/sliders.h"
#include "engine/ui/text/text.h"
#include "media/resource/path_finder.h"
#include "scheme/manager.h"
#include "scheme/settings/client_url.h"
#include "ui/widgets/event_relays.h"

namespace VoApp {

using namespace VoEngine;

namespace {

constexpr const char* loadingScreenName = "UILoading";
constexpr uint32_t loadingScreenID = 80004;
constexpr uint32_t sharedScreenBundles[] = {80002, 80059, 80077};
constexpr float loadingBarSpeed = 4;  // lengths a second: it shows the loading, and must not delay it

namespace LoadingPart {
constexpr const char* bar = "ProgressBar/ProgressBar";
constexpr const char* repairButton = "FixClientBtn";
constexpr const char* storeButton = "UpdateWidget/BlueBtn";
constexpr const char* box = "MsgBox";
constexpr const char* okButton = "MsgBox/Message/Btn/YellowBtn";
constexpr const char* cancelButton = "MsgBox/Message/Btn/BlueBtn";
}  // namespace LoadingPart

}  // namespace

VersionUI::~VersionUI() {
    auto& loader = VoUI::UILoadManager::Instance();
    if (loader.mCallback == this) loader.mCallback = nullptr;
}

void VersionUI::Show() {
    m_nCleanCount = 0;
    m_UIRoot = TheScene().Find("UIRoot");
    for (const char* key : {"version_7", "version_8", "version_failed", "version_unsaved"})
        m_keptTexts[key] = TextOrBuiltIn(key);
    PinSharedBundles();
    m_bShow = true;
    VoUI::UILoadManager::Instance().mCallback = this;
    VoUI::UILoadManager::Instance().LoadUI(loadingScreenName, loadingScreenID);
}

void VersionUI::PinSharedBundles() {
    VoUI::UILoadManager::Instance().DontDestroyOnLoad({std::begin(sharedScreenBundles), std::end(sharedScreenBundles)});
    m_pinnedNames.clear();
    for (const uint32_t id : sharedScreenBundles)
        if (const auto row = VoMedia::VoResPathFinder::Instance().GetPathInfo(id)) m_pinnedNames.push_back(row->szName);
}

void VersionUI::Hide() {
    m_bShow = false;
    VoUI::UILoadManager::Instance().UnloadUI(loadingScreenName);
    if (!std::exchange(mAreBundlesStale, false)) return;
    // These bundles were opened before the update, and would stay open for the whole run.
    auto& nodes = VoUI::UIAssetsManager::Instance();
    nodes.ReleaseAssetsNode(loadingScreenName, false);
    for (const std::string& name : m_pinnedNames)
        nodes.ReleaseAssetsNode(name, false);
    PinSharedBundles();
}

void VersionUI::OnUIAssetsLoadDone(const std::string& /*uiName*/, VoUI::UINode& node) {
    m_UIObj = node.mLoadDoneContext()->uiObj;
    if (!m_UIObj) return;
    m_AppURL = VoScheme::Scp<VoScheme::SchemeClientURL>().mAppURL;
    m_UIObj->SetParent(m_UIRoot.Get(), Keep::Local);
    m_UIObj->SetLocalPosition({});
    m_UIObj->SetLocalEuler({});
    m_UIObj->SetLocalScale({1, 1, 1});

    if (auto* bar = m_UIObj->GetAt<Slider>(LoadingPart::bar)) bar->SetValue(0);
    SetLoadingText("");
    SetActiveAt(LoadingPart::repairButton, true);
    OnClickAt(LoadingPart::repairButton, &VersionUI::OnClean);
    OnClickAt(LoadingPart::storeButton, &VersionUI::DownloadApp);
    OnClickAt(LoadingPart::okButton, [](VersionUI& ui) {
        if (ui.m_MsgBox && ui.m_MsgBox->OnMsgBoxOK()) ui.HideMseBox();
    });
    OnClickAt(LoadingPart::cancelButton, [](VersionUI& ui) {
        if (ui.m_MsgBox && ui.m_MsgBox->OnMsgBoxCancel()) ui.HideMseBox();
    });
    if (mCallback) mCallback->OnVersionUIShow(*this);
}

void VersionUI::ShowMsgBox(const IVersionUIMsgBox& box) {
    m_MsgBox = &box;
    InitMsgBoxObj();
    SetActiveAt(LoadingPart::box, true);
}

void VersionUI::InitMsgBoxObj() {
    const auto setButton = [this](const std::string& path, bool isActive, const std::string& title) {
        SetActiveAt(path, isActive);
        SetTextAt(path + "/Text", title);
    };
    SetTextAt("MsgBox/Message/Title", IVersionUIMsgBox::GetTitle());
    SetTextAt("MsgBox/Message/Text", m_MsgBox->GetMsgBody());
    setButton(LoadingPart::okButton, IVersionUIMsgBox::GetOKBtnActive(), m_MsgBox->GetOKBtnTitle());
    setButton(LoadingPart::cancelButton, m_MsgBox->GetCancelBtnActive(), IVersionUIMsgBox::GetCancelBtnTitle());
}

void VersionUI::HideMseBox() {
    SetActiveAt(LoadingPart::box, false);
}

std::string VersionUI::TextOf(const std::string& key) const {
    const auto kept = m_keptTexts.find(key);
    return kept != m_keptTexts.end() ? kept->second : TextOrBuiltIn(key);
}

void VersionUI::SetProgress(float target) {
    m_fTargetProgress = target;
    m_bProgressUpdate = true;
}

void VersionUI::UpdateProgress(VersionStatus& status) {
    if (!IsUp() || !m_bProgressUpdate) return;
    // Start-up waits for the bar, so a screen without one counts as having arrived.
    auto* bar = m_UIObj->GetAt<Slider>(LoadingPart::bar);
    float value = bar ? bar->Value() + FrameTime::deltaTime * loadingBarSpeed : m_fTargetProgress;
    if (m_fTargetProgress <= value) {
        value = m_fTargetProgress;
        m_bProgressUpdate = false;
    }
    if (bar) bar->SetValue(value);
    if (value < 1) return;
    m_bProgressUpdate = false;
    status.OnProgressFull();
}

std::string VersionUI::StorePage() const {
    if (!Vantrix_LoginModule::UseTavikSDK) return {};
    const auto page = m_AppURL.find(Vantrix_LoginModule::GetOpID());
    return page == m_AppURL.end() ? std::string() : page->second;
}

void VersionUI::CheckShowDownloadBtn() {
    if (!StorePage().empty()) SetActiveAt(LoadingPart::storeButton, true);
}

void VersionUI::DownloadApp() const {
    if (const std::string page = StorePage(); !page.empty()) Machine::OpenAddress(page);
}

void VersionUI::OnClean() {
    if (m_nCleanCount == 0) {
        m_nCleanCount = 1;
        SetLoadingTextID("version_7");
    } else if (m_nCleanCount == 1) {
        m_nCleanCount = 3;
        SetLoadingTextID(VersionCenter::Instance().CleanVersion() ? "version_8" : "version_unsaved");
    }
}

SceneObject* VersionUI::Part(std::string_view path) const {
    return m_UIObj ? m_UIObj->Find(path) : nullptr;
}

void VersionUI::SetTextAt(std::string_view path, const std::string& text) const {
    if (auto* label = m_UIObj ? m_UIObj->GetAt<Text>(path) : nullptr) label->SetText(text);
}

void VersionUI::SetActiveAt(std::string_view path, bool isActive) const {
    if (SceneObject* part = Part(path)) part->SetActive(isActive);
}

// The buttons may outlast this object, so a click looks it up anew.
void VersionUI::OnClickAt(std::string_view path, std::function<void(VersionUI&)> handler) const {
    SceneObject* button = Part(path);
    if (!button) return;
    VoUI::UIEventClick::Get(*button).onClick = [handler = std::move(handler)](SceneObject&) {
        if (const auto& ui = VersionCenter::Instance().mVersionUI) handler(*ui);
    };
}

}  // namespace VoApp
