#pragma once

#include <algorithm>
#include <cstdint>
#include <sstream>
#include <string>
#include <vector>

using Bytes = std::vector<uint8_t>;

// Bytes that are written out by hand, so that no code of the client has a part in them: "e9030000 03 'Ann 00*4". A word
// is hexadecimal bytes in the order of the wire, a text after a quote, or bytes with the number of their repetitions.
inline Bytes Hex(const std::string& text) {
    Bytes bytes;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        if (word[0] == '\'') {
            bytes.insert(bytes.end(), word.begin() + 1, word.end());
            continue;
        }
        const size_t end = std::min(word.find('*'), word.size());
        for (int times = end < word.size() ? std::stoi(word.substr(end + 1)) : 1; times > 0; --times)
            for (size_t i = 0; i < end; i += 2)
                bytes.push_back(static_cast<uint8_t>(std::stoi(word.substr(i, 2), nullptr, 16)));
    }
    return bytes;
}
