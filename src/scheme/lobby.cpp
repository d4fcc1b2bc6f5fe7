/*
 * Maps the columns of three lobby tables to their fields and builds random display names from one
 * of them.
 */
#include "scheme/lobby.h"

#include <random>

namespace VoScheme {

const Columns<SScpDummyName> SScpDummyName::columns = {
    {0, &SScpDummyName::nID},
    {1, &SScpDummyName::sHead},
    {2, &SScpDummyName::sBody},
    {3, &SScpDummyName::sTail},
};

std::string SchemeDummyName::Get() const {
    // Seeded once, on the first call, and then shared by later calls.
    static std::minstd_rand random(std::random_device{}());
    if (m_DataList.size() < 2) return {};
    // Both bounds are inclusive: four rows give 1 to 3. With a single row the upper bound would
    // fall below the lower.
    std::uniform_int_distribution<size_t> anyRow(1, m_DataList.size() - 1);
    std::string name = m_DataList[anyRow(random)].sHead;
    name += m_DataList[anyRow(random)].sBody;
    name += m_DataList[anyRow(random)].sTail;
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
