/*
 * Puts a skin's materials on the owner's model, with one loader for each material, and looks up
 * the skin's own effects. Loading starts in the constructor, and the loaders learn of the model
 * when ObjResLoadDone comes, so materials and model may arrive in either order.
 */
#include "view/object/skin.h"

#include "view/object/model_look.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"

namespace VoView {

ObjViewComSkin::ObjViewComSkin(ObjView& owner, const SScpHeroSkin& skinScp) : ObjViewCom(owner), m_SkinScp(skinScp) {
    Listen(VoEventType::ObjResLoadDone);
    // The index goes along with the ID because a zero entry must not shift the rest: the IDs {7,
    // 0, 9} make two loaders, for the places 0 and 2. A deque never moves its elements as it
    // grows, and each pending load holds a pointer to its loader.
    for (size_t index = 0; index < skinScp.nMaterialID.size(); ++index)
        if (const uint32_t nResID = skinScp.nMaterialID[index]; nResID != 0)
            m_HeroSkinLoader.emplace_back().StartLoadSkin(nResID, static_cast<int>(index));
}

// The model has come, and wears its default skin.
bool ObjViewComSkin::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    if (ObjIdentification* look = mOwner.mIdf(); look && !mOwner.IsSameCampWithLocal()) look->ShowAsEnemy();
    for (HeroSkinLoader& loader : m_HeroSkinLoader)
        loader.SetObjIdentification(mOwner.mIdf());
    return false;
}

uint32_t ObjViewComSkin::GetFXID(uint32_t nFXInfoID, bool isSameCamp) const {
    const auto* row = SceneView().Match().Scp<SchemeSkinResInfo>().Get(m_SkinScp.nHeroID, m_SkinScp.nID, nFXInfoID);
    if (!row) return 0;
    return isSameCamp ? row->nFXID : row->nEFXID;
}

}  // namespace VoView
