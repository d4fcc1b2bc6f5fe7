/*
 * Joins a material and a model that may arrive in either order: the end of a load and
 * SetObjIdentification both try SkinLoadDone, which acts only once it has the two.
 */
#include "view/object/skin_loader.h"

#include <utility>

namespace VoView {

void HeroSkinLoader::StartLoadSkin(uint32_t nSkinResID, int nIndex, std::function<void()> callback) {
    Reset();
    m_nIndex = nIndex;
    // This serves as both handlers of the load. The callback comes last because it may destroy the
    // loader, and no member may be touched after that.
    const auto finish = [this, callback = std::move(callback)](const auto&...) {
        EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ObjResLoadDone);
        SkinLoadDone();
        if (callback) callback();
    };
    m_Obj.Load(nSkinResID, finish, finish);
}

void HeroSkinLoader::SetObjIdentification(ObjIdentification* idf) {
    m_Idf = idf;
    SkinLoadDone();
}

void HeroSkinLoader::Release() {
    Reset();
    m_Idf = nullptr;
}

void HeroSkinLoader::SkinLoadDone() {
    if (m_Idf && m_Obj.Get()) m_Idf->SetSkin(m_Obj.Get(), m_nIndex);
}

}  // namespace VoView
