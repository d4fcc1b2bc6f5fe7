#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>

#include "world/bullet/bullet.h"
#include "world/pitch/shapes.h"

namespace VoWorld {

// Two mouths: what goes into one comes out of the other. It can't go back before it has left both.
class CollisionPortal : public Collision {
public:
    void Init(KyVector2 pos1, KyVector2 pos2, KyVector2 dir, bool bPortalBall, bool bPortalRole, GroundManager* mgr,
              uint32_t nSerialNumber);
    bool OnPortalCheck(MoveStep& step) override;
    void Reset() { m_ObjStatus.clear(); }
    void AddTo(StateDigest& state) const override;

protected:
    virtual std::unique_ptr<ColliderCheck> CreateColliderCheck(KyVector2 dir) const = 0;  // for one mouth
    // Where an object comes out that went in at position, through the mouth at from.
    virtual KyVector2 GetPortalToPos(KyVector2 /*from*/, KyVector2 to, KyVector2 /*position*/) const { return to; }

private:
    struct Mouth {
        void AddTo(StateDigest& state) const { ADD_FIELDS(state, pos, toOther, check); }

        KyVector2 pos;
        KyVector2 toOther;
        std::unique_ptr<ColliderCheck> check;
    };

    std::array<Mouth, 2> m_mouths;
    std::map<uint32_t, size_t> m_ObjStatus;  // by object id: the mouth that it came out of, until it has left both
    bool m_bPortalBall = false;
    bool m_bPortalRole = false;
};

class CollisionPortal_Circle : public Extends<CollisionPortal> {
public:
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, nRadius); }

    int32_t nRadius = 0;

protected:
    std::unique_ptr<ColliderCheck> CreateColliderCheck(KyVector2 dir) const override;
};

// Objects come out as far from the middle as they went in.
class CollisionPortal_Rect : public Extends<CollisionPortal> {
public:
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, nWidth, nHeight); }

    int32_t nWidth = 0;   // across the facing
    int32_t nHeight = 0;  // along it

protected:
    std::unique_ptr<ColliderCheck> CreateColliderCheck(KyVector2 dir) const override;
    KyVector2 GetPortalToPos(KyVector2 from, KyVector2 to, KyVector2 position) const override;
};

struct SObjComScenePortalInit : SObjComBulletInit {
    KyVector2 pos1;
    KyVector2 pos2;
    bool bPortalBall = false;
    bool bPortalRole = false;
    uint32_t nDelay = 0;
    int32_t nDuration = 0;
};

struct SObjComScenePortalCircleInit : SObjComScenePortalInit {};

struct SObjComScenePortalRectInit : SObjComScenePortalInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
};

class ObjComScenePortal : public ObjCom {
public:
    void Reset() override;
    void OnDelete() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_Collision.get()); }

protected:
    void Open(std::shared_ptr<CollisionPortal> portal, const SObjComScenePortalInit& init);

private:
    std::shared_ptr<CollisionPortal> m_Collision;
};

// A round portal, for a time.
class ObjComScenePortalCircle
    : public ObjComOf<ObjComType::ScenePortalCircle, SObjComScenePortalCircleInit, ObjComScenePortal> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComScenePortalCircleInit& init);
    void Update(uint32_t nDeltaTime) override;
    void OnDelete() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nDuration, m_nTimePass); }

private:
    uint32_t m_nDuration = 0;
    uint32_t m_nTimePass = 0;
};

// A rectangular portal, for the whole match.
class ObjComScenePortalRect
    : public ObjComOf<ObjComType::ScenePortalRect, SObjComScenePortalRectInit, ObjComScenePortal> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    bool Create(const SObjComScenePortalRectInit& init);
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
