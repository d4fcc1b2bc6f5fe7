#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/render/mesh.h"
#include "engine/scene/component.h"

namespace VoEngine {

// All forms fill a box of `size` around `at`. The round ones stand on the y axis.
enum class ShapeForm {
    Box,  // `round` is the radius of its edges
    Sphere,
    Capsule,   // `taper` is the top's width as a share of the bottom's
    Cylinder,  // `taper` too: 0 makes a cone; `round` too
    Torus,     // lies flat; the height is the thickness of its tube
    Disc,      // lies flat and faces up; `hole` is a share of its width
    Plane,     // lies flat and faces up
    Quad,      // stands, and faces -z
    Lathe,     // `points` are radius and height, from the bottom up, turned about the y axis; `size` scales them
    Prism,     // `points` are x and y of an outline, all of which its first point sees; `size` scales them
};

// A piece of a model: <Shape form="Capsule" size="0.2 0.6 0.2" at="0 -0.3 0" color="$skin"/>.
struct ShapeSettings {
    void Declare(Settings& settings);
    // Adds its triangles, moved by `placement`. False if the mesh would get more vertices than a model may have.
    bool AddTo(Mesh& mesh, const Matrix& placement, int joint) const;

    ShapeForm form = ShapeForm::Box;
    Vector3 size{1, 1, 1};
    Vector3 at;
    Vector3 rotation;
    float round = 0;
    float taper = 1;
    float hole = 0;
    float arc = 360;  // of a round form, centred on +z
    int32_t sides = 16;
    bool isFaceted = false;  // "faceted": each triangle has one shade
    std::vector<Vector2> points;

    // It shows `color`, blended up to `topColor`; or that swatch of the material's texture; or else the texture itself.
    std::optional<Color> color;
    std::optional<Color> topColor;
    int32_t swatch = -1;
    Vector2 tiling{1, 1};

    // Each of `count` copies is moved by `step` and turned by `turn` about the object's origin, from the one before.
    // "mirrored" doubles them all across x.
    int32_t count = 1;
    Vector3 step;
    Vector3 turn;
    bool isMirrored = false;
};

// Gives a shape to the MeshRenderer on its object, or the nearest above. The mesh is made once, when the template is
// read; in the template's copies a Shape is an empty shell.
class Shape final : public Component {
public:
    void Declare(Settings& settings) override;
    std::unique_ptr<ShapeSettings> Take() { return std::move(m_settings); }

private:
    std::unique_ptr<ShapeSettings> m_settings;
};

}  // namespace VoEngine
