// The description of columns, with a table made up to have every shape of them.

#include "scheme/reading/columns.h"

#include <gmock/gmock.h>

#include "scheme/reading/table.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Adds to what the field already holds, so the sum is right because nSum starts at 0. Each cell is
// read by itself, so an error names the very cell, such as "s2".
void Sum(std::span<const Cell> cells, int32_t& field) {
    for (const Cell& cell : cells) {
        int32_t number = 0;
        ReadCell(cell, number);
        field += number;
    }
}

// The defaults matter: a column that the text lacks leaves its field as it is here. That is why
// nInterval starts at 7, a value no reader would produce from an empty cell by chance.
struct Sample {
    uint16_t nID = 0;
    KyVector2 mPos;
    std::array<std::string, 2> names;
    int32_t nSum = 0;
    int32_t nInterval = 7;
    std::vector<uint32_t> strict;
    std::vector<uint32_t> lenient;
    std::optional<bool> answer;
    std::string both;
    std::vector<uint32_t> rest;

    static const Columns<Sample> columns;
};

// Cells are counted from 0. An entry takes one cell, a list of them or all from a number on, with
// a reader of its own where the plain one won't do. Cells 3 and 4 appear twice, since one cell may
// fill several fields; the lambda runs once for each, so "a" and "b" make "ab".
const Columns<Sample> Sample::columns = {
    {0, &Sample::nID},
    {1, Inside(&Sample::mPos, &KyVector2::x)},
    {2, Inside(&Sample::mPos, &KyVector2::z)},
    {{3, 4}, &Sample::names},
    {{5, 6}, &Sample::nSum, Sum},
    {7, &Sample::nInterval, Between(1, 9)},
    {8, &Sample::strict, Numbers<'-'>{}},
    {9, &Sample::lenient},
    {10, &Sample::answer},
    {{3, 4}, [](const Cell& cell, Sample& row) { row.both += cell.text; }},
    {From(11), &Sample::rest},
};

class SampleTable : public TableByID<SchemeID::None, Sample> {
public:
    // Empty, or what is wrong with the rows.
    std::string Fill(const std::string& rows,
                     const std::string& titles = "id,x,z,n1,n2,s1,s2,interval,strict,lenient,answer,r1,r2") {
        try {
            return Load("Sample", "\n" + titles + "\n\n" + titles + "\n" + rows, KySchemeType::CSV, 0) ? "" : "refused";
        } catch (const CellError& error) {
            return error.what();
        }
    }
};

// 3 and 4 add up to 7. "NULL" leaves the answer without a value, which differs from false, and
// empty cells give empty lists.
TEST(Columns, FillFieldsOfEveryShape) {
    SampleTable table;
    ASSERT_EQ(table.Fill("5,-10,20,a,b,3,4,9,1-2,1;2,NULL,6,7\n6,0,0,,,0,0,1,,,true,0,0\n"), "");
    const Sample& row = *table.Get(5);
    EXPECT_EQ(row.mPos, (KyVector2{-10, 20}));
    EXPECT_THAT(row.names, ElementsAre("a", "b"));
    EXPECT_EQ(row.nSum, 7);
    EXPECT_THAT(row.strict, ElementsAre(1, 2));
    EXPECT_THAT(row.lenient, ElementsAre(1, 2));
    EXPECT_EQ(row.answer, std::nullopt);
    EXPECT_EQ(row.both, "ab");
    EXPECT_THAT(row.rest, ElementsAre(6, 7));
    EXPECT_THAT(table.Get(6)->strict, IsEmpty());
    EXPECT_EQ(table.Get(6)->answer, true);
}

// With four titles the pair of names is cut in half: the first is read and the second stays empty.
TEST(Columns, AShorterTextLeavesDefaults) {
    SampleTable table;
    ASSERT_EQ(table.Fill("5,-10,20,a\n", "id,x,z,n1"), "");
    EXPECT_EQ(table.Get(5)->nInterval, 7);
    EXPECT_THAT(table.Get(5)->names, ElementsAre("a", ""));
}

TEST(Columns, ANumberBeyondItsLimitsCountsAsTheNearest) {
    LogCapture log;
    SampleTable table;
    ASSERT_EQ(table.Fill("5,0,0,,,0,0,0,,,NULL,0,0\n6,0,0,,,0,0,2000000000,,,NULL,0,0\n"), "");
    EXPECT_EQ(table.Get(5)->nInterval, 1);
    EXPECT_EQ(table.Get(6)->nInterval, 9);
    EXPECT_THAT(log.Text(), HasSubstr("Sample, line 6, column 8 \"interval\": 2000000000 is beyond the limit"));
}

// Holding 994 more rows must not move the first one, because other code may keep the pointer that
// Get returned. Ids stay unique across texts, so a third text with id 5 is refused.
TEST(Columns, TheRowsOfASecondTextAreAdded) {
    SampleTable table;
    ASSERT_EQ(table.Fill("5,1,0,a\n", "id,x,z,n1"), "");
    const Sample* first = table.Get(5);
    std::string rows;
    for (int id = 6; id < 1000; ++id)
        rows += std::to_string(id) + ",2,0,b\n";
    ASSERT_EQ(table.Fill(rows, "id,x,z,n1"), "");
    EXPECT_EQ(table.Get(5), first);
    EXPECT_EQ(table.Get(999)->mPos.x, 2);
    EXPECT_THAT(table.Fill("5,1,0,a\n", "id,x,z,n1"), HasSubstr("no earlier row"));
}

TEST(Columns, AWrongCellIsNamed) {
    const struct {
        const char* row;
        const char* column;
        const char* expected;
    } cases[] = {
        {"70000,0,0,,,0,0,1,,,NULL,0,0", "\"id\"", "65535"},
        {"1,0,0,,,0,x,1,,,NULL,0,0", "\"s2\"", "found \"x\""},
        {"1,0,0,,,0,0,1,,,NULL,0,x", "\"r2\"", "found \"x\""},
        {"1,0,0,,,0,0,1,1-,,NULL,0,0", "\"strict\"", "found \"\""},
        {"1,0,0,,,0,0,1,,,maybe,0,0", "\"answer\"", "True"},
        {"5,0,0,,,0,0,1,,,NULL,0,0", "\"id\"", "no earlier row"},
    };
    for (const auto& c : cases) {
        // A new table each time, or the good row's id 5 would already be taken.
        const std::string fault = SampleTable().Fill(std::string("5,0,0,,,0,0,1,,,NULL,0,0\n") + c.row + "\n");
        EXPECT_THAT(fault, HasSubstr("Sample, line 6")) << c.row;
        EXPECT_THAT(fault, HasSubstr(c.column)) << c.row;
        EXPECT_THAT(fault, HasSubstr(c.expected)) << c.row;
    }
}

}  // namespace
}  // namespace VoScheme
