#pragma once

#include <vector>

#include "engine/ui/canvas/graphic.h"
#include "engine/ui/layout/layout.h"

// The fields of these components are read by each layout. After changing one on a component that is laid out already,
// call TheLayout().Mark for its object.
namespace VoEngine {

// Marks its object whenever that may change the layout.
class LayoutComponent : public UIComponent {
protected:
    void OnEnable() override { Mark(); }
    void OnDisable() override { Mark(); }
    void OnParentChanged() override { Mark(); }
    void OnResized() override { Mark(); }
    void Mark() const { TheLayout().Mark(Object()); }
};

// States what its object asks for, over what a text or an image would. With ignored="true" containers leave the object
// alone. Settings: least, preferred, flexible (each a width and a height; -1 says nothing), ignored.
class LayoutSize final : public LayoutComponent, public ILayoutElement {
public:
    LayoutSizes Sizes(Axis axis) override { return {mLeast[axis], mPreferred[axis], mFlexible[axis]}; }
    int LayoutPriority() const override { return 1; }
    void Declare(Settings& settings) override;

    Vector2 mLeast{-1, -1};
    Vector2 mPreferred{-1, -1};
    Vector2 mFlexible{-1, -1};
    bool mIsIgnored = false;
};

enum class Fit { Free, Least, Preferred };

// Gives its object the size that it asks for. Settings: width, height.
class ContentFitter final : public LayoutComponent, public ILayoutStep {
public:
    void LayOut(Axis axis) override;
    bool PlacesChildren() const override { return false; }
    void Declare(Settings& settings) override;

    Fit mWidth = Fit::Free;
    Fit mHeight = Fit::Free;
};

// The base of what places its active children, from the top left. Settings: padding (left, bottom, right, top), and
// alignment: where spare room is left, from "0 0" for cells at the left and top to "1 1" for right and bottom.
class LayoutContainer : public LayoutComponent, public ILayoutElement, public ILayoutStep {
public:
    bool PlacesChildren() const final { return true; }
    void Declare(Settings& settings) override;

    Vector4 mPadding;
    Vector2 mAlignment;

protected:
    void OnChildrenChanged() override { Mark(); }
    void OnChildChanged() override { Mark(); }

    const std::vector<Rectangle*>& Cells();
    float PaddingOn(Axis axis) const { return axis == Horizontal ? mPadding.x + mPadding.z : mPadding.y + mPadding.w; }
    float RoomOn(Axis axis) const { return GetRectangle().Size()[axis] - PaddingOn(axis); }
    void Place(Rectangle& cell, Axis axis, float offset,
               float size) const;  // the offset counts from inside the padding

private:
    std::vector<Rectangle*> m_cells;
};

// Puts the cells in one line. They keep their own size, except on an axis that it controls: there they get what they
// ask for. On an axis on which it expands, spare room is shared out among all cells.
// Settings: those of LayoutContainer, and axis, spacing, controlsWidth, controlsHeight, expandsWidth, expandsHeight.
class LineLayout final : public LayoutContainer {
public:
    void Measure(Axis axis) override;
    LayoutSizes Sizes(Axis axis) override { return m_sizes[axis]; }
    void LayOut(Axis axis) override;
    void Declare(Settings& settings) override;

    Axis mAxis = Vertical;
    float mSpacing = 0;
    bool mControls[2] = {};  // by Axis
    bool mExpands[2] = {};

private:
    LayoutSizes SizesOfCell(const Rectangle& cell, Axis axis) const;

    LayoutSizes m_sizes[2];
};

// Gives all cells one size, and fills lines of `count` cells along `axis`: with Horizontal, count is the number of
// columns. A count of 0 takes as many as there is room for.
// Settings: those of LayoutContainer, and axis, count, cellSize, spacing.
class GridLayout final : public LayoutContainer {
public:
    LayoutSizes Sizes(Axis axis) override;
    void LayOut(Axis axis) override;
    void Declare(Settings& settings) override;

    Axis mAxis = Horizontal;
    int32_t mCount = 1;
    Vector2 mCellSize{100, 100};
    Vector2 mSpacing;

private:
    int CellsPerLine() const;
    float ExtentOn(Axis axis);
};

}  // namespace VoEngine
