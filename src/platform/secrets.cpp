/*
 * Draws random numbers from the system's generator, and overwrites memory before it is given up.
 */
#include "platform/secrets.h"

#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <system_error>

namespace VoBase {

uint64_t SecureRandom() {
    uint64_t number = 0;
    if (getentropy(&number, sizeof(number)) != 0) throw std::system_error(errno, std::generic_category(), "getentropy");
    return number;
}

void Wipe(std::span<uint8_t> bytes) {
    if (!bytes.empty()) explicit_bzero(bytes.data(), bytes.size());
}

void Wipe(std::string& text) {
    // The zeros come first: after clear() the size is 0, and nothing would be overwritten.
    explicit_bzero(text.data(), text.size());
    text.clear();
}

}  // namespace VoBase
