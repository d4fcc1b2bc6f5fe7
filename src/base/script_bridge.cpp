#include "base/script_bridge.h"

namespace VoBase {

bool VoHelper::Init(ILuaHelper* lua, ICommon* common, IMobHelper* mobHelper) {
    mLua = lua;
    mCommon = common;
    mMobHelper = mobHelper;
    return true;
}

ScriptValue VoHelper::CallLuaFunc(std::string_view funcName, std::initializer_list<ScriptValue> args) {
    return mLua ? mLua->CallLuaFunc(funcName, {args.begin(), args.size()}) : ScriptValue();
}

void VoHelper::FreshUI(std::initializer_list<ScriptValue> args) {
    if (mLua) mLua->FreshUI({args.begin(), args.size()});
}

std::string KyUtil::GetLocalString(std::string_view szKey) {
    return mSchemeLanguage ? mSchemeLanguage->GetLocalString(szKey) : std::string();
}

void KyUtil::FireExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID) {
    EventEngine::Instance().FireExecute(nEventID, nSrcType, nSrcID, nullptr, true);
}

}  // namespace VoBase
