#pragma once

#include "base/game/camps.h"
#include "base/game/object_types.h"
#include "world/object/obj.h"

namespace VoWorld {

inline TeamType TeamOfCamp(uint32_t camp) {
    if (camp == ObjCamp::Camp1) return TeamType::Home;
    return camp == ObjCamp::Camp2 ? TeamType::Away : TeamType::None;
}

struct SObjComCampInit {
    uint32_t nCamp = 0;
};

// Which side an object is on. A camp is a bit mask, and two camps are enemies if they share no bit, so CampNone is no
// side's enemy. Only a ball changes sides: it takes the camp of its holder, and keeps it when it leaves him.
class ObjComCamp : public ObjComOf<ObjComType::Camp, SObjComCampInit> {
public:
    bool Create(const SObjComCampInit& init);
    void Reset() override { SetCamp(m_nFirstCamp); }

    void SetCamp(uint32_t camp) {
        mCamp = camp;
        mTeam = TeamOfCamp(camp);
    }
    void AddCamp(uint32_t camp) { mCamp = m_nFirstCamp & camp; }  // narrows the camp that the object was made with
    void DelCamp(uint32_t camp) { mCamp &= ~camp; }
    bool IsEnemy(uint32_t camp) const { return (camp & mCamp) == 0; }
    bool IsEnemy(const Obj& obj) const { return IsEnemy(obj.mComCamp->mCamp); }
    bool IsHomeView() const { return mTeam == TeamType::Home; }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nFirstCamp, mCamp, mTeam); }

    uint32_t mCamp = 0;
    TeamType mTeam = TeamType::None;

private:
    uint32_t m_nFirstCamp = 0;  // what Reset puts mCamp back to
};

}  // namespace VoWorld
