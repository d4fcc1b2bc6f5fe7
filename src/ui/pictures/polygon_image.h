#pragma once

#include <vector>

#include "engine/ui/canvas/graphic.h"

// Pictures that are cut to an outline, such as a portrait in a shield.

namespace VoUI {

using namespace VoEngine;

// The outline, in its object's own space. When it wakes it becomes the mask of the active pictures below it.
// Settings: vertices, triangles (three indices each).
class MeshMask final : public Component {
public:
    void Declare(Settings& settings) override;

    std::vector<Vector2> vertices;
    std::vector<uint32_t> triangles;

private:
    void OnWake() override;
};

// Replaces the rectangle of its graphic by the mask's outline, and keeps the picture undistorted. Without a mask
// nothing is shown. With isRebuildMeshMask the outline is first cut to the rectangle. Settings: mask,
// isRebuildMeshMask.
class PolygonImage : public MeshEffect {
public:
    void ModifyMesh(Mesh& mesh) override;
    void Declare(Settings& settings) override;

    Handle<MeshMask> mask;
    bool isRebuildMeshMask = false;

protected:
    virtual std::optional<Rect> ShownUV() const = 0;  // nothing without a picture
    virtual Vector2 Stretch() const { return {1, 1}; }

private:
    void OnFrame() override;

    Matrix m_lastPlacement{1};
};

// For an Image. The outline was drawn for a rectangle of normalSize, and stretches with it; 0 on an axis doesn't.
// Settings: those of PolygonImage, and normalSize.
class MeshImage final : public PolygonImage {
public:
    void Declare(Settings& settings) override;

private:
    std::optional<Rect> ShownUV() const override;
    Vector2 Stretch() const override;

    Vector2 normalSize;
};

// For a RawImage.
class MeshRawImage final : public PolygonImage {
    std::optional<Rect> ShownUV() const override;
};

}  // namespace VoUI
