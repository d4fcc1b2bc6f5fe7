#pragma once

#include <string>
#include <vector>

#include "engine/ui/canvas/image.h"
#include "engine/ui/controls/buttons.h"
#include "engine/ui/text/text.h"

namespace VoEngine {

// Settings: title, icon.
struct DropDownOption {
    void Declare(Settings& settings);

    std::string title;
    std::shared_ptr<Sprite> icon;
};

// A control that shows an option in the Text `title` and the Image `icon`. Settings: those of Control, and title, icon.
class OptionControl : public Control, public IClickHandler {
public:
    void Declare(Settings& settings) override;

protected:
    void Show(const DropDownOption& option) const;

private:
    Handle<Text> m_title;
    Handle<Image> m_icon;
};

// Shows the chosen one of its options, and a list of all when it is clicked:
//
//     <DropDown title="Title" list="List"><Option title="Low"/><Option title="High"/></DropDown>
//
// `list` is an inactive object with one DropDownRow below it. Each opening makes a copy that lies above the whole
// canvas, with a row for each option in the row's parent. The list's height is the most that it gets, so a long one
// needs a ScrollControl with that parent for its content. Where the screen ends below, the list opens upward. A choice,
// a click beside it or Escape closes it.
//
// Settings: those of OptionControl, and list, value, <Option>s.
class DropDown : public OptionControl {
public:
    const std::vector<DropDownOption>& Options() const { return m_options; }
    void SetOptions(std::vector<DropDownOption> options);  // closes the list; clamps the value and tells nobody
    int32_t Value() const { return m_value; }              // the index of the chosen option
    void SetValue(int32_t index);                          // clamped; tells the listeners of a change

    bool IsOpen() const { return static_cast<bool>(m_popup); }
    void Open();
    void Close();
    void Choose(int32_t index);  // sets the value, then closes

    virtual void OnCancel() { Close(); }  // Escape was pressed while the list is open
    void OnClick(const PointerEvent& event) override;
    bool OnKey(const SDL_Keysym& key) override;
    void Declare(Settings& settings) override;

    Listeners<int32_t> mOnChanged;

protected:
    // A derived class that overrides these calls them too. A row gets its title and icon after MakeRow.
    virtual SceneObject& MakeList(const SceneObject& original);
    virtual SceneObject& MakeRow(const SceneObject& original, SceneObject& parent);
    virtual void DestroyList(SceneObject& list);
    void OnEnable() override;
    void OnDisable() override;
    void OnAfterFrame() override;

private:
    void ShowValue();
    void MakePopup(SceneObject& canvas);
    void AddRows(SceneObject& original);
    void KeepOnCanvas(Rectangle& list) const;

    std::vector<DropDownOption> m_options;
    int32_t m_value = 0;
    Handle<Rectangle> m_original;
    Handle<SceneObject> m_popup;  // holds the list, and what takes the clicks beside it
    Handle<SceneObject> m_list;
    Vector3 m_listPlace;  // in the drop-down's own space
};

// A row in the list of a DropDown. The object `mark` is active in the chosen one.
// Settings: those of OptionControl, and mark.
class DropDownRow final : public OptionControl {
public:
    void OnClick(const PointerEvent& event) override;
    void Declare(Settings& settings) override;

private:
    friend DropDown;

    void Fill(DropDown& owner, int32_t index);

    Handle<SceneObject> m_mark;
    Handle<DropDown> m_owner;
    int32_t m_index = 0;
};

}  // namespace VoEngine
