/*
 * Keeps the objects of a match in slots, steps them once per tick and controls when they come and
 * go. A new object either gets its slot at once through Join or waits on m_AddList until Update
 * lets it join. One that has ended goes over m_DeleteList to Leave, which frees its slot for a
 * later object. These lists hold bare pointers while m_owned keeps the objects themselves, so
 * clearing a list destroys nothing. After Create, Update does nothing until mUpdateType is set to
 * another value.
 */
#include "world/object/registry.h"

#include <algorithm>
#include <utility>

#include "base/text/enum_name.h"
#include "base/text/format.h"
#include "world/match_world.h"
#include "world/object/bullet_time.h"
#include "world/object/obj.h"

namespace VoWorld {

ObjManager::ObjManager() = default;
ObjManager::~ObjManager() = default;

bool ObjManager::Create(MatchWorld* owner) {
    mOwner = owner;
    mUpdateType = ObjUpdateType::None;
    return true;
}

void ObjManager::Release() {
    m_isClearing = true;
    for (Obj* obj : *this)
        obj->OnDelete();
    // The loop goes by index, because OnDelete may make new objects.
    for (size_t i = 0; i < m_AddList.size(); ++i)
        m_AddList[i]->OnDelete();
    m_ObjList.clear();
    m_freeSlots.clear();
    m_DeleteList.clear();
    m_AddList.clear();
    m_Goalie = {};
    m_ScenePropList.clear();
    m_FakeBallList.clear();
    m_FollowInfoList.clear();
    mBallList.clear();
    mTeamPlayerID = {};
    mBulletLists = {};
    m_isClearing = false;
}

void ObjManager::Reset() {
    m_isClearing = true;
    m_DeleteList.clear();
    for (Obj* obj : *this) {
        if (obj->mDontDestroy)
            obj->Reset();
        else
            m_DeleteList.push_back(obj);
    }
    // The first loop only collects, so the kept objects are reset while the others still have
    // their slots. Here OnDelete runs before Leave, so Get still finds the object during it; in
    // Update it is the other way round.
    for (Obj* obj : m_DeleteList) {
        obj->OnDelete();
        Leave(obj);
    }
    m_DeleteList.clear();
    m_isClearing = false;
}

void ObjManager::RemoveWaiting() {
    m_isClearing = true;
    // Taking the list away first leaves m_AddList empty, so the loop can put back what stays, and
    // an object that an OnDelete makes can be added without disturbing the loop.
    for (Obj* obj : std::exchange(m_AddList, {})) {
        if (obj->mDontDestroy)
            m_AddList.push_back(obj);
        else
            obj->OnDelete();
    }
    m_isClearing = false;
}

void ObjManager::Update(uint32_t nDeltaTime) {
    if (mUpdateType == ObjUpdateType::None) return;
    if (mUpdateType == ObjUpdateType::Ball) {
        for (size_t i = 0; i < mBallList.size(); ++i)
            mBallList[i]->Update(nDeltaTime);
        return;
    }
    for (Obj* obj : *this) {
        if (obj->mInvalid)
            m_DeleteList.push_back(obj);
        else
            obj->Update(nDeltaTime);
    }
    // Joining comes before leaving, so a new object can't get a slot that this tick frees. With
    // slot 2 free from earlier and slot 5 about to be freed, the newcomer takes 2.
    for (Obj* obj : m_AddList) {
        Join(obj);
        if (obj->mType == ObjType::Ball) m_FakeBallList.push_back(obj);
    }
    // Emptied before the removals, so that an object made by an OnDelete below stays on the list
    // until the next full update.
    m_AddList.clear();
    for (Obj* obj : m_DeleteList) {
        Leave(obj);
        obj->OnDelete();
    }
    m_DeleteList.clear();
}

Obj* ObjManager::Get(uint32_t nID) const {
    for (const Slot& slot : m_ObjList)
        if (slot.nID == nID && slot.obj) return slot.obj;
    return nullptr;
}

bool ObjManager::IsUsed(uint32_t nID) const {
    return Get(nID) || std::any_of(m_AddList.begin(), m_AddList.end(), [nID](Obj* obj) { return obj->mID == nID; });
}

void ObjManager::DeleteObj(uint32_t nID) {
    if (Obj* obj = Get(nID)) Leave(obj);
}

void ObjManager::AddSceneProp(Obj* obj, bool bAdd) {
    if (bAdd) {
        m_ScenePropList.push_back(obj);
        return;
    }
    const auto place = std::find(m_ScenePropList.begin(), m_ScenePropList.end(), obj);
    if (place != m_ScenePropList.end()) m_ScenePropList.erase(place);
}

namespace {

// Returns null if a slow-down that nCreateID has started leaves obj alone.
ObjComBulletTime* BulletTimeOf(const Obj& obj, uint32_t nCreateID) {
    return obj.mID == nCreateID || obj.mCreateID == nCreateID ? nullptr : obj.GetCom<ObjComBulletTime>();
}

}  // namespace

void ObjManager::OnEnterBulletTime(uint32_t nCreateID, int32_t nTimeScale) {
    for (const Obj* obj : *this)
        if (auto* bulletTime = BulletTimeOf(*obj, nCreateID)) bulletTime->EnterBulletTime(nTimeScale);
}

void ObjManager::OnExitBulletTime(uint32_t nCreateID) {
    for (const Obj* obj : *this)
        if (auto* bulletTime = BulletTimeOf(*obj, nCreateID)) bulletTime->ExitBulletTime();
    // A bullet that a slowed hero has fired in this tick is slowed already, though it hasn't joined yet.
    for (const Obj* obj : m_AddList) {
        auto* bulletTime = BulletTimeOf(*obj, nCreateID);
        if (bulletTime && bulletTime->m_bBulletTime) bulletTime->ExitBulletTime();
    }
}

void ObjManager::Join(Obj* obj) {
    const Slot slot{obj, obj->mID, obj->mType};
    // If slots 1 and 3 of five were freed in that order, the next objects take 3, then 1, and a
    // third is appended as slot 5. The slot copies id and type, so neither may change while the
    // object is in the match.
    if (m_freeSlots.empty()) {
        m_ObjList.push_back(slot);
        return;
    }
    m_ObjList[m_freeSlots.back()] = slot;
    m_freeSlots.pop_back();
}

void ObjManager::Leave(Obj* obj) {
    const auto slot =
        std::find_if(m_ObjList.begin(), m_ObjList.end(), [obj](const Slot& each) { return each.obj == obj; });
    // The slot is emptied, not erased, because m_freeSlots holds indices that would shift. An
    // object without a slot frees none, so leaving twice can't list the same index twice.
    if (slot != m_ObjList.end()) {
        *slot = {};
        m_freeSlots.push_back(static_cast<uint32_t>(slot - m_ObjList.begin()));
    }
    if (obj->mType == ObjType::Ball) std::erase(m_FakeBallList, obj);
}

void ObjManager::AddTo(StateDigest& state) const {
    // m_freeSlots belongs to the state because it decides which slot the next object gets, and so
    // the order of later loops.
    ADD_FIELDS(state, mUpdateType, m_ObjList, m_freeSlots, m_AddList, m_DeleteList, mBallList, m_FakeBallList,
               mTeamPlayerID, m_Goalie, m_ScenePropList, mBulletLists);
    const auto addObj = [&state](const Obj* obj) {
        state.AddNamed([obj] { return Format("object {0} ({1}), ", obj->mID, EnumName(obj->mType)); }, *obj);
    };
    for (const Obj* obj : *this)
        addObj(obj);
    for (const Obj* obj : m_AddList)
        addObj(obj);
}

}  // namespace VoWorld
