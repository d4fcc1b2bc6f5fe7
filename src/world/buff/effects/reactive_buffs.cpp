/*
 * Answers things that happen to a buff's owner with a cooldown cut, a bullet, further buffs or his
 * death. Two of the buffs listen for events under the owner's id: their handlers return true while
 * they wait, and once the condition is met they set bInvalid and return false. The shield instead
 * steps in when another buff is about to be added, and the last one acts whenever it is executed.
 */
#include "world/buff/effects/reactive_buffs.h"

#include "base/events/object_records.h"
#include "scheme/play/limits.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/flying/tracking.h"
#include "world/hero/damage.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

// DamageReduceCD

bool SBuffDamageReduceCDInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "type", nReduceType, SkillType::Attack, SkillType::Passive) &&
           ReadKey(Params, "dtype", nDamageType, SkillDamageType::Attack, SkillDamageType::HPConvertDamage) &&
           ReadKey(Params, "rtime", nReduceTime);
}

bool BuffDamageReduceCD::Start() {
    Listen(this, VoEventID::Obj, VoEventType::ObjSkillDamage, Owner().mID);
    return true;
}

bool BuffDamageReduceCD::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto& param = Param();
    const auto* hit = As<SObjSkillDamageContext>(context);
    // A hit of another damage type leaves the buff waiting, so only the first matching one is used
    // up.
    if (!hit || hit->nDamageType != param.nDamageType) return true;
    bInvalid = true;
    Owner().mComSkill->ReduceCD(param.nReduceType, param.nReduceTime);
    return false;
}

// VertigoShield

bool SBuffVertigoShieldInit::Init(const Dictionary& Params) {
    mBulletBuff.nTargetType = SkillComParam_Buff::Targets;
    return ReadKey(Params, "bspeed", nBulletSpeed, Limits::speed) &&
           ReadKey(Params, "bradius", nBulletRadius, Limits::distance) && ReadKey(Params, "bid", nBulletResID) &&
           ReadKey(Params, "beid", nBulletEResID) && ReadKey(Params, "buff", mBulletBuff.nBuffID);
}

// Returning false keeps the SkillDamage buff off the owner, while buffs of other types are let in
// without an answer.
bool BuffVertigoShield::OnBuffAdd(const Buff& buff) {
    if (buff.mType() != BuffType::SkillDamage) return true;
    constexpr uint8_t bodyMountPoint = 2;
    const auto& param = Param();
    const Obj& owner = Owner();
    SObjComBulletTrackInit init;
    init.nCreatorID = owner.mID;
    init.nCamp = owner.mComCamp->mCamp;
    // This is the address of the block in the buff's parameters, not a copy, so the block must
    // live for as long as the pointer is used.
    init.buffParam = {&param.mBulletBuff};
    // The choice depends on the local player's camp and can differ between clients. Nothing but
    // the resource id may follow from it.
    init.nResID = Match().mLocal.IsSameCampWithLocal(init.nCamp) ? param.nBulletResID : param.nBulletEResID;
    init.nMountPoint = bodyMountPoint;
    init.nSpeed = param.nBulletSpeed;
    init.nRadius = param.nBulletRadius;
    // The creator of the refused buff is the attacker, so the bullet flies back at him.
    init.nTargetID = buff.mCreatorID;
    Match().CreateBullet<ObjComBulletTrack>(owner.mComBase->mPosition, owner.mComBase->mDirection, init);
    return false;
}

// DmgMaxAddBuff

bool SBuffDmgMaxAddBuffInit::Init(const Dictionary& Params) {
    std::string ids;
    if (!ReadKey(Params, "damage", nMaxDamage) || !ReadKey(Params, "buffs", ids)) return false;
    // ReadKey would only log a wrong entry of a list. Here it refuses the row.
    for (const std::string_view id : Split(ids, '-'))
        nBuffIDs.push_back(ExpectNumber<uint32_t>(id, "buffs"));
    return true;
}

bool BuffDmgMaxAddBuff::Start() {
    Listen(this, VoEventID::Obj, VoEventType::ObjHPChange, Owner().mID);
    return true;
}

bool BuffDmgMaxAddBuff::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* change = As<SObjHPChangeContext>(context);
    // Healing, and damage from anybody but the mark's creator, isn't counted.
    if (!change || !change->bIsDamage || change->nSrcID != mCreatorID) return true;
    m_CurDamage += change->nChangeValue;
    // With a limit of 300, hits of 120, 100 and 90 add up to 310, and the third one sets the mark
    // off. What goes beyond the limit is not used.
    if (m_CurDamage < Param().nMaxDamage) return true;
    GiveBuffs(Owner(), Param().nBuffIDs, mCreatorID);
    bInvalid = true;
    return false;
}

// Suicide

bool SBuffSuicideInit::Init(const Dictionary& Params) {
    ReadKey(Params, "range", nRange, Limits::distance);
    ReadKey(Params, "buffIDs", buffIDs);
    return true;
}

void BuffSuicide::OnExecute(uint32_t /*nDeltaTime*/) {
    constexpr int32_t lethalDamage = 100'000'000;
    const auto& param = Param();
    // The buffs go out before the lethal damage, while the owner is still there as the centre of
    // the search. Without ids the search is skipped, but he dies all the same.
    if (!param.buffIDs.empty()) {
        for (Obj* enemy : FindAround(param.nRange, SkillScanTargetType::Enemy, Owner().mComCamp->mCamp))
            GiveBuffs(*enemy, param.buffIDs, mCreatorID);
    }
    OwnerProp().OnDamage(lethalDamage, 0);
}

}  // namespace VoWorld
