#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "media/resource/held.h"
#include "media/resource/res_reset.h"
#include "view/effect/mount_point.h"

namespace VoView {

class KyParticleMono;
class ObjView;

// For the owner of an effect.
class IKyPCallback {
public:
    virtual ~IKyPCallback() = default;
    virtual void OnKyPRelease(KyParticleMono& effect) = 0;  // its time is up, and it is about to go back to its pool
};

// On the root of each effect. One frame after mTimeLength has passed, the effect tells its owner and goes back to its
// pool. An owner who wants to end it sooner releases the HeldInstance that holds it.
//
//     <KyParticleMono mMountPoint="Weapon_1, Weapon_2" mTimeLength="0.8"/>
//
// Settings, with times in seconds:
//     mMountPoint  the places on a model that each get a copy; "Max" for one copy in the scene, where the model stands.
//                  An effect that is only ever placed in the scene or flown as a bullet needs none.
//     mTimeLength  how long it lives; 0: until its owner ends it
//     mRealTime    how long the view of an explosion lasts whose model it is
//     lookCamera   whether it is turned toward the camera when it is placed in the scene
class KyParticleMono final : public Component, public VoMedia::IVoResReset {
public:
    void SetCallback(IKyPCallback* callback) { m_Callback = callback; }  // forgotten when it goes back to its pool
    void Release(bool bSelf);                                            // with bSelf it first tells the callback
    void SetVisible(bool isVisible);
    void ResReset() override;

    void Declare(Settings& settings) override;

    uint32_t mSerialNumber = 0;
    std::vector<MountPoint> mMountPoint;
    float mTimeLength = 0;
    float mRealTime = 0;
    bool lookCamera = false;

private:
    void OnFrame() override;

    IKyPCallback* m_Callback = nullptr;
    float m_fTimePass = 0;
    bool mNeedExit = false;
    bool m_bIsCurVisible = true;
};

inline constexpr std::string_view fxLoaderName = "FXLoader";

// The KyParticleMono of an instance that has just come. If it has none, that is logged under szLoader, the instance
// goes back to its pool, and the result is null.
KyParticleMono* ExpectEffect(VoMedia::HeldInstance& held, std::string_view szLoader = fxLoaderName);

// Turns its object about the vertical axis, so that its -z faces the main camera. No settings.
class FXLookAtCamera final : public Component {
    void OnFrame() override;
};

// Makes the Particles on its object as wide as the range of the bullet whose model it is part of. Give them the size 1.
// No settings.
class BulletViewRangeMono final : public Component {
public:
    void SetRange(float nRange);  // a diameter in world units
    void SetOwner(const ObjView& view);
};

}  // namespace VoView
