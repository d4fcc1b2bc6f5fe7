#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/render/camera.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/canvas/sprite.h"

namespace VoEngine {

// Makes all graphics on its object and below more transparent, and may let touches pass through them.
// Settings: alpha, blocksTouches.
class CanvasGroup final : public Component {
public:
    void Declare(Settings& settings) override;

    float mAlpha = 1;
    bool mBlocksTouches = true;
};

// Graphics below it show, and take touches, only inside its rectangle.
class RectMask final : public UIComponent {};

// Which sides of the reference resolution a canvas keeps. Both: it grows on one side, so that all of it is shown.
enum class CanvasMatch { Width, Height, Both };

// Gives the root canvas on its object a size in units that doesn't depend on the screen's pixels. Without one, a unit
// is a pixel. Settings: reference, match, scaleFactor.
class CanvasScaler final : public Component {
public:
    Vector2 SizeOn(const Vector2& screenSize) const;
    void Declare(Settings& settings) override;

    Vector2 mReference{2048, 1152};
    CanvasMatch mMatch = CanvasMatch::Width;
    float mScaleFactor = 1;  // only a setting for others to read
};

// Draws the graphics on its object and below, each on top of those before it in the hierarchy. The root canvas, the one
// with none above it, keeps its rectangle over the whole screen:
// - without a camera, it is drawn last, and its world is the screen's pixels;
// - a camera below it gets the lens that just shows it;
// - it follows any other camera at `distance`;
// - with inWorld="true" it stays as it is, and all cameras see it.
// A canvas below the root only gives its graphics another sortingOrder.
//
// Settings: camera, distance, inWorld, sortingOrder.
class Canvas final : public UIComponent, private Drawable {
public:
    struct Hit {
        Graphic* graphic = nullptr;
        int32_t sortingOrder = 0;
    };

    const Canvas& Root() const;
    Camera* WorldCamera() const;  // the root's; the main camera for one in the world that names none
    float PixelsPerUnit() const { return m_pixelsPerUnit; }

    void Declare(Settings& settings) override;

    Handle<Camera> mCamera;
    float mDistance = 100;
    bool mIsInWorld = false;
    int32_t mSortingOrder = 0;

private:
    friend class Canvases;

    // A CanvasGroup, RectMask or Canvas, with what follows from it and those above it.
    struct Scope {
        int parent = -1;
        const CanvasGroup* group = nullptr;
        const RectMask* mask = nullptr;
        const Canvas* canvas = nullptr;
        float alpha = 1;
        int32_t sortingOrder = 0;
        int maskScope = -1;  // the nearest with a mask
    };
    // A graphic, and what of it stands in m_mesh.
    struct Entry {
        Graphic* graphic;
        int scope;
        uint32_t number;  // in the hierarchy
        uint32_t version = 0;
        uint32_t placement = 0;
        float alpha = 0;
        size_t firstVertex = 0;
        size_t vertexCount = 0;
        size_t firstIndex = 0;
        size_t indexCount = 0;
        const Material* material = nullptr;
        const Texture* texture = nullptr;
    };
    // Entries that follow each other and need only one draw.
    struct Batch {
        const Entry* first;
        const Texture* texture;
        size_t indexCount;
    };

    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;
    void AddDraws(const View& view, DrawList& draws) override;

    bool IsRoot() const { return &Root() == this; }
    void FitToScreen();
    void ListGraphics();
    void List(const SceneObject& object, int scope);
    void FollowScopes();
    bool UpdateMesh();
    void Write(Entry& entry);
    Vector3 WayToPixel(const Vector3& point) const;
    void Assemble();
    std::optional<Rect> ClipOf(int scope, const View& view) const;
    Hit HitAt(const Vector2& screenPoint);
    bool Reaches(const Ray& ray, const Entry& entry) const;

    float m_pixelsPerUnit = 1;
    std::optional<uint32_t> m_listedVersion;
    std::vector<Scope> m_scopes;
    std::vector<Entry> m_entries;  // in the order of drawing
    bool m_mustAssemble = true;
    Mesh m_mesh;
    std::vector<Batch> m_batches;
    Roster<Canvas>::Place m_place;
    Roster<Drawable>::Place m_drawablePlace;
};

// All canvases that run.
class Canvases {
public:
    struct Hit {
        Graphic* graphic = nullptr;
        Camera* camera = nullptr;
    };

    void FitToScreen();
    void UpdateMeshes();
    Hit HitAt(const Vector2& screenPoint);          // the topmost graphic that takes touches
    uint32_t Version() const { return m_version; }  // changes whenever a hit may have

    // For graphics without a material of their own.
    const Material* PlainMaterial();

    SpriteSheet mSpriteSheet;
    std::shared_ptr<Texture> mGlyphs;  // see Graphic::fromGlyphs

private:
    friend Canvas;

    Roster<Canvas> m_canvases;
    std::shared_ptr<Material> m_plainMaterial;
    uint32_t m_version = 0;
};

Canvases& TheCanvases();  // the running Engine's

// The ray under a screen point. Without a camera, pixels count as world units.
Ray RayThrough(const Vector2& screenPoint, const Camera* camera);
// The point under a screen point in the rectangle's own space. Nothing if the ray misses its plane.
std::optional<Vector2> ScreenToLocal(const Rectangle& rectangle, const Vector2& screenPoint, const Camera* camera);

}  // namespace VoEngine
