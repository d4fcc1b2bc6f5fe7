#pragma once

#include <string>

// Where the build packed the game's data.
std::string GameFolder();
