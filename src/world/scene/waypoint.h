/*
 * Declares a waypoint that ends once the local player's hero comes within its radius.
 */
#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

// Adds no settings of its own: the radius is the nRadius of the base.
struct SObjComSceneWaypointInit : SObjComBulletInit {};

// Where the local player has to go, in a tutorial.
class ObjComSceneWaypoint : public ObjComOf<ObjComType::SceneWaypoint, SObjComSceneWaypointInit> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComSceneWaypointInit& init);
    void Update(uint32_t nDeltaTime) override;
    void OnDelete() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_Pos, m_squaredRadius); }

private:
    KyVector2 m_Pos;
    // Kept squared, so that Update can compare it with a squared distance and needs no root.
    int64_t m_squaredRadius = 0;
};

}  // namespace VoWorld
