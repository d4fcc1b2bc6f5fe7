#include "media/kinds.h"

namespace VoMedia {

std::span<const VoEngine::ComponentKind> MediaComponents() {
    return {};
}

}  // namespace VoMedia
