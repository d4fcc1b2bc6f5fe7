/*
 * Checks the conversions from configuration text to numbers, lists, vectors, colours and
 * dictionaries, and the Base64 helpers. ToNumber is strict and answers nullopt for a text it
 * cannot read as a whole. The StrConvert functions return false on a fault, and lists and
 * dictionaries keep what was read before it. DicConvert separates a missing key, which gives
 * false, from an unreadable text, which throws.
 */
#include "base/text/convert.h"

#include <gmock/gmock.h>

#include "base/math/vector.h"
#include "support/temp_folder.h"

using namespace VoBase;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(ToNumber, ReadsWholeNumbersInRange) {
    EXPECT_EQ(ToNumber<int32_t>(" +12\t"), 12);
    EXPECT_EQ(ToNumber<int8_t>("-128"), -128);
    EXPECT_EQ(ToNumber<uint8_t>("255"), 255);
    // Zero with a minus sign fits an unsigned type, while -1 further down does not.
    EXPECT_EQ(ToNumber<uint32_t>("-0"), 0u);
    EXPECT_EQ(ToNumber<uint64_t>("18446744073709551615"), UINT64_MAX);
    // The last one is INT32_MAX + 1. A comma or a point is refused here even where the value would
    // be whole.
    for (const char* text :
         {"", " ", "+", "-", "+-5", "--5", "- 5", "1 2", "0x10", "12a", "1.0", "1,000", "2147483648"})
        EXPECT_EQ(ToNumber<int32_t>(text), std::nullopt) << text;
    for (const char* text : {"256", "-1"})
        EXPECT_EQ(ToNumber<uint8_t>(text), std::nullopt) << text;
}

TEST(ToNumber, ReadsDecimalsWithoutTheLocale) {
    // Commas between the digits before the point are skipped; below, one at the start or after the
    // point is refused.
    EXPECT_EQ(ToNumber<float>(" -1,234,567.25 "), -1234567.25f);
    EXPECT_EQ(ToNumber<float>("+1.5e3"), 1500.f);
    EXPECT_EQ(ToNumber<float>(".5"), .5f);
    // 1e99 is well formed but exceeds the range of float.
    for (const char* text : {"", ".", ",1", "1.5,0", "nan", "inf", "-inf", "1e", "1e99", "0x1", "1;2"})
        EXPECT_EQ(ToNumber<float>(text), std::nullopt) << text;
}

TEST(ToNumber, ReadsTruthValuesAsWords) {
    EXPECT_EQ(ToNumber<bool>(" TRUE "), true);
    EXPECT_EQ(ToNumber<bool>("False"), false);
    for (const char* text : {"", "1", "truest"})
        EXPECT_EQ(ToNumber<bool>(text), std::nullopt) << text;
}

TEST(StrConvert, ReadsLists) {
    std::vector<uint32_t> numbers;
    EXPECT_TRUE(StrConvert::ToUIntArray("3;5;7", numbers, ';'));
    EXPECT_THAT(numbers, ElementsAre(3, 5, 7));
    // An empty text is an empty list, not a fault, and clears the former content.
    EXPECT_TRUE(StrConvert::ToUIntArray("", numbers, ';'));
    EXPECT_THAT(numbers, ElementsAre());

    std::vector<KyVector2> places;
    // With '-' as separator a minus sign cannot be written, so negative places need another one,
    // as in "-1;2" below.
    EXPECT_TRUE(StrConvert::ToKyVectorList("1-2-3-4", places, '-'));
    EXPECT_THAT(places, ElementsAre(KyVector2{1, 2}, KyVector2{3, 4}));
    KyVector2 place;
    EXPECT_TRUE(StrConvert::ToKyVector2("-1;2", place, ';'));
    EXPECT_EQ(place, (KyVector2{-1, 2}));

    std::vector<Vector3> points;
    EXPECT_TRUE(StrConvert::ToVector3List("1;2;3;4;5;6.5", points, ';'));
    EXPECT_THAT(points, ElementsAre(Vector3{1, 2, 3}, Vector3{4, 5, 6.5f}));
    Vector3 point;
    // Three numbers are taken and the rest is ignored.
    EXPECT_TRUE(StrConvert::ToVector3("1;2;3;4;5;6", point));
    EXPECT_EQ(point, (Vector3{1, 2, 3}));

    Color color;
    EXPECT_TRUE(StrConvert::ToColor("255;128;0;255", color));
    // Channels are divided by 255, and the empty text below means opaque white.
    EXPECT_EQ(color, (Color{1, 128 / 255.f, 0, 1}));
    EXPECT_TRUE(StrConvert::ToColor("", color));
    EXPECT_EQ(color, (Color{1, 1, 1, 1}));

    Dictionary entries;
    EXPECT_TRUE(StrConvert::ToDictionary("type:3;range:500", entries));
    EXPECT_EQ(entries, (Dictionary{{"type", "3"}, {"range", "500"}}));
}

TEST(StrConvert, KeepsWhatStandsBeforeAFault) {
    LogCapture log;
    std::vector<uint32_t> numbers;
    EXPECT_FALSE(StrConvert::ToUIntArray("3;x;5", numbers, ';'));
    // The list has all 3 places, but reading ends at x, so the 5 is not taken over and zeros
    // remain.
    EXPECT_THAT(numbers, ElementsAre(3, 0, 0));
    std::vector<KyVector2> places;
    // Pairs need an even count, and 300 has no partner. In the next text the pair 3;x breaks, and
    // 1;2 stays.
    EXPECT_FALSE(StrConvert::ToKyVectorList("100;200;300", places, ';'));
    EXPECT_FALSE(StrConvert::ToKyVectorList("1;2;3;x", places, ';'));
    EXPECT_THAT(places, ElementsAre(KyVector2{1, 2}));
    Vector3 point;
    EXPECT_FALSE(StrConvert::ToVector3("1;2", point));
    EXPECT_FALSE(StrConvert::ToVector3("1;x;3", point));
    // Reading broke off at the second number, so the valid 3 is not taken either.
    EXPECT_EQ(point, (Vector3{1, 0, 0}));
    Color color;
    // A fifth number is ignored, but three are too few and give white.
    EXPECT_TRUE(StrConvert::ToColor("0;0;0;0;9", color));
    EXPECT_EQ(color, (Color{0, 0, 0, 0}));
    EXPECT_FALSE(StrConvert::ToColor("0;0;0", color));
    EXPECT_EQ(color, (Color{1, 1, 1, 1}));
    Dictionary entries;
    EXPECT_FALSE(StrConvert::ToDictionary("type:3;range;a:b", entries));
    EXPECT_EQ(entries, (Dictionary{{"type", "3"}}));
    // Here, unlike for lists, an empty text is a fault, as are a repeated key, a second colon and
    // a trailing semicolon.
    for (const char* text : {"", "a:1;a:2", "a:b:c", "a:1;"})
        EXPECT_FALSE(StrConvert::ToDictionary(text, entries));

    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("格式必须为 x1;y1;x2;y2  str = 100;200;300"));
    EXPECT_THAT(text, HasSubstr("ConvertUtil::ToDic Config Error, str=[range]"));
}

TEST(DicConvert, TellsMissingKeysFromWrongTexts) {
    const Dictionary entries{{"count", "3"}, {"wrong", "x"}};
    int32_t count = 9;
    // The missing key overwrites the 9 with 0.
    EXPECT_FALSE(DicConvert::ToInt32(entries, "other", count));
    EXPECT_EQ(count, 0);
    EXPECT_TRUE(DicConvert::ToInt32(entries, "count", count));
    EXPECT_EQ(count, 3);
    EXPECT_THROW(DicConvert::ToInt32(entries, "wrong", count), CellError);
}

TEST(StringUtil, ReadsItsOwnBase64) {
    // The last pair is two characters of three UTF-8 bytes each: 6 bytes, so 8 code letters
    // without padding.
    for (auto [text, code] :
         {std::pair{"", ""}, {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}, {"球员", "55CD5ZGY"}}) {
        EXPECT_EQ(StringUtil::ToBase64String(text), code);
        EXPECT_EQ(StringUtil::Base64ToCommonString(code), text);
    }
    // Broken codes give an empty text, the same as the valid empty code, so the result alone does
    // not tell them apart.
    for (const char* text : {"YWJ", "YW*j", "Y===", "====", "YQ==YQ==", "="})
        EXPECT_EQ(StringUtil::Base64ToCommonString(text), "") << text;
}
