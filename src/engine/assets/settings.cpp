/*
 * Turns the attributes and children of one Element into typed values, and refuses what is missing,
 * malformed, out of bounds or unknown. Take and TakeChildren note the names and tags asked for,
 * and RefuseRest refuses what was not, so it has to come after them. The class also copies
 * components: Copy runs Declare on the original and then on the copy, with m_work telling which
 * half is under way. The Element and the source must outlive the Settings, which keeps pointers to
 * them.
 */
#include "engine/assets/settings.h"

#include <algorithm>
#include <array>
#include <bit>
#include <charconv>
#include <cmath>

#include "base/text/convert.h"
#include "base/text/format.h"

namespace VoEngine {

namespace {

// Larger numbers mean nothing in a scene, and their products would leave the range of a float.
constexpr float largestSetting = 1e9f;

std::string_view TrimmedSetting(std::string_view text) {
    // For spaces alone the search gives npos, so min cuts the whole text. Below, npos + 1 then
    // makes a length of 0.
    text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
    return text.substr(0, text.find_last_not_of(' ') + 1);
}

// Nothing if one of the words is no number.
std::optional<std::vector<float>> NumbersOf(std::string_view text) {
    // Text without words gives an empty list, not nullopt, so the callers check the count as well.
    std::vector<float> numbers;
    for (const std::string_view word : Split(text, ' ')) {
        if (word.empty()) continue;
        float& number = numbers.emplace_back();
        const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
        // The end test refuses a word like "1.5x". from_chars also reads "nan" and "inf"; the
        // negated comparison refuses both, since a comparison with NaN is false.
        if (error != std::errc() || end != word.data() + word.size() || !(std::abs(number) <= largestSetting))
            return std::nullopt;
    }
    return numbers;
}

template <class T>
constexpr size_t floatsIn = sizeof(T) / 4;

template <class T>
std::optional<T> FloatsOf(std::string_view text) {
    std::array<float, floatsIn<T>> floats{};
    const std::optional<std::vector<float>> numbers = NumbersOf(text);
    if (!numbers || (numbers->size() != 1 && numbers->size() != floats.size())) return std::nullopt;
    // A single number goes to all parts: "2" for a Vector3 gives 2 2 2, while "1 2 3" overwrites
    // the fill. The count was checked above, so there is a front.
    floats.fill(numbers->front());
    std::ranges::copy(*numbers, floats.begin());
    return std::bit_cast<T>(floats);
}

std::optional<Color> ColorOf(std::string_view text) {
    if (!text.starts_with('#')) {
        const std::optional<std::vector<float>> n = NumbersOf(text);
        // Unlike for a vector, a single number isn't spread over the parts. Three numbers get an
        // alpha of 1.
        if (!n || n->size() < 3 || n->size() > 4) return std::nullopt;
        return Color{(*n)[0], (*n)[1], (*n)[2], n->size() == 4 ? (*n)[3] : 1};
    }
    return HexColor(text);
}

std::string Listed(const std::vector<std::string_view>& names) {
    std::string text;
    for (const std::string_view name : names)
        text.append(text.empty() ? "" : ", ").append(name);
    return text;
}

}  // namespace

std::optional<Color> HexColor(std::string_view text) {
    if (!text.starts_with('#')) return std::nullopt;
    uint32_t bytes = 0;
    const char* end = text.data() + text.size();
    // Reaching the end is what proves that all digits are hexadecimal: "#12345g" has the right
    // length, but the reading stops at the g.
    if ((text.size() != 7 && text.size() != 9) || std::from_chars(text.data() + 1, end, bytes, 16).ptr != end)
        return std::nullopt;
    // "#ff8800" becomes 0xff8800ff, which is opaque. Its shares are 1, 136 / 255 or about 0.53, 0
    // and 1.
    if (text.size() == 7) bytes = bytes << 8 | 0xff;
    const auto share = [bytes](int shift) { return static_cast<float>(bytes >> shift & 0xff) / 255; };
    return Color{share(24), share(16), share(8), share(0)};
}

Settings::Settings(const Element& element, AssetSource& source, SceneObject* object)
    : m_element(&element), m_source(&source), m_object(object) {}

void Settings::Require(std::string_view name) const {
    // An attribute with empty text counts as missing. A child that is the setting's other form
    // counts as present, whatever it holds.
    if (!IsReading() || !m_element->Text(name).empty()) return;
    if (std::ranges::any_of(m_element->children, [&](const Element& child) { return child.IsFormOf(name); })) return;
    m_element->origin.Refuse({}, Format("the setting \"{0}\" on <{1}>", name, m_element->tag), "none");
}

void Settings::Expect(bool isSo, std::string_view name, std::string_view expected) const {
    if (isSo || !IsReading()) return;
    // Blames the attribute if it was written, or else the element as a whole.
    if (const Attribute* attribute = m_element->Find(name)) attribute->Refuse(expected);
    m_element->Refuse(expected);
}

void Settings::CheckBounds(std::string_view name, double value, Within bounds) const {
    // A float field holds the float that is nearest to a bound, which may lie just beyond it.
    const auto number = static_cast<float>(value);
    // With a bound of 0.1, a field's 0.1f is about 0.1000000015 as a double and would exceed it;
    // as floats the two are equal. A value without an attribute passes, so a default may lie
    // outside the bounds.
    if (number < static_cast<float>(bounds.least) || number > static_cast<float>(bounds.most))
        Expect(!m_element->Find(name), name, Format("a number from {0} to {1}", bounds.least, bounds.most));
}

const Attribute* Settings::Take(std::string_view name) {
    // The list keeps views, so the characters of `name` must outlive the Settings. A name taken
    // twice is noted once, as the error in RefuseRest lists them.
    if (std::ranges::find(m_names, name) == m_names.end()) m_names.push_back(name);
    return m_element->Find(name);
}

std::vector<const Attribute*> Settings::TakeRest() {
    std::vector<const Attribute*> rest;
    if (!IsReading()) return rest;
    // From here on RefuseRest accepts every attribute. The named settings must be taken before
    // this call, or they turn up in the rest too.
    m_takesAnyName = true;
    for (const Attribute& attribute : m_element->attributes)
        if (std::ranges::find(m_names, attribute.name) == m_names.end()) rest.push_back(&attribute);
    return rest;
}

std::vector<const Element*> Settings::TakeChildren(std::string_view tag, size_t most) {
    m_tags.push_back(tag);
    std::vector<const Element*> children;
    for (const Element& child : m_element->children) {
        if (!child.IsFormOf(tag)) continue;
        // With `most` at 1, the second matching child is refused at its own place.
        if (children.size() == most) child.Refuse("only one of these");
        children.push_back(&child);
    }
    return children;
}

void Settings::RefuseRest() const {
    for (const Attribute& attribute : m_element->attributes) {
        if (m_takesAnyName || std::ranges::find(m_names, attribute.name) != m_names.end()) continue;
        attribute.origin.Refuse({}, Format("a setting of <{0}> ({1})", m_element->tag, Listed(m_names)),
                                attribute.name);
    }
    for (const Element& child : m_element->children) {
        if (std::ranges::none_of(m_tags, [&](std::string_view tag) { return child.IsFormOf(tag); }))
            child.Refuse(Format("a child that <{0}> can have ({1})", m_element->tag, Listed(m_tags)));
    }
}

std::vector<std::string_view> Settings::Items(std::string_view text) {
    // Blank text has no items, but an empty place between commas stays one: "a, ,b" gives "a", ""
    // and "b". The items are views, so `text` must outlive them.
    if (TrimmedSetting(text).empty()) return {};
    std::vector<std::string_view> items = Split(text, ',');
    std::ranges::transform(items, items.begin(), TrimmedSetting);
    return items;
}

SceneObject& Settings::ObjectAt(const Attribute& attribute, std::string_view path) const {
    // Without an object there is nowhere to search, so any path is refused like an unknown one.
    SceneObject* found = m_object ? m_object->FindByPathOrName(path) : nullptr;
    if (!found) attribute.origin.Refuse(attribute.name, "the path or name of an object", path);
    return *found;
}

int Settings::EnumeratorOf(const Attribute& attribute, std::string_view text, std::string (*nameOf)(int)) {
    std::string names;
    for (int number = 0; number < 32; ++number) {
        const std::string name = nameOf(number);
        // A number whose name is just its digits is passed over as having no enumerator, so gaps
        // do no harm. Only 0 to 31 are tried; an enumerator beyond them can't be read by name.
        if (name == std::to_string(number)) continue;
        if (name == text) return number;
        names += (names.empty() ? "" : ", ") + name;
    }
    attribute.origin.Refuse(attribute.name, "one of " + names, text);
}

template <class T>
void Settings::ConvertPlain(const Attribute& attribute, std::string_view text, T& value) {
    // Stays empty if the text doesn't fit. Refuse then throws before `value` is touched, so the
    // field keeps what it had. Color has a branch ahead of the other float types because FloatsOf
    // doesn't know the # form.
    std::optional<T> read;
    std::string expected;
    if constexpr (std::same_as<T, std::string>) {
        read = text;
    } else if constexpr (std::same_as<T, Color>) {
        read = ColorOf(text);
        expected = "a colour like #ff8800 or 1 0.5 0";
    } else if constexpr (std::integral<T>) {
        read = ToNumber<T>(text);
        expected = std::same_as<T, bool> ? "true or false" : "a whole number that fits";
    } else {
        read = FloatsOf<T>(text);
        expected = std::same_as<T, float> ? "a number" : Format("{0} numbers, or one", floatsIn<T>);
    }
    if (!read) attribute.origin.Refuse(attribute.name, expected, text);
    value = std::move(*read);
}

// The template's body is in this source alone, so a further plain type that is used elsewhere
// needs its line here, or linking fails.
template void Settings::ConvertPlain(const Attribute&, std::string_view, bool&);
template void Settings::ConvertPlain(const Attribute&, std::string_view, uint8_t&);
template void Settings::ConvertPlain(const Attribute&, std::string_view, int32_t&);
template void Settings::ConvertPlain(const Attribute&, std::string_view, uint32_t&);
template void Settings::ConvertPlain(const Attribute&, std::string_view, uint64_t&);
template void Settings::ConvertPlain(const Attribute&, std::string_view, float&);
template void Settings::ConvertPlain(const Attribute&, std::string_view, std::string&);
template void Settings::ConvertPlain(const Attribute&, std::string_view, Vector2&);
template void Settings::ConvertPlain(const Attribute&, std::string_view, Vector3&);
template void Settings::ConvertPlain(const Attribute&, std::string_view, Vector4&);
template void Settings::ConvertPlain(const Attribute&, std::string_view, Color&);

// Both are of one class, so their Declare adds the same fields in the same order.
void Settings::Copy(Component& original, Component& copy) {
    // Starts afresh, so that fields collected for an earlier component aren't assigned to this
    // one.
    m_fields.clear();
    m_nextField = 0;
    m_work = Work::Collect;
    original.Declare(*this);
    m_work = Work::Assign;
    copy.Declare(*this);
}

Referable* Settings::CopyOf(Referable* original) const {
    // The binary search needs m_copies sorted by original. A target that isn't among the copied
    // ones comes back itself, so the copy goes on referring to the same one.
    const auto found = std::ranges::lower_bound(*m_copies, original, {}, &Copies::value_type::first);
    return found != m_copies->end() && found->first == original ? found->second : original;
}

}  // namespace VoEngine
