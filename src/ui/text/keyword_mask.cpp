/*
 * Masks keywords with facts kept for each character instead of a tree of words. Adding a keyword
 * spreads its id over the nodes of its characters. A query starts a run at a place in the text,
 * drops the ids that lack the next character, and notes the greatest length at which a remaining
 * id could end. Both public queries decode their text and go through Mask, so they agree on what
 * matches.
 */
#include "ui/text/keyword_mask.h"

#include <algorithm>

#include "engine/ui/text/characters.h"

namespace VoUI {

KeyMaskCenter& KeyMaskCenter::Instance() {
    static KeyMaskCenter center;
    return center;
}

void KeyMaskCenter::AddKeyMask(std::string_view szKeyMask) {
    const int32_t id = m_nStartID++;
    const std::u32string keyword = VoEngine::DecodedText(szKeyMask);
    for (size_t index = 0; index < keyword.size(); ++index) {
        SKeyMaskNode& node = m_AllKeys[keyword[index]];
        node.m_ID.insert(id);
        if (index == 0) node.m_StartID.push_back(id);
        if (index + 1 == keyword.size())
            node.m_EndID[id] = keyword.size();
        else
            node.m_Next.insert(keyword[index + 1]);
    }
}

KeyMaskCenter::Run KeyMaskCenter::RunAtStartOf(std::u32string_view text) const {
    Run run;
    std::vector<int32_t> alive;
    const SKeyMaskNode* previous = nullptr;
    for (const char32_t c : text) {
        const auto found = m_AllKeys.find(c);
        if (found == m_AllKeys.end() || (previous && !previous->m_Next.contains(c))) break;
        const SKeyMaskNode& node = found->second;
        // The ids that begin with the first character are the only candidates, and later
        // characters can only remove some.
        if (!previous) alive = node.m_StartID;
        std::erase_if(alive, [&](int32_t id) { return !node.m_ID.contains(id); });
        if (alive.empty()) break;
        ++run.length;
        const auto endsHere = [&](int32_t id) {
            // With axb, ab and bb as ids 1 to 3, "abb" keeps 1 and 2 alive: id 2 ends at length 2,
            // then id 1 at length 3, so all three characters are masked.
            return node.m_EndID.contains(id) && node.m_EndID.at(id) == run.length;
        };
        if (std::ranges::any_of(alive, endsHere)) run.masked = run.length;
        previous = &node;
    }
    return run;
}

bool KeyMaskCenter::Mask(std::u32string& text) const {
    bool isMasked = false;
    for (size_t start = 0; start < text.size();) {
        const Run run = RunAtStartOf(std::u32string_view(text).substr(start));
        text.replace(start, run.masked, run.masked, U'*');
        isMasked |= run.masked > 0;
        // A run can have length 0, and the loop would then stand still without the 1.
        start += run.masked > 0 ? run.masked : std::max<size_t>(run.length, 1);
    }
    return isMasked;
}

bool KeyMaskCenter::IsPRCString(std::string_view szStr) const {
    std::u32string text = VoEngine::DecodedText(szStr);
    return !Mask(text);
}

std::string KeyMaskCenter::GetPRCString(std::string_view szStr) const {
    std::u32string text = VoEngine::DecodedText(szStr);
    return Mask(text) ? VoEngine::EncodeText(text) : std::string(szStr);
}

}  // namespace VoUI
