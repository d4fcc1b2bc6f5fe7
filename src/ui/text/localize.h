#pragma once

#include <string>

#include "engine/scene/object.h"

namespace VoUI {

using namespace VoEngine;

// Fills the Text on its object from the language table, at its start and on SetID, but not when the language changes.
// "<D>" in the table stands for a comma. Settings: szKey.
class UILocalize final : public Component {
public:
    static std::string GetPath(const SceneObject& object) { return "/" + object.Path(); }

    void SetID(std::string key);
    void Declare(Settings& settings) override;

    std::string szKey;

private:
    void OnStart() override { OnLocalize(); }
    void OnLocalize();
};

}  // namespace VoUI
