// The players' inputs, in messages and in record files.

#include "match/lock_step/operations.h"

#include <gmock/gmock.h>

#include <array>

#include "base/math/random.h"
#include "base/packet.h"
#include "base/text/convert.h"
#include "game_folder.h"
#include "match/dungeon.h"
#include "match/online/match_client.h"
#include "scheme/play/scenes.h"
#include "support/match_services.h"
#include "support/print.h"
#include "support/temp_folder.h"
#include "world/control/ai_component.h"
#include "world/object/obj.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

// Checks the players' inputs on their whole way: written to and read from record lines, read from
// packet bytes, compared for replacement, and executed on a running match. The first tests work on
// plain values and share the samples below, with Text as the common form for comparing them. The
// later ones start a practice match through MatchServices, call Execute directly and look at the
// heroes afterwards. Two tests draw their data from a generator with a fixed seed, so a failure
// repeats itself on the next run.
const LSOpData move = LSOpDataUserMove{7, 707, -707};
const LSOpData stopMove = LSOpDataUserStopMove{7};
const LSOpData skill = LSOpDataUserSkill{9, 2, -1, 0, 2000, 350};
const LSOpData stopSkill = LSOpDataUserStopSkill{9, 2};
const LSOpData win = LSOpDataWin{2};

std::string Text(const LSOpData& op) {
    std::string text;
    // The fixed frame id 12 gives each line the same four leading characters, "12:[", which the
    // round trip below cuts off.
    LockStepServerFrame{12, {op}}.GetString(text);
    return text;
}

std::optional<LSOpData> FromFile(std::string_view text) {
    return InitFromFile(Split(text, '|'));
}

TEST(Operations, AreOneLineAFrameInRecordFiles) {
    std::string text;
    LockStepServerFrame{12, {move, stopSkill}}.GetString(text);
    // A frame without inputs is its id alone, with no colon.
    LockStepServerFrame{13, {}}.GetString(text);
    EXPECT_EQ(text, "12:[1|7|707|-707][4|9|2]\n13\n");

    for (const LSOpData& op : {move, stopMove, skill, stopSkill, win}) {
        const std::string line = Text(op);
        // Drops "12:[" in front and "]" with the line break behind, 4 and 2 characters, which
        // leaves the fields between the brackets.
        const std::optional<LSOpData> read = FromFile(line.substr(4, line.size() - 6));
        ASSERT_TRUE(read) << line;
        EXPECT_EQ(Text(*read), line);
    }
    // Each text breaks one rule: no type, types outside 1 to 5, a field too few, a field that is
    // no number, or a value too big or negative for its field. 257 would become the valid type 1
    // if it were cut to a byte, and 4294967296 is one more than 32 bits hold.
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
    // 4 bytes of user id, 1 of skill type and four numbers of 4 bytes; the type of the input is
    // not among them, since Import gets it as an argument.
    ASSERT_EQ(out.mBuffer.size(), 21u);
    PacketIn whole(out.mBuffer);
    const std::optional<LSOpData> read = Import(LSOpDataType::Skill, whole);
    ASSERT_TRUE(read);
    EXPECT_EQ(Text(*read), Text(skill));
    EXPECT_TRUE(whole.IsReadDone());

    // One byte short must refuse the whole input, not yield one with a partly read last field.
    PacketIn cut(std::span(out.mBuffer).first(20));
    EXPECT_FALSE(Import(LSOpDataType::Skill, cut));
    PacketIn unknown(out.mBuffer);
    EXPECT_FALSE(Import(LSOpDataType::Max, unknown));
}

TEST(Operations, AreReadFromAnyBytesOrRefused) {
    // Bytes that follow the type byte, indexed by type: a move has an id and two numbers, 12 in
    // all. Type 0 is no input, so its entry is not used as a size. A new input type needs an entry
    // here.
    constexpr std::array<size_t, 6> sizes{0, 12, 4, 21, 5, 4};
    MT19937 chance;
    chance.Seed(1);
    int readable = 0;
    for (int i = 0; i < 20000; ++i) {
        std::vector<uint8_t> message(static_cast<size_t>(chance.Range(0, 100)));
        // Small values on even rounds hit valid types often; the odd rounds bring wide values that
        // are mostly no type at all.
        for (uint8_t& byte : message)
            byte = static_cast<uint8_t>(chance.Range(0, i % 2 == 0 ? 6 : 255));
        const auto announced = static_cast<uint8_t>(chance.Range(0, i % 5 == 0 ? 255 : 5));
        size_t inputs = 0;
        // A second, simple reader that tells how many inputs are whole. A move needs 13 bytes with
        // its type: at position 0 it fits a message of 13 and not one of 12.
        for (size_t at = 0; inputs < announced && at < message.size(); ++inputs) {
            const uint8_t type = message[at];
            if (type == 0 || type >= sizes.size() || at + 1 + sizes[type] > message.size()) break;
            at += 1 + sizes[type];
        }
        LockStepServerFrame frame;
        PacketIn packet(message);
        uint8_t type = 0;
        ASSERT_EQ(frame.Import(announced, packet, type), inputs == announced) << i;
        // After a failure the frame still holds the inputs read before the bad one, so a caller
        // has to heed the result of Import.
        ASSERT_EQ(frame.mDataList.size(), inputs) << i;
        readable += inputs == announced && announced > 0;
    }
    // Guards against a test that passes because nearly all messages were refused; frames that
    // announce no input don't count.
    EXPECT_GT(readable, 1000);
}

TEST(Operations, GiveWayToNewerOnesOfTheirSort) {
    // Moving and stopping replace one another, and so do a skill and its stop. A win stays even
    // when another win comes.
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
    // The ball has an id in the same registry as the heroes, so finding an object by id is not
    // enough: it must be a hero.
    const uint32_t ball = match.mObjManager->mBallList.at(0)->mID;

    LogCapture log;
    Execute(LSOpDataUserMove{100, 1000, 0}, match);
    services.Frame();
    EXPECT_TRUE(match.mObjManager->Get(100)->mComAI->mIsMoving());
    Execute(LSOpDataUserMove{ball, 1000, 0}, match);
    Execute(LSOpDataUserStopMove{77}, match);
    Execute(LSOpDataUserSkill{100, 5}, match);
    // Comes after type 5 on purpose: the user has been reported by then, so this one is dropped
    // without a line in the log.
    Execute(LSOpDataUserSkill{100, 200}, match);
    const std::string text = log.Text();
    EXPECT_THAT(text, testing::HasSubstr("User ID=77 has no hero"));
    EXPECT_THAT(text, testing::HasSubstr("User ID=" + std::to_string(ball) + " has no hero"));
    EXPECT_THAT(text, testing::HasSubstr("User ID=100 has no skill of type=5"));
    EXPECT_THAT(text, testing::Not(testing::HasSubstr("type=200"))) << "each user is reported once";
}

TEST(Operations, ActWithinTheLimitsOfHonestOnes) {
    MatchServices services;
    Dungeon& match = *services.Practice(VersusType::_1VS1);
    services.KickOff();
    services.Frame();
    const Obj& hero = *match.FindHero(100);

    // A direction has a length of about 1000. Lengths of 901 and 1100 pass unchanged, as (660,
    // -880) does, while 899 and 1101 are scaled to 1000. With INT32_MIN twice, the sum of the
    // squares is 2^63, one more than a signed 64-bit number holds.
    for (const auto& [sent, expected] : {
             std::pair<KyVector2, KyVector2>{{0, 10000}, {0, 1000}},
             {{660, -880}, {660, -880}},
             {{1101, 0}, {1000, 0}},
             {{899, 0}, {1000, 0}},
             {{0, -901}, {0, -901}},
             {{1, 1}, {707, 707}},
             {{INT32_MIN, INT32_MIN}, {-707, -707}},
         }) {
        Execute(LSOpDataUserMove{100, sent.x, sent.z}, match);
        services.Frame(0.032);
        EXPECT_EQ(hero.mComBase->mDirection, expected);
    }

    constexpr int32_t diagonal = 42190;
    // X and Z are the direction, Y is the distance. The distance is held between 0 and 42190, so
    // 7996000 becomes 42190 and -1 becomes 0. A direction of zero stays zero, as it has no length
    // to scale by.
    for (const auto& [sent, expected] : {
             std::pair<LSOpDataUserSkill, SkillAim>{{100, 0, 708, 5000, -707, 90}, {{708, -707}, 5000, 90}},
             {{100, 0, -600000, 7996000, 800000, 90}, {{-600, 800}, diagonal, 90}},
             {{100, 0, 2000000000, -1, 2000000000, 0}, {{707, 707}, 0, 0}},
             {{100, 0, 0, 5000, -1, 0}, {{0, -1000}, 5000, 0}},
             {{100, 0, 0, 5000, 0, 0}, {{0, 0}, 5000, 0}},
         }) {
        Execute(sent, match);
        // Read without a frame in between: Execute itself sets the aim.
        const SkillAim& aim = hero.mComSkill->mInputAim;
        EXPECT_EQ(aim.dir, expected.dir) << Text(sent);
        EXPECT_EQ(aim.distance, expected.distance) << Text(sent);
        EXPECT_EQ(aim.heldTime, expected.heldTime) << Text(sent);
    }
}

TEST(Operations, OfAnyContentKeepTheHeroesOnThePitch) {
    // The ends of the range and their neighbours, where negating, adding or squaring overflows
    // first, beside ordinary values.
    constexpr std::array<int32_t, 9> numbers{INT32_MIN, INT32_MIN + 1, -1000, -1, 0, 1, 1000, INT32_MAX - 1, INT32_MAX};
    MatchServices services;
    services.HaltComputerHeroes();
    MT19937 chance;
    chance.Seed(1);
    const auto number = [&] { return numbers[static_cast<size_t>(chance.Range(0, numbers.size() - 1))]; };
    for (const uint32_t nHeroID : HeroIDs()) {
        Dungeon& match = *services.Practice(VersusType::_2VS2, 1, nHeroID);
        services.KickOff();
        for (int i = 0; i < 600; ++i) {
            LSOpDataUserSkill any;
            // The user and the three computer heroes of a 2VS2 match.
            any.nUserID = std::array{100u, 1u, 2u, 3u}[static_cast<size_t>(chance.Range(0, 3))];
            any.nSkillType = static_cast<uint8_t>(chance.Range(0, SkillType::Passive));
            for (int32_t* field : {&any.nDataX, &any.nDataY, &any.nDataZ, &any.nLongPassTime})
                *field = number();
            if (i % 3 == 0)
                Execute(LSOpDataUserMove{any.nUserID, any.nDataX, any.nDataZ}, match);
            else
                Execute(any, match);
            services.Frame();
            // Checked after each frame and for all heroes, because an input of one can also push
            // another.
            for (const auto& player : ClientMatch::Instance().mMatchPlayers.heros) {
                const KyVector2 place = match.mObjManager->Get(player->nUserID)->mComBase->mPosition;
                ASSERT_TRUE(place.x >= match.mSceneScheme->nLeftX && place.x <= match.mSceneScheme->nRightX &&
                            place.z >= match.mSceneScheme->nDownZ && place.z <= match.mSceneScheme->nUpZ)
                    << "hero " << nHeroID << " is at " << place.ToString();
            }
        }
        // Without the release, the next Practice would hand back the running match and the next
        // hero would not be tried.
        DungeonManager::Instance().Release();
        services.Frame();
    }
}

}  // namespace
}  // namespace VoWorld
