/*
 * Changes what a player sees, how fast objects tick, and which emoji a hero shows. The lasting
 * buffs switch their effect on in Start and off in Undo, with the same id both times where there
 * is one. Script calls and camera events are limited to the owner's own client, while the blind
 * flag is held on every client.
 */
#include "world/buff/effects/screen_buffs.h"

#include "base/events/camera_records.h"
#include "base/events/match_records.h"
#include "base/script_bridge.h"
#include "base/settings.h"
#include "scheme/play/limits.h"
#include "world/buff/buff_holder.h"
#include "world/match_world.h"
#include "world/object/registry.h"

namespace VoWorld {

// BlindScreen

bool BuffBlindScreen::Start() {
    if (Owner().mIsLocalClient) VoHelper::CallLuaFunc("OnBlindScreen", {true, double{Param().fScale}});
    HoldFlag(ObjFlagID::BeBlind);
    return true;
}

void BuffBlindScreen::Undo() {
    if (Owner().mIsLocalClient) VoHelper::CallLuaFunc("OnBlindScreen", {false});
}

bool CameraFollowsPlayer(const LocalPlayer& local) {
    const Obj* hero = local.mControlObj;
    // Without a controlled hero, only the player's setting counts.
    return GlobalConfig::Instance().IsFollowPlayer || (hero && hero->mComProp->HasFlag(ObjFlagID::BeBlind));
}

// CameraEffectFX

bool BuffCameraEffectFX::Start() {
    ShowCameraEffect(true);
    return true;
}

void BuffCameraEffectFX::ShowCameraEffect(bool bAdd) const {
    if (!Owner().mIsLocalClient) return;
    EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::CameraEffect, Owner().mID,
                                        SCameraEffectContext{.nID = Param().nEffectID, .bAdd = bAdd}, false);
}

// BulletTime

bool SBuffBulletTimeInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "timeScale", nTimeScale, Limits::divisor);
}

bool BuffBulletTime::Start() {
    // The creator's id marks this slow motion, and Undo must pass the same id to end it.
    Owner().Objects().OnEnterBulletTime(mCreatorID, Param().nTimeScale);
    return true;
}

void BuffBulletTime::Undo() {
    Owner().Objects().OnExitBulletTime(mCreatorID);
}

// SendEmoji

// The number is drawn for every buff that is made, even one that is refused or has no face.
bool BuffSendEmoji::Init() {
    const int32_t drawn = Match().mMT.Range(1, 100);
    // The draw runs from 1 to 100, so a chance of 30 wins on 1 to 30, a chance of 0 never wins and
    // 100 always does.
    bSend = Param().nChance >= drawn && Param().nFaceID != 0;
    return Buff::Init();
}

bool BuffSendEmoji::Start() {
    // Both ways out return false, so the buff doesn't stay. The waiting time restarts only after a
    // face was really sent.
    if (!bSend || !mOwner->SendEmojiCDDone()) return false;
    const SBroadcastContext face{.nUserID = Owner().mID, .nData1 = static_cast<uint32_t>(Param().nFaceID)};
    EventEngine::Instance().FireExecute(VoEventID::Broadcast, static_cast<VoEventType>(BroadcastOptionType::Face),
                                        Owner().mID, face);
    mOwner->ResetSendEmojiCD();
    return false;
}

}  // namespace VoWorld
