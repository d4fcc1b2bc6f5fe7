/*
 * Tests a family of controls with which the player picks one thing: tabs, a menu of buttons, an
 * on/off switch and drop-down lists. Each test builds its control from markup with the bench's
 * Make, drives it by a direct call or a Tap, and then looks at the scene or at what the callbacks
 * told. Where the order of callbacks matters, they all append to one string or vector, so a single
 * comparison checks what was told, how often and in which order.
 */
#include "engine/input/input.h"
#include "support/temp_folder.h"
#include "support/ui/widget_bench.h"
#include "ui/controls/drop_downs.h"
#include "ui/controls/switch.h"
#include "ui/controls/tab_buttons.h"

namespace {

using namespace VoUI;
using Choices = WidgetBench;

// Both drop-down tests append this to their own markup. The list stays inactive until it is
// opened, and its one Row is the pattern for the rows.
constexpr const char* dropDownList = R"(<Object name="List" active="false"><Rectangle/>
    <Object name="Row"><Rectangle/><Image/><DropDownRow/></Object></Object>)";

// OnSelect on the tab reaches the parts on its children too, but only where the part is enabled
// and its object active.
TEST_F(Choices, OneCallSwitchesAllActivePartsOfATab) {
    SceneObject& tab = Make(R"(<Image/><KyTabButtonColor SelectColor="1 0 0"/>
        <Object name="Big"><KyTabButtonScale selectedSize="2" enabled="false"/></Object>
        <Object name="Hidden" active="false"><KyTabButtonScale selectedSize="2"/></Object>
        <Object name="Mark"><Image/><KyTabButtonGrapicActive bSelectDisplay="false"/></Object>
        <Object name="Label"><Text text="T"/><KyTextGradient/>
            <KyTabButtonText bGradient="true" SelectColor="0 1 0" SelectColorBottom="0 0 1"/></Object>)");
    // The part is disabled in the markup, so even a call straight to it must leave the scale at 1.
    tab.GetAt<KyTabButton>("Big")->OnSelect(true, false);
    EXPECT_EQ(tab.Find("Big")->LocalScale().x, 1);

    tab.Get<KyTabButton>()->OnSelect(true, true);
    stage.Frames();
    EXPECT_EQ(tab.Get<Graphic>()->GetColor(), (Color{1, 0, 0, 1}));
    EXPECT_EQ(tab.Find("Big")->LocalScale().x, 2);
    EXPECT_EQ(tab.Find("Hidden")->LocalScale().x, 1);
    // With bSelectDisplay="false" this part works the other way round: selecting the tab turns its
    // image off.
    EXPECT_FALSE(tab.GetAt<Graphic>("Mark")->IsEnabled());
    const Mesh& glyph = tab.GetAt<Graphic>("Label")->CurrentMesh();
    // The label is one letter, so its mesh is one quad. The two corners above its centre must have
    // the top colour, the two below it the bottom one.
    ASSERT_EQ(glyph.mVertices.size(), 4u);
    for (const Vertex& corner : glyph.mVertices)
        EXPECT_THAT(corner.color, Looks(corner.position.y > glyph.Bounds().center.y ? 0x00ff00 : 0x0000ff));
}

TEST_F(Choices, AMenuSelectsItsLastButtonWhileItIsShown) {
    SceneObject& menu =
        Make(R"(<KyTabMenu ButtonList="A, B"/><Object name="A"><Button/></Object><Object name="B"><Button/></Object>)");
    EXPECT_EQ(TheInput().Selected(), menu.Find("B"));
    menu.Get<KyTabMenu>()->SetEnabled(false);
    EXPECT_FALSE(TheInput().Selected());
}

TEST_F(Choices, ASwitchReportsClicksButNotItsFirstState) {
    SceneObject& object =
        Make(R"(<KyOnOffBtn/><Object name="Text"><Text/></Object><Object name="LeftText"><Text/></Object>
        <Object name="RightText"><Text/></Object><Object name="Slider"><Rectangle/></Object>
        <Object name="Touch"><Rectangle/><KyEmptyGraphicMono/></Object>)");
    KyOnOffBtn& onOff = *object.Get<KyOnOffBtn>();
    std::vector<bool> told;
    onOff.Init("Music", true, [&](bool isOn) { told.push_back(isOn); });
    stage.Run(0.3);
    EXPECT_THAT(object.GetAt<Rectangle>("Slider")->AnchoredPosition(), IsAbout(Vector2{63, 0}));
    Tap();
    stage.Run(0.3);
    EXPECT_THAT(told, testing::ElementsAre(false));
    EXPECT_THAT(object.GetAt<Rectangle>("Slider")->AnchoredPosition(), IsAbout(Vector2{160, 0}));
    EXPECT_EQ(object.GetAt<Text>("RightText")->GetColor(), onOff.m_OnTextColor);
    // A switch without its child objects must refuse to start.
    EXPECT_THROW(Make("<KyOnOffBtn/>").Get<KyOnOffBtn>()->Init("", true, {}), std::runtime_error);
}

// Rows are numbered from 1 but choices from 0, so Choose(1) takes the row told as row2. A choice
// is told before the closing.
TEST_F(Choices, ADropDownNumbersItsRowsAndReportsAChoiceOnce) {
    auto& dropDown = *Make(std::string(R"(<Image/><KyDropDown list="List"/>)") + dropDownList).Get<KyDropDown>();
    std::string told;
    dropDown.setItem = [&](SceneObject&, uint32_t number) { told += Format("row{0} ", number); };
    dropDown.onValueChange = [&](int32_t index) { told += Format("chose{0} ", index); };
    dropDown.mOnCancel = [&] { told += "closed "; };
    dropDown.SetOptions({"a"});
    dropDown.SetOptions({"a", "b"});
    // This replaces the earlier options. Three titles come with two pictures, and two rows are
    // made.
    dropDown.SetDropDownOptionDatas({"x", "y", "z"}, {nullptr, nullptr});
    for (const int32_t choice : {1, 0}) {
        dropDown.Open();
        dropDown.Choose(choice);
    }
    EXPECT_EQ(told, "row1 row2 chose1 closed row1 row2 chose0 closed ");
}

TEST_F(Choices, ADropDownsCompanionReportsTheTitle) {
    SceneObject& object = Make(std::string(R"(<Image/><DropDown list="List"/><KyDropDownControl/>)") + dropDownList);
    std::string told;
    object.Get<KyDropDownControl>()->SetOptions({"low", "high"});
    object.Get<KyDropDownControl>()->SetValueChangerCallback([&](const std::string& title) { told += title; });
    object.Get<DropDown>()->Choose(1);
    EXPECT_EQ(told, "high");
}

}  // namespace
