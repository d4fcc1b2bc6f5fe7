/*
 * Casting a music box either puts up a new box or recalls the standing one, depending on whether
 * the caster carries the flag NoMusicBox. Create sets that flag and swaps his skill, InnerUpdate
 * hands out the pulses, and OnResetSkill undoes the swap when he dies or the box is deleted.
 * Rewards wait for OnDelete, where mIsReleaseSelf tells an end that pays from one that doesn't.
 * The list musicBoxes leads from a caster to his box, so each box enters itself on creation and
 * takes itself out on deletion.
 */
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

// The caster's tunes subscribe to this event under his ID and end when it comes
// (ObjComBulletTune::OnEventExecute).
void FireBoxChange(LSEventEngine& events, uint32_t nCasterID) {
    events.FireExecute(VoEventID::Obj, VoEventType::ObjMusicBoxFlagChange, nCasterID, nullptr, false);
}

}  // namespace

bool SkillComParam_MusicBox::Init(const Dictionary& DicParam) {
    if (!ReadKey(DicParam, "defaultSkillID", nDefaultSkillID)) return false;
    if (!ReadKey(DicParam, "cancelSkillID", nCancelSkillID)) return false;
    ReadKey(DicParam, "enemyBuffIDs", pulseBuffs.enemy);
    ReadKey(DicParam, "teamBuffIDs", pulseBuffs.team);
    // The caster counts as one of his team for the pulses, so this copy has to come after
    // "teamBuffIDs" is read.
    pulseBuffs.self = pulseBuffs.team;
    ReadKey(DicParam, "startBuffIDs", nStartBuffIDs);
    ReadKey(DicParam, "endBuffIDs", nEndBuffIDs);
    ReadKey(DicParam, "range", nRange, Limits::distance);
    ReadKey(DicParam, "smallRange", nSmallRange);
    ReadKey(DicParam, "duration", nDuration);
    ReadKey(DicParam, "interval", nInterval);
    ReadKey(DicParam, "delay", nDelay);
    // Zero and negative radii are let through, because Create puts up a wall only for a radius
    // above 0.
    ReadKey(DicParam, "colliderR", nColliderRadius, {INT32_MIN, Limits::distance.most});
    ReadKey(DicParam, "destroyFX", nDestroyFXID);
    ReadKey(DicParam, "scanBallRange", nScanBallRange);
    return true;
}

SkillComResult ObjComBulletMusicBox::CreateBullet(const SkillComParam_MusicBox& param, const BulletCreator& creator) {
    Obj& caster = *creator.com.mOwner;
    // This comes before the flag is looked at, so a recall ends the caster's tunes just as a new
    // box does.
    FireBoxChange(caster.Events(), caster.mID);
    if (caster.mComProp->HasFlag(ObjFlagID::NoMusicBox)) {
        Recall(caster, param.nDefaultSkillID);
        return SkillComResult::OK;
    }
    SObjComBulletMusicBoxInit init;
    creator.BulletInit(init);
    init.param = &param;
    init.nDestroyFXID = creator.FXID(param.nDestroyFXID);
    const KyVector2 dir = init.viewDir.emplace().home;
    caster.Match().CreateBullet<ObjComBulletMusicBox>(creator.input.pos, dir, init);
    return SkillComResult::OK;
}

// With a box standing, this only marks it: OnDelete then pays the reward and gives the skill back.
// If the flag is set but no box is listed, no OnDelete will follow, so the flag and the skill are
// put right here.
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
    m_Param = init.param;
    m_nIntervalPass = m_Param->nInterval;  // the first pulse waits only for the delay
    if (m_Param->nColliderRadius > 0) PutWall();
    ReplaceOlderBoxes();
    // The flag and the swapped skill go together: the next cast sees the flag and recalls this box
    // instead of making another.
    if (const Obj* creator = Creator(); creator && !creator->mComProp->HasFlag(ObjFlagID::NoMusicBox)) {
        creator->mComProp->AddFlag(ObjFlagID::NoMusicBox);
        SwapBoxSkill(*creator, false, m_Param->nCancelSkillID);
    }
    m_subscriptions.Add(Events(), this, VoEventID::Obj, VoEventType::ObjDeath, m_nCreatorID);
    if (m_Param->nSmallRange > 0) {
        for (Obj* enemy : EnemiesAround(m_Param->nSmallRange))
            GiveBuffs(*enemy, m_Param->nStartBuffIDs, m_nCreatorID);
    }
    return true;
}

void ObjComBulletMusicBox::PutWall() {
    const auto wall = std::make_shared<CollisionWallCircle>();
    wall->bIgnoreBall = true;
    wall->Init(mOwner->mComBase->mPosition, m_Param->nColliderRadius, &Pitch(), ObjCamp::CampNone);
    PutShape(wall);
}

// The older boxes stay in the list until their own OnDelete erases them. mIsReleaseSelf isn't set
// here, so being replaced earns no reward.
void ObjComBulletMusicBox::ReplaceOlderBoxes() const {
    std::vector<Obj*>& boxes = Objects().mBulletLists.musicBoxes;
    for (Obj* box : boxes) {
        if (box->mCreateID != m_nCreatorID) continue;
        box->mInvalid = true;
        box->FireView(VoEventType::ViewEnd);
    }
    // Inserted after the loop, or the new box would end itself, and at the front, because
    // GetMusicBox takes the first match as the newest.
    boxes.insert(boxes.begin(), mOwner);
}

bool ObjComBulletMusicBox::InnerUpdate(uint32_t nDeltaTime) {
    m_nTimePass += nDeltaTime;
    // The end is checked before the pulse. With a delay of 1000, an interval of 500, a duration of
    // 3000 and ticks of 100, pulses come at 1000, 1500, 2000 and 2500, but none at 3000.
    if (m_nTimePass >= m_Param->nDuration) {
        mIsReleaseSelf = true;
        return false;
    }
    if (m_nTimePass < m_Param->nDelay) return true;
    m_nIntervalPass += nDeltaTime;
    if (m_nIntervalPass < m_Param->nInterval) return true;
    // Time beyond the interval is dropped, so pulses fall on whole ticks: at an interval of 500
    // and ticks of 33, they are 16 ticks or 528 milliseconds apart.
    m_nIntervalPass = 0;
    GiveBySide(m_Param->pulseBuffs, mOwner->mComBase->mPosition, m_Param->nRange);
    return true;
}

// The creator has died.
bool ObjComBulletMusicBox::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    // The flag and skill are restored at once. OnDelete calls this again later, which
    // m_isResetSkill allows for.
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
    SwapBoxSkill(*creator, true, m_Param->nDefaultSkillID);
}

void ObjComBulletMusicBox::OnDelete() {
    // Nothing is paid while the whole object list is being cleared.
    if (mIsReleaseSelf && !Objects().IsClearing()) RewardCreator();
    OnResetSkill();
    FireBoxChange(Events(), m_nCreatorID);
    m_subscriptions.Clear();
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
    // GetMusicBox would otherwise go on returning this object after its removal.
    std::erase(Objects().mBulletLists.musicBoxes, mOwner);
    EndShapes();
}

void ObjComBulletMusicBox::RewardCreator() const {
    Obj* creator = Creator();
    if (!creator || creator->mComProp->IsDead()) return;
    GiveBuffs(*creator, m_Param->nEndBuffIDs, m_nCreatorID);
    if (m_Param->nScanBallRange <= 0 || creator->mComProp->HasFlag(ObjFlagID::HaveBall)) return;
    const Obj* ball = FindLooseBall();
    if (!ball) return;
    // The search is centred on the box, not on the caster, so the ball may be far from him and is
    // brought to him first.
    ball->mComBase->SetPosition(creator->mComBase->mPosition);
    ball->mComBall->PickUp(*creator);
}

// A real ball comes before any decoy.
Obj* ObjComBulletMusicBox::FindLooseBall() const {
    const auto isLooseAndNear = [this](const Obj* ball) {
        const ObjComBall& state = *ball->mComBall;
        if (state.IsOutOfPlay() || state.mController || state.mHolder) return false;
        // The ball's radius counts too: with a scan range of 3000 and a radius of 200, a ball 3200
        // away is still found. The sum is taken in 64 bits so that it can't overflow.
        const int64_t reach = int64_t{m_Param->nScanBallRange} + ball->mComBase->mRadius;
        return G::Distance(ball->mComBase->mPosition, mOwner->mComBase->mPosition) <= reach;
    };
    const ObjManager& objects = Objects();
    // Within a list the first ball that fits is taken, even if another lies nearer.
    for (const std::vector<Obj*>* balls : {&objects.mBallList, &objects.GetFakeBallList()}) {
        const auto found = std::ranges::find_if(*balls, isLooseAndNear);
        if (found != balls->end()) return *found;
    }
    return nullptr;
}

void ObjComBulletMusicBox::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nTimePass, m_nIntervalPass, m_isResetSkill, mIsReleaseSelf);
}

}  // namespace VoWorld
