#pragma once

#include <cstdint>
#include <optional>

#include "engine/render/camera.h"

namespace VoEngine {

struct GlMesh;
struct GlProgram;
struct GlTexture;

// The only class that calls OpenGL. It needs a current context for as long as it lives. Textures, meshes and shaders
// are sent to the driver when they are first used, and again when they have changed.
class Device {
public:
    explicit Device(const ShaderKeywords& globalKeywords);
    Device(const Device&) = delete;
    Device& operator=(const Device&) = delete;
    ~Device();

    bool Supports(PixelFormat format) const;
    bool Compiles(const Shader& shader);

    void BeginFrame();
    void SetTarget(const Texture& target);
    void Clear(const std::optional<Color>& color);  // and always the depth
    void SetView(const View& view);
    void SetLight(const Light& light, const Vector3& direction);
    // Draws with one pass of `shader`, which need not be the material's. A pass that doesn't exist draws nothing.
    void Run(const Draw& draw, const Shader& shader, size_t pass);
    const Mesh& CoveringTriangle() const { return m_coveringTriangle; }  // in clip space

    bool CopyDirectly(const Texture& source, const Texture& destination);  // false if that needs a shader
    void ShowOnWindow(const Texture& target, std::pair<int, int> windowSize);
    Picture ReadPixels(const Texture& target);
    uint32_t DrawCalls() const { return m_drawCalls; }

private:
    struct State {
        friend bool operator==(const State&, const State&) = default;

        BlendFactor source = BlendFactor::One;
        BlendFactor destination = BlendFactor::Zero;
        CullMode cull = CullMode::Off;
        bool isMirrored = false;
        bool writesDepth = true;
        bool testsDepth = false;
        std::optional<Rect> clip;
    };

    template <class Copy>
    Copy& CopyIn(std::unique_ptr<DeviceCopy>& slot);
    GlTexture& Send(const Texture& texture);
    void MakeTarget(const TargetForm& form, GlTexture& copy) const;
    void Send(const Mesh& mesh);
    GlProgram* ProgramFor(const Shader& shader, size_t pass, uint32_t variant);
    void SetUniforms(GlProgram& program, const Draw& draw, const Shader& shader);
    void SetState(const State& state);
    void Blit(const Texture& source, uint32_t framebuffer, std::pair<int, int> size);

    const ShaderKeywords& m_globalKeywords;
    ShaderProperties m_globals;
    Matrix m_worldToClip{1};
    Vector2 m_targetSize;
    bool m_viewHasDepth = false;
    State m_state;
    uint32_t m_drawCalls = 0;
    bool m_hasFloatTargets = false;
    int m_mostSamples = 1;

    Texture m_white;
    Mesh m_coveringTriangle;
    Roster<std::unique_ptr<DeviceCopy>> m_copies;
};

}  // namespace VoEngine
