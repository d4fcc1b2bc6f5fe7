#pragma once

#include "app/facade/required.h"
#include "match/online/match_client.h"
#include "net/clients/login.h"

// The client modules that the facades forward to. They start after the script function Main has run, and until then
// these functions throw.
namespace VoApp {

inline VoNet::ClientLogin& LoginModule() {
    return Required(dynamic_cast<VoNet::ClientLogin*>(VoNet::CLT_MGR::Get(VoNet::CLT_ID::Login)), "login module yet");
}

inline VoWorld::ClientMatch& MatchModule() {
    return Required(dynamic_cast<VoWorld::ClientMatch*>(VoNet::CLT_MGR::Get(VoNet::CLT_ID::Match)), "match module yet");
}

}  // namespace VoApp
