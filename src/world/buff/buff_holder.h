#pragma once

#include <memory>
#include <span>
#include <utility>
#include <vector>

#include "base/events/event.h"
#include "base/game/object_types.h"
#include "base/game/statistics_types.h"
#include "scheme/play/buffs.h"
#include "world/object/obj.h"

namespace VoWorld {

struct SObjComBuffInit {
    std::vector<uint32_t> nBornBuffID;
    uint32_t nKeepBallBuffID = 0;
};

// Holds and updates the buffs of an object. It also gives the object its buffs at each kick-off and revival, and as
// rewards for kills, robs and other counted deeds.
class ObjComBuff : public ObjComOf<ObjComType::Buff, SObjComBuffInit>, public IEventSink {
public:
    // An object with this many buffs is full, because a row that gives itself would otherwise multiply without end.
    static constexpr size_t maxBuffCount = 256;
    // Hits and other damage are buffs too, and whoever is full must not be safe from them. So he still takes up to this
    // many of each kind.
    static constexpr int maxOfAKindWhenFull = 32;

    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComBuffInit& init);
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;
    void OnDelete() override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    virtual bool Add(std::shared_ptr<Buff> buff);  // false if a buff that the object has refuses it, or it has too many
    // Makes a buff with the match's next serial number, for a caller that sets it up before Add. Returns null if
    // nBuffID makes no buff.
    std::shared_ptr<Buff> New(uint32_t nBuffID, uint32_t nCreatorID) const;
    // Makes a buff and adds it. Returns null if nBuffID makes no buff, or if the buff was refused.
    std::shared_ptr<Buff> AddNew(uint32_t nBuffID, uint32_t nCreatorID);
    Buff* RemoveBuff(uint32_t serialNumber);  // the buff ends with its next update
    bool CheckHaveFlag(int32_t nFlag) const;

    int32_t nBuffCount() const { return static_cast<int32_t>(m_BuffList.size()); }
    void ResetSendEmojiCD() { m_nSendEmojiTimer = 0; }
    bool SendEmojiCDDone() const { return m_nSendEmojiTimer >= m_nSendEmojiCD; }
    void AddTo(StateDigest& state) const override;

    std::vector<std::shared_ptr<Buff>> m_BuffList;  // in the order of adding
    uint32_t nKeepBallBuffID = 0;                   // given while keeping the ball

private:
    bool HasRoomFor(const Buff& buff);
    void Reward(EStatisticsType type);

    std::vector<uint32_t> m_nBornBuffID;  // given when play starts, and after each revival
    uint32_t m_nSendEmojiCD = 0;
    uint32_t m_nSendEmojiTimer = 0;
    bool m_hasLoggedFull = false;
    Subscriptions m_subscriptions;
};

// Stands in for ObjComBuff and refuses every buff.
class ObjComBuffFollow : public ObjComVariant<ObjComType::BuffFollow, ObjComBuff> {
public:
    bool mNeedUpdate() const override { return false; }
    bool Create(const SObjComBuffInit& /*init*/) { return true; }
    bool Add(std::shared_ptr<Buff>) override { return false; }
    void AddTo(StateDigest&) const override {}
};

// Gives target a new buff for each of the ids, in order. An object that takes no buffs is skipped.
void GiveBuffs(Obj& target, std::span<const uint32_t> nBuffIDs, uint32_t nCreatorID);
// The same for buffs that may push: each gets dir and pos as its aim (Buff::SetParam).
void GiveAimedBuffs(Obj& target, std::span<const uint32_t> nBuffIDs, uint32_t nCreatorID, KyVector2 dir,
                    KyVector2 pos = KyVector2::zero);

// Gives target a buff whose row is made by code and is in no table. setUp fills in the buff before it is added.
template <class Kind, class SetUp>
void AddUnlisted(Obj& target, const SScpBuff& row, uint32_t nCreatorID, SetUp setUp) {
    const uint32_t nSerialNumber = target.Match().DrawSerialNumber();
    if (!target.mComBuff) return;
    auto buff = std::static_pointer_cast<Kind>(Kind::NewBuff(target.Match(), row, nCreatorID, nSerialNumber));
    setUp(*buff);
    target.mComBuff->Add(std::move(buff));
}

// Three lists of buffs, of which an object gets one: by whether it is their creator, on his side, or against him.
struct SBuffsBySide {
    bool IsEmpty() const { return self.empty() && team.empty() && enemy.empty(); }
    void GiveTo(Obj& target, uint32_t nCreatorID, uint32_t nCreatorCamp) const;
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, self, team, enemy); }

    std::vector<uint32_t> self;
    std::vector<uint32_t> team;
    std::vector<uint32_t> enemy;
};

}  // namespace VoWorld
