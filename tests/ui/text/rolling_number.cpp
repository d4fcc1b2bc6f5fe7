/*
 * Checks a counter whose digits sit in two rows, A and B, and slide through a window when the
 * number changes. The tests start a roll, let time pass and read off the digits that have come to
 * rest, so a result is right in both text and position.
 */
#include "ui/text/rolling_number.h"

#include "support/ui/widget_bench.h"

namespace {

using namespace VoUI;

struct RollingNumber : WidgetBench {
    // Builds one row of 11 places, as many as "-2147483648" needs. Place 3 stands at x = 30, and
    // the last place, 10, holds the units.
    static std::string Digits(const std::string& name) {
        std::string digits = Format(R"(<Object name="{0}">)", name);
        for (int place = 0; place < 11; ++place)
            digits +=
                Format(R"(<Object name="{0}"><Rectangle size="20 30" position="{0}0 0"/><Text/></Object>)", place);
        return digits + "</Object>";
    }
    // The digits that rest in the window.
    std::string Shown() {
        // Reads the places from left to right in both rows. A digit still sliding is not at
        // exactly 0 and is left out.
        std::string shown;
        for (int place = 0; place < 11; ++place)
            for (const char* row : {"A/", "B/"})
                if (Text* digit = counter.Object().GetAt<Text>(row + std::to_string(place));
                    digit->GetRectangle().AnchoredPosition().y == 0)
                    shown += digit->GetText();
        return shown;
    }

    KyJumpingNumberTextMono& counter =
        *Make(R"(<KyJumpingNumberTextMono mNormal="A" mChange="B"/>)" + Digits("A") + Digits("B"))
             .Get<KyJumpingNumberTextMono>();
};

TEST_F(RollingNumber, RollsInStepsOverTheWholeRange) {
    // The small change is over within 0.7 seconds, the large ones within 1.7. The distance between
    // the extreme values, 4294967295, does not fit into an int32_t.
    const struct {
        int32_t from, to;
        bool isAtOnce;
    } cases[] = {{100, 105, true}, {0, 1000, false}, {INT32_MAX, INT32_MIN, false}, {INT32_MIN, INT32_MAX, false}};
    for (const auto& [from, to, isAtOnce] : cases) {
        int completions = 0;
        counter.OnComplete = [&] { ++completions; };
        counter.Change(from, to);
        stage.Run(0.7);
        EXPECT_EQ(completions, isAtOnce ? 1 : 0) << to;
        stage.Run(1);
        // Checked again after the end, since completion must be told once and not repeated.
        EXPECT_EQ(completions, 1) << to;
        EXPECT_EQ(Shown(), std::to_string(to));
    }
    // The height comes from the digits' rectangles, 20 by 30.
    EXPECT_EQ(counter.numberHeight, 30);
}

TEST_F(RollingNumber, SettingItEndsARollAndOnlyChangedDigitsSlide) {
    counter.RollTo(5000);
    stage.Run(0.3);
    counter.SetNumber(129, false);
    // Time for the abandoned roll to 5000 to show itself, were it still running.
    stage.Run(0.3);
    EXPECT_EQ(Shown(), "129");
    counter.RollTo(130);
    stage.Frames();
    // From 129 to 130 the 1 stays in place while the other two digits are on their way.
    EXPECT_EQ(Shown(), "1");
    stage.Run(0.2);
    EXPECT_EQ(Shown(), "130");
}

TEST_F(RollingNumber, IsRightWhenItsScreenOpens) {
    counter.RollTo(5000);
    stage.Run(0.3);
    counter.Object().SetActive(false);
    stage.Frames();
    counter.Object().SetActive(true);
    // No frame has run since the counter was shown again, so it must jump to its target on
    // opening.
    EXPECT_EQ(Shown(), "5000");

    SceneObject& screen =
        Make(R"(<Object name="Opens" active="false"><KyJumpingNumberTextMono mNormal="A" mChange="B"/>)" + Digits("A") +
             Digits("B") + "</Object>");
    // The number is set before the object has ever been active, and the digit must be there even
    // so.
    screen.GetAt<KyJumpingNumberTextMono>("Opens")->RollTo(7);
    EXPECT_EQ(screen.GetAt<Text>("Opens/A/10")->GetText(), "7");
}

}  // namespace
