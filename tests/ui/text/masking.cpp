/*
 * Checks two ways to blank out words, both with tables of words, text and expected result. Each
 * row gets a new filter, so words do not carry over, and the same row also checks the yes-or-no
 * query, whose answer must agree with whether the text changed.
 */
#include <gtest/gtest.h>

#include <regex>

#include "ui/text/keyword_mask.h"
#include "ui/text/word_filter.h"

namespace {

using namespace VoUI;

struct MaskingCase {
    std::vector<std::string> words;
    std::string text, masked;
};

// The scan goes from left to right and continues behind a hit, so ab and bc in abc give "##c".
// Where abd fails, it moves on by one character and still finds bc. Marks already written are not
// searched, and a character of several bytes gets one mark.
TEST(WordFilter, CoversTheLongestWordAtEachPlace) {
    const MaskingCase cases[] = {
        {{"ab", "abcd"}, "xabcdy", "x####y"},
        {{"ab", "abcd"}, "xabcy", "x##cy"},
        {{"ab", "bc"}, "abc", "##c"},
        {{"abd", "bc"}, "abc", "a##"},
        {{"", "AB"}, "ab\xff", "ab\xff"},  // case counts, and the text isn't UTF-8
        {{"a", "#b"}, "ab", "#b"},
        {{"😀ü"}, "😀😀ü😁", "😀##😁"},
    };
    for (const auto& [words, text, masked] : cases) {
        WordFilterCenter filter;
        for (const std::string& word : words)
            filter.AddKey(word);
        EXPECT_EQ(filter.Replace(text, U'#'), masked);
        EXPECT_EQ(filter.HasBadWord(text), text != masked) << text;
    }
}

TEST(WordFilter, ItsPatternMatchesItsWordsAndNoOthers) {
    WordFilterCenter filter;
    for (const char* word : {"abc", "abd", "x"})
        filter.AddKey(word);
    // Words with a common start share it, and what differs becomes an alternation.
    EXPECT_EQ(filter.ToString(), "(ab(c|d)|x)");
    // Now ab is both a word and the start of others, and two words hold characters with a meaning
    // in patterns, which must match literally: "ax(" must not pass for "a.(".
    for (const char* word : {"ab", "p|q", "a.("})
        filter.AddKey(word);
    const std::regex pattern(filter.ToString());
    for (const char* word : {"ab", "abd", "p|q", "a.("})
        EXPECT_TRUE(std::regex_match(word, pattern)) << word;
    for (const char* word : {"a", "p", "ax(", ""})
        EXPECT_FALSE(std::regex_match(word, pattern)) << word;
}

// Rows differ from the other filter: with abc and b the text ab stays as it is, though b is a
// word, while in abb the overlapping ab and bb leave nothing uncovered.
TEST(KeywordMask, StarsTheRunsThatFitAKeyword) {
    const std::string longWord = "a" + std::string(256, 'b');  // one byte would hold its length as 1
    const MaskingCase cases[] = {
        {{"x"}, "axb", "a*b"},
        {{"ab", "abcd"}, "abce abcd", "**ce ****"},
        {{"ab"}, "abab", "****"},
        {{"ab", "abcd", "c"}, "abce", "***e"},
        {{"abc", "b"}, "ab", "ab"},
        {{"axb", "ab", "bb"}, "abb", "***"},
        {{"", "😀"}, "😁😀", "😁*"},
        {{longWord + "a"}, "ab aba", "ab aba"},
        {{longWord}, longWord, std::string(257, '*')},
        {{"a"}, "", ""},
    };
    for (const auto& [words, text, masked] : cases) {
        KeyMaskCenter center;
        for (const std::string& word : words)
            center.AddKeyMask(word);
        EXPECT_EQ(center.GetPRCString(text), masked);
        // True means that nothing had to be covered, the opposite sense of HasBadWord.
        EXPECT_EQ(center.IsPRCString(text), text == masked) << text;
    }
}

}  // namespace
