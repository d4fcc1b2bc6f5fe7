/*
 * Turns the names of shader properties and keywords into numbers through one table for the whole
 * process, and keeps values and keywords in short lists that are searched by number. Declare fills
 * the values from attributes first and from child textures after that, so a child wins over an
 * attribute of the same name.
 */
#include "engine/render/properties.h"

#include <algorithm>
#include <bit>
#include <deque>
#include <unordered_map>

#include "base/text/convert.h"
#include "engine/assets/settings.h"
#include "engine/render/texture.h"

namespace VoEngine {

namespace {

// It only grows, so a ShaderName stays good from one engine to the next.
struct ShaderNameTable {
    // A deque doesn't move its strings when it grows at the end. The keys of ids are views of them
    // and would dangle with a vector.
    std::deque<std::string> texts{""};
    // The empty text has number 0, so it equals a default ShaderName and counts as false.
    std::unordered_map<std::string_view, uint32_t> ids{{"", 0}};
};

// Made at the first call, so static ShaderNames in other files can use it whatever the order they
// are set up in.
ShaderNameTable& ShaderNames() {
    static ShaderNameTable table;
    return table;
}

struct NamedTexture {
    void Declare(Settings& settings) {
        settings.Add("name", name);
        if (settings.IsReading()) texture->Declare(settings);
    }

    std::string name = "_MainTex";
    std::shared_ptr<Texture> texture = std::make_shared<Texture>();
};

// Picks the parser by the count of words, where doubled spaces don't matter: "0.5 2" gives (0.5,
// 2, 0, 0). Three numbers are read as a colour, which settles the fourth.
Vector4 VectorOf(const Settings& settings, const Attribute& attribute) {
    if (attribute.text.starts_with('#')) return std::bit_cast<Vector4>(settings.Parse<Color>(attribute));
    switch (std::ranges::count_if(Split(attribute.text, ' '), [](std::string_view word) { return !word.empty(); })) {
        case 2: {
            const auto [x, y] = settings.Parse<Vector2>(attribute);
            return {x, y, 0, 0};
        }
        case 3:
            return std::bit_cast<Vector4>(settings.Parse<Color>(attribute));
        default:
            return settings.Parse<Vector4>(attribute);
    }
}

}  // namespace

ShaderName::ShaderName(std::string_view text) {
    ShaderNameTable& table = ShaderNames();
    // A new text gets the size of ids as its number, which is also its index in texts, as both
    // start with one entry and grow together. The key is a view of the stored copy, not of the
    // caller's text.
    auto found = table.ids.find(text);
    if (found == table.ids.end())
        found = table.ids.emplace(table.texts.emplace_back(text), static_cast<uint32_t>(table.ids.size())).first;
    m_id = found->second;
}

const std::string& ShaderName::Text() const {
    return ShaderNames().texts[m_id];
}

// The pointer is good until operator[] adds a value, which may move the list.
const ShaderProperties::Value* ShaderProperties::Find(ShaderName name) const {
    const auto found = std::ranges::find(m_values, name, &Value::name);
    return found == m_values.end() ? nullptr : &*found;
}

ShaderProperties::Value& ShaderProperties::operator[](ShaderName name) {
    const auto found = std::ranges::find(m_values, name, &Value::name);
    return found == m_values.end() ? m_values.emplace_back(Value{name}) : *found;
}

void ShaderProperties::Declare(Settings& settings) {
    for (const Attribute* attribute : settings.TakeRest()) {
        Value& value = (*this)[attribute->name];
        // The first character decides: "-1" and "#ff8800" are vectors, anything else names a
        // texture, and so does an empty text. A texture whose name starts with a digit can't be
        // given this way.
        if (attribute->text.find_first_of("#-.0123456789") == 0)
            value.vector = VectorOf(settings, *attribute);
        else
            value.texture = settings.Parse<std::shared_ptr<Texture>>(*attribute);
    }
    std::vector<NamedTexture> textures;
    settings.AddList("Texture", textures);
    for (const NamedTexture& each : textures)
        (*this)[each.name].texture = each.texture;
}

bool ShaderKeywords::Has(ShaderName keyword) const {
    return std::ranges::find(m_on, keyword) != m_on.end();
}

void ShaderKeywords::Set(ShaderName keyword, bool isOn) {
    // Erasing first keeps each keyword in the list at most once, however often it is set.
    std::erase(m_on, keyword);
    if (isOn) m_on.push_back(keyword);
}

}  // namespace VoEngine
