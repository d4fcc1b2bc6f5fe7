#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Where the build packed the game's data.
std::string GameFolder();
std::string PackagedPrefix();  // of the bundles that the resource table names: GameFolder and "!assets/"
std::string SchemeBundle();    // its tables
std::string BuiltInBundle();   // the resources that come with the program: shaders, fonts
std::string UpdateFolder();    // what an update server hands out for these bundles

// From its tables: the heroes whom players can choose, and the pitches.
std::vector<uint32_t> HeroIDs();
std::vector<uint32_t> PitchIDs();

// A match that was played with it.
std::string RecordedMatch();

// The files in tests/support/kinds, sorted, with | between them.
std::string KindRowFiles();
