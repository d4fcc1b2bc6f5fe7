#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/update_center.h"
#include "view/object/obj_view.h"
#include "view/scene/scene_effects.h"
#include "world/scene_view.h"

namespace VoView {

using namespace VoWorld;

class CameraFXEffectManager;
class SceneReactions;

// The picture of the running match. It has a view for each object that shows, under the object's id, and steps them
// once a frame in the order of their making. It also keeps the effects that stand in the scene. There is one for the
// whole client, which each match starts and ends; between matches it has no views.
//
// A pointer to a view is good until the scene view's next step. Keep the id for longer.
class VoSceneView final : public ISceneView, private IKyUpdate {
public:
    static VoSceneView& Instance();

    void Start(MatchWorld& match) override;
    void End() override;
    void Reset() override;  // ends the scene's effects, resets all views, and keeps only those with mDontDestroy
    void ResetWithId(uint32_t nID) override;
    // Runs the work of views and logs what it throws. A script that it calls may end the match or start the next one:
    // End and Start then wait until the work is done.
    void Uninterrupted(const std::function<void()>& work);

    const MatchWorld* mOwner() const { return m_owner; }  // null between matches
    const MatchWorld& Match() const { return *m_owner; }  // for views, which exist only during a match
    const SScpClient& Client() const;                     // that match's settings

    // ---- Views. Each of these gives null for what doesn't exist.

    ObjView* GetObjView(uint32_t nID) const;
    ObjViewComBase* GetBase(uint32_t nID) const;
    ObjView* mControlView() const;  // of the local player's hero, or of the dog while he steers it
    const std::vector<std::unique_ptr<ObjView>>& Views() const { return m_ViewList; }
    const std::vector<uint32_t>& GetAllBallIDs() const { return m_ballIDs; }  // the real ones, in the order of making

    // ---- Effects and sounds in the scene, at positions in world units.

    static uint32_t DrawSerialNumber() { return NextViewSerial(); }
    uint32_t AddFX(uint32_t nResID, const Vector3& pos, const Vector3& dir);  // returns the serial number that it drew
    void ClearFX(uint32_t nSerialNumber) { mEffects.ClearFX(nSerialNumber); }
    void PlayAudioAtScenePoint(uint32_t nAudioID, Vector3 scenePos) override;

    SceneEffects mEffects;

    // ---- For the match. A second view for an id is logged and not made. recipes.cpp has the Create functions.

    void CreateRole(Obj& obj, uint32_t camp, const SScpRole& scp, const SScpHeroSkin& skinScp, bool bFollow) override;
    void CreateBall(Obj& ball, float fRadius, uint32_t nResID) override;
    void CreateJokerBall(Obj& ball, float fRadius, uint32_t nResID, const SObjComBulletJokerBallInit& init) override;
    void CreateSimpleObj(Obj& obj, uint32_t nResID) override;
    void CreateBullet(Obj& obj, ObjComType comType, KyVector2 pos, KyVector2 dir,
                      const SObjComBulletInit& init) override;
    ObjView& AddView(const SObjViewInit& init);  // for recipes; the id must be free

    void SetPosition(uint32_t nID, Vector3 position) override;
    std::optional<Vector3> GetPosition(uint32_t nID, bool bOfModel) const override;
    void SetVisible(uint32_t nID, bool bVisible) override;
    void ResetLook(uint32_t nID) override;
    void SetAnimParameter(uint32_t nID, const std::string& szName, bool bValue) override;
    void ResetCameraFX() override;
    void ReleaseCameraFX() override;

private:
    VoSceneView();
    ~VoSceneView() override;

    bool Update() override;
    bool IsFree(const Obj& obj) const;
    void SwitchTo(MatchWorld* match);
    void Open(MatchWorld& match);
    void Close();
    void RemoveDeleted();

    const MatchWorld* m_owner = nullptr;
    std::vector<std::unique_ptr<ObjView>> m_ViewList;
    std::unordered_map<uint32_t, ObjView*> m_viewsByID;
    std::vector<const ObjView*> m_DeleteList;  // empty between steps; kept to reuse its memory
    std::vector<uint32_t> m_ballIDs;
    std::unique_ptr<SceneReactions> m_reactions;
    std::unique_ptr<CameraFXEffectManager> m_cameraFX;

    bool m_isWorking = false;                // inside Uninterrupted
    std::optional<MatchWorld*> m_nextOwner;  // what Start or End asked for meanwhile; null for End
};

}  // namespace VoView
