/*
 * Runs the table manager's load frame by frame and checks how it ends: with whole tables, with a
 * named fault, or not at all after a release. The fixture counts the done events and drives the
 * coroutines and the update centre by hand. Tests either use the game's bundle or write a manifest
 * and a table of their own with Put, which has to happen before Create.
 */
#include "scheme/manager.h"

#include <gmock/gmock.h>

#include <optional>

#include "platform/files.h"
#include "scheme/bundle_load.h"
#include "scheme/display/audio.h"
#include "scheme/display/language.h"
#include "scheme/lobby/profile.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::HasSubstr;

class TableLoad : public BundleLoad, IEventSink {
protected:
    // Subscribed before a test can start a load, so no done event is missed.
    TableLoad() { EventEngine::Instance().Subscribe(this, VoEventID::Scp, VoEventType::ScpLoadDone, 0); }

    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override {
        ++doneEvents;
        return true;
    }

    void Frame() {
        KyCoroutineManager::Instance().Update();
        UpdateCenter::Instance().Update();
    }
    // Gives the number of the frame in which the event came, or -1 after 999 frames, so a stuck
    // load fails a test instead of hanging it. The counter isn't reset here: a second load needs
    // doneEvents set to 0 first, or this returns after one frame.
    int FramesUntilDone() {
        for (int frame = 1; frame < 1000; ++frame) {
            Frame();
            if (doneEvents) return frame;
        }
        return -1;
    }

    // A bundle of our own in place of the game's.
    void Put(const std::string& file, const std::string& text) {
        // The first call makes the folder and points the bundle path to it; later calls add files
        // to the same folder.
        if (!own) paths.mBundle = own.emplace().path;
        WriteFileAside(own->path + "/" + file, text);
    }

    std::optional<TempFolder> own;
    int doneEvents = 0;
};

TEST_F(TableLoad, TheGamesOwnTablesAreWhole) {
    ASSERT_TRUE(manager.Create());
    EXPECT_GT(FramesUntilDone(), 1) << "one table a frame";
    EXPECT_TRUE(manager.mIsWhole) << manager.mFailure;
    EXPECT_NE(Scp<SchemeLanguage>().Get("ui_ok"), "");

    // The manifest is read a second time on its own. Its entries have to match the known kinds in
    // number, so an added kind needs an entry too.
    SchemeLoad manifest(false);
    manifest.Load("Load", Bundle::Open(paths.mBundle)->ReadText("Load").value(), KySchemeType::XML, 0);
    EXPECT_EQ(manifest.m_SchemeLoadInfo.size(), TableKinds().size()) << "each table is loaded once";
}

TEST_F(TableLoad, VersionModeLoadsWhatTheVersionCheckNeeds) {
    ASSERT_TRUE(manager.VersionCreate());
    FramesUntilDone();
    EXPECT_TRUE(manager.mIsWhole) << manager.mFailure;
    EXPECT_TRUE(manager.Get<SchemeLanguage>());
    // Get gives null for a table that this mode leaves out.
    EXPECT_FALSE(manager.Get<SchemeAudio>());
}

constexpr const char* names = "row,first,second,last\n\n\nushort,string,string,string\n";

TEST_F(TableLoad, EveryFaultEndsTheLoadAndIsNamed) {
    const std::string entry = R"(<table id="27" name="DummyName" suffix="1" client="1"/>)";
    // Named is a part of the failure text that points to the fault. The id 4000000000 still fits
    // 32 bits, so it is refused for its range and not as a number. In the wrong id case, 2 follows
    // 0 where 1 is due.
    struct {
        const char* fault;
        std::string manifest;
        std::string rows;
        const char* named;
    } cases[] = {
        {"text missing", R"(<table id="27" name="Names" suffix="1" client="1"/>)", "0,,,\n", "no text Names"},
        {"no such table", R"(<table client="1"/>)", "0,,,\n", "id=None, Name="},
        {"id outside the list", R"(<table id="4000000000" name="DummyName" client="1"/>)", "0,,,\n", "id=4000000000"},
        {"manifest cut short", "<table", "0,,,\n", "Load"},
        {"no table named", R"(<table id="27" name="DummyName" suffix="1" client="0"/>)", "0,,,\n", "a table to load"},
        {"no root", "", "0,,,\n", "a table to load"},
        {"wrong cell", entry, "0,,,\nx,A,B,C\n", "DummyName, line 6, column"},
        {"wrong id", entry, "0,,,\n2,A,B,C\n", "the id 1"},
        {"short row", entry, "0,,\n", "DummyName"},
    };
    for (const auto& c : cases) {
        // The manager and counter are shared by the cases, so without this the later ones would
        // end after one frame and count old events.
        doneEvents = 0;
        Put("Load.xml", c.manifest.empty() ? "<tables/>" : "<root>" + c.manifest + "</root>");
        Put("DummyName.csv", names + c.rows);
        manager.Create();
        FramesUntilDone();
        EXPECT_EQ(doneEvents, 1) << c.fault;
        EXPECT_FALSE(manager.mIsWhole) << c.fault;
        EXPECT_THAT(manager.mFailure, HasSubstr(c.named)) << c.fault;
    }
}

TEST_F(TableLoad, AWrongEncodingSpoilsItsLettersOnly) {
    LogCapture log;
    Put("Load.xml", R"(<root><table id="27" name="DummyName" suffix="1" client="1"/></root>)");
    // The byte FC can't occur in UTF-8. It becomes a question mark, and the load goes on.
    Put("DummyName.csv", std::string(names) + "0,,,\n1,M\xFCller,B,C\n");
    Load();
    // Row 0 isn't used for names, so row 1 is the sole choice and the result is certain.
    EXPECT_EQ(Scp<SchemeDummyName>().Get(), "M?llerBC");
    EXPECT_THAT(log.Text(), HasSubstr("DummyName, line 6, expected a text in UTF-8"));
}

TEST_F(TableLoad, SaysThatTheBundleIsMissing) {
    paths.mBundle = "/no such bundle";
    manager.Create();
    FramesUntilDone();
    EXPECT_EQ(doneEvents, 1);
    EXPECT_FALSE(manager.mIsWhole);
    EXPECT_EQ(manager.mFailure, "Load Scheme AB Error, m_SchemeBundle == null ...");
}

TEST_F(TableLoad, ReleaseStopsIt) {
    manager.Create();
    // Released before the first frame; the frames below would bring the event if any of the load
    // were still running.
    manager.Release();
    for (int i = 0; i < 100; ++i)
        Frame();
    EXPECT_EQ(doneEvents, 0);
    EXPECT_FALSE(manager.Get<SchemeAudio>());
}

TEST_F(TableLoad, RowsOutliveAReloadForWhoHoldsTheirTables) {
    Load();
    // Holding this keeps the old tables alive through the second load; without it, row would
    // dangle.
    const auto held = manager.Tables();
    // The base class is named because the scheme's own Get, which makes a name, hides the lookup
    // by index.
    const SScpDummyName* row = Scp<SchemeDummyName>().TableByIndex::Get(1);
    ASSERT_TRUE(row);
    const std::string before = row->sHead;
    Load();
    EXPECT_EQ(row->sHead, before);
    // The old row still occupies its address, so a different pointer proves that new rows were
    // made.
    EXPECT_NE(Scp<SchemeDummyName>().TableByIndex::Get(1), row);
}

}  // namespace
}  // namespace VoScheme
