// How objects are made: which components they have, in which order, and from what.

#include "base/log.h"
#include "scheme/play/roles.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/bullet.h"
#include "world/control/ai_component.h"
#include "world/hero/chips.h"
#include "world/hero/followers.h"
#include "world/hero/skin.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/movement.h"
#include "world/object/obj.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/passive/passive_holder.h"
#include "world/pitch/goalie.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

void AddBase(Obj& obj, KyVector2 pos, KyVector2 dir, uint32_t nRadius) {
    SObjComBaseInit init;
    init.pos = pos;
    init.dir = dir;
    init.nRadius = nRadius;
    obj.AddCom(ObjComType::Base, &init);
}

void AddAI(Obj& obj, ObjAIType nAIType, uint32_t nAIID, bool bAI) {
    SObjComAIInit init;
    init.nAIType = nAIType;
    init.nAIID = nAIID;
    init.bAI = bAI;
    obj.AddCom(ObjComType::AI, &init);
}

void AddMove(Obj& obj, ObjComType type, uint32_t nSpeed) {
    SObjComMoveInit init;
    init.nSpeed = nSpeed;
    obj.AddCom(type, &init);
}

void AddCamp(Obj& obj, uint32_t camp) {
    SObjComCampInit init;
    init.nCamp = camp;
    obj.AddCom(ObjComType::Camp, &init);
}

void AddProp(Obj& obj, const SScpRole& scp, uint32_t hp) {
    SObjComPropInit init;
    init.bHavePropList = true;
    init.nHP = static_cast<int32_t>(hp);
    init.nDamage = static_cast<int32_t>(scp.nDamage);
    init.nShootSpeed = static_cast<int32_t>(scp.nShootSpeed);
    init.nShootA = static_cast<int32_t>(scp.nShootA);
    init.nMaxEnergy = static_cast<int32_t>(scp.nMaxEnergy);
    init.nFollowRange = static_cast<int32_t>(scp.nFollowRange);
    init.nPickupOffset = scp.nPickUpOffset;
    init.nRescueRange = scp.nRescueRange;
    init.nRescuePercent = scp.nRescuePercent;
    init.nShootDoorRange = scp.nShootDoorRange;
    init.nHPRecover = scp.nHPRecover;
    init.nMoveSpeed = static_cast<int32_t>(scp.nSpeed);
    init.nRobRange = scp.nRobRange;
    init.nRobInterval = scp.nRobInterval;
    init.nInterceptRange = scp.nInterceptRange;
    init.nInterceptInterval = scp.nInterceptInterval;
    init.nPickupRange = scp.nPickupRange;
    init.nPickupInterval = scp.nPickupInterval;
    init.nHoldSpeedSub = scp.nHoldSpeedSub;
    init.nHoldSpeedSubInterval = scp.nHoldSpeedSubInterval;
    init.nHoldSpeedSubMax = scp.nHoldSpeedSubMax;
    init.nHoldInvincible = scp.nHoldInvincible;
    init.nPassInvincible = scp.nPassInvincible;
    init.nShootInvincibleEnemy = scp.nShootInvincibleEnemy;
    init.nShootInvincibleTeam = scp.nShootInvincibleTeam;
    init.nPickupAbsoluteRangeEnemy = scp.nPickupAbsoluteRangeEnemy;
    init.nPickupAbsoluteRangeTeam = scp.nPickupAbsoluteRangeTeam;
    init.nKillForceHMin = scp.nKillForceHMin;
    init.nKillForceHMax = scp.nKillForceHMax;
    init.nKillForceVMin = scp.nKillForceVMin;
    init.nKillForceVMax = scp.nKillForceVMax;
    init.nPickupAngle = scp.nPickupAngle;
    init.nPickupSmallR = scp.nPickupSmallR;
    obj.AddCom(ObjComType::Prop, &init);
}

void AddBuffs(Obj& obj, const SScpRole& scp) {
    SObjComBuffInit init;
    init.nBornBuffID = scp.nBornBuffID;
    init.nKeepBallBuffID = scp.nKeepBallBuffID;
    obj.AddCom(ObjComType::Buff, &init);
}

// The passive skill has a component of its own.
void AddSkills(Obj& obj, const SScpRole& scp, std::span<const uint32_t> skillID) {
    SObjComSkillInit init;
    init.nSkillIDs.assign(skillID.begin(), skillID.begin() + SkillType::Passive);
    init.nSkillIDs.push_back(0);
    init.nShootDoorID = scp.nShootDoorID;
    obj.AddCom(ObjComType::Skill, &init);
}

void AddSkin(Obj& obj, const SScpHeroSkin& skinScp, uint32_t nShootFXItemID) {
    SObjComSkinInit init;
    init.skinScp = &skinScp;
    init.nShootFXItemID = nShootFXItemID;
    obj.AddCom(ObjComType::Skin, &init);
}

void AddPassiveSkill(Obj& obj, uint32_t nPassiveSkillID) {
    SObjComPassiveSkillInit init;
    init.nPassiveSkillID = nPassiveSkillID;
    obj.AddCom(ObjComType::PassiveSkill, &init);
}

void AddEpigraphs(Obj& obj, std::span<const uint32_t> chipAry, std::span<const uint32_t> skinChips) {
    SObjComEpigraphInit init;
    init.nEpigraphID.assign(chipAry.begin(), chipAry.end());
    init.nEpigraphID.insert(init.nEpigraphID.end(), skinChips.begin(), skinChips.end());
    obj.AddCom(ObjComType::Epigraph, &init);
}

}  // namespace

Obj* ObjManager::NewObj(SObjInit init) {
    init.ownerDungeon = mOwner;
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
    const uint32_t nID = mOwner->mCurSerialNumber();
    Obj* ball = NewObj({.nID = nID, .nType = ObjType::Ball, .bDontDestroy = isReal});
    AddBase(*ball, pos, dir, nRadius);
    AddAI(*ball, ObjAIType::None, 0, false);
    AddMove(*ball, ObjComType::Move, 0);
    AddCamp(*ball, ObjCamp::CampNone);
    ball->AddCom(nComType, nullptr);
    const SObjComPropInit flagsOnly;
    ball->AddCom(ObjComType::Prop, &flagsOnly);
    if (isReal) {
        Join(ball);
        mBallList.push_back(ball);
    } else {
        ball->mComProp->AddFlag(ObjFlagID::IsFakeBall);
        m_AddList.push_back(ball);
    }
    ball->AddCom(ObjComType::Collision, nullptr);
    ball->AddCom(ObjComType::BulletTime, nullptr);
    ball->AddCom(ObjComType::BallEffect, nullptr);
    return ball;
}

Obj* ObjManager::CreateGoalie(KyVector2 startPoint, KyVector2 endPoint, uint32_t camp) {
    const uint32_t nID = mOwner->mCurSerialNumber();
    Obj* goalie = NewObj({.nID = nID, .nType = ObjType::Goalie, .bDontDestroy = true});
    AddBase(*goalie, startPoint, G::GetDir(startPoint, endPoint).left(), 0);
    SObjComGoalieInit init;
    init.camp = camp;
    init.sp = startPoint;
    init.ep = endPoint;
    goalie->AddCom(ObjComType::Goalie, &init);
    goalie->AddCom(ObjComType::BulletTime, nullptr);
    Join(goalie);
    m_Goalie[camp == ObjCamp::Camp1 ? TeamType::Home : TeamType::Away].push_back(goalie);
    return goalie;
}

Obj* ObjManager::CreateRole(uint32_t nID, uint32_t camp, const SScpRole& scp, bool isAI, const SScpHeroSkin& skinScp,
                            std::span<const uint32_t> heroProp, std::span<const uint32_t> skillID, uint32_t nAIID,
                            std::span<const uint32_t> chipAry, std::span<const uint32_t> skinChips, uint32_t hp) {
    if (IsUsed(nID)) {
        TRACE::LogError("ObjManager::CreateRole 创建角色失败，已经存在重复的ID");
        return nullptr;
    }
    if (TeamOfCamp(camp) == TeamType::None || heroProp.size() <= HeroPubProp::ShootFX ||
        skillID.size() < SkillType::Max) {
        TRACE::LogError("ObjManager::CreateRole ID={0}, Camp={1}: the player's record is of no use", nID, camp);
        return nullptr;
    }
    const LocalPlayer& local = mOwner->mLocal;
    Obj* role = NewObj({.nID = nID, .nType = ObjType::Role, .bDontDestroy = true});
    AddBase(*role, KyVector2::zero, {G::UNIT, 0}, scp.nRadius);
    AddAI(*role, ObjAIType::State, nAIID, isAI);
    AddMove(*role, ObjComType::Move, scp.nSpeed);
    AddProp(*role, scp, hp);
    AddCamp(*role, camp);
    AddBuffs(*role, scp);
    AddSkills(*role, scp, skillID);
    role->AddCom(ObjComType::Statistics, nullptr);
    role->AddCom(ObjComType::Collision, nullptr);
    role->AddCom(ObjComType::BulletTime, nullptr);
    role->AddCom(ObjComType::PathFinder, nullptr);
    mOwner->mStatisticsCenter->ObjDeath(*role, false);
    Join(role);
    mTeamPlayerID[role->mComCamp->mTeam].push_back(nID);
    AddSkin(*role, skinScp, heroProp[HeroPubProp::ShootFX]);
    AddPassiveSkill(*role, skillID[SkillType::Passive]);
    if (nID == local.mLocalID && local.IsGuideDungeon) role->AddCom(ObjComType::GuideDungeonTip, nullptr);
    AddEpigraphs(*role, chipAry, skinChips);
    role->AddCom(ObjComType::SceneEpigraph, nullptr);
    if (nID == local.mLocalID) role->AddCom(ObjComType::PickupRange, nullptr);
    return role;
}

Obj* ObjManager::CreateFollow(const SScpRole& scp, Obj& parent, ObjComType comType, uint32_t nAIID,
                              const SScpHeroSkin& skinScp, uint32_t nShootFXItemID, std::span<const uint32_t> skillID,
                              std::span<const uint32_t> chipAry, std::span<const uint32_t> skinChips, uint32_t hp) {
    const bool isDog = comType == ObjComType::Follow_Dog;
    if ((!isDog && comType != ObjComType::Follow) || skillID.size() < SkillType::Max) {
        TRACE::LogError("ObjManager::CreateFollow Hero ID={0}, type={1}: no such follower", scp.nID, comType);
        return nullptr;
    }
    const uint32_t nID = mOwner->mCurSerialNumber();
    Obj* follower =
        NewObj({.nID = nID, .nType = ObjType::Role, .bDontDestroy = true, .nCreateID = parent.mID, .bFollow = true});
    follower->mParentObj = &parent;
    // Right behind the hero, touching.
    const ObjComBase& front = *parent.mComBase;
    AddBase(*follower, front.mPosition - front.mDirection * (scp.nRadius + front.mRadius), front.mDirection,
            scp.nRadius);
    AddAI(*follower, isDog ? ObjAIType::State_Dog : ObjAIType::State, nAIID, false);
    AddMove(*follower, isDog ? ObjComType::DogMove : ObjComType::Move, scp.nSpeed);
    AddProp(*follower, scp, hp);
    AddCamp(*follower, parent.mComCamp->mCamp);
    AddBuffs(*follower, scp);
    AddSkills(*follower, scp, skillID);
    follower->AddCom(ObjComType::Statistics, nullptr);
    follower->AddCom(ObjComType::Collision, nullptr);
    follower->AddCom(ObjComType::BulletTime, nullptr);
    follower->AddCom(ObjComType::PathFinder, nullptr);
    AddSkin(*follower, skinScp, nShootFXItemID);
    AddPassiveSkill(*follower, 0);
    AddEpigraphs(*follower, chipAry, skinChips);
    follower->AddCom(ObjComType::SceneEpigraph, nullptr);
    SObjComFollowInit init;
    init.nCreatorID = parent.mID;
    follower->AddCom(comType, &init);
    if (parent.mIsLocalClient) follower->AddCom(ObjComType::PickupRange, nullptr);
    Join(follower);
    m_FollowInfoList.push_back({follower->mID, parent.mComCamp->mCurCamp, scp.nID, {}});
    return follower;
}

Obj* ObjManager::CreateCommonBullet(KyVector2 pos, KyVector2 dir, const SObjComBulletInit& sti, ObjComType comType,
                                    ObjType type, bool bDontDestroy) {
    const uint32_t nID = mOwner->mCurSerialNumber();
    Obj* bullet = NewObj({.nID = nID, .nType = type, .bDontDestroy = bDontDestroy, .nCreateID = sti.nCreatorID});
    AddBase(*bullet, pos, dir, static_cast<uint32_t>(sti.nRadius));
    bullet->AddCom(comType, &sti);
    bullet->AddCom(ObjComType::BulletTime, nullptr);
    if (sti.nFlag != 0) bullet->AddCom(ObjComType::Flag, &sti);
    m_AddList.push_back(bullet);
    return bullet;
}

}  // namespace VoWorld
