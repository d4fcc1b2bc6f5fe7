#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "world/bullet/creator.h"
#include "world/bullet/tethered/tether.h"

namespace VoWorld {

// A hook flies in the direction of the cast at "forwardspeed", for at most "time" milliseconds. It catches the nearest
// hero within twice "range" who fits the "targetType" of the skill's range block and is not invincible. It then waits
// for "HitPause" milliseconds and reels him in at "hitbackspeed", to a point "offset" in front of the caster, where it
// strikes him. After a miss it comes back at "missbackspeed". The cast lasts until it is back (see tether.h), so no
// speed that is used may be 0. "fid" is the effect of its line.
//
// With "hookBall" it catches balls too, even from their holder, which gives the caster "hookBallBuffIDs". With
// "hookWall" it holds on to a wall within "range", which gives him "hookWallBuffIDs", and after the pause pulls him
// there at "dragselfspeed", until he is within "offset" of it or meets a wall.
struct SkillComParam_BulletHook : SkillParamOf<SkillComType::BulletHook> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nForwardSpeed = 0;
    int32_t nMissBackSpeed = 0;
    int32_t nDragSelfSpeed = 0;
    int32_t nHitBackSpeed = 0;
    uint32_t nFXInfoID = 0;
    uint32_t nHitPauseTime = 0;
    uint32_t nRange = 0;
    int32_t nOffset = 0;
    int32_t nTime = 0;
    bool bHookBall = false;
    std::vector<uint32_t> nHookBallBuff;
    bool bHookWall = false;
    std::vector<uint32_t> nHookWallBuff;
};

struct SObjComBulletHookInit : SObjComBulletInit {
    const SkillComParam_BulletHook* param = nullptr;  // its settings
    const SkillComParam_Range* range = nullptr;       // the skill's
    uint32_t nLineResID = 0;
};

class ObjComBulletHook : public ObjComOf<ObjComType::BulletHook, SObjComBulletHookInit, ObjComTetheredBullet> {
public:
    static constexpr BulletForm form{ObjType::CollisionBullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletHook& param, const BulletCreator& creator);
    bool Create(const SObjComBulletHookInit& init);
    SkillComResult OnLoop(ObjComSkill& skill, const SkillInput& input) override;
    void AddTo(StateDigest& state) const override;

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;
    void OnCastEnd() override { m_bIsDone = true; }

private:
    bool IsPausing(uint32_t nDeltaTime);
    void FlyOut(Obj& caster, uint32_t nDeltaTime);
    void FlyBack(const Obj& caster, uint32_t nDeltaTime);
    // Moves the hook one tick's way toward m_TargetPos. Returns true if that point is within another such move.
    bool Advance(uint32_t nDeltaTime);
    void PullCaster(const Obj& caster, uint32_t nDeltaTime);
    Obj* FindCatch();
    std::optional<KyVector2> FindWall(const Obj& caster) const;
    void ToBack();
    void OnBackHome();
    void FirePhase() const;

    const SkillComParam_BulletHook* m_Param = nullptr;
    const SkillComParam_Range* m_Range = nullptr;
    KyVector2 m_TargetPos;
    int32_t m_CurSpeed = 0;
    uint32_t m_nCurTimer = 0;  // how long it has flown out
    uint32_t m_nHitPauseTimer = 0;
    bool m_bHitPause = false;
    bool m_bBack = false;
    bool m_bIsDone = false;
    std::optional<KyVector2> m_SlipSelfTargetPoint;  // where it holds on to a wall
    std::vector<Obj*> m_TargetList;                  // kept to reuse its memory
};

}  // namespace VoWorld
