/*
 * Brings the game up in small steps chosen by m_nCurStepID: the worker scans the live folder,
 * Update clears and loads the tables, and the events of the tables and the scripts set the steps
 * that follow. After StartGame no step runs until OnProgressFull is called, which leads over the
 * black screen to the wait for the login screen. The subscriptions last from Start to End.
 */
#include "app/version/end_status.h"

#include "app/version/center.h"
#include "app/version/loading_screen.h"
#include "app/version/version.h"
#include "base/guarded_call.h"
#include "base/log.h"
#include "media/resource/path_finder.h"
#include "scheme/manager.h"

namespace VoApp {

using namespace VoBase;

void VersionStatusEnd::Start() {
    EventEngine& events = EventEngine::Instance();
    for (const VoEventType type : {VoEventType::ScpLoadDone, VoEventType::LuaLoadDone, VoEventType::LuaLoadError})
        m_subscriptions.Add(events, this, VoEventID::Scp, type);
    m_subscriptions.Add(events, this, VoEventID::Resource, VoEventType::UILoginLoadDone);
    m_nCurStepID = VSLocalStepID::Scan;
    Center().ActiveThread();
    Screen().SetLoadingTextID("version_3");
}

void VersionStatusEnd::End() {
    m_subscriptions.Clear();
    // Leaving in the middle of the loading drops the tables again; in later steps they stay, for
    // the game reads them.
    if (m_nCurStepID == VSLocalStepID::WaitForScheme) VoScheme::SchemeManager::Instance().Release();
    m_nCurStepID = VSLocalStepID::None;
}

void VersionStatusEnd::OnThreadRun() {
    VersionCenter& center = Center();
    center.mPaths.DeleteDirectory(BundleFolder::Staging);
    center.mDLABList = center.mPaths.ScanDirectory(BundleFolder::Live, center.mLocalVersionScheme);
    // Stored last, so that Update goes on only when the list of live bundles is complete.
    m_nCurStepID = VSLocalStepID::Clear;
}

void VersionStatusEnd::Update() {
    using enum VSLocalStepID;
    switch (m_nCurStepID) {
        case Clear:
            VoMedia::VoResPathFinder::Instance().Clear();
            VoScheme::SchemeManager::Instance().Release();
            m_nCurStepID = LoadScheme;
            UseLiveBundles();  // only the rows of the tables and the scripts exist now
            Screen().SetProgress(0.8f);
            break;
        case LoadScheme:
            // Set before Create, so that the step chosen by a ScpLoadDone fired from inside it
            // would not be overwritten by the waiting step.
            m_nCurStepID = WaitForScheme;
            VoScheme::SchemeManager::Instance().Create();
            Screen().SetProgress(0.85f);
            break;
        case UpdateVersionResPath:
            // None has to come before MainInit, which starts the scripts: a LuaLoadDone during
            // that call sets StartGame, and this must not undo it.
            m_nCurStepID = None;
            UseLiveBundles();
            Screen().SetProgress(0.9f);
            if (!GuardedCall("KyMain", "MainInit", [this] { m_VersionScript->MainInit(); }))
                return m_VersionScript->Fail("The game's services can't be started");
            break;
        case StartGame:
            m_nCurStepID = None;
            Screen().SetProgress(1.01f);  // past the end, so that the bar is still moving when it is full
            Track(MobAnalyEnum::BASE_JOB_END);
            break;
        case WaitForLogin:
            m_screenWaitTime += FrameTime::deltaTime;
            if (m_screenWaitTime <= screenPatience) break;
            m_nCurStepID = None;  // the screen may still come, and takes over then
            m_VersionScript->TellFailure("The scripts have shown no login screen yet");
            break;
        default:
            break;
    }
    Screen().UpdateProgress(*this);
}

void VersionStatusEnd::OnProgressFull() {
    m_VersionScript->ShowBlackScreen(*this);
}

void VersionStatusEnd::OnBlackScreen() {
    Screen().Hide();
    // Set before the event, since the scripts may answer during FireExecute, and HandOver must not
    // be followed by a new wait.
    m_nCurStepID = VSLocalStepID::WaitForLogin;
    EventEngine::Instance().FireExecute(VoEventID::Scp, VoEventType::VersionLoadDone);
}

bool VersionStatusEnd::OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t, const IEventContext*) {
    if (nEventID == VoEventID::Resource) {
        m_VersionScript->HandOver();
        return false;
    }
    if (nSrcType == VoEventType::ScpLoadDone) {
        TRACE::Log("VoEventType.ScpLoadDone");
        // If the tables are not whole the step stays WaitForScheme, so MainInit is not reached.
        if (ExpectWholeTables()) m_nCurStepID = VSLocalStepID::UpdateVersionResPath;
    } else if (nSrcType == VoEventType::LuaLoadDone) {
        TRACE::Log("VoEventType.LuaLoadDone");
        m_nCurStepID = VSLocalStepID::StartGame;
    } else {
        // Only LuaLoadError is left here, the last of the three Scp types subscribed in Start.
        m_VersionScript->Fail("The scripts can't be loaded");
    }
    return true;
}

}  // namespace VoApp
