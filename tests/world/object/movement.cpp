/*
 * Checks how the ways of moving deal with what stands in the way. A test builds its own
 * MatchBench, places heroes around firstPlace, hands small Collision fakes to mGroundManager where
 * it needs them, and then calls the hero's mComMove. The outcome is read back from the position
 * and facing in mComBase. The expected places come from a way being cut into steps of 200, with
 * the collisions asked along it and not just at its end.
 */
#include "world/object/movement.h"

#include <gtest/gtest.h>

#include <functional>

#include "support/match_bench.h"

namespace VoWorld {
namespace {

constexpr KyVector2 firstPlace{10000, 11000};

// Turns what passes it, without stopping it.
struct Bend : Collision {
    bool OnObjCheck(MoveStep& step) override {
        if (step.position.x > 11000) step.dir = up;
        return false;
    }
    void AddTo(StateDigest&) const override {}
};

// A wall thinner than any way.
struct ThinWall : Collision {
    // The wall is 300 thick, from just beyond 11000 up to 11300. A mover that tested only its end
    // point would jump over it.
    bool OnObjCheck(MoveStep& step) override { return step.position.x > 11000 && step.position.x <= 11300; }
    void AddTo(StateDigest&) const override {}
};

struct Portal : Collision {
    bool OnPortalCheck(MoveStep& step) override {
        if (step.position.x <= 11000) return false;
        step.position = {20000, 5000};
        step.isPortal = true;
        return true;
    }
    void AddTo(StateDigest&) const override {}
};

TEST(Move, WaysOfMovingDiffer) {
    const struct {
        const char* name;
        std::function<void(ObjComMove&)> go;  // 3000 to the right
        // A way that asks OnObjCheck turns at 11200, the first step of 200 beyond 11000. That uses
        // 1200 of the 3000, and the other 1800 lead up from 11000 to 12800. A way that doesn't ask
        // ends at 13000.
        KyVector2 pastBend;
        KyVector2 pastPortal;
        bool isFacingChanged;
    } ways[] = {
        {"walk", [](ObjComMove& move) { move.Move(right, 1000); }, {13000, 11000}, {20000, 5000}, true},
        {"slip",
         [](ObjComMove& move) {
             bool isHit = false;
             move.Slip(right, 1000, 3000, isHit);
         },
         {11200, 12800},
         {20000, 5000},
         false},
        {"belt",
         [](ObjComMove& move) { move.BeConveyorBelt(right, 1000, 3000); },
         {11200, 12800},
         {20000, 5000},
         false},
        {"drag", [](ObjComMove& move) { move.Drag(right, 1000, 3000); }, {11200, 12800}, {13000, 11000}, false},
    };
    for (const auto& way : ways) {
        MatchBench match({.rows = {"Role nID=1 nSpeed=3000"}});
        Obj& hero = match.Hero(2, firstPlace);
        const KyVector2 facing = hero.mComBase->mDirection;

        const auto bend = std::make_shared<Bend>();
        match.mGroundManager->AddCollision(bend);
        way.go(*hero.mComMove);
        EXPECT_EQ(hero.mComBase->mPosition, way.pastBend) << way.name;
        EXPECT_EQ(hero.mComBase->mDirection, way.isFacingChanged ? right : facing) << way.name;

        // The bend has to be out of play before the second run, or it would turn the hero on his
        // way to the portal.
        bend->mInvalid = true;
        match.mGroundManager->AddPortal(std::make_shared<Portal>());
        hero.mComBase->mPosition = firstPlace;
        way.go(*hero.mComMove);
        EXPECT_EQ(hero.mComBase->mPosition, way.pastPortal) << way.name;
    }
}

TEST(Move, NothingIsTooFastForAThinWall) {
    MatchBench match;
    Obj& hero = match.Hero(1, firstPlace);
    match.mGroundManager->AddCollision(std::make_shared<ThinWall>());
    bool isHit = false;
    // The result is the length asked for, 100 * 100000 / 1000 = 10000, though the hero gets only
    // 1200 far.
    EXPECT_EQ(hero.mComMove->Slip(right, 100, 100000, isHit), 10000);
    EXPECT_TRUE(isHit);
    EXPECT_EQ(hero.mComBase->mPosition, KyVector2(11200, 11000));
}

TEST(Move, HeroesPushEachOtherApartEvenAtRest) {
    MatchBench match;
    Obj& hero = match.Hero(1, firstPlace);
    match.Hero(2, firstPlace - right);
    hero.mComMove->Move(right, 0);
    // The other stands at 9000, so the hero ends at 9000 + 550 + 550 + 1.
    EXPECT_EQ(hero.mComBase->mPosition, KyVector2(10101, 11000));  // each has a radius of 550

    hero.mComBase->mPosition = firstPlace;
    hero.mComProp->AddFlag(ObjFlagID::NoRolePush);
    hero.mComMove->Move(right, 0);
    EXPECT_EQ(hero.mComBase->mPosition, firstPlace);
}

TEST(Move, KeepsCountOfTheWayWalked) {
    MatchBench match({.rows = {"Role nID=1 nSpeed=4700"}});
    Obj& hero = match.Hero(1, firstPlace);
    hero.mComProp->AddFlag(ObjFlagID::CantRotate);
    hero.mComMove->Move(up, 1000);
    hero.mComMove->Drag(up, 1000, 1000);
    // One second of walking counts 4700. The 1000 of the drag are left out, or this would be 5700.
    EXPECT_EQ(hero.mComMove->nMoveTotalLength, 4700);
    EXPECT_EQ(hero.mComBase->mDirection, right);
}

}  // namespace
}  // namespace VoWorld
