#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace StandIn {

// Compares the digests that the players of one match report. The server doesn't compute the match, so the majority is
// taken to be right. Where there is none, as between two players who differ, all count as wrong.
class DigestVote {
public:
    // Adds a player's digest for the report with that number. `voters` are the players who can still send theirs.
    // Returns the players whose digest for that report can no longer win a majority.
    std::vector<uint32_t> Add(uint32_t report, uint32_t nUserID, std::string digest,
                              const std::vector<uint32_t>& voters);

private:
    std::map<uint32_t, std::map<uint32_t, std::string>> m_digests;  // by report, then by user id
};

}  // namespace StandIn
