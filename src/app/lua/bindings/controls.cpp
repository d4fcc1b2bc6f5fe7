// The engine's graphics and controls.

#include "app/lua/bindings/bindings.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/image.h"
#include "engine/ui/controls/drop_down.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/sliders.h"

namespace VoApp {

namespace {

using namespace VoEngine;

// A script's listener replaces those before it, and nil leaves none.
template <class... Args>
void SetListener(Listeners<Args...>& listeners, std::function<void(Args...)> call) {
    // Clearing comes before the test, so that nil also removes the old listener. It empties the
    // whole list, including what C++ code may have added to the same event.
    listeners.Clear();
    // An empty std::function must stay out of the list, since calling one throws
    // std::bad_function_call.
    if (call) listeners.Add(std::move(call));
}

// Makes one option from each title and keeps their order, so the option at index i shows
// titles[i]. The whole list is handed over at once, and an empty table gives an empty list.
void SetOptionTitles(DropDown& dropDown, const std::vector<std::string>& titles) {
    std::vector<DropDownOption> options;
    for (const std::string& title : titles)
        options.push_back({title});
    dropDown.SetOptions(std::move(options));
}

void BindGraphics(Lua::Binder& binder) {
    // Sprite and Texture are bound without members: scripts can only pass them on, for example
    // from one Image's sprite to another's.
    binder.Class<Sprite>("Sprite");
    binder.Class<Texture>("Texture");
    binder.Class<Canvas, Component>("Canvas");
    binder.Class<CanvasGroup, Component>("CanvasGroup")
        .Add("alpha", &CanvasGroup::mAlpha)
        .Add("blocksTouches", &CanvasGroup::mBlocksTouches);
    // Must come before Text, Image and RawImage, which name it as their base.
    binder.Class<Graphic, Component>("Graphic")
        .Property("color", &Graphic::GetColor, &Graphic::SetColor)
        .Add("takesTouches", &Graphic::mTakesTouches)
        .Add("SetAlpha", &Graphic::SetAlpha);
    // The height has a getter only, so scripts can read it but not set it.
    binder.Class<Text, Graphic>("Text")
        .Property("text", &Text::GetText, &Text::SetText)
        .Property("preferredHeight", [](Text& text) { return text.Sizes(Vertical).preferred; });
    binder.Class<Image, Graphic>("Image")
        .Property("sprite", &Image::GetSprite, &Image::SetSprite)
        .Property("amount", &Image::FillAmount, &Image::SetFillAmount);
    binder.Class<RawImage, Graphic>("RawImage")
        .Property("texture", &RawImage::GetTexture, &RawImage::SetTexture)
        .Add("SetUV", [](RawImage& image, const Vector2& corner, const Vector2& size) { image.SetUV({corner, size}); });
}

}  // namespace

// Control has to be bound before the five controls derived from it, which get usable and Select
// from there.
void BindControls(Lua::Binder& binder) {
    BindGraphics(binder);
    binder.Class<Control, Component>("Control")
        .Property("usable", &Control::IsUsable, &Control::SetUsable)
        .Add("Select", &Control::Select);
    // Scripts get a method instead of the listener list itself, so they can't pile up listeners:
    // OnClick with f and then with g leaves g alone.
    binder.Class<Button, Control>("Button").Add(
        "OnClick", [](Button& button, std::function<void()> call) { SetListener(button.mOnClick, std::move(call)); });
    binder.Class<Toggle, Control>("Toggle")
        .Property("on", &Toggle::IsOn, &Toggle::SetOn)
        .Add("OnChanged",
             [](Toggle& toggle, std::function<void(bool)> call) { SetListener(toggle.mOnChanged, std::move(call)); });
    binder.Class<Slider, Control>("Slider")
        .Property("value", &Slider::Value, &Slider::SetValue)
        .Add("OnChanged",
             [](Slider& slider, std::function<void(float)> call) { SetListener(slider.mOnChanged, std::move(call)); });
    // OnChanged and OnEndEdit hand the listener a string, but OnSubmit passes nothing, so its
    // listener has to read the text property.
    binder.Class<InputField, Control>("InputField")
        .Property("text", &InputField::GetText, &InputField::SetText)
        .Property("isEditing", &InputField::IsEditing)
        .Add("OnChanged",
             [](InputField& field, std::function<void(const std::string&)> call) {
                 SetListener(field.mOnChanged, std::move(call));
             })
        .Add("OnSubmit",
             [](InputField& field, std::function<void()> call) { SetListener(field.mOnSubmit, std::move(call)); })
        .Add("OnEndEdit", [](InputField& field, std::function<void(const std::string&)> call) {
            SetListener(field.mOnEndEdit, std::move(call));
        });
    binder.Class<DropDown, Control>("DropDown")
        .Property("value", &DropDown::Value, &DropDown::SetValue)
        .Add("SetOptions", SetOptionTitles)
        .Add("OnChanged", [](DropDown& dropDown, std::function<void(int32_t)> call) {
            SetListener(dropDown.mOnChanged, std::move(call));
        });
}

}  // namespace VoApp
