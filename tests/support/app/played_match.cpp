/*
 * Plays matches by running Lua statements inside a logged-in client. The constructor sets the
 * script globals Match and timesOver, which RunMatch uses, so a match has to be made between
 * construction and RunMatch.
 */
#include "support/app/played_match.h"

#include "app/facade/util.h"
#include "base/settings.h"
#include "support/local_text.h"

PlayedMatch::PlayedMatch() {
    LogIn("Ada");
    AwaitShown("UILobby");
    Do(R"(require("Game").Leave() Match, timesOver = require("match/Match"), 0)");
    VoBase::GlobalConfig::Instance().UseAI = false;
}

void PlayedMatch::MakePractice(uint32_t nHeroID, bool isAway) {
    // Without `local`, hero and isAway become globals. `3 - nCamp` swaps camps 1 and 2, while at
    // home the loop gets an empty table.
    Do("hero, isAway = " + std::to_string(nHeroID) + (isAway ? ", true" : ", false") + R"(
        local values = {}
        for index = 1, HeroPubProp.Max - HeroPubProp.Exp do values[index] = index == HeroPubProp.Level and 1 or 0 end
        Util.CreateLocalDungeonWithHero(hero, 1, VoWorld.PlayModel.Local, 1, values, nil, true,
                                        ScpUtil.GetLocalDungeonSceneNodes()[1])
        for _, player in ipairs(isAway and Util.GetAllMatchPlayer() or {}) do player.nCamp = 3 - player.nCamp end)");
}

void PlayedMatch::RunMatch() {
    Do("Match.Run(function() timesOver = timesOver + 1 end)");
}

void PlayedMatch::KickOff() {
    RunMatch();
    Await("the kick-off", [this] { return TextAt("UIHud/Banner/Text") == LocalText("tip_go"); }, 30);
}

VoBase::Vector3 PlayedMatch::BallPosition() {
    // Throws if there is no ball yet.
    return VoApp::Util::GetBallPos(VoApp::Util::GetAllBallIDs().value().at(0));
}
