/*
 * Checks in which order a match visits its objects after some were deleted and others took their
 * slots.
 */
#include "world/registry.h"

#include <gmock/gmock.h>

#include "support/match_bench.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

std::vector<uint32_t> Order(const MatchBench& match) {
    std::vector<uint32_t> ids;
    for (const Obj* obj : *match.mObjManager)
        ids.push_back(obj->mID);
    return ids;
}

TEST(Registry, ANewObjectTakesTheSlotFreedLast) {
    MatchBench match;
    for (int i = 0; i < 4; ++i)
        match.Hero(ObjCamp::Camp1, {1000 * i, 0});
    match.mObjManager->DeleteObj(2);
    match.mObjManager->DeleteObj(3);
    match.Hero(ObjCamp::Camp1, {});
    match.Hero(ObjCamp::Camp1, {});
    // IDs aren't used again. Slot 3 was freed last, so 5 goes there and 6 takes the slot of 2.
    EXPECT_THAT(Order(match), ElementsAre(1, 6, 5, 4));
}

}  // namespace
}  // namespace VoWorld
