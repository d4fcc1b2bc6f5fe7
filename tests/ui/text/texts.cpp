/*
 * Checks texts that come from a language table and text boxes with a largest width. The fixture
 * itself is the language, answering with the key, so a test sees directly what the component makes
 * of the string it gets.
 */
#include "base/script_bridge.h"
#include "support/temp_folder.h"
#include "support/ui/widget_bench.h"
#include "ui/text/localize.h"
#include "ui/text/size_cap.h"

namespace {

using namespace VoUI;
using testing::HasSubstr;

// Its language has each key for the key's own text.
struct ScreenText : WidgetBench, ILanguage {
    ScreenText() { KyUtil::mSchemeLanguage = this; }
    // The pointer is global and must not outlast the fixture.
    ~ScreenText() override { KyUtil::mSchemeLanguage = nullptr; }
    std::string GetLocalString(std::string_view szKey) const override { return std::string(szKey); }
};

TEST_F(ScreenText, ComesFromTheLanguageWithItsCommas) {
    LogCapture log;
    SceneObject& label = Make(R"(<Text/><UILocalize szKey="one&lt;D> two&lt;D> three"/>)");
    // These names make up the path /X/Y that the log is searched for.
    canvas.SetName("X");
    label.SetName("Y");
    stage.Frames();
    label.Get<UILocalize>()->SetID("");
    // The marker <D> in a string stands for a comma.
    EXPECT_EQ(label.Get<Text>()->GetText(), "one, two, three");
    label.Get<UILocalize>()->SetID("four");
    EXPECT_EQ(label.Get<Text>()->GetText(), "four");
    // The canvas has no Text, which the component needs and complains about.
    canvas.Add<UILocalize>().SetID("five");
    EXPECT_THAT(log.Text(), testing::AllOf(HasSubstr("路径::/X/Y<"), HasSubstr("UILocalize必须依赖Text组件")));
}

TEST_F(ScreenText, ABubbleWrapsAtItsCapWhileThatIsEnabled) {
    SceneObject& bubble = Make(R"(<Text text="Pass me the ball, I am standing right in front of their goal"/>
        <UIChatTextSizeAstrict maxSize="400 0"/><ContentFitter width="Preferred" height="Preferred"/>)");
    stage.Frames();
    const Vector2 capped = bubble.GetRectangle()->Size();
    // The 0 in maxSize sets no limit to the height, which grows with the wrapped lines.
    EXPECT_EQ(capped.x, 400);
    bubble.Get<UIChatTextSizeAstrict>()->SetEnabled(false);
    stage.Frames();
    EXPECT_GT(bubble.GetRectangle()->Size().x, 600);
    // Without the cap the text takes fewer lines, so the box is wider and lower.
    EXPECT_LT(bubble.GetRectangle()->Size().y, capped.y);
}

}  // namespace
