#pragma once

#include <cstdint>

#include "view/object/obj_view.h"

namespace VoView {

// From a death until the revival. In good effect quality a hero falls like a doll, thrown away from his killer;
// otherwise he just vanishes, as a follower always does. It refuses all other actions until it is told to end.
class ViewActionDeath final : public ViewAction {
public:
    static constexpr ViewActionID ID = ViewActionID::Death;

    ViewActionDeath(ObjView& owner, uint32_t nKillerID) : ViewAction(owner, ID), m_nKillerID(nKillerID) {}
    ~ViewActionDeath() override;
    void Enter() override;
    void Exit() override;
    bool OnActionAdd(const ViewAction& /*action*/) override { return mNeedExit; }

private:
    Vector3 KillForce() const;
    void SetFallen(bool hasFallen, const Vector3& force = {});

    const uint32_t m_nKillerID;  // 0: none
    bool m_hasFallen = false;
};

}  // namespace VoView
