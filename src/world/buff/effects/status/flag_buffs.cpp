/*
 * Holds flags on a buff's owner, so that stuns, reversed sticks and other states are simply flags
 * that last as long as the buff. Start takes the flags through HoldFlag; afterwards an event or a
 * newly added buff may set bInvalid, which marks the buff as over.
 */
#include "world/buff/effects/status/flag_buffs.h"

#include "base/log.h"
#include "base/text/enum_name.h"

namespace VoWorld {

// Static

bool SBuffStaticInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "view", nStaticViewType, ObjStaticViewType::None, ObjStaticViewType::Weak);
}

bool BuffStatic::Start() {
    if (ExeType() != BuffExeType::Keep) {
        TRACE::LogError("BuffStatic::Start Execute Error, type={0}", EnumName(ExeType()));
        return false;
    }
    // A length of 0 means "until it is ended", so a stun that has shrunk to 0 must not start. A bullet may have shrunk
    // it already, which is why the row is asked too.
    const bool hasLength = mScp->nTimeLength > 0 || GetTimeLength() > 0;
    // For example, a length of 2000 at 50 percent becomes 1000 ms. A row without a length also
    // gives 0 here, but passes the next test because hasLength is false.
    const int32_t nLength = PercentOf(GetTimeLength(), OwnerProp().Get(ObjPropID::StaticBuffTimePercent));
    if (hasLength && nLength <= 0) return false;

    using enum ObjFlagID;
    for (const ObjFlagID flag : {MoveForbidden, SkillForbidden, CantHoldBall, Static})
        HoldFlag(flag);
    SetTimeLengthQuietly(nLength);
    FireView(VoEventType::Static,
             ObjCommandStatic{
                 .bStart = true, .nType = Param().nStaticViewType, .fTime = static_cast<float>(nLength) * 0.001f});
    return true;
}

// ChannelUnbreak

bool BuffChannelUnbreak::Start() {
    Listen(this, VoEventID::Obj, VoEventType::SkillChannelDone, Owner().mID);
    return true;
}

bool BuffChannelUnbreak::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    bInvalid = true;
    return true;
}

// ReverseAction

bool BuffReverseAction::Start() {
    HoldFlag(ObjFlagID::ReverseAction);
    return true;
}

bool BuffReverseAction::OnBuffAdd(const Buff& buff) {
    // Returning true still admits the new buff, while this one is marked as over.
    if (buff.mType() == mType()) bInvalid = true;
    return true;
}

// SetPropFlag

bool SBuffSetPropFlagInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "flag", nFlagID, ObjFlagID{0}, ObjFlagID{UINT8_MAX});
}

bool BuffSetPropFlag::Start() {
    HoldFlag(Param().nFlagID);
    return true;
}

bool BuffSetPropFlag::OnBuffAdd(const Buff& buff) {
    // The cast gives null for a buff of another kind, which then leaves this one alone.
    const auto* other = dynamic_cast<const BuffSetPropFlag*>(&buff);
    if (other && other->Param().nFlagID == Param().nFlagID) bInvalid = true;
    return true;
}

}  // namespace VoWorld
