/*
 * Drives the services in each frame and fixed step, reacts to focus, pause and quit, and copies
 * the start scene's values into GlobalConfig. OnStart sets the state that the other methods rely
 * on: the start of the frame count and whether the client has the focus. Service updates and the
 * quit sequence run under a guard that logs an exception, so a failure in one frame doesn't stop
 * the next.
 */
#include "app/startup/main_component.h"

#include "app/lua/host.h"
#include "app/sdk/crash_reporter.h"
#include "app/sdk/login_module.h"
#include "app/sdk/notifications.h"
#include "app/startup/resume_probe.h"
#include "app/version/center.h"
#include "base/local_files.h"
#include "engine/assets/settings.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "match/lock_step/lock_step.h"
#include "match/manager.h"
#include "media/audio/manager.h"
#include "media/resource/manager.h"
#include "net/links/manager.h"
#include "platform/console.h"
#include "platform/settings_store.h"
#include "scheme/manager.h"
#include "ui/loading/screen_loader.h"
#include "ui/models/hero_stage.h"

namespace VoApp {

namespace {

constexpr double frameRateSampleSeconds = 0.5;

// The first exception ends the steps, and those after it are skipped until the next call. Only
// exceptions derived from std::exception are caught.
template <class Steps>
void RunOrLog(std::string_view heading, const Steps& steps) {
    try {
        steps();
    } catch (const std::exception& error) {
        TRACE::LogError("{0}{1}\n{2}", heading, error.what(), Console::CallStack());
    }
}

}  // namespace

void Main::OnStart() {
    m_fLastCheckTime = FrameTime::realtimeSinceStartup;
    m_nFrames = 0;
    GlobalConfig::Instance().FPS = 0;
    // The engine reports only changes of the focus, and those before the hand-over went to nobody.
    m_isFocus = VoEngine::TheInput().HasFocus();
    if (m_isFocus) Vantrix_Push::DeleteAllLocalNotifications();  // those of the last quit
    StartCrashReporter(VersionCenter::Instance().mVersionStr);
    VoUI::TextureCamer::Instance().Init();
}

void Main::OnFixedStep() {
    RunOrLog("Main::FixedUpdate Exception=", [] { VoNet::NetClientManager::Instance().Dispatch(); });
}

void Main::OnFrame() {
    SampleFrameRate();
    // The order matters: messages are dispatched before UpdateCenter runs, so its updates already
    // see what has arrived. If one step throws, the later ones wait for the next frame.
    RunOrLog("Main::Update Exception=", [] {
        VoMedia::VoResManager::Instance().Update();
        VoNet::NetClientManager::Instance().Dispatch();
        UpdateCenter::Instance().Update();
        VoMedia::VoAudioManager::Instance().Update();
        SettingsStore::Instance().Update();
    });
    // From here on the lines stand outside the guard, so they run even if a service has failed.
    // They come after the updates to pick up what the match has just changed.
    FrameTime::timeScale = VoWorld::LockStepMgr::Instance().EngineTimeScale();
    const auto& match = VoWorld::DungeonManager::Instance().mCurDungeon;
    // Without a match this is false. KyReconnect doesn't count its waiting time while it is true.
    VoEngine::Engine::Instance().mIsLoading = match && match->mCurStatus->IsLoading();
    if (VoEngine::TheInput().KeyWentDown(SDL_SCANCODE_ESCAPE)) Vantrix_LoginModule::OnVantrixExit();
}

void Main::SampleFrameRate() {
    ++m_nFrames;
    const double now = FrameTime::realtimeSinceStartup;
    // The sample ends with the first frame beyond half a second, and is divided by the time that
    // really passed. For example, 31 frames in 0.517 seconds give about 60. Until then FPS keeps
    // its last value, which is 0 after OnStart.
    if (now <= m_fLastCheckTime + frameRateSampleSeconds) return;
    GlobalConfig::Instance().FPS = static_cast<float>(m_nFrames / (now - m_fLastCheckTime));
    m_fLastCheckTime = now;
    m_nFrames = 0;
}

// Local notifications are meant for a player who is away, so they are added when the focus goes
// and deleted when it returns.
void Main::OnFocus(bool hasFocus) {
    m_isFocus = hasFocus;
    TRACE::Log("OnApplicationFocus focus={0}", hasFocus ? "True" : "False");
    if (hasFocus)
        Vantrix_Push::DeleteAllLocalNotifications();
    else
        Vantrix_Push::AddLocalNotifications();
}

void Main::OnPause(bool isPaused) {
    VoWorld::DungeonManager::Instance().OnPause(isPaused);
    if (isPaused) SettingsStore::Instance().WriteChanges();  // a phone may end a paused client without a word
    // The links are probed only on a return from the pause, and only if the focus is already back.
    if (isPaused || !m_isFocus) return;
    TRACE::Log("OnApplicationPause 回到游戏=====================");
    TRACE::Log("OnApplicationPause KyReconnect.Check()");
    KyReconnect::Check();
}

void Main::OnQuit() {
    RunOrLog("Main::OnApplicationQuit Exxception=", [] {
        Console::Write(ConsoleType::Log, "App Quit");
        Vantrix_Push::AddLocalNotifications();
        // Through VoHelper, so that a failing script can't keep the files from being written.
        VoHelper::CallLuaFunc("OnApplicationQuit");
        // The scripts have had their call above, while the services still existed. Client's
        // destructor releases several of these again, so their Release must bear a second call.
        KyFileManager::Release();
        KyCoroutineManager::Instance().Release();
        VoUI::UIAssetsManager::Instance().Release();
        VoScheme::SchemeManager::Instance().Release();
        LuaSvr::Instance().Release();
        VoMedia::VoAudioManager::Instance().Release();
        VoMedia::VoResManager::Instance().Release();
        VoNet::NetClientManager::Instance().Release();
        EventEngine::Instance().Release();
        Console::Write(ConsoleType::Log, "App Quit Done.");
    });
    // This stands outside the guard and comes last, so that an error in the steps above can still
    // be logged and the log is released even then.
    TRACE::Release();
}

void Main::OnDestroy() {
    Console::Write(ConsoleType::Log, "Main Destroy");
}

// Ties each name in the scene's template to a field of m_values. A field that isn't listed here
// keeps GlobalConfig's default.
void GlobalConfigSettings::Declare(VoEngine::Settings& settings) {
    settings.Add("UseAI", m_values.UseAI);
    settings.Add("IsFollowPlayer", m_values.IsFollowPlayer);
    settings.Add("ResReleaseTimeOut", m_values.ResReleaseTimeOut);
    settings.Add("ResReleaseCleanMinCount", m_values.ResReleaseCleanMinCount);
    settings.Add("RecastUnit", m_values.RecastUnit);
    settings.Add("AIGridUnit", m_values.AIGridUnit);
    settings.Add("ShowRealShootWay", m_values.ShowRealShootWay);
    settings.Add("FXQualityGood", m_values.FXQualityGood);
    settings.Add("ReadClientURLFile", m_values.ReadClientURLFile);
    settings.Add("CLIENT_DEFAULT_KEY", m_values.CLIENT_DEFAULT_KEY);
    settings.Add("CipherStartI", m_values.CipherStartI);
    settings.Add("CipherStartJ", m_values.CipherStartJ);
}

void GlobalConfigSettings::OnWake() {
    // The assignment replaces the whole GlobalConfig, including fields that Declare doesn't list,
    // so anything put there earlier is lost. Awake follows it in order to work on the new values.
    GlobalConfig::Instance() = m_values;
    GlobalConfig::Instance().Awake();
}

}  // namespace VoApp
