#pragma once

#include <cstdint>
#include <deque>
#include <string>

#include "scheme/display/appearance.h"
#include "view/object/skin_loader.h"
#include "view/object/view_com.h"

namespace VoView {

// A hero's skin: it puts the skin's materials on his model, and knows the skin's own effects and animations.
class ObjViewComSkin final : public ObjViewCom {
public:
    static constexpr ObjViewComType mType = ObjViewComType::Skin;

    ObjViewComSkin(ObjView& owner, const VoScheme::SScpHeroSkin& skinScp);
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;

    uint32_t GetFXID(uint32_t nFXInfoID, bool isSameCamp) const;  // 0 if the skin has no such effect
    const VoScheme::AnimEvents& GetAnimFXAudioInfo(ESkinAnimType type) const { return m_SkinScp.animFXs.at(type); }
    const std::string& GetAnimName(ESkinAnimType type) const { return m_SkinScp.szAnims.at(type); }

private:
    const VoScheme::SScpHeroSkin& m_SkinScp;
    std::deque<HeroSkinLoader> m_HeroSkinLoader;
};

}  // namespace VoView
