/*
 * Turns the graphics below a root canvas into one mesh and its draws, and finds the graphic under
 * a touch. The tree is walked into a flat list of entries in drawing order, each with a scope;
 * scopes chain to their parents and carry alpha, sorting order and mask. UpdateMesh writes changed
 * graphics in place, or has Assemble lay everything out anew if sizes, order, materials or
 * textures differ. AddDraws then hands out the batches, while HitAt reads the same list from its
 * end. A nested canvas takes part only as a scope of its root.
 */
#include "engine/ui/canvas/canvas.h"

#include "engine/assets/settings.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"

namespace VoEngine {

namespace {

bool IsUnder(const Ray& ray, const Rectangle& rectangle) {
    const std::optional<Vector2> point = rectangle.Meet(ray);
    return point && rectangle.LocalRect().Contains(*point);
}

}  // namespace

void CanvasGroup::Declare(Settings& settings) {
    settings.Add("alpha", mAlpha, Within{0, 1});
    settings.Add("blocksTouches", mBlocksTouches);
}

Vector2 CanvasScaler::SizeOn(const Vector2& screenSize) const {
    // With a reference of 1000 x 1000 on a screen of 2000 x 1000 the factors are 0.5 and 1. Width
    // gives 1000 x 500, Height 2000 x 1000. Both takes the larger factor, so the whole reference
    // fits. The clamp keeps a reference of 0 from making a canvas without size.
    const float byWidth = Clamp(mReference.x, 1.f, 1e5f) / screenSize.x;
    const float byHeight = Clamp(mReference.y, 1.f, 1e5f) / screenSize.y;
    if (mMatch == CanvasMatch::Both) return screenSize * std::max(byWidth, byHeight);
    return screenSize * (mMatch == CanvasMatch::Width ? byWidth : byHeight);
}

void CanvasScaler::Declare(Settings& settings) {
    settings.Add("reference", mReference);
    settings.Add("match", mMatch);
    settings.Add("scaleFactor", mScaleFactor);
}

// ---- The canvas and the screen

const Canvas& Canvas::Root() const {
    const Canvas* above = Object().Parent() ? Object().Parent()->GetAbove<Canvas>() : nullptr;
    return above ? above->Root() : *this;
}

Camera* Canvas::WorldCamera() const {
    const Canvas& root = Root();
    return root.mIsInWorld && !root.mCamera ? Camera::Main() : root.mCamera.Get();
}

void Canvas::Declare(Settings& settings) {
    settings.Add("camera", mCamera);
    settings.Add("distance", mDistance, Within{0.01, 1e6});
    settings.Add("inWorld", mIsInWorld);
    settings.Add("sortingOrder", mSortingOrder);
}

// What wakes below it finds the rectangles at their sizes.
void Canvas::OnWake() {
    FitToScreen();
}

void Canvas::OnEnable() {
    m_place.Join(TheCanvases().m_canvases, *this);
    m_drawablePlace.Join(TheGraphics().Drawables(), *this);
}

void Canvas::OnDisable() {
    m_place.Leave();
    m_drawablePlace.Leave();
    // UpdateMeshes no longer reaches this canvas, so its going must be counted here.
    ++TheCanvases().m_version;
}

void Canvas::FitToScreen() {
    if (mIsInWorld || !IsRoot()) return;
    SceneObject& object = Object();
    Camera* camera = mCamera.Get();
    const Vector2 screen = camera ? camera->PixelSize() : TheGraphics().ScreenSize();
    const CanvasScaler* scaler = object.Get<CanvasScaler>();
    const Vector2 size = scaler && scaler->IsEnabled() ? scaler->SizeOn(screen) : screen;
    m_pixelsPerUnit = screen.y / size.y;
    GetRectangle().SetPivot({0.5f, 0.5f});
    GetRectangle().SetSize(size);

    const auto setScale = [&](float scale) { object.SetLocalScale({scale, scale, scale}); };
    if (!camera) {
        object.SetPosition(XYZ(screen / 2));
        setScale(m_pixelsPerUnit);
    } else if (SceneObject& eye = camera->Object(); eye.IsInside(object)) {
        // A camera below the canvas would move along with it, so here the lens is fitted to the
        // canvas instead. A half height of 5 at a distance of 5 gives 45 degrees, and so a field
        // of view of 90. The far plane is only pushed out, never drawn in.
        const float halfHeight = size.y * object.Scale().y / 2;
        const float distance = Distance(eye.Position(), object.Position());
        camera->mLens.size = halfHeight;
        camera->mLens.fieldOfView = 2 * Degrees(std::atan2(halfHeight, distance));
        camera->mLens.farPlane = std::max(camera->mLens.farPlane, 2 * distance);
    } else {
        object.SetPosition(eye.Position() + eye.Forward() * mDistance);
        object.SetRotation(eye.Rotation());
        // The canvas fills the height of the view at mDistance: a half height of 5.4 and 1080
        // units give a scale of 0.01.
        setScale(2 * camera->mLens.HalfHeightAt(mDistance) / size.y);
    }
}

// ---- The list of graphics

void Canvas::ListGraphics() {
    // Entries and scopes point into the tree, so both are made anew when it has changed. HitAt
    // comes here as well, so m_mustAssemble stays set until the next UpdateMesh acts on it.
    if (std::exchange(m_listedVersion, Object().TreeVersion()) != Object().TreeVersion()) {
        m_scopes.assign(1, {.canvas = this});
        m_entries.clear();
        List(Object(), 0);
        m_mustAssemble = true;
    }
    FollowScopes();
}

void Canvas::List(const SceneObject& object, int scope) {
    const Canvas* canvas = object.Get<Canvas>();
    if (!object.IsActive() || (canvas && !canvas->IsEnabled())) return;
    // `scope` is this call's own copy: each opened scope becomes the parent of what follows in
    // this object and its children, but not of its siblings. A parent thus has a lower index than
    // its children, which FollowScopes counts on.
    const auto open = [&](Scope inner) {
        inner.parent = std::exchange(scope, static_cast<int>(m_scopes.size()));
        m_scopes.push_back(inner);
    };
    if (canvas) open({.canvas = canvas});
    object.ForEachRunning<CanvasGroup>([&](const CanvasGroup& group) { open({.group = &group}); });
    object.ForEachRunning<Graphic>(
        [&](Graphic& graphic) { m_entries.push_back({&graphic, scope, static_cast<uint32_t>(m_entries.size())}); });
    // Masks open after the graphics, so a mask clips the children but not the graphics of its own
    // object, while a group fades both.
    object.ForEachRunning<RectMask>([&](const RectMask& mask) { open({.mask = &mask}); });
    for (const auto& child : object.Children())
        List(*child, scope);
}

void Canvas::FollowScopes() {
    bool mustSort = m_mustAssemble;
    for (int index = 0; Scope & scope : m_scopes) {
        // The parent comes earlier in the list and is already up to date, so one pass is enough: a
        // group of 0.5 inside another of 0.5 gives 0.25. A nested canvas puts its own sorting
        // order in place of the outer one.
        const Scope outer = scope.parent < 0 ? Scope{} : m_scopes[scope.parent];
        const int32_t sortingOrder = scope.canvas ? scope.canvas->mSortingOrder : outer.sortingOrder;
        mustSort |= std::exchange(scope.sortingOrder, sortingOrder) != sortingOrder;
        scope.alpha = outer.alpha * (scope.group ? Clamp01(scope.group->mAlpha) : 1);
        scope.maskScope = scope.mask ? index : outer.maskScope;
        ++index;
    }
    if (!mustSort) return;
    // The sort isn't stable, so `number`, the place in the walk, keeps entries of equal sorting
    // order as they lie in the tree.
    std::ranges::sort(m_entries, {}, [this](const Entry& entry) {
        return std::pair(m_scopes[entry.scope].sortingOrder, entry.number);
    });
    m_mustAssemble = true;
}

// ---- The mesh

// A graphic that has changed but still takes the same room is written in place. Returns whether anything has changed.
bool Canvas::UpdateMesh() {
    ListGraphics();
    bool hasChanged = false;
    for (Entry& entry : m_entries) {
        Graphic& graphic = *entry.graphic;
        if (std::exchange(graphic.m_builtForScale, m_pixelsPerUnit) != m_pixelsPerUnit) graphic.MarkMeshStale();
        // Asked of every entry, even when all will be assembled, because Assemble and Write read
        // m_mesh directly.
        const Mesh& mesh = graphic.CurrentMesh();
        const float alpha = m_scopes[entry.scope].alpha;
        if (m_mustAssemble || (entry.version == graphic.m_version && entry.alpha == alpha &&
                               entry.placement == graphic.Object().PlacementVersion()))
            continue;
        hasChanged = true;
        // With another number of vertices or indices all later entries would have to move, and
        // another material or texture can split or join batches.
        m_mustAssemble = entry.vertexCount != mesh.mVertices.size() || entry.indexCount != mesh.mIndices.size() ||
                         entry.material != graphic.m_material.get() || entry.texture != graphic.MainTexture();
        if (!m_mustAssemble) Write(entry);
    }
    if (!std::exchange(m_mustAssemble, false)) return hasChanged;
    Assemble();
    return true;
}

void Canvas::Write(Entry& entry) {
    const Graphic& graphic = *entry.graphic;
    entry.version = graphic.m_version;
    entry.placement = graphic.Object().PlacementVersion();
    entry.alpha = m_scopes[entry.scope].alpha;

    const Matrix& toWorld = graphic.Object().LocalToWorld();
    // The whole graphic moves by one step, taken from its position, so its shape isn't bent.
    const Vector3 snap = graphic.SnapsToPixels() && !mIsInWorld ? WayToPixel(graphic.Object().Position()) : Vector3{};
    const Color tint = graphic.m_tint.WithAlpha(graphic.m_tint.a * entry.alpha);
    const bool isTinted = tint != Color{1, 1, 1, 1};
    for (size_t index = 0; index < entry.vertexCount; ++index) {
        Vertex& vertex = m_mesh.mVertices[entry.firstVertex + index] = graphic.m_mesh.mVertices[index];
        vertex.position = TransformPoint(toWorld, vertex.position) + snap;
        if (isTinted) vertex.color = Pixel::Of(vertex.color.ToColor() * tint);
    }
    // What can't be seen becomes triangles without area, which cost nothing to draw.
    const bool isSeen = tint.a > 0 && graphic.m_color.a > 0;
    // The number of indices stays the same, so a graphic can fade out and back in without a new
    // Assemble.
    for (size_t index = 0; index < entry.indexCount; ++index) {
        m_mesh.mIndices[entry.firstIndex + index] =
            static_cast<uint32_t>(entry.firstVertex) + (isSeen ? graphic.m_mesh.mIndices[index] : 0);
    }
    m_mesh.MarkChanged();
}

// From a point of the world to the nearest corner of a pixel. The root's rectangle is the screen.
Vector3 Canvas::WayToPixel(const Vector3& point) const {
    const Vector2 pixel = (XY(Object().ToLocal(point)) - GetRectangle().LocalRect().min) * m_pixelsPerUnit;
    const Vector2 way = Vector2{std::round(pixel.x), std::round(pixel.y)} - pixel;
    return TransformDirection(Object().LocalToWorld(), XYZ(way / m_pixelsPerUnit));
}

void Canvas::Assemble() {
    m_mesh.Clear();
    m_batches.clear();
    for (Entry& entry : m_entries) {
        const Graphic& graphic = *entry.graphic;
        entry.material = graphic.m_material.get();
        entry.texture = graphic.MainTexture();
        entry.firstVertex = m_mesh.mVertices.size();
        entry.firstIndex = m_mesh.mIndices.size();
        entry.vertexCount = graphic.m_mesh.mVertices.size();
        entry.indexCount = graphic.m_mesh.mIndices.size();
        m_mesh.mVertices.resize(entry.firstVertex + entry.vertexCount);
        m_mesh.mIndices.resize(entry.firstIndex + entry.indexCount);
        Write(entry);
        if (entry.indexCount == 0) continue;

        const auto stateOf = [this](const Entry& each) {
            return std::tuple(each.material, m_scopes[each.scope].sortingOrder, m_scopes[each.scope].maskScope);
        };
        // An entry without a texture joins any batch of the same state: plain, A, plain, A is one
        // draw, and a B after it opens a second. A batch points at its first entry, which holds
        // until m_entries is listed or sorted anew, and both of these force a new Assemble.
        if (m_batches.empty() || stateOf(*m_batches.back().first) != stateOf(entry) ||
            (entry.texture && m_batches.back().texture && m_batches.back().texture != entry.texture))
            m_batches.push_back({&entry, nullptr, 0});
        if (entry.texture) m_batches.back().texture = entry.texture;
        m_batches.back().indexCount += entry.indexCount;
    }
}

// The mesh is brought up to date once more, because a hook that ran since may have let go of a material or a texture.
void Canvas::AddDraws(const View& view, DrawList& draws) {
    // For a canvas on the screen two nulls match as well: a view without a camera draws the
    // canvases without one.
    const bool isSeen = mIsInWorld ? view.camera && view.layers.Has(Object().Layer()) : view.camera == mCamera.Get();
    if (!isSeen || !IsRoot()) return;
    TheCanvases().m_version += UpdateMesh();
    for (const Batch& batch : m_batches) {
        const Entry& first = *batch.first;
        draws.push_back({
            .mesh = &m_mesh,
            .firstIndex = static_cast<uint32_t>(first.firstIndex),
            .indexCount = static_cast<uint32_t>(batch.indexCount),
            .material = first.material ? first.material : TheCanvases().PlainMaterial(),
            .texture = batch.texture,
            .glyphs = TheCanvases().mGlyphs.get(),
            .clip = ClipOf(first.scope, view),
            .queue = RenderQueue::transparent,
            .sortingOrder = m_scopes[first.scope].sortingOrder,
            .distance = view.DistanceTo(Object().Position()),
        });
    }
}

std::optional<Rect> Canvas::ClipOf(int scope, const View& view) const {
    const int maskScope = scope < 0 ? -1 : m_scopes[scope].maskScope;
    if (maskScope < 0) return std::nullopt;
    std::optional<Box> box;
    // The clip is the upright box around the corners in pixels, so a turned mask clips more
    // loosely than its shape. An outer mask narrows it: 0 to 100 and 50 to 200 leave 50 to 100.
    // Without a camera the world is already measured in pixels.
    for (const Vector3& corner : m_scopes[maskScope].mask->GetRectangle().WorldCorners()) {
        const Vector3 pixel = view.camera ? view.camera->WorldToScreen(corner) : corner;
        if (!box) box = Box{pixel, {}};
        box->Include(pixel);
    }
    const Rect own{XY(box->Min()), XY(box->Size())};
    return Overlap(own, ClipOf(m_scopes[maskScope].parent, view).value_or(own));
}

// ---- Touches

Canvas::Hit Canvas::HitAt(const Vector2& screenPoint) {
    ListGraphics();
    const Ray ray = RayThrough(screenPoint, WorldCamera());
    for (auto entry = m_entries.rbegin(); entry != m_entries.rend(); ++entry)
        if (Reaches(ray, *entry)) return {entry->graphic, m_scopes[entry->scope].sortingOrder};
    return {};
}

bool Canvas::Reaches(const Ray& ray, const Entry& entry) const {
    const Graphic& graphic = *entry.graphic;
    if (!graphic.mTakesTouches || graphic.IsGone() || !IsUnder(ray, graphic.GetRectangle())) return false;
    // Every scope on the way up has a say: one group that doesn't block touches, or one mask that
    // the ray misses, is enough to refuse. Masks are tested by their own rectangle here, not by
    // the box of ClipOf.
    for (int index = entry.scope; index >= 0; index = m_scopes[index].parent) {
        const Scope& scope = m_scopes[index];
        if (scope.group && !scope.group->mBlocksTouches) return false;
        if (scope.mask && !IsUnder(ray, scope.mask->GetRectangle())) return false;
    }
    return true;
}

// ---- All canvases

void Canvases::FitToScreen() {
    m_canvases.ForEach([](Canvas& canvas) { canvas.FitToScreen(); });
}

void Canvases::UpdateMeshes() {
    m_canvases.ForEach([this](Canvas& canvas) { m_version += canvas.IsRoot() && canvas.UpdateMesh(); });
}

// What is drawn later lies on top: canvases without a camera, then those of later cameras.
Canvases::Hit Canvases::HitAt(const Vector2& screenPoint) {
    Hit best;
    std::tuple<bool, int32_t, int32_t> bestRank;
    m_canvases.ForEach([&](Canvas& canvas) {
        Camera* camera = canvas.WorldCamera();
        if (!canvas.IsRoot() || (camera ? !camera->IsRunning() || camera->mTarget : canvas.mIsInWorld)) return;
        const Canvas::Hit hit = canvas.HitAt(screenPoint);
        // Tuples compare from the left: no camera beats any camera, then mOrder decides, then the
        // sorting order. So a camera of order 5 with sorting order 0 beats one of order 1 with
        // 100. On a tie the canvas visited later wins.
        const std::tuple rank(!camera, camera ? camera->mOrder : 0, hit.sortingOrder);
        if (!hit.graphic || (best.graphic && rank < bestRank)) return;
        best = {hit.graphic, camera};
        bestRank = rank;
    });
    return best;
}

const Material* Canvases::PlainMaterial() {
    if (!m_plainMaterial)
        m_plainMaterial = std::make_shared<Material>(Engine::Instance().FindAsset<Shader>("Shaders/Screen"));
    return m_plainMaterial.get();
}

Ray RayThrough(const Vector2& screenPoint, const Camera* camera) {
    // Without a camera the world's x and y are pixels, so the ray runs straight along the forward
    // axis. It starts far back, to meet rectangles in front of z = 0 too.
    return camera ? camera->RayThrough(screenPoint) : Ray{XYZ(screenPoint, -1000), Axis3::forward};
}

std::optional<Vector2> ScreenToLocal(const Rectangle& rectangle, const Vector2& screenPoint, const Camera* camera) {
    return rectangle.Meet(RayThrough(screenPoint, camera));
}

}  // namespace VoEngine
