/*
 * Starts the client's singletons in two stages. The first sets up the log, the script helper, the
 * resource paths and the coroutines; the second needs these and starts the scripts, messages,
 * audio and resources. A console hook from the first stage copies errors into the log until
 * Release removes it.
 */
#include "app/startup/ky_main.h"

#include "app/facade/net_util.h"
#include "app/facade/util.h"
#include "app/lua/host.h"
#include "app/sdk/analytics.h"
#include "app/startup/device.h"
#include "base/local_files.h"
#include "base/log.h"
#include "base/text/enum_name.h"
#include "engine/machine.h"
#include "engine/scene/scene.h"
#include "match/manager.h"
#include "media/audio/manager.h"
#include "media/resource/manager.h"
#include "media/resource/path_finder.h"
#include "net/messages/pool.h"
#include "platform/files.h"
#include "ui/loading/screen_loader.h"
#include "view/decoration/atmosphere.h"
#include "view/scene/scene_view.h"
#include "world/rules.h"

namespace VoApp {

namespace {

void KeepRoots(std::initializer_list<const char*> names) {
    for (const char* name : names)
        if (VoEngine::SceneObject* root = VoEngine::TheScene().FindFromRoot(name)) root->KeepAcrossScenes();
}

}  // namespace

KyMain& KyMain::Instance() {
    static KyMain main;
    return main;
}

void KyMain::VersionInit() {
    PlatformInit();
    // This only hands over the pointers, so that later steps can use VoHelper; LuaSvr itself is
    // started in MainInit. Client's destructor sets all three back to null.
    VoHelper::Init(&LuaSvr::Instance(), &Common::Instance(), &MobHelper::Instance());
    MobHelper::Instance().Track(MobAnalyEnum::RUN);
    TRACE::Init(PersistentFolder());
    KeepRoots({"Config", "Main Camera"});
    MobHelper::Instance().Track(MobAnalyEnum::BASE_JOB_START);
    VoMedia::VoResPathFinder::Instance().Init();
    KyCoroutineManager::Instance().Create();
    VoWorld::RegisterRules();
}

void KyMain::MainInit() {
    KeepRoots({"UIRoot", "UIRootHeightMatch", "3DUIRoot"});
    VoUI::UILoadManager::Instance().mCallback = &VoUI::UILoadManager::Instance();
    KyFileManager::Instance().Init();
    VoView::VoAtmosphere::Instance().Init();
    LuaSvr::Instance().Init();
    NetUtil::Init();
    VoNet::MessagePool::Instance().Create();
    VoMedia::VoAudioManager::Instance().Initial();
    VoMedia::VoResManager::Instance().Init();
    VoWorld::DungeonManager::Instance().mSceneView = &VoView::VoSceneView::Instance();
}

void KyMain::PlatformInit() {
    Util::SetGameFrameRate();
    VoEngine::Machine::KeepScreenAwake(true);
    // emplace destroys an earlier hook first, so a second call doesn't leave two hooks writing
    // everything twice.
    m_logHook.emplace(OnLogCallBack);
}

void KyMain::OnLogCallBack(std::string_view condition, std::string_view stackTrace, ConsoleType type) {
    if (type != ConsoleType::Error && type != ConsoleType::Exception) return;
    // Errors and exceptions both enter the log as info, so the name of the type is put in front to
    // tell them apart.
    TRACE::LogInfo("{0}:{1}", EnumName<0, 5>(type), condition);
    TRACE::LogInfo(stackTrace.empty() ? Console::CallStack() : std::string(stackTrace));
}

}  // namespace VoApp
