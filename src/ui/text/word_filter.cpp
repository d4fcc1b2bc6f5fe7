/*
 * Stores words as paths in a tree of characters, so that words with the same beginning share
 * nodes. AddKey walks down from the center, which is itself the root, and marks the last node.
 * Both searches try LongestWordAtStartOf at one place after another: HasBadWord stops at the first
 * hit, while Replace goes on behind each covered word.
 */
#include "ui/text/word_filter.h"

#include <algorithm>

#include "engine/ui/text/characters.h"

namespace VoUI {

const FilterNode* FilterNode::Find(char32_t c) const {
    const auto found = std::ranges::find(m_values, c, &FilterNode::m_character);
    return found == m_values.end() ? nullptr : &*found;
}

FilterNode& FilterNode::Add(char32_t c) {
    const auto found = std::ranges::find(m_values, c, &FilterNode::m_character);
    if (found != m_values.end()) return *found;
    // This may move the siblings in memory, so a reference to a child holds only until its parent
    // gets another.
    m_values.emplace_back().m_character = c;
    return m_values.back();
}

std::string FilterNode::ToString() const {
    std::u32string pattern;
    AppendPattern(pattern);
    return VoEngine::EncodeText(pattern);
}

void FilterNode::AppendPattern(std::u32string& pattern) const {
    constexpr std::u32string_view special = U"$()*+.?[\\]^{}|";
    if (m_values.empty()) return;
    // Alternatives need a group, and so does a rest that is optional because a word ends here: ab
    // and abc give "ab(c)?".
    const bool isGroup = m_values.size() > 1 || m_end;
    if (isGroup) pattern += U'(';
    for (const FilterNode& child : m_values) {
        if (&child != &m_values.front()) pattern += U'|';
        if (special.find(child.m_character) != special.npos) pattern += U'\\';
        pattern += child.m_character;
        child.AppendPattern(pattern);
    }
    if (isGroup) pattern += m_end ? U")?" : U")";
}

WordFilterCenter& WordFilterCenter::Instance() {
    static WordFilterCenter center;
    return center;
}

void WordFilterCenter::AddKey(std::string_view key) {
    if (key.empty()) return;
    FilterNode* node = this;
    for (const char32_t c : VoEngine::DecodedText(key))
        node = &node->Add(c);
    node->m_end = true;
}

size_t WordFilterCenter::LongestWordAtStartOf(std::u32string_view text) const {
    size_t longest = 0;
    const FilterNode* node = this;
    for (size_t index = 0; index < text.size() && node; ++index) {
        node = node->Find(text[index]);
        // The walk goes on past a shorter word in search of a longer one. With ab and abcd, "abcx"
        // gets as far as abc and falls back to 2.
        if (node && node->m_end) longest = index + 1;
    }
    return longest;
}

bool WordFilterCenter::HasBadWord(std::string_view text) const {
    const std::u32string characters = VoEngine::DecodedText(text);
    for (std::u32string_view rest = characters; !rest.empty(); rest.remove_prefix(1))
        if (LongestWordAtStartOf(rest) > 0) return true;
    return false;
}

std::string WordFilterCenter::Replace(std::string_view text, char32_t mask) const {
    std::u32string characters = VoEngine::DecodedText(text);
    bool isMasked = false;
    for (size_t start = 0; start < characters.size();) {
        const size_t length = LongestWordAtStartOf(std::u32string_view(characters).substr(start));
        // One mask for each character keeps the length, so later places stay valid.
        characters.replace(start, length, length, mask);
        isMasked |= length > 0;
        start += std::max<size_t>(length, 1);
    }
    // Without a hit the caller gets its own bytes back, not a decoded and encoded copy.
    return isMasked ? VoEngine::EncodeText(characters) : std::string(text);
}

}  // namespace VoUI
