#pragma once

#include <gtest/gtest.h>

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "support/match_bench.h"
#include "support/view/dummy_stage.h"
#include "view/object/effects.h"

// A DummyStage on which play has begun, one against one, with dummies that move: both heroes and the goalies are an
// "Actor", and the ball is a "Globe". The client's effects for the ball and for a hero's death and birth are dummies
// too, named as in "Ball3" and "Role5" for BallFX[3] and RoleFX[5], with an "E" at the end for the other side's.
// actor_stage.cpp has the texts.
//
// The logic stands still, so a test tells the views what it likes, and moves the objects by hand.
class ActorStage : public DummyStage, private VoBase::ICommon {
public:
    enum : uint32_t {
        actor = 49100,
        globe = 49101,
        thud = 900,  // a row of the audio table, as loud everywhere
    };

    explicit ActorStage(const std::vector<std::string>& rows = {},
                        const std::function<void(ActorStage&)>& prepare = {});
    ~ActorStage() override;

    static VoScheme::SScpClient& Client();
    static VoEngine::Animator& AnimatorOf(const VoView::ObjView& view);
    static std::string Playing(const VoView::ObjView& view);  // the animator's state
    static bool IsVisible(const VoView::ObjView& view);
    // As if an animation of that view had reached the event.
    static void Reach(const VoView::ObjView& view, const std::string& text, const std::string& call = "OnRunning");

    // Moves the object and not its view; the second moves both. Places are logic units.
    void MoveObject(const VoView::ObjView& view, VoBase::KyVector2 position, VoBase::KyVector2 direction = {1000, 0});
    void Put(const VoView::ObjView& view, VoBase::KyVector2 position, VoBase::KyVector2 direction = {1000, 0});

    // Fires an ObjView event, and runs no frame.
    template <class Record>
    static void Send(const VoView::ObjView& view, VoBase::VoEventType type, Record record) {
        VoBase::EventEngine::Instance().FireExecute(VoBase::VoEventID::ObjView, type, view.mID, std::move(record));
    }
    // The same, and runs two frames: what it starts has been entered, and what it ends has left.
    template <class Record>
    void Order(const VoView::ObjView& view, VoBase::VoEventType type, Record record) {
        Send(view, type, std::move(record));
        Frames(2);
    }

    size_t Shown(const std::string& name) const { return InstancesInUse(name).size(); }
    bool Hears();  // whether anything sounds in the next quarter of a second; then it lets that die away

    VoWorld::EventLog events;  // since play began
    std::optional<VoBase::Vector3> arrowTarget;
    int vibrations = 0;

private:
    void OnVibrate() override { ++vibrations; }
    void OnShowWayPoint(const VoBase::Vector3&, const VoBase::Vector3& end) override { arrowTarget = end; }
    void OnHideWayPoint() override { arrowTarget.reset(); }
    void ShadowClose() override {}
};

// A fixture that is such a stage.
struct ActorTest : testing::Test, ActorStage {
    using ActorStage::ActorStage;
    using ActorStage::Run;
};
