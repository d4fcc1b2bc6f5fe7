#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/game/object_types.h"
#include "base/math/vector.h"
#include "world/types.h"

namespace VoWorld {

// The calls that a match makes to its picture: to create a view for each new object, under the object's id, and for a
// few direct commands. Everything else reaches the views as events. A match calls it through GuardedSceneView, so no
// call throws.
class ISceneView {
public:
    virtual ~ISceneView() = default;

    virtual void CreateRole(Obj& obj, uint32_t camp, const SScpRole& scp, const SScpHeroSkin& skinScp,
                            bool bFollow) = 0;
    virtual void CreateBall(Obj& ball, float fRadius, uint32_t nResID) = 0;
    virtual void CreateJokerBall(Obj& ball, float fRadius, uint32_t nResID, const SObjComBulletJokerBallInit& init) = 0;
    virtual void CreateSimpleObj(Obj& obj, uint32_t nResID) = 0;
    // A bullet, wall or scene object, with the place and direction that were asked for.
    virtual void CreateBullet(Obj& obj, ObjComType comType, KyVector2 pos, KyVector2 dir,
                              const SObjComBulletInit& init) = 0;

    virtual void Start(MatchWorld& match) = 0;  // shows that match from now on
    virtual void End() = 0;
    virtual void Reset() = 0;
    virtual void ResetWithId(uint32_t nID) = 0;
    virtual void SetPosition(uint32_t nID, Vector3 position) = 0;  // at once, in world units
    // Where the view stands, or with bOfModel its model, which may be in the air. It is for the screens: no rule may
    // read it. Nothing if there is no such view or model.
    virtual std::optional<Vector3> GetPosition(uint32_t nID, bool bOfModel) const = 0;
    virtual void SetVisible(uint32_t nID, bool bVisible) = 0;
    virtual void ResetLook(uint32_t nID) = 0;  // ends any tint or transparency of that view
    virtual void ResetCameraFX() = 0;          // ends the effects that cover the screen
    virtual void ReleaseCameraFX() = 0;        // ends them and lets no new one begin
    virtual void PlayAudioAtScenePoint(uint32_t nAudioID, Vector3 scenePos) = 0;
    virtual void SetAnimParameter(uint32_t nID, const std::string& szName, bool bValue) = 0;
};

// Draws a serial number for a visual effect, from 500001 to 999998 and round again. The rules draw theirs from the
// match instead, so that a match runs the same with or without views.
uint32_t NextViewSerial();
void RestartViewSerials();  // the next one is 500001

}  // namespace VoWorld
