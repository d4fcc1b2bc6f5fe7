#pragma once

#include "world/object/obj.h"

namespace VoWorld {

struct SObjComSkinInit {
    const SScpHeroSkin* skinScp = nullptr;
    uint32_t nShootFXItemID = 0;
};

// Looks up the visual effects of a hero's skin. They are for the views only, and may differ between two clients.
class ObjComSkin : public ObjComOf<ObjComType::Skin, SObjComSkinInit> {
public:
    bool Create(const SObjComSkinInit& init);

    uint32_t GetShootFXID() const { return m_nShootFXResID; }  // the effect on a ball that he shot
    // Returns the effect of a goal that he scores. viewFXID gets the effect to show, which is another one if the goal
    // earns the local player a reward.
    uint32_t GetInDoorFXID(uint32_t& viewFXID, uint32_t& audioID) const;
    uint32_t GetFXID(uint32_t nFXInfoID, bool isSameCamp) const;  // isSameCamp: seen by his own side
    uint32_t GetFXID(uint32_t nFXInfoID) const;                   // as the local player sees it
    // Whether the skin has that effect for his own side at good quality. Unlike the ids, this is the same on every
    // client.
    bool HasFX(uint32_t nFXInfoID) const;
    void AddTo(StateDigest&) const override {}  // all that it holds is for the views

    const SScpHeroSkin* m_skinScp = nullptr;

private:
    uint32_t m_nShootFXResID = 0;
    uint32_t m_nInDoorFxResID = 0;
    uint32_t m_nInDoorAudioID = 0;
};

}  // namespace VoWorld
