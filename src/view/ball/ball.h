#pragma once

#include "engine/physics/body.h"
#include "view/ball/ball_model.h"
#include "view/object/view_com.h"

namespace VoView {

// What only a ball's view has: the BallViewMono and the Body on its model's root, and whether it is in a goal. While
// the view is in bullet time, gravity is weaker for the whole scene.
class ObjViewComBall final : public ObjViewCom {
public:
    static constexpr ObjViewComType mType = ObjViewComType::Ball;

    explicit ObjViewComBall(ObjView& owner);
    ~ObjViewComBall() override;
    void Reset() override;
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

    void AddForce(float fForce);  // kicks the model upward, unless it is high in the air
    bool IsOnGround() const;      // rather than in a hop after a kick

    Handle<BallViewMono> mBallMono;  // empty until the model has come
    bool bInGoal = false;
    bool mIsInNet = false;  // it has hit the goal's walls, and no longer follows its object, which may bounce out again

private:
    void OnModel();
    void LeaveGoal();
    void StartBulletTime();
    void EndBulletTime();

    Handle<Body> m_Rigidbody;
    float m_BaseY = 0;    // the body's height in the world when it lies
    double m_nTimer = 0;  // when bullet time began
};

}  // namespace VoView
