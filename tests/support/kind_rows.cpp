/*
 * Gathers the rows of the files that KindRowFiles lists, and throws if one of them can't be
 * opened.
 */
#include "support/kind_rows.h"

#include <fstream>
#include <stdexcept>

#include "base/text/convert.h"
#include "game_folder.h"

namespace VoScheme {

std::vector<std::string> KindRows() {
    std::vector<std::string> rows;
    // Needs a name of its own, because the loop's string_views point into it.
    const std::string paths = KindRowFiles();
    for (const std::string_view path : VoBase::Split(paths, '|')) {
        std::ifstream file{std::string(path)};
        if (!file) throw std::runtime_error("can't read " + std::string(path));
        for (std::string line; std::getline(file, line);)
            if (!line.empty() && !line.starts_with('#')) rows.push_back(line);
    }
    return rows;
}

}  // namespace VoScheme
