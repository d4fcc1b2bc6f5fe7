// pack_content TABLE ASSETS BUILT_IN FOLDER LIST
// Packs the ASSETS that the resource TABLE names into bundles below FOLDER. LIST gets their paths, so that the next run
// can delete those that are no longer made.

#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "app/kinds.h"
#include "base/text/convert.h"
#include "engine/assets/assets.h"
#include "engine/engine.h"
#include "engine/render/device/window.h"
#include "engine/render/graphics.h"
#include "packer/packer.h"
#include "platform/files.h"

using namespace VoEngine;

namespace {

// Runs of ids are given by their ends: "10001-10005 10011".
std::string InShort(const std::vector<uint32_t>& ids) {
    std::string text;
    for (size_t index = 0; index < ids.size(); ++index) {
        // An id with neighbours on both sides is left out: 5, 6, 7 gives " 5-7". The ids have to
        // come in ascending order for this. The text begins with a space, which the message in
        // main relies on.
        const bool follows = index > 0 && ids[index - 1] + 1 == ids[index];
        const bool isFollowed = index + 1 < ids.size() && ids[index] + 1 == ids[index + 1];
        if (!follows || !isFollowed) text += (follows ? "-" : " ") + std::to_string(ids[index]);
    }
    return text;
}

void WritePacked(const std::filesystem::path& path, std::string_view bytes) {
    if (!MakeFolder(path.parent_path()) || !WriteFileAside(path, bytes))
        throw std::runtime_error(path.string() + " can't be written");
}

void WriteBundles(const PackedContent& packed, const std::filesystem::path& folder, const std::string& listFile) {
    // Without a list, as on a first run, nothing is deleted. The empty path after the last newline
    // has to be skipped, or the folder itself would be handed to DeleteFile.
    const std::string oldList = ReadWholeFile(listFile).value_or("");
    for (const std::string_view path : Split(oldList, '\n'))
        if (!path.empty() && !packed.bundles.contains(std::string(path))) DeleteFile(folder / path);
    std::string list;
    for (const auto& [path, contents] : packed.bundles) {
        const std::string bytes = Bundle::Pack(contents);
        // A bundle that hasn't changed isn't written again, so its file keeps its time. A missing
        // file gives no value, which differs from bytes, and so gets written.
        if (ReadWholeFile(folder / path) != bytes) WritePacked(folder / path, bytes);
        list += path + "\n";
    }
    // Written last, after the bundles that it names.
    WritePacked(listFile, list);
}

}  // namespace

int main(int argc, char** argv) try {
    if (argc != 6) throw std::runtime_error("usage: pack_content TABLE ASSETS BUILT_IN FOLDER LIST");
    // Declared before engine, so that it is destroyed after it. Without a window the packing still
    // goes on.
    const std::unique_ptr<Window> window = Window::OpenOffscreen();  // for the portraits
    Engine engine;
    if (window) TheGraphics().DrawIn(*window);
    VoApp::AddAllComponentKinds();
    if (!TheAssets().OpenBuiltIn(argv[3])) throw std::runtime_error("the built-in resources can't be opened");
    const PackedContent packed = PackContent(argv[1], argv[2]);
    WriteBundles(packed, argv[4], argv[5]);
    // Missing assets are reported but don't fail the run; it takes an exception to make it return
    // 1.
    if (!packed.missing.empty())
        std::printf("%zu resources have no asset yet:%s\n", packed.missing.size(), InShort(packed.missing).c_str());
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "error: %s\n", error.what());
    return 1;
}
