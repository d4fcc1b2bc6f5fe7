#pragma once

#include <cstdint>
#include <vector>

#include "base/events/event.h"
#include "world/bullet/bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// Electrifies the border of the pitch for "time" milliseconds or, if that is 0 or less, for the whole match. It strikes
// each enemy who touches the border, and with "effectTeam" also his team-mates within "effectRange" of him. A ball that
// hits the border is loaded with "enemyBuffIDs" or "teamBuffIDs" for the hero who takes it next. The damage falls by
// "subDmg" in every tick, down to "minDmg". While it stands, a further cast only adds "addDmg" to its damage. Its model
// is a piece of 7 metres along x, which begins at its left end and is put a metre up.
struct SkillComParam_Wall : SkillParamOf<SkillComType::Wall> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nTimeLength = 0;
    bool bEffectTeam = false;
    int32_t nEffectRange = 0;
    int32_t nAddDamage = 0;
    int32_t nSubDamage = 0;
    int32_t nMinDamage = 0;
    std::vector<uint32_t> nEnemyBuffs;
    std::vector<uint32_t> nTeamBuffs;
};

struct SObjComWallInit : SObjComBulletInit {
    const SkillComParam_Wall* param = nullptr;  // its settings
};

class ObjComWall : public ObjComOf<ObjComType::Wall, SObjComWallInit, ObjComBullet>, public IEventSink {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_Wall& param, const BulletCreator& creator);
    bool Create(const SObjComWallInit& init);
    void OnDelete() override { m_subscriptions.Clear(); }
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    void AddDamage(int32_t damage) { m_nDamage += damage; }  // for a second cast while it stands
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nPassTime); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    void Shock(Obj& target);

    const SkillComParam_Wall* m_Param = nullptr;
    uint32_t m_nPassTime = 0;
    std::vector<Obj*> m_TeamList;  // kept to reuse its memory
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
