#pragma once

// The JSON that passes between the client and the platform's SDK. Only json.cpp includes the JSON library, because that
// takes seconds to compile. A document may hold a login ticket, so no error message quotes one.

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace VoApp {

struct JsonMember {
    std::string_view name;
    std::variant<std::string, int64_t> value;
};
using JsonMembers = std::vector<JsonMember>;

// The text of an object with these members, in their order. Bytes that are not UTF-8 are replaced.
std::string ToJson(const JsonMembers& members);
// A text as it stands between the quotes of a JSON string.
std::string EscapeForJson(const std::string& text);

// A path names a member below the root, as in "/data/userinfo". The constructor throws a std::runtime_error for a text
// that is not JSON, and the look-ups throw one for a member that is missing or has another type.
class JsonDocument {
public:
    explicit JsonDocument(std::string_view text);
    ~JsonDocument();

    int64_t Integer(const std::string& path) const;
    std::string Text(const std::string& path) const;  // of a string, or of a number in decimal

    // The strings, at any depth, of the members that have `word` in their name.
    std::vector<std::string> StringsNamedWith(std::string_view word) const;
    std::string ToString() const;

private:
    struct Tree;

    std::unique_ptr<Tree> m_tree;
};

}  // namespace VoApp
