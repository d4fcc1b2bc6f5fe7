// How objects are made: which components they have, in which order, and from what.

#include "base/log.h"
#include "scheme/play/roles.h"
#include "world/ball/decoy.h"
#include "world/ball/effects.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/bullet.h"
#include "world/control/ai_component.h"
#include "world/hero/chips.h"
#include "world/hero/followers.h"
#include "world/hero/growth.h"
#include "world/hero/pickup_range.h"
#include "world/hero/skin.h"
#include "world/hero/statistics.h"
#include "world/hero/tips.h"
#include "world/match_world.h"
#include "world/object/bullet_time.h"
#include "world/object/camp.h"
#include "world/object/movement.h"
#include "world/object/obj.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/passive/passive_holder.h"
#include "world/pitch/area_list.h"
#include "world/pitch/goalie.h"
#include "world/pitch/path_finding.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// The passive skill has a component of its own.
void AddSkills(Obj& obj, const SScpRole& scp, std::span<const uint32_t> skillID) {
    // Copies the entries before Passive and puts 0 in its place, so the other skills keep their
    // indices. CreateRole and CreateFollow refuse lists shorter than Max before they call this, so
    // the range to copy exists.
    SObjComSkillInit init;
    init.nSkillIDs.assign(skillID.begin(), skillID.begin() + SkillType::Passive);
    init.nSkillIDs.push_back(0);
    init.nShootDoorID = scp.nShootDoorID;
    obj.AddCom<ObjComSkill>(init);
}

void AddEpigraphs(Obj& obj, std::span<const uint32_t> chipAry, std::span<const uint32_t> skinChips) {
    SObjComEpigraphInit init;
    init.nEpigraphID.assign(chipAry.begin(), chipAry.end());
    init.nEpigraphID.insert(init.nEpigraphID.end(), skinChips.begin(), skinChips.end());
    obj.AddCom<ObjComEpigraph>(init);
}

}  // namespace

Obj* ObjManager::NewObj(SObjInit init) {
    init.ownerDungeon = mOwner;
    // The vector holds unique_ptrs, so the bare pointer stays valid when it grows. The object
    // isn't in the match yet: the caller has to Join it or put it on m_AddList, or Update and Get
    // won't meet it.
    Obj* obj = m_owned.emplace_back(std::make_unique<Obj>()).get();
    obj->Create(init);
    return obj;
}

Obj* ObjManager::CreateBall(uint32_t nRadius, KyVector2 pos, KyVector2 dir, ObjComType nComType) {
    const bool isReal = nComType == ObjComType::Ball;
    if (!isReal && nComType != ObjComType::FakeBall) {
        TRACE::LogError("ObjManager::CreateBall unknown type, type={0}", nComType);
        return nullptr;
    }
    // Drawn only after the type is checked, so a refused call uses up no serial number.
    const uint32_t nID = mOwner->DrawSerialNumber();
    Obj* ball = NewObj({.nID = nID, .nType = ObjType::Ball, .bDontDestroy = isReal});
    ball->AddCom<ObjComBase>({.pos = pos, .dir = dir, .nRadius = nRadius});
    ball->AddCom<ObjComAI>({.nAIType = ObjAIType::None});
    ball->AddCom<ObjComMove>();
    ball->AddCom<ObjComCamp>({.nCamp = ObjCamp::CampNone});
    if (isReal)
        ball->AddCom<ObjComBall>();
    else
        ball->AddCom<ObjComFakeBall>();
    ball->AddCom<ObjComProp>({.roleScp = nullptr});
    // Get finds a real ball at once. A decoy waits on m_AddList, and Update puts it on
    // m_FakeBallList when it joins, judging by ObjType::Ball alone, so a real ball sent that way
    // would be taken for a decoy.
    if (isReal) {
        Join(ball);
        mBallList.push_back(ball);
    } else {
        ball->mComProp->AddFlag(ObjFlagID::IsFakeBall);
        m_AddList.push_back(ball);
    }
    ball->AddCom<ObjComAreas>();
    ball->AddCom<ObjComBulletTime>();
    ball->AddCom<ObjComBallEffect>();
    return ball;
}

Obj* ObjManager::CreateGoalie(KyVector2 startPoint, KyVector2 endPoint, uint32_t camp) {
    const uint32_t nID = mOwner->DrawSerialNumber();
    Obj* goalie = NewObj({.nID = nID, .nType = ObjType::Goalie, .bDontDestroy = true});
    // The goalie faces to the left of the way from startPoint to endPoint, so swapping the two
    // points turns him round.
    goalie->AddCom<ObjComBase>({.pos = startPoint, .dir = G::GetDir(startPoint, endPoint).left(), .nRadius = 0});
    goalie->AddCom<ObjComGoalie>({.camp = camp, .sp = startPoint, .ep = endPoint});
    goalie->AddCom<ObjComBulletTime>();
    Join(goalie);
    // Any camp but Camp1 counts as Away here. GetGoalie hands out only the first of a team's
    // goalies, so the order of creation matters.
    m_Goalie[camp == ObjCamp::Camp1 ? TeamType::Home : TeamType::Away].push_back(goalie);
    return goalie;
}

Obj* ObjManager::CreateRole(uint32_t nID, uint32_t camp, const SScpRole& scp, bool isAI, const SScpHeroSkin& skinScp,
                            std::span<const uint32_t> heroProp, std::span<const uint32_t> skillID, uint32_t nAIID,
                            std::span<const uint32_t> chipAry, std::span<const uint32_t> skinChips, uint32_t hp) {
    // Hero ids come from the caller, not from DrawSerialNumber, so they may clash. IsUsed also
    // looks at the waiting objects, which Get would miss.
    if (IsUsed(nID)) {
        TRACE::LogError("ObjManager::CreateRole 创建角色失败，已经存在重复的ID");
        return nullptr;
    }
    // Everywhere in the rules the id 0 stands for nobody.
    if (nID == 0 || TeamOfCamp(camp) == TeamType::None || heroProp.size() <= HeroPubProp::ShootFX ||
        skillID.size() < SkillType::Max) {
        TRACE::LogError("ObjManager::CreateRole ID={0}, Camp={1}: the player's record is of no use", nID, camp);
        return nullptr;
    }
    const LocalPlayer& local = mOwner->mLocal;
    Obj* role = NewObj({.nID = nID, .nType = ObjType::Role, .bDontDestroy = true});
    // No start position is passed in: the hero stands at the origin, facing along x, until
    // something moves him.
    role->AddCom<ObjComBase>({.pos = KyVector2::zero, .dir = {G::UNIT, 0}, .nRadius = scp.nRadius});
    role->AddCom<ObjComAI>({.nAIType = ObjAIType::State, .nAIID = nAIID, .bAI = isAI});
    role->AddCom<ObjComMove>();
    role->AddCom<ObjComProp>({.roleScp = &scp, .nHP = hp});
    role->AddCom<ObjComCamp>({.nCamp = camp});
    role->AddCom<ObjComBuff>({.nBornBuffID = scp.nBornBuffID, .nKeepBallBuffID = scp.nKeepBallBuffID});
    AddSkills(*role, scp, skillID);
    role->AddCom<ObjComStatistics>();
    role->AddCom<ObjComAreas>();
    role->AddCom<ObjComBulletTime>();
    role->AddCom<ObjComPathFinder>();
    // Needs mStatisticsCenter, so the match must have made it before its first hero.
    mOwner->mStatisticsCenter->ObjDeath(*role, false);
    Join(role);
    // GetAITargetObjID counts enemies in this order, so the order in which heroes are made decides
    // whom an index means.
    mTeamPlayerID[role->mComCamp->mTeam].push_back(nID);
    // From here on the hero has his slot, so code that runs while these components are added can
    // find him with Get. The check above made sure that heroProp reaches as far as ShootFX.
    role->AddCom<ObjComSkin>({.skinScp = &skinScp, .nShootFXItemID = heroProp[HeroPubProp::ShootFX]});
    role->AddCom<ObjComPassiveSkill>({.nPassiveSkillID = skillID[SkillType::Passive]});
    if (nID == local.mLocalID && local.IsGuideDungeon) role->AddCom<ObjComGuideDungeonTip>();
    AddEpigraphs(*role, chipAry, skinChips);
    role->AddCom<ObjComSceneEpigraph>();
    if (CombatPropGrow::Instance) role->AddCom<ObjComPropGrow>();
    if (nID == local.mLocalID) role->AddCom<ObjComPickupRange>();
    return role;
}

// The parent must already have the base and camp components, which are read here. The follower is
// of type Role, so loops over heroes such as those in OnRoleMove and GetDeathTeam meet it too, but
// its id isn't added to mTeamPlayerID.
Obj* ObjManager::CreateFollow(const SScpRole& scp, Obj& parent, ObjComType comType, uint32_t nAIID,
                              const SScpHeroSkin& skinScp, uint32_t nShootFXItemID, std::span<const uint32_t> skillID,
                              std::span<const uint32_t> chipAry, std::span<const uint32_t> skinChips, uint32_t hp) {
    const bool isDog = comType == ObjComType::Follow_Dog;
    if ((!isDog && comType != ObjComType::Follow) || skillID.size() < SkillType::Max) {
        TRACE::LogError("ObjManager::CreateFollow Hero ID={0}, type={1}: no such follower", scp.nID, comType);
        return nullptr;
    }
    const uint32_t nID = mOwner->DrawSerialNumber();
    Obj* follower =
        NewObj({.nID = nID, .nType = ObjType::Role, .bDontDestroy = true, .nCreateID = parent.mID, .bFollow = true});
    // The pointer stays valid after the parent has left the match, because m_owned still keeps
    // him.
    follower->mParentObj = &parent;
    // Right behind the hero, touching.
    const ObjComBase& front = *parent.mComBase;
    // With radii of 40 and 60 the centres are 100 apart, a distance at which OnRoleMove sees an
    // overlap of 0 and doesn't push.
    follower->AddCom<ObjComBase>({.pos = front.mPosition - front.mDirection * (scp.nRadius + front.mRadius),
                                  .dir = front.mDirection,
                                  .nRadius = scp.nRadius});
    follower->AddCom<ObjComAI>({.nAIType = isDog ? ObjAIType::State_Dog : ObjAIType::State, .nAIID = nAIID});
    if (isDog)
        follower->AddCom<ObjComDogMove>();
    else
        follower->AddCom<ObjComMove>();
    follower->AddCom<ObjComProp>({.roleScp = &scp, .nHP = hp});
    follower->AddCom<ObjComCamp>({.nCamp = parent.mComCamp->mCamp});
    follower->AddCom<ObjComBuff>({.nBornBuffID = scp.nBornBuffID, .nKeepBallBuffID = scp.nKeepBallBuffID});
    AddSkills(*follower, scp, skillID);
    follower->AddCom<ObjComStatistics>();
    follower->AddCom<ObjComAreas>();
    follower->AddCom<ObjComBulletTime>();
    follower->AddCom<ObjComPathFinder>();
    follower->AddCom<ObjComSkin>({.skinScp = &skinScp, .nShootFXItemID = nShootFXItemID});
    // The Passive entry of skillID isn't used for a follower: AddSkills leaves it out, and 0 is
    // passed here.
    follower->AddCom<ObjComPassiveSkill>({.nPassiveSkillID = 0});
    AddEpigraphs(*follower, chipAry, skinChips);
    follower->AddCom<ObjComSceneEpigraph>();
    if (isDog)
        follower->AddCom<ObjComFollow_Dog>({.nCreatorID = parent.mID});
    else
        follower->AddCom<ObjComFollow>({.nCreatorID = parent.mID});
    if (parent.mIsLocalClient) follower->AddCom<ObjComPickupRange>();
    Join(follower);
    // The values follow the field order of SFollowObjInfo, and the name stays empty.
    m_FollowInfoList.push_back({follower->mID, parent.mComCamp->mCamp, scp.nID, {}});
    return follower;
}

// The callback addCom adds the components of this kind of bullet, once the base component exists
// and before the bullet joins. Until Update has let it join, Get returns null for it, so the
// caller has to use the returned pointer.
Obj* ObjManager::CreateCommonBullet(KyVector2 pos, KyVector2 dir, const SObjComBulletInit& sti, const AddComTo& addCom,
                                    ObjType type, bool bDontDestroy) {
    const uint32_t nID = mOwner->DrawSerialNumber();
    Obj* bullet = NewObj({.nID = nID, .nType = type, .bDontDestroy = bDontDestroy, .nCreateID = sti.nCreatorID});
    bullet->AddCom<ObjComBase>({.pos = pos, .dir = dir, .nRadius = static_cast<uint32_t>(sti.nRadius)});
    addCom(*bullet);
    bullet->AddCom<ObjComBulletTime>();
    // Flag 0 means none: without this component GetNearestBulletWithFlag passes the bullet over.
    if (sti.nFlag != 0) bullet->AddCom<ObjComFlag>(sti);
    m_AddList.push_back(bullet);
    return bullet;
}

}  // namespace VoWorld
