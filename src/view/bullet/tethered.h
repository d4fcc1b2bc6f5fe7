#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <optional>

#include "view/bullet/bullet.h"

namespace VoView {

// Bullets that are tied to other views by lines. Their stages come from the logic, and their Base component ends them
// with ViewEnd. Lengths are world units, and speeds world units a second.

// An effect that a bullet puts on the view nHostID, and takes away again with this object. With nOtherEndID it is a
// line from there to that view. Nothing shows if nResID is 0, or if the host can't show effects.
class LentEffect {
public:
    LentEffect(VoSceneView& scene, uint32_t nHostID, uint32_t nResID, std::optional<uint32_t> nOtherEndID = {});
    ~LentEffect();
    LentEffect(const LentEffect&) = delete;
    LentEffect& operator=(const LentEffect&) = delete;

private:
    VoSceneView& m_scene;
    const uint32_t m_nHostID;
    uint32_t m_nSerialNumber = 0;
};

struct SObjViewComBulletHookInit : SObjViewComBulletInit {
    float nOffset = 0;  // how far in front of the thrower it comes to rest
    Vector3 targetPos{};
    float fForwardSpeed = 0;
    float fMissBackSpeed = 0;
    float fHitBackSpeed = 0;
    uint32_t nLineResID = 0;
};

// Flies to targetPos. After an OnHit it holds still, until one says bStartBack: then it comes back to the thrower,
// wherever he has gone. It also holds still while it pulls him.
class ObjViewComBulletHook final : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletHook;

    ObjViewComBulletHook(ObjView& owner, const SObjViewComBulletHookInit& init);
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

private:
    enum class Stage { Throw, Hold, Return };

    bool InnerUpdate(float deltaTime) override;
    void ShowCatch(uint32_t nTargetID) const;

    const SObjViewComBulletHookInit m_hook;
    const LentEffect m_line;
    Vector3 m_TargetPos;
    float m_CurSpeed;
    Stage m_stage = Stage::Throw;
};

struct SObjViewComBulletYoyoInit : SObjViewComBulletInit {
    float fForwardSpeed = 0;
    float fBackSpeed = 0;
    uint32_t nBallID = 0;
    uint32_t nLineResID = 0;
    uint32_t nDelayFXID = 0;  // shows where it reaches the ball
};

// Chases the ball, waits on it, and comes back to where it began. It ends if the ball's view goes while it moves.
class ObjViewComBulletYoyo final : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletYoyo;

    ObjViewComBulletYoyo(ObjView& owner, const SObjViewComBulletYoyoInit& init);
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

private:
    enum class EMoveType { None = 0, Forward = 1, Delay = 2, Back = 3 };

    bool InnerUpdate(float deltaTime) override;

    const SObjViewComBulletYoyoInit m_yoyo;
    const LentEffect m_line;
    const Vector3 m_BasePosition;
    EMoveType m_MoveType = EMoveType::Forward;
};

struct SObjViewComBulletHPSwapInit : SObjViewComBulletInit {
    uint32_t nTargetID = 0;
    uint32_t nLineResID = 0;
};

// A line from the caster to the one with whom he swaps.
class ObjViewComBulletHPSwap final : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletHPSwap;

    ObjViewComBulletHPSwap(ObjView& owner, const SObjViewComBulletHPSwapInit& init)
        : ObjViewComBullet(owner, init), m_line(SceneView(), init.nCreatorID, init.nLineResID, init.nTargetID) {}

private:
    const LentEffect m_line;
};

struct SObjViewComBulletLockInRangeInit : SObjViewComBulletInit {
    uint32_t nLineFXID = 0;
    uint32_t nRingFXID = 0;    // shows only together with the line
    uint32_t nGroundFXID = 0;  // shows at the bullet with each catch
};

// Hovers at the height 2, with a line to its caster. Everybody whom it has caught has a line and a ring too.
class ObjViewComBulletLockInRange final : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletLockInRange;

    ObjViewComBulletLockInRange(ObjView& owner, const SObjViewComBulletLockInRangeInit& init);
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

private:
    bool InnerUpdate(float deltaTime) override;
    void AddFXToTarget(uint32_t nTargetID, bool bAdd);

    const SObjViewComBulletLockInRangeInit m_lock;
    const LentEffect m_line;
    std::map<uint32_t, std::list<LentEffect>> m_DragObjDic;  // by the ids of the caught
};

}  // namespace VoView
