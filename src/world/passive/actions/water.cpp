/*
 * Keeps a water gauge that softens hits and can speed the hero up. Init and Reset fill it,
 * OnExecute adds water as time passes, and OnDamage adds more from hits. The gauge itself lives in
 * the hero's properties, while the action remembers only the last amount seen and the speed it has
 * granted. OnExecute compares that amount with the present one, so water from a hit reaches the
 * speed and the scripts on the next run.
 */
#include "world/passive/actions/water.h"

#include <algorithm>

#include "base/events/view_commands.h"
#include "base/script_bridge.h"
#include "scheme/play/limits.h"
#include "world/hero/skin.h"
#include "world/scene_view.h"

namespace VoWorld {

bool PassiveSkillParam_Water::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "beHitFXID", nBeHitFXID);
    ReadKey(DicParam, "moveSpeed", nMoveSpeed, Limits::percentChange);
    return ReadKey(DicParam, "maxWater", nMaxWater, Limits::divisor) && ReadKey(DicParam, "initWater", nInitWater) &&
           ReadKey(DicParam, "intervale", nInterval) && ReadKey(DicParam, "reconver", nRecover) &&
           ReadKey(DicParam, "damagePercent", nDamagePercent) &&
           ReadKey(DicParam, "damageConverWaterPercent", nDamageConverWaterPercent);
}

void PassiveSkillAction_Water::Init() {
    // Reset calls this again after the hero's properties were reset, so Add starts from the reset
    // value and not from old water.
    mOwner->mComProp->Set(ObjPropID::MaxWater, Param().nMaxWater);
    mOwner->mComProp->Add(ObjPropID::CurWater, Param().nInitWater);
}

void PassiveSkillAction_Water::Reset() {
    Init();
    // The reset has already taken the bonus off the hero's speed. An old value here would be
    // subtracted a second time in OnExecute.
    m_nChangeMoveSpeed = 0;
    m_nLastWater = 0;
    mOwner->mComProp->AddDamageEvent(this);
    SendToUI();
}

void PassiveSkillAction_Water::OnExecute(uint32_t nDeltaTime, bool /*bStop*/) {
    ObjComProp& prop = *mOwner->mComProp;
    m_nPassTime += nDeltaTime;
    if (m_nPassTime >= Param().nInterval) {
        // Time beyond the interval is dropped: with an interval of 100 and ticks of 66, water
        // comes every 132.
        m_nPassTime = 0;
        prop.Add(ObjPropID::CurWater, Param().nRecover);
    }
    if (prop.Get(ObjPropID::CurWater) == m_nLastWater) return;
    m_nLastWater = prop.Get(ObjPropID::CurWater);
    if (Param().nMoveSpeed != 0) {
        const int32_t bonus = ShareOf(Param().nMoveSpeed);
        // Only the difference is added, because the old bonus is still in the speed. With
        // "moveSpeed" 20 and a maximum of 100, going from 50 to 75 water raises the bonus from 10
        // to 15, so 5 is added.
        prop.AddPercent(ObjPropID::MoveSpeed, bonus - m_nChangeMoveSpeed);
        m_nChangeMoveSpeed = bonus;
    }
    SendToUI();
}

int32_t PassiveSkillAction_Water::OnDamage(int32_t /*nBaseDamage*/, int32_t& nDamage, uint32_t /*nSrcID*/) {
    ObjComProp& prop = *mOwner->mComProp;
    if (Param().nBeHitFXID != 0) ShowHitFX();
    if (prop.Get(ObjPropID::CurWater) >= prop.Get(ObjPropID::MaxWater)) return nDamage;
    nDamage = std::max(1, PercentOf(nDamage, Param().nDamagePercent));
    // nDamage is already the reduced hit here. A hit of 200 with "damagePercent" 50 becomes 100,
    // and 30 percent conversion then yields 30 water, not 60.
    prop.Add(ObjPropID::CurWater, std::max(1, PercentOf(nDamage, Param().nDamageConverWaterPercent)));
    return nDamage;
}

int32_t PassiveSkillAction_Water::ShareOf(int32_t whole) const {
    const ObjComProp& prop = *mOwner->mComProp;
    const int32_t most = prop.Get(ObjPropID::MaxWater);
    // The product is formed in 64 bits so that it can't overflow before the division, which rounds
    // toward zero.
    return most > 0 ? Clamp32(int64_t{prop.Get(ObjPropID::CurWater)} * whole / most) : 0;
}

void PassiveSkillAction_Water::ShowHitFX() const {
    const ObjComSkin& skin = *mOwner->mComSkin;
    ObjCommandFX command{.bIsCreate = true};
    command.nSerialNumber = NextViewSerial();
    command.nResID = skin.GetFXID(Param().nBeHitFXID, true);
    command.nEResID = skin.GetFXID(Param().nBeHitFXID, false);
    mOwner->FireView(VoEventType::ObjFX, command);
}

void PassiveSkillAction_Water::SendToUI() const {
    // The scripts get a percentage, not the amount: 30 water of 200 is sent as 15.
    m_report->nHeroTravelDistance = ShareOf(100);
    m_report->nInfoLength = 1;
    m_report->nID = 1;
    m_report->nOwnerID = mOwner->mID;
    VoHelper::FreshUI({"HeroTravelDistance", m_report});
}

}  // namespace VoWorld
