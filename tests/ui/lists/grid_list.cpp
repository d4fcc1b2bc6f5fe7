/*
 * Tests a scrolling list that keeps cells only for the rows near its view and gives them to other
 * rows as it moves. Each cell's object is named after its row, so RowsOf can read from the scene
 * which rows exist and in what order. The tests scroll by mouse, wheel, scroll bar or a call,
 * change the number of rows at awkward moments, and let time pass before they look. Rows are 100
 * apart and the view is 400 long, which gives most of the expected numbers.
 */
#include "ui/lists/grid_list.h"

#include <gmock/gmock.h>

#include "base/text/format.h"
#include "support/engine/player_input.h"
#include "support/engine/stage.h"
#include "ui/kinds.h"

namespace {

using namespace VoUI;
using namespace PlayerInput;

// A list of 400 by 400 in the middle of the screen, with cells of 90 and gaps of 10.
struct GridList : testing::Test {
    GridList() { stage.engine.AddComponentKinds(UIComponents()); }
    // Clears the scene first, so a list from an earlier call is gone and references to it must not
    // be used any more.
    KyScrollView& Make(const std::string& settings) {
        stage.scene.Clear();
        return *stage
                    .Make(R"(<Object><Canvas/><Object><Rectangle size="400"/><TouchArea/><RectMask/>
            <KyScrollView ItemPrefab="Cell" ItemSize="90" Spacing="10" )" +
                          settings + R"(/>
            <Object name="Cell" active="false"><Rectangle/></Object>
        </Object></Object>)")
                    .GetBelow<KyScrollView>();
    }
    static std::vector<int> RowsOf(const KyScrollView& list) {
        std::vector<int> rows;
        for (const auto& cell : list.mContent->Object().Children())
            rows.push_back(std::stoi(cell->Name()));
        return rows;
    }
    // Moves the mouse for five frames and lets go without a pause, so that the list keeps its
    // speed.
    void Fling(Vector2 step) {
        Vector2 point{640, 360};
        PressMouse(point);
        for (int frame = 0; frame < 5; ++frame, stage.Frames())
            MoveMouse(point += step);
        ReleaseMouse(point);
    }

    Stage stage;
};

// The moves and counts are random, so the checks are rules that must hold in any state, and the
// trace names the settings and the round.
TEST_F(GridList, AfterFlingsAndNewCountsItsRowsFollowEachOtherAndCoverTheView) {
    for (const char* settings :
         {"direction='Vertical'", "direction='Horizontal'", "direction='Vertical' IsGrid='true'"}) {
        KyScrollView& list = Make(settings);
        int count = 100000;
        list.RefreshCells(count, true);
        for (int round = 0; round < 25; ++round) {
            SCOPED_TRACE(testing::Message() << settings << ", round " << round);
            // The step goes left and up at once, so the same fling drives a horizontal and a
            // vertical list towards later rows. The range leans to positive steps, which carries
            // the list away from its start.
            const float step = Chance::Between(-40, 70);
            Fling({-step, step});
            stage.Frames(Chance::Integer(0, 60));
            if (round % 3 == 2) count = std::array{0, 3, 17, 40, 100000}[Chance::Integer(0, 5)];
            // Both ways of giving a count take turns.
            round % 2 == 0 ? list.RefreshCells(count, false) : list.OnRefreshTotal(count);
            stage.Run(6);

            const std::vector<int> rows = RowsOf(list);
            ASSERT_EQ(rows.empty(), count == 0);
            // However many rows there are, only a few cells may exist.
            ASSERT_LE(rows.size(), list.IsGrid ? 40 : 10);
            for (size_t index = 0; index < rows.size(); ++index)
                ASSERT_TRUE(rows[index] == rows.front() + static_cast<int>(index) && rows[index] < count);
            const Box content = list.mContent->BoundsIn(list.Object());
            // If every row has a cell, the rows may be too few to fill the view. Otherwise they
            // must reach both of its edges, at -200 and 200, to within one unit.
            if (std::ssize(rows) == count) continue;
            ASSERT_LT(XY(content.Min())[list.direction], -199);
            ASSERT_GT(XY(content.Max())[list.direction], 199);
        }
    }
}

TEST_F(GridList, ComesToRestWithACellInItsCentreOnce) {
    for (const char* direction : {"Vertical", "Horizontal"}) {
        for (const char* loops : {"true", "false"}) {
            KyScrollView& list =
                Make(Format("direction='{0}' IsItemLoop='{1}' IsCenterOnChild='true'", direction, loops));
            SCOPED_TRACE(Format("{0} {1}", direction, loops));
            std::vector<Handle<SceneObject>> centred;
            list.RefreshCells(7, true);
            stage.Run(1);
            // IsItemLoop serves as the index here. A looping list is checked by its second cell,
            // which must follow the first modulo 7; the other list must begin with row 0.
            EXPECT_EQ(RowsOf(list).at(list.IsItemLoop), list.IsItemLoop ? (RowsOf(list).front() + 1) % 7 : 0);
            list.OnCenterItem = [&](SceneObject& cell, int32_t) { centred.emplace_back(cell); };
            Fling({-6, 6});
            stage.Run(5);
            // The slow end of a fling must report the centred cell once and not in every frame.
            ASSERT_EQ(centred.size(), 1);
            EXPECT_LT(Distance(PointOn(*centred.front()), Vector2{640, 360}), 0.5f);

            // The last cell of a list with ends can't get there.
            Fling({-80, 80});
            stage.Run(6);
            // The count goes on from the first fling, so this is one more report.
            EXPECT_EQ(centred.size(), 2);
        }
    }
}

TEST_F(GridList, MovesToARowAndAsksForMoreNearTheEndEvenIfTheAnswerComesAtOnce) {
    KyScrollView& list = Make("direction='Vertical'");
    int requests = 0;
    list.OnGetMoreData = [&] { ++requests; };
    list.OnRefreshItem = [&](SceneObject&, int32_t row) {
        // The answer comes while row 29 is being refreshed. The exchange takes the callback off
        // the list before the total grows to 60, so this happens only once.
        if (row == 29) list.OnRefreshTotal(std::exchange(list.OnRefreshItem, nullptr) ? 60 : 0);
    };
    list.RefreshCells(30, true);
    stage.Run(0.5);
    // Row 30 doesn't exist yet when the move starts; the last one is 29. On its way the list must
    // ask for more exactly once.
    list.TopIndex(30, 1);
    stage.Run(2);
    EXPECT_EQ(requests, 1);
    EXPECT_GT(RowsOf(list).back(), 29);
    list.TopIndex(0, 0.5f);
    stage.Run(4);
    EXPECT_EQ(RowsOf(list).front(), 0);
}

TEST_F(GridList, EndsAtTheRowItIsSentToInALongListAndOnASlowPhone) {
    for (const char* settings : {"direction='Vertical'", "direction='Horizontal'", "direction='Vertical' IsGrid='true'",
                                 "direction='Vertical' IsItemLoop='true'"}) {
        for (const double frameLength : {1.0 / 60, 0.1}) {
            KyScrollView& list = Make(settings);
            list.RefreshCells(500, true);
            for (const int row : {250, 350, 0, 100}) {
                SCOPED_TRACE(testing::Message() << settings << ", row " << row << ", frames of " << frameLength);
                // The second argument acts as a rate and not as a duration: with 4 the move is
                // over within the 0.3 seconds that follow. With frames of 0.1 that leaves just
                // three steps for hundreds of rows.
                list.TopIndex(row, 4);
                for (double time = 0; time < 0.3; time += frameLength)
                    stage.engine.Frame(frameLength);
                const SceneObject* cell = list.mContent->Object().Find(std::to_string(row));
                ASSERT_TRUE(cell);
                // The row must be in view, though not always at the top, since the last rows can't
                // get there. The speed must be zero, or the list would drift on.
                EXPECT_TRUE(list.GetRectangle().LocalRect().Contains(XY(list.Object().ToLocal(cell->Position()))));
                EXPECT_EQ(list.mVelocity, Vector2{});
            }
        }
    }
}

TEST_F(GridList, ALoopingListStandsStillOnceItIsFilled) {
    KyScrollView& list = Make("direction='Vertical' IsItemLoop='true'");
    list.RefreshCells(7, true);
    const Vector2 place = PointOn(*list.mContent->Object().Find("1"));
    stage.Run(1);
    // The places are compared exactly, so even a slight drift fails.
    EXPECT_EQ(PointOn(*list.mContent->Object().Find("1")), place);
}

TEST_F(GridList, ALoopingListThatWasEmptyHasNoStart) {
    KyScrollView& list = Make("direction='Vertical' IsItemLoop='true'");
    // The count passes through 0 without a reset, and the list must still loop when rows come
    // back.
    for (const int count : {7, 0, 7}) {
        list.RefreshCells(count, false);
        stage.Frames();
    }
    const std::vector<int> before = RowsOf(list);
    // This pulls towards the rows before the first. A list with a start would spring back and show
    // the same rows.
    Fling({0, -20});
    stage.Run(2);
    EXPECT_NE(RowsOf(list), before);
}

TEST_F(GridList, AScrollBarCanBeSetLater) {
    KyScrollView& list = Make("direction='Vertical' wheelStep='100'");
    ScrollBar& bar = *stage.Make("<Object><Rectangle/><ScrollBar axis='Vertical'/></Object>", list.Object().Parent())
                          .Get<ScrollBar>();
    list.RefreshCells(4, true);
    list.SetBar(Vertical, &bar);
    stage.Frames();
    // Four rows take 390 of the 400, so all of them fit and the bar is full. That is also why
    // AutoHide hides it.
    EXPECT_EQ(bar.Size(), 1);
    list.SetVisibilityOfBar(Vertical, BarVisibility::AutoHide);
    stage.Frames();
    EXPECT_FALSE(bar.Object().IsActive());

    list.RefreshCells(500, true);
    stage.Frames();
    EXPECT_TRUE(bar.Object().IsActive());
    bar.SetValue(0.5f);
    // 500 rows are 49990 long, so half of the way is (49990 - 400) / 2 = 24795. That shows rows
    // 247 to 251.
    EXPECT_THAT(RowsOf(list), testing::Contains(250));
    // Each notch leaves cells where others have stood.
    MoveMouse({640, 360});
    for (int notch = 0; notch < 5; ++notch) {
        const float before = bar.Value();
        TurnWheel(-1);
        stage.Frames();
        EXPECT_GT(bar.Value(), before);
    }

    list.SetBar(Vertical, nullptr);
    // The bar is no longer tied to the list, so moving it must leave the list where it is.
    bar.SetValue(0);
    EXPECT_GT(RowsOf(list).front(), 240);
}

TEST_F(GridList, AResetShowsTheFirstRowWhole) {
    // Six rows are only a little longer than the view, while a hundred leave most rows without a
    // cell.
    for (const int count : {100, 6}) {
        KyScrollView& list = Make("direction='Vertical'");
        list.RefreshCells(count, true);
        stage.Frames(5);
        Fling({0, 20});
        // The reset comes while the list is still moving from the fling, and that motion must not
        // carry on.
        list.RefreshCells(count, true);
        stage.Run(1);
        const SceneObject& first = *list.mContent->Object().Child(0);
        EXPECT_EQ(first.Name(), "0");
        // The top edge of the view is 200 above the screen's centre at 360.
        EXPECT_NEAR(PointOn(first, {0.5f, 1}).y, 560, 0.1f);
    }
}

TEST_F(GridList, ShowsAllRowsThatFitAfterSomeCameInTheMiddleOfADrag) {
    KyScrollView& list = Make("direction='Horizontal'");
    list.RefreshCells(1, true);
    stage.Frames();
    PressMouse({640, 360});
    for (const float x : {600, 200}) {
        MoveMouse({x, 360});
        stage.Frames();
    }
    // The second row arrives while the mouse still holds the list pulled far to the left. After
    // the release both rows fit and must both be there.
    list.RefreshCells(2, false);
    ReleaseMouse({200, 360});
    stage.Run(3);
    EXPECT_THAT(RowsOf(list), testing::ElementsAre(0, 1));
}

// The component clears the list from its own OnDestroy, when the scene is already being taken
// down. No cell may be refreshed then.
TEST_F(GridList, CanBeClearedWhileItsScreenIsDestroyed) {
    struct Clearer : Component {
        void OnDestroy() override { Object().Get<KyScrollView>()->ClearCells(); }
    };
    KyScrollView& list = Make("direction='Vertical'");
    list.RefreshCells(30, true);
    list.Object().Add<Clearer>();
    int refreshes = 0;
    list.OnRefreshItem = [&](SceneObject&, int32_t) { ++refreshes; };
    stage.scene.Clear();
    EXPECT_EQ(refreshes, 0);
}

TEST_F(GridList, TakesANewTotalWhileItIsHidden) {
    for (const int total : {0, 2}) {
        KyScrollView& list = Make("direction='Vertical'");
        list.RefreshCells(30, true);
        // The list stands at its end when the total drops, so its old place lies beyond the new
        // rows. When it is shown again it must start from row 0.
        list.TopIndex(30, 1);
        stage.Run(2);
        list.Object().SetActive(false);
        list.OnRefreshTotal(total);
        list.Object().SetActive(true);
        stage.Run(2);
        EXPECT_EQ(RowsOf(list), total == 0 ? std::vector<int>{} : std::vector({0, 1}));
    }
}

TEST_F(GridList, WhatACallbackAskedForDoesNotUndoALaterClear) {
    KyScrollView& list = Make("direction='Vertical'");
    // Every refresh asks for a new total, so a request may still be waiting when the list is
    // cleared. It must not bring rows back in a later frame.
    list.OnRefreshItem = [&](SceneObject&, int32_t) { list.OnRefreshTotal(60); };
    list.RefreshCells(30, true);
    list.ClearCells();
    stage.Frames(2);
    EXPECT_THAT(RowsOf(list), testing::IsEmpty());
}

TEST_F(GridList, AMoveToARowHoldsBackACentering) {
    KyScrollView& list = Make("direction='Vertical'");
    list.RefreshCells(8, true);
    stage.Frames(5);
    std::vector<int> centred;
    list.OnCenterItem = [&](SceneObject&, int32_t row) { centred.push_back(row); };
    list.TopIndex(8, 1);
    // The move to the end is still under way when the centring is asked for. After 0.9 seconds the
    // list must be near its end with nothing centred; only then does row 4 get its turn, and it is
    // reported once.
    list.OnCenterIndex(4, 4);
    stage.Run(0.9);
    EXPECT_GT(list.NormalizedPosition(Vertical), 0.8f);
    EXPECT_THAT(centred, testing::IsEmpty());
    stage.Run(1);
    EXPECT_THAT(centred, testing::ElementsAre(4));
}

}  // namespace
