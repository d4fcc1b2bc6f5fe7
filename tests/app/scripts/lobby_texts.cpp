#include <gtest/gtest.h>

#include "base/text/convert.h"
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
    const std::string languages = *Bundle::Open(SchemeBundle())->ReadText("language");
    for (const std::string_view row : Split(languages, '\n')) {
        const std::vector<std::string_view> cells = Split(row, ',');
        if (!cells[0].ends_with("100_desc") && !cells[0].ends_with("200_desc")) continue;
        for (const size_t language : {1, 2}) {
            text.SetText(cells.at(language));
            EXPECT_LE(text.Sizes(Axis::Vertical).preferred, text.Object().GetRectangle()->Size().y) << cells[language];
        }
    }
}

}  // namespace
