#include "view/object/animation_cue.h"

#include <algorithm>
#include <cctype>
#include <string>

#include "base/text/convert.h"

namespace VoView {

namespace {

// "hide;0;2" names the parts 0 and 2. A wrong number names a part that no model has.
std::vector<uint32_t> PartsIn(std::string_view text) {
    const std::vector<std::string_view> words = Split(text, ';');
    std::vector<uint32_t> parts;
    if (words.size() < 2 || words[1].empty()) return parts;
    for (size_t place = 1; place < words.size(); ++place)
        parts.push_back(ToNumber<uint32_t>(words[place]).value_or(UINT32_MAX));
    return parts;
}

}  // namespace

AnimationCue ReadAnimationCue(std::string_view text) {
    const auto has = [text](std::string_view word) { return text.find(word) != text.npos; };
    if (has("fx_")) return {AnimationCue::Effects, {}};
    if (has("a_")) return {AnimationCue::Sounds, {}};
    if (has("hit")) return {AnimationCue::Hit, {}};
    if (text == "shake") return {AnimationCue::Shake, {}};
    if (has("speed_")) return {AnimationCue::Speed, {}};

    // These may have capitals.
    std::string word(text);
    std::ranges::transform(word, word.begin(), [](unsigned char letter) { return std::tolower(letter); });
    if (word == "setball") return {AnimationCue::SetBall, {}};
    if (word == "resetball") return {AnimationCue::ResetBall, {}};
    if (word.find("show") != word.npos) return {AnimationCue::Show, PartsIn(text)};
    if (word.find("hide") != word.npos) return {AnimationCue::Hide, PartsIn(text)};
    return {};
}

}  // namespace VoView
