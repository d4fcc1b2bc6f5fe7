#pragma once

#include <cstdint>
#include <optional>

#include "view/object/view_com.h"
#include "world/types.h"

namespace VoView {

struct SObjViewComBulletInit {
    static SObjViewComBulletInit Of(const VoWorld::SObjComBulletInit& init, int32_t nViewRange = 0);

    bool bHit = false;         // what it hits flashes
    uint32_t nHitResID = 0;    // the effect on what it hits
    uint32_t nAudioResID = 0;  // the sound of a hit, which only the player who fired it hears
    uint32_t nCreatorID = 0;
    int32_t nViewRange = 0;  // in logic units
};

// The base of the components that show a bullet, a trap or a wall. Each kind says in InnerUpdate what a frame brings.
class ObjViewComBullet : public ObjViewCom {
public:
    ObjViewComBullet(ObjView& owner, const SObjViewComBulletInit& init) : ObjViewCom(owner), m_bullet(init) {}
    void Update(float deltaTime) final;
    std::optional<int32_t> ViewRange() const override { return m_bullet.nViewRange; }

protected:
    virtual bool InnerUpdate(float /*deltaTime*/) { return true; }  // false ends the view

    // Each does nothing if there is no such view.
    void Execute(uint32_t nTargetID) const;  // shows a hit on it: the flash, the effect and the sound
    void Flash(uint32_t nTargetID) const;    // only the flash, whatever bHit says

    // An effect and a sound in the scene, where the bullet is. An id of 0 is left out.
    void Explode(uint32_t nResID, uint32_t nAudioID = 0, const Vector3& dir = {}) const;
    // Where the ball with that id is seen, as it floats or hops. Nothing if it has no view.
    std::optional<Vector3> BallPosition(uint32_t nBallID) const;

    const SObjViewComBulletInit m_bullet;
};

}  // namespace VoView
