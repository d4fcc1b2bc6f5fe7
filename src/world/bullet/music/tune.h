#pragma once

#include <cstdint>

#include "base/events/event.h"
#include "world/bullet/area/area_bullet.h"
#include "world/bullet/music/music_box.h"

namespace VoWorld {

// The base of the music area and the music frenzy. Such a tune plays on its caster's music box if one stands, and
// otherwise rides on him. It ends when he dies, when he casts a box, or when a box of his ends.
class ObjComBulletTune : public Extends<ObjComAreaBullet>, public IEventSink {
public:
    void OnDelete() override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nDuration, m_nDurationPass, m_followed); }

protected:
    // Makes a tune of the kind Com, on the caster's box or on himself.
    template <class Com>
    static void Play(const Obj& caster, typename Com::Init& init) {
        const Obj* box = ObjComBulletMusicBox::GetMusicBox(caster);
        init.bFollowCreator = !box || box->mInvalid;
        const KyVector2 pos = (init.bFollowCreator ? caster : *box).mComBase->mPosition;
        const KyVector2 dir = init.viewDir.emplace().home;
        caster.Match().CreateBullet<Com>(pos, dir, init);
    }

    void Begin(uint32_t nDuration, bool bFollowCreator);
    bool CountDown(uint32_t nDeltaTime);  // true when the time is up
    void Follow();                        // moves the tune to the hero that it rides on, if any

    Obj* m_followed = nullptr;  // the creator, or null if it plays on a box

private:
    uint32_t m_nDuration = 0;
    uint32_t m_nDurationPass = 0;
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
