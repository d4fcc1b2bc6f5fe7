/*
 * Checks icons that take their sprites from atlases loaded on demand. A test names a sprite and an
 * atlas id, runs frames until the atlas is there and reads the sprite back from the KyImage beside
 * the icon. Icons hold references to their atlas, so the asset manager's nodes show whether these
 * are returned.
 */
#include "ui/widgets/atlas_icons.h"

#include <gmock/gmock.h>

#include "scheme/manager.h"
#include "scheme/play/roles.h"
#include "support/media/game_stage.h"
#include "ui/widgets/atlas_image.h"

namespace {

using namespace VoUI;

struct AtlasIcons : testing::Test {
    // Runs before the stage member is destroyed, so the atlases go while the engine still exists.
    ~AtlasIcons() override { UIAssetsManager::Instance().Release(); }

    template <class Kind>
    Kind& Make() {
        return stage.Make("<Object><Image/><KyImage/></Object>").Add<Kind>();
    }
    static std::string SpriteOf(const Component& icon) { return icon.Object().Get<KyImage>()->sprite(); }

    GameStage stage;
};

TEST_F(AtlasIcons, IconsShareAnAtlasUntilTheLastLetsGo) {
    constexpr uint32_t shapes = 80002;
    auto &first = Make<KyItemIconMono>(), &second = Make<KyItemIconMono>();
    first.SetIconWith("Blur", shapes);
    // Asked for twice before the atlas is loaded, the icon shows the later sprite.
    first.SetIconWith("Circle", shapes);
    EXPECT_FALSE(first.Object().Get<Image>()->IsEnabled()) << "it would be a white square";
    stage.Frames(10);
    EXPECT_TRUE(first.Object().Get<Image>()->IsEnabled());
    // The atlas is loaded by now, so this needs no further frames.
    second.SetIconWith("Fade", shapes);
    // Neither an atlas nor an item has this id, and the icon keeps what it shows.
    second.SetIconWith("Blur", 4711);
    second.SetItemWithID(4711);
    EXPECT_EQ(SpriteOf(first), "Circle");
    EXPECT_EQ(SpriteOf(second), "Fade");

    // The first icon asked twice but lets go once. The atlas must survive this for the second
    // icon, and vanish with it, so no surplus reference may remain.
    first.OnRelease();
    EXPECT_TRUE(UIAssetsManager::Instance().GetAssetsNode("shapes"));
    second.Object().DestroyNow();
    EXPECT_FALSE(UIAssetsManager::Instance().GetAssetsNode("shapes"));
}

// Goes through the game's own tables, so a row naming a picture its atlas lacks fails here.
TEST_F(AtlasIcons, TheGameHasAPictureOfEachItemEmojiAndOpponent) {
    const auto expectPicture = [this](const std::string& name, uint32_t atlas) {
        auto& icon = Make<KyItemIconMono>();
        icon.SetIconWith(name, atlas);
        stage.Frames(5);
        EXPECT_EQ(SpriteOf(icon), name);
    };
    for (const VoScheme::SScpItem& item : VoScheme::Scp<VoScheme::SchemeItem>().m_DataList)
        expectPicture(item.szIcon, item.nAtlasID);
    for (const VoScheme::SScpEmojiIcon& emoji : VoScheme::Scp<VoScheme::SchemeEmojiIcon>().m_DataList)
        expectPicture(emoji.nCount > 1 ? emoji.szName + "_1" : emoji.szName, emoji.nAtlasID);
    constexpr uint32_t heads = 80003;
    for (const VoScheme::SScpRole* hero : VoScheme::Scp<VoScheme::SchemeRole>().GetAll(false))
        expectPicture(hero->szIcon + "_enemy", heads);
}

TEST_F(AtlasIcons, AnEmojiGoesRoundItsFrames) {
    stage.AddResource(89001, "wave_1.svg", R"(<svg width="4" height="4"/>)");
    stage.AddResource(89002, "wave_2.svg", R"(<svg width="4" height="4"/>)");
    auto& emoji = Make<KySpriteAnimation>();
    const VoScheme::SScpEmojiIcon row{.szName = "wave", .nCount = 2, .nAtlasID = 89001};
    emoji.SetEmoji(&row);
    // Transparent until the atlas has arrived.
    EXPECT_EQ(emoji.target().GetColor().a, 0);
    std::vector<std::string> frames;
    for (int second = 0; second < 3; ++second) {
        // Samples at 0.5, 1.5 and 2.5 seconds. With a new frame each second, that keeps clear of
        // the moments of change.
        stage.Run(second == 0 ? 0.5 : 1);
        frames.push_back(SpriteOf(emoji));
    }
    EXPECT_THAT(frames, testing::ElementsAre("wave_2", "wave_1", "wave_2"));
    EXPECT_EQ(emoji.target().GetColor().a, 1);
}

}  // namespace
