/*
 * Maps the columns of the tables for skins, effects and hero display to row fields, and builds the
 * indexes that the lookups use while rows are added. Skin and MVP rows share one text format for
 * animation events, read through Events. The poster list and the effect index keep pointers to the
 * rows given to AddRow, so those rows must stay where they are for as long as the indexes are
 * used.
 */
#include "scheme/display/appearance.h"

#include "base/log.h"
#include "scheme/reading/component_string.h"

namespace VoScheme {
namespace {

void Events(const Cell& cell, AnimEvents& field) {
    SchemeHeroSkin::ConvertTOSAnimFXAudioInfo(cell.text, field);
}

}  // namespace

// An animation type takes two columns, the animation and then its events: column 7 fills the Goal
// entry of szAnims, column 8 the Goal entry of animFXs. Idle stands apart from the others, in 21
// and 22.
const Columns<SScpHeroSkin> SScpHeroSkin::columns = {
    {0, &SScpHeroSkin::nID},
    {1, &SScpHeroSkin::szDesc},
    {2, &SScpHeroSkin::nHeroID},
    {3, &SScpHeroSkin::szNameKey},
    {4, &SScpHeroSkin::szImage},
    {5, &SScpHeroSkin::nMaterialID},
    {6, &SScpHeroSkin::nModelID},
    {7, Inside(&SScpHeroSkin::szAnims, ESkinAnimType::Goal)},
    {8, Inside(&SScpHeroSkin::animFXs, ESkinAnimType::Goal), Events},
    {9, Inside(&SScpHeroSkin::szAnims, ESkinAnimType::Defeat)},
    {10, Inside(&SScpHeroSkin::animFXs, ESkinAnimType::Defeat), Events},
    {11, Inside(&SScpHeroSkin::szAnims, ESkinAnimType::Win)},
    {12, Inside(&SScpHeroSkin::animFXs, ESkinAnimType::Win), Events},
    {13, Inside(&SScpHeroSkin::szAnims, ESkinAnimType::OverWin)},
    {14, Inside(&SScpHeroSkin::animFXs, ESkinAnimType::OverWin), Events},
    {15, Inside(&SScpHeroSkin::szAnims, ESkinAnimType::OverFail)},
    {16, Inside(&SScpHeroSkin::animFXs, ESkinAnimType::OverFail), Events},
    {17, Inside(&SScpHeroSkin::szAnims, ESkinAnimType::Show)},
    {18, Inside(&SScpHeroSkin::animFXs, ESkinAnimType::Show), Events},
    {19, &SScpHeroSkin::nPostersID},
    {20, &SScpHeroSkin::nFollowSkinID},
    {21, Inside(&SScpHeroSkin::szAnims, ESkinAnimType::Idle)},
    {22, Inside(&SScpHeroSkin::animFXs, ESkinAnimType::Idle), Events},
    {23, &SScpHeroSkin::nPostersPos},
    {24, &SScpHeroSkin::bShowPosters},
    {25, &SScpHeroSkin::nChipIDs},
};

// The base class goes first, so a row that it refuses with an exception doesn't get into
// m_PostersList. The list keeps the order in which rows are added.
void SchemeHeroSkin::AddRow(SScpHeroSkin& row) {
    TableByKey::AddRow(row);
    if (row.nPostersID != 0 && row.bShowPosters) m_PostersList.push_back(&row);
}

// The example in the header gives two entries: fx_hit with the effects 101 and 102, and a_hit with
// the sound 201. If the second group had no tag, the list would keep the first entry and any later
// groups would be dropped.
void SchemeHeroSkin::ConvertTOSAnimFXAudioInfo(std::string_view str, AnimEvents& list) {
    list.clear();
    for (std::string_view group : Blocks(str)) {
        Dictionary values;
        if (!StrConvert::ToDictionary(group, values)) return;
        SAnimFXAudioInfo info;
        // The tag is the one required key. Its absence is logged with the whole text, whereas a
        // group that ToDictionary can't read ends the list without a message from here.
        if (!ReadKey(values, "tag", info.szTag)) {
            TRACE::LogError("SchemeHeroSkin::ConvertTOSAnimFXAudioInfo 配置出错,缺少tag，str={0}", str);
            return;
        }
        // The results are ignored because a group may have just one of the two keys, as both
        // groups of the header's example do.
        ReadKey(values, "fid", info.nFID);
        ReadKey(values, "aid", info.nAID);
        list.push_back(std::move(info));
    }
}

const Columns<SScpSkinResInfo> SScpSkinResInfo::columns = {
    {0, &SScpSkinResInfo::nID},     {1, &SScpSkinResInfo::szDesc},   {2, &SScpSkinResInfo::nHeroID},
    {3, &SScpSkinResInfo::nSkinID}, {4, &SScpSkinResInfo::nInfoID},  {5, &SScpSkinResInfo::nFXID},
    {6, &SScpSkinResInfo::nEFXID},  {7, &SScpSkinResInfo::nLowFXID}, {8, &SScpSkinResInfo::nLowEFXID},
};

void SchemeSkinResInfo::AddRow(SScpSkinResInfo& row) {
    // emplace doesn't replace an entry, so a repeated key is noticed here. Hero, skin and effect
    // count together: effect 30 may stand under skins 1 and 2 of a hero, but not twice under skin
    // 1.
    if (!m_Index.emplace(Key{row.nHeroID, row.nSkinID, row.nInfoID}, &row).second)
        throw CellError("an effect that the skin doesn't have yet", Format("{0}", row.nInfoID), "nInfoID");
}

// Returns null for an unknown key. The lookup is refused only if both hero and skin are 0; a hero
// with skin 0 is still searched for.
const SScpSkinResInfo* SchemeSkinResInfo::Get(uint32_t nHeroID, uint32_t nSkinID, uint32_t nInfoID) const {
    // Rows without hero and skin belong to the skills of a pitch; GetSceneSkillFXResID finds those.
    return nHeroID == 0 && nSkinID == 0 ? nullptr : Find({nHeroID, nSkinID, nInfoID});
}

// Pitch skills are stored under hero 0 and skin 0, so the info id alone tells them apart. The
// result comes from nEFXID or nFXID; the low variants aren't considered.
uint32_t SchemeSkinResInfo::GetSceneSkillFXResID(uint32_t nInfoID, bool bEnemy) const {
    const SScpSkinResInfo* row = Find({0, 0, nInfoID});
    if (!row) return 0;
    return bEnemy ? row->nEFXID : row->nFXID;
}

// The key must have the order that AddRow uses: hero, skin, effect. All three are plain numbers,
// so a swapped pair would compile and find the wrong row or none.
const SScpSkinResInfo* SchemeSkinResInfo::Find(const Key& key) const {
    auto found = m_Index.find(key);
    return found == m_Index.end() ? nullptr : found->second;
}

// Column 1 has no field here, so the numbers go from 0 to 2.
const Columns<SScpPreLoadRes> SScpPreLoadRes::columns = {
    {0, &SScpPreLoadRes::nID},
    {2, &SScpPreLoadRes::nHeroID},
    {3, &SScpPreLoadRes::nSkinID},
    {4, &SScpPreLoadRes::nInfoIDs},
};

// Joins the hero's rows for every skin with those for the given one. If skin 0 lists 11 and 12,
// and skin 3 lists 12 and 20, then skin 3 gets 11, 12, 12, 20 and skin 4 gets 11, 12. Repeated ids
// are kept.
std::vector<uint32_t> SchemePreLoadRes::Get(uint32_t nHeroID, uint32_t nSkinID) const {
    std::vector<uint32_t> infoIDs;
    for (const SScpPreLoadRes* row : m_Heroes.Get(nHeroID))
        if (row->nSkinID == 0 || row->nSkinID == nSkinID)
            infoIDs.insert(infoIDs.end(), row->nInfoIDs.begin(), row->nInfoIDs.end());
    return infoIDs;
}

const Columns<SScpHeroMVPInfo> SScpHeroMVPInfo::columns = {
    {0, &SScpHeroMVPInfo::nID},
    {1, &SScpHeroMVPInfo::nHeroID},
    {2, &SScpHeroMVPInfo::nCameraResID},
    {3, &SScpHeroMVPInfo::sAnimationName},
    {4, &SScpHeroMVPInfo::animFXs, Events},
    {5, &SScpHeroMVPInfo::szNameKey},
    {6, &SScpHeroMVPInfo::nFollowInfoID},
};

const Columns<SScpHeroResInfo> SScpHeroResInfo::columns = {
    {0, &SScpHeroResInfo::nID},
    {1, &SScpHeroResInfo::szName},
    {2, &SScpHeroResInfo::fModelScale},
};

const Columns<SScpHeroModelUITreePoint> SScpHeroModelUITreePoint::columns = {
    {0, &SScpHeroModelUITreePoint::nID},
    {1, &SScpHeroModelUITreePoint::nSkillUnLockID},
    {2, &SScpHeroModelUITreePoint::bIsSmallTemplate},
    {3, &SScpHeroModelUITreePoint::nLineNode},
};

}  // namespace VoScheme
