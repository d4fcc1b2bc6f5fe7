/*
 * Turns an asset's XML text into a tree of Elements with its bases and values put in, or throws a
 * CellError that names the file and line. Element::Read runs three steps in order: ElementParser
 * makes the tree as written, BaseResolver merges elements onto their bases, and ValueFiller
 * replaces the dollar names. Base files come from the AssetSource and go through the same parser,
 * but stay unresolved in a map until they are merged. Element::Parse stops after the first step.
 */
#include "engine/assets/element.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <pugixml.hpp>

#include "base/text/convert.h"
#include "base/text/format.h"
#include "engine/assets/asset.h"

namespace VoEngine {

namespace {

// Assets are downloaded, and bases and values can multiply a short text. These bound what one may grow to.
constexpr int nestingLimit = 64;
// Counted by BaseResolver over one whole Read, not by the parser: a base that ten children name
// counts ten times, with all its elements.
constexpr size_t elementLimit = 20'000;
constexpr size_t attributeLimit = 500;  // of one element
// Holds for each file on its own, so a base has its own 1 MB. The limit below is one total for a
// whole Read.
constexpr size_t writtenTextLimit = 1 << 20;
constexpr size_t filledTextLimit = 16 << 20;

// The parser passes the level of an element; the resolver also adds one for each step into a base.
// So a base that names itself, directly or through others, ends here at level 65 instead of
// recursing without end.
void CheckNesting(const Origin& origin, int depth) {
    if (depth > nestingLimit)
        origin.Refuse({}, Format("at most {0} levels of elements and bases", nestingLimit), "more");
}

// The text is parsed in place, so the address of a name tells its line.
class ElementParser {
public:
    ElementParser(std::string_view fileName, std::string text)
        : m_file(std::make_shared<const std::string>(fileName)), m_text(std::move(text)) {
        // Must run before Parse, which writes into m_text and may overwrite line breaks. The
        // condition also ends the loop when nothing is found, as npos is larger than the limit.
        for (size_t end = m_text.find('\n'); end < writtenTextLimit; end = m_text.find('\n', end + 1))
            m_lineEnds.push_back(static_cast<ptrdiff_t>(end));
    }

    Element Parse() {
        if (m_text.size() > writtenTextLimit) At(0).Refuse({}, "a text of at most 1 MB", "a longer one");
        pugi::xml_document document;
        const auto result =
            document.load_buffer_inplace(m_text.data(), m_text.size(), pugi::parse_default, pugi::encoding_utf8);
        if (!result) At(result.offset).Refuse({}, "well-formed XML", result.description());
        const pugi::xml_node root = document.document_element();
        // pugixml accepts several top-level elements, so a second one has to be refused here.
        if (const pugi::xml_node second = root.next_sibling())
            At(second.offset_debug()).Refuse({}, "one root element", second.name());
        return Convert(root, 1);
    }

private:
    Origin At(ptrdiff_t offset) const {
        return {m_file, static_cast<int>(std::ranges::lower_bound(m_lineEnds, offset) - m_lineEnds.begin()) + 1};
    }

    Element Convert(pugi::xml_node node, int depth) const {
        Element element{node.name(), At(node.offset_debug())};
        // Text between tags is a node too, and an Element has no place for it. Comments and blank
        // text don't get here, as parse_default leaves them out.
        if (node.type() != pugi::node_element) element.origin.Refuse({}, "an element", node.value());
        CheckNesting(element.origin, depth);
        AssetSource::CountMemory(sizeof(Element));
        for (const pugi::xml_attribute each : node.attributes()) {
            Attribute attribute{each.name(), each.value(), At(each.name() - m_text.data())};
            // pugixml keeps repeated attributes, while Find and Set look no further than the first
            // of a name.
            if (element.Find(attribute.name)) attribute.Refuse("each attribute once");
            if (element.attributes.size() == attributeLimit) attribute.Refuse("fewer attributes");
            element.attributes.push_back(std::move(attribute));
        }
        for (const pugi::xml_node child : node.children())
            element.children.push_back(Convert(child, depth + 1));
        return element;
    }

    std::shared_ptr<const std::string> m_file;
    std::string m_text;
    std::vector<ptrdiff_t> m_lineEnds;
};

// Puts in the bases.
class BaseResolver {
public:
    explicit BaseResolver(AssetSource& source) : m_source(source) {}

    // A template's root is named like its file, unless it says otherwise.
    static Element ParseRoot(const AssetFile& file, std::string_view tag) {
        Element root = Element::Parse(file.fileName, file.bytes);
        if (root.tag != tag) root.Refuse(Format("<{0}>", tag));
        // "Units/Hero" gives "Hero". A name without a slash is kept whole, since npos + 1 is 0.
        if (tag == "Object" && !root.Find("name"))
            root.attributes.push_back({"name", file.name.substr(file.name.rfind('/') + 1), root.origin});
        return root;
    }

    // Starts from the resolved base, or from a bare element of the same tag, and lays the written
    // one over it. A base's own base is put in first by the recursion. The result carries the
    // place of the element that names the base, while inherited attributes keep theirs.
    Element Resolve(const Element& written, int depth) {
        CheckNesting(written.origin, depth);
        const Attribute* base = written.Find("base");
        AssetSource::CountMemory(sizeof(Element) + written.tag.size());
        Element element = base ? Resolve(BaseOf(*base, written.tag), depth + 1) : Element{written.tag};
        element.origin = written.origin;
        Change(element, written, depth);
        return element;
    }

private:
    // The reference stays valid while deeper calls add further bases, since a std::map doesn't
    // move its entries. ParseRoot sees to it that a base has the tag of the element that names it.
    const Element& BaseOf(const Attribute& base, const std::string& tag) {
        const std::string fileName = Element::FileName(base.text, tag);
        if (const auto found = m_bases.find(fileName); found != m_bases.end()) return found->second;
        const std::optional<AssetFile> file = m_source.FindFile(base.text, fileName);
        if (!file) base.Refuse(Format("an asset with the file {0}", fileName));
        return m_bases.emplace(fileName, ParseRoot(*file, tag)).first->second;
    }

    // Lays `written` over `element`. DropReplaced must come before the matching, or an item of a
    // replaced list could still be found and changed.
    void Change(Element& element, const Element& written, int depth) {
        if (++m_count > elementLimit) written.origin.Refuse({}, Format("at most {0} elements", elementLimit), "more");
        for (const Attribute& attribute : written.attributes)
            if (attribute.name != "base") Set(element, attribute);
        DropReplaced(element, written);

        // New children wait here, so that the siblings after them are matched against the base's
        // children alone. Put in at once, the first of two unnamed <Item/> would be taken for the
        // match of the second, and the two would become one.
        std::vector<Element> added;
        for (const Element& child : written.children) {
            Element* match = MatchOf(child, element);
            if (!match) {
                added.push_back(Resolve(child, depth + 1));
                continue;
            }
            // Copied, as both branches below overwrite *match. A child named "Body/Arm" sets that
            // whole path as the name, which must be "Arm" again afterwards.
            const Attribute name = match->Find("name") ? *match->Find("name") : Attribute{};
            // A path leads one level deeper for each slash: "Body/Arm/Hand" in an element at depth
            // 1 lands at 1 + 1 + 2 = 4.
            const int childDepth = depth + 1 + static_cast<int>(std::ranges::count(child.Text("name"), '/'));
            if (child.Find("base"))
                *match = Resolve(child, childDepth);
            else
                Change(*match, child, childDepth);
            if (!name.name.empty()) Set(*match, name);  // in place of the path that led to it
        }
        std::ranges::move(added, std::back_inserter(element.children));
    }

    // Replaces in place rather than at the end, since order matters in <Values>. If a base has
    // shirt="red" trim="$shirt", a new shirt stays before trim, which then takes the new text.
    static void Set(Element& element, const Attribute& attribute) {
        AssetSource::CountMemory(sizeof attribute + attribute.name.size() + attribute.text.size());
        const auto old = std::ranges::find(element.attributes, attribute.name, &Attribute::name);
        if (old == element.attributes.end())
            element.attributes.push_back(attribute);
        else
            *old = attribute;
    }

    static bool IsListItem(const Element& element) { return element.tag != "Object" && !element.Find("name"); }

    // Drops the base's lists that `written` has anew, and its settings that `written` has in their other form.
    static void DropReplaced(Element& element, const Element& written) {
        std::map<std::string, int> baseCounts;
        std::map<std::string, int> writtenCounts;
        for (const Element& child : element.children)
            baseCounts[child.tag] += IsListItem(child);
        for (const Element& child : written.children) {
            writtenCounts[child.tag] += IsListItem(child);
            // A written <Material> drops an inherited material="Toon". Change has already set the
            // written attributes on `element`, so the second test keeps those.
            std::erase_if(element.attributes,
                          [&](const Attribute& each) { return child.IsFormOf(each.name) && !written.Find(each.name); });
        }
        std::erase_if(element.children, [&](const Element& child) {
            // One written item and one in the base make 2, and are left for MatchOf to merge. One
            // and two, or two and one, make 3, and the base's items go. A tag that `written`
            // doesn't use keeps them.
            const int count = writtenCounts[child.tag];
            if (IsListItem(child) && count > 0 && count + baseCounts[child.tag] > 2) return true;
            // The other direction: a written material="Toon" drops the inherited <Material>.
            return std::ranges::any_of(written.attributes, [&](auto& each) { return child.IsFormOf(each.name); });
        });
    }

    // Walks down the path name by name, and each step needs a child of the written tag. Null means
    // that the child is to be added, which is also the answer for an unnamed Object.
    static Element* MatchOf(const Element& written, Element& parent) {
        if (written.tag == "Object" && !written.Find("name")) return nullptr;
        Element* match = &parent;
        for (const std::string_view name : Split(written.Text("name"), '/')) {
            const auto found = std::ranges::find_if(match->children, [&](const Element& child) {
                return child.tag == written.tag && child.Text("name") == name;
            });
            if (found == match->children.end()) return nullptr;
            match = &*found;
        }
        return match;
    }

    AssetSource& m_source;
    std::map<std::string, Element> m_bases;  // as written, by file name
    size_t m_count = 0;
};

// Puts in the values.
class ValueFiller {
public:
    explicit ValueFiller(AssetSource& source) : m_source(source) {}

    // The <Values> are learnt before the element's own attributes are filled, so these may use
    // them too. They then leave the tree, and at the end the list shrinks to its old length, which
    // hides them from the siblings that follow.
    void Fill(Element& element) {
        const size_t outer = m_values.size();
        for (const Element& child : element.children)
            if (child.tag == "Values") Learn(child, m_values);
        std::erase_if(element.children, [](const Element& child) { return child.tag == "Values"; });
        for (Attribute& attribute : element.attributes)
            Fill(attribute);
        for (Element& child : element.children)
            Fill(child);
        m_values.resize(outer);
    }

private:
    // A value may use those before it, and those of the elements above.
    void Learn(const Element& values, std::vector<Attribute>& known) {
        for (Attribute value : values.attributes) {
            Fill(value);
            known.push_back(std::move(value));
        }
    }

    // What is put in isn't searched again: values were filled when they were learnt, and the sign
    // made from $$ stays a sign.
    void Fill(Attribute& attribute) {
        std::string_view rest = attribute.text;
        if (rest.find('$') == std::string_view::npos) return;
        std::string filled;
        for (size_t sign; (sign = rest.find('$')) != std::string_view::npos;) {
            filled += rest.substr(0, sign);
            rest.remove_prefix(sign + 1);
            const std::string_view value = TakeValue(rest, attribute);
            // Tested before the append. If the first value is one letter and each further one
            // names its predecessor twice, they insert 2, 4, 8 and so on; the first 23 sum to 2^24
            // - 2, just within the limit, and the 24th is refused.
            m_filledSize += value.size();
            if (m_filledSize > filledTextLimit) attribute.Refuse("values that make a shorter text");
            filled += value;
        }
        attribute.text = filled.append(rest);
    }

    // Takes the name that follows a dollar sign off `rest`.
    std::string_view TakeValue(std::string_view& rest, const Attribute& attribute) {
        const auto skip = [&](char sign) { return rest.starts_with(sign) && (rest.remove_prefix(1), true); };
        if (skip('$')) return "$";
        const bool isBraced = skip('{');
        // "$shirtDark" asks for shirtDark, while "${shirt}Dark" puts Dark after the text of shirt.
        const auto end = std::ranges::find_if(rest, [](unsigned char c) { return !std::isalnum(c) && c != '_'; });
        const std::string_view name = rest.substr(0, end - rest.begin());
        rest.remove_prefix(name.size());
        if (isBraced && !skip('}')) attribute.Refuse("a name and a closing brace after ${");

        // Searched from the back, so an inner value hides an outer one of the same name.
        const auto own =
            std::find_if(m_values.rbegin(), m_values.rend(), [&](auto& each) { return each.name == name; });
        if (own != m_values.rend()) return own->text;
        // Set before the reading, as the palette's own values come through here too and would
        // start it again. A missing file is also looked for just once.
        if (!std::exchange(m_hasPalette, true)) ReadPalette();
        const auto shared = std::ranges::find(m_palette, name, &Attribute::name);
        if (shared == m_palette.end()) attribute.Refuse(Format("{0} among the <Values> or in Palette.values", name));
        return shared->text;
    }

    void ReadPalette() {
        const std::optional<AssetFile> file = m_source.FindFile("Palette", "Palette.values");
        if (!file) return;
        // The palette serves the whole Read, but is read amid whichever element first needs it.
        // Its texts must not depend on that element's values.
        std::vector<Attribute> own = std::exchange(m_values, {});  // the palette doesn't see them
        Learn(BaseResolver::ParseRoot(*file, "Values"), m_palette);
        m_values = std::move(own);
    }

    AssetSource& m_source;
    std::vector<Attribute> m_values;  // the innermost last
    std::vector<Attribute> m_palette;
    bool m_hasPalette = false;
    size_t m_filledSize = 0;
};

}  // namespace

void Origin::Refuse(std::string_view what, std::string_view expected, std::string_view found) const {
    CellError error(expected, found);
    // An empty `what` means the element as a whole, so no attribute is named.
    error.Place(file ? *file : "", Format("line {0}", line), what.empty() ? "" : Format("attribute \"{0}\"", what));
    throw error;
}

Element Element::Parse(std::string_view fileName, std::string text) {
    return ElementParser(fileName, std::move(text)).Parse();
}

Element Element::Read(const AssetFile& file, std::string_view tag) {
    Element root = BaseResolver(file.source).Resolve(BaseResolver::ParseRoot(file, tag), 1);
    ValueFiller(file.source).Fill(root);
    return root;
}

std::string Element::FileName(std::string_view name, std::string_view tag) {
    std::string fileName = std::string(name) + ".";
    for (const unsigned char letter : tag)
        fileName += static_cast<char>(std::tolower(letter));
    return fileName;
}

const Attribute* Element::Find(std::string_view name) const {
    const auto found = std::ranges::find(attributes, name, &Attribute::name);
    return found == attributes.end() ? nullptr : &*found;
}

std::string_view Element::Text(std::string_view name) const {
    const Attribute* attribute = Find(name);
    return attribute ? std::string_view(attribute->text) : std::string_view();
}

bool Element::IsFormOf(std::string_view setting) const {
    return std::ranges::equal(tag, setting,
                              [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); });
}

}  // namespace VoEngine
