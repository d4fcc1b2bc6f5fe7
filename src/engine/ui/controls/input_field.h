#pragma once

#include <string>
#include <string_view>

#include "engine/ui/controls/buttons.h"
#include "engine/ui/text/text.h"

namespace VoEngine {

// One line that the player types, also through an input method or by pasting. It is shown in the Text `label`, and
// moves inside its rectangle to keep the caret in view. The object `placeholder` is active while there is nothing to
// show. Editing lasts while the field is selected: Enter, Escape or a press elsewhere ends it. Meanwhile the field
// takes all keys.
//
// Settings: those of Control, and label, placeholder, text, limit (in characters).
class InputField : public Control {
public:
    static constexpr int32_t largestLimit = 4096;

    std::string GetText() const;
    // Keeps to one line and to the limit, and tells the listeners of a change.
    void SetText(std::string_view text);
    void SetLimit(int32_t characters);
    bool IsEditing() const { return m_isEditing; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    bool OnKey(const SDL_Keysym& key) override;
    void OnTyped(std::string_view text) override;
    void OnComposing(std::string_view text) override;
    void Declare(Settings& settings) override;

    Listeners<const std::string&> mOnChanged;
    Listeners<const std::string&> mOnEndEdit;  // not called for a field that is switched off while it is edited
    Listeners<> mOnSubmit;                     // after mOnEndEdit, if Enter has ended it

protected:
    // A derived class that overrides these calls them too.
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    class Caret;

    bool TakesTyping() const { return m_isEditing && IsUsable(); }
    void Replace(size_t first, size_t end, std::string_view text);
    void Paste();
    size_t StepFrom(size_t index, int direction) const;
    size_t PlaceNear(float x, int direction = 0) const;
    void MoveCaret(size_t index);
    void StopEditing();
    void Show();
    void PlaceInputMethod() const;
    void Decorate(Mesh& mesh);

    Handle<Text> m_label;
    Handle<SceneObject> m_placeholder;
    int32_t m_limit = largestLimit;
    std::u32string m_characters;

    bool m_isEditing = false;
    size_t m_caret = 0;
    std::u32string m_composition;  // stands at the caret, and is not yet a part of the text
    double m_caretMovedAt = 0;
    bool m_isCaretLit = false;
    float m_scroll = 0;  // how far the label's text is moved left
};

}  // namespace VoEngine
