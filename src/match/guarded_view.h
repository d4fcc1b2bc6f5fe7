/*
 * Wraps a scene view so that a match can drive it without being broken off by its failures. An
 * override that returns nothing packs its arguments into a lambda and hands that to Guard, which
 * runs it through GuardedCall under the method's name. A failed call sets m_hasFailed, which
 * HasFailed reports. Guard doesn't test the flag first, so later calls still reach the view after
 * one has failed.
 */
#pragma once

#include "base/guarded_call.h"
#include "world/scene_view.h"

namespace VoWorld {

// Stands between a match and its view, and passes every call on. What the view throws is logged and goes no further: a
// tick that was broken off halfway would make this client's match differ from all others.
class GuardedSceneView final : public ISceneView {
public:
    // Only a reference is kept, so the wrapped view has to outlive this object.
    explicit GuardedSceneView(ISceneView& view) : m_view(view) {}

    bool HasFailed() const { return m_hasFailed; }  // whether any call has thrown

    void CreateRole(Obj& obj, uint32_t camp, const SScpRole& scp, const SScpHeroSkin& skinScp, bool bFollow) override {
        // __func__ is taken outside the lambda, where it still names this override; inside, it
        // would name the lambda's call operator. The lambda captures the parameters by reference,
        // so it has to run before the method returns.
        Guard(__func__, [&] { m_view.CreateRole(obj, camp, scp, skinScp, bFollow); });
    }
    void CreateBall(Obj& ball, float fRadius, uint32_t nResID) override {
        Guard(__func__, [&] { m_view.CreateBall(ball, fRadius, nResID); });
    }
    void CreateJokerBall(Obj& ball, float fRadius, uint32_t nResID, const SObjComBulletJokerBallInit& init) override {
        Guard(__func__, [&] { m_view.CreateJokerBall(ball, fRadius, nResID, init); });
    }
    void CreateSimpleObj(Obj& obj, uint32_t nResID) override {
        Guard(__func__, [&] { m_view.CreateSimpleObj(obj, nResID); });
    }
    void CreateBullet(Obj& obj, ObjComType comType, KyVector2 pos, KyVector2 dir,
                      const SObjComBulletInit& init) override {
        Guard(__func__, [&] { m_view.CreateBullet(obj, comType, pos, dir, init); });
    }
    void Start(MatchWorld& match) override {
        Guard(__func__, [&] { m_view.Start(match); });
    }
    void End() override {
        Guard(__func__, [&] { m_view.End(); });
    }
    void Reset() override {
        Guard(__func__, [&] { m_view.Reset(); });
    }
    void ResetWithId(uint32_t nID) override {
        Guard(__func__, [&] { m_view.ResetWithId(nID); });
    }
    void SetPosition(uint32_t nID, Vector3 position) override {
        Guard(__func__, [&] { m_view.SetPosition(nID, position); });
    }
    std::optional<Vector3> GetPosition(uint32_t nID, bool bOfModel) const override {
        return m_view.GetPosition(nID, bOfModel);
    }
    void SetVisible(uint32_t nID, bool bVisible) override {
        Guard(__func__, [&] { m_view.SetVisible(nID, bVisible); });
    }
    void ResetLook(uint32_t nID) override {
        Guard(__func__, [&] { m_view.ResetLook(nID); });
    }
    void ResetCameraFX() override {
        Guard(__func__, [&] { m_view.ResetCameraFX(); });
    }
    void ReleaseCameraFX() override {
        Guard(__func__, [&] { m_view.ReleaseCameraFX(); });
    }
    void PlayAudioAtScenePoint(uint32_t nAudioID, Vector3 scenePos) override {
        Guard(__func__, [&] { m_view.PlayAudioAtScenePoint(nAudioID, scenePos); });
    }
    void SetAnimParameter(uint32_t nID, const std::string& szName, bool bValue) override {
        Guard(__func__, [&] { m_view.SetAnimParameter(nID, szName, bValue); });
    }

private:
    // Call is a template parameter, so each lambda arrives with its own type and no std::function
    // is built around it.
    template <class Call>
    void Guard(const char* szName, Call call) {
        if (!GuardedCall("ISceneView", szName, call)) m_hasFailed = true;
    }

    ISceneView& m_view;
    // Goes from false to true and is never set back, not even by Reset, so one failure marks the
    // wrapper for the rest of its life.
    bool m_hasFailed = false;
};

}  // namespace VoWorld
