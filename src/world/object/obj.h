#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "base/events/event.h"
#include "base/game/object_types.h"
#include "base/math/state_digest.h"
#include "base/math/vector.h"
#include "world/match_world.h"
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

// The record of a component that needs none.
struct NoRecord {};

// Everything that exists on the pitch. It has no behaviour of its own: its components do.
class Obj {
public:
    bool Create(const SObjInit& init);
    void Update(uint32_t nDeltaTime);
    void Reset();
    void OnDelete();

    // Adds a component, made from its record: AddCom<ObjComCamp>({.nCamp = camp}). Null if its Create refuses.
    template <class Com>
    Com* AddCom(const typename Com::Init& init) {
        Com& com = NewCom<Com>();
        return Enlist(com, Com::Slot, com.Create(init)) ? &com : nullptr;
    }
    template <class Com>
    Com* AddCom() {
        static_assert(std::is_same_v<typename Com::Init, NoRecord>, "this component is made from a record");
        Com& com = NewCom<Com>();
        return Enlist(com, Com::Slot, com.Create()) ? &com : nullptr;
    }

    // Null if the object has no such component. A variant counts as the kind that it stands in for, too:
    // GetCom<ObjComMove>() finds a dog's ObjComDogMove.
    template <class Com>
    Com* GetCom() const {
        return dynamic_cast<Com*>(GetCom(Com::Slot));
    }
    ObjCom* GetCom(ObjComType slot) const { return mComList[static_cast<size_t>(slot)]; }

    MatchWorld& Match() const { return *mOwnerDungeon; }
    ObjManager& Objects() const { return *Match().mObjManager; }
    GroundManager& Pitch() const { return *Match().mGroundManager; }
    LSEventEngine& Events() const { return *Match().mEventEngine; }

    bool IsEnemy(const Obj& other) const;
    uint32_t HeroObjID() const { return mIsFollowObj ? mCreateID : mID; }  // for a follower, his hero's id
    bool IsOfLocalPlayer() const;  // whether it is the local player's hero or a follower of that hero
    SVerifyDataInfo GetVInfo() const;
    // Fires an ObjView event on the client's bus, for the views and scripts that subscribed to this object. With
    // bFireAll it also reaches those that subscribed to all objects.
    void FireView(VoEventType type, std::shared_ptr<const IEventContext> record = nullptr, bool bFireAll = false) const;
    template <std::derived_from<IEventContext> Record>
    void FireView(VoEventType type, Record record, bool bFireAll = false) const {
        FireView(type, std::make_shared<const Record>(std::move(record)), bFireAll);
    }
    void AddTo(StateDigest& state) const;
    ISceneView* mOwnerSceneView() const { return Match().mSceneView; }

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
    template <class Com>
    Com& NewCom() {
        auto* com = new Com();
        m_owned.emplace_back(com);
        com->mOwner = this;
        Cache(com);
        return *com;
    }
    bool Enlist(ObjCom& com, ObjComType slot, bool isCreated);

    // The components that are needed most have a field of their own.
    void Cache(ObjComBase* com) { mComBase = com; }
    void Cache(ObjComProp* com) { mComProp = com; }
    void Cache(ObjComMove* com) { mComMove = com; }
    void Cache(ObjComSkill* com) { mComSkill = com; }
    void Cache(ObjComCamp* com) { mComCamp = com; }
    void Cache(ObjComBuff* com) { mComBuff = com; }
    void Cache(ObjComBall* com) { mComBall = com; }
    void Cache(ObjComAI* com) { mComAI = com; }
    void Cache(ObjComSkin* com) { mComSkin = com; }
    void Cache(ObjComSceneEpigraph* com) { mSceneEpigraph = com; }
    void Cache(ObjComBulletTime* com) { m_bulletTime = com; }
    void Cache(ObjCom* /*com*/) {}

    ObjComBulletTime* m_bulletTime = nullptr;
    std::array<ObjCom*, static_cast<size_t>(ObjComType::Max)> mComList{};
    std::vector<ObjCom*> m_ComUpdateList;          // in the order of adding
    std::vector<std::unique_ptr<ObjCom>> m_owned;  // includes those that failed or were replaced
};

// The base of what belongs to an object, components and actions, with the short ways to the object's match.
class PartOfObj {
public:
    MatchWorld& Match() const { return mOwner->Match(); }
    ObjManager& Objects() const { return mOwner->Objects(); }
    GroundManager& Pitch() const { return mOwner->Pitch(); }
    LSEventEngine& Events() const { return mOwner->Events(); }

    Obj* mOwner = nullptr;
};

// One ability of an object. It is stepped by its object and stays with it to the end. A class of component derives from
// ObjComOf, which says its kind and the record that it is made from, so that a wrong pair doesn't compile:
//
//     class ObjComCamp : public ObjComOf<ObjComType::Camp, SObjComCampInit> {
//     public:
//         bool Create(const SObjComCampInit& init);  // false refuses the component
//         void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nFirstCamp, mCamp, mTeam); }
//     };
class ObjCom : public PartOfObj, public StateHolder {
public:
    virtual ~ObjCom() = default;

    bool Create() { return true; }  // for kinds that have no record and nothing to set up
    virtual ObjComType mType() const = 0;
    virtual bool mNeedUpdate() const { return false; }
    virtual bool IsLocalOnly() const { return false; }  // other clients lack it, so it stays out of the digest
    virtual void Update(uint32_t /*nDeltaTime*/) {}
    virtual void Reset() {}     // back to the state at creation, when play restarts
    virtual void OnDelete() {}  // the object leaves the match: give back what is shared
    void AddInheritedTo(StateDigest& state) const override { ADD_FIELDS(state, mType()); }
};

template <ObjComType type, class Record = NoRecord, class Base = ObjCom>
class ObjComOf : public Extends<Base> {
public:
    static constexpr ObjComType Type = type;
    static constexpr ObjComType Slot = type;  // where the object stores it
    using Init = Record;

    ObjComType mType() const override { return type; }
};

// A kind that stands in for another one, with that one's slot and record: a decoy's ball, a dog's move.
template <ObjComType type, class Base>
class ObjComVariant : public Extends<Base> {
public:
    static constexpr ObjComType Type = type;

    ObjComType mType() const override { return type; }
};

struct SObjComBaseInit {
    KyVector2 pos;
    KyVector2 dir;
    uint32_t nRadius = 0;
};

// Where an object stands and faces, in logic units; mDirection is 1000 long. SetPosition also fires ObjSetPos for the
// view, whereas writing the fields fires nothing.
class ObjComBase : public ObjComOf<ObjComType::Base, SObjComBaseInit> {
public:
    bool Create(const SObjComBaseInit& init);

    void SetPosition(KyVector2 pos);
    void SetPosition(KyVector2 pos, KyVector2 dir);
    void SetPosition(KyVector2 pos, int32_t rotaAngle);  // a yaw in thousandths of a degree
    void UpdatePosition();
    int32_t mAngle() const;  // the facing as a yaw, 0 to 360000
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, mPosition, mDirection, mRadius); }

    KyVector2 mPosition;
    KyVector2 mDirection;
    uint32_t mRadius = 0;
};

}  // namespace VoWorld
