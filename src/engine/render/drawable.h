#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/scene/component.h"

namespace VoEngine {

class Camera;

// A bit for each layer. As a setting it is a list of their names: layers="Role, Ball".
struct LayerMask {
    static LayerMask Of(std::initializer_list<std::string_view> names);  // unknown names add nothing
    bool Has(int layer) const { return (bits >> layer & 1) != 0; }
    void Declare(Settings& settings, std::string_view name);

    uint32_t bits = ~0u;
};

// What a camera sees. After all cameras comes one view without a camera, over the whole screen: its world is in pixels
// from the bottom left, and has no depth.
struct View {
    bool Sees(const Box& worldBounds) const;
    // How large it is drawn: from corner to corner, as a share of the view's height.
    float ShareOfHeight(const Box& worldBounds) const;
    float DistanceTo(const Vector3& point) const { return Dot(point - position, forward); }

    const Camera* camera = nullptr;
    LayerMask layers;
    Vector2 size;  // in pixels
    Matrix worldToClip{1};
    Vector3 position;
    Vector3 right = Axis3::right;
    Vector3 up = Axis3::up;
    Vector3 forward = Axis3::forward;
};

// Triangles to draw with one material. What it points to must stay as it is until the view is drawn.
struct Draw {
    static constexpr size_t jointLimit = 64;

    const Mesh* mesh = nullptr;
    uint32_t firstIndex = 0;
    uint32_t indexCount = UINT32_MAX;  // at most to the mesh's end
    const Material* material = nullptr;
    const Texture* texture = nullptr;  // in place of the material's "_MainTex"
    const Texture* glyphs = nullptr;   // "_GlyphTex"
    const Matrix* toWorld = nullptr;   // null: the vertices are in the world already
    std::span<const Matrix> joints;    // in place of toWorld: each vertex names its own
    std::optional<Rect> clip;          // in the view's pixels

    // Opaque things come first, by queue and from near to far. The others follow by sortingOrder, queue, and from far
    // to near. Draws that are equal in all that keep the order of their adding.
    int32_t queue = -1;  // -1: the material's
    int32_t sortingOrder = 0;
    float distance = 0;

    const Matrix* worldToProjector = nullptr;
    const Box* receiverBounds = nullptr;  // set if projectors may draw on it
    int layer = 0;                        // for them to choose by
};
using DrawList = std::vector<Draw>;

// Something that cameras draw, for as long as it is among Graphics::Drawables.
class Drawable {
public:
    virtual ~Drawable() = default;
    // Called for each view; it must not change the scene.
    virtual void AddDraws(const View& view, DrawList& draws) = 0;
};

// A component that draws with one material: a mesh, a line, particles. Settings: material, sortingOrder.
class Renderer : public Component, public Drawable {
public:
    // The material that it draws with. Others may use it too.
    const std::shared_ptr<Material>& SharedMaterial() const { return m_material; }
    void SetMaterial(std::shared_ptr<Material> material);
    // The same, but first replaced by a copy that only this renderer has, unless it is such a copy already. Null if
    // there is no material.
    const std::shared_ptr<Material>& OwnMaterial();

    void Declare(Settings& settings) override;

    int32_t mSortingOrder = 0;

protected:
    // A derived class that overrides these calls them too.
    void OnSettingsFilled() override;
    void OnEnable() override;
    void OnDisable() override;

    // Adds the mesh and the distance to `draw`, and appends it. Only called for views that see the object's layer.
    virtual void Complete(const View& view, Draw draw, DrawList& draws) = 0;

private:
    void AddDraws(const View& view, DrawList& draws) final;
    bool HasOwnMaterial() const;

    std::shared_ptr<Material> m_material;
    std::vector<std::weak_ptr<Material>> m_ownCopies;
    Roster<Drawable>::Place m_place;
};

}  // namespace VoEngine
