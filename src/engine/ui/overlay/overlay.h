#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/drawable.h"
#include "engine/ui/text/typesetter.h"

namespace VoEngine {

// Draws above everything else, for developers' tools and for fades. Nothing stays: a component says anew in each frame
// what it shows, and learns in the same call what the player has done with it.
//
//     void OnOverlay(Overlay& overlay) override {
//         if (overlay.Button({{10, 10}, {100, 40}}, "Reset")) m_speed = 1;
//         m_speed = overlay.Slider({{10, 60}, {300, 30}}, m_speed, 0, 10);
//     }
//
// Places are in pixels from the top left. Later things cover earlier ones. Texts may have Markup, and shrink to fit. A
// press on a panel, button, slider or scroll view reaches nothing beneath it; all else lets presses through.
class Overlay final : private Drawable {
public:
    static constexpr float plainFontSize = 15;

    Overlay();

    // Greater depths lie farther back; all other things have depth 0.
    void Stretch(const Rect& place, std::shared_ptr<const Texture> texture, const Color& tint = {1, 1, 1, 1},
                 int32_t depth = 0);
    // Between two points of the world, as the camera sees them. Without one, the world is that of a canvas without one.
    void Line(const Vector3& from, const Vector3& to, const Camera* camera, const Color& color);
    void Label(const Rect& place, std::string_view text, float fontSize = plainFontSize);
    void Panel(const Rect& place);  // a dark ground for what follows

    bool Button(const Rect& place, std::string_view caption);  // true in the frame of a click
    float Slider(const Rect& place, float value, float least, float most);
    // Fills the place with a button for each caption, and returns the index of the one that is chosen now.
    int Choice(const Rect& place, int chosen, std::span<const std::string_view> captions, int perRow);
    // A label for each line, moved by wheel, drag or bar. The view is no higher than its lines. `position` is how many
    // pixels of them are hidden at the top, and the new one is returned.
    float ScrollView(Rect place, float position, std::span<const std::string> lines, float lineHeight, float fontSize);

    // ---- For the engine. Screen points are pixels from the bottom left, as everywhere else.

    void Update();  // calls the components
    void BuildMesh();
    bool Covers(const Vector2& screenPoint) const { return AreaAt(screenPoint).has_value(); }
    bool TakePress(int32_t pointerID, const Vector2& screenPoint);  // false if it isn't on the overlay
    void MovePointer(int32_t pointerID, const Vector2& screenPoint);
    void ReleasePointer(int32_t pointerID, bool mayClick);

private:
    // A line, a text or a filled rectangle, in screen points.
    struct Item {
        enum Kind { Fill, Stroke, Words } kind = Fill;
        Rect place;  // a line goes from its min to its Max
        Color color;
        std::shared_ptr<const Texture> texture;
        int32_t depth = 0;
        size_t typesetter = 0;
        std::optional<Rect> clip;
    };
    // The press on an area. The next frame knows the area again by its number and its place.
    struct Grip {
        int32_t pointerID;
        size_t area;
        Rect place;
        Vector2 start;  // these three are from the top left
        Vector2 before;
        Vector2 point;
        bool isReleased = false;
        bool mayClick = false;
    };
    struct AreaState {
        bool isHovered;
        const Grip* grip;  // null unless it is pressed
    };
    struct Batch {
        const Texture* texture;
        uint32_t firstIndex;
        uint32_t indexCount;
    };

    void AddDraws(const View& view, DrawList& draws) override;

    Item& Add(Item::Kind kind, const Rect& place, const Color& color);
    void AddWords(const Rect& place, std::string_view text, float fontSize, const Vector2& alignment,
                  const std::optional<Rect>& clip = {});
    AreaState AddArea(const Rect& place);
    std::optional<size_t> AreaAt(const Vector2& screenPoint) const;
    bool AddButton(const Rect& place, std::string_view caption, bool isChosen);
    void AddToMesh(const Item& item);

    std::vector<Item> m_items;
    std::vector<Typesetter> m_typesetters;  // each mostly gets the text that it had in the frame before
    size_t m_usedTypesetters = 0;
    std::vector<Rect> m_areas;  // what takes presses
    std::optional<size_t> m_hovered;
    std::optional<Grip> m_grip;
    Mesh m_mesh;
    std::vector<Batch> m_batches;
    Roster<Drawable>::Place m_place;
};

Overlay& TheOverlay();  // the running Engine's

}  // namespace VoEngine
