#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <memory>
#include <span>
#include <utility>
#include <vector>

#include "base/game/object_types.h"
#include "view/action/manager.h"
#include "view/object/view_com.h"

namespace VoWorld {
class Obj;
}

namespace VoView {

class ObjIdentification;
class ObjViewComAnim;
class ObjViewComAudio;
class ObjViewComBall;
class ObjViewComCamp;
class ObjViewComFX;
class ObjViewComSkin;

struct SObjViewInit {
    uint32_t nID = 0;
    ObjType nType = ObjType::None;
    bool bDontDestroy = false;
    // These three are set for heroes and followers only.
    bool bIsLocalClient = false;
    bool bFollow = false;
    uint32_t nCreateID = 0;
};

// What is seen and heard of one object of the match, under that object's id. Its components and its running actions do
// the work, and the logic drives them with commands (commands.cpp). A view may read the logic but never changes it.
//
// The scene view makes, steps and destroys it. To end a view, set mInvalid: it goes in the scene view's next step.
class ObjView final : private IEventSink {
public:
    ObjView(VoSceneView& ownerSceneView, const SObjViewInit& init);
    // Drops the running actions without their Exit, and then the components, the last in the table first.
    ~ObjView() override;

    void Update(float deltaTime);  // the actions, then the components in the order of their adding
    void Reset();

    // Makes a component from its record: AddCom<ObjViewComCamp>(camp). One of the same kind is released first.
    template <std::derived_from<ObjViewCom> Com, class... Args>
    Com& AddCom(Args&&... args);
    void RemoveCom(ObjViewComType type);
    template <std::derived_from<ObjViewCom> Com>
    Com* GetCom() const {
        return dynamic_cast<Com*>(m_ComList[static_cast<size_t>(Com::mType)].get());
    }
    std::span<const std::unique_ptr<ObjViewCom>> mComList() const { return m_ComList; }  // by type; null where absent

    void SetBulletTime(bool bStart, int32_t nTimeScale);  // fires BulletTimeStart or BulletTimeEnd
    int32_t nTimeScale() const { return m_nTimeScale; }   // its time runs this many times slower; at least 1

    const VoWorld::Obj* LogicObj() const;  // null once the object has left the match
    ObjIdentification* mIdf() const;       // its model's; null if there is none
    bool IsSameCampWithLocal() const;      // also true for a view without a camp

    // Each does nothing if the view lacks the FX or Audio component, or if the id is 0.
    void ShowFX(uint32_t nResID) const;  // under a new serial number
    void PlayAudio(uint32_t nAudioID) const;

    VoSceneView& mOwnerSceneView;
    const uint32_t mID;
    const ObjType mType;
    const bool mDontDestroy;  // survives the restart of play
    const bool mIsLocalClient;
    const bool mIsFollowObj;
    const uint32_t mCreateID;
    bool mInvalid = false;
    ViewActionManager mActionManager{*this};

    // Null while the view has no such component. Anim and FX come with the model.
    ObjViewComBase* mViewComBase = nullptr;
    ObjViewComCamp* mViewComCamp = nullptr;
    ObjViewComAnim* mViewComAnim = nullptr;
    ObjViewComFX* mViewComFX = nullptr;
    ObjViewComBall* mViewComBall = nullptr;
    ObjViewComAudio* mViewComAudio = nullptr;
    ObjViewComSkin* mViewComSkin = nullptr;

private:
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;
    void Enlist(ObjViewComType type, std::unique_ptr<ObjViewCom> com, bool needsUpdate);
    void SetShortcut(ObjViewComType type, ObjViewCom* com);

    std::array<std::unique_ptr<ObjViewCom>, static_cast<size_t>(ObjViewComType::Max)> m_ComList;
    std::vector<ObjViewComType> m_ComUpdateList;
    int32_t m_nTimeScale = 1;
    Subscriptions m_subscriptions;
};

template <std::derived_from<ObjViewCom> Com, class... Args>
Com& ObjView::AddCom(Args&&... args) {
    RemoveCom(Com::mType);
    auto made = std::make_unique<Com>(*this, std::forward<Args>(args)...);
    Com& com = *made;
    // An Update that the kind doesn't override is still ObjViewCom's, by the type of its address.
    // clang-format off
    constexpr bool needsUpdate = !requires { { &Com::Update } -> std::same_as<void (ObjViewCom::*)(float)>; };
    // clang-format on
    Enlist(Com::mType, std::move(made), needsUpdate);
    return com;
}

}  // namespace VoView
