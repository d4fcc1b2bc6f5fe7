#pragma once

#include <cstdint>
#include <vector>

#include "base/events/event.h"
#include "world/bullet/bullet.h"
#include "world/scene/timed_shape.h"

namespace VoWorld {

struct SObjComWallBlockInit;

// Electrifies the border of the pitch: it strikes the enemies that touch it, and loads the balls.
class ObjComWall : public ObjComBullet, public IEventSink {
public:
    ObjComType mType() const override { return ObjComType::Wall; }
    bool Create(const SObjComInit* ci) override;
    void OnDelete() override { m_subscriptions.Clear(); }
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    void AddDamage(int32_t damage) { m_nDamage += damage; }  // it is cast once more

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    void Strike(Obj& target);

    int32_t m_nTimeLength = 0;  // 0 or less: for the whole match
    uint32_t m_nPassTime = 0;
    bool m_bEffectTeam = false;  // who stands near a struck team-mate is struck as well
    int32_t m_nEffectRange = 0;
    std::vector<Obj*> m_TeamList;
    std::vector<uint32_t> m_nEnemyBuffs;  // for who catches the ball
    std::vector<uint32_t> m_nTeamBuffs;
    int32_t m_nSubDamage = 0;  // less with every tick...
    int32_t m_nMinDamage = 0;  // ... down to this
    Subscriptions m_subscriptions;
};

// A rectangular wall, which may give buffs to who stands there or runs into it, and may break.
class ObjComWallBlock : public ObjComTimedShape {
public:
    ObjComType mType() const override { return ObjComType::WallBlock; }
    bool Create(const SObjComInit* ci) override;

private:
    void HitWhoStandsThere(const SObjComWallBlockInit& init);
    void OnRoleHitCallback(Obj& obj, KyVector2 dir);

    std::vector<uint32_t> m_nEnemyHitBuffIDs;
    bool m_bDestroyWhenRoleHit = false;
};

class ObjComWallCircle : public ObjComTimedShape {
public:
    ObjComType mType() const override { return ObjComType::WallCircle; }
    bool Create(const SObjComInit* ci) override;
};

class ObjComWallSquare : public ObjComTimedShape {
public:
    ObjComType mType() const override { return ObjComType::WallSquare; }
    bool Create(const SObjComInit* ci) override;
};

// A wall that goes to and fro, and pushes aside who is in its way.
class ObjComBulletMoveWallBlock : public ObjComTimedShape {
public:
    ObjComType mType() const override { return ObjComType::MoveWallBlock; }
    bool Create(const SObjComInit* ci) override;
    void Update(uint32_t nDeltaTime) override;

private:
    std::shared_ptr<CollisionGoalie> m_Collision;
    int32_t m_nSpeed = 0;
    KyVector2 m_Dir;
    int32_t m_nTotalMoveLength = 0;  // one way
    int32_t m_nCurMoveLength = 0;
};

}  // namespace VoWorld
