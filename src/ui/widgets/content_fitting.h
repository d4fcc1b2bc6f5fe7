#pragma once

#include "engine/ui/layout/containers.h"

namespace VoUI {

using namespace VoEngine;

enum class AnchorPoint { None = 0, LeftTop = 1, RightTop = 2, Top = 3 };

// Makes its rectangle as large as all that is shown below it, measured from one corner, plus Spacing. It anchors itself
// and its children to that corner. With Top it only sets its height. Each rectangle below it is measured in its own
// parent's space, without rotation and scale. Settings: Spacing, anchorPoint.
class KyContentSizeFitter final : public LayoutComponent, public ILayoutElement, public ILayoutStep {
public:
    void SetDirty() const { Mark(); }

    void Measure(Axis axis) override;
    LayoutSizes Sizes(Axis axis) override;
    int LayoutPriority() const override { return 1; }
    void LayOut(Axis /*axis*/) override { OnAnchorChange(); }
    bool PlacesChildren() const override { return true; }
    void Declare(Settings& settings) override;

    Vector2 Spacing;
    AnchorPoint anchorPoint = AnchorPoint::None;

private:
    void OnEnable() override;
    void OnChildrenChanged() override;
    void OnChildChanged() override { SetDirty(); }

    void OnAnchorChange();
    void Anchor(Rectangle& rectangle) const;
    void ResetSize();
};

// Lets a script fit a panel that it has filled, without waiting for the next layout.
class KyContentSizeFitterHelp final : public Component {
public:
    void OnRefresh() { Reset(Object()); }
    static void Reset(SceneObject& object);  // runs each ContentFitter there and below, the deepest first
};

}  // namespace VoUI
