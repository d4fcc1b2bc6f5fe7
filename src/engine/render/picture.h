#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/math.h"

namespace VoEngine {

struct AssetFile;

struct Pixel {
    static Pixel Of(const Color& color) {
        const auto byte = [](float share) { return static_cast<uint8_t>(std::lrint(Clamp01(share) * 255)); };
        return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
    }
    Color ToColor() const {
        const auto share = [](uint8_t byte) { return static_cast<float>(byte) / 255; };
        return {share(r), share(g), share(b), share(a)};
    }
    friend bool operator==(const Pixel&, const Pixel&) = default;

    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;
    uint8_t a = 255;
};

// Pixels in memory. As on the screen and in texture coordinates, (0, 0) is the bottom left.
class Picture {
public:
    static constexpr int sizeLimit = 4096;

    // Reads a PNG, or an SVG at `scale` times the width and height that its root states. An SVG may use the values
    // and bases of an Element, and keeps to CheckSvg. Throws a CellError for a spoilt file.
    static Picture Read(const AssetFile& file, float scale = 1);
    static std::optional<Picture> Find(AssetSource& source, const std::string& name, float scale);

    Picture() = default;
    Picture(int width, int height, Pixel fill = {});  // each side is held between 1 and sizeLimit

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    Pixel& At(int x, int y) { return m_pixels[static_cast<size_t>(y) * m_width + x]; }
    const Pixel& At(int x, int y) const { return m_pixels[static_cast<size_t>(y) * m_width + x]; }

    void Paste(const Picture& picture, int x, int y);  // what doesn't fit is cut off
    bool SavePng(const std::string& path) const;

private:
    int m_width = 0;
    int m_height = 0;
    std::vector<Pixel> m_pixels;
};

}  // namespace VoEngine
