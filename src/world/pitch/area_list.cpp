/*
 * Keeps, for one object, a record of each area that accepted it as a target, and lets those areas
 * test the object in each update. Collision events add and drop records, and Update also drops one
 * whose shape is gone from the pitch. Both ways of dropping end in Forget, which takes back what
 * the area gave before the record goes.
 */
#include "world/pitch/area_list.h"

#include <algorithm>

#include "base/events/object_records.h"
#include "world/match_world.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

bool ObjComAreas::Create() {
    EventBus& bus = Events();
    m_subscriptions.Add(bus, this, VoEventID::Obj, VoEventType::CollisionCreate);
    m_subscriptions.Add(bus, this, VoEventID::Obj, VoEventType::CollisionRelease);
    return true;
}

void ObjComAreas::Update(uint32_t nDeltaTime) {
    const GroundManager& ground = Pitch();
    for (size_t i = 0; i < m_CollisionInfos.size();) {
        auto& [area, info] = m_CollisionInfos[i];
        // The lookup has to come before area is used, which may point to a shape that is gone.
        // Forget moves the next record into place i, so i stays as it is.
        if (ground.GetCollision(info->nID)) {
            area->CollisionTick(*mOwner, *info, nDeltaTime);
            ++i;
        } else {
            Forget(i);
        }
    }
}

void ObjComAreas::Reset() {
    for (Watch& watch : m_CollisionInfos)
        watch.info->bIsInCollision = false;
}

bool ObjComAreas::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    const auto* collision = As<SCollisionContext>(context);
    if (!collision) return true;
    if (nSrcType == VoEventType::CollisionCreate)
        OnAreaCreated(collision->nID);
    else
        OnAreaReleased(collision->nID);
    return true;
}

void ObjComAreas::OnAreaCreated(uint32_t nID) {
    Collision* shape = Pitch().GetCollision(nID);
    // Gives null for a shape that is no such area, and also when the pitch doesn't know the id.
    auto* area = dynamic_cast<ICollisionInAndOutHandler*>(shape);
    if (area && area->IsCollisionTarget(*mOwner))
        m_CollisionInfos.push_back({area, area->CreateCollisionInfo(*mOwner)});
}

void ObjComAreas::OnAreaReleased(uint32_t nID) {
    const auto watch = std::find_if(m_CollisionInfos.begin(), m_CollisionInfos.end(),
                                    [nID](const Watch& each) { return each.info->nID == nID; });
    if (watch != m_CollisionInfos.end()) Forget(static_cast<size_t>(watch - m_CollisionInfos.begin()));
}

void ObjComAreas::Forget(size_t index) {
    SCollisionInfo& info = *m_CollisionInfos[index].info;
    if (info.bIsInCollision) info.Clear(*mOwner);
    m_CollisionInfos.erase(m_CollisionInfos.begin() + static_cast<ptrdiff_t>(index));
}

}  // namespace VoWorld
