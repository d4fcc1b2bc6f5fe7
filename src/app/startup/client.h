#pragma once

#include <optional>
#include <string>

#include "engine/engine.h"

namespace VoApp {

struct ClientPaths {
    std::string builtInBundle;
    std::string game;                   // the packaged bundles lie in the folder of this name with "!assets" appended
    std::string data;                   // the persistent folder; it is made if it is missing
    std::string scene = "Scene/Start";  // among the built-in resources
};

// One run of the whole client: an Engine with the start scene in it. Whoever makes it runs the engine's frames. Once it
// is destroyed, all services are as they were before, and another can be made.
class Client {
public:
    explicit Client(const ClientPaths& paths);  // throws if the folder or the start scene can't be had
    ~Client();

    VoEngine::Engine& GetEngine() { return *m_engine; }

private:
    std::optional<VoEngine::Engine> m_engine;
};

}  // namespace VoApp
