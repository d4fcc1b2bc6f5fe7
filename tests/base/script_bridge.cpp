#include "base/script_bridge.h"

#include <gmock/gmock.h>

#include "base/events/view_records.h"

using namespace VoBase;

namespace {

struct Scripts : ILuaHelper {
    ScriptValue CallLuaFunc(std::string_view funcName, std::span<const ScriptValue> args) override {
        called = funcName;
        received.assign(args.begin(), args.end());
        return true;
    }
    void FreshUI(std::span<const ScriptValue> args) override { CallLuaFunc("UIRefresh", args); }

    std::string called;
    std::vector<ScriptValue> received;
};

}  // namespace

TEST(VoHelper, HandsValuesToTheScriptsAsTheyAre) {
    EXPECT_EQ(VoHelper::CallLuaFunc("Early"), ScriptValue()) << "nobody to call yet";
    Scripts scripts;
    VoHelper::Init(&scripts, nullptr, nullptr);
    const auto record = std::make_shared<SObjCommandHeroTravelDistance>();
    VoHelper::FreshUI({"HeroTravelDistance", record, 4000000000u, 0.5f, false});
    EXPECT_EQ(scripts.called, "UIRefresh");
    EXPECT_THAT(scripts.received,
                testing::ElementsAre(ScriptValue(std::string("HeroTravelDistance")), ScriptValue(record),
                                     ScriptValue(int64_t{4000000000}), ScriptValue(0.5), ScriptValue(false)));
    EXPECT_EQ(VoHelper::CallLuaFunc("OnEnterMainUI"), ScriptValue(true));
    VoHelper::Init(nullptr, nullptr, nullptr);
}

TEST(KyUtil, HasNoTextsBeforeTheLanguageTable) {
    struct Language : ILanguage {
        std::string GetLocalString(std::string_view szKey) const override { return "<" + std::string(szKey) + ">"; }
    } language;
    EXPECT_EQ(KyUtil::GetLocalString("Goal"), "");
    KyUtil::mSchemeLanguage = &language;
    EXPECT_EQ(KyUtil::GetLocalString("Goal"), "<Goal>");
    KyUtil::mSchemeLanguage = nullptr;
}
