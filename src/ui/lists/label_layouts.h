#pragma once

#include "engine/ui/canvas/canvas.h"

// These stand on the cells of a vertical list, and give it the curved look of a picker. Each frame they place the
// cell's first child by where the cell is.

namespace VoUI {

using namespace VoEngine;

// Settings: mScrollView (the list's object), canvas (by default that of "UIRoot").
class LabelLayout : public Component {
public:
    void Declare(Settings& settings) override;

protected:
    // Where the object lies in that rectangle, as the canvas's camera sees both.
    std::optional<Vector2> PlaceOf(const SceneObject& object, const Rectangle& space) const;
    virtual void LayOut(Rectangle& label) = 0;

    Handle<Rectangle> mScrollView;
    Handle<Canvas> canvas;

private:
    void OnStart() override;
    void OnAfterFrame() override;
};

// The farther the cell is from the list's pivot, the smaller and darker it is, and the farther left its label. MaxSize
// and MaxDarken are what it loses at the list's edge.
// Settings: those of LabelLayout, and graphic, FuncOffsetValue, MovePower, MoveOffsetValue, MaxSize, MaxDarken.
class KyScrollViewLabelLayoutMono final : public LabelLayout {
public:
    void Declare(Settings& settings) override;

private:
    void LayOut(Rectangle& label) override;

    Handle<Graphic> graphic;
    float FuncOffsetValue = 0.3f;
    float MovePower = 70;
    float MoveOffsetValue = 11.1f;
    float MaxSize = 0.2f;
    float MaxDarken = 0.5f;
};

// Puts the label on the right half of a circle in the list's own space, pointing away from its middle. Above and below
// the circle the label is hidden. Settings: those of LabelLayout, and circlePoint, r.
class KyScrollViewLabelRotateLayoutMono final : public LabelLayout {
public:
    void Declare(Settings& settings) override;

private:
    void LayOut(Rectangle& label) override;

    Vector2 circlePoint;
    float r = 0;
};

}  // namespace VoUI
