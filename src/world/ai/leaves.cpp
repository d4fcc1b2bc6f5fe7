/*
 * Turns the settings of leaves into what their functions work with. The flags of a bullet search
 * are parsed once, when the leaf is created, while a named hero is looked up afresh on every call,
 * because holders, targets and deaths change during play.
 */
#include "world/ai/leaves.h"

#include <limits>

#include "base/log.h"
#include "base/text/convert.h"
#include "world/ball/ball.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace VoWorld {

namespace {

template <class Node>
bool ReadBulletSearch(Node& node, const char* className) {
    if (node.szFlag.empty()) {
        TRACE::LogError("{0}::Create AI条件配置出错，搜索子弹的标记不能为空 配置ID为：{1}", className, node.mID);
        return false;
    }
    // Pieces that don't convert to a number are left out, so "3;x;7" gives 3 and 7.
    for (const auto& piece : Split(node.szFlag, ';'))
        if (const auto flag = ToNumber<uint32_t>(piece)) node.flags.push_back(*flag);
    if (node.nRange <= 0) node.nRange = std::numeric_limits<int32_t>::max();
    return true;
}

template <class Param>
Obj* NamedHero(Obj& unit, const Param& param) {
    const ObjManager& objects = unit.Objects();
    Obj* hero = &unit;
    if (param.bFindKeepBall) {
        const Obj* ball = objects.mBall(unit.mComBase->mPosition, false);
        hero = ball ? ball->mComBall->mHolder : nullptr;
    } else if (param.bFindEnemy || param.nIndex != 0) {
        const uint32_t nID = objects.GetAITargetObjID(unit.mComCamp->mTeam, param.nIndex, param.bFindEnemy, unit.mID);
        hero = nID != 0 ? objects.Get(nID) : nullptr;
    }
    // The check covers the unit itself too, so a dead unit that names itself gets null. A ball
    // whose mHolder is null also ends here.
    return hero && !hero->mComProp->IsDead() ? hero : nullptr;
}

}  // namespace

bool BTNodeActionEscapeBullet::Create(const SBTNodeInit& init) {
    // The base must go first: it copies in the szFlag and nRange that ReadBulletSearch reads, and
    // the mID that it logs.
    return BTLeaf::Create(init) && ReadBulletSearch(*this, "BTNodeActionEscapeBullet");
}

bool BTNodeConditionsBulletCheck::Create(const SBTNodeInit& init) {
    return BTLeaf::Create(init) && ReadBulletSearch(*this, "BTNodeConditionsBulletCheck");
}

Obj* BTNodeActionGetTarget::GetTarget(const AIExecutorBT& context, const SBTNodeActionWithTargetInit& param) {
    return NamedHero(*context.mOwner, param);
}

Obj* BTNodeConditionGetTarget::GetTargetObj(const AIExecutorBT& context,
                                            const SBTNodeConditionsTargetCheckInit& param) {
    return NamedHero(*context.mOwner, param);
}

}  // namespace VoWorld
