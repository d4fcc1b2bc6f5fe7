/*
 * Tests what Util offers to scripts for settings, files, the log and texts. The device tests share
 * a fixture that moves the persistent folder into a temporary one and can restart the stores in
 * between, so that what is read afterwards has to come from the files. The text tests need only a
 * script bench. The stores and the folder's path are global, so the fixture releases the ones and
 * restores the other when a test ends.
 */
#include <algorithm>
#include <numeric>

#include "app/facade/facade_bench.h"
#include "app/facade/util.h"
#include "base/local_files.h"
#include "base/settings.h"
#include "base/update_center.h"
#include "match/online/match_client.h"
#include "net/clients/login.h"
#include "platform/settings_store.h"
#include "support/engine/stage.h"
#include "support/net/wait.h"
#include "support/temp_folder.h"

namespace VoApp {
namespace {

// The persistent folder is "data" inside a folder of the test's own.
class DeviceFacade : public testing::Test {
protected:
    DeviceFacade() {
        MakeFolder(folder.path + "/data");
        SetPersistentFolder(folder.path + "/data");
        Restart();
    }
    // The stores are released while the path still points to the test's folder, so nothing that
    // they do on release can touch the real one.
    ~DeviceFacade() override {
        KyFileManager::Release();
        SettingsStore::Instance().Release();
        GlobalConfig::Instance().Release();
        EventEngine::Instance().Release();
        SetPersistentFolder(folderBefore);
    }

    // Imitates a new start of the program within one process. The script bench is not restarted,
    // so script variables such as `chat` keep their values.
    static void Restart() {
        KyFileManager::Release();
        KyFileManager::Instance().Init();
        SettingsStore::Instance().Release();
        GlobalConfig::Instance().Release();
        GlobalConfig::Instance().Awake();
    }

    // Member initialisers run before the constructor's body, so this still gets the path from
    // before the change.
    const std::string folderBefore = PersistentFolder();
    TempFolder folder;
    Stage stage;
    FacadeBench scripts;
};

TEST_F(DeviceFacade, SettingsLastOverARestart) {
    scripts.Expect({{"Util.FXQualityGood", "true"}, {"Util.IsFollowPlayer()", "true"}, {"Util.GetData('note')", ""}});
    Util::SetGameFrameRate();
    EXPECT_EQ(stage.engine.mTargetFrameRate, 30);

    scripts.Run(
        "Util.FXQualityGood = false Util.ChangerFollowModel(false)\n"
        "Util.SavaData('note', 'milk') Util.SavaData('GameFrameRate', '1')");
    Restart();
    scripts.Expect(
        {{"Util.FXQualityGood", "false"}, {"Util.IsFollowPlayer()", "false"}, {"Util.GetData('note')", "milk"}});
    EXPECT_FALSE(GlobalConfig::Instance().FXQualityGood);
    // The rate follows the text saved under 'GameFrameRate': with nothing saved it was 30, and
    // with '1' it is 60.
    Util::SetGameFrameRate();
    EXPECT_EQ(stage.engine.mTargetFrameRate, 60);
}

TEST_F(DeviceFacade, EachUserHasFilesOfHisOwn) {
    VoNet::CLT_MGR::Init(VoWorld::ClientMatch::Instance());
    scripts.Run(
        "chat = KyFileHelper.KyFileType.Chat\n"
        "Util.OnLoginDone(1001, 'Ann') Util.SavaFile('hello', chat, 'world') Util.OnLoginDone(1002, 'Bob')");
    Restart();
    // The file was saved while Ann was logged in, and the last login was Bob's. The same call
    // finds it once Ann is back.
    scripts.Expect({{"Util.LoadFile(chat, 'world')", "nil"}});
    scripts.Run("Util.OnLoginDone(1001, 'Ann')");
    scripts.Expect({{"Util.LoadFile(chat, 'world')", "hello"}});
    VoNet::CLT_MGR::Release();
    VoNet::ClientLogin::Instance().Release();
}

TEST_F(DeviceFacade, FilesStayInsideThePersistentFolder) {
    // Lies beside the persistent folder, just where '../outside' leads from there.
    WriteFileAside(folder.path + "/outside", "kept");
    scripts.Run("chat = KyFileHelper.KyFileType.Chat Util.SavaFile('hello', chat, 'world')");
    Restart();
    // The order of these lines counts. Deleting the same file twice gives true both times, so true
    // means that the file is gone, not that it was there. The path that leads outside gives false.
    scripts.Expect({
        {"Util.LoadFile(chat, 'world')", "hello"},
        {"Util.LoadFile(KyFileHelper.KyFileType.Buddy, 'world')", "nil"},
        {"Util.GetLSFrameFiles('*.ch?t')", "0_1_world.chat"},
        {"Util.GetLSFrameFiles('../*')", ""},
        {"Util.DeleteLSFrameFiles('../outside')", "false"},
        {"Util.DeleteLSFrameFiles('0_1_world.chat')", "true"},
        {"Util.DeleteLSFrameFiles('0_1_world.chat')", "true"},
        {"Util.LoadFile(chat, 'world')", "nil"},
    });
    EXPECT_TRUE(IsFile(folder.path + "/outside"));
    // Unlike the patterns above, which just find nothing, a name with a path in it raises an
    // error.
    scripts.ExpectErrors(
        {{"Util.SavaFile('', chat, '/../x')", "plain name"}, {"Util.LoadFile(chat, '/../x')", "plain name"}});
}

TEST_F(DeviceFacade, WithoutACameraThePerformanceTestIsDoneAtOnce) {
    scripts.Run(
        "Util.AddEvent(VoEventID.Scp, VoEventType.PerformanceTestDone, 0, function() isDone = true end)\n"
        "Util.OnPerformanceTest(true)");
    // The script hears of the event in an update, and a single one has to be enough.
    UpdateCenter::Instance().Update();
    scripts.Expect({{"isDone", "true"}});
}

TEST_F(DeviceFacade, ShowsTheLogInColours) {
    EXPECT_THAT(Util::GetLogFileText(), testing::ElementsAre(TRACE::GetLogText() + "</color>"));

    LogCapture log;
    TRACE::Log("first");
    // The text contains the very mark that closes an entry in the log, and still has to come out
    // as one entry.
    TRACE::LogWarning("a </div> & b");
    TRACE::LogError("last");
    // A logged line need not be in the text at once, so the test waits for the last one.
    ASSERT_TRUE(Eventually([] { return TRACE::GetLogText().ends_with("last</div>"); }));
    // The first colour tells the kind of entry: green for plain lines, magenta for warnings and
    // red for errors. The time stamp is green in all three.
    const auto line = [](const std::string& colour, const std::string& text) {
        return testing::MatchesRegex("<color=#" + colour + "><color=#00FF00>\\[[-0-9 :]+\\]</color>" + text +
                                     "</color>");
    };
    EXPECT_THAT(Util::GetLogFileText(),
                testing::ElementsAre(line("00FF00", "first"), line("FF00FF", "a </div> & b"), line("FF0000", "last")));
}

TEST(TextFacade, WorksOnTexts) {
    FacadeBench scripts;
    // In StrReplace the dot is no pattern, and what has been put in isn't searched again: 'a.b..c'
    // has three dots, and each becomes two. StringCompare goes by the alphabet and not by
    // character codes, so 'apple' comes before 'Banana'. Case decides only between texts that are
    // otherwise equal: 'Apple' follows 'apple' but precedes 'apples'. IsNatural_Number accepts
    // letters as well as digits.
    scripts.Expect({
        {"Util.GetMd5Lower('abc')", "900150983cd24fb0d6963f7d28e17f72"},
        {"Util.StrReplace('a.b..c', '.', '..')", "a..b....c"},
        {"Util.StrReplace('aaa', 'aa', nil)", "a"},
        {"Util.StringCompare('apple', 'Banana')", "-1"},
        {"Util.StringCompare('Apple', 'apple')", "1"},
        {"Util.StringCompare('Apple', 'apples')", "-1"},
        {"Util.StringCompare('~', '1')", "-1"},
        {"Util.StringCompare('一', 'z')", "1"},
        {"Util.StringCompare('ä', 'b')", "-1"},
        {"Util.StringCompare('schon', 'schön')", "-1"},
        {"Util.StringCompare('Straße', 'Strauß')", "-1"},
        {"Util.StringCompare('анна', 'Борис')", "-1"},
        {"Util.StringCompare('йод', 'июнь')", "1"},
        {"Util.StringCompare('กุก', 'กข')", "1"},
        {"Util.StringCompare('a', 'a')", "0"},
        {"Util.StringCompare('a', nil)", "0"},
        {"Util.IsNatural_Number('aZ09')", "true"},
        {"Util.IsNatural_Number('')", "false"},
        {"Util.IsNatural_Number('a_b')", "false"},
        {"Util.IsNatural_Number('ab\\n')", "false"},
    });
    scripts.ExpectErrors({{"Util.StrReplace('a', '', 'b')", "empty"}});
}

TEST(TextFacade, SortsAListInPlaceWhateverTheComparisonSays) {
    FacadeBench scripts;
    // A positive answer puts the first argument after the second. For 2 and 9 it is 9 - 2 = 7, so
    // 9 goes first and the list ends up descending.
    scripts.Run("list = {2, 9, 4, 9} Util.SortUintAry(list, function(a, b) return b - a end)");
    scripts.Expect({{"list", "9 9 4 2"}});
    // An error in the script's comparison has to come out of the sort and reach the caller.
    scripts.ExpectErrors({{"Util.SortUintAry(list, function() error('undecided') end)", "undecided"}});

    std::vector<uint32_t> numbers(100);
    std::iota(numbers.begin(), numbers.end(), 1);
    // A constant answer contradicts itself, as it puts a before b and also b before a. std::sort
    // has undefined behaviour with such a comparison. No order can be expected here, only that all
    // 100 numbers are still there, each once.
    for (const int32_t answer : {-1, 1}) {
        std::vector<uint32_t> sorted = numbers;
        Util::SortUintAry(sorted, [answer](uint32_t, uint32_t) { return answer; });
        EXPECT_TRUE(std::ranges::is_permutation(sorted, numbers));
    }
}

}  // namespace
}  // namespace VoApp
