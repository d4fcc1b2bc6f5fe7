#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/scene/math.h"

namespace VoEngine {

// Follows the tags of a text: <color=#ff8800> (also with alpha), <b> and <size=40>, each until its </color>, </b> or
// </size>, or to the text's end. Anything else in angle brackets is plain text.
class Markup {
public:
    static constexpr float largestSize = 1000;

    // What the open tags say.
    struct Look {
        friend bool operator==(const Look&, const Look&) = default;

        std::optional<Color> color;
        std::optional<float> size;
        bool isBold = false;
    };

    // If the text begins with a tag, takes that and returns its length. Otherwise returns 0.
    size_t TakeTag(std::u32string_view text);
    Look CurrentLook() const;

private:
    bool Apply(std::string_view tag);

    std::vector<Color> m_colors;
    std::vector<float> m_sizes;
    int m_boldTags = 0;
};

}  // namespace VoEngine
