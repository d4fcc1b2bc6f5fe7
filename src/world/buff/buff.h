#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "base/events/view_commands.h"
#include "base/math/state_digest.h"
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
//         void AddTo(StateDigest&) const override {}  // it has no fields of its own
//     };
//
// The kind also needs a line in kinds.cpp. An object gets a buff with ObjComBuff::AddNew, or, to set the buff up first,
// with New and Add. The buff starts only with its first Update, not when it is added. Times are in milliseconds.
class Buff : public StateHolder {
public:
    // Returns null and logs an error if nBuffID makes no buff. nCreatorID may be 0 for nobody.
    static std::shared_ptr<Buff> NewBuffWithID(const MatchWorld& match, uint32_t nBuffID, uint32_t nCreatorID,
                                               uint32_t nSerialNumber);
    // NewBuffWithID in two steps, for callers that make several buffs from one row. A row that doesn't come from the
    // table must last as long as the match.
    static const SScpBuff* GetBuffInit(const MatchWorld& match, uint32_t nBuffID);
    static std::shared_ptr<Buff> NewBuff(const SScpBuff& scp, uint32_t nCreatorID, uint32_t nSerialNumber);

    virtual ~Buff() = default;

    BuffType mType() const { return mScp->nType; }
    int32_t mFlag() const { return mScp->nFlag; }
    int32_t GetTimeLength() const { return m_nTimeLength; }
    void SetTimeLength(int32_t nTime);
    virtual void SetParam(KyVector2 /*dir*/, KyVector2 /*pos*/) {}  // the aim of the skill or bullet that gives it

    // ObjComBuff calls these. Update returns false when the buff is over.
    void SetOwner(ObjComBuff& owner);
    virtual bool Update(uint32_t nDeltaTime);
    void OnRemoveOwner() { FireBuffViewEvent(true); }
    virtual void Release();                    // called in place of End on death or when play restarts
    virtual bool OnBuffAdd(const Buff& buff);  // called before another buff is added; false refuses it
    void AddInheritedTo(StateDigest& state) const override;

    const SScpBuff* mScp = nullptr;
    uint32_t mSerialNumber = 0;
    uint32_t mCreatorID = 0;
    ObjComBuff* mOwner = nullptr;
    bool bInvalid = false;  // asks it to end with its next update

protected:
    // Takes the timing from the row. A kind that times itself overrides both Init and Update.
    virtual bool Init();
    // Called by the first Update. Returning false removes the buff without a call of End.
    virtual bool Start();
    virtual void OnExecute(uint32_t /*nDeltaTime*/) {}
    virtual void End(bool bSelf);  // bSelf is true if it ran out, and false if it was ended early

    MatchWorld& Match() const;
    Obj& Owner() const;
    ObjComProp& OwnerProp() const;
    Obj* Creator() const;  // null if the buff has no creator or he has left the match

    void ShowFX(BuffFXType type, const std::optional<OCFXData>& data = {});
    void ClearFX(BuffFXType type);
    void PlayAudio(BuffAudioType type) const;
    void StopKeepAudio(bool fadeAudio) const;
    void CheckAddCrowEffect(bool bAdd) const;  // turns the owner's glow on or off, if the row has one

    bool m_bStart = false;  // Start has been called

    // Fires an ObjView event on the client's bus, with the owner as its source.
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
    std::array<uint32_t, BuffFXType::Max> mFXSerialNumber{};  // of the visual effects that were started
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
