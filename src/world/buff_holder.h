#pragma once

#include <memory>
#include <vector>

#include "base/event.h"
#include "world/obj.h"

namespace VoWorld {

// Holds and steps the buffs of an object, and gives those that combat start, revival and statistics bring.
class ObjComBuff : public ObjCom, public IEventSink {
public:
    ObjComType mType() const override { return ObjComType::Buff; }
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComInit* ci) override;
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;
    void OnDelete() override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    virtual void Add(std::shared_ptr<Buff> buff);     // the buffs that are there may refuse it
    virtual Buff* RemoveBuff(uint32_t serialNumber);  // it leaves with its next step
    virtual bool CheckHaveFlag(int32_t nFlag) const;

    int32_t nBuffCount() const { return static_cast<int32_t>(m_BuffList.size()); }
    void ResetSendEmojiCD() { m_nSendEmojiTimer = 0; }
    bool SendEmojiCDDone() const { return m_nSendEmojiTimer >= m_nSendEmojiCD; }

    std::vector<std::shared_ptr<Buff>> m_BuffList;  // in the order of adding
    uint32_t nKeepBallBuffID = 0;                   // given while keeping the ball

private:
    bool AddNew(uint32_t nBuffID);

    std::vector<uint32_t> m_nBornBuffID;
    uint32_t m_nSendEmojiCD = 0;
    uint32_t m_nSendEmojiTimer = 0;
    Subscriptions m_subscriptions;
};

// Takes no buffs.
class ObjComBuffFollow : public ObjComBuff {
public:
    ObjComType mType() const override { return ObjComType::BuffFollow; }
    bool mNeedUpdate() const override { return false; }
    bool Create(const SObjComInit*) override { return true; }
    void Update(uint32_t) override {}
    void Reset() override {}
    void OnDelete() override {}
    void Add(std::shared_ptr<Buff>) override {}
    Buff* RemoveBuff(uint32_t) override { return nullptr; }
};

}  // namespace VoWorld
