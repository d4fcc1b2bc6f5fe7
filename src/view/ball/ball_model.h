#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "base/events/event.h"
#include "base/game/camps.h"
#include "engine/render/material.h"
#include "engine/scene/component.h"
#include "media/resource/res_reset.h"

namespace VoView {

using namespace VoEngine;

// On the root of a ball's model: its own small motions, wherever the view puts it. It drops in, floats, spins or is
// held still. It also glows in the colour of the side that has it, and wears a material that tells what the next goal
// is worth. Heights are local ones of mObjMove, in world units.
//
// Settings:
//     mObjMove, mObjRota   the object that rises and spins; one inside it, with the renderer and perhaps an Animator
//                          with the states "open" and "close"
//     mY                   the height at rest
//     mIdleSpeed, mIdleTop, mIdleDown   how fast it floats, and between which heights
//     mBornStart, mBornSpeed, mBornADown   the height, speed and acceleration with which it drops in
//     mBornStopDown, mBornStopTop, mBornAUp   where it bounces, how high at most, and how fast the rise slows
//     mMoveParam           the degrees a second that it spins for each unit of mMoveSpeed
//     mNormalColor, mHomeColor, mAwayColor   its "_EmissionColor": free, with the player's side, with the other side
//     BallScoreMaterial    the materials for a goal of 1, 2 and more points
class BallViewMono final : public Component, public VoMedia::IVoResReset, private IEventSink {
public:
    // Each of these four does nothing if its motion is running already.
    void Born();                  // hidden for half a second, then falls, bounces and goes idle
    void Idle();                  // also opens, if mCanOpen
    void Move(bool bRandomRota);  // spins until mMoveSpeed is 0; a random turn is made in any case
    void Show();
    void Close();
    void SetBallTeam(TeamType type);  // Home stands for the local player's side
    void ResReset() override;

    void Declare(Settings& settings) override;

    Handle<SceneObject> mObjMove;
    Handle<SceneObject> mObjRota;
    float mMoveSpeed = 0;
    bool mCanOpen = true;
    int32_t nTimeScale = 1;  // it spins this many times slower

private:
    enum class Motion { None, Born, Idle, Move, Show };
    enum class Leg { Wait, Down, Up, Down2 };  // of the drop; floating has Down and Up

    void OnWake() override;
    void OnFrame() override;
    void OnDestroy() override { m_subscriptions.Clear(); }
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;

    bool Begin(Motion motion, float height);
    bool Step(float seconds);  // false when the motion is over
    bool Drop(float seconds);
    void Float(float seconds);
    float Lift(float way);  // returns the new height
    void Play(std::string_view state);

    float mY = 0;
    float mIdleSpeed = 0;
    float mIdleTop = 0;
    float mIdleDown = 0;
    float mBornSpeed = 0;
    float mBornStart = 0;
    float mBornStopTop = 0;
    float mBornStopDown = 0;
    float mBornADown = 10;
    float mBornAUp = 10;
    float mMoveParam = 1;
    Color mNormalColor{0, 0, 0, 1};
    Color mHomeColor{0, 2, 0, 1};
    Color mAwayColor{2, 0, 0, 1};
    std::vector<std::shared_ptr<Material>> BallScoreMaterial;

    Motion m_CurAnim = Motion::None;
    Leg m_nStatus = Leg::Wait;
    float m_fCurSpeed = 0;
    float m_fWaitTime = 0;
    Subscriptions m_subscriptions;
};

}  // namespace VoView
