/*
 * Drives the chat, measured and arc lists, and the labels that curve with a list, through
 * simulated mouse input and frames, then compares where their cells land with sums worked out from
 * known row sizes. The list tests build through the fixture, which holds one list at a time and
 * destroys the old one first, so a reference from an earlier build ends with the next. Input comes
 * first, frames then let the list react, and places are read last, as distances from the middle of
 * a view that reaches from -200 to 200 on both axes.
 */
#include <random>
#include <set>

#include "base/log.h"
#include "base/text/enum_name.h"
#include "base/text/format.h"
#include "support/ui/widget_bench.h"
#include "ui/lists/arc_list.h"
#include "ui/lists/chat_list.h"
#include "ui/lists/measured_list.h"

namespace {

using namespace VoUI;

// Lists of 400 by 400 in the middle of the screen.
struct OtherLists : WidgetBench {
    // The product is taken before the remainder, so sizes run from 40 to 129 and neighbours
    // differ: rows 0 to 3 get 40, 77, 114 and 61. Expected places are summed from this function,
    // so it must depend on nothing but the row.
    static float SizeOfRow(int32_t row) { return static_cast<float>(40 + row * 37 % 90); }

    // The content is appended to shared markup, so a list finds its inactive prefab "Cell" beside
    // it, under a mask of 400 by 400. The result is valid until the next call.
    template <class List>
    List& MakeList(const std::string& content) {
        // There is nothing to destroy on the first call, or when a test has already destroyed its
        // list. The old list goes before the new one is made, so that two of them never lie under
        // the same mouse.
        if (m_last) m_last->DestroyNow();
        m_last = Make(
            R"(<Rectangle size="400"/><TouchArea/><RectMask/><Object name="Cell" active="false"><Rectangle/></Object>)" +
            content);
        return *m_last->Get<List>();
    }
    // Settings are attributes for the chat's own tag. A count of -1 leaves the end open, to be
    // found through the null that the callback returns. Rows are 10 apart because of mPadding,
    // which the sums in the tests add to each size.
    KyChatScrollView& MakeChat(const std::string& settings, int32_t count) {
        auto& list =
            MakeList<KyChatScrollView>(R"(<ScrollControl content="Rows"/><Object name="Rows"><Rectangle/></Object>
            <KyChatScrollView )" + settings +
                                       R"(><Prefab mItemPrefab="Cell" mPadding="10"/></KyChatScrollView>)");
        list.InitListView(count, [this, &list](int32_t row) -> KyChatViewItem* {
            // Null says that there is no such row. With a count of -1 this is what ends the list.
            if (row >= rowsThatExist) return nullptr;
            KyChatViewItem* item = list.NewListViewItem("Cell");
            item->Object().GetRectangle()->SetSize({SizeOfRow(row), SizeOfRow(row)});
            // Noted before onChatItem runs, since that may throw. The size is set earlier still,
            // so onChatItem can replace it with its own.
            measured.insert(row);
            if (onChatItem) onChatItem(item->Object());
            return item;
        });
        return list;
    }
    // Drags from the middle in five moves with a frame after each, then lets go while still
    // moving, so the list keeps a speed. A step of {0, 60} drags 300 upwards.
    void Fling(Vector2 step) {
        Vector2 point = middle;
        PlayerInput::PressMouse(point);
        for (int frame = 0; frame < 5; ++frame, stage.Frames())
            PlayerInput::MoveMouse(point += step);
        PlayerInput::ReleaseMouse(point);
    }
    // On the screen, counted from the middle of the list.
    Box PlaceOf(const SceneObject& cell) const { return cell.GetRectangle()->BoundsIn(canvas); }

    // Has to be set before MakeChat, because InitListView already asks for rows.
    int32_t rowsThatExist = INT32_MAX;
    // Rows that the callback has sized at least once. For the others a chat can only assume a
    // size, and the expected sums must do the same.
    std::set<int32_t> measured;
    // Looked up anew for each item, so a test may set it before MakeChat or change it on a living
    // list.
    std::function<void(SceneObject&)> onChatItem;

private:
    Handle<SceneObject> m_last;
};

// A chat knows the true size of a row only once it has been made, so jumps leave gaps of assumed
// sizes. The test keeps the same books beside the list and compares the two after each round.
TEST_F(OtherLists, AfterFlingsAndNewCountsAChatsRowsCoverTheViewAtTheirPlainSums) {
    const struct {
        const char* name;
        Axis axis;
        float sign;
    } arrangements[] = {{"TopToBottom", Vertical, -1},
                        {"BottomToTop", Vertical, 1},
                        {"LeftToRight", Horizontal, 1},
                        {"RightToLeft", Horizontal, -1}};
    // A fixed seed gives the same draws in each run, so a failing round can be repeated.
    std::mt19937 chance(7);
    for (const auto& [name, axis, sign] : arrangements) {
        // A new list has measured nothing yet. This must come before MakeChat, which already fills
        // the first rows.
        measured.clear();
        int32_t count = 1000;
        KyChatScrollView& list = MakeChat(Format("mArrangeType='{0}'", name), count);
        for (int round = 0; round < 30; ++round) {
            SCOPED_TRACE(Format("{0}, round {1}", name, round));
            // One draw serves as the row to jump to, the new count and the strength of the fling.
            // The steps run from -60 to 59, so the drag goes up to 300 either way.
            const auto draw = static_cast<int32_t>(chance() % 1000);
            if (round % 5 == 3) list.MovePanelToItemIndex(draw, 50);
            if (round % 7 == 6) list.SetListItemCount(count = 901 + draw % 99, false);
            // Moves along both axes at once, so the same fling serves vertical and horizontal
            // arrangements.
            Fling(Vector2{1, 1} * static_cast<float>(draw % 120 - 60));
            stage.Run(4);

            const auto& items = list.ShownItems();
            ASSERT_LT(items.size(), 25u);
            float sum = 0;
            // Rows before the first shown one count with their size and padding if they were
            // measured, otherwise with the default of 20. If row 3 is first and only 0 and 1 were
            // measured, it starts at 50 + 87 + 20 = 157.
            for (int32_t row = 0; row < items.front()->ItemIndex; ++row)
                sum += measured.contains(row) ? SizeOfRow(row) + 10 : 20;
            // Shown rows must follow each other without a gap. Each was made by the callback, so
            // from here on the true sizes apply.
            for (int32_t row = items.front()->ItemIndex; const auto& item : items) {
                ASSERT_EQ(item->ItemIndex, row);
                ASSERT_NEAR(sign * XY(item->Object().LocalPosition())[axis], sum, 0.01f);
                sum += SizeOfRow(row++) + 10;
            }
            // The first item lies at either end of the axis, depending on the arrangement, so both
            // corners of the last one are added to its box. The limits of 199 leave 1 for
            // rounding.
            Box covered = PlaceOf(items.front()->Object());
            covered.Include(PlaceOf(items.back()->Object()).Min());
            covered.Include(PlaceOf(items.back()->Object()).Max());
            ASSERT_LT(XY(covered.Min())[axis], -199);
            ASSERT_GT(XY(covered.Max())[axis], 199);
        }
    }
}

// Covers four cases in a row on one list: growing while the end is in view, growing while it is
// not, shrinking below the shown rows, and rows that are taller than the view.
TEST_F(OtherLists, AChatFollowsItsEndOnlyWhileThatIsInView) {
    KyChatScrollView& list = MakeChat("", 1);
    EXPECT_NEAR(PlaceOf(list.ShownItems().front()->Object()).Max().y, 200, 0.01f);
    for (int32_t count = 2; count <= 30; ++count, stage.Frames())
        list.SetListItemCount(count, false);
    EXPECT_NEAR(PlaceOf(list.GetShownItemByItemIndex(29)->Object()).Min().y, -200, 0.01f);

    // Pushes the end 11 below the view. The added row must then leave row 29 at -200 - 11 = -211
    // instead of pulling the list down to the new end.
    list.Object().Get<ScrollControl>()->ShiftContent({0, -11});
    list.SetListItemCount(31, false);
    stage.Frames(5);
    EXPECT_NEAR(PlaceOf(list.GetShownItemByItemIndex(29)->Object()).Min().y, -211, 0.01f);
    // Rows 0 to 11 with their gaps are 1052 long, more than the view, so the new last row can
    // still rest on the lower edge.
    list.SetListItemCount(12, false);
    EXPECT_NEAR(PlaceOf(list.GetShownItemByItemIndex(11)->Object()).Min().y, -200, 0.01f);
    list.SetListItemCount(0, false);
    stage.Frames();
    EXPECT_TRUE(list.Object().Find("Rows")->GetAllBelow<KyChatViewItem>().empty());

    // Rows that are longer than the list are shown from their start.
    onChatItem = [](SceneObject& cell) { cell.GetRectangle()->SetSize({40, 500}); };
    for (int32_t count = 1; count <= 3; ++count) {
        list.SetListItemCount(count, false);
        EXPECT_NEAR(PlaceOf(list.GetShownItemByItemIndex(count - 1)->Object()).Max().y, 200, 0.01f) << count;
    }
}

TEST_F(OtherLists, AChatIsNeverBlankInAFlingOnASlowPhone) {
    KyChatScrollView& list = MakeChat("", 500);
    // At 0.1 a frame this speed moves the content by up to 800, twice the height of the view. The
    // rows for the new place must therefore be there within the same frame, not one later.
    list.Object().Get<ScrollControl>()->mVelocity = {0, 8000};
    for (int frame = 0; frame < 10; ++frame) {
        stage.engine.Frame(0.1);
        EXPECT_LT(PlaceOf(list.ShownItems().back()->Object()).Min().y, -200);
    }
}

TEST_F(OtherLists, AChatWithoutACountEndsWhereTheScriptGivesNothing) {
    // Rows 0 to 19 exist. With their gaps they are 1900 long, so the end is 1500 away; the four
    // drags bring at most 1200 and the rest has to come from coasting.
    rowsThatExist = 20;
    KyChatScrollView& list = MakeChat("", -1);
    for (int round = 0; round < 4; ++round, stage.Run(3))
        Fling({0, 60});
    EXPECT_EQ(list.ShownItems().back()->ItemIndex, 19);
    EXPECT_NEAR(PlaceOf(list.ShownItems().back()->Object()).Min().y, -200, 1);
}

TEST_F(OtherLists, AChatsItemsAreRebuiltInPlace) {
    KyChatScrollView& list = MakeChat("", 100);
    // The offset counts down from the upper edge: 200 - 100 puts the top of row 50 at 100, where
    // each rebuild must leave it.
    list.MovePanelToItemIndex(50, 100);
    const auto topOf = [&](int32_t row) { return PlaceOf(list.GetShownItemByItemIndex(row)->Object()).Max().y; };
    const std::function<void()> rebuilds[] = {[&] { list.RefreshAllShownItem(); },
                                              [&] { list.RefreshItemByItemIndex(50); },
                                              [&] { list.OnItemPrefabChanged("Cell"); }};
    for (const auto& rebuild : rebuilds) {
        // A new id proves that the item was really made again and not just left alone.
        const int32_t id = list.GetShownItemByItemIndex(50)->ItemId;
        rebuild();
        EXPECT_NE(list.GetShownItemByItemIndex(50)->ItemId, id);
        EXPECT_NEAR(topOf(50), 100, 0.01f);
    }
    // The list learns of the new size through OnItemSizeChanged. Row 50 keeps its top at 100, so
    // row 51 starts at 100 - 200 - 10 = -110.
    list.GetShownItemByItemIndex(50)->Object().GetRectangle()->SetSize(Vertical, 200);
    list.OnItemSizeChanged(50);
    EXPECT_NEAR(topOf(51), -110, 0.01f);
}

// With scroll bar support the content spans all 1000 rows, about 20 for each unmeasured one;
// without it, it is far shorter. Switching must not move the row that is in view.
TEST_F(OtherLists, AChatsContentIsAsLongAsAllItemsOrAsThoseThatAreShown) {
    KyChatScrollView& list = MakeChat("", 1000);
    const Rectangle& content = *list.Object().GetAt<Rectangle>("Rows");
    list.MovePanelToItemIndex(500, 0);
    const float top = PlaceOf(list.GetShownItemByItemIndex(500)->Object()).Max().y;
    for (const bool supports : {false, true}) {
        list.SetSupportScrollBar(supports);
        stage.Frames(2);
        EXPECT_EQ(content.Size().y > 10'000, supports);
        EXPECT_NEAR(PlaceOf(list.GetShownItemByItemIndex(500)->Object()).Max().y, top, 0.01f);
    }
    const size_t count = list.ShownItems().size();
    // Larger distances make the list hold more rows around the view, smaller ones fewer. Both
    // calls take effect at once, without a frame.
    list.UpdateListView(1100, 1100, 1000, 1000);
    EXPECT_GT(list.ShownItems().size(), count + 10);
    list.UpdateListView(10, 10, 0, 0);
    EXPECT_LT(list.ShownItems().size(), count);

    // Without a known count there is no full length to show, so the list refuses scroll bar
    // support.
    list.SetListItemCount(-1, false);
    list.SetSupportScrollBar(true);
    EXPECT_FALSE(list.SupportScrollBar());
    EXPECT_EQ(list.ItemTotalCount(), -1);
}

// Both pivots are 0.5, so a snapped item has its centre on the centre of the view, at 0. The snap
// reports its end once.
TEST_F(OtherLists, AChatSnapsTheNearestItemToItsPivot) {
    KyChatScrollView& list = MakeChat("mItemSnapEnable='true' mViewPortSnapPivot='0.5' mItemSnapPivot='0.5'", 100);
    std::vector<int32_t> finished;
    list.mOnSnapItemFinished = [&](auto&, KyChatViewItem& item) { finished.push_back(item.ItemIndex); };
    Fling({0, 30});
    stage.Run(6);
    ASSERT_EQ(finished.size(), 1u);
    EXPECT_NEAR(PlaceOf(list.GetShownItemByItemIndex(finished[0])->Object()).center.y, 0, 0.2f);
    // No frame runs between these calls and the check, so the move has to be completed inside
    // FinishSnapImmediately.
    list.SetSnapTargetItemIndex(finished[0] + 2);
    list.FinishSnapImmediately();
    EXPECT_NEAR(PlaceOf(list.GetShownItemByItemIndex(finished[0] + 2)->Object()).center.y, 0, 0.2f);
}

// Unmeasured items are 20 long. Giving item 3 a size of 50 shifts what follows by 30: item 150
// starts at 3030 instead of 3000 and holds 3035. The total is then 5030, and a position beyond it
// yields index 0 at 0.
TEST(ChatPositions, FindTheItemAtAPosition) {
    KyChatItemPosMgr positions(20);
    positions.SetItemMaxCount(250);
    EXPECT_EQ(positions.GetItemPos(150), 3000);
    positions.SetItemSize(3, 50);
    EXPECT_EQ(positions.GetItemIndexAndPosAtGivenPos(3035), std::pair(150, 3030.0));
    EXPECT_EQ(positions.GetItemIndexAndPosAtGivenPos(5031), std::pair(0, 0.0));
    // Multiples of 0.1 have no exact binary form, so the sums carry rounding errors. The total
    // itself must still find the last item and not count as past the end.
    for (int32_t index = 0; index < 250; ++index)
        positions.SetItemSize(index, 0.1f * static_cast<float>(index));
    EXPECT_EQ(positions.GetItemIndexAndPosAtGivenPos(positions.TotalSize()).first, 249);
}

// The cells are named after their rows, so the names of the children tell which rows are there and
// in what order.
TEST_F(OtherLists, AMeasuredListRunsToItsEndAndItsRowsStayInOrder) {
    for (const Axis axis : {Vertical, Horizontal}) {
        auto& list = MakeList<KyScrollDynamic>(
            Format("<KyScrollDynamic ItemPrefab='Cell' Spacing='10' direction='{0}'/>", EnumName(axis)));
        list.OnRefreshItem = [](SceneObject& cell, int32_t row) {
            cell.GetRectangle()->SetSize({SizeOfRow(row), SizeOfRow(row)});
        };
        list.RefreshCells(40, true);
        stage.Run(2);
        const SceneObject& cells = list.mContent->Object();
        if (axis == Vertical) {
            EXPECT_EQ(cells.Children().back()->Name(), "39");
            EXPECT_NEAR(PlaceOf(*cells.Children().back()).Min().y, -200, 1);
        }
        for (const int32_t count : {40, 40, 12, 0}) {
            list.RefreshCells(count, false);
            Fling({-25, -25});
            stage.Run(4);
            ASSERT_EQ(cells.ChildCount() == 0, count == 0);
            // An empty content has no first child to read a row from, so the checks below must be
            // skipped.
            if (count == 0) break;
            EXPECT_LT(cells.ChildCount(), 25);
            for (int32_t row = std::stoi(cells.Child(0)->Name()); const auto& cell : cells.Children())
                EXPECT_EQ(cell->Name(), std::to_string(row++));
            EXPECT_LT(XY(PlaceOf(cells).Min())[axis], -195);
            EXPECT_GT(XY(PlaceOf(cells).Max())[axis], 195);
        }
    }
}

TEST_F(OtherLists, AMeasuredListAtItsEndStaysThereWhenItGetsShorter) {
    for (const Axis axis : {Vertical, Horizontal}) {
        auto& list =
            MakeList<KyScrollDynamic>(Format("<KyScrollDynamic ItemPrefab='Cell' direction='{0}'/>", EnumName(axis)));
        list.OnRefreshItem = [](SceneObject& cell, int32_t row) {
            cell.GetRectangle()->SetSize({SizeOfRow(row), SizeOfRow(row)});
        };
        list.RefreshCells(40, true);
        stage.Run(1);
        // A position of 1 is the end for both axes: the lower edge when vertical, the right one
        // when horizontal. Shortening by one row and then to 20 must leave the new last row on
        // that edge.
        list.SetNormalizedPosition(axis, 1);
        for (const int32_t count : {39, 20}) {
            list.RefreshCells(count, false);
            stage.Frames();
            const SceneObject& last = *list.mContent->Object().Children().back();
            EXPECT_EQ(last.Name(), std::to_string(count - 1));
            EXPECT_NEAR(axis == Vertical ? -PlaceOf(last).Min().y : PlaceOf(last).Max().x, 200, 1);
        }
    }
}

// Moves of 350 are nearly as long as the view. Five rows of 100 are dragged past their end and
// must come back; with 500 the drag passes about seven new rows.
TEST_F(OtherLists, AMeasuredListCoversTheViewAfterAQuickDrag) {
    auto& list = MakeList<KyScrollDynamic>("<KyScrollDynamic ItemPrefab='Cell'/>");
    int fills = 0;
    list.OnRefreshItem = [&](SceneObject& cell, int32_t) {
        ++fills;
        cell.GetRectangle()->SetSize({100, 100});
    };
    for (const int32_t count : {5, 500}) {
        list.RefreshCells(count, true);
        stage.Run(1);
        // Set back after the first fill, so that just the rows filled by the drag count.
        fills = 0;
        PlayerInput::PressMouse(middle);
        for (const float way : {350, 700}) {
            PlayerInput::MoveMouse(middle - Vector2{way, 0});
            stage.Frames();
        }
        EXPECT_LT(fills, 10) << "each row is filled once";
        PlayerInput::ReleaseMouse(middle - Vector2{700, 0});
        stage.Run(4);
        EXPECT_GT(PlaceOf(list.mContent->Object()).Max().x, 195);
    }
}

TEST_F(OtherLists, AMeasuredListStaysWhereItsBarOrTheWheelPutsIt) {
    auto& list = MakeList<KyScrollDynamic>(R"(<KyScrollDynamic ItemPrefab="Cell" direction="Vertical"/>)");
    // Made beside the list and not through MakeList, which would destroy the list.
    ScrollBar& bar = *Make("<Rectangle size='10'/><ScrollBar axis='Vertical'/>").Get<ScrollBar>();
    list.SetBar(Vertical, &bar);
    int fills = 0;
    list.OnRefreshItem = [&](SceneObject& cell, int32_t row) {
        ++fills;
        cell.GetRectangle()->SetSize({100, SizeOfRow(row)});
    };
    // Three rows are 40 + 77 + 114 = 231 long and fit in the view, so the bar's handle takes its
    // full length.
    list.RefreshCells(3, true);
    stage.Frames(3);
    EXPECT_EQ(bar.Size(), 1);
    list.RefreshCells(500, true);
    stage.Frames();
    EXPECT_TRUE(list.mContent->Object().Find("499")) << "it shows its last row first";

    // Gives the list a frame to react, then demands that neither the first row nor the content's
    // place changes at all while time runs on. Returns the first row.
    const auto settle = [&] {
        stage.Frames();
        const std::string first = list.mContent->Object().Child(0)->Name();
        const Vector2 place = list.mContent->AnchoredPosition();
        stage.Run(1);
        EXPECT_EQ(list.mContent->Object().Child(0)->Name(), first);
        EXPECT_EQ(list.mContent->AnchoredPosition(), place);
        return std::stoi(first);
    };
    // Counts across both the jump of the bar and the turn of the wheel, as settle() runs after
    // each. Filling the rows passed on the way to 250 would go far beyond 40.
    fills = 0;
    bar.SetValue(0.5f);
    const int32_t middleRow = settle();
    EXPECT_NEAR(middleRow, 250, 10);
    PlayerInput::MoveMouse(middle);
    PlayerInput::TurnWheel(-5);
    EXPECT_GT(settle(), middleRow);
    EXPECT_LT(fills, 40) << "the rows on the way aren't filled";

    // A refresh with true goes back to the start, unless the list rests at its end; then it shows
    // the new last row. Here it was in the middle, so row 0 comes first.
    list.RefreshCells(500, true);
    EXPECT_EQ(settle(), 0);
    EXPECT_NEAR(PlaceOf(*list.mContent->Object().Child(0)).Max().y, 200, 0.01f);
    bar.SetValue(1);
    stage.Frames();
    list.RefreshCells(501, true);
    settle();
    EXPECT_TRUE(list.mContent->Object().Find("500")) << "it rested at its end";
    list.mVelocity = {0, 300};
    list.RefreshCells(501, true);
    EXPECT_EQ(settle(), 0) << "it still moved";
}

// Runs the same input on a clamped and an elastic list and compares the first row and its top
// after each step. They start in the middle of 500 rows, far enough from both ends for these not
// to matter.
TEST_F(OtherLists, AClampedListMovesLikeAnElasticOneUpToItsEnd) {
    std::vector<std::pair<std::string, int64_t>> firstRows[2];
    for (const bool isClamped : {false, true}) {
        auto& list = MakeList<KyScrollDynamic>(Format(
            "<KyScrollDynamic ItemPrefab='Cell' direction='Vertical' ends='{0}'/>", isClamped ? "Clamped" : "Elastic"));
        list.OnRefreshItem = [](SceneObject& cell, int32_t row) {
            cell.GetRectangle()->SetSize({100, SizeOfRow(row)});
        };
        list.RefreshCells(500, true);
        list.SetNormalizedPosition(Vertical, 0.5f);
        for (const float step : {70, -20}) {
            Fling({0, step});
            stage.Run(4);
            // The first fling leaves the mouse 350 above the middle, outside the view, where the
            // wheel wouldn't reach the list.
            PlayerInput::MoveMouse(middle);
            PlayerInput::TurnWheel(step / 10);
            stage.Frames();
            const SceneObject& first = *list.mContent->Object().Child(0);
            firstRows[isClamped].emplace_back(first.Name(), std::lround(PlaceOf(first).Max().y));
        }
        list.mVelocity = {0, 90'000};
        stage.Run(1);
        EXPECT_NEAR(PlaceOf(*list.mContent->Object().Find("499")).Min().y, -200, 1);
        // Two rows are 40 + 77 = 117 long, less than the view, so they lie at the start and not at
        // the end.
        list.RefreshCells(2, false);
        stage.Run(1);
        EXPECT_NEAR(PlaceOf(*list.mContent->Object().Child(0)).Max().y, 200, 1);
    }
    EXPECT_EQ(firstRows[true], firstRows[false]);
}

// An arc reports a row through OnCenterItem once it has come to rest there, so the length of
// "centred" tells how many moves were completed.
TEST_F(OtherLists, AnArcComesToRestWithAnItemAtItsPivot) {
    auto& arc = MakeList<KyScrollRound>(R"(<KyScrollRound Radius="500" itemPrefab="Cell"/>)");
    std::vector<int32_t> filled, centred;
    arc.OnRefreshItem = [&](SceneObject&, int32_t row) { filled.push_back(row); };
    arc.OnCenterItem = [&](SceneObject&, int32_t row) { centred.push_back(row); };
    arc.SetTotal(200);
    const auto item = [&](int32_t row) { return arc.Object().Find("Offset/Content/" + std::to_string(row)); };
    EXPECT_EQ(filled.size(), 11u);
    EXPECT_THAT(item(5)->Position(), IsAbout(XYZ(middle)));

    Fling({0, 60});
    stage.Run(3);
    ASSERT_EQ(centred.size(), 1u);
    EXPECT_GT(centred[0], 6);
    EXPECT_LT(Distance(item(centred[0])->Position(), XYZ(middle)), 0.1f);
    EXPECT_LE(arc.Object().Find("Offset/Content")->ChildCount(), 12);

    // The finger rests before it lets go, and then stops a wheel that runs.
    for (const bool centersAtRest : {false, true}) {
        arc.centersAtRest = centersAtRest;
        PlayerInput::PressMouse(middle);
        PlayerInput::MoveMouse(middle + Vector2{0, 90});
        // Waiting with the button down uses up the speed of the drag, so the release starts no
        // run. Whether an item is centred then depends on centersAtRest alone.
        stage.Run(2);
        PlayerInput::ReleaseMouse(middle + Vector2{0, 90});
        stage.Run(1);
        EXPECT_EQ(centred.size(), centersAtRest ? 2u : 1u);
        Fling({0, 60});
        stage.Frames(10);
        PlayerInput::Click(middle);
        stage.Run(1);
        // Stops the test if a report is absent, since centred[2] is read after the loop.
        ASSERT_EQ(centred.size(), centersAtRest ? 3u : 1u);
    }
    EXPECT_LT(Distance(item(centred[2])->Position(), XYZ(middle)), 0.1f);

    // A script can stop it too.
    Fling({0, 60});
    stage.Frames(10);
    const SceneObject& wanted = *arc.Object().Find("Offset/Content")->Child(0);
    // Read now, while the cell still stands for this row.
    const int32_t wantedRow = std::stoi(wanted.Name());
    arc.OnCenter(wanted, 5);
    stage.Run(2);
    EXPECT_EQ(centred.size(), 4u);
    EXPECT_EQ(centred.back(), wantedRow);
    centred = {centred.back()};

    arc.OnCenter(*item(centred[0] + 3), 5);
    stage.Frames(2);
    // The move to the third row further on has had two frames and isn't done. Its report must not
    // come, so "centred" keeps its single entry.
    arc.SetTotal(1);
    stage.Run(1);
    EXPECT_EQ(centred.size(), 1u) << "a new total ends the move";
    EXPECT_EQ(arc.Object().Find("Offset/Content")->ChildCount(), 1);
}

// Tries 4 kinds of list with 8 deeds, each in the first, third and thirteenth fill, 96 cases in
// all. A case passes if the deed was done and no error was logged.
TEST_F(OtherLists, ACallbackMayDestroyAnythingAndChangeTheCount) {
    Handle<SceneObject> list, previous;
    std::function<void(int32_t)> setCount;
    std::function<void(SceneObject&)> fill;
    // Calls whatever "fill" holds at that moment, so one wrapper serves each case.
    const auto fillCell = [&](SceneObject& cell, int32_t) { fill(cell); };
    const auto makeMeasured = [&](const char* direction) {
        auto& rows =
            MakeList<KyScrollDynamic>(Format("<KyScrollDynamic ItemPrefab='Cell' direction='{0}'/>", direction));
        list = rows.Object();
        rows.OnRefreshItem = fillCell;
        // Holds a plain reference, which ends with the list. The next make() replaces it before it
        // is called again.
        setCount = [&rows](int32_t count) { rows.RefreshCells(count, false); };
    };
    const std::pair<const char*, std::function<void()>> kinds[] = {
        {"vertical", [&] { makeMeasured("Vertical"); }},
        {"horizontal", [&] { makeMeasured("Horizontal"); }},
        {"arc",
         [&] {
             auto& arc = MakeList<KyScrollRound>("<KyScrollRound Radius='500' itemPrefab='Cell'/>");
             list = arc.Object();
             arc.OnRefreshItem = fillCell;
             setCount = [&arc](int32_t count) { arc.SetTotal(count); };
         }},
        {"chat", [&] {
             KyChatScrollView& chat = MakeChat("mItemSnapEnable='true'", 0);
             list = chat.Object();
             // This copies "fill", unlike the wrapper above, so "fill" has to be set before make()
             // runs.
             onChatItem = fill;
             setCount = [&chat](int32_t count) { chat.SetListItemCount(count, false); };
         }}};
    const std::pair<const char*, std::function<void(SceneObject&)>> deeds[] = {
        {"destroy the list", [&](SceneObject&) { list->Destroy(); }},
        {"destroy the list at once", [&](SceneObject&) { list->DestroyNow(); }},
        {"destroy the content", [](SceneObject& cell) { cell.Parent()->Destroy(); }},
        {"destroy the cell", [](SceneObject& cell) { cell.Destroy(); }},
        {"destroy the cell before",
         [&](SceneObject&) {
             if (previous) previous->Destroy();
         }},
        {"hide the list", [&](SceneObject&) { list->SetActive(false); }},
        {"count 0", [&](SceneObject&) { setCount(0); }},
        {"count 3", [&](SceneObject&) { setCount(3); }}};

    int callsLeft = 0;
    for (const auto& [kind, make] : kinds) {
        for (const auto& deed : deeds) {
            for (const int call : {1, 3, 13}) {
                const size_t errors = TRACE::ErrorCount();
                callsLeft = call;
                fill = [&](SceneObject& cell) {
                    // The count passes 0 once, so fills caused by the deed itself don't repeat it.
                    // "previous" is updated afterwards, so the deed still sees the cell of the
                    // fill before.
                    if (--callsLeft == 0) deed.second(cell);
                    previous = cell;
                };
                make();
                setCount(500);
                stage.Frames(8);
                for (const float step : {150, -150}) {
                    // Goes along both axes, once there and once back, by 750 each. That is more
                    // than the view, so new rows must be filled even for call 13.
                    Fling({-step, step});
                    stage.Frames(15);
                }
                // Catches a case that proves nothing because its deed was never reached.
                EXPECT_LE(callsLeft, 0) << kind << ": " << deed.first << " in call " << call;
                EXPECT_EQ(TRACE::ErrorCount(), errors) << kind << ": " << deed.first << " in call " << call;
            }
        }
    }
}

// The callback throws after it got its item and before it returned it. The error must not leave
// MakeChat, and the item must end up inactive under "Rows", without another one for each further
// frame.
TEST_F(OtherLists, AChatTakesBackTheItemOfAScriptThatFails) {
    onChatItem = [](SceneObject&) { throw std::runtime_error("the script fails"); };
    KyChatScrollView& list = MakeChat("", 5);
    stage.Frames(3);
    EXPECT_EQ(list.Object().Find("Rows")->ChildCount(), 1);
    EXPECT_FALSE(list.Object().Find("Rows")->Child(0)->IsActive());
}

TEST_F(OtherLists, ARefreshOfAnArcNeitherNestsNorOutlivesItsTotal) {
    auto& arc = MakeList<KyScrollRound>(R"(<KyScrollRound Radius="500" itemPrefab="Cell"/>)");
    arc.SetTotal(200);
    std::vector<int32_t> filled;
    // Set after the first SetTotal, so just the refresh below is recorded. A nested refresh would
    // give row 0 twice in a row; instead row 1 follows. The new total then ends that pass and
    // fills its single row 0.
    arc.OnRefreshItem = [&](SceneObject&, int32_t row) {
        filled.push_back(row);
        if (filled.size() == 1) arc.OnRefresh();
        if (filled.size() == 2) arc.SetTotal(1);
    };
    arc.OnRefresh();
    EXPECT_THAT(filled, testing::ElementsAre(0, 1, 0));
}

// The Dial's label lies on a circle of radius 100 around x = -50. At y = -60 the circle is
// sqrt(100² - 60²) = 80 to the right, so x is -50 + 80 = 30, and the label points along (80, -60)
// / 100 = (0.8, -0.6). The Picker is at 100, halfway to the upper edge.
TEST_F(OtherLists, LabelsCurveByTheirPlaceInTheList) {
    canvas.SetName("UIRoot");
    SceneObject& list = Make(R"(<Rectangle size="400"/>
        <Object name="Picker"><Rectangle position="0 100"/><Image/><KyScrollViewLabelLayoutMono mScrollView=".." graphic="."/>
            <Object name="Label"><Rectangle/></Object></Object>
        <Object name="Dial"><Rectangle position="0 -60"/><KyScrollViewLabelRotateLayoutMono mScrollView=".." circlePoint="-50 0" r="100"/>
            <Object name="Label"><Rectangle/></Object></Object>)");
    stage.Frames(2);
    EXPECT_NEAR(list.GetAt<Graphic>("Picker")->GetColor().g, 0.75f, 1e-4f);
    EXPECT_NEAR(list.Find("Picker")->LocalScale().x, 0.9f, 1e-4f);
    EXPECT_THAT(list.GetAt<Rectangle>("Picker/Label")->AnchoredPosition(), IsAbout(Vector2{11.1f, 0}));
    EXPECT_THAT(list.GetAt<Rectangle>("Dial/Label")->AnchoredPosition(), IsAbout(Vector2{30, 0}));
    EXPECT_THAT(list.Find("Dial/Label")->Right(), IsAbout(Vector3{0.8f, -0.6f, 0}));
    // At 101 the Dial is beyond the radius of 100. The circle has no point at that height, so the
    // label is hidden.
    list.GetAt<Rectangle>("Dial")->SetAnchoredPosition({0, 101});
    stage.Frames();
    EXPECT_FALSE(list.Find("Dial/Label")->IsActive());
}

}  // namespace
