#pragma once

#include <cstdint>
#include <functional>

#include "media/resource/held.h"
#include "view/object/model_look.h"

namespace VoView {

// Loads one material of a skin, and puts it on a model as soon as both are there. The material goes back when the
// loader is reset or destroyed.
//
// Each load is answered with the callback and then one (ObjView, ObjResLoadDone) with the source 0, also one that
// fails: the model then keeps its own material.
class HeroSkinLoader {
public:
    HeroSkinLoader() = default;
    ~HeroSkinLoader() { Reset(); }

    // nIndex is the place among the model's mRenderers. The callback may destroy the loader.
    void StartLoadSkin(uint32_t nSkinResID, int nIndex, std::function<void()> callback = {});
    void SetObjIdentification(ObjIdentification* idf);
    void Reset() { m_Obj.Release(true); }
    void Release();  // also forgets the model

private:
    void SkinLoadDone();

    VoMedia::HeldAsset<Material> m_Obj;
    Handle<ObjIdentification> m_Idf;
    int m_nIndex = 0;
};

}  // namespace VoView
