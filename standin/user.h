#pragma once

#include <cstdint>
#include <memory>

#include "standin/peer.h"

namespace StandIn {

// Somebody who has logged in. His name is all that identifies him, and he is kept until the stand-in ends.
struct User {
    template <class... Fields>
    void Send(MSGID id, const Fields&... fields) const {
        if (link) link->Send(id, fields...);
    }
    bool IsOnline() const { return link && link->IsOpen(); }

    uint32_t nUserID = 0;
    U8String szName;
    uint64_t token = 0;          // takes him from the login link to the base link
    std::shared_ptr<Peer> link;  // his latest base link, or null
};

// The result at the start of an answer.
enum class Result : uint16_t { OK = 0, Refused = 1, Full = 2 };

}  // namespace StandIn
