#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/render/material.h"
#include "engine/render/texture.h"
#include "engine/scene/template.h"

namespace VoEngine {

// A picture of a model that the packer takes, so that it always shows what the model looks like. hero_1.portrait is
// packed as hero_1.png, which is square and clear around the model:
//
//     <Portrait model="bruno_0" state="WinPose" centre="0 1.5 0" width="1.4"/>
//
// The model stands in the first moment of `state`, or at rest without one. `centre` is the point of it in the middle
// of the picture, `width` the metres that the picture spans, and `pixels` its side. The model is seen from the front,
// and from `turn` degrees to its right. A figure's kit is its first renderer, which wears `material` if there is one.
class Portrait final : public Asset {
public:
    static constexpr std::string_view tag = "Portrait";

    // Runs a frame of the Engine. Throws a std::exception if that has no graphics device.
    Picture Take() const;

    void Declare(Settings& settings) override;

private:
    void PoseModel(SceneObject& studio) const;
    std::shared_ptr<Texture> SetUpCamera(SceneObject& studio) const;

    std::shared_ptr<Template> m_model;
    std::shared_ptr<Material> m_material;
    std::string m_state;
    Vector3 m_centre{0, 1.15f, 0};
    float m_width = 2.5f;
    float m_turn = 18;
    int32_t m_pixels = 256;
};

}  // namespace VoEngine
