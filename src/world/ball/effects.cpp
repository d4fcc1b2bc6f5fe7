/*
 * Hangs effects on a ball that give buffs to the next hero who picks it up. AddEffect stores an
 * effect and shows its FX. BallPickUp hands out the buffs and then drops the effects, while Reset
 * drops them without giving anything.
 */
#include "world/ball/effects.h"

#include "base/events/view_commands.h"
#include "world/buff/buff_holder.h"
#include "world/object/camp.h"
#include "world/scene_view.h"

namespace VoWorld {

void BallEffect::Init(Obj& owner, uint32_t nCreatorID, uint32_t nCamp, std::vector<uint32_t> nEnemyBuffs,
                      std::vector<uint32_t> nTeamBuffs, uint32_t nFXID) {
    mOwner = &owner;
    m_nCreatorID = nCreatorID;
    m_nCamp = nCamp;
    m_nEnemyBuffs = std::move(nEnemyBuffs);
    m_nTeamBuffs = std::move(nTeamBuffs);
    m_nFXID = nFXID;
    OnStart();
}

void BallEffect::OnStart() {
    if (m_nFXID == 0) return;
    // OnEnd sends this number again to name the FX that it ends.
    m_mCurSerialNumber = NextViewSerial();
    ObjCommandFX command;
    command.bIsCreate = true;
    command.nSerialNumber = m_mCurSerialNumber;
    command.nResID = command.nEResID = m_nFXID;
    mOwner->FireView(VoEventType::ObjFX, command);
}

void BallEffect::BallPickUp(const Obj& obj) {
    // Friend or foe is judged by the camp stored in Init, not by the ball's present camp. The FX
    // ends even if obj can't take buffs.
    if (obj.mComBuff)
        for (const uint32_t nBuffID : obj.mComCamp->IsEnemy(m_nCamp) ? m_nEnemyBuffs : m_nTeamBuffs)
            obj.mComBuff->AddNew(nBuffID, m_nCreatorID);
    OnEnd();
}

void BallEffect::OnEnd() {
    if (m_mCurSerialNumber == 0) return;
    ObjCommandFX command;
    command.nSerialNumber = m_mCurSerialNumber;
    mOwner->FireView(VoEventType::ObjFX, command);
}

void ObjComBallEffect::Reset() {
    // Clearing the list alone would tell the view nothing and leave the FX on the ball.
    for (BallEffect& effect : m_BallEffectList)
        effect.OnEnd();
    m_BallEffectList.clear();
}

void ObjComBallEffect::AddEffect(uint32_t nCreatorID, uint32_t nCamp, std::vector<uint32_t> nEnemyBuffs,
                                 std::vector<uint32_t> nTeamBuffs, uint32_t nFXID) {
    m_BallEffectList.emplace_back().Init(*mOwner, nCreatorID, nCamp, std::move(nEnemyBuffs), std::move(nTeamBuffs),
                                         nFXID);
}

void ObjComBallEffect::BallPickUp(const Obj& obj) {
    for (BallEffect& effect : m_BallEffectList)
        effect.BallPickUp(obj);
    m_BallEffectList.clear();
}

// The effect and its serial number are left out: they belong to the views.
void BallEffect::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nCreatorID, m_nCamp, m_nEnemyBuffs, m_nTeamBuffs);
}

}  // namespace VoWorld
