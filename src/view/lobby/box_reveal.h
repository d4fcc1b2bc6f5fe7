#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/render/material.h"
#include "engine/scene/object.h"

namespace VoView {

using namespace VoEngine;

enum class BallStateType { Default = 1, BallOnDrgStart = 2, BallOnDrgEnd = 3, FocoEnergia = 4, EndBoom = 5, Max };

// The effects of the card that shows one type of item.
struct ItemPlaneFX {
    void Declare(Settings& settings);

    Handle<SceneObject> BgFx;
    Handle<SceneObject> Bg_BoomFx;
};

// The steps of opening a box, which the scripts put in order: the player spins a ball and charges it, arrows light up,
// and the ball bursts in the colour of the reward's tier. An index that is out of range throws, unless a call says
// otherwise.
//
// The settings are named like the fields, with an <ItemPlaneFX> for each item type. Of m_FX it uses 0 (holds the
// arrows), 1 (the burst), 2 (the charge, with a child for each tier), 11 and 12 (the idle ball) and 14 (all chips).
class BoxFxController final : public Component {
public:
    static BoxFxController* instance() { return m_Instance.Get(); }  // the last one that woke

    BallStateType BallType() const { return ballType; }
    void SetBallType(BallStateType type);
    void ShowFXWitchType(SceneObject& go) const;  // of its children for the tiers, only that of SelectBallType
    void RateBall(SceneObject& obj, float x, float y, float speed) const;

    // These change the materials of what is active below obj; the first two only below its child "Ball", if it has one.
    // They ignore an index that is out of range.
    void SetBallMa(SceneObject& obj) const { ResetBallMa(obj, 0); }
    void ResetBallMa(SceneObject& obj, int nIndex) const;
    void ResetObjFxMa(SceneObject& obj, int nIndex) const;
    void SetObjMa(SceneObject& obj) const;
    void RestObjMa(SceneObject& obj) const;

    void CreateAllChip(SceneObject& obg) const;
    SceneObject* GetFxGo(int index) const;
    ItemPlaneFX GetTypeItemPlane(int itemType) const;
    void OnSetAllFX(bool bEnable) const;

    SceneObject* GetArrowObj(int index, const Color& m_Color) const;  // tints it; the channels count to 255
    void PlayArrowAnim();                                             // lights the next of at most four

    void AddCameraAnimator();
    void PlayCameraAnim(int index, bool isPlay) const;  // plays nothing for an index outside 1 to 4
    void RemoveCameraAnimator() const;

    void SetSelecXZObjMa(int nindex) const;  // an index past the last material stands for 1
    void SetSelectXzObjActive(bool bActive) const;

    void Declare(Settings& settings) override;

    std::vector<Handle<SceneObject>> m_FX;
    std::vector<ItemPlaneFX> m_ItemBgFx;
    std::shared_ptr<const Controller> m_FXAnima;  // for the camera
    Handle<Animator> CameraAin;
    Handle<Animator> ArrowAni;
    std::vector<Handle<SceneObject>> ObjArrow;
    std::vector<float> ArrowPlaySpeeds;
    std::vector<std::shared_ptr<Material>> FoxBoxMa;  // the box, lit and plain
    std::vector<std::shared_ptr<Material>> BallMas;   // the first is the lit one
    std::vector<std::shared_ptr<Material>> mSelectXzMas;
    std::vector<Handle<SceneObject>> mSelectXzGos;  // the markers of a selection

    int32_t SelectBallType = 0;  // the tier, 1 to 8
    int32_t Arrowindex = 0;      // the next arrow
    float ArrowPlaySpeed = 0;

    // Only the scripts use these.
    float MouseX = 1.2f;
    float MouseY = 1.2f;
    float Speed = 0;
    float MaxSpeed = 1600;
    float MinSpeed = 0;
    float AddSpeed = 4;
    float MaxFeedTime = 2000;
    std::vector<float> SetItemTime;
    float SetPlaneTime = 3500;
    std::vector<float> SetArrowPlayTime;
    Handle<SceneObject> BallObj;
    std::function<void(SceneObject&)> onClick;

private:
    enum Slot : size_t { Arrows = 0, Burst = 1, Charge = 2, IdleUntilLetGo = 11, IdleUntilHeld = 12, AllChips = 14 };

    void OnWake() override { m_Instance = this; }

    Handle<SceneObject> Effect(Slot slot) const { return slot < m_FX.size() ? m_FX[slot] : nullptr; }

    static inline Handle<BoxFxController> m_Instance;
    BallStateType ballType{};
};

}  // namespace VoView
