/*
 * Goes through the caster's living followers and switches his dogs between two states: with him,
 * or out before the goal. A switch shows an effect at the old place, moves the dog, buffs the
 * enemies around the new place and shows the second effect there. The caster's own buffs and his
 * flag DogControl wait until the loop is done, since they depend on all his dogs together.
 */
#include "world/skill/steps/throw_dog.h"

#include "base/events/scene_records.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/hero/followers.h"
#include "world/hero/skin.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/goal.h"
#include "world/pitch/pitch.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// The skin translates the number from the settings into the effect to show. Without a skin, or if
// it gives 0, nothing is shown.
void ShowSceneFX(const Obj& caster, uint32_t nFXInfoID, KyVector2 position) {
    SSceneFXContext effect;
    effect.nFXID = caster.mComSkin ? caster.mComSkin->GetFXID(nFXInfoID) : 0;
    effect.pos = G::JV2V(position);
    if (effect.nFXID != 0) EventEngine::Instance().FireExecute(VoEventID::SceneView, VoEventType::AddFX, 0, effect);
}

// Makes the dog drop its ball and ends its steering. Returns its new place, behind the caster.
KyVector2 CallBack(const Obj& dog, const Obj& caster) {
    if (const Obj* ball = HeldBall(dog)) ball->mComBall->RandomShoot();
    if (dog.mComProp->HasFlag(ObjFlagID::DogControl)) dog.mComProp->DelFlag(ObjFlagID::DogControl);
    const ObjComBase& base = *caster.mComBase;
    // The sum of both radii sets the bodies edge to edge: 50 and 30 put the dog's centre 80 behind
    // the caster's.
    return base.mPosition - base.mDirection * Low32(int64_t{base.mRadius} + dog.mComBase->mRadius);
}

// Puts the dog under the player's steering. Returns its new place, in front of the goal's mouth. The mDir of both goals
// points right, so the away team subtracts it.
KyVector2 Throw(const Obj& dog, const Obj& caster, const CollisionGoal& goal, int32_t length) {
    if (!dog.mComProp->HasFlag(ObjFlagID::DogControl)) dog.mComProp->AddFlag(ObjFlagID::DogControl);
    const KyVector2 way = goal.mDir * length;
    return caster.mComCamp->mTeam == TeamType::Away ? goal.mPosition - way : goal.mPosition + way;
}

void AddBuffsToEnemies(ObjComSkill& com, const Obj& dog, uint32_t range, const std::vector<uint32_t>& buffs) {
    const Obj& caster = *com.mOwner;
    SkillScan scan = SkillScan::CreateCircleScan(range, SkillScanTargetType::Enemy);
    scan.InitWithObj(caster);
    // InitWithObj ties the scan to the caster, so the enemies are his. The dog's place and radius
    // must be set after it, and after the dog has moved.
    scan.centerPos = dog.mComBase->mPosition;
    scan.radius = dog.mComBase->mRadius;
    // The list belongs to the cast and is emptied for each scan, so in the end it holds only the
    // enemies near the last dog scanned for.
    com.mCast.mTargetList.clear();
    caster.Objects().Scan(scan, com.mCast.mTargetList);
    for (Obj* enemy : com.mCast.mTargetList)
        GiveBuffs(*enemy, buffs, caster.mID);
}

}  // namespace

bool SkillComParam_ThrowDog::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "length", nLength);
    ReadKey(DicParam, "fid", fid);
    ReadKey(DicParam, "hideFid", hideFID);
    ReadKey(DicParam, "range", nRange);
    ReadKey(DicParam, "enemyBuff1", enemyBuff1);
    ReadKey(DicParam, "enemyBuff2", enemyBuff2);
    ReadKey(DicParam, "ownerBuff1", ownerBuff1);
    ReadKey(DicParam, "ownerBuff2", ownerBuff2);
    return true;
}

SkillComResult SkillComThrowDog::Execute(ObjComSkill& com, const SkillInput&) const {
    const Obj& caster = *com.mOwner;
    const auto& param = Param(com);

    const std::vector<uint32_t>* ownerBuffs = nullptr;  // the last dog decides
    bool isThrown = false;
    for (const Obj* dog : LivingFollowers(caster)) {
        const auto* follow = dog->GetCom<ObjComFollow_Dog>();
        if (!follow) continue;
        const bool isOut = follow->mDogStatus != EDogStatus::Default;
        const CollisionGoal* goal = caster.Pitch().GetGoal(dog->mComCamp->mCamp, {}, false);
        // Only a throw needs the goal; a dog that is out can come back without one.
        if (!isOut && !goal) continue;

        // Must come before SetPosition, as it reads the place that the dog is about to leave.
        ShowSceneFX(caster, param.hideFID, dog->mComBase->mPosition);
        dog->mComBase->SetPosition(isOut ? CallBack(*dog, caster) : Throw(*dog, caster, *goal, param.nLength));
        const auto& enemyBuffs = isOut ? param.enemyBuff2 : param.enemyBuff1;
        if (!enemyBuffs.empty()) AddBuffsToEnemies(com, *dog, param.nRange, enemyBuffs);
        ShowSceneFX(caster, param.fid, dog->mComBase->mPosition);
        ownerBuffs = isOut ? &param.ownerBuff2 : &param.ownerBuff1;
        isThrown |= !isOut;
    }
    // If no dog was thrown or recalled, ownerBuffs is still null, and neither his buffs nor his
    // flag change.
    if (ownerBuffs) GiveBuffs(*com.mOwner, *ownerBuffs, caster.mID);
    // One thrown dog is enough. If the first is thrown and the second comes back, the caster gets
    // "ownerBuff2" and still DogControl.
    if (isThrown)
        caster.mComProp->AddFlag(ObjFlagID::DogControl);
    else if (ownerBuffs && caster.mComProp->HasFlag(ObjFlagID::DogControl))
        caster.mComProp->DelFlag(ObjFlagID::DogControl);  // all his dogs are back, so he steers himself again
    return SkillComResult::OK;
}

}  // namespace VoWorld
