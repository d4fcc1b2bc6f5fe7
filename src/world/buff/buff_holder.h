#pragma once

#include <memory>
#include <vector>

#include "base/events/event.h"
#include "base/game/object_types.h"
#include "base/game/statistics_types.h"
#include "world/object/obj.h"

namespace VoWorld {

struct SObjComBuffInit {
    std::vector<uint32_t> nBornBuffID;
    uint32_t nKeepBallBuffID = 0;
};

// Holds and steps the buffs of an object, and gives those that combat start, revival and statistics bring.
class ObjComBuff : public ObjComOf<ObjComType::Buff, SObjComBuffInit>, public IEventSink {
public:
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComBuffInit& init);
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;
    void OnDelete() override { m_subscriptions.Clear(); }
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    virtual bool Add(std::shared_ptr<Buff> buff);  // false: one that is there keeps it off
    // Makes one, with the match's next serial number, for who sets it up before he adds it. Null when there is none to
    // make.
    std::shared_ptr<Buff> New(uint32_t nBuffID, uint32_t nCreatorID) const;
    // Makes one and adds it. The answer may have been kept off.
    std::shared_ptr<Buff> AddNew(uint32_t nBuffID, uint32_t nCreatorID);
    Buff* RemoveBuff(uint32_t serialNumber);  // it leaves with its next step
    bool CheckHaveFlag(int32_t nFlag) const;

    int32_t nBuffCount() const { return static_cast<int32_t>(m_BuffList.size()); }
    void ResetSendEmojiCD() { m_nSendEmojiTimer = 0; }
    bool SendEmojiCDDone() const { return m_nSendEmojiTimer >= m_nSendEmojiCD; }

    std::vector<std::shared_ptr<Buff>> m_BuffList;  // in the order of adding
    uint32_t nKeepBallBuffID = 0;                   // given while keeping the ball

private:
    void Reward(EStatisticsType type);

    std::vector<uint32_t> m_nBornBuffID;  // given when play starts, and after each revival
    uint32_t m_nSendEmojiCD = 0;
    uint32_t m_nSendEmojiTimer = 0;
    Subscriptions m_subscriptions;
};

// Takes no buffs.
class ObjComBuffFollow : public ObjComVariant<ObjComType::BuffFollow, ObjComBuff> {
public:
    bool mNeedUpdate() const override { return false; }
    bool Create(const SObjComBuffInit& /*init*/) { return true; }
    bool Add(std::shared_ptr<Buff>) override { return false; }
};

}  // namespace VoWorld
