/*
 * Checks laid-out text by what comes out of it: the vertices of its mesh, the sizes it asks the
 * layout for, and photographs of the stage. The fixture sets up a stage with one canvas, and its
 * helpers add texts to that canvas and read them back. The mesh checks count on four corners per
 * glyph, on glyphs stored in the order in which they appear from left to right and line by line,
 * and on spaces and line breaks having no vertices.
 */
#include "engine/ui/text/text.h"

#include <gmock/gmock.h>

#include "base/text/format.h"
#include "engine/render/graphics.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/text/characters.h"
#include "engine/ui/text/outline.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;
using testing::ElementsAre;
using testing::HasSubstr;

struct Texts : testing::Test {
    // What is passed as others replaces the default rectangle, so a test that checks wrapping or
    // fitting has to bring its own size.
    Text& Make(const std::string& settings, const std::string& others = R"(<Rectangle size="400 100"/>)") {
        return *stage.Make("<Object><Text " + settings + "/>" + others + "</Object>", &canvas).Get<Text>();
    }
    // Measures the width the text asks for, not that of its rectangle, and leaves another text on
    // the canvas with every call.
    float WidthOf(const std::string& text, const std::string& settings = {}) {
        Text& made = Make(settings);
        made.SetText(text);
        return made.Sizes(Horizontal).preferred;
    }
    // How many glyphs with ink each line has.
    static std::vector<int> LinesOf(Text& text) {
        std::vector<int> lines;
        const std::vector<Vertex>& vertices = text.CurrentMesh().mVertices;
        for (size_t first = 0; first < vertices.size(); first += 4) {
            // y grows upwards, and a glyph's first corner is at its top while its last is at its
            // bottom. A glyph whose top lies below the bottom of the one before it therefore
            // starts a line. Empty lines leave no entry.
            if (first == 0 || vertices[first].position.y < vertices[first - 1].position.y) lines.push_back(0);
            ++lines.back();
        }
        return lines;
    }
    static int CountOf(const Picture& picture, const std::function<bool(const Pixel&)>& isCounted) {
        // Walks the whole picture as one run of Width times Height pixels, so the rows must follow
        // each other without gaps.
        return static_cast<int>(std::count_if(&picture.At(0, 0), &picture.At(0, 0) + picture.Width() * picture.Height(),
                                              std::cref(isCounted)));
    }
    static bool AreAlike(const Picture& a, const Picture& b) {
        // Reads as many pixels of b as a has, so both pictures must have the same size.
        return std::equal(&a.At(0, 0), &a.At(0, 0) + a.Width() * a.Height(), &b.At(0, 0));
    }

    // Must stay above the canvas, whose initializer already uses it.
    Stage stage;
    SceneObject& canvas = stage.Make(R"(<Object><Canvas/><CanvasScaler reference="1280 720"/></Object>)");
};

TEST_F(Texts, AreKernedAndTakeEachCharacterFromAFontThatHasIt) {
    EXPECT_LT(WidthOf("AV"), WidthOf("A") + WidthOf("V") - 1);
    EXPECT_GT(WidthOf("Goal", R"(font="Bold")"), WidthOf("Goal"));
    // The eight letters together are as wide as one size of the font, 40: the word turns into a
    // single icon.
    EXPECT_NEAR(WidthOf("settings", R"(font="Icons" size="40")"), 40, 0.01);
    for (const char32_t character : std::u32string(U"éЖΩ…进球ゴー골שלום😀👍🎉⚽مرحبا"))
        EXPECT_TRUE(TheFonts().For(Typeface::Bold, character)->Has(character)) << static_cast<int>(character);
    // Without a size setting a Chinese character takes 28 units, also next to a Latin letter from
    // another font.
    EXPECT_NEAR(WidthOf("A进球"), WidthOf("A") + 2 * 28, 0.01);
}

TEST_F(Texts, RunFromRightToLeftInHebrewAndArabic) {
    // Capitals stand for Hebrew letters.
    const std::pair<std::string, std::string> cases[] = {
        {"ABC 12, D!", "!D,12CBA"},           {"12, AB", "BA,12"},         {"A [b c] 3%", "3%]bc[A"},
        {"hi AB (12) C!", "hiC)12(BA!"},      {"AB 12\nhi!", "12BA\n!hi"}, {"ABCDE FGHIJ KL", "JIHGFEDCBA\nLK"},
        {"hi ABCDE FGHIJ", "hiEDCBA\nJIHGF"},
    };
    // The expected strings read from left to right as drawn, without the spaces. The first letter
    // decides the direction, not the first digit: "12, AB" runs from right to left. That direction
    // also holds for later lines, hence "!hi".
    for (const auto& [text, expected] : cases) {
        // Each character has its code for a colour, which tells where it went.
        std::string marked;
        for (const char character : text) {
            constexpr std::string_view digits = "0123456789abcdef";
            const bool isHebrew = character >= 'A' && character <= 'Z';
            // 'A' is 65, or 41 in hexadecimal, so it gets the colour #000041 and its glyph has 65
            // as its blue value.
            marked += std::string("<color=#0000") + digits[character / 16] + digits[character % 16] + ">";
            marked += isHebrew ? EncodeText(std::u32string(1, U'א' + (character - U'A'))) : std::string{character};
        }
        Text& made = Make(R"(markup="true")", R"(<Rectangle size="160 200"/>)");
        made.SetText(marked);
        const std::vector<Vertex>& vertices = made.CurrentMesh().mVertices;
        std::string shown;
        for (size_t first = 0; first < vertices.size(); first += 4) {
            // Within a line the glyphs go to the right, so a step back to the left means the next
            // line has begun.
            if (first > 0 && vertices[first].position.x < vertices[first - 1].position.x) shown += '\n';
            shown += static_cast<char>(vertices[first].color.b);
        }
        EXPECT_EQ(shown, expected) << text;
    }
    const auto firstGlyph = [this](const std::string& text) {
        Text& made = Make({});
        made.SetText(text);
        return made.CurrentMesh().mVertices.at(0).uv;
    };
    // In a line from right to left the bracket after the letter is the leftmost glyph, and it must
    // use the same picture as a closing one.
    EXPECT_EQ(firstGlyph("א("), firstGlyph(")")) << "brackets are mirrored";
    EXPECT_LT(WidthOf("ببب"), 2.9f * WidthOf("ب")) << "Arabic letters join";
}

TEST_F(Texts, ShowWhatIsNotUtf8AsReplacementMarks) {
    // A stray byte or a cut-off sequence gives one mark. The overlong form gives one for each of
    // its two bytes, and the encoded surrogate one for each of its three.
    const std::pair<std::string, std::u32string> cases[] = {{"a\xffz", U"a\ufffdz"},
                                                            {"a\xe8", U"a\ufffd"},
                                                            {"\xc0\xaf进", U"\ufffd\ufffd进"},
                                                            {"\xed\xa0\x80", U"\ufffd\ufffd\ufffd"}};
    for (const auto& [bytes, expected] : cases) {
        std::u32string characters;
        DecodeText(bytes, characters);
        EXPECT_TRUE(characters == expected) << bytes;
        Text& text = Make({});
        text.SetText(bytes);
        EXPECT_THAT(LinesOf(text), ElementsAre(expected.size())) << bytes;
    }
}

TEST_F(Texts, BreakIntoLinesAndKeepToTheirRectangle) {
    struct Case {
        std::string text;
        std::string settings;
        // Counts glyphs with ink, marks of omission included. A full stop may not begin a line and
        // an opening bracket may not end one, so those cases split 3 and 3 though four would fit.
        // Shrinking without wrapping stops at 12 digits, twice the usual six. An unknown tag is
        // shown as it is written.
        std::vector<int> lines;
    };
    // The rectangle has room for six digits or four Chinese characters, in two lines.
    const Case cases[] = {
        {"000 0000 0 00", "", {3, 5, 2}},
        {"00\r\n0\n\n000", "", {2, 1, 3}},
        {"00000000", "", {6, 2}},
        {"000-BBB", "", {4, 3}},
        {"进球进球进球", "", {4, 2}},
        {"进球进球。进", "", {3, 3}},
        {"进球进「球」", "", {3, 3}},
        {"000 000 000", R"(wraps="false")", {9}},
        {"0000 0000 0000", R"(overflow="Ellipsis")", {4, 5}},
        {"00000000", R"(overflow="Ellipsis" wraps="false")", {6}},
        {"00000000", R"(overflow="Shrink")", {8}},
        {std::string(30, '0'), R"(overflow="Shrink" wraps="false")", {12}},
        {"<b>00</b><i>", R"(markup="true")", {5}},
        {"<b>0", "", {4}},
    };
    for (const auto& [text, settings, lines] : cases) {
        Text& made = Make(settings, R"(<Rectangle size="116 70"/>)");
        made.SetText(text);
        EXPECT_EQ(LinesOf(made), lines) << text << " " << settings;
    }
}

TEST_F(Texts, AreAlignedAndAskTheLayoutForTheirSize) {
    const Box topLeft = Make(R"(text="HH")").CurrentMesh().Bounds();
    // The two spaces at the end must not push the letters off the centre.
    const Box middle = Make(R"(text="HH  " alignment="0.5")").CurrentMesh().Bounds();
    const Box bottomRight = Make(R"(text="HH" alignment="1")").CurrentMesh().Bounds();
    EXPECT_LT(Length(middle.center), 1);
    // Opposite corners mirror each other around the rectangle's centre, so the two centres cancel
    // out.
    EXPECT_LT(Length(topLeft.center + bottomRight.center), 2);
    EXPECT_NEAR(topLeft.Min().x, -200, 3);

    Text& fitted = Make(R"(text="Kick off")", R"(<ContentFitter width="Preferred" height="Preferred"/>)");
    Text& wrapped =
        Make(R"(text="Kick off" lineSpacing="2")", R"(<Rectangle size="70"/><ContentFitter height="Preferred"/>)");
    // The fitters set the rectangles only when the stage runs its frames.
    stage.Frames();
    EXPECT_THAT(LinesOf(fitted), ElementsAre(7));
    EXPECT_NEAR(fitted.GetRectangle().Size().y, 28 * 1.2, 1);
    // At 70 units the text takes two lines. The spacing counts only between them: one line plus
    // one doubled step makes three line heights.
    EXPECT_NEAR(wrapped.GetRectangle().Size().y, 3 * fitted.GetRectangle().Size().y, 0.01);
    fitted.SetText("Kick off at once");
    stage.Frames();
    EXPECT_NEAR(fitted.GetRectangle().Size().x, WidthOf("Kick off at once"), 0.01);
    EXPECT_THAT(stage.ComplaintAbout(R"(<Object><Text size="1e6"/></Object>)"), HasSubstr("from 1 to 1000"));
}

TEST_F(Texts, FollowTheirMarkup) {
    Text& text = Make(R"(markup="true" color="#ffffff80")");
    // The closing tag at the start has nothing to close and draws nothing. A colour from a tag
    // keeps the text's own alpha of 128, and closing the inner colour brings back the red.
    text.SetText("</color>H<color=#FF0000>H<color=#00ff00><size=56>H</size></color>H");
    const std::vector<Vertex>& vertices = text.CurrentMesh().mVertices;
    ASSERT_EQ(vertices.size(), 16);
    EXPECT_THAT(
        (std::array{vertices[0].color, vertices[4].color, vertices[8].color, vertices[12].color}),
        ElementsAre(Pixel{255, 255, 255, 128}, Pixel{255, 0, 0, 128}, Pixel{0, 255, 0, 128}, Pixel{255, 0, 0, 128}));
    // All stand on one line. Effects rely on the corners' order.
    EXPECT_EQ(vertices[11].position.y, vertices[3].position.y);
    EXPECT_EQ(vertices[9].position.y, vertices[8].position.y);
    EXPECT_GT(vertices[8].position.y, vertices[0].position.y + 15);
    EXPECT_EQ(WidthOf("<b>Goal</b>", R"(markup="true")"), WidthOf("Goal", R"(font="Bold")"));
}

// The top of a T has no blurred row, wherever the text stands and whatever a unit measures.
TEST_F(Texts, AreSharpAtAnySizeOfTheWindow) {
    Make(R"(text="T" size="28" alignment="0.5")", R"(<Rectangle position="0.3 0.4" size="101.3"/>)");
    for (const int width : {777, 1280, 2561}) {
        TheGraphics().SetScreenSize(width, 701);
        const Picture picture = stage.Photograph("sharp_text");
        int y = picture.Height() - 1;
        // Goes down the middle column to the first row that is lit at all; that row must already
        // be nearly full white.
        while (y > 0 && picture.At(width / 2, y).r < 10)
            --y;
        EXPECT_GT(picture.At(width / 2, y).r, 235) << width;
        // The top of the T is 10 units above the middle row, 350. A window 2561 wide shows this as
        // 20 pixels.
        EXPECT_NEAR(y - 350, 10 * width / 1280.0, 2) << width;
    }
}

TEST_F(Texts, GetOutlinesAndShadowsThatCanBeSwitched) {
    for (int row = 0; const char* width : {"1", "3", "12"}) {
        Make(R"(text="Wavy 8% 进球" font="Bold" size="100" alignment="0.5")",
             Format(R"(<Rectangle size="1200 200" position="0 {0}"/><Outline color="#ff0000" width="{1}"/>
                       <Shadow color="#0000ff" offset="6 -6"/>)",
                    200 - 200 * row++, width));
    }
    const auto countsOn = [](const Picture& picture) {
        // Only pixels of exactly these colours count, so blended edges are left out.
        return std::array{CountOf(picture, [](const Pixel& p) { return p == Pixel{}; }),
                          CountOf(picture, [](const Pixel& p) { return p == Pixel{255, 0, 0}; }),
                          CountOf(picture, [](const Pixel& p) { return p == Pixel{0, 0, 255}; })};
    };
    const auto [white, red, blue] = countsOn(stage.Photograph("outlines"));
    EXPECT_GT(red, white / 2);
    EXPECT_GT(blue, white / 4);
    EXPECT_EQ(TheGraphics().DrawCalls(), 1);

    for (Outline* outline : canvas.GetAllBelow<Outline>())
        outline->SetEnabled(false);
    // With the outlines off, red can come only from the shadows, and no blue may remain.
    for (Shadow* shadow : canvas.GetAllBelow<Shadow>())
        shadow->SetColor({1, 0, 0, 1});
    EXPECT_THAT(countsOn(stage.Photograph("shadows")), ElementsAre(testing::Le(white), testing::Gt(white / 4), 0));
}

TEST_F(Texts, OutlastAFullSheetOfGlyphs) {
    Make(R"(text="Still here")");
    const Picture before = stage.Photograph("before_full_sheet");
    // Fully transparent, so it takes up room on the sheet of glyphs without changing the
    // photograph.
    Text& filler = Make(R"(size="200" color="#00000000")");
    const auto show = [&](char32_t first, char32_t count) {
        std::u32string characters;
        while (characters.size() < count)
            characters += first++;
        filler.SetText(EncodeText(characters));
        EXPECT_TRUE(AreAlike(stage.Photograph("full_sheet"), before));
        // A glyph that found no place on the sheet would lack its four vertices.
        EXPECT_EQ(filler.CurrentMesh().mVertices.size(), 4 * count);
    };
    // What is no longer shown makes room, and only what is shown at once makes the sheet grow.
    for (char32_t round = 0; round < 5; ++round)
        show(U'进' + 10 * round, 10);
    // Five rounds showed 50 different characters, but never more than 10 at once, so the sheet has
    // not grown.
    EXPECT_EQ(TheCanvases().mGlyphs->Width(), 1024);
    show(U'球', 45);
    EXPECT_EQ(TheCanvases().mGlyphs->Width(), 2048);
}

}  // namespace
