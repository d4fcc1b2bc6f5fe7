#pragma once

#include <memory>

#include "engine/ui/canvas/graphic.h"
#include "engine/ui/canvas/sprite.h"
#include "engine/ui/layout/layout.h"

namespace VoEngine {

// The side from which a part of an image is shown. The round ones begin at the top.
enum class ImageFill { Left, Right, Bottom, Top, Clockwise, CounterClockwise };

// Shows a sprite, or without one a plain colour. A sprite with a border is sliced: its corners keep their size, times
// borderScale. With an amount below 1 only that share of the image is shown.
//
// Settings: those of Graphic, and sprite, keepsAspect, borderScale, fill, amount.
class Image : public Graphic, public ILayoutElement {
public:
    const std::shared_ptr<Sprite>& GetSprite() const { return m_sprite; }
    void SetSprite(std::shared_ptr<Sprite> sprite);
    float FillAmount() const { return m_amount; }
    void SetFillAmount(float amount);  // clamped

    LayoutSizes Sizes(Axis axis) override;
    void Declare(Settings& settings) override;

protected:
    void BuildMesh(Mesh& mesh) override;
    const Texture* MainTexture() const override { return m_sprite ? m_sprite->GetTexture() : nullptr; }

private:
    Rect Place() const;
    void AddSlices(Mesh& mesh, const Rect& place, const Rect& shown) const;
    void AddSector(Mesh& mesh, const Rect& place) const;

    std::shared_ptr<Sprite> m_sprite;
    bool m_keepsAspect = false;
    float m_borderScale = 1;
    ImageFill m_fill = ImageFill::Left;
    float m_amount = 1;
};

// Shows a texture, or the part `uv` of it (left, bottom, width, height): a large picture, or what a camera draws.
// Settings: those of Graphic, and texture, uv.
class RawImage : public Graphic {
public:
    const std::shared_ptr<Texture>& GetTexture() const { return m_texture; }
    void SetTexture(std::shared_ptr<Texture> texture);
    Rect UV() const { return {{m_uv.x, m_uv.y}, {m_uv.z, m_uv.w}}; }
    void SetUV(const Rect& uv);

    void Declare(Settings& settings) override;

protected:
    void BuildMesh(Mesh& mesh) override;
    const Texture* MainTexture() const override { return m_texture.get(); }

private:
    std::shared_ptr<Texture> m_texture;
    Vector4 m_uv{0, 0, 1, 1};
};

}  // namespace VoEngine
