// The players' inputs, in messages and in record files.

#include "match/operations.h"

#include <gmock/gmock.h>

#include "base/convert.h"
#include "base/packet.h"
#include "match/dungeon.h"
#include "support/match_services.h"
#include "support/temp_folder.h"
#include "world/ai_component.h"
#include "world/obj.h"
#include "world/registry.h"

namespace VoWorld {
namespace {

// Checks that a player's input survives both of its written forms, the bracketed text of record
// files and the bytes of messages, and that damaged input is refused in either. The samples below
// are turned into text by Text and read back by FromFile, and two inputs count as equal when their
// texts are. The last two tests ask which input gives way to a newer one, and run inputs against a
// practice match.
const LSOpData move = LSOpDataUserMove{7, 707, -707};
const LSOpData stopMove = LSOpDataUserStopMove{7};
const LSOpData skill = LSOpDataUserSkill{9, 2, -1, 0, 2000, 350};
const LSOpData stopSkill = LSOpDataUserStopSkill{9, 2};
const LSOpData win = LSOpDataWin{2};

std::string Text(const LSOpData& op) {
    std::string text;
    LockStepServerFrame{12, {op}}.GetString(text);
    return text;
}

std::optional<LSOpData> FromFile(std::string_view text) {
    std::vector<std::string_view> parts;
    ForEachPart(text, '|', [&parts](std::string_view part) {
        parts.push_back(part);
        return true;
    });
    return InitFromFile(parts);
}

TEST(Operations, AreOneLineAFrameInRecordFiles) {
    std::string text;
    LockStepServerFrame{12, {move, stopSkill}}.GetString(text);
    LockStepServerFrame{13, {}}.GetString(text);
    EXPECT_EQ(text, "12:[1|7|707|-707][4|9|2]\n13\n");

    for (const LSOpData& op : {move, stopMove, skill, stopSkill, win}) {
        const std::string line = Text(op);
        // Cuts off the "12:[" in front, 4 characters, and the bracket and line end behind, 2 more,
        // hence size - 6. Of 12:[2|7] with its line end, 9 characters, 2|7 remains. This holds
        // only while Text uses a frame number of two digits.
        const std::optional<LSOpData> read = FromFile(line.substr(4, line.size() - 6));
        ASSERT_TRUE(read) << line;
        EXPECT_EQ(Text(*read), line);
    }
    // 257 would pass for the 1 of a move if it were cut to a byte, 256 is one more than a byte
    // holds, and 4294967296 one more than 32 bits hold.
    for (const char* broken :
         {"", "0|7", "6|7", "257|7|0|0", "1|7|707", "1|7|707|x", "4|9|256", "2|-7", "5|4294967296"})
        EXPECT_FALSE(FromFile(broken)) << broken;
}

TEST(Operations, AreReadFromMessagesToTheByte) {
    PacketOut out;
    out.Write<uint32_t>(9);
    out.Write<uint8_t>(2);
    for (const int32_t value : {-1, 0, 2000, 350})
        out.Write(value);
    ASSERT_EQ(out.mBuffer.size(), 21u);
    PacketIn whole(out.mBuffer);
    const std::optional<LSOpData> read = Import(LSOpDataType::Skill, whole);
    ASSERT_TRUE(read);
    EXPECT_EQ(Text(*read), Text(skill));
    EXPECT_TRUE(whole.IsReadDone());

    // 20 of the 21 bytes (4 + 1 + 4 * 4) leave three for the last number, which must fail the
    // whole input.
    PacketIn cut(std::span(out.mBuffer).first(20));
    EXPECT_FALSE(Import(LSOpDataType::Skill, cut));
    // The bytes are complete this time, so only the sort can be the reason for the refusal.
    PacketIn unknown(out.mBuffer);
    EXPECT_FALSE(Import(LSOpDataType::Max, unknown));
}

TEST(Operations, GiveWayToNewerOnesOfTheirSort) {
    EXPECT_TRUE(NeedReplace(move, LSOpDataType::StopMove));
    EXPECT_TRUE(NeedReplace(stopSkill, LSOpDataType::Skill));
    EXPECT_FALSE(NeedReplace(move, LSOpDataType::Skill));
    EXPECT_FALSE(NeedReplace(skill, LSOpDataType::StopMove));
    EXPECT_FALSE(NeedReplace(win, LSOpDataType::Win));
}

TEST(Operations, OfNobodyAreDropped) {
    MatchServices services;
    Dungeon& match = *services.Practice(VersusType::_1VS1);
    services.KickOff();
    services.Frame();
    const uint32_t ball = match.mObjManager->mBallList.at(0)->mID;

    LogCapture log;
    Execute(LSOpDataUserMove{100, 1000, 0}, match);
    services.Frame();
    EXPECT_TRUE(match.mObjManager->Get(100)->mComAI->mIsMoving());
    // The ball has an object under its ID but is no hero, so finding an object isn't enough.
    Execute(LSOpDataUserMove{ball, 1000, 0}, match);
    Execute(LSOpDataUserStopMove{77}, match);
    Execute(LSOpDataUserSkill{100, 5}, match);
    const std::string text = log.Text();
    EXPECT_THAT(text, testing::HasSubstr("User ID=77 has no hero"));
    EXPECT_THAT(text, testing::HasSubstr("User ID=" + std::to_string(ball) + " has no hero"));
    EXPECT_THAT(text, testing::HasSubstr("User ID=100 has no skill of type=5"));
}

}  // namespace
}  // namespace VoWorld
