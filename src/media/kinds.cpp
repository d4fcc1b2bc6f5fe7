/*
 * Supplies the component kinds of this module as a span over a static array, which outlives the
 * call.
 */
#include "media/kinds.h"

#include "media/resource/cache.h"

namespace VoMedia {

std::span<const ComponentKind> MediaComponents() {
    static constexpr ComponentKind kinds[] = {
        COMPONENT_KIND(VoResCacheMono),
    };
    return kinds;
}

}  // namespace VoMedia
