/*
 * Turns a skill's aura settings into a bullet that may hold a zone on the pitch and gives buffs
 * when its time is up. CreateBullet picks the shape and the centre from the range block and passes
 * them on in one of two records, whose type tells Create which shape it is. OpenZone then serves
 * those inside while the aura lasts. InnerUpdate moves bullet and zone with the followed creator,
 * counts the time and hands over to AddBuffWhenEnd.
 */
#include "world/bullet/area/aura.h"

#include <algorithm>
#include <memory>

#include "base/log.h"
#include "base/text/enum_name.h"
#include "scheme/play/limits.h"
#include "world/object/property.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

// Only "buff" can fail the block. The results of the other reads are ignored, so their keys are
// optional.
bool SkillComParam_BulletAura::Init(const Dictionary& DicParam) {
    if (!ReadKey(DicParam, "buff", zone.buffIDAry)) {
        TRACE::LogError("SkillComParam_BulletAura::Init not Find Buff!");
        return false;
    }
    ReadKey(DicParam, "targetype", zone.targetType, SkillScanTargetType::None, SkillScanTargetType::FakeBall);
    ReadKey(DicParam, "life", zone.nTimeLength);
    ReadKey(DicParam, "followCreator", zone.bFollowCreator);
    ReadKey(DicParam, "BallAffixAcceleration", zone.nBallAffixAcceleration, Limits::speedChange);
    ReadKey(DicParam, "onlyEnemyBall", zone.bOnlyEnemyBall);
    ReadKey(DicParam, "fid", nFID);
    ReadKey(DicParam, "range", nRange, Limits::distance);
    ReadKey(DicParam, "teamBuff", endBuffs.team);
    ReadKey(DicParam, "enemyBuff", endBuffs.enemy);
    ReadKey(DicParam, "selfBuff", endBuffs.self);
    return true;
}

SkillComResult ObjComBulletAura::CreateBullet(const SkillComParam_BulletAura& param, const BulletCreator& creator) {
    const auto* range = creator.com.mCast.mScp->GetParam<SkillComParam_Range>();
    if (!range) {
        TRACE::LogError("BulletCreator_BulletAura::CreateBullet 没有找到范围组件");
        return SkillComResult::Error;
    }
    SObjComBulletBuffCircleInit circle;
    circle.nRange = range->nNormalRange;
    SObjComBulletBuffRectInit rect;
    rect.nWidth = range->nRectWidth;
    rect.nHeight = range->nNormalRange;
    // This must stay a reference to the whole record. A copy as SObjComBulletAuraInit would lose
    // the shape, and Create would then find neither type and make a circle of radius 0.
    SObjComBulletAuraInit& init =
        range->nRangeType == SkillRangeType::Rect ? static_cast<SObjComBulletAuraInit&>(rect) : circle;
    creator.BulletInit(init);
    init.zone = param.zone;
    init.endBuffs = param.endBuffs;

    KyVector2 pos = creator.Caster().mPosition;
    switch (range->nRangeType) {
        case SkillRangeType::None:
        case SkillRangeType::Circle:
            break;
        case SkillRangeType::Rect:
            // The position is the centre of the rectangle and nHeight runs along the direction, so
            // half the range ahead puts the near edge at the caster.
            pos += creator.input.dir * (range->nNormalRange / 2);
            break;
        case SkillRangeType::Circle2:
            pos = creator.input.pos;
            break;
        default:
            TRACE::LogError("BulletCreator_BulletAura::CreateBullet 没有实现当前技能类型{0}",
                            EnumName(range->nRangeType));
            return SkillComResult::OK;
    }
    creator.com.Match().CreateBullet<ObjComBulletAura>(pos, creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletAura::Create(const SObjComBulletAuraInit& init) {
    ObjComBullet::Create(init);
    if (const auto* rect = dynamic_cast<const SObjComBulletBuffRectInit*>(&init)) {
        m_isCircle = false;
        m_nWidth = rect->nWidth;
        m_nHeight = rect->nHeight;
    } else if (const auto* circle = dynamic_cast<const SObjComBulletBuffCircleInit*>(&init)) {
        m_nRange = circle->nRange;
    }
    m_nLife = init.zone.nTimeLength;
    m_endBuffs = init.endBuffs;
    if (init.zone.bFollowCreator) m_followed = Creator();
    // Without a zone m_InAndOutCls stays null, and the aura is only a timer that leads to the end
    // buffs.
    if (!init.zone.buffIDAry.empty() || init.zone.nBallAffixAcceleration > 0) OpenZone(init.zone);
    return true;
}

void ObjComBulletAura::OpenZone(const SAuraZone& settings) {
    std::shared_ptr<BulletBuffCollisionInAndOut> zone;
    if (m_isCircle) {
        const auto circle = std::make_shared<BulletBuffCollisionInAndOut_Circle>();
        circle->nRadius = m_nRange;
        zone = circle;
    } else {
        const auto rect = std::make_shared<BulletBuffCollisionInAndOut_Rect>();
        rect->nWidth = m_nWidth;
        rect->nHeight = m_nHeight;
        zone = rect;
    }
    zone->mScanType = settings.targetType;
    zone->mBuffEffectIDs = settings.buffIDAry;
    // The bare pointer stays good because PutZone stores the zone in m_shapes, which gives nothing
    // up before the bullet itself goes.
    m_InAndOutCls = zone.get();
    const ObjComBase& base = *mOwner->mComBase;
    PutZone(zone, base.mPosition, base.mDirection, settings.nBallAffixAcceleration, settings.bOnlyEnemyBall);
}

bool ObjComBulletAura::InnerUpdate(uint32_t nDeltaTime) {
    if (m_followed) {
        const KyVector2 pos = m_followed->mComBase->mPosition;
        mOwner->mComBase->mPosition = pos;
        if (m_InAndOutCls) m_InAndOutCls->SetPosition(pos);
        // Moves the timer to the limit, so that the addition below passes it in the same update:
        // with a life of 5000 and a tick of 50 it becomes 5050. The position was taken over just
        // before, so the end buffs fall where the creator died.
        if (m_followed->mComProp->IsDead()) m_LifeTimer = m_nLife;
    }
    m_LifeTimer += nDeltaTime;
    // The limit itself still counts as alive: a life of 1000 in ticks of 50 ends at 1050, and a
    // life of 0 ends with the first tick above 0.
    if (m_nLife < 0 || m_LifeTimer <= m_nLife) return true;
    AddBuffWhenEnd();
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
    return false;
}

void ObjComBulletAura::AddBuffWhenEnd() {
    const ObjComBase& base = *mOwner->mComBase;
    if (m_isCircle) {
        GiveBySide(m_endBuffs, base.mPosition, m_nRange);
        return;
    }
    ColliderCheck_Rect rect(m_nWidth, m_nHeight, base.mDirection);
    rect.mPosition = base.mPosition;
    // The scan needs a radius, so it takes half the longer side. The rectangle then sorts out
    // those who are in the circle but outside the shape.
    GiveBySide(m_endBuffs, base.mPosition, std::max(m_nWidth, m_nHeight) / 2, &rect);
}

void ObjComBulletAura::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_LifeTimer, m_nLife, m_followed, m_isCircle, m_nRange, m_nWidth, m_nHeight, m_endBuffs);
}

}  // namespace VoWorld
