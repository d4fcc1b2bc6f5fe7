/*
 * Greys single graphics and recolours whole subtrees. Gray acts only on a change of state; what it
 * takes from a text, its colour and its enabled effects, is kept in the component until the text
 * is restored.
 */
#include "ui/widgets/tinting.h"

#include "engine/assets/assets.h"
#include "engine/scene/object.h"
#include "engine/ui/text/text.h"

namespace VoUI {

void KyGrapicGray::Gray(bool bGray) {
    Graphic* graphic = Object().Get<Graphic>();
    if (!graphic || std::exchange(m_bGray, bGray) == bGray) return;
    if (!dynamic_cast<Text*>(graphic))
        graphic->SetMaterial(bGray ? TheAssets().LoadBuiltIn<Material>("Materials/UISpriteGray") : nullptr);
    else if (bGray)
        GrayText(*graphic);
    else
        RestoreText(*graphic);
}

void KyGrapicGray::GrayText(Graphic& text) {
    m_TextNormalColor = text.GetColor();
    text.SetColor(textGrayColor);
    Object().ForEach<MeshEffect>([this](MeshEffect& effect) {
        // An effect that was already off is not remembered, so the restore leaves it off.
        if (effect.IsEnabled()) m_DisableEffectAry.emplace_back(effect);
        effect.SetEnabled(false);
    });
}

void KyGrapicGray::RestoreText(Graphic& text) {
    text.SetColor(m_TextNormalColor);
    // The exchange empties the list, so the next greying starts afresh.
    for (const Handle<MeshEffect>& effect : std::exchange(m_DisableEffectAry, {}))
        if (effect) effect->SetEnabled(true);
}

void CanvasColor::SetColor(const Color& color) {
    for (Graphic* graphic : Object().GetAllBelow<Graphic>(Inactive::Include))
        graphic->SetColor(color.WithAlpha(graphic->GetColor().a));
}

}  // namespace VoUI
