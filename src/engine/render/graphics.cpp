/*
 * Turns the scene's rosters into a finished frame. DrawFrame orders the cameras, draws each into
 * its target or the screen texture, adds the screen view on top, and then shows the result on the
 * window. For each view DrawsOf collects and sorts the draws, and the device runs their shader
 * passes. Cameras with effects or smoothing go through textures from a pool, which is shared with
 * callers of Temporary. The device keeps one current target and view, so the order of these calls
 * matters.
 */
#include "engine/render/graphics.h"

#include <algorithm>
#include <glm/ext/matrix_clip_space.hpp>

#include "base/guarded_call.h"
#include "engine/engine.h"
#include "engine/render/device/device.h"
#include "engine/render/device/window.h"
#include "engine/scene/object.h"

namespace VoEngine {

namespace {

constexpr int smoothingSamples = 4;
constexpr uint32_t framesToKeepTarget = 120;

}  // namespace

Graphics::Graphics() = default;
Graphics::~Graphics() = default;

void Graphics::DrawIn(Window& window) {
    // Both are set together: DrawFrame uses the window without a test once there is a device.
    m_window = &window;
    m_device = std::make_unique<Device>(mKeywords);
}

void Graphics::SetScreenSize(int width, int height) {
    // A size of 0, as a window may report, becomes 1, so that the screen texture and the
    // projection stay valid.
    m_screenSize = {static_cast<float>(Clamp(width, 1, Picture::sizeLimit)),
                    static_cast<float>(Clamp(height, 1, Picture::sizeLimit))};
}

View Graphics::ScreenView() const {
    return {.size = m_screenSize,
            .worldToClip = glm::orthoLH_NO(0.f, m_screenSize.x, 0.f, m_screenSize.y, -1e4f, 1e4f)};
}

const DrawList& Graphics::DrawsOf(const View& view) {
    m_added.clear();
    m_drawables.ForEach([&](Drawable& drawable) { drawable.AddDraws(view, m_added); });
    if (view.camera && !view.camera->mReplacement) {
        // Projectors append to the same list, so the count taken before them marks where the
        // possible receivers end.
        const size_t receiverCount = m_added.size();
        m_projectors.ForEach([&](Projector& projector) { projector.AddDraws(view, receiverCount, m_added); });
    }

    m_places.clear();
    for (uint32_t index = 0; index < m_added.size(); ++index) {
        const Draw& draw = m_added[index];
        if (!draw.mesh || !draw.material || !draw.material->mShader) continue;
        const int32_t queue = draw.queue >= 0 ? draw.queue : draw.material->Queue();
        // NaN compares false with everything, which would break the strict ordering that the sort
        // needs.
        const float distance = std::isnan(draw.distance) ? 0 : draw.distance;
        // Keys compare from left to right. Opaque draws have false and so precede all others, and
        // their sortingOrder is left out. Negating the distance puts far before near: 9 and 2
        // become -9 and -2.
        if (queue <= RenderQueue::lastOpaque)
            m_places.push_back({{false, 0, queue, distance}, index});
        else
            m_places.push_back({{true, draw.sortingOrder, queue, -distance}, index});
    }
    // The index keeps equal draws in order; std::stable_sort would allocate.
    std::ranges::sort(m_places, [](auto& a, auto& b) { return std::tie(a.key, a.index) < std::tie(b.key, b.index); });
    m_sorted.clear();
    for (const Place& place : m_places)
        m_sorted.push_back(m_added[place.index]);
    return m_sorted;
}

void Graphics::DrawFrame() {
    m_camerasInOrder.clear();
    m_cameras.ForEach([this](Camera& camera) {
        // False sorts before true, so cameras with a target texture are drawn before those on the
        // screen, which may then show that texture. upper_bound keeps cameras of equal place in
        // roster order.
        const auto place = [](const Camera* each) { return std::pair(!each->mTarget, each->mOrder); };
        m_camerasInOrder.insert(std::ranges::upper_bound(m_camerasInOrder, place(&camera), {}, place), &camera);
        // A camera that has stopped is already in this frame's list, and is missing only from
        // later ones.
        if (!camera.IsRunning()) camera.m_place.Leave();
    });
    if (!m_device) return;

    if (!m_screen || m_screen->Size() != m_screenSize)
        m_screen = std::make_unique<Texture>(TargetForm{ToInt(m_screenSize.x), ToInt(m_screenSize.y), true});
    m_device->BeginFrame();
    // The first camera for the screen, since those with a target were sorted ahead of it. If there
    // is none, the screen still has to be cleared for the screen view.
    const auto first = std::ranges::find(m_camerasInOrder, nullptr, &Camera::mTarget);
    // A first camera that draws aside leaves the screen's depth of the last frame to one that clears nothing.
    if (first == m_camerasInOrder.end() || (*first)->mClear != ClearMode::Color ||
        std::ranges::count(m_camerasInOrder, ClearMode::Nothing, &Camera::mClear) > 0) {
        m_device->SetTarget(*m_screen);
        m_device->Clear(Color{0, 0, 0, 1});
    }
    for (Camera* camera : m_camerasInOrder) {
        // Holding the pointer keeps the texture alive even if a hook gives the camera another
        // target while it draws.
        const std::shared_ptr<Texture> target = camera->mTarget;
        if (!camera->IsGone() && (!target || target->IsTarget())) DrawCamera(*camera, target ? *target : *m_screen);
    }
    m_device->SetTarget(*m_screen);
    DrawView(ScreenView(), nullptr);

    if (!m_window->IsOffscreen()) {
        m_device->ShowOnWindow(*m_screen, m_window->PixelSize());
        m_window->Present();
    }
    // A target last used in frame 10 is kept through frame 130 and dropped in frame 131. Anyone
    // who still holds it keeps it alive.
    std::erase_if(m_pool,
                  [](const PooledTarget& each) { return FrameTime::frameCount - each.lastFrame > framesToKeepTarget; });
}

// A camera with image effects or smoothed edges draws aside first.
void Graphics::DrawCamera(Camera& camera, Texture& target) {
    // Counted beforehand, so that the loop below knows which effect is the last and may write to
    // the target.
    int effectsLeft = 0;
    camera.Object().ForEachRunning<IImageEffect>([&](IImageEffect&) { ++effectsLeft; });
    TargetForm form{target.Width(), target.Height(), true, target.Form().format};
    if (effectsLeft > 0 && camera.mAllowsHdr && Supports(PixelFormat::HalfFloat)) form.format = PixelFormat::HalfFloat;
    form.samples = camera.mAntiAliasing ? smoothingSamples : 1;
    std::shared_ptr<Texture> aside = effectsLeft > 0 || form.samples > 1 ? Temporary(form) : nullptr;

    // Without a colour to clear to, what earlier cameras drew must lie behind this one, so it is
    // brought along.
    if (aside && camera.mClear != ClearMode::Color) Copy(target, *aside);
    m_device->SetTarget(aside ? *aside : target);
    // A pooled texture has depth left from its last use, so it is cleared even under
    // ClearMode::Nothing. Passing no colour spares the picture copied above.
    if (aside || camera.mClear != ClearMode::Nothing)
        m_device->Clear(camera.mClear == ClearMode::Color ? std::optional(camera.mBackground) : std::nullopt);
    DrawView(camera.GetView(), camera.mReplacement.get());
    camera.Object().ForEachRunning<IAfterCamera>(
        [](IAfterCamera& hook) { GuardedCall("Camera", "OnAfterCamera", [&] { hook.OnAfterCamera(); }); });

    form.hasDepth = false;
    // Effects read a texture with one sample, so the smoothed edges are resolved first. Without
    // effects the copy at the end does that. The exchange also makes the effects' later textures
    // single-sampled.
    if (std::exchange(form.samples, 1) > 1 && effectsLeft > 0) {
        const std::shared_ptr<Texture> smoothed = Temporary(form);
        Copy(*aside, *smoothed);
        aside = smoothed;
    }
    camera.Object().ForEachRunning<IImageEffect>([&](IImageEffect& effect) {
        if (!aside) return;
        const std::shared_ptr<Texture> next = --effectsLeft > 0 ? Temporary(form) : nullptr;
        // With two effects the first writes to `next` and the second to the target, which leaves
        // `aside` null. If a call fails, `aside` stays, so the next effect, or the copy below,
        // carries on from the last good picture.
        if (GuardedCall("Camera", "OnImage", [&] { effect.OnImage(*aside, next ? *next : target); })) aside = next;
    });
    if (aside) Copy(*aside, target);
}

void Graphics::DrawView(const View& view, const Shader* replacement) {
    m_device->SetView(view);
    SetLight(view);
    for (const Draw& draw : DrawsOf(view)) {
        // DrawsOf has dropped draws without a shader, so this pointer can be followed.
        const Shader& shader = replacement ? *replacement : *draw.material->mShader;
        for (size_t pass = 0; pass < shader.mPasses.size(); ++pass) {
            // A replacement draws only those things whose render type one of its passes names; the
            // rest vanish from the view.
            if (!replacement || std::ranges::count(shader.mPasses[pass].replaces, draw.material->RenderType()) > 0)
                m_device->Run(draw, shader, pass);
        }
    }
}

void Graphics::SetLight(const View& view) {
    const Light* chosen = nullptr;
    m_lights.ForEach([&](const Light& light) {
        // The loop doesn't stop at a match, so the last light in the roster that shares a layer
        // with the view wins.
        if (light.mLayers.bits & view.layers.bits) chosen = &light;
    });
    // With no light for the view, a default one shines along its gaze, slanting to the right and
    // down.
    if (chosen)
        m_device->SetLight(*chosen, chosen->Object().Forward());
    else
        m_device->SetLight(Light(), Normalized(view.forward + view.right * 0.6f - view.up));
}

void Graphics::Copy(const Texture& source, Texture& destination) {
    // The device's direct copy is tried first; the shader is looked up only when that is refused,
    // and then kept.
    if (!m_device || !destination.IsTarget() || m_device->CopyDirectly(source, destination)) return;
    if (!m_copying) m_copying = std::make_shared<Material>(Engine::Instance().FindAsset<Shader>("Shaders/Copy"));
    RunPass(source, destination, *m_copying, 0);
}

void Graphics::RunPass(const Texture& source, Texture& destination, const Material& material, int pass) {
    if (!m_device || !material.mShader || !destination.IsTarget()) return;
    // The destination stays the current target afterwards. Whoever goes on drawing elsewhere must
    // set the target again.
    m_device->SetTarget(destination);
    m_device->Run({.mesh = &m_device->CoveringTriangle(), .material = &material, .texture = &source}, *material.mShader,
                  pass);
}

void Graphics::DrawNow(const Mesh& mesh, const Material& material, int pass, const Vector3& position,
                       const Quaternion& rotation) {
    // Drawn at once into the current target and view, so the matrix may live on the stack.
    const Matrix toWorld = MatrixOf(position, rotation, {1, 1, 1});
    if (m_device && material.mShader)
        m_device->Run({.mesh = &mesh, .material = &material, .toWorld = &toWorld}, *material.mShader, pass);
}

std::shared_ptr<Texture> Graphics::Temporary(const TargetForm& form) {
    auto found = std::ranges::find_if(m_pool, [&](const PooledTarget& each) {
        // A count of 1 means that only the pool holds it. The contents are whatever the last user
        // left.
        return each.texture.use_count() == 1 && each.texture->Form() == form;
    });
    if (found == m_pool.end()) found = m_pool.insert(found, {std::make_shared<Texture>(form), 0});
    found->lastFrame = FrameTime::frameCount;
    return found->texture;
}

bool Graphics::Supports(PixelFormat format) const {
    return m_device && m_device->Supports(format);
}

bool Graphics::Supports(const Shader& shader) {
    return m_device && m_device->Compiles(shader);
}

Picture Graphics::ReadPixels(const Texture& target) {
    // An ordinary texture has its own pixels, so this works without a device too.
    if (!target.IsTarget()) return target.Pixels();
    return m_device ? m_device->ReadPixels(target) : Picture();
}

Picture Graphics::ReadScreen() {
    return m_screen ? ReadPixels(*m_screen) : Picture();
}

uint32_t Graphics::DrawCalls() const {
    return m_device ? m_device->DrawCalls() : 0;
}

}  // namespace VoEngine
