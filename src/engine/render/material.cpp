/*
 * Looks up and loads the values that a shader is drawn with. A value set on the material comes
 * first, then the shader's default, then zero or null. The typed getters all go through Find, so
 * they share that order.
 */
#include "engine/render/material.h"

#include <bit>

#include "engine/assets/settings.h"

namespace VoEngine {

std::shared_ptr<Material> Material::Copy() const {
    const auto copy = std::make_shared<Material>(mShader);
    copy->SetName(Name());
    copy->mKeywords = mKeywords;
    copy->mQueue = mQueue;
    copy->mRenderType = mRenderType;
    // The copy has its own table of values, while the shader itself stays shared.
    copy->m_properties = m_properties;
    return copy;
}

const ShaderProperties::Value* Material::Find(ShaderName name) const {
    const ShaderProperties::Value* own = m_properties.Find(name);
    // An entry of its own hides the shader's default as a whole, vector and texture alike.
    return own || !mShader ? own : mShader->mDefaults.Find(name);
}

Vector4 Material::GetVector(ShaderName name) const {
    const ShaderProperties::Value* value = Find(name);
    return value ? value->vector : Vector4{};
}

Color Material::GetColor(ShaderName name) const {
    return std::bit_cast<Color>(GetVector(name));
}

std::shared_ptr<Texture> Material::GetTexture(ShaderName name) const {
    const ShaderProperties::Value* value = Find(name);
    return value ? value->texture : nullptr;
}

void Material::Declare(Settings& settings) {
    settings.Add("shader", mShader);
    settings.Require("shader");
    settings.Add("queue", mQueue, Within{-1, 5000});
    settings.Add("renderType", mRenderType);
    for (const std::string& keyword :
         settings.Shorthand<std::vector<std::string>>("keywords").value_or(std::vector<std::string>{}))
        mKeywords.Set(keyword, true);
    // What no setting above has claimed must be a property. The shader has to be read by then, as
    // HasProperty asks it.
    for (const Attribute* attribute : settings.TakeRest()) {
        if (!HasProperty(attribute->name))
            attribute->origin.Refuse({}, "a property of the shader " + mShader->Name(), attribute->name);
    }
    m_properties.Declare(settings);
}

}  // namespace VoEngine
