/*
 * Loads the tables once its object is kept across scenes, updates the resources each frame only
 * while those tables are whole, and releases the tables before TRACE, so that their release can
 * still log.
 */
#include "app/startup/tool_host.h"

#include "app/startup/ky_main.h"
#include "base/log.h"
#include "engine/scene/object.h"
#include "media/resource/manager.h"
#include "scheme/manager.h"

namespace VoApp {

void ToolHost::OnStart() {
    Object().KeepAcrossScenes();
    KyMain::Instance().VersionInit();
    VoScheme::SchemeManager::Instance().Create();
}

void ToolHost::OnFrame() {
    if (VoScheme::SchemeManager::Instance().mIsWhole) VoMedia::VoResManager::Instance().Update();
    VoBase::UpdateCenter::Instance().Update();
}

void ToolHost::OnQuit() {
    VoScheme::SchemeManager::Instance().Release();
    VoBase::TRACE::Release();
}

}  // namespace VoApp
