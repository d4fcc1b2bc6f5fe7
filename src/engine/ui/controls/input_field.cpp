/*
 * Edits one line of text, kept as decoded characters with a caret index, from typing, pasting,
 * keys and an input method. Edits pass through Replace, which cleans and cuts the new text, moves
 * the caret, has Show refresh the label and then tells the listeners. The composition is only
 * inserted into what the label shows. When the label's mesh is built, Caret hands it to Decorate,
 * which scrolls the text and draws the caret. Selection starts SDL's text input, and StopEditing
 * ends it.
 */
#include "engine/ui/controls/input_field.h"

#include <SDL_clipboard.h>

#include "engine/assets/settings.h"
#include "engine/input/input.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/text/characters.h"

namespace VoEngine {

namespace {

constexpr double caretBlinkSeconds = 1;

// Line ends and tabs become blanks, and other control characters are dropped.
std::u32string AsOneLine(std::string_view text) {
    std::u32string characters;
    DecodeText(text, characters);
    std::ranges::replace(characters, U'\n', U' ');
    std::ranges::replace(characters, U'\t', U' ');
    // Comes after the replacing, as line ends and tabs are control characters too: a tab between
    // two letters must become a blank, not vanish.
    std::erase_if(characters, IsControlCharacter);
    return characters;
}

}  // namespace

// Sits on the label's object. Scrolling and the caret are done in the label's mesh, so a field needs no mask and no
// draw of its own.
class InputField::Caret final : public MeshEffect {
public:
    void ModifyMesh(Mesh& mesh) override {
        if (mField && mField->m_label) mField->Decorate(mesh);
    }

    Handle<InputField> mField;
};

// ---- The text

std::string InputField::GetText() const {
    return EncodeText(m_characters);
}

void InputField::SetText(std::string_view text) {
    if (text != GetText()) Replace(0, m_characters.size(), text);
}

void InputField::SetLimit(int32_t characters) {
    m_limit = Clamp(characters, 1, largestLimit);
    // Replacing the text by itself puts it through the cutting in Replace, and the listeners hear
    // of it.
    if (std::ssize(m_characters) > m_limit) Replace(0, m_characters.size(), GetText());
}

void InputField::Declare(Settings& settings) {
    Control::Declare(settings);
    settings.Add("label", m_label);
    settings.Require("label");
    settings.Add("placeholder", m_placeholder);
    settings.Add("limit", m_limit, Within{1, largestLimit});
    if (const auto text = settings.Shorthand<std::string>("text")) m_characters = AsOneLine(*text);
    settings.Expect(std::ssize(m_characters) <= m_limit, "text", "a text within the limit");
    settings.AddDerived(m_characters);
}

// What doesn't fit under the limit is cut off, but never between a letter and its accent.
void InputField::Replace(size_t first, size_t end, std::string_view text) {
    const std::u32string added = AsOneLine(text);
    // The room is the limit less what stays: with a limit of 10 and three of 8 characters
    // replaced, 10 - (8 - 3) = 5. What stays must not exceed the limit, or this unsigned
    // subtraction wraps round.
    size_t count = std::min(added.size(), m_limit - (m_characters.size() - (end - first)));
    while (count > 0 && count < added.size() && JoinsPrevious(added[count]))
        --count;
    const bool hasChanged = m_characters.compare(first, end - first, added, 0, count) != 0;
    m_characters.replace(first, end - first, added, 0, count);
    MoveCaret(first + count);
    // Comes last, when text, caret and label agree, because a listener may call SetText itself.
    if (hasChanged) mOnChanged(GetText());
}

// ---- Editing

void InputField::OnSelect() {
    Control::OnSelect();
    if (!IsUsable()) return;
    m_isEditing = true;
    PlaceInputMethod();
    SDL_StartTextInput();
    MoveCaret(m_characters.size());
}

void InputField::OnDeselect() {
    Control::OnDeselect();
    if (!m_isEditing) return;
    StopEditing();
    mOnEndEdit(GetText());
}

void InputField::StopEditing() {
    // Both OnDeselect and OnDisable come here. SDL's text input is shared by the whole program, so
    // a field that isn't editing must not stop it.
    if (!std::exchange(m_isEditing, false)) return;
    SDL_StopTextInput();
    m_composition.clear();
    Show();
}

void InputField::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    if (!Answers(event) || !m_label || !m_composition.empty()) return;
    if (!m_isEditing) OnSelect();  // it was selected while it was not usable
    const std::optional<Vector2> point =
        ScreenToLocal(m_label->GetRectangle(), event.position, event.pressCamera.Get());
    // The mesh is drawn m_scroll to the left of the typeset places: a press at 30 in a text
    // scrolled by 100 means 130.
    if (point) MoveCaret(PlaceNear(point->x + m_scroll));
}

// The place for the caret that is nearest to `x` in the label, or of those to its left (-1) or right (1).
size_t InputField::PlaceNear(float x, int direction) const {
    const Typesetter& typeset = m_label->Typeset();
    size_t nearest = m_caret;
    float least = std::numeric_limits<float>::infinity();
    // Walking by StepFrom skips the places between a letter and its accent. The composition must
    // be empty, or the label's indices wouldn't be those of m_characters. If nothing lies in the
    // direction, the caret's own place is returned.
    for (size_t index = 0;; index = StepFrom(index, 1)) {
        const float way = typeset.CaretAt(index).min.x - x;
        if (std::abs(way) <= least && (direction == 0 || way * static_cast<float>(direction) > 0)) {
            nearest = index;
            least = std::abs(way);
        }
        if (index == m_characters.size()) return nearest;
    }
}

// During a composition the keys are the input method's.
bool InputField::OnKey(const SDL_Keysym& key) {
    if (!TakesTyping() || !m_composition.empty()) return TakesTyping();
    switch (key.scancode) {
        case SDL_SCANCODE_LEFT:
        case SDL_SCANCODE_RIGHT:
            if (m_label)
                MoveCaret(
                    PlaceNear(m_label->Typeset().CaretAt(m_caret).min.x, key.scancode == SDL_SCANCODE_LEFT ? -1 : 1));
            break;
        case SDL_SCANCODE_HOME:
        case SDL_SCANCODE_END:
            MoveCaret(key.scancode == SDL_SCANCODE_HOME ? 0 : m_characters.size());
            break;
        case SDL_SCANCODE_BACKSPACE:
            Replace(StepFrom(m_caret, -1), m_caret, {});
            break;
        case SDL_SCANCODE_DELETE:
            Replace(m_caret, StepFrom(m_caret, 1), {});
            break;
        case SDL_SCANCODE_RETURN:
        case SDL_SCANCODE_KP_ENTER:
            TheInput().Select(nullptr);
            mOnSubmit();
            break;
        case SDL_SCANCODE_ESCAPE:
            TheInput().Select(nullptr);
            break;
        default:
            // AltGr can arrive as Ctrl with Alt, and then types a character rather than pastes.
            if (key.sym == SDLK_v && (key.mod & (KMOD_CTRL | KMOD_GUI)) != 0 && (key.mod & KMOD_ALT) == 0) Paste();
    }
    return true;
}

void InputField::OnTyped(std::string_view text) {
    if (!TakesTyping()) return;
    // Cleared first, or Show would insert the composition beside the text that replaces it.
    m_composition.clear();
    Replace(m_caret, m_caret, text);
}

void InputField::OnComposing(std::string_view text) {
    if (!TakesTyping()) return;
    m_composition = AsOneLine(text);
    MoveCaret(m_caret);
}

void InputField::Paste() {
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    // A huge clipboard is cut before it is decoded; Replace then applies the limit in characters.
    if (text) Replace(m_caret, m_caret, std::string_view(text.get()).substr(0, Typesetter::byteLimit));
}

// The next place for the caret towards the text's start (-1) or end (1).
size_t InputField::StepFrom(size_t index, int direction) const {
    const size_t last = direction < 0 ? 0 : m_characters.size();
    // For a letter, its accent and an x, the step from 0 goes to 2, and the one back from 2 goes
    // to 0.
    while (index != last) {
        index += direction;
        if (index == last || !JoinsPrevious(m_characters[index])) break;
    }
    return index;
}

void InputField::MoveCaret(size_t index) {
    m_caret = index;
    // The blinking starts anew, so the caret is lit right after a move.
    m_caretMovedAt = FrameTime::realtimeSinceStartup;
    Show();
}

// ---- What is shown

void InputField::OnEnable() {
    Control::OnEnable();
    if (!m_label) return;
    TextStyle style = m_label->Style();
    // Markup could hide typed characters and shift the indices, and Decorate scrolls a single
    // line. What overflows must stay in the mesh, so that it can be moved into view.
    style.wraps = style.hasMarkup = false;
    style.overflow = Overflow::Show;
    m_label->SetStyle(style);
    m_label->Object().GetOrAdd<Caret>().mField = this;
    Show();
}

void InputField::OnDisable() {
    Control::OnDisable();
    // Comes before the deselection, so that OnDeselect finds no editing and doesn't call
    // mOnEndEdit.
    StopEditing();
    if (TheInput().Selected() == &Object()) TheInput().Select(nullptr);
}

void InputField::OnFrame() {
    const double sinceMove = FrameTime::realtimeSinceStartup - m_caretMovedAt;
    // Lit for the first 0.6 of each second since the move; the mesh is marked only when this
    // switches.
    const bool isLit = TakesTyping() && std::fmod(sinceMove, caretBlinkSeconds) < caretBlinkSeconds * 0.6;
    if (std::exchange(m_isCaretLit, isLit) != isLit && m_label) m_label->MarkMeshStale();
}

void InputField::Show() {
    if (m_placeholder) m_placeholder->SetActive(m_characters.empty() && m_composition.empty());
    if (!m_label) return;
    m_label->SetText(EncodeText(std::u32string(m_characters).insert(m_caret, m_composition)));
    // A caret that moves leaves the text as it was, so the mesh is marked too.
    m_label->MarkMeshStale();
}

// The system shows its list of candidates beside the field.
void InputField::PlaceInputMethod() const {
    const Canvas* canvas = Object().GetAbove<Canvas>();
    const Camera* camera = canvas ? canvas->WorldCamera() : nullptr;
    const auto onScreen = [&](const Vector3& corner) { return XY(camera ? camera->WorldToScreen(corner) : corner); };
    const std::array<Vector3, 4> corners = GetRectangle().WorldCorners();
    TheInput().SetTypingPlace({onScreen(corners[0]), onScreen(corners[2]) - onScreen(corners[0])});
}

void InputField::Decorate(Mesh& mesh) {
    const Typesetter& typeset = m_label->Typeset();
    const Rect& room = m_label->GetRectangle().LocalRect();
    const float pixel = 1 / m_label->PixelsPerUnit();
    const auto whole = [pixel](float length) { return std::round(length / pixel) * pixel; };
    // The caret stands behind the composition. Without editing it counts as at 0, which brings the
    // start of the text back into view.
    Rect caret = typeset.CaretAt(m_isEditing ? m_caret + m_composition.size() : 0);
    caret.size.x = std::max(pixel, whole(caret.size.y / 16));

    // The text moves as little as it must, and leaves no room empty while a part of it is hidden.
    const float atLeft = typeset.LastLine().min.x - room.min.x;
    const float atRight = typeset.LastLine().Max().x + caret.size.x - room.Max().x;
    // Between these bounds the caret is in the room. With a room from 0 to 100 and a caret from
    // 130 to 132, a scroll of 0 becomes 32.
    m_scroll = Clamp(m_scroll, caret.Max().x - room.Max().x, caret.min.x - room.min.x);
    // A text that fits has atRight <= atLeft, and stays as near to unscrolled as the room allows.
    m_scroll = whole(atRight <= atLeft ? Clamp(0.f, atRight, atLeft) : Clamp(m_scroll, atLeft, atRight));

    const Color& color = m_label->GetColor();
    if (m_isEditing) {
        const float start = typeset.CaretAt(m_caret).min.x;
        AddRectangle(mesh, {{start, caret.min.y}, {caret.min.x - start, caret.size.x}}, {}, Pixel::Of(color), 0);
        AddRectangle(mesh, caret, {}, Pixel::Of(color.WithAlpha(m_isCaretLit ? color.a : 0)), 0);
    }
    // Caret and underline are in the mesh by now, so they move and are clipped with the text.
    for (Vertex& vertex : mesh.mVertices)
        vertex.position.x -= m_scroll;
    // Only the sides are cut, and a little outside, where a glyph may reach over.
    const Vector2 margin{caret.size.x, room.size.y + caret.size.y};
    ClipQuads(mesh.mVertices, {room.min - margin, room.size + margin * 2});
}

}  // namespace VoEngine
