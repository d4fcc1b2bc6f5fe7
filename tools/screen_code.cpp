// screen_code FOLDER TEMPLATE MODULE.lua
// Adds the code for the marked objects of a screen's TEMPLATE, which lies below FOLDER, to its script. See
// docs/tools.md.

#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "app/kinds.h"
#include "engine/assets/assets.h"
#include "engine/engine.h"
#include "engine/scene/template.h"
#include "game_folder.h"
#include "platform/files.h"
#include "ui/devtools/code_generator.h"

using namespace VoEngine;

// Sets up the component kinds, the built-in bundle and FOLDER, looks the template up in the
// engine's asset sources, has the generator make the script's whole new text from the object tree
// and the present text, and turns an exception into a message and exit code 1.
int main(int argc, char** argv) try {
    if (argc != 4) throw std::runtime_error("usage: screen_code FOLDER TEMPLATE MODULE.lua");
    Engine engine;
    VoApp::AddAllComponentKinds();
    TheAssets().OpenBuiltIn(BuiltInBundle());
    const auto folder = AssetBundle::Open(argv[1]);
    std::shared_ptr<Template> screen;
    engine.AssetSources().ForEach([&](AssetSource& source) { screen = source.FindAsset<Template>(argv[2]); });
    const std::optional<std::string> module = ReadWholeFile(argv[3]);
    // The message names the argument at fault: the script if the screen was found, otherwise the
    // template.
    if (!screen || !module) throw std::runtime_error(std::string(argv[screen ? 3 : 2]) + " can't be read");

    const VoUI::GeneratedCode code =
        VoUI::GenerateScreenCode(screen->Root(), std::filesystem::path(argv[3]).stem(), *module);
    for (const std::string& error : code.errors)
        std::fprintf(stderr, "%s\n", error.c_str());
    // An unchanged script isn't written again. Errors from the generator don't prevent the
    // writing; they only make the exit code 1.
    if (code.luaText != *module && !WriteFileAside(argv[3], code.luaText))
        throw std::runtime_error(std::string(argv[3]) + " can't be written");
    return code.errors.empty() ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
