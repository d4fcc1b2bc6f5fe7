/*
 * Turns the calls of the screen's controls into inputs for the local player's hero, and answers
 * what the screen asks about him. A command first needs Commanded(), is then converted to whole
 * numbers, and goes through PlayHere to a local match or otherwise by SendToBattle to the server.
 * Nearly all queries start from mLocal(), which belongs to the current match and falls back to
 * m_lastLocal between matches. Moves in a network match are also throttled, with Move and Update
 * sharing the state for it.
 */
#include "match/player_control.h"

#include <utility>

#include "base/events/camera_records.h"
#include "base/events/match_records.h"
#include "base/script_bridge.h"
#include "match/manager.h"
#include "match/modes/local_match.h"
#include "match/online/battle_messages.h"
#include "scheme/play/skills.h"
#include "scheme/settings/client.h"
#include "world/control/ai_component.h"
#include "world/control/hero_actions.h"
#include "world/control/skill_action.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/scene_view.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// Width of the strip that CheckHaveTeammate scans, in logic units: 1000 of them are one world
// unit.
constexpr int32_t teammateWidth = 1000;

// Queues an input in a local match. Returns false in a network match, where the caller sends it to the server.
bool PlayHere(const LSOpData& op) {
    // The cast gives null for another kind of match and also when there is no match. The callers
    // check for a hero first, so nothing is sent to the server between matches.
    auto* match = dynamic_cast<DungeonLocal*>(DungeonManager::Instance().mCurDungeon.get());
    if (match) match->AddFrame(op);
    return match != nullptr;
}

}  // namespace

PlayerControl& PlayerControl::Instance() {
    static PlayerControl control;
    return control;
}

// Besides the identity, this resets the throttle of Move. Otherwise a direction still waiting from
// the last match could be sent in this one.
void PlayerControl::SetLocalUserID(uint32_t nUserID, bool bCanControl, bool bGuide, bool bGuideDungeon) {
    mLocalID = nUserID;
    m_bCanControl = bCanControl;
    m_bGuide = bGuide;
    m_bGuideDungeon = bGuideDungeon;
    bShowRoleLine = !bGuide;
    m_bCanMove = true;
    m_MoveDir.reset();
    m_fMovePassTime = 0;
}

// nIndex must be a valid index into ids, so ids can't be empty. After the move only the member
// holds the list, which is why the id is read from there.
void PlayerControl::SetCameraFollowInfo(size_t nIndex, std::vector<uint32_t> ids) {
    m_nUserIDList = std::move(ids);
    m_nCurIndex = nIndex;
    nCameraFollowID = m_nUserIDList[nIndex];
}

void PlayerControl::SetCombatGetBox(uint32_t nScore, uint32_t nItemID) {
    mLocal().m_nScore = nScore;
    mLocal().m_nItemID = nItemID;
}

// Fields not named here get their defaults, so no pointer to an object of the ending match is
// kept. The copy is visible through mLocal() only once mCurDungeon is empty.
void PlayerControl::Release(const LocalPlayer& last) {
    m_lastLocal = {.mLocalID = last.mLocalID, .mLocalCamp = last.mLocalCamp, .mLocalTeam = last.mLocalTeam};
}

// The reference belongs to the current match, if there is one. Fetch it anew instead of keeping it
// beyond the match.
LocalPlayer& PlayerControl::mLocal() {
    const auto& match = DungeonManager::Instance().mCurDungeon;
    return match ? match->mLocal : m_lastLocal;
}

const LocalPlayer& PlayerControl::mLocal() const {
    const auto& match = DungeonManager::Instance().mCurDungeon;
    return match ? match->mLocal : m_lastLocal;
}

// An object that he steers for a time goes before his hero. Queries about place, direction and
// ball use this one, while cooldown, energy and death are read from the hero.
const Obj* PlayerControl::mControlled() const {
    return mLocal().mControlTmpObj ? mLocal().mControlTmpObj : mLocal().mControlObj;
}

bool PlayerControl::Move(const Vector3& dir) {
    const Obj* hero = Commanded();
    if (!hero || !hero->mComSkill->mCanMove()) return false;
    // The away team sees the pitch turned by half a circle, so mDir() flips both axes. A push to
    // (0, 0, 1) becomes x 0, z 1000 for the home team and x 0, z -1000 for the away team.
    const auto unit = static_cast<float>(G::UNIT * mDir());
    const int32_t x = CeilToInt(dir.x * unit);
    const int32_t z = CeilToInt(dir.z * unit);
    // A local match takes each move at once; the interval below is only for messages to the
    // server.
    if (PlayHere(LSOpDataUserMove{mLocalID, x, z})) return true;
    if (!m_bCanMove) {
        // A newer direction replaces the one that waits. It is stored as the player gave it,
        // because Update passes it through Move again, which does the turning.
        m_MoveDir = dir;
        return false;
    }
    SendToBattle<Clt_B_ObjMove>(x, z);
    m_bCanMove = false;
    m_MoveDir.reset();
    // The interval counts from the last move that was sent.
    m_fMovePassTime = 0;
    return true;
}

// The time keeps growing while nothing is sent, so the first move after a pause doesn't have to
// wait.
void PlayerControl::Update(double nDeltaTime) {
    m_fMovePassTime += nDeltaTime;
    // Frames vary a little in length, and three short ones of a thirtieth of a second still make an interval of 0.1.
    constexpr double unevenness = 0.001;
    if (m_fMovePassTime + unevenness < Scp<SchemeClient>().mScpClient.fSendMoveInterval) return;
    // This must come before the call of Move, which would otherwise put the direction back to
    // wait.
    m_bCanMove = true;
    // The waiting direction is taken out first. If Move refuses it, for instance because a skill
    // forbids moving, it is dropped and not tried again.
    if (const auto dir = std::exchange(m_MoveDir, {})) Move(*dir);
}

// The waiting direction has to go, or Update would send it after the stop and the hero would run
// on. A stop itself is never held back, and the next move may follow it at once.
void PlayerControl::StopMove() {
    m_bCanMove = true;
    m_MoveDir.reset();
    if (Commanded() && !PlayHere(LSOpDataUserStopMove{mLocalID})) SendToBattle<Clt_B_StopMove>();
}

// Cooldown, ball and energy are checked again when the input is executed. The skill's own conditions are checked only
// here.
bool PlayerControl::Skill(SkillType nType, const Vector3& data, float nTime) {
    // SkillConditionCheck comes last because it can show a message: the player gets a reason only
    // when nothing else forbids the skill. IsCooldDown already refuses a player who only watches
    // or has no hero.
    if (!IsCooldDown(nType) || CheckeSkillFlag(nType) || !SkillConditionCheck(nType)) return false;
    // Unlike in Move, the direction isn't turned by mDir(). An aim of (0, 5, 1) held for 0.25
    // seconds becomes 0, 5000, 1000 and 250 milliseconds.
    const int32_t x = CeilToInt(data.x * G::UNIT);
    const int32_t y = CeilToInt(data.y * G::UNIT);
    const int32_t z = CeilToInt(data.z * G::UNIT);
    const int32_t time = CeilToInt(nTime * 1000);
    const auto type = static_cast<uint8_t>(nType);
    if (!PlayHere(LSOpDataUserSkill{mLocalID, type, x, y, z, time})) SendToBattle<Clt_B_ObjSkill>(type, x, y, z, time);
    return true;
}

// Cooldown and conditions don't matter for letting go of the button.
void PlayerControl::StopSkill(SkillType nType) {
    const auto type = static_cast<uint8_t>(nType);
    if (Commanded() && !PlayHere(LSOpDataUserStopSkill{mLocalID, type})) SendToBattle<Clt_B_StopSkill>(type);
}

void PlayerControl::BroadcastCombatEmoji(uint32_t EmojiID) const {
    Broadcast(BroadcastOptionType::Face, EmojiID);
}

void PlayerControl::BroadcastCombatInstruct(uint32_t nCombatInstructID) const {
    Broadcast(BroadcastOptionType::CombatInstruct, nCombatInstructID);
}

void PlayerControl::Broadcast(BroadcastOptionType nType, uint32_t nData1) const {
    if (!Commanded()) return;
    if (!IsLocalDungeon()) return SendToBattle<Clt_B_BroadcastOption>(mLocalID, nType, nData1);
    // In a local match the event is fired here and now, without waiting for a frame. The option's
    // number is used as the event type.
    SBroadcastContext context;
    context.nUserID = mLocalID;
    context.nData1 = nData1;
    EventEngine::Instance().FireExecute(VoEventID::Broadcast, static_cast<VoEventType>(nType), 0, context);
}

void PlayerControl::SwitchCamera() {
    if (m_nUserIDList.empty()) return;
    // Wraps around: with three players, index 2 is followed by (2 + 1) % 3 = 0. The check for an
    // empty list also keeps this from dividing by zero.
    m_nCurIndex = (m_nCurIndex + 1) % m_nUserIDList.size();
    nCameraFollowID = m_nUserIDList[m_nCurIndex];
    SSwitchCameraFollowContext context;
    context.nID = nCameraFollowID;
    context.bRightNow = true;
    context.bFollow = true;
    EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::SwitchCameraFollow, 0, context);
}

bool PlayerControl::IsLocalDungeon() const {
    const Dungeon* match = DungeonManager::Instance().mCurDungeon.get();
    if (!match) return false;
    return match->mDungeonCombatType == DungeonCombatType::Guide ||
           match->mDungeonCombatType == DungeonCombatType::Local;
}

// False as well when he controls nothing, and mDir() is then -1.
bool PlayerControl::IsMasterView() const {
    return mControlled() && mControlled()->mComCamp->IsHomeView();
}

KyVector2 PlayerControl::mRoleDir() const {
    return mControlled() ? mControlled()->mComBase->mDirection : KyVector2::zero;
}

// The view moves in each frame, and the object only in each tick. Without a view, the object's position has to do.
Vector3 PlayerControl::ShownPosition(bool bOfModel) const {
    const Obj* obj = mControlled();
    if (!obj) return {};
    const ISceneView* view = obj->mOwnerSceneView();
    const std::optional<Vector3> shown = view ? view->GetPosition(obj->mID, bOfModel) : std::nullopt;
    return shown.value_or(G::JV2V(obj->mComBase->mPosition));
}

uint32_t PlayerControl::mRadius() const {
    return mControlled() ? mControlled()->mComBase->mRadius : 0;
}

bool PlayerControl::IsDeath() const {
    return Hero() && Hero()->mComProp->IsDead();
}

bool PlayerControl::HoldBoll() const {
    return mControlled() && mControlled()->mComProp->HasFlag(ObjFlagID::HaveBall);
}

bool PlayerControl::IsEnergyFull() const {
    return Hero() && Hero()->mComProp->IsEnergyFull();
}

bool PlayerControl::GetAITrust() const {
    return Hero() && Hero()->mComAI && Hero()->mComAI->GetAITrust();
}

// Any player of the match can be asked for, but the search goes through the local hero's match.
// The result is 0 without a hero, for an unknown id, or for an object without properties.
int32_t PlayerControl::GetMaxHP(uint32_t nPlayerID) const {
    const Obj* player = Hero() ? Hero()->mOwnerDungeon->mObjManager->Get(nPlayerID) : nullptr;
    return player && player->mComProp ? player->mComProp->Get(ObjPropID::MaxHP) : 0;
}

const SScpSkill* PlayerControl::SkillOf(SkillType nType) const {
    return Hero() ? Hero()->mComSkill->GetSScpSkill(nType) : nullptr;
}

// Covers more than the cooldown: the right to control, the ball for a ball skill and full energy
// for an energy skill.
bool PlayerControl::IsCooldDown(SkillType nType) const {
    const SScpSkill* skill = SkillOf(nType);
    if (!skill || !m_bCanControl) return false;
    if (skill->bIsBallSkill && !HoldBoll()) return false;
    return Hero()->mComSkill->mCooldown.IsReady(skill->nID) && (!skill->bIsEnergy || IsEnergyFull());
}

// Missing energy goes before a missing ball: a skill that needs both and has neither gives -1. An
// empty skill slot gives 0.
int32_t PlayerControl::HoldBollSkillState(SkillType nType) const {
    const SScpSkill* skill = SkillOf(nType);
    if (!skill) return 0;
    if (skill->bIsEnergy && !IsEnergyFull()) return -1;
    return !skill->bIsBallSkill || HoldBoll() ? 1 : 0;
}

bool PlayerControl::CheckeSkillFlag(SkillType type) const {
    return Hero() && Hero()->mComProp->CheckeSkillFlag(type);
}

// Has a visible effect although it is const: a message key makes the scripts show the reason at
// the hero's model. Don't call it merely to ask.
bool PlayerControl::SkillConditionCheck(SkillType nType) const {
    if (!Commanded()) return false;
    std::string msgKey;
    const bool isMet = Hero()->mComSkill->SkillConditionCheck(nType, msgKey);
    if (!msgKey.empty()) VoHelper::CallLuaFunc("OnShowSkillConditionMsg", {msgKey, ShownPosition(true)});
    return isMet;
}

bool PlayerControl::IsPressSkill(SkillType nType) const {
    const SScpSkill* skill = SkillOf(nType);
    return skill && (skill->nCastType == SkillCastType::Press || skill->nCastType == SkillCastType::Charge);
}

bool PlayerControl::IsUseingSkill(SkillType nType) const {
    const auto* cast = Hero() ? Hero()->mComAI->mActionManager.GetAction<AIActionSkill>() : nullptr;
    return cast && cast->mSkillType == nType;
}

const SSkillRangeInfo* PlayerControl::GetSkillRangeInfo(SkillType type) const {
    const Obj* owner = type == SkillType::Shoot ? mControlled() : Hero();
    // With a hero, mControlled() isn't null either, so this check covers both choices of owner.
    if (!Hero()) return nullptr;
    const auto& range = owner->mComProp->mSkillRangeInfo[type];
    return range ? &*range : nullptr;
}

Vector3 PlayerControl::GetSkillDir(SkillType skillType, bool bStart) const {
    const Obj* caster = mControlled();
    if (!caster) return {};
    const SkillAim aim = caster->mComSkill->GetSkillUIDir(skillType, bStart);
    return {static_cast<float>(aim.dir.x), static_cast<float>(aim.distance), static_cast<float>(aim.dir.z)};
}

// Without a caster the direction comes back unchanged.
Vector3 PlayerControl::GetRandomSectorSkillDir(SkillType skillType, const Vector3& dir) const {
    const Obj* caster = mControlled();
    return caster ? caster->mComSkill->GetRandomSectorSkillDir(skillType, dir, true) : dir;
}

bool PlayerControl::CheckHaveTeammate(SkillType skillType, const Vector3& dir) const {
    const SSkillRangeInfo* range = m_bGuide ? GetSkillRangeInfo(skillType) : nullptr;
    if (!range) return false;
    const KyVector2 way = KyVector2{CeilToInt(dir.x), CeilToInt(dir.y)}.normalized();
    SkillScan scan = SkillScan::CreateRectScan(way, range->nNormalRange, teammateWidth, SkillScanTargetType::Teammate);
    // A range is found only when there is a hero, so mControlled() and Hero() need no check from
    // here on.
    scan.InitWithObj(*mControlled());
    std::vector<Obj*> teammates;
    Hero()->mOwnerDungeon->mObjManager->Scan(scan, teammates);
    return !teammates.empty();
}

}  // namespace VoWorld
