/*
 * Checks that attributes in a start scene reach the GlobalConfig singleton, up to the largest
 * unsigned 64-bit key, and ends with Release because the values would otherwise outlive the test's
 * stage.
 */
#include <gtest/gtest.h>

#include "app/kinds.h"
#include "base/settings.h"
#include "support/engine/stage.h"

using namespace VoBase;

TEST(GlobalConfig, TheStartSceneCanSetWhatMustEqualTheServers) {
    Stage stage;
    VoApp::AddAllComponentKinds();
    stage.Make(R"(<Object name="Config">
        <GlobalConfig ReadClientURLFile="false" CLIENT_DEFAULT_KEY="18446744073709551615" CipherStartI="1" CipherStartJ="255"/>
    </Object>)");
    const GlobalConfig& config = GlobalConfig::Instance();
    EXPECT_FALSE(config.ReadClientURLFile);
    EXPECT_EQ(config.CLIENT_DEFAULT_KEY, UINT64_MAX);
    EXPECT_EQ(config.CipherStartI, 1);
    EXPECT_EQ(config.CipherStartJ, 255);
    GlobalConfig::Instance().Release();
}
