#pragma once

#include <memory>
#include <string_view>

#include "engine/assets/asset.h"

namespace VoEngine {

// A tree of objects to make copies of: a model, an effect, a screen or a whole scene.
//
//     <Object name="Lamp" position="0 2 0" rotation="0 90 0" scale="2" layer="Role" active="true">
//         <Spinner speed="30"/>
//         <Object name="Shade" base="Cone"/>
//     </Object>
//
// A child is an <Object> or a component by its class name. Element tells how a template builds on another. A file that
// ends in .scene has <Scene> for its root, and only objects below that.
//
// The objects of a template are in no scene: no hook runs on them but OnSettingsFilled.
class Template final : public Asset {
public:
    static constexpr std::string_view endings[] = {".object", ".scene"};
    static std::shared_ptr<Template> Read(const AssetFile& file);

    explicit Template(std::unique_ptr<SceneObject> root);
    ~Template() override;

    const SceneObject& Root() const { return *m_root; }

private:
    friend Scene;
    class Builder;
    class Copier;

    static std::unique_ptr<SceneObject> Copy(const SceneObject& original, Scene* scene);
    static void TellFilled(SceneObject& tree);

    std::unique_ptr<SceneObject> m_root;
};

}  // namespace VoEngine
