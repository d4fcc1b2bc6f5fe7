/*
 * Checks the readers for CSV and XML tables and the engine that hands them to a receiver. A CSV
 * text has four header lines before its rows, with column names in the second and types in the
 * fourth; XML is read element by element from a root node. SchemeEngine loads a text into a reader
 * and then asks the table's OnCSVLoad or OnXMLLoad, whose answer becomes the result. Unreadable
 * cells and malformed XML throw CellError, while a malformed CSV returns false.
 */
#include "base/text/table_text.h"

#include <gmock/gmock.h>

#include <functional>

#include "base/text/convert.h"
#include "base/text/csv.h"
#include "base/text/xml.h"
#include "support/temp_folder.h"

using namespace VoBase;
using testing::HasSubstr;

namespace {

// Accepts by default; the tag must arrive as 7, so a true result also shows that the engine passed
// it on.
struct Table : ISchemeLoadSink {
    bool OnCSVLoad(const CSVReader& reader, int32_t tag) override { return fromCSV(reader) && tag == 7; }
    bool OnXMLLoad(const VoXMLReader& reader, int32_t tag) override { return fromXML(reader) && tag == 7; }

    std::function<bool(const CSVReader&)> fromCSV = [](const CSVReader&) { return true; };
    std::function<bool(const VoXMLReader&)> fromXML = [](const VoXMLReader&) { return true; };
};

// Turns the message of a CellError into a value to compare; other exceptions pass through.
std::string ErrorOf(const std::function<void()>& read) {
    try {
        read();
    } catch (const CellError& error) {
        return error.what();
    }
    return "no error";
}

}  // namespace

TEST(CSVReader, ReadsCells) {
    LogCapture log;
    CSVReader reader;
    ASSERT_TRUE(reader.Load("hero", "编号,速度\nnID,fSpeed\n,\nint,float\r\n1, 2.5 \r\n\n-2,\"a\n", 0));
    EXPECT_EQ(reader.mRowCount, 2);
    EXPECT_EQ(reader.mColCount, 2);
    EXPECT_EQ(reader.GetInt(0, 0), 1);
    EXPECT_EQ(reader.GetFloat(0, 1), 2.5f);
    // As text the cell keeps its spaces and loses just the carriage return; as a number the spaces
    // are ignored.
    EXPECT_EQ(reader.GetString(0, 1), " 2.5 ");
    EXPECT_EQ(reader.GetSByte(1, 0), -2);
    EXPECT_EQ(reader.GetString(1, 1), "\"a");
    EXPECT_EQ(ErrorOf([&] { reader.GetFloat(1, 1); }),
              "hero, line 7, column 2 \"fSpeed\", expected a number, found \"\"a\"");
    EXPECT_EQ(ErrorOf([&] { reader.GetByte(1, 0); }),
              "hero, line 7, column 1 \"nID\", expected a whole number from 0 to 255, found \"-2\"");

    // Row 2 of 2 is past the end: it gives a default value and a log line, not an exception.
    EXPECT_EQ(reader.GetUInt(2, 0), 0u);
    EXPECT_EQ(reader.GetString(0, 2), "");
    EXPECT_THAT(log.Text(), HasSubstr("CSVReader::GetUint [hero] Out of Range, nRow=2[2], nCol=0[2]"));
}

TEST(CSVReader, KeepsQuotedCommasOfTheLanguageTableOnly) {
    const std::string text = "\n\n\nint,text,text\n1001,\"a, b\",x";
    CSVReader reader;
    ASSERT_TRUE(reader.Load("Language", text, 0));
    EXPECT_EQ(reader.GetString(0, 1), "\"a, b\"");
    EXPECT_EQ(reader.GetString(0, 2), "x");
    // Without the quote rule the last row splits into four cells for three columns.
    EXPECT_FALSE(reader.Load("hero", text, 0));

    // A stray quote turns the rule around: what counts are the quotes up to the end of the line.
    ASSERT_TRUE(reader.Load("language", "\n\n\nint,text\na,b\",c", 0));
    // The first comma has one quote after it and stays in the cell; the second has none and
    // divides.
    EXPECT_EQ(reader.GetString(0, 0), "a,b\"");
}

TEST(CSVReader, RefusesBrokenTexts) {
    LogCapture log;
    CSVReader reader;
    EXPECT_FALSE(reader.Load("short", "a\nb\nc", 0));
    // A lone carriage return does not count as an empty line, so it is one cell where two are due.
    EXPECT_FALSE(reader.Load("carriage return", "\n\n\na,b\n\r\n", 0));
    EXPECT_FALSE(reader.Load("hero", "\n\n\na,b\n1,2\n3,4,5\n6,7", 0));
    // The good row before the faulty one stays; reading ended there, without 6,7.
    EXPECT_EQ(reader.mRowCount, 1);
    EXPECT_FALSE(reader.LoadFromFile("nowhere.csv", 0));
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("[hero] Column Count Error on line:6, Type Column Count:2, Cur Count:3"));
    EXPECT_THAT(text, HasSubstr("CSVReader::Load File=nowhere.csv not exist"));
}

TEST(VoXMLReader, ReadsElementsAndAttributes) {
    VoXMLReader reader;
    ASSERT_TRUE(reader.Load("client",
                            "\xEF\xBB\xBF<?xml version=\"1.0\"?>\n<root>\n"
                            "<Speed unit=\"m &amp; s\" empty=\"\" id=\" 7 \">1<!-- -->2<b>3</b></Speed>\n</root>",
                            0));
    auto speed = reader.mRootNode.child("Speed");
    // The text runs on through the comment and the child element: 1, 2 and 3 make 123. An empty
    // name, as below, stands for this text too.
    EXPECT_EQ(reader.GetInt(speed), 123);
    EXPECT_EQ(reader.GetUInt(speed, ""), 123u);
    EXPECT_EQ(reader.GetUShort(speed, "id"), 7);
    EXPECT_EQ(reader.GetString(speed, "unit"), "m & s");
    EXPECT_EQ(reader.GetString(speed, "missing"), "");

    // A missing or empty attribute counts as 0 or false for these two getters, but GetUShort
    // throws for a missing one.
    EXPECT_EQ(reader.GetInt(speed, "missing"), 0);
    EXPECT_FALSE(reader.GetBool(speed, "empty"));
    EXPECT_THROW(reader.GetUShort(speed, "missing"), CellError);
    // GetFloat does not turn to the element's text, though 123 would be a number.
    EXPECT_THROW(reader.GetFloat(speed, ""), CellError);
    EXPECT_EQ(ErrorOf([&] { reader.GetBool(speed, "id"); }),
              "client, line 3, attribute \"id\", expected True or False, found \" 7 \"");

    int32_t value = 5;
    // False means there was nothing to read, and the output is set to 0.
    EXPECT_FALSE(XmlElementConvert::ToInt32(speed, "empty", value));
    EXPECT_EQ(value, 0);
    EXPECT_TRUE(XmlElementConvert::ToInt32(speed, "id", value));
    EXPECT_EQ(value, 7);
}

TEST(VoXMLReader, RefusesUnsafeAndBrokenTexts) {
    VoXMLReader reader;
    auto load = [&](const std::string& text) { return ErrorOf([&] { reader.Load("client", text, 0); }); };
    EXPECT_THAT(load("<root>\n</rot>"), HasSubstr("client, line 2, expected well-formed XML"));
    EXPECT_THAT(load(""), HasSubstr("expected well-formed XML"));
    // The declared entity names a local file, whose content would otherwise become part of the
    // document.
    EXPECT_THAT(load("<!DOCTYPE root [<!ENTITY a SYSTEM \"file:///etc/passwd\">]><root>&a;</root>"),
                HasSubstr("expected a document type without declarations"));
    EXPECT_EQ(load("<!DOCTYPE root><root/>"), "no error");
    std::string deep = "<root/>";
    // 99 wrappers around root make exactly the 100 levels allowed; one more fails.
    for (int i = 0; i < 99; ++i)
        deep = "<a>" + deep + "</a>";
    EXPECT_EQ(load(deep), "no error");
    EXPECT_THAT(load("<a>" + deep + "</a>"), HasSubstr("expected at most 100 levels"));
    EXPECT_FALSE(reader.LoadFromFile("nowhere.xml", 0));
}

TEST(SchemeEngine, HandsReadersToTheTable) {
    auto& engine = SchemeEngine::Instance();
    Table table;
    EXPECT_TRUE(engine.LoadCSV("hero", "\n\n\nint\n5", table, 7));
    EXPECT_TRUE(engine.LoadXML("client", "<root/>", table, 7));
    TempFolder folder;
    WriteFileAside(folder.path + "/client.xml", "<root/>");
    EXPECT_TRUE(engine.LoadXMLFromFile(folder.path + "/client.xml", table, 7));

    // Malformed XML throws where a malformed CSV returns false.
    EXPECT_THROW(engine.LoadXML("client", "<root", table, 7), CellError);
    table.fromCSV = [](const CSVReader&) { return false; };
    EXPECT_FALSE(engine.LoadCSV("hero", "\n\n\nint\n5", table, 7));
    // Would break the test if called: 5,6 has two cells for one column, so loading fails before
    // the table's turn.
    table.fromCSV = [](const CSVReader&) -> bool { throw "the table isn't asked"; };
    EXPECT_FALSE(engine.LoadCSV("hero", "\n\n\nint\n5,6", table, 7));
    EXPECT_FALSE(engine.LoadCSVFromFile("nowhere.csv", table, 7));
}
