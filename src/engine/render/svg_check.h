#pragma once

#include "engine/assets/element.h"

namespace VoEngine {

// The library that draws SVG trusts its input: a wild number crashes it, and a fine dash keeps it busy for hours. So it
// only gets pictures that keep to this, and for any other a CellError is thrown:
//
// - Shapes, paths, groups, and gradients with stops of their own. No text, style, dashes or links.
// - Colours are a name, #rrggbb or url(#gradient).
// - Transforms are translate, rotate, scale and matrix; together they neither flatten a shape nor blow it up.
// - At most 20000 numbers, none beyond 10000, and the fewer elements the larger the picture is.
void CheckSvg(const Element& root, int pixelWidth, int pixelHeight);

}  // namespace VoEngine
