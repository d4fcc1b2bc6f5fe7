#pragma once

#include "engine/ui/controls/buttons.h"

namespace VoEngine {

// A value from 0 to 1 that the player drags along an axis, from the left or from the bottom unless it is reversed. The
// rectangle `handle` moves inside its parent's. Settings: those of Control, and value, axis, reversed, handle.
class ValueControl : public Control, public IDragHandler {
public:
    float Value() const { return m_value; }
    void SetValue(float value);  // clamped; tells the listeners of a change

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    bool WaitsForThreshold() const override { return false; }
    void Declare(Settings& settings) override;

    Listeners<float> mOnChanged;

protected:
    void OnEnable() override;

    virtual void ShowValue();
    // Anchors the rectangle to that stretch of its parent, counted from where the value is 0.
    void Stretch(Rectangle& rectangle, float from, float to) const;

    float m_handleSize = 0;  // as a share of the way

private:
    std::optional<float> ShareAt(const PointerEvent& event) const;

    float m_value = 0;
    Axis m_axis = Horizontal;
    bool m_isReversed = false;
    Handle<Rectangle> m_handle;
    float m_grip = 0;  // how far from the handle's beginning it was taken
};

// The rectangle `fill` covers as much of its parent as the value says. Settings: those of ValueControl, and fill.
class Slider : public ValueControl {
public:
    void Declare(Settings& settings) override;

private:
    void ShowValue() override;

    Handle<Rectangle> m_fill;
};

// Its handle is as long as the share of a content that is seen.
class ScrollBar : public ValueControl {
public:
    float Size() const { return m_handleSize; }
    void SetSize(float share);  // clamped
};

}  // namespace VoEngine
