#include "app/sdk/json.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace VoApp {

namespace {

using Json = nlohmann::ordered_json;

// Walking and printing a document recurse, so a deep one would overflow the stack.
constexpr int mostJsonDepth = 64;

bool RefuseDeepJson(int depth, Json::parse_event_t, Json&) {
    if (depth > mostJsonDepth) throw std::runtime_error("The JSON document is nested too deeply");
    return true;
}

std::string PrintJson(const Json& json) {
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

const Json& JsonAt(const Json& root, const std::string& path) {
    const Json::json_pointer pointer(path);
    if (!root.contains(pointer)) throw std::runtime_error("The JSON document has no member " + path);
    return root.at(pointer);
}

void CollectJsonStrings(const Json& json, std::string_view word, std::vector<std::string>& found) {
    if (!json.is_structured()) return;
    for (const auto& member : json.items()) {
        if (member.value().is_string() && member.key().find(word) != std::string::npos)
            found.push_back(member.value().get<std::string>());
        CollectJsonStrings(member.value(), word, found);
    }
}

}  // namespace

std::string ToJson(const JsonMembers& members) {
    Json object = Json::object();
    for (const JsonMember& member : members)
        std::visit([&](const auto& value) { object[std::string(member.name)] = value; }, member.value);
    return PrintJson(object);
}

std::string EscapeForJson(const std::string& text) {
    const std::string quoted = PrintJson(text);
    return quoted.substr(1, quoted.size() - 2);
}

struct JsonDocument::Tree {
    Json root;
};

// The library's own exception would quote the text, so it is told not to throw.
JsonDocument::JsonDocument(std::string_view text)
    : m_tree(std::make_unique<Tree>(Tree{Json::parse(text, RefuseDeepJson, false)})) {
    if (m_tree->root.is_discarded()) throw std::runtime_error("The text is not JSON");
}

JsonDocument::~JsonDocument() = default;

int64_t JsonDocument::Integer(const std::string& path) const {
    const Json& member = JsonAt(m_tree->root, path);
    if (!member.is_number_integer()) throw std::runtime_error("The JSON member " + path + " is not an integer");
    return member.get<int64_t>();
}

std::string JsonDocument::Text(const std::string& path) const {
    const Json& member = JsonAt(m_tree->root, path);
    if (member.is_string()) return member.get<std::string>();
    if (member.is_number()) return PrintJson(member);
    throw std::runtime_error("The JSON member " + path + " is neither a string nor a number");
}

std::vector<std::string> JsonDocument::StringsNamedWith(std::string_view word) const {
    std::vector<std::string> found;
    CollectJsonStrings(m_tree->root, word, found);
    return found;
}

std::string JsonDocument::ToString() const {
    return PrintJson(m_tree->root);
}

}  // namespace VoApp
