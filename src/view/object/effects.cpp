/*
 * Loads effects for a view, hangs them on its model and holds their instances by serial number
 * until they end or are cleared. Load enters a holder in m_FXList before anything has come, and
 * OnLoaded finds it again by its number. It then either attaches the instance and its copies to
 * the mount points or hands it over to the scene's effects. A copy that ends by itself reports to
 * OnKyPRelease, which takes out its holder.
 */
#include "view/object/effects.h"

#include <utility>

#include "base/log.h"
#include "engine/render/camera.h"
#include "engine/scene/scene.h"
#include "view/effect/line_effects.h"
#include "view/object/base.h"
#include "view/object/role_ring.h"
#include "view/scene/scene_view.h"

namespace VoView {

namespace {

constexpr float hitPointDistance = 2;

// As ExpectEffect, and it must name a mount point.
const KyParticleMono* ExpectMountedEffect(VoMedia::HeldInstance& held, std::string_view szLoader) {
    // A null from ExpectEffect is passed on without a second message. OnLoaded relies on the list
    // not being empty when it takes the first point.
    const KyParticleMono* effect = ExpectEffect(held, szLoader);
    if (!effect || !effect->mMountPoint.empty()) return effect;
    TRACE::LogError("{0}::OnEventExecute [MountPoints] is NULL, Res ID={1}, name={2}", szLoader, held.ResID(),
                    effect->Object().Name());
    return nullptr;
}

void ConnectViews(const SceneObject& effect, const OCFXData& data) {
    if (data.mDataType != OCFXType::ConnectData) return;
    if (auto* line = effect.Get<ILineConnectMono>())
        line->mConnectID = data.mConnectData;
    else
        TRACE::LogError("ObjViewComFX::AddFX LineConnectMono Is NULL, fx Name={0}", effect.Name());
}

}  // namespace

ObjViewComFX::ObjViewComFX(ObjView& owner) : ObjViewCom(owner), m_getHit(TheScene().Create("fx_gethit")) {
    m_getHit->SetParent(Base().mInnerObject(), Keep::Local);
    if (owner.mType == ObjType::Role || owner.mIsFollowObj) m_RoleRing = std::make_unique<RoleRing>(*this);
}

ObjViewComFX::~ObjViewComFX() {
    Clear();
    // The object hangs below the model and may have gone with it, hence the test.
    if (m_getHit) m_getHit->Destroy();
}

void ObjViewComFX::Reset() {
    Clear();
    if (m_RoleRing) m_RoleRing->Reset();
}

void ObjViewComFX::Update(float /*deltaTime*/) {
    // Comes before the early return, so that the ring is updated also without a body mount or a
    // camera.
    if (m_RoleRing) m_RoleRing->Update();
    const SceneObject* body = Base().Mount(MountPoint::Body);
    const Camera* camera = Camera::Main();
    if (!m_getHit || !body || !camera) return;
    const Vector3 from = body->Position();
    // With the body at (0, 1, 0) and the camera at (0, 1, -10), the point lies at (0, 1, -2).
    m_getHit->SetPosition(from + Normalized(camera->Object().Position() - from) * hitPointDistance);
}

Vector3 ObjViewComFX::mBodyPos() const {
    return Base().MountPosition(MountPoint::Body);
}

// ---- Adding

void ObjViewComFX::AddFX(uint32_t nSerialNumber, uint32_t nResID, const std::optional<OCFXData>& mData) {
    OnShown connect;
    // The data is copied into the function, since the effect may come long after the caller's
    // record is gone.
    if (mData) connect = [data = *mData](const SceneObject& copy) { ConnectViews(copy, data); };
    Load(nSerialNumber, nResID, std::move(connect), fxLoaderName);
}

uint32_t ObjViewComFX::ShowFX(uint32_t nResID, OnShown onShown, std::string_view szLoader) {
    // The number is drawn even for the id 0, and then stands for no effect.
    const uint32_t nSerialNumber = VoSceneView::DrawSerialNumber();
    Load(nSerialNumber, nResID, std::move(onShown), szLoader);
    return nSerialNumber;
}

void ObjViewComFX::Load(uint32_t nSerialNumber, uint32_t nResID, OnShown onShown, std::string_view szLoader) {
    if (nResID == 0) return;
    ClearFX(nSerialNumber);
    // The holder must be in the map before the load starts, because both callbacks look for the
    // entry by its number. ClearFX has removed any older one, so this is the first in its list.
    VoMedia::HeldInstance& first = *m_FXList[nSerialNumber].emplace_back(std::make_unique<VoMedia::HeldInstance>());
    first.Load(
        nResID,
        [this, nSerialNumber, onShown = std::move(onShown), szLoader](SceneObject&) {
            OnLoaded(nSerialNumber, onShown, szLoader);
        },
        [this, nSerialNumber] { ClearFX(nSerialNumber); });
}

void ObjViewComFX::OnLoaded(uint32_t nSerialNumber, const OnShown& onShown, std::string_view szLoader) {
    Copies& copies = m_FXList.at(nSerialNumber);
    const KyParticleMono* effect = ExpectMountedEffect(*copies.front(), szLoader);
    if (!effect || !Base().mInnerObject()) return ClearFX(nSerialNumber);
    const std::vector<MountPoint>& points = effect->mMountPoint;
    // Only the first point is tested for Max. onShown is not called for an effect that goes to the
    // scene.
    if (points.front() == MountPoint::Max) return PlaceInScene(nSerialNumber, effect->Object());

    Attach(nSerialNumber, effect->Object(), points.front());
    // The loaded instance serves the first point, so three points need two more copies. If one
    // can't be made, the remaining points go without, and those already attached stay.
    for (size_t index = 1; index < points.size(); ++index) {
        auto further = std::make_unique<VoMedia::HeldInstance>();
        SceneObject* copy = further->TakeAnother(*copies.front());
        if (!copy) break;
        copies.push_back(std::move(further));
        Attach(nSerialNumber, *copy, points[index]);
    }
    if (onShown) onShown(effect->Object());
}

void ObjViewComFX::PlaceInScene(uint32_t nSerialNumber, SceneObject& instance) {
    // The holder is moved out before the entry is erased, which would otherwise take the instance
    // with it. It is activated last, when it already stands in its place.
    SceneView().mEffects.SetFX(nSerialNumber, std::move(m_FXList.at(nSerialNumber).front()));
    ClearFX(nSerialNumber);
    instance.SetPosition(Base().mPosition());
    instance.SetRotation(LookRotation(Base().mDirection()));
    instance.SetActive(true);
}

void ObjViewComFX::Attach(uint32_t nSerialNumber, SceneObject& copy, MountPoint point) {
    auto& effect = *copy.Get<KyParticleMono>();
    effect.mSerialNumber = nSerialNumber;
    effect.SetCallback(this);
    if (m_isHidden && effect.mTimeLength <= 0) effect.SetVisible(false);
    SceneObject* mount = point == MountPoint::GetHit ? m_getHit.Get() : Base().Mount(point);
    ShowAt(copy, mount ? *mount : *Base().mInnerObject());
}

// ---- Effects that are there

SceneObject* ObjViewComFX::GetFX(uint32_t nSerialNumber) const {
    const auto found = m_FXList.find(nSerialNumber);
    return found == m_FXList.end() ? nullptr : found->second.front()->Get();
}

void ObjViewComFX::SetFXScale(uint32_t nSerialNumber, const Vector3& scale) {
    const auto found = m_FXList.find(nSerialNumber);
    if (found == m_FXList.end()) return;
    // Reaches only the copies that are there; a holder that is still loading has none.
    for (const auto& held : found->second)
        if (SceneObject* copy = held->Get()) copy->SetLocalScale(scale);
}

void ObjViewComFX::SetVisible(bool isVisible) {
    m_isHidden = !isVisible;
    for (const auto& [nSerialNumber, copies] : m_FXList)
        for (const auto& held : copies)
            if (SceneObject* copy = held->Get()) copy->Get<KyParticleMono>()->SetVisible(isVisible);
}

void ObjViewComFX::OnKyPRelease(KyParticleMono& effect) {
    const auto found = m_FXList.find(effect.mSerialNumber);
    // The entry may have been cleared already. Otherwise only the holder of this copy goes, and
    // the entry follows with its last one, so that no list stays empty.
    if (found == m_FXList.end()) return;
    std::erase_if(found->second, [&](const auto& held) { return held->Get() == &effect.Object(); });
    if (found->second.empty()) m_FXList.erase(found);
}

}  // namespace VoView
