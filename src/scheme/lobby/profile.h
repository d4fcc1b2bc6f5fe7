#pragma once

#include "scheme/reading/table.h"

namespace VoScheme {

// The parts of random display names.
struct SScpDummyName {
    uint32_t nID = 0;
    std::string sHead;
    std::string sBody;
    std::string sTail;

    static const Columns<SScpDummyName> columns;
};

class SchemeDummyName : public TableByIndex<SchemeID::DummyName, SScpDummyName> {
public:
    // Returns a random name. Each of its parts comes from a random row other than row 0.
    std::string Get() const;
};

// A picture for the profile.
struct SScpHeadIcon {
    uint32_t nID = 0;
    std::string sIconName;

    static const Columns<SScpHeadIcon> columns;
};

class SchemeHeadIcon : public TableInOrder<SchemeID::HeadIcon, SScpHeadIcon> {
public:
    const std::deque<SScpHeadIcon>& GetAll() const { return m_DataList; }
};

// An emoji. If it has several frames, their pictures are named szName_1, szName_2 and so on.
struct SScpEmojiIcon {
    uint32_t nID = 0;
    float fLife = 0;
    std::string szName;
    uint32_t nCount = 0;  // frames
    uint32_t nAtlasID = 0;

    static const Columns<SScpEmojiIcon> columns;
};

class SchemeEmojiIcon : public TableByID<SchemeID::EmojiIcon, SScpEmojiIcon> {};

}  // namespace VoScheme
