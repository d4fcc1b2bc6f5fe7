#pragma once

#include "engine/ui/layout/containers.h"
#include "engine/ui/text/text.h"

namespace VoUI {

using namespace VoEngine;

// Caps what the Text on its object asks of the layout, so that a chat bubble stops growing. A side of maxSize that is 0
// has no cap. Settings: maxSize.
class UIChatTextSizeAstrict final : public LayoutComponent, public ILayoutElement {
public:
    LayoutSizes Sizes(Axis axis) override;
    int LayoutPriority() const override;
    void Declare(Settings& settings) override;

    Vector2 maxSize;

private:
    Text* target() const;
    float CheckSize(Axis axis, float value) const;

    mutable Handle<Text> m_Target;
};

}  // namespace VoUI
