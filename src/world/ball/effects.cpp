#include "world/ball/effects.h"

#include "base/events/view_commands.h"
#include "world/buff/buff_holder.h"
#include "world/buff/effects/ball_buffs.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/scene_view.h"

namespace VoWorld {

namespace {

// As with a real ball, but it makes nobody slower.
const SScpBuff& CarriesDecoy() {
    static const SScpBuff buff{.nType = BuffType::BallKeep, .mParam = std::make_shared<SBuffBallKeepInit>()};
    return buff;
}

}  // namespace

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
    m_mCurSerialNumber = NextViewSerial();
    ObjCommandFX command;
    command.bIsCreate = true;
    command.nSerialNumber = m_mCurSerialNumber;
    command.nResID = command.nEResID = m_nFXID;
    mOwner->FireView(VoEventType::ObjFX, command);
}

void BallEffect::BallPickUp(const Obj& obj) {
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

void ObjComFakeBall::Disappeared(bool bClear) {
    if (bClear && mHolder && mHolder->mComProp->Get(ObjPropID::BallID) == static_cast<int32_t>(mOwner->mID))
        LoseBall(*mHolder);
    ClearController();
    if (auto* charge = dynamic_cast<IJokerBall*>(mOwner->GetCom(ObjComType::JokerBall))) charge->Exploded();
    mOwner->mInvalid = true;
}

bool ObjComFakeBall::OnAnohterBallPickUp() {
    Disappeared(true);
    return false;
}

bool ObjComFakeBall::OnPickUp(Obj& obj, const ObjComCamp& objCamp, const ObjComCamp& ballCamp) {
    if (ballCamp.IsEnemy(objCamp.mCurCamp)) {
        Disappeared(false);
        return false;
    }
    const Obj* held = HeldBall(obj);
    if (held && held->mComBall->OnAnohterBallPickUp()) {
        Disappeared(false);
        return false;
    }
    ObjComProp& prop = *obj.mComProp;
    prop.Set(ObjPropID::BallID, static_cast<int32_t>(mOwner->mID));
    prop.SetHaveBallFlag(true);
    prop.AddFlag(ObjFlagID::IsFakeBall);
    if (obj.mComBuff) {
        const uint32_t nSerialNumber = mOwner->mOwnerDungeon->mCurSerialNumber();
        obj.mComBuff->Add(Buff::NewBuff(CarriesDecoy(), 0, nSerialNumber));
    }
    return true;
}

}  // namespace VoWorld
