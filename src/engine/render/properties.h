#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/types.h"

namespace VoEngine {

class Texture;

// The name of a shader's property or keyword, as a number. Making one looks the text up, so code that runs every frame
// keeps it: static const ShaderName tint("_Tint").
class ShaderName {
public:
    ShaderName() = default;
    ShaderName(std::string_view text);
    ShaderName(const char* text) : ShaderName(std::string_view(text)) {}
    ShaderName(const std::string& text) : ShaderName(std::string_view(text)) {}

    const std::string& Text() const;
    explicit operator bool() const { return m_id != 0; }  // false for the empty name
    friend bool operator==(ShaderName, ShaderName) = default;

private:
    uint32_t m_id = 0;
};

// Values for shaders, by name. A number is the x of a vector, and a colour is one with r, g, b and a.
class ShaderProperties {
public:
    struct Value {
        ShaderName name;
        Vector4 vector;
        std::shared_ptr<Texture> texture;
    };

    const Value* Find(ShaderName name) const;
    Value& operator[](ShaderName name);

    // Takes all attributes that are left: up to four numbers, a colour like #ff8800, or else the name of a texture. A
    // child <Texture name="_MainTex"> has one written out.
    void Declare(Settings& settings);

private:
    std::vector<Value> m_values;
};

// The keywords that are on. A shader sees those that it lists as #defines.
class ShaderKeywords {
public:
    bool Has(ShaderName keyword) const;
    void Set(ShaderName keyword, bool isOn);

private:
    std::vector<ShaderName> m_on;
};

}  // namespace VoEngine
