#pragma once

#include <cstdint>

namespace VoBase {

// The settings that the rules read, so they must be equal on all clients of a match. A match copies them from
// GlobalConfig when it is created, and the rules read that copy: Match().mSettings.
struct RuleSettings {
    int32_t HalfAIGridUnit() const { return AIGridUnit / 2; }

    bool UseAI = true;          // false: no behaviour tree runs, so computer heroes stand still
    int32_t RecastUnit = 300;   // length of a movement's sub-step, in logic units; 1 or more
    int32_t AIGridUnit = 1000;  // size of a path-finding cell, in logic units; 1 or more
};

// Settings that the start scene sets, and that the views and the scripts read. Those listed here are each client's own,
// and no rule may depend on them.
class GlobalConfig : public RuleSettings {
public:
    static GlobalConfig& Instance();
    void Release();  // back to the defaults

    // Loads the player's stored choices, and resets values that the rules can't work with to their defaults.
    void Awake();

    bool IsFollowPlayer = true;
    float ResReleaseTimeOut = 30;  // seconds
    int32_t ResReleaseCleanMinCount = 3;
    bool ShowRealShootWay = false;
    bool FXQualityGood = true;
    bool ReadClientURLFile = true;  // server addresses in the persistent folder go before the packaged ones
    float FPS = 0;
    bool mIsMainUI = false;

    // The cipher of the login and base links. All three must equal the servers' values.
    uint64_t CLIENT_DEFAULT_KEY = 8095318;  // the key until the handshake has agreed on one
    uint8_t CipherStartI = 37;              // the two indices at which the key stream starts
    uint8_t CipherStartJ = 101;
};

}  // namespace VoBase
