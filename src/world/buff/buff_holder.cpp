/*
 * Keeps an object's list of buffs, runs them at each update and hands out new ones when the match
 * reports a start of play, a revival or a counted deed. New makes a buff, and Add checks the limit
 * in HasRoomFor, asks the buffs already held, and puts it at the end of m_BuffList. A buff leaves
 * the list in Update once its own update returns false, and Reset removes them all. The free
 * functions at the end send lists of ids to a target's holder along the same path.
 */
#include "world/buff/buff_holder.h"

#include <algorithm>
#include <utility>

#include "base/events/match_records.h"
#include "base/log.h"
#include "scheme/settings/client.h"
#include "world/buff/buff.h"
#include "world/match_world.h"
#include "world/object/camp.h"

namespace VoWorld {

bool ObjComBuff::Create(const SObjComBuffInit& init) {
    m_nBornBuffID = init.nBornBuffID;
    nKeepBallBuffID = init.nKeepBallBuffID;
    m_nSendEmojiCD = Match().mClientScheme->nSendEmojiCD;
    LSEventEngine& events = Events();
    m_subscriptions.Add(events, this, VoEventID::Combat, VoEventType::CombatPlaying);
    m_subscriptions.Add(events, this, VoEventID::Obj, VoEventType::ObjRevive, mOwner->mID);
    m_subscriptions.Add(events, this, VoEventID::Combat, VoEventType::StatisticsEvent, mOwner->mID);
    return true;
}

void ObjComBuff::Update(uint32_t nDeltaTime) {
    size_t count = m_BuffList.size();  // buffs added during this loop wait for the next tick
    for (size_t index = 0; index < count;) {
        // This refers to the buff itself and not to its place in the list, so it stays valid if
        // the buff adds others and the vector moves its pointers.
        Buff& buff = *m_BuffList[index];
        if (buff.Update(nDeltaTime)) {
            ++index;
            continue;
        }
        // OnRemoveOwner comes before erase, which may destroy the buff. If B of A, B, C ends and
        // adds D, the list becomes A, C, D with a count of 2, so C is next at the same index.
        buff.OnRemoveOwner();
        m_BuffList.erase(m_BuffList.begin() + static_cast<ptrdiff_t>(index));
        --count;
    }
    m_nSendEmojiTimer += nDeltaTime;
}

// This loop and the one in Add go by index, because a buff may add others meanwhile.
void ObjComBuff::Reset() {
    for (size_t index = 0; index < m_BuffList.size(); ++index) {
        Buff& buff = *m_BuffList[index];
        buff.OnRemoveOwner();
        buff.Release();
    }
    m_BuffList.clear();
}

void ObjComBuff::OnDelete() {
    // The subscriptions go first, so that no event during the removal can bring new buffs through
    // OnEventExecute.
    m_subscriptions.Clear();
    Reset();
}

bool ObjComBuff::HasRoomFor(const Buff& buff) {
    if (m_BuffList.size() < maxBuffCount) return true;
    // A row that gives itself to everybody is offered thousands of times in a tick, so the count stops at the limit.
    int ofItsKind = 0;
    for (const auto& other : m_BuffList)
        if (other->mType() == buff.mType() && ++ofItsKind == maxOfAKindWhenFull) break;
    // With 256 buffs, 31 of them of this kind, the new one still gets in as the 32nd, and the list
    // grows to 257.
    if (ofItsKind < maxOfAKindWhenFull) return true;
    if (!std::exchange(m_hasLoggedFull, true))
        TRACE::LogError("ObjComBuff::Add object {0} has {1} buffs and takes no more", mOwner->mID, m_BuffList.size());
    return false;
}

bool ObjComBuff::Add(std::shared_ptr<Buff> buff) {
    if (!HasRoomFor(*buff)) return false;
    // The first refusal ends the search. The owner is set only after all have agreed, so a refused
    // buff is never tied to this object.
    for (size_t index = 0; index < m_BuffList.size(); ++index)
        if (!m_BuffList[index]->OnBuffAdd(*buff)) return false;
    buff->SetOwner(*this);
    m_BuffList.push_back(std::move(buff));
    return true;
}

std::shared_ptr<Buff> ObjComBuff::New(uint32_t nBuffID, uint32_t nCreatorID) const {
    // The number is drawn before the id is looked up, so an id that makes no buff uses one up too.
    const uint32_t nSerialNumber = Match().DrawSerialNumber();
    return Buff::NewBuffWithID(Match(), nBuffID, nCreatorID, nSerialNumber);
}

std::shared_ptr<Buff> ObjComBuff::AddNew(uint32_t nBuffID, uint32_t nCreatorID) {
    std::shared_ptr<Buff> buff = New(nBuffID, nCreatorID);
    // Add gets a copy of the pointer, because the caller needs the buff back afterwards.
    return buff && Add(buff) ? buff : nullptr;
}

Buff* ObjComBuff::RemoveBuff(uint32_t serialNumber) {
    const auto found = std::ranges::find(m_BuffList, serialNumber, &Buff::mSerialNumber);
    if (found == m_BuffList.end()) return nullptr;
    (*found)->bInvalid = true;
    return found->get();
}

bool ObjComBuff::CheckHaveFlag(int32_t nFlag) const {
    // Flags are compared as whole values and not bit by bit: a buff with flag 3 does not count for
    // 1.
    return std::ranges::any_of(m_BuffList, [nFlag](const auto& buff) { return buff->mFlag() == nFlag; });
}

bool ObjComBuff::OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t /*nSrcID*/,
                                const IEventContext* context) {
    if (nEventID == VoEventID::Combat && nSrcType == VoEventType::StatisticsEvent) {
        if (const auto* event = As<SStatisticsEventArgsContext>(context)) Reward(event->mType);
        return true;
    }
    // Start of play and revival both arrive here. An id that makes no buff ends the loop, but a
    // refusal by Add does not.
    for (const uint32_t nBuffID : m_nBornBuffID) {
        std::shared_ptr<Buff> buff = New(nBuffID, mOwner->mID);
        if (!buff) {
            TRACE::LogError("ObjComBuff::OnEventExecute Create Buff Error with BuffId = {0}", nBuffID);
            break;
        }
        Add(std::move(buff));
    }
    return true;
}

void ObjComBuff::Reward(EStatisticsType type) {
    const auto give = [this](const std::vector<uint32_t>& ids) { GiveBuffs(*mOwner, ids, mOwner->mID); };
    const SScpClient& client = *Match().mClientScheme;
    if (type == EStatisticsType::KillNum) give(client.aHeroKillBuffs);
    if (type == EStatisticsType::GrabBall) give(client.aGrabBallBuffs);
    if (type == EStatisticsType::HoldDoor) give(client.aHoldDoorBuffs);
    if (type == EStatisticsType::KillAssist) give(client.aKillAstBuffs);
    // This comes on top of the lists above: a kill gives aHeroKillBuffs and then the entry for
    // KillNum. The test keeps Max itself from being used as an index.
    if (type < EStatisticsType::Max) give(client.statisticsBuffs[type]);
}

// The emoji timer is left out: it only decides whether an emoji is shown.
void ObjComBuff::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_BuffList, nKeepBallBuffID, m_nBornBuffID);
}

void GiveBuffs(Obj& target, std::span<const uint32_t> nBuffIDs, uint32_t nCreatorID) {
    if (!target.mComBuff) return;
    for (const uint32_t nBuffID : nBuffIDs)
        target.mComBuff->AddNew(nBuffID, nCreatorID);
}

void GiveAimedBuffs(Obj& target, std::span<const uint32_t> nBuffIDs, uint32_t nCreatorID, KyVector2 dir,
                    KyVector2 pos) {
    if (!target.mComBuff) return;
    for (const uint32_t nBuffID : nBuffIDs) {
        std::shared_ptr<Buff> buff = target.mComBuff->New(nBuffID, nCreatorID);
        if (!buff) continue;
        // The aim must be set before Add, which takes the pointer away and shows the buff to those
        // already held.
        buff->SetParam(dir, pos);
        target.mComBuff->Add(std::move(buff));
    }
}

void SBuffsBySide::GiveTo(Obj& target, uint32_t nCreatorID, uint32_t nCreatorCamp) const {
    // The creator is tested first, as he would otherwise be sorted by camp like anyone else. Other
    // targets need a mComCamp.
    if (target.mID == nCreatorID)
        GiveBuffs(target, self, nCreatorID);
    else
        GiveBuffs(target, target.mComCamp->IsEnemy(nCreatorCamp) ? enemy : team, nCreatorID);
}

}  // namespace VoWorld
