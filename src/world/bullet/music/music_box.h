#pragma once

#include <cstdint>
#include <vector>

#include "base/events/event.h"
#include "world/bullet/area/area_bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// A music box stands at the aimed point for "duration" milliseconds. As it appears it gives "startBuffIDs" to the
// enemies within "smallRange". After "delay", and then every "interval", it gives "teamBuffIDs" to the caster's side
// and "enemyBuffIDs" to his enemies within "range". If "colliderR" is above 0, heroes can't enter a circle of that
// radius.
//
// While it stands, the caster has the flag NoMusicBox, and the skill "cancelSkillID" in place of "defaultSkillID"; both
// keys must be there. That skill fires a music box too, which recalls the standing one instead. When the box runs out
// or is recalled, he gets "endBuffIDs" and a loose ball within "scanBallRange" of the box. When he dies, or play
// restarts, it ends without either. "destroyFX" is the effect of his skin that shows its end.
//
// Every cast of a box, and every end of one, ends the caster's music areas and frenzies (tune.h).
struct SkillComParam_MusicBox : SkillParamOf<SkillComType::MusicBox> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nDefaultSkillID = 0;
    uint32_t nCancelSkillID = 0;
    SBuffsBySide pulseBuffs;
    std::vector<uint32_t> nStartBuffIDs;
    std::vector<uint32_t> nEndBuffIDs;
    int32_t nRange = 0;
    int32_t nSmallRange = 0;
    uint32_t nDuration = 0;
    uint32_t nInterval = 0;
    uint32_t nDelay = 0;
    int32_t nColliderRadius = 0;
    uint32_t nDestroyFXID = 0;
    int32_t nScanBallRange = 0;
};

struct SObjComBulletMusicBoxInit : SObjComBulletInit {
    const SkillComParam_MusicBox* param = nullptr;  // its settings
    uint32_t nDestroyFXID = 0;
};

class ObjComBulletMusicBox : public ObjComOf<ObjComType::BulletMusicBox, SObjComBulletMusicBoxInit, ObjComAreaBullet>,
                             public IEventSink {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_MusicBox& param, const BulletCreator& creator);
    static Obj* GetMusicBox(const Obj& caster);  // his newest box, even one that is about to be removed, or null
    bool Create(const SObjComBulletMusicBoxInit& init);
    void OnDelete() override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void AddTo(StateDigest& state) const override;

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    static void Recall(Obj& caster, uint32_t nDefaultSkillID);
    void PutWall();
    void ReplaceOlderBoxes() const;
    void RewardCreator() const;
    Obj* FindLooseBall() const;
    void OnResetSkill();

    const SkillComParam_MusicBox* m_Param = nullptr;
    uint32_t m_nTimePass = 0;
    uint32_t m_nIntervalPass = 0;
    bool m_isResetSkill = false;
    bool mIsReleaseSelf = false;  // it ran out or was recalled
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
