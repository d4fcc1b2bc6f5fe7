#pragma once

#include <string>
#include <string_view>

#include "engine/ui/canvas/image.h"

namespace VoUI {

using namespace VoEngine;

// Shows a sprite of an atlas, by its name, on the Image of its object. `atlas` is the name of a resource row that
// UIAssetsManager has loaded already. A screen that opens for the second time gets LastSpriteName back.
// Settings: atlas, LastSpriteName.
class KyImage final : public Component {
public:
    static constexpr std::string_view EmptySpriteName = "None(Sprite)";

    Image* image();  // null if the object has none
    std::string sprite();
    void SetSprite(const std::string& name);  // a name that the atlas lacks leaves the image without a sprite
    void SaveLastSpriteName();
    void SetDefaultImage();

    void Declare(Settings& settings) override;

    std::string atlas;
    std::string LastSpriteName;

private:
    bool HasSprite() { return image() && image()->GetSprite(); }

    Handle<Image> m_Image;
};

}  // namespace VoUI
