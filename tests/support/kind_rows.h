#pragma once

#include <string>
#include <vector>

namespace VoScheme {

// Returns the rows of all files in tests/support/kinds, by the order of the files' names, in the form that GameTables
// takes. Together they use every kind of buff, passive skill, step and bullet. A file has one row a line; empty lines
// and lines that begin with # are left out.
std::vector<std::string> KindRows();

}  // namespace VoScheme
