/*
 * Lets a hero's dogs share his damage, gives his followers buffs, and switches the aiming of one
 * of his skills by the dog's status. The damage action works through OnDamage, for which Reset
 * registers it with his property component; the other two act when the skill runs. The status
 * action must read the range type in Init, before it first overwrites it.
 */
#include "world/passive/actions/dog_actions.h"

#include "world/hero/followers.h"
#include "world/passive/actions/buff_actions.h"

namespace VoWorld {

// DogDmg

bool PassiveSkillParam_DogDmg::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "percent", nPercent);
    return true;
}

int32_t PassiveSkillAction_DogDmg::OnDamage(int32_t /*nBaseDamage*/, int32_t& nDamage, uint32_t nSrcID) {
    const int32_t share = PercentOf(nDamage, Param().nPercent);
    bool isShared = false;
    for (const Obj* follower : LivingFollowers(*mOwner)) {
        const auto* dog = follower->GetCom<ObjComFollow_Dog>();
        if (!dog || dog->mDogStatus != EDogStatus::Default) continue;
        follower->mComProp->OnDamage(share, nSrcID);
        isShared = true;
    }
    // Each dog that qualifies is dealt the full share, while the hero is relieved of it once: of
    // 100 damage at 30 percent, two dogs are dealt 30 each and he keeps 70.
    if (isShared) nDamage = Clamp32(int64_t{nDamage} - share);
    return nDamage;
}

// AddBuffToDogWhenDie

void PassiveSkillAction_AddBuffToDogWhenDie::OnExecute(uint32_t /*nDeltaTime*/, bool /*bStop*/) {
    for (Obj* follower : LivingFollowers(*mOwner))
        if (!GivePassiveBuffs(*follower, Param().nBuffIDs, *mOwner, "AddBuffToDogWhenDie")) return;
}

// DogChangeStatus

bool PassiveSkillParam_DogChangeStatus::Init(const Dictionary& DicParam) {
    return ReadKey(DicParam, "skillType", nSkillType, SkillType::Attack, SkillType::Passive);
}

void PassiveSkillAction_DogChangeStatus::Init() {
    if (const auto& range = mOwner->mComProp->mSkillRangeInfo[Param().nSkillType]) m_nRangeType = range->nRangeType;
}

void PassiveSkillAction_DogChangeStatus::OnExecute(uint32_t /*nDeltaTime*/, bool /*bStop*/) {
    for (const Obj* follower : Followers(*mOwner))
        if (const auto* dog = follower->GetCom<ObjComFollow_Dog>())
            SetRangeType(dog->mDogStatus == EDogStatus::Default ? m_nRangeType : SkillRangeType::None);
}

void PassiveSkillAction_DogChangeStatus::SetRangeType(SkillRangeType type) {
    // A skill without range info is left alone.
    if (auto& range = mOwner->mComProp->mSkillRangeInfo[Param().nSkillType]) range->nRangeType = type;
}

}  // namespace VoWorld
