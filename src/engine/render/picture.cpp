/*
 * Reads PNG and SVG files into Pictures and writes Pictures as PNG. Read chooses the decoder by
 * the file's ending, converts the result to RGBA and copies it row by row. SDL keeps the top row
 * first and a Picture the bottom row, so reading and writing both turn the rows over. A failed
 * read ends in Refuse, while a failed write gives an empty string or false.
 */
#include "engine/render/picture.h"

#include <SDL_image.h>

#include <cstring>
#include <memory>
#include <pugixml.hpp>
#include <sstream>

#include "base/text/convert.h"
#include "engine/assets/asset.h"
#include "engine/assets/element.h"
#include "engine/render/png_file.h"
#include "engine/render/svg_check.h"
#include "platform/files.h"

namespace VoEngine {

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype([](SDL_Surface* surface) { SDL_FreeSurface(surface); })>;
using Stream = std::unique_ptr<SDL_RWops, decltype([](SDL_RWops* stream) { SDL_RWclose(stream); })>;

constexpr std::string_view pictureSizes = "a picture of 1 to 4096 pixels a side";

// The stream reads the string's own memory, so the string must outlive it. A temporary will do if
// the stream is used up within the same expression.
Stream StreamOf(const std::string& bytes) {
    return Stream(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())));
}

// The size is checked before the library reserves memory for it.
Surface DecodePng(const AssetFile& file) {
    // A PNG begins with 8 bytes of signature and 8 of chunk header; then come width and height
    // with 4 bytes each, which makes 24.
    if (file.bytes.size() < 24) file.Refuse("a PNG", "too few bytes");
    for (const size_t offset : {16, 20}) {
        uint32_t side = 0;
        std::memcpy(&side, &file.bytes[offset], sizeof side);
        // The sides are stored with the highest byte first, so 00 00 10 00 is 4096 and just
        // passes. A side of 0 isn't caught here.
        if (SDL_SwapBE32(side) > Picture::sizeLimit) file.Refuse(pictureSizes, std::to_string(SDL_SwapBE32(side)));
    }
    return Surface(IMG_LoadPNG_RW(StreamOf(file.bytes).get()));
}

// Carries over tags, attributes and children, in their order. The library then draws the Element
// as it was read, not the bytes of the file.
void AppendAsXml(const Element& element, pugi::xml_node parent) {
    pugi::xml_node node = parent.append_child(element.tag.c_str());
    for (const Attribute& attribute : element.attributes)
        node.append_attribute(attribute.name.c_str()) = attribute.text.c_str();
    for (const Element& child : element.children)
        AppendAsXml(child, node);
}

Surface DrawSvg(const AssetFile& file, float scale) {
    const Element root = Element::Read(file, "svg");
    // A missing side or one that is no number counts as 0 and is refused. A width of 33 at scale
    // 1.5 is 49.5 and becomes 50.
    const auto side = [&](const char* name) {
        const float pixels = std::round(ToNumber<float>(root.Text(name)).value_or(0) * scale);
        // Asking for the range and negating it refuses NaN as well, which fails every comparison.
        if (!(pixels >= 1 && pixels <= Picture::sizeLimit)) root.origin.Refuse(name, pictureSizes, root.Text(name));
        return static_cast<int>(pixels);
    };
    const int width = side("width");
    const int height = side("height");
    CheckSvg(root, width, height);
    pugi::xml_document document;
    AppendAsXml(root, document.root());
    std::ostringstream text;
    document.save(text, "", pugi::format_raw | pugi::format_no_declaration);
    return Surface(IMG_LoadSizedSVG_RW(StreamOf(text.str()).get(), width, height));
}

}  // namespace

Picture Picture::Read(const AssetFile& file, float scale) {
    const Surface read = file.fileName.ends_with(".svg") ? DrawSvg(file, scale) : DecodePng(file);
    // RGBA32 has the bytes in the order of Pixel's members on every platform. A null surface isn't
    // passed on, so SDL_GetError still tells why the decoder failed.
    const Surface surface(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
    if (!surface) file.Refuse("a picture", SDL_GetError());
    if (surface->w < 1 || surface->h < 1) file.Refuse(pictureSizes, "0");

    AssetSource::CountMemory(sizeof(Pixel) * surface->w * surface->h);
    Picture picture(surface->w, surface->h);
    const auto* row = static_cast<const char*>(surface->pixels);
    // Rows may be padded, so the source moves by pitch and not by width. With a height of 3 the
    // first row goes to y = 2.
    for (int y = picture.m_height - 1; y >= 0; --y, row += surface->pitch)
        std::memcpy(static_cast<void*>(&picture.At(0, y)), row, picture.m_width * sizeof(Pixel));
    return picture;
}

// A PNG wins over an SVG of the same name. A file that is found but spoilt throws; only a missing
// one gives nullopt.
std::optional<Picture> Picture::Find(AssetSource& source, const std::string& name, float scale) {
    for (const char* ending : {".png", ".svg"})
        if (const auto file = source.FindFile(name, name + ending)) return Read(*file, scale);
    return std::nullopt;
}

// The pixels are counted from the members, not the arguments, so m_width and m_height must stay
// declared before m_pixels.
Picture::Picture(int width, int height, Pixel fill)
    : m_width(Clamp(width, 1, sizeLimit)),
      m_height(Clamp(height, 1, sizeLimit)),
      m_pixels(static_cast<size_t>(m_width) * m_height, fill) {}

// The loops cover only the overlap: 5 columns pasted at x = 8 into a width of 10 give columns 0
// and 1, and x = -2 starts at column 2. Without overlap they don't run.
void Picture::Paste(const Picture& picture, int x, int y) {
    for (int row = std::max(0, -y); row < std::min(picture.m_height, m_height - y); ++row)
        for (int column = std::max(0, -x); column < std::min(picture.m_width, m_width - x); ++column)
            At(x + column, y + row) = picture.At(column, row);
}

bool Picture::SavePng(const std::string& path) const {
    const std::string bytes = PngFileOf(*this);
    return !bytes.empty() && WriteFileAside(path, bytes);
}

std::string PngFileOf(const Picture& picture) {
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormat(0, picture.Width(), picture.Height(), 32, SDL_PIXELFORMAT_RGBA32));
    if (!surface) return {};
    auto* row = static_cast<char*>(surface->pixels);
    for (int y = picture.Height() - 1; y >= 0; --y, row += surface->pitch)
        std::memcpy(row, &picture.At(0, y), picture.Width() * sizeof(Pixel));
    // Even a picture that can't be compressed at all fits into this.
    std::string bytes(2 * static_cast<size_t>(surface->pitch) * picture.Height() + 1024, 0);
    // The stream writes straight into bytes, which must not be resized until it is done. A picture
    // of 4 by 4 gets 2 * 16 * 4 + 1024 = 1152 bytes.
    const Stream stream(SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size())));
    // The 0 leaves the closing to Stream; otherwise it would be closed twice, and SDL_RWtell needs
    // it open.
    if (!stream || IMG_SavePNG_RW(surface.get(), stream.get(), 0) != 0) return {};
    return bytes.substr(0, SDL_RWtell(stream.get()));
}

}  // namespace VoEngine
