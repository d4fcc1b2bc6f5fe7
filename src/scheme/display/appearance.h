#pragma once

#include <array>
#include <map>

#include "base/game/skin_anims.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// What an animation starts when it comes to the event "tag" (required): the effects "fid" (resources, joined by -) if
// the tag contains "fx_", and the sounds "aid" (rows of the table Audio) if it contains "a_".
struct SAnimFXAudioInfo {
    std::string szTag;
    std::vector<uint32_t> nFID;
    std::vector<uint32_t> nAID;
};
using AnimEvents = std::vector<SAnimFXAudioInfo>;

struct SScpHeroSkin {
    uint32_t nID = 0;
    std::string szDesc;
    uint32_t nHeroID = 0;
    std::string szNameKey;
    std::string szImage;
    std::vector<uint32_t> nMaterialID;
    uint32_t nModelID = 0;
    std::array<std::string, ESkinAnimType::Max> szAnims;  // Ready and MVP come from SScpHeroMVPInfo
    std::array<AnimEvents, ESkinAnimType::Max> animFXs;
    uint32_t nPostersID = 0;
    uint32_t nPostersPos = 0;
    uint32_t nFollowSkinID = 0;  // what the hero's follower wears
    bool bShowPosters = false;
    std::vector<uint32_t> nChipIDs;

    static const Columns<SScpHeroSkin> columns;
};

class SchemeHeroSkin : public TableByID<SchemeID::HeroSkin, SScpHeroSkin> {
public:
    const std::vector<const SScpHeroSkin*>& GetPostersList() const { return m_PostersList; }
    // "[tag:fx_hit;fid:101-102][tag:a_hit;aid:201]". A wrong group ends the list.
    static void ConvertTOSAnimFXAudioInfo(std::string_view str, AnimEvents& list);

protected:
    void AddRow(SScpHeroSkin& row) override;

private:
    std::vector<const SScpHeroSkin*> m_PostersList;
};

// Skills, buffs and bullets name an effect by its info id; each skin has its own effects for it. Rows without hero and
// skin are for the skills of a pitch.
struct SScpSkinResInfo {
    uint32_t nID = 0;
    std::string szDesc;
    uint32_t nHeroID = 0;
    uint32_t nSkinID = 0;
    uint32_t nInfoID = 0;
    uint32_t nFXID = 0;   // seen by the hero's own side
    uint32_t nEFXID = 0;  // seen by the enemies
    uint32_t nLowFXID = 0;
    uint32_t nLowEFXID = 0;

    static const Columns<SScpSkinResInfo> columns;
};

class SchemeSkinResInfo : public Table<SchemeID::SkinResInfo, SScpSkinResInfo> {
public:
    const SScpSkinResInfo* Get(uint32_t nHeroID, uint32_t nSkinID, uint32_t nInfoID) const;
    // Returns 0 for an unknown effect.
    uint32_t GetSceneSkillFXResID(uint32_t nInfoID, bool bEnemy) const;

protected:
    void AddRow(SScpSkinResInfo& row) override;

private:
    using Key = std::array<uint32_t, 3>;  // hero, skin, effect
    const SScpSkinResInfo* Find(const Key& key) const;

    std::map<Key, const SScpSkinResInfo*> m_Index;
};

// The effects to load before a match.
struct SScpPreLoadRes {
    uint32_t nID = 0;
    uint32_t nHeroID = 0;
    uint32_t nSkinID = 0;  // 0: every skin
    std::vector<uint32_t> nInfoIDs;

    static const Columns<SScpPreLoadRes> columns;
};

class SchemePreLoadRes : public Table<SchemeID::PreLoadRes, SScpPreLoadRes> {
public:
    std::vector<uint32_t> Get(uint32_t nHeroID, uint32_t nSkinID) const;

protected:
    void AddRow(SScpPreLoadRes& row) override { m_Heroes.Add(row.nHeroID, row); }

private:
    Groups<uint32_t, SScpPreLoadRes> m_Heroes;
};

// How the best player of a match is shown.
struct SScpHeroMVPInfo {
    uint32_t nID = 0;
    uint32_t nHeroID = 0;
    uint32_t nCameraResID = 0;
    std::string sAnimationName;
    AnimEvents animFXs;
    std::string szNameKey;
    uint32_t nFollowInfoID = 0;  // the row of the hero's follower

    static const Columns<SScpHeroMVPInfo> columns;
};

class SchemeHeroMVPInfo : public TableByID<SchemeID::HeroMVPInfo, SScpHeroMVPInfo> {};

struct SScpHeroResInfo {
    uint32_t nID = 0;
    std::string szName;
    float fModelScale = 0;

    static const Columns<SScpHeroResInfo> columns;
};

class SchemeHeroResInfo : public TableByID<SchemeID::HeroResInfo, SScpHeroResInfo> {};

// A point in the picture of a hero's skill tree.
struct SScpHeroModelUITreePoint {
    uint32_t nID = 0;
    uint32_t nSkillUnLockID = 0;
    bool bIsSmallTemplate = false;
    uint32_t nLineNode = 0;

    static const Columns<SScpHeroModelUITreePoint> columns;
};

class SchemeHeroModelUITreePoint : public TableByID<SchemeID::HeroModelUITreePoint, SScpHeroModelUITreePoint> {
public:
    int32_t GeteHeroModelUITreeCount() const { return static_cast<int32_t>(m_DataList.size()); }
};

}  // namespace VoScheme
