#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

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
        Show,
        Hide,
    };

    Kind kind = None;
    std::vector<uint32_t> parts;  // for Show and Hide: which of the model's mLocalFX; empty: its children
};

// Each text is one cue, even if it has the words of several in it.
AnimationCue ReadAnimationCue(std::string_view text);

}  // namespace VoView
