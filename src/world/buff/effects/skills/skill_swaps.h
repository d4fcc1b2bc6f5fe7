#pragma once

#include <array>
#include <string>

#include "base/game/skill_types.h"
#include "world/buff/buff.h"

// Buffs that replace a hero's skills for a while. Unless a kind says otherwise, its key "skill" has exactly four skill
// ids, attack-own-ultimate-shot, as in 1001-0-1003-0. An id of 0 leaves that skill alone, and a missing key all four.
// When one of these buffs stops, the hero's own skills return to its places, whatever another has put there.

namespace VoWorld {

struct SBuffChangeSkillInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    std::array<uint32_t, SkillType::Max> nSkillID{};
};
using SBuffShooterHaloInit = SBuffChangeSkillInit;

// The base of kinds that work like a switch: a second buff of the same kind ends the first and is refused itself. The
// groups of new buffs don't apply to them.
template <class Record>
class BuffSwitch : public BuffWith<Record> {
public:
    bool OnBuffAdd(const Buff& buff) override {
        if (buff.mType() != this->mType()) return true;
        this->bInvalid = true;
        return false;
    }
};

// Gives its owner the skills "skill" while it lasts.
class BuffChangeSkill final : public BuffSwitch<SBuffChangeSkillInit> {
    bool Start() override;
    void AddTo(StateDigest&) const override {}
};

// Gives its owner the skills "skill" whenever he has no ball. It lasts until it is ended: the row's timing, effects,
// sounds and glow are not used.
class BuffShooterHalo final : public BuffSwitch<SBuffShooterHaloInit> {
    bool Init() override { return true; }
    bool OnUpdate(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffDestroyerTransformInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    std::array<std::string, 3> szNewAnim;
    std::array<uint32_t, SkillType::Max> nNewSkillID{};
    int32_t nAffixDamage = 0;
    int32_t nAffixShootSpeed = 0;
};

// Turns its owner into a turret, until a second such buff turns him back. He can't move, "damage" is added to his
// Damage and "shoot" to his ShootSpeed; these two keys are required. "skill" has three ids here, attack-ultimate-shot,
// and "anim" three names of animations, idle-death-dizzy; without the key he keeps his own. The row's sounds and glow
// are used, but not its timing and effects.
class BuffDestroyerTransform final : public BuffSwitch<SBuffDestroyerTransformInit> {
    bool Init() override { return true; }
    bool OnUpdate(uint32_t /*nDeltaTime*/) override { return Begin(); }
    bool Start() override;
    void Undo() override { FireView(VoEventType::SetAnims, ObjCommandSetAnim{.bReset = true}); }
    void End(bool /*bSelf*/) override { PlayAudio(BuffAudioType::End); }
    void AddTo(StateDigest&) const override {}
};

struct SBuffAttackWithSkill : SBuffChangeSkillInit {
    bool Init(const Dictionary& Params) override;

    int32_t nAttackCount = 0;
};

// When its owner has finished "count" attacks (one if the key is missing), he gets the skills "skill" and attacks once
// more by himself. When his next attack ends, his own skills return and the count starts again. If he is casting
// something other than an attack at that moment, he is not interrupted, and the new attack waits for his button.
class BuffAttackWithSkill final : public BuffWith<SBuffAttackWithSkill>, public IEventSink {
public:
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nCurAttackCount); }

private:
    bool Start() override;
    void CastAttack() const;
    bool AreSkillsChanged() const { return !m_held.IsEmpty(); }

    int32_t m_nCurAttackCount = 0;
};

}  // namespace VoWorld
