#pragma once

#include <string>

// Plays a record file as fast as it can, and prints its goals and its winner. False, with the reason on the standard
// error, if the file is no whole match.
bool PlayInTerminal(const std::string& path);
