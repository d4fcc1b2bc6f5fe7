#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/asset.h"
#include "engine/render/device_copy.h"
#include "engine/render/properties.h"

namespace VoEngine {

// Code and materials also set these by their numbers.
enum class BlendFactor {
    Zero = 0,
    One = 1,
    DstColor = 2,
    SrcColor = 3,
    OneMinusDstColor = 4,
    SrcAlpha = 5,
    OneMinusSrcColor = 6,
    DstAlpha = 7,
    OneMinusDstAlpha = 8,
    SrcAlphaSaturate = 9,
    OneMinusSrcAlpha = 10,
};
enum class CullMode { Off = 0, Front = 1, Back = 2 };
enum class Switch { Off = 0, On = 1 };

// What has a lower queue is drawn first. Above lastOpaque, things are drawn from far to near.
namespace RenderQueue {
inline constexpr int32_t opaque = 2000;
inline constexpr int32_t lastOpaque = 2500;
inline constexpr int32_t transparent = 3000;
}  // namespace RenderQueue

// A file of GLSL ES 3.00.
struct ShaderCode final : Asset {
    static constexpr std::string_view endings[] = {".glsl"};
    static std::shared_ptr<ShaderCode> Read(const AssetFile& file);

    std::string text;
};

// A setting of a pass: an enumerator, or the name of the property that holds its number.
template <class Enum>
struct PassState {
    Enum fixed;
    ShaderName property{};
};

// The texts of `code` are joined and compiled twice, with VERTEX and with FRAGMENT defined.
struct ShaderPass {
    void Declare(Settings& settings);

    std::vector<std::shared_ptr<ShaderCode>> code;
    std::vector<std::string> defines;
    PassState<BlendFactor> source{BlendFactor::One};
    PassState<BlendFactor> destination{BlendFactor::Zero};
    PassState<CullMode> cull{CullMode::Back};
    PassState<Switch> depthWrite{Switch::On};
    PassState<Switch> depthTest{Switch::On};
    ShaderName unless;                  // the pass is left out while this keyword is on
    std::vector<std::string> replaces;  // as a camera's replacement: the render types that it draws
};

// How a surface is drawn, in one or more passes:
//
//     <Shader queue="3000" renderType="Transparent" keywords="GRAY">
//         <Properties _Color="#ffffff" _MainTex=""/>
//         <Pass code="Shaders/Common, Shaders/Sprite" source="SrcAlpha" destination="OneMinusSrcAlpha" cull="Off"/>
//     </Shader>
//
// Properties are uniforms of the same names, with their defaults; a texture that is not set reads as white.
// Shaders/Common.glsl lists the uniforms that the engine sets.
class Shader final : public Asset {
public:
    static constexpr std::string_view tag = "Shader";
    static constexpr size_t keywordLimit = 16;

    void Declare(Settings& settings) override;

    int32_t mQueue = RenderQueue::opaque;
    std::string mRenderType = "Opaque";
    std::vector<ShaderName> mKeywords;
    ShaderProperties mDefaults;
    std::vector<ShaderPass> mPasses;

private:
    friend class Device;

    mutable std::unique_ptr<DeviceCopy> m_onDevice;
};

}  // namespace VoEngine
