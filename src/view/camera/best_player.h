#pragma once

#include <cstdint>

#include "view/camera/show_rig.h"

namespace VoView {

// Shows the best player at the end of a match, with the show that he wears as HeroPubProp::MVPShow. All other heroes
// are hidden, and stay so. Without a best player it does nothing. The scripts call Init, OnStart and OnEnd.
class CameraMVP {
public:
    bool Init(Camera& camera);
    void OnStart();
    void OnEnd();

private:
    void Play(uint32_t nMVPInfoID);
    void SlowDown() const;

    uint32_t m_nMVPPlayerID = 0;  // 0 unless a show has started
    ShowRig m_rig;
};

}  // namespace VoView
