#pragma once

#include <cstdint>

#include "base/events/event.h"
#include "world/bullet/bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// This bullet rides on the real ball that its caster holds, and strikes the enemy who takes that ball next. It ends
// when anybody takes the ball, or when the ball comes to rest. With "shoot" it shows the effect that the caster's skin
// has for shots, if there is one. Without any effect to show, no bullet is made. The skill's block 1009 gives the
// effect and sound of the explosion.
struct SkillComParam_BulletFollowBall : SkillParamOf<SkillComType::BulletFollowBall> {
    bool Init(const Dictionary& DicParam) override;

    bool bShootDoor = false;
};

struct SObjComBulletFollowBallInit : SObjComBulletInit {
    uint32_t nFollowID = 0;
    uint32_t nExplodeResID = 0;
    uint32_t nExplodeAudioID = 0;
};

// Make it at (0, 0): it takes the ball's place with its first update. Only the view gets the direction.
class ObjComBulletFollowBall : public ObjComOf<ObjComType::BulletFollowBall, SObjComBulletFollowBallInit, ObjComBullet>,
                               public IEventSink {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletFollowBall& param, const BulletCreator& creator);
    bool Create(const SObjComBulletFollowBallInit& init);
    void OnDelete() override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nFollowID, m_bDelete); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    uint32_t m_nFollowID = 0;
    bool m_bDelete = false;  // the ball has been taken
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
