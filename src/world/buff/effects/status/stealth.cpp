/*
 * Hides a hero and undoes it again. Start sets the flag, applies the extras and begins to listen
 * for ObjUnStealth; the first such event that was not already waiting marks the buff as over. Undo
 * clears the time, tells the views and gives the nearby enemies their buffs.
 */
#include "world/buff/effects/status/stealth.h"

#include "scheme/play/limits.h"
#include "world/buff/buff_holder.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"

namespace VoWorld {

bool SBuffStealthInit::Init(const Dictionary& Params) {
    // No result is checked, so a row without any keys is valid.
    ReadKey(Params, "speed", nSpeed, Limits::percentChange);
    ReadKey(Params, "buffID", nBuffID);
    ReadKey(Params, "range", nRange);
    ReadKey(Params, "enemyBuffID", nEnemyBuffIDs);
    return true;
}

bool BuffStealth::Start() {
    Obj& owner = Owner();
    const auto& param = Param();
    ShowFX(BuffFXType::Start);  // once the flag is set, only the owner's player sees his effects
    HoldFlag(ObjFlagID::Stealth);
    OwnerProp().Set(ObjPropID::StealthTime, 0);
    if (param.nSpeed != 0) HoldPercent(ObjPropID::MoveSpeed, param.nSpeed);
    ShowStealth(true);
    if (param.nBuffID != 0) m_held.FurtherBuff(owner, param.nBuffID, owner.mID);
    const uint64_t unStealth = EventKey::GetValue(VoEventID::Obj, VoEventType::ObjUnStealth, owner.mID);
    // Counted before listening begins. With one event waiting, the first to arrive lowers the
    // count to 0 and the second ends the stealth. The key contains the owner's ID, so other
    // heroes' events don't count.
    for (const FireInfo& event : owner.Events().Waiting())
        if (event.key.mValue() == unStealth) ++m_nFiredBefore;
    Listen(this, VoEventID::Obj, VoEventType::ObjUnStealth, owner.mID);
    return true;
}

bool BuffStealth::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    if (m_nFiredBefore > 0)
        --m_nFiredBefore;
    else
        bInvalid = true;
    return true;
}

void BuffStealth::Undo() {
    OwnerProp().Set(ObjPropID::StealthTime, 0);
    ShowStealth(false);
    AmbushEnemies();
}

void BuffStealth::ShowStealth(bool bAdd) const {
    const ObjCommandViewEffect command{.nEffect = ObjViewEffect::Stealth, .bAdd = bAdd, .nPlayID = Owner().mID};
    Owner().FireView(VoEventType::ViewEffect, command, true);
}

void BuffStealth::AmbushEnemies() const {
    const auto& param = Param();
    // Range 0 needs its own exit, because the radius added below would still reach enemies close
    // by.
    if (param.nRange == 0 || param.nEnemyBuffIDs.empty()) return;
    const Obj& owner = Owner();
    SkillScan scan = SkillScan::CreateCircleScan(param.nRange, SkillScanTargetType::Enemy);
    scan.InitWithObj(owner);
    // Set after InitWithObj, so that this value stands whatever that call put there.
    scan.radius = G::UNIT;
    std::vector<Obj*> enemies;
    owner.Objects().Scan(scan, enemies);
    for (Obj* enemy : enemies)
        GiveBuffs(*enemy, param.nEnemyBuffIDs, owner.mID);
}

}  // namespace VoWorld
