#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "view/effect/timed_effect.h"

namespace VoView {

// The effects that stand in the scene and not on a model, by their serial numbers. One that ends by itself, fails to
// load or has no KyParticleMono is forgotten. A new one replaces an older one with the same number. Positions are world
// units.
class SceneEffects final : private IKyPCallback {
public:
    // Loads it and turns it along dir, or toward the camera if it says lookCamera. The id 0 shows nothing.
    void AddFX(uint32_t nSerialNumber, uint32_t nResID, const Vector3& pos, const Vector3& dir);
    // Takes over an effect that has come, and leaves it to the caller to place and activate it.
    void SetFX(uint32_t nSerialNumber, std::unique_ptr<VoMedia::HeldInstance> effect);
    void SetPosition(uint32_t nSerialNumber, const Vector3& position);  // also of one that is still loading
    void ClearFX(uint32_t nSerialNumber) { m_FXList.erase(nSerialNumber); }
    void ClearFX() { m_FXList.clear(); }

    size_t Count() const { return m_FXList.size(); }  // those that are loading count too

private:
    struct SceneFX {
        std::unique_ptr<VoMedia::HeldInstance> held;
        Vector3 position;
    };

    void OnKyPRelease(KyParticleMono& effect) override { ClearFX(effect.mSerialNumber); }
    KyParticleMono* Adopt(uint32_t nSerialNumber);
    void Show(uint32_t nSerialNumber, const Vector3& dir);

    std::map<uint32_t, SceneFX> m_FXList;
};

}  // namespace VoView
