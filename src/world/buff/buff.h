#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "base/events/view_commands.h"
#include "base/math/vector.h"
#include "scheme/play/buff_types.h"
#include "scheme/play/buffs.h"
#include "world/object/property.h"
#include "world/types.h"

namespace VoWorld {

enum class BuffAudioType { Start, Keep, End };

// A timed effect on an object. Its row says when it acts and what is seen and heard of it; a kind says what it does:
//
//     struct SBuffCureInit : BuffParam {
//         bool Init(const Dictionary& Params) override { return ReadKey(Params, "hp", nHp); }
//         int32_t nHp = 0;
//     };
//
//     class BuffCure final : public BuffWith<SBuffCureInit> {
//         void OnExecute(uint32_t) override { OwnerProp().OnHPRecover(Param().nHp); }
//     };
//
// and stands in the list of kinds.cpp. An object gets one with ObjComBuff::AddNew, or, to set it up first, with New and
// Add.
class Buff {
public:
    // Null, with a line in the log, for an id that makes no buff. nCreatorID may be 0: nobody.
    static std::shared_ptr<Buff> NewBuffWithID(const MatchWorld& match, uint32_t nBuffID, uint32_t nCreatorID,
                                               uint32_t nSerialNumber);
    // The same in two steps, for who makes several. A row of one's own must last as long as the match.
    static const SScpBuff* GetBuffInit(const MatchWorld& match, uint32_t nBuffID);
    static std::shared_ptr<Buff> NewBuff(const SScpBuff& scp, uint32_t nCreatorID, uint32_t nSerialNumber);

    virtual ~Buff() = default;

    BuffType mType() const { return mScp->nType; }
    int32_t mFlag() const { return mScp->nFlag; }
    int32_t GetTimeLength() const { return m_nTimeLength; }
    void SetTimeLength(int32_t nTime);
    virtual void SetParam(KyVector2 /*dir*/, KyVector2 /*pos*/) {}  // of the skill or bullet that brings it

    // What its holder calls. Update answers false when the buff is over.
    void SetOwner(ObjComBuff& owner);
    virtual bool Update(uint32_t nDeltaTime);
    void OnRemoveOwner() { FireBuffViewEvent(true); }
    virtual void Release();                    // the owner died, or play restarts: End isn't called
    virtual bool OnBuffAdd(const Buff& buff);  // another one is to join; false keeps it off

    const SScpBuff* mScp = nullptr;
    uint32_t mSerialNumber = 0;
    uint32_t mCreatorID = 0;
    ObjComBuff* mOwner = nullptr;
    bool bInvalid = false;  // asks it to end with its next update

protected:
    // Takes the timing of the row. A kind that times itself leaves that out, and has an Update of its own.
    virtual bool Init();
    // False: there is nothing to do after all.
    virtual bool Start();
    virtual void OnExecute(uint32_t /*nDeltaTime*/) {}
    virtual void End(bool bSelf);  // bSelf: its time is up

    MatchWorld& Match() const;
    Obj& Owner() const;
    ObjComProp& OwnerProp() const;
    Obj* Creator() const;  // null when there is none, or he is gone

    void ShowFX(BuffFXType type, const std::optional<OCFXData>& data = {});
    void ClearFX(BuffFXType type);
    void PlayAudio(BuffAudioType type) const;
    void StopKeepAudio(bool fadeAudio) const;
    void CheckAddCrowEffect(bool bAdd) const;  // the owner glows

    bool m_bStart = false;  // Start has been called

    // To views and scripts, from the owner.
    template <class Record>
    void FireView(VoEventType type, const Record& record) const {
        EventEngine::Instance().FireExecute(VoEventID::ObjView, type, OwnerID(), record, false);
    }

private:
    uint32_t OwnerID() const;
    bool ActOnce(uint32_t nDeltaTime);
    bool ActWhileItLasts(uint32_t nDeltaTime);
    bool ExecuteDueTimes(uint32_t nDeltaTime);
    bool IsTimeUp(uint32_t nDeltaTime);
    void FireBuffViewEvent(bool bEnd) const;
    void GetFXID(BuffFXType type, uint32_t& nResID, uint32_t& nEResID) const;

    BuffExeType m_nExeType = BuffExeType::Base;  // Base: the kind times itself
    int32_t m_nTimeLength = 0;                   // 0 or less: until it is ended
    int32_t m_nTimePass = 0;
    int32_t m_nExeTimePass = 0;
    int32_t m_nExeCountPass = 0;
    std::array<uint32_t, BuffFXType::Max> mFXSerialNumber{};  // of what is seen now
};

// A kind that reads parameters from its row, into a Record.
template <class Record>
class BuffWith : public Buff {
public:
    using ParamRecord = Record;

protected:
    const Record& Param() const { return dynamic_cast<const Record&>(*mScp->mParam); }
};

}  // namespace VoWorld
