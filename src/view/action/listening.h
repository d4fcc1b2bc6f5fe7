#pragma once

#include "view/object/animation.h"
#include "view/object/obj_view.h"

namespace VoView {

// The base of the actions that hear the events of an animation which they have played.
class ListeningAction : public ViewAction, public IAnimationEventEx {
public:
    using ViewAction::ViewAction;
    // StopAnim is not enough, because it doesn't know the names that a skin gives.
    ~ListeningAction() override {
        if (mOwner.mViewComAnim) mOwner.mViewComAnim->RemoveListener(*this);
    }
};

}  // namespace VoView
