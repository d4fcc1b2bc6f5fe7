/*
 * Feeds a table of event texts to ReadAnimationCue and compares the kind, the optional show or
 * hide and the part numbers it reads from each.
 */
#include "view/object/animation_cue.h"

#include <gmock/gmock.h>

namespace VoView {
namespace {

TEST(AnimationCues, AreReadFromTheTextsOfMoves) {
    using enum AnimationCue::Kind;
    const struct {
        const char* text;
        AnimationCue::Kind kind;
        // Independent of the kind: "fx_show" is an effect and also shows, while most texts leave
        // it empty.
        std::optional<bool> shows = {};
        // Numbers after the semicolons; "hide;0;12" gives 0 and 12, and a word such as "first"
        // gives UINT32_MAX.
        std::vector<uint32_t> parts = {};
    } cases[] = {
        {"fx_cast", Effects},
        {"a_cast", Sounds},
        {"hit", Hit},
        {"second_hit", Hit},
        {"shake", Shake},
        {"Shake", None},
        {"speed_up", Speed},
        {"SetBall", SetBall},
        {"resetball", ResetBall},
        {"setballs", None},
        {"Show", None, true},
        {"hide;", None, false},
        {"hide;0;12", None, false, {0, 12}},
        {"show;first", None, true, {UINT32_MAX}},
        {"fx_a_hit", Effects},
        {"fx_show", Effects, true},
        {"", None},
    };
    for (const auto& [text, kind, shows, parts] : cases) {
        const AnimationCue cue = ReadAnimationCue(text);
        EXPECT_EQ(cue.kind, kind) << text;
        EXPECT_EQ(cue.shows, shows) << text;
        EXPECT_EQ(cue.parts, parts) << text;
    }
}

}  // namespace
}  // namespace VoView
