/*
 * Pins the exact text that the verify records give for themselves, one line for each kind of
 * record. Each case builds a record from fixed values, calls ToString and compares the result with
 * a literal. The texts are not uniform in their separators and vector forms, so a change to a
 * shared formatter can show up in several rows at once.
 */
#include "match/lock_step/verify_data.h"

#include <gtest/gtest.h>

namespace VoWorld {
namespace {

TEST(VerifyData, SaysInOneLineWhatHappened) {
    // The negative coordinate shows that a minus sign directly follows a separating dash or space,
    // as in "hp--5" further down.
    const KyVector2 place{1500, -20};
    const KyVector2 ahead{1000, 0};
    // 0.5 has an exact binary form, so its six decimals come out without rounding.
    const Vector3 up{0, 1, 0.5F};
    // The leading {} in most rows fills the base part of the record. 5000000000 is there because
    // it does not fit into 32 bits.
    const std::pair<std::string, std::string> cases[] = {
        {SVerifyDataStart{}.ToString(), "[START]"},
        {SVerifyDataEnd{}.ToString(), "[END]"},
        {SVerifyFrameInfo{{}, 7, 2}.ToString(), "FRAME-7-2"},
        {SVerifyFrameInfoNet{{}, 7, 2, true, 6}.ToString(), "[PACKET] NET FRAME-7-6-2"},
        {SVerifyMoveInfo{{}, 3, -500, 866}.ToString(), "MOVE-3--500-866"},
        {SVerifyAIAction{{}, 3, AIActionID::Idle, "now"}.ToString(), "AIAction-3-Idle-now"},
        {SVerifyAIActionMove{{}, 3, "to", place, ahead}.ToString(), "AIActionMove 3-to [1500, -20] [1000,0]"},
        {SVerifyDungeonStatus{{}, DungeonStatusID::LoadScene, "in"}.ToString(), "Dungeon-LoadScene-in"},
        {SVerifyOpData{{}, 3, LSOpDataType::StopSkill}.ToString(), "OpData-3-StopSkill"},
        {SVerifyLSUpdate{{}, "tick", 16}.ToString(), "[tick] 16"},
        {SVerifySetPosition{{}, 3, "to", place}.ToString(), "SetPosition 3-to [1500, -20]"},
        {SVerifyCombatState{{}, true, ECombatStateType::Ready}.ToString(), "Enter-Ready"},
        {SVerifyRect{{}, place, ahead, place, ahead}.ToString(),
         "Rect (x=1500, z=-20)-(x=1000, z=0)-(x=1500, z=-20)-(x=1000, z=0)"},
        {SVerifyKyVector{{}, "dir", ahead}.ToString(), "dir-(x=1000, z=0)"},
        {SVerifyVector3{{}, "up", up}.ToString(), "up-(0.000000, 1.000000, 0.500000)"},
        {SVerifyInt{{}, "hp", -5}.ToString(), "hp--5"},
        {SVerifyUpdateTime{{}, 5000000000}.ToString(), "UPDATE TIME 5000000000"},
        {SVerifyBulletCreate{{}, ObjType::Role, ObjComType::Ball, place, ahead}.ToString(),
         "Bullet Create: Type:Role Com Type:Ball pos:(x=1500, z=-20) dir:(x=1000, z=0)"},
        {SVerifyObjOp{{}, ObjType::Role, 3, false}.ToString(), "Obj Op:[Del] Type:Role ID:3"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(text, expected);
}

}  // namespace
}  // namespace VoWorld
