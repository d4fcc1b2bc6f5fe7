/*
 * Splits the text of a clip's event at its colons and calls the method of the owner that fits the
 * event's call.
 */
#include "view/object/animation_events.h"

#include <vector>

#include "base/text/convert.h"

namespace VoView {

void AnimationEventController::OnClipEvent(const ClipEvent& event) {
    // A model in the pool has no owner. A call with a name not listed below is ignored as well.
    if (!Owner) return;
    const std::vector<std::string_view> parts = Split(event.text, ':');
    const std::string_view animName = parts[0];
    const std::string_view value = parts.size() > 1 ? parts[1] : "";
    if (event.call == "OnStart")
        Owner->OnAnimationStart(animName, value);
    else if (event.call == "OnEnd")
        Owner->OnAnimationEnd(animName, value);
    else if (event.call == "OnRunning")
        Owner->OnAnimationRunning(animName, value);
    else if (event.call == "OnMVP")
        Owner->OnMVP(animName, value);
    else if (event.call == "OnReady")
        Owner->OnReady(animName, value);
}

}  // namespace VoView
