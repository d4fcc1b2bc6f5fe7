#pragma once

#include <gmock/gmock.h>

#include <initializer_list>
#include <string>

#include "support/app/script_bench.h"

// A script's expression, and the text of what it must give. A list is written with blanks between its entries.
struct ScriptCase {
    const char* expression;
    const char* expected;
};

class FacadeBench : public ScriptBench {
public:
    FacadeBench() {
        Run("function Shown(value) return type(value) == 'table' and table.concat(value, ' ') or value end\n"
            "function Each(list, field)\n"
            "    local values = {}\n"
            "    for i, record in ipairs(list) do values[i] = tostring(record[field]) end\n"
            "    return values\n"
            "end");
    }

    void Expect(std::initializer_list<ScriptCase> cases) {
        for (const auto& [expression, expected] : cases)
            EXPECT_EQ(Text(std::string("Shown(") + expression + ")"), expected) << expression;
    }
    // Here `expected` is a part of the error that the statement must raise.
    void ExpectErrors(std::initializer_list<ScriptCase> cases) {
        for (const auto& [statement, expected] : cases)
            EXPECT_THAT(ErrorOf(statement), testing::HasSubstr(expected)) << statement;
    }
};
