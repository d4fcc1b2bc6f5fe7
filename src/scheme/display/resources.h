#pragma once

#include "scheme/display/res_path_finder.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// Where a resource lies.
struct SScpResLoad {
    uint32_t nID = 0;
    std::string szName;  // its name in the bundle, or the name of a built-in resource
    VoResPathType nPathType = VoResPathType::Resources;
    std::string szPathExtend;  // the folder of the bundle
    std::string szABName;      // the bundle
    bool bSingle = false;      // nothing else will be loaded from the bundle
    std::string szDependencies;

    static const Columns<SScpResLoad> columns;
};

// This table keeps no rows: it passes each one to IResPathFinder::SetPath.
class SchemeResLoad : public Table<SchemeID::ResLoad, SScpResLoad> {
protected:
    void AddRow(SScpResLoad& row) override;
    void Finish() override { m_DataList = {}; }
};

}  // namespace VoScheme
