/*
 * Moves the hook, the yo-yo and the lock, and ties them to other views with LentEffect lines.
 * Events from the logic set the stage or the targets, and InnerUpdate turns the stage into a step
 * in each frame. The lines last as long as the members that hold them, so destroying a bullet also
 * removes its effects from the views of others.
 */
#include "view/bullet/tethered.h"

#include "base/events/view_records.h"
#include "view/effect/bullet_models.h"
#include "view/object/base.h"
#include "view/object/effects.h"
#include "view/scene/scene_view.h"

namespace VoView {

namespace {

constexpr float yoyoTolerance = 0.1f;  // it snaps onto a target this near, and may pass one by this much
constexpr float lockHoverHeight = 2;

ObjViewComFX* EffectsOfView(const VoSceneView& scene, uint32_t nID) {
    const ObjView* view = scene.GetObjView(nID);
    return view ? view->mViewComFX : nullptr;
}

}  // namespace

// The effect is kept by host id and serial number, not by pointer, since the host's view may go
// before this object does. The number stays 0 if nothing was added, which tells the destructor
// that there is nothing to clear.
LentEffect::LentEffect(VoSceneView& scene, uint32_t nHostID, uint32_t nResID, std::optional<uint32_t> nOtherEndID)
    : m_scene(scene), m_nHostID(nHostID) {
    ObjViewComFX* host = EffectsOfView(scene, nHostID);
    if (!host || nResID == 0) return;
    std::optional<OCFXData> line;
    if (nOtherEndID) line = OCFXData{.mDataType = OCFXType::ConnectData, .mConnectData = {nHostID, *nOtherEndID}};
    m_nSerialNumber = VoSceneView::DrawSerialNumber();
    host->AddFX(m_nSerialNumber, nResID, line);
}

LentEffect::~LentEffect() {
    if (ObjViewComFX* host = EffectsOfView(m_scene, m_nHostID); host && m_nSerialNumber != 0)
        host->ClearFX(m_nSerialNumber);
}

// ---- The hook

ObjViewComBulletHook::ObjViewComBulletHook(ObjView& owner, const SObjViewComBulletHookInit& init)
    : ObjViewComBullet(owner, init),
      m_hook(init),
      m_line(SceneView(), init.nCreatorID, init.nLineResID, owner.mID),
      m_TargetPos(init.targetPos),
      m_CurSpeed(init.fForwardSpeed) {
    Listen(VoEventType::OnHit);
}

// A step points at the target of the frame before.
bool ObjViewComBulletHook::InnerUpdate(float deltaTime) {
    // Neither the target nor the speed is used while it holds, so an event can set the speed for
    // the way back ahead of time.
    if (m_stage == Stage::Hold) return true;
    const Vector3 from = Base().mPosition();
    const Vector3 dir = Normalized(m_TargetPos - from);
    // On the way back the target moves with the thrower, but keeps the height of the first target.
    // If he has no view, the last target stays.
    if (const ObjViewComBase* thrower = m_stage == Stage::Return ? SceneView().GetBase(m_bullet.nCreatorID) : nullptr)
        m_TargetPos =
            Flattened(thrower->mPosition() + thrower->mDirection() * m_hook.nOffset) + Axis3::up * m_TargetPos.y;
    const float way = m_CurSpeed * deltaTime;
    // A step that would pass the target ends on it. At speed 20 and 0.05 seconds the way is 1:
    // from 0.8 away it lands on the target, from 3 away it moves by 1.
    Base().SetPosition(Distance(from, m_TargetPos) < way ? m_TargetPos : from + dir * way);
    return true;
}

bool ObjViewComBulletHook::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* hit = As<SBulletHookHitViewContext>(context);
    if (!hit) return true;
    if (hit->nID != 0) ShowCatch(hit->nID);
    // No hit leads back to Throw. A further hit may turn a returning hook to Hold again, and the
    // latest hit also decides the speed.
    m_stage = hit->bStartBack && !hit->bSlipSelf ? Stage::Return : Stage::Hold;
    m_CurSpeed = hit->nID != 0 ? m_hook.fHitBackSpeed : m_hook.fMissBackSpeed;
    return true;
}

void ObjViewComBulletHook::ShowCatch(uint32_t nTargetID) const {
    // The effect on the target needs a view that can show effects, but the claw is told of the
    // catch in either case.
    if (EffectsOfView(SceneView(), nTargetID)) Execute(nTargetID);
    const SceneObject* model = Base().mInnerObject();
    if (HookBulletView* claw = model ? model->Get<HookBulletView>() : nullptr) claw->OnHit(nTargetID);
}

// ---- The yo-yo

ObjViewComBulletYoyo::ObjViewComBulletYoyo(ObjView& owner, const SObjViewComBulletYoyoInit& init)
    : ObjViewComBullet(owner, init),
      m_yoyo(init),
      m_line(SceneView(), init.nCreatorID, init.nLineResID, owner.mID),
      m_BasePosition(Base().mPosition()) {
    Listen(VoEventType::BulletYoyoBack);
}

bool ObjViewComBulletYoyo::InnerUpdate(float deltaTime) {
    // This comes before the search for the ball, so a waiting yo-yo outlasts the ball's view. A
    // moving one needs the ball even on its way back.
    if (m_MoveType == EMoveType::Delay) return true;
    const std::optional<Vector3> ball = BallPosition(m_yoyo.nBallID);
    if (!ball) return false;
    const bool isBack = m_MoveType == EMoveType::Back;
    const Vector3 from = Base().mPosition();
    const Vector3 toTarget = (isBack ? m_BasePosition : *ball) - from;
    const float distance = Length(toTarget);
    const float way = (isBack ? m_yoyo.fBackSpeed : m_yoyo.fForwardSpeed) * deltaTime;
    // From a distance of 1, a way of 1.2 would pass the target by 0.2, so it snaps. A way of 1.05
    // passes it by 0.05, which is allowed, and the next frame finds it within the tolerance and
    // snaps.
    const bool snaps = distance < yoyoTolerance || way - distance > yoyoTolerance;
    Base().SetPosition(from + Normalized(toTarget) * (snaps ? distance : way));
    Base().SetDirection(toTarget);
    return true;
}

bool ObjViewComBulletYoyo::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* stage = As<SBulletYoyoBackContext>(context);
    const EMoveType type = stage ? static_cast<EMoveType>(stage->moveType) : EMoveType::None;
    // Other contexts count as None, and None and Forward leave the stage as it is. The enum's
    // numbers must match those that the logic sends in moveType.
    if (type == EMoveType::Delay || type == EMoveType::Back) m_MoveType = type;
    // Without a view of the ball the stage still changes to Delay, but the yo-yo stays in place
    // and shows no effect.
    if (const std::optional<Vector3> ball = BallPosition(m_yoyo.nBallID); ball && type == EMoveType::Delay) {
        Base().SetPosition(*ball);
        Explode(m_yoyo.nDelayFXID);
    }
    return true;
}

// ---- The lock

ObjViewComBulletLockInRange::ObjViewComBulletLockInRange(ObjView& owner, const SObjViewComBulletLockInRangeInit& init)
    : ObjViewComBullet(owner, init), m_lock(init), m_line(SceneView(), init.nCreatorID, init.nLineFXID, owner.mID) {
    Listen(VoEventType::BulletLockInRange);
}

bool ObjViewComBulletLockInRange::InnerUpdate(float /*deltaTime*/) {
    // Replaces the height alone: (3, 7, 4) becomes (3, 2, 4).
    Base().SetPosition(Flattened(Base().mPosition()) + Axis3::up * lockHoverHeight);
    return true;
}

bool ObjViewComBulletLockInRange::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* change = As<SBulletLockInRangeContext>(context);
    if (!change) return true;
    // Shows once for each event that adds, however many targets it names.
    if (change->bAdd) Explode(m_lock.nGroundFXID);
    for (const uint32_t nID : change->nTargetIDs)
        AddFXToTarget(nID, change->bAdd);
    return true;
}

void ObjViewComBulletLockInRange::AddFXToTarget(uint32_t nTargetID, bool bAdd) {
    // Erasing destroys the old effects, which takes them off the target. That is all a release
    // needs, and it keeps a second catch of the same target from doubling them.
    m_DragObjDic.erase(nTargetID);
    if (!bAdd || m_lock.nLineFXID == 0) return;
    // A LentEffect can be neither copied nor moved, so it is built in place in a list, whose
    // elements stay where they are.
    std::list<LentEffect>& effects = m_DragObjDic[nTargetID];
    effects.emplace_back(SceneView(), nTargetID, m_lock.nLineFXID, mOwner.mID);
    effects.emplace_back(SceneView(), nTargetID, m_lock.nRingFXID);
}

}  // namespace VoView
