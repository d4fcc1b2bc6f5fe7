#pragma once

#include <cstdint>
#include <functional>

#include "base/events/event.h"
#include "media/resource/held.h"
#include "view/object/view_com.h"

namespace VoView {

class FxLineMono;
class ObjViewComFX;

// The marks on the ground that tell whose side a hero or a follower is on. They come with each countdown, as the
// effects that RoleFX in Client.xml names, and go when his effects are reset or a goal is celebrated.
//
//     the ring     gold for the local player, blue for his side, red for the other. The local player's is opaque; the
//                  others are faint unless their hero has the ball. That of an enemy in stealth is not seen.
//     the sparkle  over a gold or blue ring, from EnergyFull to EnergyClear
//     foot prints  of a follower
//     a line       from the local player's hero to each living team-mate; golden while that one has the ball
//     a shadow     in low effect quality, in place of the projector's
//
// The children of the first three are scaled by the role's nRingSize. Ring and sparkle fade by the start colour of the
// Particles on their child "yuan".
class RoleRing final : private IEventSink {
public:
    explicit RoleRing(ObjViewComFX& effects);
    ~RoleRing() override;

    void Reset() { m_isHidden = false; }  // the owner's effects have been cleared
    void Update() const;                  // the local player's draws the lines of all

private:
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;
    void OnCountdown();
    void OnCelebration();
    void OnDeath(bool bStart);
    void OnStealth(bool bAdd);

    void LoadRes();
    void Replace(uint32_t& nSerialNumber, uint32_t nResID, std::function<void(SceneObject&)> onShown = {});
    void AddShadowFX(bool bAdd);
    void SetAlpha(bool bGet, bool bHide) const;
    void ShowSparkle(bool isShown) const;
    void DrawLineFrom(const ObjViewComBase& hero, bool isShown) const;
    FxLineMono* mLineMono() const;

    ObjViewComFX& m_effects;
    const ObjView& mOwner;
    const uint32_t m_RingSize;  // in thousandths

    // Serial numbers among the owner's effects.
    uint32_t m_nHuan = 0;
    uint32_t m_nSparkleHuan = 0;
    uint32_t m_nDogFoot = 0;
    uint32_t m_ShadowFXSerialNumber = 0;

    VoMedia::HeldInstance mLineFX;  // only a team-mate has one
    bool bIsKeepBall = false;
    bool bDeath = false;
    bool m_isHidden = false;  // an enemy in stealth
    Subscriptions m_subscriptions;
};

}  // namespace VoView
