#pragma once

#include <cstdint>
#include <optional>

#include "base/events/event.h"
#include "base/math/vector.h"

// The records of events about the cameras.

namespace VoBase {

struct SCameraEffectContext : EventRecord<SCameraEffectContext> {
    uint32_t nID = 0;
    bool bAdd = false;
};

struct SCameraFollowBallContext : EventRecord<SCameraFollowBallContext> {
    bool bEnter = false;
    uint32_t nBallID = 0;
};

struct SCameraPreviewContext : EventRecord<SCameraPreviewContext> {
    uint32_t nPathID = 0;
    Vector3 mBasePos{};
};

struct SCameraShakeContext : EventRecord<SCameraShakeContext> {
    float fAmount = 0;
    float fDuration = 0;
    float fInterval = 0;
};

struct SCameraSkillCloseUpContext : EventRecord<SCameraSkillCloseUpContext> {
    bool bStart = false;
    uint32_t nScpID = 0;
    uint32_t nRoleID = 0;
};

struct SSwitchCameraFollowContext : EventRecord<SSwitchCameraFollowContext> {
    uint32_t nID = 0;
    bool bRightNow = false;
    bool bFollow = false;
};

struct SDragScreenContext : EventRecord<SDragScreenContext> {
    std::optional<bool> bStart{};  // unset between the start and the end of a drag
    Vector2 posDelta{};
};

struct SSwitchDragScreenContext : EventRecord<SSwitchDragScreenContext> {
    bool bStart = false;
};

// Where a camera stands, for the scripts.
struct SCameraInfo {
    Vector3 pos;
    Quaternion rotation;
    float field = 45;  // the field of view, in degrees
};

}  // namespace VoBase
