#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace VoUI {

// A tree of characters. The children stand in the order in which they were added.
class FilterNode {
public:
    const FilterNode* Find(char32_t c) const;
    FilterNode& Add(char32_t c);  // the child, which is made if it is missing

    // A regular expression that matches exactly the words below this node: "(ab(c|d)?|x)" for ab, abc, abd and x.
    std::string ToString() const;

    bool m_end = false;  // a word ends here

private:
    void AppendPattern(std::u32string& pattern) const;

    char32_t m_character = 0;
    std::vector<FilterNode> m_values;
};

// Finds forbidden words in UTF-8 texts, also inside other words. Case counts.
class WordFilterCenter final : public FilterNode {
public:
    static WordFilterCenter& Instance();

    void AddKey(std::string_view key);  // an empty one is ignored
    bool HasBadWord(std::string_view text) const;
    // Covers each character of the longest word at each place. A word that begins inside a covered one is not sought.
    std::string Replace(std::string_view text, char32_t mask) const;

private:
    size_t LongestWordAtStartOf(std::u32string_view text) const;
};

}  // namespace VoUI
