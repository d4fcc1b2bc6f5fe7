/*
 * Keeps the digests of each report by player and, with each new one, works out who can no longer
 * get a majority.
 */
#include "standin/digests.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace StandIn {

std::vector<uint32_t> DigestVote::Add(uint32_t report, uint32_t nUserID, std::string digest,
                                      const std::vector<uint32_t>& voters) {
    std::map<uint32_t, std::string>& votes = m_digests[report];
    votes[nUserID] = std::move(digest);  // a player who rejoins reports everything again
    const auto missing = std::ranges::count_if(voters, [&votes](uint32_t voter) { return !votes.contains(voter); });

    std::vector<uint32_t> outvoted;
    for (const auto& vote : votes) {
        const auto same = std::ranges::count_if(votes, [&vote](auto& other) { return other.second == vote.second; });
        // With digests A, A and B and one voter missing, B has 2 * (1 + 1) <= 3 + 1 and is
        // outvoted; A has 6 > 4.
        if (2 * (same + missing) <= std::ssize(votes) + missing) outvoted.push_back(vote.first);
    }
    return outvoted;
}

}  // namespace StandIn
