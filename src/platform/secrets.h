#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>

namespace VoBase {

// A number from the system's secure generator, for keys. Throws std::system_error if the system has none.
uint64_t SecureRandom();

// Wipe overwrites a secret with zeros in a way that the compiler can't leave out. A text is also emptied.
void Wipe(std::span<uint8_t> bytes);
void Wipe(std::string& text);

}  // namespace VoBase
