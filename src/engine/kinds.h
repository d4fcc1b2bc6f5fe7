#pragma once

#include <span>
#include <string_view>

#include "engine/scene/component.h"

namespace VoEngine {

// A line in a room's list of components: the name by which templates and scripts ask for a class.
struct ComponentKind {
    std::string_view name;
    Component::Factory make;
};

#define COMPONENT_KIND(Class)                      \
    ::VoEngine::ComponentKind {                    \
        #Class, ::VoEngine::Component::Make<Class> \
    }

std::span<const ComponentKind> EngineComponents();

}  // namespace VoEngine
