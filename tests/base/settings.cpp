/*
 * Exercises the stored key-value texts and the configuration read from them, both singletons, on a
 * temporary folder. Values are written through SettingsStore or set on GlobalConfig directly;
 * Awake then lets stored choices replace what was set and corrects step sizes that are not
 * positive. The persistent folder has to be set before the store is used.
 */
#include "base/settings.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "platform/settings_store.h"
#include "support/temp_folder.h"

using namespace VoBase;

namespace {

struct SettingsTest : testing::Test {
    SettingsTest() { SetPersistentFolder(folder.path); }
    // The singletons outlive the test, so what they took from this folder is dropped.
    ~SettingsTest() override {
        SetPersistentFolder(".");
        SettingsStore::Instance().Release();
        GlobalConfig::Instance().Release();
    }

    TempFolder folder;
};

}  // namespace

TEST_F(SettingsTest, StoredTextsOutliveTheRun) {
    SettingsStore& store = SettingsStore::Instance();
    const std::string odd = "a\tb\\t=\\\n\n\\";
    EXPECT_TRUE(store.Set(odd, odd));
    EXPECT_TRUE(store.Set("empty", ""));
    // Drops what is in memory, so the following reads must come from the file.
    store.Release();
    EXPECT_EQ(store.Get(odd), odd);
    EXPECT_EQ(store.Get("empty"), "");
    EXPECT_EQ(store.Get("missing"), std::nullopt);

    SetPersistentFolder(folder.path + "/settings.txt");  // which is no folder
    EXPECT_FALSE(store.Set("empty", "1"));
    // The write failed, yet the new value counts for the rest of this run.
    EXPECT_EQ(store.Get("empty"), "1");
}

TEST_F(SettingsTest, ThePlayersChoiceOverridesTheScene) {
    GlobalConfig& config = GlobalConfig::Instance();
    config.IsFollowPlayer = false;
    config.Awake();
    EXPECT_FALSE(config.IsFollowPlayer);
    SettingsStore::Instance().Set("IsFollowPlayer", "True");
    config.Awake();
    EXPECT_TRUE(config.IsFollowPlayer);
    // Just the spelling "True" means yes; "true" is a stored choice too, but reads as no.
    SettingsStore::Instance().Set("IsFollowPlayer", "true");
    config.Awake();
    EXPECT_FALSE(config.IsFollowPlayer);
}

TEST_F(SettingsTest, RefusesStepsThatWouldNeverArrive) {
    GlobalConfig& config = GlobalConfig::Instance();
    config.AIGridUnit = 1001;
    config.RecastUnit = 1;
    config.Awake();
    // 1001 / 2 is rounded down.
    EXPECT_EQ(config.HalfAIGridUnit(), 500);
    EXPECT_EQ(config.RecastUnit, 1);
    config.AIGridUnit = -5;
    config.RecastUnit = 0;
    config.Awake();
    EXPECT_EQ(config.AIGridUnit, 1000);
    EXPECT_EQ(config.RecastUnit, 300);
}
