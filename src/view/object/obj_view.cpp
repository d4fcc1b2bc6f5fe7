/*
 * Steps one object's view and carries out the commands sent to its id. The table from
 * ViewCommands() serves twice: the constructor subscribes by it, and OnEventExecute picks from it
 * what to run. Components sit in a table by type; Enlist and RemoveCom keep the typed shortcut
 * pointers in step with it, and a separate list names the types that need Update.
 */
#include "view/object/obj_view.h"

#include <algorithm>

#include "view/ball/ball.h"
#include "view/object/animation.h"
#include "view/object/audio.h"
#include "view/object/base.h"
#include "view/object/camp.h"
#include "view/object/commands.h"
#include "view/object/effects.h"
#include "view/object/skin.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"
#include "world/object/registry.h"

namespace VoView {

ObjView::ObjView(VoSceneView& ownerSceneView, const SObjViewInit& init)
    : mOwnerSceneView(ownerSceneView),
      mID(init.nID),
      mType(init.nType),
      mDontDestroy(init.bDontDestroy),
      mIsLocalClient(init.bIsLocalClient),
      mIsFollowObj(init.bFollow),
      mCreateID(init.nCreateID) {
    for (const ViewCommandKind& kind : ViewCommands())
        if (kind.IsFor(mType)) m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::ObjView, kind.type, mID);
}

ObjView::~ObjView() {
    mActionManager.Release();
    for (size_t index = m_ComList.size(); index-- > 0;)
        RemoveCom(static_cast<ObjViewComType>(index));
}

// A component may add and remove others, so the list is walked by index.
void ObjView::Update(float deltaTime) {
    // The scale is at least 1, so it can't divide by zero. At 4, a step of 0.02 s becomes 0.005 s
    // for actions and components alike.
    deltaTime /= static_cast<float>(m_nTimeScale);
    mActionManager.Update(deltaTime);
    // RemoveCom leaves the type in this list, so a slot may be empty. A component added again
    // takes its old place in the order.
    for (size_t index = 0; index < m_ComUpdateList.size(); ++index)  // NOLINT(modernize-loop-convert)
        if (const auto& com = m_ComList[static_cast<size_t>(m_ComUpdateList[index])]) com->Update(deltaTime);
}

void ObjView::Reset() {
    mActionManager.Reset();
    for (const auto& com : m_ComList)
        if (com) com->Reset();
}

// The match may end during a command, and this view with it once the command is done.
bool ObjView::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    mOwnerSceneView.Uninterrupted([&] {
        for (const ViewCommandKind& kind : ViewCommands())
            if (kind.type == nSrcType && kind.IsFor(mType)) kind.execute(*this, context);
    });
    return true;
}

void ObjView::SetBulletTime(bool bStart, int32_t nTimeScale) {
    // Set before the event goes out, so that listeners already read the new scale.
    m_nTimeScale = bStart ? std::max(nTimeScale, 1) : 1;
    const VoEventType type = bStart ? VoEventType::BulletTimeStart : VoEventType::BulletTimeEnd;
    EventEngine::Instance().FireExecute(VoEventID::ObjView, type, mID, nullptr, false);
}

const VoWorld::Obj* ObjView::LogicObj() const {
    return mOwnerSceneView.Match().mObjManager->Get(mID);
}

ObjIdentification* ObjView::mIdf() const {
    return mViewComBase ? mViewComBase->mIdf() : nullptr;
}

bool ObjView::IsSameCampWithLocal() const {
    return !mViewComCamp || !mViewComCamp->IsEnemy(mOwnerSceneView.Match().mLocal.mLocalCamp);
}

void ObjView::ShowFX(uint32_t nResID) const {
    if (mViewComFX && nResID != 0) mViewComFX->ShowFX(nResID);
}

void ObjView::PlayAudio(uint32_t nAudioID) const {
    if (mViewComAudio && nAudioID != 0) mViewComAudio->PlayAudio(nAudioID);
}

// ---- Components

void ObjView::Enlist(ObjViewComType type, std::unique_ptr<ObjViewCom> com, bool needsUpdate) {
    // The raw pointer must be taken before the move empties com. The search below keeps a type
    // from being listed twice, which would step its component twice a frame.
    SetShortcut(type, com.get());
    m_ComList[static_cast<size_t>(type)] = std::move(com);
    if (needsUpdate && std::ranges::find(m_ComUpdateList, type) == m_ComUpdateList.end())
        m_ComUpdateList.push_back(type);
}

void ObjView::RemoveCom(ObjViewComType type) {
    // Cleared first, so that the view no longer offers a component while it is being destroyed.
    SetShortcut(type, nullptr);
    m_ComList[static_cast<size_t>(type)].reset();
}

void ObjView::SetShortcut(ObjViewComType type, ObjViewCom* com) {
    // Com comes from the type of the shortcut, and only the one whose mType matches is written.
    // The cast is unchecked: it relies on AddCom passing Com::mType together with a Com. A new
    // shortcut needs its own line below, or it stays null.
    const auto offer = [&]<class Com>(Com*& shortcut) {
        if (type == Com::mType) shortcut = static_cast<Com*>(com);
    };
    offer(mViewComBase);
    offer(mViewComCamp);
    offer(mViewComAnim);
    offer(mViewComFX);
    offer(mViewComBall);
    offer(mViewComAudio);
    offer(mViewComSkin);
}

}  // namespace VoView
