/*
 * Parses a table text with pugixml, checks its structure, and converts single values when they are
 * asked for. Load sets mRootNode only after the checks have passed. The number getters share Get,
 * which converts the text and lets Place add the position to an error before it goes on to the
 * caller. Line numbers are counted in m_szText, so it must stay the text that m_Doc was parsed
 * from. The XmlElementConvert functions have no reader, so their errors leave here without a
 * place.
 */
#include "base/text/xml.h"

#include <algorithm>

#include "base/log.h"
#include "base/text/convert.h"
#include "base/text/format.h"
#include "platform/files.h"

namespace VoBase {

namespace {

// Counted in steps down from the document node, so the top element is level 1 and text nodes count
// as well. It also bounds the recursion of InnerText, which goes one call deeper per level.
constexpr int depthLimit = 100;

// This is a loop and not a recursion, because the text may nest deeply enough to overflow the stack.
bool IsTooDeep(pugi::xml_node root) {
    int depth = 0;
    for (pugi::xml_node node = root; node;) {
        if (node.first_child()) {
            node = node.first_child();
            if (++depth > depthLimit) return true;
            continue;
        }
        // Climbs to the nearest ancestor that has a next sibling. Reaching the root means that the
        // whole tree has been visited.
        while (node != root && !node.next_sibling()) {
            node = node.parent();
            --depth;
        }
        if (node == root) return false;
        node = node.next_sibling();
    }
    return false;
}

// All text inside an element, that of its children too.
std::string InnerText(pugi::xml_node element) {
    std::string text;
    for (pugi::xml_node child : element.children()) {
        text += child.type() == pugi::node_element ? InnerText(child) : child.value();
    }
    return text;
}

template <class T>
bool ReadAttribute(pugi::xml_node e, const char* key, T& value) {
    // For a missing attribute pugixml gives an empty text, so missing and empty are treated alike
    // here.
    const std::string_view text = e.attribute(key).value();
    value = text.empty() ? T{} : ExpectNumber<T>(text);
    return !text.empty();
}

std::string LineAt(std::string_view text, ptrdiff_t offset) {
    if (offset < 0 || static_cast<size_t>(offset) > text.size()) return {};
    return Format("line {0}", std::count(text.begin(), text.begin() + offset, '\n') + 1);
}

}  // namespace

bool XmlElementConvert::ToString(pugi::xml_node e, const char* key, std::string& value) {
    value = e.attribute(key).value();
    return !value.empty();
}

bool XmlElementConvert::ToInt32(pugi::xml_node e, const char* key, int32_t& value) {
    return ReadAttribute(e, key, value);
}

bool XmlElementConvert::ToUInt32(pugi::xml_node e, const char* key, uint32_t& value) {
    return ReadAttribute(e, key, value);
}

bool XmlElementConvert::ToByte(pugi::xml_node e, const char* key, uint8_t& value) {
    return ReadAttribute(e, key, value);
}

bool XmlElementConvert::ToBool(pugi::xml_node e, const char* key, bool& value) {
    return ReadAttribute(e, key, value);
}

bool XmlElementConvert::ToFloat(pugi::xml_node e, const char* key, float& value) {
    return ReadAttribute(e, key, value);
}

bool VoXMLReader::Load(std::string szFilename, std::string text, int32_t nTag) {
    m_szFilename = std::move(szFilename);
    m_szText = std::move(text);
    m_nTag = nTag;
    // Loading replaces the old document, so a handle to its root must not survive if a check below
    // throws.
    mRootNode = {};

    // By default pugixml drops the document type, and the check below could not see it.
    // load_buffer parses a copy, which leaves m_szText unchanged for counting lines.
    auto result = m_Doc.load_buffer(m_szText.data(), m_szText.size(), pugi::parse_default | pugi::parse_doctype,
                                    pugi::encoding_utf8);
    auto fail = [this](std::string_view expected, std::string_view found, ptrdiff_t offset) {
        CellError error(expected, found);
        error.Place(m_szFilename, LineAt(m_szText, offset), {});
        throw error;
    };
    if (!result) fail("well-formed XML", result.description(), result.offset);
    // A '[' opens the list of declarations inside a document type. A plain "<!DOCTYPE root>" has
    // none and passes.
    for (pugi::xml_node node : m_Doc.children()) {
        if (node.type() == pugi::node_doctype && std::string_view(node.value()).find('[') != std::string_view::npos)
            fail("a document type without declarations", node.value(), node.offset_debug());
    }
    if (IsTooDeep(m_Doc.root())) fail(Format("at most {0} levels", depthLimit), "more", -1);

    // This is an empty node if the top element has another name, and Load still returns true.
    mRootNode = m_Doc.child("root");
    return true;
}

bool VoXMLReader::LoadFromFile(const std::string& filename, int32_t tag) {
    auto text = ReadWholeFile(filename);
    if (!text) {
        TRACE::LogError("XMLReader::Load File={0} not exist", filename);
        return false;
    }
    return Load(filename, std::move(*text), tag);
}

template <class T>
T VoXMLReader::Get(pugi::xml_node e, const char* attribute, bool isNeeded) const {
    // A null name selects the inner text for every getter that comes here, an empty name only for
    // those that don't need the attribute.
    const bool isInner = !attribute || (!isNeeded && !*attribute);
    try {
        if (isInner) return ExpectNumber<T>(InnerText(e));
        const std::string_view text = e.attribute(attribute).value();
        // Only attributes can default to zero this way. Inner text goes to ExpectNumber even when
        // it is empty.
        return text.empty() && !isNeeded ? T{} : ExpectNumber<T>(text);
    } catch (CellError& error) {
        Place(error, e, isInner ? nullptr : attribute);
        // Rethrows the same object, so the place just added stays in it.
        throw;
    }
}

void VoXMLReader::Place(CellError& error, pugi::xml_node e, const char* attribute) const {
    // A node of another document has an offset into another text, so its line is left out.
    const bool isOurs = e.root() == m_Doc;
    error.Place(m_szFilename, isOurs ? LineAt(m_szText, e.offset_debug()) : "",
                attribute ? Format("attribute \"{0}\"", attribute) : Format("element \"{0}\"", e.name()));
}

void VoXMLReader::Refuse(pugi::xml_node e, const char* attribute, std::string_view expected,
                         std::string_view found) const {
    CellError error(expected, found);
    Place(error, e, attribute);
    throw error;
}

int32_t VoXMLReader::GetInt(pugi::xml_node e, const char* attribute) const {
    return Get<int32_t>(e, attribute, false);
}

uint32_t VoXMLReader::GetUInt(pugi::xml_node e, const char* attribute) const {
    return Get<uint32_t>(e, attribute, false);
}

uint8_t VoXMLReader::GetByte(pugi::xml_node e, const char* attribute) const {
    return Get<uint8_t>(e, attribute, false);
}

bool VoXMLReader::GetBool(pugi::xml_node e, const char* attribute) const {
    return Get<bool>(e, attribute, false);
}

std::string VoXMLReader::GetString(pugi::xml_node e, const char* attribute) const {
    // Unlike in Get, an empty name is looked up as an attribute here; only null selects the inner
    // text.
    return attribute ? e.attribute(attribute).value() : InnerText(e);
}

int8_t VoXMLReader::GetSByte(pugi::xml_node e, const char* attribute) const {
    return Get<int8_t>(e, attribute, true);
}

int16_t VoXMLReader::GetShort(pugi::xml_node e, const char* attribute) const {
    return Get<int16_t>(e, attribute, true);
}

uint16_t VoXMLReader::GetUShort(pugi::xml_node e, const char* attribute) const {
    return Get<uint16_t>(e, attribute, true);
}

int64_t VoXMLReader::GetLong(pugi::xml_node e, const char* attribute) const {
    return Get<int64_t>(e, attribute, true);
}

uint64_t VoXMLReader::GetULong(pugi::xml_node e, const char* attribute) const {
    return Get<uint64_t>(e, attribute, true);
}

float VoXMLReader::GetFloat(pugi::xml_node e, const char* attribute) const {
    return Get<float>(e, attribute, true);
}

}  // namespace VoBase
