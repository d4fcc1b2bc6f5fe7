#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/scene/rectangle.h"

namespace VoEngine {

class Canvas;

// The base of components that work on their object's Rectangle. They add one if it has none.
class UIComponent : public Component {
public:
    Rectangle& GetRectangle() const;
};

// Something that a canvas draws in its object's rectangle, and that can be touched there.
// Settings: color, material, takesTouches.
class Graphic : public UIComponent {
public:
    // The value of Vertex::textured for which the texture is the one with all glyphs. So texts and pictures can follow
    // each other in one draw.
    static constexpr int8_t fromGlyphs = -127;

    const Color& GetColor() const { return m_color; }
    void SetColor(const Color& color);
    void SetAlpha(float alpha) { SetColor(m_color.WithAlpha(alpha)); }
    void SetTint(const Color& tint);  // a control's state, multiplied into all that the graphic draws

    // Null: the material that all plain graphics share.
    const std::shared_ptr<Material>& GetMaterial() const { return m_material; }
    void SetMaterial(std::shared_ptr<Material> material);

    // BuildMesh and the mesh effects run again before the next frame is drawn.
    void MarkMeshStale() { m_isMeshStale = true; }
    const Mesh& CurrentMesh();
    // How many pixels a unit of the canvas covers; 1 outside a canvas. The mesh is built anew when that changes.
    float PixelsPerUnit() const;

    void Declare(Settings& settings) override;

    bool mTakesTouches = true;

protected:
    // Fills the empty mesh in the object's own space, in GetColor.
    virtual void BuildMesh(Mesh& mesh) = 0;
    // Null if no vertex needs it. After a change, call MarkMeshStale.
    virtual const Texture* MainTexture() const { return nullptr; }
    // True: the canvas moves the mesh's origin to the nearest corner of a pixel.
    virtual bool SnapsToPixels() const { return false; }

    // A derived class that overrides these calls them too.
    void OnEnable() override;
    void OnDisable() override;
    void OnResized() override { MarkMeshStale(); }

private:
    friend Canvas;

    Color m_color{1, 1, 1, 1};
    Color m_tint{1, 1, 1, 1};
    std::shared_ptr<Material> m_material;
    Mesh m_mesh;
    bool m_isMeshStale = true;
    float m_builtForScale = 0;
    uint32_t m_version = 0;  // changes with whatever the canvas has taken from it
};

// Draws nothing, but can be touched.
class TouchArea : public Graphic {
    void BuildMesh(Mesh& /*mesh*/) override {}
};

// Changes the mesh of the Graphic on its object, each time that is built. Several run in their order on the object.
class MeshEffect : public UIComponent {
public:
    virtual void ModifyMesh(Mesh& mesh) = 0;
    void MarkMeshStale() const;  // after a change of the effect's settings

protected:
    // A derived class that overrides these calls them too.
    void OnEnable() override { MarkMeshStale(); }
    void OnDisable() override { MarkMeshStale(); }
};

// Adds a rectangle that shows the part `uv` of a texture.
void AddRectangle(Mesh& mesh, const Rect& place, const Rect& uv, Pixel color, int8_t textured = 127);
// Cuts such rectangles, four vertices each, down to what lies inside `clip`.
void ClipQuads(std::span<Vertex> vertices, const Rect& clip);

}  // namespace VoEngine
