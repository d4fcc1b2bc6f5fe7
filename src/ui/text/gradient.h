#pragma once

#include "engine/ui/canvas/graphic.h"

namespace VoUI {

using namespace VoEngine;

// Colours each glyph of the text on its object from top to bottom. It must come before an Outline or a Shadow.
// Settings: topColor, bottomColor.
class KyTextGradient final : public MeshEffect {
public:
    void SetColor(const Color& top, const Color& bottom);

    void ModifyMesh(Mesh& mesh) override;
    void Declare(Settings& settings) override;

private:
    Color topColor{1, 1, 1, 1};
    Color bottomColor{0, 0, 0, 1};
};

}  // namespace VoUI
