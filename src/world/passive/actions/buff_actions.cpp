/*
 * Turns the runs of a passive skill into buffs and auras. OnExecute adds the elapsed time to a
 * counter, acts once that reaches the interval, and then starts over from 0. Where Reset fills the
 * counter with the whole interval, the next run may act at once; the slow area's counter starts
 * from 0, so its first aura comes only after one interval. Buffs to be taken back later are
 * remembered by serial number or in a Holdings.
 */
#include "world/passive/actions/buff_actions.h"

#include <memory>
#include <utility>

#include "base/log.h"
#include "base/math/geometry.h"
#include "scheme/play/limits.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/area/aura.h"
#include "world/hero/skin.h"
#include "world/object/camp.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"

namespace VoWorld {

namespace {

// Returns the buff's serial number, even if target refuses it, or 0 if the id makes no buff.
uint32_t GivePassiveBuff(Obj& target, uint32_t nBuffID, const Obj& hero, std::string_view action) {
    std::shared_ptr<Buff> buff = target.mComBuff->New(nBuffID, hero.mID);
    if (!buff) {
        TRACE::LogError("PassiveSkillAction::PassiveSkillAction_{0}::OnExecute Create Buff Error with BuffId = {1}",
                        action, nBuffID);
        return 0;
    }
    // Read before the move below, which leaves buff empty.
    const uint32_t nSerialNumber = buff->mSerialNumber;
    target.mComBuff->Add(std::move(buff));
    return nSerialNumber;
}

}  // namespace

bool GivePassiveBuffs(Obj& target, std::span<const uint32_t> nBuffIDs, const Obj& hero, std::string_view action) {
    // Buffs given before the failing id stay on the target, and the ids after it are not tried.
    for (const uint32_t nBuffID : nBuffIDs)
        if (GivePassiveBuff(target, nBuffID, hero, action) == 0) return false;
    return true;
}

// AddBuff

bool PassiveSkillParam_AddBuff::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "interval", nInterval);
    return ReadKey(DicParam, "buffs", nBuffIDs);
}

void PassiveSkillAction_AddBuff::OnExecute(uint32_t nDeltaTime, bool bStop) {
    if (bStop) return Reset();
    m_nPassTime += nDeltaTime;
    if (m_nPassTime < Param().nInterval) return;
    // Restarted before giving, so an id that makes no buff is tried and logged again only after
    // another interval.
    m_nPassTime = 0;
    GivePassiveBuffs(*mOwner, Param().nBuffIDs, *mOwner, "AddBuff");
}

// AddEmoji

bool PassiveSkillParam_AddEmoji::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "interval", nInterval);
    ReadKey(DicParam, "buff", nBuffID);
    ReadKey(DicParam, "end", bEnd);
    return true;
}

void PassiveSkillAction_AddEmoji::OnExecute(uint32_t nDeltaTime, bool bStop) {
    // Time passes while the conditions fail too. With an interval of 1000, a buff given at 0, and
    // conditions that fail at 300 and hold again at 500, the next buff comes at 1000, not at 1500.
    m_nPassTime += nDeltaTime;
    if (bStop) {
        m_bAdd = false;
        // Clearing the number keeps the following stopped runs from removing the buff again.
        if (Param().bEnd && m_nBuffSerialNumber != 0)
            mOwner->mComBuff->RemoveBuff(std::exchange(m_nBuffSerialNumber, 0));
    } else if (!m_bAdd && Param().nBuffID != 0 && m_nPassTime >= Param().nInterval) {
        Give();
    }
}

void PassiveSkillAction_AddEmoji::Give() {
    m_nBuffSerialNumber = GivePassiveBuff(*mOwner, Param().nBuffID, *mOwner, "AddEmoji");
    // After a failure neither the time nor m_bAdd changes, so the next run with the conditions met
    // tries again.
    if (m_nBuffSerialNumber == 0) return;
    m_nPassTime = 0;
    m_bAdd = true;
}

void PassiveSkillAction_AddEmoji::Reset() {
    m_nPassTime = Param().nInterval;
    m_bAdd = false;
    // Only forgets the buff; nothing is removed from the hero here.
    m_nBuffSerialNumber = 0;
}

// AddSlowArea

bool PassiveSkillParam_AddSlowArea::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "fxID", nResID);
    ReadKey(DicParam, "range", nRange, Limits::distance);
    ReadKey(DicParam, "duration", nDuration);
    ReadKey(DicParam, "interval", nInterval);
    return ReadKey(DicParam, "buffs", nBuffIDs);
}

void PassiveSkillAction_AddSlowArea::OnExecute(uint32_t nDeltaTime, bool bStop) {
    m_nTimePass += nDeltaTime;
    if (bStop || m_nTimePass < Param().nInterval) return;
    m_nTimePass = 0;
    SObjComBulletBuffCircleInit init;
    init.nCreatorID = mOwner->mID;
    init.nCamp = mOwner->mComCamp->mCamp;
    init.nResID = mOwner->mComSkin->GetFXID(Param().nResID);
    init.nRange = Param().nRange;
    init.zone.targetType = SkillScanTargetType::Enemy;
    init.zone.buffIDAry = Param().nBuffIDs;
    init.zone.nTimeLength = static_cast<int32_t>(Param().nDuration);
    const KyVector2 dir = init.viewDir.emplace().home;
    Match().CreateBullet<ObjComBulletAura>(mOwner->mComBase->mPosition, dir, init);
}

// AddBuffToSameDirTarget

bool PassiveSkillParam_AddBuffToSameDirTarget::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "targetType", mTargetType, SkillScanTargetType::None, SkillScanTargetType::FakeBall);
    ReadKey(DicParam, "range", nRange, Limits::distance);
    ReadKey(DicParam, "maxCount", nMaxCount);
    ReadKey(DicParam, "buffIDs", nBuffIDs);
    ReadKey(DicParam, "interval", nInterval);
    return true;
}

void PassiveSkillAction_AddBuffToSameDirTarget::OnExecute(uint32_t nDeltaTime, bool bStop) {
    const auto& param = Param();
    if (param.nBuffIDs.empty()) return;
    if (bStop) return Reset();
    m_nPassTime += nDeltaTime;
    if (m_nPassTime < param.nInterval) return;
    m_nPassTime = 0;

    SkillScan scan =
        SkillScan::CreateCircleScan(static_cast<uint32_t>(param.nRange), param.mTargetType, param.nMaxCount);
    scan.InitWithObj(*mOwner);
    m_targetList.clear();
    Objects().Scan(scan, m_targetList);
    // Without this, each look would add another set of the same buffs to a hero who stays in
    // range.
    m_AddBuffList.GiveBack();
    for (Obj* target : m_targetList) {
        // The scan has already cut the list to maxCount, so heroes who face away use up places:
        // with 3 found and 2 facing away, one gets the buffs. A right angle gives a dot product of
        // 0 and doesn't count.
        if (MathUtil::dot(mOwner->mComBase->mDirection, target->mComBase->mDirection) <= 0) continue;
        for (const uint32_t nBuffID : param.nBuffIDs)
            m_AddBuffList.FurtherBuff(*target, nBuffID, mOwner->mID);
    }
}

void PassiveSkillAction_AddBuffToSameDirTarget::Reset() {
    m_AddBuffList.GiveBack();
    m_nPassTime = Param().nInterval;
}

}  // namespace VoWorld
