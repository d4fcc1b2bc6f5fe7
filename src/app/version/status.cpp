#include "app/version/status.h"

#include "app/version/center.h"
#include "app/version/version.h"
#include "base/log.h"
#include "base/text/enum_name.h"
#include "media/resource/path_finder.h"
#include "scheme/manager.h"
#include "scheme/settings/client_url.h"

namespace VoApp {

using namespace VoBase;

void VersionStatus::OnLoadError(const std::string& error) {
    TRACE::LogError("VersionStatus::OnLoadError, ID={0}, Error={1}", EnumName(mID()), error);
}

VersionCenter& VersionStatus::Center() {
    return VersionCenter::Instance();
}

VersionUI& VersionStatus::Screen() {
    return *Center().mVersionUI;
}

void VersionStatus::Track(MobAnalyEnum step) {
    if (VoHelper::mMobHelper) VoHelper::mMobHelper->Track(step);
}

std::string VersionStatus::UpdateAddressOf(const std::string& file) {
    return Format("{0}/{1}", VoScheme::Scp<VoScheme::SchemeClientURL>().mClientURL.szDDABURL, file);
}

void VersionStatus::UseLiveBundles() {
    for (const SABPath& bundle : Center().mDLABList)
        VoMedia::VoResPathFinder::Instance().Update2DL(bundle.name);
}

bool VersionStatus::ExpectWholeTables() const {
    const auto& tables = VoScheme::SchemeManager::Instance();
    const bool isWhole = tables.mIsWhole;
    if (!isWhole) m_VersionScript->Fail(tables.mFailure);
    return isWhole;
}

}  // namespace VoApp
