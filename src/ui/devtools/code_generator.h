#pragma once

#include <string>
#include <vector>

#include "engine/scene/object.h"

// Writes the dull part of a screen's Lua module: a field for each marked object of its template, the lines that find
// them, and empty handlers. docs/tools.md shows the module that it expects.

namespace VoUI {

using namespace VoEngine;

// Root is the screen. Prefab is a template inside it, like a list's cell, and gets a function of its own.
enum class WriteModuleType { Root = 0, Prefab = 1, Leaf = 2 };
// Click needs GO on the same object.
enum class UICodeFlag {
    None = 0,
    RectTransform = 1,
    KyImage = 2,
    Image = 3,
    Text = 4,
    GO = 5,
    Click = 6,
    ScrollView = 7
};

// Marks an object. It belongs to the nearest marked one above it that is no leaf. Settings: writeType, flags.
class UICodeNode final : public Component {
public:
    void Declare(Settings& settings) override;

    WriteModuleType writeType = WriteModuleType::Leaf;
    std::vector<UICodeFlag> flags;
};

struct GeneratedCode {
    std::string luaText;
    std::vector<std::string> errors;  // each says what was not written
};

// Adds what is missing to the text of the module whose table is named fileName, and removes nothing.
GeneratedCode GenerateScreenCode(const SceneObject& screen, const std::string& fileName, const std::string& luaText);

}  // namespace VoUI
