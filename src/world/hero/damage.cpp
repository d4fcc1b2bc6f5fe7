// The top of damage.h explains the whole way from a skill's settings to death.

#include "world/hero/damage.h"

#include <algorithm>
#include <utility>

#include "base/events/object_records.h"
#include "base/log.h"
#include "world/buff/buff_holder.h"
#include "world/control/ai_component.h"
#include "world/hero/death.h"
#include "world/hero/skin.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"
#include "world/skill/view_parameters.h"

namespace VoWorld {

namespace {

// Call this after the hit points have changed, because the current value is read here.
// nChangeValue is the amount as passed in, positive for damage and healing alike; bIsDamage tells
// them apart. The view and the game logic get the same context object.
void FireHPChange(const Obj& owner, bool bIsDamage, int32_t nChangeValue, uint32_t nSrcID) {
    auto context = std::make_shared<SObjHPChangeContext>();
    context->bIsDamage = bIsDamage;
    context->nChangeValue = nChangeValue;
    context->nCurHP = owner.mComProp->Get(ObjPropID::HP);
    context->nMaxHp = owner.mComProp->Get(ObjPropID::MaxHP);
    context->nSrcID = nSrcID;
    context->nOwnerID = owner.mID;
    owner.FireView(VoEventType::HPChange, context, true);
    owner.Events().FireExecute(VoEventID::Obj, VoEventType::ObjHPChange, owner.mID, context);
}

// The event is fired with source 0, so listeners find the healed object in nBeCureID.
void FireCure(const Obj& target, uint32_t nCreatorID) {
    target.Events().FireExecute(VoEventID::Obj, VoEventType::ObjCure, 0,
                                SBuffCureContext{.nCreatorID = nCreatorID, .nBeCureID = target.mID});
}

int32_t DamageAt(const SDamageSlope& slope, int32_t value) {
    // Equal ends would mean a division by zero below.
    if (slope.nFrom == slope.nTo) return slope.nDamageFrom;
    // The value is held between the ends, which may run downwards. From 100 to 0 with damage 0 to
    // 200, a value of 25 gives way = -75, and -75 * 200 / -100 = 150, as the two signs cancel out.
    const int64_t way =
        std::clamp(value, std::min(slope.nFrom, slope.nTo), std::max(slope.nFrom, slope.nTo)) - int64_t{slope.nFrom};
    const int64_t more = int64_t{slope.nDamageTo} - slope.nDamageFrom;
    return Low32(slope.nDamageFrom + way * more / (int64_t{slope.nTo} - slope.nFrom));
}

// The damage grows with the share of the dash that the caster has covered.
int32_t SlipDamage(const SkillComParam_Damage& param, const ObjComSkill& com) {
    const int64_t length = com.mCast.mSlipLength;
    const int64_t maxLength = com.mSlipMaxLength;
    // Without a maximum length there is no share to work out, and dividing by it must be avoided.
    if (maxLength <= 0) return param.nMinSlipDamage;
    const int64_t more = int64_t{param.nMaxSlipDamage} - param.nMinSlipDamage;
    // With a minimum of 100, a maximum of 300 and 500 of 1000 covered, this gives 200. The next
    // line holds the result within both limits, and the minimum wins if the two are the wrong way
    // round.
    const int64_t damage = param.nMinSlipDamage + more * length / maxLength;
    return Low32(std::max<int64_t>(param.nMinSlipDamage, std::min<int64_t>(damage, param.nMaxSlipDamage)));
}

// The caster pays with hit points, even if he hits nobody.
int32_t ConvertHP(const SkillComParam_Damage& param, ObjComSkill& com) {
    ObjComProp& prop = *com.mOwner->mComProp;
    // The cost is a share of the current hit points, not of the maximum, so it shrinks as the
    // caster gets weaker.
    const int32_t cost = PercentOf(prop.Get(ObjPropID::HP), param.nHpConvertPercent);
    // The payment takes the normal damage path with source 0, so hooks can change it and it can
    // kill the caster. The team's cure and the returned damage are still worked out from the full
    // cost.
    prop.OnDamage(cost, 0);
    if (param.bCureTeam) SkillComDamage::OnCureForTeam(com, cost);
    return PercentOf(cost, param.nDmgMultiple);
}

// Call this once per cast, not once per target: for HPConvertDamage it takes hit points from the
// caster and may heal his team.
int32_t BaseDamage(const SkillComParam_Damage& param, ObjComSkill& com) {
    switch (param.nDType) {
        case SkillDamageType::Attack:
            return com.mOwner->mComProp->Get(ObjPropID::Damage);
        case SkillDamageType::Skill:
            return param.nSkillDamage;
        case SkillDamageType::HPConvertDamage:
            return ConvertHP(param, com);
        default:
            TRACE::LogError("SkillComDamage::Execute 伤害组件配置出错 技能ID为：{0}", com.mCast.mScp->nID);
            return 0;
    }
}

}  // namespace

// The amount that a skill deals

bool SkillComParam_Damage::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "dtype", nDType, SkillDamageType::Attack, SkillDamageType::HPConvertDamage);
    ReadKey(DicParam, "damage", nSkillDamage);
    ReadKey(DicParam, "energy", nEnergy);
    ReadKey(DicParam, "HpPercent", nHpConvertPercent);
    // The fallback of 100 percent makes the damage equal to the hit points paid.
    if (!ReadKey(DicParam, "DmgMultiple", nDmgMultiple)) nDmgMultiple = 100;
    ReadKey(DicParam, "CureTeam", bCureTeam);
    ReadKey(DicParam, "skilltime", nSkillCDTime);
    ReadKey(DicParam, "isSlipDamage", bSlipDamage);
    ReadKey(DicParam, "minSlipDamage", nMinSlipDamage);
    ReadKey(DicParam, "maxSlipDamage", nMaxSlipDamage);
    ReadKey(DicParam, "blindDamage", nBlindDamage);

    bool bEffectWithHPPercent = false;
    ReadKey(DicParam, "isEffectWithHPPercent", bEffectWithHPPercent);
    if (bEffectWithHPPercent) {
        // The slope exists only when its switch is set, and Damage tests for that. Once it is
        // switched on, all four of its keys are required, and a missing one makes Init fail.
        SDamageSlope& slope = mWithHPPercent.emplace();
        if (!ReadKey(DicParam, "HPPercentFrom", slope.nFrom) || !ReadKey(DicParam, "HPPercentTo", slope.nTo) ||
            !ReadKey(DicParam, "HPPercentDamageFrom", slope.nDamageFrom) ||
            !ReadKey(DicParam, "HPPercentDamageTo", slope.nDamageTo))
            return false;
    }
    bool bEffectWithMoveSpeed = false;
    ReadKey(DicParam, "isEffectWithMoveSpeed", bEffectWithMoveSpeed);
    if (bEffectWithMoveSpeed) {
        SDamageSlope& slope = mWithMoveSpeed.emplace();
        if (!ReadKey(DicParam, "MoveSpeedFrom", slope.nFrom) || !ReadKey(DicParam, "MoveSpeedTo", slope.nTo) ||
            !ReadKey(DicParam, "MoveSpeedDamageFrom", slope.nDamageFrom) ||
            !ReadKey(DicParam, "MoveSpeedDamageTo", slope.nDamageTo))
            return false;
    }
    return true;
}

// Deals one common amount to all targets of the cast. The slip, blind and slope extras aren't
// counted here; they belong to Damage.
SkillComResult SkillComDamage::Execute(ObjComSkill& com, const SkillInput& /*input*/) const {
    const auto* param = ExpectParam<SkillComParam_Damage>(com);
    if (!param) return SkillComResult::OK;
    const Obj& caster = *com.mOwner;
    // Worked out before the loop because of the side effects of BaseDamage. The caster therefore
    // pays even when the target list is empty.
    const int32_t damage = BaseDamage(*param, com);
    const SBuffSkillDamageInit hit{.nCreatorID = caster.mID,
                                   .nDamageType = param->nDType,
                                   .nDamage = caster.mComProp->GetRealDamage(damage),
                                   .nEnergy = param->nEnergy,
                                   .nSkillType = com.mCast.mType,
                                   .nSkillCDTime = param->nSkillCDTime};
    for (Obj* target : com.mCast.mTargetList)
        if (!target->mComProp->IsDead()) BuffSkillDamage::Hit(*target, hit);
    return SkillComResult::OK;
}

// Hits a single target on behalf of another skill component, whose type selects the parameters. A
// skill without such parameters does nothing here.
void SkillComDamage::Damage(Obj& target, ObjComSkill& com, SkillComType nDamageType) {
    const auto* param = com.mCast.mScp->GetParam<SkillComParam_Damage>(nDamageType);
    if (!param || target.mComProp->IsDead()) return;
    const Obj& caster = *com.mOwner;
    const ObjComProp& prop = *caster.mComProp;
    int32_t damage = param->nSkillDamage;
    // The slip setting goes before the damage type, so an Attack skill with bSlipDamage ignores
    // the Damage property.
    if (param->bSlipDamage)
        damage = SlipDamage(*param, com);
    else if (param->nDType == SkillDamageType::Attack)
        damage = prop.Get(ObjPropID::Damage);
    // The extras add up before GetRealDamage is applied: a base of 100, 50 for a blind target and
    // 30 from a slope make 180.
    if (param->nBlindDamage > 0 && target.mComProp->HasFlag(ObjFlagID::BeBlind)) damage += param->nBlindDamage;
    // Both slopes read the caster's own state, not the target's.
    if (param->mWithHPPercent) damage += DamageAt(*param->mWithHPPercent, prop.GetHPPercent());
    if (param->mWithMoveSpeed) damage += DamageAt(*param->mWithMoveSpeed, prop.Get(ObjPropID::MoveSpeed));
    // nSkillType and nSkillCDTime keep their defaults here, unlike in Execute.
    BuffSkillDamage::Hit(target, {.nCreatorID = caster.mID,
                                  .nDamageType = param->nDType,
                                  .nDamage = prop.GetRealDamage(damage),
                                  .nEnergy = param->nEnergy});
}

// Heals the teammates around the caster. The radius comes from the range of the running cast,
// while the range component only decides whether he is included himself.
void SkillComDamage::OnCureForTeam(ObjComSkill& com, int32_t nCureValue) {
    const auto* param = com.mCast.mScp->GetParam<SkillComParam_Range>();
    if (!param) {
        TRACE::LogError("SkillComDamage::OnCure 没有找到范围搜索组件");
        return;
    }
    const Obj& caster = *com.mOwner;
    SkillScan scan = SkillScan::CreateCircleScan(static_cast<uint32_t>(com.mCurRangeInfo().nNormalRange),
                                                 SkillScanTargetType::Teammate);
    scan.includeCreator = param->bIncludeCreator;
    scan.InitWithObj(caster);
    std::vector<Obj*> team;
    caster.Objects().Scan(scan, team);
    // Each mate gets the whole value rather than a share of it: a cure of 200 for three mates is
    // passed to Heal as 200 three times.
    for (Obj* mate : team)
        Heal(*mate, nCureValue, caster.mID);
}

// The amount that a bullet deals

bool SkillComParam_BulletDamage::Init(const Dictionary& DicParam) {
    SkillComParam_Damage::Init(DicParam);
    const bool hasLength = ReadKey(DicParam, "length", nMoveLength);
    const bool hasAdd = ReadKey(DicParam, "addDmg", nAddDamage);
    const bool hasMax = ReadKey(DicParam, "maxDmg", nMaxDamage);
    // MoveCharge needs the length, the step and the maximum, because DamageOf uses all three.
    // Charge needs only the maximum, and the other types need none of them.
    if (nDType == SkillDamageType::MoveCharge) return hasLength && hasAdd && hasMax;
    return nDType != SkillDamageType::Charge || hasMax;
}

int32_t SkillComParam_BulletDamage::DamageOf(ObjComSkill& com) const {
    const ObjComProp& prop = *com.mOwner->mComProp;
    switch (nDType) {
        case SkillDamageType::Attack:
            return prop.Get(ObjPropID::Damage);
        case SkillDamageType::Skill:
            return prop.GetRealDamage(nSkillDamage);
        case SkillDamageType::Charge: {
            const int32_t charge = com.mCast.mChargePower;
            // The charge runs in parts of G::UNIT, and nMaxDamage is the total at full charge.
            // From 100 to 300, half a unit gives 200. The 64-bit difference keeps the product from
            // overflowing.
            return Clamp32(nSkillDamage + charge * (int64_t{nMaxDamage} - nSkillDamage) / G::UNIT);
        }
        case SkillDamageType::MoveCharge: {
            // The walked distance is used up, so the next bullet of the cast gets no extra.
            const int32_t moved = std::exchange(com.mMoveLength, 0);
            // A bonus of 20 for each 1000 walked gives 50 after 2500. A length of 0 means no bonus
            // and avoids the division.
            const int32_t more = nMoveLength == 0 ? 0 : Clamp32(int64_t{nAddDamage} * moved / nMoveLength);
            // Here nMaxDamage limits only the extra, not the total as it does for Charge. With a
            // limit of 40, a bonus of 50 counts as 40 on top of the Damage property.
            return prop.Get(ObjPropID::Damage) + std::min(more, nMaxDamage);
        }
        default:
            return 0;
    }
}

// The hit

const SScpBuff BuffSkillDamage::plainRow{.nExeType = BuffExeType::Flash, .nType = BuffType::SkillDamage};

// A hit travels as a buff, and its effect happens in OnExecute. Each buff gets its own copy of the
// record, so Execute can use one record for many targets.
void BuffSkillDamage::Hit(Obj& target, const SBuffSkillDamageInit& hit, const SScpBuff& row) {
    AddUnlisted<BuffSkillDamage>(target, row, hit.nCreatorID, [&hit](BuffSkillDamage& buff) { buff.mHit = hit; });
}

void BuffSkillDamage::OnExecute(uint32_t /*nDeltaTime*/) {
    // The target may have died since the hit was handed out, and a dead one must not be damaged or
    // bring the attacker energy.
    if (OwnerProp().IsDead()) return;
    OwnerProp().OnDamage(mHit.nDamage, mCreatorID);
    // The attacker may no longer exist. The damage still counts then, but nobody is rewarded.
    if (const Obj* attacker = Creator()) {
        // The reward is paid per hit, so a skill with 10 energy that strikes three living targets
        // brings 30.
        if (mHit.nEnergy > 0) attacker->mComProp->Add(ObjPropID::Energy, mHit.nEnergy);
        if (mHit.nSkillCDTime != 0) attacker->mComSkill->ReduceCD(mHit.nSkillType, mHit.nSkillCDTime);
    }
    // The event reports the damage as dealt, before hooks or invincibility on the target's side,
    // and is fired even if no hit points were lost. Its source is the attacker, not the target.
    Owner().Events().FireExecute(
        VoEventID::Obj, VoEventType::ObjSkillDamage, mCreatorID,
        SObjSkillDamageContext{
            .nKillerID = mCreatorID, .nOwnerID = Owner().mID, .nDamageType = mHit.nDamageType, .nDamage = mHit.nDamage},
        true);
    ShowHit(Owner());
}

void ShowHit(const Obj& target, uint32_t nHitResID) {
    target.FireView(VoEventType::ViewEffect,
                    ObjCommandViewEffect{.nEffect = ObjViewEffect::OnHit, .nHitResID = nHitResID});
}

// The effect comes from the caster's skin and depends on whether he is on the local player's side.
// A skill without hit parameters shows none.
void ShowSkillHit(const Obj& target, const ObjComSkill& com) {
    const auto* hit = com.mCast.mScp->GetParam<SkillComParam_Hit>();
    if (!hit) return;
    const Obj& caster = *com.mOwner;
    const bool isSameCamp = caster.Match().mLocal.IsSameCampWithLocal(caster.mComCamp->mCamp);
    ShowHit(target, caster.mComSkin->GetFXID(hit->nFXInfoID, isSameCamp));
}

// Hooks, lost hit points and death

void ObjComProp::OnDamage(int32_t nDamage, uint32_t nSrcID) {
    // Invincibility stops the damage before any hook runs, so hooks aren't used up or told about
    // it.
    if (nDamage <= 0 || HasFlag(ObjFlagID::Invincible)) return;
    // Hooks change result, while nDamage keeps the original amount for each of them. If one hook
    // takes 30 off 100 and the next takes 70, result is 0 and the hit leaves no trace: no event,
    // no new off-war time and no death.
    int32_t result = nDamage;
    // The loop runs over a copy, because one hook may remove another.
    for (DamageEvent* event : std::vector(mDamageEvents))
        if (std::ranges::count(mDamageEvents, event) > 0) event->OnDamage(nDamage, result, nSrcID);
    if (result <= 0) return;
    // The hit points have to change before FireHPChange, which reads them.
    Add(ObjPropID::HP, -result);
    ResetOffWarTime();
    FireHPChange(*mOwner, true, result, nSrcID);
    if (Get(ObjPropID::HP) > 0) return;
    // Death isn't carried out here but handed to the owner's action manager. The killer has to be
    // set first, because the move leaves death empty.
    AIActionManager& actions = mOwner->mComAI->mActionManager;
    auto death = actions.NewAction<AIActionDeath>();
    death->SetKillerID(nSrcID);
    actions.AddAction(std::move(death));
}

void ObjComProp::AddDamageEvent(DamageEvent* event) {
    // A hook belongs to one ObjComProp at a time, so it leaves the old one first. Adding it again
    // to the same one moves it to the end instead of listing it twice.
    if (event->m_hookedProp) event->m_hookedProp->RemoveDamageEvent(event);
    event->m_hookedProp = this;
    mDamageEvents.push_back(event);
}

void ObjComProp::RemoveDamageEvent(DamageEvent* event) {
    // The back pointer is cleared only if the hook was really in this list, so a call on the wrong
    // ObjComProp leaves the hook where it is.
    if (std::erase(mDamageEvents, event) > 0) event->m_hookedProp = nullptr;
}

void ObjComProp::RemoveDamageEvents() {
    // The hooks aren't owned here and may live longer. Without this, their destructors would call
    // back into an ObjComProp that may be gone.
    for (DamageEvent* event : mDamageEvents)
        event->m_hookedProp = nullptr;
    mDamageEvents.clear();
}

// Takes the hook off its list, so that mDamageEvents never keeps a pointer to a destroyed hook.
DamageEvent::~DamageEvent() {
    if (m_hookedProp) m_hookedProp->RemoveDamageEvent(this);
}

// Healing

void Heal(Obj& target, int32_t nHP, uint32_t nCreatorID) {
    ObjComProp& prop = *target.mComProp;
    // BeCurePercent belongs to the one who is healed and scales whatever he receives.
    prop.OnHPRecover(PercentOf(nHP, prop.Get(ObjPropID::BeCurePercent)));
    FireCure(target, nCreatorID);
}

void HealPercent(Obj& target, int32_t nPercent, uint32_t nCreatorID) {
    ObjComProp& prop = *target.mComProp;
    // The two percentages multiply: 20 percent at a BeCurePercent of 50 heals 10 percent of the
    // maximum.
    prop.OnHPRecoverPercent(PercentOf(nPercent, prop.Get(ObjPropID::BeCurePercent)));
    FireCure(target, nCreatorID);
}

void ObjComProp::OnHPRecover(int32_t nHP) {
    Add(ObjPropID::HP, nHP);
    // The source is 0 because the healer isn't known here; Heal and HealPercent name him in the
    // cure event that follows.
    FireHPChange(*mOwner, false, nHP, 0);
}

void ObjComProp::OnHPRecoverPercent(int32_t nPercent) {
    OnHPRecover(PercentOf(Get(ObjPropID::MaxHP), nPercent));
}

}  // namespace VoWorld
