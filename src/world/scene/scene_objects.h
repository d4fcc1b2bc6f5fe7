#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "world/pitch/shapes.h"
#include "world/scene/timed_shape.h"

namespace VoWorld {

class CollisionPortal;
class CollisionSceneProp;
struct SObjComScenePortalInit;

// A pick-up: buffs and a chip for the hero who touches it, or for who held the ball last that rolls over it. The ball
// gets faster.
class ObjComSceneProp : public ObjCom, public ICollisionHit {
public:
    ObjComType mType() const override { return ObjComType::SceneProp; }
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComInit* ci) override;
    void Update(uint32_t nDeltaTime) override;
    void OnDelete() override;
    bool OnObjHit(MoveStep& step) override;

private:
    void Offer();
    void Give(Obj& obj);
    void FlyTo(const Obj& obj) const;
    void DropArea();

    std::vector<uint32_t> m_nHomeBuff;
    std::vector<uint32_t> m_nAwayBuff;
    int32_t m_nBallSpeed = 0;
    std::shared_ptr<CollisionSceneProp> m_Collision;
    uint32_t m_nResID = 0;
    uint32_t m_nChipID = 0;  // 0: none
    uint32_t m_nDelay = 0;   // until it can be taken
    int32_t m_nRadius = 0;
    uint32_t m_nDelayPass = 0;
    bool m_bAdd = false;     // it can be taken, or has been
    bool m_bRemove = false;  // it has been taken
};

// Stops balls, and breaks when an enemy's ball hits it. It stands again when play restarts.
class ObjComSceneKeeper : public ObjCom {
public:
    ObjComType mType() const override { return ObjComType::SceneKeeper; }
    bool Create(const SObjComInit* ci) override;
    void Reset() override;
    void OnDelete() override { DropCollision(); }

private:
    void CreateCollision();
    void DropCollision();
    void OnBallHit(bool bEnemy);

    int32_t m_nWidth = 0;  // 0 or less: a circle of radius m_nHeight
    int32_t m_nHeight = 0;
    uint32_t m_nCamp = 0;
    std::shared_ptr<Collision> m_Collision;
};

// Where the local player has to go, in a tutorial.
class ObjComSceneWaypoint : public ObjCom {
public:
    ObjComType mType() const override { return ObjComType::SceneWaypoint; }
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComInit* ci) override;
    void Update(uint32_t nDeltaTime) override;
    void OnDelete() override;

private:
    KyVector2 m_Pos;
    int64_t m_squaredRadius = 0;
};

class ObjComScenePortal : public ObjCom {
public:
    void Reset() override;
    void OnDelete() override;

protected:
    void Open(std::shared_ptr<CollisionPortal> portal, const SObjComScenePortalInit& init);

private:
    std::shared_ptr<CollisionPortal> m_Collision;
};

// A round portal, for a time.
class ObjComScenePortalCircle : public ObjComScenePortal {
public:
    ObjComType mType() const override { return ObjComType::ScenePortalCircle; }
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComInit* ci) override;
    void Update(uint32_t nDeltaTime) override;
    void OnDelete() override;

private:
    uint32_t m_nDuration = 0;
    uint32_t m_nTimePass = 0;
};

// A rectangular portal, for the whole match.
class ObjComScenePortalRect : public ObjComScenePortal {
public:
    ObjComType mType() const override { return ObjComType::ScenePortalRect; }
    bool Create(const SObjComInit* ci) override;
};

// Zones that give each team its buffs.
class ObjComSceneBuffCircle : public ObjComTimedShape {
public:
    ObjComType mType() const override { return ObjComType::SceneBuffCircle; }
    bool Create(const SObjComInit* ci) override;
};

class ObjComSceneBuffRect : public ObjComTimedShape {
public:
    ObjComType mType() const override { return ObjComType::SceneBuffRect; }
    bool Create(const SObjComInit* ci) override;
};

}  // namespace VoWorld
