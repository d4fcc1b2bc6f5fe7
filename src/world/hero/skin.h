#pragma once

#include "world/object/obj.h"

namespace VoWorld {

struct SObjComSkinInit {
    const SScpHeroSkin* skinScp = nullptr;
    uint32_t nShootFXItemID = 0;
};

// Which effects a hero's skin has for what he does. They are for the views: two clients may name different ones.
class ObjComSkin : public ObjComOf<ObjComType::Skin, SObjComSkinInit> {
public:
    bool Create(const SObjComSkinInit& init);

    uint32_t GetShootFXID() const { return m_nShootFXResID; }  // of a ball that he shot
    // Of a goal by him. viewFXID is what is to be seen, which may be a reward of the player's in its place.
    uint32_t GetInDoorFXID(uint32_t& viewFXID, uint32_t& audioID) const;
    uint32_t GetFXID(uint32_t nFXInfoID, bool isSameCamp) const;  // isSameCamp: seen by his own side
    uint32_t GetFXID(uint32_t nFXInfoID) const;                   // seen by the local player

    const SScpHeroSkin* m_skinScp = nullptr;

private:
    uint32_t m_nShootFXResID = 0;
    uint32_t m_nInDoorFxResID = 0;
    uint32_t m_nInDoorAudioID = 0;
};

}  // namespace VoWorld
