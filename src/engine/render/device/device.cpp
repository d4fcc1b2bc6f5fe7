/*
 * Carries out drawing with OpenGL: it keeps the driver's copies of textures, meshes and shaders up
 * to date and turns each draw into state changes, uniforms and one draw call. SetTarget, SetView,
 * SetLight and BeginFrame only leave values behind, most of them in m_globals, and Run reads them,
 * so they must come before the draws they are meant for. Run picks a compiled variant, then goes
 * through SetState, SetUniforms and Send. SetState skips whatever m_state says is already set, so
 * code that changes such a state directly must put it back, as MakeTarget does with the clipping.
 */
#include "engine/render/device/device.h"

#include <array>
#include <bit>
#include <cstddef>
#include <glm/gtc/type_ptr.hpp>

#include "engine/render/device/gl_objects.h"

namespace VoEngine {

namespace {

// Uploads use a unit of their own, so that they never disturb the textures of a draw.
constexpr GLenum uploadUnit = GL_TEXTURE15;

// Globals are stored as four floats. SetVector later sends only as many of them as the shader's
// uniform has, so a vec3 never sees the 0.
Vector4 AsUniform(const Vector3& v) {
    return {v.x, v.y, v.z, 0};
}

GLenum GlFormatOf(PixelFormat format) {
    return format == PixelFormat::RGB565 ? GL_RGB565 : format == PixelFormat::HalfFloat ? GL_RGBA16F : GL_RGBA8;
}

GLenum GlFactorOf(BlendFactor factor) {
    // Indexed by the enum's value, so the order must be that of BlendFactor. The last entry
    // belongs to OneMinusSrcAlpha, which Run gives to StateOf as the upper limit.
    static constexpr GLenum factors[] = {
        GL_ZERO,
        GL_ONE,
        GL_DST_COLOR,
        GL_SRC_COLOR,
        GL_ONE_MINUS_DST_COLOR,
        GL_SRC_ALPHA,
        GL_ONE_MINUS_SRC_COLOR,
        GL_DST_ALPHA,
        GL_ONE_MINUS_DST_ALPHA,
        GL_SRC_ALPHA_SATURATE,
        GL_ONE_MINUS_SRC_ALPHA,
    };
    return factors[static_cast<size_t>(factor)];
}

void SetCapability(GLenum capability, bool isOn) {
    (isOn ? glEnable : glDisable)(capability);
}

// A replacement shader has defaults of its own.
const ShaderProperties::Value* ValueOf(ShaderName name, const Material& material, const Shader& shader) {
    const ShaderProperties::Value* value = material.Find(name);
    // The material's own value wins. Null means that neither has one, and the callers then fall
    // back on a fixed state, on m_white or on zeros.
    return value || &shader == material.mShader.get() ? value : shader.mDefaults.Find(name);
}

// A pass either fixes a state or names a property that holds it as a number. Such a number is
// clamped to the range from 0 to `last`, so that a material with -3 gets the first enumerator
// instead of an invalid one.
template <class Enum>
Enum StateOf(const PassState<Enum>& state, const Material& material, const Shader& shader, Enum last) {
    const ShaderProperties::Value* value = state.property ? ValueOf(state.property, material, shader) : nullptr;
    return value ? static_cast<Enum>(Clamp(ToInt(value->vector.x), 0, static_cast<int32_t>(last))) : state.fixed;
}

// OpenGL keeps uniform values with each program, so the remembered value stays right while other
// programs are in use. It is empty at first, which makes the first call always send. The program
// must be the current one.
void SetVector(GlProgram::Uniform& uniform, const Vector4& value) {
    if (uniform.value == value) return;
    uniform.value = value;
    const auto floats = std::bit_cast<std::array<float, 4>>(value);
    // ListUniforms admits just these four types, so what remains at the end is a vec4.
    const auto set = uniform.type == GL_FLOAT        ? glUniform1fv
                     : uniform.type == GL_FLOAT_VEC2 ? glUniform2fv
                     : uniform.type == GL_FLOAT_VEC3 ? glUniform3fv
                                                     : glUniform4fv;
    set(uniform.location, 1, floats.data());
}

// A location of -1 means that the program doesn't use the matrix. A null matrix is sent as the
// identity, which replaces what an earlier draw left in the program.
void SetMatrix(GLint location, const Matrix* matrix) {
    if (location >= 0) glUniformMatrix4fv(location, 1, GL_FALSE, glm::value_ptr(matrix ? *matrix : Matrix(1)));
}

// Three rows for each joint: the fourth is always the same, and uniforms are scarce.
void SetJoints(GLint location, std::span<const Matrix> joints) {
    // glm stores columns, so [column][row] is read across to put each row into one vec4. Two
    // joints fill 24 floats and are sent as 6 vectors. Joints beyond the limit are dropped, which
    // keeps the array from overflowing.
    std::array<float, Draw::jointLimit * 12> rows;
    size_t count = 0;
    for (const Matrix& joint : joints.first(std::min(joints.size(), Draw::jointLimit)))
        for (int row = 0; row < 3; ++row)
            for (int column = 0; column < 4; ++column)
                rows[count++] = joint[column][row];
    if (location >= 0 && count > 0) glUniform4fv(location, static_cast<GLsizei>(count / 4), rows.data());
}

// Records the attributes in the bound vertex array, for the buffer that is bound to
// GL_ARRAY_BUFFER at that moment; both must be bound before. GlProgram doesn't bind attribute
// names, so the shader sources must use these indices themselves. GL_TRUE maps bytes to fractions,
// such as a colour's 255 to 1; it has no effect on floats.
void DescribeVertex() {
    const auto attribute = [](GLuint index, GLint size, GLenum type, size_t offset) {
        glEnableVertexAttribArray(index);
        // NOLINTNEXTLINE(performance-no-int-to-ptr): OpenGL takes an offset as a pointer.
        glVertexAttribPointer(index, size, type, GL_TRUE, sizeof(Vertex), reinterpret_cast<const void*>(offset));
    };
    attribute(0, 3, GL_FLOAT, offsetof(Vertex, position));
    attribute(1, 2, GL_FLOAT, offsetof(Vertex, uv));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    attribute(3, 4, GL_BYTE, offsetof(Vertex, normal));
    attribute(4, 4, GL_BYTE, offsetof(Vertex, outward));
}

}  // namespace

Device::Device(const ShaderKeywords& globalKeywords) : m_globalKeywords(globalKeywords) {
    const std::string_view extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    // Without this extension a half-float texture can't be drawn into, and MakeTarget uses RGBA8
    // instead.
    m_hasFloatTargets = extensions.find("GL_EXT_color_buffer_float") != std::string_view::npos;
    glGetIntegerv(GL_MAX_SAMPLES, &m_mostSamples);
    // One triangle that reaches beyond the clip square from -1 to 1. Its uv grows from 0 to 2 over
    // twice the square's width, so that it is exactly 1 at the square's far edge. The corners run
    // clockwise, which SetState treats as the front.
    m_coveringTriangle.mVertices = {{{-1, -1, 0}, {0, 0}}, {{-1, 3, 0}, {0, 2}}, {{3, -1, 0}, {2, 0}}};
    m_coveringTriangle.mIndices = {0, 1, 2};

    // The context may have served another device, so each state is set once to what m_state says.
    glDisable(GL_DITHER);
    // With "less or equal", a further pass over the same triangles still passes the depth test.
    glDepthFunc(GL_LEQUAL);
    // Each field differs from the default of State, so the SetState below skips none of them. A
    // new field in State needs a differing value here too.
    m_state = {BlendFactor::Zero, BlendFactor::One, CullMode::Back, true, false, true, Rect{}};
    SetState({});
}

// The slots belong to the textures, meshes and shaders, which can outlive the device. Emptying
// them here deletes the driver's objects while the context is still there, and a later device
// finds empty slots and sends everything anew.
Device::~Device() {
    m_copies.ForEach([](std::unique_ptr<DeviceCopy>& copy) { copy.reset(); });
}

bool Device::Supports(PixelFormat format) const {
    return format != PixelFormat::HalfFloat || m_hasFloatTargets;
}

// Tries only variant 0, without keywords and joints. The programs stay in the shader's copy, so
// later draws with that variant needn't compile.
bool Device::Compiles(const Shader& shader) {
    for (size_t pass = 0; pass < shader.mPasses.size(); ++pass)
        if (!ProgramFor(shader, pass, 0)) return false;
    return true;
}

// ---- Sending

template <class Copy>
Copy& Device::CopyIn(std::unique_ptr<DeviceCopy>& slot) {
    // Fills the slot at once, so callers that must know whether the copy is new have to look at
    // the slot before. The cast relies on each slot being used with one type of copy.
    if (!slot) {
        slot = std::make_unique<Copy>();
        slot->mPlace.Join(m_copies, slot);
    }
    return static_cast<Copy&>(*slot);
}

GlTexture& Device::Send(const Texture& texture) {
    const bool isNew = !texture.m_onDevice;
    GlTexture& copy = CopyIn<GlTexture>(texture.m_onDevice);
    // A target's texture is made with a single level, so it can't have mipmaps.
    const TextureFilter filter =
        texture.IsTarget() ? std::min(texture.mFilter, TextureFilter::Smooth) : texture.mFilter;
    const std::pair sampling(filter, texture.mRepeats);
    // Takes the range of changed rows and resets it to an empty one. Changes from row 10 up to,
    // but not including, 14 give 4 rows; an unchanged texture gives 0 minus sizeLimit, which is
    // negative.
    const int firstRow = std::exchange(texture.m_firstChangedRow, Picture::sizeLimit);
    const int rows = std::exchange(texture.m_changedRowsEnd, 0) - firstRow;
    // A new copy has no sampling yet, so it never returns here.
    if (copy.sampling == sampling && rows <= 0) return copy;

    glActiveTexture(uploadUnit);
    if (isNew) glGenTextures(1, &copy.texture);
    glBindTexture(GL_TEXTURE_2D, copy.texture);
    const Picture& pixels = texture.Pixels();
    // A new picture goes up whole, whatever its changed rows are; later only those rows are
    // replaced. A target gets storage but no pixels.
    if (isNew && texture.IsTarget())
        MakeTarget(texture.Form(), copy);
    else if (isNew)
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, pixels.Width(), pixels.Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     &pixels.At(0, 0));
    else if (rows > 0)
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstRow, pixels.Width(), rows, GL_RGBA, GL_UNSIGNED_BYTE,
                        &pixels.At(0, firstRow));

    // The smaller levels are derived from the first one, so they are made again after each upload,
    // and also when the filter changes to Mipmaps.
    if (filter == TextureFilter::Mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
    const GLint enlarging = filter == TextureFilter::Sharp ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, enlarging);
    // OpenGL's default for this filter expects mipmaps, and a texture without them would count as
    // incomplete, so it is set for every texture.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    filter == TextureFilter::Mipmaps ? GL_LINEAR_MIPMAP_NEAREST : enlarging);
    for (const GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, axis, texture.mRepeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    copy.sampling = sampling;
    return copy;
}

// This may happen in the middle of a draw, so it leaves the framebuffer and the clipping as it found them.
void Device::MakeTarget(const TargetForm& form, GlTexture& copy) const {
    GLint previous = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &previous);
    glGenFramebuffers(1, &copy.framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, copy.framebuffer);
    const GLenum format = GlFormatOf(Supports(form.format) ? form.format : PixelFormat::RGBA8);
    const auto attach = [&](GLuint& buffer, GLenum bufferFormat, GLenum attachment) {
        glGenRenderbuffers(1, &buffer);
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        // Zero samples gives ordinary storage. A wish for 8 on a device that can do 4 gets 4.
        // Colour and depth both come through here and so get the same number, without which the
        // framebuffer would be incomplete.
        const int samples = form.samples > 1 ? std::min(form.samples, m_mostSamples) : 0;
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, bufferFormat, form.width, form.height);
        glFramebufferRenderbuffer(GL_DRAW_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
    };
    if (form.samples > 1) {
        attach(copy.colorSamples, format, GL_COLOR_ATTACHMENT0);
    } else {
        // Works on the texture that Send has just bound to the upload unit.
        glTexStorage2D(GL_TEXTURE_2D, 1, format, form.width, form.height);
        glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, copy.texture, 0);
    }
    if (form.hasDepth) attach(copy.depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);

    const std::array<float, 4> transparent{};
    // New storage has undefined contents. Clearing obeys the scissor, so a draw's clip would leave
    // part of the target unfilled.
    glDisable(GL_SCISSOR_TEST);
    glClearBufferfv(GL_COLOR, 0, transparent.data());
    SetCapability(GL_SCISSOR_TEST, m_state.clip.has_value());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, previous);
}

// Also makes it the mesh to draw.
void Device::Send(const Mesh& mesh) {
    const bool isNew = !mesh.m_onDevice;
    GlMesh& copy = CopyIn<GlMesh>(mesh.m_onDevice);
    if (isNew) {
        glGenVertexArrays(1, &copy.layout);
        glGenBuffers(2, copy.buffers);
    }
    // The index buffer's binding is part of the vertex array, so this must come before the buffers
    // are filled. It stays bound for the glDrawElements in Run.
    glBindVertexArray(copy.layout);
    // The flag can still be true from an earlier device, so a new copy is filled regardless of it.
    if (std::exchange(mesh.m_isOnDevice, true) && !isNew) return;

    const auto fill = [usage = isNew ? GL_STATIC_DRAW : GL_DYNAMIC_DRAW](GLenum kind, GLuint buffer,
                                                                         const auto& items) {
        glBindBuffer(kind, buffer);
        glBufferData(kind, static_cast<GLsizeiptr>(std::span(items).size_bytes()), items.data(), usage);
    };
    fill(GL_ARRAY_BUFFER, copy.buffers[0], mesh.mVertices);
    fill(GL_ELEMENT_ARRAY_BUFFER, copy.buffers[1], mesh.mIndices);
    // Once is enough: the vertex array remembers the buffers, and refilling them keeps their
    // names.
    if (isNew) DescribeVertex();
}

GlProgram* Device::ProgramFor(const Shader& shader, size_t pass, uint32_t variant) {
    auto& programs = CopyIn<GlShader>(shader.m_onDevice).programs;
    // Compiles only if this pass and variant are not in the map yet. A failed program stays there
    // with id 0, so its complaint is logged once and not at each draw. Map entries don't move, so
    // the pointer stays valid when others are added.
    GlProgram& program = programs.try_emplace({pass, variant}, shader, pass, variant).first->second;
    return program.id != 0 ? &program : nullptr;
}

// ---- Drawing

void Device::BeginFrame() {
    static const ShaderName time("uTime");
    // Wrapped so that the float keeps its fine steps: 7205 becomes 5. Shaders see the time jump
    // back to 0 at each wrap.
    m_globals[time].vector.x = static_cast<float>(std::fmod(FrameTime::time, 3600));
    m_drawCalls = 0;
}

void Device::SetTarget(const Texture& target) {
    static const ShaderName targetSize("uTargetSize");
    // The texture must be a target. The copy of an ordinary picture has framebuffer 0, which is
    // the window's.
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, Send(target).framebuffer);
    glViewport(0, 0, target.Width(), target.Height());
    m_targetSize = target.Size();
    m_globals[targetSize].vector = AsUniform(XYZ(m_targetSize));
}

void Device::Clear(const std::optional<Color>& color) {
    // Clearing obeys the scissor and the depth mask. The default state has no clip and writes
    // depth, so the last draw can't restrict it.
    SetState({});
    if (color) glClearColor(color->r, color->g, color->b, color->a);
    glClear(GL_DEPTH_BUFFER_BIT | (color ? GL_COLOR_BUFFER_BIT : 0));
}

void Device::SetView(const View& view) {
    static const ShaderName eye("uEye");
    m_worldToClip = view.worldToClip;
    // Without a camera, Run turns the depth test off, whatever the pass asks for.
    m_viewHasDepth = view.camera != nullptr;
    // An orthographic camera sees all from one direction, as if from far behind.
    const bool isFar = !view.camera || view.camera->mLens.isOrthographic;
    m_globals[eye].vector = AsUniform(view.position - view.forward * (isFar ? 1e4f : 0));
}

void Device::SetLight(const Light& light, const Vector3& direction) {
    static const ShaderName toLight("uToLight"), lightColor("uLightColor"), sky("uSkyColor"), ground("uGroundColor");
    // `direction` is the way the light travels; shaders get the opposite, from the surface to the
    // light.
    m_globals[toLight].vector = AsUniform(-direction);
    m_globals[lightColor].vector = std::bit_cast<Vector4>(light.mColor * light.mIntensity);
    m_globals[sky].vector = std::bit_cast<Vector4>(light.mSky);
    m_globals[ground].vector = std::bit_cast<Vector4>(light.mGround);
}

void Device::Run(const Draw& draw, const Shader& shader, size_t passIndex) {
    const Material& material = *draw.material;
    const auto isOn = [&](ShaderName keyword) {
        return material.mKeywords.Has(keyword) || m_globalKeywords.Has(keyword);
    };
    const size_t allIndices = draw.mesh->mIndices.size();
    // Draws that end here or at one of the two returns below change no state and are not counted
    // in m_drawCalls.
    if (passIndex >= shader.mPasses.size() || draw.firstIndex >= allIndices) return;
    const ShaderPass& pass = shader.mPasses[passIndex];
    if (pass.unless && isOn(pass.unless)) return;

    // Bit n stands for the shader's keyword n, as SourceOf reads it: with keywords 0 and 2 on, the
    // variant is 5. Joints add a bit above all of these.
    uint32_t variant = draw.joints.empty() ? 0 : GlProgram::jointedBit;
    for (size_t bit = 0; bit < shader.mKeywords.size(); ++bit)
        variant |= static_cast<uint32_t>(isOn(shader.mKeywords[bit])) << bit;
    GlProgram* program = ProgramFor(shader, passIndex, variant);
    if (!program) return;

    // A mirroring transform, such as a scale of (-1, 1, 1) with determinant -1, reverses the
    // winding of the triangles. The front face is swapped for it, or culling would remove the
    // wrong sides.
    SetState({
        .source = StateOf(pass.source, material, shader, BlendFactor::OneMinusSrcAlpha),
        .destination = StateOf(pass.destination, material, shader, BlendFactor::OneMinusSrcAlpha),
        .cull = StateOf(pass.cull, material, shader, CullMode::Back),
        .isMirrored = draw.toWorld && glm::determinant(glm::mat3(*draw.toWorld)) < 0,
        .writesDepth = StateOf(pass.depthWrite, material, shader, Switch::On) == Switch::On,
        .testsDepth = m_viewHasDepth && StateOf(pass.depthTest, material, shader, Switch::On) == Switch::On,
        .clip = draw.clip,
    });
    SetUniforms(*program, draw, shader);
    Send(*draw.mesh);
    // Keeps the draw inside the mesh: of 300 indices, a draw of 100 from index 240 gets 60. Its
    // offset is in bytes, here 960.
    const size_t count = std::min<size_t>(draw.indexCount, allIndices - draw.firstIndex);
    // NOLINTNEXTLINE(performance-no-int-to-ptr): OpenGL takes an offset as a pointer.
    const auto* offset = reinterpret_cast<const void*>(draw.firstIndex * sizeof(uint32_t));
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT, offset);
    ++m_drawCalls;
}

void Device::SetUniforms(GlProgram& program, const Draw& draw, const Shader& shader) {
    static const ShaderName mainTexture("_MainTex"), glyphTexture("_GlyphTex");
    // The draw's own textures come before the material's, and m_white stands in where there is
    // none, so that each sampler has something bound.
    const auto textureOf = [&](ShaderName name) -> const Texture& {
        if (name == mainTexture && draw.texture) return *draw.texture;
        if (name == glyphTexture && draw.glyphs) return *draw.glyphs;
        const ShaderProperties::Value* value = ValueOf(name, *draw.material, shader);
        return value && value->texture ? *value->texture : m_white;
    };

    glUseProgram(program.id);
    for (GlProgram::Uniform& uniform : program.vectors) {
        if (uniform.sizeOf) {
            // A texture of 256 by 128 gives (1/256, 1/128, 256, 128).
            const Vector2 size = textureOf(uniform.sizeOf).Size();
            SetVector(uniform, {1 / size.x, 1 / size.y, size.x, size.y});
            continue;
        }
        // Globals come first, so a material can't override a name such as uTime. A name without a
        // value is set to zeros, or the program would keep that of an earlier draw.
        const ShaderProperties::Value* value = m_globals.Find(uniform.name);
        if (!value) value = ValueOf(uniform.name, *draw.material, shader);
        SetVector(uniform, value ? value->vector : Vector4{});
    }
    for (GLenum unit = 0; unit < program.textures.size(); ++unit) {
        // Send may switch to the upload unit, so the draw's unit is chosen after it.
        const GLuint texture = Send(textureOf(program.textures[unit])).texture;
        glActiveTexture(GL_TEXTURE0 + unit);
        glBindTexture(GL_TEXTURE_2D, texture);
    }
    SetMatrix(program.toWorld, draw.toWorld);
    SetMatrix(program.worldToClip, &m_worldToClip);
    SetMatrix(program.worldToProjector, draw.worldToProjector);
    SetJoints(program.joints, draw.joints);
}

void Device::SetState(const State& state) {
    if (state.source != m_state.source || state.destination != m_state.destination) {
        // One and Zero simply replace what is there, so blending can be off.
        SetCapability(GL_BLEND, state.source != BlendFactor::One || state.destination != BlendFactor::Zero);
        // Whatever the colours do, a picture never gets more transparent by what is drawn on it.
        const bool covers = state.destination == BlendFactor::OneMinusSrcAlpha;
        // When covering, alpha adds up: 0.5 drawn over 0.5 gives 0.5 + 0.5 * 0.5 = 0.75. For other
        // blends the target's alpha stays as it is.
        glBlendFuncSeparate(GlFactorOf(state.source), GlFactorOf(state.destination), covers ? GL_ONE : GL_ZERO,
                            covers ? GL_ONE_MINUS_SRC_ALPHA : GL_ONE);
    }
    if (state.cull != m_state.cull) {
        SetCapability(GL_CULL_FACE, state.cull != CullMode::Off);
        glCullFace(state.cull == CullMode::Front ? GL_FRONT : GL_BACK);
    }
    if (state.isMirrored != m_state.isMirrored) glFrontFace(state.isMirrored ? GL_CCW : GL_CW);
    if (state.writesDepth != m_state.writesDepth) glDepthMask(state.writesDepth);
    if (state.testsDepth != m_state.testsDepth) SetCapability(GL_DEPTH_TEST, state.testsDepth);
    if (state.clip.has_value() != m_state.clip.has_value()) SetCapability(GL_SCISSOR_TEST, state.clip.has_value());
    // Set again even for an equal clip, because the pixels also depend on the target's size, which
    // may have changed since.
    if (state.clip) {
        const auto pixel = [this](Vector2 point, int axis) {
            return ToInt(Clamp(point[axis], 0.f, m_targetSize[axis]) + 0.5f);
        };
        // Edges are clamped to the target: at a width of 800, -20 counts as 0 and 950 as 800.
        // OpenGL rejects negative sizes, so a clip that is turned inside out becomes an empty one
        // and hides everything.
        const int left = pixel(state.clip->min, 0);
        const int bottom = pixel(state.clip->min, 1);
        glScissor(left, bottom, std::max(0, pixel(state.clip->Max(), 0) - left),
                  std::max(0, pixel(state.clip->Max(), 1) - bottom));
    }
    m_state = state;
}

// ---- Copying

bool Device::CopyDirectly(const Texture& source, const Texture& destination) {
    const TargetForm& from = source.Form();
    const TargetForm& to = destination.Form();
    // A blit needs a source with a framebuffer. OpenGL ES can't blit into several samples, and it
    // merges those of a source only if size and format agree.
    if (!source.IsTarget() || source.Size() != destination.Size() || from.format != to.format || to.samples > 1)
        return false;
    Blit(source, Send(destination).framebuffer, {to.width, to.height});
    return true;
}

void Device::ShowOnWindow(const Texture& target, std::pair<int, int> windowSize) {
    Blit(target, 0, windowSize);
}

void Device::Blit(const Texture& source, uint32_t framebuffer, std::pair<int, int> size) {
    // A blit obeys the scissor, so a clip left by a draw must be off. Afterwards the destination
    // stays bound for drawing, and further draws need a SetTarget first.
    SetState({});
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Send(source).framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
    const int width = source.Width();
    const int height = source.Height();
    glBlitFramebuffer(0, 0, width, height, 0, 0, size.first, size.second, GL_COLOR_BUFFER_BIT,
                      size == std::pair(width, height) ? GL_NEAREST : GL_LINEAR);
}

Picture Device::ReadPixels(const Texture& target) {
    Picture picture(target.Width(), target.Height());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Send(target).framebuffer);
    // Waits until the driver has finished drawing. Rows come from the bottom up, and at four bytes
    // a pixel they follow each other without padding.
    glReadPixels(0, 0, picture.Width(), picture.Height(), GL_RGBA, GL_UNSIGNED_BYTE, &picture.At(0, 0));
    return picture;
}

}  // namespace VoEngine
