#pragma once

#include <string>

// Where the build packed the game's data.
std::string GameFolder();
std::string PackagedPrefix();  // of the bundles that the resource table names: GameFolder and "!assets/"
std::string SchemeBundle();    // its tables
std::string BuiltInBundle();   // the resources that come with the program: shaders, fonts
std::string UpdateFolder();    // what an update server hands out for these bundles

// A match that was played with it.
std::string RecordedMatch();

// The files in tests/support/kinds, sorted, with | between them.
std::string KindRowFiles();
