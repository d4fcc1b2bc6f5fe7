#pragma once

#include <memory>
#include <span>
#include <string_view>

#include "engine/assets/asset.h"
#include "engine/render/device_copy.h"
#include "engine/render/picture.h"

namespace VoEngine {

// Mipmaps is Smooth, and also stays calm when the texture is seen much smaller than it is.
enum class TextureFilter { Sharp, Smooth, Mipmaps };
enum class PixelFormat { RGBA8, RGB565, HalfFloat };

// A texture that cameras and full-screen passes draw into.
struct TargetForm {
    friend bool operator==(const TargetForm&, const TargetForm&) = default;

    int width = 1;
    int height = 1;
    bool hasDepth = false;
    PixelFormat format = PixelFormat::RGBA8;
    int samples = 1;  // above 1 it smooths edges, and can only be read by Graphics::Copy
};

// A picture for shaders to read. It comes from a .png or .svg, from code, or from one of these elements:
//
//     <Texture picture="Grass" scale="2" filter="Mipmaps" repeats="true"/>   scale enlarges an SVG
//     <Texture swatches="$skin, $shirt"/>                                    colours for Shapes to pick by number
//     <Texture target="256 256" hasDepth="true"/>                            for a camera to draw into
class Texture final : public Asset {
public:
    static constexpr std::string_view tag = "Texture";
    static constexpr std::string_view endings[] = {".png", ".svg"};
    static constexpr int swatchCount = 16;
    static std::shared_ptr<Texture> Read(const AssetFile& file);

    Texture() : Texture(Picture(1, 1)) {}
    explicit Texture(Picture picture) : m_picture(std::move(picture)) {}
    explicit Texture(const TargetForm& form);

    int Width() const { return IsTarget() ? m_form.width : m_picture.Width(); }
    int Height() const { return IsTarget() ? m_form.height : m_picture.Height(); }
    Vector2 Size() const { return {static_cast<float>(Width()), static_cast<float>(Height())}; }

    bool IsTarget() const { return m_picture.Width() == 0; }
    const TargetForm& Form() const { return m_form; }

    // A target's pixels are on the device only: see Graphics::ReadPixels.
    const Picture& Pixels() const { return m_picture; }
    void Paste(const Picture& picture, int x, int y);

    void Declare(Settings& settings) override;

    TextureFilter mFilter = TextureFilter::Smooth;
    bool mRepeats = false;

private:
    friend class Device;

    Picture m_picture;
    TargetForm m_form;
    mutable int m_firstChangedRow = Picture::sizeLimit;  // the rows that the device doesn't have yet
    mutable int m_changedRowsEnd = 0;
    mutable std::unique_ptr<DeviceCopy> m_onDevice;
};

}  // namespace VoEngine
