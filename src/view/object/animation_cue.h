#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "scheme/display/appearance.h"

namespace VoView {

// What an OnRunning event of a move asks for, in the text after "@:". content/README.md tells those who write a move
// what each text does. Whoever plays the move acts on the kinds that mean something to him and ignores the others.
struct AnimationCue {
    enum Kind : uint8_t {
        None,
        Effects,  // for Effects, Sounds and Speed the whole text is the tag under which a row lists them
        Sounds,
        Hit,
        Shake,
        Speed,
        SetBall,
        ResetBall,
    };

    Kind kind = None;             // if several fit the text, the first in this list
    std::optional<bool> shows;    // whatever the kind, the text may also show (true) or hide parts of the model
    std::vector<uint32_t> parts;  // which of its mLocalFX that is; empty: its children
};

AnimationCue ReadAnimationCue(std::string_view text);

// The effects and sounds that a row lists under the tag. They are empty if it lists none, or if events is null.
const VoScheme::SAnimFXAudioInfo& FindTag(const VoScheme::AnimEvents* events, std::string_view tag);

}  // namespace VoView
