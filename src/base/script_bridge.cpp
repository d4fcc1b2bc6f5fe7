/*
 * Stands between the client and the script, device and statistics objects that it is given at
 * start-up. Init stores the targets, and later calls reach them through GuardedCall. Device and
 * statistics calls go through static guard objects, script calls are wrapped where they are made.
 */
#include "base/script_bridge.h"

#include "base/guarded_call.h"

namespace VoBase {

namespace {

struct GuardedCommon final : ICommon {
    void OnVibrate() override {
        // __func__ is evaluated outside the lambda, so it names this method.
        GuardedCall("ICommon", __func__, [&] { mTarget->OnVibrate(); });
    }
    void OnShowWayPoint(const Vector3& start, const Vector3& end) override {
        GuardedCall("ICommon", __func__, [&] { mTarget->OnShowWayPoint(start, end); });
    }
    void OnHideWayPoint() override {
        GuardedCall("ICommon", __func__, [&] { mTarget->OnHideWayPoint(); });
    }
    void ShadowClose() override {
        GuardedCall("ICommon", __func__, [&] { mTarget->ShadowClose(); });
    }

    ICommon* mTarget = nullptr;
};

struct GuardedMobHelper final : IMobHelper {
    void Track(MobAnalyEnum type) override {
        GuardedCall("IMobHelper", __func__, [&] { mTarget->Track(type); });
    }

    IMobHelper* mTarget = nullptr;
};

GuardedCommon guardedCommon;
GuardedMobHelper guardedMobHelper;

}  // namespace

bool VoHelper::Init(ILuaHelper* lua, ICommon* common, IMobHelper* mobHelper) {
    mLua = lua;
    guardedCommon.mTarget = common;
    // Without a target the public pointer stays null, so no caller can reach a guard that has
    // nothing to forward to.
    mCommon = common ? &guardedCommon : nullptr;
    guardedMobHelper.mTarget = mobHelper;
    mMobHelper = mobHelper ? &guardedMobHelper : nullptr;
    return true;
}

ScriptValue VoHelper::CallLuaFunc(std::string_view funcName, std::initializer_list<ScriptValue> args) {
    // Stays std::monostate when there is no script or the call throws before assigning.
    ScriptValue result;
    if (mLua)
        GuardedCall("Script", funcName, [&] { result = mLua->CallLuaFunc(funcName, {args.begin(), args.size()}); });
    return result;
}

void VoHelper::FreshUI(std::initializer_list<ScriptValue> args) {
    // The span only borrows the caller's list, which lives until this call returns.
    if (mLua) GuardedCall("Script", G::LUA_FUNC_NAME_UIREFRESH, [&] { mLua->FreshUI({args.begin(), args.size()}); });
}

std::string KyUtil::GetLocalString(std::string_view szKey) {
    // Without a language table each key yields an empty text, not the key itself.
    return mSchemeLanguage ? mSchemeLanguage->GetLocalString(szKey) : std::string();
}

void KyUtil::FireExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID) {
    EventEngine::Instance().FireExecute(nEventID, nSrcType, nSrcID, nullptr, true);
}

}  // namespace VoBase
