#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/events/event.h"
#include "base/game/object_types.h"
#include "base/math/vector.h"
#include "world/types.h"

namespace VoWorld {

struct SObjInit {
    uint32_t nID = 0;
    ObjType nType = ObjType::None;
    MatchWorld* ownerDungeon = nullptr;
    bool bDontDestroy = false;
    uint32_t nCreateID = 0;  // 0: nobody made it
    bool bFollow = false;
};

// The state of an object that all clients of a match compare.
struct SVerifyDataInfo {
    bool operator==(const SVerifyDataInfo&) const = default;
    std::string ToString() const;

    uint32_t nID = 0;
    ObjType nType = ObjType::None;
    KyVector2 pos;
    KyVector2 dir;
    int32_t nHP = 0;
    bool bAlive = false;
};

// What a component is created from: plain data that its creator fills and that the component reads once. What he leaves
// out is 0, which for a target type means all. An empty list of buffs means none.
struct SObjComInit {
    virtual ~SObjComInit() = default;
};

// One ability of an object. The registry steps it through its object; it is never removed singly.
class ObjCom {
public:
    virtual ~ObjCom() = default;

    virtual ObjComType mType() const { return ObjComType::None; }
    virtual bool mNeedUpdate() const { return false; }
    virtual bool Create(const SObjComInit*) { return true; }
    virtual void Update(uint32_t /*nDeltaTime*/) {}
    virtual void Reset() {}     // back to the state at creation, when play restarts
    virtual void OnDelete() {}  // the object leaves the match: give back what is shared

    Obj* mOwner = nullptr;
};

// Everything that exists on the pitch. It has no behaviour of its own: its components do.
class Obj {
public:
    bool Create(const SObjInit& init);
    ObjCom* AddCom(ObjComType type, const SObjComInit* init);
    void Update(uint32_t nDeltaTime);
    void Reset();
    void OnDelete();

    // The component stored under that kind. Variants are stored under the kind that they stand for:
    // a decoy's ball under Ball, a dog's move under Move and its follow under Follow.
    ObjCom* GetCom(ObjComType type) const { return mComList[static_cast<size_t>(type)]; }
    template <class T>
    T* GetCom(ObjComType type) const {
        return static_cast<T*>(GetCom(type));
    }

    bool IsEnemy(const Obj& other) const;
    uint32_t HeroID() const { return mIsFollowObj ? mCreateID : mID; }  // whom a follower belongs to, else itself
    bool IsOfLocalPlayer() const;                                       // his hero or a follower of his
    SVerifyDataInfo GetVInfo() const;
    // Tells the views and scripts that follow this object; with bFireAll also those that follow all.
    void FireView(VoEventType type, std::shared_ptr<const IEventContext> record = nullptr, bool bFireAll = false) const;
    template <std::derived_from<IEventContext> Record>
    void FireView(VoEventType type, Record record, bool bFireAll = false) const {
        FireView(type, std::make_shared<const Record>(std::move(record)), bFireAll);
    }
    uint64_t StateDigest() const;
    ISceneView* mOwnerSceneView() const;

    bool mInvalid = false;  // ends the object: the registry removes it
    Obj* mParentObj = nullptr;
    uint32_t mID = 0;
    uint32_t mCreateID = 0;
    ObjType mType = ObjType::None;
    bool mIsLocalClient = false;
    MatchWorld* mOwnerDungeon = nullptr;
    bool mDontDestroy = false;  // survives the restart of play
    bool mIsFollowObj = false;

    ObjComBase* mComBase = nullptr;
    ObjComProp* mComProp = nullptr;
    ObjComMove* mComMove = nullptr;
    ObjComSkill* mComSkill = nullptr;
    ObjComCamp* mComCamp = nullptr;
    ObjComBuff* mComBuff = nullptr;
    ObjComBall* mComBall = nullptr;
    ObjComAI* mComAI = nullptr;
    ObjComSkin* mComSkin = nullptr;
    ObjComSceneEpigraph* mSceneEpigraph = nullptr;

private:
    std::array<ObjCom*, static_cast<size_t>(ObjComType::Max)> mComList{};
    std::vector<ObjCom*> m_ComUpdateList;          // in the order of adding
    std::vector<std::unique_ptr<ObjCom>> m_owned;  // with those that failed or were replaced
};

struct SObjComBaseInit : SObjComInit {
    KyVector2 pos;
    KyVector2 dir;
    uint32_t nRadius = 0;
};

// Where an object stands. Writing the fields is silent; SetPosition also tells the view.
class ObjComBase : public ObjCom {
public:
    ObjComType mType() const override { return ObjComType::Base; }
    bool Create(const SObjComInit* ci) override;

    void SetPosition(KyVector2 pos);
    void SetPosition(KyVector2 pos, KyVector2 dir);
    void SetPosition(KyVector2 pos, int32_t rotaAngle);  // a yaw in thousandths of a degree
    void UpdatePosition();
    int32_t mAngle() const;  // the facing as a yaw, 0 to 360000

    KyVector2 mPosition;
    KyVector2 mDirection;
    uint32_t mRadius = 0;
};

}  // namespace VoWorld
