#include "world/buff/kinds.h"

#include "world/buff/effects/ball_buffs.h"
#include "world/buff/effects/damage_buffs.h"
#include "world/hero/damage.h"
#include "world/kind_list.h"

namespace VoWorld {

namespace {

template <class Kind>
std::shared_ptr<Buff> Create() {
    return std::make_shared<Kind>();
}
template <class Record>
void Register(BuffType type) {
    BuffParam::Family().Register<Record>(type);
}

template <class Kind>
constexpr BuffKind Plain(BuffType type) {
    return {type, Create<Kind>, nullptr};
}
template <class Kind, class Record>
constexpr BuffKind With(BuffType type) {
    return {type, Create<Kind>, Register<Record>};
}

// No row makes these, only code.
struct NoRow : BuffParam {
    bool Init(const Dictionary&) override { return false; }
};

using enum BuffType;

// Every kind of buff, by number, with what it reads from its row.
constexpr BuffKind kinds[] = {
    Plain<Buff>(Base),
    With<BuffSkillDamage, NoRow>(SkillDamage),
    With<BuffSpecifyDamage, SBuffSpecifyDamageInit>(SpecifyDamage),
    With<BuffBallKeep, SBuffBallKeepInit>(BallKeep),
    With<BuffLostHPToDmg, SBuffLostHPToDmgInit>(LostHPToDmg),
    With<BuffLostHPPercent, SBuffLostHPPercentInit>(LostHPPercent),
    With<BuffEffectDamage, SBuffEffectDamageInit>(EffectDamage),
    With<BuffDotDamage, SBuffDotDamageInit>(DotDamage),
};

}  // namespace

const BuffKind* FindBuffKind(BuffType type) {
    return FindKind<kinds>(type);
}

void RegisterBuffKinds() {
    for (const BuffKind& kind : kinds)
        if (kind.registerParam) kind.registerParam(kind.type);
}

}  // namespace VoWorld
