/*
 * Walks an SVG's element tree before it is drawn and refuses, by throwing, whatever goes beyond
 * the limits below. CheckRoot works out the scale from the picture's units to pixels, then Check
 * goes down the tree. Each element gets its parent's zoom by value, lets its own attributes change
 * that copy and hands it to its children, so siblings don't affect each other. The painted area
 * and the count of numbers add up over the whole tree instead, so a checker serves one picture
 * only.
 */
#include "engine/render/svg_check.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <cstdint>

#include "base/text/convert.h"
#include "base/text/format.h"

namespace VoEngine {

namespace {

// The lists are split at spaces, so each line but the last must end in one, or two words would
// merge.
constexpr std::string_view svgTags =
    "g defs path rect circle ellipse line polyline polygon linearGradient "
    "radialGradient stop";
constexpr std::string_view svgWordAttributes =
    "id name fill stroke stop-color fill-rule stroke-linecap "
    "stroke-linejoin gradientUnits spreadMethod display";
constexpr std::string_view svgNumberAttributes =
    "d points x y width height rx ry cx cy r fx fy x1 y1 x2 y2 offset "
    "opacity fill-opacity stroke-opacity stop-opacity stroke-width "
    "stroke-miterlimit viewBox transform gradientTransform";

constexpr double largestSvgNumber = 10'000;
constexpr size_t svgNumberLimit = 20'000;
// A number of 10000 just reaches this at 10 pixels per unit.
constexpr double farthestSvgPixel = 100'000;
// At 1024 by 1024 pixels this leaves room for 2048 elements, the root included.
constexpr int64_t svgPaintLimit = int64_t{1} << 31;  // pixels, if each element covered the whole picture

bool IsAmong(std::string_view word, std::string_view words) {
    const std::vector<std::string_view> all = Split(words, ' ');
    return std::ranges::find(all, word) != all.end();
}

// "url(#sky)" is tested as "#sky": 4 characters go in front and 1 behind. Empty text passes. The
// lambda takes an unsigned char because isalnum is undefined for negative values.
bool IsSvgWord(std::string_view text) {
    if (text.starts_with("url(") && text.ends_with(')')) text = text.substr(4, text.size() - 5);
    const auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '#' || c == '_' || c == '-'; };
    return text.size() < 60 && std::ranges::all_of(text, isPlain);
}

// What the transforms above an element, and its own, do to it.
struct SvgZoom {
    double pixelsPerUnit = 1;  // at most
    double area = 1;
    double largest = 1;  // of its numbers and those above it, since it may inherit a stroke's width
};

class SvgChecker {
public:
    SvgChecker(int width, int height) : m_width(width), m_height(height) {}

    void CheckRoot(const Element& root) {
        // Without a viewBox, a missing width or height counts as 0. The division below then gives
        // infinity, which Check refuses.
        std::vector<double> box{0, 0, ToNumber<float>(root.Text("width")).value_or(0),
                                ToNumber<float>(root.Text("height")).value_or(0)};
        if (const Attribute* viewBox = root.Find("viewBox")) {
            box = NumbersIn(*viewBox, viewBox->text);
            if (box.size() != 4 || box[2] <= 0 || box[3] <= 0 ||
                viewBox->text.find_first_not_of("0123456789-. ") != std::string::npos)
                viewBox->Refuse("a corner and a size");
        }
        // The larger ratio is the cautious one: a box of 100 by 50 shown at 200 by 200 counts as 4
        // pixels per unit, not 2.
        Check(root, {.pixelsPerUnit = std::max(m_width / box[2], m_height / box[3])});
    }

private:
    void Check(const Element& element, SvgZoom zoom) {
        // Widened before the multiplication, so that the product can't overflow an int.
        m_painted += int64_t{m_width} * m_height;
        if (m_painted > svgPaintLimit) element.Refuse("fewer elements at this size");
        // Attributes come first, because they fill in the zoom that the test below and the
        // children use.
        for (const Attribute& attribute : element.attributes)
            Check(attribute, zoom);
        // Written as a negated condition so that a NaN is refused too.
        if (!(zoom.largest * zoom.pixelsPerUnit <= farthestSvgPixel && zoom.area >= 1e-4))
            element.Refuse("a shape that is neither flattened nor far larger than the picture");
        const auto isStop = [](const Element& child) { return child.tag == "stop"; };
        // Only direct children count as the gradient's stops.
        if (element.tag.ends_with("Gradient") && std::ranges::none_of(element.children, isStop))
            element.Refuse("a <stop> inside");
        for (const Element& child : element.children) {
            if (!IsAmong(child.tag, svgTags)) child.Refuse(Format("one of {0}", svgTags));
            Check(child, zoom);
        }
    }

    void Check(const Attribute& attribute, SvgZoom& zoom) {
        if (attribute.name == "xmlns") return;
        if (IsAmong(attribute.name, svgWordAttributes)) {
            if (!IsSvgWord(attribute.text)) attribute.Refuse("a name, #rrggbb or url(#name)");
        } else if (!IsAmong(attribute.name, svgNumberAttributes)) {
            attribute.origin.Refuse({}, Format("one of {0} {1}", svgWordAttributes, svgNumberAttributes),
                                    attribute.name);
        } else if (attribute.name.ends_with("ransform")) {
            for (const std::string_view step : Split(attribute.text, ')'))
                Transform(attribute, step, zoom);
        } else {
            // NumbersIn skips whatever isn't a number, so by itself it would let words through
            // here.
            if (attribute.name == "stroke-width" && !ToNumber<float>(attribute.text)) attribute.Refuse("a number");
            for (const double number : NumbersIn(attribute, attribute.text))
                zoom.largest = std::max(zoom.largest, std::abs(number));
        }
    }

    // A step is like " scale(2, 3", without its closing bracket.
    void Transform(const Attribute& attribute, std::string_view step, SvgZoom& zoom) {
        // A step of separators only gives npos, which min turns into the full length. The step is
        // then empty, as after the last bracket, and is passed over.
        step.remove_prefix(std::min(step.find_first_not_of(" ,"), step.size()));
        if (step.empty()) return;
        const std::string_view name = step.substr(0, step.find('('));
        // Without an opening bracket the name is the whole step and the arguments are empty, so it
        // is refused below.
        const std::string_view arguments = step.substr(std::min(name.size() + 1, step.size()));
        const std::vector<double> n = NumbersIn(attribute, arguments);
        const bool isPlain = arguments.find_first_not_of("0123456789-., ") == arguments.npos;
        const bool isOneOrTwo = n.size() == 1 || n.size() == 2;
        if (isPlain && name == "scale" && isOneOrTwo) {
            // With one number, front and back are the same: scale(3) gives 3 times the pixels and
            // 9 times the area.
            zoom.pixelsPerUnit *= std::max(std::abs(n.front()), std::abs(n.back()));
            zoom.area *= std::abs(n.front() * n.back());
        } else if (isPlain && name == "matrix" && n.size() == 6) {
            // The root of the summed squares is never less than the matrix's strongest stretch,
            // though it may be more: 1.41 for the identity. The determinant below is the exact
            // change of area.
            zoom.pixelsPerUnit *= std::hypot(std::hypot(n[0], n[1]), std::hypot(n[2], n[3]));
            zoom.area *= std::abs(n[0] * n[3] - n[1] * n[2]);
        } else if (!isPlain ||
                   !(name == "translate" ? isOneOrTwo : name == "rotate" && (n.size() == 1 || n.size() == 3))) {
            attribute.Refuse("translate, rotate, scale and matrix, each with its numbers");
        }
        // Also between the steps, where the library's floats could overflow though the end looks harmless.
        if (zoom.pixelsPerUnit > farthestSvgPixel || zoom.area < 1e-4) attribute.Refuse("a milder scale");
    }

    std::vector<double> NumbersIn(const Attribute& attribute, std::string_view text) {
        std::vector<double> numbers;
        for (const char *next = text.data(), *end = next + text.size(); next != end;) {
            double number = 0;
            const auto [after, error] = std::from_chars(next, end, number);
            // When nothing parses, from_chars returns its start, so the loop must step over one
            // character itself or it would never end. "M10-5" thus gives 10 and -5.
            next = std::max(after, next + 1);
            if (error == std::errc::invalid_argument) continue;
            // Catches numbers out of a double's range, and also "inf" and "nan", which from_chars
            // accepts.
            if (error != std::errc() || !(std::abs(number) <= largestSvgNumber))
                attribute.Refuse("numbers up to 10000");
            numbers.push_back(number);
        }
        // The root's viewBox is read by CheckRoot and again as an attribute, so its numbers count
        // twice.
        m_numberCount += numbers.size();
        if (m_numberCount > svgNumberLimit) attribute.Refuse("a picture of fewer numbers");
        return numbers;
    }

    int m_width;
    int m_height;
    int64_t m_painted = 0;
    size_t m_numberCount = 0;
};

}  // namespace

void CheckSvg(const Element& root, int pixelWidth, int pixelHeight) {
    SvgChecker(pixelWidth, pixelHeight).CheckRoot(root);
}

}  // namespace VoEngine
