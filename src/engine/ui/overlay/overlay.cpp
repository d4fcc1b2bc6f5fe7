/*
 * Builds an overlay anew in each frame, from calls that both draw a control and return what the
 * player did with it. Update looks up the area under the pointer among those of the last frame,
 * empties the lists and lets the scene make its calls, which add items to draw and areas to press.
 * Presses fill m_grip between updates, and AddArea hands it to the control it belongs to.
 * BuildMesh then turns the items into one mesh, and AddDraws passes its batches on. Callers count
 * y from the top, while items and pointer events count it from the bottom.
 */
#include "engine/ui/overlay/overlay.h"

#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"

namespace VoEngine {

namespace {

namespace OverlayLook {
constexpr Color ground{0.04f, 0.05f, 0.08f, 0.86f};
constexpr Color face{0.19f, 0.22f, 0.29f, 1};
constexpr Color rim{0.36f, 0.4f, 0.5f, 1};
constexpr Color accent{0.2f, 0.45f, 0.95f, 1};
constexpr Color ink{0.95f, 0.96f, 1, 1};
constexpr float knobWidth = 12;
constexpr float trackHeight = 4;
constexpr float barWidth = 14;
constexpr float padding = 6;
}  // namespace OverlayLook

// From the top left to the bottom left, or back.
Vector2 UpsideDown(const Vector2& point) {
    return {point.x, TheGraphics().ScreenSize().y - point.y};
}

Rect UpsideDown(const Rect& rect) {
    // The lower edge becomes the new minimum: on a screen 1080 high, a rectangle from y 100 to 150
    // begins at 930.
    return {UpsideDown(Vector2{rect.min.x, rect.Max().y}), rect.size};
}

Rect InsetBy(const Rect& rect, const Vector2& margin) {
    return {rect.min + margin, rect.size - margin * 2};
}

std::string_view WithoutLineEnds(std::string_view line) {
    // A line of nothing but line ends is cut to nothing by the minimum. Below, npos + 1 wraps to 0
    // and leaves it empty.
    line.remove_prefix(std::min(line.find_first_not_of("\r\n"), line.size()));
    return line.substr(0, line.find_last_not_of("\r\n") + 1);
}

}  // namespace

Overlay::Overlay() {
    m_place.Join(TheGraphics().Drawables(), *this);
}

// ---- What is only shown

void Overlay::Stretch(const Rect& place, std::shared_ptr<const Texture> texture, const Color& tint, int32_t depth) {
    if (!texture || tint.a <= 0) return;
    // The items are sorted by falling depth, and this finds the place behind all of equal depth,
    // so equals are drawn in the order of the calls. Controls have depth 0: a texture with a
    // positive depth lies under them, one with a negative depth over them.
    const auto behind = std::ranges::upper_bound(m_items, depth, std::greater(), &Item::depth);
    m_items.insert(behind, {Item::Fill, UpsideDown(place), tint, std::move(texture), depth});
}

void Overlay::Line(const Vector3& from, const Vector3& to, const Camera* camera, const Color& color) {
    const Vector3 start = camera ? camera->WorldToScreen(from) : from;
    const Vector3 end = camera ? camera->WorldToScreen(to) : to;
    // A point at or behind the camera has no usable place on the screen, so the whole line is left
    // out if either end is there.
    if (camera && std::min(start.z, end.z) <= 0) return;
    // A stroke keeps its start as the corner and the way to its end as the size, which may be
    // negative. Max() is then the end.
    Add(Item::Stroke, {}, color).place = {XY(start), XY(end - start)};
}

void Overlay::Label(const Rect& place, std::string_view text, float fontSize) {
    AddWords(place, text, fontSize, {0, 0});
}

void Overlay::Panel(const Rect& place) {
    // The area makes the panel take presses on its bare parts. Call it before the controls that
    // lie on it, because later areas win.
    AddArea(place);
    Add(Item::Fill, place, OverlayLook::ground);
}

// The items are kept in the order of drawing.
Overlay::Item& Overlay::Add(Item::Kind kind, const Rect& place, const Color& color) {
    // Callers finish with the returned item before they add another, since an insertion can move
    // the items.
    const auto behind = std::ranges::upper_bound(m_items, 0, std::greater(), &Item::depth);
    return *m_items.insert(behind, {kind, UpsideDown(place), color});
}

void Overlay::AddWords(const Rect& place, std::string_view text, float fontSize, const Vector2& alignment,
                       const std::optional<Rect>& clip) {
    // Typesetters are used again in each frame, so there are only as many as the fullest frame
    // needed. An item keeps the number of its typesetter, which stays right when the list grows.
    if (m_usedTypesetters == m_typesetters.size()) m_typesetters.emplace_back();
    Item& item = Add(Item::Words, place, OverlayLook::ink);
    item.typesetter = m_usedTypesetters++;
    if (clip) item.clip = UpsideDown(*clip);
    Typesetter& typesetter = m_typesetters[item.typesetter];
    typesetter.Set(text, {.size = fontSize, .alignment = alignment, .overflow = Overflow::Shrink, .hasMarkup = true});
    typesetter.Place(item.place);
}

// ---- What is operated

bool Overlay::Button(const Rect& place, std::string_view caption) {
    return AddButton(place, caption, false);
}

bool Overlay::AddButton(const Rect& place, std::string_view caption, bool isChosen) {
    const auto [isHovered, grip] = AddArea(place);
    // A press that has moved off the button no longer counts, so letting go elsewhere does not
    // click.
    const bool isPressed = grip && place.Contains(grip->point);
    const Color face = isChosen ? OverlayLook::accent : OverlayLook::face;
    Add(Item::Fill, place, isChosen ? face : OverlayLook::rim);
    // The factor also changes the alpha, which is therefore set back to 1.
    Add(Item::Fill, InsetBy(place, {1, 1}), (face * (isPressed ? 0.7f : isHovered ? 1.25f : 1)).WithAlpha(1));
    AddWords(InsetBy(place, {OverlayLook::padding, 1}), caption, plainFontSize, {0.5f, 0.5f});
    // mayClick can be set only by the release, and Update drops a released grip after the controls
    // have run, so a click is reported in one frame.
    return isPressed && grip->mayClick;
}

float Overlay::Slider(const Rect& place, float value, float least, float most) {
    using namespace OverlayLook;
    // The track is shorter than the place by half a knob at each end, so the knob stays inside. A
    // place 200 wide has a track of 188 that begins at 6.
    const Rect track = InsetBy(place, Vector2{knobWidth, place.size.y - trackHeight} / 2);
    // From 0 to 10 on a track of 188, a pointer 47 units along it gives 2.5.
    if (const Grip* grip = AddArea(place).grip) value = Lerp(least, most, (grip->point.x - track.min.x) / track.size.x);
    const float filled = Clamp01((value - least) / (most - least)) * track.size.x;
    const float knobHeight = std::min(place.size.y, 20.f);
    Add(Item::Fill, track, rim);
    Add(Item::Fill, {track.min, {filled, trackHeight}}, accent);
    // The knob's left edge starts at the place and not at the track, which puts its middle at the
    // end of the filled part.
    Add(Item::Fill, {{place.min.x + filled, place.Center().y - knobHeight / 2}, {knobWidth, knobHeight}}, ink);
    return value;
}

int Overlay::Choice(const Rect& place, int chosen, std::span<const std::string_view> captions, int perRow) {
    constexpr Vector2 gap{4, 4};
    const int count = static_cast<int>(captions.size());
    const int columns = Clamp(perRow, 1, count);
    const int rows = (count + columns - 1) / columns;
    // The buttons compare with the choice as it was handed in, so a click halfway through the row
    // does not light up two of them.
    const int before = chosen;
    for (int index = 0; index < count; ++index) {
        // One gap more than the place is divided up, and each button gives one back. Three columns
        // in 200 units step by 68 and are 64 wide, and the last ends at 200.
        const Vector2 step{(place.size.x + gap.x) / static_cast<float>(columns),
                           (place.size.y + gap.y) / static_cast<float>(rows)};
        const auto [row, column] = std::div(index, columns);
        const Vector2 corner = place.min + Scaled(step, {static_cast<float>(column), static_cast<float>(row)});
        if (AddButton({corner, step - gap}, captions[index], index == before)) chosen = index;
    }
    return chosen;
}

// Only the lines in view are set, so a log of any length costs the same.
float Overlay::ScrollView(Rect place, float position, std::span<const std::string> lines, float lineHeight,
                          float fontSize) {
    using namespace OverlayLook;
    lineHeight = std::max(1.f, lineHeight);
    const float height = lineHeight * static_cast<float>(lines.size());
    // A view with few lines shrinks to them. Nothing is hidden then, and no knob is drawn.
    place.size.y = std::min(place.size.y, height);
    const float hidden = height - place.size.y;
    const Rect bar{{place.Max().x - barWidth, place.min.y}, {barWidth, place.size.y}};
    // The knob has the same share of the bar as the view has of the text: 200 units of 1000 give a
    // knob of 40. The lower limit keeps it large enough to see in a long text.
    const float knobHeight = Clamp(place.size.y * place.size.y / height, 2 * barWidth, place.size.y);
    const float way = bar.size.y - knobHeight;

    const auto [isHovered, grip] = AddArea(place);
    if (isHovered) position -= TheInput().Wheel().y * 3 * lineHeight;
    // Where the press began decides, so a drag from the bar goes on moving the bar when the
    // pointer leaves it. The knob's middle goes to the pointer: with 800 units hidden, a knob of
    // 40 and a way of 160, a pointer 100 below the top gives 80 / 160 * 800 = 400.
    if (grip && bar.Contains(grip->start))
        position = (grip->point.y - bar.min.y - knobHeight / 2) / way * hidden;
    else if (grip)
        position -= grip->point.y - grip->before.y;
    position = Clamp(position, 0.f, hidden);

    Add(Item::Fill, place, ground);
    if (hidden > 0) {
        const Rect knob{{bar.min.x, bar.min.y + position / hidden * way}, {barWidth, knobHeight}};
        Add(Item::Fill, InsetBy(knob, {3, 3}), rim);
    }
    for (auto index = static_cast<size_t>(position / lineHeight); index < lines.size(); ++index) {
        const float top = place.min.y + static_cast<float>(index) * lineHeight - position;
        if (!(top < place.Max().y)) break;
        AddWords({{place.min.x + padding, top}, {place.size.x - padding - barWidth, lineHeight}},
                 WithoutLineEnds(lines[index]), fontSize, {0, 0.5f}, place);
    }
    return position;
}

// ---- Presses

Overlay::AreaState Overlay::AddArea(const Rect& place) {
    // A control is known only by its turn in the frame and its place. Both have to match the grip,
    // so when the calls change during a press, another control does not inherit it.
    const size_t number = m_areas.size();
    m_areas.push_back(place);
    const bool isGripped = m_grip && m_grip->area == number && m_grip->place == place;
    return {m_hovered == number, isGripped ? &*m_grip : nullptr};
}

std::optional<size_t> Overlay::AreaAt(const Vector2& screenPoint) const {
    // Searches from the last area back, because what is added later is drawn on top.
    for (size_t number = m_areas.size(); number-- > 0;)
        if (m_areas[number].Contains(UpsideDown(screenPoint))) return number;
    return std::nullopt;
}

// One pointer at a time operates the overlay. The mouse's right and middle buttons do nothing on it.
bool Overlay::TakePress(int32_t pointerID, const Vector2& screenPoint) {
    const std::optional<size_t> area = AreaAt(screenPoint);
    const Vector2 point = UpsideDown(screenPoint);
    // The point, its start and the one before begin as the same, so the first frame of a drag
    // moves nothing by itself.
    if (area && pointerID >= -1 && (!m_grip || m_grip->isReleased))
        m_grip = Grip{pointerID, *area, m_areas[*area], point, point, point};
    // True wherever an area lies, also for a press that gets no grip, so the caller can tell that
    // the overlay was hit.
    return area.has_value();
}

void Overlay::MovePointer(int32_t pointerID, const Vector2& screenPoint) {
    // After the release the point stays put, and the button judges the click by where the pointer
    // was let go.
    if (m_grip && m_grip->pointerID == pointerID && !m_grip->isReleased) m_grip->point = UpsideDown(screenPoint);
}

void Overlay::ReleasePointer(int32_t pointerID, bool mayClick) {
    // Only the first release counts. The grip is kept for now, so that the next update can still
    // show it to its control.
    if (m_grip && m_grip->pointerID == pointerID && !std::exchange(m_grip->isReleased, true))
        m_grip->mayClick = mayClick;
}

// ---- The frame

void Overlay::Update() {
    // Has to come before the areas are cleared. The numbers still fit as long as the scene makes
    // the same calls again.
    m_hovered = AreaAt(TheInput().PointerPosition());
    m_items.clear();
    m_areas.clear();
    m_usedTypesetters = 0;
    TheScene().DrawOverlay(*this);
    // Set after the controls have run, so that they see the whole movement between two updates.
    // Dropping the grip also waits until then, or a press and release within one frame would be
    // lost.
    if (m_grip) m_grip->before = m_grip->point;
    if (m_grip && m_grip->isReleased) m_grip.reset();
    BuildMesh();
}

void Overlay::BuildMesh() {
    m_mesh.Clear();
    m_batches.clear();
    for (const Item& item : m_items) {
        const Texture* texture = item.texture.get();
        // A new batch begins only when a second texture comes up. Items without one join any
        // batch: a fill, texture A and a label share one, and texture B then starts the next. It
        // has to be opened before the item's indices are added, since it begins at the current
        // end.
        if (m_batches.empty() || (texture && m_batches.back().texture && m_batches.back().texture != texture))
            m_batches.push_back({nullptr, static_cast<uint32_t>(m_mesh.mIndices.size()), 0});
        AddToMesh(item);
        Batch& batch = m_batches.back();
        if (texture) batch.texture = texture;
        batch.indexCount = static_cast<uint32_t>(m_mesh.mIndices.size()) - batch.firstIndex;
    }
}

void Overlay::AddToMesh(const Item& item) {
    const Pixel color = Pixel::Of(item.color);
    if (item.kind == Item::Fill) {
        AddRectangle(m_mesh, item.place, {{0, 0}, {1, 1}}, color, item.texture ? 127 : 0);
    } else if (item.kind == Item::Stroke) {
        // A unit vector across the line, so a stroke is two units wide in any direction: for a way
        // of (30, 40) it is (-0.8, 0.6).
        const Vector3 side = Normalized(Vector3{-item.place.size.y, item.place.size.x, 0});
        const auto corner = [&](const Vector2& end, float sign) {
            return Vertex{.position = XYZ(end) + side * sign, .color = color, .textured = 0};
        };
        m_mesh.AddQuad(corner(item.place.min, -1), corner(item.place.min, 1), corner(item.place.Max(), 1),
                       corner(item.place.Max(), -1));
    } else {
        // The dark rim keeps a label readable on any scene.
        const size_t first = m_mesh.mVertices.size();
        m_typesetters[item.typesetter].AddGlyphs(m_mesh, 1, OverlayLook::ground.WithAlpha(0.55f), 1);
        m_typesetters[item.typesetter].AddGlyphs(m_mesh, 1, item.color);
        if (item.clip) ClipQuads(std::span(m_mesh.mVertices).subspan(first), *item.clip);
    }
}

void Overlay::AddDraws(const View& view, DrawList& draws) {
    // Drawn only in a view without a camera, so that the views of the scene's cameras do not
    // repeat it.
    if (view.camera) return;
    for (const Batch& batch : m_batches) {
        // The draws point to the mesh and do not copy it, so it must not be rebuilt until they are
        // carried out.
        draws.push_back({.mesh = &m_mesh,
                         .firstIndex = batch.firstIndex,
                         .indexCount = batch.indexCount,
                         .material = TheCanvases().PlainMaterial(),
                         .texture = batch.texture,
                         .glyphs = TheCanvases().mGlyphs.get(),
                         .queue = INT32_MAX,
                         .sortingOrder = INT32_MAX});
    }
}

}  // namespace VoEngine
