/*
 * Reads the short text of a move's event into a cue, and finds the effects and sounds that a row
 * lists under such a text. The kind and the showing or hiding of parts are read independently, so
 * one text can ask for both.
 */
#include "view/object/animation_cue.h"

#include <algorithm>
#include <cctype>
#include <string>

#include "base/text/convert.h"

namespace VoView {

using namespace VoBase;

namespace {

// "hide;0;2" names the parts 0 and 2. A wrong number names a part that no model has.
std::vector<uint32_t> PartsIn(std::string_view text) {
    const std::vector<std::string_view> words = Split(text, ';');
    std::vector<uint32_t> parts;
    if (words.size() < 2 || words[1].empty()) return parts;
    // A wrong number keeps its place in the list. Were it dropped, the list could end up empty,
    // which stands for the model's children.
    for (size_t place = 1; place < words.size(); ++place)
        parts.push_back(ToNumber<uint32_t>(words[place]).value_or(UINT32_MAX));
    return parts;
}

}  // namespace

AnimationCue ReadAnimationCue(std::string_view text) {
    const auto has = [text](std::string_view word) { return text.find(word) != text.npos; };
    std::string small(text);  // for the words in which capitals don't matter
    std::ranges::transform(small, small.begin(), [](unsigned char letter) { return std::tolower(letter); });

    AnimationCue cue;
    // The order decides: "fx_hit" is Effects, not Hit. "Show;1" fits no kind, but still shows the
    // part 1.
    if (has("fx_"))
        cue.kind = AnimationCue::Effects;
    else if (has("a_"))
        cue.kind = AnimationCue::Sounds;
    else if (has("hit"))
        cue.kind = AnimationCue::Hit;
    else if (text == "shake")
        cue.kind = AnimationCue::Shake;
    else if (has("speed_"))
        cue.kind = AnimationCue::Speed;
    else if (small == "setball")
        cue.kind = AnimationCue::SetBall;
    else if (small == "resetball")
        cue.kind = AnimationCue::ResetBall;

    const bool shows = small.find("show") != small.npos;
    if (shows || small.find("hide") != small.npos) {
        cue.shows = shows;
        cue.parts = PartsIn(text);
    }
    return cue;
}

const VoScheme::SAnimFXAudioInfo& FindTag(const VoScheme::AnimEvents* events, std::string_view tag) {
    // Static, because a reference to it is returned.
    static const VoScheme::SAnimFXAudioInfo nothing;
    if (!events) return nothing;
    const auto found = std::ranges::find(*events, tag, &VoScheme::SAnimFXAudioInfo::szTag);
    return found == events->end() ? nothing : *found;
}

}  // namespace VoView
