#pragma once

#include "world/buff/buff.h"

namespace VoWorld {

// How a slide goes. Lengths are in logic units, and speeds in logic units per second.
struct SSlide {
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, nSpeed, nLength, bStatic, bHit, bReverse, nHitBuff); }

    int32_t nSpeed = 0;
    int32_t nLength = 0;    // 0 or less: as far as the aimed point
    bool bStatic = false;   // the owner can't cast meanwhile
    bool bHit = false;      // he bumps into other heroes; otherwise he slides through them
    bool bReverse = false;  // against the aim
    uint32_t nHitBuff = 0;  // given to him if a wall or a portal stops him
};

struct SBuffSlipInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    SSlide mSlide;
};

// A push or a pull: its owner slides along the aim of whatever gave him the buff, and can't walk meanwhile. The keys
// "speed", "length", "static" and "hit" are required, and "reverse" and "hitBuff" are optional; SSlide says what they
// mean. The row's timing is not used.
//
// The length is scaled by the owner's SlipLengthPercent. With a "length" of 0 he slides to the aimed point instead. He
// moves in whole ticks, so the last one may overshoot, and a wall or a portal ends the slide. A second slide takes its
// place; the groups of new buffs don't apply to it.
class BuffSlip : public Buff {
public:
    using ParamRecord = SBuffSlipInit;

    // Gives target a slide that is in no table. A row of the type Slip may add groups and effects to it, and must last
    // as long as the match.
    static void Push(Obj& target, uint32_t nCreatorID, const SSlide& slide, KyVector2 dir,
                     const SScpBuff& row = plainRow);

    void SetParam(KyVector2 dir, KyVector2 pos) override;
    bool OnBuffAdd(const Buff& buff) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_slide, m_Dir, m_Pos, m_nMoveDis); }

protected:
    bool Start() override;
    void End(bool bSelf) override;
    virtual void Modify();  // settles the length and the direction when the slide starts

    SSlide m_slide;

private:
    static const SScpBuff plainRow;

    bool Init() override;
    bool OnUpdate(uint32_t nDeltaTime) override;

    KyVector2 m_Dir;
    KyVector2 m_Pos;  // the aimed point; it counts only if both coordinates are above 0
    int32_t m_nMoveDis = 0;
};

struct SBuffPickFlyInit : SBuffSlipInit {
    bool Init(const Dictionary& Params) override;

    int32_t nFlyHight = 0;
    int32_t nDamage = 0;
    int32_t nDamageRange = 0;
    ObjStaticViewType nViewType = ObjStaticViewType::None;
};

// Throws its owner through the air. For the rules that is a slide in which he can't cast and touches no other hero.
// The required keys are "length", "flyhight" and "speed". Despite its name, "speed" is the time of the flight in
// milliseconds, but he never flies slower than 1000 units a second. "flyhight" goes to the view as it is, which takes
// it as metres. "reverse" is as for a slide, and "view" is as for a stun.
//
// When he lands, the creator's enemies within "drange" of his edge take "damage", plus the creator's bonus. There is no
// such blast if a second flight has taken this one's place, or if the creator has left the match.
class BuffPickFly final : public BuffSlip {
public:
    using ParamRecord = SBuffPickFlyInit;

private:
    const SBuffPickFlyInit& Param() const { return dynamic_cast<const SBuffPickFlyInit&>(*mScp->mParam); }
    bool Start() override;
    void Undo() override { ShowHelpless(false); }
    void End(bool bSelf) override;
    void Modify() override;
    void ShowArc() const;
    void ShowHelpless(bool bStart) const;
    void ShowRunning() const;
    void Blast() const;
};

}  // namespace VoWorld
