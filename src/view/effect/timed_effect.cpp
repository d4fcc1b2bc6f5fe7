/*
 * Runs the life of pooled effects. OnFrame counts the time and raises mNeedExit, and the next
 * frame calls Release, which tells the owner and unloads the object; ResReset clears the traces of
 * one use before the next. ExpectEffect checks a loaded instance for its KyParticleMono, and the
 * last two components turn an object to the camera and size a bullet's range.
 */
#include "view/effect/timed_effect.h"

#include "base/log.h"
#include "engine/assets/settings.h"
#include "engine/effects/particles.h"
#include "engine/render/camera.h"
#include "media/resource/manager.h"
#include "view/object/obj_view.h"

namespace VoView {

void KyParticleMono::Declare(Settings& settings) {
    settings.Add("mMountPoint", mMountPoint);
    settings.Expect(mMountPoint.size() <= static_cast<size_t>(MountPoint::Max), "mMountPoint", "at most 12 places");
    settings.Add("mTimeLength", mTimeLength);
    settings.Add("mRealTime", mRealTime);
    settings.Add("lookCamera", lookCamera);
}

void KyParticleMono::OnFrame() {
    if (mNeedExit) return Release(true);
    if (mTimeLength <= 0) return;
    m_fTimePass += FrameTime::deltaTime;
    mNeedExit = m_fTimePass >= mTimeLength;
}

void KyParticleMono::Release(bool bSelf) {
    // The callback comes before Unload, because ResReset forgets m_Callback.
    if (bSelf && m_Callback) m_Callback->OnKyPRelease(*this);
    VoMedia::VoResManager::Instance().Unload(Object(), false);
}

void KyParticleMono::SetVisible(bool isVisible) {
    m_bIsCurVisible = isVisible;
    // Inactive parts are included, or one that is activated later would show in a hidden effect.
    for (Renderer* renderer : Object().GetAllBelow<Renderer>(Inactive::Include))
        renderer->SetEnabled(isVisible);
}

void KyParticleMono::ResReset() {
    m_Callback = nullptr;
    m_fTimePass = 0;
    mNeedExit = false;
    // An effect that was hidden must not come out of the pool invisible. The check spares the
    // others the walk over their renderers.
    if (!m_bIsCurVisible) SetVisible(true);
}

KyParticleMono* ExpectEffect(VoMedia::HeldInstance& held, std::string_view szLoader) {
    const SceneObject* instance = held.Get();
    if (!instance) return nullptr;
    if (auto* effect = instance->Get<KyParticleMono>()) return effect;
    // Logged before the release, while the instance and its name can still be read.
    TRACE::LogError("{0}::OnEventExecute [IKyParticle] is NULL, Res ID={1}, name={2}", szLoader, held.ResID(),
                    instance->Name());
    held.Release();
    return nullptr;
}

// ---- FXLookAtCamera

void FXLookAtCamera::OnFrame() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Vector3 toCamera = camera->Object().Position() - Object().Position();
    const float angle = Angle(Vector3{0, 0, -1}, Flattened(toCamera));
    const Vector3 euler = Object().Euler();
    // The angle has no sign, so the side comes from x. For a camera straight toward +x it is a
    // quarter turn, and the object turns by minus that, which points its -z to +x.
    Object().SetEuler({euler.x, toCamera.x < 0 ? angle : -angle, euler.z});
}

// ---- BulletViewRangeMono

void BulletViewRangeMono::SetRange(float nRange) {
    if (auto* particles = Object().Get<Particles>()) particles->mSizeFactor = nRange;
}

void BulletViewRangeMono::SetOwner(const ObjView& view) {
    // The range is a radius and SetRange takes a diameter, so 1.5 becomes 3. Components that are
    // null or have no range are passed over; if several have one, the last counts.
    for (const auto& com : view.mComList())
        if (const auto range = com ? com->ViewRange() : std::nullopt) SetRange(G::Int2Float(*range) * 2);
}

}  // namespace VoView
