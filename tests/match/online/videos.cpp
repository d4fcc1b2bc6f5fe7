// Recorded matches on the video server: their lists, their download and their replay.

#include "match/online/online_client.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Plays the video server's part for one listed match and reads back the file that the client saves
// of it.
class Videos : public OnlineClient {
protected:
    static constexpr uint64_t listedID = 0x0102030405060708;

    // A result of 0 and a count of 1 come before the entry. The calls that the list causes are
    // cleared, so tests see those of the download.
    void List() {
        FromLobby(MSGID::Clt_V_CombatRecordList, Hex("0000 01 " + ListedMatch()));
        services.mCalls.clear();
    }
    static Bytes Counted(const Bytes& chunk) { return Body(static_cast<uint16_t>(chunk.size())) + chunk; }
    // Writes one answer of a download: the result, whether it starts a new one, the match, the
    // size of the whole download, and the chunk behind its 16-bit length.
    void Chunk(bool isNew, size_t total, const Bytes& chunk, uint64_t id = listedID,
               MSGID message = MSGID::Clt_V_CombatDatas) {
        FromLobby(message, Hex("0000") + Body(isNew, id, static_cast<uint32_t>(total)) + Counted(chunk));
    }
    // The file is named after the match id in decimal: 0x0102030405060708 is 72623859790382856.
    std::string Path() const { return folder.path + "/72623859790382856.cr"; }
    std::string FramesInFile() const {
        const std::string text = ReadWholeFile(Path()).value_or("\nno file");
        return text.substr(text.find('\n') + 1);
    }
};

TEST_F(Videos, AreListedWithTheResultAsTheUserSeesIt) {
    List();
    const SCombatVideo& video = *client.GetCombatVideoAry().at(0);
    EXPECT_EQ(video.ToString(),
              "SCombatVideo Version:9, DungeonID:72623859790382856, PlayModel:1, VersusType:1, GamePlay1, SceneID:1, "
              "MVPUser:1002, WinCamp:2");
    EXPECT_EQ(video.nCombatTime, 90000u);
    const SCRUser& bob = video.GetAllPlayerInfo().at(1);
    EXPECT_EQ(bob.ToString(), "SCRUser ID:1002, Name:Bob, HeadIcon:7, Camp:2, bLocal:True, Hero:2");
    EXPECT_EQ(std::tuple(bob.nCptveLevel, bob.GetHeroSkinID(), bob.bWinCamp), std::tuple(8u, 3002u, true));
    // Bob's entry ends with two pairs, 3 under key 8 and 12 under key 1. A key that is not listed
    // counts as 0, and so does one that just the other player has.
    EXPECT_EQ(video.GetStatisticsCount(1002, 1), 12u);
    EXPECT_EQ(video.GetStatisticsCount(1002, 2), 0u);
    EXPECT_EQ(video.GetStatisticsCount(1001, 8), 0u);

    // The score is turned to the user's side: Ann in camp 1 sees 1:3 and Bob in camp 2 sees 3:1. A
    // user who did not play gets camp 0 and 0:0.
    for (const auto& [user, result] :
         {std::pair{1001u, "False 1 1:3"}, std::pair{1002u, "True 2 3:1"}, std::pair{1003u, "False 0 0:0"}}) {
        client.Clean();
        // The user has to change before the list is read again, because the result depends on who
        // is logged in.
        ClientLogin::Instance().mUserID = user;
        List();
        const SCombatVideo& seen = *client.GetCombatVideo(listedID, false);
        EXPECT_EQ(Format("{0} {1} {2}:{3}", seen.bWinCamp, seen.nLocalCamp, seen.nBlueScore, seen.nRedScore), result);
    }
}

TEST_F(Videos, AddUpOverSeveralAnswersAndKeepTheirLikes) {
    const auto entry = [](const std::string& id, const std::string& time) {
        return " " + ListedMatch(id + "00000000000000", time + "000000", "02000000 03000000");
    };
    FromLobby(MSGID::Clt_V_VideoList, Hex("0000 02" + entry("01", "30") + entry("02", "10")));
    // Match 1 comes a second time. It must be listed once, at its new place behind 3, which gives
    // the order 2, 3, 1.
    FromLobby(MSGID::Clt_V_VideoList, Hex("0000 02" + entry("03", "20") + entry("01", "00")));
    // The result is not 0 here, so match 4 is not taken over, and the likes sent for it below find
    // nothing to change.
    FromLobby(MSGID::Clt_V_VideoList, Hex("0100 01" + entry("04", "00")));
    FromLobby(MSGID::Clt_V_VideoLike,
              Hex("0000 02 0300000000000000 05000000 06000000 0400000000000000 07000000 08000000"));
    // Clean must leave the public list alone, which is why it is called before the list is read.
    client.Clean();
    std::string list;
    for (int32_t i = 0; i < client.PublicVideosCount(); ++i) {
        const SCombatVideo& video = *client.GetPublicCombatVideoWithIndex(i);
        list += Format("{0} {1} {2} {3}; ", video.DungeonID(), video.bNewFlag, video.nLikes, video.nViews);
    }
    EXPECT_EQ(list, "2 True 2 3; 3 True 5 6; 1 False 2 3; ");
    EXPECT_FALSE(client.GetPublicCombatVideoWithIndex(-1));
    EXPECT_FALSE(client.GetPublicCombatVideoWithIndex(3));
    EXPECT_FALSE(client.GetCombatVideo(1, false));

    client.PushPublicVideoLik(2);
    // The answer names no match, so the client has to remember the 2 it asked for.
    FromLobby(MSGID::Clt_V_VideoLike, Hex("0000 00"));
    EXPECT_EQ(services.mCalls.back(), "PublicVideoLikeOK 2") << "the id of the request";
}

TEST_F(Videos, ReplayAsTheMatchWasPlayed) {
    std::vector<uint64_t> played;
    Reach(DungeonStatusID::Combat_LS);
    TraceInto(played);
    PlayLive();
    manager.Release();

    List();
    EXPECT_FALSE(client.IsCombatRecordFileExist(listedID));
    EXPECT_THROW(client.PlayCombatRecord(listedID), std::runtime_error);
    const Bytes frames = ServerFrames(1, frameCount);
    // 100 frames take 980 bytes and four empty ones 20 more, so the cut at 1001 falls behind the
    // first byte of frame 105. The chunks must be joined before frames are read from them.
    Chunk(true, frames.size(), {frames.begin(), frames.begin() + 1001});
    EXPECT_THAT(services.mCalls, IsEmpty());
    Chunk(false, frames.size(), {frames.begin() + 1001, frames.end()});
    EXPECT_THAT(services.mCalls, ElementsAre("PushCombatDataEnd"));
    ASSERT_TRUE(client.IsCombatRecordFileExist(listedID));
    const std::string noChips = "0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0";
    // The first line holds the settings with 64 and 16, then one bracket for each player. An empty
    // frame is saved as its id alone.
    EXPECT_THAT(*ReadWholeFile(Path()),
                testing::StartsWith("1:1:1:1:64:16:[1001-1-Ann-5-1-False-0-True-1;0;1;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0-" +
                                    noChips + "][1002-2-Bob-7-2-False-0-False-2;0;1;3002;0;0;0;0;0;0;0;0;0;0;0;0;0;0-" +
                                    noChips + "]\n1\n2\n"));

    std::vector<uint64_t> replayed;
    client.PlayCombatRecord(listedID);
    ASSERT_TRUE(manager.mCurDungeon);
    TraceInto(replayed);
    // More service frames than the 1600 ticks of the recording, so the replay has time to end and
    // release itself.
    Frames(2000);
    EXPECT_FALSE(manager.mCurDungeon) << "a replay releases itself";
    ASSERT_GT(replayed.size(), 1400u);
    played.resize(replayed.size());  // the network match has played on while it waited for the server
    EXPECT_TRUE(std::ranges::equal(replayed, played));
}

TEST_F(Videos, StartAtOnceWhenTheyAreWatched) {
    // A user who did not play in the match, so the side shown must come from the entry.
    ClientLogin::Instance().mUserID = 1003;
    FromLobby(MSGID::Clt_V_GMVideo, Hex("00 0000 0000"));  // no download is under way
    FromLobby(MSGID::Clt_V_GMVideo, Hex("01 0000 " + ListedMatch() + " 05000000"));
    EXPECT_FALSE(manager.mCurDungeon) << "the first answer completes nothing";
    // These five bytes reach the total that the first answer gave, which completes the download
    // and starts the replay without a further request.
    FromLobby(MSGID::Clt_V_GMVideo, Hex("00 0000 0500 01000000 00"));
    ASSERT_TRUE(manager.mCurDungeon);
    EXPECT_EQ(Current().mDungeonCombatType, DungeonCombatType::Replay);
    // The entry marks Bob as local, although user 1003 is logged in.
    EXPECT_EQ(PlayerControl::Instance().mLocalID, 1002u) << "the side that the server has marked";
    manager.ExitReplay();

    LogCapture log;
    services.mCalls.clear();
    FromLobby(MSGID::Clt_V_GMVideo, Hex("01 0000 " + ListedMatch() + " 06000000"));
    // The size is right, but the frame has an input of the unknown kind 6, so the download ends in
    // an error instead of a replay.
    FromLobby(MSGID::Clt_V_GMVideo, Hex("00 0000 0600 01000000 01 06"));
    FromLobby(MSGID::Clt_V_GMVideo, Hex("01 0000 " + ListedMatch() + " ffffffff"));
    EXPECT_FALSE(manager.mCurDungeon) << "not the file of the earlier download either";
    EXPECT_THAT(services.mCalls, ElementsAre("PushPublicVideoDataError 9999", "PushPublicVideoDataError 9999"));
    EXPECT_THAT(log.Text(), HasSubstr("ClientMatch::SaveGMCombatDatas Data Type Error, nOpType=6"));
}

TEST_F(Videos, TakeOnlyTheChunksOfTheirOwnDownload) {
    List();
    Chunk(false, 5, ServerFrame(9));  // before the download
    Chunk(true, 15, ServerFrame(1));
    Chunk(false, 15, ServerFrame(9), listedID + 1);
    Chunk(false, 15, ServerFrame(9), listedID, MSGID::Clt_V_VideoDatas);
    // A failed answer is passed to the scripts with its number but does not end the download, as
    // the chunks after it still count.
    FromLobby(MSGID::Clt_V_CombatDatas, Hex("0300"));
    Chunk(false, 10, ServerFrame(2));      // only the first chunk's total counts
    Chunk(false, 15, ServerFrames(3, 4));  // more than the total
    Chunk(false, 15, ServerFrame(9));      // after the download
    EXPECT_THAT(services.mCalls, ElementsAre("PushCombatDataError 3", "PushCombatDataEnd"));
    // Frames 1 and 2 fill ten of the 15 bytes. The last chunk brings ten more, of which five are
    // used, so frame 3 is saved and frame 4 is not.
    EXPECT_EQ(FramesInFile(), "1\n2\n3\n");
}

TEST_F(Videos, TellTheScriptsWhenTheyCantBeSaved) {
    List();
    // A good download first leaves a file with frame 1, which the failing ones below must not
    // replace or damage.
    Chunk(true, 5, ServerFrame(1));
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"not listed", [&] { Chunk(true, 5, ServerFrame(2), listedID + 1); }},
        {"too large", [&] { Chunk(true, SCRReceiver::MAX_TOTAL_SIZE + 1, ServerFrame(2)); }},
        {"no frames", [&] { Chunk(true, 0, {}); }},
        {"an unknown input", [&] { Chunk(true, 6, Hex("02000000 01 06")); }},
        {"half a frame", [&] { Chunk(true, 8, ServerFrames(2, 3)); }},
        {"a chunk that is too long",
         [&] {
             // The chunk of 6145 bytes ends this download with an error. The one after it would
             // have filled the ten bytes, but it must be ignored, so a single error is reported.
             Chunk(true, 10, ServerFrame(2));
             Chunk(false, 10, Bytes(6145));
             Chunk(false, 10, ServerFrame(4));
         }},
        {"no folder",
         [&] {
             // The folder is set to the path of an existing file, in which nothing can be created.
             // This case stands last because the setting remains; FramesInFile uses the fixture's
             // own path and can still read the older file.
             SetPersistentFolder(Path());
             Chunk(true, 5, ServerFrame(2));
         }},
    };
    for (const auto& [fault, download] : cases) {
        services.mCalls.clear();
        download();
        EXPECT_THAT(services.mCalls, ElementsAre("PushCombatDataError 9999")) << fault;
        EXPECT_EQ(FramesInFile(), "1\n") << "the older file stays: " << fault;
    }
}

}  // namespace
}  // namespace VoWorld
