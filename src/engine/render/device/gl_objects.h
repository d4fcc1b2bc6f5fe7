#pragma once

#include <GLES3/gl3.h>

#include <map>
#include <optional>
#include <vector>

#include "engine/render/shader.h"
#include "engine/render/texture.h"

// The driver's objects, each deleted by its destructor.
namespace VoEngine {

struct GlTexture final : DeviceCopy {
    ~GlTexture() override {
        glDeleteFramebuffers(1, &framebuffer);
        glDeleteRenderbuffers(1, &colorSamples);
        glDeleteRenderbuffers(1, &depth);
        glDeleteTextures(1, &texture);
    }

    GLuint texture = 0;
    GLuint framebuffer = 0;
    GLuint colorSamples = 0;  // in place of `texture`, for a target with several samples
    GLuint depth = 0;
    std::optional<std::pair<TextureFilter, bool>> sampling;  // the filter and the repeating that it has
};

struct GlMesh final : DeviceCopy {
    ~GlMesh() override {
        glDeleteVertexArrays(1, &layout);
        glDeleteBuffers(2, buffers);
    }

    GLuint layout = 0;
    GLuint buffers[2] = {};  // vertices and indices
};

// One pass of a shader, compiled with one set of keywords.
struct GlProgram {
    static constexpr uint32_t jointedBit = 1u << Shader::keywordLimit;  // the lower bits are the shader's keywords

    struct Uniform {
        ShaderName name;
        GLint location;
        GLenum type;
        ShaderName sizeOf{};             // "_MainTex_TexelSize" has that of "_MainTex"
        std::optional<Vector4> value{};  // what the program holds now
    };

    // If that fails, the driver's complaint is logged and `id` stays 0.
    GlProgram(const Shader& shader, size_t pass, uint32_t variant);
    GlProgram(const GlProgram&) = delete;
    GlProgram& operator=(const GlProgram&) = delete;
    ~GlProgram() { glDeleteProgram(id); }

    GLuint id = 0;
    std::vector<Uniform> vectors;
    std::vector<ShaderName> textures;  // by unit
    GLint toWorld = -1;
    GLint joints = -1;
    GLint worldToClip = -1;
    GLint worldToProjector = -1;

private:
    void ListUniforms();
};

struct GlShader final : DeviceCopy {
    std::map<std::pair<size_t, uint32_t>, GlProgram> programs;  // by pass and variant
};

}  // namespace VoEngine
