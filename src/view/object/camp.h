#pragma once

#include <cstdint>

#include "base/game/camps.h"
#include "view/object/view_com.h"

namespace VoView {

// The side that a hero's view is on. Only Camp1 is the home team.
class ObjViewComCamp final : public ObjViewCom {
public:
    static constexpr ObjViewComType mType = ObjViewComType::Camp;

    ObjViewComCamp(ObjView& owner, uint32_t nCamp) : ObjViewCom(owner) { SetCamp(nCamp); }

    void SetCamp(uint32_t camp) {
        mCamp = camp;
        mTeam = camp == ObjCamp::Camp1 ? TeamType::Home : TeamType::Away;
    }
    bool IsEnemy(uint32_t camp) const { return (camp & mCamp) == 0; }
    bool IsMasterView() const { return mTeam == TeamType::Home; }

    uint32_t mCamp = 0;
    TeamType mTeam = TeamType::Home;
};

}  // namespace VoView
