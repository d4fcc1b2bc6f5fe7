#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/events/event.h"
#include "base/math/state_digest.h"
#include "world/object/obj.h"

namespace VoWorld {

// What an area remembers of one object.
struct SCollisionInfo : StateHolder {
    virtual ~SCollisionInfo() = default;
    virtual void Clear(Obj& /*obj*/) {}  // takes back what the area gave
    void AddInheritedTo(StateDigest& state) const override { ADD_FIELDS(state, nID, bIsInCollision); }

    uint32_t nID = 0;  // of the area
    bool bIsInCollision = false;
};

// An area that notices objects coming in and leaving. It doesn't look for them: each object's ObjComAreas calls it
// once a tick.
class ICollisionInAndOutHandler {
public:
    virtual bool IsCollisionTarget(Obj& obj) = 0;
    virtual void CollisionTick(Obj& obj, SCollisionInfo& info, uint32_t nDeltaTime) = 0;
    virtual std::unique_ptr<SCollisionInfo> CreateCollisionInfo(Obj& obj) = 0;

protected:
    ~ICollisionInAndOutHandler() = default;
};

// The list of the areas that concern an object. In each tick it lets each of them test whether the object is inside.
class ObjComAreas : public ObjComOf<ObjComType::Areas>, public IEventSink {
public:
    bool mNeedUpdate() const override { return true; }
    bool Create();
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;
    void OnDelete() override { m_subscriptions.Clear(); }
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_CollisionInfos); }

private:
    struct Watch {
        void AddTo(StateDigest& state) const { state.AddValue(info); }

        ICollisionInAndOutHandler* area;  // valid while the pitch has a shape with the id info->nID
        std::unique_ptr<SCollisionInfo> info;
    };

    void OnAreaCreated(uint32_t nID);
    void OnAreaReleased(uint32_t nID);
    void Forget(size_t index);

    std::vector<Watch> m_CollisionInfos;
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
