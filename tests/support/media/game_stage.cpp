/*
 * Sets up the engine's managers, the tables and an empty data folder for a test, and takes them
 * down again in the destructor. In between, a component on the object "Main" updates the managers
 * in each frame, and Await runs such frames until a resource is answered. Bundles that a test adds
 * are written under the persistent folder, which is the temporary one while the stage exists.
 */
#include "support/media/game_stage.h"

#include <fstream>
#include <stdexcept>

#include "app/kinds.h"
#include "base/settings.h"
#include "match/lock_step/lock_step.h"
#include "media/audio/manager.h"
#include "media/resource/manager.h"
#include "platform/bundle.h"
#include "platform/settings_store.h"
#include "scheme/manager.h"

using namespace VoMedia;

namespace {

class GameStageLoop final : public Component {
    void OnFrame() override {
        VoResManager::Instance().Update();
        UpdateCenter::Instance().Update();
        VoAudioManager::Instance().Update();
        // Read after the update list has run, so a change that the match makes to its time scale
        // in this frame is already taken up here.
        FrameTime::timeScale = VoWorld::LockStepMgr::Instance().EngineTimeScale();
    }
};

void UseDataFolder(const std::string& path) {
    SettingsStore::Instance().Release();
    SetPersistentFolder(path);
}

}  // namespace

GameStage::GameStage(const std::vector<std::string>& rows) {
    VoApp::AddAllComponentKinds();
    // The member initialiser of m_folderBefore has read the old path before this body replaces it.
    UseDataFolder(dataFolder.path);
    SetApplicationDataPath(GameFolder());
    KyCoroutineManager::Instance().Create();
    VoResPathFinder::Instance().Init();
    // The tables are an optional member so that they can be made here, after the path finder's
    // Init, instead of before the body.
    m_tables.emplace(rows);
    // The tables of a later MatchServices would register every row a second time.
    VoScheme::SchemeManager::Instance().mResPathFinder = nullptr;
    VoResManager::Instance().Init();
    VoAudioManager::Instance().Initial();
    SceneObject& loop = scene.Create("Main");
    loop.KeepAcrossScenes();
    loop.Add<GameStageLoop>();
}

GameStage::~GameStage() {
    // The scene's objects go first, while the managers that their components use still exist.
    scene.Clear();
    scene.FreeDestroyed();
    KyCoroutineManager::Instance().Release();
    VoAudioManager::Instance().Release();
    VoAudioManager::Instance().Update();  // frees the channels, whose objects are gone
    VoResManager::Instance().Release();
    EventEngine::Instance().Release();
    GlobalConfig::Instance().Release();
    UseDataFolder(m_folderBefore);
}

void GameStage::AddResource(uint32_t nResID, const std::string& fileName, const std::string& bytes,
                            const std::string& szABName, bool bSingle) {
    // The resource is named after the file without its ending: "Lamp.object" gives "Lamp", and a
    // name without a dot stays whole.
    const SScpResLoad row{.nID = nResID,
                          .szName = fileName.substr(0, fileName.find('.')),
                          .nPathType = VoResPathType::Persistent,
                          .szPathExtend = "tested",
                          .szABName = szABName,
                          .bSingle = bSingle};
    const std::string path = VoResPathFinder::Instance().GetPath(row);
    // A bundle is packed anew as a whole. The new file is put in first and try_emplace doesn't
    // replace it, so adding the same file name again keeps the newer bytes, while the bundle's
    // other files are carried over.
    Bundle::Contents files{{fileName, bytes}};
    if (const auto earlier = Bundle::Open(path))
        for (const std::string& file : earlier->Paths())
            files.try_emplace(file, *earlier->ReadText(file));
    // WriteFileAside would wait for the disk, which takes most of the time of a test with many resources.
    const bool isAdded = MakeFolder(path.substr(0, path.rfind('/'))) &&
                         (std::ofstream(path) << Bundle::Pack(files) << std::flush) &&
                         VoResPathFinder::Instance().SetPath(row);
    if (!isAdded) throw std::invalid_argument(fileName + " can't be added");
}

void GameStage::Await(const HeldResource& resource) {
    // A resource that has already been answered costs no frame. Otherwise frames 0 to 999 may run,
    // and the throw comes if it is still loading after these.
    for (int frame = 0; resource.IsLoading(); ++frame) {
        if (frame == 1000) throw std::runtime_error("a resource is never answered");
        Frames();
    }
}
