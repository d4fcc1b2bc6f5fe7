#pragma once

#include "scheme/reading/table.h"

namespace VoScheme {

// One change that a chip makes to the hero who wears it.
struct SScpChipProp {
    uint32_t nID = 0;
    uint32_t nChipID = 0;     // an item; it may have several changes
    uint32_t nObjPropID = 0;  // an ObjChipProp
    bool bPercent = false;    // in thousandths of what the hero has
    int32_t nChipValue = 0;
    std::string szPropDes;
    uint32_t nType = 0;
    std::string szPropDesKey;

    static const Columns<SScpChipProp> columns;
};

class SchemeChipProp : public TableByID<SchemeID::ChipProp, SScpChipProp> {
public:
    // Returns the chip's changes in the order of the file; the list may be empty. Scripts call this function by either
    // of its two names.
    const std::vector<const SScpChipProp*>& GetChipPropsWithKey(uint32_t chipID) const { return m_Chips.Get(chipID); }
    const std::vector<const SScpChipProp*>& GetChipPropsWithChipID(uint32_t chipID) const {
        return m_Chips.Get(chipID);
    }

protected:
    void AddRow(SScpChipProp& row) override;

private:
    Groups<uint32_t, SScpChipProp> m_Chips;
};

// A slot for a chip, and the level and price that unlock it.
struct SScpChipSlot {
    uint16_t nID = 0;
    uint8_t nChipType = 0;
    uint16_t nOpenLevel = 0;
    uint16_t nOpenCost = 0;

    static const Columns<SScpChipSlot> columns;
};

class SchemeChipSlot : public TableByIndex<SchemeID::ChipSlot, SScpChipSlot> {};

// How often a chip comes out of a box.
struct SScpChipDropWeight {
    uint32_t nID = 0;
    std::string szDes;
    uint32_t nLibID = 0;
    uint32_t nItemID = 0;
    int32_t nItemWeight = 0;
    uint32_t nItemCount = 0;
    uint32_t nRepeatType = 0;

    static const Columns<SScpChipDropWeight> columns;
};

class SchemeChipDropWeight : public TableByID<SchemeID::ChipDropWeight, SScpChipDropWeight> {};

struct HeroRecommendChipInfo {
    uint32_t nChipID = 0;
    uint32_t nCount = 0;
};

// A set of chips that suits a hero.
struct SScpHeroChipInfo {
    uint32_t nID = 0;
    uint32_t nHeroID = 0;
    std::string szIcon;
    std::string szNameKey;
    std::vector<HeroRecommendChipInfo> mChipInfoAry;

    static const Columns<SScpHeroChipInfo> columns;
};

class SchemeHeroChipInfo : public TableByID<SchemeID::HeroChipInfo, SScpHeroChipInfo> {
public:
    // In the order of the file.
    const std::vector<const SScpHeroChipInfo*>& GetHeroChipInfos(uint32_t nHeroID) const {
        return m_Heroes.Get(nHeroID);
    }

protected:
    void AddRow(SScpHeroChipInfo& row) override;

private:
    Groups<uint32_t, SScpHeroChipInfo> m_Heroes;
};

}  // namespace VoScheme
