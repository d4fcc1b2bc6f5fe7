/*
 * Runs a practice match together with its views. The constructor connects the scene view and the
 * engine's frames to the match, Load brings the match to local combat, and KickOff goes on until
 * its clock runs. Both wait through RunUntil, which turns frames until a condition holds. The
 * accessors throw when there is nothing to return.
 */
#include "support/view/view_stage.h"

#include <stdexcept>

#include "media/resource/manager.h"

using namespace VoView;

namespace {

// Turns a null pointer into an exception that names what is missing, so a test fails with a
// message instead of a crash.
template <class T>
T& Existing(T* thing, const std::string& what) {
    if (!thing) throw std::logic_error("there is no " + what);
    return *thing;
}

}  // namespace

ViewStage::ViewStage(const std::vector<std::string>& rows) : GameStage(rows), services(rows) {
    DungeonManager::Instance().mSceneView = &sceneView;
    VoMedia::VoResManager::Instance().Init();
    // The hook is static and holds this stage, so the destructor has to clear it.
    MatchServices::mTurnFrame = [this](double seconds) { engine.Frame(seconds); };
    const auto start = engine.FindAsset<Template>("Scene/Start");
    for (const auto& root : start->Root().Children()) {
        if (root->Name() != "Main Camera" && root->Name() != "Atmosphere") continue;
        SceneObject& copy = scene.Instantiate(*root);
        copy.SetName(root->Name());
        // The pitch's scene is loaded later, and the copies have to outlive that change.
        copy.KeepAcrossScenes();
    }
}

ViewStage::~ViewStage() {
    MatchServices::mTurnFrame = nullptr;
}

Dungeon& ViewStage::Load(VersusType type, uint32_t nSceneID, uint32_t nHeroID) {
    // Comes before the match is made, so computer heroes are halted from its start.
    services.HaltComputerHeroes();
    Dungeon& match = Existing(services.Practice(type, nSceneID, nHeroID), "such match");
    MatchServices::StartLoad();
    RunUntil([&] { return match.mCurStatus->mID() == DungeonStatusID::Combat_Local; });
    return match;
}

Dungeon& ViewStage::KickOff(VersusType type, uint32_t nSceneID, uint32_t nHeroID) {
    Dungeon& match = Load(type, nSceneID, nHeroID);
    AwaitPlay();
    return match;
}

void ViewStage::AwaitPlay() {
    RunUntil([this] { return Match().nCurTime > 0; });
    Frames();  // the heroes only join in the first tick of play, and take no command before
}

void ViewStage::EndMatch() {
    DungeonManager::Instance().Release();
    Frames();
}

// Counts the time of the frames and not of the clock. The condition is checked first, so no frame
// runs if it already holds. With seconds at twice frameLength, two frames run and the condition
// gets a third look before the throw.
void ViewStage::RunUntil(const std::function<bool()>& isSo, double seconds) {
    for (; !isSo(); seconds -= frameLength) {
        if (seconds <= 0) throw std::runtime_error("what the test waits for doesn't happen");
        MatchServices::Frame(frameLength);
    }
}

Dungeon& ViewStage::Match() const {
    return Existing(DungeonManager::Instance().mCurDungeon.get(), "match");
}

ObjView& ViewStage::View(uint32_t nID) const {
    return Existing(sceneView.GetObjView(nID), "view " + std::to_string(nID));
}

Obj& ViewStage::Hero() const {
    return Existing(Match().mLocal.mControlObj, "local hero");
}

// Takes the first enemy in the order of Heroes(), which matters when there are several.
ObjView& ViewStage::EnemyView() const {
    for (const Obj* hero : Match().Heroes())
        if (hero->IsEnemy(Hero())) return View(hero->mID);
    throw std::logic_error("there is no enemy");
}

// Skips instances that are idle or whose owner has gone. An empty name matches all, and a name
// appears once for each instance, so the size of the result is a count.
std::vector<std::string> ViewStage::InstancesInUse(const std::string& name) const {
    std::vector<std::string> names;
    for (const auto* marker : scene.GetAll<VoMedia::VoResCacheMono>(Inactive::Include)) {
        const bool isInUse = !marker->mIsIdle && !marker->owner.expired();
        if (isInUse && (name.empty() || marker->Object().Name() == name)) names.push_back(marker->Object().Name());
    }
    return names;
}
