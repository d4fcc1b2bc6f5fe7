#pragma once

#include "scheme/table.h"

namespace VoScheme {

// The parts of random display names.
struct SScpDummyName {
    uint32_t nID = 0;
    std::string sHead;
    std::string sBody;
    std::string sTail;

    static const Columns<SScpDummyName> columns;
};

class SchemeDummyName : public TableByIndex<SchemeID::DummyName, SScpDummyName> {
public:
    // A new name, each of its parts from another row. Row 0 holds none.
    std::string Get() const;
};

}  // namespace VoScheme
