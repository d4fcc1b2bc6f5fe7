/*
 * Gives a view its object in the scene and loads the model that is shown there. The constructor
 * sets the place and starts the load; when the model arrives, Attach puts it in place and adds the
 * components that it has the parts for. ChangeRes and the destructor take the model off again
 * through DropModel, which sets it back for its next user. Since the model can also leave by
 * itself, the methods ask mInnerObject before they touch it.
 */
#include "view/object/base.h"

#include <string>

#include "base/resource_kinds.h"
#include "engine/scene/scene.h"
#include "view/effect/timed_effect.h"
#include "view/object/animation.h"
#include "view/object/effects.h"
#include "view/object/knock_up.h"
#include "view/object/model_look.h"
#include "view/object/music_box.h"

namespace VoView {

namespace {

// Fractions of a logic unit are dropped.
Vector3 FromLogicUnits(const Vector3& v) {
    // Beyond the range of int32_t the cast would be undefined, hence the clamp. 12.7 becomes 12
    // units and -12.7 becomes -12.
    const auto convert = [](float units) { return G::Int2Float(static_cast<int32_t>(Clamp(units, -2e9f, 2e9f))); };
    return {convert(v.x), convert(v.y), convert(v.z)};
}

}  // namespace

ObjViewComBase::ObjViewComBase(ObjView& owner, const SObjViewComBaseInit& init)
    : ObjViewCom(owner),
      mRadius(init.fRadius),
      mHeight(init.fHeight),
      mAnimSpeed(init.fAnimSpeed),
      m_nResID(init.nResID),
      m_mainObject(TheScene().Create("ObjView_" + std::to_string(owner.mID))) {
    SetPosition(FromLogicUnits(init.pos));
    SetDirection(FromLogicUnits(init.dir));
    if (init.bSetViewEnd) Listen(VoEventType::ViewEnd);
    // Loading comes last: Attach shows the model at m_mainObject, which must have its place by
    // then.
    LoadRes();
}

ObjViewComBase::~ObjViewComBase() {
    DropModel();
    if (m_mainObject) m_mainObject->Destroy();
}

void ObjViewComBase::Reset() {
    if (ObjIdentification* idf = mIdf()) {
        idf->ViewDefault();
        idf->SetVisible(true);
    }
    SetInnerObjPosition({});
}

bool ObjViewComBase::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    if (nSrcType == VoEventType::ViewEnd) mOwner.mInvalid = true;
    if (const auto* glow = As<SGrowEffectContext>(context); glow && mIdf()) mIdf()->GrowEffect(*glow);
    return true;
}

// ---- The place

Vector3 ObjViewComBase::mPosition() const {
    return m_mainObject ? m_mainObject->Position() : Vector3{};
}

void ObjViewComBase::SetPosition(const Vector3& position) {
    if (m_mainObject) m_mainObject->SetPosition(position);
}

Vector3 ObjViewComBase::mDirection() const {
    return m_mainObject ? m_mainObject->Forward() : Vector3{1, 1, 1};
}

void ObjViewComBase::SetDirection(const Vector3& direction) {
    if (m_mainObject) m_mainObject->SetRotation(LookRotation(direction));
}

float ObjViewComBase::mAngle() const {
    return m_mainObject ? m_mainObject->Euler().y : 0;
}

void ObjViewComBase::SetAngle(float angle) {
    if (m_mainObject) m_mainObject->SetEuler({0, angle, 0});
}

void ObjViewComBase::TurnBy(float angle) {
    if (m_mainObject) m_mainObject->Rotate({0, angle, 0});
}

// ---- The model

ObjIdentification* ObjViewComBase::mIdf() const {
    // m_idf can still be set after the model has gone back to its pool by itself, so the model is
    // asked for as well.
    return m_idf && mInnerObject() ? m_idf.Get() : nullptr;
}

SceneObject* ObjViewComBase::Mount(MountPoint point) const {
    const auto index = static_cast<size_t>(point);
    return index < m_mounts.size() && mInnerObject() ? m_mounts[index].Get() : nullptr;
}

Vector3 ObjViewComBase::MountPosition(MountPoint point) const {
    if (const SceneObject* mount = Mount(point)) return mount->Position();
    const SceneObject* model = mInnerObject();
    return model ? model->Position() : mPosition();
}

void ObjViewComBase::ChangeRes(uint32_t nResID) {
    // These go before the model does: the destructor of ObjViewComAnim sets the animator back, and
    // GetAnimator gives null once the model is dropped. Attach adds both anew if the new model has
    // what they need.
    mOwner.RemoveCom(ObjViewComType::FX);
    mOwner.RemoveCom(ObjViewComType::Anim);
    DropModel();
    m_nResID = nResID;
    LoadRes();
}

void ObjViewComBase::LoadRes() {
    // A view without a model is announced too, as is a failed load below, so that whoever waits
    // for the event can go on.
    if (m_nResID == 0) return AnnounceModel();
    // The event is only queued, so its listeners come after Attach. It is fired first, in case Attach throws.
    const auto onLoaded = [this](SceneObject& model) {
        AnnounceModel();
        Attach(model);
    };
    m_model.Load(m_nResID, onLoaded, [this] { AnnounceModel(); });
}

void ObjViewComBase::AnnounceModel() const {
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ObjResLoadDone, mOwner.mID);
}

void ObjViewComBase::Attach(SceneObject& model) {
    // The view's object may have gone while the model was loading; the model then goes back
    // unused.
    if (!m_mainObject) return m_model.Release();
    ShowAt(model, *m_mainObject);
    auto* animator = model.Get<Animator>();
    auto* controller = model.Get<AnimationEventController>();
    if (animator && controller) mOwner.AddCom<ObjViewComAnim>(*animator, *controller);
    m_idf = model.Get<ObjIdentification>();
    if (m_idf) {
        m_idf->SetObjType(mOwner.mType);
        m_idf->SetDefaultSkin();
        Listen(VoEventType::GrowEffect);
    }
    if (FindMounts(model)) mOwner.AddCom<ObjViewComFX>();
    if (G::ResTypeOf(m_nResID) == KyResType::SpellFX)
        if (auto* range = model.GetBelow<BulletViewRangeMono>()) range->SetOwner(mOwner);
    if (auto* box = model.Get<ObjDJMusicBoxMono>()) box->SetOwner(mOwner.mID);
    CloseReceiveShadows(model);
}

// Returns whether the model has any.
bool ObjViewComBase::FindMounts(SceneObject& model) {
    // If two share a mount point, the later one stands. A point outside the range of m_mounts
    // makes at() throw.
    const std::vector<KyMountPoint*> points = model.GetAllBelow<KyMountPoint>();
    for (const KyMountPoint* point : points)
        m_mounts.at(static_cast<size_t>(point->mMountPoint)) = point->Object();
    return !points.empty();
}

// The model's next user must not find it in the air.
void ObjViewComBase::DropModel() {
    // This step and the next reach the model through mInnerObject, so they must come before
    // Release.
    ClearYFly();
    if (ObjIdentification* idf = mIdf()) idf->ReleaseCombatMaterials();
    m_model.Release();
    m_idf = nullptr;
    m_mounts = {};
}

void ObjViewComBase::SetInnerObjPosition(const Vector3& position) {
    if (SceneObject* model = mInnerObject()) model->SetLocalPosition(position);
}

void ObjViewComBase::YFly(float speed, float g) {
    // A second throw in mid-air starts the same YFlyMono again instead of adding another.
    if (SceneObject* model = mInnerObject()) model->GetOrAdd<YFlyMono>().Init(speed, g);
}

void ObjViewComBase::ClearYFly() {
    const SceneObject* model = mInnerObject();
    YFlyMono* flight = model ? model->Get<YFlyMono>() : nullptr;
    // Without a flight, the model stays where SetInnerObjPosition has put it.
    if (!flight) return;
    flight->Destroy();
    SetInnerObjPosition({});
}

}  // namespace VoView
