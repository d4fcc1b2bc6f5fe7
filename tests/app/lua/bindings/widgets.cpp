/*
 * Lets scripts fill scrolling lists through OnRefreshItem, once over several frames and once
 * without any.
 */
#include <gtest/gtest.h>

#include "app/kinds.h"
#include "support/app/script_bench.h"
#include "support/engine/stage.h"

TEST(BoundWidgets, AScriptFillsTheCellsOfAList) {
    Stage stage;
    // The kinds are added before the markup that names KyScrollView is read.
    VoApp::AddAllComponentKinds();
    stage.Make(R"(<Object name="Screen"><Rectangle/><Canvas/>
        <Object name="List"><Rectangle size="100 400"/><KyScrollView ItemPrefab="Cell" direction="Vertical"/>
            <Object name="Cell" active="false"><Rectangle/></Object>
        </Object></Object>)");
    ScriptBench scripts;
    scripts.Run(R"(
        filled = {}
        local list = Scene.Find('Screen/List'):Get('KyScrollView')
        list.OnRefreshItem = function(cell, index) table.insert(filled, cell.name .. ':' .. index) end
        list:RefreshCells(3, true))");
    stage.Frames(5);
    // Each cell is named after its index, and three cells are filled once each, in order.
    EXPECT_EQ(scripts.Text("table.concat(filled, ' ')"), "0:0 1:1 2:2");
}

TEST(BoundWidgets, AScriptRebuildsAListAtOnceAndCannotTakeACellsRectangle) {
    Stage stage;
    VoApp::AddAllComponentKinds();
    stage.Make(
        R"(<Object name="List"><Rectangle size="100 400"/><KyScrollDynamic ItemPrefab="Cell" direction="Vertical"/>
        <Object name="Cell" active="false"><Rectangle/></Object></Object>)");
    ScriptBench scripts;
    // No frame runs between this script and the check, so the cell must be filled within the calls
    // themselves.
    scripts.Run(R"(
        local list = Scene.Find('List'):Get('KyScrollDynamic')
        list.OnRefreshItem = function(cell) filled = cell end
        list:RefreshCells(1, true)
        list:Rebuild(2))");
    EXPECT_EQ(scripts.Text("filled.name"), "0");
    // The rectangle goes only together with its object, so a script that destroys it alone gets an
    // error.
    EXPECT_NE(scripts.ErrorOf("filled.rectangle:Destroy()").find("only be destroyed with its object"),
              std::string::npos);
}
