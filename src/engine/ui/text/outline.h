#pragma once

#include "engine/ui/canvas/graphic.h"

namespace VoEngine {

// The base of effects that draw something in one colour beneath their graphic, and fade with it. An effect sees what
// those before it on the object have made, so the usual order is: one that recolours, Outline, Shadow. Settings: color.
class Underlay : public MeshEffect {
public:
    const Color& GetColor() const { return m_color; }
    void SetColor(const Color& color);

    void ModifyMesh(Mesh& mesh) final;
    void Declare(Settings& settings) override;

protected:
    // Appends triangles to the graphic's mesh. They are then moved beneath the others.
    virtual void AddBeneath(Mesh& mesh, Graphic& graphic) const = 0;
    // Appends the mesh's first vertices and indices once more, moved and in the effect's colour.
    void AddCopy(Mesh& mesh, size_t vertexCount, size_t indexCount, const Vector2& offset) const;

private:
    Color m_color{0, 0, 0, 1};
};

// A rim around each glyph of a text, or around the shape of another graphic. Settings: color, width.
class Outline final : public Underlay {
public:
    void Declare(Settings& settings) override;

private:
    void AddBeneath(Mesh& mesh, Graphic& graphic) const override;

    float m_width = 2;
};

// Settings: color, offset.
class Shadow final : public Underlay {
public:
    void Declare(Settings& settings) override;

private:
    void AddBeneath(Mesh& mesh, Graphic& graphic) const override;

    Vector2 m_offset{0, -2};
};

}  // namespace VoEngine
