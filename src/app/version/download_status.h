#pragma once

// Fetches the bundles of VersionCenter::mDiffList into the staging folder, one after the other, and then installs them.
// Whatever fails is tried again after three seconds, without limit: a download, its digest, a write or the moving. What
// can't be written is not fetched again.

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <string>

#include "app/version/status.h"

namespace VoApp {

class VersionStatusDownload final : public VersionStatus {
public:
    static std::string GetSizeStr(uint64_t bytes);  // "(1.50MB)"

    VersionStatusID mID() const override { return VersionStatusID::Download; }
    void Start() override;
    void OnWebRequestDone(VoBase::HttpResponse& response) override;
    void OnWebRequestDownloadBytes(int64_t nBytes) override;
    void OnLoadError(const std::string& error) override;
    void Update() override;
    void OnThreadRun() override;

private:
    enum class VSLocalStepID { None, Download, UpdateRes, Change, ErrorWait, Stage, WorkerError };

    void DownloadNext();
    void ShowProgress(uint64_t bytes);

    // These two run on the worker, and return the next step.
    VSLocalStepID StageBundle();
    VSLocalStepID InstallBundles();

    std::atomic<VSLocalStepID> m_nCurStepID = VSLocalStepID::None;
    std::string m_szTemplate;  // the loading text: {0} is what has come, {1} all, {2} the percentage
    size_t m_nCurDownloadIndex = 0;
    std::string m_bundleBytes;  // for StageBundle, which keeps them until they are written
    std::string m_workerError;
    const char* m_errorTextID = "version_retry";  // tells the next error
    float m_fErrorWaitTime = 0;
};

}  // namespace VoApp
