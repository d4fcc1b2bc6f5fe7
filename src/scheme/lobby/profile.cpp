/*
 * Maps the columns of name parts, head icons and emojis, and puts random names together.
 */
#include "scheme/lobby/profile.h"

#include "base/math/random.h"

namespace VoScheme {

const Columns<SScpDummyName> SScpDummyName::columns = {
    {0, &SScpDummyName::nID},
    {1, &SScpDummyName::sHead},
    {2, &SScpDummyName::sBody},
    {3, &SScpDummyName::sTail},
};

std::string SchemeDummyName::Get() const {
    // Row 0 is never drawn, and with a single row the modulus below would be 0.
    if (m_DataList.size() < 2) return {};
    // Draws anew on each call, so the three parts are independent. With four rows, a draw of 10
    // gives row 1 + 10 % 3 = 2.
    const auto anyRow = [this]() -> const SScpDummyName& {
        return m_DataList[1 + ClientChance().UInt64() % (m_DataList.size() - 1)];
    };
    std::string name = anyRow().sHead;
    name += anyRow().sBody;
    name += anyRow().sTail;
    return name;
}

const Columns<SScpHeadIcon> SScpHeadIcon::columns = {
    {0, &SScpHeadIcon::nID},
    {1, &SScpHeadIcon::sIconName},
};

const Columns<SScpEmojiIcon> SScpEmojiIcon::columns = {
    {0, &SScpEmojiIcon::nID},    {1, &SScpEmojiIcon::fLife},    {2, &SScpEmojiIcon::szName},
    {3, &SScpEmojiIcon::nCount}, {4, &SScpEmojiIcon::nAtlasID},
};

}  // namespace VoScheme
