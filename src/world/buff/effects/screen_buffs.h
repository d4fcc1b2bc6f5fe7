#pragma once

#include "world/buff/buff.h"

namespace VoWorld {

struct LocalPlayer;

struct SBuffBlindScreenInit : BuffParam {
    bool Init(const Dictionary& Params) override { return ReadKey(Params, "scale", fScale); }

    float fScale = 0;
};

// Blinds its owner: he has the flag BeBlind, and on his player's client the script function OnBlindScreen gets the
// required number "scale", to darken the screen by. No script of the game listens yet. A second one is refused while it
// lasts.
class BuffBlindScreen final : public BuffWith<SBuffBlindScreenInit> {
public:
    bool OnBuffAdd(const Buff& buff) override { return buff.mType() != mType() && Buff::OnBuffAdd(buff); }
    void AddTo(StateDigest&) const override {}

private:
    bool Start() override;
    void Undo() override;
};

// Whether the camera stays on the player's hero instead of leaning toward the ball. It does if the player has chosen
// that, and while his hero is blinded. The camera asks this, not GlobalConfig::IsFollowPlayer, which is only the
// choice.
bool CameraFollowsPlayer(const LocalPlayer& local);

struct SBuffCameraEffectFXInit : BuffParam {
    bool Init(const Dictionary& Params) override { return ReadKey(Params, "effectID", nEffectID); }

    uint32_t nEffectID = 0;
};

// Shows a camera effect to its owner's player while it lasts. The required key "effectID" is the effect's id.
class BuffCameraEffectFX final : public BuffWith<SBuffCameraEffectFXInit> {
    bool Start() override;
    void Undo() override { ShowCameraEffect(false); }
    void ShowCameraEffect(bool bAdd) const;
    void AddTo(StateDigest&) const override {}
};

struct SBuffBulletTimeInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nTimeScale = 1;
};

// Slow motion for every object but the buff's creator and what he has made: their ticks are divided by the required
// key "timeScale", which is 1 or more. It is meant for the creator himself, because on anybody else the buff's own time
// is slowed too.
class BuffBulletTime final : public BuffWith<SBuffBulletTimeInit> {
    bool Start() override;
    void Undo() override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffFireEmojiInit : BuffParam {
    bool Init(const Dictionary& Params) override {
        return ReadKey(Params, "chance", nChance) && ReadKey(Params, "face", nFaceID);
    }

    int32_t nChance = 0;
    int32_t nFaceID = 0;
};

// With a chance of "chance" percent its owner shows the emoji "face", unless his last one is more recent than the
// client setting nSendEmojiCD. Both keys are required. It is seen once a script listens for VoEventID::Broadcast. The
// buff ends at once, without the row's effects and sounds.
class BuffSendEmoji final : public BuffWith<SBuffFireEmojiInit> {
public:
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, bSend); }

private:
    bool Init() override;
    bool Start() override;

    bool bSend = false;
};

}  // namespace VoWorld
