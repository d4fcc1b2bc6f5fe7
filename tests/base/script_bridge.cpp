/*
 * Drives the static VoHelper and KyUtil entry points with fakes in place of the script engine.
 * Calls go through the pointers given to VoHelper::Init, arrive at a recorder or at an object that
 * throws, and show up as a ScriptValue or as log lines. The pointers are static and outlive a
 * test, so each test sets them back to null before its fakes go away.
 */
#include "base/script_bridge.h"

#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/temp_folder.h"

using namespace VoBase;

namespace {

struct Scripts : ILuaHelper {
    ScriptValue CallLuaFunc(std::string_view funcName, std::span<const ScriptValue> args) override {
        // Both are copied, since the name and the arguments are only views into the caller's data.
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
    // The unsigned 4000000000 is widened to int64_t, the float to double, and the literal becomes
    // a std::string; the record stays the same shared pointer.
    EXPECT_THAT(scripts.received,
                testing::ElementsAre(ScriptValue(std::string("HeroTravelDistance")), ScriptValue(record),
                                     ScriptValue(int64_t{4000000000}), ScriptValue(0.5), ScriptValue(false)));
    EXPECT_EQ(VoHelper::CallLuaFunc("OnEnterMainUI"), ScriptValue(true));
    VoHelper::Init(nullptr, nullptr, nullptr);
}

TEST(VoHelper, LogsWhatIsThrownAndGoesOn) {
    struct Failing : ILuaHelper, ICommon, IMobHelper {
        [[noreturn]] static void Fail() { throw std::runtime_error("broken"); }
        ScriptValue CallLuaFunc(std::string_view, std::span<const ScriptValue>) override { Fail(); }
        void FreshUI(std::span<const ScriptValue>) override { Fail(); }
        void OnVibrate() override { Fail(); }
        void OnShowWayPoint(const Vector3&, const Vector3&) override { Fail(); }
        void OnHideWayPoint() override { Fail(); }
        // An int is no std::exception, so it tells the two kinds of throw apart.
        void ShadowClose() override { throw 7; }
        void Track(MobAnalyEnum) override { Fail(); }
    } failing;
    LogCapture log;
    VoHelper::Init(&failing, &failing, &failing);
    EXPECT_EQ(VoHelper::CallLuaFunc("OnNetBad"), ScriptValue());
    VoHelper::FreshUI({"CombatTime"});
    // This call and the next return although failing throws, so mCommon and mMobHelper lead
    // through a layer that catches and logs.
    VoHelper::mCommon->OnVibrate();
    VoHelper::mMobHelper->Track(MobAnalyEnum::RUN);
    EXPECT_THROW(VoHelper::mCommon->ShadowClose(), int) << "the script engine's own unwinding passes";
    VoHelper::Init(nullptr, nullptr, nullptr);
    const std::string text = log.Text();
    // FreshUI is logged as UIRefresh, not under its own name or its first argument.
    for (const std::string name : {"OnNetBad", "UIRefresh", "OnVibrate", "Track"})
        EXPECT_THAT(text, testing::HasSubstr(name + " Exception=broken"));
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
