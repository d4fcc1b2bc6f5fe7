/*
 * Ties each number of a buff kind to the class that carries it out and to the record that holds
 * its parameters. The table is built at compile time from one line per kind: Kind pairs the number
 * with a function that creates the buff and, if the class has a parameter record, one that
 * registers it. RegisterBuffKinds runs through the table once to register the records, and
 * FindBuffKind looks up a single entry by its number.
 */
#include "world/buff/kinds.h"

#include "world/buff/effects/ball_buffs.h"
#include "world/buff/effects/ball_control.h"
#include "world/buff/effects/damage_buffs.h"
#include "world/buff/effects/healing_buffs.h"
#include "world/buff/effects/held_skill_buffs.h"
#include "world/buff/effects/moving/dash_buffs.h"
#include "world/buff/effects/moving/slides.h"
#include "world/buff/effects/moving/teleports.h"
#include "world/buff/effects/moving/tornado.h"
#include "world/buff/effects/moving/water_column.h"
#include "world/buff/effects/reactive_buffs.h"
#include "world/buff/effects/screen_buffs.h"
#include "world/buff/effects/skills/skill_buffs.h"
#include "world/buff/effects/skills/skill_swaps.h"
#include "world/buff/effects/spreading_buffs.h"
#include "world/buff/effects/status/flag_buffs.h"
#include "world/buff/effects/status/property_buffs.h"
#include "world/buff/effects/status/revive.h"
#include "world/buff/effects/status/stealth.h"
#include "world/hero/damage.h"
#include "world/kind_list.h"

namespace VoWorld {

namespace {

// Does nothing but last, and show what its row says.
class BuffPlain final : public Buff {
    void AddTo(StateDigest&) const override {}
};

// Each class gets a plain function of the same signature, so that one table can hold them all. The
// object comes back as a shared pointer to the base, and the caller shares its ownership.
template <class Class>
std::shared_ptr<Buff> Create() {
    return std::make_shared<Class>();
}
// The record is registered under the kind's number and not under its own type. That lets
// BuffChangeSkill and BuffShooterHalo use the same record, each under its own number.
template <class Record>
void Register(BuffType type) {
    BuffParam::Family().Register<Record>(type);
}

// The test asks whether the class has a ParamRecord that can be reached from here. If the name
// were private, the test would quietly be false and the record would not be registered. The branch
// must be "if constexpr", since naming a missing ParamRecord would not compile. BuffReverseAction,
// which derives from Buff directly and reads no keys, gets a null pointer instead.
template <class Class>
constexpr BuffKind Kind(BuffType type) {
    if constexpr (requires { typename Class::ParamRecord; })
        return {type, Create<Class>, Register<typename Class::ParamRecord>};
    else
        return {type, Create<Class>, nullptr};
}

using enum BuffType;

// Every kind of buff, by number.
constexpr BuffKind kinds[] = {
    Kind<BuffPlain>(Base),
    Kind<BuffStatic>(Static),
    Kind<BuffSpeed>(Speed),
    Kind<BuffSpeedComplex>(SpeedComplex),
    Kind<BuffSkillDamage>(SkillDamage),
    Kind<BuffSpecifyDamage>(SpecifyDamage),
    Kind<BuffRoleRevive>(RoleRevive),
    Kind<BuffSlip>(Slip),
    Kind<BuffPickFly>(PickFly),
    Kind<BuffDamageReduceCD>(DamageReduceCD),
    Kind<BuffBallKeep>(BallKeep),
    Kind<BuffVertigoShield>(VertigoShield),
    Kind<BuffPropPercent>(PropPercent),
    Kind<BuffBallControl>(BallControl),
    Kind<BuffDestroyerTransform>(DestroyerTransform),
    Kind<BuffTeleport>(Teleport),
    Kind<BuffStealth>(Stealth),
    Kind<BuffSlipEnemyScan>(SlipEnemyScan),
    Kind<BuffSlipEnemyScanNearest>(SlipEnemyScanNearest),
    Kind<BuffCutting>(Cutting),
    Kind<BuffSlipEnemyDrag>(SlipEnemyDrag),
    Kind<BuffTornado>(Tornado),
    Kind<BuffDmgToHP>(DmgToHP),
    Kind<BuffHPRecoverHalo>(HPRecoverHalo),
    Kind<BuffChargeShoot>(ChargeShoot),
    Kind<BuffChangeSkill>(ChangeSkill),
    Kind<BuffShooterHalo>(ShooterHalo),
    Kind<BuffReverseAction>(ReverseAction),
    Kind<BuffDmgMaxAddBuff>(DmgMaxAddBuff),
    Kind<BuffSilenceSkill>(SilenceSkill),
    Kind<BuffSummon>(Summon),
    Kind<BuffTransferToGoal>(TransferToGoal),
    Kind<BuffCure>(Cure),
    Kind<BuffBlindScreen>(BlindScreen),
    Kind<BuffShootSpeed>(ShootSpeed),
    Kind<BuffBulletTime>(BulletTime),
    Kind<BuffAddBuffToTargets>(AddBuffToTargets),
    Kind<BuffAttackWithSkill>(AttackWithSkill),
    Kind<BuffCameraEffectFX>(CameraEffectFX),
    Kind<BuffRobBall>(RobBall),
    Kind<BuffDropBall>(DropBall),
    Kind<BuffChannelUnbreak>(ChannelUnbreak),
    Kind<BuffSendEmoji>(SendEmoji),
    Kind<BuffChangeProp>(ChangeProp),
    Kind<BuffSwitchPos>(SwitchPos),
    Kind<BuffEnergyOverflow>(EnergyOverflow),
    Kind<BuffBallDonotRob>(BallDonotRob),
    Kind<BuffEnergyRecoverHalo>(EnergyRecoverHalo),
    Kind<BuffSetPropFlag>(SetPropFlag),
    Kind<BuffSkillCDSpeed>(SkillCDSpeed),
    Kind<BuffLostHPToDmg>(LostHPToDmg),
    Kind<BuffLostHPPercent>(LostHPPercent),
    Kind<BuffSkillNormalRange>(SkillNormalRange),
    Kind<BuffSkillCD>(SkillCD),
    Kind<BuffWaterColumn>(WaterColumn),
    Kind<BuffEffectDamage>(EffectDamage),
    Kind<BuffDotDamage>(DotDamage),
    Kind<BuffResetSkillCount>(ResetSkillCount),
    Kind<BuffPassBallToCreator>(PassBallToCreator),
    Kind<BuffKeeperDropBall>(KeeperDropBall),
    Kind<BuffSuicide>(Suicide),
};

}  // namespace

// The constexpr table is itself the template argument, so the search is tied to this list and a
// new kind needs only its line there.
const BuffKind* FindBuffKind(BuffType type) {
    return FindKind<kinds>(type);
}

// None of these records is registered before this has run, so it must come before anything asks
// the family for them. Kinds without a record are skipped by the null test.
void RegisterBuffKinds() {
    for (const BuffKind& kind : kinds)
        if (kind.registerParam) kind.registerParam(kind.type);
}

}  // namespace VoWorld
