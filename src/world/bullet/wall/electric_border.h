#pragma once

#include <cstdint>
#include <vector>

#include "base/events/event.h"
#include "world/bullet/bullet.h"

namespace VoWorld {

struct SObjComWallInit : SObjComBulletInit {
    int32_t nTimeLength = 0;
    bool bEffectTeam = false;
    int32_t nEffectRange = 0;
    int32_t nSubDamage = 0;
    int32_t nMinDamage = 0;
    std::vector<uint32_t> nEnemyBuffs;
    std::vector<uint32_t> nTeamBuffs;
};

// Electrifies the border of the pitch. It strikes the enemies that touch the border, and loads each ball that hits it
// with buffs for the hero who takes it next.
class ObjComWall : public ObjComOf<ObjComType::Wall, SObjComWallInit, ObjComBullet>, public IEventSink {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    bool Create(const SObjComWallInit& init);
    void OnDelete() override { m_subscriptions.Clear(); }
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    void AddDamage(int32_t damage) { m_nDamage += damage; }  // for a second cast while it stands
    void AddTo(StateDigest& state) const override;

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    void Strike(Obj& target);

    int32_t m_nTimeLength = 0;  // 0 or less: for the whole match
    uint32_t m_nPassTime = 0;
    bool m_bEffectTeam = false;  // the victim's team-mates within m_nEffectRange are struck too
    int32_t m_nEffectRange = 0;
    std::vector<Obj*> m_TeamList;
    std::vector<uint32_t> m_nEnemyBuffs;  // these two lists are for the hero who takes a loaded ball
    std::vector<uint32_t> m_nTeamBuffs;
    int32_t m_nSubDamage = 0;  // taken off the damage in every tick
    int32_t m_nMinDamage = 0;  // the damage never falls below this
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
