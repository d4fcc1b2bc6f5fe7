#include "view/object/animation_cue.h"

#include <gmock/gmock.h>

namespace VoView {
namespace {

TEST(AnimationCues, AreReadFromTheTextsOfMoves) {
    using enum AnimationCue::Kind;
    const struct {
        const char* text;
        AnimationCue::Kind kind;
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
        {"Show", Show},
        {"hide;", Hide},
        {"hide;0;12", Hide, {0, 12}},
        {"show;first", Show, {UINT32_MAX}},
        {"fx_a_hit", Effects},
        {"a_show", Sounds},
        {"", None},
    };
    for (const auto& [text, kind, parts] : cases) {
        const AnimationCue cue = ReadAnimationCue(text);
        EXPECT_EQ(cue.kind, kind) << text;
        EXPECT_EQ(cue.parts, parts) << text;
    }
}

}  // namespace
}  // namespace VoView
