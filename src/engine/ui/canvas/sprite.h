#pragma once

#include <memory>
#include <string_view>

#include "engine/render/texture.h"
#include "engine/ui/canvas/shelves.h"

namespace VoEngine {

// A picture for an Image: a .png or .svg, or
//
//     <Sprite picture="Panel" border="24" scale="2"/>
//
// where border (left, bottom, right, top) is what keeps its size when the image is sliced, and scale draws an SVG with
// more pixels than it has canvas units. Small sprites are gathered on shared sheets as they load, so that a screen
// needs few draws.
class Sprite final : public Asset {
public:
    static constexpr std::string_view tag = "Sprite";
    static constexpr std::string_view endings[] = {".png", ".svg"};
    static std::shared_ptr<Sprite> Read(const AssetFile& file);

    Sprite() = default;
    explicit Sprite(std::shared_ptr<Texture> texture);  // shows all of it

    const Texture* GetTexture() const { return m_texture.get(); }
    const Vector2& Size() const { return m_size; }  // in canvas units
    const Vector4& Border() const { return m_border; }
    const Rect& UV() const { return m_uv; }
    Rect InnerUV() const;  // without the border

    void Declare(Settings& settings) override;

private:
    void Show(Picture picture, float scale);

    std::shared_ptr<Texture> m_texture;
    Rect m_uv{{0, 0}, {1, 1}};
    Vector2 m_size{1, 1};
    Vector4 m_border;
};

// The sheet that is being filled. A sheet lives for as long as one of its sprites does.
struct SpriteSheet {
    static constexpr int side = 2048;

    std::weak_ptr<Texture> texture;
    Shelves shelves{side};
};

}  // namespace VoEngine
