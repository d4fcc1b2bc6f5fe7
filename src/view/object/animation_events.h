#pragma once

#include <string_view>

#include "engine/animation/animator.h"

namespace VoView {

using namespace VoEngine;

// For whoever plays a model's moves. The texts are good only during the call.
class IAnimationEvent {
public:
    virtual ~IAnimationEvent() = default;
    virtual void OnAnimationStart(std::string_view /*animName*/, std::string_view /*value*/) {}
    virtual void OnAnimationEnd(std::string_view /*animName*/, std::string_view /*value*/) {}
    virtual void OnAnimationRunning(std::string_view /*animName*/, std::string_view /*value*/) {}
    virtual void OnMVP(std::string_view /*animName*/, std::string_view /*value*/) {}
    virtual void OnReady(std::string_view /*animName*/, std::string_view /*value*/) {}
};

// For whoever hears the events of one move that it has played.
class IAnimationEventEx : public IAnimationEvent {
public:
    virtual void OnAnimationInterrupt() {}  // another listener has played the same move
};

// Beside a model's Animator: passes the events of its moves on to the model's owner. An event's call is OnStart, OnEnd,
// OnRunning, OnMVP or OnReady, and its text is "animName:value". A missing part is empty, and a third is dropped.
//
// The model outlives its owner in a pool, so the owner clears Owner before it goes. No settings.
class AnimationEventController final : public Component, public IClipEventReceiver {
public:
    void OnClipEvent(const ClipEvent& event) override;

    IAnimationEvent* Owner = nullptr;
};

}  // namespace VoView
