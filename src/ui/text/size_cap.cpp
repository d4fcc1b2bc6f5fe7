/*
 * Answers the layout with the sizes of the Text beside it, each cut to maxSize, and with a
 * priority one above that of the Text. Without a Text the sizes are 0.
 */
#include "ui/text/size_cap.h"

#include "engine/assets/settings.h"

namespace VoUI {

LayoutSizes UIChatTextSizeAstrict::Sizes(Axis axis) {
    const LayoutSizes sizes = target() ? target()->Sizes(axis) : LayoutSizes{};
    return {CheckSize(axis, sizes.least), CheckSize(axis, sizes.preferred), CheckSize(axis, sizes.flexible)};
}

int UIChatTextSizeAstrict::LayoutPriority() const {
    return (target() ? target()->LayoutPriority() : 0) + 1;
}

void UIChatTextSizeAstrict::Declare(Settings& settings) {
    settings.Add("maxSize", maxSize);
}

Text* UIChatTextSizeAstrict::target() const {
    if (!m_Target) m_Target = Object().Get<Text>();
    return m_Target.Get();
}

float UIChatTextSizeAstrict::CheckSize(Axis axis, float value) const {
    // With a cap of 300, 420 becomes 300 and 200 stays. While the component doesn't run, the sizes
    // pass unchanged.
    return maxSize[axis] != 0 && value > maxSize[axis] && IsRunning() ? maxSize[axis] : value;
}

}  // namespace VoUI
