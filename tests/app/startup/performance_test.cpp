/*
 * Runs PerformanceTestMono in a small scene against a required score that is either out of reach
 * or zero, and checks which effect quality comes out. RunTest writes the score into the loaded
 * tables, starts the test and draws frames until the watcher has counted the done event. The
 * outcome goes through two singletons, GlobalConfig and SettingsStore, so the fixture gives the
 * store a temporary folder and releases both at its end. The last test needs no scene and feeds
 * MeasureFrame a made-up clock.
 */
#include "app/startup/performance_test.h"

#include <gmock/gmock.h>

#include <limits>

#include "app/kinds.h"
#include "app/startup/effect_quality.h"
#include "base/events/event.h"
#include "base/settings.h"
#include "platform/settings_store.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"
#include "support/engine/stage.h"
#include "support/game_tables.h"
#include "support/temp_folder.h"

namespace VoApp {

using namespace VoBase;

struct PerformanceTestTest : testing::Test {
    // Every device misses the first score and beats the second, so no test depends on its speed.
    static constexpr float unreachable = std::numeric_limits<float>::infinity();
    static constexpr float easy = 0;

    PerformanceTestTest() {
        SetPersistentFolder(folder.path);
        SettingsStore::Instance().Release();
        AddAllComponentKinds();
        // The watcher captures this fixture, so the destructor has to take it off the global event
        // engine before the fixture is gone.
        EventEngine::Instance().mWatcher = [this](const FireInfo& event) {
            doneCount += event.key.nEventID == VoEventID::Scp && event.key.nSrcType == VoEventType::PerformanceTestDone;
        };
        test = stage
                   .Make(R"(<Object><Camera/>
                                 <PerformanceTestMono material="Materials/Glow"><mesh><Shape/></mesh></PerformanceTestMono>
                             </Object>)")
                   .Get<PerformanceTestMono>();
    }
    ~PerformanceTestTest() override {
        EventEngine::Instance().mWatcher = nullptr;
        EventEngine::Instance().Release();
        GlobalConfig::Instance().Release();
        SettingsStore::Instance().Release();
        SetPersistentFolder(".");
    }

    // Returns how many frames it took until the event was fired.
    int RunTest(bool bSet, float neededScore) {
        const_cast<VoScheme::SScpClient&>(VoScheme::Scp<VoScheme::SchemeClient>().mScpClient)
            .fPerformanceTestAndroidScore = neededScore;
        doneCount = 0;
        test->StartTest(bSet);
        int frames = 0;
        for (; doneCount == 0 && frames < 20; ++frames)
            stage.Frames();
        // One frame more, so that an event fired twice would be counted and fail the check for
        // exactly one.
        stage.Frames();
        EXPECT_EQ(doneCount, 1);
        return frames;
    }

    TempFolder folder;
    VoScheme::GameTables tables;
    Stage stage;
    PerformanceTestMono* test = nullptr;
    int doneCount = 0;
};

TEST_F(PerformanceTestTest, DecidesTheQualityOnce) {
    stage.StartDrawing();
    EXPECT_EQ(RunTest(false, unreachable), 11);
    EXPECT_TRUE(EffectQuality::Load());

    EXPECT_EQ(RunTest(true, unreachable), 11);
    EXPECT_FALSE(GlobalConfig::Instance().FXQualityGood);

    // Dropping both singletons imitates a new start. The decision is read back from the settings,
    // so the test ends in 0 frames and the quality stays low even with an easy score.
    GlobalConfig::Instance().Release();
    SettingsStore::Instance().Release();
    EXPECT_EQ(RunTest(true, easy), 0);
    EXPECT_FALSE(GlobalConfig::Instance().FXQualityGood);

    SettingsStore::Instance().SetInt("PerformanceTestKey", 0);
    EXPECT_EQ(RunTest(true, easy), 11);
    EXPECT_TRUE(EffectQuality::Load());
}

TEST_F(PerformanceTestTest, EndsAtOnceWhenItCannotDraw) {
    EXPECT_EQ(RunTest(true, easy), 0) << "there is no device";
    stage.StartDrawing();
    test->mesh = nullptr;
    EXPECT_EQ(RunTest(true, easy), 0);
    EXPECT_EQ(RunTest(false, easy), 0);
    // A run that could not draw stores no decision, so a later start can still measure.
    EXPECT_FALSE(SettingsStore::Instance().Has("PerformanceTestKey"));
}

TEST(PerformanceTest, SumsTheRunningTotalsOfItsBatches) {
    const auto measure = [](int64_t millisecondsPerBatch) {
        return PerformanceTestMono::MeasureFrame(
            [=, total = int64_t{0}]() mutable { return total += millisecondsPerBatch; });
    };
    EXPECT_THAT(measure(0), testing::FieldsAre(100'000, 0));
    // Each batch adds 100 to the first field and the clock's running total to the second, until
    // that sum exceeds 16. With 1 ms a batch the sums are 1, 3, 6, 10, 15 and 21, so it stops
    // after six. A clock that stands still ends at 100,000.
    EXPECT_THAT(measure(1), testing::FieldsAre(600, 1 + 2 + 3 + 4 + 5 + 6));
    EXPECT_THAT(measure(16), testing::FieldsAre(200, 16 + 32));
    EXPECT_THAT(measure(17), testing::FieldsAre(100, 17));
}

}  // namespace VoApp
