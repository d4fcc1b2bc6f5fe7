/*
 * Normalizes and checks the paths of the resource table, then registers its rows with the path
 * finder. A bad path is logged when its cell is read, and AddRow later leaves out the row.
 */
#include "scheme/display/resources.h"

#include <algorithm>

#include "base/paths.h"
#include "scheme/manager.h"

namespace VoScheme {
namespace {

// Some write ddab/ui as /ddab/ui, and others with backslashes.
void PathInside(const Cell& cell, std::string& field) {
    field = cell.text;
    std::ranges::replace(field, '\\', '/');
    field.erase(0, field.find_first_not_of('/'));
    if (!StaysInside(field)) cell.Report("a path that stays in its folder");
}

}  // namespace

const Columns<SScpResLoad> SScpResLoad::columns = {
    {0, &SScpResLoad::nID},
    {1, &SScpResLoad::szName},
    {2, &SScpResLoad::nPathType, Among(VoResPathType::Resources, VoResPathType::Max)},
    {3, &SScpResLoad::szPathExtend, PathInside},
    {4, &SScpResLoad::szABName, PathInside},
    {5, &SScpResLoad::bSingle},
    {6, &SScpResLoad::szDependencies},
};

void SchemeResLoad::AddRow(SScpResLoad& row) {
    // Report only logs, so a row with a bad path still gets here. It must not reach the finder.
    if (!StaysInside(row.szPathExtend) || !StaysInside(row.szABName)) return;
    IResPathFinder* finder = SchemeManager::Instance().mResPathFinder;
    // Without a finder the row is passed over silently.
    if (finder && !finder->SetPath(row)) throw CellError("an id that no other resource has", Format("{0}", row.nID));
}

}  // namespace VoScheme
