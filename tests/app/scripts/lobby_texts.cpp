/*
 * Logs in to a whole client and puts the skill descriptions of the language table, one after
 * another, into the text on the hero card, where the height each one asks for must not exceed that
 * of the rectangle.
 */
#include <gtest/gtest.h>

#include "base/text/csv.h"
#include "engine/scene/rectangle.h"
#include "engine/ui/text/text.h"
#include "game_folder.h"
#include "platform/bundle.h"
#include "support/app/whole_client.h"

namespace {

using namespace VoEngine;

TEST(LobbyTexts, TheSkillsOfAHeroFitOnHisCardInEachLanguageWithoutShrinking) {
    WholeClient client;
    client.LogIn("Ada");
    Text& text = *client.AwaitShown("UILobby/Card/Skill/Text").Get<Text>();
    CSVReader languages;
    ASSERT_TRUE(languages.Load("language", *Bundle::Open(SchemeBundle())->ReadText("language"), 0));
    for (int row = 0; row < languages.mRowCount; ++row) {
        const std::string_view key = languages.GetString(row, 0);
        if (!key.ends_with("100_desc") && !key.ends_with("200_desc")) continue;
        // Column 0 holds the key, so the languages start at 1.
        for (int language = 1; language < languages.mColCount; ++language) {
            std::string description(languages.GetString(row, language));
            std::erase(description, '"');
            text.SetText(description);
            // Preferred is the height the text asks for at full size.
            EXPECT_LE(text.Sizes(Axis::Vertical).preferred, text.Object().GetRectangle()->Size().y) << description;
        }
    }
}

}  // namespace
