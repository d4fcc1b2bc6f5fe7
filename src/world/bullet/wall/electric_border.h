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

// Electrifies the border of the pitch: it strikes the enemies that touch it, and loads the balls.
class ObjComWall : public ObjComOf<ObjComType::Wall, SObjComWallInit, ObjComBullet>, public IEventSink {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    bool Create(const SObjComWallInit& init);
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

}  // namespace VoWorld
