#pragma once

#include <string>

#include "match/player_control.h"
#include "support/app/whole_client.h"

// A WholeClient whose player "Ada" has logged in, and goes straight into matches:
//
//     PlayedMatch game;
//     game.MakePractice(2);
//     game.KickOff();
//
// Computer heroes stand still unless GlobalConfig::UseAI is set before the match is made.
class PlayedMatch : public WholeClient {
public:
    PlayedMatch();

    void Do(const std::string& statements) { Lua("(function() " + statements + " end)() or 0"); }

    // One a side in the Harbour Yard, with that hero on both sides.
    void MakePractice(uint32_t nHeroID, bool isAway = false);
    void RunMatch();                                         // hands the match that has been made to the scripts
    void KickOff();                                          // the same, and waits until play has begun
    int TimesOver() { return std::stoi(Lua("timesOver")); }  // how often the scripts have reported an end

    static VoBase::Vector3 HeroPosition() { return VoWorld::PlayerControl::Instance().mLocalPosition(); }
    static VoBase::Vector3 BallPosition();
};
