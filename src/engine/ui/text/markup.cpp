/*
 * Takes tags off the front of a text one by one and remembers which are open. Colours and sizes
 * are stacks, so a closing tag brings back the value around it, while bold is only a count.
 */
#include "engine/ui/text/markup.h"

#include "base/text/convert.h"
#include "engine/assets/settings.h"
#include "engine/ui/text/characters.h"

namespace VoEngine {

size_t Markup::TakeTag(std::u32string_view text) {
    constexpr size_t longestTag = std::size("<color=#rrggbbaa>");
    if (!text.starts_with(U'<')) return 0;
    const size_t end = text.substr(0, longestTag).find(U'>');
    // For "<b>x" the bracket is found at 2, Apply gets "b" and the length is 3.
    return end != text.npos && Apply(EncodeText(text.substr(1, end - 1))) ? end + 1 : 0;
}

Markup::Look Markup::CurrentLook() const {
    Look look{.isBold = m_boldTags > 0};
    if (!m_colors.empty()) look.color = m_colors.back();
    if (!m_sizes.empty()) look.size = m_sizes.back();
    return look;
}

bool Markup::Apply(std::string_view tag) {
    const auto [name, value] = SplitPair(tag, '=').value_or(std::pair(tag, std::string_view()));
    if (tag == "b" || tag == "/b") {
        // A closing tag with nothing open still counts as a tag: it is taken, but changes nothing.
        m_boldTags = std::max(m_boldTags + (tag == "b" ? 1 : -1), 0);
    } else if (tag == "/color") {
        if (!m_colors.empty()) m_colors.pop_back();
    } else if (tag == "/size") {
        if (!m_sizes.empty()) m_sizes.pop_back();
    } else if (const std::optional<Color> color = HexColor(value); color && name == "color") {
        m_colors.push_back(*color);
    } else if (const std::optional<float> size = ToNumber<float>(value); size && name == "size") {
        m_sizes.push_back(Clamp(*size, 1.f, largestSize));
    } else {
        return false;
    }
    return true;
}

}  // namespace VoEngine
