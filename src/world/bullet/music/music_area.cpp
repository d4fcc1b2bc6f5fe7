/*
 * Makes a circle that throws back the enemy's ball, and that buffs and pushes away the enemies who
 * stand in it when it appears. ObjComBulletMusicArea is the object with the lifetime, and
 * CollisionMusicArea is its rim, which checks moving objects. Create sets up the rim, starts the
 * countdown and hits the enemies. After that, each InnerUpdate moves the object and takes the rim
 * along.
 */
#include "world/bullet/music/music_area.h"

#include <memory>

#include "base/events/event.h"
#include "base/events/scene_records.h"
#include "base/math/geometry.h"
#include "scheme/play/limits.h"
#include "world/ball/effects.h"
#include "world/buff/effects/moving/slides.h"
#include "world/object/camp.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// The row of the slide that a music area gives. A hero who has a buff of its group refuses it.
const SScpBuff& KnockBackRow() {
    constexpr uint32_t group = 999999;
    // Static because the function returns a reference: the row is built on the first call and
    // stays good for later ones.
    static const SScpBuff row{
        .nType = BuffType::Slip, .GroupIDs = {group}, .GroupConfig = {{group, BuffRelation::Invalid}}};
    return row;
}

}  // namespace

bool SkillComParam_MusicArea::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "range", nRange, Limits::distance);
    ReadKey(DicParam, "duration", nDuration);
    ReadKey(DicParam, "length", nLength, Limits::distance);
    ReadKey(DicParam, "ballBuffIDs", nBallBuffIDs);
    ReadKey(DicParam, "ballHitFX", nBallHitFX);
    ReadKey(DicParam, "enemyBuffIDs", nEnemyBuffIDs);
    return true;
}

void CollisionMusicArea::Init(KyVector2 mCenterPos, int32_t nRadius, uint32_t nCamp, GroundManager* ground,
                              uint32_t nSerialNumber) {
    Create(ground, nSerialNumber);
    m_nRadius = nRadius;
    m_nCamp = nCamp;
    // Must follow the radius, which SetPosition passes on to SetReach.
    SetPosition(mCenterPos);
}

// Changes the centre and the reach together. Moving m_Position alone would leave the reach around
// the old place.
void CollisionMusicArea::SetPosition(KyVector2 pos) {
    m_Position = pos;
    SetReach(pos, m_nRadius);
}

bool CollisionMusicArea::OnObjCheck(MoveStep& step) {
    if (step.obj.mType != ObjType::Ball || !step.obj.mComCamp->IsEnemy(m_nCamp)) return false;
    // Only a ball that enters the circle with this step bounces.
    const int32_t toCenter = step.nRadius + m_nRadius;
    const int64_t squared = int64_t{toCenter} * toCenter;
    if (G::SqrMagnitude(m_Position, step.position) > squared || G::SqrMagnitude(m_Position, step.prePos) < squared)
        return false;

    step.obj.GetCom<ObjComBallEffect>()->AddEffect(nCreatorID, m_nCamp, nBallBuffIDs, {}, 0);
    const KyVector2 outward = G::GetDir(m_Position, step.position);
    // Puts the ball back on the rim, so that it leaves from there and not from inside. The same
    // outward direction is the normal for the reflection.
    step.position = m_Position + outward * toCenter;
    step.dir = MathUtil::reflect(step.dir, outward);
    if (nBallHitFX != 0) {
        const SSceneFXContext effect{.nFXID = nBallHitFX, .pos = G::JV2V(step.position), .dir = G::JV2V(step.dir)};
        EventEngine::Instance().FireExecute(VoEventID::SceneView, VoEventType::AddFX, 0, effect);
    }
    return true;
}

void CollisionMusicArea::AddTo(StateDigest& state) const {
    // The effect id is left out, as it only chooses what the view shows.
    ADD_FIELDS(state, nCreatorID, nBallBuffIDs, m_Position, m_nRadius, m_nCamp);
}

SkillComResult ObjComBulletMusicArea::CreateBullet(const SkillComParam_MusicArea& param, const BulletCreator& creator) {
    SObjComBulletMusicAreaInit init;
    creator.BulletInit(init);
    init.param = &param;
    init.nBallHitFX = creator.FXID(param.nBallHitFX);
    Play<ObjComBulletMusicArea>(*creator.com.mOwner, init);
    return SkillComResult::OK;
}

bool ObjComBulletMusicArea::Create(const SObjComBulletMusicAreaInit& init) {
    ObjComBullet::Create(init);
    const SkillComParam_MusicArea& param = *init.param;
    const auto rim = std::make_shared<CollisionMusicArea>();
    const uint32_t nSerialNumber = Match().DrawSerialNumber();
    rim->Init(mOwner->mComBase->mPosition, param.nRange, m_nCamp, &Pitch(), nSerialNumber);
    rim->nCreatorID = m_nCreatorID;
    rim->nBallHitFX = init.nBallHitFX;
    rim->nBallBuffIDs = param.nBallBuffIDs;
    // This pointer owns nothing. InnerUpdate uses it in each tick, so the shape given to PutShape
    // must live as long as this bullet.
    m_CollisionMusicArea = rim.get();
    PutShape(rim);
    Begin(static_cast<uint32_t>(param.nDuration), init.bFollowCreator);
    OnHitRole(param);
    return true;
}

// Runs once, from Create, so an enemy who walks in later gets neither buffs nor a push. The slide
// is the same for each enemy, and only its direction, away from the centre, differs.
void ObjComBulletMusicArea::OnHitRole(const SkillComParam_MusicArea& param) {
    const SSlide slide{.nSpeed = 20 * G::UNIT, .nLength = static_cast<int32_t>(param.nLength), .bHit = true};
    for (Obj* enemy : EnemiesAround(param.nRange)) {
        GiveBuffs(*enemy, param.nEnemyBuffIDs, m_nCreatorID);
        const KyVector2 outward = G::GetDir(mOwner->mComBase->mPosition, enemy->mComBase->mPosition);
        BuffSlip::Push(*enemy, m_nCreatorID, slide, outward, KnockBackRow());
    }
}

bool ObjComBulletMusicArea::InnerUpdate(uint32_t nDeltaTime) {
    Follow();
    // Comes after Follow, or the rim would lag one tick behind the object.
    m_CollisionMusicArea->SetPosition(mOwner->mComBase->mPosition);
    return !CountDown(nDeltaTime);
}

}  // namespace VoWorld
