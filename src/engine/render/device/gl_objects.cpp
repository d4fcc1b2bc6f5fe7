/*
 * Builds a GLSL program from a shader's pass and lists the uniforms that it really uses, so that
 * the device can fill them without asking the driver again. The constructor composes both stages
 * from the same sources, links them and then calls ListUniforms, or logs the complaints and leaves
 * `id` at 0.
 */
#include "engine/render/device/gl_objects.h"

#include <array>

#include "base/log.h"

namespace VoEngine {

namespace {

std::string SourceOf(const Shader& shader, const ShaderPass& pass, uint32_t variant, const char* stage) {
    // Lower precision is slower where the driver draws in software.
    std::string text = Format("#version 300 es\nprecision highp float;\n#define {0}\n", stage);
    // GLSL wants #version first, and the defines must precede the code that tests them. A variant
    // of 5 defines keywords 0 and 2.
    for (const std::string& name : pass.defines)
        text += "#define " + name + "\n";
    for (size_t bit = 0; bit < shader.mKeywords.size(); ++bit)
        if (variant >> bit & 1) text += "#define " + shader.mKeywords[bit].Text() + "\n";
    if (variant & GlProgram::jointedBit) text += "#define JOINTED\n";
    // A complaint then begins with the place of the file in `code`, and the line in it.
    for (size_t file = 0; file < pass.code.size(); ++file)
        text += Format("#line 1 {0}\n{1}\n", file, pass.code[file]->text);
    return text;
}

}  // namespace

GlProgram::GlProgram(const Shader& shader, size_t pass, uint32_t variant) : id(glCreateProgram()) {
    std::string complaints;
    std::array<char, 1024> log{};
    for (const auto& [type, stage] :
         {std::pair(GL_VERTEX_SHADER, "VERTEX"), std::pair(GL_FRAGMENT_SHADER, "FRAGMENT")}) {
        const std::string source = SourceOf(shader, shader.mPasses[pass], variant, stage);
        const char* text = source.c_str();
        const GLuint part = glCreateShader(type);
        glShaderSource(part, 1, &text, nullptr);
        glCompileShader(part);
        glGetShaderInfoLog(part, log.size(), nullptr, log.data());
        // A failed stage doesn't stop the loop: linking then fails, and one message carries the
        // complaints of both stages.
        complaints += log.data();
        glAttachShader(id, part);
        // Only marks the shader; the driver keeps it as long as it is attached to the program.
        glDeleteShader(part);
    }
    glLinkProgram(id);
    GLint isLinked = GL_FALSE;
    glGetProgramiv(id, GL_LINK_STATUS, &isLinked);
    if (isLinked) {
        ListUniforms();
        return;
    }
    glGetProgramInfoLog(id, log.size(), nullptr, log.data());
    TRACE::LogError("Shader {0}, pass {1}: {2}{3}", shader.Name(), pass, complaints, log.data());
    // With `id` at 0 the destructor's delete does nothing.
    glDeleteProgram(std::exchange(id, 0));
}

void GlProgram::ListUniforms() {
    // glUniform1i below acts on the current program.
    glUseProgram(id);
    toWorld = glGetUniformLocation(id, "uToWorld");
    joints = glGetUniformLocation(id, "uJoints");
    worldToClip = glGetUniformLocation(id, "uWorldToClip");
    worldToProjector = glGetUniformLocation(id, "uWorldToProjector");

    GLint count = 0;
    glGetProgramiv(id, GL_ACTIVE_UNIFORMS, &count);
    for (GLint index = 0; index < count; ++index) {
        std::array<char, 128> text{};
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(id, index, text.size(), nullptr, &size, &type, text.data());
        const std::string_view name = text.data();
        const GLint location = glGetUniformLocation(id, text.data());
        const std::string_view sizeEnding = "_TexelSize";
        // Skips arrays such as uJoints, which have no single value to remember.
        if (size != 1) continue;
        if (type == GL_SAMPLER_2D) {
            // The sampler's unit is its index in `textures`, where the device binds it.
            glUniform1i(location, static_cast<GLint>(textures.size()));
            textures.emplace_back(name);
        } else if (type == GL_FLOAT || type == GL_FLOAT_VEC2 || type == GL_FLOAT_VEC3 || type == GL_FLOAT_VEC4) {
            vectors.push_back({name, location, type});
            if (name.ends_with(sizeEnding)) vectors.back().sizeOf = name.substr(0, name.size() - sizeEnding.size());
        }
    }
}

}  // namespace VoEngine
