#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

namespace VoView {

class ObjView;

enum class ViewActionID : int32_t {
    Move = 1,
    Skill = 2,
    BallMove = 3,
    BallKeep = 4,
    BallFollow = 5,
    BallIdle = 6,
    Death = 7,
    GoalieMove = 8,
    Slip = 9,
    Static = 10,
    BallControl = 11,
    Born = 12,
    Weak = 13,
    BallWithAnim = 14,
    GoalieWeak = 15,
    Anim = 16,
};

// Something that a view does for a while: running, casting, flying. A kind names its id in a constant `ID`, and takes
// its command's values in the constructor, which must show nothing: a running action may still refuse it.
//
// When a view is released, its actions are destroyed without Exit. So what an action holds goes back by its destructor,
// and Exit has only the steps that are seen.
class ViewAction {
public:
    ViewAction(ObjView& owner, ViewActionID nID) : mOwner(owner), mID(nID) {}
    ViewAction(const ViewAction&) = delete;
    ViewAction& operator=(const ViewAction&) = delete;
    virtual ~ViewAction() = default;

    virtual void Enter() {}                                     // in place of its first Update
    virtual bool Update(float /*fDeltaTime*/) { return true; }  // false ends it
    virtual void Exit() {}
    // Another action is about to be added. False refuses it. This one may also set its own mNeedExit.
    virtual bool OnActionAdd(const ViewAction& /*action*/) { return true; }

    ObjView& mOwner;
    const ViewActionID mID;
    bool mNeedExit = false;  // it ends at its next step
    bool mHasCallEnter = false;
};

// The running actions of one view, in the order of their adding. Each is entered at its first step, updated at the
// later ones, and exited once.
class ViewActionManager {
public:
    explicit ViewActionManager(ObjView& view) : mOwner(view) {}

    // Makes an action and offers it to the running ones, in their order. The first refusal drops it.
    template <std::derived_from<ViewAction> Action, class... Args>
    void AddAction(Args&&... args) {
        AddAction(std::make_unique<Action>(mOwner, std::forward<Args>(args)...));
    }
    void AddAction(std::unique_ptr<ViewAction> action);

    // The first of that kind, even if it is about to end; null if there is none.
    ViewAction* GetAction(ViewActionID nID) const;
    template <std::derived_from<ViewAction> Action>
    Action* GetAction() const {
        return dynamic_cast<Action*>(GetAction(Action::ID));
    }
    void DeleteAction(ViewActionID nID) const;  // sets mNeedExit on that one

    void Update(float fDeltaTime);
    void Reset();  // exits all, also those that were never entered
    void Release() { m_ViewActionList.clear(); }

private:
    ObjView& mOwner;
    std::vector<std::unique_ptr<ViewAction>> m_ViewActionList;
};

}  // namespace VoView
