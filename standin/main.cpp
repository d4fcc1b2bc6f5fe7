// Runs the stand-in servers until it is interrupted.

#include <CLI/CLI.hpp>
#include <csignal>
#include <cstdio>
#include <exception>
#include <string>

#include "game_folder.h"
#include "standin/servers.h"

// Turns the command line into Settings, starts the servers on threads of their own and then only
// waits for a signal. The text of ClientURL.xml goes to standard output and the report lines to
// standard error, so the output can be redirected straight into the file. The signals have to be
// blocked before the servers exist, and the servers end when main returns.
int main(int argc, char** argv) try {
    StandIn::Settings settings{.updateFolder = UpdateFolder()};
    CLI::App commandLine(
        "Runs the least servers that the client needs, on this machine only. Save what it prints as ClientURL.xml in "
        "each client's own folder.",
        "standin");
    commandLine.add_option("FOLDER", settings.updateFolder, "Holds version.xml and the bundles that it lists")
        ->capture_default_str();
    commandLine.add_flag("--tcp", settings.bTcp, "Plays matches over TCP and not over UDP");
    commandLine.add_option("--wait", settings.searchTime, "Milliseconds until the computer takes the empty seats")
        ->capture_default_str();
    CLI11_PARSE(commandLine, argc, argv);
    settings.report = [](const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); };

    // The servers' threads inherit the mask, so these signals reach sigwait only.
    sigset_t stops;
    sigemptyset(&stops);
    sigaddset(&stops, SIGINT);
    sigaddset(&stops, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &stops, nullptr);

    const StandIn::Servers servers(settings);
    std::fputs(servers.ClientURL().c_str(), stdout);
    // Output to a file or pipe is buffered, and main blocks next, so without this the text would
    // appear only at the end.
    std::fflush(stdout);
    int received = 0;
    return sigwait(&stops, &received);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
