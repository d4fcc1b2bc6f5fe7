#include "view/object/animation_events.h"

#include <algorithm>
#include <cctype>
#include <string>
#include <vector>

#include "base/text/convert.h"

namespace VoView {

void AnimationEventController::OnClipEvent(const ClipEvent& event) {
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

bool IsAnimationWord(std::string_view value, std::string_view word) {
    return std::ranges::equal(value, word, {}, [](unsigned char letter) { return std::tolower(letter); });
}

}  // namespace VoView
