#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace VoUI {

// Puts a star in the place of each character of a keyword in UTF-8 texts. It keeps no keyword whole, only what each
// character has to do with them, so it matches more loosely than WordFilterCenter:
//
// A run of characters goes on while each follows the one before in some keyword, and while a keyword that begins like
// the run contains them all. The longest beginning of the run that has the length and the last character of such a
// keyword is masked. So the keywords axb, ab and bb also mask "abb". Nothing is sought inside a run without a match.
class KeyMaskCenter {
public:
    static KeyMaskCenter& Instance();

    void AddKeyMask(std::string_view szKeyMask);
    bool IsPRCString(std::string_view szStr) const;  // true if nothing is to be masked
    std::string GetPRCString(std::string_view szStr) const;

private:
    // Keywords go by their ids.
    struct SKeyMaskNode {
        std::set<int32_t> m_ID;             // those that contain this character
        std::vector<int32_t> m_StartID;     // that begin with it
        std::map<int32_t, size_t> m_EndID;  // that end with it, and their lengths
        std::set<char32_t> m_Next;
    };
    struct Run {
        size_t length = 0;
        size_t masked = 0;
    };

    Run RunAtStartOf(std::u32string_view text) const;
    bool Mask(std::u32string& text) const;  // false if it has changed nothing

    std::map<char32_t, SKeyMaskNode> m_AllKeys;
    int32_t m_nStartID = 1;
};

}  // namespace VoUI
