// The program that ./play runs: the client in a window, with the stand-in servers beside it.

#include <fcntl.h>
#include <unistd.h>

#include <CLI/CLI.hpp>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <optional>
#include <string>

#include "app/startup/client.h"
#include "base/log.h"
#include "engine/main_loop.h"
#include "engine/render/device/window.h"
#include "game_folder.h"
#include "platform/files.h"
#include "platform/settings_store.h"
#include "play/terminal_replay.h"
#include "scheme/settings/client_url.h"
#include "standin/servers.h"

using namespace VoBase;

namespace {

// Opens those of the three streams that were closed at the start. Otherwise the link to the X server could take the
// number of one of them, and get all that is printed.
void OpenStandardStreams() {
    for (const int number : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        if (fcntl(number, F_GETFD) < 0) open("/dev/null", O_RDWR);  // it takes the lowest free number
}

// By the XDG rules, which ignore a relative path.
std::string DefaultDataFolder() {
    const char* dataHome = std::getenv("XDG_DATA_HOME");
    if (dataHome && dataHome[0] == '/') return std::string(dataHome) + "/yardball";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/yardball";
}

// The program knows its data only by the path where both were built.
void ExpectGameData() {
    if (IsFile(BuiltInBundle())) return;
    throw std::runtime_error("This game was built in " + std::filesystem::path(GameFolder()).parent_path().string() +
                             ", and its data are no longer there. Please build it anew, where you may write.");
}

void RunTool(VoEngine::Window& window, const std::string& tool) {
    const VoApp::Client client({BuiltInBundle(), GameFolder(), PersistentFolder(), "Tools/" + tool});
    VoEngine::RunUntilQuit(window);
}

void PlayInWindow(VoEngine::Window& window) {
    std::optional<StandIn::Servers> servers;
    if (!IsFile(PersistentFolder() + "/ClientURL.xml")) {
        servers.emplace(StandIn::Settings{.updateFolder = UpdateFolder()});
        VoScheme::SchemeClientURL::mGivenText = servers->ClientURL();
    }
    const VoApp::Client client({BuiltInBundle(), GameFolder(), PersistentFolder()});
    // The client begins at 30 frames a second to spare a phone's battery. Here 60 is the better choice to begin with.
    if (!SettingsStore::Instance().Has("GameFrameRate")) SettingsStore::Instance().SetInt("GameFrameRate", 1);
    VoEngine::RunUntilQuit(window);
}

bool Play(const std::string& recordFile, const std::string& tool) {
    if (!recordFile.empty()) return PlayInTerminal(recordFile);
    const auto window = VoEngine::Window::Open("Yardball", 1280, 720);
    if (!window) {
        std::puts("Here is a recorded match instead.");
        return PlayInTerminal(RecordedMatch());
    }
    tool.empty() ? PlayInWindow(*window) : RunTool(*window, tool);
    return true;
}

}  // namespace

// NOLINTNEXTLINE(bugprone-exception-escape): if even closing the log throws, nothing is left to do.
int main(int argc, char** argv) try {
    OpenStandardStreams();
    std::string recordFile;
    std::string tool;
    std::string dataFolder = DefaultDataFolder();
    CLI::App commandLine("Runs the game. A ClientURL.xml in the data folder sends it to other servers than its own.",
                         "./play");
    commandLine.add_option("FILE", recordFile, "A record file (.cr), to be played in the terminal as fast as it can");
    commandLine.add_option("--data", dataFolder, "The folder for this player's settings, updates, records and log")
        ->capture_default_str();
    commandLine.add_option("--tool", tool, "Opens a developer's scene in place of the game: see docs/tools.md");
    CLI11_PARSE(commandLine, argc, argv);

    ExpectGameData();
    if (!MakeFolder(dataFolder)) throw std::runtime_error("The folder " + dataFolder + " can't be made.");
    if (!ClaimFolder(dataFolder))
        throw std::runtime_error("The game runs already and uses the folder " + dataFolder +
                                 ". Another player needs another one: --data FOLDER");
    SetPersistentFolder(std::filesystem::absolute(dataFolder));
    const bool isPlayed = Play(recordFile, tool);
    if (TRACE::ErrorCount() > 0) std::fprintf(stderr, "Errors were logged: see %s/log.html\n", dataFolder.c_str());
    return isPlayed ? 0 : 1;
} catch (const std::exception& error) {
    TRACE::Release();
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
