/*
 * Fills shader code, passes and shaders from assets and their settings, and checks the limits
 * while they load. A pass's state is either fixed or names a property that holds it.
 */
#include "engine/render/shader.h"

#include "engine/assets/settings.h"

namespace VoEngine {

namespace {

// A leading underscore marks a property: "_Cull" sets state.property and leaves the fixed value
// alone. Other texts are parsed as an enumerator, and a missing setting keeps the default that
// ShaderPass gives.
template <class Enum>
void DeclarePassState(Settings& settings, std::string_view name, PassState<Enum>& state) {
    const std::optional<std::string> text = settings.Shorthand<std::string>(name);
    if (text && text->starts_with('_'))
        state.property = *text;
    else
        state.fixed = settings.Shorthand<Enum>(name).value_or(state.fixed);
}

}  // namespace

std::shared_ptr<ShaderCode> ShaderCode::Read(const AssetFile& file) {
    const auto code = std::make_shared<ShaderCode>();
    code->text = file.bytes;
    return code;
}

void ShaderPass::Declare(Settings& settings) {
    settings.Shorthand<std::string>("name");  // lets a shader that builds on this one change the pass
    settings.Add("code", code);
    settings.Require("code");
    settings.Expect(std::ranges::count(code, nullptr) == 0, "code", "a name between all commas");
    settings.Add("defines", defines);
    DeclarePassState(settings, "source", source);
    DeclarePassState(settings, "destination", destination);
    DeclarePassState(settings, "cull", cull);
    DeclarePassState(settings, "depthWrite", depthWrite);
    DeclarePassState(settings, "depthTest", depthTest);
    // Without the setting this is the empty name, which counts as false.
    unless = settings.Shorthand<std::string>("unless").value_or("");
    settings.Add("replaces", replaces);
}

void Shader::Declare(Settings& settings) {
    settings.Add("queue", mQueue, Within{0, 5000});
    settings.Add("renderType", mRenderType);
    // Assigning turns each text into a ShaderName. Without the attribute the list stays as it was.
    if (const auto keywords = settings.Shorthand<std::vector<std::string>>("keywords"))
        mKeywords.assign(keywords->begin(), keywords->end());
    settings.Expect(mKeywords.size() <= keywordLimit, "keywords", "at most 16 keywords");
    // Read into a local first, so mDefaults is replaced as a whole and is empty if the record is
    // left unset.
    std::optional<ShaderProperties> defaults;
    settings.AddRecord("Properties", defaults);
    mDefaults = defaults.value_or(ShaderProperties{});
    settings.AddList("Pass", mPasses);
    settings.Expect(!mPasses.empty() && mPasses.size() <= 8, {}, "1 to 8 of <Pass> inside");
}

}  // namespace VoEngine
