/*
 * Gives scripts the stored settings, the files of the persistent folder, the log as coloured text,
 * and the state of the device and of the resources. Settings pass through SettingsStore as texts
 * or numbers, while some are also held in GlobalConfig, which is what the getters for them read.
 * File names coming from scripts are checked here before they reach the file functions. The log is
 * cut into lines first, and each line is then translated by itself.
 */
#include <algorithm>
#include <memory>
#include <stdexcept>
#include <string_view>
#include <utility>

#include "app/facade/required.h"
#include "app/facade/util.h"
#include "app/startup/device.h"
#include "app/startup/effect_quality.h"
#include "app/startup/performance_test.h"
#include "app/version/center.h"
#include "base/local_files.h"
#include "base/log.h"
#include "base/paths.h"
#include "base/settings.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/machine.h"
#include "engine/scene/scene.h"
#include "media/resource/manager.h"
#include "media/resource/scene_loader.h"
#include "platform/files.h"
#include "platform/settings_store.h"
#include "scheme/lobby/items.h"

namespace VoApp {

namespace {

// An empty mark is let through; any other must be a plain file name, or this throws before a file
// is touched. The result is a view of the caller's text and must not outlive it.
std::string_view CheckedMark(std::string_view fileMark) {
    if (!fileMark.empty() && !IsPlainFileName(fileMark))
        throw std::invalid_argument("a file's mark must be a plain name");
    return fileMark;
}

// Turns one line of the log's HTML into a text with colour tags.
std::string LogLineForScreen(std::string line) {
    // The order matters. The escapes come after the tags, so that escaped text in a message can't
    // be taken for markup. "&amp;" comes last of all: "&amp;lt;" must end as "&lt;", but if
    // "&amp;" went first, the next step would turn it into "<".
    static constexpr std::pair<const char*, const char*> replacements[] = {
        {R"(<span style="color:#007700">)", "<color=#00FF00>"},
        {"&nbsp;</span>", "</color>"},
        {R"(<div style="color:#0000FF">)", "<color=#00FF00>"},
        {R"(<div style="color:#FF00FF">)", "<color=#FF00FF>"},
        {R"(<div style="color:#007700">)", "<color=#00FF00>"},
        {R"(<div style="color:#FF0000">)", "<color=#FF0000>"},
        {"&lt;", "<"},
        {"&amp;", "&"},
    };
    for (const auto& [html, tag] : replacements)
        line = Util::StrReplace(line, html, tag);
    // GetLogFileText has cut the line before its "</div>", so the colour opened by the div is
    // closed here: <div style="color:#FF0000">x becomes <color=#FF0000>x</color>.
    return line + "</color>";
}

}  // namespace

// ---- Stored settings

bool Util::FXQualityGood() {
    return EffectQuality::Load();
}

void Util::SetFXQualityGood(bool value) {
    EffectQuality::Store(value);
}

void Util::SetGameFrameRate() {
    // The setting is read at the moment of the call, so call this again after storing a new value.
    VoEngine::Engine::Instance().mTargetFrameRate = SettingsStore::Instance().GetInt("GameFrameRate") > 0 ? 60 : 30;
}

void Util::OnPerformanceTest(bool bSet) {
    const SceneObject* camera = VoEngine::TheScene().Find("Main Camera");
    // A missing camera and a camera without the component both end as null here. The event is then
    // fired at once, so that a script waiting for the end of the test still gets it.
    if (auto* test = camera ? camera->Get<PerformanceTestMono>() : nullptr)
        test->StartTest(bSet);
    else
        FireExecute(VoEventID::Scp, VoEventType::PerformanceTestDone, 0);
}

void Util::SavaData(const std::string& key, const std::string& value) {
    SettingsStore::Instance().Set(key, value);
}

std::string Util::GetData(const std::string& key) {
    // A key stored with an empty text looks the same as an unknown one.
    return SettingsStore::Instance().Get(key).value_or("");
}

bool Util::mIsMainUI() {
    return GlobalConfig::Instance().mIsMainUI;
}

void Util::SetIsMainUI(bool value) {
    GlobalConfig::Instance().mIsMainUI = value;
}

void Util::ChangerFollowModel(bool bfollow) {
    GlobalConfig::Instance().IsFollowPlayer = bfollow;
    // IsFollowPlayer reads only the field above. Whoever reads the stored copy has to expect the
    // words "True" and "False", not 1 and 0.
    SavaData("IsFollowPlayer", bfollow ? "True" : "False");
}

bool Util::IsFollowPlayer() {
    return GlobalConfig::Instance().IsFollowPlayer;
}

// ---- Files in the persistent folder

void Util::SavaFile(const std::string& fileContent, const KyFileType& fileType, const std::string& fileMark) {
    KyFileManager::Instance().WriteFile(std::make_shared<KyFileStringOP>(fileContent), fileType, CheckedMark(fileMark));
}

std::optional<std::string> Util::LoadFile(const KyFileType& fileType, const std::string& fileMark) {
    return KyFileManager::Instance().LoadFile(fileType, CheckedMark(fileMark));
}

std::string Util::GetTmpFielPath() {
    return PersistentFolder() + "/";
}

std::vector<std::string> Util::GetLSFrameFiles(const std::string& fileSuffix) {
    std::optional<std::vector<std::string>> names = ListFiles(PersistentFolder(), fileSuffix);
    // No list means that the folder couldn't be read, which throws. A folder without a matching
    // file gives an empty list instead.
    if (!names) throw std::runtime_error("the persistent folder can't be read");
    return *names;
}

bool Util::DeleteLSFrameFiles(const std::string& fileName) {
    // The name is tested first, so a path is never handed to DeleteFile. It gives false here,
    // whereas SavaFile and LoadFile throw for a bad mark.
    return IsPlainFileName(fileName) && DeleteFile(GetTmpFielPath() + fileName);
}

std::vector<std::string> Util::GetLogFileText() {
    constexpr std::string_view headEnd = "<body>";
    constexpr std::string_view lineEnd = "</div>";
    std::string html = TRACE::GetLogText();
    // Drops the page's head, including "<body>" itself. A text without that tag is kept whole.
    if (const size_t head = html.find(headEnd); head != html.npos) html.erase(0, head + headEnd.size());
    std::vector<std::string> lines;
    for (size_t start = 0; start < html.size();) {
        // Without a further "</div>" find returns npos, and min turns that into the end of the
        // text, so an unfinished last line is kept. It also ends the loop: npos + 6 would wrap
        // round to 5 and start again near the front.
        const size_t end = std::min(html.find(lineEnd, start), html.size());
        // Skips empty lines. "ab</div></div>c" gives pieces at 0 to 2, 8 to 8 and 14 to 15, so
        // only "ab" and "c" are added.
        if (end > start) lines.push_back(LogLineForScreen(html.substr(start, end - start)));
        start = end + lineEnd.size();
    }
    return lines;
}

// ---- The device

void Util::CopyTextToClipboard(const std::string& text) {
    Common::Instance().CopyTextToClipboard(text);
}

void Util::OpenPushNotification() {
    Common::Instance().OpenPushNotification();
}

void Util::OpenURL(const std::string& url) {
    // The script gets no answer when the address is refused; the warning in the log is the only
    // sign.
    if (!VoEngine::Machine::OpenAddress(url)) TRACE::LogWarning("Util::OpenURL the address was not opened");
}

float Util::GetBatteryLevel() {
    return VoEngine::Machine::BatteryLevel();
}

int32_t Util::GetBatteryStatus() {
    return VoEngine::Machine::Battery() == VoEngine::Machine::BatteryState::Charging ? 1 : -1;
}

int32_t Util::GetNetWoker() {
    using VoEngine::Machine::NetworkKind;
    const NetworkKind kind = VoEngine::Machine::Network();
    if (kind == NetworkKind::Local) return 2;
    // Any kind other than Local and MobileData is reported as no network.
    return kind == NetworkKind::MobileData ? 3 : 1;
}

bool Util::InputKeyDone(const std::string& key) {
    return VoEngine::TheInput().KeyWentDown(VoEngine::KeyNamed(key));
}

bool Util::IsNeedBroadcast(uint32_t nItemID) {
    // Item 0 is answered with false before the table is asked for.
    return nItemID != 0 && Loaded<VoScheme::SchemeItemBroadcast>().IsNeedBroadcast(nItemID);
}

// ---- Resources and their version

void Util::LoadRes(uint32_t nResID) {
    VoMedia::VoResManager::Instance().LoadShader(nResID);
}

void Util::LoadScene(uint32_t nResID) {
    VoMedia::VoSceneLoader::Instance().LoadScene(nResID);
}

bool Util::CheckVersion(uint32_t nVersion) {
    // Only an exact match counts: an older and a newer number both give false.
    return nVersion == VersionCenter::Instance().mVersion;
}

void Util::CleanVersion() {
    VersionCenter::Instance().CleanVersion();
}

}  // namespace VoApp
