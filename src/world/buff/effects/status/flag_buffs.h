#pragma once

#include "world/buff/buff.h"

namespace VoWorld {

struct SBuffStaticInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    ObjStaticViewType nStaticViewType = ObjStaticViewType::None;
};

// A stun: its owner can't move, cast or hold a ball. The required key "view" says how he looks meanwhile (0 as usual,
// 1 dizzy, 2 weak). The row's timing must be Keep. Its length is scaled by the owner's StaticBuffTimePercent, and if
// nothing is left of it there is no stun. A row without a length stuns until the buff is ended.
class BuffStatic final : public BuffWith<SBuffStaticInit> {
    bool Start() override;
    void Undo() override { FireView(VoEventType::Static, ObjCommandStatic{.bStart = false}); }
    void AddTo(StateDigest&) const override {}
};

// Keeps new stuns off its owner until his channel is over (the event SkillChannelDone) or the row's time is up. It has
// no keys. A channel that can't be broken gives the row that the client setting nBuff_ChannelUnbreak names.
class BuffChannelUnbreak final : public Buff, public IEventSink {
public:
    bool OnBuffAdd(const Buff& buff) override { return buff.mType() != BuffType::Static && Buff::OnBuffAdd(buff); }
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;
    void AddTo(StateDigest&) const override {}

private:
    bool Start() override;
};

// Makes its owner walk and aim against the direction of his sticks. It has no keys. A second one takes its place; the
// groups of new buffs don't apply to it.
class BuffReverseAction final : public Buff {
public:
    bool OnBuffAdd(const Buff& buff) override;
    void AddTo(StateDigest&) const override {}

private:
    bool Start() override;
};

struct SBuffSetPropFlagInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    ObjFlagID nFlagID{};
};

// Sets the flag that the required key "flag" names (an ObjFlagID) while it lasts. A second one with the same flag takes
// its place; the groups of new buffs don't apply to it.
class BuffSetPropFlag final : public BuffWith<SBuffSetPropFlagInit> {
public:
    bool OnBuffAdd(const Buff& buff) override;
    void AddTo(StateDigest&) const override {}

private:
    bool Start() override;
};

}  // namespace VoWorld
