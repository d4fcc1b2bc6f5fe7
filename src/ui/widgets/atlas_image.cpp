/*
 * Puts sprites on the object's Image by looking up their names in UIAssetsManager under `atlas`.
 * SaveLastSpriteName records the shown name, and SetDefaultImage puts that sprite back later.
 */
#include "ui/widgets/atlas_image.h"

#include "engine/assets/settings.h"
#include "ui/loading/bundle_nodes.h"

namespace VoUI {

Image* KyImage::image() {
    if (!m_Image) m_Image = Object().Get<Image>();
    return m_Image.Get();
}

std::string KyImage::sprite() {
    return HasSprite() ? image()->GetSprite()->Name() : std::string(EmptySpriteName);
}

void KyImage::SetSprite(const std::string& name) {
    if (!atlas.empty() && !name.empty() && image())
        image()->SetSprite(UIAssetsManager::Instance().GetSprite(atlas, name));
}

void KyImage::SaveLastSpriteName() {
    LastSpriteName = !atlas.empty() && HasSprite() ? sprite() : std::string();
}

// With nothing saved, LastSpriteName is empty, and SetSprite ignores an empty name, so the image
// keeps what it shows.
void KyImage::SetDefaultImage() {
    if (sprite() != LastSpriteName) SetSprite(LastSpriteName);
}

void KyImage::Declare(Settings& settings) {
    settings.Add("atlas", atlas);
    settings.Add("LastSpriteName", LastSpriteName);
}

}  // namespace VoUI
