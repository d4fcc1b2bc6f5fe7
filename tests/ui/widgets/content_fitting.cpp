/*
 * Checks that a panel takes its size from the children shown in it, once through layout frames and
 * once straight from a script call.
 */
#include "ui/widgets/content_fitting.h"

#include "support/ui/widget_bench.h"

namespace {

using namespace VoUI;
using ContentFitting = WidgetBench;

TEST_F(ContentFitting, APanelHoldsWhatIsShownInIt) {
    // A fitted side is the child's offset from the anchored corner, plus its size, plus the
    // Spacing. LeftTop is 10 + 100 + 10 = 120 wide, RightTop 150 + 80 + 10 = 240, and the height
    // is 50 + 40 + 5 = 95. Top fits the height alone, and None fits nothing.
    const std::pair<std::string, Vector2> cases[] = {
        {"None", {500, 500}}, {"LeftTop", {120, 95}}, {"RightTop", {240, 95}}, {"Top", {500, 95}}};
    for (const auto& [corner, size] : cases) {
        SceneObject& panel =
            Make(R"(<Rectangle size="500"/><KyContentSizeFitter Spacing="10 5" anchorPoint=")" + corner + R"("/>
            <Object><Rectangle position="10 -20" size="100 30"/></Object>
            <Object><Rectangle position="-150 -50"/><LayoutSize preferred="80 40"/>
                <ContentFitter width="Preferred" height="Preferred"/>
            </Object>
            <Object name="Hidden" active="false"><Rectangle size="900"/></Object>)");
        stage.Frames();
        EXPECT_EQ(panel.GetRectangle()->Size(), size) << corner;
        panel.Find("Hidden")->SetActive(true);
        stage.Frames();
        // The child counts as soon as it is active: 0 + 900 + 5 = 905.
        EXPECT_EQ(panel.GetRectangle()->Size().y, corner == "None" ? 500 : 905) << corner;
    }
}

TEST_F(ContentFitting, AScriptNeedNotWaitForTheLayout) {
    SceneObject& panel = Make(R"(<Rectangle/><KyContentSizeFitterHelp/>
        <Object name="Part"><Rectangle/><LayoutSize preferred="80 40"/><ContentFitter height="Preferred"/></Object>)");
    panel.Get<KyContentSizeFitterHelp>()->OnRefresh();
    // No frame has run since OnRefresh. The fitter has only a height rule, so the width stays 100
    // and does not become 80.
    EXPECT_EQ(panel.GetAt<Rectangle>("Part")->Size(), (Vector2{100, 40}));
}

}  // namespace
