/*
 * Switches the parts of a tab between their normal and selected looks. OnSelect goes through
 * Switch for the part itself and, if asked, for the parts below; Switch has the derived class
 * change the look in TakeEffect and then records the state. KyTabMenu stands apart from this and
 * moves the input's selection through a list of buttons.
 */
#include "ui/controls/tab_buttons.h"

#include "engine/assets/settings.h"
#include "engine/input/input.h"
#include "engine/ui/text/outline.h"
#include "ui/text/gradient.h"
#include "ui/widgets/atlas_image.h"

namespace VoUI {

void KyTabButton::Declare(Settings& settings) {
    settings.Add("m_Select", m_Select);
}

void KyTabButton::OnSelect(bool bSelect, bool bUpdateChildren) {
    if (!IsEnabled()) return;
    Switch(bSelect);
    if (!bUpdateChildren) return;
    // If the list holds this part too, nothing happens twice, because Switch has already recorded
    // its new state.
    for (KyTabButton* part : Object().GetAllBelow<KyTabButton>())
        part->Switch(bSelect);
}

void KyTabButton::Switch(bool bSelect) {
    // Only a change reaches TakeEffect. A part whose m_Select is loaded as Select isn't repainted
    // by a call with true, so the look it is stored with must already match.
    if (bSelect == IsSelect()) return;
    TakeEffect(bSelect);
    m_Select = bSelect ? SelectType::Select : SelectType::Normal;
}

void KyTabButtonColor::Declare(Settings& settings) {
    KyTabButton::Declare(settings);
    settings.Add("NormalColor", NormalColor);
    settings.Add("SelectColor", SelectColor);
}

void KyTabButtonColor::TakeEffect(bool bSelect) {
    if (auto* graphic = Object().Get<Graphic>()) graphic->SetColor(bSelect ? SelectColor : NormalColor);
}

void KyTabButtonText::Declare(Settings& settings) {
    KyTabButtonColor::Declare(settings);
    settings.Add("NormalColorBottom", NormalColorBottom);
    settings.Add("SelectColorBottom", SelectColorBottom);
    settings.Add("NormalShadowColor", NormalShadowColor);
    settings.Add("SelectShadowColor", SelectShadowColor);
    settings.Add("bGradient", bGradient);
    settings.Add("bShadow", bShadow);
}

void KyTabButtonText::TakeEffect(bool bSelect) {
    // With bGradient but no KyTextGradient on the object, the text keeps its colour; the plain
    // colouring doesn't step in.
    if (!bGradient)
        KyTabButtonColor::TakeEffect(bSelect);
    else if (auto* gradient = Object().Get<KyTextGradient>())
        gradient->SetColor(bSelect ? SelectColor : NormalColor, bSelect ? SelectColorBottom : NormalColorBottom);
    if (auto* shadow = bShadow ? Object().Get<Shadow>() : nullptr)
        shadow->SetColor(bSelect ? SelectShadowColor : NormalShadowColor);
}

void KyTabButtonGrapicActive::Declare(Settings& settings) {
    KyTabButton::Declare(settings);
    settings.Add("bSelectDisplay", bSelectDisplay);
}

void KyTabButtonGrapicActive::TakeEffect(bool bSelect) {
    // Equal flags mean shown: with bSelectDisplay false, the graphic is enabled for bSelect false
    // and disabled for true.
    if (auto* graphic = Object().Get<Graphic>()) graphic->SetEnabled(bSelect == bSelectDisplay);
}

void KyTabButtonImage::Declare(Settings& settings) {
    KyTabButton::Declare(settings);
    settings.Add("NormalSprite", NormalSprite);
    settings.Add("SelectSprite", SelectSprite);
}

void KyTabButtonImage::TakeEffect(bool bSelect) {
    if (auto* image = Object().Get<KyImage>()) image->SetSprite(bSelect ? SelectSprite : NormalSprite);
}

void KyTabButtonScale::Declare(Settings& settings) {
    KyTabButton::Declare(settings);
    settings.Add("normalSize", normalSize);
    settings.Add("selectedSize", selectedSize);
}

void KyTabMenu::Declare(Settings& settings) {
    settings.Add("ButtonList", ButtonList);
}

void KyTabMenu::OnSelect(bool bSelect) const {
    // An empty list leaves the input's selection alone, on hiding too.
    if (ButtonList.empty()) return;
    TheInput().Select(nullptr);
    for (const Handle<Button>& button : ButtonList)
        if (button && bSelect) button->Select();
}

}  // namespace VoUI
