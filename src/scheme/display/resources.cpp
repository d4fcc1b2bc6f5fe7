#include "scheme/display/resources.h"

#include "base/paths.h"
#include "scheme/manager.h"

namespace VoScheme {
namespace {

void PathInside(const Cell& cell, std::string& field) {
    if (!StaysInside(cell.text)) cell.Refuse("a path that stays in its folder");
    field = cell.text;
}

}  // namespace

const Columns<SScpResLoad> SScpResLoad::columns = {
    {0, &SScpResLoad::nID},
    {1, &SScpResLoad::szName},
    {2, &SScpResLoad::nPathType, Between(VoResPathType::Resources, VoResPathType::Persistent)},
    {3, &SScpResLoad::szPathExtend, PathInside},
    {4, &SScpResLoad::szABName, PathInside},
    {5, &SScpResLoad::bSingle},
    {6, &SScpResLoad::szDependencies},
};

void SchemeResLoad::AddRow(SScpResLoad& row) {
    IResPathFinder* finder = SchemeManager::Instance().mResPathFinder;
    if (finder && !finder->SetPath(row)) throw CellError("an id that no other resource has", Format("{0}", row.nID));
}

}  // namespace VoScheme
