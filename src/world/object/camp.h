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
// side's enemy. A ball takes the camp of its holder and keeps it when it leaves him.
class ObjComCamp : public ObjComOf<ObjComType::Camp, SObjComCampInit> {
public:
    bool Create(const SObjComCampInit& init);
    void Reset() override { SetCamp(mCamp); }

    void SetCamp(uint32_t camp) {
        mCurCamp = camp;
        mTeam = TeamOfCamp(camp);
    }
    void AddCamp(uint32_t camp) { mCurCamp = mCamp & camp; }  // narrows the camp that the object was made with
    void DelCamp(uint32_t camp) { mCurCamp &= ~camp; }
    bool IsEnemy(uint32_t camp) const { return (camp & mCurCamp) == 0; }
    bool IsEnemy(const Obj& obj) const { return IsEnemy(obj.mComCamp->mCurCamp); }
    bool IsHomeView() const { return mTeam == TeamType::Home; }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, mCamp, mCurCamp, mTeam); }

    uint32_t mCamp = 0;     // the camp that the object was made with
    uint32_t mCurCamp = 0;  // the camp now, which IsEnemy tests
    TeamType mTeam = TeamType::None;
};

}  // namespace VoWorld
