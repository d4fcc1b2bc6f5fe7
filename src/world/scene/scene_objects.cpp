/*
 * Gives scene objects their behaviour: props, keepers, waypoints, portals and buff zones. A Create
 * casts the general record to its own kind, copies what it needs and, except for props and
 * waypoints, builds its collision shape at once. A prop waits for its delay and a waypoint has no
 * shape but measures the distance itself. Touches and hits come back through callbacks, while
 * timed ends are found in Update, which marks the owner invalid. Components keep a pointer to
 * their shape so that they can mark it invalid when it has to go.
 */
#include "world/scene/scene_objects.h"

#include "base/events/event.h"
#include "base/events/object_records.h"
#include "base/events/view_records.h"
#include "base/log.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/creation_records.h"
#include "world/hero/chips.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/areas.h"
#include "world/pitch/pitch.h"
#include "world/pitch/walls.h"
#include "world/scene/portals.h"
#include "world/scene/prop_zone.h"
#include "world/scene_view.h"

namespace VoWorld {

namespace {

// Fills in what circle and rectangle zones share. The caller sets the zone's size before this, so
// that it is there when Init runs, and hands the result to Put with the time length.
std::shared_ptr<Collision> OpenZone(std::shared_ptr<SceneBuffCollisionInAndOut> zone, const Obj& owner,
                                    const SObjComSceneBuffInit& init) {
    MatchWorld& match = *owner.mOwnerDungeon;
    zone->nHomeBuff = init.nHomeBuff;
    zone->nAwayBuff = init.nAwayBuff;
    zone->Init(0, 0, owner.mComBase->mPosition, owner.mComBase->mDirection, init.nBallSpeed, false,
               match.mGroundManager.get(), match.mCurSerialNumber());
    return zone;
}

}  // namespace

bool ObjComSceneProp::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComScenePropInit*>(ci);
    // A null record or one of another kind ends here, before a field is changed.
    if (!init) return false;
    m_nHomeBuff = init->nHomeBuff;
    m_nAwayBuff = init->nAwayBuff;
    m_nBallSpeed = init->nBallSpeed;
    m_nResID = init->nResID;
    m_nChipID = init->nChipID;
    m_nDelay = init->nDelay;
    m_nRadius = init->nRadius;
    ISceneView* view = mOwner->mOwnerSceneView();
    if (view && init->nAudioID != 0) view->PlayAudioAtScenePoint(init->nAudioID, G::JV2V(mOwner->mComBase->mPosition));
    return true;
}

void ObjComSceneProp::Update(uint32_t nDeltaTime) {
    m_nDelayPass += nDeltaTime;
    // Offer has to run once only. Testing m_Collision instead of m_bAdd would offer the prop again
    // after it was taken, because DropArea clears that pointer.
    if (m_nDelayPass >= m_nDelay && !m_bAdd) Offer();
    if (m_bRemove) mOwner->mInvalid = true;
}

void ObjComSceneProp::Offer() {
    m_bAdd = true;
    MatchWorld& match = *mOwner->mOwnerDungeon;
    m_Collision = std::make_shared<CollisionSceneProp>();
    m_Collision->mOnHitCallback = this;
    m_Collision->Init(mOwner->mComBase->mPosition, mOwner->mComBase->mDirection, 0, m_nRadius,
                      match.mGroundManager.get(), match.mCurSerialNumber());
    match.mGroundManager->AddCollision(m_Collision);
    match.mObjManager->AddSceneProp(mOwner, true);
}

bool ObjComSceneProp::OnObjHit(MoveStep& step) {
    Obj& obj = step.obj;
    m_bRemove = true;
    // The area is closed before the rewards go out, so whatever the buffs and events set off finds
    // m_Collision already empty.
    DropArea();
    const bool isBall = obj.mType == ObjType::Ball;
    if (isBall) obj.mComBall->AddAffixAcceleration(m_nBallSpeed);
    // The ball gets the speed, its last holder the rest. With no such holder the prop is still
    // used up.
    Obj* taker = isBall ? mOwner->mOwnerDungeon->mObjManager->Get(obj.mComBall->mLastHolderID) : &obj;
    if (taker) Give(*taker);
    mOwner->FireView(VoEventType::ViewEnd);
    // A hero with no extra range had to touch the prop itself, so nothing flies to him.
    if (!isBall && obj.mComProp->Get(ObjPropID::PickupScenePropRange) > 0) FlyTo(obj);
    return true;
}

void ObjComSceneProp::Give(Obj& obj) {
    const TeamType team = obj.mComCamp->mTeam;
    // Any team other than Home and None gets the away list. None skips the buffs alone: the
    // pick-up event and the chip don't depend on a team.
    if (team != TeamType::None) {
        for (const uint32_t nBuffID : team == TeamType::Home ? m_nHomeBuff : m_nAwayBuff) {
            if (!obj.mComBuff->AddNew(nBuffID, 0))
                TRACE::LogError("ObjComSceneProp::AddBuff buff != null, Buff ID={0}", nBuffID);
        }
    }
    SObjPickUpScenePropContext context;
    context.nID = obj.mID;
    context.nPropID = mOwner->mID;
    mOwner->mOwnerDungeon->mEventEngine->FireExecute(VoEventID::Obj, VoEventType::ObjPickUpSceneProp, 0, context);
    if (m_nChipID != 0 && obj.mSceneEpigraph) obj.mSceneEpigraph->AddChip(m_nChipID);
}

// What is seen of a prop that was taken from afar. It does nothing.
void ObjComSceneProp::FlyTo(const Obj& obj) const {
    SObjComBulletTrackInit init;
    init.nSpeed = 20000;
    init.nResID = m_nResID;
    init.nRadius = G::UNIT;
    init.nTargetID = obj.mID;
    mOwner->mOwnerDungeon->CreateBullet(ObjComType::BulletTrack, mOwner->mComBase->mPosition, {}, init);
}

void ObjComSceneProp::DropArea() {
    if (m_Collision) m_Collision->mInvalid = true;
    m_Collision = nullptr;
}

void ObjComSceneProp::OnDelete() {
    mOwner->mOwnerDungeon->mObjManager->AddSceneProp(mOwner, false);
    DropArea();
}

bool ObjComSceneKeeper::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComSceneKeeperInit*>(ci);
    if (!init) return false;
    m_nWidth = init->nWidth;
    m_nHeight = init->nHeight;
    m_nCamp = init->nCamp;
    CreateCollision();
    return true;
}

// Builds the wall from the stored sizes, so that Reset can call it again without the record. With
// m_nWidth 0 and m_nHeight 800 it is a circle of radius 800; with m_nWidth 2000 it is a block of
// 2000 by 800 that also takes the owner's direction.
void ObjComSceneKeeper::CreateCollision() {
    const ObjComBase& base = *mOwner->mComBase;
    GroundManager& pitch = *mOwner->mOwnerDungeon->mGroundManager;
    // The callback holds a bare this, so the wall must not report hits after the component is
    // gone. OnDelete marks it invalid for that reason.
    const auto onBallHit = [this](bool bEnemy) { OnBallHit(bEnemy); };
    if (m_nWidth <= 0) {
        const auto wall = std::make_shared<CollisionWallCircle>();
        wall->mHitBallCallback = onBallHit;
        wall->Init(base.mPosition, m_nHeight, &pitch, m_nCamp);
        m_Collision = wall;
    } else {
        const auto wall = std::make_shared<CollisionWallBlock>();
        wall->mWidth = m_nWidth;
        wall->mHeight = m_nHeight;
        wall->mHitBallCallback = onBallHit;
        wall->Init(base.mPosition, base.mDirection, &pitch, m_nCamp);
        m_Collision = wall;
    }
    pitch.AddCollision(m_Collision);
}

void ObjComSceneKeeper::OnBallHit(bool bEnemy) {
    // Balls that aren't an enemy's leave the wall standing.
    if (!bEnemy) return;
    mOwner->FireView(VoEventType::OnHit, nullptr, true);
    DropCollision();
}

void ObjComSceneKeeper::DropCollision() {
    if (m_Collision) m_Collision->mInvalid = true;
    m_Collision = nullptr;
}

// Drops first, because the keeper may not have been broken: without that, the old wall would stay
// valid beside the new one. After a break the drop does nothing.
void ObjComSceneKeeper::Reset() {
    DropCollision();
    CreateCollision();
}

bool ObjComSceneWaypoint::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComSceneWaypointInit*>(ci);
    if (!init) return false;
    m_Pos = mOwner->mComBase->mPosition;
    // Widened before it is multiplied: a radius of 50000 gives 2500000000, which doesn't fit in 32
    // bits.
    m_squaredRadius = int64_t{init->nRadius} * init->nRadius;
    const SWaypointContext show{.bShow = true, .mTargetPos = G::JV2V(m_Pos)};
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::WayPoint, 0, show);
    return true;
}

void ObjComSceneWaypoint::Update(uint32_t) {
    const Obj* hero = mOwner->mOwnerDungeon->mLocal.mControlObj;
    // Squares are compared, which saves a root. The edge counts as outside: with a radius of 1000
    // the hero arrives at 999, not at 1000. If there is no controlled hero, the waypoint goes away
    // at once and no arrival is reported.
    if (hero && G::SqrMagnitude(hero->mComBase->mPosition, m_Pos) >= m_squaredRadius) return;
    if (hero) EventEngine::Instance().FireExecute(VoEventID::Guide, VoEventType::GuideMoveToWaypoint);
    mOwner->mInvalid = true;
}

// Hides the marker that Create showed, whether the hero arrived or the object was removed for
// another reason.
void ObjComSceneWaypoint::OnDelete() {
    const SWaypointContext hide{.bShow = false};
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::WayPoint, 0, hide);
    mOwner->FireView(VoEventType::ViewEnd);
}

// The caller sets the portal's size first. The mouths lie at pos1 and pos2 of the record; the
// owner gives only the direction. The move comes last because AddPortal still needs the pointer.
void ObjComScenePortal::Open(std::shared_ptr<CollisionPortal> portal, const SObjComScenePortalInit& init) {
    MatchWorld& match = *mOwner->mOwnerDungeon;
    portal->Init(init.pos1, init.pos2, mOwner->mComBase->mDirection, init.bPortalBall, init.bPortalRole,
                 match.mGroundManager.get(), match.mCurSerialNumber());
    match.mGroundManager->AddPortal(portal);
    m_Collision = std::move(portal);
}

// Forgets which objects are still inside a mouth. The portal itself stays open where it is.
void ObjComScenePortal::Reset() {
    m_Collision->Reset();
}

void ObjComScenePortal::OnDelete() {
    m_Collision->mInvalid = true;
}

bool ObjComScenePortalCircle::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComScenePortalCircleInit*>(ci);
    if (!init) return false;
    m_nDuration = static_cast<uint32_t>(init->nDuration);
    const auto portal = std::make_shared<CollisionPortal_Circle>();
    portal->nRadius = init->nRadius;
    Open(portal, *init);
    return true;
}

void ObjComScenePortalCircle::Update(uint32_t nDeltaTime) {
    m_nTimePass += nDeltaTime;
    // The time has to be passed, not just reached: a duration of 3000 still holds at 3000 and ends
    // with the next step that has a length.
    if (m_nTimePass > m_nDuration) mOwner->mInvalid = true;
}

void ObjComScenePortalCircle::OnDelete() {
    // The base closes the portal; without this call it would stay valid after its owner.
    ObjComScenePortal::OnDelete();
    mOwner->FireView(VoEventType::ViewEnd);
}

bool ObjComScenePortalRect::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComScenePortalRectInit*>(ci);
    if (!init) return false;
    const auto portal = std::make_shared<CollisionPortal_Rect>();
    portal->nWidth = init->nWidth;
    portal->nHeight = init->nHeight;
    Open(portal, *init);
    return true;
}

bool ObjComSceneBuffCircle::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComSceneBuffCircleInit*>(ci);
    if (!init) return false;
    const auto zone = std::make_shared<SceneBuffCollisionInAndOut_Circle>();
    zone->nRadius = init->nRadius;
    // Put gets the time length separately, as OpenZone doesn't pass it to the zone.
    Put(OpenZone(zone, *mOwner, *init), init->nTimeLength);
    return true;
}

bool ObjComSceneBuffRect::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComSceneBuffRectInit*>(ci);
    if (!init) return false;
    const auto zone = std::make_shared<SceneBuffCollisionInAndOut_Rect>();
    zone->nWidth = init->nWidth;
    zone->nHeight = init->nHeight;
    Put(OpenZone(zone, *mOwner, *init), init->nTimeLength);
    return true;
}

}  // namespace VoWorld
