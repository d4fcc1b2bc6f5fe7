/*
 * Owns the views of the running match and the state that opens and closes with it. A list keeps
 * the views in order, a map finds them by id, and RemoveDeleted takes those on the delete list out
 * of both. View updates and resets run inside Uninterrupted, and SwitchTo puts off a Start or End
 * that arrives meanwhile. The remaining methods look up a view by id and pass the request to one
 * of its components, or do nothing if that is missing.
 */
#include "view/scene/scene_view.h"

#include <algorithm>
#include <utility>

#include "base/guarded_call.h"
#include "media/audio/manager.h"
#include "view/camera/screen_effects.h"
#include "view/object/animation.h"
#include "view/object/base.h"
#include "view/object/model_look.h"
#include "view/scene/reactions.h"
#include "world/match_world.h"
#include "world/object/obj.h"

namespace VoView {

// The constructor and destructor are defined here because the header only declares SceneReactions
// and CameraFXEffectManager, and a unique_ptr needs the complete type to delete its object.
VoSceneView::VoSceneView() = default;
VoSceneView::~VoSceneView() = default;

VoSceneView& VoSceneView::Instance() {
    // The object is made on the heap and never deleted, so its destructor can't run at exit, when
    // other statics may be gone.
    static VoSceneView& view = *new VoSceneView;
    return view;
}

// ---- From match to match

void VoSceneView::Start(MatchWorld& match) {
    SwitchTo(&match);
}

void VoSceneView::End() {
    SwitchTo(nullptr);
}

void VoSceneView::SwitchTo(MatchWorld* match) {
    // Only the last request counts. If a script calls End and then Start for match B, m_nextOwner
    // ends up as B, and the later switch closes the old match and opens B.
    if (m_isWorking) {
        m_nextOwner = match;
        return;
    }
    if (m_owner) Close();
    if (match) Open(*match);
}

void VoSceneView::Open(MatchWorld& match) {
    m_owner = &match;
    m_reactions = std::make_unique<SceneReactions>(*this);
    m_cameraFX = std::make_unique<CameraFXEffectManager>(match.mLocal.mLocalID);
    UpdateCenter::Instance().Push(*this, "VoSceneView");
    RestartViewSerials();
}

// The newest view goes first, so that a bullet still finds the hero on whom it shows an effect.
void VoSceneView::Close() {
    // RemoveDeleted destroys views in the order of m_DeleteList, so this backward walk is what
    // sets the order.
    for (auto view = m_ViewList.rbegin(); view != m_ViewList.rend(); ++view)
        m_DeleteList.push_back(view->get());
    RemoveDeleted();
    mEffects.ClearFX();
    m_cameraFX = nullptr;
    // The member is null already while End runs, and the object itself is destroyed after that
    // call.
    std::exchange(m_reactions, nullptr)->End();
    UpdateCenter::Instance().Pop(*this);
    // Cleared last, because Match() dereferences it and views or reactions may still need it while
    // they are being taken down.
    m_owner = nullptr;
}

void VoSceneView::Uninterrupted(const std::function<void()>& work) {
    // Calls can nest. An inner one restores true, so only the outermost carries out a delayed
    // switch.
    const bool wasWorking = std::exchange(m_isWorking, true);
    GuardedCall("VoSceneView", "Uninterrupted", std::cref(work));
    m_isWorking = wasWorking;
    // An empty optional means that nobody asked, while one that holds null means End. It is
    // emptied before SwitchTo runs, so the request can't be carried out twice.
    if (!m_isWorking && m_nextOwner) SwitchTo(*std::exchange(m_nextOwner, std::nullopt));
}

const SScpClient& VoSceneView::Client() const {
    return *m_owner->mClientScheme;
}

// ---- Views

// Each view is guarded by itself, so that one that throws doesn't stop those after it.
bool VoSceneView::Update() {
    m_reactions->Update();
    Uninterrupted([this] {
        // An index is used because an update may add views and make the vector reallocate; views
        // added this way are stepped in the same pass. Once a switch is waiting, the remaining
        // views are skipped.
        for (size_t index = 0; index < m_ViewList.size() && !m_nextOwner; ++index) {
            ObjView& view = *m_ViewList[index];
            // Invalid views are only collected here, since erasing them now would shift the
            // indices of the loop.
            if (view.mInvalid)
                m_DeleteList.push_back(&view);
            else
                GuardedCall("ObjView", "Update", [&] { view.Update(FrameTime::deltaTime); });
        }
        RemoveDeleted();
    });
    return true;
}

void VoSceneView::Reset() {
    Uninterrupted([this] {
        mEffects.ClearFX();
        for (const auto& view : m_ViewList) {
            GuardedCall("ObjView", "Reset", [&] { view->Reset(); });
            if (!view->mDontDestroy) m_DeleteList.push_back(view.get());
        }
        RemoveDeleted();
    });
}

void VoSceneView::ResetWithId(uint32_t nID) {
    if (ObjView* view = GetObjView(nID)) Uninterrupted([view] { view->Reset(); });
}

// A view is destroyed only once nobody can find it.
void VoSceneView::RemoveDeleted() {
    for (const ObjView* view : m_DeleteList) {
        // The delete list must name a view once at most, and only views that are still in
        // m_ViewList, because place is dereferenced next.
        const auto place = std::ranges::find(m_ViewList, view, &std::unique_ptr<ObjView>::get);
        const std::unique_ptr<ObjView> removed = std::move(*place);
        m_ViewList.erase(place);
        m_viewsByID.erase(removed->mID);
        std::erase(m_ballIDs, removed->mID);
    }
    m_DeleteList.clear();
}

bool VoSceneView::IsFree(const Obj& obj) const {
    if (!GetObjView(obj.mID)) return true;
    TRACE::LogError("VoSceneView::AddView the object has a view already, id={0}", obj.mID);
    return false;
}

ObjView& VoSceneView::AddView(const SObjViewInit& init) {
    ObjView& view = *m_ViewList.emplace_back(std::make_unique<ObjView>(*this, init));
    // The pointer stays good when the vector grows, since only the unique_ptr moves and not the
    // view.
    m_viewsByID[init.nID] = &view;
    return view;
}

ObjView* VoSceneView::GetObjView(uint32_t nID) const {
    const auto found = m_viewsByID.find(nID);
    return found == m_viewsByID.end() ? nullptr : found->second;
}

ObjViewComBase* VoSceneView::GetBase(uint32_t nID) const {
    const ObjView* view = GetObjView(nID);
    return view ? view->mViewComBase : nullptr;
}

ObjView* VoSceneView::mControlView() const {
    if (!m_owner) return nullptr;
    const LocalPlayer& player = m_owner->mLocal;
    return GetObjView(player.mControlTmpObj ? player.mControlTmpObj->mID : player.mLocalID);
}

// ---- Effects and sounds

uint32_t VoSceneView::AddFX(uint32_t nResID, const Vector3& pos, const Vector3& dir) {
    // A number is drawn and returned even for the resource id 0, which stores no entry; clearing
    // such a number does nothing.
    const uint32_t nSerialNumber = DrawSerialNumber();
    mEffects.AddFX(nSerialNumber, nResID, pos, dir);
    return nSerialNumber;
}

void VoSceneView::PlayAudioAtScenePoint(uint32_t nAudioID, Vector3 scenePos) {
    VoMedia::VoAudioManager::Instance().ScenePlay(nAudioID, scenePos, {}, false);
}

// ---- What the match asks for directly

void VoSceneView::SetPosition(uint32_t nID, Vector3 position) {
    if (ObjViewComBase* base = GetBase(nID)) base->SetPosition(position);
}

std::optional<Vector3> VoSceneView::GetPosition(uint32_t nID, bool bOfModel) const {
    const ObjViewComBase* base = GetBase(nID);
    // A request for the model's position gets no value while there is no model, rather than
    // falling back to the base position.
    if (!base || (bOfModel && !base->mInnerObject())) return std::nullopt;
    return bOfModel ? base->mInnerObject()->Position() : base->mPosition();
}

void VoSceneView::SetVisible(uint32_t nID, bool bVisible) {
    if (const ObjView* view = GetObjView(nID); view && view->mIdf()) view->mIdf()->SetVisible(bVisible);
}

void VoSceneView::ResetLook(uint32_t nID) {
    if (const ObjView* view = GetObjView(nID); view && view->mIdf()) view->mIdf()->ViewDefault();
}

void VoSceneView::SetAnimParameter(uint32_t nID, const std::string& szName, bool bValue) {
    if (const ObjView* view = GetObjView(nID); view && view->mViewComAnim)
        view->mViewComAnim->SetAnimParameter(szName, bValue);
}

void VoSceneView::ResetCameraFX() {
    // The manager exists only between Open and Close, so a call between matches does nothing.
    if (m_cameraFX) m_cameraFX->Reset();
}

void VoSceneView::ReleaseCameraFX() {
    if (m_cameraFX) m_cameraFX->Release();
}

}  // namespace VoView
