#pragma once

#include <vector>

#include "engine/ui/canvas/graphic.h"

namespace VoUI {

using namespace VoEngine;

// Greys the graphic of its object, and restores it. A text becomes dark grey and loses its mesh effects; any other
// graphic gets the grey material, and has the plain one afterwards.
class KyGrapicGray final : public Component {
public:
    static constexpr Color textGrayColor{80 / 255.f, 80 / 255.f, 80 / 255.f, 1};

    void Gray(bool bGray);

private:
    void GrayText(Graphic& text);
    void RestoreText(Graphic& text);

    Color m_TextNormalColor;
    std::vector<Handle<MeshEffect>> m_DisableEffectAry;
    bool m_bGray = false;
};

// Gives one colour to all graphics on its object and below, also to inactive ones. Each keeps its own alpha.
class CanvasColor final : public Component {
public:
    void SetColor(const Color& color);
};

}  // namespace VoUI
