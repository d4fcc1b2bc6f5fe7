#pragma once

#include <functional>
#include <optional>
#include <string>

#include "app/startup/client.h"
#include "engine/render/picture.h"
#include "engine/scene/object.h"
#include "standin/servers.h"
#include "support/temp_folder.h"

// The real client with the game's content and scripts, and the stand-in beside it, played as a person would:
//
//     WholeClient client;
//     client.LogIn("Ada");
//     client.Click("UILobby/Menu/Practice");
//
// Its clock turns by one frame for each Frames. Paths begin below "UIRoot". What doesn't come about throws, with the
// errors that were logged.
class WholeClient {
public:
    static constexpr double frameLength = 1.0 / 30;

    // `game` names other content than the game's own. Without a `dataFolder` the client starts as if newly installed.
    struct Setup {
        StandIn::Settings servers{};
        std::string game{};
        std::string dataFolder{};
    };

    WholeClient() : WholeClient(Setup{}) {}
    explicit WholeClient(Setup setup);
    ~WholeClient();

    void Frames(int count = 1);
    void Run(double seconds);
    // Runs frames until it is true. The client's clock stands still after `seconds`, so that servers on a busy machine
    // don't seem silent.
    void Await(const std::string& what, const std::function<bool()>& isReached, double seconds = 8);
    VoEngine::SceneObject& AwaitShown(const std::string& path, double seconds = 8);

    VoEngine::SceneObject* Shown(const std::string& path) const;  // null unless it is there and active
    std::string TextAt(const std::string& path) const;
    void Click(const std::string& path);  // waits until it is shown
    void Type(const std::string& text);
    void Press(const std::string& key);              // by SDL's name, and lets go a frame later
    std::string Lua(const std::string& expression);  // what `tostring` makes of it

    void AwaitLoginScreen();  // until it takes input
    void LogIn(const std::string& name);

    VoEngine::Picture Photograph(const std::string& name);
    std::string Errors() const;  // empty unless this client has logged some

    TempFolder folder;
    std::optional<StandIn::Servers> servers;
    std::optional<VoApp::Client> client;

private:
    const size_t m_errorsBefore = VoBase::TRACE::ErrorCount();
};
