/*
 * Turns a cast into a decoy ball that carries a timed charge. CreateBullet only fills the init and
 * lets the match build the object. InnerUpdate then counts the time and, when it is up, asks the
 * ball component of the same owner to disappear, and that leads to Exploded.
 */
#include "world/bullet/flying/joker_ball.h"

#include <vector>

#include "scheme/play/limits.h"
#include "scheme/play/scenes.h"
#include "world/ball/ball.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_JokerBall::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "range", nRange, Limits::distance);
    ReadKey(DicParam, "time", nTime);
    return true;
}

SkillComResult ObjComBulletJokerBall::CreateBullet(const SkillComParam_JokerBall& param, const BulletCreator& creator) {
    MatchWorld& match = creator.com.Match();
    SObjComBulletJokerBallInit init;
    creator.BulletInit(init);
    init.param = &param;
    if (init.nResID == 0) init.nResID = match.mSceneScheme->nBallResID;
    const ObjComBase& caster = creator.Caster();
    match.CreateJokerBall(caster.mPosition, caster.mDirection, ObjComType::FakeBall, init.nResID, init);
    return SkillComResult::OK;
}

bool ObjComBulletJokerBall::Create(const SObjComBulletJokerBallInit& init) {
    m_Param = init.param;
    return ObjComBullet::Create(init);
}

bool ObjComBulletJokerBall::InnerUpdate(uint32_t nDeltaTime) {
    m_nTimePass += static_cast<int32_t>(nDeltaTime);
    // Returning true even now leaves the ending to the ball. With nTime 1000 and ticks of 33 ms,
    // the 31st tick reaches 1023 and triggers it.
    if (m_nTimePass >= m_Param->nTime) mOwner->mComBall->Disappeared(true);
    return true;
}

void ObjComBulletJokerBall::Exploded() {
    const ObjComBase& base = *mOwner->mComBase;
    const SkillScan scan =
        SkillScan::CreateCircleScan(static_cast<uint32_t>(m_Param->nRange), SkillScanTargetType::Enemy);
    // The scan is complete before the first strike, so no strike can change who is on the list.
    std::vector<Obj*> enemies;
    ScanAt(base.mPosition, base.mRadius, scan, enemies);
    for (Obj* enemy : enemies)
        Strike(*enemy);
    mOwner->FireView(VoEventType::ViewEnd);
}

}  // namespace VoWorld
