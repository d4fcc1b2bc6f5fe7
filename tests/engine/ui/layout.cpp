/*
 * Checks that containers put their children in the right places, follow changes, and then stop
 * working until something changes again. Positions are compared as whole numbers measured from the
 * container's top left. The last test registers a callback that changes the layout while it is
 * running and has it updated on the spot.
 */
#include <gmock/gmock.h>

#include "engine/ui/layout/containers.h"
#include "support/engine/allocations.h"
#include "support/engine/near.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;
using testing::ElementsAre;

// Left, top, width and height, from the parent's top left.
using Frame = std::array<long, 4>;

// Box and rectangle have y pointing up, so the distance from the top is the difference of the two
// upper edges. Inactive children are left out, and rounding lets the results be compared exactly.
std::vector<Frame> FramesIn(const SceneObject& container) {
    std::vector<Frame> frames;
    const Rect& outer = container.GetRectangle()->LocalRect();
    for (const auto& child : container.Children()) {
        const Box box = child->GetRectangle()->BoundsIn(container);
        if (!child->IsActive()) continue;
        frames.push_back({std::lround(box.Min().x - outer.min.x), std::lround(outer.Max().y - box.Max().y),
                          std::lround(box.Size().x), std::lround(box.Size().y)});
    }
    return frames;
}

TEST(Containers, PlaceTheirCells) {
    // The rectangles are 50 by 20, 30 by 40 and 10 by 10, in a container of 300 by 200. Expanding
    // shares the spare 300 - 90 = 210 as 70 for each cell, so the second starts at 50 + 70 = 120.
    // Controlled widths start from the preferred 80, 20 and 0, and the flexible cell takes the
    // remaining 200.
    const std::pair<std::string, std::vector<Frame>> cases[] = {
        {R"(<LineLayout spacing="10" padding="1 2 3 4"/>)", {{1, 4, 50, 20}, {1, 34, 30, 40}, {1, 84, 10, 10}}},
        {R"(<LineLayout axis="Horizontal" alignment="1 0.5"/>)",
         {{210, 90, 50, 20}, {260, 80, 30, 40}, {290, 95, 10, 10}}},
        {R"(<LineLayout axis="Horizontal" expandsWidth="true"/>)",
         {{0, 0, 50, 20}, {120, 0, 30, 40}, {220, 0, 10, 10}}},
        {R"(<LineLayout axis="Horizontal" controlsWidth="true" controlsHeight="true" expandsHeight="true"/>)",
         {{0, 0, 80, 200}, {80, 0, 220, 200}, {300, 0, 0, 200}}},
        {R"(<LineLayout controlsHeight="true"/>)", {{0, 0, 50, 150}, {0, 150, 30, 50}, {0, 200, 10, 0}}},
        {R"(<GridLayout count="2" cellSize="60 50" spacing="5"/>)", {{0, 0, 60, 50}, {65, 0, 60, 50}, {0, 55, 60, 50}}},
        {R"(<GridLayout axis="Vertical" count="0" cellSize="60 100"/>)",
         {{0, 0, 60, 100}, {0, 100, 60, 100}, {60, 0, 60, 100}}},
    };
    for (const auto& [container, frames] : cases) {
        Stage stage;
        // The inactive child must not take up room or a cell, and the odd pivot of the next one
        // must not shift its place.
        SceneObject& object = stage.Make(R"(<Object><Rectangle size="300 200"/>)" + container + R"(
            <Object><Rectangle size="50 20"/><LayoutSize least="0 100" preferred="80 300"/></Object>
            <Object active="false"><Rectangle/></Object>
            <Object><Rectangle size="30 40" pivot="1 0"/><LayoutSize preferred="20 200" flexible="1 -1"/></Object>
            <Object><Rectangle size="10"/></Object>
        </Object>)");
        stage.Frames();
        EXPECT_EQ(FramesIn(object), frames) << container;
    }
}

TEST(Containers, FollowEachChangeAndThenRest) {
    Stage stage;
    SceneObject& list = stage.Make(R"(<Object><Canvas inWorld="true"/><LineLayout/><ContentFitter height="Preferred"/>
        <Object name="Row"><Rectangle/><LineLayout padding="5"/><ContentFitter height="Preferred"/><Image/>
            <Object name="Cell"><Rectangle size="10"/><Image/></Object>
        </Object>
    </Object>)");
    const auto heightAfter = [&](auto change) {
        change();
        stage.Frames();
        return list.GetRectangle()->Size().y;
    };
    SceneObject& row = *list.Find("Row");
    // A cell of 10 with a padding of 5 above and below makes 20. The steps build on each other:
    // with the cell at 30 a row is 40, a copy doubles that, hiding one cell leaves 10 + 40, and
    // destroying that row leaves the copy's 40.
    EXPECT_EQ(heightAfter([] {}), 20);
    EXPECT_EQ(heightAfter([&] { row.GetAt<Rectangle>("Cell")->SetSize(Vertical, 30); }), 40);
    EXPECT_EQ(heightAfter([&] { stage.scene.Instantiate(row, &list); }), 80);
    EXPECT_EQ(heightAfter([&] { row.Find("Cell")->SetActive(false); }), 50);
    EXPECT_EQ(heightAfter([&] { row.Destroy(); }), 40);

    // Lets the last change settle, so that the counts start from a layout at rest.
    stage.Frames(2);
    const uint32_t layouts = TheLayout().Count();
    const size_t allocations = AllocationCount();
    stage.Frames(5);
    EXPECT_EQ(AllocationCount(), allocations);
    EXPECT_EQ(TheLayout().Count(), layouts);
}

// Adds a cell and has it laid out from inside its callback, as a recycled list does.
class Refiller : public Component, public IAfterLayout {
public:
    std::vector<float> heights;

private:
    void OnEnable() override { TheLayout().CallAfterLayout(*this); }
    void OnAfterLayout() override {
        EXPECT_TRUE(TheLayout().IsRunning());
        if (heights.empty()) TheLayout().CallAfterLayout(*this);
        TheScene().Create("Cell", &Object()).Add<Rectangle>();
        // Without this nested update the height read next would not include the new cell. Each
        // cell adds 100, hence 100 and then 200.
        TheLayout().Update();
        heights.push_back(Object().GetRectangle()->Size().y);
    }
};

TEST(Containers, CanBeLaidOutFromInsideACallback) {
    Stage stage;
    const Refiller& refiller =
        stage.Make(R"(<Object><LineLayout/><ContentFitter height="Least"/></Object>)").Add<Refiller>();
    stage.Frames();
    EXPECT_THAT(refiller.heights, ElementsAre(100, 200));
}

}  // namespace
