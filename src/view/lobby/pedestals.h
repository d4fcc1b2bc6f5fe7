#pragma once

#include <vector>

#include "engine/scene/object.h"

namespace VoView {

using namespace VoEngine;

// Switches the pedestals of the lobby's scene and their effects for the scripts. All begin hidden. A slot that doesn't
// exist is logged and ignored.
//
// Settings: a <RoleFX keepFx transmitFx pedestalFx changeFx/> for each slot. If there is none, or one lacks any of the
// first three, the slots n = 1 to 3 are found below its object: the pedestal at "cj/n", and below "cj_FX/n" the effects
// "O_HUAN_Choose", "O_chuansong_Q" and "O_XuanRen_ty".
class MainSceneController final : public Component {
public:
    static MainSceneController* instance() { return m_Instance.Get(); }  // the last one that woke

    void ShowChangeFx(int roleIndex);  // starts it anew
    void SetKeepFX(int roleIndex, bool show);
    void ChangeRoleFX(int roleIndex, bool showTransmit);

    void Declare(Settings& settings) override;

private:
    struct RoleFX {
        void Declare(Settings& settings);

        Handle<SceneObject> keepFx;      // glows while a hero stands there
        Handle<SceneObject> transmitFx;  // a hero arrives
        Handle<SceneObject> pedestalFx;
        Handle<SceneObject> changeFx;  // another hero takes his place
    };

    void OnWake() override;
    void OnStart() override;

    void FindSlots();
    RoleFX SlotAt(int roleIndex) const;  // an empty one for a wrong index

    static inline Handle<MainSceneController> m_Instance;
    std::vector<RoleFX> roleFXList;
};

}  // namespace VoView
