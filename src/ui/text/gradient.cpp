#include "ui/text/gradient.h"

#include "engine/assets/settings.h"

namespace VoUI {

void KyTextGradient::SetColor(const Color& top, const Color& bottom) {
    topColor = top;
    bottomColor = bottom;
    MarkMeshStale();
}

// The first two corners of each glyph are its upper ones.
void KyTextGradient::ModifyMesh(Mesh& mesh) {
    for (size_t index = 0; index < mesh.mVertices.size(); ++index)
        mesh.mVertices[index].color = Pixel::Of(index % 4 < 2 ? topColor : bottomColor);
}

void KyTextGradient::Declare(Settings& settings) {
    settings.Add("topColor", topColor);
    settings.Add("bottomColor", bottomColor);
}

}  // namespace VoUI
