#include "world/bullet/music/music_box.h"

#include <algorithm>
#include <array>
#include <memory>

#include "scheme/play/limits.h"
#include "world/ball/ball.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/walls.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// With bReset this gives the caster his own skill back; otherwise it puts nSkillID in its place.
void SwapBoxSkill(const Obj& caster, bool bReset, uint32_t nSkillID) {
    std::array<uint32_t, SkillType::Max> ids{};
    ids[SkillType::ActorSkill] = nSkillID;
    caster.mComSkill->ResetSkillIDs(bReset, ids);
}

void FireBoxChange(LSEventEngine& events, uint32_t nCasterID) {
    events.FireExecute(VoEventID::Obj, VoEventType::ObjMusicBoxFlagChange, nCasterID, nullptr, false);
}

}  // namespace

bool SkillComParam_MusicBox::Init(const Dictionary& DicParam) {
    if (!ReadKey(DicParam, "defaultSkillID", nDefaultSkillID)) return false;
    if (!ReadKey(DicParam, "cancelSkillID", nCancelSkillID)) return false;
    ReadKey(DicParam, "enemyBuffIDs", nEnemyBuffIDs);
    ReadKey(DicParam, "teamBuffIDs", nTeamBuffIDs);
    ReadKey(DicParam, "startBuffIDs", nStartBuffIDs);
    ReadKey(DicParam, "endBuffIDs", nEndBuffIDs);
    ReadKey(DicParam, "range", nRange, Limits::distance);
    ReadKey(DicParam, "smallRange", nSmallRange);
    ReadKey(DicParam, "duration", nDuration);
    ReadKey(DicParam, "interval", nInterval);
    ReadKey(DicParam, "delay", nDelay);
    ReadKey(DicParam, "colliderR", nColliderRadius, {INT32_MIN, Limits::distance.most});
    ReadKey(DicParam, "destroyFX", nDestroyFXID);
    ReadKey(DicParam, "scanBallRange", nScanBallRange);
    return true;
}

SkillComResult ObjComBulletMusicBox::CreateBullet(const SkillComParam_MusicBox& param, const BulletCreator& creator) {
    Obj& caster = *creator.com.mOwner;
    FireBoxChange(caster.Events(), caster.mID);
    if (caster.mComProp->HasFlag(ObjFlagID::NoMusicBox)) {
        Recall(caster, param.nDefaultSkillID);
        return SkillComResult::OK;
    }
    SObjComBulletMusicBoxInit init;
    creator.BulletInit(init);
    init.nEnemyBuffIDs = param.nEnemyBuffIDs;
    init.nTeamBuffIDs = param.nTeamBuffIDs;
    init.nEndBuffIDs = param.nEndBuffIDs;
    init.nRange = param.nRange;
    init.nDuration = param.nDuration;
    init.nInterval = param.nInterval;
    init.nDelay = param.nDelay;
    init.nColliderRadius = param.nColliderRadius;
    init.nDefaultSkillID = param.nDefaultSkillID;
    init.nCancelSkillID = param.nCancelSkillID;
    init.nStartBuffIDs = param.nStartBuffIDs;
    init.nSmallRange = param.nSmallRange;
    init.nDestroyFXID = creator.FXID(param.nDestroyFXID);
    init.nScanBallRange = param.nScanBallRange;
    const KyVector2 dir = init.viewDir.emplace().home;
    caster.Match().CreateBullet<ObjComBulletMusicBox>(creator.input.pos, dir, init);
    return SkillComResult::OK;
}

void ObjComBulletMusicBox::Recall(Obj& caster, uint32_t nDefaultSkillID) {
    if (Obj* box = GetMusicBox(caster)) {
        box->GetCom<ObjComBulletMusicBox>()->mIsReleaseSelf = true;
        box->mInvalid = true;
    } else {
        caster.mComProp->DelFlag(ObjFlagID::NoMusicBox);
        SwapBoxSkill(caster, true, nDefaultSkillID);
    }
}

Obj* ObjComBulletMusicBox::GetMusicBox(const Obj& caster) {
    const std::vector<Obj*>& boxes = caster.Objects().mBulletLists.musicBoxes;
    const auto found = std::ranges::find(boxes, caster.mID, &Obj::mCreateID);
    return found == boxes.end() ? nullptr : *found;
}

bool ObjComBulletMusicBox::Create(const SObjComBulletMusicBoxInit& init) {
    ObjComBullet::Create(init);
    m_nDuration = init.nDuration;
    m_nDelay = init.nDelay;
    m_nInterval = init.nInterval;
    m_nIntervalPass = init.nInterval;  // the first pulse waits only for the delay
    m_nRange = init.nRange;
    m_pulseBuffs = {.self = init.nTeamBuffIDs, .team = init.nTeamBuffIDs, .enemy = init.nEnemyBuffIDs};
    m_nEndBuffs = init.nEndBuffIDs;
    m_nDefaultSkillID = init.nDefaultSkillID;
    m_nScanBallRange = init.nScanBallRange;

    if (init.nColliderRadius > 0) PutWall(init.nColliderRadius);
    ReplaceOlderBoxes();
    if (const Obj* creator = Creator(); creator && !creator->mComProp->HasFlag(ObjFlagID::NoMusicBox)) {
        creator->mComProp->AddFlag(ObjFlagID::NoMusicBox);
        SwapBoxSkill(*creator, false, init.nCancelSkillID);
    }
    m_subscriptions.Add(Events(), this, VoEventID::Obj, VoEventType::ObjDeath, m_nCreatorID);
    if (init.nSmallRange > 0) {
        for (Obj* enemy : EnemiesAround(init.nSmallRange))
            GiveBuffs(*enemy, init.nStartBuffIDs, m_nCreatorID);
    }
    return true;
}

void ObjComBulletMusicBox::PutWall(int32_t nRadius) {
    const auto wall = std::make_shared<CollisionWallCircle>();
    wall->bIgnoreBall = true;
    wall->Init(mOwner->mComBase->mPosition, nRadius, &Pitch(), ObjCamp::CampNone);
    PutShape(wall);
}

void ObjComBulletMusicBox::ReplaceOlderBoxes() const {
    std::vector<Obj*>& boxes = Objects().mBulletLists.musicBoxes;
    for (Obj* box : boxes) {
        if (box->mCreateID != m_nCreatorID) continue;
        box->mInvalid = true;
        box->FireView(VoEventType::ViewEnd);
    }
    boxes.insert(boxes.begin(), mOwner);
}

bool ObjComBulletMusicBox::InnerUpdate(uint32_t nDeltaTime) {
    m_nTimePass += nDeltaTime;
    if (m_nTimePass >= m_nDuration) {
        mIsReleaseSelf = true;
        return false;
    }
    if (m_nTimePass < m_nDelay) return true;
    m_nIntervalPass += nDeltaTime;
    if (m_nIntervalPass < m_nInterval) return true;
    m_nIntervalPass = 0;
    GiveBySide(m_pulseBuffs, mOwner->mComBase->mPosition, m_nRange);
    return true;
}

// The creator has died.
bool ObjComBulletMusicBox::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    OnResetSkill();
    mOwner->mInvalid = true;
    return false;
}

void ObjComBulletMusicBox::OnResetSkill() {
    const Obj* creator = Creator();
    if (!creator) return;
    if (creator->mComProp->HasFlag(ObjFlagID::NoMusicBox)) creator->mComProp->DelFlag(ObjFlagID::NoMusicBox);
    if (m_isResetSkill) return;
    m_isResetSkill = true;
    SwapBoxSkill(*creator, true, m_nDefaultSkillID);
}

void ObjComBulletMusicBox::OnDelete() {
    if (mIsReleaseSelf && !Objects().IsClearing()) RewardCreator();
    OnResetSkill();
    FireBoxChange(Events(), m_nCreatorID);
    m_subscriptions.Clear();
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
    std::erase(Objects().mBulletLists.musicBoxes, mOwner);
    EndShapes();
}

void ObjComBulletMusicBox::RewardCreator() const {
    Obj* creator = Creator();
    if (!creator || creator->mComProp->IsDead()) return;
    GiveBuffs(*creator, m_nEndBuffs, m_nCreatorID);
    if (m_nScanBallRange <= 0 || creator->mComProp->HasFlag(ObjFlagID::HaveBall)) return;
    const Obj* ball = FindLooseBall();
    if (!ball) return;
    ball->mComBase->SetPosition(creator->mComBase->mPosition);
    ball->mComBall->PickUp(*creator);
}

// A real ball comes before any decoy.
Obj* ObjComBulletMusicBox::FindLooseBall() const {
    const auto isLooseAndNear = [this](const Obj* ball) {
        const ObjComBall& state = *ball->mComBall;
        if (state.IsOutOfPlay() || state.mController || state.mHolder) return false;
        const int64_t reach = int64_t{m_nScanBallRange} + ball->mComBase->mRadius;
        return G::Distance(ball->mComBase->mPosition, mOwner->mComBase->mPosition) <= reach;
    };
    const ObjManager& objects = Objects();
    for (const std::vector<Obj*>* balls : {&objects.mBallList, &objects.GetFakeBallList()}) {
        const auto found = std::ranges::find_if(*balls, isLooseAndNear);
        if (found != balls->end()) return *found;
    }
    return nullptr;
}

void ObjComBulletMusicBox::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nDuration, m_nTimePass, m_nDelay, m_nInterval, m_nIntervalPass, m_nRange, m_pulseBuffs,
               m_nEndBuffs, m_nDefaultSkillID, m_isResetSkill, mIsReleaseSelf, m_nScanBallRange);
}

}  // namespace VoWorld
