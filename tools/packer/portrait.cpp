/*
 * Photographs a model for a picture file. Take builds a temporary studio in the scene, poses the
 * model in it, adds a lamp and a camera, runs one engine frame and reads the camera's target back.
 * The target has twice the wanted side, and halving it smooths the edges. Model, lamp and camera
 * all hang below the studio, so destroying that one object removes them together.
 */
#include "packer/portrait.h"

#include <stdexcept>

#include "base/text/format.h"
#include "engine/animation/animator.h"
#include "engine/assets/settings.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"

namespace VoEngine {

namespace {

// Divided by the width of the picture, so the outline keeps its size beside the model: at a width
// of 2.5 it is 0.014 / 2.5 * 720, about 4 pixels.
constexpr float portraitOutline = 0.014f;  // metres
// The lens is orthographic, so this doesn't change the model's size. It only has to leave room
// before and behind the centre.
constexpr float portraitDistance = 10;

// Halving a picture smooths its edges.
Picture Halved(const Picture& large) {
    Picture small(large.Width() / 2, large.Height() / 2);
    for (int y = 0; y < small.Height(); ++y) {
        for (int x = 0; x < small.Width(); ++x) {
            const auto mean = [&](uint8_t Pixel::* part) {
                // The bytes are added as int, so the sum can't overflow. The division rounds down:
                // 255, 255, 255 and 0 give 191.
                return static_cast<uint8_t>((large.At(2 * x, 2 * y).*part + large.At(2 * x + 1, 2 * y).*part +
                                             large.At(2 * x, 2 * y + 1).*part + large.At(2 * x + 1, 2 * y + 1).*part) /
                                            4);
            };
            small.At(x, y) = {mean(&Pixel::r), mean(&Pixel::g), mean(&Pixel::b), mean(&Pixel::a)};
        }
    }
    return small;
}

}  // namespace

void Portrait::Declare(Settings& settings) {
    settings.Add("model", m_model);
    settings.Require("model");
    settings.Add("material", m_material);
    settings.Add("state", m_state);
    settings.Add("centre", m_centre);
    settings.Add("width", m_width, Within{0.1, 10});
    settings.Add("turn", m_turn);
    settings.Add("pixels", m_pixels, Within{8, 1024});
}

void Portrait::PoseModel(SceneObject& studio) const {
    SceneObject& model = TheScene().Instantiate(*m_model, &studio);
    if (m_material) model.GetAllBelow<Renderer>().at(0)->SetMaterial(m_material);
    // The shader counts the outline in pixels of a picture that is 720 high.
    for (Renderer* renderer : model.GetAllBelow<Renderer>())
        renderer->OwnMaterial()->SetFloat("_OutlineWidth", portraitOutline / m_width * 720);
    Animator* animator = model.Get<Animator>();
    if (!animator) return;
    if (m_state.empty())
        animator->SetEnabled(false);
    else
        animator->Play(m_state);
}

std::shared_ptr<Texture> Portrait::SetUpCamera(SceneObject& studio) const {
    SceneObject& lamp = TheScene().Create("Lamp", &studio);
    lamp.SetLocalRotation(FromEuler({35, 205 + m_turn, 0}));
    lamp.Add<Light>();

    SceneObject& stand = TheScene().Create("Camera", &studio);
    const Quaternion view = FromEuler({4, 180 + m_turn, 0});
    stand.SetLocalRotation(view);
    // Steps back from the centre against the view, so that the centre stays in the middle at any
    // turn.
    stand.SetLocalPosition(m_centre - view * Axis3::forward * portraitDistance);
    Camera& camera = stand.Add<Camera>();
    camera.mLens = {.isOrthographic = true, .size = m_width / 2, .farPlane = 2 * portraitDistance};
    camera.mTarget = std::make_shared<Texture>(TargetForm{2 * m_pixels, 2 * m_pixels, true});
    return camera.mTarget;
}

Picture Portrait::Take() const {
    if (!TheGraphics().HasDevice()) throw std::runtime_error(Format("the portrait {0} needs OpenGL ES 3", Name()));
    SceneObject& studio = TheScene().Create("Studio");
    PoseModel(studio);
    const std::shared_ptr<Texture> film = SetUpCamera(studio);
    Engine::Instance().Frame(0);
    // The film is shared, so it outlives the camera and can still be read.
    studio.DestroyNow();
    return Halved(TheGraphics().ReadPixels(*film));
}

}  // namespace VoEngine
