#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/ui/canvas/image.h"
#include "scheme/lobby/items.h"
#include "scheme/lobby/profile.h"
#include "ui/loading/bundle_nodes.h"

// Pictures out of atlases that their screen doesn't depend on, and that are loaded when they are asked for.
namespace VoUI {

// Keeps one atlas loaded, and calls `show` when it is there.
class HeldAtlas final : private IEventSink {
public:
    explicit HeldAtlas(std::function<void()> show) : m_show(std::move(show)) {}
    ~HeldAtlas() override { Release(); }

    void Load(const std::shared_ptr<const SScpResLoad>& row);  // calls `show` at once if the atlas is loaded
    void Release();
    const std::string* Name() const { return m_AssetsNode ? &m_AssetsNode->mResLoadData().szName : nullptr; }

private:
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;

    std::function<void()> m_show;
    std::shared_ptr<UIAssetsNode> m_AssetsNode;
    Subscriptions m_subscriptions;
};

// Shows the icon of an item, or any other, through the KyImage of its object. Until its atlas has loaded, the last icon
// stays, or else the Image is disabled. An unknown item or atlas is logged, and leaves the picture as it is. An icon
// that the atlas lacks disables the Image.
class KyItemIconMono final : public Component {
public:
    void SetItemWithID(uint32_t itemId);
    void SetItemWithScp(const VoScheme::SScpItem& row) { SetIconWith(row.szIcon, row.nAtlasID); }
    void SetIconWith(const std::string& icon, uint32_t atlasId);
    void OnRelease() { m_atlas.Release(); }

private:
    void OnDestroy() override { OnRelease(); }
    void SetImage();
    void HideIfEmpty() const;

    HeldAtlas m_atlas{[this] { SetImage(); }};
    std::string m_szIcon;
};

// Shows an emoji on the Image of its object, and goes round its frames if it has several. The image is transparent
// until the atlas has loaded. Settings: updateInterval, the seconds for a frame.
class KySpriteAnimation final : public Component {
public:
    void SetEmoji(const VoScheme::SScpEmojiIcon* row);
    void SetSp(uint32_t index);  // frames count from 1
    bool OnEventExecute();       // shows the present frame again
    Image& target() { return Object().GetOrAdd<Image>(); }

    void Declare(Settings& settings) override;

private:
    void OnFrame() override;
    void OnDestroy() override { m_atlas.Release(); }

    HeldAtlas m_atlas{[this] { OnEventExecute(); }};
    std::optional<VoScheme::SScpEmojiIcon> m_EmojiIconData;
    float updateInterval = 1;
    float m_Timer = 0;
    uint32_t m_CurIndex = 1;
};

}  // namespace VoUI
