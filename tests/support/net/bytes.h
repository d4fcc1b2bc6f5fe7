#pragma once

#include <cstdint>
#include <sstream>
#include <string>
#include <vector>

using Bytes = std::vector<uint8_t>;

// Bytes written out by hand: Hex("01 02 ff").
inline Bytes Hex(const std::string& text) {
    Bytes bytes;
    std::istringstream numbers(text);
    for (unsigned byte = 0; numbers >> std::hex >> byte;)
        bytes.push_back(static_cast<uint8_t>(byte));
    return bytes;
}
