#include "engine/animation/controller.h"
#include "engine/assets/asset.h"
#include "engine/assets/text_asset.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/render/shader.h"
#include "engine/render/texture.h"
#include "engine/scene/template.h"
#include "engine/sound/audio_clip.h"
#include "engine/ui/canvas/sprite.h"
#include "engine/ui/text/font.h"

namespace VoEngine {

const std::vector<AssetForm>& FormsOfAllKinds() {
    // A kind stands before those that it may name, so a material and its picture can share a name.
    static const std::vector<AssetForm> kinds[] = {
        FormsOf<Template>(), FormsOf<Controller>(), FormsOf<Material>(),  FormsOf<Mesh>(),
        FormsOf<Shader>(),   FormsOf<ShaderCode>(), FormsOf<AudioClip>(), FormsOf<Font>(),
        FormsOf<Texture>(),  FormsOf<Sprite>(),     FormsOf<TextAsset>(),
    };
    static const std::vector<AssetForm> forms = [] {
        std::vector<AssetForm> all;
        for (const std::vector<AssetForm>& kind : kinds)
            all.insert(all.end(), kind.begin(), kind.end());
        return all;
    }();
    return forms;
}

}  // namespace VoEngine
