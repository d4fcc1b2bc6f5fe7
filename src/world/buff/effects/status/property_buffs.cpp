/*
 * Changes the properties of a buff's owner in two ways. Changes made through HoldPercent and
 * HoldAmount are held by the buff and given back when it ends, whereas Add and AddPercent on the
 * properties themselves leave a change that the buff doesn't track. HP is treated apart, as
 * healing or damage.
 */
#include "world/buff/effects/status/property_buffs.h"

#include "scheme/play/limits.h"
#include "world/hero/damage.h"

namespace VoWorld {

// Speed

bool SBuffSpeedInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "speed", nSpeedModify, Limits::percentChange);
}

bool BuffSpeed::Start() {
    HoldPercent(ObjPropID::MoveSpeed, Param().nSpeedModify);
    return true;
}

// SpeedComplex

bool SBuffSpeedComplexInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "timeinc", nTimeIncrease) &&
           ReadKey(Params, "speedinc", nSpeedIncrease, Limits::percentChange) &&
           ReadKey(Params, "timedisc", nTimeDecrease) &&
           ReadKey(Params, "speeddisc", nSpeedDecrease, Limits::percentChange);
}

// With "timeinc" 100 and ticks of 33 ms, tick 1 raises the speed, ticks 2 to 5 count 33, 66, 99
// and 132, and tick 5 gives the speed back. Tick 6 then applies the second change. The result
// turns false in the tick that completes the second wait.
bool BuffSpeedComplex::OnUpdate(uint32_t nDeltaTime) {
    switch (m_nStatus) {
        case BSCStatus::Increase:
            ShowFX(BuffFXType::Start);
            ChangeSpeed(Param().nSpeedIncrease, BSCStatus::IncreaseTime);
            break;
        case BSCStatus::IncreaseTime:
            Wait(nDeltaTime, Param().nTimeIncrease, BSCStatus::Decrease);
            break;
        case BSCStatus::Decrease:
            ChangeSpeed(Param().nSpeedDecrease, BSCStatus::DecreaseTime);
            break;
        case BSCStatus::DecreaseTime:
            Wait(nDeltaTime, Param().nTimeDecrease, BSCStatus::None);
            break;
        case BSCStatus::None:
            break;
    }
    return m_nStatus != BSCStatus::None;
}

void BuffSpeedComplex::ChangeSpeed(int32_t nPercent, BSCStatus next) {
    HoldPercent(ObjPropID::MoveSpeed, nPercent);
    m_nTimePass = 0;
    m_nStatus = next;
}

void BuffSpeedComplex::Wait(uint32_t nDeltaTime, int32_t nLength, BSCStatus next) {
    m_nTimePass += nDeltaTime;
    // The comparison is made in 64 bits because an unsigned one would turn a negative length into
    // a huge wait. As it is, such a length is over at the first tick.
    if (int64_t{m_nTimePass} < nLength) return;
    // Without this the second percentage would come on top of the first.
    m_held.GiveBack();
    m_nStatus = next;
}

// PropPercent

bool SBuffPropPercentInit::Init(const Dictionary& Params) {
    if (!ReadProp(Params, "prop", nPropID)) return false;
    // The property has to be read first, since it is an argument of this check.
    if (!ReadPropChange(Params, "percent", nPropPercent, nPropID, Limits::percentChange)) return false;
    ReadKey(Params, "reset", bReset);
    return true;
}

bool BuffPropPercent::Start() {
    Apply();
    return true;
}

void BuffPropPercent::Apply() {
    const auto& param = Param();
    // HP is tested before "reset", so that key makes no difference to it.
    if (param.nPropID == ObjPropID::HP) {
        if (param.nPropPercent > 0) HealPercent(Owner(), param.nPropPercent, mCreatorID);
    } else if (param.bReset) {
        HoldPercent(param.nPropID, param.nPropPercent);
    } else {
        OwnerProp().AddPercent(param.nPropID, param.nPropPercent);
    }
}

// ChangeProp

bool SBuffChangePropInit::Init(const Dictionary& Params) {
    return ReadProp(Params, "propID", nPropID) &&
           ReadPropChange(Params, "value", nValue, nPropID, Limits::speedChange) && ReadKey(Params, "reset", bReset);
}

bool BuffChangeProp::Start() {
    Apply();
    return true;
}

void BuffChangeProp::Apply() {
    const auto& param = Param();
    // The sign picks the call for HP, so a value of -50 arrives as damage of 50. It is widened
    // before it is negated because the lowest int32_t has no positive counterpart.
    if (param.nPropID == ObjPropID::HP && param.nValue > 0)
        OwnerProp().OnHPRecover(param.nValue);
    else if (param.nPropID == ObjPropID::HP)
        OwnerProp().OnDamage(Clamp32(-int64_t{param.nValue}), Owner().mCreateID);
    else if (param.bReset)
        HoldAmount(param.nPropID, param.nValue);
    else
        OwnerProp().Add(param.nPropID, param.nValue);
}

// ShootSpeed

bool SBuffShootSpeedInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "speed", nSpeed, Limits::speedChange) && ReadKey(Params, "force", nForce);
}

bool BuffShootSpeed::Start() {
    HoldAmount(ObjPropID::ShootSpeed, Param().nSpeed);
    HoldAmount(ObjPropID::ShootForce, Param().nForce);
    return true;
}

}  // namespace VoWorld
