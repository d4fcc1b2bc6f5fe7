#pragma once

#include <array>
#include <cstdint>

#include "media/resource/held.h"
#include "view/effect/mount_point.h"
#include "view/object/obj_view.h"

namespace VoView {

struct SObjViewComBaseInit {
    uint32_t nResID = 0;
    Vector3 pos{};             // in logic units
    Vector3 dir{};             // in logic units
    float fRadius = 0;         // in world units
    float fHeight = 0;         // in world units
    float fAnimSpeed = 0;      // the speed at which a hero's run plays as it was made
    bool bSetViewEnd = false;  // the view ends with (ObjView, ViewEnd)
};

// Where a view stands, and its model. It makes the object "ObjView_<id>", loads the model and hangs it below. Then it
// adds the components that the model calls for: Anim for an Animator with an AnimationEventController, and FX for mount
// points. Positions are world units and angles degrees; all changes show at once.
//
// Each load is answered with one (ObjView, ObjResLoadDone), also one that fails or has the id 0. So whoever hears that
// event must allow for a view without a model.
class ObjViewComBase final : public ObjViewCom {
public:
    static constexpr ObjViewComType mType = ObjViewComType::Base;

    ObjViewComBase(ObjView& owner, const SObjViewComBaseInit& init);
    ~ObjViewComBase() override;
    void Reset() override;
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

    Vector3 mPosition() const;
    void SetPosition(const Vector3& position);
    Vector3 mDirection() const;
    void SetDirection(const Vector3& direction);  // zero: along +z
    float mAngle() const;                         // about the vertical axis, from 0 to 360
    void SetAngle(float angle);
    void TurnBy(float angle);

    SceneObject* mMainObject() const { return m_mainObject.Get(); }  // null only if the scene has been replaced
    // The model. Null until it has come, and once an effect that serves as a model has ended by itself.
    SceneObject* mInnerObject() const { return m_model.Get(); }
    ObjIdentification* mIdf() const;
    SceneObject* Mount(MountPoint point) const;     // null if the model lacks it, or there is no such point
    Vector3 MountPosition(MountPoint point) const;  // without that mount, where the model or the view stands
    uint32_t mResID() const { return m_nResID; }
    void ChangeRes(uint32_t nResID);  // the Anim and FX components go with the old model

    void SetInnerObjPosition(const Vector3& position);  // relative to the view
    void YFly(float speed, float g);                    // throws the model up: see YFlyMono
    void ClearYFly();

    const float mRadius;
    const float mHeight;
    const float mAnimSpeed;

private:
    void LoadRes();
    void Attach(SceneObject& model);
    bool FindMounts(SceneObject& model);
    void AnnounceModel() const;
    void DropModel();

    uint32_t m_nResID;
    Handle<SceneObject> m_mainObject;
    VoMedia::HeldInstance m_model;
    Handle<ObjIdentification> m_idf;
    std::array<Handle<SceneObject>, static_cast<size_t>(MountPoint::Max)> m_mounts;
};

}  // namespace VoView
