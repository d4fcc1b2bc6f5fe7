/*
 * Builds an engine with the start scene in it, and takes the client down again. The constructor
 * sets the folders and component kinds before it opens the scene. The destructor lets the engine
 * quit first and then releases the services one by one. Those are singletons that outlive a
 * Client, so a value left in one would reach the next.
 */
#include "app/startup/client.h"

#include <stdexcept>

#include "app/facade/net_util.h"
#include "app/kinds.h"
#include "app/lua/host.h"
#include "app/sdk/receiver.h"
#include "app/startup/ky_main.h"
#include "base/local_files.h"
#include "base/settings.h"
#include "engine/assets/assets.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "match/lock_step/lock_step.h"
#include "match/manager.h"
#include "match/online/match_client.h"
#include "media/audio/manager.h"
#include "media/resource/manager.h"
#include "net/clients/login.h"
#include "platform/files.h"
#include "platform/settings_store.h"
#include "ui/hud/range_display.h"

namespace VoApp {

Client::Client(const ClientPaths& paths) : m_engine(std::in_place) {
    using namespace VoEngine;
    if (!MakeFolder(paths.data)) throw std::runtime_error("The folder " + paths.data + " can't be made.");
    SettingsStore::Instance().Release();
    SetPersistentFolder(paths.data);
    SetApplicationDataPath(paths.game);
    // The scene's template names its components by kind, so the kinds are added before it is
    // opened.
    AddAllComponentKinds();
    if (!TheAssets().OpenBuiltIn(paths.builtInBundle))
        throw std::runtime_error(paths.builtInBundle + " can't be read.");
    // The log isn't open yet. Unlike Load, FindAsset throws what is wrong with the scene.
    std::shared_ptr<Template> start;
    m_engine->AssetSources().ForEach([&](AssetSource& builtIn) { start = builtIn.FindAsset<Template>(paths.scene); });
    if (!start) throw std::runtime_error("There is no scene " + paths.scene + ".");
    TheScene().Open(*start);
}

// Main or Version releases the services when the engine quits. What they leave to the end of the process follows here.
Client::~Client() {
    // An exception that leaves a destructor ends the process, so the whole sequence runs as one
    // guarded call.
    GuardedCall("Client", "Quit", [this] {
        m_engine->Quit();
        // Quit may leave the work to the next frame. A frame of zero length then does it, while
        // the services that quitting needs still exist.
        if (!m_engine->HasQuit()) m_engine->Frame(0);
        LuaSvr::Instance().Release();
        VoWorld::DungeonManager::Instance().Release();
        VoUI::AlertManager::Instance().Release();
        VoWorld::DungeonManager::Instance().mSceneView = nullptr;
        VoWorld::DungeonManager::Instance().mIsPaused = false;
        UpdateCenter::Instance().Update();  // frees the match
        KyFileManager::Release();
        KyCoroutineManager::Instance().Release();
        VoMedia::VoAudioManager::Instance().Release();
        VoMedia::VoResManager::Instance().Release();
        VoWorld::ClientMatch::Instance().Release();
        VoWorld::LockStepMgr::Instance().Release();
        VoNet::ClientLogin::Instance().Release();
        VoNet::CLT_MGR::Release();
        VoNet::MessagePool::Instance().Release();
        NetUtil::Release();
        ReleaseSDK();
        // Events, the script helper and the settings are released after the engine, so whatever
        // its destruction runs still finds them.
        m_engine.reset();
        EventEngine::Instance().Release();
        VoHelper::Init(nullptr, nullptr, nullptr);
        KyMain::Instance().Release();
        GlobalConfig::Instance().Release();
        SettingsStore::Instance().Release();
    });
}

}  // namespace VoApp
