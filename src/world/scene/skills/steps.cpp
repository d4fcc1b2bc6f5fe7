/*
 * The steps that find targets, hurt them, give them buffs and place scene objects. Range writes
 * the skill's mTargetList, and Damage and Buff read it, so Range has to stand before them in the
 * row. SceneSkillComObjCreator uses no targets. It remembers its last object instead, and returns
 * false while that is in use, which keeps the skill due without counting a run.
 */
#include "world/scene/skills/steps.h"

#include <memory>
#include <utility>

#include "base/events/object_records.h"
#include "base/log.h"
#include "scheme/play/scenes.h"
#include "world/buff/buff_holder.h"
#include "world/hero/damage.h"
#include "world/object/registry.h"
#include "world/scene/scene_objects_creator.h"
#include "world/skill/steps/give_buffs.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

bool SceneSkillComRange::OnExecute() {
    const auto* param = mOwner.mScp->GetParam<SkillComParam_Range>();
    if (!param) {
        TRACE::LogError("SceneSkillComRange::OnExcute 没有找到对应的搜索 场景技能ID为{0}", mOwner.mScp->nID);
        return false;
    }
    // Cleared before the type of scan is checked, so an unsupported one leaves no targets of the
    // last run behind.
    mOwner.mTargetList.clear();
    const bool findsBalls = param->nScanType == SkillScanType::BallScan;
    if (!findsBalls && param->nScanType != SkillScanType::CircleScan) {
        TRACE::LogError("场景技能不支持此搜索器 搜索器类型={0}", static_cast<int32_t>(param->nScanType));
        return false;
    }
    const auto range = static_cast<uint32_t>(param->nNormalRange);
    SkillScan scan = findsBalls ? SkillScan::CreateCircleBallScan(range, param->nCount, param->bStaticBall)
                                : SkillScan::CreateCircleScan(range, param->nTargetType, param->nCount);
    scan.camp = mOwner.mScp->nCamp;
    mOwner.Match().mObjManager->Scan(scan, mOwner.mTargetList);
    return true;
}

bool SceneSkillComDamage::OnExecute() {
    // Having no targets is a success: the later steps still run, and the interval begins anew.
    if (mOwner.mTargetList.empty()) return true;
    const auto* param = mOwner.mScp->GetParam<SkillComParam_Damage>();
    if (!param) {
        TRACE::LogError("SceneSkillComDamage::OnExcute 对应找到对应的伤害组件 场景技能ID为{0}", mOwner.mScp->nID);
        return false;
    }
    for (Obj* target : mOwner.mTargetList)
        if (target->mComProp->IsAlive())
            BuffSkillDamage::Hit(*target, {.nDamageType = param->nDType, .nDamage = param->nSkillDamage});
    return true;
}

bool SceneSkillComBuff::OnExecute() {
    if (mOwner.mTargetList.empty()) return true;
    MatchWorld& match = mOwner.Match();
    for (const auto* param : mOwner.mScp->GetAllParam<SkillComParam_Buff>()) {
        const SScpBuff* scp = Buff::GetBuffInit(match, param->nBuffID);
        if (!scp) {
            TRACE::LogError("SceneSkillComBuff::Execute GetBuffInit init = null, id={0}", param->nBuffID);
            return false;
        }
        for (const Obj* target : mOwner.mTargetList) {
            if (target->mComProp->IsDead()) continue;
            // Each living target gets a buff with its own number. The numbers come from the match,
            // so a change in how many are drawn, or in which order, shifts those drawn later.
            const uint32_t nSerialNumber = match.DrawSerialNumber();
            std::shared_ptr<Buff> buff = Buff::NewBuff(match, *scp, 0, nSerialNumber);
            if (!buff) return false;
            if (target->mComBuff) target->mComBuff->Add(std::move(buff));
        }
    }
    return true;
}

SceneSkillComObjCreator::SceneSkillComObjCreator(SceneSkill& owner) : SceneSkillCom(owner) {
    m_subscriptions.Add(*owner.Match().mEventEngine, this, VoEventID::Obj, VoEventType::ObjPickUpSceneProp);
}

bool SceneSkillComObjCreator::OnExecute() {
    MatchWorld& match = mOwner.Match();
    // An object that is placed while play rests waits to join the registry, where only IsUsed finds it.
    if (m_CurObj && match.mObjManager->IsUsed(m_CurObj->mID)) return false;
    // Forgotten first, so that a failure below doesn't leave the old object behind as the current
    // one.
    m_CurObj = nullptr;
    const auto* param = mOwner.mScp->GetParam<SkillComParam_SceneObjCreator>();
    if (!param) {
        TRACE::LogError("SceneSkillComObjCreator::OnExcute 没有找到对应的组件 场景技能ID为{0}", mOwner.mScp->nID);
        return false;
    }
    const std::vector<uint32_t>& ids = param->sceneObjIDAry;
    if (ids.empty()) return false;
    // With three ids the bounds are 0 and 2. A number is drawn even for a single id, and again at
    // each new try after Create has failed.
    const int32_t index = match.mMT.Range(0, static_cast<int32_t>(ids.size()) - 1);
    // The flag is the reverse of bReset: an object that the restart shouldn't remove has to
    // survive it.
    m_CurObj = SceneObjectsCreator::Create(ids[static_cast<size_t>(index)], match, !mOwner.mScp->bReset);
    return m_CurObj != nullptr;
}

// The registry's reset misses an object that still waits to join, as one does that was placed during a celebration.
void SceneSkillComObjCreator::OnReset() {
    // Runs only for a skill with bReset, as SceneSkill::OnReset returns before this otherwise.
    if (m_CurObj) std::exchange(m_CurObj, nullptr)->mInvalid = true;
}

// Lists the resources of all ids, because the lot is drawn only when the step runs.
void SceneSkillComObjCreator::GetResID(std::vector<uint32_t>& resIDs) const {
    const auto* param = mOwner.mScp->GetParam<SkillComParam_SceneObjCreator>();
    if (!param) return;
    for (const uint32_t nID : param->sceneObjIDAry)
        if (const uint32_t nResID = SceneObjectsCreator::GetResID(nID, mOwner.Match())) resIDs.push_back(nResID);
}

bool SceneSkillComObjCreator::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* pickUp = As<SObjPickUpScenePropContext>(context);
    // The event also comes for pick-ups that others placed, hence the comparison of ids. With an
    // interval of 10000, an object placed at 0 s and taken at 25 s is followed by the next at 35
    // s. Without the reset the skill, long since due, would replace it at once.
    if (pickUp && m_CurObj && pickUp->nPropID == m_CurObj->mID) mOwner.ResetPassTime();
    return true;
}

void SceneSkillComObjCreator::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_CurObj);
}

}  // namespace VoWorld
