#pragma once

#include <cstdint>

#include "world/bullet/area/following_explosion.h"

namespace VoWorld {

// This bullet flies at "speed", which must be there, to where the first target of the cast stands. Without a target it
// flies to the aimed point, or as far ahead as the skill reaches. There it waits and explodes; the keys for that are
// those of following_explosion.h. If "maxLengthDelay" isn't 0, the wait goes from "delay" for a throw at the caster's
// feet to that for the longest throw. If it strikes anybody, the caster gets the buff "hitBuff". "height" is that of
// the arc that the view shows.
struct SkillComParam_BulletTargetPointAOE
    : SkillParamOf<SkillComType::BulletTargetPointAOE, SkillComParam_BulletFollowAOE> {
    bool Init(const Dictionary& DicParam) override;
    uint32_t DelayOfThrow(int32_t nLength, int32_t nMaxLength) const;

    int32_t nSpeed = 0;
    int32_t nHeight = 0;
    uint32_t nHitBuff = 0;
    uint32_t nMaxDelay = 0;
};

struct SObjComBulletTargetPointAOEInit : SObjComBulletInit {
    const SkillComParam_BulletTargetPointAOE* param = nullptr;  // its settings
    KyVector2 targetPos;
    uint32_t nDelay = 0;  // of this throw
    uint32_t nExplodeResID = 0;
    uint32_t nExplodeAudioID = 0;
};

class ObjComBulletTargetPointAOE
    : public ObjComOf<ObjComType::BulletTargetPointAOE, SObjComBulletTargetPointAOEInit, ObjComAreaBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletTargetPointAOE& param, const BulletCreator& creator);
    bool Create(const SObjComBulletTargetPointAOEInit& init);
    void OnDelete() override { mOwner->FireView(VoEventType::ViewEnd, nullptr, true); }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_TargetPos, m_nDelay, m_nTimePass, m_Status); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    enum class EStatus : uint8_t { Move, Delay };

    void Explode();

    const SkillComParam_BulletTargetPointAOE* m_Param = nullptr;
    KyVector2 m_TargetPos;
    uint32_t m_nDelay = 0;
    uint32_t m_nTimePass = 0;  // since it landed
    EStatus m_Status = EStatus::Move;
};

}  // namespace VoWorld
