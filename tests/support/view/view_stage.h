#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "support/match_services.h"
#include "support/media/game_stage.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/object/obj.h"

// A real match with its views, on a GameStage with the game's packed content. The start scene's "Main Camera" and
// "Atmosphere" are there, but no script runs, so nothing moves the camera. The local player is user 100.
//
//     ViewStage stage;
//     stage.KickOff(VersusType::_1VS1);
//     PlayerControl::Instance().Move({1, 0, 0});
//     stage.Run(1);
//     EXPECT_GT(stage.HeroView().mViewComBase->mPosition().x, 10);
//
// While it exists, MatchServices::Frame turns the whole engine, so PlayDeal and its like run with views too. To give a
// hero a model of the test's own, name it in a row ("HeroSkin nID=100 nModelID=49000") and call AddResource.
class ViewStage : public GameStage {
    std::vector<std::shared_ptr<const void>> m_settings;  // they stand first so that they outlast the match

public:
    static constexpr uint32_t localID = 100;

    explicit ViewStage(const std::vector<std::string>& rows = {});  // as for GameTables
    ~ViewStage();

    // Each makes a practice match whose computer heroes stand still; set its mSettings.UseAI to let them play. Load
    // returns when the fly-through is about to begin, and KickOff when play has begun.
    VoWorld::Dungeon& Load(VoWorld::VersusType type = VoWorld::VersusType::_1VS1, uint32_t nSceneID = 1,
                           uint32_t nHeroID = 1);
    VoWorld::Dungeon& KickOff(VoWorld::VersusType type = VoWorld::VersusType::_1VS1, uint32_t nSceneID = 1,
                              uint32_t nHeroID = 1);
    void AwaitPlay();  // after Load
    void EndMatch();

    // Runs frames until it is so. Throws if that takes longer.
    void RunUntil(const std::function<bool()>& isSo, double seconds = 30);
    // Fires an ObjView event as the logic does, and runs the frame that delivers it.
    template <class Record>
    void Tell(uint32_t nID, VoBase::VoEventType type, Record record) {
        VoBase::EventEngine::Instance().FireExecute(VoBase::VoEventID::ObjView, type, nID, std::move(record));
        Frames();
    }

    // These throw if there is no such thing.
    VoWorld::Dungeon& Match() const;
    VoView::ObjView& View(uint32_t nID) const;
    VoWorld::Obj& Hero() const;  // the local player's
    VoView::ObjView& HeroView() const { return View(localID); }
    VoView::ObjView& EnemyView() const;  // of the first hero of the other side
    VoView::ObjView& BallView() const { return View(sceneView.GetAllBallIDs().at(0)); }

    // Gives the record of a bullet settings that last as long as the match, as those in a skill's row do.
    //
    //     Settings(init.param).nSpeed = 10000;
    template <class Param>
    Param& Settings(const Param*& param) {
        auto settings = std::make_shared<Param>();
        param = settings.get();
        m_settings.push_back(settings);
        return *settings;
    }

    // The names of the models and effects that are out of their pools; of one name only, if it is given.
    std::vector<std::string> InstancesInUse(const std::string& name = {}) const;

    LogCapture log;
    VoWorld::MatchServices services;  // its mCalls has what the scripts were told
    VoView::VoSceneView& sceneView = VoView::VoSceneView::Instance();
};
