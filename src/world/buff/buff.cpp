/*
 * Makes a buff from its row and takes it through its life. Update leads through OnUpdate to Begin,
 * OnExecute and Finish, while m_stage moves from New to Running to Over, or from New to Dropped,
 * and never back. Finish, Release and a failed Start all go through GiveBack, so one ending can
 * follow another without undoing anything twice. What is seen and heard goes out as view events.
 */
#include "world/buff/buff.h"

#include <utility>

#include "base/events/view_records.h"
#include "base/log.h"
#include "world/buff/buff_holder.h"
#include "world/buff/kinds.h"
#include "world/hero/skin.h"
#include "world/match_world.h"
#include "world/object/registry.h"
#include "world/scene_view.h"
#include "world/skill/scan.h"

namespace VoWorld {

// Making a buff

const SScpBuff* Buff::GetBuffInit(const MatchWorld& match, uint32_t nBuffID) {
    const SScpBuff* scp = match.Scp<SchemeBuff>().Get(nBuffID);
    if (!scp) {
        TRACE::LogError("Buff::NewBuffWithID scheme == null, id={0}", nBuffID);
        return nullptr;
    }
    const BuffKind* kind = FindBuffKind(scp->nType);
    // NewBuff dereferences the kind unchecked, so the type of a row must be known before it gets
    // there. A kind that reads parameters is refused if its row has none, because Param
    // dereferences them.
    if (!kind || (kind->registerParam && !scp->mParam)) {
        TRACE::LogError("Buff::NewBuffWithID  GetBuffInit init = null, id={0}", nBuffID);
        return nullptr;
    }
    return scp;
}

std::shared_ptr<Buff> Buff::NewBuff(MatchWorld& match, const SScpBuff& scp, uint32_t nCreatorID,
                                    uint32_t nSerialNumber) {
    std::shared_ptr<Buff> buff = FindBuffKind(scp.nType)->create();
    buff->m_match = &match;
    buff->mScp = &scp;
    buff->mCreatorID = nCreatorID;
    buff->mSerialNumber = nSerialNumber;
    return buff->Init() ? buff : nullptr;
}

std::shared_ptr<Buff> Buff::NewBuffWithID(MatchWorld& match, uint32_t nBuffID, uint32_t nCreatorID,
                                          uint32_t nSerialNumber) {
    const SScpBuff* scp = GetBuffInit(match, nBuffID);
    return scp ? NewBuff(match, *scp, nCreatorID, nSerialNumber) : nullptr;
}

bool Buff::InitTiming(BuffExeType nExeType) {
    const bool isKnown = nExeType == BuffExeType::Flash || nExeType == BuffExeType::Keep;
    m_nExeType = isKnown ? nExeType : BuffExeType::Times;
    if (m_nExeType != BuffExeType::Flash) m_nTimeLength = mScp->nTimeLength;
    // ExecuteDueTimes takes the interval off the passed time until less than one is left. With an
    // interval of 0 and no limit on the count that would never end, so such a buff isn't made.
    if (m_nExeType != BuffExeType::Times || mScp->nExeInterval > 0) return true;
    TRACE::LogError("BuffExecuteTimes::SetParam m_nExeInterval <= 0, m_nExeInterval={0}", mScp->nExeInterval);
    return false;
}

// Adding it to an object

void Buff::SetOwner(ObjComBuff& owner) {
    mOwner = &owner;
    FireBuffViewEvent(false);
}

// The relations come from the row of the new buff, and those for groups to which this buff doesn't
// belong are skipped. Delete ends this buff, not the new one, and only with its next Update.
bool Buff::OnBuffAdd(const Buff& buff) {
    for (const SBuffGroupConfig& relation : buff.mScp->GroupConfig) {
        if (!mScp->GroupIDs.contains(relation.nGroupID)) continue;
        if (relation.nRelation == BuffRelation::Invalid) return false;
        if (relation.nRelation == BuffRelation::Delete) bInvalid = true;
    }
    return true;
}

// Timing

bool Buff::Update(uint32_t nDeltaTime) {
    // Read before OnUpdate, because GiveBack sets bInvalid too. If OnUpdate has already called
    // Finish, the call below runs neither Undo nor End again; it is there for a kind whose
    // OnUpdate just returns false.
    const bool isAskedToEnd = bInvalid;
    if (!isAskedToEnd && OnUpdate(nDeltaTime)) return true;
    Finish(!isAskedToEnd);
    StopShowing();
    return false;
}

bool Buff::OnUpdate(uint32_t nDeltaTime) {
    return m_nExeType == BuffExeType::Flash ? ActOnce(nDeltaTime) : ActWhileItLasts(nDeltaTime);
}

bool Buff::ActOnce(uint32_t nDeltaTime) {
    if (!Begin()) return false;
    ShowFX(BuffFXType::Start);
    PlayAudio(BuffAudioType::Start);
    OnExecute(nDeltaTime);
    Finish(true);
    ShowFX(BuffFXType::End);
    return false;
}

bool Buff::ActWhileItLasts(uint32_t nDeltaTime) {
    if (!IsRunning()) {
        if (!Begin()) return false;
        ShowFX(BuffFXType::Start);
        ShowFX(BuffFXType::Keep);
        PlayAudio(BuffAudioType::Start);
        PlayAudio(BuffAudioType::Keep);
    }
    const bool isRepeated = m_nExeType == BuffExeType::Times;
    // The tick that starts the buff counts in full. Executions come before the countdown, so with
    // an interval of 500 and a length of 1000 the one due at 1000 still takes place.
    const bool isOver = (isRepeated && ExecuteDueTimes(nDeltaTime)) || CountDown(nDeltaTime);
    if (!isOver) return true;
    Finish(true);
    ShowFX(BuffFXType::End);
    // The keep sound and the end sound may be the same one, so the order of stopping and playing matters.
    if (isRepeated) StopKeepAudio();
    PlayAudio(BuffAudioType::End);
    return false;
}

// Calls OnExecute for each interval that has passed. Returns true once it has run nExeCount times.
bool Buff::ExecuteDueTimes(uint32_t nDeltaTime) {
    m_nExeTimePass += static_cast<int32_t>(nDeltaTime);
    // A long tick can hold several intervals, and the rest is carried over: from 0, a tick of 700
    // with an interval of 300 executes twice and leaves 100.
    while (m_nExeTimePass >= mScp->nExeInterval) {
        m_nExeTimePass -= mScp->nExeInterval;
        OnExecute(static_cast<uint32_t>(mScp->nExeInterval));
        if (mScp->nExeCount > 0 && ++m_nExeCountPass == mScp->nExeCount) return true;
    }
    return false;
}

bool Buff::CountDown(uint32_t nDeltaTime) {
    if (m_nTimeLength <= 0) return false;
    m_nTimePass += static_cast<int32_t>(nDeltaTime);
    return m_nTimePass >= m_nTimeLength;
}

// CountDown compares the length with the time since the start, which isn't reset here. If 800 have
// passed, a new length of 1000 leaves 200, and one of 500 ends the buff with its next update.
void Buff::SetTimeLength(int32_t nTime) {
    if (m_nExeType == BuffExeType::Base) return;
    if (m_nExeType != BuffExeType::Flash) m_nTimeLength = nTime;
    if (mOwner) FireBuffViewEvent(bInvalid);
}

// Starting and ending

bool Buff::Begin() {
    if (m_stage != Stage::New) return IsRunning();
    // Set before Start, so that GiveBack turns the glow off again if Start fails. The stage is
    // then Over, so Finish runs neither Undo nor End.
    m_stage = Stage::Running;
    CheckAddGlowEffect(true);
    if (!Start()) GiveBack();
    return IsRunning();
}

void Buff::Finish(bool bSelf) {
    // Read first, because GiveBack changes the stage. As that is Over before Undo and End run, a
    // Finish or Release that they bring about doesn't run them again.
    const bool wasRunning = IsRunning();
    GiveBack();
    if (!wasRunning) return;
    Undo();
    End(bSelf);
    ClearFX(BuffFXType::Keep);
}

void Buff::Release() {
    const bool wasRunning = IsRunning();
    StopShowing();
    GiveBack();
    if (wasRunning) Undo();
}

void Buff::GiveBack() {
    if (IsRunning()) CheckAddGlowEffect(false);
    // A second call leaves the stage as it is. A buff released before its first update goes from
    // New to Dropped, and Begin then refuses to start it.
    m_stage = HasStarted() ? Stage::Over : Stage::Dropped;
    bInvalid = true;
    m_subscriptions.Clear();
    m_held.GiveBack();
}

void Buff::StopShowing() {
    StopKeepAudio();
    ClearFX(BuffFXType::Keep);
    ClearFX(BuffFXType::Keep2);
}

void Buff::Listen(IEventSink* sink, VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID) {
    m_subscriptions.Add(Owner().Events(), sink, nEventID, nSrcType, nSrcID);
}

// Owner and creator

Obj& Buff::Owner() const {
    return *mOwner->mOwner;
}

ObjComProp& Buff::OwnerProp() const {
    return *Owner().mComProp;
}

uint32_t Buff::OwnerID() const {
    return Owner().mID;
}

Obj* Buff::Creator() const {
    return mCreatorID == 0 ? nullptr : Owner().Objects().Get(mCreatorID);
}

std::vector<Obj*> Buff::FindAround(int32_t nRange, SkillScanTargetType targetType, uint32_t camp,
                                   int32_t maxCount) const {
    SkillScan scan = SkillScan::CreateCircleScan(static_cast<uint32_t>(nRange), targetType, maxCount);
    scan.InitWithObj(Owner());
    scan.nScanObjID = mCreatorID;
    scan.camp = camp;
    std::vector<Obj*> found;
    Owner().Objects().Scan(scan, found);
    return found;
}

std::vector<Obj*> Buff::ScanFromOwner(SkillScan scan) const {
    scan.InitWithObj(Owner());
    std::vector<Obj*> found;
    Owner().Objects().Scan(scan, found);
    return found;
}

// What is seen and heard

void Buff::GetFXID(BuffFXType type, uint32_t& nResID, uint32_t& nEResID) const {
    nResID = mScp->nFXID[type];
    // Each type uses two neighbouring entries of nFXID. The creator's skin replaces either one
    // only if it has an effect for it; without a creator both stay those of the row.
    nEResID = mScp->nFXID[type + 1];
    const uint32_t ofSkin = mScp->nSkinFXID[type];
    const Obj* creator = ofSkin == 0 ? nullptr : Creator();
    if (!creator || !creator->mComSkin) return;
    if (const uint32_t nID = creator->mComSkin->GetFXID(ofSkin, true)) nResID = nID;
    if (const uint32_t nID = creator->mComSkin->GetFXID(ofSkin, false)) nEResID = nID;
}

void Buff::ShowFX(BuffFXType type, const std::optional<OCFXData>& data) {
    const Obj& owner = Owner();
    if (!owner.mOwnerSceneView()) return;
    if (!owner.mIsLocalClient && owner.mComProp->HasFlag(ObjFlagID::Stealth)) return;
    ObjCommandFX command{.bIsCreate = true, .mData = data};
    GetFXID(type, command.nResID, command.nEResID);
    if (command.nResID == 0 || command.nEResID == 0) return;
    // ClearFX names the effect by this number. There is room for one per type, so a lasting effect
    // has to be cleared before another of its type is shown, or it can't be stopped later.
    command.nSerialNumber = mFXSerialNumber[type] = NextViewSerial();
    FireView(VoEventType::ObjFX, command);
}

void Buff::ClearFX(BuffFXType type) {
    if (mFXSerialNumber[type] == 0 || !Owner().mOwnerSceneView()) return;
    FireView(VoEventType::ObjFX, ObjCommandFX{.bIsCreate = false, .nSerialNumber = mFXSerialNumber[type]});
    mFXSerialNumber[type] = 0;
}

void Buff::PlayAudio(BuffAudioType type) {
    const uint32_t nResID = type == BuffAudioType::Start  ? mScp->nStartAudio
                            : type == BuffAudioType::Keep ? mScp->nKeepAudio
                                                          : mScp->nEndAudio;
    if (nResID == 0) return;
    if (type == BuffAudioType::Keep) m_isKeepAudioOn = true;
    FireView(VoEventType::ObjAudio, ObjCommandAudio{.nResID = nResID, .bLoop = type == BuffAudioType::Keep});
}

void Buff::StopKeepAudio() {
    // The flag is cleared with the test, so several endings in a row fire only one stop for the
    // sound.
    if (!std::exchange(m_isKeepAudioOn, false)) return;
    FireView(VoEventType::ObjAudio,
             ObjCommandAudio{.nResID = mScp->nKeepAudio, .bStop = true, .bLoop = true, .bFade = true});
}

void Buff::CheckAddGlowEffect(bool bAdd) const {
    if (!mScp->bGrow) return;
    SGrowEffectContext context{.bAdd = bAdd};
    if (bAdd) {
        context.mGrowColor = mScp->mGrowColor;
        context.fGrowPower = mScp->fGrowPower;
        context.fGrowIntensity = mScp->fGrowIntensity;
    }
    FireView(VoEventType::GrowEffect, context);
}

// The length sent is the whole one, not the time left, even when SetTimeLength fires this midway.
void Buff::FireBuffViewEvent(bool bEnd) const {
    if (!mScp->bShowBuffName && !mScp->bShowTime) return;
    FireView(VoEventType::OnAddBuff, SObjViewOnAddBuffContext{.bEnd = bEnd,
                                                              .bShowBuffName = mScp->bShowBuffName,
                                                              .sBuffNameKey = mScp->sBuffNameKey,
                                                              .bShowTime = mScp->bShowTime,
                                                              .nTimeLength = GetTimeLength(),
                                                              .nPriority = mScp->nPriority,
                                                              .nSerialNumber = mSerialNumber});
}

// mFXSerialNumber is left out: the views draw those numbers.
void Buff::AddInheritedTo(StateDigest& state) const {
    ADD_FIELDS(state, mType(), mScp, mSerialNumber, mCreatorID, bInvalid, m_stage, m_nExeType, m_nTimeLength,
               m_nTimePass, m_nExeTimePass, m_nExeCountPass, m_held);
}

}  // namespace VoWorld
