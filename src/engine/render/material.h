#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/render/shader.h"
#include "engine/render/texture.h"

namespace VoEngine {

// A shader with values for its properties. All who share a material see its changes.
//
//     <Material shader="Shaders/Lit" _Color="$grass" _MainTex="Stripes" keywords="A, B" queue="2010"/>
class Material final : public Asset {
public:
    static constexpr std::string_view tag = "Material";

    Material() = default;
    explicit Material(std::shared_ptr<Shader> shader) : mShader(std::move(shader)) {}
    std::shared_ptr<Material> Copy() const;

    // Whether the shader has it. Others can be set too, for a shader that comes later.
    bool HasProperty(ShaderName name) const { return mShader && mShader->mDefaults.Find(name); }
    // A property that is not set has the shader's default, or is 0.
    float GetFloat(ShaderName name) const { return GetVector(name).x; }
    Vector4 GetVector(ShaderName name) const;
    Color GetColor(ShaderName name) const;
    std::shared_ptr<Texture> GetTexture(ShaderName name) const;
    void SetFloat(ShaderName name, float value) { SetVector(name, {value, value, value, value}); }
    void SetVector(ShaderName name, const Vector4& value) { m_properties[name].vector = value; }
    void SetColor(ShaderName name, const Color& c) { SetVector(name, {c.r, c.g, c.b, c.a}); }
    void SetTexture(ShaderName name, std::shared_ptr<Texture> texture) {
        m_properties[name].texture = std::move(texture);
    }
    std::shared_ptr<Texture> MainTexture() const { return GetTexture("_MainTex"); }
    void SetMainTexture(std::shared_ptr<Texture> texture) { SetTexture("_MainTex", std::move(texture)); }
    const ShaderProperties::Value* Find(ShaderName name) const;  // its own, or the shader's default

    int32_t Queue() const { return mQueue >= 0 || !mShader ? mQueue : mShader->mQueue; }
    const std::string& RenderType() const {
        return !mRenderType.empty() || !mShader ? mRenderType : mShader->mRenderType;
    }

    void Declare(Settings& settings) override;

    std::shared_ptr<Shader> mShader;  // without one nothing is drawn
    ShaderKeywords mKeywords;
    int32_t mQueue = -1;      // -1: the shader's
    std::string mRenderType;  // the tag by which a replacement shader chooses; empty: the shader's

private:
    ShaderProperties m_properties;
};

}  // namespace VoEngine
