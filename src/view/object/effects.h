#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "base/events/view_commands.h"
#include "view/effect/timed_effect.h"
#include "view/object/view_com.h"

namespace VoView {

class RoleRing;

// The effects on a view's model, by their serial numbers. An effect gets a copy at each mount point that its
// KyParticleMono names; for one that the model lacks, at the model's root. If the first is Max, it goes to the scene's
// effects instead, where the view stands. A new effect replaces an older one with the same number, loaded or not.
//
// It keeps the mount point GetHit 2 world units from the body toward the camera, so that hits show in front of it.
// That of a hero or a follower also owns his RoleRing.
class ObjViewComFX final : public ObjViewCom, private IKyPCallback {
public:
    static constexpr ObjViewComType mType = ObjViewComType::FX;
    using OnShown = std::function<void(SceneObject& copy)>;

    explicit ObjViewComFX(ObjView& owner);  // the model must be there
    ~ObjViewComFX() override;
    void Reset() override;
    void Update(float deltaTime) override;

    // The id 0 shows nothing. With mData the effect is a line between views.
    void AddFX(uint32_t nSerialNumber, uint32_t nResID, const std::optional<OCFXData>& mData = {});
    // Draws a serial number and returns it. onShown is called when the first copy hangs on the model. The
    // error about a faulty effect names szLoader, which must be a literal.
    uint32_t ShowFX(uint32_t nResID, OnShown onShown = {}, std::string_view szLoader = fxLoaderName);
    void ClearFX(uint32_t nSerialNumber) { m_FXList.erase(nSerialNumber); }
    void Clear() { m_FXList.clear(); }
    void SetFXScale(uint32_t nSerialNumber, const Vector3& scale);
    // Hides or shows all effects. While they are hidden, a new one is still seen if it ends by itself, as that of a hit
    // does.
    void SetVisible(bool isVisible);

    SceneObject* GetFX(uint32_t nSerialNumber) const;  // its first copy; null while it loads, and once it has ended
    size_t Count() const { return m_FXList.size(); }   // those that are loading count too
    Vector3 mBodyPos() const;
    RoleRing* Ring() const { return m_RoleRing.get(); }  // null unless the view is a hero's or a follower's

private:
    using Copies = std::vector<std::unique_ptr<VoMedia::HeldInstance>>;

    void OnKyPRelease(KyParticleMono& effect) override;
    void Load(uint32_t nSerialNumber, uint32_t nResID, OnShown onShown, std::string_view szLoader);
    void OnLoaded(uint32_t nSerialNumber, const OnShown& onShown, std::string_view szLoader);
    void PlaceInScene(uint32_t nSerialNumber, SceneObject& instance);
    void Attach(uint32_t nSerialNumber, SceneObject& copy, MountPoint point);

    std::map<uint32_t, Copies> m_FXList;  // none is empty
    bool m_isHidden = false;
    Handle<SceneObject> m_getHit;
    std::unique_ptr<RoleRing> m_RoleRing;
};

}  // namespace VoView
