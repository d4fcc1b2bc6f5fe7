#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "base/events/event.h"
#include "base/events/view_commands.h"
#include "base/math/state_digest.h"
#include "base/math/vector.h"
#include "scheme/play/buff_types.h"
#include "scheme/play/buffs.h"
#include "world/object/holdings.h"
#include "world/object/property.h"
#include "world/types.h"

namespace VoWorld {

enum class BuffAudioType { Start, Keep, End };

// A timed effect on an object. Its row says when it acts and what is seen and heard of it; a kind says what it does:
//
//     struct SBuffHasteInit : BuffParam {
//         bool Init(const Dictionary& Params) override { return ReadKey(Params, "speed", nSpeed); }
//         int32_t nSpeed = 0;
//     };
//
//     class BuffHaste final : public BuffWith<SBuffHasteInit> {
//         bool Start() override {
//             HoldPercent(ObjPropID::MoveSpeed, Param().nSpeed);  // both are given back however the buff ends
//             HoldFlag(ObjFlagID::NoRolePush);
//             return true;
//         }
//         void AddTo(StateDigest&) const override {}  // it has no fields of its own
//     };
//
// The kind also needs a line in kinds.cpp. An object gets a buff with ObjComBuff::AddNew, or, to set the buff up first,
// with New and Add. The buff starts only with its first Update, not when it is added. Times are in milliseconds.
//
// What a buff took is given back exactly once however it ends, and never if it didn't start. This class sees to that,
// so a kind's Start, Undo and End never call those of the base and need no flag that says whether they ran:
//
// - The glow, the Keep and Keep2 effects, the looping sound, what is held in m_held and what Listen subscribed to are
//   given back without any code in the kind.
// - Undo takes back anything else that Start did. It runs on every way of ending, after m_held was given back.
// - End follows Undo, for what happens when the buff is over, such as a blast. It doesn't run when the buff is released
//   because its owner dies or leaves, or play restarts.
//
// When play restarts, the properties are reset before the buffs are released. So Undo must not change flags or
// properties itself: m_held knows what a reset has cleared.
class Buff : public StateHolder {
public:
    // Returns null and logs an error if nBuffID makes no buff. nCreatorID may be 0 for nobody.
    static std::shared_ptr<Buff> NewBuffWithID(MatchWorld& match, uint32_t nBuffID, uint32_t nCreatorID,
                                               uint32_t nSerialNumber);
    // NewBuffWithID in two steps, for callers that make several buffs from one row. A row that doesn't come from the
    // table must last as long as the match.
    static const SScpBuff* GetBuffInit(const MatchWorld& match, uint32_t nBuffID);
    static std::shared_ptr<Buff> NewBuff(MatchWorld& match, const SScpBuff& scp, uint32_t nCreatorID,
                                         uint32_t nSerialNumber);

    virtual ~Buff() = default;

    BuffType mType() const { return mScp->nType; }
    int32_t mFlag() const { return mScp->nFlag; }
    int32_t GetTimeLength() const { return m_nTimeLength; }
    void SetTimeLength(int32_t nTime);
    virtual void SetParam(KyVector2 /*dir*/, KyVector2 /*pos*/) {}  // the aim of the skill or bullet that gives it

    // ObjComBuff calls these. Update returns false when the buff is over.
    void SetOwner(ObjComBuff& owner);
    bool Update(uint32_t nDeltaTime);
    void OnRemoveOwner() { FireBuffViewEvent(true); }
    void Release();                            // ends the buff at once, without End
    virtual bool OnBuffAdd(const Buff& buff);  // called before another buff is added; false refuses it
    void AddInheritedTo(StateDigest& state) const override;

    const SScpBuff* mScp = nullptr;
    uint32_t mSerialNumber = 0;
    uint32_t mCreatorID = 0;
    ObjComBuff* mOwner = nullptr;
    bool bInvalid = false;  // asks it to end with its next update; it is also set once the buff is over

protected:
    // Takes the timing from the row. A kind that times itself overrides both Init and OnUpdate.
    virtual bool Init() { return InitTiming(mScp->nExeType); }
    // One tick, unless the buff was asked to end. Returning false ends the buff. An override calls Begin when it wants
    // to start, and Finish if something has to follow the end, such as ShowFX(End).
    virtual bool OnUpdate(uint32_t nDeltaTime);
    // Returning false removes the buff. What it holds by then is given back, but neither Undo nor End is called.
    virtual bool Start() { return true; }
    virtual void OnExecute(uint32_t /*nDeltaTime*/) {}
    virtual void Undo() {}
    virtual void End(bool /*bSelf*/) {}  // bSelf is true if it ran out, and false if it was asked to end

    bool InitTiming(BuffExeType nExeType);  // for an Init that ignores the mode of the row
    bool Begin();                           // the first call turns on the glow and calls Start; returns IsRunning
    void Finish(bool bSelf);                // gives everything back and calls Undo and End, if the buff is running
    bool IsRunning() const { return m_stage == Stage::Running; }
    bool HasStarted() const { return IsRunning() || m_stage == Stage::Over; }  // stays true after the end
    BuffExeType ExeType() const { return m_nExeType; }
    void SetTimeLengthQuietly(int32_t nTime) { m_nTimeLength = nTime; }  // the buff bar keeps showing the old length

    // These change the owner until the buff ends. m_held can do more, and to other objects too.
    void HoldFlag(ObjFlagID nFlag) { m_held.Flag(Owner(), nFlag); }
    void HoldAmount(ObjPropID nID, int32_t nAmount) { m_held.Amount(Owner(), nID, nAmount); }
    void HoldPercent(ObjPropID nID, int32_t nPercent) { m_held.Percent(Owner(), nID, nPercent); }
    // Subscribes sink to an event of the match until the buff ends. With nSrcID 0 it hears the events fired to all.
    void Listen(IEventSink* sink, VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID = 0);

    MatchWorld& Match() const { return *m_match; }
    Obj& Owner() const;
    ObjComProp& OwnerProp() const;
    Obj* Creator() const;  // null if the buff has no creator or he has left the match
    // Returns the living heroes within nRange of the owner's edge, the nearest first, as seen by the creator in camp.
    std::vector<Obj*> FindAround(int32_t nRange, SkillScanTargetType targetType, uint32_t camp,
                                 int32_t maxCount = 0) const;
    std::vector<Obj*> ScanFromOwner(SkillScan scan) const;  // returns what scan finds with the owner as its scanner

    void ShowFX(BuffFXType type, const std::optional<OCFXData>& data = {});
    void ClearFX(BuffFXType type);
    void PlayAudio(BuffAudioType type);
    void StopKeepAudio();  // fades the looping sound out, if this buff plays it

    Holdings m_held;

    // Fires an ObjView event on the client's bus, with the owner as its source.
    template <class Record>
    void FireView(VoEventType type, const Record& record) const {
        EventEngine::Instance().FireExecute(VoEventID::ObjView, type, OwnerID(), record, false);
    }

private:
    enum class Stage : uint8_t { New, Running, Over, Dropped };  // Dropped: it ended before it started

    void GiveBack();
    void StopShowing();
    void CheckAddGlowEffect(bool bAdd) const;  // turns the owner's glow on or off, if the row has one
    uint32_t OwnerID() const;
    bool ActOnce(uint32_t nDeltaTime);
    bool ActWhileItLasts(uint32_t nDeltaTime);
    bool ExecuteDueTimes(uint32_t nDeltaTime);
    bool CountDown(uint32_t nDeltaTime);
    void FireBuffViewEvent(bool bEnd) const;
    void GetFXID(BuffFXType type, uint32_t& nResID, uint32_t& nEResID) const;

    MatchWorld* m_match = nullptr;
    Stage m_stage = Stage::New;
    BuffExeType m_nExeType = BuffExeType::Base;  // Base: the kind times itself
    int32_t m_nTimeLength = 0;                   // 0 or less: until it is ended
    int32_t m_nTimePass = 0;
    int32_t m_nExeTimePass = 0;
    int32_t m_nExeCountPass = 0;
    std::array<uint32_t, BuffFXType::Max> mFXSerialNumber{};  // of the visual effects that were started
    bool m_isKeepAudioOn = false;
    Subscriptions m_subscriptions;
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
